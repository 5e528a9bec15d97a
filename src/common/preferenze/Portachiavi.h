#pragma once

#include <QByteArray>

#include <chrono>

/// The platform's key store, where this installation keeps one random key. It is asked on a thread of its own, so that
/// a store that waits for its user delays us no longer than we choose.
class Portachiavi
{
public:
    /// False at once where nobody could unlock it: without a desktop session or its message bus.
    static bool isRaggiungibile();
    /// The key, "" when there is none or no answer came in time. It is asked once a run, and the time counts from then.
    static QByteArray getChiave(bool isCreabile, std::chrono::milliseconds attesa);
};
