#pragma once

#include "CasaProva.h"
#include "ClientiMisura.h"
#include "PaginaNuda.h"
#include "views/Motore.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/home/CatalogoHomeView.h"

#include <QEventLoop>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTimer>

using namespace Qt::StringLiterals;

constexpr int ALTEZZA_RIGA = 72;

constexpr char ELENCO_NUDO[] = R"(
import QtQuick
ListView {
    property QtObject vista
    objectName: "elenco"
    model: 20000
    delegate: Text { height: 72; text: "Rossi " + index + " S.r.l." }
})";

/// The application's window at its home. Each one reads its pages anew.
class Finestra
{
public:
    Finestra()
    {
        m_motore.load(QUrl(u"qrc:/Zelvo/Finestra.qml"_s));
        m_finestra = qobject_cast<QQuickWindow *>(m_motore.rootObjects().value(0));
        StackScreenNavigatorCatalogo::getInstance().avvia(StackScreenNavigatorCatalogo::HOME_VIEW);
        disegna();
    }
    /// Does what waits, and draws the window.
    void disegna() const
    {
        QCoreApplication::processEvents();
        m_finestra->grabWindow();
    }
    /// Until the pages have slid into place.
    static void attendi()
    {
        QEventLoop attesa;
        QTimer::singleShot(1000, &attesa, &QEventLoop::quit);
        attesa.exec();
    }
    QQuickItem *trova(const QString &nome) const { return m_finestra->findChild<QQuickItem *>(nome); }
    QQuickWindow *getFinestra() const { return m_finestra; }

private:
    Motore m_motore;
    QQuickWindow *m_finestra;
};

inline std::unique_ptr<Finestra> misuraElenco(const char *nome, const QString &evento)
{
    QList<double> aperture;
    std::unique_ptr<Finestra> finestra;
    for (int i = 0; i < 5; ++i) {
        finestra = std::make_unique<Finestra>();
        QElapsedTimer tempo;
        tempo.start();
        StackScreenNavigatorCatalogo::getInstance().getActiveView()->dispatchEvent(evento);
        finestra->disegna();
        aperture.append(double(tempo.nsecsElapsed()) / 1e6);
    }
    const double prima = aperture.first();
    std::sort(aperture.begin(), aperture.end());
    Finestra::attendi();
    QQuickItem *elenco = finestra->trova(u"elenco"_s);
    const double riga = ClientiMisura::misura([&] {
        elenco->setProperty("contentY", elenco->property("contentY").toDouble() + ALTEZZA_RIGA);
        finestra->disegna();
    });
    printf("%-10s opened in %5.1f ms (%.1f ms the first time), scrolled by a row in %.1f ms\n", nome, aperture.at(2),
           prima, riga);
    return finestra;
}

/// The floor below a list: a page with as many bare texts.
inline void misuraElencoNudo(const CasaProva &casa)
{
    mettiPaginaNuda(casa, ELENCO_NUDO);
    CatalogoHomeView::showAnimation = false;
    misuraElenco("Texts", u"goInfo"_s);
}
