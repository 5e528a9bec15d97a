#include "common/preferenze/AnnuncioRicarica.h"

#include "common/eccezioni/Tenta.h"

#include <map>

namespace {
struct Iscritto
{
    FaseRicarica fase;
    AnnuncioRicarica::Ascoltatore ascoltatore;
};

// By number, so that they hear in the order in which they came.
std::map<int, Iscritto> &iscritti()
{
    static std::map<int, Iscritto> mappa;
    return mappa;
}
} // namespace

int AnnuncioRicarica::ascolta(FaseRicarica fase, Ascoltatore ascoltatore)
{
    static int ultimo = 0;
    iscritti().emplace(++ultimo, Iscritto{fase, std::move(ascoltatore)});
    return ultimo;
}

void AnnuncioRicarica::smetti(int numero)
{
    iscritti().erase(numero);
}

void AnnuncioRicarica::annuncia(FaseRicarica fase, unsigned motivo)
{
    // A listener may come or go while another one is called.
    for (auto iscritto = iscritti().begin(); iscritto != iscritti().end();) {
        const int numero = iscritto->first;
        if (iscritto->second.fase == fase)
            tenta([motivo, ascoltatore = iscritto->second.ascoltatore] { ascoltatore(motivo); });
        iscritto = iscritti().upper_bound(numero);
    }
}
