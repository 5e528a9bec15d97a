#include "sync/GestoreSync2.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "control/articoli/Articoli.h"
#include "control/ciclo/FornitoreOggetti.h"
#include "control/immagini/GestoreImmaginiAsincrone.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "control/scarico/Percorso.h"
#include "control/scarico/Prelievo.h"
#include "control/scarico/Sequenza.h"
#include "objects/articoli/Articolo.h"
#include "objects/catalogo/Sincronizzazione.h"
#include "sync/GestoreSync.h"
#include "sync/HelperSync.h"
#include "sync/Testi.h"

using namespace Qt::StringLiterals;

namespace {
constexpr uint PERCENTUALE_LISTA = 10;
constexpr uint PERCENTUALE_IMMAGINI = 70;

void eliminaOggetto(const DBObjectPtr &oggetto)
{
    if (!oggetto)
        throw Errore(u"Oggetto nullo o non DBObject"_s);
    if (oggetto->getTipoBean() == Articolo::TIPO)
        ManutenzioneDB::eliminaArticolo(oggetto->getId(), ManutenzioneDB::SeNominato::Nascosto);
    else if (oggetto->getTipoBean() == Definizioni::SOGGETTO)
        ManutenzioneDB::eliminaSoggetto(oggetto->getId()); // an order may have come for him since the provider looked
    else
        oggetto->elimina();
}
} // namespace

void GestoreSync2::sync(const ProgressListenerPtr &listener, const QStringList &opzioni)
{
    m_listener = listener;
    try {
        HelperSync::notificaInizioSync();
        Articoli::svuotaCache(true);
        m_fornitore = HelperSync::getFornitore();
        if (!m_fornitore)
            throw Errore(u"Aggiornamento non preparato"_s);
        tenta([&] { m_fornitore->setOpzioni(opzioni); });
        m_fornitore->setOttimizzaRicerca(false);
        m_fornitore->setIgnoraImmaginiEsistenti(!HelperSync::sovrascriviImmagini);
        m_fornitore->setListener(passo(0, PERCENTUALE_LISTA)
                                     .datiQualsiasi([this](const std::any &dati) { elaboraListaAggiornamenti(dati); })
                                     .completato([this] { segnalaCompletato(); }));
        m_fornitore->elaboraListaAggiornamenti();
    } catch (const std::exception &errore) {
        esciConErrore(Errore::da(errore));
    }
}

void GestoreSync2::elaboraListaAggiornamenti(const std::any &dati)
{
    const auto *nomi = std::any_cast<QStringList>(&dati);
    if (!nomi)
        throw Errore(M::m(MCatalogo::GESTORESYNC2_DATI_NON_CORRETTI));
    m_aggiornamenti = *nomi;
    if (nomi->isEmpty())
        m_listener->info(M::m(MCatalogo::GESTORESYNC2_NESSUN_DATO));
    if (nomi->size() != 1) {
        m_listener->info(Testi::con(MCatalogo::GESTORESYNC2_AGGIORNAMENTI_PRESENTI, nomi->size()));
        m_listener->info(Testi::con(MCatalogo::GESTORESYNC2_AGGIORNAMENTI_NECESSARI, nomi->size()));
    }
    m_listener->percentuale(PERCENTUALE_LISTA);
    Sequenza::esegui(nomi->size(), std::bind_front(&GestoreSync2::elaboraAggiornamento, shared_from_this()),
                     passo(0, 0).percentuale([](uint) {}).completato([this] {
                         scriviGiornale();
                         eseguiElaboraImmagini();
                     }));
}

void GestoreSync2::elaboraAggiornamento(qsizetype indice, const std::function<void()> &seguito)
{
    const QString nome = m_aggiornamenti.at(indice);
    if (m_aggiornamenti.size() != 1) {
        m_listener->info("<agg_rest>"_L1
                         + Testi::con(MCatalogo::GESTORESYNC2_AGGIORNAMENTI_RESTANTI, m_aggiornamenti.size() - indice));
    }
    const auto quota = uint((PERCENTUALE_IMMAGINI - PERCENTUALE_LISTA) / m_aggiornamenti.size());
    const uint inizio = PERCENTUALE_LISTA + uint(indice) * quota;
    const auto isRisposto = std::make_shared<bool>();
    m_fornitore->setListener(passo(inizio, quota).completato([=, this] {
        *isRisposto = true;
        m_listener->percentuale(inizio + quota);
        applicaAggiornamento(nome, seguito);
    }));
    m_fornitore->elaboraAggiornamento(nome);
    if (!*isRisposto)
        scriviGiornale(); // while the provider waits for its file
}

