/*
 * Moves records between SQL rows and objects in both directions and compares the two sides. A test
 * either writes an odd or old row by hand and looks at how the object reads it, or saves an object
 * and reads the raw columns behind its getters. Both ways go through the one shared resolver, so
 * SQL and objects see the same database. init() renews that database before each test and each
 * data row, but it does not set preferences or static flags, so a test that depends on one sets it
 * itself.
 */
#include "Prova.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "objects/ResolverCatalogo.h"
#include "objects/articoli/Articolo.h"
#include "objects/catalogo/Sincronizzazione.h"
#include "objects/catalogo/TabellaGenerica.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"
#include "objects/ordini/Spedizione.h"
#include "objects/ordini/TipoPagamento.h"
#include "objects/prezzi/Sconto.h"

using namespace Qt::StringLiterals;

/// The stored forms of orders, discount rules and the small tables.
class RecordTest : public QObject
{
    Q_OBJECT

    static ResolverCatalogo &resolver() { return ResolverCatalogo::getInstance(); }
    static uint esegui(const QString &sql) { return resolver().eseguiQueryUpdate(sql); }
    // With no row found, value(0) gives an empty string instead of failing on the index.
    static QString valore(const QString &sql) { return resolver().getValoriCampoQuery(sql).value(0); }

    /// A record whose every column holds a value of its own, written by hand.
    static QStringList riempi(const Tabella &tabella)
    {
        // The id is 7, and a further column takes its position in the list as its value, so two
        // swapped columns show up. The size is read after the append: the first column after id
        // gets 2, the next 3, quoted as '3' if it is a VARCHAR. SMALLINT columns are the exception
        // and hold 1.
        QStringList nomi{u"id"_s};
        QStringList valori{u"7"_s};
        for (const Colonna &colonna : tabella.colonne()) {
            nomi.append(QString::fromLatin1(colonna.nome));
            const QString tipo = QString::fromLatin1(colonna.tipo);
            const int numero = int(nomi.size());
            valori.append(tipo.startsWith("SMALLINT"_L1)  ? u"1"_s
                          : tipo.startsWith("VARCHAR"_L1) ? u'\'' + QString::number(numero) + u'\''
                                                          : QString::number(numero));
        }
        esegui("INSERT INTO "_L1 + tabella.nome() + " ("_L1 + nomi.join(u',') + ") VALUES ("_L1 + valori.join(u',')
               + u')');
        // The names go back to the caller in the order of the insert, with id first, so that it
        // can read the same columns again.
        return nomi;
    }

private Q_SLOTS:
    void init()
    {
        resolver().eliminaDatabase();
        resolver().inizializza();
    }

    void everyColumnSurvivesASave_data()
    {
        // The second column names the fields that are expected to read 0 after a save, whatever
        // the row held before. The current discount text has taken their place, as the tests of
        // old discounts below show.
        QTest::addColumn<int>("tipo");
        QTest::addColumn<QStringList>("disusate");
        QTest::newRow("article") << Definizioni::ARTICOLO << QStringList();
        QTest::newRow("variant") << Definizioni::VARIANTE << QStringList();
        QTest::newRow("category") << Definizioni::CATEGORIA << QStringList();
        QTest::newRow("picture") << Definizioni::IMMAGINEAGGIUNTIVA << QStringList();
        QTest::newRow("price") << Definizioni::LISTINO << QStringList();
        QTest::newRow("order") << Definizioni::ORDINE << QStringList();
        QTest::newRow("line") << Definizioni::RIGAORDINE << QStringList{u"sconto"_s, u"sconto2"_s};
        QTest::newRow("payment") << Definizioni::TIPOPAGAMENTO << QStringList();
        QTest::newRow("shipping") << Definizioni::SPEDIZIONE << QStringList();
        QTest::newRow("discount") << Definizioni::SCONTO << QStringList{u"sconto"_s};
        QTest::newRow("open item") << Definizioni::SOSPESO << QStringList();
        QTest::newRow("visit") << Definizioni::VISITA << QStringList();
    }
    void everyColumnSurvivesASave()
    {
        QFETCH(int, tipo);
        QFETCH(QStringList, disusate);
        // The record that yields the table is a temporary and is gone after this statement, so the
        // table must not belong to it.
        const Tabella &tabella = *resolver().getNuovoDBObject(tipo)->getTabellaRecord();
        const QStringList nomi = riempi(tabella);
        // Each value carries its column name, as in "prezzo=5", so a failed comparison tells which
        // column was lost.
        const auto leggi = [&] {
            QStringList testi;
            for (const QString &nome : nomi)
                testi.append(nome + u'=' + valore("SELECT "_L1 + nome + " FROM "_L1 + tabella.nome()));
            return testi;
        };
        // The expected values are read from the database, not taken from riempi(), so SQLite's own
        // formatting of numbers is the same on both sides. This has to happen before the save.
        QStringList attesi = leggi();
        // The pattern is anchored and includes the equals sign: for sconto it turns "sconto=5"
        // into "sconto=0" but leaves "sconto2=6" and "sconti=4" alone.
        for (const QString &nome : disusate)
            attesi.replaceInStrings(QRegularExpression(u'^' + nome + "=.*"_L1), nome + "=0"_L1);
        const DBObjectPtr oggetto = resolver().getOggetto(u"7"_s, tipo);
        oggetto->salva();
        QCOMPARE(leggi(), attesi);
    }

