// The application is stopped while it talks to its company, as a phone stops what is out of sight, for longer than any
// server may be silent: what it sends must arrive once, and what it fetches must be whole.
//   misura_fermate servizio|posta|scarico|backup [RUNS [SECONDS [TIME-OUT]]]
// All runs go at once, each with a server and an application of its own, which is stopped for so many seconds a time.
// The time-out is that of the setting URLREQUEST_TIMEOUT, in milliseconds; 0: the application's own.
#include "CasaProva.h"
#include "backup/BackupProva.h"
#include "backup/GestoreBackupHTTP.h"
#include "control/immagini/GestoreImmaginiAsincrone.h"
#include "invio/BancoInvio.h"
#include "invio/email/ServerSMTPProva.h"

#include <QGuiApplication>
#include <QRandomGenerator>
#include <QTimer>

#include <csignal>

using namespace Qt::StringLiterals;

namespace {
constexpr int ORDINI_SERVIZIO = 20;
constexpr int ORDINI_POSTA = 10;
constexpr int INCASSI = 5;
constexpr int RESPIRO = 4000; ///< between two stops, in milliseconds at most

int casuale(int massimo)
{
    return QRandomGenerator::global()->bounded(massimo + 1);
}

QMap<QString, QString> getServizio()
{
    QMap<QString, QString> valori;
    for (const QString &riga : qEnvironmentVariable("FERMATE_SERVIZIO").split(u'\n'))
        valori.insert(riga.section(u'=', 0, 0), riga.section(u'=', 1));
    return valori;
}

void annuncia(const QString &riga)
{
    printf("%s\n", qPrintable(riga));
    fflush(stdout);
}

QString invia(bool isPosta, const QString &impostazioni)
{
    BancoInvio banco(impostazioni + qEnvironmentVariable("FERMATE_POSTA"));
    installa(getServizio());
    banco.ordini(isPosta ? ORDINI_POSTA : ORDINI_SERVIZIO);
    for (int i = 0; i < INCASSI && !isPosta; ++i)
        banco.incasso();
    annuncia(u"via"_s);
    const QString errore = banco.invia();
    return errore + u' ' + banco.getStati() + u' ' + QString::number(GestoreInvio3::getOggettiDaInviare().size())
           + (isPosta ? banco.diario->righe.filter(M::m(MCatalogo::FORNITOREINVIOMAIL_ERRORE_EMAIL)).join(u'|')
                      : u""_s);
}

QString scarica(const QString &impostazioni)
{
    CicloScaricoProva &ciclo = CicloScaricoProva::getInstance();
    apriCatalogoNuovo();
    installa(getServizio());
    annuncia(u"via"_s);
    Preferenze::setPreferenzaNumber(Definizioni::LOGIN_TIMEOUT, 0); // ten seconds
    auto diario = std::make_shared<DiarioProva>();
    ciclo.getFornitoreLogin()->setListener(diario);
    ciclo.getFornitoreLogin()->login(ServizioEsempio::LOGIN, ServizioEsempio::PASSWORD);
    if (const QString errore = diario->attendi(); !errore.isEmpty())
        return "login: "_L1 + errore;
    OrdineProva::imposta(impostazioni);
    diario = std::make_shared<DiarioProva>();
    HelperSync::inizializza(diario);
    diario->esiti.clear();
    HelperSync::sincronizza();
    const QString errore = diario->attendi();
    QEventLoop attesa;
    QTimer orologio;
    orologio.callOnTimeout([&] {
        if (GestoreImmaginiAsincrone::getInstance().getPercentuale() == 100)
            attesa.quit();
    });
    orologio.start(200);
    attesa.exec();
    const QDir immagini(PreferenzeStaticheCommon::cartellaImmagini);
    return errore
           + u" %1 articles, %2 customers, %3 pictures"_s.arg(contaRighe(u"articoli"_s))
                 .arg(contaRighe(u"soggetti"_s))
                 .arg(immagini.entryList(QDir::Files).size());
}

QString salvaERipristina(const QString &impostazioni)
{
    M::setLingua(u"it"_s);
    ScaricoProva prova;
    installa(getServizio());
    OrdineProva::imposta(impostazioni);
    OrdineProva::cliente(u"Rossi"_s);
    annuncia(u"via"_s);
    GestoreBackupHTTP gestore;
    const auto salvato = UtenteProva::backup(gestore);
    OrdineProva::cliente(u"Bianchi"_s);
    const QString errore = UtenteProva::ripristina(gestore, salvato->id, {salvato->id, true});
    return salvato->esiti.join(u'|') + u' ' + errore + u' ' + UtenteProva::clienti();
}

/// One application with its servers.
class Corsa : public QObject
{
public:
    Corsa(const QString &tipo, int secondi, int scadenza, std::function<void(const QString &)> fine)
        : m_fine(std::move(fine)), m_durata(secondi * 1000 + 500)
    {
        // A catalogue has hundreds of pictures, and a backup goes in three requests.
        const int lentezza = tipo == "scarico"_L1 ? 100 : tipo == "backup"_L1 ? 4000 : 800;
        m_servizio.setPortiere([this, lentezza](const ServerProva::Richiesta &richiesta) {
            ServerProva::Risposta risposta = m_servizio.getRisposta(richiesta);
            risposta.pausa = casuale(lentezza);
            return risposta;
        });
        QStringList servizio;
        for (const auto &[nome, valore] : m_servizio.getInstallazione().toStdMap())
            servizio += nome + u'=' + valore;
        QProcessEnvironment ambiente = QProcessEnvironment::systemEnvironment();
        ambiente.insert(u"FERMATE_SERVIZIO"_s, servizio.join(u'\n'));
        if (tipo == "posta"_L1) {
            m_posta.emplace();
            ambiente.insert(u"FERMATE_POSTA"_s, m_posta->getImpostazioni()
                                                    + "INVIO_MAIL2=1 EmailAgente=io@agente.example NomeAgente=Zoe"_L1);
        }
        ambiente.insert(u"FERMATE_TIPO"_s, tipo);
        ambiente.insert(u"FERMATE_SCADENZA"_s, QString::number(scadenza));
        m_applicazione.setProcessEnvironment(ambiente);
        m_applicazione.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        connect(&m_applicazione, &QProcess::readyReadStandardOutput, this, &Corsa::ascolta);
        connect(&m_applicazione, &QProcess::finished, this, &Corsa::concludi);
        m_orologio.setSingleShot(true);
        m_orologio.callOnTimeout(this, &Corsa::alterna);
        m_applicazione.start(QCoreApplication::applicationFilePath(), QStringList());
    }

private:
    void ascolta()
    {
        while (m_applicazione.canReadLine()) {
            const QString riga = QString::fromUtf8(m_applicazione.readLine()).trimmed();
            if (riga != "via"_L1)
                m_esito = riga;
            else if (m_durata > 500)
                m_orologio.start(casuale(RESPIRO));
        }
    }
    void alterna()
    {
        if (m_applicazione.state() != QProcess::Running)
            return;
        m_isFerma = !m_isFerma;
        kill(pid_t(m_applicazione.processId()), m_isFerma ? SIGSTOP : SIGCONT);
        m_fermate += m_isFerma;
        m_orologio.start(m_isFerma ? m_durata : casuale(RESPIRO));
    }
    void concludi()
    {
        m_orologio.stop();
        QMap<QString, int> arrivati;
        for (const ServerProva::Richiesta &richiesta : m_servizio.richieste) {
            if (richiesta.percorso == BancoInvio::ORDINI)
                ++arrivati["order "_L1 + richiesta.campi().value(u"numero"_s)];
            else if (richiesta.percorso == BancoInvio::VISITE)
                ++arrivati["visit "_L1 + richiesta.campi().value(u"id"_s)];
            else if (richiesta.percorso.endsWith("/backup.php"_L1))
                ++arrivati[richiesta.percorso];
        }
        if (m_posta) {
            for (const QJsonObject &messaggio : m_posta->ritira())
                ++arrivati[messaggio["oggetto"_L1].toString() + u' ' + messaggio["busta"_L1].toString()];
        }
        QStringList doppi;
        for (const auto &[nome, volte] : arrivati.toStdMap()) {
            if (volte > 1)
                doppi += u"%1 x%2"_s.arg(nome).arg(volte);
        }
        m_fine(u"%1 arrived, twice: [%2], ended with: %3%4"_s.arg(arrivati.size())
                   .arg(doppi.join(", "_L1), m_esito,
                        m_applicazione.exitStatus() == QProcess::CrashExit ? u" CRASH"_s : u""_s)
               + u" {%1 stops}"_s.arg(m_fermate));
        deleteLater();
    }

