#include "common/processi/OperazioneAsincrona.h"

#include "common/processi/Esito.h"
#include "common/processi/ProgressListenerVuoto.h"

#include <QElapsedTimer>

namespace {
/// A slice that goes on by itself uses this time even when its elements are done sooner: short of a dropped frame.
constexpr int DURATA_FETTA = 12;
} // namespace

OperazioneAsincronaBase::OperazioneAsincronaBase() : m_listener(std::make_shared<ProgressListenerVuoto>())
{ }

void OperazioneAsincronaBase::setListener(const ProgressListenerPtr &listener)
{
    if (listener)
        m_listener = listener;
}

void OperazioneAsincronaBase::esegui()
{
    if (m_isRunning)
        return pianifica();
    const auto vivo = weak_from_this().lock();
    try {
        const qsizetype numero = getNumeroElementi();
        if (numero == 0)
            return termina();
        const int intervallo = m_percentualeFine - m_percentualeInizio;
        m_numeroElementiIniziali = numero;
        m_scatto = intervallo == 0 ? 1 : qMax<qsizetype>(1, numero / intervallo);
        m_isRunning = true;
        pianifica();
    } catch (const std::exception &eccezione) {
        m_listener->errore(Errore::da(eccezione));
    }
}

void OperazioneAsincronaBase::eseguiDaSola(const ProgressListenerPtr &listener)
{
    setContinuaAutomaticamente(true);
    // The outcome drops the function, and with it the last hold on this walk.
    setListener(
        Esito().completato([listener, viva = shared_from_this()] { listener->completato(); }).inoltra(listener));
    esegui();
}

void OperazioneAsincronaBase::pianifica()
{
    setContinua(false);
    inizializzaTimer(m_pausa);
}

void OperazioneAsincronaBase::run()
{
    try {
        if (!fetta())
            termina();
        else if (m_isContinuaAutomaticamente)
            pianifica();
    } catch (const std::exception &eccezione) {
        m_listener->errore(Errore::da(eccezione));
    }
}

bool OperazioneAsincronaBase::fetta()
{
    QElapsedTimer tempo;
    tempo.start();
    for (int i = 0; i < m_iterazioni || (m_isContinuaAutomaticamente && !tempo.hasExpired(DURATA_FETTA)); ++i) {
        if (m_contatore >= getNumeroElementi())
            return false;
        if (m_contatore % m_scatto == 0) {
            const qsizetype intervallo = m_percentualeFine - m_percentualeInizio;
            m_listener->percentuale(uint(m_percentualeInizio + m_contatore * intervallo / m_numeroElementiIniziali));
        }
        elabora(m_contatore++);
    }
    return true;
}

void OperazioneAsincronaBase::termina()
{
    m_isRunning = false;
    m_listener->percentuale(uint(m_percentualeFine));
    if (const auto funzione = m_funzioneFinale)
        funzione();
    else
        m_listener->completato();
}
