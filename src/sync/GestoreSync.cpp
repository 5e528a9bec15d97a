#include "sync/GestoreSync.h"

#include "common/HelperRuntime.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/GestoreServer.h"
#include "control/account/Modalita.h"
#include "control/articoli/Articoli.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "control/scarico/Sequenza.h"
#include "sync/ImportazioneCatalogo.h"
#include "sync/ImportazioneClienti.h"
#include "sync/Testi.h"

#include <QFileInfo>
#include <QUrl>

using namespace Qt::StringLiterals;
using D = Definizioni;
using S = PreferenzeStatiche;
using T = MCatalogo;

namespace {
std::shared_ptr<FornitoreLogin> getFornitoreLogin()
{
    OperazioniPianificateCatalogo *ciclo = OperazioniPianificateCatalogo::getInstance();
    return ciclo ? ciclo->getFornitoreLogin() : nullptr;
}
} // namespace

GestoreSync::GestoreSync() : m_isEliminaClienti(Preferenze::getPreferenzaBoolean(D::SYNC_ELIMINA_CLIENTI))
{
    isSaltaImmagini |= isMacchinaSenzaImmagini();
}

bool GestoreSync::isMacchinaSenzaImmagini()
{
    return HelperRuntime::isDebugBuild() && QFileInfo::exists(u"c:/noimmagini"_s);
}

void GestoreSync::importaCatalogo(const ProgressListenerPtr &listener)
{
    if (Preferenze::getPreferenzaBoolean(D::LOGIN_NECESSARIO) && S::urlBase.isEmpty()) {
        if (const auto login = getFornitoreLogin(); login && !login->isLoginMemorizzato())
            return listener->errore(EccezioneUtente(M::m(T::LOGIN_NECESSARIO)));
    }
    m_listener = listener;
    m_durata.start();
    Articoli::svuotaCache(true);
    S::isDownloadImmagini = HelperSync::isDownloadImmagini();

    const bool isImmaginiInTurno = !HelperSync::isImmaginiWorker() && S::isDownloadImmagini;
    const struct
    {
        void (GestoreSync::*funzione)();
        uint peso;
        bool isVoluto = true;
    } passi[] = {
        {&GestoreSync::autorizza, 2},
        {&GestoreSync::autorizzazioneRiuscita, 2},
        {&GestoreSync::downloadPreferenze, 3},
        {&GestoreSync::downloadCatalogo, 40},
        {&GestoreSync::eliminaArticoliNonSincronizzati, 10},
        {&GestoreSync::elaboraImmagini, 30, isImmaginiInTurno},
        {&GestoreSync::eliminaImmaginiAsincrono, 5, isImmaginiInTurno},
        {&GestoreSync::elaboraLogo, 3},
        {&GestoreSync::downloadXMLClienti, 40, isClientiVoluti()},
        {&GestoreSync::downloadXMLProvvigioni, 10},
        {&GestoreSync::downloadXMLSconti, 10},
        {&GestoreSync::downloadXMLStatistiche, 5, Modalita::isModalitaAgente()},
        {&GestoreSync::downloadXMLPagamenti, 5, Preferenze::getPreferenzaBoolean(D::SYNC_PAGAMENTI)},
        {&GestoreSync::downloadTabelle, 10, S::isTabelleGeneriche},
        {&GestoreSync::downloadCondizioni, 5},
        {&GestoreSync::downloadCategorie, 5},
        {&GestoreSync::downloadStatoOrdini, 5},
        {&GestoreSync::downloadXMLSpedizioni, 5},
    };
    m_passi = {};
    for (const auto &passo : passi) {
        if (passo.isVoluto)
            m_passi.aggiungiFunzione(std::bind(passo.funzione, this), 0, 0, passo.peso);
    }
    m_passi.ricalcolaPercentuali(0, 100);
    m_passi.setListener(listener);
    m_passi.setFunzioneFinale([this] { completa(); });
    HelperSync::notificaInizioSync();
    GestoreServer::chiediServer(passo()); // a server that the company has left may not even know its users
}

bool GestoreSync::isClientiVoluti()
{
    if (Modalita::isModalitaCliente())
        return !Preferenze::getPreferenzaString(D::SYNC_CODICE_CLIENTE).isEmpty();
    const bool isRichiesti = Preferenze::getPreferenzaBoolean(D::SYNC_DOWNLOAD_CLIENTI)
                             && !Preferenze::getPreferenzaString(D::CODICE_AGENTE_DANEA).isEmpty();
    return Modalita::isModalitaAgente() && (isRichiesti || S::isProvvigioni);
}

