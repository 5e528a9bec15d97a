#include "views/popups/GestorePopup.h"

#include "views/StackScreenNavigatorCatalogo.h"
#include "views/TastoTenuto.h"
#include "views/common/TentaGui.h"
#include "views/popups/PopupFumetto.h"

#include <QCoreApplication>
#include <QScopedValueRollback>

using namespace Qt::StringLiterals;

namespace {
constexpr int PRESTO = 500; ///< milliseconds; whoever presses again so soon has seen nothing new
constexpr int SGUARDO = 1000; ///< whoever types looks up later

/// Whether one can type in the item, or in one that it holds, at that place.
bool isCampo(const QQuickItem *voce, QPointF tocco)
{
    if (!voce || !voce->isVisible())
        return false;
    if (voce->flags().testFlag(QQuickItem::ItemAcceptsInputMethod))
        return voce->contains(voce->mapFromScene(tocco));
    return std::ranges::any_of(voce->childItems(), [&](const QQuickItem *figlio) { return isCampo(figlio, tocco); });
}

/// What presses a button.
bool isConferma(int tasto)
{
    return tasto == Qt::Key_Return || tasto == Qt::Key_Enter || tasto == Qt::Key_Space;
}

/// When a finger lifts, Qt 6.4 reads half of this address as the buttons of a mouse. In every second start of the
/// application a TapHandler then waits for them to be let go, and meanwhile hears what is touched in a popup above it.
struct Tocco : QTouchEvent
{
    static constexpr auto FINESTRA = &Tocco::m_target;
};
} // namespace

GestorePopup &GestorePopup::getInstance()
{
    static GestorePopup istanza;
    return istanza;
}

bool GestorePopup::indietro()
{
    const int ultimo = m_tasti.empty() ? m_pressione.tasto : m_tasti.back()->key();
    const bool isSecondo = ultimo == Qt::Key_Escape && !riportaFuoco(); // of two quick ones
    if (m_fumetto && !m_isFumettoCoperto)
        QMetaObject::invokeMethod(m_fumetto, "close");
    else if (isSecondo || (m_pagine && trattieni(QKeyEvent(QEvent::KeyPress, Qt::Key_Escape, Qt::NoModifier))))
        return true;
    else if (Popup *popup = getUltimo())
        tentaGui(popup, [popup] { popup->tastoIndietro(); });
    else
        return false;
    return true;
}

void GestorePopup::apri(std::unique_ptr<Popup> nuovo)
{
    // An Enter upon the tap that opens a callout still reaches its field, which would open another one over it.
    const auto *fumetto = qobject_cast<PopupFumetto *>(nuovo.get());
    const auto *inCima = qobject_cast<PopupFumetto *>(getAperto());
    if (fumetto && inCima && inCima->getOrigine() == fumetto->getOrigine())
        return;
    Popup *popup = nuovo.release();
    popup->setParent(this);
    m_aperti.append(popup);
    m_isFumettoCoperto = m_fumetto;
    m_isCambiato = m_isCambiato || !fumetto;
    connect(popup, &Popup::chiuso, this, [this, fumetto] { m_isCambiato = m_isCambiato || !fumetto; });
    connect(popup, &QObject::destroyed, this, [this, popup] {
        m_aperti.removeOne(popup);
        m_pannelli.remove(popup);
        m_isFumettoCoperto = m_isFumettoCoperto && getUltimo() && !qobject_cast<PopupFumetto *>(getUltimo());
        QMetaObject::invokeMethod(this, &GestorePopup::consegnaTasti, Qt::QueuedConnection);
        Q_EMIT ultimoChanged();
    });
    Q_EMIT ultimoChanged();
    Q_EMIT aperto(popup, popup->getPagina());
}

void GestorePopup::apriAnnunciato(const std::function<void()> &apri)
{
    m_annunciante = nullptr;
    apri();
    consegnaTasti(); // it wasn't needed
}

void GestorePopup::setFumetto(QObject *fumetto)
{
    m_fumettoChiuso = fumetto ? nullptr : m_fumetto;
    m_fumetto = fumetto;
    m_isFumettoCoperto = false;
}

void GestorePopup::affida(Popup *popup, QQuickItem *pannello)
{
    m_pannelli.insert(popup, pannello);
    connect(pannello, &QQuickItem::enabledChanged, this, &GestorePopup::consegnaTasti, Qt::QueuedConnection);
    connect(pannello, &QQuickItem::enabledChanged, this,
            [this] { m_sguardo.setRemainingTime(getAperto() && getAperto()->isDaLeggere() ? PRESTO : 0); });
}

