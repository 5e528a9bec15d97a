#include "Prova.h"
#include "control/articoli/NegozioProva.h"

#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/articoli/ArticoliOrdinamento.h"
#include "objects/articoli/ArticoloOrdinabile.h"

using namespace Qt::StringLiterals;

class QueryArticoliTest : public QObject, NegozioProva
{
    Q_OBJECT

    static QString cerca(const QStringList &selezione = {}, const QString &testo = {})
    {
        return codici(GestoreCategorie::getImageDescriptor(selezione, testo));
    }

private Q_SLOTS:
    void init() { apri(); }
    void cleanup() { Ordini::setOrdine(nullptr); }

    void findsAndOrders_data()
    {
        QTest::addColumn<QByteArray>("impostazioni");
        QTest::addColumn<QByteArray>("modifica");
        QTest::addColumn<QString>("selezione"); // parted by "/"; a text's key stands for the text
        QTest::addColumn<QString>("testo");
        QTest::addColumn<QString>("attesi");
        const auto caso = [](const char *nome, const char *impostazioni, const char *modifica, const char *selezione,
                             const char *testo, const char *attesi) {
            QTest::newRow(nome) << QByteArray(impostazioni) << QByteArray(modifica) << selezione << testo << attesi;
        };
        const char *offerta = "UPDATE articoli SET offerta = 1 WHERE codice = 'S1'";
        // N1 is hidden, and an article is gone.
        const QByteArray varianti = "INSERT INTO varianti (articolo, barcode) SELECT 99, '777' UNION ALL SELECT * FROM "
                                    "(SELECT id, IIF(codice = 'S1', '97779', '777') FROM articoli "
                                    "WHERE codice IN ('S1', 'N1', 'C1') ORDER BY codice DESC)";
        caso("all", "", "", "", "", "S2 B1 C1 S1");
        caso("position first", "", "UPDATE articoli SET ordinamento = 1 WHERE codice = 'S2'", "", "", "B1 C1 S1 S2");
        caso("hidden too", "ARTICOLI_MOSTRA_NASCOSTI_SEMPRE=1", "", "Uomo", "", "S2 N1 S1");
        caso("two levels", "", "", "Donna/Borse", "", "B1");
        caso("second level alone", "", "", "/Scarpe", "", "S2 S1");
        caso("levels that exclude each other", "", "", "Uomo/Borse", "", "");
        caso("first level with the article", "CATEGORIA_1_DA_ARTICOLO=1",
             "UPDATE articoli SET categoria = 'X' WHERE codice = 'C1'", "X/Borse", "", "C1");
        caso("virtual category", "CATEGORIA_VIRTUALE0=Marca~campo1",
             "UPDATE articoli SET campo1 = 'M' WHERE prezzo > 25", "Uomo//M", "", "S1");
        caso("in memory", "GESTORE_CATEGORIE_MEMORIA=1", "", "Uomo", "ner", "S2");

        caso("apostrophe", "", "", "", "D'ORO", "S1");
        caso("a text is no SQL", "", "", "", "' OR 1=1 --", "");
        caso("part of a code", "", "", "", "1", "B1 C1 S1");
        caso("whole codes only", "ARTICOLI_CODICE_LIKE=0", "", "", "1", "");
        const char *prefissi = "UPDATE articoli SET codice = IIF(codice = 'S1', 'X-S1', 'Y-' || codice)";
        const char *aziende = "MULTIAZIENDA_ABILITATO=1;RICERCA_DESCRIZIONE=0";
        const char *intere = "MULTIAZIENDA_ABILITATO=1;ARTICOLI_CODICE_LIKE=0";
        caso("what follows the company's code", aziende, prefissi, "", "s", "Y-S2 X-S1");
        caso("a company's code alone", aziende, prefissi, "", "y", "");
        caso("a code with its company's", aziende, prefissi, "", "X-S", "X-S1");
        caso("whole, with its company's", intere, prefissi, "", "X-S1", "X-S1");
        caso("whole, as little as is typed", intere, prefissi, "", "x-s1", "X-S1");
        caso("whole, not a part", intere, prefissi, "", "X-S", "");
        // S2, B1, C1, S1
        const char *numeri = "UPDATE articoli SET codice = REPLACE(REPLACE(REPLACE(REPLACE(codice, 'S2', '11-20'), "
                             "'B1', '1-20'), 'C1', '7-1-20'), 'S1', '20')";
        caso("a company's code that ends like another's", aziende, numeri, "", "1-20", "1-20 7-1-20");
        caso("the same, whole", intere, numeri, "", "1-20", "1-20 7-1-20");
        caso("codes without their company's", aziende, numeri, "", "20", "11-20 1-20 7-1-20");
        caso("codes without their company's, said so", "MULTIAZIENDA_ABILITATO=1;MULTIAZIENDA_RICERCA_PREFISSO=0",
             numeri, "", "20", "11-20 1-20 7-1-20 20");
        caso("barcode", "", "", "", "21234567", "S1");
        caso("part of a barcode", "", "", "", "23456", "");
        caso("part of a barcode, allowed", "ARTICOLI_BARCODE_LIKE=1", "", "", "23456", "S1");
        caso("reduced barcode", "BARCODE_RIDOTTO_8=1", "", "", "12345670005", "S1");
        caso("variant's barcode", "BARCODE_MULTIPLI=1", varianti.constData(), "", "777", "C1");
        caso("one that several have, the first not on offer",
             "BARCODE_MULTIPLI=1;ARTICOLI_CONDIZIONE_CUSTOM=articoli.codice <> 'B1'",
             "INSERT INTO varianti (articolo, barcode) SELECT id, '777' FROM articoli ORDER BY codice", "", "777",
             "S2 C1 S1");
        const char *inParte = "BARCODE_MULTIPLI=1;ARTICOLI_BARCODE_LIKE=1";
        caso("the equal barcode wins", inParte, varianti.constData(), "", "777", "C1");
        caso("also a withdrawn article's, which is no part of another's", inParte,
             QByteArray(varianti).replace(", 'C1'", "").constData(), "", "777", "");
        caso("part of a barcode that several have", inParte,
             "INSERT INTO varianti (articolo, barcode) SELECT id, '777' FROM articoli", "", "77", "S2 B1 C1 S1");
        caso("all words", "RICERCA_PAROLE_SINGOLE=1", "", "", "ner borsa", "B1");
        caso("all words, whatever stands between them", "RICERCA_PAROLE_SINGOLE=1;RICERCA_PAROLE_SINGOLE_ANDOR=", "",
             "", "ner borsa", "B1");
        caso("any word", "RICERCA_PAROLE_SINGOLE=1;RICERCA_PAROLE_SINGOLE_ANDOR=OR", "", "", "oro borsa", "B1 S1");
        caso("extended search", "RICERCA_ESTENDI=campo1;RICERCA_ESTENDI_ORDER=ORDER BY minimo",
             "UPDATE articoli SET campo1 = 'cintura'", "", "cintura", "C1 B1 S1 S2");

        caso("offers", "ARTICOLI_PROMOZIONE_NASCONDI=1", offerta, "CATEGORIA_PROMOZIONE/Scarpe", "", "S1");
        caso("offers leave their category", "ARTICOLI_PROMOZIONE_NASCONDI=1", offerta, "Uomo", "", "S2");
        caso("hidden offers are still found", "ARTICOLI_PROMOZIONE_NASCONDI_SEMPRE=1", offerta, "", "oro", "S1");
        caso("discounts that hold today", "",
             "INSERT INTO sconti (articolo, sconti, prezzo, datainizio, datafine, soggetto, gruppo) VALUES "
             "('B1', '10', 0, 0, 0, 0, ''), ('S1', '10', 0, 0, 5, 0, ''), ('S2', '10', 0, 0, 0, 99, '')",
             "CATEGORIA_SCONTI", "", "B1");
        caso("in an empty order", "", "", "CATEGORIA_INORDINE", "", "");
        caso("unavailable", "ARTICOLI_NASCONDI_INDISPONIBILI=1",
             "UPDATE articoli SET disponibilita = 0 WHERE prezzo > 25", "", "", "S2 C1");
        caso("no price in the list", "ARTICOLI_NASCONDI_PREZZO_ZERO=1", "", "", "", "S2 S1");
        caso("no price, searched", "ARTICOLI_NASCONDI_PREZZO_ZERO=1", "", "", "ner", "S2");
        caso("for other customers", "ARTICOLI_FILTRA_INSEGNA=1;ARTICOLI_FILTRA_INSEGNA_SEMPRE=1",
             "UPDATE articoli SET gruppo = 'G' WHERE prezzo > 15", "", "", "C1");
        caso("with a picture", "ARTICOLI_FILTRA_FOTO=1", "UPDATE articoli SET immagine = 'c' WHERE codice = 'C1'", "",
             "", "C1");

        caso("by the shown price", "ARTICOLI_ORDINA_CUSTOM=prezzo DESC, codice", "", "", "", "S2 S1 B1 C1");
        caso("by categories", "ARTICOLI_ORDINA_CATEGORIA=1;ARTICOLI_ORDINA_CODICE=1", "", "", "", "B1 C1 S1 S2");
        caso("company's condition", "ARTICOLI_CONDIZIONE_CUSTOM=t_listini.prezzo > 2 AND codice <> 'S2' -- dear", "",
             "", "", "S1");
        caso("company's order only reads", "ARTICOLI_ORDINA_CUSTOM=codice~ DELETE FROM articoli", "", "", "",
             "B1 C1 S1 S2");
    }
    void findsAndOrders()
    {
        QFETCH(QByteArray, impostazioni);
        QFETCH(QByteArray, modifica);
        QFETCH(QString, selezione);
        QFETCH(QString, testo);
        if (!modifica.isEmpty())
            esegui(modifica);
        imposta(impostazioni);
        apriOrdine("L1");
        QStringList scelte = selezione.split(u'/');
        if (selezione.startsWith("CATEGORIA_"_L1))
            scelte.first() = M::m(scelte.first());
        QTEST(cerca(scelte, testo), "attesi");
    }

