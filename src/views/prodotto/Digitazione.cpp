#include "views/prodotto/Digitazione.h"

#include "common/NumeroDigitato.h"
#include "common/eccezioni/Errore.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/prezzi/HelperSconto.h"

void Digitazione::controllaQuantita(const QString &testo)
{
    if (NumeroDigitato::isMigliaia(testo, PreferenzeStaticheCommon::decimaliQuantita))
        throw EccezioneUtente(NumeroDigitato::getRifiuto(M::m(MCatalogo::FUORI_MAGAZZINO_QUANTITA)));
}

void Digitazione::controllaSconto(const QString &testo)
{
    for (const QString &termine : testo.split(u'+')) {
        if (NumeroDigitato::isFrainteso(termine, PreferenzeStaticheCommon::decimaliSconto,
                                        HelperSconto::getSconto(termine)))
            throw EccezioneUtente(NumeroDigitato::getRifiuto(M::m(MCatalogo::ORDINA_ARTICOLO_SCONTO)));
    }
}
