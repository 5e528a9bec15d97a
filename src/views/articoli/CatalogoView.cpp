#include "views/articoli/CatalogoView.h"

#include "common/Colors.h"
#include "common/dispositivo/Properties.h"
#include "common/dispositivo/Reader.h"
#include "common/dispositivo/Statistiche.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/articoli/GestoreIngressoCatalogo.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/ordini/Ordini.h"
#include "control/prezzi/GestoreRicarico.h"
#include "database/ResolverGenerico.h"
#include "objects/articoli/ImageDescriptor.h"
#include "themes/ZelvoTheme.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/articoli/GroupLongPress.h"
#include "views/articoli/PopupOrdineElenco.h"
#include "views/articoli/PopupQuantita.h"
#include "views/articoli/PopupRenderersOrdinamento.h"
#include "views/common/SeVive.h"
#include "views/common/TentaGui.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"
#include "views/prodotto/PopupTaglieColori.h"

#include <QGuiApplication>
#include <QPointer>

#include <cmath>

using namespace Qt::StringLiterals;

namespace views::articoli {

namespace {
using D = Definizioni;
using P = PreferenzeStatiche;

struct Suggerimento
{
    static constexpr int VOLTE = 5;
    static constexpr qint64 PAUSA = 40 * 3'600'000;
    bool isDovuto = false;
};
DellAccount<Suggerimento> s_suggerimento;
} // namespace

CatalogoView::CatalogoView(GeometriaTessere::Regola geometria)
    : m_ricerca({.cercaHandler = [this] { cerca(m_ricerca.isEsplicita()); },
                 .xHandler = [this] { annullaRicerca(); },
                 .barcodeHandler = [this] { leggiCodice(false); },
                 .qrHandler = [this] { leggiCodice(true); },
                 .barcodeEnabled = Preferenze::getPreferenzaBoolean(D::BARCODE_ABILITATO),
                 .xEnabled = true,
                 .isDaSovrascrivere = P::isArticoliFocusRicerca}),
      m_geometria(geometria)
{
    m_geometria.aggiorna();
    m_ordineSuperato.setSingleShot(true);
    connect(&m_ordineSuperato, &QTimer::timeout, this, &CatalogoView::aggiornaOrdine);
    connect(&m_giorno, &QTimer::timeout, this, [this] { tentaGui(this, &Articoli::dimenticaIeri); });
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, this, [this](Qt::ApplicationState stato) {
        if (stato == Qt::ApplicationActive)
            tentaGui(this, &Articoli::dimenticaIeri);
    });
    m_giorno.start(std::chrono::minutes(1));
    if (const PonteGUISchermi *ponte = PonteGUISchermi::getInstallato()) {
        connect(ponte, &PonteGUISchermi::articoliChanged, this, &CatalogoView::suAltraLista);
        connect(ponte, &PonteGUISchermi::pulsanteOrdineSuperato, this, [this] {
            if (isAttiva())
                m_ordineSuperato.start();
        });
    }
}

// Coming and going

void CatalogoView::inizializza()
{
    entra(P::isCatalogoAsincrono);
}

void CatalogoView::mostrata()
{
    if (!std::exchange(m_isNuova, false))
        torna();
    if (P::isArticoliFocusRicerca)
        m_ricerca.selectAll();
}

void CatalogoView::torna()
{
    const std::optional<QString> scritto = std::exchange(m_testoRimasto, std::nullopt);
    if (scritto)
        m_posizioneRitorno.reset();
    entra(false); // a page that is uncovered before it has gone is at rest already
    if (scritto) {
        m_ricerca.setText(*scritto);
        m_ricerca.lascia();
    }
}

void CatalogoView::transizioneCompletata()
{
    if (std::exchange(m_isDaCaricare, false))
        caricaCatalogo();
    else if (s_suggerimento.isDovuto)
        Q_EMIT suggerimentoDovuto();
}

