// The homes and the information of a company that has set itself up. As a new account sees them they are drawn anyway.
#include "AziendaEsempio.h"
#include "Scene.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/home/HomeView.h"

using namespace Qt::StringLiterals;

namespace {
void mostra(const QString &modalita, const QStringList &impostazioni, const QString &home)
{
    Modalita::setModalita(modalita);
    for (const QString &voce : impostazioni)
        Preferenze::setPreferenzaString(voce.section(u'=', 0, 0), voce.section(u'=', 1));
    PreferenzeStatiche::inizializza();
    StackScreenNavigatorCatalogo::getInstance().avvia(home);
}
} // namespace

SCENA(home_agente)
{
    AziendaEsempio::carica();
    mostra(Modalita::MODALITA_AGENTE,
           {u"BOTTONI_ROTONDI=1"_s, u"GEO_ABILITATA=1"_s, u"RAPPORTI_ABILITATO=1"_s, u"PROVVIGIONI_ABILITATE=1"_s},
           StackScreenNavigatorCatalogo::HOME_VIEW);
}

SCENA(home_quadrata)
{
    mostra(Modalita::MODALITA_AGENTE, {u"BOTTONI_ROTONDI=0"_s}, StackScreenNavigatorCatalogo::HOME_VIEW);
}

SCENA(home_cliente)
{
    mostra(Modalita::MODALITA_CLIENTE,
           {u"BANNER_B2B=1"_s, u"CONTATTO1=tel:1"_s, u"CONTATTO2=mailto:a@acme.example"_s, u"CONTATTO3=acme.example"_s},
           StackScreenNavigatorCatalogo::HOME_CLIENTI_VIEW);
}

SCENA(info_azienda)
{
    mostra(Modalita::MODALITA_AGENTE,
           {u"INFO_NOME_AZIENDA=Acme Forniture s.r.l."_s,
            u"INFO_INDIRIZZO=Via dell'Industria 125, 40138 Bologna (BO), zona industriale Roveri"_s,
            u"INFO_TELEFONO_1=051 555 0100"_s, u"INFO_FAX_1=051 555 0101"_s, u"INFO_EMAIL=vendite@acme.example"_s,
            u"INFO_SITO_WEB=www.acme.example"_s, u"INFO_WHATSAPP=390515550100"_s},
           StackScreenNavigatorCatalogo::HOME_VIEW);
    StackScreenNavigatorCatalogo::getInstance().getActiveView()->dispatchEvent(HomeView::GO_INFO_CLIENTE);
}
