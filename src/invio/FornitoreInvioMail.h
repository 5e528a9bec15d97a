#pragma once

#include "common/rete/SoggettoEmail.h"
#include "invio/FornitoreInvioBase.h"

/// Mails an order as one message, with its PDF and export files, to the company, the customer and the agent together.
class FornitoreInvioMail : public FornitoreInvioBase
{
public:
    void inviaFileSingolo(const QString &file, const QString &oggetto, const QString &testo,
                          const std::shared_ptr<SoggettoEmail> &destinatario, bool inviaAzienda = true) override;

protected:
    void inviaOrdine(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &fine) override;

    /// Throws when an address is refused.
    virtual QList<SoggettoEmail> getDestinatari(const Ordine &ordine) const;
    virtual QString getTesto() const;
    /// Those of the two who have an address and are to get the order.
    static QList<SoggettoEmail> getClienteEAgente(const Ordine &ordine);

    Chiave m_errorePDF = MCatalogo::FORNITOREINVIOMAIL_ERRORE_PDF;
    Chiave m_erroreEmail = MCatalogo::FORNITOREINVIOMAIL_ERRORE_EMAIL;
};
