#pragma once

#include <QList>
#include <QString>

class Ordine;
class StatoDescriptor;

/// The states of orders as the user reads them, and the marks that a sending leaves.
class StatiOrdine
{
public:
    /// Of the order, or of the code when there is none. A state without a text reads as a draft, or as its code.
    static QString getStatoTestuale(const Ordine *ordine, const QString &codice = {}, bool isBozzaSeIgnoto = true);
    /// The code of a state's text: "" for "all", that of a draft for any other.
    static QString getStatoCodice(const QString &testo);
    /// The local and remote states that stored orders have, each with its count.
    static QList<StatoDescriptor> getStatiPossibili();

    static bool isAlmenoCompletato(const Ordine &ordine);
    static bool isAlmenoInviato(const Ordine &ordine);
    /// Completed, or sent and marked to go again.
    static bool isDaInviare(const Ordine &ordine);

    /// Writes the marks alone, and gives them to this object and the open order. An order that was changed since its
    /// OrdineInInvio began keeps what was saved and still waits.
    static void setInviato(Ordine &ordine, bool isCloud = false);
    static void setCloud(Ordine &ordine, bool isCloud = false);
    static void setBozza(Ordine &ordine); ///< it waits no longer
    /// The order differs from its row, in its state or in what the company receives.
    static bool isCambiato(const Ordine &ordine);
    /// Asked by a save: the user has changed an order that the company has.
    static bool isDaReinviare(const Ordine &ordine);
};
