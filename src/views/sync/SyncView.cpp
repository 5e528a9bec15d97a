#include "views/sync/SyncView.h"

#include "common/HelperDate.h"
#include "common/HelperRuntime.h"
#include "common/processi/Esito.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/rete/HelperURL.h"
#include "control/account/Modalita.h"
#include "control/articoli/Articoli.h"
#include "control/immagini/GestoreImmaginiAsincrone.h"
#include "control/immagini/SpazioImmagini.h"
#include "sync/FornitoreOggettiIncrementale.h"
#include "sync/HelperSync.h"
#include "sync/Testi.h"
#include "views/Schermate.h"
#include "views/popups/PopupOk.h"

#include <QPointer>

using namespace Qt::StringLiterals;
using D = Definizioni;

SCHERMATA(SyncView, "SyncPage");

/// Hears the preparation and every run. A failure is shown also when the screen is long gone.
class SyncView::Ascolto : public ProgressListenerVuoto
{
public:
    explicit Ascolto(SyncView *vista) : m_vista(vista) { }

    void completato() override
    {
        if (m_vista)
            m_vista->completato();
    }
    void errore(const Errore &errore) override
    {
        // Who is online needs the reason: it may lie in a file that the company has published.
        PopupOk::apriPopupOk(M::m(MCatalogo::SYNC_ERRORE)
                             + (HelperURL::isDellaRete(errore) ? QString() : "\n\n"_L1 + errore.messaggio()));
        info(errore.messaggio());
        if (m_vista)
            m_vista->setStato(Stato::Pronta);
    }
    void percentuale(uint percentuale) override
    {
        if (!m_vista)
            return;
        m_vista->m_percentualeCorrente = int(percentuale);
        m_vista->mostraAvanzamento();
    }
    void info(const QString &riga) override
    {
        if (m_vista)
            m_vista->info(riga);
    }

private:
    QPointer<SyncView> m_vista;
};

SyncView::SyncView()
{
    m_ridisegno.setSingleShot(true);
    m_ridisegno.setInterval(100);
    m_ridisegno.callOnTimeout(this, &SyncView::avanzata);
}

SyncView::~SyncView()
{
    scollega();
}

void SyncView::inizializza()
{
    m_debug = Preferenze::getPreferenzaString(D::DEBUG_ARTICOLO);
    m_isDebug = !m_debug.isEmpty();
    m_parti = HelperSync::getOpzioniCheck();
    m_partiScelte.fill(true, m_parti.size());
    collega();
}

void SyncView::transizioneCompletata()
{
    if (!std::exchange(m_isEntrata, true) && Preferenze::getPreferenzaBoolean(D::SYNC_AUTOMATICA_VIEW))
        sincronizza();
}

void SyncView::goBack()
{
    scollega();
    CatalogoView::goBack();
}

void SyncView::apriStorico()
{
    // Documents that come before the catalogue never find their articles.
    if (Articoli::getNumeroArticoliTotali() == 0)
        return PopupOk::apriPopupOk(M::m(MCatalogo::SYNC_NESSUN_MESSAGGIO));
    scollega();
    dispatchEvent(GO_STORICO);
}

void SyncView::collega()
{
    if (std::exchange(s_collegata, this) == this)
        return;
    m_isAnelloImmagini = HelperSync::isImmaginiWorker();
    if (m_isAnelloImmagini) {
        HelperSync::setListenerImmagini(
            Esito(this).percentuale([this](uint valore) { setPercentualeImmagini(int(valore)); }));
        HelperSync::avviaListenerImmagini();
    }
    setStato(Stato::Attesa);
    if (HelperSync::inizializza(std::make_shared<Ascolto>(this)))
        setStato(Stato::Pronta);
}

void SyncView::scollega()
{
    if (s_collegata != this)
        return;
    s_collegata = nullptr;
    HelperSync::disconnect();
}

QString SyncView::getUltimaSync() const
{
    const auto ultima = qint64(Preferenze::getPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA));
    return ultima == 0 ? M::m(MCatalogo::SYNC_MAI)
                       : M::m(MCatalogo::SYNC_ULTIMA_SYNC) + u' ' + HelperDate::getDMYHM(ultima);
}

