#pragma once

#include "common/processi/ProgressListener.h"

/// Hands a file to other applications, where the platform's extension for that is installed.
class GestoreShare
{
public:
    GestoreShare() = delete;

    static void share(const QString &file, const ProgressListenerPtr &listener, const QString &mime);
};
