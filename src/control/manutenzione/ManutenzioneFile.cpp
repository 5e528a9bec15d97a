// Another database for the current account.
#include "control/manutenzione/ManutenzioneDB.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/GestoreAccount.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ordini/FornitoreNumerazione.h"
#include "objects/ResolverCatalogo.h"
#include "objects/ordini/Ordine.h"

#include <QDate>
#include <QScopeGuard>

using namespace Qt::StringLiterals;

namespace {
/// However the change ends, a database is open afterwards and nothing in memory is older than it.
void cambiaDatabase(const std::function<void(ResolverCatalogo &)> &cambio)
{
    GestoreAccount::controllaLibero();
    if (OperazioniPianificateCatalogo *ciclo = OperazioniPianificateCatalogo::getInstance())
        ciclo->getFornitoreLogin()->annulla(); // a silent login would bring back the settings that it began with
    MemoriaAccount::chiudi();
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    resolver.setIgnoraBundle(true);
    const auto riapri = qScopeGuard([&resolver] {
        tenta([&resolver] { resolver.apriSeChiuso(); });
        tenta([] { PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT); });
    });
    cambio(resolver);
}

/// The counters are settings: a database that comes without them must not have its numbers given again.
void registraNumeri()
{
    const qint64 inizioAnno = QDate(QDate::currentDate().year(), 1, 1).startOfDay().toMSecsSinceEpoch();
    const Preferenze::Gruppo insieme;
    for (const std::shared_ptr<Ordine> &ordine : ResolverCatalogo::getInstance().getLista<Ordine>(
             u"SELECT numeroordine, tipodocumento, data FROM ordini WHERE data >= ? AND stato <> ?"_s,
             {inizioAnno, QString(Definizioni::ORDINE_STATO_STORICO)}))
        OperazioniPianificateCatalogo::getFornitoreNumerazione()->registraNumero(*ordine);
}
} // namespace

void ManutenzioneDB::sostituisciDatabase(const QString &nuovo, const QString &vecchio)
{
    cambiaDatabase([&](ResolverCatalogo &resolver) { resolver.sostituisci(nuovo, vecchio); });
    tenta(&registraNumeri);
}

bool ManutenzioneDB::eliminaDatabase()
{
    bool isEliminato = false;
    cambiaDatabase([&isEliminato](ResolverCatalogo &resolver) { isEliminato = resolver.eliminaDatabase(); });
    return isEliminato;
}
