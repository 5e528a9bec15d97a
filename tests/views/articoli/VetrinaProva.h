#pragma once

#include "ImmissioneProva.h"
#include "control/CicloProva.h"
#include "control/articoli/NegozioProva.h"
#include "views/PopupProva.h"
#include "views/SchermataProva.h"
#include "views/articoli/CatalogoView.h"
#include "views/ponte/PonteGUISchermi.h"

/// The small catalogue of NegozioProva (S2, B1, C1, S1) on its screen, among screens that only stand in.
struct VetrinaProva
{
    using Vista = views::articoli::CatalogoView;

    static StackScreenNavigatorCatalogo &navigatore() { return StackScreenNavigatorCatalogo::getInstance(); }
    static QString schermata() { return navigatore().getActiveScreenID(); }
    static Vista *vista() { return qobject_cast<Vista *>(navigatore().getActiveView()); }

    /// At the home, with quick orders on; settings as "KEY=value;KEY=value".
    static void prepara(const QString &impostazioni = {})
    {
        CicloProva::getInstance();
        PonteGUI::setInstance(std::make_shared<PonteGUISchermi>());
        for (const char *classe : {"CatalogoHomeView", "OrdineView", "ProductView", "OrdinaArticoloView"})
            SchermataProva::sostituisci(classe);
        leggiPopup();
        navigatore().avvia(StackScreenNavigatorCatalogo::HOME_VIEW);
        NegozioProva::apri();
        const QString tutte = QStringLiteral("Ordine Veloce=1;SUGGERIMENTI_LONGPRESS=1,2,3,4,5;") + impostazioni;
        for (const QString &voce : tutte.split(u';', Qt::SkipEmptyParts))
            Preferenze::setPreferenzaString(voce.section(u'=', 0, 0), voce.section(u'=', 1));
        PreferenzeStatiche::inizializza();
        navigatore().avvia(StackScreenNavigatorCatalogo::HOME_VIEW);
        Articoli::inizializza();
    }
    static void vai(const char *evento) { navigatore().getActiveView()->dispatchEvent(QString::fromLatin1(evento)); }
    static void apriOrdine()
    {
        Ordini::nuovoOrdine({});
        vai("goOrdine");
    }
    /// From the form of an open order.
    static Vista *entra()
    {
        apriOrdine();
        vai("goArticoli");
        return vista();
    }

    static QString codici()
    {
        QStringList tutti;
        for (int riga = 0; riga < vista()->getArticoli()->getNumero(); ++riga)
            tutti.append(vista()->getArticoli()->at(riga)->getCodice());
        return tutti.join(u' ');
    }
    static double ordinati(const char *codice) { return Ordini::getQuantitaOrdinata(QString::fromLatin1(codice)); }
};
