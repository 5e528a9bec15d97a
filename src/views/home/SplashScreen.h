#pragma once

#include <QQmlEngine>
#include <QUrl>

/// What is seen first: three pictures, which files beside the application can replace. Then it starts the application
/// and hands over to the first screen. SplashPage.qml shows it.
class SplashScreen : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QList<QUrl> figure READ getFigure NOTIFY pronta) ///< title, logo and the maker's logo
    Q_PROPERTY(QString errore READ getErrore NOTIFY fallita)

public:
    enum Figura { Titolo, Logo, Velmora };
    Q_ENUM(Figura)

    /// Looks for the pictures on another thread, while the window is made.
    static void cercaFigure();
    /// Takes the pictures. The signal comes as soon as they can be shown.
    Q_INVOKABLE void carica();
    /// The application's start. When it fails the screen stays, with the message.
    Q_INVOKABLE void start();

    const QList<QUrl> &getFigure() const { return m_figure; }
    const QString &getErrore() const { return m_errore; }

Q_SIGNALS:
    void pronta();
    void avviata();
    void fallita();

private:
    QList<QUrl> m_figure;
    QString m_errore;
};
