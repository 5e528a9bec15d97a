#pragma once

#include <QString>

/// The settings of the current account as the text of a backup, one line "key|value" each, without secrets.
class CopiaPreferenze
{
public:
    static QString crea();
    /// Writes the settings that the text names; the others stay. Answers how many they were.
    static int ripristina(const QString &testo);
};
