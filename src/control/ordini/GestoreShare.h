#pragma once

#include "common/processi/ProgressListener.h"

/// Where a file is handed to other applications. No platform's extension for that is installed, and the user is told
/// so.
class GestoreShare
{
public:
    GestoreShare() = delete;

    static void share(const QString &file, const ProgressListenerPtr &listener, const QString &mime);
};
