#pragma once

#include "common/processi/Esito.h"

/// Takes one photo with the device's camera and hands over the picture, of a size that can be sent.
class FornitoreImmaginiCameraNativa
{
public:
    static constexpr int LATO_LUNGO = 1000; ///< pixels

    /// Some of its failures are codes: this is what the user reads in their place.
    static QString getMessaggio(const Errore &errore);

    /// None keeps the one before.
    void setListener(const ProgressListenerPtr &listener);
    /// The listener hears at most one outcome: setDati with a QImage, or errore. The request outlives this object.
    void getImmagineSingola();

private:
    static inline bool s_isSupportata = false;

    ProgressListenerPtr m_listener = Esito();
};
