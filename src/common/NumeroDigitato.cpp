#include "common/NumeroDigitato.h"

#include "common/HelperNumber.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

bool NumeroDigitato::isMigliaia(const QString &testo, int decimali)
{
    static const QRegularExpression migliaia(uR"(^\s*[+-]?[1-9]\d{0,2}\.\d{3}\s*$)"_s);
    return decimali < 3 && testo.contains(migliaia);
}

bool NumeroDigitato::isFrainteso(const QString &testo, int decimali)
{
    return isMigliaia(testo, decimali)
           || (HelperNumber::parse(testo) == 0 && HelperNumber::parseRigoroso(QString(testo).replace(u',', u'.')) != 0);
}
