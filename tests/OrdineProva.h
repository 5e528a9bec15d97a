#pragma once

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

/// Orders in a few statements, in the database that is open:
///     const auto ordine = OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"A"_s, 10), 3, u"M10"_s)});
struct OrdineProva
{
    /// Writes settings, KEY=value parted by blanks, and reloads them.
    static void imposta(const QString &voci)
    {
        const Preferenze::Gruppo gruppo;
        for (const QString &voce : voci.split(u' ', Qt::SkipEmptyParts))
            Preferenze::setPreferenzaString(voce.section(u'=', 0, 0), voce.section(u'=', 1));
        PreferenzeStatiche::inizializza();
    }

    /// Stored, described as "Articolo " and its code. The function sets what else it needs.
    static std::shared_ptr<Articolo> articolo(const QString &codice, double prezzo, double aliquota = 22,
                                              const std::function<void(Articolo &)> &altro = {})
    {
        const auto articolo = std::make_shared<Articolo>();
        articolo->setCodice(codice);
        articolo->setDescrizione(QStringLiteral("Articolo ") + codice);
        articolo->setPrezzo(prezzo);
        articolo->setAliquotaiva(aliquota);
        if (altro)
            altro(*articolo);
        articolo->salva();
        return articolo;
    }

    /// Stored without the checks of the customer's form.
    static std::shared_ptr<Soggetto> cliente(const QString &denominazione = QStringLiteral("Rossi"),
                                             const std::function<void(Soggetto &)> &altro = {})
    {
        const auto cliente = std::make_shared<Soggetto>();
        cliente->setDenominazione(denominazione);
        if (altro)
            altro(*cliente);
        cliente->setIgnoraControlli(true);
        cliente->salva();
        return cliente;
    }

    /// At the article's price and VAT rate.
    static std::shared_ptr<RigaOrdine> riga(const std::shared_ptr<Articolo> &articolo, double quantita,
                                            const QString &sconti = {}, double omaggio = 0)
    {
        const auto riga = std::make_shared<RigaOrdine>();
        riga->setIdArticolo(articolo->getId());
        riga->setPrezzo(articolo->getPrezzo());
        riga->setAliquotaIva(articolo->getAliquotaiva());
        riga->setQuantita(quantita);
        riga->setSconti(sconti);
        riga->setQuantitaOmaggio(omaggio);
        return riga;
    }

    static std::shared_ptr<RigaOrdine> rigaFuoriMagazzino(const QString &testo, double prezzo, double quantita = 1)
    {
        const auto riga = std::make_shared<RigaOrdine>();
        riga->setNota(testo);
        riga->setPrezzo(prezzo);
        riga->setQuantita(quantita);
        return riga;
    }

    /// A draft with lines of both kinds, recalculated in full and not saved.
    static std::shared_ptr<Ordine> ordine(const ListaDi<RigaOrdine> &righe,
                                          const std::shared_ptr<Soggetto> &cliente = OrdineProva::cliente())
    {
        ListaDi<RigaOrdine> magazzino, fuori;
        for (const std::shared_ptr<RigaOrdine> &riga : righe)
            (riga->isFuoriMagazzino() ? fuori : magazzino).append(riga);
        const auto ordine = std::make_shared<Ordine>();
        ordine->setCliente(cliente.get());
        ordine->setRigheFuoriMagazzino(fuori);
        ordine->setRighe(magazzino);
        ordine->ricalcola(false, true);
        return ordine;
    }

    /// As the database has it now.
    static std::shared_ptr<Ordine> riletto(const Ordine &ordine)
    {
        return ResolverGenerico::getInstance().getOggetto<Ordine>(ordine.getId());
    }
};
