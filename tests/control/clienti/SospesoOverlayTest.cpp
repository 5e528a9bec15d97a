#include "control/clienti/SospesoOverlay.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "common/HelperNumber.h"
#include "control/clienti/Clienti.h"
#include "control/clienti/RipartoIncasso.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/ordini/Ordini.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"

#include <QRandomGenerator>

#include <numeric>

using namespace Qt::StringLiterals;

class SospesoOverlayTest : public QObject
{
    Q_OBJECT

    static constexpr qint64 SYNC = 5000;

    struct Voce
    {
        QString codice;
        double importo;
        double acconto = 0;
    };
    struct Incasso
    {
        double importo;
        QString campi;
        QString stato = {};
        qint64 data = SYNC - 1;
        QString ordine = {};
        qint64 scritto = 1;
    };

    static std::shared_ptr<Soggetto> cliente(const QList<Voce> &voci)
    {
        ListaDi<Sospeso> sospesi;
        for (const Voce &voce : voci) {
            const auto sospeso = std::make_shared<Sospeso>();
            sospeso->setCodice(voce.codice);
            sospeso->setRiferimento(voce.codice);
            sospeso->setImporto(voce.importo);
            sospeso->setAcconto(voce.acconto);
            sospeso->setDataScadenza(sospesi.size() + 1);
            sospesi.append(sospeso);
        }
        const auto nuovo = std::make_shared<Soggetto>();
        nuovo->setSospesi(sospesi);
        nuovo->setDataSospesi(SYNC);
        nuovo->salva();
        return nuovo;
    }
    static void incassa(const Soggetto &cliente, const Incasso &incasso)
    {
        Visita visita;
        visita.setIdSoggetto(cliente.getId());
        visita.setAcconto(incasso.importo);
        visita.setCampi(incasso.campi);
        visita.setStato(incasso.stato);
        visita.setDataEffettiva(incasso.data);
        visita.setIdOrdine(incasso.ordine);
        visita.salva();
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE visite SET ts = ? WHERE id = ?"_s,
                                                          {incasso.scritto, visita.getId()});
    }

    /// One line an item, "what is shown: amount - settled = balance", and the three totals.
    static QStringList mostra(const SospesoOverlay &estratto)
    {
        QStringList righe;
        for (const auto &voce : estratto.getSospesi()) {
            righe.append(voce->getRiferimento() + ": "_L1 + HelperNumber::getTesto(voce->getImporto()) + " - "_L1
                         + HelperNumber::getTesto(HelperNumber::arrotondaTotale(voce->getAcconto())) + " = "_L1
                         + HelperNumber::getTesto(voce->getSaldo()));
        }
        for (const double totale : {estratto.getTotaleDare(), estratto.getTotaleAvere(), estratto.getTotaleSaldo()})
            righe.append(HelperNumber::rappresentaTotale(totale));
        return righe;
    }

    static QString paga(const QString &voci) { return "{\"xec\":["_L1 + voci + "]}"_L1; }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void appliesWhatTheAgentCollected_data()
    {
        QTest::addColumn<QList<Voce>>("voci");
        QTest::addColumn<QList<Incasso>>("incassi");
        QTest::addColumn<QStringList>("attese");
        const QList<Voce> due{{u"A"_s, 60}, {u"B"_s, 80}};
        const QStringList intatte{u"A: 60 - 0 = 60"_s, u"B: 80 - 0 = 80"_s, u"140,00"_s, u"0,00"_s, u"140,00"_s};
        const QString soloA = paga(uR"({"cod":"A","imp":60})"_s);
        const QStringList pagataA{u"A (incassato): 60 - 60 = 0"_s, u"B: 80 - 0 = 80"_s, u"140,00"_s, u"60,00"_s,
                                  u"80,00"_s};

        QTest::newRow("one in full, one in part")
            << due << QList<Incasso>{{100, paga(uR"({"cod":"A","imp":60},{"cod":"B","imp":40})"_s)}}
            << QStringList{u"A (incassato): 60 - 60 = 0"_s, u"B (incassato in parte): 80 - 40 = 40"_s, u"140,00"_s,
                           u"100,00"_s, u"40,00"_s};
        QTest::newRow("more than the item asks for")
            << due << QList<Incasso>{{100, paga(uR"({"cod":"B","imp":"100,0"})"_s)}}
            << QStringList{u"A: 60 - 0 = 60"_s, u"B (incassato): 80 - 80 = 0"_s,
                           u": 0 - 20 = -20"_s, u"140,00"_s,
                           u"100,00"_s,         u"40,00"_s};
        QTest::newRow("an unknown item")
            << due << QList<Incasso>{{10, paga(uR"({"cod":"Z","imp":10},{"id":"A","imp":5},{"cod":"A","imp":-5})"_s)}}
            << QStringList{u"A: 60 - 0 = 60"_s, u"B: 80 - 0 = 80"_s, u": 0 - 10 = -10"_s,
                           u"140,00"_s,         u"10,00"_s,          u"130,00"_s};
        QTest::newRow("twice for the same item")
            << QList<Voce>{{u"A"_s, 0.3}}
            << QList<Incasso>{{0.1, paga(uR"({"cod":"A","imp":0.1})"_s)}, {0.2, paga(uR"({"cod":"A","imp":0.2})"_s)}}
            << QStringList{u"A (incassato): 0.3 - 0.3 = 0"_s, u"0,30"_s, u"0,30"_s, u"0,00"_s};
        QTest::newRow("cents leave no rest")
            << QList<Voce>{{u"A"_s, 0.1}, {u"B"_s, 0.7}}
            << QList<Incasso>{{0.8, paga(uR"({"cod":"A","imp":0.1},{"cod":"B","imp":0.7})"_s)}}
            << QStringList{u"A (incassato): 0.1 - 0.1 = 0"_s, u"B (incassato): 0.7 - 0.7 = 0"_s, u"0,80"_s, u"0,80"_s,
                           u"0,00"_s};
        QTest::newRow("no items named") << due << QList<Incasso>{{100, {}}, {50, u"{\"xec\":1}"_s}}
                                        << QStringList{u"A: 60 - 0 = 60"_s, u"B: 80 - 0 = 80"_s, u": 0 - 100 = -100"_s,
                                                       u": 0 - 50 = -50"_s, u"140,00"_s,         u"150,00"_s,
                                                       u"-10,00"_s};
        const QList<Voce> nota{{u"N"_s, -50}};
        QTest::newRow("a credit note, given back")
            << nota << QList<Incasso>{{-50, paga(uR"({"cod":"N","imp":-50})"_s)}}
            << QStringList{u"N (incassato): -50 - -50 = 0"_s, u"50,00"_s, u"50,00"_s, u"0,00"_s};
        QTest::newRow("a part of it, given back")
            << nota << QList<Incasso>{{-30, paga(uR"({"cod":"N","imp":-30})"_s)}}
            << QStringList{u"N (incassato in parte): -50 - -30 = -20"_s, u"30,00"_s, u"50,00"_s, u"-20,00"_s};
        QTest::newRow("each share stays with its instalment")
            << QList<Voce>{{u"A"_s, 20}, {u"A"_s, 80}, {u"A"_s, -50}}
            << QList<Incasso>{{50, paga(uR"({"id":"7","cod":"A","das":1,"imp":50})"_s)},
                              {20, paga(uR"({"id":"8","cod":"A","das":2,"imp":20})"_s)},
                              {-5, paga(uR"({"id":"8","cod":"A","das":2,"imp":-5})"_s)}}
            << QStringList{u"A (incassato): 20 - 20 = 0"_s,
                           u"A (incassato in parte): 80 - 20 = 60"_s,
                           u"A: -50 - 0 = -50"_s,
                           u": 0 - 30 = -30"_s,
                           u": 0 - -5 = 5"_s,
                           u"105,00"_s,
                           u"120,00"_s,
                           u"-15,00"_s};
        QTest::newRow("given back for nothing that is named")
            << due << QList<Incasso>{{20, {}}, {-20, {}}}
            << QStringList{u"A: 60 - 0 = 60"_s, u"B: 80 - 0 = 80"_s, u": 0 - 20 = -20"_s, u": 0 - -20 = 20"_s,
                           u"160,00"_s,         u"20,00"_s,          u"140,00"_s};
        QTest::newRow("given back on an invoice")
            << due << QList<Incasso>{{-5, paga(uR"({"cod":"A","imp":-5})"_s)}}
            << QStringList{u"A: 60 - 0 = 60"_s, u"B: 80 - 0 = 80"_s, u": 0 - -5 = 5"_s,
                           u"145,00"_s,         u"0,00"_s,           u"145,00"_s};
        QTest::newRow("what was paid on account, given back")
            << due << QList<Incasso>{{20, {}}, {-20, paga(uR"({"id":"0","cod":"","imp":-20})"_s)}} << intatte;
        QTest::newRow("what was paid on account, used")
            << due << QList<Incasso>{{20, {}}, {40, paga(uR"({"id":"0","cod":"","imp":-20},{"cod":"A","imp":60})"_s)}}
            << pagataA;
        QTest::newRow("sent before the download") << due << QList<Incasso>{{60, soloA, u"I"_s}} << intatte;
        QTest::newRow("sent after the download")
            << due << QList<Incasso>{{60, soloA, u"I"_s, SYNC, {}, SYNC}} << pagataA;
        QTest::newRow("a cheque of next month, sent before the download")
            << due << QList<Incasso>{{60, soloA, u"I"_s, SYNC + 1000}} << intatte;
        QTest::newRow("collected before the download, sent after it")
            << due << QList<Incasso>{{60, soloA, u"I"_s, SYNC - 1, {}, SYNC + 1}} << pagataA;
        QTest::newRow("not yet sent") << due << QList<Incasso>{{60, soloA, u"C"_s}} << pagataA;
        QTest::newRow("a down payment") << due << QList<Incasso>{{60, soloA, {}, SYNC, u"9"_s}} << intatte;
    }
    void appliesWhatTheAgentCollected()
    {
        QFETCH(QList<Voce>, voci);
        QFETCH(QList<Incasso>, incassi);
        QFETCH(QStringList, attese);
        const auto rossi = cliente(voci);
        for (const Incasso &incasso : incassi)
            incassa(*rossi, incasso);
        SospesoOverlay estratto;
        estratto.inizializza(rossi.get());
        QCOMPARE(estratto.getSospesi().size(), voci.size());
        const auto somma = [](double totale, const Voce &voce) { return totale + voce.importo; };
        QCOMPARE(estratto.getTotaleSaldo(), std::accumulate(voci.begin(), voci.end(), 0.0, somma));

        Preferenze::setPreferenzaBoolean(Definizioni::INCASSI_SU_ESTRATTO, true);
        estratto.inizializza(rossi.get());
        QCOMPARE(mostra(estratto), attese);
        estratto.inizializza(rossi.get());
        QCOMPARE(mostra(estratto), attese); // nothing was stored
        QCOMPARE(HelperNumber::rappresentaTotale(Sospeso::getSaldoCliente(*rossi)), attese.last());
    }

    void theCompanyReadsWholeCents()
    {
        const auto sospesi = cliente({{u"F1"_s, 244.4}, {u"F2"_s, 99.95, 50}})->getSospesi();
        const QString campi = RipartoIncasso::getCampi(260.45, sospesi);
        for (const QString &importo : {u"\"imp\":244.4}"_s, u"\"imp\":16.05}"_s})
            QVERIFY2(campi.contains(importo), qUtf8Printable(campi));
    }

    void theSharesAddUpWhicheverCreditIsChosenFirst()
    {
        QRandomGenerator caso(5);
        for (int volta = 0; volta < 2'000; ++volta) {
            QList<Voce> voci;
            while (voci.size() < 4)
                voci += {u"A"_s, caso.bounded(-5'000, 10'000) / 100.0, caso.bounded(3) * 0.1};
            ListaDi<Sospeso> sospesi;
            for (const Voce &voce : voci) {
                sospesi += std::make_shared<Sospeso>();
                sospesi.last()->setImporto(voce.importo);
                sospesi.last()->setAcconto(voce.acconto);
            }
            const double importo = caso.bounded(-5'000, 30'000) / 100.0;
            const double saldo = RipartoIncasso::getSaldo(sospesi);
            const bool isReso = importo < 0 && saldo < 0;
            const QList<double> quote = RipartoIncasso::getQuote(importo, sospesi);
            QCOMPARE(HelperNumber::arrotondaTotale(std::accumulate(quote.begin(), quote.end(), 0.0)),
                     HelperNumber::arrotondaTotale(isReso ? std::max(importo, saldo) : std::min(importo, saldo)));
            const auto isCredito = [](const auto &sospeso) { return sospeso->getSaldo() < 0; };
            ListaDi<Sospeso> altri = sospesi;
            std::stable_partition(altri.begin(), altri.end(), isCredito);
            const QList<double> altre = RipartoIncasso::getQuote(importo, altri);
            for (qsizetype i = 0; i < quote.size(); ++i)
                QCOMPARE(altre[altri.indexOf(sospesi[i])], quote[i]);
        }
    }

    void everyBalanceIsTheStatements()
    {
        const auto rossi = cliente({{u"A"_s, 500}, {u"B"_s, 3345.22}});
        incassa(*rossi, {500, paga(uR"({"cod":"A","imp":500})"_s)});
        const auto bianchi = cliente({{u"C"_s, 60}});
        incassa(*bianchi, {60, paga(uR"({"cod":"C","imp":60})"_s)});
        Ordini::setOrdine(OrdineProva::ordine({}, rossi));
        const auto mostra = [&] {
            using G = GestoreDescrizioni;
            const QStringList saldi{Ordini::getDescrizioneSospeso(), G::interpreta(u"[sosp]"_s, rossi.get()),
                                    G::interpreta(u"[sosq]"_s, rossi.get()), G::interpreta(u"[sosc]"_s, rossi.get())};
            Clienti::setSoloSospesi(true);
            Clienti::caricaClienti();
            Clienti::setSoloSospesi(false);
            return saldi.join(u'|')
                   + u" of %1, overdue %2%3"_s.arg(Clienti::getClienti()->size())
                         .arg(rossi->isSospesiScaduti())
                         .arg(bianchi->isSospesiScaduti());
        };
        PreferenzeStatiche::isCaricaSempreSospesi = true;
        QCOMPARE(mostra(), u"3845,22|3845,22| (€ 3845,22)|3845,22 of 2, overdue 11"_s);
        Preferenze::setPreferenzaBoolean(Definizioni::INCASSI_SU_ESTRATTO, true);
        PreferenzeStatiche::inizializza();
        PreferenzeStatiche::isCaricaSempreSospesi = true;
        QCOMPARE(mostra(), u"3345,22|3345,22| (€ 3345,22)|3345,22 of 1, overdue 10"_s);
        incassa(*rossi, {3345.22, {}});
        QCOMPARE(mostra(), u"|0,00||0,00 of 0, overdue 00"_s);
    }

    void aPaymentStaysUntilTheCompanysFiguresAreNewer()
    {
        const auto rossi = cliente({{u"A"_s, 60}});
        incassa(*rossi, {60, paga(uR"({"cod":"A","imp":60})"_s), u"I"_s, SYNC - 1, {}, SYNC - 1});
        Preferenze::setPreferenzaBoolean(Definizioni::INCASSI_SU_ESTRATTO, true);
        Preferenze::setPreferenzaNumber(Definizioni::ULTIMA_SYNC_RIUSCITA, SYNC); // which may have brought only stock
        const auto getSaldo = [&] {
            SospesoOverlay estratto;
            estratto.inizializza(rossi.get());
            return estratto.getTotaleSaldo();
        };
        const ListaDi<Sospeso> aperta = rossi->getSospesi();
        for (const auto &[data, sospesi, saldo] : {std::tuple(SYNC - 2, aperta, 0.0), std::tuple(SYNC, aperta, 60.0),
                                                   std::tuple(SYNC, ListaDi<Sospeso>(), 0.0)}) {
            rossi->setSospesi(sospesi);
            rossi->setDataSospesi(data);
            rossi->salva();
            QCOMPARE(getSaldo(), saldo);
        }
        rossi->elimina();
        QCOMPARE(contaRighe(u"datesospesi"_s), 0U);
    }

    void aBookedDownPaymentStaysBookedWithoutItsOrder()
    {
        Preferenze::setPreferenzaBoolean(Definizioni::INCASSI_SU_ESTRATTO, true);
        const auto rossi = cliente({{u"A"_s, 60}});
        const auto ordine = std::make_shared<Ordine>();
        ordine->setCliente(rossi.get());
        ordine->salva();
        incassa(*rossi, {30, {}, u"I"_s, SYNC - 1, ordine->getId()});
        ordine->elimina();
        QCOMPARE(Visita::getIncassi(rossi.get(), false).size(), 1);
        SospesoOverlay estratto;
        estratto.inizializza(rossi.get());
        QCOMPARE(estratto.getTotaleSaldo(), 60.0);
    }

    void putsNegativeAmountsOnTheOtherSide()
    {
        const auto rossi = cliente({{u"A"_s, -30}, {u"B"_s, 100, -20}});
        SospesoOverlay estratto;
        estratto.inizializza(rossi.get());
        QCOMPARE(mostra(estratto).last(3), (QStringList{u"120,00"_s, u"30,00"_s, u"90,00"_s}));
        Preferenze::setPreferenzaBoolean(Definizioni::ESTRATTI_CONTO_SOMMA_NEGATIVO_AVERE, false);
        estratto.inizializza(rossi.get());
        QCOMPARE(mostra(estratto).last(3), (QStringList{u"70,00"_s, u"-20,00"_s, u"90,00"_s}));
        estratto.inizializza(std::make_shared<Soggetto>().get());
        QCOMPARE(mostra(estratto), QStringList(3, u"0,00"_s));
    }
};

PROVA(SospesoOverlayTest);
#include "SospesoOverlayTest.moc"
