#pragma once

#include <QCoreApplication>
#include <QProcess>

/// Stops this program for 1.5 seconds, as a phone stops what is out of sight.
inline bool ferma()
{
    const QString comando = QStringLiteral("kill -STOP %1; sleep 1.5; kill -CONT %1");
    return QProcess::startDetached(QStringLiteral("sh"),
                                   {QStringLiteral("-c"), comando.arg(QCoreApplication::applicationPid())});
}
