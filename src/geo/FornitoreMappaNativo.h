#pragma once

#include "common/preferenze/Chiave.h"
#include "geo/FornitoreMappa.h"
#include "geo/VistaMappa.h"
#include "geo/VistaWeb.h"

/// The usual map: a marker in his colour for each customer, whose texts are made when it is tapped.
class FornitoreMappaNativo : public FornitoreMappa
{
public:
    CHIAVE(MARKER_RED);
    CHIAVE(MARKER_YELLOW);
    CHIAVE(MARKER_GREEN);
    CHIAVE(MARKER_BLUE);

    void chiudi() override { m_mappa.reset(); }
    void impostaCoordinateAttuali() override;
    bool isWeb() const override { return false; }
    void mostraMappaCoordinate(double latitudine, double longitudine, const std::shared_ptr<Soggetto> &centro,
                               const SoggettiMappa &soggetti, uint distanza) override;
    void mostraMappaCentroSoggetto(const std::shared_ptr<Soggetto> &centro, const SoggettiMappa &soggetti,
                                   uint distanza, bool isCerchio, bool isCentro = true) override;
    void setDestinazione(VistaWeb *destinazione) override { m_destinazione = destinazione; }

    /// For the service console: the customers of central Italy around an invented one.
    void test();

private:
    /// Makes a new map. The function runs when it is there, and gets the markers of the customers that have a place.
    /// The one among them who is not stored is "qui".
    void crea(PuntoGeo centro, const SoggettiMappa &soggetti, const std::shared_ptr<Soggetto> &qui,
              std::function<void(const QList<VistaMappa::Marker> &)> disegna);

    QPointer<VistaWeb> m_destinazione;
    std::unique_ptr<VistaMappa> m_mappa;
};
