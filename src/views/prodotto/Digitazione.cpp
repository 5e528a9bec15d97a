#include "views/prodotto/Digitazione.h"

#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/NumeroDigitato.h"
#include "common/eccezioni/Errore.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "views/Toast.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;

namespace {
QString getRifiutoQuantita()
{
    return NumeroDigitato::getRifiuto(M::m(MCatalogo::FUORI_MAGAZZINO_QUANTITA));
}
} // namespace

void Digitazione::controllaQuantita(const QString &testo, const ArticoloOrdinabile &unita)
{
    if (!isQuantita(testo)
        || !AggiuntaOrdine::isConservata(AggiuntaOrdine::getPezziDigitati(unita, testo), unita.getStepValido()))
        throw EccezioneUtente(getRifiutoQuantita());
}

bool Digitazione::isQuantita(const QString &testo)
{
    return !NumeroDigitato::isQuantitaFraintesa(testo, PreferenzeStaticheCommon::decimaliQuantita);
}

bool Digitazione::isPezzi(const QString &testo, double step)
{
    return isQuantita(testo) && AggiuntaOrdine::isConservata(HelperString::getQuantitaValidaSommataNaN(testo), step);
}

void Digitazione::rifiutaQuantita(const QString &testo)
{
    constexpr int SECONDI = 5;
    Toast::apriToast(testo.trimmed() + u": "_s + getRifiutoQuantita(), SECONDI);
}

void Digitazione::rifiutaConfezioni()
{
    const QString regola = M::m(PreferenzeStatiche::isOrdinaMinimo ? MCatalogo::ORDINA_ARTICOLO_QUANTITA_MINIMA
                                                                   : MCatalogo::ORDINA_ARTICOLO_QUANTITA_MULTIPLA);
    PopupOk::apriPopupOk(
        u"%1 (%2)"_s.arg(regola, HelperNumber::rappresentaQuantitaEsatta(AggiuntaOrdine::getQuantitaMinima())));
}

void Digitazione::controllaSconto(const QString &testo)
{
    if (!isSconto(testo))
        throw EccezioneUtente(NumeroDigitato::getRifiuto(M::m(MCatalogo::ORDINA_ARTICOLO_SCONTO)));
}

bool Digitazione::isSconto(const QString &testo)
{
    return std::ranges::none_of(testo.split(u'+'), [](const QString &termine) {
        return NumeroDigitato::isCodice(termine)
               || NumeroDigitato::isLettoMale(termine, PreferenzeStaticheCommon::decimaliSconto,
                                              HelperSconto::getSconto(termine));
    });
}
