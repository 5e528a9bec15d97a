#pragma once

#include "invio/FornitoreInvioBase.h"

class ImageDescriptor;

/// Mails an order as three messages: to the owners with all its files, then to the agent and to the customer with its
/// PDF. The order has arrived with the first: the others are copies, and one that fails is a line in the log.
class FornitoreInvioMail2 : public FornitoreInvioBase
{
public:
    /// The file is deleted after its message, sent or not.
    void inviaFileSingolo(const QString &file, const QString &oggetto, const QString &testo,
                          const std::shared_ptr<SoggettoEmail> &destinatario, bool inviaAzienda = true) override;
    /// Mails an article's product sheet; without an address to the company.
    void inviaSchedaArticolo(const ImageDescriptor *articolo, const QString &email = {},
                             const QString &nomeDestinatario = {});

protected:
    void inviaOrdine(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &fine) override;

private:
    struct Giro;
    struct Copia;

    void inviaAiTitolari(const Giro &giro);
    void inviaAllAgente(const Giro &giro) const;
    void inviaAlCliente(const Giro &giro) const;
    void inviaCopia(const Giro &giro, Chiave annuncio, const std::function<Copia()> &prepara,
                    const std::function<void()> &poi) const;
};
