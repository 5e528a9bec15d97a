#include "AltroProcesso.h"
#include "BackupProva.h"
#include "DiscoPieno.h"
#include "Prova.h"
#include "backup/GestoreBackupHTTP.h"
#include "common/preferenze/AnnuncioRicarica.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreAccount.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/FornitoreNumerazione.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/Ordini.h"
#include "control/ordini/StatiOrdine.h"
#include "control/scarico/RegoleSync.h"

#include <QDirIterator>
#include <QThread>
#include <QTimer>

#include <sys/wait.h>
#include <unistd.h>

using namespace Qt::StringLiterals;

class BackupHTTPTest : public QObject
{
    Q_OBJECT

    using U = UtenteProva;
    /// The home of another device, and what it is told: the service's folder, the backup's id.
    static constexpr const char *CASA = AltroProcesso::CASA;
    static constexpr char SERVIZIO[] = "ZELVO_PROVA_SERVIZIO";
    static constexpr char ID[] = "ZELVO_PROVA_ID";
    static constexpr QLatin1StringView INDIRIZZO{"https://io:Zaffiro9@ditta.example/dati/"};
    static constexpr char SOLO_DATI[] = "ZELVO_PROVA_SOLO_DATI";
    /// When it is killed, if it is.
    static constexpr char MOMENTO[] = "ZELVO_PROVA_MOMENTO";

    static void muori() { raise(SIGKILL); }
    struct ResolverMortale : ResolverCatalogo
    {
        void dopoAperturaDatabase() override
        {
            if (contaRighe(u"ordini"_s) > 1)
                muori();
        }
    };
    static void preparaMorte(const QString &momento, ScaricoProva &servizio)
    {
        if (momento == "download"_L1) {
            const QByteArray database = HelperFile::getByteArray(
                u"%1/backup/%2/database"_s.arg(servizio.getCartellaRicevuti(), qEnvironmentVariable(ID)));
            servizio.setRisposta(u"/backup/restore.php"_s, {.corpo = database, .pezzi = 100, .pausa = 50});
            auto *spia = new QTimer(qApp);
            spia->callOnTimeout([] {
                const QDir cartella(interno(GestoreAccount::getNomeCartellaBackup({})));
                if (!cartella.isEmpty(QDir::Files | QDir::Hidden))
                    muori();
            });
            spia->start(5);
        } else if (momento == "before the swap"_L1) {
            AnnuncioRicarica::ascolta(FaseRicarica::ChiusuraAccount, [](unsigned) { muori(); });
        } else if (momento == "after the swap"_L1) {
            ResolverGenerico::setInstance(std::make_shared<ResolverMortale>());
            ResolverCatalogo::getInstance().inizializza();
        }
    }

    static QString interno(const QString &nome) { return HelperFile::getCartellaInterna() + u'/' + nome; }
    static QString getPrecedente() { return interno(u"backuphttp.old"_s); }

    /// All rows that a user would miss, the settings, and the number of his next order.
    static QStringList fotografa()
    {
        QStringList foto;
        for (const QString &tabella : {u"ordini"_s, u"righe"_s, u"soggetti"_s, u"articoli"_s}) {
            ResolverGenerico::getInstance().perOgniRiga(
                u"SELECT * FROM %1 ORDER BY id"_s.arg(tabella), {}, [&](const Riga &riga) {
                    foto.append(tabella);
                    for (int colonna = 0; colonna < riga.getNumeroColonne(); ++colonna)
                        foto.last() += u' ' + riga.getTesto(colonna);
                });
        }
        for (const auto &[chiave, valore] : Preferenze::getTuttePreferenze().toStdMap())
            foto.append(chiave + u'=' + valore);
        foto.append(u"next %1"_s.arg(Ordine().getNumeroOrdine()));
        return foto;
    }
    /// A backup with the customer Rossi; then Bianchi joins him.
    QString preparaBackup()
    {
        OrdineProva::cliente(u"Rossi"_s);
        const QString id = U::backup(m_gestore)->id;
        OrdineProva::cliente(u"Bianchi"_s);
        return id;
    }

