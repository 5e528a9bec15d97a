#pragma once

#include "common/preferenze/Chiave.h"
#include "common/preferenze/DellAccount.h"
#include "geo/SoggettoMappa.h"

/// What the last search left for the map.
class OpzioniRicercaMappa
{
public:
    CHIAVE(MOSTRA_TUTTI);
    CHIAVE(APPUNTAMENTI);
    CHIAVE(GRUPPO);
    CHIAVE(DISTANZA_MIA);
    CHIAVE(DISTANZA_CLIENTE);

    static inline QString tipoVisualizzazione;
    static inline DellAccount<SoggettiMappa> soggetti;
    static inline DellAccount<std::shared_ptr<Soggetto>> centro;
    static inline int distanza = 0; ///< kilometres
    static inline double zoom = 0;
    static inline bool mostraOverlay = false; ///< the circle
    static inline bool mostraCentro = false;

    /// A centre that is no stored customer.
    static std::shared_ptr<Soggetto> getCentroItalia();
    static double getZoomItalia() { return 5.3; }

    /// These customers, wherever they are.
    static void imposta(Chiave tipo, const SoggettiMappa &trovati);
    /// The same unless there are none: then the user reads why, and the answer is false.
    static bool impostaSeTrovati(Chiave tipo, const SoggettiMappa &trovati);
    /// The customers near a centre.
    static void cercaAttorno(Chiave tipo, const std::shared_ptr<Soggetto> &attorno, int km);
};
