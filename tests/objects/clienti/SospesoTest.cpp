#include "Prova.h"
#include "objects/CatalogoProva.h"

#include "common/HelperDate.h"
#include "common/file/HelperXML.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"

#include <QDateTime>

#include <cmath>

using namespace Qt::StringLiterals;

class SospesoTest : public QObject
{
    Q_OBJECT

    static std::shared_ptr<Sospeso> sospeso(double importo, double acconto, qint64 scadenza = 0)
    {
        const auto nuovo = std::make_shared<Sospeso>();
        nuovo->setImporto(importo);
        nuovo->setAcconto(acconto);
        nuovo->setDataScadenza(scadenza);
        return nuovo;
    }

    static std::shared_ptr<Soggetto> cliente(const ListaDi<Sospeso> &sospesi)
    {
        const auto nuovo = std::make_shared<Soggetto>();
        nuovo->setSospesi(sospesi);
        nuovo->salva();
        return nuovo;
    }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void listsACustomersItemsByDate()
    {
        const qint64 giorno = HelperDate::MILLISECONDS_PER_DAY;
        const auto rossi = cliente({sospeso(2, 0, 10 * giorno), sospeso(1, 0, 5 * giorno), sospeso(3, 0)});
        cliente({sospeso(9, 0)});
        const auto importi = [&] {
            QList<double> lista;
            for (const auto &voce : rossi->getSospesi())
                lista.append(voce->getImporto());
            return lista;
        };
        QCOMPARE(importi(), (QList<double>{3, 1, 2}));
        Preferenze::setPreferenzaBoolean(Definizioni::ESTRATTI_CONTO_ORDINAMENTO_RECENTE, true);
        QCOMPARE(importi(), (QList<double>{2, 1, 3}));
        QVERIFY(Soggetto().getSospesi().isEmpty());
    }

    void listsDownPaymentsOfOrdersNotYetSent()
    {
        const auto rossi = cliente({sospeso(120, 20)});
        Ordine ordine;
        ordine.setCliente(rossi.get());
        ordine.setStato(Definizioni::ORDINE_STATO_COMPLETATO);
        ordine.salva();
        Visita visita;
        visita.setIdOrdine(ordine.getId());
        visita.setAcconto(50);
        visita.setDataEffettiva(1000);
        visita.salva();
        QCOMPARE(rossi->getSospesi().size(), 1);

        Preferenze::setPreferenzaBoolean(Definizioni::ACCONTO_DURANTE_ORDINE, true);
        QCOMPARE(rossi->getSospesi(false).size(), 1);
        const ListaDi<Sospeso> sospesi = rossi->getSospesi();
        QCOMPARE(sospesi.size(), 2);
        QCOMPARE(sospesi.last()->getSaldo(), -50.0);
        QCOMPARE(sospesi.last()->getDataScadenza(), 1000);
        QVERIFY(!sospesi.last()->isSalvato());

        ordine.setStato(Definizioni::ORDINE_STATO_INVIATO);
        ordine.salva();
        QCOMPARE(rossi->getSospesi().size(), 1);
    }

    void readsItsElement()
    {
        const DocumentoXML xml = HelperXML::getXMLdaStringSincrono(
            u"<xec><id>7</id><des>Fattura 12</des><dat>1000</dat><tot>120.5</tot><sal>abc</sal><age>AG1</age>"
            "<sop>R1</sop><imp>100</imp><tod>122</tod><pag>3</pag><cod>F12</cod><res>9</res></xec>"_s);
        const auto voce = std::make_shared<Sospeso>();
        voce->getFromXML(xml->first_child());
        QCOMPARE(voce->getIdProposto(), u"7"_s);
        QCOMPARE((QStringList{voce->getRiferimentoRaw(), voce->getAgente(), voce->getIdSoggettoProvvigione(),
                              voce->getCodice()}),
                 (QStringList{u"Fattura 12"_s, u"AG1"_s, u"R1"_s, u"F12"_s}));
        QCOMPARE(
            (QList<double>{voce->getImporto(), voce->getImponibile(), voce->getTotaleDocumento(), voce->getPagato()}),
            (QList<double>{120.5, 100, 122, 3}));
        QCOMPARE(voce->getDataScadenza(), 1000);
        QCOMPARE(voce->getDataScadenzaForzata(), 0);

        // An amount that is no number does not hide the debt.
        QVERIFY(std::isnan(voce->getAcconto()));
        const auto rossi = cliente({voce});
        QCOMPARE(Sospeso::getSaldoCliente(*rossi), 120.5);
        QCOMPARE(Sospeso::getTotaleSospesi(), 120.5);
    }

    void isOverdueFromItsDay_data()
    {
        const qint64 oggi = QDateTime::currentMSecsSinceEpoch();
        QTest::addColumn<std::shared_ptr<Sospeso>>("voce");
        QTest::addColumn<bool>("scaduto");
        QTest::newRow("due today") << sospeso(10, 0, HelperDate::getDataMinOrario(oggi)) << true;
        QTest::newRow("settled") << sospeso(10, 10, HelperDate::getDataMinOrario(oggi)) << false;
        QTest::newRow("due tomorrow") << sospeso(10, 0, HelperDate::getDataMaxOrario(oggi) + 1) << false;
        QTest::newRow("no due date") << sospeso(10, 0) << true;
        QTest::newRow("a credit") << sospeso(-10, 0) << false;
    }
    void isOverdueFromItsDay()
    {
        QFETCH(std::shared_ptr<Sospeso>, voce);
        QTEST(voce->isScaduto(), "scaduto");
    }

    void showsItsReference()
    {
        const auto voce = sospeso(10, 0);
        voce->setRiferimento(u"Fattura 12"_s);
        voce->setDataDocumento(QDate(2021, 2, 3).startOfDay().toMSecsSinceEpoch());
        QCOMPARE(voce->getRiferimento(), u"Fattura 12"_s);
        QCOMPARE(voce->getDataScadenza(), voce->getDataDocumento());
        PreferenzeStatiche::isSospesoDataRiferimento = false;
        QCOMPARE(voce->getRiferimento(), "Fattura 12 "_L1 + M::m(MCatalogo::ESTRATTICONTO_DEL) + " 03/02/2021"_L1);
        voce->setDescrizioneTemporanea(u"Saldo"_s);
        QCOMPARE(voce->getRiferimento(), u"Saldo"_s);
    }

    void keepsCommissionsApartFromDebts()
    {
        for (const double pagato : {10.0, 9.99}) {
            const auto provvigione = sospeso(10, 0);
            provvigione->setAgente(u"AG1"_s);
            provvigione->setPagato(pagato);
            provvigione->salva();
        }
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE sospesi SET soggetto = NULL WHERE pagato = 10"_s);
        const auto rossi = cliente({sospeso(120, 20)});
        QCOMPARE(Sospeso::getTotaleSospesi(), 100.0);
        QCOMPARE(Sospeso::getSaldoCliente(*rossi), 100.0);
        QCOMPARE(Sospeso::getSaldoCliente(Soggetto()), 0.0);
        QCOMPARE(Sospeso::getProvvigioni(u"AG1"_s).size(), 2);
        QCOMPARE(Sospeso::getProvvigioniPagate(u"AG1"_s, true).size(), 1);
        QCOMPARE(Sospeso::getProvvigioniPagate(u"AG1"_s, false).first()->getPagato(), 9.99);
        QVERIFY(Sospeso::getProvvigioni({}).isEmpty());
        Sospeso::eliminaProvvigioni();
        QCOMPARE(contaRighe(u"sospesi"_s), 1U);
    }
};

PROVA(SospesoTest);
#include "SospesoTest.moc"
