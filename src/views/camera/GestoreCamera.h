#pragma once

#include "common/processi/Esito.h"

/// Takes one photo and hands over its file. This base is the camera that does nothing.
class GestoreCamera
{
public:
    virtual ~GestoreCamera() = default;
    static GestoreCamera &getInstance();

    /// None keeps the one before.
    virtual void setListener(const ProgressListenerPtr &) { }
    /// The listener hears at most one outcome: setDati with the file's path as a QString, or errore. The file is his to
    /// move; left where it is, it goes after a day.
    virtual void getImmagineSingola() { }
};

/// The same with the device's camera.
class GestoreCameraNativa : public GestoreCamera
{
public:
    void setListener(const ProgressListenerPtr &listener) override;
    void getImmagineSingola() override;

private:
    static inline bool s_isSupportata = false;

    ProgressListenerPtr m_listener = Esito();
};
