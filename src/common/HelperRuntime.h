#pragma once

#include <QStringList>

/// Facts of the running application, and a few small general services.
class HelperRuntime
{
public:
    /// The version with every short part padded, so that versions compare as texts: 1.2.10 is 01.02.10.
    static QString getVersione();
    static QString correggiVersione(const QString &versione);
    static QString getFilenameRuntime();
    static bool isDebugBuild();
    static QString getDescrizioneDebug();

    /// A log, newest first, in which a message "<tag>text" replaces the earlier one of its tag.
    static QString infoMultipla(QStringList &righe, const QString &messaggio, int limite, QStringList *tag = nullptr);

    /// Throws the reason when a password is too weak.
    static void controllaPasswordComplessa(const QString &password);
};
