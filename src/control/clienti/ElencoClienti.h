#pragma once

#include "control/clienti/ListaClienti.h"

#include <QProperty>

/// The customer list as the user left it: its search, order and filters hold until the application ends or the account
/// changes, and every screen sees the same.
class ElencoClienti
{
public:
    using ListaClientiPtr = std::shared_ptr<ListaClienti>;

    static const QString &getTestoRicerca();
    static void setTestoRicerca(const QString &testo);
    /// "pro", "com", "cap", "pi", "dav" (next visit) or CLIENTI_FATTURATO; anything else is the order by name.
    static const QString &getOrdinamento();
    /// A text typed for the old order may not serve the new one: then the search is emptied.
    static void setOrdinamento(const QString &ordinamento);
    /// The name of the only field where the search looks, "" while it looks at names.
    static QString getCampoRicerca();
    static const QString &getFiltroCorrente(); ///< a group, "" for all
    static void setFiltro(const QString &gruppo);
    static const QString &getAgente(); ///< a code, "" for all
    static void setAgente(const QString &agente);
    static bool getSoloSospesi(); ///< only customers with an open balance
    static void setSoloSospesi(bool soloSospesi);
    /// Only customers with a position, at the next load.
    static void setFiltroGeolocalizzati(bool filtra);
    static double getScrollPosition(); ///< how many rows lie above the ones in view
    static void setScrollPosition(double posizione);

    /// Finds the customers again, after moving past visits forward when asked to.
    static void caricaClienti(bool isAvanzaGiro = false);
    static ListaClientiPtr getClienti(); ///< none before the first load
    /// For bindings that follow the list.
    static QBindable<ListaClientiPtr> staticEventDispatcher();

    /// In small letters, the names that several customers of the list have.
    static QSet<QString> getNomiRipetuti();

    /// Adds up the turnover of every customer from its statistics.
    static void getMappaFatturato();
};
