#pragma once

#include "common/processi/ProgressListener.h"

#include <QStringList>

class Ordine;
class SoggettoEmail;

/// The way by which an order, or one file with a text, reaches the company. A sender does one sending at a time, tells
/// its listener exactly one outcome of each, and keeps itself alive until then.
class FornitoreInvio : public std::enable_shared_from_this<FornitoreInvio>
{
public:
    virtual ~FornitoreInvio() = default;

    /// What the last order's sending made, for the caller to delete after its outcome.
    virtual QStringList getFileTemporanei() const = 0;
    /// The order's state is left to the caller.
    virtual void invia(const std::shared_ptr<Ordine> &ordine) = 0;
    virtual void setListener(const ProgressListenerPtr &listener) = 0;
    /// Technical lines go to the listener's info.
    virtual void setVerbose(bool verbose) = 0;
    /// Without a file only the text goes, without a recipient only the company gets it.
    virtual void inviaFileSingolo(const QString &file, const QString &oggetto, const QString &testo,
                                  const std::shared_ptr<SoggettoEmail> &destinatario, bool inviaAzienda = true) = 0;
    /// The server keeps a copy of the orders that go this way.
    virtual bool isCloud() const = 0;
    /// Called once the company has the next order, if there are others whom the sender then still serves: whatever
    /// comes of those, the order must not go again.
    void setFunctionArrivato(std::function<void()> funzione) { m_arrivato = std::move(funzione); }
    /// Orders only go into the server's store, and to nobody. A sender without a store ignores it.
    virtual void setSoloConservazione(bool soloConservazione) = 0;

    /// A new one of the kind that the settings choose; none in an application without senders.
    static std::shared_ptr<FornitoreInvio> getDellAccount();
    /// Sends one file with the account's sender. Never throws: a sender that is missing, or gives up at once, is
    /// reported like one that fails later.
    static void inviaFile(const ProgressListenerPtr &listener, const QString &file, const QString &oggetto,
                          const QString &testo, const std::shared_ptr<SoggettoEmail> &destinatario, bool inviaAzienda);

protected:
    void annunciaArrivato()
    {
        if (const auto arrivato = std::exchange(m_arrivato, {}))
            arrivato();
    }

private:
    std::function<void()> m_arrivato;
};
