#include "invio/EmailOrdine.h"

#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ordini/ElencoOrdini.h"
#include "invio/CorsaInvio.h"
#include "invio/FornitoreInvioMail.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

namespace {
constexpr int PAUSA_EMAIL = 50;

/// The single message with this sender's own recipients and words.
class MessaggioOrdine : public FornitoreInvioMail
{
public:
    MessaggioOrdine()
    {
        m_errorePDF = T::EMAILORDINE_ERRORE_PDF;
        m_erroreEmail = T::EMAILORDINE_ERRORE_EMAIL;
    }

protected:
    QList<SoggettoEmail> getDestinatari(const Ordine &ordine) const override
    {
        return QList{SoggettoEmail(m_ditta, Preferenze::getPreferenzaString(D::DESTINATARIO))}
               + getClienteEAgente(ordine) + OperazioniPianificateCatalogo::getInstance()->getDestinatariAggiuntivi();
    }
    QString getTesto() const override
    {
        return M::m(T::EMAILORDINE_GRAZIE_PER_LORDINE) + m_ditta + ". "_L1 + M::m(T::EMAILORDINE_IN_ALLEGATO_PDF);
    }

private:
    const QString m_ditta = Preferenze::getPreferenzaString(D::NOME_DITTA);
};
} // namespace

void EmailOrdine::inviaTuttiGliOrdini(const ProgressListenerPtr &listener)
{
    const ListaDi<Ordine> ordini = ElencoOrdini::getOrdiniDaInviare();
    EmailOrdine email;
    email.setListener(listener);
    email.setOrdini({ordini.begin(), ordini.end()});
    email.elaboraOrdini();
}

void EmailOrdine::elaboraOrdini() const
{
    const ProgressListenerPtr listener = Esito().inoltra(m_listener);
    if (!m_ordini)
        return listener->errore(Errore(M::m(T::EMAILORDINE_LISTA_ORDINI_MANCANTE)));
    if (!std::ranges::all_of(*m_ordini, [](const DBObjectPtr &voce) { return dynamic_cast<Ordine *>(voce.get()); }))
        return listener->errore(Errore(M::m(T::EMAILORDINE_ORDINE_NULLO)));
    CorsaInvio::avvia(*m_ordini,
                      {.fornitore = std::make_shared<MessaggioOrdine>(),
                       .isDomande = true,
                       .isSchermoAcceso = false,
                       .isConservazione = false,
                       .pausa = PAUSA_EMAIL,
                       .testoOrdine = T::EMAILORDINE_ORDINE,
                       .testoInviato = T::EMAILORDINE_INVIATO_CORRETTAMENTE,
                       .testoFine = m_ordini->isEmpty() ? T::EMAILORDINE_INVIO_ORDINI_COMPLETATO
                                                        : T::EMAILORDINE_OPERAZIONE_COMPLETATA},
                      listener);
}
