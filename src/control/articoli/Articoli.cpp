#include "control/articoli/Articoli.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/AnnuncioRicarica.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/articoli/GestoreCategorieDatabase.h"
#include "control/articoli/OrdineVeloce.h"
#include "control/ciclo/PonteGUI.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/ordini/Ordini.h"
#include "control/prezzi/GestoreProvvigioni.h"
#include "control/prezzi/GestoreSconti.h"
#include "objects/ResolverCatalogo.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/ordini/Ordine.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QTimer>

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
using D = Definizioni;
using P = PreferenzeStatiche;

struct StatoCatalogo
{
    QStringList selettori; ///< their captions for all
    QStringList selezione;
    QString categoriaUnaTantum;
    QString testo = u""_s;
    bool isSuperata = true; ///< the list is not that of the choice
    bool isDaCaricare = false;
    bool isSvuotata = false;
    bool isRicercaEsplicita = false;
    QDate giorno = QDate::currentDate(); ///< whose offers are kept

    ElencoArticoliPtr lista = ElencoArticoli::getVuoto();
    QString query; ///< of the list; the provider's last one may be that of some related articles
    int indice = 0;
    int caricati = 0;
    double posizione = 0;
    QHash<QString, double> posizioni; ///< by query

    /// What recent scans came to.
    struct Avviso
    {
        QString testo;
        QDeadlineTimer scadenza;
    };
    QList<Avviso> avvisi;
};
DellAccount<StatoCatalogo> s_catalogo;

/// What the catalogue's screen has installed.
struct
{
    std::function<double()> leggiPosizione;
    std::function<void(double)> scriviPosizione;
    ProgressListenerPtr listener;
} s_schermoCatalogo;

[[maybe_unused]] const int s_ascoltoSelezione = AnnuncioRicarica::ascolta(
    FaseRicarica::CategorieSelezionate, [](unsigned) { Articoli::inizializzaCategorieSelezionate(); });

void setLista(const ElencoArticoliPtr &lista, const QString &query = {})
{
    const bool isAvviso = lista->isEmpty() && !P::isCatalogoAsincrono && P::isSeparatoreListaVuota;
    s_catalogo.lista = isAvviso ? ElencoArticoli::getAvviso(u"Nessun articolo trovato"_s) : lista;
    s_catalogo.query = query;
    if (PonteGUI::isInstallato())
        PonteGUI::getInstance().articoliSostituiti();
}

void azzeraSelezione(bool ignoraPreselezioni)
{
    for (int livello = 1; livello <= GestoreCategorie::getNumeroCategorie(); ++livello) {
        const QString scelta =
            ignoraPreselezioni ? QString() : Preferenze::getPreferenzaString(D::CATEGORIA_PRESELEZIONATA + livello);
        Articoli::setCategoriaSenzaAggiornareArticoliZero(
            scelta.isEmpty() ? GestoreCategorie::getDescrizioneCategoria1(livello) : scelta, livello - 1);
    }
}

/// A search has left the categories: the selectors on the screen say so.
void esciDalleCategorie()
{
    const bool isGiaFuori = Articoli::getCategorieSelezionateInterno().join(QString()).isEmpty();
    azzeraSelezione(true);
    if (!isGiaFuori)
        tenta([] { GestoreCategorie::getCategorieDescriptors(); });
}

void ricordaRicerca(const QString &testo)
{
    const QString tutte = Preferenze::getPreferenzaString(D::RICERCA_ULTIME) + u';' + testo;
    const QStringList ricerche = tutte.split(u';', Qt::SkipEmptyParts);
    const qsizetype massimo = Preferenze::getPreferenzaUInt(D::RICERCA_ULTIME_NUMERO);
    Preferenze::setPreferenzaString(D::RICERCA_ULTIME, ricerche.last(std::min(massimo, ricerche.size())).join(u';'));
}

void salvaPosizione()
{
    if (!s_schermoCatalogo.leggiPosizione || !Preferenze::getPreferenzaBoolean(D::ARTICOLI_SALVA_POSIZIONE))
        return;
    const double posizione = s_schermoCatalogo.leggiPosizione();
    if (std::isnan(posizione))
        return;
    s_catalogo.posizione = posizione;
    if (posizione > 0 && !s_catalogo.query.isEmpty())
        s_catalogo.posizioni.insert(s_catalogo.query, posizione);
}

