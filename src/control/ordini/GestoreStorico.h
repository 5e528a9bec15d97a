#pragma once

#include "common/file/TipiXML.h"
#include "common/processi/ProgressListener.h"

#include <QStringList>

class Ordine;

/// A document that the server keeps, as its list tells of it.
struct VecchioOrdineDescriptor
{
    /// Never saved. It has the server's id, the type, number, agent and date.
    std::shared_ptr<Ordine> ordine;
    bool isSelected = false;
};

/// Fetches the copies that the company's server keeps of sent documents back onto this device. A request goes on
/// without this object.
class GestoreStorico
{
public:
    /// What the enciphered form of an order begins with.
    static constexpr QLatin1StringView PREFISSO_CIFRATO{"encryptedData "};

    /// This listener's popupOk tells why the service refuses a request, which then has no other outcome.
    void inizializza(const ProgressListenerPtr &listener);

    /// The listener's setDati gets a QList<VecchioOrdineDescriptor>.
    void getListaDocumenti(const ProgressListenerPtr &listener) const;
    /// Stores the documents of these ids, joined by commas, as sent orders. One that is here already is replaced unless
    /// it is newer; renumbering adds every one as a further order.
    void getDocumenti(const QString &ids, const ProgressListenerPtr &listener, bool isRinumera = false) const;

    /// The XML of an order from the enciphered form in which it is sent. Throws when it can't be opened.
    static DocumentoXML getXMLDecifrato(QString corpo);

private:
    void chiedi(const QStringList &nomi, const QStringList &valori, const ProgressListenerPtr &listener,
                const std::function<void(const DocumentoXML &)> &leggi) const;

    ProgressListenerPtr m_messaggi;
    QString m_url;
};
