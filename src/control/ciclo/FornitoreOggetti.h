#pragma once

/// Brings the company's data to this device.
class FornitoreOggetti
{
public:
    virtual ~FornitoreOggetti() = default;
    virtual bool isUsaFTP() const { return false; }
};
