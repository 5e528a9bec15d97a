#include "control/clienti/GiroVisite.h"

#include "common/HelperDate.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/TrasferimentoInCorso.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace {
constexpr qint64 MILLISECONDI_ORA = 3'600'000;
constexpr uint ORE_AVVISO_DEFAULT = 20;

qint64 getInizioOggi()
{
    return HelperDate::getDataMinOrario(QDateTime::currentMSecsSinceEpoch());
}

/// Moves the next visit on by whole intervals until it is no longer before today. By the calendar: once summer time has
/// ended, days of 24 hours would lead from midnight to the evening before. Without a date they count from time 0.
void avanza(Soggetto &cliente, qint64 oggi)
{
    QDateTime prima = QDateTime::fromMSecsSinceEpoch(cliente.getDataVisita());
    QDateTime ieri = QDateTime::fromMSecsSinceEpoch(oggi - 1);
    if (cliente.getDataVisita() == 0) {
        prima = prima.toUTC();
        ieri = ieri.toUTC();
    }
    const qint64 intervallo = cliente.getIntervalloVisita();
    const qint64 passi = prima.daysTo(ieri) / intervallo + 1;
    cliente.setDataVisita(prima.addDays(passi * intervallo).toMSecsSinceEpoch());
    cliente.setIgnoraControlli(true);
    cliente.salva();
}
} // namespace

void GiroVisite::ricalcolaGiroVisite()
{
    // In the middle of an Update, what that has done so far would be stored with them.
    if (!PreferenzeStatiche::isGiroVisite || TrasferimentoInCorso::isAttivo())
        return;
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    const qint64 oggi = getInizioOggi();
    const ListaDi<Soggetto> passati =
        resolver.getLista<Soggetto>(u"SELECT * FROM soggetti WHERE intervallovisita > 0 AND datavisita < ?"_s, {oggi});
    if (passati.isEmpty())
        return;

    // One commit for all. A save that fails ends the work; the customers before it are moved.
    Transazioni::Punto punto(resolver.getTransazioni());
    std::exception_ptr guasto;
    for (auto cliente = passati.begin(); cliente != passati.end() && !guasto; ++cliente) {
        try {
            avanza(**cliente, oggi);
        } catch (const std::exception &) {
            guasto = std::current_exception();
        }
    }
    punto.conferma();
    if (guasto)
        std::rethrow_exception(guasto);
}

uint GiroVisite::getNumeroClientiVisitare()
{
    ricalcolaGiroVisite();
    const qint64 ore = Preferenze::getPreferenzaUInt(Definizioni::GIRO_VISITA_MESSAGGIO_AVVIO_ORE, ORE_AVVISO_DEFAULT);
    return ResolverGenerico::getInstance().eseguiQueryUpdate(
        u"SELECT COUNT(*) AS numero FROM soggetti WHERE datavisita BETWEEN ? AND ?"_s,
        {getInizioOggi(), QDateTime::currentMSecsSinceEpoch() + ore * MILLISECONDI_ORA});
}

void GiroVisite::setVisitato(const Soggetto &cliente, const QString &nota)
{
    const auto visita = std::make_shared<Visita>();
    visita->setIdSoggetto(cliente.getId());
    visita->setDataEffettiva(QDateTime::currentMSecsSinceEpoch());
    visita->setNote(nota);
    visita->salva();
}

QString GiroVisite::getNotaVisita(const Soggetto &cliente)
{
    auto &ultime = PreferenzeStatiche::cacheUltimeVisite;
    if (!ultime)
        ultime.emplace();
    auto trovata = ultime->constFind(cliente.getId());
    if (trovata == ultime->cend())
        trovata = ultime->insert(cliente.getId(), Visita::getUltimaVisita(&cliente));
    return *trovata ? (*trovata)->getNote() : u""_s;
}
