/*
 * Opens catalogue files of different ages and states and checks that inizializza() brings them to
 * the current schema without losing rows. invecchia() turns the new file from init() into an old
 * one; a test then adds rows or breaks something, calls riapri() and reads the result with plain
 * SQL or through objects. The order matters: rows added after invecchia() have the old columns and
 * go through the upgrade. Further tests cover the file of each account, the order of lists,
 * searches, refused requests and the register of changes.
 */
#include "objects/ResolverCatalogo.h"
#include "DiscoPieno.h"
#include "Prova.h"
#include "common/Ganci.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "objects/AggiornamentoCatalogo.h"
#include "objects/articoli/Articolo.h"
#include "objects/catalogo/Modifica.h"
#include "objects/clienti/DateSospesi.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;

class ResolverCatalogoTest : public QObject
{
    Q_OBJECT

    static ResolverCatalogo &resolver() { return ResolverCatalogo::getInstance(); }
    static uint esegui(const QString &sql) { return resolver().eseguiQueryUpdate(sql); }
    static QStringList valori(const QString &sql) { return resolver().getValoriCampoQuery(sql); }
    static QString valore(const QString &sql) { return valori(sql).value(0); }
    // SQLite's automatic indexes have no SQL text in sqlite_master. Leaving them out matters for
    // invecchia(), since they cannot be dropped. Ordering by rowid gives the order in which the
    // entries were written.
    static QStringList oggetti(const QString &tipo)
    {
        return valori("SELECT name FROM sqlite_master WHERE sql IS NOT NULL AND type = '"_L1 + tipo
                      + "' ORDER BY rowid"_L1);
    }
    // Opens over the file as it stands; unlike init(), nothing is deleted first.
    static void riapri() { resolver().inizializza(); }

    /// Takes away what came after a version, as if the file had been made then. Older rows stay.
    static void invecchia(int versione)
    {
        // The whole ageing is one unit, confirmed after the version is stamped.
        std::optional<Transazioni::Punto> punto(std::in_place, resolver().getTransazioni());
        // Indexes go first, because SQLite refuses to drop a column that an index uses. The next
        // opening builds them again.
        for (const QString &indice : oggetti(u"index"_s))
            esegui("DROP INDEX "_L1 + indice);
        const QMap<int, QStringList> aggiornamenti = AggiornamentoCatalogo::getInstance()->getAggiornamenti();
        // upperBound() starts after the given version, so what came with that version itself
        // stays. With 140429 the first upgrade undone is the next later one.
        for (auto voce = aggiornamenti.upperBound(versione); voce != aggiornamenti.end(); ++voce) {
            for (const QString &istruzione : *voce) {
                const QStringList parole = istruzione.split(u' ');
                // An upgrade that adds a column has its table as the third word and the column as
                // the sixth. The test for ALTER comes first, so shorter statements are not indexed
                // out of range. The lookup skips columns that a new file does not have, where DROP
                // COLUMN would fail. Tables that came with an upgrade stay; a test that needs them
                // gone drops them itself.
                if (parole.at(0) == u"ALTER"
                    && resolver().getConnection().getColonne(parole.at(2)).contains(parole.at(5)))
                    esegui("ALTER TABLE "_L1 + parole.at(2) + " DROP COLUMN "_L1 + parole.at(5));
            }
        }
        esegui("UPDATE informazioni SET versione = "_L1 + QString::number(versione));
        punto->conferma();
    }

private Q_SLOTS:
    void init()
    {
        // The suffix decides which file is opened, so it is reset before the database is deleted
        // and made anew. Otherwise the test with two accounts could leave its suffix to the next
        // test.
        Ganci::get().suffissoAccount = [] { return QString(); };
        resolver().eliminaDatabase();
        resolver().inizializza();
    }

