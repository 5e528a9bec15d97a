#include "views/mappa/MappaView.h"

#include "common/eccezioni/Tenta.h"
#include "common/testi/MCatalogo.h"
#include "geo/FornitoreMappa.h"
#include "geo/Geolocalizzazione.h"
#include "views/Schermate.h"
#include "views/mappa/OpzioniRicercaMappa.h"

using namespace Qt::StringLiterals;

void MappaView::inizializza()
{
    m_titolo = M::m(MCatalogo::MAPPA_CLIENTI_TROVATI) + u' ' + QString::number(OpzioniRicercaMappa::soggetti.size());
    if (const uint altri = Geolocalizzazione::getSoggettiCorrispondentiNonLocalizzati()) {
        QString esclusi = M::m(MCatalogo::MAPPA_CLIENTI_TROVATI_NON_GEOLOCALIZZATI);
        m_titolo += " ("_L1 + esclusi.replace("[num]"_L1, QString::number(altri)) + u')';
    }
    m_web.setInAttesa(true); // a browser's start takes a while
    connect(&m_web, &VistaWeb::fallita, this, &MappaView::mostraErrore);
}

/// Not before the page is in place: the browser's start would stop it half-way in.
void MappaView::transizioneCompletata()
{
    if (!m_fornitore && !tenta([this] { mostraMappa(); }))
        mostraErrore();
}

void MappaView::mostraMappa()
{
    using Opzioni = OpzioniRicercaMappa;
    Geolocalizzazione::inizializzaGeolocalizzazione();
    m_fornitore = Geolocalizzazione::getFornitoreMappa();
    m_fornitore->setDestinazione(&m_web);
    m_fornitore->inizializza();
    const std::shared_ptr<Soggetto> &centro = Opzioni::centro;
    m_fornitore->mostraMappaCentroSoggetto(centro ? centro : Opzioni::getCentroItalia(), Opzioni::soggetti,
                                           uint(Opzioni::distanza), Opzioni::mostraOverlay, Opzioni::mostraCentro);
}

void MappaView::mostraErrore()
{
    m_web.setVisibile(false);
    m_isErrore = true;
    Q_EMIT erroreChanged();
}

/// The map goes first: on some systems it lies over whatever the application draws.
void MappaView::goBack()
{
    if (m_fornitore)
        m_fornitore->chiudi();
    CatalogoView::goBack();
}

SCHERMATA(MappaView, "MappaPage");
