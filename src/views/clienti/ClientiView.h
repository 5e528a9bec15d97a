#pragma once

#include "common/preferenze/Preferenze.h"
#include "control/account/Modalita.h"
#include "views/clienti/RigheClienti.h"
#include "views/common/CatalogoView.h"
#include "views/popups/SearchInput.h"

class SoggettoItemRenderer;
struct FiltroClienti;

/// The customers: searched, sorted, filtered, and opened by a tap. ClientiPage.qml shows them. What the user chose
/// lives in Clienti and outlasts the screen.
class ClientiView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QAbstractItemModel *clienti READ getClienti CONSTANT) ///< each row's "voce" is a SoggettoItemRenderer
    Q_PROPERTY(SearchInput *ricerca READ getRicerca CONSTANT)
    Q_PROPERTY(bool isVuota MEMBER m_isVuota NOTIFY scelteChanged) ///< no customers at all, whatever is searched
    Q_PROPERTY(bool isDaScaricare MEMBER m_isDaScaricare NOTIFY scelteChanged) ///< an Update would bring some
    Q_PROPERTY(bool isNuovoVisibile READ isNuovoVisibile CONSTANT)
    Q_PROPERTY(bool isNuovoPermesso READ isNuovoPermesso CONSTANT)

    // Order and filters
    Q_PROPERTY(QStringList ordinamenti READ getOrdinamenti CONSTANT)
    Q_PROPERTY(int ordinamento READ getOrdinamento WRITE setOrdinamento NOTIFY scelteChanged) ///< among those
    Q_PROPERTY(QString ordinaPer READ getOrdinaPer NOTIFY scelteChanged) ///< says which one holds
    Q_PROPERTY(bool cercaComeOrdinamento READ isCercaComeOrdinamento WRITE setCercaComeOrdinamento NOTIFY scelteChanged)
    Q_PROPERTY(bool soloSospesi READ isSoloSospesi WRITE setSoloSospesi NOTIFY scelteChanged)
    Q_PROPERTY(bool isFiltroGruppo READ isFiltroGruppo CONSTANT)
    Q_PROPERTY(bool isFiltroAgente READ isFiltroAgente CONSTANT)
    Q_PROPERTY(QString gruppo MEMBER m_gruppo NOTIFY scelteChanged) ///< the caption of the group filter
    Q_PROPERTY(QString agente MEMBER m_agente NOTIFY scelteChanged)

public:
    CHIAVE_COME(GO_CLIENTE, "goCliente");
    CHIAVE_COME(GO_SYNC, "goSync");

    ClientiView();
    ~ClientiView() override;

    void inizializza() override { apriElenco(); }
    /// What covered the list may have changed the customers.
    void mostrata() override;
    void goBack() override;

    QAbstractItemModel *getClienti() { return &m_clienti; }
    SearchInput *getRicerca() { return &m_ricerca; }

    /// Opens a customer, or a new one. The position is how far the list is scrolled; the list comes back to it.
    Q_INVOKABLE void apri(int riga, double posizione);
    Q_INVOKABLE void nuovo(double posizione);
    Q_INVOKABLE double getPosizione() const;
    Q_INVOKABLE void vaiAggiorna() { dispatchEvent(GO_SYNC); }

    static QStringList getOrdinamenti();
    static int getOrdinamento();
    void setOrdinamento(int indice);
    static QString getOrdinaPer();
    static bool isCercaComeOrdinamento()
    {
        return Preferenze::getPreferenzaBoolean(Definizioni::CLIENTI_CERCA_COME_ORDINAMENTO);
    }
    void setCercaComeOrdinamento(bool cerca);
    static bool isSoloSospesi();
    void setSoloSospesi(bool soloSospesi);
    static bool isFiltroGruppo() { return Preferenze::getPreferenzaBoolean(Definizioni::CLIENTI_IS_FILTRI); }
    static bool isFiltroAgente();
    Q_INVOKABLE void scegliGruppo();
    Q_INVOKABLE void scegliAgente();

    static bool isNuovoVisibile() { return Modalita::isOrdinePossibile(); }
    static bool isNuovoPermesso() { return Preferenze::getPreferenzaBoolean(Definizioni::CLIENTI_CREAZIONE_PERMESSA); }

Q_SIGNALS:
    void aperta();
    void scelteChanged();

private:
    void apriElenco();
    void cerca(const QString &testo);
    void carica(bool isAvanzaGiro = false);
    void scegliFiltro(const QList<FiltroClienti> &filtri, void (*imposta)(const QString &),
                      QString ClientiView::*didascalia);
    void apriCliente(const QString &id, double posizione);
    SoggettoItemRenderer *getRiga(const std::shared_ptr<Soggetto> &cliente);

    SearchInput m_ricerca;
    RigheClienti m_clienti;
    /// By customer: what a user unfolds stays with its customer, whatever the list does.
    QHash<QString, std::shared_ptr<SoggettoItemRenderer>> m_righe;
    bool m_isMostrata = false;
    bool m_isVuota = false;
    bool m_isDaScaricare = false;
    QString m_gruppo;
    QString m_agente;
};
