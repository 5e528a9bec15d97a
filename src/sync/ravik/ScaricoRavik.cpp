#include "sync/ravik/ScaricoRavik.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreServer.h"
#include "control/account/Modalita.h"
#include "control/scarico/Sequenza.h"
#include "sync/HelperSync.h"
#include "sync/Testi.h"
#include "sync/ravik/ArticoliRavik.h"
#include "sync/ravik/ClientiRavik.h"
#include "sync/ravik/CollegamentoRavik.h"

#include <QFile>
#include <QRegularExpression>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
CHIAVE_COME(FILE_ARTICOLI, "articoli.csv");
CHIAVE_COME(FILE_LISTINI, "listini.csv");
CHIAVE_COME(FILE_AGGIUNTIVI, "codiciaggiuntivi.csv");
CHIAVE_COME(FILE_CLIENTI, "clienti.csv");
CHIAVE_COME(FILE_SOSPESI, "sospesi.csv");
CHIAVE_COME(FILE_OFFERTE, "offerte.csv");

constexpr uint PERCENTUALE_PRELIEVI = 40;
constexpr uint PERCENTUALE_LOGO = 90;

QString getCartellaRemota(Chiave impostazione)
{
    return Preferenze::getPreferenzaString(impostazione, u"/"_s);
}

bool isImmagineMancante(const QString &nome)
{
    return CollegamentoRavik::isNomeSemplice(nome) && !QFile::exists(HelperFile::getCartellaApp() + u'/' + nome)
           && !QFile::exists(PreferenzeStaticheCommon::cartellaImmagini + u'/' + nome);
}

/// Every row of the firm's has two fields or more. A server's excuse must not pass for a catalogue without articles.
void controllaCampi(const QStringList &linee, const QString &nome)
{
    static const QRegularExpression stampabile(u"[!-~]"_s);
    const QString inizio = linee.mid(0, 50).join(u'\n');
    if (!inizio.contains(u'|') && inizio.contains(stampabile))
        throw Errore(u"File non conforme (%1)"_s.arg(nome));
}
} // namespace

ScaricoRavik::ScaricoRavik(const Scelte &scelte)
    : m_scelte(scelte), m_isHTTP(Preferenze::getPreferenzaBoolean(D::RAVIK_DOWNLOAD_HTTP)),
      m_isOfferte(PreferenzeStatiche::isScontiAbilitati),
      m_subagenti(Preferenze::getPreferenzaString(D::SUBAGENTI).split(u',', Qt::SkipEmptyParts))
{
    m_scelte.isArticoli |= m_scelte.isListini;
    m_scelte.isClienti &= Preferenze::getPreferenzaBoolean(D::SYNC_DOWNLOAD_CLIENTI);
    m_scelte.isSospesi &= Preferenze::getPreferenzaBoolean(D::SYNC_DOWNLOAD_SOSPESI);
    m_scelte.isProvvigioni &= Preferenze::getPreferenzaBoolean(D::PROVVIGIONI_ABILITATE);
}

void ScaricoRavik::avvia(const ProgressListenerPtr &destinatario)
{
    const ProgressListenerPtr listener = destinatario; // who hears of the end may replace his
    if (m_isHTTP && Preferenze::getPreferenzaBoolean(D::LOGIN_NECESSARIO) && Modalita::isModalitaPubblico())
        return listener->errore(EccezioneUtente(M::m(MCatalogo::LOGIN_NECESSARIO)));
    if (!m_isHTTP && std::exchange(m_scelte.isProvvigioni, false))
        listener->info(u"Le provvigioni non sono supportate con il download FTP"_s);

    pianificaPrelievi();
    pianificaArticoli();
    pianificaClienti();
    pianificaTabelle();
    pianificaImmagine(D::LOGO_NOMEFILE, u"Errore download logo: "_s);
    pianificaImmagine(D::IMMAGINE_DEFAULT, u"Errore download immagine default: "_s);

    const ProgressListenerPtr fine =
        Esito(weak_from_this()).inoltra(listener).percentuale([](uint) {}).errore([=, this](const Errore &errore) {
            m_collegamento.reset();
            m_articoli.reset();
            m_passi.clear();
            m_file.clear();
            listener->errore(errore);
        });
    const auto esegui = [=, questo = shared_from_this()](qsizetype i, const Sequenza::Avanti &avanti) {
        // What the step holds goes when it is done.
        const Passo passo = std::exchange(questo->m_passi[i], {});
        questo->mostra(passo.inizio, *listener);
        passo.azione(
            Esito(questo->weak_from_this())
                .inoltra(fine)
                .completato(avanti)
                .percentuale([=, inizio = passo.inizio, ampiezza = passo.fine - passo.inizio](uint percentuale) {
                    questo->mostra(inizio + ampiezza * percentuale / 100, *listener);
                }));
    };
    Sequenza::esegui(m_passi.size(), esegui, fine);
}

