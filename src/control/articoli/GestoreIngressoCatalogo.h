#pragma once

#include "common/eccezioni/Errore.h"

#include <functional>
#include <memory>

class Ordine;

/// The way into the catalogue: which screen comes first, and with which order. Each screen registers the names of its
/// own events, asks a rule and dispatches the event that it answers.
class GestoreIngressoCatalogo
{
public:
    static void setEventoCatalogo(const QString &evento) { s_catalogo = evento; }
    static void setEventoCategorie(const QString &evento) { s_categorie = evento; }
    static void setEventoAziende(const QString &evento) { s_aziende = evento; }
    static void setEventoDashboard(const QString &evento) { s_dashboard = evento; }
    static void setEventoNuovoAzienda(const QString &evento) { s_nuovoAzienda = evento; }
    static void setEventoNuovoOrdine(const QString &evento) { s_nuovoOrdine = evento; }
    static void setEventoSelezionataArticoli(const QString &evento) { s_selezionataArticoli = evento; }
    static void setEventoSelezionataOrdine(const QString &evento) { s_selezionataOrdine = evento; }

    /// From a home into the catalogue: the choice of the company, the picture categories or the articles.
    static QString getEventoHomeAgenti();
    static QString getEventoHomeClienti() { return getEventoHomeAgenti(); }
    /// To a new document.
    static QString getEventoNuovo();
    /// On from the choice of the company, to where the user was going.
    static QString getEventoSelezionataAzienda();

    /// What a customer is asked before he enters: whether he goes on with the draft that he left. "" for nothing.
    static QString getDomandaPreIngresso();
    static void setRispostaPreIngresso(bool si);
    /// The draft that the customer goes on with, or none.
    static std::shared_ptr<Ordine> getBozzaAccettata();

    /// How far the picture categories were scrolled.
    static double getPosizioneCategorie();
    static void setPosizioneCategorie(double posizione);

    /// The owner's dashboard: its event, and the address of its page. That holds the password: only the web view may
    /// have it.
    static void
    getEventoDashboardAsincrono(const std::function<void(const QString &evento, const QString &indirizzo)> &suEvento,
                                const std::function<void(const Errore &)> &suErrore);

private:
    static inline QString s_catalogo;
    static inline QString s_categorie;
    static inline QString s_aziende;
    static inline QString s_dashboard;
    static inline QString s_nuovoAzienda;
    static inline QString s_nuovoOrdine;
    static inline QString s_selezionataArticoli;
    static inline QString s_selezionataOrdine;
};
