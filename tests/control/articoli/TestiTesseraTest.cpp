#include "Prova.h"
#include "control/articoli/NegozioProva.h"

#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/descrizioni/GestoreDescrizioni.h"

using namespace Qt::StringLiterals;

class TestiTesseraTest : public QObject, NegozioProva
{
    Q_OBJECT

    static QString rendi(const QString &modello, const char *codice = "S1")
    {
        return GestoreDescrizioni::interpreta(modello, tessera(codice).get());
    }

private Q_SLOTS:
    void init() { apri(); }
    void cleanup() { Ordini::setOrdine(nullptr); }

    void rendersATile_data()
    {
        QTest::addColumn<QByteArray>("impostazioni");
        QTest::addColumn<QByteArray>("campi");
        QTest::addColumn<QString>("modello");
        QTest::addColumn<QString>("atteso");
        const auto caso = [](const char *impostazioni, const char *campi, const char *modello, const char *atteso) {
            QTest::addRow("%s %s %s", modello, impostazioni, campi)
                << QByteArray(impostazioni) << QByteArray(campi) << modello << atteso;
        };
        caso("", "", "[code] [desc;limit=6] [barc] [nulla;limit=1]", "S1 Scarpa 21234567 [nulla]");
        caso("IMAGEDESCRIPTOR_CATEGORIE=1", "", "[cat2]/[cat3]/[catx]", "Scarpe//");
        caso("", "numerico1 = 1.5, steps = '6,12'", "[nu1p][nu2p] [stes]", "(1.5) 6,12");
        caso("", "", "[avas][not2;default=x][offr]", "");
        caso("", "disponibilita = 24, step = 6", "[avai][avas][avau]", "24 / 24 / 4");
        caso("DISPONIBILITA_MOSTRATA_MASSIMA=10", "disponibilita = 25", "[avai][avas]", "10+ / 10+");
        caso("DISPONIBILITA_MOSTRA=0", "disponibilita = 25", "[avai][avas][avat]", "");
        caso("", "offerta = 2", "[offr]", "");
        caso("", "step = 6", "[pric] [pref] [priu] [pres]", "30,00€ 30,00 180,00 ");
        caso("PREZZI_IVATI=1", "numerico1 = 6, numerico2 = 10", "[prir] [prd1] [prs2]", "36,60 6,10 48,80");
        caso("IMAGEDESCRIPTOR_CAMPILIBERI=1", "campo2 = '4,9'", "[priz]", "7,50");
        caso("", "", "[aopl] [aopm] [aops]", "0,00 0,00 0,00"); // while nothing is being ordered
        caso("LISTINO_RIFERIMENTO=L1", "prezzo = 2.25", "[prle] [prss] [prsx]", "3,00 25 -25%");
        caso("LISTINO_RIFERIMENTO=L1", "", "[prle][prss][prsx]", "");
        caso("PREZZI_NASCONDI_AVVIO=1", "", "[pric;default=x][pref;default=y][preu][prva][prd1][priu][prs1] [prev]",
             "y 30,00");
    }
    void rendersATile()
    {
        QFETCH(QByteArray, impostazioni);
        QFETCH(QByteArray, campi);
        QFETCH(QString, modello);
        if (!campi.isEmpty())
            esegui("UPDATE articoli SET " + campi + " WHERE codice = 'S1'");
        imposta(impostazioni);
        QTEST(rendi(modello), "atteso");
    }

    void marksAPriceThatIsNotTheLastOne()
    {
        const auto cliente = OrdineProva::cliente();
        vendi(cliente, 1000, "S1", "M50");
        vendi(cliente, 2000, "S1 S2", "M10");
        vendi(OrdineProva::cliente(u"Altro"_s), 2000, "S1", "M20");
        esegui("UPDATE articoli SET prezzo = 27.001 WHERE codice = 'S1'");
        apriOrdine("", cliente);
        QCOMPARE(rendi(u"[preu]"_s), u"27,00"_s);
        QCOMPARE(rendi(u"[preu]"_s, "S2"), u"20,00!"_s);
        vendi(cliente, 3000, "S2", "E10"); // the price was the same: the order had a promotion
        apriOrdine("", cliente);
        QCOMPARE(rendi(u"[preu]"_s, "S2"), u"20,00"_s);
    }

