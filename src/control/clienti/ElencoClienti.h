#pragma once

#include "control/clienti/ListaClienti.h"

#include <QProperty>

/// The customer list as the user left it: its search, order and filters hold until the application ends or the account
/// changes, and every screen sees the same.
class ElencoClienti
{
public:
    using ListaClientiPtr = std::shared_ptr<ListaClienti>;

    static const QString &getTestoRicerca() { return stato().testoRicerca; }
    static void setTestoRicerca(const QString &testo);
    /// "pro", "com", "cap", "pi", "dav" (next visit) or CLIENTI_FATTURATO; anything else is the order by name.
    static const QString &getOrdinamento() { return stato().ordinamento; }
    /// A text typed for the old order may not serve the new one: then the search is emptied.
    static void setOrdinamento(const QString &ordinamento);
    /// The name of the only field where the search looks, "" while it looks at names.
    static QString getCampoRicerca();
    static const QString &getFiltroCorrente() { return stato().gruppo; } ///< a group, "" for all
    static void setFiltro(const QString &gruppo) { stato().gruppo = gruppo; }
    static const QString &getAgente() { return stato().agente; } ///< a code, "" for all
    static void setAgente(const QString &agente) { stato().agente = agente; }
    static bool getSoloSospesi() { return stato().isSoloSospesi; } ///< only customers with an open balance
    static void setSoloSospesi(bool soloSospesi) { stato().isSoloSospesi = soloSospesi; }
    /// Only customers with a position, at the next load.
    static void setFiltroGeolocalizzati(bool filtra) { stato().isSoloGeolocalizzati = filtra; }
    static double getScrollPosition() { return stato().scrollPosition; } ///< how many rows lie above the ones in view
    static void setScrollPosition(double posizione) { stato().scrollPosition = posizione; }

    /// Finds the customers again, after moving past visits forward when asked to.
    static void caricaClienti(bool isAvanzaGiro = false);
    static ListaClientiPtr getClienti(); ///< none before the first load
    /// For bindings that follow the list.
    static QBindable<ListaClientiPtr> staticEventDispatcher();

    /// In small letters, the names that several customers of the list have.
    static QSet<QString> getNomiRipetuti();

    /// Adds up the turnover of every customer from its statistics.
    static void getMappaFatturato();

private:
    struct Stato
    {
        QString testoRicerca;
        QString ordinamento;
        QString gruppo;
        QString agente;
        bool isSoloSospesi = false;
        bool isSoloGeolocalizzati = false;
        double scrollPosition = 0;
    };
    /// What was found and chosen in one company is nothing to the next.
    static Stato &stato();
};
