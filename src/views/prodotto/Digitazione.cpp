#include "views/prodotto/Digitazione.h"

#include "common/NumeroDigitato.h"
#include "common/eccezioni/Errore.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/prezzi/HelperSconto.h"
#include "views/Toast.h"

using namespace Qt::StringLiterals;

namespace {
QString getRifiutoQuantita()
{
    return NumeroDigitato::getRifiuto(M::m(MCatalogo::FUORI_MAGAZZINO_QUANTITA));
}
} // namespace

void Digitazione::controllaQuantita(const QString &testo)
{
    if (!isQuantita(testo))
        throw EccezioneUtente(getRifiutoQuantita());
}

bool Digitazione::isQuantita(const QString &testo)
{
    return !NumeroDigitato::isQuantitaFraintesa(testo, PreferenzeStaticheCommon::decimaliQuantita);
}

void Digitazione::rifiutaQuantita(const QString &testo)
{
    constexpr int SECONDI = 5;
    Toast::apriToast(testo.trimmed() + u": "_s + getRifiutoQuantita(), SECONDI);
}

void Digitazione::controllaSconto(const QString &testo)
{
    for (const QString &termine : testo.split(u'+')) {
        if (NumeroDigitato::isFrainteso(termine, PreferenzeStaticheCommon::decimaliSconto,
                                        HelperSconto::getSconto(termine)))
            throw EccezioneUtente(NumeroDigitato::getRifiuto(M::m(MCatalogo::ORDINA_ARTICOLO_SCONTO)));
    }
}