bool CatalogoView::isAttiva() const
{
    return StackScreenNavigatorCatalogo::getInstance().getActiveView() == this;
}

void CatalogoView::entra(bool isDifferito)
{
    if (!ResolverGenerico::getInstance().isInizializzato())
        return PopupOk::apriPopupOk(M::m(MCatalogo::RIPRISTINO_ELIMINA_DATABASE_MESSAGGIO_OK));
    Articoli::dimenticaIeri();
    if (GestoreIngressoCatalogo::getOrdineIngresso(getListenerMessaggi()) && !s_suggerimento.isDovuto) {
        s_suggerimento.isDovuto = OperazioniPianificateCatalogo::isSuggerimento(
            D::SUGGERIMENTI_LONGPRESS, Suggerimento::VOLTE, Suggerimento::PAUSA);
    }
    m_geometria.aggiorna();
    m_categorie.leggi();
    m_ricerca.mostra(Articoli::getTesto());
    const auto leggi = [vista = QPointer(this)] {
        return vista && vista->m_articoli.getNumero() > 0 ? vista->m_posizione : std::nan("");
    };
    Articoli::setFunzioniPosizione(leggi, seVive(this, [this](double posizione) { setPosizione(posizione); }));
    Articoli::setListenerAsincrono(getListenerCaricamento());
    Q_EMIT aperta();
    aggiornaOrdine();

    m_isDaCaricare = isDifferito;
    if (m_isDaCaricare)
        setInCorso(true);
    else
        caricaCatalogo();
}

void CatalogoView::esci(bool isBottoneOrdine)
{
    if (!isAttiva())
        return;
    GestoreIngressoCatalogo::setEventoUscitaIndietro(COMPLETE);
    GestoreIngressoCatalogo::setEventoUscitaOrdine(GO_ORDINE);
    GestoreIngressoCatalogo::setEventoUscitaCategorie(GO_CATEGORIE);
    const QString evento = GestoreIngressoCatalogo::getEventoUscita(isBottoneOrdine);
    // Without categories their screen would lead straight back here.
    const bool isSenzaUscita = evento == GO_CATEGORIE && GestoreCategorie::getCategorie().isEmpty();
    esciCon(isSenzaUscita ? QString(COMPLETE) : evento);
    Articoli::inizializza();
}

void CatalogoView::lasciaPer(const QString &evento, const OrdineRapido::Tessera &tessera)
{
    Articoli::setUltimaPosizioneSalvata(m_posizione);
    if (tessera) {
        m_posizioneRitorno = m_posizione;
        data().set(NavigatorData::IMAGE_DESCRIPTOR, tessera);
    }
    if (m_ricerca.isDaCercare())
        m_testoRimasto = m_ricerca.getText();
    dispatchEvent(evento);
}

// The list

void CatalogoView::caricaCatalogo()
{
    if (Articoli::getCaricaLista())
        Articoli::setListaSuperata();
    Articoli::setCaricaLista(false);
    m_motivoVuoto.clear();
    caricaComunque([this] {
        Articoli::getUltimaPosizioneSalvataResetta(); // the load has scrolled there; the next list begins at its top
        if (const std::optional<double> posizione = std::exchange(m_posizioneRitorno, std::nullopt))
            setPosizione(*posizione);
        if (Articoli::isEmpty()) {
            const Chiave motivo = Articoli::getMotivoListaVuota();
            m_motivoVuoto = M::m(motivo);
            m_isDaScaricare = motivo == MCatalogo::ARTICOLI_VAI_A_SYNC;
        }
        Q_EMIT caricamentoChanged();
        if (P::isCatalogoAsincrono && s_suggerimento.isDovuto)
            Q_EMIT suggerimentoDovuto();
    });
}