void GestoreSync::autorizza()
{
    if (Modalita::isModalitaPubblico() || !Preferenze::getPreferenzaBoolean(D::AGENTE_CONTROLLA_CODICE))
        return avanti();
    const std::shared_ptr<FornitoreLogin> login = getFornitoreLogin();
    if (!login || !login->isLoginMemorizzato())
        return avanti();
    login->setListener(passo().info([](const QString &) {}).popupOk([](const QString &) {}));
    login->login({}, {});
}

void GestoreSync::downloadPreferenze()
{
    HelperSync::getPreferenze(passo().errore([this](const Errore &errore) {
        m_listener->info(Testi::perImpostazioni(errore));
        avanti();
    }));
}

void GestoreSync::downloadCatalogo()
{
    inizia(true, T::SYNC_DOWNLOAD_CATALOGO);
    const QString url = Modalita::getURL();
    if (Preferenze::getPreferenzaBoolean(D::DOWNLOAD_MOSTRA_URL))
        m_listener->info(M::m(T::SYNC_DOWNLOAD_CATALOGO_DA) + u' ' + HelperURL::getIndirizzoMostrabile(url));
    m_catalogo = std::make_shared<ImportazioneCatalogo>();
    const auto arrivato = [this](const FileXMLPtr &file) { m_catalogo->importa(file, passo()); };
    Prelievo::xml(url, passo().dati<FileXMLPtr>(arrivato),
                  std::bind_front(&ProgressListener::errore, ProgressListenerPtr(passoNecessario())),
                  Prelievo::Tipo::Catalogo);
}

void GestoreSync::eliminaArticoliNonSincronizzati()
{
    inizia(true, T::SYNC_ELIMINAZIONE_ARTICOLI);
    if (m_isEliminaArticoli)
        std::exchange(m_catalogo, nullptr)->eliminaNonSincronizzati(passo());
    else
        avanti();
}

void GestoreSync::elaboraImmagini()
{
    if (inizia(S::isDownloadImmagini, T::GESTORESYNC2_ELABORAZIONE_IMMAGINI))
        HelperSync::getImmaginiMancanti(
            passo().dati<QStringList>(std::bind_front(&GestoreSync::prelevaImmagini, this)));
}

void GestoreSync::prelevaImmagini(const QStringList &nomi)
{
    constexpr qsizetype NUMERO_ELEMENTI_INFO = 30;
    Testi::avvisaSeTanteImmagini(*m_listener, nomi.size());
    const auto preleva = [questo = shared_from_this(), nomi](qsizetype i, const Sequenza::Avanti &seguito) {
        if ((i + 1) % NUMERO_ELEMENTI_INFO == 0)
            Testi::annuncia(*questo->m_listener, Testi::immaginiScaricate(i + 1, nomi.size()));
        if (HelperSync::isVerbose())
            questo->m_listener->info(M::m(T::GESTORESYNC_DOWNLOAD_IMMAGINE) + u' ' + nomi[i]);
        questo->elaboraImmagine(nomi[i], 0, seguito);
    };
    Sequenza::esegui(isSaltaImmagini ? 0 : nomi.size(), preleva, passo());
}

void GestoreSync::elaboraImmagine(const QString &nome, uint tentativo, const std::function<void()> &seguito)
{
    const auto stato = std::make_shared<int>();
    const auto fallito = [=, this](const Errore &errore) {
        if (*stato != 404 && tentativo < uint(S::numeroTentativiImmagini))
            return elaboraImmagine(nome, tentativo + 1, seguito);
        QString motivo = errore.messaggio();
        if (!Preferenze::getPreferenzaBoolean(D::DOWNLOAD_MOSTRA_URL))
            motivo.remove(S::urlBase);
        m_listener->info((*stato > 200 ? Testi::conTotale(T::GESTORESYNC_ERRORE_DOWNLOAD, *stato)
                                       : M::m(T::GESTORESYNC_ERRORE_DOWNLOAD))
                         + ": "_L1 + motivo);
        seguito();
    };
    Prelievo::file(Prelievo::getUrl(nome), PreferenzeStaticheCommon::cartellaImmagini, nome,
                   Esito(weak_from_this()).completato(seguito).errore(fallito),
                   {.stato = [stato](int ricevuto) { *stato = ricevuto; }, .isRinunciabile = true});
}

void GestoreSync::eliminaImmaginiAsincrono()
{
    if (!Preferenze::getPreferenzaBoolean(D::ELIMINA_IMMAGINI_VECCHIE, !HelperRuntime::isDebugBuild()))
        return avanti();
    ManutenzioneDB::eliminaImmaginiNonUtilizzate(passoFacoltativo()); // a later step brings the categories anew
}

