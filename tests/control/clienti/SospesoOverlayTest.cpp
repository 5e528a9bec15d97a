#include "control/clienti/SospesoOverlay.h"
#include "Prova.h"
#include "common/HelperNumber.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/clienti/Visita.h"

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
        nuovo->salva();
        return nuovo;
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
        QTest::newRow("no items named") << due << QList<Incasso>{{100, {}}, {50, u"{\"xec\":1}"_s}} << intatte;
        QTest::newRow("sent before the download") << due << QList<Incasso>{{60, soloA, u"I"_s}} << intatte;
        QTest::newRow("sent after the download") << due << QList<Incasso>{{60, soloA, u"I"_s, SYNC}} << pagataA;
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
        for (const Incasso &incasso : incassi) {
            Visita visita;
            visita.setIdSoggetto(rossi->getId());
            visita.setAcconto(incasso.importo);
            visita.setCampi(incasso.campi);
            visita.setStato(incasso.stato);
            visita.setDataEffettiva(incasso.data);
            visita.setIdOrdine(incasso.ordine);
            visita.salva();
            ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE visite SET ts = ? WHERE id = ?"_s,
                                                              {incasso.scritto, visita.getId()});
        }
        Preferenze::setPreferenzaString(Definizioni::ULTIMA_SYNC_RIUSCITA, QString::number(SYNC));
        SospesoOverlay estratto;
        estratto.inizializza(rossi);
        QCOMPARE(estratto.getSospesi().size(), voci.size());
        QCOMPARE(estratto.getTotaleAvere(), 0.0);

        Preferenze::setPreferenzaBoolean(Definizioni::INCASSI_SU_ESTRATTO, true);
        estratto.inizializza(rossi);
        QCOMPARE(mostra(estratto), attese);
        estratto.inizializza(rossi);
        QCOMPARE(mostra(estratto), attese); // nothing was stored
    }

    void aPaymentStaysUntilTheCompanysFiguresAreNewer()
    {
        const auto rossi = cliente({{u"A"_s, 60}});
        Visita visita;
        visita.setIdSoggetto(rossi->getId());
        visita.setAcconto(60);
        visita.setCampi(paga(uR"({"cod":"A","imp":60})"_s));
        visita.setStato(u"I"_s);
        visita.setDataEffettiva(SYNC - 1);
        visita.salva();
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE visite SET ts = 1"_s);
        Preferenze::setPreferenzaBoolean(Definizioni::INCASSI_SU_ESTRATTO, true);
        Preferenze::setPreferenzaNumber(Definizioni::ULTIMA_SYNC_RIUSCITA, SYNC); // without the customers
        for (const auto &[dataSospesi, saldo] : {std::pair(SYNC - 2, 0.0), std::pair(SYNC, 60.0)}) {
            Preferenze::setPreferenzaNumber(Definizioni::SOSPESI_SCARICATI, double(dataSospesi));
            SospesoOverlay estratto;
            estratto.inizializza(rossi);
            QCOMPARE(estratto.getTotaleSaldo(), saldo);
        }
    }

    void putsNegativeAmountsOnTheOtherSide()
    {
        const auto rossi = cliente({{u"A"_s, -30}, {u"B"_s, 100, -20}});
        SospesoOverlay estratto;
        estratto.inizializza(rossi);
        QCOMPARE(mostra(estratto).last(3), (QStringList{u"120,00"_s, u"30,00"_s, u"90,00"_s}));
        Preferenze::setPreferenzaBoolean(Definizioni::ESTRATTI_CONTO_SOMMA_NEGATIVO_AVERE, false);
        estratto.inizializza(rossi);
        QCOMPARE(mostra(estratto).last(3), (QStringList{u"70,00"_s, u"-20,00"_s, u"90,00"_s}));
        estratto.inizializza(std::make_shared<Soggetto>());
        QCOMPARE(mostra(estratto), QStringList(3, u"0,00"_s));
    }
};

PROVA(SospesoOverlayTest);
#include "SospesoOverlayTest.moc"