void ripristinaPosizione()
{
    if (!s_schermoCatalogo.scriviPosizione)
        return;
    if (!s_catalogo.posizioni.isEmpty() && Preferenze::getPreferenzaBoolean(D::ARTICOLI_SALVA_POSIZIONE))
        s_catalogo.posizione = s_catalogo.posizioni.value(s_catalogo.query);
    else if (std::isnan(s_catalogo.posizione))
        s_catalogo.posizione = 0;
    s_schermoCatalogo.scriviPosizione(s_catalogo.posizione);
}

void interrogaCatalogo(const QStringList &selezione)
{
    ElencoArticoliPtr lista = ElencoArticoli::getVuoto();
    QString query;
    s_catalogo.isSvuotata = false;
    if (!P::isListaCompletaVuota || !(s_catalogo.testo + selezione.join(QString())).isEmpty()) {
        try {
            lista = GestoreCategorie::getImageDescriptor(selezione, s_catalogo.testo);
            query = GestoreCategorie::getUltimaQuery();
        } catch (const std::exception &) {
            setLista(lista); // the old one would pass for the answer
            throw;
        }
    }
    s_catalogo.isSuperata = false;
    setLista(lista, query);
}

/// A popup would take the next scan for its answer. Scans come quicker than they are read: each message stays its time.
void avvisaScansione(const QString &cosa, const QString &messaggio)
{
    constexpr int SECONDI = 5;
    const QString testo = cosa + ": "_L1 + messaggio;
    s_catalogo.avvisi.removeIf(
        [&](const StatoCatalogo::Avviso &prima) { return prima.scadenza.hasExpired() || prima.testo == testo; });
    s_catalogo.avvisi.append({testo, QDeadlineTimer(SECONDI * 1000)});
    QStringList testi;
    for (const StatoCatalogo::Avviso &avviso : std::as_const(s_catalogo.avvisi))
        testi.append(avviso.testo);
    PonteGUI::getInstance().toast(testi.join(u'\n'), SECONDI);
}

void ordinaUnicoTrovato()
{
    const QString &testo = s_catalogo.testo;
    if (!P::isAggiungiDirettamenteCarrello || !Ordini::getOrdine() || testo.isEmpty())
        return;
    const std::shared_ptr<ImageDescriptor> tessera = s_catalogo.lista->at(0);
    if (!tessera || tessera->isSeparatore())
        return avvisaScansione(testo, M::m(MCatalogo::ELENCO_NESSUN_RISULTATO));
    if (s_catalogo.lista->size() > 1) {
        const bool isAltroBarcode =
            P::isBarcodeMultipli
            && ResolverGenerico::getInstance().eseguiQueryUpdate(
                u"SELECT COUNT(*) AS numero FROM varianti WHERE barcode <> '' AND barcode = ?"_s, {testo});
        if (isAltroBarcode || tessera->getBarcode() == testo) // several have it; a word was only searched
            avvisaScansione(testo, M::m(MCatalogo::ORDINE_VELOCE_FALLITO));
        return;
    }
    const OrdineVeloce::Esito esito = OrdineVeloce::ordinaScansione(tessera, testo);
    s_catalogo.isSuperata = true;
    const QString nome = tessera->getCodice() + u' ' + tessera->getDescrizione();
    for (const QString &messaggio : {esito.avviso, esito.rifiuto}) {
        if (!messaggio.isEmpty())
            avvisaScansione(nome, messaggio);
    }
    if (esito.rifiuto.isEmpty())
        AggiuntaOrdine::avvisaModificato(tessera);
}

std::shared_ptr<ImageDescriptor> vaiAllaTessera(int indice)
{
    s_catalogo.indice = std::clamp(indice, 0, std::max(s_catalogo.lista->size() - 1, 0));
    return s_catalogo.lista->at(s_catalogo.indice);
}
} // namespace

void Articoli::inizializza(bool ignoraPreselezioni)
{
    try {
        ResolverCatalogo::getInstance().apriSeChiuso();
    } catch (const std::exception &) {
        // The next query tells what is wrong.
    }
    setTestoSenzaAggiornareArticoli(u""_s);
    azzeraSelezione(ignoraPreselezioni);
    if (s_catalogo.isSuperata)
        setLista(ElencoArticoli::getVuoto());
    s_catalogo.indice = 0;
}

void Articoli::svuotaCache(bool tutto)
{
    s_catalogo.giorno = QDate::currentDate();
    s_catalogo.posizione = 0;
    s_catalogo.posizioni.clear();
    s_catalogo.isDaCaricare = true;
    s_catalogo.isSuperata = true;
    s_catalogo.isSvuotata = true;
    svuotaPrezziEffettivi();
    svuotaDatiArticolo();
    GestoreProvvigioni::svuotaCache();
    GestoreCategorie::svuotaCache(tutto);
    GestoreDescrizioni::svuotaCache(tutto);
    GestoreSconti::svuotaCache(tutto);
    // Last, for a screen that hears of it may ask again at once.
    setLista(ElencoArticoli::getVuoto());
}

