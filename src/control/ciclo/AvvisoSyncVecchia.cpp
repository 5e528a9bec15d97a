#include "control/ciclo/AvvisoSyncVecchia.h"

#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"

#include <QDateTime>

bool AvvisoSyncVecchia::isNecessarioAvviso()
{
    using D = Definizioni;
    const auto isPassato = [](Chiave momento, Chiave durata, double predefinita) {
        return double(QDateTime::currentMSecsSinceEpoch()) - Preferenze::getPreferenzaNumber(momento)
               >= Preferenze::getPreferenzaNumber(durata, predefinita);
    };
    return Preferenze::getPreferenzaBoolean(D::AVVISO_SYNC_VECCHIA, D::AVVISO_SYNC_VECCHIA_DEFAULT)
           && !Modalita::isModalitaPubblico()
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
    const double ultima = Preferenze::getPreferenzaNumber(Definizioni::ULTIMA_SYNC_RIUSCITA);
    return durata > 0 && (ultima == 0 || ultima + durata <= double(QDateTime::currentMSecsSinceEpoch()));
}