void GestoreSync2::applicaAggiornamento(const QString &nome, const std::function<void()> &seguito)
{
    const ListaDi<DBObject> eliminati = m_fornitore->getOggettiEliminati();
    const ListaDi<DBObject> aggiornati = m_fornitore->getOggettiAggiornati();
    const auto applicato = [=, this] {
        if (m_fornitore->isSincronizzazioneRegistrabile())
            m_daRegistrare.append(m_fornitore->getCodiceGiornale(nome));
        seguito();
    };
    if (eliminati.isEmpty() && aggiornati.isEmpty())
        return applicato();
    if (!eliminati.isEmpty())
        m_listener->info(Testi::con(MCatalogo::GESTORESYNC2_ARTICOLI_DA_ELIMINARE, eliminati.size()));
    Percorso()
        .perOgni(eliminati, &eliminaOggetto)
        .perOgni(aggiornati, [](const DBObjectPtr &oggetto) { oggetto->salva(); })
        .avvia(passo(0, 0).percentuale([](uint) {}).completato(applicato));
}

void GestoreSync2::scriviGiornale()
{
    if (m_daRegistrare.isEmpty())
        return;
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    for (const QString &codice : std::exchange(m_daRegistrare, {})) {
        Sincronizzazione riga;
        riga.setCodice(codice);
        riga.salva();
    }
    punto.conferma();
}

void GestoreSync2::eseguiElaboraImmagini()
{
    m_listener->percentuale(PERCENTUALE_IMMAGINI);
    if (GestoreSync::isMacchinaSenzaImmagini())
        return elaboraImmagini({});
    m_fornitore->getImmaginiArticoliModificati(
        passo(PERCENTUALE_IMMAGINI, 0)
            .dati<QList<ImmagineScaricabile>>(std::bind_front(&GestoreSync2::elaboraImmagini, this)));
}

void GestoreSync2::elaboraImmagini(const QList<ImmagineScaricabile> &immagini)
{
    constexpr qsizetype NUMERO_ELEMENTI_INFO = 20;
    m_listener->info(M::m(MCatalogo::GESTORESYNC2_ELABORAZIONE_IMMAGINI));
    const ProgressListenerPtr esito =
        passo(PERCENTUALE_IMMAGINI, 100 - PERCENTUALE_IMMAGINI).completato([this] { chiudiFornitore(); });
    if (HelperSync::isImmaginiWorker()) {
        // The provider names only those that are missing or have changed.
        const auto accoda = [](const ImmagineScaricabile &immagine) {
            GestoreImmaginiAsincrone::getInstance().aggiungiImmagineDownload(immagine.nomefile, true, true);
        };
        return Percorso(Percorso::Scrittura::Nessuna).perOgni(immagini, accoda).avvia(esito);
    }

    Testi::avvisaSeTanteImmagini(*m_listener, immagini.size());
    const auto preleva = [immagini, esito, fornitore = m_fornitore](qsizetype i, const Sequenza::Avanti &seguito) {
        if (i % NUMERO_ELEMENTI_INFO == 0) {
            const QString riga = Testi::immaginiScaricate(i, immagini.size());
            esito->info("<immagini>"_L1 + riga);
            esito->popupOk(riga);
        }
        const auto fallita = [=](const Errore &errore) {
            esito->info(errore.messaggio());
            seguito();
        };
        Prelievo::file(immagini[i].url, PreferenzeStaticheCommon::cartellaImmagini, immagini[i].nomefile,
                       Esito().completato(seguito).errore(fallita),
                       {.richiesta = fornitore->getRequestHTTP(), .isRinunciabile = true});
    };
    Sequenza::esegui(immagini.size(), preleva, esito);
}

void GestoreSync2::chiudiFornitore()
{
    HelperSync::notaRiuscita();
    m_fornitore->setListener(passo(0, 0).percentuale([](uint) {}).comunque([this] { segnalaCompletato(); }));
    m_fornitore->chiudiAsincrono();
}

void GestoreSync2::segnalaCompletato()
{
    HelperSync::avvisaCodiciDoppi(*m_listener);
    m_listener->info(M::m(MCatalogo::GESTORESYNC2_SINCRONIZZAZIONE_COMPLETATA));
    m_listener->percentuale(100);
    concludi()->completato();
}

void GestoreSync2::esciConErrore(const Errore &errore)
{
    tenta([this] { scriviGiornale(); });
    concludi()->errore(errore);
}

/// A listener that the provider never answered holds the run, and would go on with it at a late answer.
ProgressListenerPtr GestoreSync2::concludi()
{
    if (m_fornitore)
        m_fornitore->setListener(Esito());
    HelperSync::rilasciaSchermo();
    return m_listener;
}

Esito GestoreSync2::passo(uint inizio, uint ampiezza)
{
    return Esito(weak_from_this())
        .errore([this](const Errore &errore) { esciConErrore(errore); })
        .percentuale([=, this](uint percentuale) { m_listener->percentuale(inizio + ampiezza * percentuale / 100); })
        .inoltra(m_listener);
}
