#include "objects/rapporti/Statistica.h"
#include "Prova.h"
#include "common/file/HelperXML.h"

using namespace Qt::StringLiterals;

class StatisticaTest : public QObject
{
    Q_OBJECT

    /// "2021-03=5 2021-05=7"; a label without a value has 0.
    static QList<GraphicValue> punti(const QString &testo)
    {
        QList<GraphicValue> lista;
        for (const QString &punto : testo.split(u' ', Qt::SkipEmptyParts))
            lista.append({punto.section(u'=', 0, 0), punto.section(u'=', 1).toDouble()});
        return lista;
    }

    static QString mesi(int anno, int da = 1, int fino = 12)
    {
        QString testo;
        for (int mese = da; mese <= fino; ++mese)
            testo += QString::number(anno) + (mese < 10 ? "-0"_L1 : "-"_L1) + QString::number(mese) + u' ';
        return testo;
    }

private Q_SLOTS:
    void readsABlock()
    {
        const DocumentoXML xml = HelperXML::getXMLdaStringSincrono(
            u"<xstat><cod>Vendite</cod><xss><des>Beta</des><typ>Agente</typ><val>1234.5</val>"
            "<xgv><k>2021-02</k><v>2.5</v></xgv><xgv><k>2021-01</k></xgv></xss>"
            "<xss><des>alpha</des></xss><xss><des>Alfa</des></xss></xstat>"_s);
        const std::shared_ptr<Statistica> blocco = Statistica::getFromXML(xml->first_child());
        QCOMPARE(blocco->codice, u"Vendite"_s);
        QStringList nomi;
        for (const auto &serie : blocco->soggettiRapporti)
            nomi.append(serie->denominazione + u' ' + serie->importo);
        QCOMPARE(nomi, (QStringList{u"Alfa 0,00"_s, u"Beta 1234,50"_s, u"alpha 0,00"_s}));
        const SoggettoRapporto &beta = *blocco->soggettiRapporti.at(1);
        QCOMPARE(beta.tipo, SoggettoRapporto::TIPO_AGENTE.toString());
        QCOMPARE(beta.graphicValues, punti(u"2021-02=2.5 2021-01"_s));
        QVERIFY(beta.isVisibile && !beta.label.isEmpty());
    }

    void fillsTheMonthsOfAYear_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::addColumn<int>("inizio");
        QTest::addColumn<QString>("attesi");
        QTest::newRow("gaps") << u"2021-03=5 2021-05=7"_s << 0
                              << mesi(2021, 1, 2) + "2021-03=5 2021-04 2021-05=7 "_L1 + mesi(2021, 6);
        QTest::newRow("two years") << u"2020-11 2021-02"_s << 0 << mesi(2020) + mesi(2021);
        QTest::newRow("a year without points") << u"2019-05 2021-02"_s << 0 << mesi(2019) + mesi(2021);
        QTest::newRow("the same month twice")
            << u"2021-01=1 2021-01=2 2021-12"_s << 0 << "2021-01=1 2021-01=2 "_L1 + mesi(2021, 2);
        QTest::newRow("no month behind") << u"2021-03 Totale"_s << 0 << u"2021-01 2021-02 2021-03 Totale"_s;
        QTest::newRow("no month at the start") << u"Q1 2021-03"_s << 0 << u"Q1 2021-03"_s;
        QTest::newRow("a year alone") << u"2020-12 2021 2022-01"_s << 0 << mesi(2020) + "2021 2022-01"_L1;
        QTest::newRow("an impossible month") << u"2021-99"_s << 0 << u"2021-99"_s;
        QTest::newRow("from the second on") << u"2020-05 2021-12"_s << 1 << "2020-05 "_L1 + mesi(2021);
        QTest::newRow("from the end on") << u"2021-03"_s << 1 << u"2021-03"_s;
    }
    void fillsTheMonthsOfAYear()
    {
        QFETCH(QString, testo);
        QFETCH(int, inizio);
        QFETCH(QString, attesi);
        QList<GraphicValue> lista = punti(testo);
        SoggettoRapporto::normalizzaValoriMese(lista, inizio);
        QCOMPARE(lista, punti(attesi));
    }
};

PROVA(StatisticaTest);
#include "StatisticaTest.moc"
