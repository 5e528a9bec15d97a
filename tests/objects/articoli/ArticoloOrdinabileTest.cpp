#include "Prova.h"
#include "objects/articoli/TesseraProva.h"

#include "objects/articoli/ArticoloOrdinabile.h"

using namespace Qt::StringLiterals;

class ArticoloOrdinabileTest : public QObject
{
    Q_OBJECT

    static std::shared_ptr<ArticoloOrdinabile> getUnita(const QString &variante1 = {}, const QString &variante2 = {})
    {
        const auto unita = ArticoloOrdinabile::getFromImageDescriptor(*getTessera(u"A"_s));
        unita->setVarianti({variante1, variante2});
        return unita;
    }

private Q_SLOTS:
    void init()
    {
        apriCatalogoSenzaOrdine();
        const auto articolo = salvaArticolo(u"A"_s, 5);
        articolo->setUnitadimisura(u"PZ"_s);
        articolo->setStep(6);
        ListaDi<Listino> listini;
        for (const auto &[codice, prezzo] : {std::pair(u"L1"_s, 10), std::pair(u"L2"_s, 11)}) {
            listini.append(std::make_shared<Listino>());
            listini.last()->setCodice(codice);
            listini.last()->setPrezzo(prezzo);
        }
        articolo->setListini(listini);
        articolo->salva();
        const auto altro = salvaArticolo(u"Z"_s); // else nothing had that list, and orders left it
        const auto soloSuo = std::make_shared<Listino>();
        soloSuo->setCodice(u"X"_s);
        altro->setListini(ListaDi<Listino>{soloSuo});
        altro->salva();
    }

    void findsTheApplicablePrice_data()
    {
        QTest::addColumn<QString>("listinoOrdine");
        QTest::addColumn<QString>("listinoCorrente");
        QTest::addColumn<bool>("isFallback");
        QTest::addColumn<double>("proprio");
        QTest::addColumn<double>("atteso");
        QTest::newRow("the base price") << u""_s << u""_s << false << 0.0 << 5.0;
        QTest::newRow("its own") << u"L1"_s << u"L1"_s << false << 3.0 << 3.0;
        QTest::newRow("the order's list") << u"L1"_s << u"L1"_s << false << 0.0 << 10.0;
        QTest::newRow("a list without the article") << u"X"_s << u"X"_s << false << 0.0 << 0.0;
        QTest::newRow("the list of the tile") << u"L1,L2"_s << u"L2"_s << true << 0.0 << 11.0;
        QTest::newRow("a list that isn't the order's") << u"X,L1"_s << u"L2"_s << true << 0.0 << 10.0;
        QTest::newRow("another list was picked") << u"L1"_s << u"L2"_s << false << 0.0 << 10.0;
    }
    void findsTheApplicablePrice()
    {
        QFETCH(QString, listinoOrdine);
        QFETCH(QString, listinoCorrente);
        QFETCH(bool, isFallback);
        QFETCH(double, proprio);
        PreferenzeStatiche::isListiniMultipliFallback = isFallback;
        apriOrdine({}, listinoOrdine);
        scegliListino(listinoCorrente);
        const auto unita = getUnita();
        unita->setPrezzo(proprio);
        QTEST(unita->getPrezzoApplicabile(), "atteso");
    }

    void keepsTheFirstPriceThatWasReplaced()
    {
        const auto unita = getUnita();
        unita->setPrezzo(7);
        QCOMPARE(unita->getPrezzoOriginario(), 7.0);
        unita->setPrezzo(8);
        unita->setPrezzo(9);
        QCOMPARE(unita->getPrezzoVariante(), 9.0);
        QCOMPARE(unita->getPrezzoOriginario(), 7.0);
    }

    void takesAVariantsPriceInTheCurrentList_data()
    {
        QTest::addColumn<QString>("listino");
        QTest::addColumn<bool>("isVariantiListini");
        QTest::addColumn<double>("atteso");
        QTest::newRow("a comma") << u"L1"_s << true << 12.5;
        QTest::newRow("the last wins") << u"L2"_s << true << 9.0;
        QTest::newRow("not in the list") << u"L3"_s << true << 4.0;
        QTest::newRow("no list") << u""_s << true << 4.0;
        QTest::newRow("switched off") << u"L1"_s << false << 4.0;
    }
    void takesAVariantsPriceInTheCurrentList()
    {
        QFETCH(QString, listino);
        QFETCH(bool, isVariantiListini);
        apriOrdine({}, listino);
        PreferenzeStatiche::isVariantiListini = isVariantiListini;
        PreferenzeStatiche::isVariantiForzaCodice = isVariantiListini;
        Variante variante;
        variante.setPrezzo(4);
        variante.setBarcode(u"800"_s);
        variante.setListini(u"L1=12,50;L2=10;=;L3;L2=9"_s);
        const auto unita = ArticoloOrdinabile::getFromVariante(variante, *getTessera(u"A"_s));
        QTEST(unita->getPrezzoVariante(), "atteso");
        QCOMPARE(unita->getCodiceForzato(), isVariantiListini ? u"800"_s : u""_s);
        QCOMPARE(unita->getCodiceForzato(true), isVariantiListini ? u"800"_s : u"A"_s);
    }

