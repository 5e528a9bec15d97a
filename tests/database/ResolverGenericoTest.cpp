#include "DatabaseProva.h"
#include "DiscoPieno.h"
#include "Prova.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"
#include "common/testi/M.h"
#include "database/QueryCache.h"

#include <QDir>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class ResolverGenericoTest : public QObject
{
    Q_OBJECT

    QTemporaryDir m_applicazione;
    QTemporaryDir m_immagini;

    static ResolverGenerico &resolver() { return ResolverGenerico::getInstance(); }
    static void salvaScaffale(const QString &nome)
    {
        Scaffale scaffale;
        scaffale.m_nome = nome;
        scaffale.salva();
    }
    static QStringList nomi() { return resolver().getValoriCampoQuery(u"SELECT nome FROM scaffali ORDER BY nome"_s); }
    static void scrivi(const QString &file, const QByteArray &contenuto)
    {
        HelperFile::scriviByteSuFile(file, contenuto);
    }

private Q_SLOTS:
    void init()
    {
        HelperFile::setCartellaApp(m_applicazione.path());
        PreferenzeStaticheCommon::cartellaImmagini = m_immagini.path();
        ResolverGenerico::setInstance(std::make_shared<ResolverProva>());
        resolver().eliminaDatabase();
        QFile::remove(resolver().getFileOld());
        Preferenze::setPreferenzaBoolean(Definizioni::BUNDLECOPIATO, false);
    }

    void cleanup() { QDir(m_applicazione.filePath(u"bundle"_s)).removeRecursively(); }

    void refusesStatementsWhileItIsClosed()
    {
        QVERIFY(!resolver().isInizializzato());
        QVERIFY_THROWS_EXCEPTION(Errore, nomi());
        resolver().inizializza();
        QVERIFY(resolver().isInizializzato());
        resolver().chiudiDatabase();
        QVERIFY_THROWS_EXCEPTION(Errore, nomi());
    }

    void aNewFileIsStampedAndNotSeededWithoutABundle()
    {
        resolver().inizializza();
        QCOMPARE(resolver().getValoriCampoQuery(u"SELECT versione FROM informazioni"_s), QStringList{u"0"_s});
        QVERIFY(!Preferenze::getPreferenzaBoolean(Definizioni::BUNDLECOPIATO));
    }

    void copiesTheShippedDatabaseAndPicturesOnce()
    {
        resolver().inizializza();
        salvaScaffale(u"ship"_s);
        resolver().chiudiDatabase();
        const QDir bundle(m_applicazione.filePath(u"bundle"_s));
        bundle.mkpath(u"."_s);
        QVERIFY(QFile::rename(resolver().getFileDatabase(), bundle.filePath(u"prova.sqlite"_s)));
        scrivi(bundle.filePath(u"A.JPG"_s), "nuova");
        scrivi(bundle.filePath(u"presente.jpg"_s), "nuova");
        scrivi(bundle.filePath(u"listino.XML"_s), "x");
        scrivi(bundle.filePath(u"leggimi.txt"_s), "x");
        scrivi(m_immagini.filePath(u"presente.jpg"_s), "vecchia");

        resolver().setIgnoraBundle(true);
        resolver().inizializza();
        QCOMPARE(nomi(), QStringList());
        resolver().eliminaDatabase();

        resolver().setIgnoraBundle(false);
        resolver().inizializza();
        QCOMPARE(nomi(), QStringList{u"ship"_s});
        QCOMPARE(QDir(m_immagini.path()).entryList(QDir::Files, QDir::Name),
                 (QStringList{u"A.JPG"_s, u"listino.XML"_s, u"presente.jpg"_s}));
        QCOMPARE(HelperFile::getStringaDaFile(m_immagini.filePath(u"presente.jpg"_s)), u"vecchia"_s);
        QVERIFY(Preferenze::getPreferenzaBoolean(Definizioni::BUNDLECOPIATO));

        resolver().eliminaDatabase();
        QVERIFY(!resolver().isInizializzato());
        resolver().inizializza();
        QCOMPARE(nomi(), QStringList());
    }

    void bringsBackTheOldCopy()
    {
        resolver().inizializza();
        QVERIFY(!resolver().ripristinaOld());
        QVERIFY(resolver().isInizializzato());
        salvaScaffale(u"old"_s);
        QVERIFY(resolver().creaFileOld());
        resolver().inizializza();
        salvaScaffale(u"new"_s);
        QVERIFY(resolver().ripristinaOld());
        resolver().inizializza();
        QCOMPARE(nomi(), QStringList{u"old"_s});

        resolver().eliminaDatabase();
        QVERIFY(!resolver().creaFileOld()); // and the copy that is there stays
        QVERIFY(resolver().ripristinaOld());
        resolver().inizializza();
        QCOMPARE(nomi(), QStringList{u"old"_s});
    }

    void aRestoredFileIsSafeFromAnUnfinishedWriteOfTheOther()
    {
        resolver().inizializza();
        salvaScaffale(u"old"_s);
        resolver().creaFileOld();
        scrivi(resolver().getFileDatabase() + "-journal"_L1, "half written");
        QVERIFY(resolver().ripristinaOld());
        QVERIFY(!QFile::exists(resolver().getFileDatabase() + "-journal"_L1));
    }

    void copiesAFileWithoutWhatAKilledRunLeftHalfWritten()
    {
        resolver().inizializza();
        salvaScaffale(u"safe"_s);
        resolver().eseguiQueryUpdate(u"INSERT INTO scaffali (id, nome) WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL "
                                     "SELECT i + 1 FROM n WHERE i < 5000) SELECT -i, 'x' FROM n"_s);
        const QString file = resolver().getFileDatabase();
        const QString giornale = file + "-journal"_L1;
        // With so small a cache the pages of an open transaction are in the file already.
        resolver().eseguiQueryUpdate(u"PRAGMA cache_size = 5"_s);
        Transazioni::Cammino cammino(resolver().getTransazioni());
        const Transazioni::Fetta fetta(cammino);
        resolver().eseguiQueryUpdate(u"UPDATE scaffali SET nome = 'half'"_s);
        const QByteArray scritto = HelperFile::getByteArray(file);
        const QByteArray annotato = HelperFile::getByteArray(giornale);
        resolver().chiudiDatabase();
        QVERIFY(scritto.contains("half"));
        scrivi(file, scritto);
        scrivi(giornale, annotato);

        QVERIFY(resolver().creaFileOld());
        QVERIFY(resolver().ripristinaOld());
        resolver().inizializza();
        QCOMPARE(resolver().eseguiQueryUpdate(u"SELECT COUNT(*) AS numero FROM scaffali WHERE nome = 'half'"_s), 0U);
        QCOMPARE(resolver().getValoriCampoQuery(u"PRAGMA integrity_check"_s), QStringList{u"ok"_s});
    }

    void keepsAJournalThatIsStillNeeded()
    {
        resolver().inizializza();
        salvaScaffale(u"safe"_s);
        Connessione altra(resolver().getFileDatabase());
        altra.esegui(u"BEGIN"_s);
        altra.esegui(u"UPDATE scaffali SET nome = 'half'"_s);
        QVERIFY(!resolver().creaFileOld());
        QVERIFY(QFile::exists(resolver().getFileDatabase() + "-journal"_L1));
        QVERIFY(!resolver().isOldEsistente());
    }

    void aFullDiskRestoresNothing()
    {
        resolver().inizializza();
        salvaScaffale(u"old"_s);
        QVERIFY(resolver().creaFileOld());
        resolver().inizializza();
        salvaScaffale(u"new"_s);
        QVERIFY(!(DiscoPieno(1024), resolver().ripristinaOld()));
        resolver().inizializza();
        QCOMPARE(nomi(), (QStringList{u"new"_s, u"old"_s}));
    }

    void saysWhyAFileDoesNotOpen()
    {
        scrivi(resolver().getFileDatabase(), QByteArray(4096, 'x'));
        try {
            resolver().inizializza();
            QFAIL("opened");
        } catch (const Errore &errore) {
            QCOMPARE(errore.messaggio(), M::m(M::DATABASE_DANNEGGIATO));
        }
        QVERIFY(!resolver().isInizializzato());
        QVERIFY_THROWS_EXCEPTION(Errore, resolver().inizializza(u"Password1"_s));
    }

    void readsADatabaseBesideTheApplication()
    {
        resolver().inizializza();
        salvaScaffale(u"far"_s);
        resolver().chiudiDatabase();
        QVERIFY(QFile::copy(resolver().getFileDatabase(), m_applicazione.filePath(u"altro.sqlite"_s)));
        resolver().eliminaDatabase();
        resolver().inizializza();
        const auto esterno = resolver().getConnectionEsterna(u"altro.sqlite"_s);
        const auto letti = resolver().getListaQuerySync(u"SELECT * FROM scaffali"_s, Scaffale::TIPO, {}, esterno.get());
        QCOMPARE(letti.size(), 1);
        QVERIFY_THROWS_EXCEPTION(Errore, esterno->esegui(u"DELETE FROM scaffali"_s));
        QVERIFY_THROWS_EXCEPTION(Errore, resolver().getConnectionEsterna(u"manca.sqlite"_s));
    }

    void answersHowManyRowsAStatementChanged()
    {
        resolver().inizializza();
        for (const QString &nome : {u"a"_s, u"b"_s, u"c"_s})
            salvaScaffale(nome);
        QCOMPARE(resolver().eseguiQueryUpdate(u"DELETE FROM scaffali WHERE nome > ?"_s, {u"a"_s}), 2U);
        QCOMPARE(resolver().eseguiQueryUpdate(u"CREATE INDEX prova ON scaffali (nome)"_s), 0U);
        QCOMPARE(resolver().eseguiQueryUpdate(u"DELETE FROM scaffali WHERE nome = 'z'"_s), 0U);
        QCOMPARE(resolver().eseguiQueryUpdate(u"SELECT COUNT(*) AS numero FROM scaffali"_s), 1U);
        QCOMPARE(resolver().eseguiQueryUpdate(u"SELECT nome FROM scaffali"_s), 0U);
    }

    void readsValuesAsTexts_data()
    {
        QTest::addColumn<QString>("query");
        QTest::addColumn<QStringList>("attesi");
        QTest::newRow("nothing to sum up is null")
            << u"SELECT MAX(nome) FROM scaffali WHERE peso > 9"_s << QStringList{u"null"_s};
        QTest::newRow("empty texts are left out")
            << u"SELECT nome FROM scaffali ORDER BY nome"_s << QStringList{u"a"_s, u"b"_s};
        QTest::newRow("numbers are plain")
            << u"SELECT peso FROM scaffali ORDER BY nome"_s << QStringList{u"1"_s, u"2.5"_s, u"3"_s};
    }
    void readsValuesAsTexts()
    {
        QFETCH(QString, query);
        resolver().inizializza();
        resolver().eseguiQueryUpdate(
            u"INSERT INTO scaffali (id, nome, peso) VALUES (1, '', 1), (2, 'a', 2.5), (3, 'b', 3)"_s);
        QTEST(resolver().getValoriCampoQuery(query), "attesi");
    }

    void theLastValueOfAKeyCounts()
    {
        resolver().inizializza();
        QHash<QString, QString> mappa{{u"C"_s, u"0"_s}};
        resolver().getValoriMappa(
            u"SELECT 1 AS v, 'A' AS k UNION ALL SELECT 2, 'A' UNION ALL SELECT NULL, 'B' ORDER BY 1 DESC"_s, mappa);
        QCOMPARE(mappa, (QHash<QString, QString>{{u"A"_s, u"1"_s}, {u"B"_s, u"null"_s}, {u"C"_s, u"0"_s}}));
    }

    void searchesFromTheStartOrAnywhere()
    {
        resolver().inizializza();
        for (const QString &nome : {u"rossi"_s, u"ROSA"_s, u"carro"_s})
            salvaScaffale(nome);
        const QString query = u"SELECT * FROM scaffali WHERE nome LIKE @ricerca"_s;
        QCOMPARE(resolver().getListaRicerca(Scaffale::TIPO, u"ro"_s, false, query).size(), 2);
        QCOMPARE(resolver().getListaRicerca(Scaffale::TIPO, u"ro"_s, true, query).size(), 3);
    }

    void remembersTheLastResults()
    {
        QueryCache cache(2);
        cache.setQuery(u"A"_s, QStringList{u"a"_s});
        cache.setQuery(u"B"_s, QStringList{u"b"_s});
        cache.setQuery(u"C"_s, 3);
        QVERIFY(!cache.getRisultatoObject(u"A"_s));
        QCOMPARE(cache.getRisultato<QStringList>(u"B"_s), QStringList{u"b"_s});
        QVERIFY(!cache.getRisultato<QStringList>(u"C"_s)); // of another kind, and now in front
        cache.setQuery(u"D"_s, 4);
        QVERIFY(cache.getRisultatoObject(u"C"_s));
        QVERIFY(!cache.getRisultatoObject(u"B"_s));
    }

    void knowsAStrongPassword_data()
    {
        QTest::addColumn<QString>("password");
        QTest::addColumn<bool>("valida");
        QTest::newRow("strong") << u"Abcdefg1"_s << true;
        QTest::newRow("short") << u"Abcdef1"_s << false;
        QTest::newRow("no digit") << u"Abcdefgh"_s << false;
        QTest::newRow("no capital") << u"abcdefg1"_s << false;
        QTest::newRow("no small letter") << u"ABCDEFG1"_s << false;
    }
    void knowsAStrongPassword()
    {
        QFETCH(QString, password);
        QTEST(ResolverGenerico::isPasswordValida(password), "valida");
    }
};

PROVA(ResolverGenericoTest);
#include "ResolverGenericoTest.moc"
