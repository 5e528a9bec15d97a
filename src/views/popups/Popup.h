#pragma once

#include <QObject>
#include <QQmlEngine>
#include <QUrl>

/// The base of the popups: opened over everything else, answered once, and gone when it has faded out.
class Popup : public QObject
{
    Q_OBJECT
    QML_NAMED_ELEMENT(PopupBase)
    QML_UNCREATABLE("opened by GestorePopup")
    Q_PROPERTY(bool isChiuso READ isChiuso NOTIFY chiuso)
    Q_PROPERTY(int durataChiusura MEMBER DURATA_CHIUSURA CONSTANT)

public:
    static constexpr int DURATA_CHIUSURA = 200; ///< milliseconds

    QUrl getPagina() const { return m_pagina; }
    /// From here on the popup takes no more input.
    bool isChiuso() const { return m_isChiuso; }
    /// Nobody answers it before he has read it.
    virtual bool isDaLeggere() const { return m_isDaLeggere; }
    void setDaLeggere() { m_isDaLeggere = true; }

    /// False when it was closed before.
    Q_INVOKABLE bool close();
    /// The back key. A popup that fades out swallows it, so that a second press does not reach the screen below.
    void tastoIndietro();

Q_SIGNALS:
    void chiuso();
    /// It has faded out, and its page goes.
    void rimosso();

protected:
    /// The page is the name of its file, without ".qml".
    explicit Popup(const QString &pagina);

    virtual void backButton() { close(); }
    /// After the fading, before the popup goes.
    virtual void closeAnimationComplete() { }

private:
    QUrl m_pagina;
    bool m_isChiuso = false;
    bool m_isDaLeggere = false;
};
