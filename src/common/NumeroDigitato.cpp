#include "common/NumeroDigitato.h"

#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/testi/MCatalogo.h"

#include <QRegularExpression>

#include <cmath>

using namespace Qt::StringLiterals;

bool NumeroDigitato::isMigliaia(const QString &testo, int decimali, QStringView segni)
{
    static const QRegularExpression migliaia(uR"(^\s*[+-]?[1-9]\d{0,2}([.,])\d{3}\s*$)"_s);
    const QRegularExpressionMatch trovate = migliaia.match(testo);
    return decimali < 3 && trovate.hasMatch() && segni.contains(trovate.capturedView(1));
}

bool NumeroDigitato::isCodice(const QString &testo, int cifre)
{
    static const QRegularExpression intero(uR"(^\s*-?(\d*))"_s);
    return intero.match(testo).capturedLength(1) >= cifre;
}

bool NumeroDigitato::isFrainteso(const QString &testo, int decimali)
{
    return isMigliaia(testo, decimali) || isLettoMale(testo, decimali, HelperNumber::parse(testo));
}

bool NumeroDigitato::isLettoMale(const QString &testo, int decimali, double letto)
{
    static const QRegularExpression zero(uR"(^\s*([,.+-]*0[0,.+%\s]*)?$)"_s);
    constexpr int CIFRE_IMPORTO = 12; // ten million are an amount, in pesos a small one
    return isMigliaia(testo, decimali, u".") || isCodice(testo, CIFRE_IMPORTO) || (letto == 0 && !testo.contains(zero));
}

bool NumeroDigitato::isQuantitaFraintesa(const QString &testo, int decimali)
{
    return std::ranges::any_of(testo.split(u'+'), [decimali](const QString &addendo) {
        const double letto = HelperString::getQuantitaValidaSommataNaN(addendo);
        const bool isMille = addendo.trimmed().endsWith(",000"_L1) && isMigliaia(addendo, decimali);
        return isMille || isCodice(addendo) || isLettoMale(addendo, decimali, std::isfinite(letto) ? letto : 0);
    });
}

QString NumeroDigitato::getRifiuto(const QString &campo)
{
    return HelperString::rimpiazzaPrimo(M::m(MCatalogo::CLIENTE_DATI_ERRATI), "[campo]"_L1, campo);
}
