#include "control/prezzi/GestoreRicarico.h"

#include "common/preferenze/AnnuncioRicarica.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/prezzi/NumeroFinito.h"

namespace {
[[maybe_unused]] const int ascoltoRicarico = AnnuncioRicarica::ascolta(FaseRicarica::GestoreRicarico, [](uint) {
    PreferenzeStatiche::gestoreRicarico = GestoreRicarico::getInstancePreferenza();
});
} // namespace

std::shared_ptr<GestoreRicarico> GestoreRicarico::getInstance()
{
    return PreferenzeStatiche::gestoreRicarico;
}

std::shared_ptr<GestoreRicarico> GestoreRicarico::getInstancePreferenza()
{
    if (Preferenze::getPreferenzaString(Definizioni::GESTORE_RICARICO) != Definizioni::GESTORE_RICARICO_FISSO)
        return nullptr;
    return std::make_shared<GestoreRicarico>();
}

void GestoreRicarico::setRicaricato(bool ricaricato)
{
    const double percentuale = Preferenze::getPreferenzaNumber(Definizioni::GESTORE_RICARICO_FISSO_PERCENTUALE);
    m_fattore = ricaricato ? 1 + std::max(0.0, numeroFinito(percentuale)) / 100 : 1;
}
