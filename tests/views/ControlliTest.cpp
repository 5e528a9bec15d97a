#include "Prova.h"
#include "Sorgenti.h"
#include "objects/articoli/ImageDescriptor.h"
#include "views/FinestraProva.h"
#include "views/SchermataProva.h"
#include "views/Toast.h"
#include "views/articoli/PopupQuantita.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"

#include <QClipboard>
#include <QFontMetrics>
#include <QGuiApplication>
#include <QSignalSpy>

using namespace Qt::StringLiterals;

/// The controls that do more than their kind does.
class ControlliTest : public QObject
{
    Q_OBJECT

private:
    std::unique_ptr<FinestraProva> finestra;

    void premiALungo(const QString &nome) const
    {
        const QQuickItem *campo = finestra->trova(nome);
        const QPoint punto = campo->mapToScene({20, campo->height() - 10}).toPoint();
        QTest::mousePress(finestra->finestra, Qt::LeftButton, {}, punto);
        QTest::qWait(1200);
        QCoreApplication::processEvents(); // the wait ends without it where the machine has stood still meanwhile
        QTest::mouseRelease(finestra->finestra, Qt::LeftButton, {}, punto);
    }

private Q_SLOTS:
    void initTestCase()
    {
        Schermate::aggiungi("CatalogoHomeView",
                            QUrl::fromLocalFile(nelleSorgenti(QStringLiteral("tests/views/CampiPage.qml"))),
                            [] { return std::make_unique<common::CatalogoView>(); });
        qputenv("QML_NO_TOUCH_COMPRESSION", "1"); // else the clock decides which moves arrive
        finestra = std::make_unique<FinestraProva>();
        QVERIFY(finestra->finestra && QTest::qWaitForWindowExposed(finestra->finestra));
        StackScreenNavigatorCatalogo::getInstance().avvia(u"homeView"_s);
        QTRY_VERIFY(finestra->trova(u"nome"_s));
        QVERIFY(finestra->riposa());
    }

    /// Editions of the typeface differ in this, and the pages are laid out for one.
    void linesAreAsHighAsThePagesExpect()
    {
        QFont carattere = QGuiApplication::font();
        carattere.setPixelSize(100);
        QCOMPARE(QFontMetrics(carattere).height(), 101);
    }

    void captionKeepsItsColourUntilTheStateChanges()
    {
        QQuickItem *campo = finestra->trova(u"nome"_s);
        const auto getColore = [campo] { return campo->childItems().constFirst()->property("color").value<QColor>(); };
        QVERIFY(QMetaObject::invokeMethod(campo, "setColor", Q_ARG(QColor, QColor(Qt::green))));
        QCOMPARE(getColore(), QColor(Qt::green));
        campo->setProperty("inErrore", true);
        QCOMPARE(getColore(), QColor(0xD50000));
        campo->setProperty("inErrore", false);
        QCOMPARE(getColore(), QColor(0x666666));
    }

    void longPressCopiesButNoPassword()
    {
        QSignalSpy toast(&Toast::getInstance(), &Toast::aperto);
        QGuiApplication::clipboard()->setText(u"prima"_s);
        premiALungo(u"password"_s);
        QCOMPARE(QGuiApplication::clipboard()->text(), u"prima"_s);
        premiALungo(u"nome"_s);
        QCOMPARE(QGuiApplication::clipboard()->text(), u"Rossi"_s);
        QCOMPARE(toast.size(), 1);
    }

    void aLongChoiceShowsItsBeginning()
    {
        const auto *campo = finestra->trova(u"spento"_s)->property("campo").value<QQuickItem *>();
        QVERIFY(campo->property("contentWidth").toDouble() > campo->width());
        QCOMPARE(campo->property("cursorPosition").toInt(), 0);
    }

    /// As a cell of a spreadsheet is copied.
    void aFieldOfOneLineTakesNoLineBreak()
    {
        const QQuickItem *campo = finestra->trova(u"nome"_s);
        const std::pair<QString, QString> casi[] = {{u"neri@esempio.it\n"_s, u"neri@esempio.it"_s},
                                                    {u"\r\nNeri\r\nSandro\r\n"_s, u"Neri Sandro"_s}};
        for (const auto &[copiato, atteso] : casi) {
            QGuiApplication::clipboard()->setText(copiato);
            QVERIFY(finestra->tocca(u"nome"_s));
            finestra->premi(Qt::Key_A, Qt::ControlModifier);
            finestra->premi(Qt::Key_V, Qt::ControlModifier);
            QCOMPARE(campo->property("text").toString(), atteso);
        }
    }

