#include "control/manutenzione/Collaudo.h"
#include "AziendaEsempio.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "common/processi/Esito.h"
#include "control/CicloProva.h"
#include "control/manutenzione/ControlloCoerenza.h"
#include "control/scarico/RegoleSync.h"
#include "objects/CatalogoProva.h"

using namespace Qt::StringLiterals;

/// The checks that run on a company's real data.
class CollaudoTest : public QObject
{
    Q_OBJECT

    struct Ponte : PonteProva
    {
        void aggiornaPulsanteOrdine() override { }
    };

    static QString collauda(const QString &azienda = u"tessaluna"_s)
    {
        Preferenze::setPreferenzaString(Definizioni::CIFRATURA_ID_AZIENDA, azienda);
        QString esito;
        Collaudo::collaudo(
            Esito().popupOk([&](const QString &testo) { esito = testo; }).errore([&](const Errore &errore) {
                esito = errore.messaggio();
            }));
        return esito;
    }
    static void cambia(const char *sql)
    {
        ResolverGenerico::getInstance().eseguiQueryUpdate(QString::fromLatin1(sql));
        RegoleSync::svuotaCache();
    }
    static QString ripara()
    {
        const auto [trovati, risolti] = ControlloCoerenza::ripara();
        return u"%1 %2"_s.arg(trovati).arg(risolti);
    }

private Q_SLOTS:
    void init()
    {
        CicloProva::getInstance();
        PonteGUI::setInstance(std::make_shared<Ponte>());
        apriCatalogoNuovo();
        AziendaEsempio::carica();
    }

    void theTotalsAreThoseWorkedOutByHand_data()
    {
        QTest::addColumn<QString>("azienda");
        QTest::addColumn<uint>("ordini");
        QTest::newRow("discounts") << u"tessaluna"_s << 9U;
        QTest::newRow("long orders") << u"tessaluna-ingrosso"_s << 5U;
        QTest::newRow("free goods") << u"tessaluna-omaggi"_s << 2U;
        QTest::newRow("shops") << u"tessaluna-negozi"_s << 3U;
        QTest::newRow("another company") << u"altra"_s << 0U;
    }
    void theTotalsAreThoseWorkedOutByHand()
    {
        QFETCH(const QString, azienda);
        QFETCH(const uint, ordini);
        for (int volta = 0; volta < 2; ++volta) {
            QCOMPARE(collauda(azienda), u"Collaudo terminato"_s);
            QCOMPARE(contaRighe(u"ordini"_s, u"stato = 'C'"_s), ordini);
        }
    }

    void aChangedPriceFails()
    {
        cambia("UPDATE listini SET prezzo = 5.9 WHERE codice = 'CATENE' AND prezzo = 5.89");
        const QString esito = collauda();
        QVERIFY2(esito.endsWith("00009 importo 86,38, atteso 86,23"_L1), qPrintable(esito));
    }

    void nothingIsDeletedBesideAnOrderOfTheUser()
    {
        QCOMPARE(collauda(), u"Collaudo terminato"_s);
        OrdineProva::ordine({OrdineProva::rigaFuoriMagazzino(u"Posa"_s, 5)})->salva();
        QCOMPARE(collauda(), u"Ordini già presenti, collaudo impossibile"_s);
        cambia("UPDATE ordini SET cliente = 1002 WHERE numeroordine LIKE '%00009'");
        QCOMPARE(collauda(), u"Cliente non corrispondente su ordine 9, atteso C004, trovato C002"_s);
        QCOMPARE(contaRighe(u"ordini"_s), 10U);
    }

    void theRepairDeletesOnlyOrphans()
    {
        const auto cliente = OrdineProva::cliente();
        OrdineProva::ordine(
            {OrdineProva::riga(AziendaEsempio::articolo(u"AC009"_s), 1), OrdineProva::rigaFuoriMagazzino(u"Posa"_s, 5)},
            cliente)
            ->salva();
        cambia("UPDATE soggetti SET sedeaggiuntiva = '' WHERE codice = 'C002'");
        cambia("UPDATE soggetti SET sedeaggiuntiva = NULL WHERE codice = 'C003'");
        QCOMPARE(ripara(), u"0 0"_s);

        cambia("UPDATE ordini SET sede = 77");
        QCOMPARE(ControlloCoerenza::getOggettiMancanti().first()->getCampo(), u"sede"_s);
        QCOMPARE(ripara(), u"1 0"_s);
        cambia("UPDATE ordini SET sede = 0");
        cambia("DELETE FROM soggetti WHERE denominazione = 'Rossi'");
        cambia("DELETE FROM articoli WHERE codice = 'AC001'");
        QCOMPARE(ripara(), u"10 10"_s); // the order; 2 categories, 2 pictures, 2 prices, 3 variants
        QCOMPARE(ripara(), u"2 2"_s); // its lines
        QCOMPARE(ripara(), u"0 0"_s);
    }

    void whatAnIndexHasLostIsNoOrphan()
    {
        OrdineProva::ordine({OrdineProva::rigaFuoriMagazzino(u"Posa"_s, 5)}, OrdineProva::cliente())->salva();
        // A table in the place of the index can be emptied alone.
        cambia("PRAGMA writable_schema = ON");
        cambia(
            "INSERT INTO sqlite_master SELECT 'table', 'indice', 'indice', rootpage, 'CREATE TABLE indice (id, riga, "
            "PRIMARY KEY (id, riga)) WITHOUT ROWID' FROM sqlite_master WHERE name = 'sqlite_autoindex_soggetti_1'");
        cambia("PRAGMA writable_schema = RESET");
        cambia("DELETE FROM indice");
        QCOMPARE(ripara(), u"0 0"_s);
        QCOMPARE(contaRighe(u"ordini"_s), 1U);
    }
};

PROVA(CollaudoTest);
#include "CollaudoTest.moc"
