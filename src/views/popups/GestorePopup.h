#pragma once

#include "themes/PerPagine.h"
#include "views/popups/Popup.h"

#include <QDeadlineTimer>
#include <QKeyEvent>
#include <QPointer>
#include <QQuickItem>
#include <QQuickWindow>

#include <deque>
#include <memory>

/// The popups that are open, in the order in which they lie over one another. The stage makes their pages. The one
/// on top has the keyboard: nothing below it takes a key.
///
/// - Keys wait while a popup comes or goes, and then do what they would do typed slowly.
/// - Two Enters at one blow, or two quick taps on one spot, count as one if the first has opened or closed a popup.
/// - What has to be read first (a message, a grave question, what comes by itself), or what somebody types at, takes no
///   key for a moment.
class GestorePopup : public QObject, public PerPagine<GestorePopup>
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(QObject *fumetto MEMBER m_fumetto WRITE setFumetto)
    Q_PROPERTY(Popup *ultimo READ getUltimo NOTIFY ultimoChanged)

public:
    static GestorePopup &getInstance();

    void apri(std::unique_ptr<Popup> popup);
    /// The same for a new one. None when it was not opened.
    template<class T, class... Argomenti>
    static T *apri(Argomenti &&...argomenti)
    {
        auto popup = std::make_unique<T>(std::forward<Argomenti>(argomenti)...);
        const QPointer<T> aperto = popup.get();
        getInstance().apri(std::move(popup));
        return aperto;
    }
    /// A screen that is still on its way in will open a popup: what is typed until then is meant for that one.
    void annuncia(QObject *schermata) { m_annunciante = schermata; }
    /// It has come in. The function opens the popup, or finds that it isn't needed.
    void apriAnnunciato(const std::function<void()> &apri);
    /// The one on top, or none.
    Popup *getUltimo() const { return m_aperti.isEmpty() ? nullptr : m_aperti.last(); }
    /// Whether the last press was a key's, and no finger's or mouse's.
    bool isDaTastiera() const { return m_pressione.tasto != 0; }
    /// The back key: closes what lies on top. False when nothing is open.
    bool indietro();

    // The stage reports here.
    Q_INVOKABLE void sorveglia(QQuickWindow *finestra, QQuickItem *pagine);
    /// The item that holds all of a popup's page.
    Q_INVOKABLE void affida(Popup *popup, QQuickItem *pannello);
    void setFumetto(QObject *fumetto);

Q_SIGNALS:
    void aperto(Popup *popup, const QUrl &pagina);
    void ultimoChanged();

private:
    /// A tap, or a key.
    struct Pressione
    {
        int tasto = 0;
        QPointF punto = {};
        quint64 quando = 0; ///< milliseconds
    };

    GestorePopup() = default;
    bool eventFilter(QObject *finestra, QEvent *evento) override;
    /// Whether a key goes no further now. It may wait for later.
    bool trattieni(const QKeyEvent &tasto);
    void consegnaTasti();
    /// Puts the focus where it belongs. False when no key may go there now.
    bool riportaFuoco();
    void lasciaCampo(QPointF tocco) const;
    /// The one on top that has no answer yet, or none.
    Popup *getAperto() const;
    /// The answer of the one on top is still to come. On a slow phone its panel can be gone by then, and a touch would
    /// reach what lies below.
    bool isInChiusura() const;
    /// Whether a press is the second of two quick ones, and a popup has come or gone between them.
    bool isDoppia(const Pressione &pressione);
    /// Whether a key meets a message or a question that nobody has looked at.
    bool isNonVista(const QKeyEvent &tasto);
    QQuickItem *getFuoco() const;

    QList<Popup *> m_aperti;
    QPointer<QQuickItem> m_pagine;
    QHash<Popup *, QPointer<QQuickItem>> m_pannelli;
    QPointer<QObject> m_fumetto; ///< the callout that is open
    QPointer<QObject> m_fumettoChiuso; ///< the last one, which may still fade
    bool m_isFumettoCoperto = false; ///< a popup was opened after it
    QPointer<QObject> m_annunciante;
    std::deque<std::unique_ptr<QKeyEvent>> m_tasti; ///< those that wait
    bool m_isInConsegna = false;
    Pressione m_pressione; ///< the last one that counted
    bool m_isCambiato = false; ///< a popup has come or gone since
    QDeadlineTimer m_sguardo; ///< until then nobody has looked at the one on top
};