    void anOrderedArticleIsFoundByABarcodeThatAnotherBearsNow()
    {
        esegui("INSERT INTO varianti (articolo, barcode) SELECT id, '777' FROM articoli WHERE codice IN ('C1', 'N1')");
        imposta("BARCODE_MULTIPLI=1");
        apriOrdine()->aggiungiRiga(OrdineProva::riga(Articolo::getArticoloCodice(u"N1"_s), 1));
        QCOMPARE(cerca({M::m(MCatalogo::CATEGORIA_INORDINE)}, u"777"_s), u"N1"_s);
        QCOMPARE(cerca({}, u"777"_s), u"C1"_s);
    }

    /// Else nobody could change its quantity there, or take it out.
    void anOrderShowsWhatItHoldsAlsoWhereTheCatalogueLeavesItOut()
    {
        esegui("UPDATE articoli SET offerta = 1 WHERE codice = 'S1'");
        imposta("ARTICOLI_PROMOZIONE_NASCONDI_SEMPRE=1;ARTICOLI_FILTRA_FOTO=1;ARTICOLI_FILTRA_SCONTI_CLIENTE=1;"
                "ARTICOLI_CONDIZIONE_CUSTOM=articoli.offerta <> 1");
        apriOrdine()->aggiungiRiga(OrdineProva::riga(Articolo::getArticoloCodice(u"S1"_s), 1));
        QCOMPARE(cerca({M::m(MCatalogo::CATEGORIA_INORDINE)}), u"S1"_s);
    }

