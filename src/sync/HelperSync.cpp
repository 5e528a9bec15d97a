#include "sync/HelperSync.h"

#include "common/HelperNumber.h"
#include "common/HelperRuntime.h"
#include "common/dispositivo/PermessoMemoria.h"
#include "common/dispositivo/Properties.h"
#include "common/dispositivo/Statistiche.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/rete/HelperURL.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ciclo/FornitoreOggetti.h"
#include "control/ciclo/FunzioniNative.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/immagini/GestoreImmaginiAsincrone.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "control/ordini/OrdineCorrente.h"
#include "objects/ResolverCatalogo.h"
#include "sync/GestoreSync.h"
#include "sync/GestoreSync2.h"
#include "sync/Testi.h"

#include <QCoreApplication>
#include <QPointer>
#include <QTimer>

using namespace Qt::StringLiterals;

namespace {
/// What inizializza has made ready.
struct Preparazione
{
    std::shared_ptr<GestoreSync> gs;
    std::shared_ptr<GestoreSync2> gs2;
    QStringList opzioni;
    std::shared_ptr<int> stima; ///< owns the request for the size, whose answer must not pass for the end of a run
};

struct Facciata
{
    ProgressListenerPtr listener = Esito();
    bool isCollegato = false;
    ProgressListenerPtr listenerImmagini = Esito();
    QPointer<QTimer> timerImmagini;
    bool isVerbose = false;
    bool isImmaginiWorker = false;
    std::optional<TrasferimentoInCorso> trasferimento;
    DellAccount<Preparazione> preparazione;
    DellAccount<std::optional<double>> dimensione;
};

Facciata &facciata()
{
    static Facciata facciata;
    return facciata;
}

/// Who follows the download just now.
ProgressListenerPtr getSpettatore()
{
    return facciata().isCollegato ? facciata().listener : Esito();
}

void riportaDimensione(double byte, ProgressListener &listener)
{
    constexpr double MEGA = 1'000'000;
    listener.info(byte < MEGA
                      ? M::m(MCatalogo::DIMENSIONE_SYNC_ZERO)
                      : Testi::conNumero(MCatalogo::DIMENSIONE_SYNC_MB, HelperNumber::arrotonda(byte / MEGA, 0)));
    listener.completato();
}

/// False while the answer is on its way.
bool stimaDimensione(const ProgressListenerPtr &listener)
{
    for (const double nota :
         {facciata().dimensione.value_or(0), Preferenze::getPreferenzaNumber(Definizioni::DIMENSIONE_PREFISSATA)}) {
        if (nota > 0) {
            riportaDimensione(nota, *listener);
            return true;
        }
    }
    listener->info(M::m(MCatalogo::DIMENSIONE_SYNC_CALCOLO));
    facciata().preparazione.stima = std::make_shared<int>();
    HelperURL(Esito(facciata().preparazione.stima)
                  .dati<QString>([listener](const QString &testo) {
                      facciata().dimensione = HelperNumber::parse(testo);
                      riportaDimensione(*facciata().dimensione, *listener);
                  })
                  .errore([listener](const Errore &) {
                      listener->info(M::m(MCatalogo::DIMENSIONE_SYNC_ERRORE));
                      listener->completato();
                  }))
        .getStringdaParametriPOST(
            Preferenze::getPreferenzaString(Definizioni::DIMENSIONI_URL, Definizioni::DIMENSIONI_URL_DEFAULT),
            {u"url"_s, u"azienda"_s},
            {PreferenzeStatiche::urlBase, Preferenze::getPreferenzaString(Definizioni::CIFRATURA_ID_AZIENDA)});
    return false;
}
} // namespace

void HelperSync::setListener(const ProgressListenerPtr &listener)
{
    facciata().listener = listener;
    facciata().isCollegato = true;
}

bool HelperSync::isListener(const ProgressListenerPtr &listener)
{
    return facciata().listener == listener;
}

bool HelperSync::inizializza(const ProgressListenerPtr &listener)
{
    setListener(listener);
    if (s_isSync)
        return false;

    Preparazione &preparazione = facciata().preparazione = Preparazione();
    try {
        if (getFornitore()) {
            preparazione.gs2 = std::make_shared<GestoreSync2>();
        } else {
            preparazione.gs = std::make_shared<GestoreSync>();
            if (PreferenzeStatiche::isImmaginiWorker)
                GestoreImmaginiAsincrone::getInstance().setListener(getListenerImmagini());
            listener->completato();
            tenta(&disattivaRicercaVeloce);
        }
    } catch (const std::exception &errore) {
        listener->info(Errore::da(errore).messaggio());
    }
    if (s_isSync) // the listener has begun the download already
        return false;
    return !(isAppleTest() || HelperRuntime::isDebugBuild()) || stimaDimensione(listener);
}

