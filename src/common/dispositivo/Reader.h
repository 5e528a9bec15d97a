#pragma once

#include "common/processi/ProgressListener.h"

/// Reads bar codes and QR codes; this base is the reader of a device that can't. The text goes to the listener's
/// setDati as a QString.
class Reader
{
public:
    Reader();
    virtual ~Reader() = default;

    /// Hands a new reader over as a std::shared_ptr<Reader> once the camera may be used; a refusal is an error.
    static void getInstance(const ProgressListenerPtr &listener);

    virtual void setQr(bool) { }
    virtual void setListener(const ProgressListenerPtr &listener);
    virtual void start();

protected:
    ProgressListenerPtr m_listener;
};
