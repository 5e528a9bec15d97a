#pragma once

#include "common/processi/ProgressListener.h"
#include "control/scarico/Riconoscimento.h"

#include <QHash>
#include <QStringList>

#include <optional>

class RigaRavik;
class Soggetto;

/// Brings the stored customers, with their open items, to those that the firm's file assigns to the user. One serves
/// one run, and is held by a shared pointer.
class ClientiRavik : public std::enable_shared_from_this<ClientiRavik>
{
public:
    explicit ClientiRavik(const QStringList &subagenti) : m_subagenti(subagenti) { }

    // Each takes the lines of its file, and ends with completato or errore.
    /// Where it is left out, the customers keep their open items.
    void elaboraSospesi(const QStringList &linee, qint64 scritto, const ProgressListenerPtr &listener);
    void elaboraClienti(const QStringList &linee, const ProgressListenerPtr &listener);

private:
    struct Partita
    {
        qint64 dataDocumento;
        qint64 dataScadenza;
        double importo;
        double acconto;
        QString riferimento;
    };

    void elaboraRigaCliente(const RigaRavik &riga);
    bool isUtente(const QString &codice) const;
    bool isAssegnato(const RigaRavik &riga) const;
    static void setCampi(Soggetto &cliente, const RigaRavik &riga);
    void setSospesi(Soggetto &cliente, const QString &codice) const;

    const QStringList m_subagenti;
    QString m_agente;
    std::optional<QHash<QString, QList<Partita>>> m_sospesi; ///< by customer code
    qint64 m_dataSospesi = 0; ///< when the firm wrote them
    Riconoscimento m_noti;
};
