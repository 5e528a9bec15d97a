/*
 * Builds pictures in memory, writes them to a temporary folder and checks how they are loaded,
 * turned, scaled and saved. Loads report through a shared listener, whose callbacks store the
 * picture or collect the error texts in members. A test therefore starts a load and then polls
 * those members with the QTRY macros, which run the event loop meanwhile. The members are reset
 * before each test function, but the folder lasts as long as the test object, so a file name used
 * twice is simply overwritten.
 */
#include "FotoGirata.h"
#include "Prova.h"

#include "common/eccezioni/Errore.h"
#include "common/file/HelperFile.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/testi/M.h"

#include <QFile>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class HelperImmaginiTest : public QObject
{
    Q_OBJECT

    QTemporaryDir m_cartella;
    std::shared_ptr<ProgressListenerVuoto> m_listener;
    QImage m_caricata;
    // The tests take a message out once they have checked it, so that the next wait for size 1
    // starts from an empty list.
    QStringList m_errori;

    QString percorso(const QString &nome) const { return m_cartella.filePath(nome); }

    // Red and green hold the column and the row, so a turned or mirrored picture differs from the
    // original. Each channel keeps 8 bits: the pixels are distinct only up to 256 by 256, and
    // beyond that the colours repeat.
    static QImage immagine(int larghezza, int altezza)
    {
        QImage immagine(larghezza, altezza, QImage::Format_RGB32);
        for (int y = 0; y < altezza; ++y) {
            for (int x = 0; x < larghezza; ++x)
                immagine.setPixel(x, y, qRgb(x, y, 7));
        }
        return immagine;
    }

private Q_SLOTS:
    void init()
    {
        m_caricata = {};
        m_errori.clear();
        m_listener = std::make_shared<ProgressListenerVuoto>();
        m_listener->setFunctionSetDati([this](const std::any &dati) {
            // A failed QCOMPARE returns from the lambda only: the failure is recorded and
            // m_caricata stays null, so the test that is waiting fails as well.
            QCOMPARE(QThread::currentThread(), thread());
            m_caricata = std::any_cast<QImage>(dati);
        });
        m_listener->setFunctionErrore([this](const Errore &errore) { m_errori << errore.messaggio(); });
    }

    void loadsAFile()
    {
        // The file is saved with a palette, so a depth of 32 shows that the loader converts. Qt
        // reads "@2x" in a file name as a device pixel ratio of 2, which the loader has to bring
        // back to 1.
        immagine(20, 10).convertToFormat(QImage::Format_Indexed8).save(percorso(u"a@2x.png"_s));
        HelperImmagini::loadBitmapData(percorso(u"a@2x.png"_s), m_listener);
        // Nothing can have arrived yet: the listener is called from the event loop, which first
        // runs in the QTRY below.
        QVERIFY(m_caricata.isNull());
        QTRY_COMPARE(m_caricata.size(), QSize(20, 10));
        QCOMPARE(m_caricata.depth(), 32);
        QCOMPARE(m_caricata.devicePixelRatio(), 1.0);
    }

    void aCamerasPhotoComesSmallerAndUpright()
    {
        // Upright, the photo would be 6000 by 8000; the expected 3000 by 4000 is half of that on
        // each side. One byte per pixel keeps the source at 48 million bytes instead of 192.
        QImage foto(8000, 6000, QImage::Format_Grayscale8);
        foto.fill(Qt::white);
        HelperFile::scriviByteSuFile(percorso(u"foto.jpg"_s), fotoGirata(foto));
        HelperImmagini::loadBitmapData(percorso(u"foto.jpg"_s), m_listener);
        // Waiting for an error too ends the wait at once when the load fails, and the size check
        // then reports it.
        QTRY_VERIFY(!m_caricata.isNull() || !m_errori.isEmpty());
        QCOMPARE(m_caricata.size(), QSize(3000, 4000));
    }

    void loadsTheRestOfAStream()
    {
        QFile file(percorso(u"busta.dat"_s));
        QVERIFY(file.open(QIODevice::ReadWrite));
        file.write("testa");
        immagine(5, 6).save(&file, "PNG");
        // Saving left the position at the end of the file. The picture begins after the 5 bytes of
        // "testa".
        file.seek(5);
        HelperImmagini::getLoaderImmagineAsincrono(file.fileName(), m_listener, &file);
        QTRY_COMPARE(m_caricata, immagine(5, 6).convertToFormat(m_caricata.format()));
        QVERIFY(file.isOpen());
    }

    void reportsFailures()
    {
        QFile testo(percorso(u"testo.png"_s));
        QVERIFY(testo.open(QIODevice::WriteOnly));
        testo.write("nessuna immagine");
        testo.close();

        // A missing file is reported before this call returns, so the message is taken without
        // waiting. A file that exists but holds no picture is reported later, hence the QTRY
        // below.
        HelperImmagini::getLoaderImmagineAsincrono(percorso(u"assente.png"_s), m_listener);
        QCOMPARE(m_errori.takeFirst(), M::m(M::FILE_NON_ESISTENTE));
        HelperImmagini::getLoaderImmagineAsincrono(testo.fileName(), m_listener);
        QTRY_COMPARE(m_errori.size(), 1);
        QVERIFY(m_errori.takeFirst().startsWith(u"getLoaderImmagineAsincrono: "_s));
        // The same missing file gets another message here than from getLoaderImmagineAsincrono(),
        // and the test waits for it.
        HelperImmagini::loadBitmapData(percorso(u"assente.png"_s), m_listener);
        QTRY_COMPARE(m_errori.size(), 1);
        QVERIFY(m_errori.takeFirst().startsWith(u"IO Error: "_s));
        HelperImmagini::loadBitmapData(testo.fileName(), m_listener);
        QTRY_COMPARE(m_errori, QStringList{u"No bitmapdata: "_s + testo.fileName()});
    }

    void tellsWhatCanBeShown_data()
    {
        QTest::addColumn<QString>("file");
        QTest::addColumn<bool>("caricabile");
        QTest::newRow("capitals") << u"PHOTO.JPG"_s << true;
        QTest::newRow("mixed") << u"photo.Jpeg"_s << true;
        // A name without a point counts as its own extension.
        QTest::newRow("no point") << u"png"_s << true;
        QTest::newRow("gif") << u"photo.gif"_s << false;
    }
    void tellsWhatCanBeShown()
    {
        QFETCH(QString, file);
        QTEST(HelperImmagini::isImmagineCaricabile(file), "caricabile");
    }

    void turnsByQuarters_data()
    {
        QTest::addColumn<QSize>("dimensioni");
        QTest::newRow("even") << QSize(200, 100);
        // Unequal sides, one of them odd, bring out swapped dimensions and pictures shifted by one
        // pixel.
        QTest::newRow("odd") << QSize(7, 4);
    }
    void turnsByQuarters()
    {
        QFETCH(QSize, dimensioni);
        const QImage originale = immagine(dimensioni.width(), dimensioni.height());
        // The method gets the angle as it is, negative or beyond a full turn; only the expected
        // picture uses the remainder: 450 becomes 90, and -90 stays -90.
        for (const int gradi : {0, 90, 180, 270, -90, 450}) {
            const QImage attesa = originale.transformed(QTransform().rotate(gradi % 360));
            QCOMPARE(HelperImmagini::rotateBitmapData(originale, gradi), attesa.convertToFormat(QImage::Format_RGB32));
        }
    }

    void scalesToTheLongestSide_data()
    {
        QTest::addColumn<QSize>("dimensioni");
        QTest::addColumn<QSize>("attese");
        // The short side is cut, not rounded: 750 * 330 / 1000 = 247.5 gives 247. Smaller pictures
        // are enlarged, as the third row shows.
        QTest::newRow("wide") << QSize(1000, 750) << QSize(330, 247);
        QTest::newRow("high") << QSize(750, 1000) << QSize(247, 330);
        QTest::newRow("small") << QSize(100, 50) << QSize(330, 165);
        QTest::newRow("square") << QSize(500, 500) << QSize(330, 330);
    }
    void scalesToTheLongestSide()
    {
        QFETCH(QSize, dimensioni);
        QImage trasparente(dimensioni, QImage::Format_ARGB32);
        trasparente.fill(Qt::transparent);
        const QImage scalata = HelperImmagini::ridimensionaBitmapData(trasparente, 330);
        QTEST(scalata.size(), "attese");
        // Transparent parts must turn white. The smallest result is 330 by 165, so this point lies
        // inside all of them.
        QCOMPARE(scalata.pixel(100, 100), qRgb(255, 255, 255));
    }

    void refusesAPictureWithoutHeight()
    {
        // 1 * 330 / 2000 is less than one pixel, so the height would be 0.
        QVERIFY_THROWS_EXCEPTION(Errore, HelperImmagini::ridimensionaBitmapData(immagine(2000, 1), 330));
    }

    void savesAsJpeg()
    {
        const QString file = percorso(u"foto.jpg"_s);
        HelperImmagini::salvaBitmapDataJpeg(immagine(200, 200), file, 100);
        const qint64 migliore = QFile(file).size();
        // Without a quality the same file is overwritten, and it must come out smaller than at
        // quality 100.
        HelperImmagini::salvaBitmapDataJpeg(immagine(200, 200), file);
        QVERIFY(QFile(file).size() < migliore);
        QCOMPARE(QImage(file, "jpeg").size(), QSize(200, 200));
        QVERIFY_THROWS_EXCEPTION(Errore, HelperImmagini::salvaBitmapDataJpeg({}, file));
        // The folder "no" does not exist, so the file cannot be created.
        QVERIFY_THROWS_EXCEPTION(Errore,
                                 HelperImmagini::salvaBitmapDataJpeg(immagine(2, 2), percorso(u"no/foto.jpg"_s)));
    }
};

PROVA(HelperImmaginiTest);
#include "HelperImmaginiTest.moc"