/// The bar never goes back, though a walk counts each of its stages from the start.
void ScaricoRavik::mostra(uint percentuale, ProgressListener &listener)
{
    if (percentuale > m_percentuale)
        listener.percentuale(m_percentuale = percentuale);
}

void ScaricoRavik::pianificaPrelievi()
{
    QList<Azione> prelievi{inSessione(&downloadPreferenze)};
    if (m_scelte.isArticoli)
        prelievi += inSessione(std::bind_front(&ScaricoRavik::downloadAggiuntivi, this));
    const struct
    {
        bool isVoluto;
        QString cosa;
        Chiave cartella;
        QString nome;
    } file[] = {
        {m_scelte.isArticoli, u"articoli"_s, PERCORSO_ARTICOLI, FILE_ARTICOLI},
        {m_scelte.isListini, u"listini"_s, PERCORSO_LISTINI, FILE_LISTINI},
        {m_scelte.isClienti, u"clienti"_s, PERCORSO_CLIENTI, FILE_CLIENTI},
        {m_scelte.isSospesi, u"sospesi"_s, PERCORSO_SOSPESI, FILE_SOSPESI},
        {m_isOfferte, u"offerte"_s, PERCORSO_OFFERTE, FILE_OFFERTE},
    };
    for (const auto &[isVoluto, cosa, cartella, nome] : file) {
        if (isVoluto)
            prelievi += inSessione(std::bind_front(&ScaricoRavik::downloadFile, this, cosa, cartella, nome, nome));
    }
    if (m_scelte.isProvvigioni)
        prelievi += inSessione(std::bind_front(&ScaricoRavik::downloadProvvigioniHTTP, this));

    const auto getInizio = [&](qsizetype i) { return uint(i * PERCENTUALE_PRELIEVI / prelievi.size()); };
    for (qsizetype i = 0; i < prelievi.size(); ++i)
        m_passi.append({prelievi.at(i), getInizio(i), getInizio(i + 1)});
}

void ScaricoRavik::pianificaArticoli()
{
    if (!m_scelte.isArticoli)
        return;
    const auto listini = [this](const ProgressListenerPtr &listener) {
        // Only now: the remote settings have come.
        m_articoli = std::make_shared<ArticoliRavik>(m_scelte.isImmagini, m_scelte.isSovrascriviImmagini);
        if (m_scelte.isListini)
            m_articoli->elaboraListini(m_file.take(FILE_LISTINI), listener);
        else
            listener->completato();
    };
    const auto aggiuntivi = [this](const ProgressListenerPtr &listener) {
        listener->info(u"Lettura file codici aggiuntivi"_s);
        if (m_file.contains(FILE_AGGIUNTIVI))
            m_articoli->elaboraAggiuntivi(m_file.take(FILE_AGGIUNTIVI), listener);
        else
            tralascia(u"File codici aggiuntivi non esistente"_s, listener);
    };
    const auto articoli = [this](const ProgressListenerPtr &listener) {
        const auto salvati = [=, this] {
            m_eliminati = m_articoli->getEliminati();
            m_immagini = m_articoli->getImmagini();
            m_articoli.reset();
            listener->completato();
        };
        m_articoli->elaboraArticoli(m_file.take(FILE_ARTICOLI), m_dataArticoli,
                                    Esito(weak_from_this()).inoltra(listener).completato(salvati));
    };
    m_passi += {{listini, PERCENTUALE_PRELIEVI, 50}, {aggiuntivi, 50, 60}, {articoli, 60, 80}};
}

void ScaricoRavik::pianificaClienti()
{
    if (!m_scelte.isClienti)
        return;
    const auto clienti = std::make_shared<ClientiRavik>(m_subagenti);
    if (m_scelte.isSospesi)
        m_passi.append({[=, this](const auto &listener) {
                            clienti->elaboraSospesi(m_file.take(FILE_SOSPESI), m_dataSospesi, listener);
                        },
                        80, 82});
    m_passi.append(
        {[=, this](const auto &listener) { clienti->elaboraClienti(m_file.take(FILE_CLIENTI), listener); }, 82, 86});
}

void ScaricoRavik::pianificaTabelle()
{
    const auto provvigioni = [this](const ProgressListenerPtr &listener) {
        TabelleRavik::elaboraProvvigioni(std::exchange(m_provvigioni, {}), listener);
    };
    const auto offerte = [this](const ProgressListenerPtr &listener) {
        TabelleRavik::elaboraOfferte(m_file.take(FILE_OFFERTE), listener);
    };
    if (m_scelte.isProvvigioni)
        m_passi.append({provvigioni, 86, 88});
    if (m_isOfferte)
        m_passi.append({offerte, 88, PERCENTUALE_LOGO});
}

