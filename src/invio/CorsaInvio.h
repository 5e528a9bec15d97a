#pragma once

#include "common/processi/ProcessoTimer.h"
#include "common/processi/ProgressListener.h"
#include "common/testi/MCatalogo.h"
#include "database/DBObject.h"

class Esito;
class FornitoreInvio;
class OrdineInInvio;

/// One run of any coordinator: its items one by one, then the older orders that the server's store lacks. It keeps
/// itself alive until its listener has heard the one outcome.
///
/// Runs take turns, so that one item is on its way in the whole application: an item is read again when its turn has
/// come, and is passed over when it no longer waits. Nothing goes twice, no run ends before what it was asked for has
/// arrived, and no sending overwrites the files of another.
class CorsaInvio : public ProcessoTimer
{
public:
    /// What the coordinators differ in.
    struct Regole
    {
        std::shared_ptr<FornitoreInvio> fornitore = {}; ///< none: the account's, once one is needed
        bool isVerbose = false;
        bool isPercentuale = false;
        bool isDomande = false; ///< the sender's popups and questions reach the listener
        bool isSchermoAcceso = true;
        bool isPulisciDopoErrore = true;
        bool isConservazione = true;
        int pausa = 20; ///< before each item, for the screen to draw
        Chiave testoOrdine = MCatalogo::GESTOREINVIO2_ORDINE;
        Chiave testoInviato = MCatalogo::GESTOREINVIO2_INVIATO_CORRETTAMENTE;
        std::optional<Chiave> testoFine = MCatalogo::GESTOREINVIO2_OPERAZIONE_COMPLETATA;
    };

    static void avvia(const ListaDi<DBObject> &oggetti, const Regole &regole, const ProgressListenerPtr &listener);
    /// One item and nothing around it.
    static void avviaSolo(const DBObjectPtr &oggetto, Regole regole, const ProgressListenerPtr &listener);

    ~CorsaInvio() override;
    void run() override;

private:
    struct Tenute;

    CorsaInvio(const ListaDi<DBObject> &oggetti, const Regole &regole, const ProgressListenerPtr &listener);

    void passo();
    void inviaOrdine(const QString &id);
    void chiudiLista();
    void conserva(const QString &id);
    void spedisci(const ProgressListenerPtr &esito, bool isSoloConservazione);
    void prossimo();
    void termina(const std::optional<Errore> &errore = {});

    void annunciaFermata();
    void cediTurno();
    FornitoreInvio &getFornitore();
    Esito getEsito();
    void eliminaTemporanei() const;

    Regole m_regole;
    const ProgressListenerPtr m_listener;
    ListaDi<DBObject> m_oggetti; ///< still to go
    DBObjectPtr m_inCorso; ///< under way, as it was when the run began
    std::optional<QStringList> m_daConservare; ///< ids; none until the items are through
    qsizetype m_totale; ///< of the list under way
    bool m_isServerChiesto = false; ///< once, before the first visit
    std::unique_ptr<OrdineInInvio> m_inViaggio;
    std::unique_ptr<Tenute> m_tenute;

    static inline const CorsaInvio *s_diTurno = nullptr;
};
