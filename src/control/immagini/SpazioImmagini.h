#pragma once

#include <QString>

#include <atomic>

/// The room that pictures leave on the device: orders and updates need it more.
class SpazioImmagini
{
public:
    /// Whether a picture may take that place, or grow there. From any thread.
    static bool isLibero(const QString &file);
    /// Whether one had to stay out since this was last asked.
    static bool prendiMancanza() { return s_isMancato.exchange(false); }

private:
    static inline std::atomic_bool s_isMancato;
};
