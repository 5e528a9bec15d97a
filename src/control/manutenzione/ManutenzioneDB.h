#pragma once

#include "common/processi/ProgressListener.h"
#include "database/DBObject.h"

#include <QMap>

class Articolo;
class Soggetto;

/// Takes out of the account's database and picture folder what nobody needs. What an order names, the open one
/// included, is spared or hidden. After a deletion of articles, or of all customers, the next download brings them
/// again.
class ManutenzioneDB
{
public:
    using Seguito = std::function<void()>;
    using FunzioneErrore = std::function<void(const Errore &)>;

    /// A line says how many files go, if any do. It ends with errore, and deletes nothing, when the file of the picture
    /// categories can't be read.
    static void eliminaImmaginiNonUtilizzate(const ProgressListenerPtr &listener);

    // The codes that several have. Hidden ones don't count.
    static QStringList getCodiciArticoliDoppi();
    static QStringList getCodiciClientiDoppi();

    // Within the call: all of them go, or none and it throws. Forced, those that orders name go too.
    /// Every article whose code another one has as well. Forced, one of those that orders name stays, and takes
    /// the lines of the others.
    static void eliminaDuplicati(bool forza = false);
    static void eliminaArticoliNonOrdinati();
    static void eliminaArticoliNonOrdinatiPerformance(const ListaDi<Articolo> &articoli, bool forza = false);
    static void eliminaArticoliNonOrdinatiLegacy(const ListaDi<Articolo> &articoli)
    {
        eliminaArticoliNonOrdinatiPerformance(articoli);
    }
    static void eliminaSoggettiSincrono();
    static void eliminaSoggettiSelezionatiSincrono(const ListaDi<Soggetto> &soggetti);

    // In slices, each of which stays. One of the two functions ends it.
    /// Those that orders name are hidden.
    static void eliminaArticoliTuttiAsincrono(const Seguito &seguito, const FunzioneErrore &errore = {});
    static void eliminaArticoliNonOrdinatiAsincrono(const Seguito &seguito, const FunzioneErrore &errore = {});
    /// Checked, those that orders name are hidden; unchecked, all go.
    static void eliminaArticoliAsincrono(const ListaDi<Articolo> &articoli, const Seguito &seguito,
                                         bool controllaRiferimenti = false, const FunzioneErrore &errore = {});

    // One record as it is now, within the caller's transaction
    /// What becomes of an article that orders name.
    enum class SeNominato { Resta, Nascosto, Eliminato };
    /// True when it is gone.
    static bool eliminaArticolo(const QString &id, SeNominato seNominato);
    /// Hides one that orders name. A record that is gone already is no error.
    static void eliminaSoggetto(const QString &id);

    // The whole database. Both throw while a download or a sending runs; otherwise they close the open order, empty
    // every cache and leave a database open.
    /// The database of before becomes the other file, and the settings come with the new one: both or neither, also
    /// when the process is killed. When it throws, everything is as it was. The caller says when the stock in the new
    /// one was last written: to look for that here would take longer than a frame.
    static void sostituisciDatabase(const QString &nuovo, const QString &vecchio, qint64 momentoScorta,
                                    const QMap<QString, QString> &impostazioni = {});
    /// False when the file could not be deleted.
    static bool eliminaDatabase();

    /// Gives the account the settings of its first day, but for the numbers that its documents have taken and the
    /// copies of an order that was not saved.
    static void eliminaPreferenze();
    /// Does what a killed sostituisciDatabase has left undone. Before anybody reads the settings or numbers an order.
    static void concludiRipristino();

    /// Fetches an article's pictures again, with all others that are missing. The listener hears nothing of a code that
    /// not exactly one article has.
    static void scaricaImmaginiArticolo(const QString &codice, const ProgressListenerPtr &listener);
    /// Lets the customers that geocoding has skipped be offered again, and answers how many they are.
    static uint ripristinaGeolocation();
};
