#pragma once

#include "common/file/TipiXML.h"
#include "common/processi/ProgressListener.h"
#include "common/rete/Trasferimento.h"
#include "control/scarico/ArticoliInFila.h"

#include <QHash>

/// An XML file of the company, parsed, with the children of its root at hand.
struct FileXML
{
    DocumentoXML documento;
    ElementoXML radice;
    QList<ElementoXML> figli;
    QHash<QByteArray, QList<ElementoXML>> perNome;
    std::shared_ptr<ArticoliInFila> articoli; ///< of a large catalogue, in place of those above
    /// When the company wrote it, by the clock of this device; where the server doesn't say, when it was asked for.
    qint64 scritto = 0;
};
using FileXMLPtr = std::shared_ptr<const FileXML>;

/// Fetches a file of the company: whole, or not at all. A web page in its place, as a network's portal or a server out
/// of order sends it with a good status, is a failed transfer. Each request has one outcome, after its call has
/// returned, and none of its work holds up the window.
class Prelievo
{
public:
    using FunzioneErrore = std::function<void(const Errore &)>;

    /// The address of a name in the company's folder.
    static QString getUrl(const QString &nome);
    /// A file of that name is a picture, and none begins with these bytes. It would stay in the picture's place for
    /// good, since what is there is not asked for again.
    static bool isFalsaImmagine(const QString &nome, QByteArray inizio);

    /// What the file is: a catalogue's articles may be too many to be parsed at once.
    enum class Tipo { Elenco, Catalogo };
    /// setDati with a FileXMLPtr, deciphered. A blank reply is a failed transfer too. A file that has arrived and can't
    /// be read goes to the function, or, without one, to errore.
    static void xml(const QString &url, const ProgressListenerPtr &listener, const FunzioneErrore &illeggibile = {},
                    Tipo tipo = Tipo::Elenco);
    /// setDati with a QString, which may be empty.
    static void testo(const QString &url, const ProgressListenerPtr &listener);

    struct Opzioni
    {
        std::optional<RichiestaURL> richiesta = {};
        std::function<void(int stato)> stato = {};
        /// Reads what has arrived, and throws when it must not take the place of the old file.
        std::function<void(const QByteArray &)> controlla = {};
        /// A picture without which one can work: it is fetched only while it leaves room on the device.
        bool isRinunciabile = false;
    };
    /// completato once the file has its place. The name comes from outside, and may have folders; an empty reply is a
    /// failed transfer.
    static void file(const QString &url, const QString &cartella, const QString &nome,
                     const ProgressListenerPtr &listener, const Opzioni &opzioni);
    /// The same from the company's folder into the picture folder in use.
    static void immagine(const QString &nome, const ProgressListenerPtr &listener);
};
