#pragma once

#include "AziendaEsempio.h"
#include "OrdineProva.h"
#include "common/HelperDate.h"
#include "geo/SoggettoMappa.h"

#include <QDateTime>

/// Customers for the maps.
struct MappaProva
{
    static std::shared_ptr<Soggetto> cliente(const QString &nome, const QString &coordinate, const QString &comune = {},
                                             const QString &indirizzo = {})
    {
        return OrdineProva::cliente(nome, [&](Soggetto &soggetto) {
            soggetto.setCoordinate(coordinate);
            soggetto.setComune(comune);
            soggetto.setIndirizzo(indirizzo);
        });
    }

    static void ordina(const std::shared_ptr<Soggetto> &cliente, int giorniFa)
    {
        const auto ordine =
            OrdineProva::ordine({OrdineProva::rigaFuoriMagazzino(QStringLiteral("Campionario"), 10)}, cliente);
        ordine->setData(QDateTime::currentMSecsSinceEpoch() - giorniFa * HelperDate::MILLISECONDS_PER_DAY);
        ordine->salva();
    }

    /// The example company: C001 has an order of today, C002 one that is eight days old.
    static void caricaEsempio()
    {
        AziendaEsempio::carica();
        ordina(AziendaEsempio::cliente(QStringLiteral("C001")), 0);
        ordina(AziendaEsempio::cliente(QStringLiteral("C002")), 8);
    }

    static std::shared_ptr<Soggetto> riletto(const std::shared_ptr<Soggetto> &cliente)
    {
        return ResolverGenerico::getInstance().getOggetto<Soggetto>(cliente->getId());
    }

    static QString nomi(const ListaDi<Soggetto> &soggetti)
    {
        QStringList nomi;
        for (const std::shared_ptr<Soggetto> &soggetto : soggetti)
            nomi += soggetto->getDenominazione();
        nomi.sort();
        return nomi.join(u',');
    }
    static QString nomi(const SoggettiMappa &trovati)
    {
        ListaDi<Soggetto> soggetti;
        for (const SoggettoMappa &trovato : trovati)
            soggetti += trovato.leggi();
        return nomi(soggetti);
    }
};
