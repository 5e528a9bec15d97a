#pragma once

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "objects/ordini/StatoDescriptor.h"
#include "views/Lavoro.h"
#include "views/common/CatalogoView.h"
#include "views/ordini/OrdineItemRenderer.h"
#include "views/ordini/RigheOrdini.h"
#include "views/popups/PopupRicercaClienti.h"

/// The orders and other documents: filtered, summed, opened by a tap, and started anew. OrdiniPage.qml shows them. The
/// filters live in Ordini until the user goes back.
class OrdiniView : public common::CatalogoView, public IRicercaClientiCaller
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QAbstractItemModel *ordini READ getOrdini CONSTANT)
    Q_PROPERTY(QString totale MEMBER m_totale NOTIFY cambiata)
    Q_PROPERTY(bool isVuota MEMBER m_isVuota NOTIFY cambiata) ///< no orders at all, whatever the filters
    Q_PROPERTY(Lavoro *lavoro READ getLavoro CONSTANT) ///< the summary on its way
    Q_PROPERTY(QString idInCondivisione READ getIdInCondivisione NOTIFY cambiata)

    // What the settings and the mode offer
    Q_PROPERTY(int altezzaItemRenderer READ getAltezzaItemRenderer NOTIFY aperta)
    Q_PROPERTY(bool isDocumenti READ isDocumenti NOTIFY aperta)
    Q_PROPERTY(bool isAziende READ isAziende NOTIFY aperta)
    Q_PROPERTY(bool isRiepilogo READ isRiepilogo NOTIFY aperta)
    Q_PROPERTY(bool isRapporti READ isRapporti NOTIFY aperta)
    Q_PROPERTY(bool isFiltroCliente READ isFiltroCliente NOTIFY aperta) ///< a customer has no orders but his own
    Q_PROPERTY(bool isNuovoVisibile READ isNuovoVisibile NOTIFY aperta)
    Q_PROPERTY(bool isCondivisibile READ isCondivisibile NOTIFY aperta)

    // The filters as they read; "" while one is not set
    Q_PROPERTY(QVariantList stati READ getStati NOTIFY aperta) ///< each with "testo" and "icona"
    Q_PROPERTY(QString stato READ getStato NOTIFY cambiata)
    Q_PROPERTY(QString iconaStato READ getIconaStato NOTIFY cambiata)
    Q_PROPERTY(QString tipo READ getTipo NOTIFY cambiata)
    Q_PROPERTY(QString azienda MEMBER m_azienda NOTIFY cambiata)
    Q_PROPERTY(QString cliente READ getCliente NOTIFY cambiata)
    Q_PROPERTY(QString dataInizio READ getDataInizio NOTIFY cambiata)
    Q_PROPERTY(QString dataFine READ getDataFine NOTIFY cambiata)

public:
    CHIAVE_COME(GO_AZIENDA, "goAzienda");
    CHIAVE_COME(GO_ORDINE, "goOrdine");
    CHIAVE_COME(GO_RAPPORTI, "goRapporti");
    CHIAVE_COME(GO_URL, "goUrl");

    /// The list in view opens the form of the current order.
    static void pushViewOrdine();

    OrdiniView();

    void inizializza() override { apriElenco(); }
    void mostrata() override;
    void goBack() override;

    QAbstractItemModel *getOrdini() { return &m_ordini; }
    Lavoro *getLavoro() { return &m_lavoro; }
    QString getIdInCondivisione() const { return m_riga.getIdInCondivisione(); }
    static int getAltezzaItemRenderer();
    static bool isDocumenti() { return PreferenzeStatiche::tipiDocumentoAbilita; }
    static bool isAziende() { return PreferenzeStatiche::isMultiazienda; }
    static bool isRiepilogo() { return Preferenze::getPreferenzaBoolean(Definizioni::ORDINI_RIEPILOGO_ABILITATO); }
    static bool isRapporti() { return PreferenzeStatiche::isRapporti; }
    static bool isFiltroCliente() { return !Modalita::isModalitaCliente(); }
    static bool isNuovoVisibile() { return Modalita::isOrdinePossibile(); }
    static bool isCondivisibile() { return OrdineItemRenderer::isCondivisibile(); }

    /// The position is how far the list is scrolled; the list comes back to it.
    Q_INVOKABLE void apri(int riga, double posizione);
    Q_INVOKABLE double getPosizione() const { return m_posizione; }
    Q_INVOKABLE void apriMenu(int riga, QObject *origine) { m_riga.apriMenu(m_ordini.getId(riga), origine); }
    Q_INVOKABLE void condividi(int riga) { m_riga.condividi(m_ordini.getId(riga)); }
    Q_INVOKABLE void nuovo();
    Q_INVOKABLE void calcolaTotale() { carica(true); }
    Q_INVOKABLE void apriRapporti();
    Q_INVOKABLE void inviaRiepilogo();

    QVariantList getStati() const;
    QString getStato() const { return m_stato.getDescrizione(); }
    QString getIconaStato() const;
    Q_INVOKABLE void setStato(int indice);
    static QString getTipo();
    Q_INVOKABLE void scegliTipo(QObject *origine);
    Q_INVOKABLE void scegliAzienda();
    QString getCliente() const;
    Q_INVOKABLE void scegliCliente();
    void setCliente(const std::shared_ptr<Soggetto> &cliente) override;
    Q_INVOKABLE void annullaCliente() { setCliente({}); }
    QString getDataInizio() const;
    QString getDataFine() const;
    Q_INVOKABLE void scegliDataInizio(QObject *origine) { scegliData(origine, &OrdiniView::m_dataInizioSelezionata); }
    Q_INVOKABLE void scegliDataFine(QObject *origine) { scegliData(origine, &OrdiniView::m_dataFineSelezionata); }
    Q_INVOKABLE void annullaDate();

Q_SIGNALS:
    void aperta();
    void cambiata();

private:
    bool isInVista() const;
    void apriElenco();
    void carica(bool isTotaleChiesto = false);
    void rimuovi(const QString &id);
    void scegliData(QObject *origine, qint64 OrdiniView::*giorno);
    void applicaDate();
    void setAzienda(const QString &azienda);
    void creaOrdine(const QString &tipoDocumento);

    RigheOrdini m_ordini;
    OrdineItemRenderer m_riga;
    CalloutGenerico m_tipi;
    Lavoro m_lavoro;
    QList<StatoDescriptor> m_stati;
    StatoDescriptor m_stato;
    std::shared_ptr<Soggetto> m_clienteSelezionato;
    qint64 m_dataInizioSelezionata = 0;
    qint64 m_dataFineSelezionata = 0;
    QString m_azienda;
    QString m_totale;
    double m_posizione = 0;
    bool m_isMostrata = false;
    bool m_isVuota = false;
};
