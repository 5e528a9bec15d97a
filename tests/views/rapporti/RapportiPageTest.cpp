#include "common/Colors.h"
#include "control/rapporti/HelperRapporti.h"
#include "views/incassi/BancoIncassi.h"
#include "views/rapporti/Grafico.h"

using namespace Qt::StringLiterals;

/// An agent of the example company looks at his reports, by touch.
class RapportiPageTest : public QObject
{
    Q_OBJECT

    /// How many pixels of the chart have a series' colour, on the screen itself.
    static int conta(BancoIncassi &banco, quint32 colore)
    {
        const FinestraProva &finestra = banco.finestra();
        if (!QTest::qWaitFor([&] { return finestra.trova(u"grafico"_s) && finestra.isInRiposo(); }, 60'000))
            return -1;
        const QQuickItem *grafico = finestra.trova(u"grafico"_s);
        const QImage immagine = finestra.finestra->grabWindow()
                                    .copy(grafico->mapRectToScene(grafico->boundingRect()).toRect())
                                    .convertToFormat(QImage::Format_RGB32);
        const auto *pixel = reinterpret_cast<const QRgb *>(immagine.constBits());
        return int(std::count(pixel, pixel + qsizetype(immagine.width()) * immagine.height(), 0xFF000000 | colore));
    }

private Q_SLOTS:
    void aCustomersReportIsDrawnFromHisRecord()
    {
        BancoIncassi banco;
        banco.finestra();
        banco.apri<QObject>(u"clienteView"_s);
        QVERIFY(banco.tocca(u"rapporti riga0"_s));
        QVERIFY(conta(banco, Colors::AZURE) > 100);
        QCOMPARE(HelperRapporti::getTitolo(), u"Fatturato"_s);

        QVERIFY(banco.tocca(u"btnNascondi0"_s));
        QCOMPARE(conta(banco, Colors::AZURE), 0);
        QVERIFY(conta(banco, Colors::LIGHT_BLUE) > 100);
        QVERIFY(banco.tocca(u"tutti"_s));
        QCOMPARE(conta(banco, Colors::LIGHT_BLUE), 0);
        QVERIFY(banco.tocca(u"tutti"_s));
        QVERIFY(conta(banco, Colors::AZURE) > 100);

        banco.navigatore.getActiveView()->goBack();
        QVERIFY(banco.tocca(u"rapporti riga3 serie1"_s));
        const QVariantList dettagli = GestorePopup::getInstance().getUltimo()->property("dettagli").toList();
        QCOMPARE(dettagli.size(), 2); // of twelve months
        QCOMPARE(dettagli.first().toMap().value(u"valore"_s).toString(), u"400,87"_s);
        QVERIFY(banco.tocca(u"ok"_s));
    }

    void statisticsThatCannotBeReadAreNoData()
    {
        BancoIncassi banco;
        banco.esegui(u"UPDATE soggetti SET statistiche = '<xstat><xss>'"_s);
        banco.finestra();
        banco.apri<QObject>(u"clienteView"_s);
        QVERIFY(banco.tocca(u"rapporti riga0"_s));
        QCOMPARE(banco.attendiPopup(), u"Nessun dato"_s);
        QVERIFY(banco.tocca(u"ok"_s));
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
        QCOMPARE(banco.navigatore.getActiveScreenID(), u"clienteView"_s);
    }

    void aReportThatIsChosenAgainComesWhole()
    {
        BancoIncassi banco;
        banco.finestra();
        banco.apri<QObject>(u"selezionaRapportiView"_s);
        QVERIFY(banco.tocca(u"rapporto0 tutti indietro rapporto0"_s));
        QVERIFY(conta(banco, Colors::DARK_BLUE) > 100);
    }

    void anEmptyReportSaysSoAndTheOptionsLast()
    {
        BancoIncassi banco;
        banco.finestra();
        banco.apri<QObject>(u"selezionaRapportiView"_s);
        QVERIFY(banco.tocca(u"rapporto6"_s)); // the mean of no orders
        QCOMPARE(banco.attendiPopup(), u"Non ci sono dati per questo rapporto"_s);
        QVERIFY(banco.tocca(u"ok rapporto0 btnImpostazioni toggleLinea"_s));
        GestorePopup::getInstance().indietro();
        QCOMPARE(conta(banco, Colors::DARK_BLUE), 0);
        QVERIFY(banco.tocca(u"btnImpostazioni togglePallino"_s));
        GestorePopup::getInstance().indietro();
        QVERIFY(conta(banco, Colors::DARK_BLUE) > 12 * 50);

        OrdineProva::imposta(u"RIDUZIONE_ALTEZZA_GRAFICO=-1"_s);
        QVERIFY(!PreferenzeStatiche::isLinea && PreferenzeStatiche::isPallinoStatistiche);
        banco.navigatore.getActiveView()->goBack();
        QVERIFY(banco.tocca(u"rapporto1 btnNascondi0 serie0 ok"_s));
        QVERIFY(!banco.finestra().trova(u"grafico"_s));
    }
};

PROVA(RapportiPageTest);
#include "RapportiPageTest.moc"