bool SyncView::isMessaggiVisibili() const
{
    return !Modalita::isModalitaPubblico() || HelperSync::isAppleTest()
           || Preferenze::getPreferenzaBoolean(D::SYNC_MOSTRA_SEMPRE_DETTAGLI);
}

void SyncView::scegliParte(int indice, bool isScelta)
{
    if (indice < 0 || indice >= m_partiScelte.size())
        return;
    m_partiScelte[indice] = isScelta;
    Q_EMIT opzioniChanged();
}

void SyncView::sincronizza()
{
    if (m_stato == Stato::InCorso)
        return;
    // A run that is under way keeps its options.
    if (!HelperSync::isSync()) {
        m_percentualeCorrente = 0;
        m_ultimaPercentualeImmagini = 0;
        HelperSync::setValoriCheck(m_partiScelte);
        HelperSync::sovrascriviImmagini = m_isSovrascrivi;
        HelperSync::setVerbose(m_isVerbose);
        if (!m_debug.isEmpty()) {
            Preferenze::setPreferenzaString(D::DEBUG_ARTICOLO, m_debug);
            FornitoreOggettiIncrementale::setDebug(m_debug);
        }
    }
    m_isSpazioDetto = false;
    setStato(Stato::InCorso);
    HelperSync::sincronizza();
}

void SyncView::completato()
{
    constexpr int IMMAGINI_QUASI_FINITE = 70;
    if (m_stato == Stato::InCorso && !m_isImmaginiFinite && m_ultimaPercentualeImmagini > 0
        && m_ultimaPercentualeImmagini < IMMAGINI_QUASI_FINITE)
        PopupOk::apriPopupOk(M::m(MCatalogo::SYNC_ATTENDI_IMMAGINI));
    avvisaSeMancaSpazio();
    setStato(Stato::Pronta);
}

/// Once for all pictures of an Update.
void SyncView::avvisaSeMancaSpazio()
{
    if (!SpazioImmagini::prendiMancanza() || std::exchange(m_isSpazioDetto, true))
        return;
    info(M::m(MCatalogo::SYNC_IMMAGINI_SENZA_SPAZIO));
    PopupOk::apriPopupOk(M::m(MCatalogo::SYNC_IMMAGINI_SENZA_SPAZIO));
}

void SyncView::setStato(Stato stato)
{
    m_stato = stato;
    Q_EMIT statoChanged();
    Q_EMIT avanzata();
}

void SyncView::info(const QString &riga)
{
    constexpr int LIMITE = 25;
    HelperRuntime::infoMultipla(m_messaggi, riga, LIMITE, &m_tipi);
    mostraAvanzamento();
}

/// The worker says 100 whenever it has nothing to do. Its ring runs ahead neither of the download nor of the pictures.
void SyncView::setPercentualeImmagini(int percentuale)
{
    m_isImmaginiFinite = percentuale == 100;
    const QString conteggio = GestoreImmaginiAsincrone::getInstance().getUltimoStatoDownload();
    const int prese = conteggio.section(u'/', 0, 0).toInt();
    const int totale = conteggio.section(u'/', 1).toInt();
    if (totale > 0)
        percentuale = std::min(percentuale, 100 * prese / totale);
    const bool isLimitata = m_percentualeCorrente > 0 || percentuale == 100;
    m_ultimaPercentualeImmagini = isLimitata ? std::min(percentuale, m_percentualeCorrente) : percentuale;
    const QString stato = m_isImmaginiFinite && prese < totale
                              ? Testi::conNumero(MCatalogo::SYNC_IMMAGINI_RICONTROLLO, totale - prese)
                              : M::m(MCatalogo::SYNC_IMMAGINI_BACKGROUND).replace("[num]"_L1, conteggio);
    if (totale > 0 && std::exchange(m_ultimoStatoDownloadMostrato, stato) != stato)
        info("<immagini>"_L1 + stato);
    avvisaSeMancaSpazio();
    mostraAvanzamento();
}

void SyncView::mostraAvanzamento()
{
    if (!m_ridisegno.isActive())
        m_ridisegno.start();
}
