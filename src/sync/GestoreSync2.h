#pragma once

#include "common/processi/Esito.h"

#include <QStringList>

class FornitoreOggetti;
struct ImmagineScaricabile;

/// Update by what a provider says has changed, where GestoreSync reads whole files: the list of updates, each update,
/// the pictures, the side files. An update that is done stays, with its row in the journal, when a later one fails.
/// Held by a shared pointer.
class GestoreSync2 : public std::enable_shared_from_this<GestoreSync2>
{
public:
    /// One run, which ends with completato or errore. The options are the provider's.
    void sync(const ProgressListenerPtr &listener, const QStringList &opzioni = {});

private:
    void elaboraListaAggiornamenti(const std::any &dati);
    void elaboraAggiornamento(qsizetype indice, const std::function<void()> &seguito);
    /// Deletes and saves what the provider has left to be done.
    void applicaAggiornamento(const QString &nome, const std::function<void()> &seguito);
    void scriviGiornale();
    void eseguiElaboraImmagini();
    void elaboraImmagini(const QList<ImmagineScaricabile> &immagini);
    void chiudiFornitore();
    void segnalaCompletato();
    void esciConErrore(const Errore &errore);
    /// Answers who is to hear the outcome.
    ProgressListenerPtr concludi();

    /// A listener whose failure ends the run, and whose percentages are a part of a range of the bar.
    Esito passo(uint inizio, uint ampiezza);

    std::shared_ptr<FornitoreOggetti> m_fornitore;
    ProgressListenerPtr m_listener;
    QStringList m_aggiornamenti;
    /// The codes that wait for the journal. Hundreds of skipped updates share one commit.
    QStringList m_daRegistrare;
};
