#pragma once

#include <QtGlobal>

#include <initializer_list>
#include <utility>

/// The reloads of the settings that something outlives. An account switch is never among them.
class Durata
{
public:
    /// Until the account is left.
    static constexpr Durata account() { return Durata(0); }
    /// Until any reload but those with these reasons (PreferenzeStatiche::MOTIVO_...).
    static constexpr Durata ricarica(std::initializer_list<uint> tranne = {}) { return Durata(~insieme(tranne)); }
    /// Until a reload with one of these reasons.
    static constexpr Durata finoA(std::initializer_list<uint> motivi) { return Durata(insieme(motivi)); }

    bool isFinita(uint motivo) const;

private:
    constexpr explicit Durata(uint motivi) : m_motivi(motivi) { }
    static constexpr uint insieme(std::initializer_list<uint> motivi)
    {
        uint bit = 0;
        for (const uint motivo : motivi)
            bit |= 1U << motivo;
        return bit;
    }

    uint m_motivi;
};

/// Everything that the current account has in memory. For the interface's thread only.
class MemoriaAccount
{
public:
    /// Empties what does not outlive a reload with this reason.
    static void scadi(uint motivo);
    /// Ends the work that needs the account's database, such as the open order. Whoever is about to close that database
    /// for another one calls this first, and reloads the settings as for an account switch afterwards.
    static void chiudi();

    virtual void svuota() = 0;

protected:
    explicit MemoriaAccount(Durata durata);
    ~MemoriaAccount();
    Q_DISABLE_COPY_MOVE(MemoriaAccount)

private:
    Durata m_durata;
};

/// A T that belongs to the current account: a cache, a provider, the state of a controller. It is used like a T, and
/// becomes a new T by itself when its time is over, so that nothing of one company reaches the next.
///
///     DellAccount<QHash<QString, double>> s_prezzi(Durata::ricarica());
template<class T>
class DellAccount final : public T, private MemoriaAccount
{
public:
    DellAccount() : DellAccount(Durata::account()) { }
    explicit DellAccount(Durata durata) : T(), MemoriaAccount(durata) { }

    template<class Valore>
    DellAccount &operator=(Valore &&valore)
    {
        valoreTenuto() = std::forward<Valore>(valore);
        return *this;
    }

    void svuota() override
    {
        if constexpr (requires { valoreTenuto().setValue({}); })
            valoreTenuto().setValue({}); // a property tells who is bound to it
        else
            valoreTenuto() = T();
    }

private:
    T &valoreTenuto() { return *this; }
};
