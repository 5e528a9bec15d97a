#pragma once

#include "common/processi/ProgressListener.h"

#include <QStringList>

#include <memory>
#include <optional>

class ComparatoreClienti;

/// What the engines of a download decide alike, and others ask too. HelperSync is its front.
class RegoleSync
{
public:
    /// The pictures that are on the device are fetched again.
    static inline bool sovrascriviImmagini = false;

    static bool isSync() { return s_isSync; }
    /// Somebody has logged in, and the company's data have yet to come.
    static bool isDaScaricare();
    /// An iOS build in the five days after the date that its version spells, when a store's reviewer may look at it.
    static bool isAppleTest();

    /// Whether the current mode keeps the pictures on the device.
    static bool isDownloadImmaginiRuolo();
    /// The same, or forced. When not, pictures are shown from the server from now on.
    static bool isDownloadImmagini();
    /// setDati with the QStringList of the names that the records have and the picture folder has not, or errore.
    static void getImmaginiMancanti(const ProgressListenerPtr &listener);

    // What orders name, the open one included
    static QStringList getArticoliReferenziati();
    static bool isArticoloNominato(const QString &id);

    static std::shared_ptr<ComparatoreClienti> getComparatoreClienti();
    /// The agent's code as it stands in the names of his files.
    static QString getChiaveAgente();
    /// Switches off what slows down the search in a large catalogue, unless somebody has chosen it.
    static void disattivaRicercaVeloce();
    /// The company's stock is stored, as it was at a moment by this device's clock: what was sent until then is in it.
    /// Belongs into the transaction that stores it, so that a run that ends early counts nothing twice.
    static void notaScorta(qint64 scritto);
    /// A download has ended well. What the stock doesn't know by now goes on coming off it.
    static void notaRiuscita();
    /// The moment whose day says which offers hold. For a customer who orders for himself it is never before the last
    /// download: an offer that has ended doesn't come back when he sets his device's date back.
    static qint64 getMomentoOfferte();
    /// Forgets all that was read from the catalogue and the customers.
    static void svuotaCache();

    // The screen stays on from the start of a download to the end of its pictures.
    static void notificaInizioSync();
    static void notificaErroreSync() { rilasciaSchermo(); }
    static void notificaFineSyncCatalogo(bool isImmaginiWorker);
    static void notificaFineSyncImmagini();
    static void rilasciaSchermo();

protected:
    static inline bool s_isSync = false;

private:
    static inline double s_inizio = 0;
};
