#pragma once

#include <QByteArray>

/// Plays the short sound that confirms a quick order.
class Audio
{
public:
    /// Plays it once, unless it is playing. A device without sound stays silent.
    static void play();
    static bool isPlaying();

    /// The sound as a WAV file.
    static QByteArray getSuono();
};
