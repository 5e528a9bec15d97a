#pragma once

#include "Prova.h"
#include "views/Motore.h"
#include "views/popups/GestorePopup.h"

#include <QQuickItem>
#include <QQuickWindow>

/// The application's window, as a test touches it.
class FinestraProva
{
public:
    FinestraProva()
    {
        m_motore.load(QUrl(QStringLiteral("qrc:/Zelvo/Finestra.qml")));
        finestra = qobject_cast<QQuickWindow *>(m_motore.rootObjects().value(0));
    }

    /// The visible item of that name that lies on top, or none.
    QQuickItem *trova(const QString &nome) const { return cerca(finestra->contentItem(), nome); }

    /// No page is on its way in or out, and no popup fades. Until then they take no touch.
    bool isInRiposo() const
    {
        const Popup *popup = GestorePopup::getInstance().getUltimo();
        return !(popup && popup->isChiuso()) && !trova(QStringLiteral("pagine"))->property("busy").toBool();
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

    QQuickWindow *finestra;

private:
    static QQuickItem *cerca(QQuickItem *voce, const QString &nome)
    {
        if (!voce->isVisible() || qFuzzyIsNull(voce->opacity()))
            return nullptr;
        const QList<QQuickItem *> figli = voce->childItems();
        for (auto figlio = figli.crbegin(); figlio != figli.crend(); ++figlio)
            if (QQuickItem *trovato = cerca(*figlio, nome))
                return trovato;
        return voce->objectName() == nome ? voce : nullptr;
    }

    Motore m_motore;
};