void Articoli::dimenticaIeri()
{
    const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
    if (s_catalogo.giorno != QDate::currentDate() && (!ordine || ordine->getRigheTutte(false).isEmpty()))
        svuotaCache(false);
}

QString Articoli::getTesto()
{
    return s_catalogo.testo;
}

void Articoli::setTestoSenzaAggiornareArticoli(const QString &testo)
{
    if (testo == s_catalogo.testo)
        return;
    s_catalogo.testo = testo;
    s_catalogo.isSuperata = true;
    if (testo.isEmpty())
        return;
    if (P::isTestoEsciCarrello ? isMostraInOrdine() : P::isTestoEsciSempre)
        esciDalleCategorie();
    if (P::isRicercheConservate)
        tenta([&] { ricordaRicerca(testo); });
}

QString Articoli::getCategoria(int indice)
{
    return s_catalogo.selezione.value(indice, u""_s);
}

void Articoli::setCategoriaSenzaAggiornareArticoliZero(const QString &valore, int indice)
{
    if (indice < 0 || valore == getCategoria(indice))
        return;
    if (indice >= s_catalogo.selezione.size())
        s_catalogo.selezione.resize(indice + 1);
    s_catalogo.selezione[indice] = valore;
    s_catalogo.isSuperata = true;
}

void Articoli::setCategoriaGraficaUnaTantum(const QString &categoria)
{
    s_catalogo.categoriaUnaTantum = categoria;
    s_catalogo.isSuperata = true;
}

QStringList Articoli::getCategorieSelezionateInterno()
{
    QStringList selezione = s_catalogo.selezione;
    selezione.resize(GestoreCategorie::getNumeroCategorie());
    if (const QString unaTantum = std::exchange(s_catalogo.categoriaUnaTantum, {});
        !unaTantum.isEmpty() && !selezione.isEmpty())
        selezione.first() = unaTantum;
    for (int livello = 1; livello <= selezione.size(); ++livello) {
        if (QString &scelta = selezione[livello - 1]; scelta == GestoreCategorie::getDescrizioneCategoria1(livello))
            scelta.clear();
    }
    return selezione;
}

void Articoli::inizializzaCategorieSelezionate()
{
    QStringList selettori;
    for (int livello = 1; livello <= GestoreCategorie::getNumeroCategorie(); ++livello)
        selettori.append(GestoreCategorie::getDescrizioneCategoria1(livello));
    // A download or the choice of a server reloads the settings while the user stands before the catalogue.
    if (std::exchange(s_catalogo.selettori, selettori) != selettori)
        s_catalogo.selezione.clear();
    s_catalogo.isSuperata = true;
}

bool Articoli::isMostraInOrdine()
{
    return getCategoria(0) == M::m(MCatalogo::CATEGORIA_INORDINE);
}

void Articoli::setMostraInOrdine(bool mostra)
{
    if (!mostra && !isMostraInOrdine())
        return;
    setTestoSenzaAggiornareArticoli(u""_s);
    azzeraSelezione(true);
    if (mostra)
        setCategoriaSenzaAggiornareArticoliZero(M::m(MCatalogo::CATEGORIA_INORDINE), 0);
    s_catalogo.isSuperata = true;
    s_catalogo.isDaCaricare = true;
    caricaArticoli();
    s_catalogo.isDaCaricare = false;
}

void Articoli::setRicercaEsplicita(bool esplicita)
{
    s_catalogo.isRicercaEsplicita = esplicita;
}

void Articoli::setListaSuperata()
{
    s_catalogo.isSuperata = true;
}

void Articoli::caricaArticoli()
{
    // Taken first: after a failure it must not make some later load order an article.
    const bool isEsplicita = std::exchange(s_catalogo.isRicercaEsplicita, false);
    tenta(salvaPosizione);
    const QStringList selezione = getCategorieSelezionateInterno();
    s_catalogo.caricati = 0;
    if (s_catalogo.isSuperata)
        interrogaCatalogo(selezione);
    if (isEsplicita)
        ordinaUnicoTrovato();
    tenta(ripristinaPosizione);
}