    GestoreBackupHTTP m_gestore;

private Q_SLOTS:
    void init()
    {
        if (qEnvironmentVariableIsSet(CASA)) {
            for (const char *variabile : {"HOME", "XDG_DATA_HOME"})
                qputenv(variabile, qgetenv(CASA));
        }
        QFile::remove(getPrecedente());
    }

    void aKilledSwapLeavesBothDatabases()
    {
        CicloScaricoProva::getInstance();
        apriCatalogoNuovo();
        ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
        OrdineProva::cliente(u"Rossi"_s);
        QVERIFY(QFile::copy(resolver.getFileDatabase(), getPrecedente()));
        OrdineProva::cliente(u"Bianchi"_s);

        const auto leggiEntrambi = [&resolver] {
            resolver.inizializza();
            QStringList entrambi{U::clienti()};
            resolver.sostituisci(getPrecedente(), getPrecedente());
            entrambi.append(U::clienti());
            resolver.chiudiDatabase();
            entrambi.sort();
            return entrambi;
        };
        const QStringList attesi{u"Bianchi Rossi"_s, u"Rossi"_s};
        // The moment in which no file has the database's name is too short to be hit by chance.
        resolver.chiudiDatabase();
        QVERIFY(QFile::rename(resolver.getFileDatabase(), getPrecedente() + u'2'));
        QCOMPARE(leggiEntrambi(), attesi);

        for (int volta = 0; volta < 25; ++volta) {
            const pid_t altro = fork();
            QVERIFY(altro >= 0);
            while (altro == 0)
                resolver.sostituisci(getPrecedente(), getPrecedente());
            QThread::usleep(volta * 700);
            kill(altro, SIGKILL);
            waitpid(altro, nullptr, 0);
            QCOMPARE(leggiEntrambi(), attesi);
        }
    }

    void restoresOnANewDevice()
    {
        if (!qEnvironmentVariableIsSet(CASA))
            QSKIP("what another test starts");
        ScaricoProva servizio;
        servizio.setCartellaRicevuti(qEnvironmentVariable(SERVIZIO));
        OrdineProva::ordine({OrdineProva::rigaFuoriMagazzino(u"Posa"_s, 5)})->salva();
        OrdineProva::imposta("PROVA=propria INDIRIZZO="_L1 + INDIRIZZO);
        preparaMorte(qEnvironmentVariable(MOMENTO), servizio);
        QCOMPARE(U::ripristina(m_gestore, u"0"_s, {qEnvironmentVariable(ID), !qEnvironmentVariableIsSet(SOLO_DATI)}),
                 u""_s);
    }

    void startsAgain()
    {
        if (!qEnvironmentVariableIsSet(CASA))
            QSKIP("what another test starts");
        CicloScaricoProva::getInstance().avvioApplicazione();
        ResolverCatalogo::getInstance().apriSeChiuso();
        QCOMPARE(Preferenze::getPreferenzaString(u"PasswordEmail"), u""_s);
        QCOMPARE(Preferenze::getPreferenzaString(Definizioni::LOGIN_PASSWORD), ServizioEsempio::PASSWORD);
        QCOMPARE(Preferenze::getPreferenzaString(u"INDIRIZZO"), INDIRIZZO);
        QVERIFY(!QFile::exists(interno(GestoreAccount::getNomeCartellaBackup({}))));
        HelperFile::scriviStringaSuFile(qEnvironmentVariable(CASA) + "/foto"_L1, fotografa().join(u'\1'));
    }

