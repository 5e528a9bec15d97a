#include "AltroProcesso.h"
#include "Prova.h"
#include "ServerFTPProva.h"
#include "control/account/GestoreAccount.h"
#include "control/clienti/InvioCliente.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "invio/BancoInvio.h"
#include "invio/EmailOrdine.h"
#include "invio/FornitoreInvioMail2.h"
#include "invio/FornitoreInvioMailFTP.h"
#include "invio/email/GestoreEmail.h"
#include "invio/email/OpzioniEmail.h"
#include "invio/email/ServerSMTPProva.h"
#include "objects/articoli/ImageDescriptor.h"

#include <QElapsedTimer>
#include <QTemporaryDir>

#include <dlfcn.h>
#include <netdb.h>
#include <sys/time.h>
#include <unistd.h>

#include <atomic>

using namespace Qt::StringLiterals;
using T = MCatalogo;
Q_DECLARE_METATYPE(ServerSMTPProva::Sicurezza)

static std::atomic<bool> isNomeChiesto = false;

/// For how many seconds the application was stopped. Only the other threads know, for the test itself has a time limit.
static std::atomic<int> secondiFermata = 0;

/// The system's, but for a name whose server never answers, and one during whose search the application is stopped.
extern "C" int getaddrinfo(const char *nome, const char *servizio, const addrinfo *richiesta, addrinfo **risposta)
{
    static const auto sistema = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    if (nome && nome == "muto.example"_ba) {
        isNomeChiesto = true;
        QThread::sleep(120);
    }
    if (nome && nome == "fermo.example"_ba) {
        secondiFermata = std::min(secondiFermata + 300, 1500); // whoever looks in now and then does so several times
        nome = "127.0.0.1";
    }
    return sistema(nome, servizio, richiesta, risposta);
}

extern "C" int clock_gettime(clockid_t orologio, timespec *adesso)
{
    static const auto sistema = reinterpret_cast<decltype(&clock_gettime)>(dlsym(RTLD_NEXT, "clock_gettime"));
    const int esito = sistema(orologio, adesso);
    if (secondiFermata > 0 && gettid() != getpid())
        adesso->tv_sec += secondiFermata;
    return esito;
}

extern "C" int gettimeofday(timeval *adesso, void *) noexcept
{
    timespec preciso{};
    const int esito = clock_gettime(CLOCK_REALTIME, &preciso);
    *adesso = {preciso.tv_sec, preciso.tv_nsec / 1000};
    return esito;
}

/// The mail senders against real servers.
class PostaTest : public QObject
{
    Q_OBJECT

    using Server = ServerSMTPProva;

    const QString PERSONE = u"EmailAgente=io@agente.example NomeAgente=Zoë DESTINATARI_AGGIUNTIVI=a@b.example "_s;
    const QString CON_FTP = u"INVIO_MAILFTP=1 FORNITORE_FILE_DIRETTO=FORNITORE_FILE_PIPE INVIO_IGNORA_ERRORE_MAIL=0 "_s;
    std::map<Server::Sicurezza, Server> m_server;

    Server &getServer(Server::Sicurezza sicurezza = Server::InChiaro)
    {
        Server &server = m_server.try_emplace(sicurezza, sicurezza).first->second;
        server.ritira();
        return server;
    }
    /// Of each message, its envelope and the kinds of its attachments.
    static QStringList riassumi(const QList<QJsonObject> &messaggi)
    {
        QStringList righe;
        for (const QJsonObject &messaggio : messaggi) {
            righe += messaggio["busta"_L1].toString().remove(".example"_L1);
            for (const QJsonValue nome : messaggio["nomi"_L1].toArray())
                righe.last() += u" ."_s + HelperFile::getEstensione(nome.toString()).left(3);
        }
        return righe;
    }
    static QByteArray getAllegato(const QJsonObject &messaggio)
    {
        return QByteArray::fromBase64(messaggio["allegati"_L1][0].toString().toLatin1());
    }

private Q_SLOTS:
    void initTestCase() { BancoInvio(); }