    void aMessageIsCopiedWhileTheKeyboardStaysOnItsButton()
    {
        PopupOk::apriPopupOk(u"ID: 4711"_s);
        QTRY_VERIFY(finestra->trova(u"ok"_s) && finestra->trova(u"ok"_s)->isEnabled());
        premiALungo(u"messaggio"_s);
        QCOMPARE(QGuiApplication::clipboard()->text(), u"ID: 4711"_s);
        QMetaObject::invokeMethod(finestra->trova(u"messaggio"_s), "select", Q_ARG(int, 4), Q_ARG(int, 8));
        finestra->premi(Qt::Key_C, Qt::ControlModifier);
        QCOMPARE(QGuiApplication::clipboard()->text(), u"4711"_s);
        finestra->premi(Qt::Key_Return);
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
    }

    void aLongMessageScrollsWithTheFirstFinger()
    {
        QTest::mouseMove(finestra->finestra, {1, 1}); // one that lies on the text selects it
        PopupOk::apriPopupOk(QString(90, u'\n'));
        QTRY_VERIFY(finestra->trova(u"ok"_s) && finestra->trova(u"ok"_s)->isEnabled());
        const QQuickItem *messaggio = finestra->trova(u"messaggio"_s);
        const double prima = messaggio->mapToScene({}).y();
        finestra->lanciaColDito(QPointF(finestra->finestra->width() / 2.0, finestra->finestra->height() / 2.0));
        QTRY_VERIFY(messaggio->mapToScene({}).y() < prima - 60);
        GestorePopup::getInstance().getUltimo()->close();
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
    }

    /// On a page that scrolls so long a way is a swipe.
    void aKeypadTakesAThumbThatSlips()
    {
        PopupQuantita::apriPopupQuantita(ImageDescriptor());
        QTRY_VERIFY(finestra->trova(u"tasto5"_s) && finestra->trova(u"tasto5"_s)->isEnabled());
        const QQuickItem *tasto = finestra->trova(u"tasto5"_s);
        finestra->lanciaColDito(tasto->mapToScene({tasto->width() / 2, tasto->height() / 2}), 6, 18);
        QTRY_COMPARE(finestra->trova(u"quantita"_s)->property("text").toString(), u"5"_s);
        GestorePopup::getInstance().getUltimo()->close();
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
    }

    void enterAloneDeletesNothing()
    {
        std::optional<bool> risposta;
        PopupSiNo::apriPericolo(u"Eliminare?"_s, [&risposta](bool si) { risposta = si; });
        // It hears nothing before it can have been read.
        QTRY_VERIFY((finestra->premi(Qt::Key_Return), risposta));
        QCOMPARE(risposta, false);
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
    }
    void tapOpensThePickerOfALiveField()
    {
        QVERIFY(finestra->tocca(u"data"_s));
        QVERIFY(finestra->tocca(u"spento"_s));
        QTRY_COMPARE(finestra->trova(u"pagina"_s)->property("tocchi").toInt(), 1);
    }

    void backKeyClosesTheCallout()
    {
        const auto isAperto = [this] {
            const QQuickItem *contenuto = finestra->trova(u"contenuto"_s);
            return contenuto && qFuzzyCompare(contenuto->parentItem()->parentItem()->opacity(), 1);
        };
        QVERIFY(finestra->tocca(u"fumetto"_s));
        QVERIFY(finestra->tocca(u"fumetto"_s)); // a double tap opens it as well
        QTRY_VERIFY(isAperto());
        QTest::keyClick(finestra->finestra, Qt::Key_Escape);
        QTRY_VERIFY(!finestra->trova(u"contenuto"_s));
    }

    void aButtonAtTheEdgeStaysUnderTheFinger()
    {
        QQuickItem *bottone = finestra->trova(u"tagliato"_s);
        const QPoint punto = bottone->mapToScene({20, 24}).toPoint();
        const auto getTocchi = [this] { return finestra->trova(u"pagina"_s)->property("tocchi").toInt(); };
        const int prima = getTocchi();
        QTest::mousePress(finestra->finestra, Qt::LeftButton, {}, punto);
        QTest::mouseMove(finestra->finestra, punto + QPoint(1, 0));
        QTest::mouseRelease(finestra->finestra, Qt::LeftButton, {}, punto + QPoint(1, 0));
        QCOMPARE(getTocchi(), prima + 1);

        finestra->trova(u"intero"_s)->forceActiveFocus(Qt::TabFocusReason);
        bottone->forceActiveFocus(Qt::TabFocusReason); // the keyboard brings it into sight
        QVERIFY(bottone->mapToScene({0, bottone->height()}).y() <= finestra->finestra->height());
    }

    void aNewToastTakesThePlaceOfTheOld()
    {
        PagineProva::accelera(0.1); // or it may have gone before it is looked for
        Toast::apriToast(u"uno"_s, 0);
        QTRY_VERIFY(finestra->trova(u"toast"_s));
        Toast::apriToast(u"due"_s, 0);
        QTRY_VERIFY(finestra->trova(u"toast"_s));
        QCOMPARE(finestra->trova(u"toast"_s)->property("text").toString(), u"due"_s);
        PagineProva::accelera(1);
        QTRY_VERIFY(!finestra->trova(u"toast"_s));
    }
};

PROVA(ControlliTest);
#include "ControlliTest.moc"
