#pragma once

#include "common/preferenze/Chiave.h"
#include "common/processi/Esito.h"
#include "common/processi/MultiFunzione.h"
#include "sync/HelperSync.h"

#include <QElapsedTimer>
#include <QStringList>

class ImportazioneCatalogo;

/// Update by whole files, where GestoreSync2 asks a provider for what has changed: a fixed row of steps under one
/// progress bar. What a step has committed stays when a later one fails. Held by a shared pointer.
class GestoreSync : public std::enable_shared_from_this<GestoreSync>
{
public:
    /// No pictures are fetched in turn for the rest of the application's life.
    static inline bool isSaltaImmagini = false;

    GestoreSync();

    /// One run, which ends with completato or errore.
    void importaCatalogo(const ProgressListenerPtr &listener);
    void setEliminaArticoliNonSincronizzati(bool elimina) { m_isEliminaArticoli = elimina; }

    /// A developer's machine can ask to be spared the pictures.
    static bool isMacchinaSenzaImmagini();

private:
    // The steps, in their order
    void autorizza();
    void autorizzazioneRiuscita() { avanti(); }
    void downloadPreferenze();
    void downloadCatalogo();
    void eliminaArticoliNonSincronizzati();
    void elaboraImmagini();
    void eliminaImmaginiAsincrono();
    void elaboraLogo();
    void downloadXMLClienti();
    void downloadXMLProvvigioni();
    void downloadXMLSconti();
    void downloadXMLStatistiche();
    void downloadXMLPagamenti();
    void downloadTabelle() { HelperSync::getTabelleGeneriche(passoFacoltativo()); }
    void downloadCondizioni()
    {
        HelperSync::getCondizioniVendita(passoFacoltativo().info([](const QString &) {}));
    }
    void downloadCategorie() { HelperSync::getCategorieGrafiche(passoFacoltativo()); }
    void downloadStatoOrdini() { HelperSync::getStatoOrdini(passoFacoltativo()); }
    void downloadXMLSpedizioni();
    void completa();

    static bool isClientiVoluti();
    void prelevaImmagini(const QStringList &nomi);
    void elaboraImmagine(const QString &nome, uint tentativo, const std::function<void()> &seguito);

    // The listeners of a step. They differ in what its failure means.
    /// The run ends.
    Esito passo();
    /// A line, and the run ends.
    Esito passoNecessario();
    /// A line, and the run goes on.
    Esito passoFacoltativo();

    /// Announces a step that is switched on; else the run goes on.
    bool inizia(bool isAbilitato, Chiave annuncio);
    void avanti();
    void esciConErrore(const Errore &errore);

    ProgressListenerPtr m_listener;
    MultiFunzione m_passi;
    std::shared_ptr<ImportazioneCatalogo> m_catalogo;
    QElapsedTimer m_durata;
    bool m_isEliminaArticoli = true;
    const bool m_isEliminaClienti;
};
