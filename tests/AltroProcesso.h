#pragma once

#include <QCoreApplication>
#include <QProcess>

/// One function of a test class in a process of its own, with a home folder that outlives it.
struct AltroProcesso
{
    /// In that process: the folder.
    static constexpr char CASA[] = "ZELVO_PROVA_CASA";

    /// True when it passed.
    static bool esegui(const char *classe, const char *passo, const QString &casa)
    {
        QProcess altro;
        QProcessEnvironment ambiente = QProcessEnvironment::systemEnvironment();
        ambiente.insert(QString::fromLatin1(CASA), casa);
        altro.setProcessEnvironment(ambiente);
        altro.setProcessChannelMode(QProcess::ForwardedChannels);
        altro.start(QCoreApplication::applicationFilePath(), {QString::fromLatin1(classe), QString::fromLatin1(passo)});
        return altro.waitForFinished(-1) && altro.exitStatus() == QProcess::NormalExit && altro.exitCode() == 0;
    }
};
