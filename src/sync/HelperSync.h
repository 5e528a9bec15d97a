#pragma once

#include "control/scarico/RegoleSync.h"
#include "sync/FileAccessori.h"
#include "sync/RichiesteServizio.h"

class FornitoreOggetti;

/// The one entry to a download of the company's data. A screen calls inizializza; then, when the user starts,
/// setValoriCheck, sovrascriviImmagini, setVerbose and sincronizza; and disconnect when it goes. One download runs at a
/// time, and nothing stops it.
class HelperSync : public RegoleSync, public FileAccessori, public RichiesteServizio
{
public:
    /// From now on the listener hears of the download, also of one that is under way. True when one may be started at
    /// once; after false the listener's completato or errore tells when. A completato may also come within the call.
    static bool inizializza(const ProgressListenerPtr &listener);
    /// Another listener takes over, and what was prepared stays: an Esito is spent once the preparation has completed.
    static void setListener(const ProgressListenerPtr &listener);
    static bool isListener(const ProgressListenerPtr &listener);
    /// Ends with one completato or errore. During a run it only attaches to that one.
    static void sincronizza();
    /// A download that goes on tells its end and nothing else; its questions are answered with no.
    static void disconnect();

    /// The labels of the parts that the user may leave out.
    static QStringList getOpzioniCheck();
    /// One for each label.
    static void setValoriCheck(const QList<bool> &valori);
    static void setVerbose(bool verbose);
    static bool isVerbose();

    // For the engines and providers
    /// A line in the log of the download.
    static void info(const QString &riga);
    /// At the end of a download: a code that came twice stays twice when the company's file is right again.
    static void avvisaCodiciDoppi(ProgressListener &listener);
    /// The choice of the picture worker, which holds for a whole run whatever becomes of the settings.
    static bool isImmaginiWorker();
    /// None: the data comes in whole files.
    static std::shared_ptr<FornitoreOggetti> getFornitore();

    // The progress of the picture worker, once a second
    static void setListenerImmagini(const ProgressListenerPtr &listener);
    static ProgressListenerPtr getListenerImmagini();
    static void avviaListenerImmagini();

    /// Shows a message, and calls what follows, if anything does, when it is closed.
    using FunzionePopup = std::function<void(const QString &testo, const std::function<void()> &seguito)>;
    /// After the login that has set the application up for a company: on Android, asks for the use of the storage.
    static void chiediAutorizzazione(bool eraDemo, const FunzionePopup &functionPopup);
};
