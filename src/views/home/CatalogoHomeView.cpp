#include "views/home/CatalogoHomeView.h"

#include "common/dispositivo/Properties.h"
#include "control/articoli/GestoreIngressoCatalogo.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "views/Schermate.h"
#include "views/home/ButtonsFactory.h"
#include "views/home/HelperButtons.h"
#include "views/info/UrlView.h"
#include "views/popups/PopupOk.h"

#include <QCoreApplication>

namespace {
// Of a tile on a screen that lies across
constexpr int LATO_MASSIMO = 240;
constexpr int LATO_MINIMO = 112;
} // namespace

void CatalogoHomeView::aggiorna()
{
    HomeView::aggiorna();
    m_riquadri = ButtonsFactory::initButtons();
    m_stileRiquadri = HelperButtons::getStile();
    if (const auto *operazioni = OperazioniPianificateCatalogo::getInstance())
        m_isDemoVisibile = !operazioni->isApplicazioneAttiva() && operazioni->isBottoneDemo();
    m_isAnimata = showAnimation;
    disponi();
}

void CatalogoHomeView::transizioneCompletata()
{
    if (std::exchange(showAnimation, false))
        Q_EMIT entrata();
    HomeView::transizioneCompletata();
}

void CatalogoHomeView::setArea(const QSizeF &area)
{
    if (area == m_area)
        return;
    m_area = area;
    disponi();
}

void CatalogoHomeView::disponi()
{
    const int larghezza = int(m_area.width());
    const int altezza = int(m_area.height());
    const int spazio = getSpazio();
    m_colonne = Properties::getInstance()->isTablet() ? 3 : 2;
    m_lato = (larghezza - 4 * spazio) / m_colonne;
    if (larghezza > altezza) {
        // So wide a screen would show one row of them: they lie side by side, as large as all of them have room.
        m_lato = 0;
        const int quanti = int(m_riquadri.size());
        for (int colonne = 1; colonne <= quanti; ++colonne) {
            const int righe = (quanti + colonne - 1) / colonne;
            const int lato = std::min((larghezza - spazio) / colonne, (altezza - spazio) / righe) - spazio;
            if (lato > m_lato) {
                m_lato = lato;
                m_colonne = colonne;
            }
        }
        m_lato = std::min(m_lato, LATO_MASSIMO);
        if (m_lato < LATO_MINIMO) {
            m_lato = LATO_MINIMO;
            m_colonne = std::max(1, (larghezza - spazio) / (m_lato + spazio));
        }
    }
    Q_EMIT misureChanged();
}

void CatalogoHomeView::apri(const QString &evento)
{
    if (evento.isEmpty())
        QCoreApplication::quit();
    else if (evento == GO_DASHBOARD)
        apriDashboard();
    else
        HomeView::apri(evento);
}

void CatalogoHomeView::apriDashboard()
{
    GestoreIngressoCatalogo::setEventoDashboard(GO_DASHBOARD);
    GestoreIngressoCatalogo::getEventoDashboardAsincrono(
        [this](const QString &evento, const QString &indirizzo) {
            UrlView::url = indirizzo;
            dispatchEvent(evento);
        },
        [](const Errore &errore) { PopupOk::apriPopupOk(errore.messaggio()); });
}

SCHERMATA(CatalogoHomeView, "CatalogoHomePage");