    void aLostDeviceLosesNothingButPasswords()
    {
        ScaricoProva servizio;
        QCOMPARE(servizio.scarica(), u""_s);
        const auto articolo = OrdineProva::articolo(u"Caffè"_s, 10);
        for (int i = 1; i <= 3; ++i)
            OrdineProva::ordine({OrdineProva::riga(articolo, i)})->salva();
        OrdineProva::imposta(u"BACKUP_HTTP_ZIP=1 MODELLO=a|b\nc|d RIGHE=uno\r\ndue\r\n VUOTA= PasswordEmail=segreta "
                             "PRESTASHOP_KEY=segreta"_s);
        const auto utente = U::backup(m_gestore);
        QCOMPARE(utente->attendi(), u""_s);
        QCOMPARE(servizio.richieste.last().campi().value(u"nomefile1"_s), u"backup.zip"_s);
        const QByteArray preferenze = HelperFile::getByteArray(interno(u"backup_pref.txt"_s));
        QVERIFY(!preferenze.contains("segreta") && !preferenze.contains("PRESTASHOP") && !preferenze.contains("AUTH_"));

        const QTemporaryDir casa;
        qputenv(SERVIZIO, servizio.getCartellaRicevuti().toUtf8());
        qputenv(ID, utente->id.toUtf8());
        QVERIFY(AltroProcesso::esegui("BackupHTTPTest", "restoresOnANewDevice", casa.path()));
        QVERIFY(AltroProcesso::esegui("BackupHTTPTest", "startsAgain", casa.path()));
        const QStringList dopo = HelperFile::getStringaDaFile(casa.filePath(u"foto"_s)).split(u'\1');
        const QStringList prima = fotografa();
        QVERIFY(prima.last().endsWith("00004"_L1));
        for (const QString &voce : prima) // the other device's service has another port
            QVERIFY2(dopo.contains(voce) || voce.startsWith("URLBase="_L1), qPrintable(voce));
    }

    void aKilledRestoreLeavesTheOldDataOrTheNew_data()
    {
        QTest::addColumn<QString>("momento");
        QTest::addColumn<bool>("isConImpostazioni");
        QTest::addColumn<int>("ordini");
        QTest::newRow("in the download") << u"download"_s << true << 1;
        QTest::newRow("before the swap") << u"before the swap"_s << true << 1;
        QTest::newRow("after the swap") << u"after the swap"_s << true << 2;
        QTest::newRow("after it, without settings") << u"after the swap"_s << false << 2;
    }
    void aKilledRestoreLeavesTheOldDataOrTheNew()
    {
        QFETCH(const QString, momento);
        QFETCH(const bool, isConImpostazioni);
        QFETCH(const int, ordini);
        ScaricoProva servizio;
        for (int i = 0; i < 2; ++i)
            OrdineProva::ordine({OrdineProva::rigaFuoriMagazzino(u"Posa"_s, 5)})->salva();
        OrdineProva::imposta("PROVA=salvata INDIRIZZO="_L1 + INDIRIZZO);
        qputenv(ID, U::backup(m_gestore)->id.toUtf8());
        qputenv(SERVIZIO, servizio.getCartellaRicevuti().toUtf8());
        qputenv(MOMENTO, momento.toUtf8());
        if (!isConImpostazioni)
            qputenv(SOLO_DATI, "1");
        const QTemporaryDir casa;
        const bool isSopravvissuto = AltroProcesso::esegui("BackupHTTPTest", "restoresOnANewDevice", casa.path());
        qunsetenv(MOMENTO);
        qunsetenv(SOLO_DATI);
        QVERIFY(!isSopravvissuto);
        for (QDirIterator file(casa.path(), QDir::Files | QDir::Hidden, QDirIterator::Subdirectories);
             file.hasNext();) {
            const QString nome = file.next();
            QVERIFY2(!HelperFile::getByteArray(nome).contains("Zaffiro9"), qPrintable(nome));
        }

        QVERIFY(AltroProcesso::esegui("BackupHTTPTest", "startsAgain", casa.path()));
        const QStringList dopo = HelperFile::getStringaDaFile(casa.filePath(u"foto"_s)).split(u'\1');
        QCOMPARE(dopo.filter(QRegularExpression(u"^ordini "_s)).size(), ordini);
        QVERIFY(dopo.contains(ordini == 2 && isConImpostazioni ? u"PROVA=salvata"_s : u"PROVA=propria"_s));
        QCOMPARE(dopo.last().right(5).toInt(), ordini + 1);
    }

