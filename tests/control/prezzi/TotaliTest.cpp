#include "OrdineProva.h"
#include "Prova.h"
#include "common/HelperNumber.h"
#include "control/prezzi/CalcoloTotali.h"
#include "objects/CatalogoProva.h"

using namespace Qt::StringLiterals;

class TotaliTest : public QObject
{
    Q_OBJECT
    using P = OrdineProva;

    /// Lines parted by blanks, each price/quantity/discounts/VAT/free goods/gift type.
    static std::shared_ptr<Ordine> getOrdine(const QString &righe)
    {
        ListaDi<RigaOrdine> lista;
        for (const QString &riga : righe.split(u' ', Qt::SkipEmptyParts)) {
            const QStringList parti = riga.split(u'/');
            const auto articolo =
                P::articolo(QString::number(lista.size()), parti[0].toDouble(), parti.value(3, u"22"_s).toDouble());
            lista.append(P::riga(articolo, parti[1].toDouble(), parti.value(2), parti.value(4).toDouble()));
            lista.last()->setTipoOmaggio(parti.value(5));
        }
        return P::ordine(lista);
    }
    static QString getTesto(double importo) { return HelperNumber::getTesto(HelperNumber::arrotonda(importo, 6)); }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void totals_data()
    {
        QTest::addColumn<QString>("preferenze");
        QTest::addColumn<QString>("righe");
        QTest::addColumn<QList<double>>("testata"); // discount in percent and as an amount, shipping, payment
        QTest::addColumn<QString>("atteso"); // rate:taxable ... | list, goods, VAT, with VAT | free pieces, their value
        const auto caso = [](const char *nome, const char *preferenze, const char *righe, const QList<double> &testata,
                             const char *atteso) { QTest::newRow(nome) << preferenze << righe << testata << atteso; };
        caso("costs alone", "", "", {0, 0, 10, 2}, "22:12 | 0 0 2.64 14.64 | 0 0");
        caso("the discount comes off the line's total", "", "1.99/3/M33.33", {}, "22:3.98 | 5.97 3.98 0.88 4.86 | 0 0");
        caso("or off the rounded unit price", "CALCOLA_QUANTITA=0", "1.99/3/M33.33", {},
             "22:3.99 | 5.97 3.99 0.88 4.87 | 0 0");
        caso("above 100 it is none, below 0 it raises", "", "10/1/M150 10/1/M-10", {},
             "22:21 | 20 21 4.62 25.62 | 0 0");
        caso("rates come from the last line on", "", "10/1//4 10/1//10 10/1//4", {},
             "4:20 10:10 22:0 | 30 30 1.8 31.8 | 0 0");
        caso("each rate is rounded by itself", "", "100.01/1 0.05/1//10", {10},
             "10:0.05 22:90.01 | 100.06 90.06 19.81 109.87 | 0 0");
        caso("an amount comes off the default rate", "", "100/1//10", {0, 5}, "10:100 22:-5 | 100 95 8.9 103.9 | 0 0");
        caso("and may leave the goods alone", "ORDINE_SCONTO_IMPORTO_SU_TOTALE=0", "100/1//10", {0, 5},
             "10:100 22:-5 | 100 100 8.9 103.9 | 0 0");
        caso("shipping at a rate of its own", "ALIQUOTA_SPEDIZIONE=4", "10/1", {0, 0, 5, 1},
             "22:11 4:5 | 10 10 2.62 18.62 | 0 0");
        caso("a rate that is no number", "ALIQUOTA_SPEDIZIONE=ridotta", "10/1", {0, 0, 5},
             "22:15 | 10 10 3.3 18.3 | 0 0");
        caso("a line given away bears no VAT", "", "2/5/M100/22/1", {}, "22:0 | 10 0 0 0 | 5 10");
        caso("unless free goods are managed", "OMAGGI_GESTIONE_NUOVA=1 OMAGGI_ALIQUOTA_PADRE=1", "2/5/M100/22/1", {},
             "22:0 | 10 0 2.64 2.64 | 6 12");
        caso("free goods at a forced rate, untouched by the order's discount",
             "OMAGGI_GESTIONE_NUOVA=1 OMAGGI_ALIQUOTA_FORZATA=10", "10/1/M50/22/2", {10},
             "22:4.5 10:0 | 10 4.5 1.99 6.49 | 2 10");
        const char *tipi = R"(OMAGGI_GESTIONE_NUOVA=1 OMAGGI_TIPI=[{"cod":"Z","iva":"ZP"},{"cod":"Q","iva":4}])";
        caso("no VAT beside paid goods", tipi, "10/3//22/1/Z", {}, "22:30 0:0 | 30 30 6.6 36.6 | 1 10");
        caso("nor when both come back", tipi, "10/-3//22/-1/Z", {}, "22:-30 0:0 | -30 -30 -6.6 -36.6 | -1 -10");
        caso("but VAT without them", tipi, "10/0//22/1/Z", {}, "22:0 | 0 0 2.2 2.2 | 1 10");
        caso("a gift type with a rate", tipi, "10/0//22/1/Q", {}, "22:0 4:0 | 0 0 0.4 0.4 | 1 10");
    }
    void totals()
    {
        QFETCH(QString, preferenze);
        QFETCH(QString, righe);
        QFETCH(QList<double>, testata);
        P::imposta(preferenze);
        const auto ordine = getOrdine(righe);
        ordine->setScontoPercentuale(testata.value(0));
        ordine->setScontoImporto(testata.value(1));
        ordine->setSpeseSpedizione(testata.value(2));
        ordine->setSpesePagamento(testata.value(3));
        ordine->ricalcola();

        QStringList trovato;
        for (qsizetype i = 0; i < ordine->getAliquote().size(); ++i)
            trovato << getTesto(ordine->getAliquote()[i]) + u':' + getTesto(ordine->getImponibiliTotali()[i]);
        trovato << u"|"_s << getTesto(ordine->getTotaleListino()) << getTesto(ordine->getTotaleScontato())
                << getTesto(ordine->getTotaleIva()) << getTesto(ordine->getTotaleIvato()) << u"|"_s
                << getTesto(ordine->getTotaleOmaggi()) << getTesto(ordine->getTotaleImportoOmaggi());
        QTEST(trovato.join(u' '), "atteso");
    }

