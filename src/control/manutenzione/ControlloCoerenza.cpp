#include "control/manutenzione/ControlloCoerenza.h"

#include "control/account/GestoreAccount.h"
#include "control/scarico/RegoleSync.h"
#include "objects/ResolverCatalogo.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

std::span<const ControlloCoerenza> ControlloCoerenza::getControlli()
{
    static constexpr ControlloCoerenza CONTROLLI[] = {
        {D::TABELLACATEGORIE, u"articolo", D::ARTICOLO},
        {D::TABELLAIMMAGINIAGGIUNTIVE, u"articolo", D::ARTICOLO},
        {D::TABELLALISTINI, u"articolo", D::ARTICOLO},
        {D::TABELLAVARIANTI, u"articolo", D::ARTICOLO},
        {D::TABELLALISTINI, u"soggetto", D::SOGGETTO},
        {D::TABELLASOSPESI, u"soggetto", D::SOGGETTO},
        {D::TABELLARIGHE, u"articolo", D::ARTICOLO},
        {D::TABELLARIGHE, u"ordine", D::ORDINE},
        {D::TABELLAORDINI, u"cliente", D::SOGGETTO},
        {D::TABELLASOGGETTI, u"sedeaggiuntiva", D::SOGGETTO},
        {D::TABELLAORDINI, u"sede", D::SOGGETTO, ElementoCoerenza::SOLUZIONE_DEREFERENZIA},
        {D::TABELLASCONTI, u"soggetto", D::SOGGETTO},
    };
    return CONTROLLI;
}

QString ControlloCoerenza::getQuery() const
{
    // Each value is looked for once, in the order of the column's index; only the missing ones lead back to rows.
    return u"SELECT %4 AS tipo_oggetto, '%1' AS tabella, '%5' AS soluzione, 0 AS numero, id AS idmancante, "
           "'%2' AS campodereferenzia FROM %1 WHERE %2 IN "
           "(SELECT valore FROM (SELECT DISTINCT %2 AS valore FROM %1) WHERE valore <> '' AND valore <> '0' "
           "AND NOT EXISTS (SELECT 1 FROM %3 AS nominato WHERE nominato.id = valore))"_s.arg(
               tabella1.toString(), campo1.toString(), D::getTabella(tipo2), QString::number(tipo2),
               QString::number(soluzione));
}

ListaDi<ElementoCoerenza> ControlloCoerenza::getOggettiMancanti()
{
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    resolver.apriSeChiuso();
    ListaDi<ElementoCoerenza> orfani;
    for (const ControlloCoerenza &controllo : getControlli())
        orfani += resolver.getLista<ElementoCoerenza>(controllo.getQuery());
    return orfani;
}

ControlloCoerenza::Riparazione ControlloCoerenza::ripara()
{
    GestoreAccount::controllaLibero(); // half a download is full of what looks orphaned
    if (getOggettiMancanti().isEmpty())
        return {};
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    resolver.eseguiQueryUpdate(u"REINDEX"_s); // an index that has lost an entry makes orphans, too
    const ListaDi<ElementoCoerenza> orfani = getOggettiMancanti();
    Riparazione esito{orfani.size()};
    Transazioni::Punto punto(resolver.getTransazioni());
    for (const std::shared_ptr<ElementoCoerenza> &orfano : orfani) {
        if (orfano->getSoluzione() != ElementoCoerenza::SOLUZIONE_ELIMINA)
            continue;
        resolver.eseguiQueryUpdate("DELETE FROM "_L1 + orfano->getTabella() + " WHERE id = ?"_L1,
                                   {orfano->getIdMancante()});
        ++esito.risolti;
    }
    punto.conferma();
    RegoleSync::svuotaCache();
    return esito;
}
