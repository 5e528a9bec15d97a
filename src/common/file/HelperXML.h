#pragma once

#include "common/file/TipiXML.h"
#include "common/processi/ProgressListener.h"

#include <QStringList>

#include <functional>
#include <limits>

/// Reads and writes XML the system's way: texts without blanks at their ends, documents without a declaration, two
/// blanks a level. Enciphered documents open by themselves.
class HelperXML
{
public:
    static DocumentoXML getXMLdaStringSincrono(const QString &dati);
    static DocumentoXML getXMLdaFileSincrono(const QString &file);
    /// Reads a file or a web address in the background; the listener gets the document as it came, not deciphered.
    static void getXMLdaPercorsoFile(const ProgressListenerPtr &listener, const QString &percorsoFile);
    /// Only parses; throws the parser's own message, with the record in which it has stopped.
    static DocumentoXML analizza(QByteArray dati);
    static DocumentoXML decifra(const DocumentoXML &documento);
    /// The text of a document letter for letter, that of an enciphered one opened. Throws as the parsers do.
    static QString getInChiaro(const QString &dati);

    /// Throws when a root is no list that was meant: a server's excuse, or one whose elements all stand in a namespace,
    /// so that none would be found by its name. Whatever it took the place of would go.
    static void controllaElenco(const ElementoXML &radice);
    /// A text that begins so is no data: a network's portal or a server out of order sends it with a good status.
    static bool isPaginaWeb(const QString &inizio);

    // The child of that name. None: the default. NaN for a text that is no number, a decimal comma included.
    static QString getString(const ElementoXML &elemento, const char *nome,
                             const QString &predefinito = QStringLiteral(""));
    static double getNumber(const ElementoXML &elemento, const char *nome, double predefinito = 0);
    static qint32 getInt(const ElementoXML &elemento, const char *nome, qint32 predefinito = 0);
    static bool getBoolean(const ElementoXML &elemento, const char *nome, bool predefinito = false);
    static qint64 getDate(const ElementoXML &elemento, const char *nome, qint64 predefinito = 0);
    static QStringList getMultiString(const ElementoXML &elemento, const char *nome);

    using FunzioneNonNumero =
        std::function<void(const ElementoXML &elemento, const char *nome, const QString &testo, bool isSenzaNumero)>;
    /// Runs a reading, and tells the function each text that its field can't take, or takes for another 0 than meant:
    /// whether an amount is left without a number, too.
    static void controllaNumeri(const std::function<void()> &lettura, const FunzioneNonNumero &nonNumero);

    /// Direct children by their full name, "URI::name" in a namespace; the second form by local name without namespace.
    static QList<ElementoXML> getListaElementi(const ElementoXML &elemento, const char *nome);
    static QList<ElementoXML> getListaElementi2(const ElementoXML &elemento, const char *nome);
    static ElementoXML getFiglioXML(const ElementoXML &elemento, const char *nome);

    /// The text of an element itself, by the same rule as a child's.
    static QString getTesto(const ElementoXML &elemento);
    /// The pretty-printed markup of an element with all it holds.
    static QString getMarkup(const ElementoXML &elemento);
    static void scriviXMLsuFile(const ElementoXML &elemento, const QString &file);
    static void scriviXMLBasesuFile(const ElementoXML &elemento, const QString &file);
    /// Appends a child with the text, or with the number when the text is empty, or nothing.
    static void aggiungiFiglioNonVuoto(ElementoXML elemento, const char *nome, const QString &testo = {},
                                       double numero = std::numeric_limits<double>::quiet_NaN());
};
