#pragma once

#include "views/popups/Popup.h"

#include <functional>

/// A question with the answers yes and no.
class PopupSiNo : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by apriPopupSiNo")
    Q_PROPERTY(QString text READ getText NOTIFY textChanged)
    Q_PROPERTY(bool isPericolo MEMBER m_isPericolo CONSTANT)
    Q_PROPERTY(bool isSenzaInvio MEMBER m_isSenzaInvio CONSTANT)

public:
    using Callback = std::function<void(bool si)>;

    /// The answer comes when the popup has gone; the back key answers no.
    static void apriPopupSiNo(const QString &text, Callback callback);
    /// The same for a question whose yes orders pieces: no Enter that was on its way, as a scanner's, gives it.
    static void apriSenzaInvio(const QString &text, Callback callback);
    /// The same before something is deleted or replaced: the yes is red, and the keyboard stands on the no.
    static void apriPericolo(const QString &text, Callback callback);

    PopupSiNo(const QString &text, Callback callback, const QString &pagina = QStringLiteral("PopupSiNoPage"));

    QString getText() const { return m_text; }
    // Before it opens
    void setPericolo() { m_isPericolo = true; }
    void setSenzaInvio() { m_isSenzaInvio = true; }
    bool isDaLeggere() const override { return m_isPericolo || m_isSenzaInvio || Popup::isDaLeggere(); }
    /// A button was pressed.
    Q_INVOKABLE void triggered(bool si);

Q_SIGNALS:
    void textChanged();

protected:
    /// What an answer does; a popup that goes on after a yes does it here.
    virtual void onTriggered(bool si);
    void closeAnimationComplete() override;
    void setText(const QString &text);

private:
    QString m_text;
    Callback m_callback;
    bool m_risposta = false;
    bool m_isPericolo = false;
    bool m_isSenzaInvio = false;
};