    void aNewFileHasEveryTableAndIndex()
    {
        const QStringList tabelle = oggetti(u"table"_s);
        QCOMPARE(tabelle.first(), u"informazioni"_s);
        QCOMPARE(tabelle.size(), 17);
        QCOMPARE(valori(u"SELECT versione FROM informazioni"_s), QStringList{u"261228"_s});
        // Only the first four indexes are compared, in the order in which they were created.
        QCOMPARE(oggetti(u"index"_s).first(4), (QStringList{u"articoli_ordinamenti"_s, u"articoli_codici"_s,
                                                            u"categorie_articolo"_s, u"listini_articolo"_s}));
    }

    void opensAgainWithoutTouchingTheSchema()
    {
        // One index too many and one table too few: a single opening has to remove the first and
        // create the second.
        esegui(u"CREATE INDEX categorie_livelli ON categorie (livello)"_s);
        esegui(u"DROP TABLE tabelle"_s);
        riapri();
        QVERIFY(!oggetti(u"index"_s).contains(u"categorie_livelli"_s));
        QVERIFY(oggetti(u"table"_s).contains(u"tabelle"_s));
        // SQLite raises schema_version with every change to the schema. The same number after
        // another opening proves that nothing was created or dropped, not even something put back
        // unchanged.
        const QString schema = valore(u"PRAGMA schema_version"_s);
        riapri();
        QCOMPARE(valore(u"PRAGMA schema_version"_s), schema);
    }

    void withoutRoomForANewIndexTheDataIsThere()
    {
        esegui(u"DROP INDEX ordini_filtri"_s);
        Ordine().salva();
        // Dropping the index leaves free pages in the file, and a new index could fit into them
        // without the file growing. So the file is compacted before its size is taken as the
        // limit.
        resolver().compact();
        QString trovati;
        {
            // The file may not grow beyond its present size while this object lives. Opening must
            // still succeed and find the order, only without the index; after the block the next
            // opening builds it.
            const DiscoPieno pieno(rlim_t(QFile(resolver().getFileDatabase()).size()));
            riapri();
            trovati = valore(u"SELECT COUNT(*) FROM ordini"_s);
        }
        QCOMPARE(trovati, u"1"_s);
        QVERIFY(!oggetti(u"index"_s).contains(u"ordini_filtri"_s));
        riapri();
        QVERIFY(oggetti(u"index"_s).contains(u"ordini_filtri"_s));
    }

    void anOldFileKeepsItsNotesAndStates()
    {
        invecchia(140429);
        QVERIFY(!resolver().getConnection().getColonne(u"articoli"_s).contains(u"nota2"_s));
        // The old row has its text in nota. The upgrade moves it to nota2 and leaves nota empty,
        // which reads as "Cotone|". The long names of states become single letters, and a state
        // that is already a letter, like P, stays.
        esegui(u"INSERT INTO articoli (id, codice, nota) VALUES (1, 'A', 'Cotone')"_s);
        esegui(u"INSERT INTO ordini (id, stato) VALUES (1, 'Draft'), (2, 'Inviato'), (3, 'Completed'), (4, 'P')"_s);
        riapri();
        QCOMPARE(valore(u"SELECT nota2 || '|' || nota FROM articoli"_s), u"Cotone|"_s);
        QCOMPARE(valori(u"SELECT stato FROM ordini ORDER BY id"_s), (QStringList{u"B"_s, u"I"_s, u"C"_s, u"P"_s}));
        QCOMPARE(valore(u"SELECT versione FROM informazioni"_s), u"261228"_s);

        // Only the stamp goes back, the columns and data stay, so the same upgrades run a second
        // time over finished data. Moving the now empty nota again would wipe out Cotone.
        esegui(u"UPDATE informazioni SET versione = 140429"_s);
        riapri();
        QCOMPARE(valore(u"SELECT nota2 || '|' || nota FROM articoli"_s), u"Cotone|"_s);
        QCOMPARE(valore(u"SELECT versione FROM informazioni"_s), u"261228"_s);
    }