    void settingsComeOnlyWithTheirDatabase()
    {
        ScaricoProva servizio;
        OrdineProva::imposta(u"PROVA=prima"_s);
        const QString id = preparaBackup();
        OrdineProva::imposta(u"PROVA=dopo"_s);
        const QString cartella = servizio.getCartellaRicevuti() + u"/backup/%1/"_s.arg(id);
        const QByteArray database = HelperFile::getByteArray(cartella + "database"_L1);
        for (const QString &sql : {u"DROP TABLE righe"_s, u"CREATE VIEW righe AS SELECT 1"_s})
            Connessione(cartella + "database"_L1).esegui(sql);
        QVERIFY(!U::ripristina(m_gestore, u"0"_s, {id, true}).isEmpty());
        ManutenzioneDB::concludiRipristino();
        QCOMPARE(Preferenze::getPreferenzaString(u"PROVA"), u"dopo"_s);

        // Rubbish in their place changes nothing: after the next try the old version is still the user's own.
        HelperFile::scriviByteSuFile(cartella + "database"_L1, database);
        HelperFile::scriviByteSuFile(cartella + "settings"_L1, "\x01\xfe|\x02\r\nPROVA|x");
        QVERIFY(
            U::ripristina(m_gestore, u"0"_s, {id, true}).startsWith(M::m(MCatalogo::BACKUP_HTTP_ERRORE_IMPOSTAZIONI)));
        QCOMPARE(U::clienti(), u"Bianchi Rossi"_s);
        QCOMPARE(U::ripristina(m_gestore, u"0"_s, {id, false}), u""_s);
        QCOMPARE(U::clienti(), u"Rossi"_s);
        QCOMPARE(Preferenze::getPreferenzaString(u"PROVA"), u"dopo"_s);

        // Where the counters can't be stored, no database comes.
        const QString precedente = U::elenca(m_gestore).at(1).getId();
        QVERIFY((DiscoPieno(100), U::ripristina(m_gestore, precedente)).endsWith(M::m(M::IMPOSTAZIONI_SENZA_SPAZIO)));
        QCOMPARE(U::clienti(), u"Rossi"_s);
        QCOMPARE(U::ripristina(m_gestore, precedente), u""_s);
        QCOMPARE(U::clienti(), u"Bianchi Rossi"_s);
    }

    void theRestoredSettingsSayWhichCounterIsRaised()
    {
        ScaricoProva servizio;
        OrdineProva::imposta(u"NUMERAZIONE=NUMERAZIONE_N"_s);
        const auto numerazione = OperazioniPianificateCatalogo::getFornitoreNumerazione();
        const qint64 adesso = QDateTime::currentMSecsSinceEpoch();
        numerazione->setUltimoNumero({}, adesso, 8);
        for (int i = 0; i < 2; ++i)
            OrdineProva::ordine({OrdineProva::rigaFuoriMagazzino(u"Posa"_s, 5)})->salva();
        numerazione->setUltimoNumero({}, adesso, 0); // as when they were saved between the dump and the copy
        const QString id = U::backup(m_gestore)->id;
        OrdineProva::imposta(u"NUMERAZIONE="_s);
        QCOMPARE(U::ripristina(m_gestore, u"0"_s, {id, true}), u""_s);
        QCOMPARE(Ordine().getNumeroOrdine(), 11);
    }

    void aRestoreCanBeUndoneAndRedone()
    {
        ScaricoProva servizio;
        Preferenze::setPreferenzaString(u"PROVA", u"prima"_s);
        const QString id = preparaBackup();
        const QMap<QString, QString> campi = servizio.richieste.last().campi();
        QCOMPARE(campi.keys().join(u' '), u"app file0 file1 nomefile0 nomefile1"_s);
        QCOMPARE(campi.value(u"nomefile1"_s), u"zelvocatalog.sqlite"_s);
        QVERIFY(!QFile::exists(interno(GestoreAccount::getNomeCartellaBackup({}))));
        QCOMPARE(U::elenca(m_gestore).size(), 1);

        Preferenze::setPreferenzaString(u"PROVA", u"dopo"_s);
        Ordini::nuovoOrdine({});
        QCOMPARE(U::ripristina(m_gestore, u"0"_s, {id + u' ', false}), u""_s);
        QCOMPARE(U::clienti(), u"Rossi"_s);
        QCOMPARE(Preferenze::getPreferenzaString(u"PROVA"), u"dopo"_s);
        QVERIFY(!Ordini::getOrdine());

        const QString precedente = U::elenca(m_gestore).at(1).getId();
        QCOMPARE(U::ripristina(m_gestore, precedente), u""_s);
        QCOMPARE(U::clienti(), u"Bianchi Rossi"_s);
        QCOMPARE(U::ripristina(m_gestore, precedente), u""_s);
        QCOMPARE(U::clienti(), u"Rossi"_s);
    }

