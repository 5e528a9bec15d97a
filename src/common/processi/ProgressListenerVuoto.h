#pragma once

#include "common/processi/ProgressListener.h"

/// A receiver put together from functions. What has no function is dropped, and a question answered with no.
class ProgressListenerVuoto : public ProgressListener, public std::enable_shared_from_this<ProgressListenerVuoto>
{
public:
    using FunzioneCompletato = std::function<void()>;
    using FunzioneErrore = std::function<void(const Errore &)>;
    using FunzioneSetDati = std::function<void(const std::any &)>;
    using FunzioneTesto = std::function<void(const QString &)>;
    using FunzioneRichiedi = std::function<void(const QString &, const Risposta &)>;
    using FunzionePercentuale = std::function<void(uint)>;

    void setFunctionCompletato(FunzioneCompletato funzione) { m_completato = std::move(funzione); }
    void setFunctionErrore(FunzioneErrore funzione) { m_errore = std::move(funzione); }
    void setFunctionSetDati(FunzioneSetDati funzione) { m_setDati = std::move(funzione); }
    void setFunctionInfo(FunzioneTesto funzione) { m_info = std::move(funzione); }
    void setFunctionPopupOk(FunzioneTesto funzione) { m_popupOk = std::move(funzione); }
    void setFunctionRichiedi(FunzioneRichiedi funzione) { m_richiedi = std::move(funzione); }
    void setFunctionPercentuale(FunzionePercentuale funzione) { m_percentuale = std::move(funzione); }

    /// Only the first outcome (completato, errore or setDati) that has a function counts; then all three are emptied.
    void setAzzeraAutomaticamente(bool azzera) { m_azzera = azzera; }

    /// Forwards everything to another receiver; a function set afterwards replaces its part. None empties all.
    void setListenerSecondario(const ProgressListenerPtr &listener);

    void completato() override;
    void errore(const Errore &errore) override;
    void percentuale(uint percentuale) override;
    void info(const QString &riga) override;
    void popupOk(const QString &messaggio) override;
    void richiedi(const QString &domanda, const Risposta &risposta) override;
    void setDati(const std::any &dati) override;

private:
    template<class Funzione, class Altra1, class Altra2, class... Argomenti>
    void concludi(Funzione &funzione, Altra1 &altra1, Altra2 &altra2, const Argomenti &...argomenti);

    FunzioneCompletato m_completato;
    FunzioneErrore m_errore;
    FunzioneSetDati m_setDati;
    FunzioneTesto m_info;
    FunzioneTesto m_popupOk;
    FunzioneRichiedi m_richiedi;
    FunzionePercentuale m_percentuale;
    bool m_azzera = false;
};