    void bringsAFileOfAnyAgeToTheSameColumns_data()
    {
        QTest::addColumn<int>("versione");
        QTest::newRow("before the first upgrade") << 130720;
        QTest::newRow("in the middle") << 171127;
        QTest::newRow("one behind") << 210901;
    }
    void bringsAFileOfAnyAgeToTheSameColumns()
    {
        QFETCH(int, versione);
        // Sets, because columns added by an upgrade stand at the end of their table while a new
        // file may have them elsewhere. The expected columns are taken from the new file, before
        // it is aged.
        const auto colonne = [] {
            QMap<QString, QSet<QString>> tutte;
            for (const QString &tabella : oggetti(u"table"_s)) {
                const QStringList nomi = resolver().getConnection().getColonne(tabella);
                tutte.insert(tabella, QSet<QString>(nomi.begin(), nomi.end()));
            }
            return tutte;
        };
        const auto attese = colonne();
        invecchia(versione);
        esegui(u"INSERT INTO articoli (id, codice) VALUES (1, 'A')"_s);
        esegui(u"INSERT INTO varianti (id, articolo) VALUES (1, '1'), (2, '9')"_s); // of an article that is gone
        riapri();
        auto trovate = colonne();
        trovate[u"tipipagamenti"_s].remove(u"sconto"_s); // only ever came with an upgrade
        QCOMPARE(trovate, attese);
        QVERIFY(!AggiornamentoCatalogo::getInstance()->isRichiestaGUI);
        QCOMPARE(valore(u"SELECT versione FROM informazioni"_s), u"261228"_s);
        // An opening that passes version 181103 loses variant 2, whose article 9 does not exist.
        // From 130720 and 171127 one variant is left; from 210901 both stay.
        QCOMPARE(valori(u"SELECT id FROM varianti"_s).size(), versione < 181103 ? 1 : 2);
        // Holds for the first data row only. The article was inserted without these columns, so
        // the values are the defaults that the upgrades gave it.
        if (versione < 130721) {
            const auto articolo = resolver().getOggetto<Articolo>(u"1"_s);
            QCOMPARE(articolo->getStep(), 1.0);
            QCOMPARE(articolo->getAliquotaiva(), 22.0);
            QCOMPARE(articolo->getDisponibilita(), -1.0);
            QVERIFY(!articolo->isNascosto());
        }
    }

    void theAgeOfTheOpenItemsComesFromTheSettings_data()
    {
        // The four cases in numbers: a stored 5000 is taken as it is; an empty setting falls back
        // to the last successful sync, 4000; 9000 is cut to 7000, the newest ts in the file; 0
        // gives 6500, the ts of the open item.
        QTest::addColumn<QString>("scaricati");
        QTest::addColumn<qint64>("attesa");
        QTest::newRow("stored") << u"5000"_s << qint64(5000);
        QTest::newRow("only the last download") << u""_s << qint64(4000);
        QTest::newRow("later than a file that was restored") << u"9000"_s << qint64(7000);
        QTest::newRow("none, on a new device") << u"0"_s << qint64(6500);
    }
    void theAgeOfTheOpenItemsComesFromTheSettings()
    {
        QFETCH(QString, scaricati);
        Preferenze::setPreferenzaString(Definizioni::SOSPESI_SCARICATI, scaricati);
        Preferenze::setPreferenzaString(Definizioni::ULTIMA_SYNC_RIUSCITA, u"4000"_s);
        // Ageing removes columns but no tables, so datesospesi is dropped by hand to make the
        // opening create and fill it. The settings must be written before that.
        invecchia(211001);
        esegui(u"DROP TABLE datesospesi"_s);
        esegui(u"INSERT INTO soggetti (id, ts) VALUES (1, 6000), (2, 7000)"_s);
        esegui(u"INSERT INTO sospesi (id, ts) VALUES (1, 6500)"_s);
        riapri();
        QTEST(DateSospesi::getData(u"1"_s), "attesa");
        QTEST(DateSospesi::getData(u"2"_s), "attesa");
    }

