#pragma once

#include "common/processi/ProgressListener.h"
#include "geo/SoggettoMappa.h"

class VistaWeb;

/// Shows a map of customers, or the page that finds an address. Distances are in kilometres.
class FornitoreMappa
{
public:
    virtual ~FornitoreMappa() = default;

    virtual void chiudi() = 0;
    /// Gives the customer who is being placed the position that is shown.
    virtual void impostaCoordinateAttuali() = 0;
    virtual void inizializza() { }
    virtual bool isWeb() const = 0;
    virtual void mostraMappaCoordinate(double latitudine, double longitudine, const std::shared_ptr<Soggetto> &centro,
                                       const SoggettiMappa &soggetti, uint distanza) = 0;
    virtual void mostraMappaCentroSoggetto(const std::shared_ptr<Soggetto> &centro, const SoggettiMappa &soggetti,
                                           uint distanza, bool isCerchio, bool isCentro = true) = 0;

    // For providers that find addresses
    /// Looks for the customer who is being placed: at this address, or without one at his own.
    virtual void mostraMappaSoggettoAttuale([[maybe_unused]] const QString &indirizzo = {}) { }
    virtual void mostraMappaIndirizzo([[maybe_unused]] const QString &indirizzo) { }
    virtual void setListener([[maybe_unused]] const ProgressListenerPtr &listener) { }

    /// What it draws in, all over. It may go before the provider does.
    virtual void setDestinazione(VistaWeb *destinazione) = 0;
};
