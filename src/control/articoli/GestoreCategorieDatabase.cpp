#include "control/articoli/GestoreCategorieDatabase.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/articoli/QueryArticoli.h"
#include "control/ordini/Ordini.h"
#include "database/ResolverGenerico.h"
#include "objects/articoli/ArticoloOrdinabile.h"

using namespace Qt::StringLiterals;

namespace {
using D = Definizioni;

QStringList leggiValori(const QString &sql, const Valori &valori = {})
{
    return ResolverGenerico::getInstance().getValoriCampoQuery(sql, valori);
}
} // namespace

void GestoreCategorieDatabase::svuotaCache(bool)
{
    inizializzaCache(int(Preferenze::getPreferenzaUInt(D::ARTICOLI_CACHE_NUMERO)),
                     ElencoArticoli::Memoria::UltimeTessere);
}

QStringList GestoreCategorieDatabase::getCategorie(int livello, const QStringList &selezione)
{
    if (livello != 1 || !PreferenzeStatiche::isCategoriaDaArticolo)
        return GestoreCategorieSql::getCategorie(livello, selezione);
    return ResolverGenerico::getInstance().getOrdinamentoPersonalizzato(getValoriColonna(u"categoria"_s), D::CATEGORIA);
}

ElencoArticoliPtr GestoreCategorieDatabase::getCorrelati(const QString &idArticolo)
{
    if (!DBObject::isIdValido(idArticolo))
        return ElencoArticoli::getVuoto();
    const QString gruppo =
        leggiValori(u"SELECT correlato FROM articoli WHERE id = ? AND correlato <> ''"_s, {idArticolo}).value(0);
    if (!gruppo.isEmpty()) {
        if (!Preferenze::getPreferenzaBoolean(D::CORRELATI_LISTA_CODICI))
            return getImageDescriptor({.correlato = gruppo});
        TestoSql sql;
        sql.testo =
            "SELECT id FROM articoli WHERE codice IN "_L1 + sql.legaLista(gruppo.split(u',', Qt::SkipEmptyParts));
        return getPerId(sql.testo, sql.valori);
    }
    if (Preferenze::getPreferenzaBoolean(D::CORRELATI_ORDINATI_INSIEME)) {
        return getPerId(u"SELECT altre.articolo FROM righe JOIN ordini ON ordini.id = righe.ordine "
                        "JOIN righe AS altre ON altre.ordine = ordini.id "
                        "WHERE righe.articolo = ?1 AND altre.articolo NOT IN (?1, 0, '') "
                        "GROUP BY altre.articolo ORDER BY MAX(ordini.data) DESC LIMIT ?2"_s,
                        {idArticolo, Preferenze::getPreferenzaUInt(D::CORRELATI_ORDINATI_INSIEME_MAX)});
    }
    return Preferenze::getPreferenzaBoolean(D::CORRELATI_CATEGORIE) ? getStesseCategorie(idArticolo)
                                                                    : ElencoArticoli::getVuoto();
}

ElencoArticoliPtr GestoreCategorieDatabase::getPerId(const QString &sql, const Valori &valori)
{
    const QStringList id = leggiValori(sql, valori);
    return id.isEmpty() ? ElencoArticoli::getVuoto() : getImageDescriptor({.id = id});
}

ElencoArticoliPtr GestoreCategorieDatabase::getStesseCategorie(const QString &idArticolo)
{
    const QString forzati = Preferenze::getPreferenzaString(D::CORRELATI_CATEGORIE_FORZATE).remove(u' ');
    if (forzati.isEmpty() ? leggiValori(u"SELECT 1 FROM categorie LIMIT 1"_s).isEmpty() : forzati.startsWith(u','))
        return ElencoArticoli::getVuoto();
    const QStringList livelli = forzati.split(u',');
    QStringList selezione(PreferenzeStatiche::categorieAbilitate);
    for (int livello = 1; livello <= selezione.size(); ++livello) {
        if (!forzati.isEmpty() && !livelli.contains(QString::number(livello)))
            continue;
        const QStringList proprie =
            livello == 1 && PreferenzeStatiche::isCategoriaDaArticolo
                ? leggiValori(u"SELECT categoria FROM articoli WHERE id = ? AND categoria <> ''"_s, {idArticolo})
                : leggiValori(u"SELECT categoria FROM categorie WHERE articolo = ? AND +livello = ? "
                              "AND categoria <> '' ORDER BY rowid"_s,
                              {idArticolo, livello});
        selezione[livello - 1] = proprie.value(0);
    }
    return getImageDescriptor({.selezione = selezione, .idEscluso = idArticolo});
}

