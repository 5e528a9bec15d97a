#include "control/ordini/ListinoSparito.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "control/articoli/TestoSql.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;

namespace {
bool isPresente(const QString &righe, const Valori &valori)
{
    return !ResolverGenerico::getInstance()
                .getValoriCampoQuery("SELECT 1 FROM "_L1 + righe + " LIMIT 1"_L1, valori)
                .isEmpty();
}

/// Some price lists live in discount rules or in variants alone. One that is all at 0 may be for samples.
bool isConPrezzi(const QString &listino)
{
    return isPresente(u"listini l JOIN articoli a ON a.id = l.articolo AND a.nascosto IS NOT 1 WHERE l.codice = ?"_s,
                      {listino})
           || isPresente(u"sconti WHERE gruppo = 'xli_' || ?"_s, {listino})
           || (PreferenzeStatiche::isVariantiListini
               && isPresente(u"varianti WHERE instr(';' || listini, ';' || ? || '=') > 0"_s, {listino}));
}

/// Whom an agent has made keeps the list of that day until the company knows him.
bool isDiUnCliente(const QString &listino)
{
    return isPresente("soggetti WHERE codice <> '' AND instr(',' || listino || ',', ',' || ? || ',') > 0 AND "_L1
                          + QLatin1StringView(Soggetto::IN_ELENCO),
                      {listino});
}

/// Whether an article has a price in the lists that its customer has got since, or a standard one where he has none,
/// but not in those that he had.
bool isIncompleto(const QStringList &listini, const QStringList &suoi)
{
    return isPresente(
        u"(SELECT articolo FROM listini WHERE prezzo <> 0"
        " AND codice IN (SELECT value FROM json_each(?2) EXCEPT SELECT value FROM json_each(?1))"
        " UNION ALL SELECT id FROM articoli WHERE ?2 = '[]' AND prezzo <> 0 AND COALESCE(nascosto, 0) = 0) AS suo"
        " WHERE NOT EXISTS (SELECT 1 FROM listini WHERE articolo = suo.articolo AND prezzo <> 0"
        " AND codice IN (SELECT value FROM json_each(?1) EXCEPT SELECT value FROM json_each(?2)))"_s,
        {TestoSql::getElenco(listini), TestoSql::getElenco(suoi)});
}
} // namespace

void ListinoSparito::seguiNuovoCodice(const Soggetto &vecchio)
{
    ResolverGenerico::getInstance().eseguiQueryUpdate(
        u"WITH suoi AS (SELECT n.listino, (n.denominazione = v.denominazione COLLATE NOCASE)" // 2: his name and place
        " * (1 + (n.comune || n.indirizzo = (v.comune || v.indirizzo) COLLATE NOCASE)) AS grado"
        " FROM soggetti v JOIN (SELECT * FROM soggetti WHERE codice <> '' AND %1) n USING (partitaiva, codicefiscale)"
        " WHERE v.id = ?1"
        " AND partitaiva || codicefiscale || IIF(grado = 2, n.indirizzo, '') > '00000000000'" // no private one alone
        " AND (grado = 2 OR (?2 AND EXISTS (SELECT 1 FROM listini WHERE codice = n.listino)))),"
        " nuovi AS (SELECT listino FROM suoi WHERE grado = (SELECT MAX(grado) FROM suoi))"
        " UPDATE soggetti SET listino = (SELECT listino FROM nuovi) WHERE id = ?1 AND (SELECT COUNT(*) FROM nuovi) = 1"_s
            .arg(QLatin1StringView(Soggetto::IN_ELENCO)),
        {vecchio.getId(), !vecchio.getListino().isEmpty() && !isConPrezzi(vecchio.getListino().section(u',', 0, 0))});
}

bool ListinoSparito::isSparito(const Ordine &ordine, const QString &suo, const std::optional<QStringList> &consentiti)
{
    const QStringList suoi = suo.isEmpty() ? consentiti.value_or(QStringList()) : suo.split(u',', Qt::SkipEmptyParts);
    if (!suoi.isEmpty() && std::ranges::none_of(suoi, &isConPrezzi))
        return false; // nor has his own any: the catalogue is incomplete
    const QString listino = ordine.getListino();
    const QStringList codici = listino.split(u',', Qt::SkipEmptyParts);
    if (!std::ranges::all_of(codici, &isConPrezzi))
        return true;
    const bool isScelto = consentiti ? consentiti->contains(listino) : !ordine.isListinoDelCliente();
    return !isScelto && !isDiUnCliente(listino) && isIncompleto(codici, suoi);
}
