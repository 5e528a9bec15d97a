#pragma once

#include <QMap>
#include <QString>

/// The account's settings as a backup carries them: key, "|" and value, with CR LF after each. Passwords, tokens and
/// who is logged in neither go into the file nor come out of it.
class FilePreferenze
{
public:
    static void scrivi(const QString &file);
    /// The settings that a restore takes from it. Throws for a file that is no such dump.
    static QMap<QString, QString> leggi(const QString &file);
};