ElencoArticoliPtr GestoreCategorieDatabase::estendiRicercaDatabase(const ElencoArticoliPtr &elenco,
                                                                   const QString &testo)
{
    if (testo.isEmpty() || Preferenze::getPreferenzaString(D::RICERCA_ESTENDI).isEmpty())
        return elenco;
    return elenco->conAggiunte(ColonneTessera::leggiElenco(QueryArticoli::getRicercaEstesa(*elenco, testo)));
}

ListaDi<ArticoloOrdinabile> GestoreCategorieDatabase::getArticoliOrdinabiliComponenti(const ImageDescriptor &gruppo,
                                                                                      const QStringList &codici,
                                                                                      const QList<double> &quantita)
{
    const QString listino = Ordini::getCodiceListinoCorrente();
    const QString etichetta = Preferenze::getPreferenzaString(D::VARIANTI_GRUPPO_CAMPO_LABEL);
    TestoSql sql;
    const QString codice = sql.lega(nullptr);
    const QString prezzo = listino.isEmpty()
                               ? u"articoli.prezzo FROM articoli"_s
                               : "IFNULL(listini.prezzo, 0) AS prezzo FROM articoli LEFT JOIN listini ON "
                                 "listini.articolo = articoli.id AND listini.quantita = 0 AND listini.codice = "_L1
                                     + sql.lega(listino);
    sql.testo = "SELECT articoli.id, articoli.id AS articolo, articoli.codice, articoli.ts, articoli.immagine, "
                "articoli.disponibilita,"_L1
                + TestoSql::frammento(etichetta) + ", "_L1 + prezzo + " WHERE articoli.codice = "_L1 + codice;

    ListaDi<ArticoloOrdinabile> componenti;
    for (qsizetype indice = 0; indice < codici.size(); ++indice) {
        sql.valori.first() = codici[indice];
        ResolverGenerico::getInstance().perOgniRiga(sql.testo, sql.valori, [&](const Riga &riga) {
            const auto unita = std::make_shared<ArticoloOrdinabile>();
            unita->getFromRSTabella(riga);
            unita->setStep(quantita.value(indice));
            unita->setLabelAggiuntivaVarianti(riga.getTesto("labelaggiuntivavarianti"));
            unita->setCodiceForzato(riga.getTesto("codice"));
            componenti.append(unita);
        });
    }
    if (componenti.isEmpty())
        componenti.append(ArticoloOrdinabile::getFromImageDescriptor(gruppo));
    return componenti;
}

int GestoreCategorieDatabase::getNumeroArticoliVisibili()
{
    try {
        return leggiValori(u"SELECT COUNT(*) FROM articoli WHERE nascosto = 0"_s).value(0).toInt();
    } catch (const Errore &) {
        return 0;
    }
}

bool GestoreCategorieDatabase::isDisponibilitaPresente()
{
    return !leggiValori(u"SELECT 1 FROM articoli WHERE disponibilita <> 0 LIMIT 1"_s).isEmpty();
}

bool GestoreCategorieDatabase::isOrdinamentoPresente()
{
    return !leggiValori(u"SELECT 1 FROM articoli WHERE ordinamento > 0 OR ordinamento < 0 LIMIT 1"_s).isEmpty();
}

void GestoreCategorieDatabase::getValoriMappa(QHash<QString, QString> &mappa, QStringView tipo)
{
    if (tipo == QStringView(MAPPA_CODICI_DA_ID))
        ResolverGenerico::getInstance().getValoriMappa(u"SELECT id AS k, IFNULL(codice, '') AS v FROM articoli"_s,
                                                       mappa);
}