    void sortsByColourAndSize()
    {
        const auto unita = getUnita(u"M"_s, u"Rosso"_s);
        QCOMPARE(unita->stringaOrdinamento, u"Rosso79"_s);
        unita->stringaOrdinamento = u"mio"_s;
        QCOMPARE(unita->getStringaOrdinamento(), u"Rosso79"_s);
        PreferenzeStatiche::isOrdinamentoTaglie = false;
        unita->setVariante4(u"x"_s);
        QCOMPARE(unita->stringaOrdinamento, u"RossoM"_s);
        unita->setVariante1(QString(2500, u'x'));
        QCOMPARE(unita->getVariante1().size(), 2000);
    }

    void copiesItselfForAnotherPack()
    {
        const auto unita = getUnita(u"M"_s);
        unita->setPrezzo(3);
        unita->setPrezzo(4);
        unita->setQuantitaAggiunta(7);
        unita->setTaglio(6);
        unita->isSolaLettura = true;
        const auto copia = unita->clone();
        QVERIFY(copia->isClone() && !unita->isClone());
        QVERIFY(!copia->isSolaLettura);
        QCOMPARE(copia->getTaglio(), 0.0);
        QCOMPARE(copia->getPrezzoOriginario(), 4.0);
        QCOMPARE(copia->getQuantitaTotale(), 7.0);
        copia->setStep(36);
        QVERIFY(copia->isCloneDi(*unita));
        QCOMPARE(copia->getStepValido(), 36.0);
        QCOMPARE(unita->getStepValido(), 6.0);
        copia->setQuantitaAggiunta(8);
        QCOMPARE(unita->getQuantitaAggiunta(), 8.0);

        salvaArticolo(u"B"_s);
        const auto altro = ArticoloOrdinabile::getFromImageDescriptor(*getTessera(u"B"_s));
        QVERIFY(!altro->isCloneDi(*getUnita()));
    }

    void sumsItsLinesInTheOrder()
    {
        const auto articolo = Articolo::getArticoloCodice(u"A"_s);
        const auto forzata = getRiga(*articolo, 4, u"S"_s);
        forzata->setCodiceForzato(u"800"_s);
        const auto dettagli = getRiga(*articolo, 2, u"S"_s);
        dettagli->setVariante6(u"10+5"_s);
        dettagli->setQuantitaOmaggio(1);
        apriOrdine({getRiga(*articolo, 6, u"S"_s), getRiga(*articolo, 50, u"M"_s), forzata, dettagli,
                    getRiga(*salvaArticolo(u"B"_s), 70, u"S"_s)});
        const auto unita = getUnita(u"S"_s);
        QCOMPARE(unita->getOrdinati(), 6.0);
        unita->setCodiceForzato(u"800"_s);
        QCOMPARE(unita->getOrdinati(), 10.0);
        PreferenzeStatiche::numeroVarianteDettagliSconto = 6;
        unita->setCodiceForzato(u""_s);
        QCOMPARE(unita->getOrdinati(), 9.0);
        QCOMPARE(unita->getOrdinatiConfezioni(), 1.5);
        QCOMPARE(unita->getDescrizioneOrdinati(), u"9 PZ = 1.5 CF"_s);
    }

    void describesItselfInOneLine()
    {
        Preferenze::setPreferenzaString(Definizioni::VARIANTE1, u"Taglia"_s);
        const auto unita = getUnita(u"M"_s);
        unita->setPrezzo(12.5);
        QCOMPARE(unita->getVariantiPrezzo(), u"Taglia M Prezzo 12,50 €/PZ qta/conf: 6"_s);
    }

    void livesWithoutItsArticle()
    {
        ArticoloOrdinabile unita;
        QCOMPARE(unita.getCodice(), u""_s);
        QCOMPARE(unita.getPrezzoApplicabile(), 0.0);
        QCOMPARE(unita.getStepValido(), 1.0);
        QCOMPARE(unita.getDisponibilita(), -1.0);
    }
};

PROVA(ArticoloOrdinabileTest);
#include "ArticoloOrdinabileTest.moc"
