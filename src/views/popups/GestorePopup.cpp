#include "views/popups/GestorePopup.h"

#include "views/StackScreenNavigatorCatalogo.h"
#include "views/TastoTenuto.h"
#include "views/common/TentaGui.h"
#include "views/popups/CalloutGenerico.h"
#include "views/popups/PopupData.h"
#include "views/popups/PopupFumetto.h"

#include <QCoreApplication>
#include <QQuickItem>
#include <QQuickWindow>

using namespace Qt::StringLiterals;

namespace {
/// Whether one can type there.
bool isCampo(const QQuickItem *voce)
{
    return voce && voce->flags().testFlag(QQuickItem::ItemAcceptsInputMethod);
}

/// Whether the item is such a field, or holds one, at that place.
bool isCampo(const QQuickItem *voce, QPointF tocco)
{
    if (!voce || !voce->isVisible())
        return false;
    if (isCampo(voce))
        return voce->contains(voce->mapFromScene(tocco));
    return std::ranges::any_of(voce->childItems(), [&](const QQuickItem *figlio) { return isCampo(figlio, tocco); });
}

bool isPulsante(const QQuickItem *voce)
{
    return voce && voce->inherits("QQuickButton");
}

bool isInvio(int tasto)
{
    return tasto == Qt::Key_Return || tasto == Qt::Key_Enter;
}

/// What presses a button.
bool isConferma(int tasto)
{
    return isInvio(tasto) || tasto == Qt::Key_Space;
}

constexpr quint64 PAUSA = 500; ///< milliseconds; whoever presses again so soon has seen nothing new
constexpr quint64 SGUARDO = 1000; ///< who types looks up later

/// Some on-screen keyboards give all their keys the same time: there nothing counts as quick.
bool isEntro(quint64 tempo, quint64 prima, quint64 dopo)
{
    return dopo > prima && dopo - prima < tempo;
}
} // namespace

GestorePopup &GestorePopup::getInstance()
{
    static GestorePopup istanza;
    return istanza;
}

GestorePopup *GestorePopup::create(QQmlEngine *, QJSEngine *)
{
    QQmlEngine::setObjectOwnership(&getInstance(), QQmlEngine::CppOwnership);
    return &getInstance();
}

bool GestorePopup::indietro()
{
    Popup *popup = getUltimo();
    // After an Enter that has answered, who types on means the screen below. It waits for what was typed before it.
    const bool isPerSchermata = isInChiusura() && !getAperto() && !popup->isRitirato() && m_pressione.tasto != 0;
    if (m_fumetto && !m_isFumettoCoperto) {
        QMetaObject::invokeMethod(m_fumetto, "close");
    } else if (isPerSchermata || m_inAnticipo.isInAttesa()) {
        m_inAnticipo.tieni(QKeyEvent(QEvent::KeyPress, Qt::Key_Escape, Qt::NoModifier));
        consegnaTasti();
    } else if (popup) {
        tentaGui(popup, [popup] { popup->tastoIndietro(); });
    } else {
        m_pressione = {}; // whoever leaves a screen expects its question
        return false;
    }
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
    m_pressione.isCoperta = true;
    connect(popup, &Popup::chiuso, this, [this] {
        m_pressione.isScoperta = true;
        m_inAnticipo.dimentica(); // they were for this one
    });
    connect(popup, &QObject::destroyed, this, [this, popup] {
        m_aperti.removeOne(popup);
        m_pannelli.remove(popup);
        m_isFumettoCoperto = m_isFumettoCoperto && getUltimo() && !qobject_cast<PopupFumetto *>(getUltimo());
        QMetaObject::invokeMethod(this, &GestorePopup::consegnaTasti, Qt::QueuedConnection);
    });
    Q_EMIT aperto(popup, popup->getPagina());
}

void GestorePopup::annuncia(QObject *schermata)
{
    m_annunciante = schermata;
}

void GestorePopup::apriAnnunciato(const std::function<void()> &apri)
{
    m_annunciante = nullptr;
    const bool isPrimo = !getUltimo(); // else what was typed may have been meant for a message
    apri();
    if (isPrimo && getUltimo())
        m_inAnticipo.setAnnunciato(getUltimo());
    else
        m_inAnticipo.dimentica();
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
}

void GestorePopup::sorveglia(QQuickWindow *finestra, QQuickItem *pagine)
{
    if (!finestra)
        return;
    m_pagine = pagine;
    new TastoTenuto(finestra); // before this: it hears of a key once the focus is where it belongs
    finestra->installEventFilter(this);
    connect(finestra, &QQuickWindow::activeFocusItemChanged, this, &GestorePopup::riportaFuoco, Qt::QueuedConnection);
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
        const auto *tocco = static_cast<QPointerEvent *>(evento);
        const QPointF punto = tocco->points().value(0).position();
        lasciaCampo(punto);
        return isInChiusura()
               || isCieca({.punto = punto, .quando = tocco->timestamp(), .isRisposta = isRisposta(punto)});
    }
    default:
        return false;
    }
}

