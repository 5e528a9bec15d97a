#include "control/articoli/GestoreCategorieSql.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/articoli/QueryArticoli.h"
#include "control/ordini/Ordini.h"
#include "database/ResolverGenerico.h"
#include "objects/catalogo/CategoriaDescriptor.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;

namespace {
/// Every value of a level: it leaps through the index from one value to the next, whatever the number of articles.
constexpr auto TUTTI_I_VALORI =
    "SELECT nome FROM (WITH RECURSIVE valori(nome) AS (SELECT '' UNION ALL "
    "SELECT (SELECT MIN(categoria) FROM categorie WHERE livello = ?1 AND categoria > nome) FROM valori "
    "WHERE nome IS NOT NULL) SELECT nome FROM valori WHERE nome <> '') "
    "ORDER BY (SELECT MIN(rowid) FROM categorie WHERE livello = ?1 AND categoria = nome)"_L1;
} // namespace

void GestoreCategorieSql::inizializzaCache(int risposte, ElencoArticoli::Memoria memoria)
{
    m_memoria = memoria;
    m_cache.reset();
    if (risposte > 0)
        m_cache.emplace(risposte);
}

template<class Risposta, class Domanda>
Risposta GestoreCategorieSql::ricorda(const QString &chiave, const Domanda &domanda)
{
    if (const auto nota = m_cache ? m_cache->getRisultato<Risposta>(chiave) : std::nullopt)
        return *nota;
    const Risposta risposta = domanda();
    if (m_cache)
        m_cache->setQuery(chiave, risposta);
    return risposta;
}

ElencoArticoliPtr GestoreCategorieSql::getImageDescriptor(const RichiestaArticoli &richiesta)
{
    const QueryArticoli query(richiesta);
    m_ultimaQuery = query.getChiave();
    return ricorda<ElencoArticoliPtr>(m_ultimaQuery, [&] {
        return std::make_shared<ElencoArticoli>(query.leggiElenco(), query.getLettura(), m_memoria);
    });
}

/// The values come in the order in which the company's catalogue first names them.
QStringList GestoreCategorieSql::getCategorie(int livello, const QStringList &selezione)
{
    TestoSql sql;
    sql.lega(livello);
    QStringList insiemi;
    for (const int genitore : livello == 1 ? QList<int>() : GestoreCategorie::getCategorieGenitrici(livello)) {
        const QString scelta = selezione.value(genitore - 1);
        if (!scelta.isEmpty()) {
            insiemi.append(u"SELECT articolo FROM categorie WHERE livello = %1 AND categoria = %2"_s.arg(
                QString::number(genitore), sql.lega(scelta)));
        } else if (Preferenze::getPreferenzaBoolean(Definizioni::CATEGORIE_BLOCCATE)) {
            return {};
        }
    }
    const std::shared_ptr<Ordine> ordine = PreferenzeStatiche::isMultiazienda ? Ordini::getOrdine() : nullptr;
    if (ordine && !ordine->getAzienda().isEmpty())
        insiemi.append("SELECT id FROM articoli WHERE categoria = "_L1 + sql.lega(ordine->getAzienda()));

    if (insiemi.isEmpty()) {
        sql.testo = TUTTI_I_VALORI;
    } else {
        // The nearest parent has the fewest articles, and leads.
        sql.testo = "SELECT categoria FROM categorie INDEXED BY categorie_dell_articolo "
                    "WHERE livello = ?1 AND categoria <> '' AND articolo IN ("_L1
                    + insiemi.join(") AND +articolo IN ("_L1) + ") GROUP BY categoria ORDER BY MIN(rowid)"_L1;
    }
    return ricorda<QStringList>(
        sql.getChiave(), [&] { return ResolverGenerico::getInstance().getValoriCampoQuery(sql.testo, sql.valori); });
}

QList<CategoriaDescriptor *> GestoreCategorieSql::getCategorieDescriptors()
{
    const QStringList selezione = Articoli::getCategorieSelezionateInterno();
    QList<CategoriaDescriptor *> selettori;
    for (int livello = 1; livello <= GestoreCategorie::getNumeroCategorie(); ++livello) {
        const std::optional<CategoriaVirtuale> virtuale = GestoreCategorie::getCategoriaVirtuale(livello);
        const QStringList lista = virtuale ? QStringList{virtuale->titolo} + getValori(*virtuale)
                                           : GestoreCategorie::getCategorieTutte(livello, selezione);
        const QString scelta = Articoli::getCategoria(livello - 1);
        const bool isTutte = scelta.isEmpty() || scelta == GestoreCategorie::getDescrizioneCategoria1(livello);
        CategoriaDescriptor &selettore = GestoreCategorie::getSelettore(livello);
        selettore.setLista(lista);
        selettore.setTesto(isTutte ? lista.first() : scelta);
        selettori.append(&selettore);
    }
    return selettori;
}

QStringList GestoreCategorieSql::getValori(const CategoriaVirtuale &categoria) const
{
    for (const QString &colonna : {categoria.campoTestuale, categoria.campoTestualeMaggiore, categoria.campoNumerico}) {
        if (!colonna.isEmpty())
            return CategoriaVirtuale::isColonna(colonna) ? getValoriColonna(colonna) : QStringList();
    }
    if ((categoria.campoVuotoNonvuoto + categoria.campoZeroNonzero + categoria.campoMaggioreZero).isEmpty())
        return {};
    return {M::m(M::SI), M::m(M::NO)};
}

QStringList GestoreCategorieSql::getValoriColonna(const QString &colonna)
{
    return ResolverGenerico::getInstance().getValoriCampoQuery(
        u"SELECT DISTINCT %1 FROM articoli NOT INDEXED WHERE %1 IS NOT NULL"_s.arg(colonna));
}
