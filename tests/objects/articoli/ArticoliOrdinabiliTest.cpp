#include "Prova.h"
#include "objects/articoli/TesseraProva.h"

#include "common/HelperNumber.h"
#include "common/testi/MCatalogo.h"
#include "objects/articoli/ArticoloOrdinabile.h"

using namespace Qt::StringLiterals;

class ArticoliOrdinabiliTest : public QObject
{
    Q_OBJECT

    std::shared_ptr<Articolo> m_articolo;

    static ListaDi<ArticoloOrdinabile> getUnita()
    {
        return ArticoloOrdinabile::getArticoliOrdinabili(*getTessera(u"A"_s));
    }

    /// Variants 2 and 1 of each unit, with its quantity when it has one.
    static QString descrivi(const ListaDi<ArticoloOrdinabile> &lista)
    {
        QStringList testi;
        for (const auto &unita : lista) {
            const double quantita = unita->getQuantitaTotale();
            testi << (unita->getVariante2() + u' ' + unita->getVariante1()).trimmed()
                         + (quantita != 0 ? u':' + HelperNumber::getTesto(quantita) : u""_s);
        }
        return testi.join(", "_L1);
    }

    static std::shared_ptr<Variante> getVariante(const QString &variante1, double prezzo = 0,
                                                 const QString &barcode = {}, const QString &variante4 = {})
    {
        const auto variante = std::make_shared<Variante>();
        variante->setVariante1(variante1);
        variante->setVariante4(variante4);
        variante->setPrezzo(prezzo);
        variante->setBarcode(barcode);
        return variante;
    }

    void salvaVarianti(const ListaDi<Variante> &varianti)
    {
        PreferenzeStatiche::isVariantiTabella = true;
        m_articolo->setVarianti(varianti);
        m_articolo->salva();
    }

private Q_SLOTS:
    void init()
    {
        apriCatalogoSenzaOrdine();
        m_articolo = salvaArticolo(u"A"_s);
    }

    void combinesTheListsOfAnArticle_data()
    {
        QTest::addColumn<QString>("variante1");
        QTest::addColumn<QString>("variante2");
        QTest::addColumn<bool>("isTrattino");
        QTest::addColumn<QString>("attese");
        QTest::newRow("pairs") << u"S,M"_s << u"Rosso,Blu"_s << true << u"Blu S, Blu M, Rosso S, Rosso M"_s;
        QTest::newRow("one list") << u"M,S"_s << u""_s << true << u"S, M"_s;
        QTest::newRow("only the second") << u""_s << u"Rosso,Blu"_s << true << u"Rosso,Blu"_s;
        QTest::newRow("none") << u""_s << u""_s << true << u""_s;
        QTest::newRow("a dash") << u"-"_s << u""_s << true << u"-"_s;
        QTest::newRow("a dash for nothing") << u"-"_s << u"Blu"_s << false << u"Blu"_s;
    }
    void combinesTheListsOfAnArticle()
    {
        QFETCH(QString, variante1);
        QFETCH(QString, variante2);
        QFETCH(bool, isTrattino);
        m_articolo->setVariante1(variante1);
        m_articolo->setVariante2(variante2);
        m_articolo->salva();
        PreferenzeStatiche::isVariante1Trattino = isTrattino;
        const auto lista = getUnita();
        QTEST(descrivi(lista), "attese");
        QVERIFY(!lista.isEmpty());
        QCOMPARE(lista.last()->getCodice(), u"A"_s);
    }

    void gathersTheArticlesOfAPicture()
    {
        PreferenzeStatiche::isRaggruppaImmagini = true;
        PreferenzeStatiche::scontiDatiOpzionali = u"step"_s;
        const auto altro = salvaArticolo(u"B"_s);
        for (const auto &articolo : {m_articolo, altro}) {
            articolo->setImmagine(u"foto.jpg"_s);
            articolo->salva();
        }
        altro->setVariante1(u"S,M"_s);
        altro->salva();
        const auto tessera = getTessera(u"A"_s);
        tessera->setStep(4);
        const auto lista = ArticoloOrdinabile::getArticoliOrdinabili(*tessera);
        QCOMPARE(descrivi(lista), u", S, M"_s);
        QCOMPARE(ArticoloOrdinabile::getCodici(lista), (QStringList{u"A"_s, u"B"_s}));
        QCOMPARE(ArticoloOrdinabile::getCodiciString(lista), u"A, B"_s);
        QCOMPARE(lista.last()->getStepForzato(), 4.0);
    }

