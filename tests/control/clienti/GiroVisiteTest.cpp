#include "Prova.h"
#include "objects/CatalogoProva.h"

#include "common/HelperDate.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/clienti/Clienti.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

class GiroVisiteTest : public QObject
{
    Q_OBJECT

    static constexpr qint64 ORA = 3'600'000;
    static constexpr qint64 GIORNO = 24 * ORA;

    static qint64 oggi() { return momento(0, 0); }
    static qint64 momento(int giorni, int ora)
    {
        return QDateTime(QDate::currentDate().addDays(giorni), QTime(ora, 0)).toMSecsSinceEpoch();
    }

    static std::shared_ptr<Soggetto> salva(qint64 dataVisita, int intervallo)
    {
        const auto cliente = std::make_shared<Soggetto>();
        cliente->setDataVisita(dataVisita);
        cliente->setIntervalloVisita(intervallo);
        cliente->salva();
        return cliente;
    }

private Q_SLOTS:
    /// In a zone whose summer time ended three days ago.
    void initTestCase()
    {
        const int fine = QDate::currentDate().addDays(-3).dayOfYear() - 1;
        qputenv("TZ", "<ORA>-1<EST>-2," + QByteArray::number((fine + 200) % 365) + ',' + QByteArray::number(fine));
        tzset();
    }

    void init()
    {
        apriCatalogoNuovo();
        PreferenzeStatiche::isGiroVisite = true;
    }

    void movesPastVisitsOn_data()
    {
        QTest::addColumn<int>("intervallo");
        QTest::addColumn<qint64>("prima");
        QTest::addColumn<qint64>("dopo");
        QTest::newRow("ten days ago, every week") << 7 << momento(-10, 9) << momento(4, 9);
        QTest::newRow("yesterday evening, every day") << 1 << momento(-1, 18) << momento(0, 18);
        QTest::newRow("whole days ago") << 5 << momento(-10, 0) << momento(0, 0);
        QTest::newRow("earlier today") << 1 << momento(0, 1) << momento(0, 1);
        QTest::newRow("no interval") << 0 << momento(-1, 0) << momento(-1, 0);
    }

    void movesPastVisitsOn()
    {
        QFETCH(int, intervallo);
        QFETCH(qint64, prima);
        QFETCH(qint64, dopo);
        const QString id = salva(prima, intervallo)->getId();
        // Data that its checks would refuse doesn't stop a customer.
        Preferenze::setPreferenzaBoolean(Definizioni::CLIENTE_CAMPI_OBBLIGATI_CFPI, true);
        PreferenzeStatiche::isGiroVisite = false;
        Clienti::caricaClienti(true);
        QCOMPARE(Clienti::getFromId(id)->getDataVisita(), prima);
        PreferenzeStatiche::isGiroVisite = true;
        Clienti::caricaClienti();
        QCOMPARE(Clienti::getFromId(id)->getDataVisita(), prima);
        {
            const TrasferimentoInCorso aggiornamento;
            Clienti::caricaClienti(true);
            QCOMPARE(Clienti::getFromId(id)->getDataVisita(), prima);
        }
        Clienti::caricaClienti(true);
        QCOMPARE(Clienti::getFromId(id)->getDataVisita(), dopo);
    }

    void countsFromTimeZeroWithoutADate()
    {
        const QString id = salva(0, 3)->getId();
        Clienti::ricalcolaGiroVisite();
        const qint64 data = Clienti::getFromId(id)->getDataVisita();
        QCOMPARE(data % (3 * GIORNO), 0);
        QVERIFY(data >= oggi() && data < oggi() + 3 * GIORNO);
    }

    void aFailureLeavesTheCustomersBeforeItMoved()
    {
        salva(oggi() - GIORNO, 1);
        salva(oggi() - GIORNO, 1);
        salva(oggi() - GIORNO, 1);
        Connessione &connessione = ResolverGenerico::getInstance().getConnection();
        connessione.esegui(u"CREATE TEMP TRIGGER guasto BEFORE UPDATE ON soggetti WHEN (SELECT COUNT(*) FROM soggetti "
                           "WHERE datavisita >= "_s
                           + QString::number(oggi()) + u") = 1 BEGIN SELECT RAISE(FAIL, 'rotto'); END"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, Clienti::ricalcolaGiroVisite());
        QCOMPARE(contaRighe(u"soggetti"_s, u"datavisita >= "_s + QString::number(oggi())), 1U);
        QVERIFY(!connessione.isInTransazione());
    }

    void countsWhoIsDueSoon()
    {
        const qint64 adesso = QDateTime::currentMSecsSinceEpoch();
        salva(oggi(), 0);
        salva(oggi() - 1, 0);
        salva(momento(-7, 0), 7); // moved to today
        salva(adesso + 19 * ORA, 0);
        salva(adesso + 21 * ORA, 0);
        salva(0, 0);
        QCOMPARE(Clienti::getNumeroClientiVisitare(), 3U);
        Preferenze::setPreferenzaUInt(Definizioni::GIRO_VISITA_MESSAGGIO_AVVIO_ORE, 48);
        QCOMPARE(Clienti::getNumeroClientiVisitare(), 4U);
    }

    void remembersTheLastVisit()
    {
        const auto cliente = salva(0, 0);
        QCOMPARE(Clienti::getNotaVisita(*cliente), u""_s);
        Clienti::setVisitato(*cliente, u"prima"_s);
        Clienti::setVisitato(*cliente, u"seconda"_s);
        Clienti::setVisitato(*salva(0, 0), u"altrui"_s);
        QCOMPARE(Clienti::getNotaVisita(*cliente), u"seconda"_s);
        const ListaDi<Visita> visite = Visita::getVisite(cliente.get());
        QCOMPARE(visite.size(), 2);
        QVERIFY(HelperDate::isSameDay(visite.first()->getDataEffettiva(), QDateTime::currentMSecsSinceEpoch()));

        Visita futura;
        futura.setIdSoggetto(cliente->getId());
        futura.setDataEffettiva(QDateTime::currentMSecsSinceEpoch() + GIORNO);
        futura.setNote(u"domani"_s);
        futura.salva();
        Clienti::setVisitato(*cliente, u"terza"_s);
        QCOMPARE(Clienti::getNotaVisita(*cliente), u"domani"_s);
        futura.setIdSoggetto(salva(0, 0)->getId()); // with its order
        futura.salva();
        QCOMPARE(Clienti::getNotaVisita(*cliente), u"terza"_s);
    }
};

PROVA(GiroVisiteTest);
#include "GiroVisiteTest.moc"
