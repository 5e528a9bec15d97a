#include "control/ciclo/AvvisoSyncVecchia.h"

#include "common/preferenze/Preferenze.h"

#include <QDateTime>

bool AvvisoSyncVecchia::isCatalogoScaduto()
{
    const double durata = Preferenze::getPreferenzaNumber(Definizioni::CATALOGO_SCADUTO_TIMEOUT);
    const double ultima = Preferenze::getPreferenzaNumber(Definizioni::ULTIMA_SYNC_RIUSCITA);
    return durata > 0 && (ultima == 0 || ultima + durata <= double(QDateTime::currentMSecsSinceEpoch()));
}