    /// Where free goods are credited by a line of their own, the company adds up what the order says.
    void creditedFreeGoodsAreTaxedAsInTheTotal_data()
    {
        QTest::addColumn<QString>("aliquote");
        QTest::addColumn<QString>("righe");
        for (const QString &aliquote : {u"PADRE"_s, u"ZERO"_s, u"ZERO_SE_PRESENTE"_s}) {
            for (const QString &righe :
                 {u"10/3//22/1"_s, u"10/0//22/1"_s, u"10/-3//22/-1"_s, u"10/0//22/-1"_s, u"10/3//22/-1"_s,
                  u"10/-3//22/1"_s, u"10/1//22/-1"_s, u"0.35/-7/S10/10/-2 1.99/3//4/2 1.99/-3//4/-2"_s})
                QTest::addRow("%s %s", qPrintable(aliquote), qPrintable(righe)) << aliquote << righe;
        }
    }
    void creditedFreeGoodsAreTaxedAsInTheTotal()
    {
        QFETCH(QString, aliquote);
        QFETCH(QString, righe);
        P::imposta(u"OMAGGI_GESTIONE_NUOVA=1 OMAGGI_LEGACY_NEGATIVO=1 OMAGGI_ALIQUOTA_%1=1"_s.arg(aliquote));
        for (const bool isSulPrezzo : {false, true}) {
            P::imposta(u"OMAGGI_LEGACY_NEGATIVO_IMPORTO=%1"_s.arg(int(isSulPrezzo)));
            const auto ordine = getOrdine(righe);
            double ivato = 0;
            for (const std::shared_ptr<RigaOrdine> &riga : ordine->getRighe())
                ivato += riga->getPrezzoTotaleScontato() * (1 + riga->getAliquotaIva() / 100);
            QCOMPARE(getTesto(HelperNumber::arrotondaTotale(ivato)), getTesto(ordine->getTotaleIvato()));
        }
    }

