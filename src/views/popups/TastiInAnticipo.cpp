#include "views/popups/TastiInAnticipo.h"

#include "views/StackScreenNavigatorCatalogo.h"
#include "views/popups/GestorePopup.h"

#include <QCoreApplication>

namespace {
/// It changes a text, and presses nothing.
bool isScrittura(const QKeyEvent &tasto)
{
    const QString testo = tasto.text();
    return tasto.key() == Qt::Key_Backspace || tasto.key() == Qt::Key_Delete
           || (!testo.isEmpty() && testo[0].isPrint() && testo != u' ');
}

/// It leads to another control, row or cell.
bool isMossa(const QKeyEvent &tasto)
{
    return tasto.key() == Qt::Key_Tab || tasto.key() == Qt::Key_Backtab
           || (tasto.key() >= Qt::Key_Home && tasto.key() <= Qt::Key_PageDown);
}

/// It ends a text or parts its words. Where there is none, it presses what has the focus.
bool isConferma(const QKeyEvent &tasto)
{
    return tasto.key() == Qt::Key_Return || tasto.key() == Qt::Key_Enter || tasto.key() == Qt::Key_Space;
}
} // namespace

void TastiInAnticipo::tieni(const QKeyEvent &tasto)
{
    // X11 takes a digit that a scanner types twice within a millisecond for a key that is held down.
    const bool isDoppia = isScrittura(tasto) && !m_tasti.empty() && m_tasti.back()->key() == tasto.key();
    const bool isDaTenere = isScrittura(tasto) || isMossa(tasto) || isConferma(tasto) || tasto.key() == Qt::Key_Escape;
    if (!isDaTenere || (tasto.isAutoRepeat() && !isDoppia))
        return;
    if (m_tasti.empty())
        m_schermata = StackScreenNavigatorCatalogo::getInstance().getActiveView();
    if (tasto.key() == Qt::Key_Escape)
        m_ritirabile = GestorePopup::getInstance().getAperto();
    m_tasti.emplace_back(tasto.clone());
}

void TastiInAnticipo::consegna(QQuickWindow &finestra)
{
    auto &navigatore = StackScreenNavigatorCatalogo::getInstance();
    auto &gestore = GestorePopup::getInstance();
    bool isScritto = false;
    for (std::unique_ptr<QKeyEvent> &tasto : std::exchange(m_tasti, {})) {
        isScritto = isScritto || isScrittura(*tasto);
        if (!gestore.riportaFuoco()) { // one before it has opened or closed a popup
            // The second of two quick ones was meant for the same popup.
            if (tasto->key() != Qt::Key_Escape || !gestore.getUltimo() || !gestore.getUltimo()->isRitirato())
                m_tasti.push_back(std::move(tasto));
            continue;
        }
        const bool isQui = m_schermata == navigatore.getActiveView();
        const QQuickItem *fuoco = finestra.activeFocusItem();
        if (!fuoco || !isPer(*tasto, *fuoco, isScritto)) {
            gestore.ignora(*tasto);
            continue;
        }
        if (tasto->key() == Qt::Key_Escape)
            navigatore.indietro();
        else
            QCoreApplication::sendEvent(&finestra, tasto.get());
        if (isQui) // where it has led to another screen, the next ones are for that
            m_schermata = navigatore.getActiveView();
    }
}

bool TastiInAnticipo::isPer(const QKeyEvent &tasto, const QQuickItem &fuoco, bool isScritto) const
{
    const Popup *popup = GestorePopup::getInstance().getAperto();
    const bool isCampo = fuoco.flags().testFlag(QQuickItem::ItemAcceptsInputMethod);
    if (isConferma(tasto) && !isScritto)
        return false;
    if (!popup && m_schermata != StackScreenNavigatorCatalogo::getInstance().getActiveView())
        return isCampo && (isScrittura(tasto) || isConferma(tasto)); // a plus would order what another one shows
    if (popup && popup == m_annunciato)
        return isScritto; // it leads to a row that was searched for, or takes it
    if (tasto.key() == Qt::Key_Escape)
        return !popup || popup == m_ritirabile; // a message that has come since would go unread
    if (isScrittura(tasto))
        return true;
    if (isMossa(tasto))
        return !popup || (!popup->isFermo() && (!isCampo || isScritto)); // a form begins in its first field
    // An Enter in a popup's field answers it. In a grid's cell it only ends a quantity.
    return isCampo ? !popup || tasto.key() == Qt::Key_Space : fuoco.property("isScrivibile").toBool();
}
