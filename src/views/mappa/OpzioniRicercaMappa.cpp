#include "views/mappa/OpzioniRicercaMappa.h"

#include "common/testi/MCatalogo.h"
#include "geo/Geolocalizzazione.h"
#include "objects/clienti/Soggetto.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;

std::shared_ptr<Soggetto> OpzioniRicercaMappa::getCentroItalia()
{
    const auto italia = std::make_shared<Soggetto>();
    italia->setCodice(u"0001"_s);
    italia->setDenominazione(u"Posizione Attuale"_s);
    italia->setCoordinate(u"41.500000 12.6000000"_s);
    return italia;
}

void OpzioniRicercaMappa::imposta(Chiave tipo, const SoggettiMappa &trovati)
{
    tipoVisualizzazione = tipo;
    soggetti = trovati;
    centro = getCentroItalia();
    zoom = getZoomItalia();
    mostraCentro = mostraOverlay = false;
}

bool OpzioniRicercaMappa::impostaSeTrovati(Chiave tipo, const SoggettiMappa &trovati)
{
    if (!trovati.isEmpty()) {
        imposta(tipo, trovati);
        return true;
    }
    const uint altri = Geolocalizzazione::getSoggettiCorrispondentiNonLocalizzati();
    PopupOk::apriPopupOk(altri > 0
                             ? M::m(MCatalogo::MAPPA_NESSUN_SOGGETTO_VALIDO).replace("[num]"_L1, QString::number(altri))
                             : M::m(MCatalogo::MAPPA_NESSUN_SOGGETTO));
    return false;
}

void OpzioniRicercaMappa::cercaAttorno(Chiave tipo, const std::shared_ptr<Soggetto> &attorno, int km)
{
    imposta(tipo, Geolocalizzazione::getSoggettiVicinoSoggetto(uint(km), *attorno));
    centro = attorno;
    distanza = km;
    mostraCentro = mostraOverlay = true;
}
