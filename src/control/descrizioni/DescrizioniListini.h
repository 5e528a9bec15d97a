#pragma once

#include <QString>

class Listino;
class StoricoArticolo;

/// The texts of the prices that an article offers, and of what its customer paid for it before.
class DescrizioniListini
{
public:
    static QString elaboraListino(const QString &modello, const Listino *listino);
    static QString interpretaStoricoArticoloSingolo(const StoricoArticolo &riga);
    /// The history of the article that is being ordered, one purchase a line.
    static QString interpretaStoricoArticolo();
};
