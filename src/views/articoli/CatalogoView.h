#pragma once

#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/ProgressListener.h"
#include "views/articoli/OrdineRapido.h"
#include "views/articoli/SelettoriCategorie.h"
#include "views/articoli/renderers/MisureTessera.h"
#include "views/articoli/renderers/RigheArticoli.h"
#include "views/common/CatalogoView.h"
#include "views/popups/SearchInput.h"

#include <QColor>
#include <QTimer>

namespace views::articoli {

/// The catalogue: articles searched, filtered by category and put into the open order. CatalogoPage.qml shows it.
class CatalogoView : public common::CatalogoView
{
    Q_OBJECT
    QML_NAMED_ELEMENT(CatalogoView)
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(SearchInput *ricerca READ getRicerca CONSTANT)
    Q_PROPERTY(SelettoriCategorie *categorie READ getCategorie CONSTANT)
    Q_PROPERTY(RigheArticoli *articoli READ getArticoli CONSTANT)
    Q_PROPERTY(GeometriaTessere *geometria READ getGeometria CONSTANT)
    Q_PROPERTY(bool isRenderers READ isRenderers CONSTANT)
    Q_PROPERTY(bool isInCorso MEMBER m_isInCorso NOTIFY caricamentoChanged)
    /// Why the catalogue has no articles at all; "" when it has some.
    Q_PROPERTY(QString motivoVuoto MEMBER m_motivoVuoto NOTIFY caricamentoChanged)
    Q_PROPERTY(bool isDaScaricare MEMBER m_isDaScaricare NOTIFY caricamentoChanged) ///< an Update would bring some
    /// The list stays empty until something is chosen.
    Q_PROPERTY(bool isInAttesaScelta READ isInAttesaScelta NOTIFY caricamentoChanged)
    Q_PROPERTY(QString testoOrdine MEMBER m_testoOrdine NOTIFY ordineChanged)
    Q_PROPERTY(bool isOrdine READ isOrdine NOTIFY ordineChanged)
    Q_PROPERTY(bool isBottoneOrdine READ isBottoneOrdine NOTIFY ordineChanged)
    Q_PROPERTY(bool isAggiungiTutto READ isAggiungiTutto NOTIFY ordineChanged)
    Q_PROPERTY(QColor colorePrezzo READ getColorePrezzo NOTIFY aperta)
    Q_PROPERTY(bool isSoloImmagine READ isSoloImmagine NOTIFY aperta)
    Q_PROPERTY(bool isPallinoBasso READ isPallinoBasso NOTIFY aperta)
    /// Whether the categories slide away while the grid is dragged, once it has moved so far.
    Q_PROPERTY(bool isDraggingEnabled READ isDraggingEnabled CONSTANT)
    Q_PROPERTY(double sogliaTrascinamento READ getSogliaTrascinamento CONSTANT)
    Q_PROPERTY(double velocitaMassima READ getVelocitaMassima CONSTANT) ///< of a flick, in points a second
    /// How far the grid is scrolled, in tiles. The page keeps it up to date.
    Q_PROPERTY(double posizione MEMBER m_posizione)

public:
    CHIAVE_COME(GO_ORDINE, "goOrdine");
    CHIAVE_COME(GO_PRODUCT, "goProduct");
    CHIAVE_COME(GO_CATEGORIE, "goCategorie");
    CHIAVE_COME(GO_SYNC, "goSync");

    explicit CatalogoView(GeometriaTessere::Regola geometria = &MisureTessera::calcola);

    void inizializza() override;
    void mostrata() override;
    void transizioneCompletata() override;
    void goBack() override { esci(false); }

    SearchInput *getRicerca() { return &m_ricerca; }
    SelettoriCategorie *getCategorie() { return &m_categorie; }
    RigheArticoli *getArticoli() { return &m_articoli; }
    GeometriaTessere *getGeometria() { return &m_geometria; }
    virtual bool isRenderers() const { return true; }
    bool isInAttesaScelta() const;
    bool isOrdine() const;
    bool isBottoneOrdine() const;
    bool isAggiungiTutto() const;
    QColor getColorePrezzo() const;
    bool isSoloImmagine() const { return PreferenzeStatiche::isHitTestSoloImmagine; }
    bool isPallinoBasso() const { return PreferenzeStatiche::isPallinoBassoDestra; }
    bool isDraggingEnabled() const;
    double getSogliaTrascinamento() const { return PreferenzeStatiche::dragThresold; }
    double getVelocitaMassima() const;

    // A tile
    Q_INVOKABLE void apri(int riga);
    Q_INVOKABLE void piu(int riga) { ordina(riga, &OrdineRapido::piu); }
    Q_INVOKABLE void meno(int riga) { ordina(riga, &OrdineRapido::meno); }
    Q_INVOKABLE void piuLungo(int riga);
    /// The answer to suggerimentoDovuto: the plus button of the first tile.
    Q_INVOKABLE void suggerisci(QObject *piu);
    /// The keyboard comes to the tiles: they are those of the last search, also when it has still to begin.
    Q_INVOKABLE void concludi();

    // The buttons
    Q_INVOKABLE void vaiOrdine();
    Q_INVOKABLE void vaiAggiorna() { lasciaPer(GO_SYNC); }
    Q_INVOKABLE void aggiungiTutto();
    Q_INVOKABLE void apriRenderers();

Q_SIGNALS:
    void aperta();
    void caricamentoChanged();
    void ordineChanged();
    void scorriA(double posizione);
    void suggerimentoDovuto();

private:
    using Passo = std::function<void()>;

    bool isAttiva() const;
    /// With a load that waits until the page has come to rest.
    void entra(bool isDifferito);
    void torna();
    void esci(bool isBottoneOrdine);
    void lasciaPer(const QString &evento, const OrdineRapido::Tessera &tessera = {});

    void caricaCatalogo();
    void carica(const Passo &seguito);
    /// A choice that finds nothing gives way to the whole catalogue.
    void caricaComunque(const Passo &seguito);
    ProgressListenerPtr getListenerCaricamento();
    void setInCorso(bool isInCorso);
    void suAltraLista();
    void setPosizione(double posizione);

    void cerca(bool isEsplicita);
    void annullaRicerca();
    void leggiCodice(bool isQr);

    void ordina(int riga, OrdineRapido::Seguito (*pressione)(const OrdineRapido::Tessera &));
    void prosegui(OrdineRapido::Seguito seguito, const OrdineRapido::Tessera &tessera);
    void aggiornaOrdine();
    ProgressListenerPtr getListenerMessaggi();

    SearchInput m_ricerca;
    SelettoriCategorie m_categorie;
    RigheArticoli m_articoli;
    GeometriaTessere m_geometria;
    QTimer m_ordineSuperato; ///< many changes in a row are shown once
    QTimer m_giorno; ///< looks for a new one; a timer that was set for midnight would sleep with the device
    QString m_testoOrdine;
    QString m_motivoVuoto;
    bool m_isDaScaricare = false;
    double m_posizione = 0;
    std::optional<double> m_posizioneRitorno; ///< where the same choice is taken up, also when its list is read anew
    std::optional<QString> m_testoRimasto; ///< typed, but not yet searched when the user left for another screen
    double m_ultimoCaricamento = 0; ///< only the answer to the last load counts
    bool m_isNuova = true;
    bool m_isInCorso = false;
    bool m_isDaCaricare = false; ///< once the page has come to rest
};

} // namespace views::articoli
