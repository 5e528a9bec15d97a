/*
 * Checks that an order survives a database with no room left. The helper fallisceSenzaSpazio runs
 * one action while a DiscoPieno object exists and tells whether it ended in the out-of-space
 * error. The tests then write again without that object and compare the order in memory with the
 * stored rows. A crash copy is treated differently: failing to write it must not reach the caller.
 */
#include "DiscoPieno.h"
#include "control/GestioneProva.h"

#include "control/ordini/AntiCRASH.h"

using namespace Qt::StringLiterals;

class OrdiniDiscoPienoTest : public GestioneProva
{
    Q_OBJECT

    static bool fallisceSenzaSpazio(const std::function<void()> &azione)
    {
        // Declared outside the try, so it lasts until the function returns on either path; the
        // writes that follow in the tests need the space back.
        const DiscoPieno disco;
        try {
            azione();
        } catch (const Errore &errore) {
            // False covers an action that ends normally as well as an Errore with another text;
            // other exception types pass through.
            return errore.messaggio().startsWith(M::m(M::DATABASE_SENZA_SPAZIO));
        }
        return false;
    }
    static std::shared_ptr<RigaOrdine> riga(const QString &codice)
    {
        return OrdineProva::riga(OrdineProva::articolo(codice, 10), 1);
    }

private Q_SLOTS:
    void init() { apriAccount(); }

    void aFailedSaveKeepsTheLinesAndSpendsNoNumber()
    {
        // If primo is 1, the failed save must leave 2 for the retry, and the next new order gets
        // 3.
        const qint64 primo = salvato()->getNumeroOrdine();
        const auto ordine = OrdineProva::ordine({riga(u"B"_s), riga(u"C"_s)});
        QVERIFY(fallisceSenzaSpazio([&] { ordine->salva(); }));
        QVERIFY(!ordine->isSalvato());
        QCOMPARE(ordine->getRighe().size(), 2);
        QCOMPARE(contaRighe(u"ordini"_s), 1U);
        QCOMPARE(contaRighe(u"righe"_s), 1U);

        ordine->salva();
        QCOMPARE(OrdineProva::riletto(*ordine)->getRighe().size(), 2);
        QCOMPARE(ordine->getNumeroOrdine(), primo + 1);
        QCOMPARE(salvato()->getNumeroOrdine(), primo + 2);
    }

    void aFailedChangeOrDeletionLeavesTheStoredOrderWhole()
    {
        const auto ordine = salvato();
        ordine->aggiungiRiga(riga(u"B"_s));
        QVERIFY(fallisceSenzaSpazio([&] { ordine->salva(); }));
        QVERIFY(fallisceSenzaSpazio([&] { ordine->elimina(); }));
        // The object already holds two lines, so the single line can only come from the database.
        QCOMPARE(OrdineProva::riletto(*ordine)->getRighe().size(), 1);

        ordine->salva();
        QCOMPARE(contaRighe(u"ordini"_s), 1U);
        QCOMPARE(contaRighe(u"righe"_s), 2U);
        ordine->elimina();
        QCOMPARE(contaRighe(u"ordini"_s) + contaRighe(u"righe"_s), 0U);
    }

    void aDuplicateWaitsForSpace()
    {
        const auto originale = salvato();
        QVERIFY(fallisceSenzaSpazio([&] { Ordini::getDuplicaOrdine(*originale)->salva(); }));
        // The lambda kept no pointer to the copy, so it must have become the current order
        // although its save failed.
        const auto copia = Ordini::getOrdine();
        QVERIFY(copia && !copia->isSalvato());
        copia->salva();
        QCOMPARE(copia->getNumeroOrdine(), originale->getNumeroOrdine() + 1);
        QCOMPARE(OrdineProva::riletto(*originale)->getRighe().size(), 1);
        QCOMPARE(OrdineProva::riletto(*copia)->getRighe().size(), 1);
    }

    void aCrashCopyThatCantBeWrittenDoesNotStopTheOrder()
    {
        Ordini::setOrdine(OrdineProva::ordine({riga(u"A"_s)}));
        AntiCRASH::dopoAggiuntaRiga();
        Ordini::getOrdine()->aggiungiRiga(riga(u"B"_s));
        QVERIFY(!fallisceSenzaSpazio(&AntiCRASH::dopoAggiuntaRiga));
        QCOMPARE(Ordini::getRigheAttuali().size(), 2);
        QVERIFY(AntiCRASH::isOrdinePresente());

        AntiCRASH::dopoAggiuntaRiga();
        // With the current order dropped, the two lines counted below have to come from the crash
        // copy.
        Ordini::setOrdine(nullptr);
        QVERIFY(AntiCRASH::getOrdineTemporaneo());
        QCOMPARE(Ordini::getRigheAttuali().size(), 2);
    }
};

PROVA(OrdiniDiscoPienoTest);
#include "OrdiniDiscoPienoTest.moc"
