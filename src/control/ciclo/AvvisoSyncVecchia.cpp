#include "control/ciclo/AvvisoSyncVecchia.h"

#include "common/HelperDate.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"

#include <QDateTime>

bool AvvisoSyncVecchia::isNecessarioAvviso()
{
    using D = Definizioni;
    const auto isPassato = [](Chiave momento, Chiave durata, double predefinita) {
        return HelperDate::getTrascorsi(Preferenze::getPreferenzaNumber(momento))
               >= Preferenze::getPreferenzaNumber(durata, predefinita);
    };
    return Preferenze::getPreferenzaBoolean(D::AVVISO_SYNC_VECCHIA) && !Modalita::isModalitaPubblico()
           && isPassato(D::ULTIMA_SYNC_RIUSCITA, D::AVVISO_SYNC_VECCHIA_TIMEOUT, D::AVVISO_SYNC_VECCHIA_TIMEOUT_DEFAULT)
           && isPassato(D::AVVISO_SYNC_ULTIMO_AVVISO, D::AVVISO_SYNC_VECCHIA_DISTANZA_AVVISI,
                        D::AVVISO_SYNC_VECCHIA_DISTANZA_AVVISI_DEFAULT);
}

QString AvvisoSyncVecchia::getMessaggioAvviso()
{
    return M::m(MCatalogo::SYNC_DATI_NON_AGGIORNATI);
}

void AvvisoSyncVecchia::mostratoAvviso()
{
    Preferenze::setPreferenzaNumber(Definizioni::AVVISO_SYNC_ULTIMO_AVVISO,
                                    double(QDateTime::currentMSecsSinceEpoch()));
}

bool AvvisoSyncVecchia::isCatalogoScaduto()
{
    const double durata = Preferenze::getPreferenzaNumber(Definizioni::CATALOGO_SCADUTO_TIMEOUT);
    return durata > 0
           && HelperDate::getTrascorsi(Preferenze::getPreferenzaNumber(Definizioni::ULTIMA_SYNC_RIUSCITA)) >= durata;
}
