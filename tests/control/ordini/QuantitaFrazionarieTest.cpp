/*
 * Adds up small decimal quantities and checks that stock, promotion, minimum and discount rules
 * treat the sum as the exact decimal. The helper ordineDi stores an order with one line per
 * quantity, all for the same article at price 10, and reads it back, so the rules work on
 * quantities that went through the database. Settings are made before the order is built.
 */
#include "control/GestioneProva.h"

#include "control/ordini/HelperDisponibilita.h"
#include "objects/articoli/TesseraProva.h"

using namespace Qt::StringLiterals;

/// Goods sold by weight: in binary numbers 0.1 + 0.2 is above 0.3, and ten tenths are below 1.
class QuantitaFrazionarieTest : public GestioneProva
{
    Q_OBJECT

    static std::shared_ptr<Ordine> ordineDi(const QList<double> &quantita)
    {
        const auto articolo = OrdineProva::articolo(u"A"_s, 10);
        // Has to run after the article is created: without a WHERE it gives the existing rows the
        // stock of 0.3 and the campo1 value that the promotion selects by.
        esegui(u"UPDATE articoli SET disponibilita = 0.3, campo1 = 'x'"_s);
        ListaDi<RigaOrdine> righe;
        for (const double chili : quantita)
            righe += OrdineProva::riga(articolo, chili);
        const auto ordine = OrdineProva::ordine(righe);
        ordine->salva();
        return OrdineProva::riletto(*ordine);
    }

private Q_SLOTS:
    void init() { apriAccount(); }

    void theWholeStockCanBeOrdered()
    {
        QCOMPARE(HelperDisponibilita::getRigheIndisponibili(ordineDi({0.1, 0.2}).get()).size(), 0);
        // The sum of 0.31 exceeds 0.3, so both lines are reported, though neither does so alone.
        QCOMPARE(HelperDisponibilita::getRigheIndisponibili(ordineDi({0.1, 0.21}).get()).size(), 2);
    }

    void whatIsLeftOfTheStockIsExact()
    {
        imposta(u"DISPONIBILITA_STIMATA=1"_s);
        const auto ordine = ordineDi({0.1});
        ordine->setStato(u"C"_s);
        ordine->salva();
        // Plain subtraction gives 0.3 - 0.1 = 0.19999999999999998. QCOMPARE is tolerant with
        // doubles and would accept that, hence the strict comparison.
        QVERIFY(HelperDisponibilita::getDisponibilita(*getTessera(u"A"_s)) >= 0.2);
    }

    void aPromotionCountsTheWholeQuantity()
    {
        imposta(uR"(GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_CANVASS CANVASS_CAMPO_ARTICOLO=campo1 CANVASS_DATI=)"
                R"([{"categorie":"x","sconto":10,"articolo_codice":"A","articolo_minore_di":1}])"_s);
        // Ten tenths make one piece, which is not below articolo_minore_di, so the price stays 10;
        // a raw binary sum would earn the 10 percent.
        QCOMPARE(ordineDi(QList<double>(10, 0.1))->getTotaleScontato(), 10.0);
    }

    void theMinimumIsReachedExactly()
    {
        imposta(u"ORDINE_MINIMO_PEZZI=1"_s);
        QCOMPARE(ordineDi(QList<double>(10, 0.1))->isOrdineSalvabile(), u""_s);
        QVERIFY(!ordineDi({0.7, 0.29})->isOrdineSalvabile().isEmpty());
    }

    void theDiscountOfMarkedPiecesIsReachedExactly()
    {
        imposta(u"GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_PEZZI_MARCATI GESTORE_SCONTO_RIGA_PEZZI_MARCATI_CAMPO=1"
                " GESTORE_SCONTO_RIGA_PEZZI_MARCATI_TARGET=1=10"_s);
        QCOMPARE(ordineDi(QList<double>(10, 0.1))->getTotaleScontato(), 9.0);
        // 0.99 pieces miss the target of 1 and cost the full 9.9, while one whole piece drops from
        // 10 to 9.
        QCOMPARE(ordineDi({0.7, 0.29})->getTotaleScontato(), 9.9);
    }
};

PROVA(QuantitaFrazionarieTest);
#include "QuantitaFrazionarieTest.moc"
