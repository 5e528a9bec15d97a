#pragma once

#include <QList>

/// The arithmetic of quantities: steps, packages and stock. Functions of what they are given.
class RegoleQuantita
{
public:
    /// What a press of plus or minus does.
    enum class Modo {
        Pezzi, ///< one piece
        Confezioni, ///< one step
        Minimo, ///< one step at first, then single pieces
    };
    struct Quantita
    {
        double pagata = 0;
        double omaggio = 0;

        bool operator==(const Quantita &) const = default;
    };

    /// The pack that an article's quantities must fill. A single piece is none: it may be sold by weight.
    static double getConfezione(double step) { return step == 1 ? 0 : step; }
    static double dopoPressione(double attuale, double pressioni, double step, Modo modo);
    /// The next multiple, unless it is one. What comes back need not fill any.
    static double perEccesso(double quantita, double step);
    /// The smallest quantity that is rounded up to this one; itself when it is no multiple, or the step is 0.
    static double primaDiArrotondare(double quantita, double step, int decimali);
    /// The next multiple away from 0.
    static double aMultipliInteri(double variazione, double step);
    /// Towards 0.
    static double tronca(double quantita, int decimali);
    /// The pieces that packs of these sizes have of a quantity, the largest first. They are whole packs where it can
    /// be; else the last has what is left.
    static QList<double> ripartisci(double quantita, const QList<double> &confezioni);
    /// What fits into a stock; free goods give way first.
    static Quantita limita(Quantita richiesta, double disponibile);
};