    void healsAFileThatWasStampedTooEarly_data()
    {
        QTest::addColumn<QString>("versioni");
        QTest::newRow("stamped current") << u"UPDATE informazioni SET versione = 261228"_s;
        QTest::newRow("without its table of versions") << u"DROP TABLE informazioni"_s;
        QTest::newRow("without a version") << u"DELETE FROM informazioni"_s;
    }
    void healsAFileThatWasStampedTooEarly()
    {
        QFETCH(QString, versioni);
        // The article is inserted before the ageing, so it loses its newer columns with the file.
        // The version is spoiled last, because invecchia() itself updates informazioni. The
        // opening therefore has to notice the missing columns without a usable version.
        esegui(u"INSERT INTO articoli (id, codice, nota) VALUES (1, 'A', 'x')"_s);
        invecchia(140429);
        esegui(versioni);
        riapri();
        QCOMPARE(valori(u"SELECT versione FROM informazioni"_s), QStringList{u"261228"_s});
        QCOMPARE(resolver().getOggetto<Articolo>(u"1"_s)->getPeso(), 0.0);
        QCOMPARE(valore(u"SELECT peso FROM articoli"_s), u"0"_s); // the default of its upgrade, not NULL
    }

    void knowsEveryUpgrade()
    {
        const QMap<int, QStringList> aggiornamenti = AggiornamentoCatalogo::getInstance()->getAggiornamenti();
        // Counts the steps from a version to the current one: the statements of each later upgrade
        // and one stamp each. From 0 that is 150 statements and 77 stamps, 227 in total. A new
        // upgrade changes these numbers, and its key must also be the one getUltimaVersione()
        // returns.
        const auto istruzioni = [&](int versione) {
            int somma = 0;
            for (auto voce = aggiornamenti.upperBound(versione); voce != aggiornamenti.end(); ++voce)
                somma += int(voce->size()) + 1; // and the stamp
            return somma;
        };
        QCOMPARE(aggiornamenti.size(), 77);
        QCOMPARE(istruzioni(0), 227);
        QCOMPARE(istruzioni(171127), 102);
        QCOMPARE(aggiornamenti.lastKey(), AggiornamentoCatalogo::getInstance()->getUltimaVersione());
    }

    void eachAccountHasItsOwnFile()
    {
        esegui(u"INSERT INTO soggetti (id) VALUES (1)"_s);
        // The suffix holds a slash and dots that would lead to another folder if used as they are.
        // The file must stay in the database folder, with no "/ditta" in its path.
        Ganci::get().suffissoAccount = [] { return u"anna_../ditta"_s; };
        riapri();
        QVERIFY(resolver().getFileDatabase().startsWith(resolver().getCartellaDatabase() + "/zelvocatalog"_L1));
        QVERIFY(!resolver().getFileDatabase().contains("/ditta"_L1));
        QCOMPARE(resolver().getNumeroOggetti(u"soggetti"_s), 0U);
        Ganci::get().suffissoAccount = [] { return QString(); };
        // The customer is back with the first suffix, so the other account had a file of its own
        // and this one was left untouched.
        riapri();
        QCOMPARE(resolver().getNumeroOggetti(u"soggetti"_s), 1U);
        QVERIFY(resolver().getFileDatabase().endsWith("/zelvocatalog.sqlite"_L1));
        QCOMPARE(resolver().getNomeCartella(), u"ZelvoCatalog"_s);
    }

    void listsComeInTheirOrder()
    {
        esegui(u"INSERT INTO soggetti (id, denominazione) VALUES (1, 'bar'), (2, 'Antico Bar'), (3, 'Caffe')"_s);
        esegui(u"INSERT INTO ordini (id, data) VALUES (1, 5), (2, 9)"_s);
        const auto id = [](const ListaDi<DBObject> &lista) {
            QString tutti;
            for (const DBObjectPtr &oggetto : lista)
                tutti += oggetto->getId();
            return tutti;
        };
        // Names sort without regard to case: Antico Bar, bar, Caffe. A byte order would give 231.
        QCOMPARE(id(resolver().getListaCompletaSync(Definizioni::SOGGETTO)), u"213"_s);
        // Orders come with the latest date first. A clause passed by the caller takes the place of
        // that order too, hence 12 in the next check.
        QCOMPARE(id(resolver().getListaCompletaSync(Definizioni::ORDINE)), u"21"_s);
        QCOMPARE(id(resolver().getListaCompletaSync(Definizioni::ORDINE, u" WHERE id > 0"_s)), u"12"_s);
        // With false, "Antico Bar" is not found although it contains the word; with true it is,
        // and it comes first by name.
        QCOMPARE(id(resolver().getListaRicerca(Definizioni::SOGGETTO, u"BAR"_s, false)), u"1"_s);
        QCOMPARE(id(resolver().getListaRicerca(Definizioni::SOGGETTODESCRIPTOR, u"BAR"_s, true)), u"21"_s);
        QVERIFY(std::dynamic_pointer_cast<Ordine>(resolver().getOggetto(u"1"_s, Definizioni::ORDINE)));
    }

