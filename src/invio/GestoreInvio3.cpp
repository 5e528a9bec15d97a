#include "invio/GestoreInvio3.h"

#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/DescrizioniVisite.h"
#include "control/ordini/ElencoOrdini.h"
#include "invio/CorsaInvio.h"
#include "invio/FornitoreInvioMail.h"
#include "invio/FornitoreInvioMail2.h"
#include "invio/email/OpzioniEmail.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

namespace {
bool isQualcheBozza()
{
    try {
        return !ResolverGenerico::getInstance()
                    .getValoriCampoQuery(u"SELECT id FROM ordini WHERE stato = ? LIMIT 1"_s,
                                         {D::ORDINE_STATO_BOZZA.toString()})
                    .isEmpty();
    } catch (const std::exception &) {
        return false; // only the wording of a message depends on it
    }
}

void annunciaAttesa(const ListaDi<DBObject> &oggetti, ProgressListener &listener, const FornitoreInvio *fornitore)
{
    if (oggetti.isEmpty()) {
        if (isQualcheBozza())
            listener.popupOk(M::m(T::GESTOREINVIO2_ORDINI_BOZZA));
        else
            listener.info(M::m(T::GESTOREINVIO2_NESSUN_ORDINE));
        return;
    }
    if (oggetti.size() == 1)
        listener.info(M::m(T::GESTOREINVIO2_UN_ORDINE));
    else
        listener.info(QString::number(oggetti.size()) + u' ' + M::m(T::GESTOREINVIO2_ORDINI_DA_INVIARE));
    if (dynamic_cast<const FornitoreInvioMail *>(fornitore) || dynamic_cast<const FornitoreInvioMail2 *>(fornitore))
        listener.info(M::m(T::SYNC_USO_SERVER) + ": "_L1 + OpzioniEmail::getServerAttuale());
    if (Preferenze::getPreferenzaBoolean(D::INVIO_ELENCO_ELEMENTI)) {
        for (const DBObjectPtr &oggetto : oggetti)
            listener.info(DescrizioniVisite::interpretaOggettoInviabile(oggetto.get()));
    }
}
} // namespace

ListaDi<DBObject> GestoreInvio3::getOggettiDaInviare(const ProgressListenerPtr &listener,
                                                     const FornitoreInvio *fornitore)
{
    const ListaDi<DBObject> oggetti = ElencoOrdini::getOggettiDaInviare();
    if (listener)
        annunciaAttesa(oggetti, *listener, fornitore);
    return oggetti;
}

void GestoreInvio3::inviaSelezionati(const ListaDi<DBObject> &selezione, const ProgressListenerPtr &listener) const
{
    CorsaInvio::avvia(selezione, {.isVerbose = m_isVerbose, .isPercentuale = true}, listener);
}

void GestoreInvio3::inviaOrdine(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &listener) const
{
    CorsaInvio::avviaSolo(ordine, {.isVerbose = m_isVerbose, .isPulisciDopoErrore = false}, listener);
}

void GestoreInvio3::inviaVisita(const std::shared_ptr<Visita> &visita, const ProgressListenerPtr &listener) const
{
    CorsaInvio::avviaSolo(visita, {}, listener);
}
