#pragma once

#include "views/popups/Popup.h"

#include <functional>

/// The camera's picture with its shutter, for one photo.
class PopupFotocamera : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by RichiestaFoto")
    Q_PROPERTY(bool isScatto MEMBER m_isScatto NOTIFY cambiato) ///< the photo is being taken
    Q_PROPERTY(bool isGuasta MEMBER m_isGuasta NOTIFY cambiato)

public:
    /// Hears the photo's file as the popup closes, "" when the user left without one.
    using Risposta = std::function<void(const QString &file)>;

    explicit PopupFotocamera(Risposta risposta);

    Q_INVOKABLE void scatta();

Q_SIGNALS:
    void cambiato();

private:
    static QString getFileNuovo();

    QString m_file;
    bool m_isScatto = false;
    bool m_isGuasta = false;
};
