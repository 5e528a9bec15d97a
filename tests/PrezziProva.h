#pragma once

#include "ImmissioneProva.h"
#include "objects/articoli/Variante.h"
#include "objects/prezzi/Sconto.h"

/// A small catalogue on which price rules meet.
struct PrezziProva : ImmissioneProva
{
    /// A and B, and V in the sizes S and M, all at 10 in the customer's list and in one group. Each of the things is a
    /// letter and some columns: of the Articles, of their Rules or Breaks, of both Variants or of size M; or X and any
    /// other statement.
    static void prepara(const QString &impostazioni, const QString &cose)
    {
        using namespace Qt::StringLiterals;
        apri(u"SCONTI_ABILITATI=1&VARIANTI_TABELLA=1&%1=1&%2"_s.arg(Definizioni::LISTINI_ABILITATI.toString(),
                                                                    impostazioni),
             [](Soggetto &cliente) { cliente.setListino(u"L"_s); });
        for (const QString &codice : {u"A"_s, u"B"_s, u"V"_s}) {
            const QString suo = u", articolo = "_s + articolo(codice, u"gruppo = 'G', campo1 = 'x'"_s)->getIdArticolo();
            inserisci<Listino>(u"codice = 'L', prezzo = 10"_s + suo);
            if (codice == u'V') {
                inserisci<Variante>(u"variante1 = 'S'"_s + suo);
                inserisci<Variante>(u"variante1 = 'M'"_s + suo);
            }
            for (const QString &cosa : cose.split(u';', Qt::SkipEmptyParts)) {
                const QString colonne = cosa.sliced(2);
                if (cosa[0] == u'X')
                    esegui(colonne);
                else if (cosa[0] == u'A')
                    esegui(u"UPDATE articoli SET "_s + colonne);
                else if (cosa[0] == u'R')
                    inserisci<Sconto>(u"%1, articolo = '%2'"_s.arg(colonne, codice));
                else if (cosa[0] == u'B')
                    inserisci<Listino>(u"codice = 'L', "_s + colonne + suo);
                else if (cosa[0] == u'V')
                    esegui(u"UPDATE varianti SET "_s + colonne);
                else
                    esegui(u"UPDATE varianti SET %1 WHERE variante1 = 'M'"_s.arg(colonne));
            }
        }
        Articoli::svuotaCache();
    }
};
