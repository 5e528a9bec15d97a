#include "common/processi/ProgressListenerVuoto.h"

namespace {
/// Calls a copy: the function may replace itself, or drop the receiver that holds it.
template<class Funzione, class... Argomenti>
void chiama(const Funzione &funzione, const Argomenti &...argomenti)
{
    if (const Funzione copia = funzione)
        copia(argomenti...);
}
} // namespace

template<class Funzione, class Altra1, class Altra2, class... Argomenti>
void ProgressListenerVuoto::concludi(Funzione &funzione, Altra1 &altra1, Altra2 &altra2, const Argomenti &...argomenti)
{
    if (!funzione)
        return;
    const auto vivo = weak_from_this().lock();
    const bool azzera = m_azzera;
    if (azzera) {
        altra1 = nullptr;
        altra2 = nullptr;
    }
    chiama(funzione, argomenti...);
    if (azzera)
        funzione = nullptr;
}

void ProgressListenerVuoto::completato()
{
    concludi(m_completato, m_errore, m_setDati);
}

void ProgressListenerVuoto::errore(const Errore &errore)
{
    concludi(m_errore, m_setDati, m_completato, errore);
}

void ProgressListenerVuoto::setDati(const std::any &dati)
{
    concludi(m_setDati, m_completato, m_errore, dati);
}

void ProgressListenerVuoto::percentuale(uint percentuale)
{
    chiama(m_percentuale, percentuale);
}

void ProgressListenerVuoto::info(const QString &riga)
{
    chiama(m_info, riga);
}

void ProgressListenerVuoto::popupOk(const QString &messaggio)
{
    chiama(m_popupOk, messaggio);
}

void ProgressListenerVuoto::richiedi(const QString &domanda, const Risposta &risposta)
{
    if (m_richiedi)
        chiama(m_richiedi, domanda, risposta);
    else
        risposta(false);
}

void ProgressListenerVuoto::setListenerSecondario(const ProgressListenerPtr &listener)
{
    const auto inoltra = [&listener](auto &funzione, auto metodo) {
        if (listener)
            funzione = std::bind_front(metodo, listener);
        else
            funzione = nullptr;
    };
    inoltra(m_completato, &ProgressListener::completato);
    inoltra(m_errore, &ProgressListener::errore);
    inoltra(m_setDati, &ProgressListener::setDati);
    inoltra(m_info, &ProgressListener::info);
    inoltra(m_popupOk, &ProgressListener::popupOk);
    inoltra(m_richiedi, &ProgressListener::richiedi);
    inoltra(m_percentuale, &ProgressListener::percentuale);
}
