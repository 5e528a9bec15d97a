#pragma once

#include "common/processi/ProgressListener.h"

#include <vector>

/// Asynchronous steps one after another under one progress bar. Each step calls prossimaFunzione when it is done.
class MultiFunzione
{
public:
    MultiFunzione();

    void aggiungiFunzione(std::function<void()> funzione, uint inizio = 0, uint fine = 100, uint peso = 0);
    /// Spreads a range over the steps by their weights, up to the first step without one.
    void ricalcolaPercentuali(uint inizio, uint fine);
    void setFunzioneFinale(std::function<void()> funzione) { m_funzioneFinale = std::move(funzione); }
    void setListener(const ProgressListenerPtr &listener);

    void prossimaFunzione();

    // The range of the current step: the whole bar when there is none.
    uint getPercentualeInizio() const;
    uint getPercentualeFine() const;
    /// A percentage of the current step as one of the whole bar.
    uint convertiPercentuale(uint percentuale) const;

private:
    struct Passo
    {
        std::function<void()> funzione;
        uint inizio;
        uint fine;
        uint peso;
    };
    const Passo *getPassoCorrente() const;

    std::vector<Passo> m_passi;
    qsizetype m_contatore = -1;
    std::function<void()> m_funzioneFinale;
    ProgressListenerPtr m_listener;
};
