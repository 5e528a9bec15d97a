#include "Prova.h"

#include "common/processi/OperazioneAsincrona.h"
#include "common/processi/ProgressListenerVuoto.h"

#include <numeric>

using namespace Qt::StringLiterals;
using Operazione = OperazioneAsincrona<int>;

class OperazioneAsincronaTest : public QObject
{
    Q_OBJECT

    std::shared_ptr<ProgressListenerVuoto> m_listener;
    std::shared_ptr<Operazione> m_operazione;
    QList<int> m_percentuali;
    QList<int> m_elementi;
    QStringList m_esiti;

private Q_SLOTS:
    void init()
    {
        m_percentuali.clear();
        m_elementi.clear();
        m_esiti.clear();
        m_listener = std::make_shared<ProgressListenerVuoto>();
        m_listener->setFunctionPercentuale([this](uint valore) { m_percentuali << int(valore); });
        m_listener->setFunctionCompletato([this] { m_esiti << u"completato"_s; });
        m_listener->setFunctionErrore([this](const Errore &errore) { m_esiti << errore.messaggio(); });
        m_operazione = std::make_shared<Operazione>();
        m_operazione->setListener(m_listener);
        m_operazione->setListener({});
        m_operazione->setFunzioneElemento([this](int elemento) { m_elementi << elemento; });
        m_operazione->setContinuaAutomaticamente(true);
    }

    void reportsItsProgress_data()
    {
        QTest::addColumn<int>("elementi");
        QTest::addColumn<int>("inizio");
        QTest::addColumn<int>("fine");
        QTest::addColumn<QList<int>>("percentuali");
        QList<int> centouno(101);
        std::iota(centouno.begin(), centouno.end(), 0);
        QTest::newRow("many") << 1000 << 0 << 100 << centouno;
        QTest::newRow("few in a part of the bar") << 4 << 20 << 60 << QList{20, 30, 40, 50, 60};
        QTest::newRow("sevenths that binary cannot hold") << 7 << 0 << 7 << QList{0, 1, 2, 3, 4, 5, 6, 7};
        QTest::newRow("one") << 1 << 0 << 100 << QList{0, 100};
        QTest::newRow("an empty range") << 2 << 30 << 30 << QList{30, 30, 30};
    }
    void reportsItsProgress()
    {
        QFETCH(int, elementi);
        QFETCH(int, inizio);
        QFETCH(int, fine);
        QList<int> lista(elementi);
        std::iota(lista.begin(), lista.end(), 0);
        m_operazione->setLista(lista);
        m_operazione->setPercentualeInizio(inizio);
        m_operazione->setPercentualeFine(fine);
        m_operazione->setIterazioniSincrone(0);
        m_operazione->esegui();
        QVERIFY(m_elementi.isEmpty());
        QTRY_COMPARE(m_esiti, QStringList{u"completato"_s});
        QCOMPARE(m_elementi, lista);
        QTEST(m_percentuali, "percentuali");
    }

    void endsAtOnceWithoutElements()
    {
        m_operazione->setFunzioneFinale([this] { m_esiti << u"finale"_s; });
        m_operazione->esegui();
        QCOMPARE(m_percentuali, QList{100});
        QCOMPARE(m_esiti, QStringList{u"finale"_s});
    }

    void asksForTheNextElementByHand()
    {
        m_operazione->setContinuaAutomaticamente(false);
        m_operazione->setLista(QList{1, 2});
        m_operazione->esegui();
        QTRY_COMPARE(m_elementi, QList{1});
        QTest::qWait(50);
        QCOMPARE(m_elementi, QList{1});
        m_operazione->esegui();
        m_operazione->esegui();
        QTRY_COMPARE(m_elementi, QList({1, 2}));
        QTest::qWait(50);
        QVERIFY(m_esiti.isEmpty());
        m_operazione->esegui();
        QTRY_COMPARE(m_esiti, QStringList{u"completato"_s});
    }

    void handlesWhatIsAppendedMeanwhile()
    {
        const auto lista = std::make_shared<std::vector<int>>(std::vector{1, 2});
        m_operazione->setLista(lista);
        m_operazione->setFunzioneElemento([&, lista](const int &elemento) {
            if (elemento < 3)
                lista->insert(lista->end(), 100, 3);
            m_elementi << elemento;
        });
        m_operazione->esegui();
        QTRY_COMPARE(m_esiti, QStringList{u"completato"_s});
        QCOMPARE(m_elementi.size(), 202);
        QCOMPARE(m_elementi.first(2), QList({1, 2}));
    }

    void stopsAtAnErrorAndGoesOnWhenAsked()
    {
        m_operazione->setLista(QList{1, 2, 3});
        m_operazione->setFunzioneElemento([this](int elemento) {
            if (elemento == 2)
                throw Errore(u"due"_s);
            m_elementi << elemento;
        });
        m_operazione->esegui();
        QTRY_COMPARE(m_esiti, QStringList{u"due"_s});
        QTest::qWait(50);
        QCOMPARE(m_elementi, QList{1});
        m_operazione->esegui();
        QTRY_COMPARE(m_esiti, QStringList({u"due"_s, u"completato"_s}));
        QCOMPARE(m_elementi, QList({1, 3}));
    }

    void yieldsToTheEventLoop()
    {
        m_operazione->setLista(QList{1, 2, 3, 4});
        m_operazione->setFunzioneElemento([this](int elemento) {
            QTest::qSleep(15);
            m_elementi << elemento;
            QMetaObject::invokeMethod(
                this, [this] { m_elementi << 0; }, Qt::QueuedConnection);
        });
        m_operazione->esegui();
        QTRY_COMPARE(m_esiti, QStringList{u"completato"_s});
        QCOMPARE(m_elementi, QList({1, 0, 2, 0, 3, 0, 4, 0}));
    }

    void letsItsEndStartTheNextOne()
    {
        m_operazione->setLista(QList{1});
        m_operazione->setFunzioneFinale([this] {
            m_operazione = std::make_shared<Operazione>();
            m_esiti << u"finale"_s;
        });
        const std::weak_ptr<Operazione> traccia = m_operazione;
        m_operazione->esegui();
        QTRY_COMPARE(m_esiti, QStringList{u"finale"_s});
        QVERIFY(traccia.expired());
    }
};

PROVA(OperazioneAsincronaTest);
#include "OperazioneAsincronaTest.moc"
