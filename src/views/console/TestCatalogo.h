#pragma once

#include "common/processi/Esito.h"

#include <QPointer>
#include <QTimer>
#include <QWindow>

/// The hidden console for service work on a device: it asks for one command, runs it and answers in popups. The
/// commands are in ComandiConsole.cpp. It also takes pictures of the screen.
class TestCatalogo : public QObject
{
public:
    static TestCatalogo &getInstance();

    /// Opens the prompt.
    void esegui(QWindow *stage);
    /// Runs a command line. A word that is no command does nothing.
    static void setDati(const QString &testo);

    static void mostra(const QString &testo);
    /// Shows the messages and the error of an operation.
    static Esito getListener();

    void setStage(QWindow *stage) { m_stage = stage; }
    /// Throws when there is none.
    QWindow &getStage() const;
    /// Five pictures, one every so often, into the account's picture folder; only at this start.
    void screenshot(std::chrono::milliseconds intervallo = std::chrono::seconds(15));
    /// From now on Ctrl+S takes one.
    void abilitaScreenshotDaTastiera() { getStage().installEventFilter(this); }

private:
    TestCatalogo() = default;
    void chiedi(const QString &proposto);
    void scatta() const;
    bool eventFilter(QObject *oggetto, QEvent *evento) override;

    QPointer<QWindow> m_stage;
    QPointer<QTimer> m_serie;
};