    void givesTheRangeOfVariantsAndLeavesTheEntryAlone()
    {
        esegui("INSERT INTO varianti (articolo, variante1, prezzo) SELECT id, 'S', 5 FROM articoli "
               "UNION ALL SELECT id, 'M', 8 FROM articoli");
        imposta("VARIANTI_TABELLA=1");
        apriOrdine();
        const auto inCorso = tessera("B1");
        AggiuntaOrdine::setImageDescriptorCorrente(inCorso);
        QCOMPARE(rendi(u"[prva]|[prev]"_s), u"Da 5,00 a 8,00|Da 5,00 a 8,00"_s);
        QCOMPARE(AggiuntaOrdine::getImageDescriptorCorrente(), inCorso);
    }

    void variantsCostWhatTheirOwnTileSays()
    {
        esegui("INSERT INTO varianti (articolo, variante1, prezzo) SELECT id, 'S', 0 FROM articoli "
               "UNION ALL SELECT id, 'M', 0 FROM articoli");
        imposta("VARIANTI_TABELLA=1;LISTINI_MULTIPLI_FALLBACK=1");
        apriOrdine("L1,L2");
        QCOMPARE(rendi(u"[prir] [prva] [prev]"_s, "S2"), u"7,00 7,00 7,00"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera("S2")); // priced by a list that S1 is not in
        QCOMPARE(rendi(u"[prir] [prva] [prev]"_s), u"3,00 3,00 3,00"_s);
    }

    void aTileHasOnePriceAlsoOnceItsSizesWereOrdered()
    {
        const auto mostrata = tessera("S1");
        mostrata->setPrezziMultipli(true);
        QCOMPARE(GestoreDescrizioni::interpreta(u"[pric]"_s, mostrata.get()), u"30,00€"_s);
    }

    void anArticlesFreeTextIsNoPriceList()
    {
        esegui("UPDATE articoli SET campo3 = 'Cotone'");
        imposta("LISTINI_MULTIPLI_FALLBACK=1");
        apriOrdine("L1");
        AggiuntaOrdine::setImageDescriptorCorrente(tessera("S1"));
        QCOMPARE(AggiuntaOrdine::getCodiceListinoCorrente(), u"L1"_s);
        QCOMPARE(rendi(u"[lisq]"_s), u"10=2,00"_s);
        Ordini::setOrdine(nullptr);
        apriOrdine("L1,L2"); // the second hasn't got the article
        QCOMPARE(rendi(u"[lisq]"_s), u"10=2,00"_s);
    }

    void priceBreaksAreThoseOfTheOpenOrder()
    {
        prezzo("L2", "S1", 2.5);
        prezzo("L2", "S1", 1.5, 6);
        apriOrdine("L1");
        QCOMPARE(rendi(u"[lisq]"_s), u"10=2,00"_s); // before any article was opened
        const auto aperta = tessera("S1");
        AggiuntaOrdine::setImageDescriptorCorrente(aperta);
        AggiuntaOrdine::setPrezzoListinoCorrente(
            Listino::getListino(Articolo::getArticoloCodice(u"S1"_s).get(), u"L2"_s));
        QCOMPARE(GestoreDescrizioni::interpreta(u"[lisq]"_s, aperta.get()), u"6=1,50"_s); // of the list chosen for it
        AggiuntaOrdine::aggiungiAO(0, 1);
        AggiuntaOrdine::inserisciRighe({}, false);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera("S2"));
        QCOMPARE(rendi(u"[lisq]"_s), u"6=1,50"_s);
        Ordini::setOrdine(nullptr);
        apriOrdine("L2");
        QCOMPARE(rendi(u"[lisq]"_s), u"6=1,50"_s);
    }

    void offersFollowTheOrdersList()
    {
        imposta("OFFERTA_LISTINI_QUANTITA=1");
        QVERIFY(GestoreDescrizioni::getMappaOfferta().isEmpty());
        apriOrdine("L1");
        QCOMPARE(GestoreDescrizioni::getMappaOfferta(), (QHash<QString, int>{{u"S1"_s, 1}}));
    }
};

PROVA(TestiTesseraTest);
#include "TestiTesseraTest.moc"