    void sortsTheVariantsOfTheTable_data()
    {
        QTest::addColumn<QString>("modo");
        QTest::addColumn<QString>("attese");
        QTest::newRow("by size") << u""_s << u"S, M, z"_s;
        QTest::newRow("by bar code") << u"barcode"_s << u"M, S, z"_s;
        QTest::newRow("by price") << u"prezzo"_s << u"z, S, M"_s;
        QTest::newRow("by price, then variants") << u"prezzovarianti"_s << u"z, M, S"_s;
        QTest::newRow("by number") << u"variante4"_s << u"S, z, M"_s;
    }
    void sortsTheVariantsOfTheTable()
    {
        QFETCH(QString, modo);
        salvaVarianti({getVariante(u"S"_s, 10, u"2"_s, u"2"_s), getVariante(u"M"_s, 10, u"1"_s, u"10"_s),
                       getVariante(u"z"_s, 9.9, u"3"_s, u"2,5"_s), getVariante(u""_s, 1, u"4"_s)});
        Preferenze::setPreferenzaString(Definizioni::VARIANTI_TABELLA_ORDINAMENTO, modo);
        QTEST(descrivi(getUnita()), "attese");
    }

    void keepsTheOrderOfUnitsThatSortAlike()
    {
        Preferenze::setPreferenzaString(Definizioni::VARIANTI_TABELLA_ORDINAMENTO, u"variante4"_s);
        ListaDi<Variante> varianti;
        QStringList attese;
        for (int i = 100; i > 0; --i) {
            attese << QString::number(i);
            varianti << getVariante(attese.last());
        }
        salvaVarianti(varianti);
        QCOMPARE(descrivi(getUnita()), attese.join(", "_L1));
    }

    void offersTheArticleWhenTheTableHasNoVariant()
    {
        salvaVarianti({getVariante(u""_s, 1, u"800"_s)});
        QCOMPARE(getUnita().size(), 1);
        QCOMPARE(getUnita().first()->getVariante1(), u""_s);
    }

    void rebuildsTypedVariantsFromTheOrder_data()
    {
        QTest::addColumn<bool>("isTabella");
        QTest::newRow("lists in the article") << false;
        QTest::newRow("a table") << true;
    }
    void rebuildsTypedVariantsFromTheOrder()
    {
        QFETCH(bool, isTabella);
        PreferenzeStatiche::isVariantiOnDemand = true;
        const auto riga = getRiga(*m_articolo, 3, u"S"_s);
        riga->setSconti(u"M5+Q10+Q10"_s);
        riga->setStep(12);
        const auto ordinata = [&] {
            apriOrdine({riga, getRiga(*m_articolo, 4, u"M"_s),
                        getRiga(*m_articolo, 1, M::m(MCatalogo::OMAGGIO_VARIANTE)),
                        getRiga(*salvaArticolo(u"B"_s), 9, u"S"_s)});
        };

        PreferenzeStatiche::isVariantiTabella = isTabella;
        ordinata();
        QCOMPARE(descrivi(getUnita()), u""_s); // an article without variants
        QCOMPARE(getUnita().size(), 1);

        if (isTabella) {
            salvaVarianti({getVariante(u"x"_s)});
        } else {
            m_articolo->setVariante3(u"x"_s);
            m_articolo->salva();
        }
        const auto lista = getUnita();
        QCOMPARE(descrivi(lista), u"S:3, M:4"_s);
        QCOMPARE(lista.first()->getScontoForzato(), 19.0);
        QCOMPARE(lista.first()->getStepForzato(), 12.0);

        Preferenze::setPreferenzaString(Definizioni::VARIANTI_ON_DEMAND_DEFAULT, u"UNICA"_s);
        apriOrdine();
        QCOMPARE(descrivi(getUnita()), u"UNICA"_s);
        Ordini::setOrdine(nullptr);
        QVERIFY(getUnita().isEmpty());
    }