    void aNewOrderIsADraftOfNow()
    {
        // Both settings are written before the order is made, since the checks below expect them
        // to show in a new order.
        Preferenze::setPreferenzaBoolean(Definizioni::ORDINE_PROPONI_EMAIL_CLIENTE, false);
        Preferenze::setPreferenzaUInt(Definizioni::DATA_PREVISTA_GIORNI_FUTURI, 2);
        Ordine ordine;
        QCOMPARE(ordine.getStato(), u"B"_s);
        QCOMPARE(ordine.getTipoDocumento(), u"OR"_s);
        QVERIFY(!ordine.isInviaMailCliente());
        // Compared as local calendar dates, so the time of day plays no part.
        QCOMPARE(QDateTime::fromMSecsSinceEpoch(ordine.getData()).date().addDays(2),
                 QDateTime::fromMSecsSinceEpoch(ordine.getDataPrevista()).date());
        ordine.salva();
        // The stored document type is an empty text although the getter answers OR; it cannot be
        // NULL, because || would then make the whole result NULL. The number is the year followed
        // by 00001, so 2025 gives "|202500001|0". replace() is used because arg() would read "%10"
        // as the marker with number ten.
        QCOMPARE(valore(u"SELECT tipodocumento || '|' || numeroordine || '|' || cliente FROM ordini"_s),
                 u"|%100001|0"_s.replace(u"%1"_s, QString::number(QDate::currentDate().year())));

        // Zero days means no expected date at all, stored as 0, and not today.
        Preferenze::setPreferenzaUInt(Definizioni::DATA_PREVISTA_GIORNI_FUTURI, 0);
        QCOMPARE(Ordine().getDataPrevista(), 0);
    }

    void aTypedShippingCostStays()
    {
        // The flag is set after the cost because setSpeseSpedizione() with true as its second
        // argument clears it, as the last check shows. Once the order is read back, a plain set to
        // 9 is ignored and the typed 7 stays; the same set with true goes through.
        Ordine ordine;
        ordine.setSpeseSpedizione(7, true);
        ordine.setSpeseSpedizioneManuali(true);
        ordine.salva();
        const auto letto = resolver().getOggetto<Ordine>(ordine.getId());
        letto->setSpeseSpedizione(9);
        QCOMPARE(letto->getSpeseSpedizione(), 7.0);
        letto->setSpeseSpedizione(9, true);
        QCOMPARE(letto->getSpeseSpedizione(), 9.0);
        QVERIFY(!letto->isSpeseSpedizioneManuali());
    }

    void anOrderThatIsGoneComesBackWithItsNextSave()
    {
        // The object keeps its id after the first save. When its row has vanished, the second save
        // must insert it again under that same id, not update nothing or take a new one.
        Ordine ordine;
        ordine.salva();
        esegui(u"DELETE FROM ordini"_s);
        ordine.salva();
        QCOMPARE(valore(u"SELECT id FROM ordini"_s), ordine.getId());
    }

