#include "OrdineProva.h"
#include "Prova.h"
#include "common/testi/MCatalogo.h"
#include "objects/CatalogoProva.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

class GestoreScontoRigaTest : public QObject
{
    Q_OBJECT
    using P = OrdineProva;

    /// 10 of category X at 10 less S10, 5 of Y at 20, 1 of none at 100; the customer made 50 last year.
    static std::shared_ptr<Ordine> getOrdine()
    {
        const auto articolo = [](const QString &codice, double prezzo, const QString &categoria, double numero) {
            return P::articolo(codice, prezzo, 22, [&](Articolo &a) {
                a.setCampo1(categoria);
                a.setNumerico1(numero);
            });
        };
        const auto ordine =
            P::ordine({P::riga(articolo(u"A"_s, 10, u"X"_s, 0), 10, u"S10"_s, 3),
                       P::riga(articolo(u"B"_s, 20, u"Y"_s, 7), 5), P::riga(articolo(u"C"_s, 100, {}, 9), 1, u"E1"_s)},
                      P::cliente(u"Rossi"_s, [](Soggetto &cliente) { cliente.setCampo2(u"50"_s); }));
        ordine->setDataPrevista(QDate(2030, 5, 10).endOfDay().toMSecsSinceEpoch());
        return ordine;
    }
    static QString getSconti(const Ordine &ordine)
    {
        QStringList sconti;
        for (const auto &riga : ordine.getRighe(false))
            sconti << riga->getSconti();
        return sconti.join(u'|');
    }
    static QString getPromozioni(QString regole)
    {
        return u"$=$_CANVASS CANVASS_CAMPO_ARTICOLO=campo1 CANVASS_CAMPO_RISULTATO=campo2 CANVASS_DATI="_s
               + regole.replace(u'\'', u'"');
    }
    static void imposta(QString preferenze) { P::imposta(preferenze.replace(u'$', u"GESTORE_SCONTO_RIGA"_s)); }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void modes_data()
    {
        QTest::addColumn<QString>("preferenze"); // $ stands for GESTORE_SCONTO_RIGA
        QTest::addColumn<QString>("sconti");
        QTest::newRow("none") << ""
                              << "S10||E1";
        QTest::newRow("the last entry passed, where it is greater")
            << "$=$_LISTINO $_LISTINO_VALORI=200=5;100=2+1;300=9"
            << "S10|E2+E1|E2+E1";
        QTest::newRow("also where it is smaller") << "$=$_LISTINO $_LISTINO_VALORI=100=2 $_SOLO_MAGGIORE=0"
                                                  << "E2|E2|E2";
        QTest::newRow("below every entry") << "$=$_LISTINO $_LISTINO_VALORI=300=9"
                                           << "S10|E0|E0";
        QTest::newRow("marked pieces, without free ones")
            << "$=$_PEZZI_MARCATI $_PEZZI_MARCATI_CAMPO=1 $_PEZZI_MARCATI_TARGET=15=12;16=30;10=11"
            << "E12|E12|";
        QTest::newRow("the first article's field") << "$=$_CAMPO $_CAMPO=1"
                                                   << "S10|E7|E7";
        QTest::newRow("promotions that can't be read") << getPromozioni(u"[{"_s) << "S10||E1";
        QTest::newRow("promotions that are no list") << getPromozioni(u"5"_s) << "S10||";
        QTest::newRow("the later promotion replaces, or adds")
            << getPromozioni(u"[{'sconto':'50'},{'categorie':'X,Y','sconto':'5'},{'categorie':'X','sconto':'6'},"
                             "{'categorie':'Y','sconto':2,'sconto_aggiungi':'1'}]"_s)
            << "S10+E6|E5+E2|E0";
        QTest::newRow("an earlier promotion excludes") << getPromozioni(
            u"[{'categorie':'X','sconto':'5','esclusiva':'Y'},{'categorie':'Y','sconto':'6','esclusiva':'X'}]"_s)
                                                       << "S10+E5|E0|E0";
    }
    void modes()
    {
        QFETCH(QString, preferenze);
        const auto ordine = getOrdine();
        imposta(preferenze);
        ordine->ricalcola(true);
        QCOMPARE(getSconti(*ordine), u"S10||E1"_s);
        for (int volta = 0; volta < 2; ++volta) { // a second pass must change nothing
            ordine->ricalcola(false);
            QTEST(getSconti(*ordine), "sconti");
        }
    }

    void aFreePieceOnALineOfItsOwnLeadsToNone_data()
    {
        QTest::addColumn<QString>("preferenze");
        QTest::newRow("by the list's total") << u"$=$_LISTINO $_LISTINO_VALORI=300=20"_s;
        QTest::newRow("by marked pieces")
            << u"$=$_PEZZI_MARCATI $_PEZZI_MARCATI_CAMPO=1 $_PEZZI_MARCATI_TARGET=16=20"_s;
        QTest::newRow("by a promotion") << getPromozioni(u"[{'categorie':'X','pezzi_minimo':11,'sconto':'20'}]"_s);
    }
    void aFreePieceOnALineOfItsOwnLeadsToNone()
    {
        QFETCH(QString, preferenze);
        const auto ordine = getOrdine();
        const auto omaggio = P::riga(ordine->getRighe(false).first()->getArticolo(), 1, u"Q100"_s);
        omaggio->setVariante1(M::m(MCatalogo::OMAGGIO_VARIANTE));
        ordine->rimpiazzaRighe({omaggio});
        imposta(preferenze);
        ordine->ricalcola(false);
        QVERIFY2(!getSconti(*ordine).contains(u"E20"), qPrintable(getSconti(*ordine)));
        QCOMPARE(omaggio->getSconti(), u"Q100"_s);
    }

