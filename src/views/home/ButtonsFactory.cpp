#include "views/home/ButtonsFactory.h"

#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ordini/Ordini.h"
#include "themes/AppAssets.h"
#include "views/home/CatalogoHomeView.h"

using D = Definizioni;
using T = MCatalogo;
using A = AppAssets;
using H = CatalogoHomeView;
using PS = PreferenzeStatiche;

namespace {
struct Tasto
{
    Chiave testo;
    Chiave icona;
    Chiave evento;
    bool (*isVisibile)();
    bool isBloccabile = false; ///< dead while the day's van sales forbid orders
};

constexpr bool BLOCCABILE = true;

bool isAcceso(Chiave chiave, bool predefinito)
{
    return Preferenze::getPreferenzaBoolean(chiave, predefinito);
}

bool isInvio2()
{
    return H::getEventoInvio() == H::GO_INVIO2;
}

bool isLogin()
{
    auto *operazioni = OperazioniPianificateCatalogo::getInstance();
    return (operazioni && operazioni->getFornitoreLogin()) || isAcceso(D::LOGIN_VISIBILE, true);
}

bool sempre()
{
    return true;
}

constexpr Tasto tasti[] = {
    {T::BOTTONI_CLIENTI, A::CLIENTI, H::GO_CLIENTI, &Modalita::isModalitaAgente, BLOCCABILE},
    {T::BOTTONI_PROFILO, A::PROFILO, H::GO_CLIENTE, &Modalita::isModalitaCliente},
    {T::BOTTONI_CATALOGO, A::CATALOGO, H::GO_ARTICOLI, [] { return isAcceso(D::CATALOGO_VISIBILE, true); }, BLOCCABILE},
    {T::BOTTONI_DOCUMENTI, A::ORDINI, H::GO_ORDINI,
     [] { return Modalita::isOrdinePossibile() && PS::tipiDocumentoAbilita; }, BLOCCABILE},
    {T::BOTTONI_ORDINI, A::ORDINI, H::GO_ORDINI,
     [] { return Modalita::isOrdinePossibile() && !PS::tipiDocumentoAbilita; }, BLOCCABILE},
    {T::BOTTONI_INVIO, A::INVIO_GRANDE, H::GO_INVIO2, [] { return Modalita::isOrdinePossibile() && isInvio2(); },
     BLOCCABILE},
    {T::BOTTONI_INVIO, A::INVIO_GRANDE, H::GO_INVIO, [] { return Modalita::isOrdinePossibile() && !isInvio2(); },
     BLOCCABILE},
    {T::BOTTONI_DASHBOARD, A::DASHBOARD, H::GO_DASHBOARD,
     [] { return Modalita::isModalitaTitolare() && isAcceso(D::DASHBOARD_ABILITATA, false); }},
    {T::BOTTONI_AGGIORNA, A::AGGIORNA, H::GO_SYNC, &sempre},
    {T::BOTTONI_LOCALIZZAZIONE, A::MAPPA, H::GO_MAPPA_SELEZIONA,
     [] { return PS::isGeolocalizzazione && Modalita::isModalitaAgente(); }, BLOCCABILE},
    {T::BOTTONI_PROVVIGIONI, A::PROVVIGIONI, H::GO_PROVVIGIONI, [] { return PS::isProvvigioni; }, BLOCCABILE},
    {T::BOTTONI_RAPPORTI, A::RAPPORTI, H::GO_RAPPORTI, [] { return PS::isRapporti && Modalita::isModalitaAgente(); },
     BLOCCABILE},
    {T::BOTTONI_LOGIN, A::LOGIN, H::GO_LOGIN, &isLogin},
    {T::BOTTONI_TENTATA_VENDITA, A::TENTATA_VENDITA, H::GO_TENTATA_VENDITA, [] { return PS::isTentataVendita; }},
    {T::BOTTONI_VISITE, A::VISITE, H::GO_VISITE, [] { return PS::isVisiteView; }, BLOCCABILE},
    {T::BOTTONI_PICKING, A::PICKING, H::GO_PICKING, [] { return isAcceso(D::PICKING_ABILITATO, false); }},
    {T::BOTTONI_TEMI, A::TEMI, H::GO_TEMI, [] { return isAcceso(D::TEMI_ABILITA, true); }},
    {T::BOTTONI_IMPOSTAZIONI, A::IMPOSTAZIONI, H::GO_IMPOSTAZIONI, &sempre},
    {T::BOTTONI_ESCI, A::ESCI, u"", [] { return Properties::getInstance()->isAndroid(); }},
};

bool isOrdiniBloccati()
{
    return PS::isTentataVendita && isAcceso(D::TENTATA_VENDITA_BLOCCA_BOTTONI, false)
           && !Ordini::isOrdinePossibile().isEmpty();
}
} // namespace

QVariantList ButtonsFactory::initButtons()
{
    const bool isBloccati = isOrdiniBloccati();
    QVariantList riquadri;
    for (const Tasto &tasto : tasti) {
        if (!tasto.isVisibile())
            continue;
        riquadri += QVariant::fromValue(
            RiquadroHome{M::m(tasto.testo), tasto.icona, tasto.evento, !(isBloccati && tasto.isBloccabile)});
    }
    return riquadri;
}