bool GestorePopup::trattieni(const QKeyEvent &tasto)
{
    const bool isPremuto = tasto.type() == QEvent::KeyPress;
    if (auto *lista = qobject_cast<ListaFumetto *>(getUltimo());
        isPremuto && lista && lista->isCedevole() && tasto.text() > u" "_s && tasto.key() != Qt::Key_Delete)
        lista->close();
    if (isPremuto)
        consegnaTasti(); // before this one
    const bool isLibero = riportaFuoco();
    if (isPremuto && !isLibero)
        m_inAnticipo.tieni(tasto);
    const bool isModificatore = tasto.key() >= Qt::Key_Shift; // neither it nor a function key types anything
    if (!isLibero || !isPremuto || isModificatore)
        return !isLibero;
    const QQuickItem *fuoco = getFuoco(); // anything else has a use of its own for a plus or a digit
    const bool isTesto = tasto.text() > u" "_s && (isCampo(fuoco) || isPulsante(fuoco));
    return isSorda(tasto)
           || isCieca({.tasto = tasto.key(),
                       .quando = tasto.timestamp(),
                       .isRisposta = isRisposta(tasto),
                       .isPerAltro = isTesto});
}

void GestorePopup::consegnaTasti()
{
    if (riportaFuoco() && m_pagine && m_pagine->window())
        m_inAnticipo.consegna(*m_pagine->window());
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

bool GestorePopup::isCieca(const Pressione &pressione)
{
    const bool isPerAltro = isSeguito(pressione);
    // Of several quick ones the first one counts, or whoever goes on would never be heard.
    if (pressione.isRisposta && getAperto() && (isPerAltro || isDoppia(pressione)))
        return true;
    const bool isScelta =
        isPerAltro && isConferma(m_pressione.tasto) && getFuoco()->nextItemInFocusChain() != getFuoco();
    m_pressione = pressione;
    m_pressione.isPerAltro |= isPerAltro && !isScelta;
    return false;
}

bool GestorePopup::isDoppia(const Pressione &pressione) const
{
    constexpr int DITO = 40; // points
    return m_pressione.isSuperata() && pressione.tasto == m_pressione.tasto
           && (pressione.punto - m_pressione.punto).manhattanLength() < DITO
           && isEntro(PAUSA, m_pressione.quando, pressione.quando);
}

bool GestorePopup::isSeguito(const Pressione &pressione) const
{
    return getAperto() && pressione.tasto && m_pressione.tasto && isPulsante(getFuoco())
           && (m_pressione.isSuperata() || m_pressione.isPerAltro)
           && isEntro(m_pressione.isPerAltro ? SGUARDO : PAUSA, m_pressione.quando, pressione.quando);
}

void GestorePopup::ignora(const QKeyEvent &tasto)
{
    Popup *const domanda = getAperto();
    if (!domanda || !domanda->isFermo())
        return;
    const bool isAltro = m_sorda == domanda && m_ignorata.tasto != tasto.key();
    m_ignorata = {.tasto = isAltro ? 0 : tasto.key(), .quando = tasto.timestamp()};
    m_sorda = domanda;
}

bool GestorePopup::isSorda(const QKeyEvent &tasto)
{
    const bool isAncora = m_sorda && m_sorda == getAperto() && tasto.key() != m_ignorata.tasto
                          && isEntro(SGUARDO, m_ignorata.quando, tasto.timestamp());
    if (isAncora)
        ignora(tasto);
    else
        m_sorda = nullptr;
    return isAncora;
}

/// A tap on a field only leads there, and without it the last one would get what is then typed. Beside a list that
/// isn't modal lies the page, with the field that opened it: two taps select its word.
bool GestorePopup::isRisposta(QPointF tocco) const
{
    const QQuickItem *pannello = m_pannelli.value(getAperto());
    const bool isAccanto = pannello && m_pagine && m_fumetto && !m_fumetto->property("modal").toBool()
                           && !pannello->contains(pannello->mapFromScene(tocco));
    return !isCampo(isAccanto ? m_pagine->window()->contentItem() : pannello, tocco);
}

/// In a field that one had already seen Enter leads to the next one. In a new popup it may answer. It chooses nothing
/// from the wheels of a date, which holds however they close. Left open, they would turn with what is typed next.
bool GestorePopup::isRisposta(const QKeyEvent &tasto) const
{
    if (qobject_cast<const PopupData *>(getAperto()))
        return false;
    return isCampo(getFuoco()) ? isInvio(tasto.key()) && m_pressione.isCoperta : isConferma(tasto.key());
}
