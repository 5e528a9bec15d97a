#include "control/manutenzione/ManutenzioneDB.h"

#include "common/eccezioni/Tenta.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/ciclo/FornitoreOggetti.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/scarico/Percorso.h"
#include "control/scarico/RegoleSync.h"
#include "objects/ResolverCatalogo.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/RigaOrdine.h"

#include <QScopeGuard>

using namespace Qt::StringLiterals;

namespace {
using SeNominato = ManutenzioneDB::SeNominato;

/// Rows without a code are not copies of each other: made one, they would change what orders name. The index finds the
/// few that are meant: to read the condition of every row would take longer than a frame.
QString selezionaDoppi(QLatin1StringView tabella, QLatin1StringView condizione)
{
    constexpr auto DOPPI = "GROUP BY codice HAVING COUNT(*) > 1"_L1;
    return u"SELECT codice FROM %1 WHERE codice IN (SELECT codice FROM %1 WHERE codice <> '' %3) AND %2 %3"_s.arg(
        tabella, condizione, DOPPI);
}

ResolverCatalogo &getDatabaseAperto()
{
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    resolver.apriSeChiuso();
    return resolver;
}

template<class T>
QStringList getIdDi(const ListaDi<T> &record)
{
    QStringList id;
    for (const std::shared_ptr<T> &uno : record)
        id.append(uno->getId());
    return id;
}

/// Belongs into the transaction of the deletion: a journal that outlived its records would never bring them back.
void azzeraGiornale(void (FornitoreOggetti::*azzera)())
{
    OperazioniPianificateCatalogo *ciclo = OperazioniPianificateCatalogo::getInstance();
    if (const std::shared_ptr<FornitoreOggetti> fornitore = ciclo ? ciclo->getFornitoreOggetti() : nullptr)
        std::invoke(azzera, *fornitore);
}

void eliminaSubito(const QStringList &articoli, bool forza)
{
    const auto svuota = qScopeGuard([] { tenta(&RegoleSync::svuotaCache); });
    Transazioni::Punto punto(getDatabaseAperto().getTransazioni());
    const QStringList elenco = forza ? QStringList() : RegoleSync::getArticoliReferenziati();
    const QSet<QString> nominati(elenco.begin(), elenco.end());
    for (const QString &id : articoli) {
        if (!nominati.contains(id))
            ManutenzioneDB::eliminaArticolo(id, SeNominato::Eliminato);
    }
    azzeraGiornale(&FornitoreOggetti::resetArticoli);
    punto.conferma();
}

/// Points all order lines of a code at one of its articles: the open order's, else a visible one, the newest.
void riunisciRighe()
{
    ResolverCatalogo &resolver = getDatabaseAperto();
    QSet<QString> inUso;
    for (const std::shared_ptr<RigaOrdine> &riga : OrdineCorrente::getRigheAttuali())
        inUso.insert(riga->getIdArticolo());
    QHash<QString, QStringList> copie;
    resolver.perOgniRiga("SELECT codice, id FROM articoli WHERE codice IN ("_L1 + selezionaDoppi("articoli"_L1, "1"_L1)
                             + ") ORDER BY nascosto, ts DESC"_L1,
                         {}, [&](const Riga &riga) {
                             const QString id = riga.getTesto(1);
                             QStringList &lista = copie[riga.getTesto(0)];
                             lista.insert(inUso.contains(id) ? 0 : lista.size(), id);
                         });
    for (const QStringList &lista : std::as_const(copie)) {
        for (const QString &id : lista.sliced(1))
            resolver.eseguiQueryUpdate(u"UPDATE righe SET articolo = ? WHERE articolo = ?"_s, {lista.first(), id});
    }
}

/// Without a list: all articles.
void eliminaAFette(const std::optional<QStringList> &scelti, SeNominato seNominato,
                   const ManutenzioneDB::Seguito &seguito, const ManutenzioneDB::FunzioneErrore &errore)
{
    tenta(&getDatabaseAperto);
    const auto articoli = std::make_shared<QStringList>(scelti.value_or(QStringList()));
    const auto azzera = [] { azzeraGiornale(&FornitoreOggetti::resetArticoli); };
    Percorso percorso(Percorso::Scrittura::PerFetta);
    if (!scelti) {
        percorso.perRighe(u"articoli"_s, u"id"_s, u"1"_s,
                          [articoli](const Riga &riga) { articoli->append(riga.getTesto(0)); });
    }
    // Before, in case it never ends; after, in case a download came between.
    percorso.poi(azzera)
        .perOgni(articoli, [seNominato](const QString &id) { ManutenzioneDB::eliminaArticolo(id, seNominato); })
        .poi(azzera)
        .avvia(Esito()
                   .completato([seguito] {
                       RegoleSync::svuotaCache();
                       if (seguito)
                           seguito();
                   })
                   .errore([errore](const Errore &guasto) {
                       tenta(&RegoleSync::svuotaCache);
                       if (errore)
                           errore(guasto);
                       else
                           GestoreEccezioni::gestisciEccezioneNascosta(guasto);
                   }));
}

void eliminaSoggetti(const QStringList &soggetti, bool isTutti)
{
    Transazioni::Punto punto(getDatabaseAperto().getTransazioni());
    for (const QString &id : soggetti)
        ManutenzioneDB::eliminaSoggetto(id);
    if (isTutti)
        azzeraGiornale(&FornitoreOggetti::resetClienti);
    punto.conferma();
}
} // namespace