    void palletsAreUnknownWhenOneArticleDoesNotSay()
    {
        std::vector<RigaTotali> righe(3); // the last has no article
        righe[0].prezzi.quantita = 75;
        righe[0].numerici = {50, 50};
        righe[1].prezzi.quantita = 10;
        righe[1].numerici = {100, 0};
        RegoleTotali regole;
        regole.campoPallet = 1;
        const TotaliOrdine totali = CalcoloTotali::getMerce(righe, regole, 0, 0);
        QCOMPARE(totali.pallet, 1.6);
        QCOMPARE(totali.rapportoPalletEsatto, 1.25);
        QCOMPARE(totali.rapportoPalletArrotondato, 1.0);
        regole.campoPallet = 2;
        QCOMPARE(CalcoloTotali::getMerce(righe, regole, 0, 0).pallet, 0.0);

        regole.campoPallet = 1;
        for (int i = 0; const double quantita : {1, 2, 27}) { // three pallets and a hair, as binary numbers add them
            righe[i].prezzi.quantita = quantita;
            righe[i++].numerici = {10, 0};
        }
        QCOMPARE(CalcoloTotali::getMerce(righe, regole, 0, 0).rapportoPalletArrotondato, 1.0);
    }

    void billable_data()
    {
        QTest::addColumn<QString>("preferenze");
        QTest::addColumn<double>("fatturabile");
        QTest::addColumn<double>("imponibile");
        QTest::newRow("whole units") << "CAMPO_RAPPORTO_FATTURABILE=1" << 18.0 << 60.0;
        QTest::newRow("fractions") << "CAMPO_RAPPORTO_FATTURABILE=1 CAMPO_RAPPORTO_FATTURABILE_ARROTONDA=0" << 20.0
                                   << 60.0;
        QTest::newRow("a charge for each piece, taxed")
            << "CAMPO_RAPPORTO_FATTURABILE=101 CAMPO_RAPPORTO_FATTURABILE_OMAGGIOLISTINO=1 "
               "CAMPO_RAPPORTO_FATTURABILE_RICALCOLA=1"
            << 36.0 << 96.0;
    }
    void billable()
    {
        QFETCH(QString, preferenze);
        P::imposta(preferenze);
        const auto articolo = P::articolo(u"A"_s, 6, 22, [](Articolo &a) { a.setNumerico1(3); });
        const auto ordine = P::ordine({P::riga(articolo, 10, {}, 2)});
        QTEST(ordine->getTotaleFatturabile(), "fatturabile");
        QTEST(ordine->getRighe(false).first()->getFatturabileImporto(), "fatturabile");
        QTEST(ordine->getTotaleImponibile(), "imponibile");
    }

    void aWholeNumberOfUnitsIsBilledWhole()
    {
        std::vector<RigaTotali> righe(1);
        RegoleTotali regole;
        regole.campoFatturabile = 1;
        for (const double rapporto : {0.07, 0.14, 0.1, 3.5}) { // 7 / 0.07 is 99.99999999999999
            righe[0].prezzi.quantita = 7;
            righe[0].numerici = {rapporto, 0};
            CalcoloTotali::getMerce(righe, regole, 0, 0);
            QCOMPARE(righe[0].fatturabile.quantita, std::round(7 / rapporto));
        }
    }

    void freeGoodsAtLastCostAreUnknownWhenOneCostIs()
    {
        P::imposta(u"OMAGGI_GESTIONE_NUOVA=1"_s);
        PreferenzeStatiche::cacheCostoUltimo = QHash<QString, double>{{u"0"_s, 3.0}, {u"2"_s, 4.0}};
        const auto ordine = getOrdine(u"10/1//22/2/X 10/1//22/1/X 10/1//22/5/Y"_s);
        QCOMPARE(ordine->getMappaImportoOmaggiTipo().keys(), (QStringList{u"Y"_s, u"X"_s}));
        QCOMPARE(ordine->getMappaImportoOmaggiTipo().values(), (QList<double>{20, -1}));
    }