void GestorePopup::sorveglia(QQuickWindow *finestra, QQuickItem *pagine)
{
    if (!finestra)
        return;
    m_pagine = pagine;
    new TastoTenuto(finestra); // before this: it hears of a key once the focus is where it belongs
    finestra->installEventFilter(this);
    connect(finestra, &QQuickWindow::activeFocusItemChanged, this, &GestorePopup::consegnaTasti, Qt::QueuedConnection);
}

Popup *GestorePopup::getAperto() const
{
    const auto aperto =
        std::find_if(m_aperti.crbegin(), m_aperti.crend(), [](Popup *voce) { return !voce->isChiuso(); });
    return aperto == m_aperti.crend() ? nullptr : *aperto;
}

/// Qt gives the focus to the screen when a popup closes, whatever else is still open, and a new screen takes it.
bool GestorePopup::riportaFuoco()
{
    if (m_annunciante && m_aperti.isEmpty()
        && m_annunciante == StackScreenNavigatorCatalogo::getInstance().getActiveView())
        return false;
    if (m_fumetto && !m_isFumettoCoperto)
        return true;
    Popup *const inCima = getAperto();
    if (!inCima) {
        if (!std::ranges::all_of(m_aperti, [](Popup *voce) { return qobject_cast<PopupFumetto *>(voce); }))
            return false; // the answer of one that fades out is still to come
        // The screen goes on where it was.
        if (const QQuickItem *fuoco = getFuoco(); fuoco && fuoco->isAncestorOf(m_pagine))
            m_pagine->forceActiveFocus(Qt::PopupFocusReason);
        return true;
    }
    QQuickItem *pannello = m_pannelli.value(inCima);
    if (pannello && pannello->isEnabled() && !pannello->hasActiveFocus())
        pannello->forceActiveFocus(Qt::PopupFocusReason);
    return pannello && pannello->hasActiveFocus();
}

bool GestorePopup::eventFilter(QObject *, QEvent *evento)
{
    switch (evento->type()) {
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
        return trattieni(*static_cast<QKeyEvent *>(evento));
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
    case QEvent::TouchBegin: {
        auto *tocco = static_cast<QPointerEvent *>(evento);
        const QPointF punto = tocco->point(0).position();
        lasciaCampo(punto);
        const bool isPresto = isInChiusura() || isDoppia({.punto = punto, .quando = tocco->timestamp()});
        if (isPresto && evento->type() == QEvent::TouchBegin)
            tocco->setExclusiveGrabber(tocco->point(0), m_pagine); // or a field would take it up as it moves
        return isPresto;
    }
    case QEvent::TouchUpdate:
    case QEvent::TouchEnd: {
        auto *tocco = static_cast<QTouchEvent *>(evento);
        tocco->*Tocco::FINESTRA = nullptr;
        // What a finger had pressed before a popup covered it hears no more of it.
        const bool isCoperta = m_fumetto ? m_fumetto->property("modal").toBool() : getAperto() != nullptr;
        for (const QEventPoint &dito : tocco->points()) {
            auto *voce = qobject_cast<QQuickItem *>(tocco->exclusiveGrabber(dito));
            if (!isCoperta || !m_pagine->isAncestorOf(voce))
                continue;
            // Without its finger, a list that moves would stay where it is, also beyond its end.
            while (voce != m_pagine && !voce->property("moving").toBool())
                voce = voce->parentItem();
            tocco->setExclusiveGrabber(dito, voce);
        }
        return false;
    }
    default:
        return false;
    }
}

bool GestorePopup::trattieni(const QKeyEvent &tasto)
{
    if (tasto.type() == QEvent::KeyRelease)
        return !riportaFuoco();
    if (auto *fumetto = qobject_cast<PopupFumetto *>(getUltimo());
        fumetto && fumetto->isCedevole() && tasto.text() > u" "_s && tasto.key() != Qt::Key_Delete)
        fumetto->close();
    consegnaTasti(); // before this one
    if (riportaFuoco())
        return isNonVista(tasto) || isDoppia({.tasto = tasto.key(), .quando = tasto.timestamp()});
    // X11 takes a digit that a scanner types twice within a millisecond for a key that is held down.
    if (!tasto.isAutoRepeat() || tasto.text() > u" "_s)
        m_tasti.emplace_back(tasto.clone());
    return true;
}