void CatalogoView::caricaComunque(const Passo &seguito)
{
    carica([this, seguito] {
        if (!Articoli::isEmpty())
            return seguito();
        Articoli::inizializza(true);
        m_ricerca.mostra(Articoli::getTesto());
        m_categorie.leggi();
        carica(seguito);
    });
}

void CatalogoView::carica(const Passo &seguito)
{
    m_articoli.setElenco(Articoli::getArticoli()); // a list that is still good is not announced again
    if (!P::isCatalogoAsincrono) {
        Articoli::caricaArticoli();
        seguito();
        return;
    }
    const auto risposta = [vista = QPointer(this), seguito](double gettone, const ElencoArticoliPtr &) {
        if (vista && vista->isAttiva() && gettone == vista->m_ultimoCaricamento)
            seguito();
    };
    Articoli::caricaArticoliAsincrono(++m_ultimoCaricamento, risposta, getListenerCaricamento());
}

ProgressListenerPtr CatalogoView::getListenerCaricamento()
{
    const auto fine = [this] {
        setInCorso(false);
        if (isAttiva()) // a listener hears one outcome: the selectors need the next
            Articoli::setListenerAsincrono(getListenerCaricamento());
    };
    return Esito(this)
        .percentuale([this](uint) { setInCorso(true); })
        .completato(fine)
        .errore([fine](const Errore &errore) {
            fine();
            PopupOk::apriErrore(errore);
        });
}

void CatalogoView::setInCorso(bool isInCorso)
{
    m_isInCorso = isInCorso;
    Q_EMIT caricamentoChanged();
}

/// A covered or leaving screen keeps what it shows: it looks again when it comes back.
void CatalogoView::suAltraLista()
{
    if (!isAttiva())
        return;
    const double posizione = m_posizione;
    m_articoli.setElenco(Articoli::getArticoli());
    Q_EMIT caricamentoChanged();
    // A download or a save may empty the caches under the user's eyes.
    QTimer::singleShot(0, this, [this, posizione] {
        if (isAttiva() && !m_isInCorso && Articoli::isListaSvuotata()
            && ResolverGenerico::getInstance().isInizializzato()) {
            m_posizioneRitorno = posizione;
            tentaGui(this, [this] {
                m_categorie.leggi();
                caricaCatalogo();
            });
        }
    });
}

void CatalogoView::setPosizione(double posizione)
{
    m_posizione = posizione;
    Q_EMIT scorriA(posizione);
}

bool CatalogoView::isInAttesaScelta() const
{
    return P::isListaCompletaVuota && Articoli::getTesto().isEmpty() && !m_categorie.getScelte().contains(true);
}

// The search

void CatalogoView::cerca(bool isEsplicita)
{
    if (!isAttiva()) // the field loses the focus when the screen goes
        return;
    Articoli::setRicercaEsplicita(isEsplicita);
    // Mails and web pages have other blanks, which look the same.
    Articoli::setTestoSenzaAggiornareArticoli(QString(m_ricerca.getText()).replace(QChar::Nbsp, u' ').trimmed());
    // Ready for the next scan, which may begin before the list has come. While the user types, his next letter would
    // replace the word.
    if (isEsplicita && P::isArticoliFocusRicerca)
        m_ricerca.selectAll();
    carica([this] { setPosizione(0); });
}

void CatalogoView::concludi()
{
    if (!m_isInCorso || m_isDaCaricare)
        return;
    Articoli::caricaArticoli();
    setInCorso(false);
}

void CatalogoView::annullaRicerca()
{
    m_ricerca.mostra(u""_s);
    Articoli::inizializza(Preferenze::getPreferenzaBoolean(D::ARTICOLI_RESET_CATEGORIE));
    m_categorie.leggi();
    caricaComunque([] {});
}

