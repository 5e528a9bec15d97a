#pragma once

#include "views/popups/Popup.h"
#include "views/popups/TastiInAnticipo.h"

#include <QPointer>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickWindow>

/// The popups that are open, in the order in which they lie over one another. The stage makes their pages. The one
/// on top has the keyboard: nothing below it takes a key.
class GestorePopup : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(QObject *fumetto MEMBER m_fumetto WRITE setFumetto)

public:
    static GestorePopup &getInstance();
    static GestorePopup *create(QQmlEngine *, QJSEngine *);

    void apri(std::unique_ptr<Popup> popup);
    /// A screen that is still on its way in will open a popup: what is typed until then is meant for that one.
    void annuncia(QObject *schermata);
    /// It has come in. The function opens the popup, or finds that it isn't needed.
    void apriAnnunciato(const std::function<void()> &apri);
    /// The one on top, or none.
    Popup *getUltimo() const { return m_aperti.isEmpty() ? nullptr : m_aperti.last(); }
    /// The one on top that has no answer yet, or none.
    Popup *getAperto() const;
    /// Puts the focus where it belongs. False when no key may go there now.
    bool riportaFuoco();
    /// The popup on top has passed over a key that came too early.
    void ignora(const QKeyEvent &tasto);
    /// The back key: closes what lies on top. False when nothing is open.
    bool indietro();

    // The stage reports here.
    Q_INVOKABLE void sorveglia(QQuickWindow *finestra, QQuickItem *pagine);
    /// The item that holds all of a popup's page.
    Q_INVOKABLE void affida(Popup *popup, QQuickItem *pannello);
    void setFumetto(QObject *fumetto);

Q_SIGNALS:
    void aperto(Popup *popup, const QUrl &pagina);

private:
    GestorePopup() = default;
    bool eventFilter(QObject *finestra, QEvent *evento) override;
    /// Whether a key goes no further now. It may be kept for later.
    bool trattieni(const QKeyEvent &tasto);
    void lasciaCampo(QPointF tocco) const;
    /// The answer of the one on top is still to come. On a slow phone its panel can be gone by then, and a touch would
    /// reach what lies below.
    bool isInChiusura() const;

    /// A tap, or a key that goes down.
    struct Pressione
    {
        int tasto = 0;
        QPointF punto = {};
        quint64 quando = 0; ///< milliseconds
        bool isRisposta = false; ///< it presses something, or answers
        bool isPerAltro = false; ///< a button has no use for it: in a popup it was typed for what lies below
        bool isCoperta = false; ///< a popup has come since
        bool isScoperta = false; ///< one has gone since

        bool isSuperata() const { return isCoperta || isScoperta; }
    };
    /// Whether a press would answer a popup that nobody has read. It is passed over. One that answers nothing is only
    /// remembered.
    bool isCieca(const Pressione &pressione);
    /// The second of two quick taps at one place, or of two quick Enters, was meant for what the first one met.
    bool isDoppia(const Pressione &pressione) const;
    /// What comes right after a text, or after a key that went down before the popup, was typed for what lies below, as
    /// that was. Only an arrow after an Enter wasn't, where there is a choice: the Enter has led to it.
    bool isSeguito(const Pressione &pressione) const;
    /// A grave question takes no key that came before one could see it. Who typed it goes on as if it had been taken,
    /// so the question hears nothing of what follows, until the hand rests or presses the same key again.
    bool isSorda(const QKeyEvent &tasto);
    /// Whether a tap there, or a key, would press something, or answer.
    bool isRisposta(QPointF tocco) const;
    bool isRisposta(const QKeyEvent &tasto) const;

    QQuickItem *getFuoco() const;
    void consegnaTasti();

    QList<Popup *> m_aperti;
    QPointer<QQuickItem> m_pagine;
    QHash<Popup *, QPointer<QQuickItem>> m_pannelli;
    QPointer<QObject> m_fumetto; ///< the callout that is open
    QPointer<QObject> m_fumettoChiuso; ///< the last one, which may still fade
    bool m_isFumettoCoperto = false; ///< a popup was opened after it
    QPointer<QObject> m_annunciante;
    TastiInAnticipo m_inAnticipo;
    Pressione m_pressione; ///< the last one that counted
    QPointer<Popup> m_sorda; ///< the grave question that has passed over a key
    Pressione m_ignorata; ///< that key, or none once others have followed, and when the last one came
};
