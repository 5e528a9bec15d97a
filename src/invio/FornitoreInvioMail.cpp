#include "invio/FornitoreInvioMail.h"

#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"
#include "invio/FornitoreInvioMail2.h"
#include "invio/email/GestoreEmail.h"
#include "invio/email/OpzioniEmail.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

void FornitoreInvioMail::inviaOrdine(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &fine)
{
    GestoreEmail posta = OpzioniEmail::getGestore();
    posta.setListener(fine);
    RichiestaDocumenti richiesta = getRichiestaPerMail(ordine);
    richiesta.errorePDF = m_errorePDF;
    scriviDocumenti(ordine, richiesta, fine, [this, ordine, posta](const Documenti &documenti) {
        const QList<SoggettoEmail> destinatari = getDestinatari(*ordine);
        try {
            posta.inviaEmail(destinatari, ordine->getOggettoEmail(), getTesto(), documenti.pdf + documenti.esportati);
        } catch (const std::exception &) {
            throw Errore(M::m(m_erroreEmail));
        }
    });
}

void FornitoreInvioMail::inviaFileSingolo(const QString &file, const QString &oggetto, const QString &testo,
                                          const std::shared_ptr<SoggettoEmail> &destinatario, bool inviaAzienda)
{
    esegui([&](const ProgressListenerPtr &fine) {
        const auto fornitore = std::make_shared<FornitoreInvioMail2>();
        fornitore->setListener(fine);
        fornitore->inviaFileSingolo(file, oggetto, testo, destinatario, inviaAzienda);
    });
}

QList<SoggettoEmail> FornitoreInvioMail::getDestinatari(const Ordine &ordine) const
{
    return QList{SoggettoEmail(u""_s, Preferenze::getPreferenzaString(D::DESTINATARIO))} + OpzioniEmail::getCopiaDemo()
           + getClienteEAgente(ordine);
}

QString FornitoreInvioMail::getTesto() const
{
    const QString testo = M::m(T::FORNITOREINVIOMAIL_GRAZIE_PER_LORDINE) + u' '
                          + Preferenze::getPreferenzaString(D::NOME_DITTA) + ". "_L1
                          + M::m(T::FORNITOREINVIOMAIL_IN_ALLEGATO_PDF);
    try {
        return testo + "\r\n\r\nVer. "_L1 + Preferenze::getVersioneStringa() + u' '
               + Properties::getInstance()->getPiattaforma();
    } catch (const Errore &) {
        return testo;
    }
}

QList<SoggettoEmail> FornitoreInvioMail::getClienteEAgente(const Ordine &ordine)
{
    QList<SoggettoEmail> destinatari;
    const std::shared_ptr<Soggetto> cliente = ordine.getCliente();
    if (cliente && !cliente->getEmail().isEmpty() && !Preferenze::getPreferenzaBoolean(D::EMAIL_IGNORA_CLIENTE))
        destinatari.emplaceBack(cliente->getDenominazione(), cliente->getEmail());
    if (const QString agente = Preferenze::getPreferenzaString(D::EMAIL_AGENTE); !agente.isEmpty())
        destinatari.emplaceBack(Preferenze::getPreferenzaString(D::NOME_AGENTE), agente);
    return destinatari;
}
