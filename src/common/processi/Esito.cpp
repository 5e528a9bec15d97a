#include "common/processi/Esito.h"

#include "common/eccezioni/Tenta.h"

#include <QObject>
#include <QPointer>

#include <optional>

class Esito::Ascoltatore : public ProgressListener
{
public:
    struct Funzioni
    {
        std::function<void()> completato;
        std::function<void(const Errore &)> errore;
        std::function<void(const std::any &)> dati;
        std::function<void(uint)> percentuale;
        std::function<void(const QString &)> info;
        std::function<void(const QString &)> popupOk;
        std::function<void(const QString &, const Risposta &)> richiedi;
        ProgressListenerPtr altro;
    };

    void completato() override
    {
        if (Turno turno = concludi())
            turno.riesci([&turno] { turno.chiama(&Funzioni::completato, &ProgressListener::completato); });
    }
    void errore(const Errore &errore) override
    {
        if (const Turno turno = concludi())
            turno.fallisci(errore);
    }
    void setDati(const std::any &dati) override
    {
        if (!funzioni || !funzioni->dati)
            riporta(&Funzioni::dati, &ProgressListener::setDati, dati);
        else if (const Turno turno = concludi())
            turno.riesci([&] { turno.funzioni->dati(dati); });
    }
    void percentuale(uint valore) override { riporta(&Funzioni::percentuale, &ProgressListener::percentuale, valore); }
    void info(const QString &riga) override { riporta(&Funzioni::info, &ProgressListener::info, riga); }
    void popupOk(const QString &testo) override { riporta(&Funzioni::popupOk, &ProgressListener::popupOk, testo); }
    void richiedi(const QString &domanda, const Risposta &risposta) override
    {
        if (!riporta(&Funzioni::richiedi, &ProgressListener::richiedi, domanda, risposta))
            risposta(false);
    }

    std::shared_ptr<Funzioni> funzioni = std::make_shared<Funzioni>(); ///< none after the outcome
    std::optional<QPointer<const QObject>> oggetto;
    std::optional<std::weak_ptr<const void>> condiviso;

private:
    /// One report. It holds all that it uses, for a function may drop the listener or its owner.
    struct Turno
    {
        explicit operator bool() const { return funzioni != nullptr; }

        template<class Propria, class Altrui, class... Argomenti>
        bool chiama(Propria propria, Altrui altrui, const Argomenti &...argomenti) const
        {
            if (const auto &funzione = *funzioni.*propria)
                funzione(argomenti...);
            else if (funzioni->altro)
                (*funzioni->altro.*altrui)(argomenti...);
            else
                return false;
            return true;
        }
        void riesci(const std::function<void()> &successo) const
        {
            try {
                successo();
            } catch (const std::exception &eccezione) {
                const bool isSentita = (!oggetto || *oggetto) && fallisci(Errore::da(eccezione));
                if (!isSentita)
                    GestoreEccezioni::gestisciEccezioneNascosta(eccezione);
            }
        }
        bool fallisci(const Errore &errore) const
        {
            bool isSentito = false;
            tenta([&] { isSentito = chiama(&Funzioni::errore, &ProgressListener::errore, errore); });
            return isSentito;
        }

        std::shared_ptr<const Funzioni> funzioni;
        std::shared_ptr<const void> proprietario;
        std::optional<QPointer<const QObject>> oggetto;
    };

    Turno getTurno() const
    {
        const std::shared_ptr<const void> proprietario = condiviso ? condiviso->lock() : nullptr;
        if ((condiviso && !proprietario) || (oggetto && !*oggetto))
            return {};
        return {funzioni, proprietario, oggetto};
    }
    Turno concludi()
    {
        const Turno turno = getTurno();
        const auto finite = std::move(funzioni);
        return turno;
    }
    template<class Propria, class Altrui, class... Argomenti>
    bool riporta(Propria propria, Altrui altrui, const Argomenti &...argomenti) const
    {
        const Turno turno = getTurno();
        return turno && turno.chiama(propria, altrui, argomenti...);
    }
};

Esito::Esito() : m_ascoltatore(std::make_shared<Ascoltatore>())
{ }

Esito::Esito(const QObject *proprietario) : Esito()
{
    m_ascoltatore->oggetto = proprietario;
}

Esito::Esito(const std::weak_ptr<const void> &proprietario) : Esito()
{
    m_ascoltatore->condiviso = proprietario;
}

Esito &Esito::completato(std::function<void()> funzione)
{
    m_ascoltatore->funzioni->completato = std::move(funzione);
    return *this;
}

Esito &Esito::errore(std::function<void(const Errore &)> funzione)
{
    m_ascoltatore->funzioni->errore = std::move(funzione);
    return *this;
}

Esito &Esito::datiQualsiasi(std::function<void(const std::any &)> funzione)
{
    m_ascoltatore->funzioni->dati = std::move(funzione);
    return *this;
}

Esito &Esito::comunque(const std::function<void()> &funzione)
{
    // What it throws after a completion must not bring it a second call.
    return completato([funzione] { tenta(funzione); }).errore([funzione](const Errore &) { funzione(); });
}

Esito &Esito::riferisci(const ProgressListenerPtr &listener, const std::function<void()> &prima)
{
    completato([=] {
        prima();
        listener->completato();
    });
    return errore([=](const Errore &errore) {
        prima();
        listener->errore(errore);
    });
}

Esito &Esito::percentuale(std::function<void(uint)> funzione)
{
    m_ascoltatore->funzioni->percentuale = std::move(funzione);
    return *this;
}

Esito &Esito::info(std::function<void(const QString &)> funzione)
{
    m_ascoltatore->funzioni->info = std::move(funzione);
    return *this;
}

Esito &Esito::popupOk(std::function<void(const QString &)> funzione)
{
    m_ascoltatore->funzioni->popupOk = std::move(funzione);
    return *this;
}

Esito &Esito::richiedi(std::function<void(const QString &, const ProgressListener::Risposta &)> funzione)
{
    m_ascoltatore->funzioni->richiedi = std::move(funzione);
    return *this;
}

Esito &Esito::inoltra(ProgressListenerPtr listener)
{
    m_ascoltatore->funzioni->altro = std::move(listener);
    return *this;
}

Esito::operator ProgressListenerPtr() const
{
    return m_ascoltatore;
}
