#include "themes/AppAssets.h"

#include "Prova.h"
#include "common/file/HelperFile.h"
#include "themes/FornitoreFigure.h"

using namespace Qt::StringLiterals;

/// The pictures that the build has drawn.
class AppAssetsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void picturesHaveNames()
    {
        QCOMPARE(AppAssets::OMINO, u"omino.png"_s);
        QVERIFY(AppAssets::getTexture(AppAssets::OMINO).width() > 0);
        QVERIFY(AppAssets::getTexture(AppAssets::IMMAGINE_CATALOGO).width() > 500);
        QVERIFY(AppAssets::getTexture(u"nessuna.png"_s).isNull());
    }

    void everyIconIsSharpOnEveryScreen()
    {
        const QString cartella = HelperFile::getCartellaApp() + u"/assets/icons"_s;
        const AtlanteFigure normale(cartella, 1), densa(cartella, 2.6);
        QCOMPARE(densa.getScala(), 3);
        int quante = 0;
        const auto controlla = [&](const QString &nome) {
            const QImage immagine = normale.getImmagine(nome);
            QVERIFY2(!immagine.isNull(), qPrintable(nome));
            QCOMPARE(densa.getImmagine(nome).size(), immagine.size() * 3);
            ++quante;
        };
#define CONTROLLA(costante, nome, fonte) controlla(AppAssets::costante);
        ICONE(CONTROLLA)
#undef CONTROLLA
        QVERIFY(quante >= 151);
    }

    void iconsTakeAColourUnlessTheyHaveTheirOwn()
    {
        FornitoreFigure fornitore([]() -> auto & { return AppAssets::instance().getIcone(); });
        const auto coloreAlCentro = [&](const QString &id) {
            QSize misura;
            const QImage immagine = fornitore.requestImage(id, &misura, {20, 20});
            return immagine.pixelColor(immagine.rect().center());
        };
        QCOMPARE(coloreAlCentro(u"circle.png/123456"_s), QColor(0x123456));
        QCOMPARE(coloreAlCentro(u"red.png/123456"_s), QColor(0xD9363E));
    }
};

PROVA(AppAssetsTest);
#include "AppAssetsTest.moc"