void GestoreSync::elaboraLogo()
{
    HelperSync::getLogo(passo().errore([this](const Errore &errore) {
        m_listener->info(M::m(T::SYNC_DOWNLOAD_LOGO_ERRORE) + u' ' + errore.messaggio());
        avanti();
    }));
}

void GestoreSync::downloadXMLClienti()
{
    inizia(true, T::SYNC_DOWNLOAD_CLIENTI);
    const bool isProfilo = Modalita::isModalitaCliente();
    const ProgressListenerPtr importazione = passoNecessario();
    const auto arrivato = [=, this](const FileXMLPtr &file) {
        if (!isProfilo)
            return ImportazioneClienti::importaElenco(file, m_isEliminaClienti, importazione);
        tenta(importazione, [&] {
            ImportazioneClienti::importaProfilo(*file, *importazione);
            importazione->completato();
        });
    };
    const QString url = isProfilo ? ImportazioneClienti::getUrlProfilo() : ImportazioneClienti::getUrlElenco();
    const auto guasto = [=, this](const Errore &errore) {
        m_listener->info(Testi::perGuasto(errore, isProfilo ? T::SYNC_NESSUN_PROFILO : T::SYNC_NESSUN_CLIENTE,
                                          QUrl(url).fileName()));
        avanti();
    };
    Prelievo::xml(url, passo().dati<FileXMLPtr>(arrivato).errore(guasto),
                  std::bind_front(&ProgressListener::errore, importazione));
}

void GestoreSync::downloadXMLProvvigioni()
{
    if (!inizia(S::isProvvigioni, T::SYNC_DOWNLOAD_PROVVIGIONI))
        return;
    if (!Modalita::isModalitaAgente())
        throw EccezioneUtente(M::m(T::GESTORESYNC_MODALITA_NON_CONSENTITA));
    HelperSync::getProvvigioni(passoNecessario());
}

void GestoreSync::downloadXMLSconti()
{
    if (inizia(S::isScontiAbilitati, T::SYNC_DOWNLOAD_SCONTI))
        HelperSync::getSconti(passoNecessario());
}

void GestoreSync::downloadXMLStatistiche()
{
    if (inizia(S::isRapporti, T::SYNC_DOWNLOAD_STATISTICHE))
        HelperSync::getStatistiche(passoFacoltativo());
}

void GestoreSync::downloadXMLPagamenti()
{
    if (inizia(S::isPagamentiAbilitati, T::SYNC_DOWNLOAD_PAGAMENTI))
        HelperSync::getPagamenti(passoFacoltativo());
}

void GestoreSync::downloadXMLSpedizioni()
{
    if (inizia(S::isSpedizioniAbilitate, T::SYNC_DOWNLOAD_SPEDIZIONI))
        HelperSync::getSpedizioni(passoFacoltativo());
}

void GestoreSync::completa()
{
    HelperSync::notaRiuscita();
    HelperSync::avvisaCodiciDoppi(*m_listener);
    m_listener->info(u"%1 %2 %3"_s.arg(M::m(T::SYNC_COMPLETATA_IN), QString::number(m_durata.elapsed() / 1000),
                                       M::m(T::SYNC_SECONDI)));
    m_listener->percentuale(100);
    HelperSync::notificaFineSyncCatalogo(HelperSync::isImmaginiWorker());
    ProgressListenerPtr(m_listener)->completato();
}

Esito GestoreSync::passo()
{
    return Esito(weak_from_this())
        .completato([this] { avanti(); })
        .errore([this](const Errore &errore) { esciConErrore(errore); })
        .percentuale([this](uint percentuale) { m_listener->percentuale(m_passi.convertiPercentuale(percentuale)); })
        .inoltra(m_listener);
}

Esito GestoreSync::passoNecessario()
{
    return passo().errore([this](const Errore &errore) {
        m_listener->info(errore.messaggio());
        esciConErrore(errore);
    });
}

Esito GestoreSync::passoFacoltativo()
{
    return passo().errore([this](const Errore &errore) {
        m_listener->info(errore.messaggio());
        avanti();
    });
}

bool GestoreSync::inizia(bool isAbilitato, Chiave annuncio)
{
    if (isAbilitato)
        Testi::annuncia(*m_listener, M::m(annuncio));
    else
        avanti();
    return isAbilitato;
}

/// Never throws: what a step throws must not be taken for a failure of the one before it.
void GestoreSync::avanti()
{
    try {
        m_passi.prossimaFunzione();
    } catch (const std::exception &errore) {
        esciConErrore(Errore::da(errore));
    }
}

void GestoreSync::esciConErrore(const Errore &errore)
{
    m_catalogo.reset();
    HelperSync::notificaErroreSync();
    ProgressListenerPtr(m_listener)->errore(errore);
}
