#pragma once

#include "control/GanciCatalogo.h"
#include "control/aggiunta/AggiuntaPrezzi.h"
#include "control/ordini/Ordini.h"
#include "objects/CatalogoProva.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

/// A new account without an open order.
inline void apriCatalogoSenzaOrdine()
{
    GanciCatalogo::get() = {};
    apriCatalogoNuovo();
}

inline std::shared_ptr<Articolo> salvaArticolo(const QString &codice, double prezzo = 0)
{
    const auto articolo = std::make_shared<Articolo>();
    articolo->setCodice(codice);
    articolo->setPrezzo(prezzo);
    articolo->salva();
    return articolo;
}

/// The tile of a stored article, as the article list reads it; "altro" adds or replaces columns.
inline std::shared_ptr<ImageDescriptor> getTessera(const QString &codice, const QString &altro = {})
{
    return ResolverGenerico::getInstance()
        .getLista<ImageDescriptor>(QStringLiteral("SELECT ") + altro
                                       + QStringLiteral(" id AS idarticolo, 1 AS numeroarticoli, prezzo AS minimo,"
                                                        " prezzo AS massimo, nota2 AS nota, * FROM articoli"
                                                        " WHERE codice = ?"),
                                   {codice})
        .value(0);
}

inline std::shared_ptr<RigaOrdine> getRiga(const Articolo &articolo, double quantita, const QString &variante1 = {})
{
    const auto riga = std::make_shared<RigaOrdine>();
    riga->setIdArticolo(articolo.getId());
    riga->setQuantita(quantita);
    riga->setVariante1(variante1);
    return riga;
}

/// As the user does who orders an article.
inline void scegliListino(const QString &codice)
{
    const auto listino = std::make_shared<Listino>();
    listino->setCodice(codice);
    AggiuntaPrezzi::setPrezzoListinoCorrente(listino);
}

/// Opens an order with these lines.
inline void apriOrdine(const ListaDi<RigaOrdine> &righe = {}, const QString &listino = {})
{
    const auto ordine = std::make_shared<Ordine>();
    PreferenzeStatiche::isListiniAbilitati |= !listino.isEmpty();
    ordine->setListino(listino);
    for (const std::shared_ptr<RigaOrdine> &riga : righe)
        ordine->aggiungiRiga(riga);
    ordine->aggiornaCacheArticoli();
    Ordini::setOrdine(ordine);
    scegliListino(listino);
}
