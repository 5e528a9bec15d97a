#include "views/rapporti/Grafico.h"
#include "Prova.h"
#include "objects/CatalogoProva.h"
#include "views/rapporti/Pennello.h"

#include <QPainter>

using namespace Qt::StringLiterals;

class GraficoTest : public QObject
{
    Q_OBJECT

    static std::shared_ptr<SoggettoRapporto> serie(const QList<double> &valori, bool isVisibile = true)
    {
        const auto serie = std::make_shared<SoggettoRapporto>();
        serie->isVisibile = isVisibile;
        for (const double valore : valori)
            serie->graphicValues.append({u"m"_s, valore});
        return serie;
    }

private Q_SLOTS:
    void initTestCase() { apriCatalogoNuovo(); }

    void theScaleHoldsItsValues_data()
    {
        using L = QList<double>;
        QTest::addColumn<L>("valori");
        QTest::addColumn<L>("estremi");
        QTest::addColumn<L>("livelli");
        QTest::newRow("amounts") << L{0, 1000} << L{-200, 1200} << L{1200, 1000, 800, 600, 400, 200, 0};
        QTest::newRow("small counts") << L{0, 3} << L{-0.6, 3.6} << L{3, 2, 1, 0};
        QTest::newRow("equal values") << L{5, 5} << L{4, 6} << L{6, 5, 4};
        QTest::newRow("only zeros") << L{0, 0} << L{-1, 1} << L{1, 0};
        QTest::newRow("a credit note") << L{-2, 3} << L{-3, 4} << L{4, 3, 2, 1, 0, -1, -2, -3};
    }
    void theScaleHoldsItsValues()
    {
        QFETCH(QList<double>, valori);
        QFETCH(QList<double>, estremi);
        const ScalaGrafico scala({serie(valori)});
        QCOMPARE(scala.getMinimo(), estremi.first());
        QCOMPARE(scala.getMassimo(), estremi.last());
        QTEST(scala.getLivelli(), "livelli");
    }

    void theLastSeriesShownGivesTheColumns()
    {
        ScalaGrafico scala({serie({0, 9000}, false), serie({50, 100, 70}), serie({1, 2, 3, 4, 5}, false)});
        scala.setArea({0, 0, 360, 140});
        const QPolygonF curva = scala.getCurva(scala.getColonne());
        QCOMPARE(curva.size(), 31);
        QCOMPARE(curva.at(0), QPointF(30, 70)); // the hidden 0 counts, the hidden 9000 does not
        QCOMPARE(curva.at(5), QPointF(80, 57.5));
        QCOMPARE(curva.at(15), QPointF(180, 20));
        QCOMPARE(curva.last(), QPointF(330, 50));
    }

    void aLineLooksAsAPainterDrawsIt()
    {
        ScalaGrafico scala({serie({0, 100, 0, 0, 40, 45, 100, 3})});
        scala.setArea({0, 0, 200, 200});
        const QPolygonF curva = scala.getCurva(scala.getColonne());
        for (const double densita : {1.0, 2.625}) {
            QImage nostra(QSize(150, 160) * densita, QImage::Format_RGB32); // the line leaves it on two sides
            nostra.setDevicePixelRatio(densita);
            nostra.fill(Qt::white);
            QImage attesa = nostra.copy();
            Pennello(nostra, true).traccia(curva, 3, 0);
            QPainter pittore(&attesa);
            pittore.setRenderHint(QPainter::Antialiasing);
            pittore.setPen(QPen(Qt::black, 3, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
            pittore.drawPolyline(curva);
            pittore.end();
            int diversi = 0;
            for (int y = 0; y < nostra.height(); ++y) {
                for (int x = 0; x < nostra.width(); ++x)
                    diversi += std::abs(qGray(nostra.pixel(x, y)) - qGray(attesa.pixel(x, y))) > 64;
            }
            QVERIFY2(diversi < 25, qPrintable(QString::number(diversi))); // it counts twice where its outline crosses
        }
    }

    void anyFiguresInAnyRoomDoNoHarm()
    {
        Grafico grafico;
        for (const QSizeF misura : {QSizeF(0, 0), QSizeF(20, 5), QSizeF(300, 200)}) {
            grafico.setSize(misura);
            for (const QList<double> &valori : {QList<double>{},
                                                {7},
                                                {-1e308, 1e308},
                                                {1e30, 1e30},
                                                {1e-300, 0, 1e200},
                                                {qInf(), 1},
                                                {qQNaN(), 1},
                                                {1, qQNaN(), 2},
                                                QList<double>(500, -4)}) {
                grafico.drawCharts({serie(valori), serie({1, 2})});
                grafico.drawCharts({serie(valori)});
                QVERIFY(grafico.isCompleto());
            }
        }
    }

    void thousandsOfSeriesAreAllDrawnInTheEnd()
    {
        Grafico grafico;
        grafico.setSize({300, 200});
        QList<std::shared_ptr<SoggettoRapporto>> tutte(2000, serie({0, 10}));
        tutte.append(serie({0, 10}));
        tutte.last()->color = 0xFF0000;
        grafico.drawCharts(tutte);
        QTRY_VERIFY_WITH_TIMEOUT(grafico.isCompleto(), 60'000);
        const ScalaGrafico &scala = grafico.getScala();
        QCOMPARE(grafico.getImmagine().pixel(int(scala.getX(1)), int(scala.getY(10))), 0xFFFF0000);
    }
};

PROVA(GraficoTest);
#include "GraficoTest.moc"
