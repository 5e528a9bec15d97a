// The example company's reports: their list, three charts, the options and a series' figures.
#include "AziendaEsempio.h"
#include "Scene.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/rapporti/HelperRapporti.h"
#include "objects/rapporti/Statistica.h"
#include "views/StackScreenNavigatorCatalogo.h"

using namespace Qt::StringLiterals;

namespace {
void apriRapporto(int quale)
{
    AziendaEsempio::carica();
    HelperRapporti::selezionaStatistica(HelperRapporti::getStatistiche().at(quale));
    StackScreenNavigatorCatalogo::getInstance().avvia(u"rapportiView"_s);
}
} // namespace

SCENA(rapporti_scelta)
{
    AziendaEsempio::carica();
    StackScreenNavigatorCatalogo::getInstance().avvia(u"selezionaRapportiView"_s);
}

SCENA(rapporti_fatturato)
{
    apriRapporto(0);
}

SCENA(rapporti_reparti)
{
    apriRapporto(1);
    Scene::premi(u"btnNascondi1"_s);
}

SCENA(rapporti_cliente)
{
    AziendaEsempio::carica();
    HelperRapporti::selezionaStatisticaSoggettoTipo(AziendaEsempio::cliente(u"C001"_s).get(),
                                                    M::m(MCatalogo::RAPPORTI_SOGGETTO_CAT_IMP));
    StackScreenNavigatorCatalogo::getInstance().avvia(u"rapportiView"_s);
}

SCENA(rapporti_opzioni)
{
    apriRapporto(2);
    Scene::premi(u"btnImpostazioni"_s);
}

SCENA(rapporti_dettagli)
{
    apriRapporto(0);
    Scene::premi(u"serie2"_s);
}