    void conditions_data()
    {
        QTest::addColumn<QString>("vale");
        QTest::addColumn<QString>("nonVale");
        const auto caso = [](const char *vale, const char *nonVale) { QTest::newRow(nonVale) << vale << nonVale; };
        caso("'listino':''", "'listino':'L1'");
        caso("'pezzi_minimo':10", "'pezzi_minimo':11");
        caso("'importo_minimo':'100'", "'importo_minimo':'100,01'");
        caso("'target_precedente_minimo':49", "'target_precedente_minimo':50");
        caso("'target_precedente_massimo':49", "'target_precedente_minimo':0,'target_precedente_massimo':49");
        caso("'target_incremento_percentuale':100", "'target_incremento_percentuale':101");
        caso("'categorie_richieste_o':'Z,Y'", "'categorie_richieste_o':'Z'");
        caso("'articolo_codice':'A','articolo_minore_di':11", "'articolo_codice':'A','articolo_minore_di':10");
        caso("'clientenuovo':'1','consegna_entro':'10/05/2030'", "'consegna_entro':'09/05/2030'");
        // One such order was completed five days ago: 19 pieces, 300 at list prices.
        caso("'sezionale':'P','primo':4", "'sezionale':'P','primo':6");
        caso("'sezionale':'P','primo':6,'primoesatto':1,'sede':'1'", "'sezionale':'Q','primo':6,'primoesatto':1");
        caso("'sezionale':'P','primo':6,'primoesatto':1,'precedentepezzi':19",
             "'sezionale':'P','primo':6,'primoesatto':1,'precedentepezzi':20");
        caso("'sezionale':'P','primo':6,'primoesatto':1,'precedenteimporto':300",
             "'sezionale':'P','primo':6,'primoesatto':1,'precedenteimporto':301");
    }
    void conditions()
    {
        QFETCH(QString, vale);
        QFETCH(QString, nonVale);
        const auto ordine = getOrdine(), precedente = getOrdine();
        precedente->setIdCliente(ordine->getIdCliente());
        precedente->setStato(u"C"_s);
        precedente->setSezionaleForzato(u"P"_s);
        precedente->setData(QDateTime::currentDateTime().addDays(-5).toMSecsSinceEpoch());
        precedente->salva();
        for (const QString &condizione : {vale, nonVale}) {
            imposta(getPromozioni(u"[{'categorie':'X','sconto':'5',%1}]"_s.arg(condizione)));
            ordine->ricalcola(false);
            QCOMPARE(ordine->getRighe(false).first()->getSconti(), condizione == vale ? u"S10+E5"_s : u"S10+E0"_s);
        }
    }

    void aNetPriceStartsFromTheListPriceAndGoesWithItsRule()
    {
        const auto ordine = getOrdine();
        imposta(getPromozioni(u"[{'categorie':'Y','pezzi_minimo':5,'sconto':'10','sconto_netto':'1','trasporto':'3',"
                              "'sezionale':'P'}] CANVASS_RIMPIAZZA_PREZZI_NETTI=1"_s));
        const auto riga = ordine->getRighe(false).at(1);
        ordine->ricalcola(false);
        ordine->ricalcola(false);
        QCOMPARE(riga->getPrezzo(), 18.0);
        QVERIFY(ordine->getSpeseSpedizione() == 3 && ordine->isSpeseSpedizioneManuali());
        QCOMPARE(ordine->getSezionaleForzato(), u"P"_s);
        riga->setQuantita(4);
        ordine->ricalcola(false);
        QCOMPARE(riga->getPrezzo(), 20.0);
        QVERIFY(!ordine->isSpeseSpedizioneManuali() && ordine->getSezionaleForzato().isEmpty());
    }

    void aPromotionRefusesTheOrderAlsoAfterItsCrashCopy()
    {
        const auto ordine = getOrdine();
        imposta(getPromozioni(u"[{'categorie':'X','sconto':'5'},{'categorie':'Y','errore':'NON_SI_PUO'}]"_s));
        ordine->ricalcola(false);
        QCOMPARE(getSconti(*ordine), u"S10||"_s);
        ordine->getTestoCopia();
        QCOMPARE(ordine->isOrdineSalvabile(), u"NON_SI_PUO"_s);
    }

    void anOrderMayIgnoreItAndASentOneKeepsWhatItHas()
    {
        const auto ordine = getOrdine();
        imposta(u"$=$_LISTINO $_LISTINO_VALORI=0=20"_s);
        ordine->setStato(u"I"_s);
        ordine->ricalcola(false);
        QCOMPARE(getSconti(*ordine), u"S10||E1"_s);
        ordine->setStato(u"B"_s);
        ordine->setIgnoraSconti(true);
        ordine->ricalcola(false);
        QCOMPARE(getSconti(*ordine), u"S10||"_s);
    }
};

PROVA(GestoreScontoRigaTest);
#include "GestoreScontoRigaTest.moc"