    void anotherCompanysDataComesOnlyAfterAYes()
    {
        ScaricoProva servizio;
        const QString id = preparaBackup();
        OrdineProva::imposta(u"CIFRATURA_ID_AZIENDA=altra"_s);
        QCOMPARE(U::ripristina(m_gestore, u"0"_s, {id, false, false}), u""_s); // no error: it was his own wish
        QCOMPARE(U::clienti(), u"Bianchi Rossi"_s);
        QCOMPARE(U::ripristina(m_gestore, u"0"_s, {id, false, true}), u""_s);
        QCOMPARE(U::clienti(), u"Rossi"_s);
    }

    void theOpenOrderOutlivesARestore()
    {
        ScaricoProva servizio;
        const auto articolo = OrdineProva::articolo(u"Caffè"_s, 10);
        const auto apri = [&articolo](double quantita) {
            Ordini::setOrdine(OrdineProva::ordine({OrdineProva::riga(articolo, quantita)}));
            AntiCRASH::dopoAggiuntaRiga();
        };
        const auto recupera = [] {
            return AntiCRASH::getOrdineTemporaneo() ? Ordini::getOrdine()->getTotalePezzi() : 0.0;
        };
        apri(1);
        const QString id = U::backup(m_gestore)->id;
        apri(7);
        QCOMPARE(U::ripristina(m_gestore, u"0"_s, {id, true}), u""_s);
        QVERIFY(!Ordini::getOrdine());
        QCOMPARE(recupera(), 7.0);

        // Where none is open, the one that was open at the backup comes back.
        Ordini::setOrdine(nullptr);
        AntiCRASH::eliminaOrdineTemporaneo();
        QCOMPARE(U::ripristina(m_gestore, u"0"_s, {id, true}), u""_s);
        QCOMPARE(recupera(), 1.0);
        Ordini::setOrdine(nullptr);
        AntiCRASH::eliminaOrdineTemporaneo();
    }

    void noNumberIsGivenTwice()
    {
        ScaricoProva servizio;
        const auto ordina = [] {
            const auto ordine = OrdineProva::ordine({OrdineProva::rigaFuoriMagazzino(u"Posa"_s, 5)});
            ordine->salva();
            return ordine->getNumeroOrdine() % 100'000;
        };
        QCOMPARE(ordina(), 1);
        const QString id = U::backup(m_gestore)->id;
        QCOMPARE(ordina(), 2);
        QCOMPARE(U::ripristina(m_gestore, u"0"_s, {id, true}), u""_s);
        QCOMPARE(ordina(), 3); // the second one may be with the company

        OperazioniPianificateCatalogo::getFornitoreNumerazione()->setUltimoNumero(
            {}, QDateTime::currentMSecsSinceEpoch(), 0);
        QCOMPARE(U::ripristina(m_gestore, u"0"_s, {id, false}), u""_s);
        QCOMPARE(ordina(), 2);
    }

    void whatWasSentStaysOffTheOlderStock_data()
    {
        QTest::addColumn<bool>("isVecchia");
        QTest::newRow("sent since the Update") << false;
        QTest::newRow("sent since the stock was written") << true;
    }
    void whatWasSentStaysOffTheOlderStock()
    {
        QFETCH(const bool, isVecchia);
        ScaricoProva servizio;
        const auto articolo = OrdineProva::articolo(u"A"_s, 10);
        const auto scarica = [&articolo](std::optional<qint64> scritta = {}) {
            QTest::qSleep(2);
            RegoleSync::notificaInizioSync();
            QTest::qSleep(3);
            articolo->salva();
            RegoleSync::notaScorta(scritta.value_or(QDateTime::currentMSecsSinceEpoch()));
            RegoleSync::notaRiuscita();
            HelperDisponibilita::azzeraOrdinati();
        };
        const auto getOrdinati = [&articolo] {
            HelperDisponibilita::azzeraStimata();
            return HelperDisponibilita::getQuantitaOrdinata(articolo->getId());
        };
        const auto invia = [&articolo](double quantita) {
            const auto ordine = OrdineProva::ordine({OrdineProva::riga(articolo, quantita)});
            ordine->salva();
            QTest::qSleep(2);
            StatiOrdine::setInviato(*ordine, false);
        };
        invia(2);
        scarica();
        const qint64 notte = QDateTime::currentMSecsSinceEpoch();
        QTest::qSleep(2);
        invia(3);
        if (isVecchia) // an Update brings it once more
            scarica(notte);
        invia(1);
        QCOMPARE(getOrdinati(), 4.0);
        const QString id = U::backup(m_gestore)->id;
        QCOMPARE(U::ripristina(m_gestore, u"0"_s, {id, false}), u""_s);
        scarica(notte);
        QCOMPARE(getOrdinati(), 4.0);
        scarica();
        QCOMPARE(getOrdinati(), 0.0);
        for (const bool isConImpostazioni : {false, true}) {
            QCOMPARE(U::ripristina(m_gestore, u"0"_s, {id, isConImpostazioni}), u""_s);
            QCOMPARE(getOrdinati(), 4.0);
        }
    }