bool ManutenzioneDB::eliminaArticolo(const QString &id, SeNominato seNominato)
{
    Articolo articolo;
    articolo.setId(id);
    if (seNominato == SeNominato::Eliminato || !RegoleSync::isArticoloNominato(id)) {
        articolo.elimina();
        return true;
    }
    if (seNominato == SeNominato::Nascosto)
        articolo.nascondi();
    return false;
}

void ManutenzioneDB::eliminaSoggetto(const QString &id)
{
    if (const std::shared_ptr<Soggetto> soggetto = ResolverGenerico::getInstance().getOggetto<Soggetto>(id))
        soggetto->elimina();
}

void ManutenzioneDB::eliminaDuplicati(bool forza)
{
    QStringList doppi;
    try {
        doppi = getDatabaseAperto().getValoriCampoQuery("SELECT id FROM articoli WHERE codice IN ("_L1
                                                        + selezionaDoppi("articoli"_L1, "1"_L1) + u')');
    } catch (const std::exception &errore) {
        throw Errore(M::m(MCatalogo::MANUTENZIONEDB_ERRORE_RICERCA_DUPLICATI) + ": "_L1
                     + Errore::da(errore).messaggio());
    }
    Transazioni::Punto punto(getDatabaseAperto().getTransazioni());
    if (forza)
        riunisciRighe();
    eliminaSubito(doppi, false);
    punto.conferma();
}

QStringList ManutenzioneDB::getCodiciArticoliDoppi()
{
    return getDatabaseAperto().getValoriCampoQuery(selezionaDoppi("articoli"_L1, "COALESCE(nascosto, 0) = 0"_L1));
}

QStringList ManutenzioneDB::getCodiciClientiDoppi()
{
    return getDatabaseAperto().getValoriCampoQuery(
        selezionaDoppi("soggetti"_L1, QLatin1StringView(Soggetto::IN_ELENCO)));
}

void ManutenzioneDB::eliminaArticoliNonOrdinati()
{
    eliminaSubito(getDatabaseAperto().getValoriCampoQuery(u"SELECT id FROM articoli"_s), false);
}

void ManutenzioneDB::eliminaArticoliNonOrdinatiPerformance(const ListaDi<Articolo> &articoli, bool forza)
{
    eliminaSubito(getIdDi(articoli), forza);
}

void ManutenzioneDB::eliminaSoggettiSincrono()
{
    eliminaSoggetti(getDatabaseAperto().getValoriCampoQuery(u"SELECT id FROM soggetti"_s), true);
}

void ManutenzioneDB::eliminaSoggettiSelezionatiSincrono(const ListaDi<Soggetto> &soggetti)
{
    eliminaSoggetti(getIdDi(soggetti), false);
}

void ManutenzioneDB::eliminaArticoliTuttiAsincrono(const Seguito &seguito, const FunzioneErrore &errore)
{
    eliminaAFette({}, SeNominato::Nascosto, seguito, errore);
}

void ManutenzioneDB::eliminaArticoliNonOrdinatiAsincrono(const Seguito &seguito, const FunzioneErrore &errore)
{
    eliminaAFette({}, SeNominato::Resta, seguito, errore);
}

void ManutenzioneDB::eliminaArticoliAsincrono(const ListaDi<Articolo> &articoli, const Seguito &seguito,
                                              bool controllaRiferimenti, const FunzioneErrore &errore)
{
    eliminaAFette(getIdDi(articoli), controllaRiferimenti ? SeNominato::Nascosto : SeNominato::Eliminato, seguito,
                  errore);
}

uint ManutenzioneDB::ripristinaGeolocation()
{
    return getDatabaseAperto().eseguiQueryUpdate(u"UPDATE soggetti SET coordinate = '' WHERE coordinate = 'x'"_s);
}