    void shipping_data()
    {
        QTest::addColumn<QString>("preferenze"); // $ stands for SPEDIZIONE_GESTORE
        QTest::addColumn<QString>("righe");
        QTest::addColumn<double>("costo"); // 99 is what the order had before
        const QString soglie = u"$=$_IMPORTO $_IMPORTO_VALORE_0=300=0 $_IMPORTO_VALORE_1=0=10 $_IMPORTO_VALORE_2=100=5 "
                               "$_IMPORTO_VALORE_3=50,5=1 $_IMPORTO_VALORE_5=1=77 "_s;
        QTest::newRow("below a threshold") << soglie << "50.49/1" << 10.0;
        QTest::newRow("on one with a comma") << soglie << "50.5/1" << 1.0;
        QTest::newRow("a cost with a comma") << "$=$_IMPORTO $_IMPORTO_VALORE_0=0=12,50 $_IMPORTO_VALORE_1=1=2%"
                                             << "1/1" << 12.5;
        QTest::newRow("on it") << soglie << "100/1" << 5.0;
        QTest::newRow("on it, as a sum") << soglie << "0.1/1//4 34.8/1//10 65.1/1" << 5.0;
        QTest::newRow("above all") << soglie << "300/1" << 0.0;
        QTest::newRow("no pieces") << soglie << "" << 99.0;
        QTest::newRow("another document type") << soglie + u"$_IMPORTO_TIPIDOC=FI,DD"_s << "1/1" << 99.0;
        QTest::newRow("the customer's table") << soglie + u"$_IMPORTO_CUSTOM=1"_s << "20/1" << 3.0;
        QTest::newRow("his table is no good") << soglie + u"$_IMPORTO_CUSTOM=2"_s << "20/1" << 0.0;
        QTest::newRow("his table with commas")
            << soglie + u"$_IMPORTO_CUSTOM=3 $_IMPORTO_CUSTOM_SEP=;"_s << "20/1" << 4.5;
        QTest::newRow("a percentage") << "$=$_PERCENTUALE $_PERCENTUALE_VALORE=2.5"
                                      << "33.33/1" << 0.83;
        QTest::newRow("that is no number") << "$=$_PERCENTUALE $_PERCENTUALE_VALORE=x"
                                           << "33.33/1" << 0.0;
        QTest::newRow("the customer's cost") << "$=$_CAMPO $_CAMPO_NUMERO=2"
                                             << "1/1" << 7.5;
        QTest::newRow("the company's table ends at the first above")
            << "$=$_MULTIAZIENDA $_MULTIAZIENDA_AZ=0=9,5;500=0;100=4"
            << "200/1" << 9.5;
        QTest::newRow("and holds from its amount on") << "$=$_MULTIAZIENDA $_MULTIAZIENDA_AZ=0=9,5;200=0"
                                                      << "200/1" << 0.0;
        QTest::newRow("the company has none") << "$=$_MULTIAZIENDA"
                                              << "200/1" << 99.0;
    }
    void shipping()
    {
        QFETCH(QString, preferenze);
        QFETCH(QString, righe);
        const auto ordine = getOrdine(righe);
        ordine->setCliente(P::cliente(u"Bianchi"_s, [](Soggetto &cliente) {
                               cliente.setCampo1(u"10=2,10=3,50=0"_s);
                               cliente.setCampo2(u"7,5"_s);
                               cliente.setCampo3(u"10=4,5;50=0"_s);
                           }).get());
        ordine->setAzienda(u"AZ"_s);
        ordine->setSpeseSpedizione(99);
        P::imposta(preferenze.replace(u'$', u"SPEDIZIONE_GESTORE"_s));
        ordine->ricalcola();
        QTEST(ordine->getSpeseSpedizione(), "costo");
        QCOMPARE(ordine->getTotaleImponibile(), ordine->getTotaleScontato() + ordine->getSpeseSpedizione());
    }

    void noRuleReplacesATypedCostOrThatOfAnOrderThatIsSentOrWaits()
    {
        const auto scritto = getOrdine(u"100/1"_s), inviato = getOrdine(u"100/1"_s), completato = getOrdine(u"100/1"_s);
        scritto->setSpeseSpedizione(4);
        scritto->setSpeseSpedizioneManuali(true);
        inviato->setSpeseSpedizione(4);
        inviato->setStato(u"I"_s);
        completato->setSpeseSpedizione(4);
        completato->setStato(u"C"_s);
        P::imposta(u"SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_PERCENTUALE SPEDIZIONE_GESTORE_PERCENTUALE_VALORE=10"_s);
        for (const auto &ordine : {scritto, inviato, completato}) {
            ordine->salva();
            const auto riletto = P::riletto(*ordine);
            QCOMPARE(riletto->getTotalePezzi(), 1.0);
            QCOMPARE(riletto->getTotaleImponibile(), 104.0);
        }
    }
};

PROVA(TotaliTest);
#include "TotaliTest.moc"
