#pragma once

#include "Prova.h"
#include "views/Motore.h"
#include "views/PagineProva.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/popups/GestorePopup.h"

#include <QLibraryInfo>
#include <QQuickItem>
#include <QQuickWindow>

/// The application's window, as a test touches it. A warning of a page fails the test, and the models of the screens
/// and popups that open in it are watched.
class FinestraProva
{
public:
    FinestraProva()
    {
        QObject::connect(&StackScreenNavigatorCatalogo::getInstance(), &StackScreenNavigatorCatalogo::aperta, &m_motore,
                         &PagineProva::sorvegliaModelli);
        QObject::connect(&GestorePopup::getInstance(), &GestorePopup::aperto, &m_motore,
                         &PagineProva::sorvegliaModelli);
        m_motore.load(QUrl(QStringLiteral("qrc:/Zelvo/Finestra.qml")));
        finestra = qobject_cast<QQuickWindow *>(m_motore.rootObjects().value(0));
    }

    /// The visible item of that name that lies on top, or none.
    QQuickItem *trova(const QString &nome) const { return PagineProva::cerca(finestra->contentItem(), nome); }
    /// The name of the item with the focus, or of the nearest one around it that has a name.
    QString getFuoco() const
    {
        const QQuickItem *voce = finestra->activeFocusItem();
        while (voce && voce->objectName().isEmpty())
            voce = voce->parentItem();
        return voce ? voce->objectName() : QString();
    }

    /// No page is on its way in or out, no popup fades, and no search has just changed a list. Until then they take no
    /// touch.
    bool isInRiposo() const
    {
        const Popup *popup = GestorePopup::getInstance().getUltimo();
        return !(popup && popup->isChiuso()) && !trova(QStringLiteral("pagine"))->property("busy").toBool()
               && !trova(QStringLiteral("sostituzione"));
    }

    /// Waits for that, and lays out what has just come.
    bool riposa() const
    {
        if (!QTest::qWaitFor([&] { return isInRiposo(); }, 60'000))
            return false;
        finestra->grabWindow();
        return true;
    }

    /// Clicks in the middle of an item. False when there is none.
    bool tocca(const QString &nome) const
    {
        const QQuickItem *voce = trova(nome);
        if (!voce)
            return false;
        const QPointF centro = voce->mapToScene({voce->width() / 2, voce->height() / 2});
        QTest::mouseClick(finestra, Qt::LeftButton, {}, centro.toPoint());
        return true;
    }
    /// The same with a finger, of which a field learns otherwise than of a mouse.
    bool toccaColDito(const QString &nome) const { return toccaColDito(trova(nome)); }
    bool toccaColDito(const QQuickItem *voce) const
    {
        if (voce)
            toccaColDito(voce->mapToScene({voce->width() / 2, voce->height() / 2}));
        return voce;
    }
    void toccaColDito(QPointF punto) const { lanciaColDito(punto, 0); }
    /// Pulls a list at its top, and stays on what it presses there. Newer versions of Qt take so short a way for a tap.
    void tiraColDito(QPointF punto) const
    {
        if (QLibraryInfo::version() < QVersionNumber(6, 5))
            lanciaColDito(punto, 6, -18);
    }
    /// A finger that moves upwards, or downwards by less than 0, before it lifts. It can set a list running.
    void lanciaColDito(QPointF punto, int passi = 6, int salita = 144) const
    {
        static QPointingDevice *const schermo = QTest::createTouchDevice();
        QPoint dito = punto.toPoint();
        QTest::touchEvent(finestra, schermo).press(0, dito);
        for (int passo = 0; passo < passi; ++passo) {
            QTest::touchEvent(finestra, schermo).move(0, dito -= QPoint(0, salita / passi));
            finestra->grabWindow(); // moves are delivered with a frame
        }
        QTest::touchEvent(finestra, schermo).release(0, dito);
    }
    /// The same, as soon as the item is there and all has come to rest.
    bool toccaAppena(const QString &nome) const
    {
        return QTest::qWaitFor([&] { return trova(nome) && trova(nome)->isEnabled(); }, 60'000) && riposa()
               && tocca(nome);
    }
    void premi(Qt::Key tasto, Qt::KeyboardModifiers modificatori = {}) const
    {
        QTest::keyClick(finestra, tasto, modificatori);
    }
    void scrivi(const QString &testo) const
    {
        for (const QChar lettera : testo)
            QTest::keyClick(finestra, lettera.toLatin1());
    }

    QQuickWindow *finestra;

private:
    Motore m_motore;
    AvvisiProva m_avvisi;
};
