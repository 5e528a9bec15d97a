#include "ImmissioneProva.h"
#include "Prova.h"

#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/prezzi/Sconto.h"

using namespace Qt::StringLiterals;

class DescrizioniUnitaTest : public QObject, private ImmissioneProva
{
    Q_OBJECT

private Q_SLOTS:
    void describesAUnit_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<double>("step");
        QTest::addColumn<double>("taglio");
        QTest::addColumn<QString>("modello");
        QTest::addColumn<QString>("atteso");
        const QString nomi = u"Variante1=Taglia&Variante2=Colore"_s;
        QTest::newRow("variants") << nomi << 0.0 << 0.0 << u"[cods] [vars]|[va1s][va3s][var2]|[boh]"_s
                                  << u"A Taglia M, Colore Rosso|M Rosso|[boh]"_s;
        QTest::newRow("named by a field")
            << nomi + u"&VARIANTI_CAMPO_NOMI=getCampo1"_s << 0.0 << 0.0 << u"[varr]"_s << u"Misura M\nColore Rosso"_s;
        QTest::newRow("the article's pack")
            << u""_s << 0.0 << 0.0 << u"[conf] [qtyu] [qtyo]"_s << u"(7 PZ = 1 SIGLA) 2 14"_s;
        QTest::newRow("pieces beside whole packs") << u""_s << 1.0 << 12.0 << u"[conf][qtyu]"_s << u"2"_s;
        QTest::newRow("a fraction") << u""_s << 0.5 << 0.0 << u"[qtyu]"_s << u"28,000"_s;
        QTest::newRow("stock") << u""_s << 0.0 << 0.0 << u"[avai][avas] [avau]"_s << u"700/700 100"_s;
        QTest::newRow("more than is shown")
            << u"DISPONIBILITA_MOSTRATA_MASSIMA=99"_s << 0.0 << 0.0 << u"[avai]"_s << u"99+"_s;
        QTest::newRow("prices") << u""_s << 6.0 << 0.0 << u"[prir] [priu] [prel] [prle][scom]"_s
                                << u"10,00 60,00 10,00 0,00"_s;
        QTest::newRow("with VAT and mark-up")
            << u"PREZZI_IVATI=1&GESTORE_RICARICO=GESTORE_RICARICO_FISSO&GESTORE_RICARICO_AGENTE=1&GESTORE_RICARICO_FISSO_PERCENTUALE=10"_s
            << 0.0 << 0.0 << u"[prir]"_s << u"13,42"_s;
    }
    void describesAUnit()
    {
        QFETCH(QString, impostazioni);
        QFETCH(double, step);
        QFETCH(double, taglio);
        QFETCH(QString, modello);
        QFETCH(QString, atteso);
        apri(impostazioni);
        const auto unita = ArticoloOrdinabile::getArticoliOrdinabili(*articolo(
            u"A"_s, u"variante1 = 'M', variante2 = 'Rosso', step = 7, unitadimisura = 'PZ', campo1 = 'Misura'"_s));
        unita.first()->setQuantitaAggiunta(14);
        unita.first()->setDisponibilita(700);
        unita.first()->setStep(step);
        unita.first()->setTaglio(taglio);
        QCOMPARE(GestoreDescrizioni::interpretaArticoliOrdinabili(modello, unita),
                 atteso.replace("SIGLA"_L1, M::m(MCatalogo::CONFEZIONE_SIGLA)));
        QCOMPARE(GestoreDescrizioni::interpretaArticoliOrdinabili(u"[cods] [curr]"_s, {}), u" "_s);
    }

    void aUnitsRowNamesThePriceOfItsLine()
    {
        apri();
        const auto a = articolo(u"A"_s, u"variante1 = 'S,M'"_s), altro = articolo(u"B"_s);
        const auto prezzo = [](const ListaDi<ArticoloOrdinabile> &unita) {
            return GestoreDescrizioni::interpretaArticoliOrdinabili(u"[pref]"_s, unita);
        };
        for (const QString &digitato : {u"7"_s, u"6"_s}) {
            AggiuntaOrdine::setImageDescriptorCorrente(a);
            AggiuntaOrdine::aggiungiAO(0, 1);
            AggiuntaOrdine::modificatoPrezzoManuale(digitato, false);
            QCOMPARE(prezzo(AggiuntaOrdine::getArticoliOrdinabiliCorrenti()), digitato + ",00"_L1);
            AggiuntaOrdine::inserisciRighe({}, false);
            AggiuntaOrdine::setImageDescriptorCorrente(altro);
            QCOMPARE(prezzo(ArticoloOrdinabile::getArticoliOrdinabili(*a)), digitato + ",00"_L1);
        }
    }

    void describesAPrice()
    {
        apri(u"PREZZI_IVATI=1"_s);
        Listino listino;
        listino.setCodice(u"L1"_s);
        listino.setPrezzo(10);
        QCOMPARE(GestoreDescrizioni::elaboraListino(u"[desc] [pric] [prir]"_s, &listino), u"L1 12.2 12,20"_s);
    }

    void tellsWhatTheCustomerBought()
    {
        apri(u"STORICO_ARTICOLO_MAX=3&DESCRIZIONE_STORICO_ARTICOLO=[datx] [nume] [qtyo] [pric] [scos]"_s);
        const auto tessera = articolo(u"l'A"_s);
        inserisci<Sconto>(
            u"articolo = 'l''A', soggetto = CLIENTE, note = '1|20200105|1|9|S1|\n2|20240105|2,5|9,5|S10|\n"
            "3|20250105|2|9|S10\n4|20190105|1|9||'"_s);
        inserisci<Sconto>(u"articolo = 'l''A', soggetto = 7, note = '5|20250105|1|9||'"_s);
        ordina(tessera, u"3"_s);
        Ordini::getOrdine()->setData(QDate(2022, 3, 4).startOfDay().toMSecsSinceEpoch());
        Ordini::getOrdine()->setNumeroOrdine(77);
        Ordini::getOrdine()->salva();
        QCOMPARE(GestoreDescrizioni::interpretaStoricoArticolo(),
                 u"2024-01-05 2 2.5 9.5 10\n2022-03-04 77 3 10 0\n2020-01-05 1 1 9 1"_s);
        QCOMPARE(Articoli::getStoricoArticoliCliente(Ordini::getCliente().get()), tessera->getIdArticolo());
        Ordini::setOrdine(nullptr);
        QCOMPARE(GestoreDescrizioni::interpretaStoricoArticolo(), u""_s);
    }
};

PROVA(DescrizioniUnitaTest);
#include "DescrizioniUnitaTest.moc"
