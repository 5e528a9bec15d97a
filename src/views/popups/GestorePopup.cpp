#include "views/popups/GestorePopup.h"

#include "views/StackScreenNavigatorCatalogo.h"
#include "views/TastoTenuto.h"
#include "views/common/TentaGui.h"
#include "views/popups/CalloutGenerico.h"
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
               || isDoppia({.punto = punto, .quando = tocco->timestamp(), .isRisposta = isRisposta(punto)});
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
    return !isLibero || (isPremuto && !isModificatore && isDoppia(getPressione(tasto)));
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

GestorePopup::Pressione GestorePopup::getPressione(const QKeyEvent &tasto) const
{
    return {.tasto = tasto.key(),
            .quando = tasto.timestamp(),
            .isRisposta = isRisposta(tasto),
            .isPerAltro = tasto.text() > u" "_s,
            .fuoco = getFuoco()};
}

void GestorePopup::annota(const QKeyEvent &tasto)
{
    if (isCampo(getFuoco()))
        return;
    m_pressione = getPressione(tasto);
    m_pressione.isPerAltro = true;
}

bool GestorePopup::isDoppia(const Pressione &pressione)
{
    constexpr quint64 PAUSA = 500; // milliseconds
    constexpr int DITO = 40; // points
    const bool isCambiato = m_pressione.isCoperta || m_pressione.isScoperta;
    const bool isRipetuta =
        pressione.tasto == m_pressione.tasto && (pressione.punto - m_pressione.punto).manhattanLength() < DITO;
    const bool isInutile = m_pressione.isPerAltro && m_pressione.fuoco == pressione.fuoco && !m_pressione.isRisposta;
    const bool isPerAltro =
        m_pressione.tasto && pressione.fuoco && pressione.fuoco->inherits("QQuickButton") && (isCambiato || isInutile);
    // Of several quick ones the first one counts, or whoever goes on would never be heard. Some on-screen keyboards
    // give all their keys the same time.
    const bool isSubito = pressione.quando > m_pressione.quando && pressione.quando - m_pressione.quando < PAUSA;
    if (pressione.isRisposta && getAperto() && isSubito && (isPerAltro || (isCambiato && isRipetuta)))
        return true;
    const bool isDiSeguito = isSubito && (isCambiato || m_pressione.isPerAltro);
    m_pressione = pressione;
    m_pressione.isCoperta = isPerAltro && isInutile && isSubito; // an arrow among them was for what lies below, too
    m_pressione.isPerAltro |= isDiSeguito;
    return false;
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

/// In a field that one had already seen Enter leads to the next one. In a new popup it may answer.
bool GestorePopup::isRisposta(const QKeyEvent &tasto) const
{
    const bool isInvio = tasto.key() == Qt::Key_Return || tasto.key() == Qt::Key_Enter;
    return isCampo(getFuoco()) ? isInvio && m_pressione.isCoperta : isInvio || tasto.key() == Qt::Key_Space;
}
