#include "views/articoli/scanner/PopupScanner.h"
#include "Prova.h"
#include "VetrinaProva.h"
#include "views/FinestraProva.h"
#include "views/FotocameraProva.h"

#include <QPainter>

#include <zint.h>

using namespace Qt::StringLiterals;

class PopupScannerTest : public QObject, VetrinaProva
{
    Q_OBJECT

    /// A label before the camera, printed by another library than the one that reads it.
    static QImage etichetta(int simbologia, const QByteArray &testo, int gradi = 0)
    {
        const std::unique_ptr<zint_symbol, decltype(&ZBarcode_Delete)> simbolo(ZBarcode_Create(), &ZBarcode_Delete);
        simbolo->symbology = simbologia;
        simbolo->scale = 2;
        ZBarcode_Encode_and_Buffer(simbolo.get(), reinterpret_cast<const uchar *>(testo.constData()), int(testo.size()),
                                   gradi);
        QImage vista(801, 600, QImage::Format_RGB32);
        vista.fill(Qt::white);
        QPainter(&vista).drawImage(100, 80,
                                   QImage(simbolo->bitmap, simbolo->bitmap_width, simbolo->bitmap_height,
                                          3 * simbolo->bitmap_width, QImage::Format_RGB888));
        return vista;
    }

private Q_SLOTS:
    void readsWhatItIsAskedFor_data()
    {
        QTest::addColumn<QImage>("vista");
        QTest::addColumn<QStringList>("codifiche");
        QTest::addColumn<QString>("letto");
        const QImage qr = etichetta(BARCODE_QRCODE, "UO001");
        QTest::newRow("held upright") << etichetta(BARCODE_EANX, "800123456789", 90) << QStringList{u"EAN_13"_s}
                                      << u"8001234567897"_s;
        QTest::newRow("a name with a blank") << qr << QStringList{u"EAN_8"_s, u" QR_CODE"_s} << u"UO001"_s;
        QTest::newRow("another symbology") << qr << QStringList{u"CODE_128"_s, u"?"_s} << QString();
        QTest::newRow("a Code 39 as it is printed")
            << etichetta(BARCODE_CODE39, "AB/C-7") << QStringList{u"CODE_39"_s} << u"AB/C-7"_s;
        QTest::newRow("a Codabar without its letters")
            << etichetta(BARCODE_CODABAR, "A123456B") << QStringList{u"CODABAR"_s} << u"123456"_s;
        QTest::newRow("GS1 without brackets")
            << etichetta(BARCODE_GS1_128, "[01]09501101530003") << QStringList{u"CODE_128"_s} << u"0109501101530003"_s;
        QTest::newRow("a DataBar") << etichetta(BARCODE_DBAR_OMN, "0950110153000") << QStringList{u"DATA_BAR"_s}
                                   << u"09501101530003"_s;
        QTest::newRow("no frame") << QImage() << QStringList() << QString();
    }
    void readsWhatItIsAskedFor()
    {
        QFETCH(QImage, vista);
        QFETCH(QStringList, codifiche);
        QTEST(PopupScanner::decodifica(vista, codifiche), "letto");
    }

    void aCodeThatStaysInSightIsOrderedOnce()
    {
        FotocameraProva &camera = FotocameraProva::installa();
        PopupScanner::installa();
        const FinestraProva finestra;
        prepara(u"%1=1;ARTICOLI_AGGIUNGI_DIRETTAMENTE=1"_s.arg(Definizioni::BARCODE_ABILITATO));
        entra();
        QVERIFY(finestra.toccaAppena(u"leggiBarcode"_s));
        const QImage codice = etichetta(BARCODE_CODE128, "21234567");
        QTRY_VERIFY_WITH_TIMEOUT((camera.mostra(codice), !camera.isAccesa()), 60'000);
        QCOMPARE(codici(), u"S1"_s);
        QCOMPARE(ordinati("S1"), 1);

        camera.stato.isPresente = false;
        QVERIFY(finestra.toccaAppena(u"leggiBarcode"_s));
        QCOMPARE(chiudiPopup(), QStringList{M::m(MCatalogo::BARCODE_NON_SUPPORTATO)});
    }
};

PROVA(PopupScannerTest);
#include "PopupScannerTest.moc"