void GestorePopup::consegnaTasti()
{
    if (m_isInConsegna) // one of them has led here
        return;
    const QScopedValueRollback consegna(m_isInConsegna, true);
    while (riportaFuoco() && m_pagine && !m_tasti.empty()) {
        const std::unique_ptr<QKeyEvent> tasto = std::move(m_tasti.front());
        m_tasti.pop_front();
        if (tasto->key() == Qt::Key_Escape) {
            StackScreenNavigatorCatalogo::getInstance().indietro();
            continue;
        }
        QKeyEvent rilascio(QEvent::KeyRelease, tasto->key(), tasto->modifiers(), tasto->text());
        QCoreApplication::sendEvent(m_pagine->window(), tasto.get());
        QCoreApplication::sendEvent(m_pagine->window(), &rilascio);
    }
}

/// What fades out swallows the touch on another field, and the last one would get what is then typed. A second tap on
/// the panel itself means nothing.
void GestorePopup::lasciaCampo(QPointF tocco) const
{
    const QQuickItem *pannello = nullptr;
    if (isInChiusura()) {
        pannello = m_pannelli.value(getUltimo());
    } else if (m_fumettoChiuso && m_fumettoChiuso->property("visible").toBool()
               && m_fumettoChiuso->property("modal").toBool()) {
        const auto *contenuto = m_fumettoChiuso->property("contentItem").value<QQuickItem *>();
        pannello = contenuto ? contenuto->parentItem() : nullptr;
    }
    if (!m_pagine || !pannello || pannello->contains(pannello->mapFromScene(tocco)))
        return;
    QQuickItem *voce = m_pagine;
    while (voce && voce->isFocusScope())
        voce = voce->scopedFocusItem();
    if (voce && voce->flags().testFlag(QQuickItem::ItemAcceptsInputMethod))
        voce->setFocus(false);
}

bool GestorePopup::isInChiusura() const
{
    const Popup *popup = getUltimo();
    return popup && popup->isChiuso() && !qobject_cast<const PopupFumetto *>(popup) && !m_fumetto;
}

QQuickItem *GestorePopup::getFuoco() const
{
    return m_pagine && m_pagine->window() ? m_pagine->window()->activeFocusItem() : nullptr;
}

bool GestorePopup::isDoppia(const Pressione &pressione)
{
    constexpr int COLPO = 75; // milliseconds; no hand presses a key twice so soon, and who does so later means both
    constexpr int DITO = 40; // points
    const quint64 prima = m_pressione.quando; // some on-screen keyboards give all their keys the same time
    const bool isStessa = pressione.tasto == m_pressione.tasto && pressione.quando > prima
                          && pressione.quando - prima < quint64(pressione.tasto ? COLPO : PRESTO)
                          && (pressione.punto - m_pressione.punto).manhattanLength() < DITO;
    // A tap on a field only leads there, and without it the last one would get what is then typed.
    const QQuickItem *sotto = getAperto() ? m_pannelli.value(getAperto()) : m_pagine;
    if (m_isCambiato && isStessa && (pressione.tasto ? isConferma(pressione.tasto) : !isCampo(sotto, pressione.punto)))
        return true;
    m_pressione = pressione;
    m_isCambiato = false;
    return false;
}

bool GestorePopup::isNonVista(const QKeyEvent &tasto)
{
    const Popup *popup = getAperto();
    const QQuickItem *fuoco = getFuoco();
    if (!popup || !(popup->isDaLeggere() || (fuoco && fuoco->inherits("QQuickButton"))) || tasto.key() >= Qt::Key_Shift)
        return false;
    const bool isPresto = !m_sguardo.hasExpired();
    // Whoever gives the same answer again means it.
    const bool isInsistito =
        tasto.key() == m_pressione.tasto && (isConferma(tasto.key()) || tasto.key() == Qt::Key_Escape);
    // A button has no use for them: they were typed for what lies below.
    const bool isPerAltro = tasto.text() > u" "_s || tasto.key() == Qt::Key_Down || tasto.key() == Qt::Key_Up;
    if (isPerAltro || (isPresto && !isInsistito))
        m_sguardo.setRemainingTime(SGUARDO);
    if (isPresto)
        m_pressione.tasto = tasto.key();
    return isPresto;
}