    void aMessageArrivesAsItWasWritten()
    {
        Server &server = getServer();
        BancoInvio banco(server.getImpostazioni(u"2"_s) + "EMAIL_IMPOSTAZIONI_ALTERNATIVE=1"_L1);
        const QString nome = u"Più \"caffè\"; l'ordine di Niccolò è lunghissimo 😀.csv"_s;
        const QString file = HelperFile::getCartellaInterna() + u'/' + nome;
        const QByteArray contenuto = "\r\n.\r\n\0\xFF"_ba.repeated(50'000);
        HelperFile::scriviByteSuFile(file, contenuto);
        const QString testo = u".\nPerché =3D \n"_s + u"né più né meno "_s.repeated(2000) + u"\n.\nfine"_s;

        GestoreEmail posta = OpzioniEmail::getGestore();
        const auto diario = std::make_shared<DiarioProva>();
        posta.setListener(diario);
        posta.inviaEmail({{u"Rossi, \"Zoë\"\r\nCc: x"_s, u"a@b.example"_s}, {u"Bianchi, Ugo"_s, u"c@d.example"_s}},
                         u"€ 😀 "_s.repeated(30) + u"\r\nBcc: spia@x.example"_s, testo, {file + u".assente"_s, file},
                         {{u"Ombra"_s, u"e@f.example"_s}});
        HelperFile::scriviByteSuFile(file, "the next one of that name");
        QCOMPARE(diario->attendi(), u""_s);
        QCOMPARE(diario->righe,
                 (QStringList{M::m(M::GESTOREEMAIL_AUTENTICAZIONE_RIUSCITA), M::m(M::GESTOREEMAIL_DATI_ACCETTATI)}));

        const QJsonObject messaggio = server.ritira().value(0);
        QCOMPARE(messaggio["busta"_L1].toString(), u"a@b.example c@d.example e@f.example"_s);
        QCOMPARE(messaggio["intestazioni"_L1].toString(),
                 u"Content-Type Date From Message-ID Mime-Version Subject To"_s);
        QCOMPARE(messaggio["da"_L1].toString(), u"\"app@agente.example\" <app@agente.example>"_s);
        QCOMPARE(messaggio["a"_L1].toString(), u"Rossi, \"Zoë\" Cc: x=a@b.example; Bianchi, Ugo=c@d.example"_s);
        QCOMPARE(messaggio["oggetto"_L1].toString(), QString(u"€ 😀 "_s.repeated(30) + u" Bcc: spia@x.example"_s));
        QCOMPARE(messaggio["testo"_L1].toString(), testo);
        QCOMPARE(messaggio["nomi"_L1].toArray(), QJsonArray{nome});
        QCOMPARE(getAllegato(messaggio), contenuto);
        QVERIFY_THROWS_EXCEPTION(Errore, SoggettoEmail(u""_s, u"a@b.example>,<c@d.example"_s));
    }

    void eachSenderReachesItsPeople_data()
    {
        QTest::addColumn<Server::Sicurezza>("sicurezza");
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QStringList>("attesi");
        const QStringList tre{u"ordini@ditta a@b .pdf .xls"_s, u"io@agente .pdf"_s, u"bar@cliente .pdf"_s};
        for (const auto sicurezza : {Server::InChiaro, Server::Fidato}) {
            QTest::addRow("one message %d", sicurezza)
                << sicurezza << u""_s << QStringList{u"ordini@ditta bar@cliente io@agente .pdf .xls"_s};
            QTest::addRow("three messages %d", sicurezza) << sicurezza << u"INVIO_MAIL2=1"_s << tre;
            QTest::addRow("after FTP %d", sicurezza) << sicurezza << CON_FTP << tre;
        }
        QTest::newRow("a demonstration") << Server::InChiaro
                                         << u"INVIO_MAIL2=1 DEMO=1 EmailAgente= EMAIL_IGNORA_CLIENTE=1"_s
                                         << QStringList{u"ordini@ditta a@b ordini@velmora .pdf .xls"_s};
    }
    void eachSenderReachesItsPeople()
    {
        QFETCH(Server::Sicurezza, sicurezza);
        QFETCH(QString, impostazioni);
        Server &server = getServer(sicurezza);
        BancoInvio banco(server.getImpostazioni() + PERSONE + impostazioni);
        std::optional<ServerFTPProva> ftp;
        if (impostazioni == CON_FTP)
            ftp.emplace().imposta();
        const auto ordine = banco.ordine();
        QCOMPARE(banco.invia(), u""_s);

        const QList<QJsonObject> messaggi = server.ritira();
        QTEST(riassumi(messaggi), "attesi");
        QCOMPARE(messaggi[0]["oggetto"_L1].toString(), ordine->getOggettoEmail());
        QVERIFY(getAllegato(messaggi.last()).startsWith("%PDF") && getAllegato(messaggi.last()).contains("%%EOF"));
        QCOMPARE(banco.getStati(), u"I"_s);
        QCOMPARE(banco.getFileRimasti(), QStringList());
        if (!ftp)
            return;
        QVERIFY(messaggi.last()["a"_L1].toString().startsWith(u"Caffè \"Niccolò\"="_s));
        const QString caricato = QDir(ftp->percorso({})).entryList(QDir::Files).value(0);
        QVERIFY(ftp->leggi(caricato).contains("C7"));
        QVERIFY(!QFile::exists(HelperFile::getCartellaInterna() + u'/' + caricato));
    }

    void aServerThatNeverSaysGoodbyeIsNotWaitedFor()
    {
        for (const Server::Sicurezza sicurezza : {Server::InChiaro, Server::Fidato}) {
            BancoInvio banco(getServer(sicurezza).getImpostazioni()
                             + "INVIO_MAIL2=1 DestinatarioPredefinito=muto@ditta.example EMAIL_IGNORA_CLIENTE=1"_L1);
            banco.ordine();
            QElapsedTimer attesa;
            attesa.start();
            QCOMPARE(banco.invia(), u""_s);
            QVERIFY(attesa.elapsed() < 60'000); // half of what a server gets for an answer
            QCOMPARE(banco.getStati(), u"I"_s);
        }
    }

    /// As a phone stops what is out of sight, for longer than any server may be silent.
    void whoWasStoppedWhileTheServerCheckedAMailDoesNotSendItTwice()
    {
        Server &server = getServer();
        BancoInvio banco(server.getImpostazioni()
                         + "DestinatarioPredefinito=lento@ditta.example EMAIL_IGNORA_CLIENTE=1"_L1);
        banco.ordine();
        const auto diario = banco.avvia();
        qsizetype arrivati = 0;
        QTRY_COMPARE_WITH_TIMEOUT(arrivati += server.ritira().size(), 1, 60'000);
        secondiFermata = 300;
        const auto ripresa = qScopeGuard([] { secondiFermata = 0; });
        QCOMPARE(diario->attendi(), u""_s);
        QCOMPARE(banco.getStati(), u"I"_s);
    }

    void whoWasStoppedBeforeTheServerTookTheMailSendsIt()
    {
        Server &server = getServer();
        BancoInvio banco(server.getImpostazioni().replace(u"=127.0.0.1"_s, u"=fermo.example"_s)
                         + "EMAIL_IGNORA_CLIENTE=1"_L1);
        banco.ordine();
        const auto ripresa = qScopeGuard([] { secondiFermata = 0; });
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(server.ritira().size(), 1);
    }

    void closesWithAMailUnderWay()
    {
        if (!qEnvironmentVariableIsSet(AltroProcesso::CASA))
            QSKIP("what the other test starts");
        GestoreEmail posta;
        posta.setServer(u"muto.example"_s);
        posta.inviaEmail({{u"Bar"_s, u"bar@cliente.example"_s}}, u"Ordine"_s, u"Dieci quaderni"_s);
        QTRY_VERIFY(isNomeChiesto);
    }
    void whoGivesUpAMailAndClosesWaitsForNoNameServer()
    {
        QElapsedTimer attesa;
        attesa.start();
        QVERIFY(AltroProcesso::esegui("PostaTest", "closesWithAMailUnderWay", QDir::homePath()));
        QVERIFY(attesa.elapsed() < 60'000);
    }

    void aFailureLeavesTheOrderWaiting_data()
    {
        QTest::addColumn<Server::Sicurezza>("sicurezza");
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("errore"); // its beginning
        const QString connessione = M::m(M::EMAIL_CONNESSIONE_NON_RIUSCITA);
        for (const QString &fornitore : {u" "_s, u"INVIO_MAIL2=1 "_s, CON_FTP}) {
            const auto riga = [&](const char *nome, Server::Sicurezza sicurezza, const char *altro,
                                  const QString &errore) {
                QTest::addRow("%s, %s", nome, qPrintable(fornitore.left(13)))
                    << sicurezza << QString(fornitore + QLatin1StringView(altro)) << errore;
            };
            riga("wrong password", Server::InChiaro, "PasswordEmail=sbagliata",
                 M::m(M::GESTOREEMAIL_ERRORE_AUTENTICAZIONE));
            riga("unknown certificate", Server::Sconosciuto, "EMAIL_TLSSOCKET=1", connessione + ": SSL"_L1);
            if (fornitore == CON_FTP)
                continue;
            riga("nobody there", Server::InChiaro, "PortaEmail=1", connessione);
            riga("no login", Server::InChiaro, "UtenteEmail=", M::m(M::GESTOREEMAIL_ERRORE_COMANDO_SMTP) + ": 530"_L1);
            riga("refused company", Server::InChiaro, "DestinatarioPredefinito=nessuno@b.example",
                 M::m(M::GESTOREEMAIL_ERRORE_COMANDO_SMTP) + ": 550 No such user (nessuno@b.example)"_L1);
            riga("malformed agent", Server::InChiaro, "EmailAgente=io", M::m(M::HELPERMAIL_INDIRIZZO_ERRATO));
        }
        QTest::newRow("another's certificate") << Server::AltroNome << u""_s << QString(connessione + ": SSL"_L1);
        QTest::newRow("one refused of several")
            << Server::InChiaro << u"EmailAgente=nessuno@agente.example"_s
            << QString(M::m(M::GESTOREEMAIL_ERRORE_COMANDO_SMTP) + ": 550 No such user (nessuno@agente.example)"_L1);
        QTest::newRow("no direct file") << Server::InChiaro << u"INVIO_MAILFTP=1"_s << M::m(T::INVIO_FTP_FILE_MANCANTE);
    }
    void aFailureLeavesTheOrderWaiting()
    {
        QFETCH(Server::Sicurezza, sicurezza);
        QFETCH(QString, impostazioni);
        QFETCH(QString, errore);
        Server &server = getServer(sicurezza);
        BancoInvio banco(server.getImpostazioni() + impostazioni);
        std::optional<ServerFTPProva> ftp;
        if (impostazioni.startsWith(CON_FTP))
            ftp.emplace().imposta();
        banco.ordine();
        QCOMPARE(banco.invia().left(errore.size()), errore);
        QCOMPARE(server.ritira().size(), 0);
        QCOMPARE(banco.getStati(), u"C"_s);
        QCOMPARE(banco.getFileRimasti(), QStringList());
    }

    /// The company has the order with the first message: whatever comes of the copies, it must not get it again.
    void copiesAreNotEssential()
    {
        Server &server = getServer();
        BancoInvio banco(server.getImpostazioni() + "INVIO_MAIL2=1 ConservaPDFDopoInvio=1"_L1);
        for (const QString &indirizzo : {u"nessuno@b.example"_s, u"senza chiocciola"_s}) {
            banco.ordine();
            ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE soggetti SET email = ?"_s, {indirizzo});
            QCOMPARE(banco.invia(), u""_s);
            QVERIFY(banco.diario->contiene(indirizzo));
        }
        QCOMPARE(server.ritira().size(), 2);
        QCOMPARE(banco.getFileRimasti(), (QStringList{u"1.pdf"_s, u"2.pdf"_s}));

        OrdineProva::imposta(u"EmailAgente=nessuno@agente.example"_s);
        banco.ordine();
        const auto diario = banco.avvia();
        QString durante; // for the application may end meanwhile
        diario->suRiga = [&](const QString &riga) {
            if (riga.startsWith(M::m(T::INVIO_AGENTE)))
                durante = banco.getStati();
        };
        QCOMPARE(diario->attendi(), u""_s);
        QVERIFY(diario->contiene(u"nessuno@agente.example"_s));
        QCOMPARE(durante, u"III"_s);
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(server.ritira().size(), 1);
    }

    void onlyAGoodUploadForgivesTheMail()
    {
        Server &server = getServer();
        BancoInvio banco(server.getImpostazioni() + CON_FTP + "INVIO_IGNORA_ERRORE_MAIL=1 FTP_PERCORSO_USCITA=/in/"_L1);
        ServerFTPProva ftp;
        ftp.imposta();
        banco.ordine();
        QVERIFY(!banco.invia().isEmpty()); // there is no such folder
        QCOMPARE(server.ritira().size(), 0);

        QDir().mkpath(ftp.percorso(u"in"_s));
        OrdineProva::imposta(u"PasswordEmail=sbagliata"_s);
        FornitoreInvioMailFTP::setSaltaFTP(true);
        const QString saltato = banco.invia();
        FornitoreInvioMailFTP::setSaltaFTP(false);
        QCOMPARE(saltato, M::m(M::GESTOREEMAIL_ERRORE_AUTENTICAZIONE));
        QVERIFY(QDir(ftp.percorso(u"in"_s)).isEmpty());

        QCOMPARE(banco.invia(), u""_s);
        QVERIFY(banco.diario->contiene(M::m(T::INVIO_ERRORE_PROSEGUO)));
        QVERIFY(!QDir(ftp.percorso(u"in"_s)).isEmpty());
        QCOMPARE(banco.getStati(), u"I"_s);
    }

    /// Another device of the same login has put its order number 1 there.
    void anOrdersFileReplacesOnlyItsOwn_data()
    {
        QTest::addColumn<int>("alternativo");
        for (const int alternativo : {0, 1})
            QTest::addRow("client %d", alternativo) << alternativo;
    }
    void anOrdersFileReplacesOnlyItsOwn()
    {
        QFETCH(int, alternativo);
        const QString altrui = u"ordini_A01_1.csv"_s;
        const QString suo = u"ordini_A01_1_2.csv"_s;
        const auto prepara = [&](const QStringList &vizi = {}) {
            auto ftp = std::make_unique<ServerFTPProva>(vizi);
            ftp->imposta();
            ftp->scrivi(altrui, "another order");
            return ftp;
        };
        BancoInvio banco(
            CON_FTP + u"INVIO_HTTP2=0 INVIO_IGNORA_ERRORE_MAIL=1 PortaEmail=1 FTP_ALTERNATIVO=%1"_s.arg(alternativo));
        const auto getFile = [](const ServerFTPProva &ftp) { return QDir(ftp.percorso({})).entryList(QDir::Files); };

        // The name is his from before the upload, whatever becomes of it.
        const auto ordine = banco.ordine();
        {
            const auto ftp = prepara({u"drop=STOR"_s});
            QVERIFY(!banco.invia().isEmpty());
        }
        auto ftp = prepara();
        QFile::remove(ftp->percorso(altrui)); // collected by the company
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(getFile(*ftp), QStringList{suo});
        ftp->scrivi(altrui, "another order");

        const auto correggi = [&](const std::shared_ptr<Ordine> &quale, const QString &nota) {
            const auto aperto = OrdineProva::riletto(*quale);
            Ordini::setOrdine(aperto);
            aperto->setNota(nota);
            aperto->salva();
            QCOMPARE(banco.invia(), u""_s);
        };
        correggi(ordine, u"corretto"_s);
        QCOMPARE(getFile(*ftp), (QStringList{altrui, suo}));
        QVERIFY(ftp->leggi(suo).contains("corretto"));
        QCOMPARE(ftp->leggi(altrui), "another order"_ba);

        // What an older database has as sent lies under the plain name.
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE ordini SET filecaricato = NULL"_s);
        correggi(ordine, u"di nuovo"_s);
        QVERIFY(ftp->leggi(altrui).contains("di nuovo"));

        // A server that refused the file has none of it: its name is free for others.
        const auto secondo = banco.ordine();
        OrdineProva::imposta(u"FTP_PERCORSO_USCITA=/no/"_s);
        QVERIFY(!banco.invia().isEmpty());
        OrdineProva::imposta(u"FTP_PERCORSO_USCITA=/"_s);
        ftp->scrivi(u"ordini_A01_2.csv"_s, "another order");
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(ftp->leggi(u"ordini_A01_2.csv"_s), "another order"_ba);

        // A server that doesn't tell what it holds
        ftp = prepara({u"refuse=SIZE"_s});
        ftp->scrivi(u"ordini_A01_3.csv"_s, "another order");
        banco.ordine();
        QCOMPARE(banco.invia(), u""_s);
        QVERIFY(!getFile(*ftp).contains(u"ordini_A01_3_2.csv"_s));
    }

    void aRestoredOrderReplacesItsOwnFile_data()
    {
        QTest::addColumn<QByteArray>("altrui"); // what another device has put under the order's name
        QTest::addColumn<QString>("suo");
        QTest::newRow("under its name") << QByteArray() << u"ordini_A01_1.csv"_s;
        QTest::newRow("beside another device's") << "another order"_ba << u"ordini_A01_1_2.csv"_s;
    }
    void aRestoredOrderReplacesItsOwnFile()
    {
        QFETCH(QByteArray, altrui);
        QFETCH(QString, suo);
        ServerFTPProva ftp;
        BancoInvio banco(CON_FTP + u"INVIO_HTTP2=0 INVIO_IGNORA_ERRORE_MAIL=1 PortaEmail=1"_s);
        ftp.imposta();
        const QString nome = u"ordini_A01_1.csv"_s;
        if (!altrui.isEmpty())
            ftp.scrivi(nome, altrui);
        const QTemporaryDir cartella(HelperFile::getCartellaInterna() + "/XXXXXX"_L1);
        const QString backup = cartella.filePath(u"backup"_s), nuovo = cartella.filePath(u"nuovo"_s);
        const auto ripristina = [&] {
            QVERIFY(QFile::copy(backup, nuovo));
            ManutenzioneDB::sostituisciDatabase(nuovo, cartella.filePath(u"vecchio"_s), 0);
            QCOMPARE(BancoInvio::getStati(), u"C"_s);
        };
        banco.ordine();
        QVERIFY(Connessione::copia(ResolverCatalogo::getInstance().getFileDatabase(), backup));
        QCOMPARE(banco.invia(), u""_s);
        const auto getFile = [&ftp] { return QDir(ftp.percorso({})).entryList(QDir::Files); };
        const QStringList inviati = getFile();
        QCOMPARE(inviati.last(), suo);

        ripristina();
        OrdineProva::imposta(u"FTP_PERCORSO_USCITA=/no/"_s); // what a refusal leaves
        QVERIFY(!banco.invia().isEmpty());
        OrdineProva::imposta(u"FTP_PERCORSO_USCITA=/"_s);
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(getFile(), inviati);

        // Of another length it is another order, which the company may not have read yet.
        ftp.scrivi(suo, "yet another order");
        ripristina();
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(getFile().size(), inviati.size() + 1);
        QCOMPARE(ftp.leggi(suo), "yet another order"_ba);
        if (!altrui.isEmpty())
            QCOMPARE(ftp.leggi(nome), altrui);
    }

    void theFTPServerIsHungUpOn_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<bool>("isCaricato");
        for (const int alternativo : {0, 1}) {
            const QString client = u"FTP_ALTERNATIVO=%1 "_s.arg(alternativo);
            QTest::addRow("after the upload %d", alternativo) << client << true;
            QTest::addRow("a refused file %d", alternativo) << QString(client + "FTP_PERCORSO_USCITA=/no/"_L1) << false;
            QTest::addRow("a refused login %d", alternativo) << QString(client + "FTP_UTENTE=altro"_L1) << false;
        }
    }
    void theFTPServerIsHungUpOn()
    {
        QFETCH(QString, impostazioni);
        BancoInvio banco(getServer().getImpostazioni() + CON_FTP);
        ServerFTPProva ftp({u"closed=1"_s});
        ftp.imposta();
        OrdineProva::imposta(impostazioni);
        // It lives on, as in a run of several orders.
        const std::shared_ptr<FornitoreInvio> fornitore = FornitoreInvio::getDellAccount();
        const auto diario = std::make_shared<DiarioProva>();
        fornitore->setListener(diario);
        fornitore->invia(banco.ordine());
        QTEST(diario->attendi().isEmpty(), "isCaricato");
        QTRY_COMPARE_WITH_TIMEOUT(ftp.comandi().count(u"(closed)"_s), 1, 60'000);
    }

    void customersSheetsAndStatementArrive_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::newRow("one message") << u""_s;
        QTest::newRow("three messages") << u"INVIO_MAIL2=1"_s;
        QTest::newRow("after FTP") << CON_FTP;
    }
    void customersSheetsAndStatementArrive()
    {
        QFETCH(QString, impostazioni);
        Server &server = getServer();
        BancoInvio banco(server.getImpostazioni() + "EXCEL_2007=0 "_L1 + impostazioni); // whose texts lie in the open
        banco.ordine();
        const auto nuovo = [] { return std::make_shared<DiarioProva>(); };
        const std::array diari{nuovo(), nuovo(), nuovo()};
        // All at once: the two sheets are files of one name.
        InvioCliente::inviaScheda(banco.cliente.get(), {}, diari[0]);
        InvioCliente::inviaScheda(OrdineProva::cliente(u"Bianchi"_s).get(), u"altri@ditta.example"_s, diari[1]);
        InvioCliente::inviaEstrattoConto(banco.cliente.get(), diari[2]);
        for (const auto &diario : diari)
            QCOMPARE(diario->attendi(), u""_s);

        QStringList arrivati;
        for (const QJsonObject &messaggio : server.ritira())
            arrivati << riassumi({messaggio}).first()
                            + (getAllegato(messaggio).contains("Bianchi") ? " Bianchi"_L1 : ""_L1);
        arrivati.sort();
        QCOMPARE(arrivati,
                 (QStringList{u"altri@ditta ordini@ditta .xls Bianchi"_s, u"bar@cliente"_s, u"ordini@ditta .xls"_s}));
    }

    void singleFilesAndSheets()
    {
        Server &server = getServer();
        BancoInvio banco(server.getImpostazioni() + PERSONE);
        const QString file = HelperFile::getCartellaInterna() + "/riepilogo.csv"_L1;
        HelperFile::scriviByteSuFile(file, "1;2");
        auto diario = std::make_shared<DiarioProva>();
        FornitoreInvio::inviaFile(diario, file, u"Oggetto"_s, u""_s,
                                  std::make_shared<SoggettoEmail>(u""_s, u"x@y.example"_s), false);
        QCOMPARE(diario->attendi(), u""_s);
        QVERIFY(!QFile::exists(file));

        const ImageDescriptor articolo;
        const auto fornitore = std::make_shared<FornitoreInvioMail2>();
        fornitore->setListener(diario = std::make_shared<DiarioProva>());
        fornitore->inviaSchedaArticolo(&articolo);
        QCOMPARE(diario->attendi(), u""_s);
        QCOMPARE(riassumi(server.ritira()), (QStringList{u"x@y a@b .csv"_s, u"ordini@ditta .pdf"_s}));
    }

    void noNameReachesAnotherAccountsData_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::newRow("over the web") << u"INVIO_HTTP2=1 INVIO_FILE_CARTELLA_INTERNA=1"_s;
        QTest::newRow("one message") << u"INVIO_HTTP2=0"_s;
        QTest::newRow("three messages") << u"INVIO_HTTP2=0 INVIO_MAIL2=1"_s;
        QTest::newRow("after FTP") << u"INVIO_HTTP2=0 "_s + CON_FTP;
    }
    void noNameReachesAnotherAccountsData()
    {
        QFETCH(QString, impostazioni);
        const QString posta = getServer().getImpostazioni();
        BancoInvio banco;
        const auto accedi = [](const QString &nome) {
            const auto diario = std::make_shared<DiarioProva>();
            GestoreAccount::nuovoAccount(nome, ServizioEsempio::PASSWORD, diario);
            QCOMPARE(diario->attendi(), u""_s);
        };
        const auto getDatabase = [] { return ResolverGenerico::getInstance().getFileDatabase(); };
        accedi(u"titolare@tessaluna"_s);
        banco.ordine();
        const QString altrui = getDatabase();
        accedi(ServizioEsempio::LOGIN);
        QVERIFY(getDatabase() != altrui);
        const QByteArray prima = HelperFile::getByteArray(altrui);

        OrdineProva::imposta(posta + impostazioni
                             + " INVIA_ORDINE_EXCEL=0 INVIA_ORDINE_SIMPLE_CSV=1 CodiceAgenteDanea=A01"
                               " FORNITORE_FILE_DIRETTO=FORNITORE_FILE_XML FORNITORE_XML_PATTERN=modello.txt"_L1);
        for (const Chiave chiave : {Definizioni::DESCRIZIONE_EXPORTCSV_NOMEFILE,
                                    Definizioni::DESCRIZIONE_EXPORTXML_NOMEFILE, Definizioni::SHARE_NOME_ORDINE})
            Preferenze::setPreferenzaString(chiave, QFileInfo(altrui).fileName());
        banco.setFile(u"modello.txt"_s, "[numo]");
        ServerFTPProva ftp;
        ftp.imposta();
        banco.cliente.reset(); // it was the other account's
        const auto ordine = banco.ordine();
        const auto condiviso = std::make_shared<DiarioProva>();
        Ordini::condividi(ordine, condiviso);
        QVERIFY(!condiviso->attendi().isEmpty()); // this device has nobody to share with
        QCOMPARE(banco.invia(), u""_s);
        banco.setGuasto(banco.ORDINI, ServerProva::Guasto::ErroreServer);
        OrdineProva::imposta(u"PasswordEmail=sbagliata FTP_UTENTE=altro"_s);
        banco.ordine();
        QVERIFY(!banco.invia().isEmpty());
        QVERIFY(QFile::exists(altrui) && HelperFile::getByteArray(altrui) == prima);

        // The folder that they were written in goes with its account.
        const QString uscita = GestoreAccount::getCartellaUscita();
        while (!GestoreAccount::getLoginEsistenti().isEmpty())
            GestoreAccount::eliminaAccount(GestoreAccount::getLoginEsistenti().last());
        QVERIFY(!QFile::exists(uscita));
    }

    void theOlderSenderMailsEveryOrder()
    {
        Server &server = getServer();
        BancoInvio banco(server.getImpostazioni() + PERSONE + "INVIO_HTTP2=1 CONSERVAZIONE_ORDINI=1"_L1);
        banco.ordini(2);
        for (const Chiave fine : {T::EMAILORDINE_OPERAZIONE_COMPLETATA, T::EMAILORDINE_INVIO_ORDINI_COMPLETATO}) {
            const auto diario = std::make_shared<DiarioProva>();
            EmailOrdine::inviaTuttiGliOrdini(diario);
            QCOMPARE(diario->attendi(), u""_s);
            QCOMPARE(diario->righe.last(), M::m(fine));
        }
        const QList<QJsonObject> messaggi = server.ritira();
        QCOMPARE(riassumi(messaggi), QStringList(2, u"ordini@ditta bar@cliente io@agente a@b .pdf .xls"_s));
        QVERIFY(messaggi.first()["testo"_L1].toString().simplified().contains(u"— Tessaluna. "_s));
        QCOMPARE(banco.getStati(), u"II"_s);
    }
};

PROVA(PostaTest);
#include "PostaTest.moc"
