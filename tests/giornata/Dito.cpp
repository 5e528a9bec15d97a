/*
 * Drives the application's window by touches and keys, and waits on what it shows. Every wait ends
 * in attendiComunque, which runs the event loop until a condition holds or patience runs out.
 * attendi adds the handling of messages, trova waits for an item and brings it into view, and
 * tocca, traccia and scrivi build on trova. The gestures work on the items as they are laid out,
 * so the window must be at rest first.
 */
#include "giornata/Dito.h"

#include "views/PagineProva.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupOk.h"

#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>

using namespace Qt::StringLiterals;

namespace {
constexpr int PAZIENZA = 90'000; // ms: longer than any of the application's own time-outs
constexpr QPointF CENTRO(0.5, 0.6);
} // namespace

Dito::Dito(QQuickWindow *finestra) : m_finestra(finestra), m_schermo(QTest::createTouchDevice())
{ }

QQuickItem *Dito::vede(const QString &nome) const
{
    return PagineProva::cerca(m_finestra->contentItem(), nome);
}

QString Dito::leggiTutto() const
{
    QStringList testi;
    for (const QQuickItem *voce : PagineProva::getVisibili(m_finestra->contentItem()))
        testi += voce->property("text").toString();
    testi.removeAll(QString());
    testi.removeDuplicates();
    return testi.join(u'\n');
}

QString Dito::leggiPopup()
{
    return isPopup() ? GestorePopup::getInstance().getUltimo()->property("text").toString() : QString();
}

bool Dito::isPopup()
{
    return GestorePopup::getInstance().getUltimo();
}

// A message that is already closing does not count, though it may still be on top.
bool Dito::isMessaggio()
{
    const auto *messaggio = qobject_cast<PopupOk *>(GestorePopup::getInstance().getUltimo());
    return messaggio && !messaggio->isChiuso();
}

QString Dito::getSchermata()
{
    return StackScreenNavigatorCatalogo::getInstance().getActiveScreenID();
}

bool Dito::isInRiposo() const
{
    const Popup *popup = GestorePopup::getInstance().getUltimo();
    // The stage is looked up until it exists and then kept, as this runs again and again during a
    // wait. A popup that is fading out counts as movement.
    if (!m_pagine)
        m_pagine = vede(u"pagine"_s);
    return !(popup && popup->isChiuso()) && !getSchermata().isEmpty() && m_pagine
           && !m_pagine->property("busy").toBool() && !vede(u"sostituzione"_s);
}

void Dito::attendiComunque(const QString &cosa, const std::function<bool()> &condizione) const
{
    if (!QTest::qWaitFor(condizione, PAZIENZA))
        throw Difetto{u"no %1 on %2, which shows: %3"_s.arg(cosa, getSchermata(), leggiTutto().replace(u'\n', u'|'))};
}

void Dito::attendi(const QString &cosa, const std::function<bool()> &condizione) const
{
    for (;;) {
        // A message ends the wait even if the condition holds as well. Harmless ones are closed
        // and the wait starts over with its full time; any other is closed too, and its text is
        // thrown.
        attendiComunque(cosa, [&] { return isInRiposo() && (isMessaggio() || condizione()); });
        if (!isMessaggio())
            return;
        if (const QString messaggio = leggiMessaggio(); !innocui.contains(messaggio))
            throw Intoppo{messaggio};
    }
}

void Dito::attendiRiposo() const
{
    attendiComunque(u"rest"_s, [this] { return isInRiposo(); });
}

void Dito::attendiSchermata(const QString &id) const
{
    attendi(id, [&] { return getSchermata() == id && !isPopup(); });
}

QString Dito::leggiMessaggio() const
{
    attendiComunque(u"message"_s,
                    [this] { return isMessaggio() && isInRiposo() && vede(u"ok"_s) && vede(u"ok"_s)->isEnabled(); });
    // The popup may be deleted while it closes; the QPointer then turns null, which counts as
    // closed.
    const QPointer<Popup> messaggio = GestorePopup::getInstance().getUltimo();
    const QString testo = leggiPopup();
    // Another may open over it while the finger comes down.
    attendiComunque(u"end of the message"_s, [&] {
        // This condition is tried repeatedly, so the touch is too, until this very message is
        // gone. It is held back while something that is no message lies on top.
        if (messaggio && !messaggio->isChiuso() && isMessaggio() && vede(u"ok"_s))
            passa(vede(u"ok"_s), {CENTRO});
        return !messaggio || messaggio->isChiuso();
    });
    return testo;
}

QQuickItem *Dito::trova(const QString &nome) const
{
    attendi(nome, [&] {
        const QQuickItem *voce = vede(nome);
        return voce && voce->isEnabled();
    });
    // Looked up again, because the pointer found inside the condition does not leave it.
    QQuickItem *voce = vede(nome);
    m_finestra->grabWindow(); // lays out what has just come
    // Each ancestor that has a method "porta" is asked to bring the item into view, from the
    // innermost outwards, so nested lists scroll in turn.
    for (QQuickItem *attorno = voce; attorno; attorno = attorno->parentItem()) {
        if (attorno->metaObject()->indexOfMethod("porta(QQuickItem*)") >= 0)
            QMetaObject::invokeMethod(attorno, "porta", Q_ARG(QQuickItem *, voce));
    }
    return voce;
}

void Dito::tocca(const QString &nomi) const
{
    for (const QString &nome : nomi.split(u' '))
        traccia(nome, {CENTRO});
}

void Dito::traccia(const QString &nome, const QList<QPointF> &parti) const
{
    primaDelGesto();
    passa(trova(nome), parti);
}

// The list must not be empty. One place makes a tap, more make a stroke: an item 200 wide turns
// 0.1 into 20 from its left edge.
void Dito::passa(QQuickItem *voce, const QList<QPointF> &parti) const
{
    QList<QPoint> punti;
    // All points are worked out before the finger comes down, since the touch itself may move or
    // remove the item.
    for (const QPointF &parte : parti)
        punti += voce->mapToScene({voce->width() * parte.x(), voce->height() * parte.y()}).toPoint();
    QTest::touchEvent(m_finestra, m_schermo).press(0, punti.first());
    for (const QPoint &punto : punti.mid(1))
        QTest::touchEvent(m_finestra, m_schermo).move(0, punto);
    QTest::touchEvent(m_finestra, m_schermo).release(0, punti.last());
}

void Dito::scrivi(const QString &campo, const QString &testo) const
{
    tocca(campo);
    scriviSopra(testo);
}

void Dito::scriviSopra(const QString &testo) const
{
    // A valid selectedText marks the focused item as a text field. Without this wait the keys
    // could go to whatever had the focus before.
    attendi(u"keyboard"_s, [this] {
        const QQuickItem *campo = m_finestra->activeFocusItem();
        return campo && campo->property("selectedText").isValid();
    });
    // Selects what is there, so that the first letter replaces it. An empty text would therefore
    // leave the old one standing.
    QTest::keyClick(m_finestra, Qt::Key_A, Qt::ControlModifier);
    for (const QChar lettera : testo)
        QTest::keyClick(m_finestra, lettera.toLatin1());
}

void Dito::premi(Qt::Key tasto) const
{
    QTest::keyClick(m_finestra, tasto);
}
