#include "common/processi/MultiFunzione.h"

#include "common/processi/ProgressListenerVuoto.h"

#include <numeric>

MultiFunzione::MultiFunzione() : m_listener(std::make_shared<ProgressListenerVuoto>())
{ }

void MultiFunzione::aggiungiFunzione(std::function<void()> funzione, uint inizio, uint fine, uint peso)
{
    m_passi.push_back({std::move(funzione), inizio, fine, peso});
}

void MultiFunzione::ricalcolaPercentuali(uint inizio, uint fine)
{
    const qint64 somma = std::accumulate(m_passi.cbegin(), m_passi.cend(), qint64(0),
                                         [](qint64 totale, const Passo &passo) { return totale + passo.peso; });
    const qint64 intervallo = qint64(fine) - inizio;
    for (Passo &passo : m_passi) {
        if (passo.peso == 0)
            return;
        passo.inizio = inizio;
        inizio += uint(passo.peso * intervallo / somma);
        passo.fine = inizio;
    }
}

void MultiFunzione::setListener(const ProgressListenerPtr &listener)
{
    if (listener)
        m_listener = listener;
}

void MultiFunzione::prossimaFunzione()
{
    ++m_contatore;
    const Passo *passo = getPassoCorrente();
    // A copy, since a step may add others or drop the whole sequence.
    const std::function<void()> funzione = passo ? passo->funzione : m_funzioneFinale;
    if (passo) {
        const ProgressListenerPtr listener = m_listener;
        listener->percentuale(passo->inizio);
    }
    if (funzione)
        funzione();
}

const MultiFunzione::Passo *MultiFunzione::getPassoCorrente() const
{
    return m_contatore >= 0 && m_contatore < qsizetype(m_passi.size()) ? &m_passi[size_t(m_contatore)] : nullptr;
}

uint MultiFunzione::getPercentualeInizio() const
{
    const Passo *passo = getPassoCorrente();
    return passo ? passo->inizio : 0;
}

uint MultiFunzione::getPercentualeFine() const
{
    const Passo *passo = getPassoCorrente();
    return passo ? passo->fine : 100;
}

uint MultiFunzione::convertiPercentuale(uint percentuale) const
{
    const qint64 inizio = getPercentualeInizio();
    return uint(inizio + (getPercentualeFine() - inizio) * percentuale / 100);
}
