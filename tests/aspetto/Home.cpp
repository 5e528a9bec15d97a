// The homes of an account that a company has set up. As a new account sees them they are drawn anyway.
#include "Scene.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/home/CatalogoHomeView.h"

using namespace Qt::StringLiterals;

namespace {
void mostra(const QString &modalita, const QStringList &impostazioni, const QString &home)
{
    Modalita::setModalita(modalita);
    for (const QString &voce : impostazioni)
        Preferenze::setPreferenzaString(voce.section(u'=', 0, 0), voce.section(u'=', 1));
    PreferenzeStatiche::inizializza();
    CatalogoHomeView::showAnimation = false;
    StackScreenNavigatorCatalogo::getInstance().avvia(home);
}
} // namespace

SCENA(home_agente)
{
    mostra(Modalita::MODALITA_AGENTE,
           {u"BOTTONI_ROTONDI=1"_s, u"GEO_ABILITATA=1"_s, u"RAPPORTI_ABILITATO=1"_s, u"PROVVIGIONI_ABILITATE=1"_s},
           StackScreenNavigatorCatalogo::HOME_VIEW);
}

SCENA(home_cliente)
{
    mostra(Modalita::MODALITA_CLIENTE,
           {u"BANNER_B2B=1"_s, u"CONTATTO1=tel:1"_s, u"CONTATTO2=mailto:a@acme.example"_s, u"CONTATTO3=acme.example"_s},
           StackScreenNavigatorCatalogo::HOME_CLIENTI_VIEW);
}