    void theCopiedMessageRestores()
    {
        ScaricoProva servizio;
        const QString messaggio = M::m(MCatalogo::BACKUP_HTTP_ID_CONFIRMED) + ": "_L1 + preparaBackup() + u'\n';
        QCOMPARE(U::ripristina(m_gestore, u"0"_s, {messaggio, false}), u""_s);
        QCOMPARE(U::clienti(), u"Rossi"_s);
    }

    void aDamagedDatabaseSaysSoAndIsReplaced_data()
    {
        QTest::addColumn<int>("inizio");
        QTest::newRow("its pages") << 100;
        QTest::newRow("from its first byte") << 0;
    }
    void aDamagedDatabaseSaysSoAndIsReplaced()
    {
        QFETCH(int, inizio);
        ScaricoProva servizio;
        const QString id = preparaBackup();
        ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
        resolver.chiudiDatabase();
        QByteArray byte = HelperFile::getByteArray(resolver.getFileDatabase());
        HelperFile::scriviByteSuFile(resolver.getFileDatabase(), byte.replace(inizio, 30'000, QByteArray(30'000, 'x')));

        const QString atteso = M::m(M::DATABASE_DANNEGGIATO);
        try {
            resolver.inizializza();
            QFAIL("It opens");
        } catch (const Errore &errore) {
            QCOMPARE(errore.messaggio(), atteso);
            QVERIFY(errore.numero() != 0);
        }
        QCOMPARE(U::backup(m_gestore)->attendi(), atteso);
        QCOMPARE(U::ripristina(m_gestore, u"0"_s, {id, false}), u""_s);
        QCOMPARE(U::clienti(), u"Rossi"_s);
    }

    void aFailedRestoreChangesNothing_data()
    {
        QTest::addColumn<QString>("caso");
        for (const char *caso : {"cancelled", "short id", "unknown id", "cut", "web page", "empty", "damaged",
                                 "foreign", "won't open", "download began"})
            QTest::newRow(caso) << QString::fromLatin1(caso);
    }
    void aFailedRestoreChangesNothing()
    {
        QFETCH(const QString, caso);
        ScaricoProva servizio;
        const QString id = preparaBackup();
        const QString percorso = u"/backup/restore.php"_s;
        const QString file = servizio.getCartellaRicevuti() + u"/backup/%1/database"_s.arg(id);
        std::any risposta = id;
        std::optional<TrasferimentoInCorso> scarico;
        if (caso == "cancelled"_L1)
            risposta.reset();
        else if (caso == "short id"_L1)
            risposta = u"1234"_s;
        else if (caso == "unknown id"_L1)
            risposta = u"12345"_s;
        else if (caso == "cut"_L1 || caso == "web page"_L1)
            servizio.setGuasto(percorso,
                               caso == "cut"_L1 ? ServerProva::Guasto::Taglio : ServerProva::Guasto::PaginaWeb);
        else if (caso == "empty"_L1)
            servizio.setRisposta(percorso, {});
        else if (caso == "damaged"_L1)
            HelperFile::scriviByteSuFile(file,
                                         HelperFile::getByteArray(file).replace(4096, 8192, QByteArray(8192, 'x')));
        else if (caso == "foreign"_L1)
            Connessione(file).esegui(u"DROP TABLE informazioni"_s);
        else if (caso == "won't open"_L1)
            for (const QString &sql : {u"DROP TABLE righe"_s, u"CREATE VIEW righe AS SELECT 1"_s})
                Connessione(file).esegui(sql);
        else
            servizio.setGestore(percorso, [&](const auto &) {
                scarico.emplace();
                return ServerProva::Risposta{HelperFile::getByteArray(file)};
            });

        const auto utente = U::esegui(m_gestore, [this] { m_gestore.eseguiRestore(u"0"_s); }, {risposta, false});
        scarico.reset();
        QCOMPARE(utente->esiti.size(), 1);
        QVERIFY(!utente->attendi().isEmpty());
        QCOMPARE(utente->attendi() == M::m(MCatalogo::BACKUP_HTTP_ID_ERRATO), caso.endsWith(" id"_L1));
        QCOMPARE(U::clienti(), u"Bianchi Rossi"_s);
        QCOMPARE(U::elenca(m_gestore).size(), 1);
        QVERIFY(!TrasferimentoInCorso::isAttivo());
    }

    void aFailedBackupSaysSoOnce_data()
    {
        QTest::addColumn<QByteArray>("risposta");
        QTest::addColumn<int>("stato");
        QTest::addColumn<QString>("atteso");
        const QString vuota = M::m(M::HELPERURL_RISPOSTA_VUOTA);
        QTest::newRow("an error beside the id") << "<r><id>12345</id><err>Pieno</err></r>"_ba << 200 << u"Pieno"_s;
        QTest::newRow("neither") << "<r/>"_ba << 200 << vuota;
        QTest::newRow("no XML") << "ok"_ba << 200 << vuota;
        QTest::newRow("an error status") << "<r><id>12345</id></r>"_ba << 500 << u"500"_s;
    }
    void aFailedBackupSaysSoOnce()
    {
        QFETCH(const QByteArray, risposta);
        QFETCH(const int, stato);
        QFETCH(const QString, atteso);
        ScaricoProva servizio;
        servizio.setRisposta(u"/backup/backup.php"_s, {risposta, stato});
        const auto utente = U::backup(m_gestore);
        QTest::qWait(20);
        QCOMPARE(utente->esiti.size(), 1);
        QVERIFY2(utente->attendi().endsWith(atteso), qPrintable(utente->attendi()));
        QVERIFY(!TrasferimentoInCorso::isAttivo());
    }

    void nothingIsSentWithoutAWholeCopy()
    {
        ScaricoProva servizio;
        servizio.richieste.clear();
        QVERIFY(!(DiscoPieno(16'000), U::backup(m_gestore)->attendi()).isEmpty());
        ResolverCatalogo::getInstance().eliminaDatabase();
        QCOMPARE(U::backup(m_gestore)->attendi(), M::m(MCatalogo::BACKUP_DATABASE_ASSENTE));
        QVERIFY(servizio.richieste.isEmpty());
        ResolverCatalogo::getInstance().inizializza();
    }

    void aDumpBringsNoSecretAndNoUser()
    {
        ScaricoProva servizio;
        const QString file = interno(GestoreBackupHTTP::FILE_PREFERENZE);
        HelperFile::scriviByteSuFile(file, "AUTH_PASSWORD|\nAUTH_UTENTE|altro\nFTP_PASSWORD_WIN|x\nPROVA|1\n");
        GestoreBackupHTTP::rimpiazzaImpostazioni();
        QCOMPARE(Preferenze::getPreferenzaString(u"PROVA"), u"1"_s);
        QCOMPARE(Preferenze::getPreferenzaString(u"AUTH_PASSWORD"), ServizioEsempio::PASSWORD);
        QCOMPARE(Preferenze::getPreferenzaString(u"AUTH_UTENTE"), u"mario"_s);
        QCOMPARE(Preferenze::getPreferenzaString(u"FTP_PASSWORD_WIN"), u""_s);
        HelperFile::scriviByteSuFile(file, "<html><script>a || b</script></html>");
        QVERIFY_THROWS_EXCEPTION(Errore, GestoreBackupHTTP::rimpiazzaImpostazioni());
    }
};

PROVA(BackupHTTPTest);
#include "BackupHTTPTest.moc"
