#include "Prova.h"

#include "common/HelperListe.h"

using namespace Qt::StringLiterals;

namespace {
struct Scheda
{
    QString id;
    bool isEliminabile = true;
    bool isEliminata = false;

    QString getId() const { return id; }
    bool equals(const Scheda *altra) const { return altra == this || (altra && id != u"0"_s && altra->id == id); }
    void elimina()
    {
        if (!isEliminabile)
            throw Errore(u"Oggetto non eliminabile"_s);
        isEliminata = true;
    }
};
using SchedaPtr = std::shared_ptr<Scheda>;

QList<SchedaPtr> schede(const QStringList &id)
{
    QList<SchedaPtr> lista;
    for (const QString &uno : id)
        lista << std::make_shared<Scheda>(Scheda{uno});
    return lista;
}

QStringList idDi(const QList<SchedaPtr> &lista)
{
    QStringList id;
    for (const SchedaPtr &scheda : lista)
        id << scheda->id;
    return id;
}
} // namespace

class HelperListeTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void subtractsTexts_data()
    {
        QTest::addColumn<QStringList>("vecchi");
        QTest::addColumn<QStringList>("nuovi");
        QTest::addColumn<QStringList>("esclusi");
        QTest::addColumn<QStringList>("aggiunti");
        QTest::newRow("both ways") << QStringList{u"3"_s, u"1"_s, u"2"_s} << QStringList{u"4"_s, u"2"_s}
                                   << QStringList{u"1"_s, u"3"_s} << QStringList{u"4"_s};
        QTest::newRow("one for one") << QStringList{u"a"_s, u"a"_s} << QStringList{u"a"_s} << QStringList{u"a"_s}
                                     << QStringList{};
        QTest::newRow("by character codes") << QStringList{u"a"_s, u"9"_s, u"B"_s, u"10"_s} << QStringList{}
                                            << QStringList{u"10"_s, u"9"_s, u"B"_s, u"a"_s} << QStringList{};
    }
    void subtractsTexts()
    {
        QFETCH(QStringList, vecchi);
        QFETCH(QStringList, nuovi);
        HelperListe::getEsclusiStringSort(vecchi, nuovi);
        QTEST(vecchi, "esclusi");
        QTEST(nuovi, "aggiunti");
    }

    void deletesWhatIsNoLongerReceived()
    {
        const auto vecchi = schede({u"5"_s, u"0"_s, u"7"_s, u"5"_s});
        HelperListe::eliminaEsclusi(vecchi, schede({u"5"_s, u"0"_s}));
        QStringList eliminate;
        for (const SchedaPtr &scheda : vecchi) {
            if (scheda->isEliminata)
                eliminate << scheda->id;
        }
        QCOMPARE(eliminate, QStringList({u"0"_s, u"7"_s}));
    }

    void stopsAtAnErrorThatCounts()
    {
        const auto lista = schede({u"1"_s, u"2"_s, u"3"_s});
        lista[1]->isEliminabile = false;
        QVERIFY_THROWS_EXCEPTION(Errore, HelperListe::eliminaDBObject(lista, false));
        QVERIFY(lista[0]->isEliminata && !lista[2]->isEliminata);
        HelperListe::eliminaDBObject(lista);
        QVERIFY(lista[2]->isEliminata);
    }

    void removesOneRecord()
    {
        auto lista = schede({u"0"_s, u"1"_s, u"0"_s, u"1"_s});
        QVERIFY(HelperListe::rimuoviDBObject(lista, schede({u"1"_s}).first()));
        QCOMPARE(idDi(lista), QStringList({u"0"_s, u"0"_s, u"1"_s}));
        QVERIFY(!HelperListe::rimuoviDBObject(lista, schede({u"0"_s}).first()));
        const SchedaPtr seconda = lista[1];
        QVERIFY(HelperListe::rimuoviDBObject(lista, seconda));
        QVERIFY(!lista.contains(seconda));
        QVERIFY(!HelperListe::rimuoviDBObject(lista, SchedaPtr()));
    }

    void mergesInOrder()
    {
        const QList<std::pair<double, int>> prima{{1, 1}, {3, 1}};
        const QList<std::pair<double, int>> seconda{{0.5, 2}, {2, 2}, {3, 2}};
        const auto unita = HelperListe::unisciVectorOrdinati(
            prima, seconda, [](const auto &a, const auto &b) { return a.first - b.first; });
        QCOMPARE(unita, (QList<std::pair<double, int>>{{1, 1}, {0.5, 2}, {2, 2}, {3, 1}, {3, 2}}));
    }
};

PROVA(HelperListeTest);
#include "HelperListeTest.moc"
