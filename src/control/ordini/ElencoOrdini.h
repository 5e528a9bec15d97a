#pragma once

#include "database/DBObject.h"

class Ordine;
class Soggetto;

/// The stored orders: those that pass the filters with their totals, and the searches of senders and downloads. An
/// order of a list reads its lines and signatures when they are asked for.
class ElencoOrdini
{
public:
    /// None for "0" or an id without a row.
    static std::shared_ptr<Ordine> getFromId(const QString &id);

    // The filters. 0, none and "" clear one.
    static void resetFiltri();
    static void setFiltroDataInizio(qint64 giorno);
    static void setFiltroDataFine(qint64 giorno);
    static void setFiltroSoggetto(const Soggetto *cliente);
    static void setFiltroStato(const QString &codice);
    static void setFiltroTipo(const QString &tipo);
    static QString getFiltroTipo();
    static void setFiltroAzienda(const QString &azienda);

    /// Those that pass the filters, the newest first: a list on the screen reads an order when its row comes into view.
    static QStringList getIdOrdini();
    /// The same orders, all read.
    static ListaDi<Ordine> getOrdini();
    /// Their totals. Many orders give only an invitation to ask for them, unless forced.
    static QString getDescrizioneTotale(bool forza = false);
    /// Stores the totals that have to be worked out, for whoever reads them next. Not in the middle of an Update: what
    /// that has done so far would be stored with them.
    static void conservaTotali(const ListaDi<Ordine> &ordini);
    static QStringList getAziendeConDocumenti();

    /// The completed ones and those to be sent again, the newest first.
    static ListaDi<Ordine> getOrdiniDaInviare();
    /// All that waits to be sent: those orders, then the visits that the company wants.
    static ListaDi<DBObject> getOggettiDaInviare();
    /// Those of a number, a type and the year of a date. A number may end in "/" and the code of its agent.
    static ListaDi<Ordine> getOrdiniNumeroTipoData(const QString &numero, qint64 data, const QString &tipo);
};