void CatalogoView::leggiCodice(bool isQr)
{
    if (Preferenze::getPreferenzaBoolean(D::BARCODE_SVUOTA_PRIMA))
        m_ricerca.mostra(u""_s);
    const auto letto = [this](const QString &codice) {
        m_ricerca.mostra(codice);
        cerca(true);
    };
    const auto avvia = [=, this](const std::shared_ptr<Reader> &lettore) {
        lettore->setQr(isQr);
        lettore->setListener(Esito(this).dati<QString>(letto).inoltra(getListenerMessaggi()));
        lettore->start();
    };
    Reader::getInstance(Esito(this).dati<std::shared_ptr<Reader>>(avvia).inoltra(getListenerMessaggi()));
}

// A tile

void CatalogoView::apri(int riga)
{
    const OrdineRapido::Tessera tessera = m_articoli.at(riga);
    if (!isAttiva() || !tessera || tessera->isSeparatore())
        return;
    Articoli::setIndice(riga);
    lasciaPer(GO_PRODUCT, tessera);
}

void CatalogoView::ordina(int riga, OrdineRapido::Seguito (*pressione)(const OrdineRapido::Tessera &))
{
    const OrdineRapido::Tessera tessera = m_articoli.at(riga);
    if (isAttiva() && isOrdine() && tessera && !tessera->isSeparatore())
        prosegui(pressione(tessera), tessera);
}

void CatalogoView::piuLungo(int riga)
{
    const OrdineRapido::Tessera tessera = m_articoli.at(riga);
    if (!isAttiva() || !tessera)
        return;
    const auto dettaglio = [=, this] { prosegui(OrdineRapido::Seguito::OrdinaArticolo, tessera); };
    if (!Preferenze::getPreferenzaBoolean(D::ARTICOLI_TASTIERA_QUANTITA) || !tessera->isOrdinabileDirettamente())
        return dettaglio();
    const PopupQuantita *tastiera = PopupQuantita::apriPopupQuantita(*tessera);
    connect(tastiera, &PopupQuantita::altreOpzioni, this, dettaglio);
    connect(tastiera, &PopupQuantita::conferma, this, [=, this](const QString &totale) {
        tentaGui(this, [&] { prosegui(OrdineRapido::imposta(tessera, totale), tessera); });
    });
}

void CatalogoView::prosegui(OrdineRapido::Seguito seguito, const OrdineRapido::Tessera &tessera)
{
    switch (seguito) {
    case OrdineRapido::Seguito::Niente:
        break;
    case OrdineRapido::Seguito::Cambiato:
        aggiornaOrdine();
        break;
    case OrdineRapido::Seguito::TaglieColori:
        connect(PopupTaglieColori::apri(tessera), &PopupTaglieColori::change, this, &CatalogoView::aggiornaOrdine);
        break;
    case OrdineRapido::Seguito::OrdinaArticolo:
        lasciaPer(StackScreenNavigatorCatalogo::GO_ORDINA_ARTICOLO_VIEW, tessera);
        break;
    }
}

void CatalogoView::suggerisci(QObject *piu)
{
    if (isOrdine() && !GestorePopup::getInstance().isDaTastiera() && std::exchange(s_suggerimento.isDovuto, false))
        GestorePopup::apri<GroupLongPress>(piu);
}

// The order

/// Every tile in sight: one line may change the price of its group, or bring companions.
void CatalogoView::aggiornaOrdine()
{
    m_ordineSuperato.stop();
    tenta([this] {
        const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
        m_testoOrdine =
            ordine ? GestoreDescrizioni::getDescrizioneTornaOrdine(*ordine) : M::m(MCatalogo::ORDINI_CREA_NUOVO);
    });
    Q_EMIT ordineChanged();
    m_articoli.aggiorna();
}

void CatalogoView::vaiOrdine()
{
    if (!isAttiva())
        return;
    if (const QString impedimento = Ordini::isOrdinePossibile(); !impedimento.isEmpty()) {
        PopupOk::apriPopupOk(impedimento);
    } else if (isOrdine()) {
        esci(true);
    } else if (Ordini::nuovoOrdine(getListenerMessaggi())) {
        Statistiche::addStatistica(Statistiche::NUOVO_ORDINE, Statistiche::NUOVO_ORDINE_ARTICOLI_VIEW);
        lasciaPer(GO_ORDINE);
    }
}

