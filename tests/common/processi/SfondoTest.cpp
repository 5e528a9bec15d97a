#include "Prova.h"

#include "common/processi/Sfondo.h"

#include <atomic>

using namespace Qt::StringLiterals;

class SfondoTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void onlyTheWorkLeavesTheThread()
    {
        // Wherever the last copy of the receiver goes, it must go here.
        struct Schermata
        {
            explicit Schermata(QList<QThread *> &elenco) : lasciate(elenco) { }
            QList<QThread *> &lasciate;
            ~Schermata() { lasciate << QThread::currentThread(); }
        };
        constexpr int GIRI = 200;
        QList<QThread *> lasciate;
        QList<int> risposte;
        for (int i = 0; i < GIRI; ++i) {
            const auto lavoro = [this, i] { return QThread::currentThread() == thread() ? -1 : i; };
            Sfondo::esegui(lavoro, [&risposte, schermata = std::make_shared<Schermata>(lasciate)](int esito) {
                risposte << esito;
                throw Errore(u"reported silently"_s);
            });
        }
        QVERIFY(risposte.isEmpty());
        QTRY_COMPARE(lasciate.size(), GIRI);
        QCOMPARE(lasciate, QList<QThread *>(GIRI, thread()));
        std::sort(risposte.begin(), risposte.end());
        QCOMPARE(risposte.first(), 0);
        QCOMPARE(risposte.last(), GIRI - 1);
    }

    void theWorkIsGoneBeforeTheAnswer()
    {
        struct File
        {
            explicit File(std::atomic<bool> &stato) : isAperto(stato) { isAperto = true; }
            ~File()
            {
                QThread::msleep(20);
                isAperto = false;
            }
            std::atomic<bool> &isAperto;
        };
        std::atomic<bool> isAperto;
        std::optional<bool> isChiuso;
        Sfondo::esegui([file = std::make_shared<File>(isAperto)] { return 0; }, [&](int) { isChiuso = !isAperto; });
        QTRY_VERIFY(isChiuso);
        QVERIFY(*isChiuso);
    }
};

PROVA(SfondoTest);
#include "SfondoTest.moc"
