#include "control/prezzi/GestoreProvvigioni.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "common/Ganci.h"
#include "control/prezzi/GestoreRicarico.h"
#include "objects/CatalogoProva.h"
#include "objects/articoli/Listino.h"

#include <QScopedValueRollback>

using namespace Qt::StringLiterals;

class GestoreProvvigioniTest : public QObject
{
    Q_OBJECT
    using P = OrdineProva;

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void theUsersOwnCodeStandsFirst()
    {
        P::imposta(u"Modalita=agente CodiceAgenteDanea=A"_s);
        for (const QString &agente : {u"C"_s, u"A"_s, u"B"_s, u"A"_s, u""_s}) {
            ResolverGenerico::getInstance().eseguiQueryUpdate(u"INSERT INTO sospesi (soggetto, agente) VALUES (0, ?)"_s,
                                                              {agente});
        }
        QCOMPARE(GestoreProvvigioni::getCodiciSubagenti(), (QStringList{u"A"_s, u"C"_s, u"B"_s}));
    }

    void methods_data()
    {
        QTest::addColumn<QString>("preferenze"); // $ stands for PROVVIGIONI_METODO
        QTest::addColumn<double>("sconto");
        QTest::addColumn<double>("provvigione"); // of two pieces at 100 from list L1, in an order of L2
        const char *massimo = "$=$_META_SCONTOMAX_1";
        QTest::newRow("no method") << "" << 0.0 << 0.0;
        QTest::newRow("full price") << massimo << 0.0 << 20.0;
        QTest::newRow("within the maximum") << massimo << 10.0 << 9.0;
        QTest::newRow("beyond it") << massimo << 30.0 << -20.0;
        QTest::newRow("given away") << massimo << 100.0 << -80.0;
        QTest::newRow("a raised price") << massimo << -10.0 << 30.0;
        const char *fasce = "$=$_SCONTO_LISTINO PROVVIGIONI_SCONTI_LISTINO_L1=10=5;20=3;x";
        QTest::newRow("the best band") << fasce << 10.0 << 9.0;
        QTest::newRow("the next") << fasce << 15.0 << 5.1;
        QTest::newRow("no band") << fasce << 25.0 << 0.0;
        QTest::newRow("half the difference") << "$=PROVVIGIONI_META_DIFFERENZA_LISTINO_BASE" << 10.0 << 20.0;
        QTest::newRow("from an unknown list") << "$=PROVVIGIONI_META_DIFFERENZA_LISTINO_X" << 10.0 << 0.0;
        QTest::newRow("the article's field") << "$=$_CAMPO_NUMERICO_1" << 50.0 << 10.0;
        QTest::newRow("the customer's field") << "$=$_CAMPO_CLIENTE_3" << 0.0 << 5.0;
        QTest::newRow("the line's list") << "$=$_LISTINO $_LISTINO_VALORI=L1=1;L2=6;L1=4" << 0.0 << 8.0;
        QTest::newRow("else the order's") << "$=$_LISTINO $_LISTINO_VALORI=L2=6 ListiniAbilitati=1" << 0.0 << 12.0;
        const QString penale = u"$=$_CAMPO_NUMERICO_1 PROVVIGIONI_DECREMENTA_SCONTO_MOLTIPLICATORE=0.5 "_s;
        QTest::newRow("a discount costs") << penale << 50.0 << -15.0;
        QTest::newRow("at most all") << penale + u"PROVVIGIONI_DECREMENTA_AZZERA=1"_s << 50.0 << 0.0;
    }
    void methods()
    {
        QFETCH(QString, preferenze);
        QFETCH(double, sconto);
        P::imposta(preferenze.replace(u'$', u"PROVVIGIONI_METODO"_s));
        const auto articolo = P::articolo(u"A"_s, 100, 22, [](Articolo &a) {
            const auto base = std::make_shared<Listino>();
            base->setCodice(u"BASE"_s);
            base->setPrezzo(70);
            a.setListini(ListaDi<Listino>{base});
            a.setNumerico1(10);
        });
        const auto riga = P::riga(articolo, 2, u"M%1"_s.arg(sconto));
        riga->setListino(u"L1"_s);
        const auto ordine = P::ordine({riga}, P::cliente(u"Rossi"_s, [](Soggetto &c) { c.setCampo3(u"2,5"_s); }));
        ordine->setListino(u"L2"_s);
        ordine->salva();
        QTEST(GestoreProvvigioni::getProvvigione(nullptr, 100, sconto, riga.get()), "provvigione");
    }