    void oldDiscountsBecomeADiscountText_data()
    {
        // The text fills the columns sconti, sconto and sconto2 in that order. An empty text with
        // 5 and 2.5 is read as M5+Q2.5, two NULLs and a 0 as Q0, and a text that is already there
        // is kept while the 5 beside it is ignored.
        QTest::addColumn<QString>("colonne");
        QTest::addColumn<QString>("sconti");
        QTest::newRow("both") << u"'', 5, 2.5"_s << u"M5+Q2.5"_s;
        QTest::newRow("none") << u"NULL, NULL, 0"_s << u"Q0"_s;
        QTest::newRow("there is a text") << u"'S10', 5, 0"_s << u"S10"_s;
    }
    void oldDiscountsBecomeADiscountText()
    {
        QFETCH(QString, colonne);
        esegui("INSERT INTO righe (id, sconti, sconto, sconto2, prezzo) VALUES (1, "_L1 + colonne + ", 1.239)"_L1);
        const auto riga = resolver().getOggetto<RigaOrdine>(u"1"_s);
        QTEST(riga->getSconti(), "sconti");
        // The price is rounded to two decimals on reading, and the line counts as modified right
        // after it was read, even in the data row whose text was kept.
        QCOMPARE(riga->getPrezzo(), 1.24);
        QVERIFY(riga->isModificato());
    }

    void aLineKnowsItsArticle()
    {
        // Goes through three states of one line. Without an article the forced code is used and
        // the note reads empty, though the typed note is kept. With article 1 the article's code A
        // wins over F and the note is back. Article 2 has an empty code, so its id stands in for
        // it.
        esegui(u"INSERT INTO articoli (id, codice) VALUES (1, 'A'), (2, '')"_s);
        RigaOrdine riga;
        riga.setNota(u"typed"_s);
        riga.setCodiceForzato(u"F"_s);
        QVERIFY(riga.isFuoriMagazzino());
        QCOMPARE(riga.getCodiceArticolo(), u""_s);
        QCOMPARE(riga.getCodiceForzato(), u"F"_s);
        QCOMPARE(riga.getNota(), u""_s);
        riga.setIdArticolo(u"1"_s);
        QCOMPARE(riga.getCodiceForzato(), u"A"_s);
        QCOMPARE(riga.getNota(), u"typed"_s);
        riga.setIdArticolo(u"2"_s);
        QCOMPARE(riga.getCodiceArticolo(), u"2"_s);
        // With this flag the forced code wins even though the line has an article. The flag is
        // static and init() does not reset it, so it is put back for the tests that follow.
        PreferenzeStatiche::isVariantiForzaCodice = true;
        QCOMPARE(riga.getCodiceForzato(), u"F"_s);
        PreferenzeStatiche::isVariantiForzaCodice = false;
    }

    void whatOrdersNameStays()
    {
        esegui(u"INSERT INTO ordini (id, tipopagamento, spedizione) VALUES (1, 'RB', 'S')"_s);
        TipoPagamento pagamento;
        pagamento.setCodice(u"RB"_s);
        pagamento.salva();
        QVERIFY_THROWS_EXCEPTION(Errore, pagamento.elimina());
        // The new code is not saved; isEliminabile() goes by the code the object holds now, and no
        // order names CASH.
        pagamento.setCodice(u"CASH"_s);
        QVERIFY(pagamento.isEliminabile());

        const auto spedizione = [](double pesomin) {
            Spedizione nuova;
            nuova.setCodice(u"S"_s);
            nuova.setPesomin(pesomin);
            nuova.salva();
            return nuova;
        };
        // Two shipping rows share the code S and differ in their minimum weight. The first may go,
        // because the order still finds its code in the other; the second is then the last one
        // with that code and is refused.
        Spedizione leggera = spedizione(0);
        Spedizione pesante = spedizione(10);
        QVERIFY(!leggera.equals(&pesante));
        leggera.elimina();
        QVERIFY_THROWS_EXCEPTION(Errore, pesante.elimina());
    }