void ScaricoRavik::pianificaImmagine(Chiave impostazione, const QString &guasto)
{
    if (!isImmagineMancante(Preferenze::getPreferenzaString(impostazione)))
        return;
    const auto preleva = [=, this](const ProgressListenerPtr &listener) {
        const QString nome = Preferenze::getPreferenzaString(impostazione); // the remote settings may name another
        if (!CollegamentoRavik::isNomeSemplice(nome))
            return listener->completato();
        listener->info(M::m(MCatalogo::SYNC_DOWNLOAD_LOGO));
        const auto mancata = [=, this](const Errore &errore) { tralascia(guasto + errore.messaggio(), listener); };
        m_collegamento->scaricaImmagine(getCartellaRemota(PERCORSO_LOGO), nome,
                                        Esito(weak_from_this()).inoltra(listener).errore(mancata));
    };
    m_passi.append({inSessione(preleva), PERCENTUALE_LOGO, PERCENTUALE_LOGO});
}

ScaricoRavik::Azione ScaricoRavik::inSessione(const Azione &azione)
{
    return [=, this](const ProgressListenerPtr &listener) {
        const auto poi = [=, this](const std::function<void()> &seguito) {
            return Esito(weak_from_this()).inoltra(listener).completato(seguito);
        };
        const auto chiudi = [=, this] {
            if (const auto collegamento = m_collegamento)
                collegamento->chiudi(listener);
            else
                listener->completato();
        };
        const auto collegamento = m_collegamento = std::make_shared<CollegamentoRavik>(m_isHTTP);
        collegamento->apri(poi([=] { azione(poi(chiudi)); }));
    };
}

void ScaricoRavik::tralascia(const QString &riga, const ProgressListenerPtr &listener)
{
    m_collegamento.reset(); // it may be broken, and a logout that fails would end the run
    listener->info(riga);
    listener->completato();
}

void ScaricoRavik::downloadPreferenze(const ProgressListenerPtr &listener)
{
    const ProgressListenerPtr esito = Esito().inoltra(listener).errore([listener](const Errore &errore) {
        listener->info(Testi::perImpostazioni(errore));
        listener->completato();
    });
    GestoreServer::chiediServer(Esito().completato([esito] { HelperSync::getPreferenze(esito); }));
}

void ScaricoRavik::downloadFile(const QString &cosa, Chiave cartella, const QString &nome, const QString &nomeRemoto,
                                const ProgressListenerPtr &listener)
{
    listener->info("Download "_L1 + cosa);
    listener->popupOk("Download "_L1 + cosa);
    const auto arrivato = [=, this](const QStringList &linee) {
        controllaCampi(linee, nome);
        if (nome == FILE_SOSPESI)
            m_dataSospesi = m_collegamento->getScritto();
        if (nome == FILE_ARTICOLI)
            m_dataArticoli = m_collegamento->getScritto();
        m_file.insert(nome, linee);
        listener->completato();
    };
    m_collegamento->leggi(getCartellaRemota(cartella) + nomeRemoto, nome,
                          Esito(weak_from_this()).inoltra(listener).dati<QStringList>(arrivato));
}

void ScaricoRavik::downloadAggiuntivi(const ProgressListenerPtr &listener)
{
    QString nomeRemoto = FILE_AGGIUNTIVI;
    if (m_isHTTP && Preferenze::getPreferenzaBoolean(D::RAVIK_CODICIAGGIUNTIVI_AGENTE))
        nomeRemoto = "codiciaggiuntivi_"_L1 + Modalita::getCodiceAgenteOppureCliente() + ".csv"_L1;
    if (!CollegamentoRavik::isNomeSemplice(nomeRemoto))
        return listener->completato();
    Esito esito = Esito(weak_from_this()).inoltra(listener);
    if (!m_isHTTP)
        esito.errore([=, this](const Errore &errore) { tralascia(errore.messaggio(), listener); });
    downloadFile(u"codici aggiuntivi"_s, PERCORSO_AGGIUNTIVI, FILE_AGGIUNTIVI, nomeRemoto, esito);
}

void ScaricoRavik::downloadProvvigioniHTTP(const ProgressListenerPtr &listener)
{
    const QString agente = Preferenze::getPreferenzaString(D::CODICE_AGENTE_DANEA);
    if (agente.isEmpty())
        return listener->completato();
    QStringList agenti = QStringList{agente} + m_subagenti;
    agenti.removeDuplicates();
    listener->info(u"Download provvigioni"_s);
    const auto preleva = [=, this, questo = shared_from_this()](qsizetype i, const Sequenza::Avanti &avanti) {
        m_provvigioni.append({agenti.at(i), std::nullopt});
        const QString nome = "provvigioni-"_L1 + agenti.at(i) + ".csv"_L1;
        if (!CollegamentoRavik::isNomeSemplice(nome))
            return avanti();
        const auto arrivato = [=, this](const QStringList &linee) {
            controllaCampi(linee, nome);
            m_provvigioni.last().linee = linee;
            avanti();
        };
        const auto mancato = [=](const Errore &errore) {
            listener->info(errore.messaggio());
            avanti();
        };
        m_collegamento->leggi(getCartellaRemota(PERCORSO_PROVVIGIONI) + nome, u"provvigioni.csv"_s,
                              Esito(weak_from_this()).dati<QStringList>(arrivato).errore(mancato));
    };
    Sequenza::esegui(agenti.size(), preleva, listener);
}