    void makesRecordsThatHaveNoTable()
    {
        // These kinds can be made as objects, but asking for a list of them must throw.
        for (const int tipo : {Definizioni::STORICO_ARTICOLO, Definizioni::ELEMENTOCOERENZA}) {
            QCOMPARE(resolver().getNuovoDBObject(tipo)->getTipoBean(), tipo);
            QVERIFY_THROWS_EXCEPTION(Errore, resolver().getListaCompletaSync(tipo));
        }
    }

    void refusesWhatItCannotAnswer_data()
    {
        // The requests are stored as functions and run in the test itself, so that the exception
        // is thrown inside its try block. The expected text is the end of the message; the blank
        // in " 32" keeps a number such as 132 from matching.
        QTest::addColumn<std::function<void()>>("richiesta");
        QTest::addColumn<QString>("errore");
        using Richiesta = std::function<void()>;
        QTest::newRow("search of orders")
            << Richiesta([] { resolver().getListaRicerca(32, u"a"_s, true); }) << u" 32"_s;
        QTest::newRow("dates") << Richiesta([] { resolver().getListaDate(1, 0, 0); }) << u" 1"_s;
        QTest::newRow("orderable units") << Richiesta([] { resolver().getListaCompletaSync(203); })
                                         << u"getArticoliOrdinabili di ArticoloOrdinabile"_s;
        QTest::newRow("tiles") << Richiesta([] { resolver().getListaCompletaSync(204); }) << u"non è più supportato"_s;
        QTest::newRow("no table") << Richiesta([] { resolver().getListaCompletaSync(219); })
                                  << u"Tipo non supportato"_s;
        QTest::newRow("no reader") << Richiesta([] { resolver().getNuovoDBObject(207); })
                                   << u"getNuovoDBObject non implementato in Resolver"_s;
    }
    void refusesWhatItCannotAnswer()
    {
        QFETCH(std::function<void()>, richiesta);
        QFETCH(QString, errore);
        try {
            richiesta();
            QFAIL("answered");
        } catch (const Errore &trovato) {
            // An exception of another type is not caught here and fails the test.
            QVERIFY2(trovato.messaggio().endsWith(errore), trovato.what());
        }
    }

    void aTableHasOneRowInTheRegisterOfChanges()
    {
        // A new file does not have this table; otherwise CREATE TABLE would fail.
        esegui("CREATE TABLE modifiche "_L1 + Modifica::getQueryTabella());
        Modifica modifica;
        modifica.setTabella(u"ordini"_s);
        // The second save has the same table name, so it replaces the row with 5 and leaves one
        // with 7.
        for (const double momento : {5.0, 7.0}) {
            modifica.setTs(momento);
            modifica.salva();
        }
        resolver().registraModifica(u"righe"_s);
        // The limit of 10 leaves out the row that registraModifica() wrote, whose ts is larger.
        // The count after it includes both rows.
        QCOMPARE(valori(u"SELECT tabella || ts FROM modifiche WHERE ts < 10"_s), QStringList{u"ordini7"_s});
        QCOMPARE(resolver().getNumeroOggetti(u"modifiche"_s), 2U);
    }
};

PROVA(ResolverCatalogoTest);
#include "ResolverCatalogoTest.moc"