    /// S1 is the one article of the order's company.
    void anOrderShowsItsCompanysArticlesOnly_data()
    {
        QTest::addColumn<QByteArray>("modifica");
        QTest::addColumn<QString>("speciale");
        QTest::addColumn<QString>("testo");
        const auto offerta = [](int numero) { return "UPDATE articoli SET offerta = " + QByteArray::number(numero); };
        QTest::newRow("offers") << offerta(1) << QString(MCatalogo::CATEGORIA_PROMOZIONE) << u""_s;
        QTest::newRow("new") << offerta(2) << QString(MCatalogo::CATEGORIA_NOVITA) << u""_s;
        QTest::newRow("canvass") << offerta(3) << QString(MCatalogo::CATEGORIA_CANVASS) << u""_s;
        QTest::newRow("discounts") << "INSERT INTO sconti (articolo, sconti, prezzo, datainizio, datafine, soggetto, "
                                      "gruppo) SELECT codice, '10', 0, 0, 0, 0, '' FROM articoli"_ba
                                   << QString(MCatalogo::CATEGORIA_SCONTI) << u""_s;
        QTest::newRow("recent") << QByteArray() << QString(MCatalogo::CATEGORIA_RECENTI) << u""_s;
        QTest::newRow("in the order") << QByteArray() << QString(MCatalogo::CATEGORIA_INORDINE) << u""_s;
        QTest::newRow("extended search") << "UPDATE articoli SET campo1 = 'cintura'"_ba << u""_s << u"cintura"_s;
        QTest::newRow("a size's barcode that others bear too")
            << "INSERT INTO varianti (articolo, barcode) SELECT id, '777' FROM articoli ORDER BY codice"_ba << u""_s
            << u"777"_s;
    }
    void anOrderShowsItsCompanysArticlesOnly()
    {
        QFETCH(QByteArray, modifica);
        QFETCH(QString, speciale);
        QFETCH(QString, testo);
        esegui("UPDATE articoli SET categoria = IIF(codice = 'S1', 'Alfa', 'Beta')");
        if (!modifica.isEmpty())
            esegui(modifica);
        imposta("MULTIAZIENDA_ABILITATO=1;BARCODE_MULTIPLI=1;RICERCA_ESTENDI=campo1");
        const auto cliente = OrdineProva::cliente();
        vendi(cliente, 1000, "S1 B1");
        const auto ordine = apriOrdine("", cliente);
        ordine->setAzienda(u"Alfa"_s);
        for (const char *codice : {"S1", "B1"})
            ordine->aggiungiRiga(OrdineProva::riga(Articolo::getArticoloCodice(QString::fromUtf8(codice)), 1));
        QCOMPARE(cerca({speciale.isEmpty() ? speciale : M::m(speciale)}, testo), u"S1"_s);
    }

