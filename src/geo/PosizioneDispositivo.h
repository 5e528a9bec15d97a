#pragma once

#include "common/processi/ProgressListener.h"

class QGeoPositionInfoSource;

/// Where the device is. Once somebody has asked, it is followed for the rest of the run.
class PosizioneDispositivo
{
public:
    static constexpr int INTERVALLO = 20'000; ///< milliseconds between two positions

    /// The listener gets each position as a customer's coordinates are written, at once when a recent one is known,
    /// until somebody else asks. With nascondiErrore he does not hear that the device has no way to tell.
    static void getCoordinateAttuali(const ProgressListenerPtr &listener, bool nascondiErrore = false);
    /// Takes the positions from this source in place of the device's own, or from none, and forgets the last one.
    static void setSorgente(std::unique_ptr<QGeoPositionInfoSource> sorgente);
};
