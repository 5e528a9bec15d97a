#include "objects/ordini/StoricoArticolo.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/descrizioni/DescrizioniListini.h"
#include "objects/clienti/Soggetto.h"

using namespace Qt::StringLiterals;

namespace {
/// By article code: the categories of the reports' level, or the descriptions.
const QHash<QString, QString> &getNomiArticoli(bool isCategorie)
{
    auto &cache = isCategorie ? PreferenzeStatiche::mappaCodiceCategoriaArticoli
                              : PreferenzeStatiche::mappaCodiceDescrizioneArticoli;
    if (cache)
        return *cache;
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    QHash<QString, QString> nomi;
    if (isCategorie) {
        resolver.getValoriMappa(u"SELECT a.codice AS k, IFNULL(c.categoria, '') AS v FROM articoli a"
                                " JOIN categorie c ON c.articolo = a.id WHERE c.livello = ? ORDER BY c.rowid"_s,
                                nomi, {PreferenzeStatiche::livelloCategoriaRapporti});
    } else {
        resolver.getValoriMappa(u"SELECT codice AS k, IFNULL(descrizione, '') AS v FROM articoli"_s, nomi);
    }
    return cache.emplace(std::move(nomi));
}
} // namespace

QList<QStringList> StoricoArticolo::getRecord(const QString &nota)
{
    QList<QStringList> record;
    for (const QString &riga : nota.split(nota.contains("\r\n"_L1) ? u"\r\n"_s : u"\n"_s)) {
        if (const QStringList campi = riga.split(u'|'); campi.size() > 5)
            record.append(campi);
    }
    return record;
}

bool StoricoArticolo::isStoricoSoggetto(const Soggetto &cliente)
{
    if (!cliente.isSalvato())
        return false;
    try {
        return !ResolverGenerico::getInstance()
                    .getValoriCampoQuery(u"SELECT 1 FROM sconti WHERE soggetto = ? AND note LIKE '%|%|%' LIMIT 1"_s,
                                         {cliente.getId()})
                    .isEmpty();
    } catch (const std::exception &) {
        return false;
    }
}

MappaOrdinata<QString, QList<QStringList>> StoricoArticolo::getStoricoSoggettoCategorie(const Soggetto *cliente,
                                                                                        bool perCategoria, bool perAnno)
{
    const bool isAnnoPrefisso = Preferenze::getPreferenzaBoolean(Definizioni::RAPPORTI_ANNO_PREFISSO, true);
    MappaOrdinata<QString, QList<QStringList>> gruppi;
    const auto raggruppa = [&](const Riga &regola) {
        const QString codice = regola.getTesto(0);
        const QString nome = getNomiArticoli(perCategoria).value(codice);
        if (perCategoria && nome.isEmpty())
            return;
        const QString chiave = perCategoria ? nome : nome.isEmpty() ? codice : QString(codice + u' ' + nome);
        for (const QStringList &record : getRecord(regola.getTesto(1))) {
            const QString anno = record[DATA].left(4);
            gruppi[!perAnno         ? chiave
                   : isAnnoPrefisso ? QString(anno + u' ' + chiave)
                                    : QString(chiave + u' ' + anno)]
                .append(record);
        }
    };
    ResolverGenerico::getInstance().perOgniRiga("SELECT articolo, note FROM sconti WHERE note LIKE '%|%|%'"_L1
                                                    + (cliente ? u" AND soggetto = ?"_s : u""_s) + " ORDER BY rowid"_L1,
                                                cliente ? Valori{cliente->getId()} : Valori(), raggruppa);
    return gruppi;
}

void StoricoArticolo::getFromRS(const Riga &riga)
{
    RigaOrdine::getFromRS(riga);
    m_data = riga.getIntero("data");
    m_numero = riga.getTesto("numeroordine");
    m_agente = riga.getTesto("agente");
    m_stato = riga.getTesto("stato");
}

QString StoricoArticolo::toString() const
{
    return DescrizioniListini::interpretaStoricoArticoloSingolo(*this);
}
