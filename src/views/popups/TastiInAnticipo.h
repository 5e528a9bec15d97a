#pragma once

#include <QKeyEvent>
#include <QPointer>

#include <memory>
#include <vector>

class Popup;
class QQuickItem;
class QQuickWindow;

/// The keys that are typed while nothing can take them: a popup fades in or out, or is still on its way with its
/// screen. In their order they go to what then has the focus. None of them answers or presses what nobody had seen.
class TastiInAnticipo
{
public:
    void tieni(const QKeyEvent &tasto);
    void consegna(QQuickWindow &finestra);
    bool isInAttesa() const { return !m_tasti.empty(); }
    void dimentica() { m_tasti.clear(); }
    /// The popup had been announced: who searches in it before it is there may also choose.
    void setAnnunciato(Popup *popup) { m_annunciato = popup; }

private:
    /// Whether a key is for what has the focus by now, given that a text came before it or not. An Enter ends that
    /// text. By itself it was meant for what stood there before.
    bool isPer(const QKeyEvent &tasto, const QQuickItem &fuoco, bool isScritto) const;

    std::vector<std::unique_ptr<QKeyEvent>> m_tasti;
    QPointer<QObject> m_schermata; ///< the one that they were typed on
    QPointer<Popup> m_annunciato;
    QPointer<Popup> m_ritirabile; ///< the one that was open when the last Escape was typed
};
