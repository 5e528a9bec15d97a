#include "views/Lavoro.h"
#include "Prova.h"
#include "views/PopupProva.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;
using Passo = std::function<void(ProgressListenerPtr &)>;

class LavoroTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void cleanup() { leggiPopup(); }

    void isUnderWayUntilTheOutcome_data()
    {
        QTest::addColumn<Passo>("passo");
        QTest::addColumn<bool>("isFinito");
        QTest::addColumn<QString>("detto");
        const auto riga = [](const char *nome, const Passo &passo, bool isFinito, const QString &detto) {
            QTest::newRow(nome) << passo << isFinito << detto;
        };
        riga(
            "done", [](auto &l) { l->completato(); }, true, u"fatto"_s);
        riga(
            "failed", [](auto &l) { l->errore(Errore(u"guasto"_s)); }, true, u"guasto"_s);
        riga(
            "given up by the user", [](auto &l) { l->errore(Errore()); }, true, u""_s);
        riga(
            "a message", [](auto &l) { l->popupOk(u"avviso"_s); }, false, u"avviso"_s);
        riga(
            "data that nobody takes", [](auto &l) { l->setDati(1); }, false, u""_s);
        riga(
            "never told", [](auto &l) { l.reset(); }, true, u""_s);
    }
    void isUnderWayUntilTheOutcome()
    {
        QFETCH(Passo, passo);
        QFETCH(bool, isFinito);
        const auto fatto = [] { PopupOk::apriPopupOk(u"fatto"_s); };
        for (const bool isOvunque : {false, true}) {
            for (const bool isLasciata : {false, true}) {
                auto lavoro = std::make_unique<Lavoro>();
                ProgressListenerPtr listener =
                    (isOvunque ? lavoro->iniziaOvunque() : lavoro->inizia()).completato(fatto);
                QVERIFY(lavoro->isInCorso());
                if (isLasciata)
                    lavoro.reset();
                passo(listener);
                if (lavoro)
                    QCOMPARE(lavoro->isInCorso(), !isFinito);
                const QString detti = leggiPopup().join(u' ');
                if (isLasciata && !isOvunque)
                    QCOMPARE(detti, u""_s);
                else
                    QTEST(detti, "detto");
                if (isFinito && listener)
                    passo(listener); // a second answer
                QVERIFY(leggiPopup().isEmpty());
            }
        }
    }

    void whatFollowsAtOnceIsTheSameWork()
    {
        Lavoro lavoro;
        ProgressListenerPtr secondo;
        const ProgressListenerPtr primo = lavoro.inizia().completato([&] { secondo = lavoro.inizia(); });
        primo->completato();
        QVERIFY(lavoro.isInCorso());
        secondo->errore(Errore());
        QVERIFY(!lavoro.isInCorso());
    }
};

PROVA(LavoroTest);
#include "LavoroTest.moc"
