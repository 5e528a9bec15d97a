#pragma once

#include "common/processi/ProgressListener.h"
#include "common/rete/Trasferimento.h"
#include "database/DBObject.h"

#include <QStringList>

/// A picture to fetch: from where, and its name in the account's picture folder.
struct ImmagineScaricabile
{
    QString url = QStringLiteral("");
    QString nomefile = QStringLiteral("");
};

/// Knows where the company's data lies and how to read it; GestoreSync2 knows the order of a run. Every answer goes to
/// the listener, once for each call, and may come before the call returns.
class FornitoreOggetti
{
public:
    virtual ~FornitoreOggetti() = default;

    // A run, in the order of its calls
    virtual void setOttimizzaRicerca(bool) { }
    /// False when the user wants the pictures again that are there already.
    virtual void setIgnoraImmaginiEsistenti(bool) { }
    /// Set anew before each call that answers.
    virtual void setListener(const ProgressListenerPtr &listener) = 0;
    /// Answers with setDati and the QStringList of the updates, or with errore. A run that only looks, and has changed
    /// nothing, answers with completato.
    virtual void elaboraListaAggiornamenti() = 0;
    /// Answers with completato, also for an update that it skips, or with errore. Its own transaction has ended by
    /// then. Where it has stored the company's stock, it has told RegoleSync::notaScorta.
    virtual void elaboraAggiornamento(const QString &nome) = 0;
    /// What the update removes; an article that orders name is only hidden.
    virtual ListaDi<DBObject> getOggettiEliminati() { return {}; }
    /// What the update leaves to be saved.
    virtual ListaDi<DBObject> getOggettiAggiornati() { return {}; }
    /// Whether the journal keeps the updates that are done,
    virtual bool isSincronizzazioneRegistrabile() const { return false; }
    /// and under which code.
    virtual QString getCodiceGiornale(const QString &nome) const { return nome; }
    /// Answers this listener with setDati and a QList<ImmagineScaricabile>, or with errore.
    virtual void getImmaginiArticoliModificati(const ProgressListenerPtr &listener)
    {
        listener->setDati(QList<ImmagineScaricabile>());
    }
    /// How to ask for a picture; none: a plain GET.
    virtual std::optional<RichiestaURL> getRequestHTTP() const { return {}; }
    /// Fetches the side files, and answers with completato or errore.
    virtual void chiudiAsincrono() = 0;

    // The parts of a run that the user may leave out
    virtual QStringList getChecks() const { return {}; }
    /// "label=1" for each.
    QStringList getDefaults() const
    {
        QStringList opzioni = getChecks();
        for (QString &opzione : opzioni)
            opzione += QStringLiteral("=1");
        return opzioni;
    }
    /// "label=1" or "label=0"; a label that is not named stays as it is.
    virtual void setOpzioni(const QStringList &) { }
    virtual QStringList getOpzioni() const { return {}; }
    virtual QString getDescrizioneOttimizza() const { return QStringLiteral(""); }
    virtual bool isUsaFTP() const { return false; }

    // Records were deleted on the device: the next run has to bring them all again.
    virtual void resetArticoli() { }
    virtual void resetClienti() { }
};
