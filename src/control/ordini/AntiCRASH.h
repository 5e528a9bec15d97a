#pragma once

#include <QStringList>

class Ordine;

/// Keeps a copy of the open order among the account's settings, so that a crash or a dead battery loses nothing. The
/// copy that was last replaced or removed stays as the older one. Nothing here throws.
class AntiCRASH
{
public:
    AntiCRASH() = delete;

    static int getAttesa(); ///< from a change to its copy, in milliseconds
    /// Copies the open order in a moment; one copy takes every change made until then.
    static void dopoAggiuntaRigaAsincrono();
    static void dopoAggiuntaRiga(); ///< at once
    /// The same for a change outside the lines. An order without any is not worth pushing out the copies there are.
    static void dopoModificaTestata();
    /// The copy of an open order that was saved gets its id, so that recovering it makes no second order.
    static void dopoSalvataggio(const Ordine &ordine);
    /// Makes the copy that waits for its moment now: its account, or the application, is being left.
    static void concludi();
    /// The order was closed as it should be.
    static void eliminaOrdineTemporaneo();
    /// The open order is left with nothing to save. A copy of another order stays.
    static void dopoUscitaSenzaModifiche();

    /// The ids in the copy's elements of that name: an order that was never saved has nothing else that names them.
    static QStringList getNominati(const QString &elemento);
    static bool isOrdinePresente();
    // Make a copy the open order; false when there is none or it can't be read
    static bool getOrdineTemporaneo();
    static bool getOrdineOld();
};
