#include "views/prodotto/Digitazione.h"

#include "common/HelperString.h"
#include "common/NumeroDigitato.h"
#include "common/eccezioni/Errore.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"

using namespace Qt::StringLiterals;

void Digitazione::controllaQuantita(const QString &testo)
{
    if (NumeroDigitato::isMigliaia(testo, PreferenzeStaticheCommon::decimaliQuantita)) {
        throw EccezioneUtente(HelperString::rimpiazzaPrimo(M::m(MCatalogo::CLIENTE_DATI_ERRATI), "[campo]"_L1,
                                                           M::m(MCatalogo::FUORI_MAGAZZINO_QUANTITA)));
    }
}
