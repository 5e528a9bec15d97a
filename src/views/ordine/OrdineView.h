#pragma once

#include "views/Lavoro.h"
#include "views/common/CatalogoView.h"
#include "views/ordine/ScelteOrdine.h"
#include "views/ordine/SchedaOrdine.h"
#include "views/popups/PopupRicercaClienti.h"

/// The open order: its header and totals, the ways to its articles and papers, and its saving. OrdinePage.qml shows it.
/// What its buttons do is in OrdineViewAzioni.cpp, saving and leaving in OrdineViewSalvataggio.cpp.
class OrdineView : public common::CatalogoView, public IRicercaClientiCaller
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QString titolo READ getTitolo CONSTANT)
    Q_PROPERTY(SchedaOrdine *scheda READ getScheda CONSTANT)
    Q_PROPERTY(QVariantList azioni MEMBER m_azioni NOTIFY azioniChanged) ///< nome, testo, icona, isAttiva
    Q_PROPERTY(bool isInAnteprima READ isInAnteprima NOTIFY azioniChanged) ///< the pages are being built

public:
    CHIAVE_COME(GO_ARTICOLI, "goArticoli");
    CHIAVE_COME(GO_CATEGORIE_GRAFICHE, "goCategorieGrafiche");
    CHIAVE_COME(GO_FUORI_MAGAZZINO, "goFuoriMagazzino");
    CHIAVE_COME(GO_ANTEPRIMA, "goAnteprima");
    CHIAVE_COME(GO_CLIENTE, "goCliente");
    CHIAVE_COME(GO_SEDI, "goSedi");
    CHIAVE_COME(GO_URL_VIEW, "goUrlView");

    OrdineView();

    void inizializza() override;
    void mostrata() override;
    void transizioneCompletata() override;
    void goBack() override;

    void setCliente(const std::shared_ptr<Soggetto> &cliente) override;
    void pushNuovoClienteView() override;

    QString getTitolo() const;
    SchedaOrdine *getScheda() { return &m_scheda; }
    bool isInAnteprima() const { return m_anteprima.isInCorso(); }

    Q_INVOKABLE void aggiungiArticoli();
    /// The catalogue, with only the articles of the order.
    Q_INVOKABLE void modificaArticoli();
    /// One of azioni, by its name.
    Q_INVOKABLE void agisci(const QString &nome);
    Q_INVOKABLE void salvaHandler();

Q_SIGNALS:
    void azioniChanged();

private:
    struct Tasto;
    /// What the order's check says; no text when it passes.
    struct Rifiuto
    {
        QString testo;
        bool isNumeroOccupato = false;
    };
    enum class Controllo {
        Completo,
        Anteprima,
        SoloNumero,
        Nessuno,
    };

    void annota();
    void apri();
    void vai(const QString &evento);
    /// A new order asks for its customer once.
    bool isClienteDaChiedere();
    void cercaCliente();
    void scegliSede();
    /// The settings that would ask for something that this form gives the user no way to enter.
    QStringList getObblighiImpossibili() const;
    Rifiuto controlla(Controllo controllo);
    /// Writes the form into the order. False, after saying so, when an amount can't be read.
    bool scriviScheda();
    /// The same, and shows what the check has against the order.
    bool isAmmesso(Controllo controllo);
    /// For an action that stores the order on its way: stored as completed it goes with the next sending, so then it
    /// must pass all that a save asks.
    bool isConservabile(Controllo altrimenti);
    void conserva();
    /// A step for the answer of a popup. It is dropped when the form has been left by then.
    std::function<void(bool si)> finoAllUscita(const std::function<void(bool si)> &passo);
    void chiediConferma(const QString &domanda, const std::function<void()> &seSi);
    /// The popup that has just opened has to be answered before a button works again.
    void attendiRisposta();
    bool isOccupata() const { return m_isLasciata || !m_scheda.getModulo() || m_domanda; }

    // The buttons
    static std::span<const Tasto> getTasti();
    bool isOfferto(QStringView tasto) const;
    void aggiornaAzioni();
    void anteprima();
    void firma();
    void foto();
    void fuoriMagazzino();
    void preventivo();
    void inviaPreventivo();
    void stampa();
    void trasforma();
    void tracking();
    void sostituisciSconti();

    // Saving
    void continuaSalvaHandler();
    /// A step for the answer to a question about the order's state. Should the order go out while the question is open,
    /// the answer is not for it any more, and the save begins again.
    std::function<void(bool si)> sulloStato(const std::function<void(bool si)> &passo);
    void salvaEChiudi(const QString &stato);
    /// Whoever says no to saving lets nothing go out that the form would have refused.
    void ritiraRifiutato();
    void popView();

    std::shared_ptr<Ordine> m_ordine;
    SchedaOrdine m_scheda;
    ScelteOrdine m_scelte;
    QVariantList m_azioni;
    QPointer<Popup> m_domanda;
    Lavoro m_anteprima;
    Lavoro m_preventivo;
    qint64 m_tsRighe = 0; ///< of the lines as they were found: the catalogue may have stored others since
    bool m_isMostrata = false;
    bool m_isLasciata = false;
    bool m_isConservata = false; ///< what was new in the order is stored, and has not been saved by its button
    bool m_isMostratoAvvisoRicarico = false;
    bool m_isTrasformabile = false;
    bool m_isTrasformato = false;
};
