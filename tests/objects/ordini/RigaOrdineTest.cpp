#include "OrdineProva.h"
#include "Prova.h"
#include "control/ordini/OrdineCorrente.h"
#include "objects/CatalogoProva.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/ordini/EspansioneRighe.h"
#include "objects/ordini/StoricoArticolo.h"
#include "objects/ordini/TipoOmaggio.h"
#include "objects/prezzi/Sconto.h"

using namespace Qt::StringLiterals;

class RigaOrdineTest : public QObject
{
    Q_OBJECT
    using P = OrdineProva;

    /// Each line as code or text, quantity+free goods, price, discounts and VAT rate.
    static QString descrivi(const ListaDi<RigaOrdine> &righe)
    {
        QStringList testi;
        for (const auto &riga : righe) {
            testi << u"%1 %2+%3 %4 %5 %6"_s
                         .arg(riga->isFuoriMagazzino() ? riga->getDescrizioneArticolo() : riga->getCodiceForzato())
                         .arg(riga->getQuantita())
                         .arg(riga->getQuantitaOmaggio())
                         .arg(riga->getPrezzo())
                         .arg(riga->getSconti())
                         .arg(riga->getAliquotaIva())
                         .simplified();
        }
        return testi.join(u", "_s);
    }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }
    void cleanup() { OrdineCorrente::setOrdine(nullptr); }

    void aLongDiscountTextLosesWholeTerms()
    {
        RigaOrdine riga;
        const QString nove = u"M1.5+"_s.repeated(9);
        riga.setSconti(nove + "M12.5+M3"_L1);
        QCOMPARE(riga.getSconti(), nove + "M12.5"_L1);
        riga.setSconti(nove + "M12.55"_L1);
        QCOMPARE(riga.getSconti(), nove.chopped(1));
    }

    void theLineOfAUnitHoldsAllThatTheOrderHasOfIt()
    {
        P::imposta(u"SCONTI_DETTAGLI_IN_VARIANTE=6"_s);
        const auto articolo = P::articolo(u"A"_s, 10);
        const auto prima = P::riga(articolo, 2, u"M5"_s, 1), seconda = P::riga(articolo, 3, u"M7"_s),
                   rossa = P::riga(articolo, 4, u"M9"_s);
        seconda->setPrezzo(8);
        seconda->setVariante6(u"dettagli"_s);
        rossa->setVariante1(u"rosso"_s);
        const auto ordine = P::ordine({prima, rossa, seconda});
        ArticoloOrdinabile unita;
        unita.setId(articolo->getId());
        QCOMPARE(descrivi({RigaOrdine::getRigaOrdine(unita)}), u"A 0+0 10 22"_s);

        OrdineCorrente::setOrdine(ordine);
        ordine->rimpiazzaRiga(RigaOrdine::getRigaOrdine(unita));
        unita.setVariante1(u"rosso"_s);
        ordine->rimpiazzaRiga(RigaOrdine::getRigaOrdine(unita));
        QCOMPARE(descrivi(ordine->getRighe(false)), u"A 5+1 8 22, A 4+0 10 M9 22"_s);
    }

    void giftViews_data()
    {
        QTest::addColumn<QString>("preferenze");
        QTest::addColumn<QString>("vista");
        QTest::newRow("given away")
            << ""
            << "A 10+0 5 S3 22, A 2+0 5 M100 22, A 1+0 5 M100 22, A -3+0 5 22, A -1+0 5 M100 22";
        QTest::newRow("under one code")
            << "OMAGGI_LEGACY_FORZA_CODICE=OM"
            << "A 10+0 5 S3 22, OM 2+0 5 M100 22, OM 1+0 5 M100 22, A -3+0 5 22, OM -1+0 5 M100 22";
        QTest::newRow("a type keeps the discounts")
            << "OMAGGI_SCONTO_PADRE=1"
            << "A 10+0 5 S3 22, A 2+0 5 S3 22, A 1+0 5 M100 22, A -3+0 5 22, A -1+0 5 M100 22";
        QTest::newRow("billed and credited")
            << "OMAGGI_LEGACY_NEGATIVO=1 OMAGGI_ALIQUOTA_ZERO_SE_PRESENTE=1"
            << "A 12+0 5 S3 22, A -2+0 5 S3 22, A 1+0 5 22, A -1+0 5 0, A -4+0 5 22, A 1+0 5 22";
        QTest::newRow("by the price")
            << "OMAGGI_LEGACY_NEGATIVO=1 OMAGGI_LEGACY_NEGATIVO_IMPORTO=1 OMAGGI_ALIQUOTA_FORZATA=4"
            << "A 12+0 5 S3 22, A 2+0 -5 S3 4, A 1+0 5 22, A 1+0 -5 4, A -4+0 5 22, A -1+0 -5 4";
    }
    void giftViews()
    {
        QFETCH(QString, preferenze);
        P::imposta(preferenze);
        const auto articolo = P::articolo(u"A"_s, 5);
        const auto ordine =
            P::ordine({P::riga(articolo, 10, u"S3"_s, 2), P::riga(articolo, 0, {}, 1), P::riga(articolo, -3, {}, -1)});
        ordine->getRighe(false).first()->setTipoOmaggio(u"T"_s);
        QTEST(descrivi(ordine->getRighe(true, false, false, true)), "vista");
        QCOMPARE(descrivi(ordine->getRighe(false)), u"A 10+2 5 S3 22, A 0+1 5 22, A -3+-1 5 22"_s);
    }

    void notesAndKitsBecomeLines()
    {
        P::articolo(u"V"_s, 9, 4);
        const auto riga =
            P::riga(P::articolo(u"K"_s, 5, 22, [](Articolo &a) { a.setGruppo(u"V=1,5|V=0|X=2|V"_s); }), 2, {}, 4);
        riga->setNota(u"nota"_s);
        riga->setVariante2(u"blu"_s);
        const auto ordine = P::ordine({riga});
        ordine->setNota(u"fine"_s);
        EspansioneRighe::campoNoteVariante = 2;
        QCOMPARE(descrivi(ordine->getRighe(false, true)), u"K 2+4 5 22, blu 0+0 0 22"_s);
        const ListaDi<RigaOrdine> vista = ordine->getRighe(false, true, true);
        QCOMPARE(descrivi(EspansioneRighe::getRigheEsplodiDistinta(vista)),
                 u"K 2+4 5 22, V 3+6 0 4, nota 0+0 0 22, fine 0+0 0 22"_s);
        QVERIFY(vista.first()->getNota().isEmpty() && vista.last()->getNumeroRiga() == 3);
        QCOMPARE(riga->getNota(), u"nota"_s);
    }

    void aLineHasItsGiftTypeOrTheLastDefault()
    {
        P::imposta(uR"(OMAGGI_TIPI=[{"cod":"A","def":true},{"des":"x"},7,{"cod":"SC","des":"Merce"},)"
                   R"({"cod":"OM","iva":22,"def":"1"},{"cod":5},{"cod":"MAI","def":1}])"_s);
        RigaOrdine riga;
        riga.setTipoOmaggio(u"SC"_s);
        QCOMPARE(TipoOmaggio::getTipoOmaggio(&riga)->toString(), u"OM"_s);
        QCOMPARE(TipoOmaggio::getTipoOmaggio(&riga)->criterio, u"22"_s);
        riga.setSconti(u"M100"_s);
        QCOMPARE(TipoOmaggio::getTipoOmaggio(&riga)->toString(), u"SC: Merce"_s);
    }

    void historyRecordsAreGroupedByYearAndArticle()
    {
        P::articolo(u"A"_s, 1);
        const auto cliente = P::cliente();
        const auto salva = [](const Soggetto &soggetto, const QString &codice, const QString &nota) {
            Sconto regola;
            regola.setSoggetto(&soggetto);
            regola.setArticolo(codice);
            regola.setNote(nota);
            regola.salva();
        };
        salva(*cliente, u"A"_s, u"1|20240301|2|5||\r\n2|20230101|1|5|10\r\n3|20240909|7|5||x"_s);
        salva(*P::cliente(), u"Z"_s, u"4|20220101|1|5||\n5|20210101|1|5||"_s);
        const auto suoi = StoricoArticolo::getStoricoSoggettoCategorie(cliente.get(), false, true);
        QCOMPARE(suoi.keys(), QStringList{u"2024 A Articolo A"_s});
        QCOMPARE(suoi.values().first().size(), 2);
        P::imposta(u"RAPPORTI_ANNO_PREFISSO=0"_s);
        QCOMPARE(StoricoArticolo::getStoricoSoggettoCategorie(nullptr, false, true).keys(),
                 (QStringList{u"A Articolo A 2024"_s, u"Z 2022"_s, u"Z 2021"_s}));
        QVERIFY(StoricoArticolo::getStoricoSoggettoCategorie(nullptr, true).isEmpty());
    }
};

PROVA(RigaOrdineTest);
#include "RigaOrdineTest.moc"
