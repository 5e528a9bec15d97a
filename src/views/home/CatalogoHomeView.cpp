#include "views/home/CatalogoHomeView.h"

#include "control/articoli/GestoreIngressoCatalogo.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "views/Schermate.h"
#include "views/home/ButtonsFactory.h"
#include "views/home/HelperButtons.h"
#include "views/info/UrlView.h"
#include "views/popups/PopupOk.h"

#include <QCoreApplication>

void CatalogoHomeView::aggiorna()
{
    HomeView::aggiorna();
    m_riquadri = ButtonsFactory::initButtons();
    m_stileRiquadri = HelperButtons::getStile();
    if (const auto *operazioni = OperazioniPianificateCatalogo::getInstance())
        m_isDemoVisibile = !operazioni->isApplicazioneAttiva() && operazioni->isBottoneDemo();
    m_isAnimata = showAnimation;
}

void CatalogoHomeView::transizioneCompletata()
{
    if (std::exchange(showAnimation, false))
        Q_EMIT entrata();
    HomeView::transizioneCompletata();
}

void CatalogoHomeView::porta(const QString &evento)
{
    if (evento.isEmpty())
        QCoreApplication::quit();
    else if (evento == GO_DASHBOARD)
        apriDashboard();
    else
        HomeView::porta(evento);
}

void CatalogoHomeView::apriDashboard()
{
    GestoreIngressoCatalogo::setEventoDashboard(GO_DASHBOARD);
    GestoreIngressoCatalogo::getEventoDashboardAsincrono(
        [this](const QString &evento, const QString &indirizzo) {
            UrlView::url = indirizzo;
            dispatchEvent(evento);
        },
        &PopupOk::apriErrore);
}

SCHERMATA(CatalogoHomeView, "CatalogoHomePage");
