#pragma once

#include "giornata/Diario.h"

#include <array>

/// One fault of a day, and when it strikes.
struct Sciagura
{
    enum Tipo { Uccisione, DiscoPieno, Stallo, Taglio, Spazzatura, AltraAzienda, TIPI };
    /// What is counted within a step.
    enum Momento { Scrittura, Gesto, Richiesta, MOMENTI };
    using Conteggio = std::array<int, MOMENTI>;

    static const char *getNome(Tipo tipo);
    /// How many of these moments are ones at which this kind of fault can strike.
    static int conta(Tipo tipo, const Conteggio &momenti);

    Tipo tipo = Uccisione;
    Passo passo = Passo::Avvio;
    int tappeFatte = 0; ///< not before so many steps of the programme are done
    int momento = 0;
    quint32 seme = 0; ///< for all its other choices
};

/// What is to befall a day. With the agent's diary it goes from one process to the next, in a file.
struct Piano
{
    /// Draws the faults, by the moments that each step has on a day without any.
    static Piano estrai(quint32 seme, const std::array<Sciagura::Conteggio, PASSI> &momenti);
    static Piano leggi(const QString &cartella);
    void scrivi(const QString &cartella) const;

    Diario diario;
    QList<Sciagura> sciagure; ///< still to come
    int tentativiSenzaSpazio = 0; ///< after so many more he makes room on the disk
};
