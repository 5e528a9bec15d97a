#pragma once

#include "geo/PosizioneDispositivo.h"

#include <QGeoPositionInfoSource>

/// A phone's position service: whatever stands in its way also ends its updates.
class PosizioneProva : public QGeoPositionInfoSource
{
public:
    /// It takes the place of the device's own, and lives until another does.
    static PosizioneProva &installa()
    {
        auto sorgente = std::make_unique<PosizioneProva>();
        PosizioneProva &installata = *sorgente;
        PosizioneDispositivo::setSorgente(std::move(sorgente));
        return installata;
    }

    PosizioneProva() : QGeoPositionInfoSource(nullptr) { }

    bool isAvviata() const { return m_isAvviata; }
    void impedisci(Error ostacolo)
    {
        m_ostacolo = ostacolo;
        if (m_isAvviata)
            m_isAvviata = tenta();
    }
    void vai(double latitudine, double longitudine)
    {
        if (std::exchange(m_isChiesta, false) || m_isAvviata)
            Q_EMIT positionUpdated({{latitudine, longitudine}, QDateTime::currentDateTime()});
    }

    void startUpdates() override { m_isAvviata = tenta(); }
    void stopUpdates() override { m_isAvviata = false; }
    void requestUpdate(int) override { m_isChiesta = tenta(); }
    Error error() const override { return m_ostacolo; }
    QGeoPositionInfo lastKnownPosition(bool) const override { return {}; }
    PositioningMethods supportedPositioningMethods() const override { return AllPositioningMethods; }
    int minimumUpdateInterval() const override { return 0; }

private:
    bool tenta()
    {
        if (m_ostacolo != NoError)
            Q_EMIT errorOccurred(m_ostacolo);
        return m_ostacolo == NoError;
    }

    Error m_ostacolo = NoError;
    bool m_isAvviata = false;
    bool m_isChiesta = false;
};
