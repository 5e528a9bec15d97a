#pragma once

#include "common/file/TipiXML.h"
#include "invio/FornitoreInvioBase.h"

class CampiInvio;

/// Hands an order to the send service in one form post: its files, the texts and addresses of the messages that the
/// service sends on, and the order itself for the server's store.
class FornitoreInvioHTTP2 : public FornitoreInvioBase
{
public:
    void inviaFileSingolo(const QString &file, const QString &oggetto, const QString &testo,
                          const std::shared_ptr<SoggettoEmail> &destinatario, bool inviaAzienda = true) override;
    bool isCloud() const override { return true; }
    void setSoloConservazione(bool soloConservazione) override { m_isSoloConservazione = soloConservazione; }

    /// Whether the server said that it stores the last order. It answers so once.
    bool isCloudResetta() { return std::exchange(m_isUltimoInvioCloud, false); }

    // The two forms of an order's body
    static QString getStringaCompressa(const QString &xml);
    static QString getStringaCifrata(const QString &xml);
    static DocumentoXML getXMLDecifrato(const QString &corpo);

protected:
    void inviaOrdine(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &fine) override;

private:
    /// One sending of an order, through its repetitions.
    struct Tentativo
    {
        std::shared_ptr<Ordine> ordine;
        ProgressListenerPtr fine;
        QList<int> ripetutoPer = {}; ///< the statuses that have had their one repetition
    };

    void prepara(const Tentativo &tentativo);
    void spedisci(const Tentativo &tentativo, const Documenti &documenti);
    void rifiutato(Tentativo tentativo, int stato);
    void posta(const CampiInvio &campi, const QStringList &file, const ProgressListenerPtr &fine,
               const std::function<void(int stato)> &suRifiuto);
    void leggiRisposta(const DocumentoXML &risposta, ProgressListener &fine);

    bool m_isSoloConservazione = false;
    bool m_isUltimoInvioCloud = false;
};