    void showsThePriceOfTheOrdersList()
    {
        QCOMPARE(tessera("S1")->getPrezzoMax(), 30.0);
        apriOrdine("L1");
        QCOMPARE(tessera("S1")->getPrezzoMax(), 3.0);
        prezzo("L1", "S1", 4);
        QVERIFY(tessera("S1")->isOrdinabileDirettamente()); // two price rows are still one article

        imposta("LISTINI_MULTIPLI_FALLBACK=1");
        apriOrdine("L1,L2");
        QCOMPARE(tessera("S2")->getPrezzoMax(), 7.0);
        QCOMPARE(tessera("S2")->getCampo3(), u"L2"_s);
        QCOMPARE(tessera("S1")->getCampo3(), u"L1"_s);
        QCOMPARE(tessera("C1")->getPrezzoMax(), 0.0);
    }

    void groupsOnlyArticlesThatHaveAPicture()
    {
        esegui("UPDATE articoli SET immagine = 's.jpg' WHERE codice IN ('S1', 'S2')");
        imposta("RAGGRUPPA_ARTICOLI_PER_IMMAGINE=1");
        const ElencoArticoliPtr elenco = GestoreCategorie::getImageDescriptor();
        QCOMPARE(elenco->size(), 3);
        const auto scarpe = elenco->at(elenco->indexOf(id("S2")));
        QCOMPARE(scarpe->getPrezzoMin(), 20.0);
        QCOMPARE(scarpe->getPrezzoMax(), 30.0);
        const auto borsa = elenco->at(elenco->indexOf(id("B1")));
        QCOMPARE(borsa->getArticoli().size(), 1);
        QCOMPARE(ArticoloOrdinabile::getArticoliOrdinabili(*borsa).size(), 1);
    }

