#include "objects/ordini/StoricoArticolo.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/descrizioni/DescrizioniListini.h"
#include "objects/clienti/Soggetto.h"

#include <QVarLengthArray>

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
    perOgniRecord(nota, [&record](std::span<const QStringView> campi) {
        QStringList &testi = record.emplaceBack();
        for (const QStringView campo : campi)
            testi.append(campo.toString());
    });
    return record;
}

void StoricoArticolo::perOgniRecord(QStringView nota, const std::function<void(std::span<const QStringView>)> &funzione)
{
    QVarLengthArray<QStringView, 16> campi;
    const bool isCRLF = nota.contains(u'\r') && nota.contains(u"\r\n"); // one character is found much faster
    for (const QStringView riga : nota.tokenize(QStringView(isCRLF ? u"\r\n" : u"\n"))) {
        campi.clear();
        const QChar *inizio = riga.begin();
        for (const QChar &carattere : riga) {
            if (carattere == u'|')
                campi.append({std::exchange(inizio, &carattere + 1), &carattere});
        }
        campi.append({inizio, riga.end()});
        if (campi.size() > 5)
            funzione(campi);
    }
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

void StoricoArticolo::perOgniNota(const Soggetto *cliente,
                                  const std::function<void(const QString &, const QString &)> &funzione)
{
    ResolverGenerico::getInstance().perOgniRiga(
        "SELECT articolo, note FROM sconti WHERE note LIKE '%|%|%'"_L1 + (cliente ? u" AND soggetto = ?"_s : u""_s)
            + " ORDER BY rowid"_L1,
        cliente ? Valori{cliente->getId()} : Valori(),
        [&funzione](const Riga &regola) { funzione(regola.getTesto(0), regola.getTesto(1)); });
}

std::optional<QString> StoricoArticolo::getNomeGruppo(const QString &codice, bool perCategoria)
{
    const QString nome = getNomiArticoli(perCategoria).value(codice);
    if (perCategoria)
        return nome.isEmpty() ? std::nullopt : std::optional(nome);
    return nome.isEmpty() ? codice : QString(codice + u' ' + nome);
}

std::function<QString(const QString &, const QString &)> StoricoArticolo::getChiaveConAnno()
{
    const bool isPrefisso = Preferenze::getPreferenzaBoolean(Definizioni::RAPPORTI_ANNO_PREFISSO);
    return [isPrefisso](const QString &nome, const QString &anno) {
        return isPrefisso ? QString(anno + u' ' + nome) : QString(nome + u' ' + anno);
    };
}

MappaOrdinata<QString, QList<QStringList>> StoricoArticolo::getStoricoSoggettoCategorie(const Soggetto *cliente,
                                                                                        bool perCategoria, bool perAnno)
{
    const auto conAnno = getChiaveConAnno();
    MappaOrdinata<QString, QList<QStringList>> gruppi;
    perOgniNota(cliente, [&](const QString &codice, const QString &nota) {
        const std::optional<QString> nome = getNomeGruppo(codice, perCategoria);
        if (!nome)
            return;
        for (const QStringList &record : getRecord(nota))
            gruppi[perAnno ? conAnno(*nome, record[DATA].left(4)) : *nome].append(record);
    });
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