void HelperSync::sincronizza()
{
    avviaListenerImmagini();
    if (std::exchange(s_isSync, true))
        return;
    Statistiche::addStatistica(Statistiche::SYNC);
    facciata().trasferimento.emplace();
    facciata().isImmaginiWorker = PreferenzeStatiche::isImmaginiWorker;
    facciata().preparazione.stima.reset();

    const auto termina = [] {
        s_isSync = false;
        facciata().trasferimento.reset();
        tenta(&svuotaCache); // also of what a failed run has committed, or the user has seen before a rollback
        tenta(&OrdineCorrente::lasciaListinoSparito);
        return ProgressListenerPtr(facciata().listener);
    };
    const ProgressListenerPtr corsa =
        Esito()
            .completato([termina] {
                tenta([&] { termina()->completato(); });
                tenta(&disattivaRicercaVeloce);
            })
            .errore([termina](const Errore &errore) { termina()->errore(errore); })
            .info(&info)
            .popupOk([](const QString &testo) { getSpettatore()->popupOk(testo); })
            .percentuale([](uint percentuale) { getSpettatore()->percentuale(percentuale); })
            .richiedi([](const QString &domanda, const ProgressListener::Risposta &risposta) {
                getSpettatore()->richiedi(domanda, risposta);
            });
    tenta(corsa, [&] {
        corsa->info(M::m(MCatalogo::SYNC_AGGIORNAMENTO_IN_CORSO)); // the first answer may take its time
        ResolverCatalogo::getInstance().apriSeChiuso();
        const Preparazione preparazione = facciata().preparazione;
        if (preparazione.gs)
            preparazione.gs->importaCatalogo(corsa);
        else if (preparazione.gs2)
            preparazione.gs2->sync(corsa, preparazione.opzioni);
        else
            throw Errore(u"Aggiornamento non preparato"_s);
    });
}

void HelperSync::disconnect()
{
    if (!FunzioniNative::isMantieniAttivo()) // else the end of the pictures has yet to let the device sleep
        delete facciata().timerImmagini;
    facciata().listenerImmagini = Esito();
    facciata().isCollegato = false;
    PreferenzeStatiche::isImmaginiWorker = Preferenze::getPreferenzaBoolean(Definizioni::IMMAGINI_WORKER);
}

QStringList HelperSync::getOpzioniCheck()
{
    const std::shared_ptr<FornitoreOggetti> fornitore = getFornitore();
    return fornitore ? fornitore->getChecks() : QStringList();
}

void HelperSync::setValoriCheck(const QList<bool> &valori)
{
    if (!getFornitore())
        return;
    const QStringList etichette = getOpzioniCheck();
    if (valori.size() != etichette.size()) {
        return GestoreEccezioni::gestisciEccezioneNascosta(
            u"Valori forniti (%1) diversi dalle opzioni previste (%2)"_s.arg(valori.size()).arg(etichette.size()));
    }
    for (qsizetype i = 0; i < valori.size(); ++i)
        facciata().preparazione.opzioni.append(etichette[i] + (valori[i] ? "=1"_L1 : "=0"_L1));
}

void HelperSync::setVerbose(bool verbose)
{
    facciata().isVerbose = verbose;
}

bool HelperSync::isVerbose()
{
    return facciata().isVerbose;
}

void HelperSync::info(const QString &riga)
{
    getSpettatore()->info(riga);
}

void HelperSync::avvisaCodiciDoppi(ProgressListener &listener)
{
    tenta([&] {
        Testi::avvisaSeDoppi(listener, MCatalogo::SYNC_ARTICOLI_DOPPI, ManutenzioneDB::getCodiciArticoliDoppi());
        Testi::avvisaSeDoppi(listener, MCatalogo::SYNC_CLIENTI_DOPPI, ManutenzioneDB::getCodiciClientiDoppi());
    });
}

bool HelperSync::isImmaginiWorker()
{
    return s_isSync ? facciata().isImmaginiWorker : PreferenzeStatiche::isImmaginiWorker;
}

std::shared_ptr<FornitoreOggetti> HelperSync::getFornitore()
{
    OperazioniPianificateCatalogo *ciclo = OperazioniPianificateCatalogo::getInstance();
    return ciclo ? ciclo->getFornitoreOggetti() : nullptr;
}

void HelperSync::setListenerImmagini(const ProgressListenerPtr &listener)
{
    facciata().listenerImmagini = listener ? listener : Esito();
}

ProgressListenerPtr HelperSync::getListenerImmagini()
{
    return facciata().listenerImmagini;
}

void HelperSync::avviaListenerImmagini()
{
    QPointer<QTimer> &timer = facciata().timerImmagini;
    if (!isImmaginiWorker() || timer)
        return;
    timer = new QTimer(QCoreApplication::instance());
    timer->callOnTimeout([] {
        tenta([] {
            const uint percentuale = GestoreImmaginiAsincrone::getInstance().getPercentuale();
            if (percentuale == 100 && !s_isSync && !facciata().isCollegato)
                std::exchange(facciata().timerImmagini, nullptr)->deleteLater();
            getListenerImmagini()->percentuale(percentuale);
        });
    });
    timer->start(1000);
}

void HelperSync::chiediAutorizzazione(bool eraDemo, const FunzionePopup &functionPopup)
{
    using Stato = PermessoMemoria::Stato;
    const OperazioniPianificateCatalogo *ciclo = OperazioniPianificateCatalogo::getInstance();
    if (!eraDemo || !ciclo || !ciclo->isApplicazioneAttiva(true) || !Properties::getInstance()->isAndroid()
        || PermessoMemoria::getStato() == Stato::Concesso)
        return;
    functionPopup(M::m(MCatalogo::PERMISSION_SPIEGAZIONE), [functionPopup] {
        PermessoMemoria::richiedi([functionPopup](Stato stato) {
            if (stato == Stato::Concesso)
                PreferenzeStatiche::aggiornaCartellaImmagini();
            else
                functionPopup(M::m(stato == Stato::Negato ? MCatalogo::PERMISSION_NEGATA : MCatalogo::PERMISSION_ERROR),
                              {});
        });
    });
}