    void asksForTheComponentsOfAGroup_data()
    {
        QTest::addColumn<QString>("gruppo");
        QTest::addColumn<QStringList>("codici");
        QTest::addColumn<QList<double>>("quantita");
        QTest::newRow("two") << u"A1=2|B7=1,5"_s << QStringList{u"A1"_s, u"B7"_s} << QList<double>{2, 1.5};
        QTest::newRow("faulty ones") << u"A1=2|=3|B7|C=|D=1=2"_s << QStringList{u"A1"_s} << QList<double>{2};
        QTest::newRow("none readable") << u"estate"_s << QStringList() << QList<double>();
    }
    void asksForTheComponentsOfAGroup()
    {
        QFETCH(QString, gruppo);
        PreferenzeStatiche::isVariantiGruppo = true;
        for (const QString &codice : {u"A1"_s, u"B7"_s}) {
            Articolo componente;
            componente.setCodice(codice);
            componente.salva();
        }
        m_articolo->setGruppo(gruppo);
        m_articolo->salva();
        QStringList codici;
        QList<double> quantita;
        for (const std::shared_ptr<ArticoloOrdinabile> &unita : getUnita()) {
            if (unita->getCodiceForzato().isEmpty())
                continue; // without components the article stands for itself
            codici.append(unita->getCodiceForzato());
            quantita.append(unita->getStepForzato());
        }
        QTEST(codici, "codici");
        QTEST(quantita, "quantita");
    }

    void readsAComponentsRow()
    {
        PreferenzeStatiche::isVariantiTabella = true;
        const auto lista = ResolverGenerico::getInstance().getLista<ArticoloOrdinabile>(
            u"SELECT 9 AS id, id AS articolo, '' AS variante1, 8 AS disponibilita, 2.5 AS prezzo FROM articoli"_s);
        QCOMPARE(lista.first()->getCodice(), u"A"_s);
        QCOMPARE(lista.first()->getId(), m_articolo->getId());
        QCOMPARE(lista.first()->getDisponibilitaRaw(), 8.0);
        QCOMPARE(lista.first()->getPrezzoApplicabile(), 2.5);
    }

    void addsFreeGoodsOfTheOrder()
    {
        m_articolo->setVariante1(u"S"_s);
        m_articolo->salva();
        const QString omaggio = M::m(MCatalogo::OMAGGIO_VARIANTE);
        apriOrdine({getRiga(*m_articolo, 2, omaggio), getRiga(*m_articolo, 5, u"S"_s)});
        QCOMPARE(descrivi(getUnita()), u"S"_s);
        PreferenzeStatiche::isOmaggi = true;
        const auto lista = getUnita();
        QCOMPARE(descrivi(lista), "S, "_L1 + omaggio + ":2"_L1);
        QCOMPARE(lista.last()->getScontoForzato(), 100.0);
        PreferenzeStatiche::isOmaggiGestioneNuova = true;
        QCOMPARE(descrivi(getUnita()), u"S"_s);
    }

    void lendsItsPictureToVariants()
    {
        salvaVarianti({getVariante(u"S"_s), getVariante(u"M"_s)});
        m_articolo->setImmagine(u"foto.jpg"_s);
        m_articolo->salva();
        QCOMPARE(getUnita().first()->getImmagineRaw(), u""_s);
        PreferenzeStatiche::isImmaginiVariantiDaPrincipale = true;
        QCOMPARE(getUnita().first()->getImmagineRaw(), u"foto.jpg"_s);
    }
};

PROVA(ArticoliOrdinabiliTest);
#include "ArticoliOrdinabiliTest.moc"
