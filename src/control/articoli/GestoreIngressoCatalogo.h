#pragma once

#include "common/processi/ProgressListener.h"

#include <functional>
#include <memory>

class Ordine;

/// The ways into the catalogue and out of it: which screen comes next, and with which order. Each screen registers the
/// names of its own events, asks a rule and dispatches the event that it answers.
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
    static void setEventoUscitaIndietro(const QString &evento) { s_uscitaIndietro = evento; }
    static void setEventoUscitaCategorie(const QString &evento) { s_uscitaCategorie = evento; }
    static void setEventoUscitaOrdine(const QString &evento) { s_uscitaOrdine = evento; }

    /// From a home into the catalogue: the choice of the company, the picture categories or the articles.
    static QString getEventoHomeAgenti();
    static QString getEventoHomeClienti() { return getEventoHomeAgenti(); }
    /// To a new document.
    static QString getEventoNuovo();
    /// On from the choice of the company, to where the user was going.
    static QString getEventoSelezionataAzienda();

    /// The order for a visit of the catalogue: the open one, the accepted draft, or a new one where the settings want
    /// it. None without any; the listener hears why a new one was refused.
    static std::shared_ptr<Ordine> getOrdineIngresso(const ProgressListenerPtr &listener);
    /// Out of the article list. An order that was opened for this visit and got nothing is dropped.
    static QString getEventoUscita(bool isBottoneOrdine);
    static QString getEventoUscitaBottone() { return getEventoUscita(true); }
    static QString getEventoUscitaIndietro() { return getEventoUscita(false); }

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
    static inline QString s_uscitaIndietro;
    static inline QString s_uscitaCategorie;
    static inline QString s_uscitaOrdine;
};