    const std::function<void(const QString &)> m_fine;
    const int m_durata;
    ServizioEsempio m_servizio;
    std::optional<ServerSMTPProva> m_posta;
    QProcess m_applicazione;
    QTimer m_orologio;
    QString m_esito;
    bool m_isFerma = false;
    int m_fermate = 0;
};
} // namespace

int main(int argc, char **argv)
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    if (const QString tipo = qEnvironmentVariable("FERMATE_TIPO"); !tipo.isEmpty()) {
        const QString impostazioni = u" VISITE_INVIA=1 INVIA_ORDINE_EXCEL=0 URLREQUEST_TIMEOUT=%1 "_s.arg(
            qEnvironmentVariable("FERMATE_SCADENZA"));
        annuncia(tipo == "scarico"_L1  ? scarica(impostazioni)
                 : tipo == "backup"_L1 ? salvaERipristina(impostazioni)
                                       : invia(tipo == "posta"_L1, impostazioni));
        return 0;
    }
    const QStringList argomenti = QCoreApplication::arguments();
    const int corse = argomenti.value(2, u"10"_s).toInt();
    int mancanti = corse;
    qputenv("PAUSA", "0.1"); // of the mail server
    QMap<QString, int> esiti;
    for (int i = 0; i < corse; ++i) {
        new Corsa(argomenti.value(1), argomenti.value(3, u"130"_s).toInt(), argomenti.value(4).toInt(),
                  [&](const QString &esito) {
                      ++esiti[esito];
                      if (--mancanti == 0)
                          QCoreApplication::quit();
                  });
    }
    QCoreApplication::exec();
    for (const auto &[esito, volte] : esiti.asKeyValueRange())
        printf("%4d  %s\n", volte, qPrintable(esito));
}
