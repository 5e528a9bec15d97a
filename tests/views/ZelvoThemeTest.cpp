/*
 * Checks the theme from its colour arithmetic up to the looks that controls receive. Tests that
 * change colours build their own ZelvoTheme, then read the result back through its getters or
 * through the Aspetto pointers it hands out. The table of looks drives two of the tests, so a new
 * row there is covered without touching them. The index of the series colours is static and
 * outlives a single test.
 */
#include "themes/ZelvoTheme.h"

#include "Prova.h"
#include "common/Colors.h"
#include "themes/Aspetto.h"
#include "themes/HelperColor.h"
#include "themes/SettoreFigura.h"

#include <QPainter>
#include <QQuickItem>
#include <QSignalSpy>

using namespace Qt::StringLiterals;

/// The theme's data: colours, sizes, and a look for every name.
class ZelvoThemeTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void textsReadOnEveryColourOfThePalette()
    {
        ZelvoTheme tema(false);
        int scuri = 0;
        for (const quint32 accento : Colors::getPrimaryColors()) {
            tema.setFirstColor(accento);
            QVERIFY(HelperColor::getContrasto(tema.getTextOnFirstColor(), accento) >= 3);
            scuri += tema.getTextOnFirstColor() != ZelvoTheme::WHITE;
        }
        // Exactly seven accents of the palette get a text that is not white; a change to the
        // palette or to the contrast rule moves this count.
        QCOMPARE(scuri, 7);

        QQuickItem pagina;
        QQuickItem testo(&pagina);
        for (const quint32 sfondo : Colors::getBackgoundColors()) {
            // The background is set on the parent while leggibile() receives the child, so the
            // colour must be found through the item's ancestors. The text colour may change on the
            // two greys only; on the other backgrounds it has to come back untouched.
            pagina.setProperty("fondo", QColor(sfondo));
            const QColor colore = tema.leggibile(tema.getTextColor(), &testo);
            QVERIFY(HelperColor::getContrasto(colore.rgb(), sfondo) >= 3);
            QCOMPARE(colore != tema.getTextColor(), sfondo == Colors::MEDIUM_GREY || sfondo == Colors::DARK_GREY);
        }
    }

    void theFieldWithTheFocusStandsOut()
    {
        ZelvoTheme tema(false);
        for (const RigaTema &riga : getTabellaAspetti()) {
            const Aspetto *aspetto = tema.aspetto(riga.controllo, riga.stile);
            // Rows whose focus colour is declared the same as at rest have nothing to tell apart.
            if (riga.controllo != ZelvoTheme::CampoTesto || riga.fuoco == COME_A_RIPOSO)
                continue;
            // The first two accents are white or nearly so and cannot reach a contrast of 3 on
            // white, so another colour must replace them. 0x0072DD is dark enough and must be used
            // as it is.
            for (const quint32 accento : {0xFFFFFFu, 0xFAFAF5u, 0x0072DDu}) {
                tema.setFirstColor(accento);
                const QColor fuoco = aspetto->getFuoco();
                QVERIFY(HelperColor::getContrasto(fuoco.rgb(), ZelvoTheme::WHITE) >= 3);
                QVERIFY(fuoco != aspetto->getRiposo());
                QCOMPARE(fuoco == QColor(accento), accento == 0x0072DDu);
            }
        }
    }

    void coloursMix()
    {
        // Channels are added one by one and stop at 0xFF: 0x80 + 0x80 would be 0x100.
        QCOMPARE(HelperColor::sum(0x808080, 0x808080), 0xFFFFFFu);
        // Each channel becomes a + b - 0x100, not below zero: 0x72 + 0xED - 0x100 is 0x5F, while
        // 0x00 and 0x0A end at 0.
        QCOMPARE(HelperColor::subtract(0x0072DD, 0xEDEDED), 0x005FCAu);
        QCOMPARE(HelperColor::subtract(0x0A0A0A, 0xEDEDED), 0x000000u);
        // The alpha is given out of 255, not as a percentage: 30 is 0x1E.
        QCOMPARE(HelperColor::getARGB(0x0072DD, 30), 0x1E0072DDu);
        QCOMPARE(HelperColor::toRGB(0x1D3198), (QList<int>{29, 49, 152}));
    }

    void seriesTakeThePaletteInTurn()
    {
        // The index is shared by the whole process, so it is reset here; otherwise earlier calls
        // would shift the sequence.
        Colors::colorIndex = 0;
        for (int i = 0; i < 16; ++i)
            QCOMPARE(Colors::getNextColor(), Colors::getPrimaryColors().at(i));
        QCOMPARE(Colors::getNextColor(), Colors::AZURE);
        QCOMPARE(Colors::getAllColors().size(), 18);
        QCOMPARE(Colors::getBackgoundColors().size(), 11);
    }

    void textsAreLargerOnBigScreens()
    {
        const ZelvoTheme telefono(false), tablet(true);
        QCOMPARE(
            (QList{telefono.getFontSize5(), telefono.getFontSize4(), telefono.getFontSize3(), telefono.getFontSize2()}),
            (QList{33, 23, 16, 13}));
        QCOMPARE((QList{tablet.getFontSize5(), tablet.getFontSize4(), tablet.getFontSize3(), tablet.getFontSize2()}),
                 (QList{41, 29, 20, 16}));
    }

    void aRingHasAllPixelsOfItsScreen()
    {
        // Paints the ring on a canvas of 120 device pixels whatever the density: a side of 60 at
        // density 2, or 40 at density 3, covers the same area. Rendering at the logical size and
        // enlarging it afterwards would give different pixels.
        const auto disegna = [](int lato, double densita) {
            SettoreFigura anello;
            anello.setSize({double(lato), double(lato)});
            anello.setProperty("figura", u"progresscircle.png"_s);
            QImage immagine(QSize(120, 120), QImage::Format_ARGB32_Premultiplied);
            immagine.fill(Qt::white);
            QPainter pennello(&immagine);
            pennello.scale(densita, densita); // as Qt Quick does
            anello.setProperty("tinta", QColor(Qt::black));
            anello.paint(&pennello);
            return immagine;
        };
        const QImage intera = disegna(120, 1);
        // A point on the ring must be painted, otherwise three blank images would compare equal.
        QVERIFY(intera.pixelColor(60, 8) != QColor(Qt::white));
        for (const int densita : {2, 3})
            QCOMPARE(disegna(120 / densita, densita), intera);
    }

    void everyNameHasItsLook()
    {
        const ZelvoTheme tema(false);
        QSet<int> conAspetto;
        for (const RigaTema &riga : getTabellaAspetti()) {
            conAspetto.insert(riga.stile);
            // An empty name means no picture for that state; any other must be found in the atlas.
            for (const Chiave &figura : {riga.figura, riga.figuraPremuta, riga.figuraScelta})
                QVERIFY2(figura.isEmpty() || !tema.getAtlante().getImmagine(figura).isNull(),
                         qPrintable(figura.toString()));
        }
        // Walks the enum itself, so a style added without a row in the table fails here.
        // TOGGLE_BUTTON is the one style expected to have none.
        const auto stili = QMetaEnum::fromType<ZelvoTheme::Stile>();
        for (int i = 0; i < stili.keyCount(); ++i)
            QCOMPARE(conAspetto.contains(stili.value(i)), stili.value(i) != ZelvoTheme::TOGGLE_BUTTON);
    }

    void oneNameMeansDifferentLooks()
    {
        const ZelvoTheme tema(false);
        const Aspetto *etichetta = tema.aspetto(ZelvoTheme::Etichetta, ZelvoTheme::FIRST_COLOR_LABEL);
        const Aspetto *intestazione = tema.aspetto(ZelvoTheme::Intestazione, ZelvoTheme::FIRST_COLOR_LABEL);
        QCOMPARE(etichetta->getTesto(), QColor(0x0072DD));
        QCOMPARE(etichetta->getFigura(), u""_s);
        QCOMPARE(intestazione->getTesto(), QColor(Qt::white));
        QCOMPARE(intestazione->getFigura(), u"actionbar.png"_s);
        // A name that means nothing to a control gives its default look.
        QCOMPARE(tema.aspetto(ZelvoTheme::Bottone, ZelvoTheme::TOGGLE_BUTTON),
                 tema.aspetto(ZelvoTheme::Bottone, ZelvoTheme::PREDEFINITO));
    }

    void looksFollowTheColours()
    {
        ZelvoTheme tema(false);
        const Aspetto *bottone = tema.aspetto(ZelvoTheme::Bottone, ZelvoTheme::LONG_ROUND_BUTTON);
        // The look is fetched once and kept: a colour change updates the same object and announces
        // it with one signal.
        QSignalSpy cambi(bottone, &Aspetto::coloriChanged);
        tema.setFirstColor(Colors::BLACK);
        QCOMPARE(cambi.size(), 1);
        QCOMPARE(bottone->getRiposo(), QColor(Colors::BLACK));
        QCOMPARE(bottone->getPremuto(), QColor(Qt::black));
        QCOMPARE(bottone->getSpento(), QColor(0xAAAAAA));

        // Switching to the colour already in use must emit nothing, so the count stays at 1.
        tema.switchToFirstColor(); // it is there already
        QCOMPARE(cambi.size(), 1);
        tema.switchToSecondColor();
        QVERIFY(!tema.isFirstColor());
        // Going to the second colour and back must restore the first colour set above, not the
        // theme's initial one.
        tema.switchToFirstColor();
        QCOMPARE(bottone->getRiposo(), QColor(Colors::BLACK));
    }
};

PROVA(ZelvoThemeTest);
#include "ZelvoThemeTest.moc"