void Articoli::caricaArticoliAsincrono(double gettone, const RispostaLista &risposta,
                                       const ProgressListenerPtr &listener)
{
    const auto carica = [=] {
        std::optional<Errore> guasto;
        try {
            caricaArticoli();
        } catch (const std::exception &errore) {
            guasto = Errore::da(errore);
            if (ResolverGenerico::getInstance().isInizializzato()) // closed meanwhile, it is no fault of ours
                GestoreEccezioni::gestisciEccezioneNascosta(errore);
        }
        if (risposta)
            tenta([&] { risposta(gettone, getArticoli()); });
        if (listener)
            tenta([&] { guasto ? listener->errore(*guasto) : listener->completato(); });
    };
    if (listener)
        listener->percentuale(0);
    // A scanner is quicker than the wait: the next code would take this one's place.
    if (s_catalogo.isRicercaEsplicita && P::isAggiungiDirettamenteCarrello)
        carica();
    else
        QTimer::singleShot(50, QCoreApplication::instance(), carica);
}

void Articoli::setListenerAsincrono(const ProgressListenerPtr &listener)
{
    s_schermoCatalogo.listener = listener;
}

ProgressListenerPtr Articoli::getListenerAsincrono()
{
    return s_schermoCatalogo.listener;
}

bool Articoli::getCaricaLista()
{
    if (!isMostraInOrdine())
        return s_catalogo.isDaCaricare;
    s_catalogo.isSuperata = true; // the order's lines may be others by now
    return true;
}

void Articoli::setCaricaLista(bool carica)
{
    s_catalogo.isDaCaricare = carica;
}

bool Articoli::isListaSvuotata()
{
    return s_catalogo.isSvuotata;
}

ElencoArticoliPtr Articoli::getArticoli()
{
    return s_catalogo.lista;
}

bool Articoli::isEmpty()
{
    return !P::isListaCompletaVuota && s_catalogo.lista->isEmpty();
}

int Articoli::getNumeroArticoliTotali()
{
    return GestoreCategorieDatabase().getNumeroArticoliVisibili();
}

Chiave Articoli::getMotivoListaVuota()
{
    const std::pair<bool, Chiave> motivi[] = {
        {P::isNascondiIndisponibili, MCatalogo::ARTICOLI_NIENTE_ARTICOLI_INDISPONIBILI},
        {Preferenze::getPreferenzaBoolean(D::ARTICOLI_FILTRA_FOTO), MCatalogo::ARTICOLI_NIENTE_ARTICOLI_FOTO},
        {P::isArticoliNascondiPrezzoZero, MCatalogo::ARTICOLI_NIENTE_ARTICOLI_ZERO},
    };
    for (const auto &[isFiltro, motivo] : motivi) {
        if (isFiltro && getNumeroArticoliTotali() > 0)
            return motivo;
    }
    return MCatalogo::ARTICOLI_VAI_A_SYNC;
}

void Articoli::ping(int indice)
{
    constexpr int ANTICIPO = 20;
    if (indice <= s_catalogo.caricati)
        return;
    s_catalogo.caricati = indice;
    s_catalogo.lista->at(indice + ANTICIPO);
}

void Articoli::addArticoliCaricati(const ImageDescriptor &tessera)
{
    ping(s_catalogo.lista->indexOf(tessera.getIdArticolo()));
}

int Articoli::getIndice()
{
    return s_catalogo.indice;
}

void Articoli::setIndice(int indice)
{
    s_catalogo.indice = indice;
}

bool Articoli::hasNext()
{
    return s_catalogo.indice < s_catalogo.lista->size() - 1;
}

bool Articoli::hasPrevious()
{
    return s_catalogo.indice > 0 && !s_catalogo.lista->isEmpty();
}

std::shared_ptr<ImageDescriptor> Articoli::getNext()
{
    return vaiAllaTessera(s_catalogo.indice + 1);
}

std::shared_ptr<ImageDescriptor> Articoli::getPrevious()
{
    return vaiAllaTessera(s_catalogo.indice - 1);
}

void Articoli::setFunzioniPosizione(const std::function<double()> &leggi, const std::function<void(double)> &scrivi)
{
    s_schermoCatalogo.leggiPosizione = leggi;
    s_schermoCatalogo.scriviPosizione = scrivi;
}

double Articoli::getUltimaPosizioneSalvata()
{
    return s_catalogo.posizione;
}

double Articoli::getUltimaPosizioneSalvataResetta()
{
    return std::exchange(s_catalogo.posizione, std::numeric_limits<double>::quiet_NaN());
}

void Articoli::setUltimaPosizioneSalvata(double posizione)
{
    s_catalogo.posizione = posizione;
}
