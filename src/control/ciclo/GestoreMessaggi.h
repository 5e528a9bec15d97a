#pragma once

#include <QString>

/// The message that a company has its users read at the start.
class GestoreMessaggi
{
public:
    GestoreMessaggi() = delete;

    /// The text when its rule says that it is due, else "". It counts as shown.
    static QString getMessaggio();
};
