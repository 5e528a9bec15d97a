#include "views/mappa/MappaSelezionaView.h"

#include "common/testi/MCatalogo.h"
#include "geo/Geolocalizzazione.h"
#include "views/Schermate.h"

using namespace Qt::StringLiterals;

void MappaSelezionaView::mostrata()
{
    const auto [geolocalizzati, daGeolocalizzare, ignorati] = Geolocalizzazione::conta();
    m_isPosizionabile = daGeolocalizzare > 0;
    m_isIgnorati = ignorati > 0;
    m_testoCerca = M::m(MCatalogo::MAPPA_TESTO_CERCA) + ": "_L1 + QString::number(geolocalizzati);
    m_testoPosiziona = M::m(MCatalogo::MAPPA_TESTO_POSIZIONA) + u' ' + QString::number(daGeolocalizzare);
    if (m_isIgnorati)
        m_testoPosiziona +=
            u' ' + M::m(MCatalogo::GEO_SOGGETTI_IGNORATI).replace("[num]"_L1, QString::number(ignorati));
    Q_EMIT cambiata();
}

SCHERMATA(MappaSelezionaView, "MappaSelezionaPage");
