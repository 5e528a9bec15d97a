/*
 * Fills the database with a large generated catalogue and opens an order over it. apri() sets the
 * preferences, makes a customer, passes its id to riempi(), and then hands the order to Ordini.
 * riempi() writes the articles first, because the categories, price lists and discounts are
 * selected from them.
 */
#pragma once

#include "OrdineProva.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/ordini/Ordini.h"
#include "objects/ResolverCatalogo.h"

/// The large catalogue that benchmarks share.
namespace catalogoMisura {
using namespace Qt::StringLiterals;

inline void esegui(const QString &sql, const Valori &valori = {})
{
    ResolverGenerico::getInstance().eseguiQueryUpdate(sql, valori);
}

/// 100,000 articles with 3 categories (10, 100 and 1,000 values) and 5 prices each; ids are scattered as real ones.
inline void riempi(const QString &idCliente)
{
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    // The factor and the prime modulus give ids that differ and don't grow with i: 1 gives
    // 2654435761, 2 gives 1013904231. Article 1 is "Pantalone 7919 in lana classico" at price 11.
    esegui(u"INSERT INTO articoli (id, codice, descrizione, barcode, immagine, nota2, prezzo, ordinamento, nascosto, "
           "offerta, categoria, disponibilita, step, aliquotaiva, scontomax, unitadimisura, correlato) "
           "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 100000) "
           "SELECT i * 2654435761 % 4294967291, printf('ART%06d', i), json_extract(?1, '$[' || (i % 7) || ']') || ' ' "
           "|| (i * 7919 % 100003) "
           "|| ' in ' || json_extract(?2, '$[' || (i % 5) || ']') || ' classico', 8000000000000 + i, i || '.jpg', "
           "printf('%.120c', 'n'), 10 + i % 90, 0, 0, i % 50 = 0, '', 100, 1, 22, 100, 'pz', '' FROM n"_s,
           {uR"(["Camicia","Pantalone","Scarpa","Borsa","Cintura","Giacca","Maglia"])"_s,
            uR"(["cotone","lana","pelle","lino","seta"])"_s});
    // The three levels nest: a remainder of 457 is divided by 100, 10 and 1 into Categoria 4, 45
    // and 457.
    esegui(
        u"INSERT INTO categorie (articolo, livello, categoria) SELECT articoli.id, key + 1, "
        "'Categoria ' || (articoli.rowid * 7919 % 1000 / value) FROM articoli NOT INDEXED CROSS JOIN json_each('[100,10,1]')"_s);
    // List L2 takes 2 off the price, so 11 becomes 9. Prices start at 10, which keeps L5 at 5 or
    // more.
    esegui(u"INSERT INTO listini (articolo, codice, prezzo, quantita, soggetto, fisso) SELECT articoli.id, "
           "'L' || value, prezzo - value, 0, 0, 0 FROM articoli NOT INDEXED CROSS JOIN json_each('[1,2,3,4,5]')"_s);
    esegui(u"INSERT INTO sconti (soggetto, articolo, sconti, prezzo, minimo, massimo, datainizio, datafine, gruppo, "
           "categoria, livello, note) SELECT ?, codice, '10', 0, 0, 0, 0, 0, '', '', 0, '' FROM articoli "
           "WHERE rowid % 100 = 0"_s,
           {idCliente});
    // Confirmed after the last insert, so that all four belong to the same transaction.
    punto.conferma();
}

/// Stores it, and opens an order whose customer has discounts.
inline void apri()
{
    Preferenze::setPreferenzaUInt(Definizioni::CATEGORIE_ABILITATE, 3);
    Preferenze::setPreferenzaBoolean(Definizioni::LISTINI_ABILITATI, true);
    Preferenze::setPreferenzaBoolean(Definizioni::SCONTI_ABILITATI, true);
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_AVVIO_APPLICAZIONE);
    ResolverCatalogo::getInstance().inizializza();
    const auto cliente = OrdineProva::cliente();
    riempi(cliente->getId());
    const auto ordine = OrdineProva::ordine({}, cliente);
    // One of the lists L1 to L5 that riempi() has written.
    ordine->setListino(u"L2"_s);
    Ordini::setOrdine(ordine);
}
} // namespace catalogoMisura
