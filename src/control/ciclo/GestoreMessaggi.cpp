#include "control/ciclo/GestoreMessaggi.h"

#include "common/HelperDate.h"
#include "common/preferenze/Preferenze.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using D = Definizioni;

QString GestoreMessaggi::getMessaggio()
{
    constexpr QLatin1StringView A_OGNI_AVVIO("1a"), OGNI_GIORNO("1g"), UNA_VOLTA("1");
    const QString testo = Preferenze::getPreferenzaString(D::MESSAGGIO_TESTO);
    const QString regola = Preferenze::getPreferenzaString(D::MESSAGGIO_INTERVALLO);
    if (testo.isEmpty() || regola == A_OGNI_AVVIO)
        return testo;

    const bool isNuovo = Preferenze::getPreferenzaString(D::MESSAGGIO_ULTIMO) != testo;
    const bool isDiIeri = HelperDate::getTrascorsi(Preferenze::getPreferenzaNumber(D::MESSAGGIO_ULTIMOTS))
                          > HelperDate::MILLISECONDS_PER_DAY;
    const Preferenze::Gruppo gruppo;
    if (regola == OGNI_GIORNO && (isNuovo || isDiIeri))
        Preferenze::setPreferenzaNumber(D::MESSAGGIO_ULTIMOTS, double(QDateTime::currentMSecsSinceEpoch()));
    else if (regola != UNA_VOLTA || !isNuovo)
        return u""_s;
    Preferenze::setPreferenzaString(D::MESSAGGIO_ULTIMO, testo);
    return testo;
}
