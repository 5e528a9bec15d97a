#pragma once

#include "OrdineProva.h"
#include "objects/CatalogoProva.h"

#include "control/account/Modalita.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ordini/Ordini.h"
#include "objects/articoli/ImageDescriptor.h"

/// A small catalogue. By description its visible articles are S2, B1, C1, S1.
struct NegozioProva
{
    static void esegui(const char *sql) { ResolverGenerico::getInstance().eseguiQueryUpdate(QString::fromUtf8(sql)); }

    static void apri()
    {
        Ordini::setOrdine(nullptr);
        apriCatalogoNuovo();
        const auto articolo = [](const char *codice, const char *descrizione, double prezzo, const char *categorie) {
            OrdineProva::articolo(QString::fromUtf8(codice), prezzo, 22, [&](Articolo &nuovo) {
                nuovo.setDescrizione(QString::fromUtf8(descrizione));
                ListaDi<Categoria> livelli;
                for (const QString &nome : QString::fromUtf8(categorie).split(u'/')) {
                    livelli.append(std::make_shared<Categoria>());
                    livelli.last()->setCategoria(nome);
                    livelli.last()->setLivello(int(livelli.size()));
                }
                nuovo.setCategorieEsterne(livelli);
            });
        };
        articolo("S1", "Scarpa d'oro", 30, "Uomo/Scarpe");
        articolo("S2", "Anfibio nero", 20, "Uomo/Scarpe");
        articolo("B1", "Borsa nera", 50, "Donna/Borse");
        articolo("C1", "Cintura", 10, "Donna/Cinture");
        articolo("N1", "Nascosto", 5, "Uomo/Scarpe");
        esegui("UPDATE articoli SET nascosto = 1 WHERE codice = 'N1'");
        esegui("UPDATE articoli SET barcode = '21234567' WHERE codice = 'S1'");
        prezzo("L1", "S1", 3);
        prezzo("L1", "S2", 9);
        prezzo("L1", "B1", 0);
        prezzo("L2", "S2", 7);
        prezzo("L1", "S1", 2, 10);
        Preferenze::setPreferenzaString(Definizioni::MODALITA, Modalita::MODALITA_AGENTE);
        Preferenze::setPreferenzaBoolean(Definizioni::LISTINI_ABILITATI, true);
        imposta("CATEGORIE_ABILITATE=2");
    }

    static QString id(const char *codice) { return Articolo::getArticoloCodice(QString::fromUtf8(codice))->getId(); }

    static void prezzo(const char *listino, const char *codice, double prezzo, double quantita = 0)
    {
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            QStringLiteral("INSERT INTO listini (articolo, codice, prezzo, quantita, soggetto, fisso) "
                           "VALUES (?, ?, ?, ?, 0, 0)"),
            {id(codice), QString::fromUtf8(listino), prezzo, quantita});
    }

    /// Settings as "KEY=value;KEY=value"; a "~" in a value is a ";".
    static void imposta(const char *impostazioni)
    {
        for (const QString &voce : QString::fromUtf8(impostazioni).split(u';', Qt::SkipEmptyParts))
            Preferenze::setPreferenzaString(voce.section(u'=', 0, 0), voce.section(u'=', 1).replace(u'~', u';'));
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZA_MANUALE);
        Articoli::svuotaCache();
    }

    static std::shared_ptr<Ordine> apriOrdine(const char *listino = "",
                                              const std::shared_ptr<Soggetto> &cliente = OrdineProva::cliente())
    {
        const auto ordine = OrdineProva::ordine({}, cliente);
        ordine->setListino(QString::fromUtf8(listino));
        Ordini::setOrdine(ordine);
        return ordine;
    }

    /// A stored order of one piece of each article.
    static void vendi(const std::shared_ptr<Soggetto> &cliente, qint64 data, const char *codici,
                      const char *sconti = "")
    {
        ListaDi<RigaOrdine> righe;
        for (const QString &codice : QString::fromUtf8(codici).split(u' '))
            righe.append(OrdineProva::riga(Articolo::getArticoloCodice(codice), 1, QString::fromUtf8(sconti)));
        const auto ordine = OrdineProva::ordine(righe, cliente);
        ordine->setData(data);
        ordine->salva();
    }

    static QString codici(const ElencoArticoliPtr &elenco)
    {
        QStringList codici;
        for (const std::shared_ptr<ImageDescriptor> &tessera : elenco->getPrime())
            codici.append(tessera->getCodice());
        return codici.join(u' ');
    }

    static std::shared_ptr<ImageDescriptor> tessera(const char *codice)
    {
        return GestoreCategorie::getTessere(QStringLiteral("codice = ?"), {QString::fromUtf8(codice)}).value(0);
    }
};
