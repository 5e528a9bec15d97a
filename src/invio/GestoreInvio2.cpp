#include "invio/GestoreInvio2.h"

#include "control/ciclo/FornitoreInvio.h"
#include "invio/CorsaInvio.h"
#include "invio/GestoreInvio3.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"

namespace {
CorsaInvio::Regole getRegoleConDomande(bool isVerbose)
{
    return {.fornitore = FornitoreInvio::getDellAccount(), .isVerbose = isVerbose, .isDomande = true};
}
} // namespace

ListaDi<DBObject> GestoreInvio2::getOggettiDaInviare(const ProgressListenerPtr &listener,
                                                     const FornitoreInvio *fornitore)
{
    return GestoreInvio3::getOggettiDaInviare(listener, fornitore);
}

void GestoreInvio2::inviaSelezionati(const ListaDi<DBObject> &selezione, const ProgressListenerPtr &listener) const
{
    CorsaInvio::avvia(selezione, getRegoleConDomande(m_isVerbose), listener);
}

void GestoreInvio2::inviaOrdine(const std::shared_ptr<Ordine> &ordine) const
{
    CorsaInvio::avviaSolo(ordine, getRegoleConDomande(m_isVerbose), m_listener);
}

void GestoreInvio2::inviaVisita(const std::shared_ptr<Visita> &visita) const
{
    CorsaInvio::avviaSolo(visita, {}, m_listener);
}
