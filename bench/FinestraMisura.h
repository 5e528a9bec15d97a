#pragma once

#include "CasaProva.h"
#include "ClientiMisura.h"
#include "Misura.h"
#include "PaginaNuda.h"
#include "views/Motore.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/home/CatalogoHomeView.h"

#include <QQuickItem>
#include <QQuickWindow>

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
    static void attendi() { aspetta(1000); }
    QQuickItem *trova(const QString &nome) const { return m_finestra->findChild<QQuickItem *>(nome); }
    QQuickWindow *getFinestra() const { return m_finestra; }

private:
    Motore m_motore;
    QQuickWindow *m_finestra;
};

/// A list that was opened five times, each in a new window, and scrolled.
struct Elenco
{
    explicit Elenco(const QString &evento)
    {
        for (int i = 0; i < 5; ++i) {
            finestra = std::make_unique<Finestra>();
            aperture += cronometra([&] {
                StackScreenNavigatorCatalogo::getInstance().getActiveView()->dispatchEvent(evento);
                finestra->disegna();
            });
        }
        Finestra::attendi();
        QQuickItem *elenco = finestra->trova(u"elenco"_s);
        riga = mediana([&] {
            elenco->setProperty("contentY", elenco->property("contentY").toDouble() + ALTEZZA_RIGA);
            finestra->disegna();
        });
    }

    /// The floor below a list: a page with as many bare texts.
    static Elenco getNudo(const CasaProva &casa)
    {
        mettiPaginaNuda(casa, ELENCO_NUDO);
        CatalogoHomeView::showAnimation = false;
        Elenco nudo(u"goInfo"_s);
        nudo.finestra.reset();
        return nudo;
    }

    void riferisci(const char *nome, const Elenco &nudo) const
    {
        riferisciApertura(nome, aperture, getQuantile(nudo.aperture));
        Cifra("  scrolled by a row", riga).accanto("bare texts", nudo.riga).entro(FOTOGRAMMA);
    }

    std::unique_ptr<Finestra> finestra;
    QList<double> aperture;
    double riga = 0;
};