void CatalogoView::aggiungiTutto()
{
    const auto ordinaTutti = [this](const QString &quantita) {
        auto popup = std::make_unique<PopupOrdineElenco>();
        connect(popup.get(), &PopupOrdineElenco::finito, this, [this] {
            aggiornaOrdine();
            Articoli::setListaSuperata();
            tentaGui(this, [this] { carica([] {}); });
        });
        popup->avvia(quantita);
        GestorePopup::getInstance().apri(std::move(popup));
    };
    const ProgressListenerPtr risposta = Esito(this).dati<QString>(ordinaTutti).inoltra(getListenerMessaggi());
    const QString domanda = M::m(MCatalogo::INTERA_LABEL);
    if (Preferenze::getPreferenzaBoolean(D::ORDINA_INTERA_CHIEDI_QUANTITA))
        return PopupInput::apriPopupNumero(domanda + u'\n' + M::m(MCatalogo::INTERA_QUANTITA), risposta, u"1"_s);
    PopupSiNo::apriSenzaInvio(domanda, [risposta](bool si) {
        if (si)
            risposta->setDati(u"1"_s);
    });
}

void CatalogoView::apriRenderers()
{
    const auto *popup = GestorePopup::apri<PopupRenderersOrdinamento>();
    connect(popup, &PopupRenderersOrdinamento::dimensioneTestoChanged, &m_geometria,
            &GeometriaTessere::setDimensioneTesto);
    connect(popup, &PopupRenderersOrdinamento::rendererModificato, this, [this] {
        m_geometria.aggiorna();
        m_articoli.aggiorna();
        setPosizione(0);
    });
    connect(popup, &PopupRenderersOrdinamento::ordinamentoChanged, this, [this] {
        Articoli::setListaSuperata();
        tentaGui(this, [this] { cerca(false); });
    });
}

ProgressListenerPtr CatalogoView::getListenerMessaggi()
{
    return Esito(this).popupOk(&PopupOk::apriSeDetto).errore(&PopupOk::apriErrore);
}

// What the settings decide

bool CatalogoView::isOrdine() const
{
    return Ordini::getOrdine() != nullptr;
}

bool CatalogoView::isBottoneOrdine() const
{
    return Modalita::isOrdinePossibile() && !(isOrdine() && Preferenze::getPreferenzaBoolean(D::NASCONDI_TORNA_ORDINE));
}

bool CatalogoView::isAggiungiTutto() const
{
    return isOrdine() && Preferenze::getPreferenzaBoolean(D::ORDINA_INTERA_CATEGORIA_2);
}

QColor CatalogoView::getColorePrezzo() const
{
    const std::shared_ptr<GestoreRicarico> ricarico = GestoreRicarico::getInstance();
    if (!ricarico)
        return ZelvoTheme::getInstance().getStrongTextColor();
    return ricarico->isRicaricato() ? Colors::GREEN : Colors::RED;
}

bool CatalogoView::isDraggingEnabled() const
{
    return Preferenze::getPreferenzaBoolean(D::ARTICOLI_NASCONDI_CATEGORIE, !Properties::getInstance()->isTablet());
}

double CatalogoView::getVelocitaMassima() const
{
    constexpr double LIBERA = 15; // more than a finger does
    const double limite = Preferenze::getPreferenzaNumber(D::ARTICOLI_LIMITE_VELOCITA_MASSIMA);
    return 1000 * (Preferenze::getPreferenzaBoolean(D::ARTICOLI_LIMITE_VELOCITA_SCORRIMENTO) ? limite : LIBERA);
}

} // namespace views::articoli

SCHERMATA(views::articoli::CatalogoView, "CatalogoPage");
