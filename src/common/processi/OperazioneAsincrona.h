#pragma once

#include "common/processi/ProcessoTimer.h"
#include "common/processi/ProgressListener.h"

/// What OperazioneAsincrona does whatever its list holds: the slices, the progress and the end.
class OperazioneAsincronaBase : public ProcessoTimer
{
public:
    OperazioneAsincronaBase();

    void setFunzioneFinale(std::function<void()> funzione) { m_funzioneFinale = std::move(funzione); }
    void setPercentualeInizio(int percentuale) { m_percentualeInizio = percentuale; }
    void setPercentualeFine(int percentuale) { m_percentualeFine = percentuale; }
    void setIterazioniSincrone(int iterazioni) { m_iterazioni = qMax(1, iterazioni); }
    void setContinuaAutomaticamente(bool continua) { m_isContinuaAutomaticamente = continua; }
    void setPausa(int millisecondi) { m_pausa = millisecondi; }
    void setListener(const ProgressListenerPtr &listener);

    /// Starts the walk; during it, asks for the next slice.
    void esegui();
    void run() override;

    virtual qsizetype getNumeroElementi() const = 0;

protected:
    virtual void elabora(qsizetype indice) = 0;
    void eseguiDaSola(const ProgressListenerPtr &listener);

private:
    void pianifica();
    /// False when the list has ended.
    bool fetta();
    void termina();

    ProgressListenerPtr m_listener;
    std::function<void()> m_funzioneFinale;
    int m_pausa = 20;
    int m_percentualeInizio = 0;
    int m_percentualeFine = 100;
    int m_iterazioni = 1;
    bool m_isContinuaAutomaticamente = false;
    bool m_isRunning = false;
    qsizetype m_numeroElementiIniziali = 0;
    qsizetype m_scatto = 1; ///< elements between two reports
    qsizetype m_contatore = 0;
};

/// Walks a list once in short slices 20 ms apart, and ends with its final function or with completato. Each slice
/// follows by itself, or the code that handles an element calls esegui when its own work is done.
template<class Elemento>
class OperazioneAsincrona : public OperazioneAsincronaBase
{
public:
    /// Walks a list that others hold too: what they append meanwhile is handled as well.
    template<class Lista>
    void setLista(const std::shared_ptr<Lista> &lista)
    {
        m_dimensione = [lista] { return lista ? qsizetype(lista->size()) : 0; };
        m_elemento = [lista](qsizetype indice) -> Elemento { return (*lista)[indice]; };
    }
    template<class Lista>
    void setLista(Lista lista)
    {
        setLista(std::make_shared<const Lista>(std::move(lista)));
    }
    void setFunzioneElemento(std::function<void(const Elemento &)> funzione) { m_funzione = std::move(funzione); }

    /// A whole walk that nobody has to hold: it lives until the listener has heard its outcome.
    static void percorri(QList<Elemento> lista, std::function<void(const Elemento &)> funzione,
                         const ProgressListenerPtr &listener)
    {
        const auto operazione = std::make_shared<OperazioneAsincrona>();
        operazione->setLista(std::move(lista));
        operazione->setFunzioneElemento(std::move(funzione));
        operazione->eseguiDaSola(listener);
    }

    qsizetype getNumeroElementi() const override { return m_dimensione ? m_dimensione() : 0; }

protected:
    void elabora(qsizetype indice) override
    {
        if (m_funzione)
            m_funzione(m_elemento(indice));
    }

private:
    std::function<qsizetype()> m_dimensione;
    std::function<Elemento(qsizetype)> m_elemento;
    std::function<void(const Elemento &)> m_funzione;
};
