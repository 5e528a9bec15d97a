#pragma once

#include "common/preferenze/Chiave.h"
#include "control/aggiunta/RegoleQuantita.h"

#include <optional>

class ArticoloOrdinabile;
class ImageDescriptor;

/// The paid and free quantities of the article that is being ordered. Every change chooses its discounts again.
class AggiuntaQuantita
{
public:
    // Why rounding up to the step can't be offered
    CHIAVE_COME(ARROTONDABILE_NO_VARIANTI, "V");
    CHIAVE_COME(ARROTONDABILE_NO_VINCOLA, "Q");
    CHIAVE_COME(ARROTONDABILE_NO_ECCEDE_DISPONIBILITA, "D");

    /// A press of plus or minus on the unit at a position from 1; 0 presses on every unit.
    static void aggiungiAO(qsizetype posizione, double variazione, bool isOmaggio = false);
    /// The texts typed for the unit at an index from 0. A quantity without a text stays as it is. False: the stock
    /// has cut them.
    static bool modificataQuantita(qsizetype indice, const std::optional<QString> &pagata,
                                   const std::optional<QString> &omaggio);
    /// How many pieces a 1 means that is typed in a unit's row.
    static double getPezziConfezione(const ArticoloOrdinabile &unita);
    /// The same in a cell of the grid of sizes and colours, where only a pack's own counts packs.
    static double getPezziCella(const ArticoloOrdinabile &unita);
    /// The pieces that a unit's row shows of its quantities, which the rows of its packs share and add up to.
    static RegoleQuantita::Quantita getParte(const ArticoloOrdinabile &unita);
    /// The pieces that a text means in a unit's row. NaN for no number.
    static double getPezziDigitati(const ArticoloOrdinabile &unita, const QString &testo);
    /// Whether the order takes so many pieces as they are: with the decimals that are shown, or with any where the
    /// article's own step has more, which is then meant to be sold so.
    static bool isConservata(double pezzi, double step);
    // The paid quantity in the row at an index from 0, in pieces. False: the stock did not allow it.
    /// As far as the stock reaches.
    static bool impostaPezzi(qsizetype indice, double pezzi);
    /// All of them or none, and never to below 0.
    static bool aggiungiPezzi(qsizetype indice, double variazione);
    /// Whether a unit of the current article may be ordered with so many pieces, free ones included.
    static bool isDisponibile(const ArticoloOrdinabile &unita, double pezzi);
    /// Whether a screen may offer one press for all units.
    static bool isDoublePlus();

    // The step rules
    static bool isQuantitaMinimaEsatta();
    /// Of one unit, or with the others of its article where they fill packs together.
    static bool controllaQuantitaMinima(const ArticoloOrdinabile &unita);
    /// The same of a quantity that the unit doesn't have yet.
    static bool isConfezioniIntere(const ArticoloOrdinabile &unita, double quantita);
    /// Whether what is no whole packs must be refused, not rounded up.
    static bool isConfezioniVincolate();
    /// "" when rounding up may be offered, else the reason.
    static QString isQuantitaMinimaArrotondabile();
    static double getQuantitaMinima();

    /// What a press of plus adds to so many pieces of an article, or of one of its units with a step of its own.
    static double getQuantitaPressione(const ImageDescriptor &articolo, double step, double attuale = 0);
    /// The pieces of an article in one package: the 6 of the group "PK1,6".
    static double getQuantitaPacchetto(const ImageDescriptor &articolo);
    /// Takes a stock figure that the company has just given.
    static void aggiornaDisponibilita(const QString &codice, double quantita);

    /// Returns are the agent's: a customer who orders for himself would lower his own total.
    static double getPermessa(double quantita);
    /// What a press does, by the settings.
    static RegoleQuantita::Modo getModoPressione();
};
