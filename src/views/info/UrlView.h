#pragma once

#include "views/common/CatalogoView.h"

#include <QUrl>

/// A web page inside the application: whoever opens the screen names the page first. UrlPage.qml shows it. The page
/// gets no way to the application or to files, and its address is neither shown nor kept: it may hold a password.
class UrlView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QUrl indirizzo MEMBER m_indirizzo CONSTANT)
    /// The browser may still be logged in as another account, and forgets its cookies first.
    Q_PROPERTY(bool isDaRipulire MEMBER m_isDaRipulire NOTIFY cambiata)
    Q_PROPERTY(bool isAperta MEMBER m_isAperta NOTIFY cambiata) ///< the browser is there
    Q_PROPERTY(bool isCaricata MEMBER m_isCaricata NOTIFY cambiata) ///< and shows the page

public:
    static inline QString url; ///< the next page to show; none: the maker's

    void inizializza() override;
    void transizioneCompletata() override;
    void goBack() override;

    Q_INVOKABLE void completato();
    /// The page can't be had: the user reads why, and is back where he was.
    Q_INVOKABLE void errore(const QString &testo);

Q_SIGNALS:
    void cambiata();

private:
    QUrl m_indirizzo;
    bool m_isDaRipulire = false;
    bool m_isAperta = false;
    bool m_isCaricata = false;
};
