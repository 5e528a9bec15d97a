#pragma once

#include "database/DBObject.h"
#include "geo/PosizioneDispositivo.h"
#include "geo/SoggettoMappa.h"

class FornitoreMappa;

/// Which customers are where, and the queue of those who are still to be placed. A customer's coordinates are empty, or
/// "x" when the user skipped him, or his latitude and longitude.
class Geolocalizzazione : public PosizioneDispositivo
{
public:
    struct Conteggio
    {
        uint geolocalizzati = 0;
        uint daGeolocalizzare = 0;
        uint ignorati = 0; ///< skipped, or without enough of an address
    };

    /// Customers are being placed, not shown.
    static inline bool isGeocoding = true;

    // Searches: in stored order, with branches and hidden customers
    static Conteggio conta();
    static ListaDi<Soggetto> getSoggettiNonGeolocalizzati();
    /// They become the queue.
    static ListaDi<Soggetto> getSoggettiDaGeolocalizzare();
    static SoggettiMappa getSoggettiGeolocalizzati();
    /// Those with a visit planned between two moments, both included.
    static SoggettiMappa getSoggettiAppuntamenti(qint64 da, qint64 a);
    static SoggettiMappa getSoggettiGruppo(const QString &gruppo);
    /// Those who are less than so many kilometres away, but for the centre himself.
    static SoggettiMappa getSoggettiVicinoSoggetto(uint km, const Soggetto &centro);
    static SoggettiMappa getSoggettiVicinoCoordinate(uint km, double latitudine, double longitudine,
                                                     const QString &idEscluso = {});
    /// How many more the last search, by visit or by group, would have found if they had a place.
    static uint getSoggettiCorrispondentiNonLocalizzati();
    /// In kilometres.
    static double getDistanza(double lat1, double lon1, double lat2, double lon2);

    // The queue
    static void inizializzaGeocoding(const SottolistaDi<Soggetto> &soggetti = {});
    /// Goes on to the next customer. After the last one it answers false, and stands before the first again.
    static bool next();
    static int getContatore(); ///< -1 before the first
    static std::shared_ptr<Soggetto> getSoggettoGeocodingAttuale();
    static uint getNumeroGeocoding();
    /// The current customer's address as the geocoding page is asked for it, and his name.
    static QString getDescrizioneIndirizzo();
    static QString getDescrizioneProssimoSoggetto();
    /// A branch's name follows that of its customer.
    static QString getDescrizioneSoggetto(const Soggetto &soggetto);
    static void saltaSoggettoAttuale();
    static void impostaCoordinate(const QString &latitudine, const QString &longitudine);

    static void inizializzaGeolocalizzazione() { isGeocoding = false; }
    /// The one that finds addresses while customers are placed, else the one that the settings choose for maps.
    static std::shared_ptr<FornitoreMappa> getFornitoreMappa();
    static void setListener(const ProgressListenerPtr &listener);
    /// Forgets the queue and the listener. An account switch needs no call.
    static void svuotaCache();
};
