#pragma once

#include "views/popups/Popup.h"

#include <functional>

/// A message with one button.
class PopupOk : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by apriPopupOk")
    Q_PROPERTY(QString text MEMBER m_text CONSTANT)
    Q_PROPERTY(bool isOkAttivo READ isOkAttivo NOTIFY okAttivoChanged)

public:
    using Handler = std::function<void()>;

    /// The next message popup, and only that one, keeps its button disabled for so many seconds.
    static void setSecondi(int secondi) { s_secondi = secondi; }
    /// The handler runs when OK is pressed, and never for the back key.
    static void apriPopupOk(const QString &text, Handler handler = {});
    static void apriSeDetto(const QString &text); ///< the same, unless it is empty
    static void apriErrore(const std::exception &errore);

    PopupOk(const QString &text, Handler handler);

    bool isOkAttivo() const { return m_isOkAttivo; }
    Q_INVOKABLE void ok();

Q_SIGNALS:
    void okAttivoChanged();

private:
    static inline int s_secondi = 0;

    QString m_text;
    Handler m_handler;
    bool m_isOkAttivo = true;
};