    void readsADownloadedRule_data()
    {
        // The text in scs wins over the number in sco, the number is used when the text is empty,
        // and without either tag the discount is "0".
        QTest::addColumn<QString>("xml");
        QTest::addColumn<QString>("sconti");
        QTest::newRow("one number") << u"<scs></scs><sco>12.5</sco>"_s << u"12.5"_s;
        QTest::newRow("nothing") << u""_s << u"0"_s;
        QTest::newRow("a text wins") << u"<scs>S10+5</scs><sco>12.5</sco>"_s << u"S10+5"_s;
    }
    void readsADownloadedRule()
    {
        QFETCH(QString, xml);
        // The category has 60 characters on purpose: 50 of them come back after the save.
        const DocumentoXML documento = HelperXML::getXMLdaStringSincrono(
            "<xsc><id>9</id><cat>"_L1 + QString(60, u'c') + "</cat><liv>2</liv><art>A</art><dai>5</dai><qti>3</qti>"_L1
            + xml + "<fix>true</fix><tip>J</tip><gru>gru_1</gru></xsc>"_L1);
        Sconto regola;
        regola.getFromXML(documento->document_element());
        QTEST(regola.getSconti(), "sconti");
        // The rule already holds J from the XML, and the J read back at the end shows that this C
        // did not replace it.
        regola.setTipo(u"C"_s);
        regola.salva();

        const auto letta = resolver().getOggetto<Sconto>(u"9"_s);
        QCOMPARE(letta->getCategoria(), QString(50, u'c'));
        QCOMPARE(letta->getDataInizio(), 5);
        QCOMPARE(letta->getMinimo(), 3.0);
        QVERIFY(letta->isFisso());
        // A clone keeps the values of the rule but not its identity: its id is "0", while the
        // stored rule has 9.
        const auto clone = letta->getClone();
        clone->setTipo(u"C"_s);
        QCOMPARE(clone->getTipo(), u"J"_s); // the stored kind wins
        QCOMPARE(clone->getId(), u"0"_s);
        QCOMPARE(clone->getGruppo(), u"gru_1"_s);
    }

    void anOldRuleHasItsOneDiscount()
    {
        // A rule's old number becomes the plain text "10", without the letters that an order line
        // puts in front. The columns left out of the insert read as customer "0" and kind M.
        esegui(u"INSERT INTO sconti (id, sconto) VALUES (1, 10)"_s);
        const auto regola = resolver().getOggetto<Sconto>(u"1"_s);
        QCOMPARE(regola->getSconti(), u"10"_s);
        QCOMPARE(regola->getIdSoggetto(), u"0"_s);
        QCOMPARE(regola->getTipo(), u"M"_s);
    }

    void findsLookupRows()
    {
        // The quotes in the type and in one code fail the SQL if they are not escaped. The code y
        // occurs twice and both rows must stay.
        for (const auto &[codice, descrizione] :
             {std::pair(u"x'"_s, u"bianco"_s), {u"y"_s, u"Zinco"_s}, {u"y"_s, u"Ambra"_s}}) {
            TabellaGenerica riga;
            riga.setTipo(u"l'a"_s);
            riga.setCodice(codice);
            riga.setDescrizione(descrizione);
            riga.salva();
        }
        QStringList descrizioni;
        for (const auto &riga : TabellaGenerica::getTabelleGeneriche(u"l'a"_s))
            descrizioni.append(riga->getDescrizione());
        // Sorted by description with capitals before small letters, which is why Zinco comes
        // before bianco.
        QCOMPARE(descrizioni, (QStringList{u"Ambra"_s, u"Zinco"_s, u"bianco"_s}));
        QCOMPARE(TabellaGenerica::getDescrizione(u"l'a"_s, u"x'"_s), u"bianco"_s);
        // An unknown code is answered with the code itself, whereas getElementoTabella() gives
        // null for a type that has no rows.
        QCOMPARE(TabellaGenerica::getDescrizione(u"l'a"_s, u"z"_s), u"z"_s);
        QVERIFY(!TabellaGenerica::getElementoTabella(u"altra"_s, u"y"_s));
    }

    void aFileProcessedTwiceHasTwoRows()
    {
        // Each pass makes a new object, so the second save must add a row and not overwrite the
        // one with the same code.
        for (int i = 0; i < 2; ++i) {
            Sincronizzazione registro;
            registro.setCodice(u"catalog_xar_1"_s);
            registro.salva();
        }
        QCOMPARE(resolver().getValoriCampoQuery(u"SELECT codice FROM sincronizzazioni"_s),
                 (QStringList{u"catalog_xar_1"_s, u"catalog_xar_1"_s}));
    }
};

PROVA(RecordTest);
#include "RecordTest.moc"