    void ranksRecentArticlesByTheirLastOrder()
    {
        const auto cliente = OrdineProva::cliente();
        vendi(cliente, 1000, "S1");
        vendi(cliente, 2000, "B1");
        vendi(cliente, 3000, "S1");
        vendi(OrdineProva::cliente(u"Altro"_s), 4000, "C1");
        imposta("CATEGORIA_RECENTI_NUMERO=1");
        const QStringList recenti = {M::m(MCatalogo::CATEGORIA_RECENTI)};
        QCOMPARE(cerca(recenti), u""_s);
        apriOrdine("", cliente);
        QCOMPARE(cerca(recenti), u"S1"_s);
    }

    void readsALongListAnywhere()
    {
        esegui("INSERT INTO articoli (id, codice, descrizione, ordinamento, nascosto) WITH RECURSIVE n(i) AS "
               "(SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 3000) SELECT 5000000000 + i, 'X' || i, '', 3001 - i, "
               "0 FROM n");
        const ElencoArticoliPtr elenco = GestoreCategorie::getImageDescriptor();
        QCOMPARE(elenco->size(), 3004);
        const std::weak_ptr<ImageDescriptor> prima = elenco->at(0);
        esegui("DELETE FROM articoli WHERE codice = 'X2'");
        QCOMPARE(elenco->at(3003)->getCodice(), u"X1"_s);
        QVERIFY(elenco->at(3002)->isSeparatore());
        QVERIFY(!elenco->at(3004));
        for (int indice = 4; indice < 3002; ++indice)
            QCOMPARE(elenco->at(indice)->getCodice(), u"X%1"_s.arg(3004 - indice));
        QVERIFY(prima.expired()); // scrolling does not fill the memory
    }

    /// A long list is ordered by a pass over the other table, a short one by a search for each article.
    void ordersByWhatOtherTablesSay()
    {
        esegui("INSERT INTO articoli (id, codice, descrizione, ordinamento, nascosto) WITH RECURSIVE n(i) AS "
               "(SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 13000) SELECT 5000000000 + i * 7919 % 13001, "
               "'X' || (i % 4001), 'D' || (i % 3001), 0, 0 FROM n");
        // Some have no row, some several, some one without a value.
        esegui("INSERT INTO listini (articolo, codice, prezzo, quantita) SELECT articoli.id, 'L' || (1 + value % 2), "
               "NULLIF(articoli.rowid * 31 % 700 - value, 5), value / 3 FROM articoli, json_each('[0,1,2,3]') "
               "WHERE articoli.rowid % 5 <> value");
        esegui("INSERT INTO categorie (articolo, livello, categoria) SELECT articoli.id, 1 + value % 2, "
               "NULLIF(char(65 + articoli.rowid * 31 % 60 + value), 'Z') FROM articoli, json_each('[0,1,2,3]') "
               "WHERE articoli.rowid % 5 <> value");
        apriOrdine("L1");
        const QString prezzo =
            u"(SELECT MIN(prezzo) FROM listini WHERE articolo = a.id AND quantita = 0 AND codice = 'L1')"_s;
        const QString categoria = u"(SELECT MIN(categoria) FROM categorie WHERE articolo = a.id AND +livello = %1)"_s;
        const std::pair<Chiave, QString> ordini[] = {
            {MCatalogo::ARTICOLI_ORDINAMENTO_PREZZO_ASC, prezzo},
            {MCatalogo::ARTICOLI_ORDINAMENTO_PREZZO_DESC, prezzo + " DESC"_L1},
            {MCatalogo::ARTICOLI_ORDINAMENTO_C1_DESCRIZIONE, categoria.arg(1) + ", descrizione, codice"_L1},
            {MCatalogo::ARTICOLI_ORDINAMENTO_C2_CODICE, categoria.arg(1) + ", "_L1 + categoria.arg(2) + ", codice"_L1},
        };
        for (const auto &[scelta, ordine] : ordini) {
            ArticoliOrdinamento::setOrdinamento(M::m(scelta));
            for (const QString &testo : {u""_s, u"X12"_s}) {
                const ElencoArticoliPtr elenco = GestoreCategorie::getImageDescriptor({}, testo);
                QStringList trovati;
                for (const qint64 id : elenco->getTessere().getArticoli())
                    trovati.append(QString::number(id));
                QVERIFY(trovati.size() > 100);
                QCOMPARE(
                    trovati,
                    ResolverGenerico::getInstance().getValoriCampoQuery(
                        u"SELECT id FROM articoli AS a WHERE nascosto = 0 AND codice LIKE ? ORDER BY %1, rowid"_s.arg(
                            ordine),
                        {QString(testo + u'%')}));
            }
        }
    }

