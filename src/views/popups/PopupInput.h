#pragma once

#include "common/processi/ProgressListener.h"
#include "views/popups/Popup.h"

/// A question that is answered with one line of text.
class PopupInput : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by apriPopupInput")
    Q_PROPERTY(QString text MEMBER m_text CONSTANT)
    Q_PROPERTY(QString defaultText MEMBER m_defaultText CONSTANT)
    Q_PROPERTY(bool isNumero MEMBER m_isNumero CONSTANT) ///< what is typed takes the place of the proposed one

public:
    /// OK hands the text to the listener's setDati, as it was typed. Whoever cancels is not heard.
    static void apriPopupInput(const QString &message, ProgressListenerPtr listener, const QString &defaultText = {});
    static void apriPopupNumero(const QString &message, ProgressListenerPtr listener, const QString &proposto);

    PopupInput(const QString &message, ProgressListenerPtr listener, const QString &defaultText);

    void setProgressListener(ProgressListenerPtr listener) { m_listener = std::move(listener); }
    const ProgressListenerPtr &getProgressListener() const { return m_listener; }

    Q_INVOKABLE void ok(const QString &testo);

private:
    QString m_text;
    ProgressListenerPtr m_listener;
    QString m_defaultText;
    bool m_isNumero = false;
};
