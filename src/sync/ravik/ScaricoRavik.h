#pragma once

#include "common/preferenze/Chiave.h"
#include "control/ciclo/FornitoreOggetti.h"
#include "sync/ravik/TabelleRavik.h"

class ArticoliRavik;
class CollegamentoRavik;

/// One download from the customer firm's folder. All data files are fetched before the first row is written, so a
/// transfer that fails changes nothing. Held by a shared pointer.
class ScaricoRavik : public std::enable_shared_from_this<ScaricoRavik>
{
public:
    // The settings that name the remote folders
    CHIAVE(PERCORSO_ARTICOLI);
    CHIAVE(PERCORSO_LISTINI);
    CHIAVE(PERCORSO_AGGIUNTIVI);
    CHIAVE(PERCORSO_CLIENTI);
    CHIAVE(PERCORSO_SOSPESI);
    CHIAVE(PERCORSO_OFFERTE);
    CHIAVE(PERCORSO_PROVVIGIONI);
    CHIAVE(PERCORSO_LOGO);

    /// What the user wants; the settings may allow less.
    struct Scelte
    {
        bool isArticoli = true; ///< prices come with their articles: both go when both are left out
        bool isListini = true;
        bool isClienti = true;
        bool isSospesi = true;
        bool isProvvigioni = true;
        bool isImmagini = true;
        bool isSovrascriviImmagini = false;
    };

    explicit ScaricoRavik(const Scelte &scelte);

    /// Ends with completato or errore.
    void avvia(const ProgressListenerPtr &listener);
    // What is left to the engine
    const ListaDi<DBObject> &getEliminati() const { return m_eliminati; }
    const QList<ImmagineScaricabile> &getImmagini() const { return m_immagini; }

private:
    using Azione = std::function<void(const ProgressListenerPtr &)>;
    struct Passo
    {
        Azione azione;
        uint inizio; ///< its part of the progress bar
        uint fine;
    };

    // The plan
    void pianificaPrelievi();
    void pianificaArticoli();
    void pianificaClienti();
    void pianificaTabelle();
    void pianificaImmagine(Chiave impostazione, const QString &guasto);
    /// A step with a session of its own around it.
    Azione inSessione(const Azione &azione);

    // The steps
    static void downloadPreferenze(const ProgressListenerPtr &listener);
    void downloadFile(const QString &cosa, Chiave cartella, const QString &nome, const QString &nomeRemoto,
                      const ProgressListenerPtr &listener);
    void downloadAggiuntivi(const ProgressListenerPtr &listener);
    void downloadProvvigioniHTTP(const ProgressListenerPtr &listener);
    /// After a file that the run can do without.
    void tralascia(const QString &riga, const ProgressListenerPtr &listener);

    void mostra(uint percentuale, ProgressListener &listener);

    Scelte m_scelte;
    const bool m_isHTTP;
    const bool m_isOfferte;
    const QStringList m_subagenti;
    QList<Passo> m_passi;
    uint m_percentuale = 0;
    std::shared_ptr<CollegamentoRavik> m_collegamento;

    QHash<QString, QStringList> m_file; ///< the lines of those that have arrived, by name
    // When the firm wrote its file
    qint64 m_dataArticoli = 0;
    qint64 m_dataSospesi = 0;
    QList<TabelleRavik::FileProvvigioni> m_provvigioni;
    std::shared_ptr<ArticoliRavik> m_articoli;
    ListaDi<DBObject> m_eliminati;
    QList<ImmagineScaricabile> m_immagini;
};