    void keepsTheLastAnswers()
    {
        imposta("ARTICOLI_CACHE_NUMERO=2");
        const auto chiedi = [](const QString &testo) { return GestoreCategorie::getImageDescriptor({}, testo); };
        const ElencoArticoliPtr a = chiedi(u"a"_s);
        const ElencoArticoliPtr b = chiedi(u"b"_s);
        QVERIFY(a != b);
        QCOMPARE(chiedi(u"a"_s), a);
        chiedi(u"c"_s);
        QVERIFY(chiedi(u"b"_s) != b);
    }

    void findsRelatedArticles()
    {
        const auto correlati = [](const char *codice) { return codici(tessera(codice)->getCorrelati()); };
        QCOMPARE(correlati("S1"), u"S2"_s);
        QCOMPARE(correlati("C1"), u""_s); // not those of another article of its first level
        imposta("CORRELATI_CATEGORIE_FORZATE=1");
        QCOMPARE(correlati("C1"), u"B1"_s);

        vendi(OrdineProva::cliente(), 1000, "C1 S2");
        imposta("CORRELATI_ORDINATI_INSIEME=1");
        QCOMPARE(correlati("C1"), u"S2"_s);
        QCOMPARE(correlati("B1"), u""_s);

        esegui("UPDATE articoli SET correlato = 'S1,N1,X' WHERE codice IN ('B1', 'C1')");
        QCOMPARE(correlati("C1"), u"B1 C1"_s);
        imposta("CORRELATI_LISTA_CODICI=1");
        QCOMPARE(correlati("C1"), u"S1"_s);
    }

    void pricesAGroupsMembersWithoutQuantityBreaks()
    {
        apriOrdine("L1");
        const auto unita =
            GestoreCategorie::getInstance().getArticoliOrdinabiliComponenti(*tessera("B1"), {u"X"_s, u"S1"_s}, {1, 6});
        QCOMPARE(unita.size(), 1);
        QCOMPARE(unita[0]->getPrezzoVariante(), 3.0);
        QCOMPARE(unita[0]->getStepForzato(), 6.0);
        QCOMPARE(unita[0]->getLabelAggiuntivaVarianti(), u"Scarpa d'oro"_s);
    }

    void remembersEverySortOrder()
    {
        QVERIFY(!ArticoliOrdinamento::getOrdinamentiPossibili().contains(ArticoliOrdinamento::getOrdinamentoAttuale()));
        esegui("UPDATE articoli SET ordinamento = 1 WHERE codice = 'S2'");
        imposta("ARTICOLI_ORDINA_CUSTOM=codice DESC");
        const QStringList ordinamenti = ArticoliOrdinamento::getOrdinamentiPossibili();
        QStringList primi;
        for (const QString &ordinamento : ordinamenti) {
            ArticoliOrdinamento::setOrdinamento(ordinamento);
            QCOMPARE(ArticoliOrdinamento::getOrdinamentoAttuale(), ordinamento);
            Articoli::caricaArticoli();
            primi.append(codici(Articoli::getArticoli()));
        }
        QCOMPARE(primi.size(), 13);
        QCOMPARE(primi.first(10).join(u'|'), u"B1 C1 S1 S2|B1 C1 S1 S2|S2 B1 C1 S1|B1 C1 S1 S2|B1 C1 S1 S2|B1 C1 S2 S1|"
                                             "B1 C1 S1 S2|B1 C1 S2 S1|C1 S2 S1 B1|B1 S1 S2 C1"_s);
        QCOMPARE(primi.last(), u"S2 S1 C1 B1"_s);
    }
};

PROVA(QueryArticoliTest);
#include "QueryArticoliTest.moc"
