#include "views/articoli/FigureArticoli.h"
#include "Prova.h"

#include <QImageWriter>
#include <QQmlEngine>
#include <QQuickAsyncImageProvider>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class FigureArticoliTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void largePicturesHoldUpNoSmallOne()
    {
        const QTemporaryDir cartella;
        for (const int lato : {6000, 60}) {
            QImage figura(lato, lato, QImage::Format_Grayscale8);
            figura.fill(Qt::gray);
            QImageWriter scrittore(cartella.filePath(QString::number(lato)), "jpeg");
            scrittore.setProgressiveScanWrite(true);
            QVERIFY(scrittore.write(figura));
        }
        QQmlEngine motore;
        FigureArticoli::installa(motore);
        auto *fornitore = dynamic_cast<QQuickAsyncImageProvider *>(motore.imageProvider(u"articoli"_s));
        QList<int> arrivate;
        for (const int lato : {6000, 6000, 6000, 6000, 60}) {
            const QUrl file = QUrl::fromLocalFile(cartella.filePath(QString::number(lato)));
            const QUrl sorgente = FigureArticoli::getInstance().getSorgente(file.toString(), false);
            QQuickImageResponse *risposta = fornitore->requestImageResponse(sorgente.path().mid(1), {30, 30});
            connect(risposta, &QQuickImageResponse::finished, this, [&arrivate, risposta, lato] {
                const std::unique_ptr<QQuickTextureFactory> figura(risposta->textureFactory());
                QCOMPARE(figura->textureSize(), QSize(30, 30));
                arrivate.append(lato);
                risposta->deleteLater();
            });
        }
        QTRY_COMPARE_WITH_TIMEOUT(arrivate, (QList{60, 6000, 6000, 6000, 6000}), 60'000);
    }
};

PROVA(FigureArticoliTest);
#include "FigureArticoliTest.moc"
