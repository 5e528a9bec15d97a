#pragma once

#include <QString>

/// The account's settings as a backup carries them: key, "|" and value, with CR LF after each. Passwords, tokens and
/// who is logged in neither go into the file nor come out of it.
class FilePreferenze
{
public:
    static void scrivi(const QString &file);
    /// Settings that the file does not name stay. Throws, and changes nothing, for a file that is no such dump.
    static void applica(const QString &file);
};
