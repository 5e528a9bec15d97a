#include "views/RipetizioniX11.h"

#include "Prova.h"

#include <QGuiApplication>
#include <QKeyEvent>
#include <QWindow>

using namespace Qt::StringLiterals;

/// Three times a key goes down, as X11 tells of it.
class RipetizioniX11Test : public QObject
{
    Q_OBJECT

    struct Finestra : QWindow
    {
        QString premuti; ///< "p" for a press, "r" for a repeat
        void keyPressEvent(QKeyEvent *tasto) override { premuti += tasto->isAutoRepeat() ? u'r' : u'p'; }
    };

private Q_SLOTS:
    void onlyAHeldKeyRepeats_data()
    {
        QTest::addColumn<int>("tasto");
        QTest::addColumn<QString>("testo");
        QTest::addColumn<int>("durata"); ///< milliseconds that it is down
        QTest::addColumn<int>("pausa"); ///< from there to the next press
        QTest::addColumn<QString>("attesi");
        QTest::newRow("held") << int(Qt::Key_Plus) << u"+"_s << 40 << 0 << u"prr"_s;
        QTest::newRow("without a text") << int(Qt::Key_Down) << u""_s << 40 << 0 << u"prr"_s;
        QTest::newRow("pressed anew") << int(Qt::Key_Plus) << u"+"_s << 40 << 1 << u"ppp"_s;
        QTest::newRow("by a remote desktop") << int(Qt::Key_Plus) << u"+"_s << 0 << 0 << u"ppp"_s;
        QTest::newRow("a little later") << int(Qt::Key_Plus) << u"+"_s << 2 << 0 << u"ppp"_s;
        QTest::newRow("a scanner's digits") << int(Qt::Key_1) << u"1"_s << 1 << 0 << u"ppp"_s;
    }
    void onlyAHeldKeyRepeats()
    {
        QFETCH(int, tasto);
        QFETCH(QString, testo);
        QFETCH(int, durata);
        QFETCH(int, pausa);
        Finestra finestra;
        const RipetizioniX11 ripetizioni(nullptr);
        QString scorciatoie; ///< the same of what a shortcut may take first
        quint64 ora = 1000;
        for (int volta = 0; volta < 3; ++volta) {
            for (const QEvent::Type tipo : {QEvent::ShortcutOverride, QEvent::KeyPress, QEvent::KeyRelease}) {
                QKeyEvent evento(tipo, tasto, {}, testo);
                evento.setTimestamp(ora);
                QCoreApplication::sendEvent(&finestra, &evento);
                if (tipo == QEvent::ShortcutOverride)
                    scorciatoie += evento.isAccepted() ? u'r' : u'p';
                else
                    ora += tipo == QEvent::KeyPress ? durata : pausa;
            }
        }
        QCOMPARE(scorciatoie, finestra.premuti);
        QTEST(finestra.premuti, "attesi");
    }
};

PROVA(RipetizioniX11Test);
#include "RipetizioniX11Test.moc"
