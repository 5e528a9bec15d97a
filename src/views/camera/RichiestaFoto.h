#pragma once

#include "common/processi/ProgressListener.h"

/// The way to one photo: is there a camera, may it be used, and did the user take one. Each provider has its own words
/// for what can stand in the way.
struct RichiestaFoto
{
    QString nonSupportata;
    std::function<QString(const QString &motivo)> controlloFallito;
    QString giaNegata; ///< before this request
    QString daSpiegare;
    QString negata;
    QString annullata;
    QString fileAssente;

    /// The listener hears a failure, the function gets the photo's file. The flag remembers that there is a camera.
    void avvia(bool &isSupportata, const ProgressListenerPtr &listener,
               const std::function<void(const QString &file)> &consegna) const;
};
