#pragma once

#include <QString>

/// How the device's screen is turned. The user's choice holds from the next start on.
class Rotazione
{
public:
    /// "default", "rotatedRight", "upsideDown" or "rotatedLeft".
    static QString getCorrente();
    /// Chooses the one after the stored or the current one, and returns it.
    static QString avanza();
    /// Turns the screen as the user chose. Without a choice it stays as it is.
    static void ripristina();
    /// Whether the screen turns with the device.
    static void setAutomatica(bool isAutomatica);
};