    /// As a document has them that was fetched back.
    void linesWithoutAListHaveTheOrders_data()
    {
        QTest::addColumn<QString>("preferenze"); // $ stands for PROVVIGIONI_METODO
        QTest::addColumn<QString>("listino"); // the order's
        QTest::addColumn<double>("provvigione");
        const QString fasce = u"$=$_SCONTO_LISTINO PROVVIGIONI_SCONTI_LISTINO_L1=0=5 "_s;
        const QString valori = u"$=$_LISTINO LISTINI_MULTIPLI_FALLBACK=1 $_LISTINO_VALORI="_s;
        QTest::newRow("bands") << fasce << u"L1"_s << 5.0;
        QTest::newRow("the company's list for everybody") << fasce + u"LISTINO_DEFAULT=L1"_s << u""_s << 5.0;
        // Its customer has got his list since: the order is still at the standard prices.
        QTest::newRow("none") << fasce << u""_s << 0.0;
        QTest::newRow("one of several") << valori + u"L1=5"_s << u"L1,L2"_s << 5.0;
        QTest::newRow("several under one percentage") << valori + u"L1,L2=5"_s << u"L1,L2"_s << 5.0;
    }
    void linesWithoutAListHaveTheOrders()
    {
        QFETCH(QString, preferenze);
        QFETCH(QString, listino);
        P::imposta("ListiniAbilitati=1 "_L1 + preferenze.replace(u'$', u"PROVVIGIONI_METODO"_s));
        const auto articolo = P::articolo(u"A"_s, 100, 22, [](Articolo &a) {
            const auto suo = std::make_shared<Listino>();
            suo->setCodice(u"L1"_s);
            suo->setPrezzo(100);
            a.setListini(ListaDi<Listino>{suo});
        });
        const auto ordine = P::ordine({P::riga(articolo, 1)},
                                      P::cliente(u"Rossi"_s, [](Soggetto &cliente) { cliente.setListino(u"L1"_s); }));
        ordine->setListino(listino);
        ordine->salva();
        QTEST(GestoreProvvigioni::getProvvigione(nullptr, 0, 0, ordine->getRighe(false).first().get()), "provvigione");
    }

    void aCorrectedPercentageCountsForOrdersThatWait()
    {
        P::imposta(u"PROVVIGIONI_METODO=PROVVIGIONI_METODO_CAMPO_CLIENTE_1"_s);
        const auto cliente = P::cliente(u"Rossi"_s, [](Soggetto &c) { c.setCampo1(u"5"_s); });
        const auto ordine = P::ordine({P::riga(P::articolo(u"A"_s, 100), 1)}, cliente);
        ordine->salva();
        const auto riga = ordine->getRighe(false).first();
        QCOMPARE(GestoreProvvigioni::getProvvigione(nullptr, 0, 0, riga.get()), 5.0);
        cliente->setCampo1(u"10"_s);
        cliente->salva();
        QCOMPARE(GestoreProvvigioni::getProvvigione(nullptr, 0, 0, riga.get()), 10.0);
    }

    void theMarkUpFollowsTheSettingsAndTheMode()
    {
        ModalitaOperativa modalita = ModalitaOperativa::Cliente;
        const QScopedValueRollback gancio(Ganci::get().modalita, std::function([&] { return modalita; }));
        P::imposta(u"GESTORE_RICARICO=GESTORE_RICARICO_FISSO GESTORE_RICARICO_FISSO_PERCENTUALE=10"_s);
        QCOMPARE(GestoreRicarico::getInstance()->getPrezzoRicaricato(100), 110.0);
        P::imposta(u"GESTORE_RICARICO_FISSO_PERCENTUALE=-10"_s);
        QCOMPARE(GestoreRicarico::getInstance()->getPrezzoRicaricato(100), 100.0);
        modalita = ModalitaOperativa::Agente;
        P::imposta({});
        QVERIFY(!GestoreRicarico::getInstance());
    }
};

PROVA(GestoreProvvigioniTest);
#include "GestoreProvvigioniTest.moc"
