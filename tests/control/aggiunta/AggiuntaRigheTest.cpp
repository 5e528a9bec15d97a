#include "ImmissioneProva.h"
#include "Prova.h"

#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/ordini/ControlliOrdine.h"
#include "objects/prezzi/Sconto.h"

using namespace Qt::StringLiterals;

class AggiuntaRigheTest : public QObject, private ImmissioneProva
{
    Q_OBJECT

private Q_SLOTS:
    /// Whoever ends the application before the form is saved sends nothing that the form would refuse.
    void whatIsBelowTheMinimumSavesItselfAsADraft()
    {
        apri(u"AutoSalvaOrdini=1&ORDINE_MINIMO_IMPONIBILE=50"_s);
        const auto a = articolo(u"A"_s);
        Ordini::getOrdine()->setStato(u"C"_s);
        for (const auto &[quantita, stato] : {std::pair(u"4"_s, u"B"_s), {u"5"_s, u"C"_s}, {u"1"_s, u"B"_s}}) {
            ordina(a, quantita);
            QCOMPARE(OrdineProva::riletto(*Ordini::getOrdine())->getStato(), stato);
        }
        QCOMPARE(Ordini::getOrdine()->getStato(), u"C"_s);
    }

    void aUnitHasOneLineOrNone()
    {
        apri(u"AutoSalvaOrdini=1"_s);
        const auto tessera = articolo(u"A"_s);
        ordina(tessera, u"5"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera);
        QCOMPARE(AggiuntaOrdine::getArticoloOrdinabile(0)->getQuantitaAggiunta(), 5.0);
        ordina(tessera, u"7"_s);
        QCOMPARE(righe(), u"A 7 10"_s);
        QCOMPARE(contaRighe(u"righe"_s), 1U);
        QCOMPARE(Ordini::getOrdine()->getTotaleScontato(), 70.0);
        ordina(tessera, u"0"_s);
        QCOMPARE(righe(), u""_s);
        QCOMPARE(contaRighe(u"righe"_s), 0U);
    }

    void roundsUpOnDemand_data()
    {
        QTest::addColumn<QString>("step");
        QTest::addColumn<QString>("quantita");
        QTest::addColumn<bool>("isArrotonda");
        QTest::addColumn<QString>("riga");
        QTest::newRow("rounded") << u"6"_s << u"7"_s << true << u"A 12 10"_s;
        QTest::newRow("as typed") << u"6"_s << u"7"_s << false << u"A 7 10"_s;
        QTest::newRow("what comes back") << u"6"_s << u"-7"_s << true << u"A -7 10"_s;
        QTest::newRow("a fraction") << u"2.5"_s << u"1"_s << true << u"A 2.5 10"_s;
        QTest::newRow("a multiple that binary can't hold") << u"0.1"_s << u"0,7"_s << true << u"A 0.7 10"_s;
    }
    void roundsUpOnDemand()
    {
        QFETCH(QString, step);
        QFETCH(QString, quantita);
        QFETCH(bool, isArrotonda);
        apri();
        ordina(articolo(u"A"_s, u"step = "_s + step), quantita, isArrotonda);
        QTEST(righe(), "riga");
    }

    void commitsAllUnitsOrNone()
    {
        apri(u"OMAGGI_TIPO_OBBLIGATORIO=1&CAMPO_IMG_NOTA_RIGA=1&IMAGEDESCRIPTOR_CAMPILIBERI=1"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(articolo(u"A"_s, u"variante1 = 'S,M', campo1 = 'Lotto 5'"_s));
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, AggiuntaOrdine::inserisciRighe(u"urgente"_s, false));
        AggiuntaOrdine::inserisciRighe(u"urgente"_s, false); // a note without quantities is refused once
        AggiuntaOrdine::modificataQuantita(0, u"2"_s, u"0"_s);
        AggiuntaOrdine::modificataQuantita(1, u"3"_s, u"1"_s);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, AggiuntaOrdine::inserisciRighe({}, false));
        QCOMPARE(righe(), u""_s);
        TipoOmaggio tipo;
        tipo.codice = u"SC"_s;
        AggiuntaOrdine::inserisciRighe(u"urgente"_s, false, &tipo);
        QCOMPARE(righe(), u"A/M 3+1 10, A/S 2 10"_s);
        QCOMPARE(Ordini::getRigheAttuali().last()->getTipoOmaggio(), u"SC"_s);
        QCOMPARE(AggiuntaOrdine::getNota(), u"Lotto 5 urgente"_s);

        AggiuntaOrdine::modificataQuantita(0, u"-2"_s, u"-1"_s); // these come back
        AggiuntaOrdine::inserisciRighe(u"urgente"_s, false, &tipo);
        for (const std::shared_ptr<RigaOrdine> &riga : Ordini::getRigheAttuali())
            QCOMPARE(riga->getTipoOmaggio(), u"SC"_s);

        AggiuntaOrdine::setImageDescriptorCorrente(articolo(u"B"_s));
        AggiuntaOrdine::modificataQuantita(0, u"-2"_s, u"-1"_s);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, AggiuntaOrdine::inserisciRighe({}, false));
    }

    void onlyTheUnitWithoutAPriceIsNet()
    {
        apri(u"VARIANTI_TABELLA=1"_s);
        const QString id = OrdineProva::articolo(u"A"_s, 0)->getId();
        inserisci<Variante>(u"variante1 = 'S', articolo = "_s + id);
        inserisci<Variante>(u"variante1 = 'M', prezzo = 12, articolo = "_s + id);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        QVERIFY(!AggiuntaOrdine::isPrezzoManualePossibile());
        AggiuntaOrdine::aggiungiAO(0, 1);
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(righe(), u"A/M 1 12, A/S 1 0 N0"_s);

        Ordini::setOrdine(std::make_shared<Ordine>()); // also when it is there before the others
        ordina(tessera(u"A"_s), u"1"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        AggiuntaOrdine::modificataQuantita(1, u"1"_s, {});
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(righe(), u"A/M 1 12, A/S 1 0 N0"_s);
    }

    void theArticlesOfAPictureHaveTheirOwnPrices()
    {
        apri(u"RAGGRUPPA_ARTICOLI_PER_IMMAGINE=1"_s);
        const auto tessera = articolo(u"A"_s, u"immagine = 'foto.jpg'"_s);
        articolo(u"B"_s, u"immagine = 'foto.jpg', prezzo = 7"_s);
        for (const int indice : {1, 0}) {
            AggiuntaOrdine::setImageDescriptorCorrente(tessera);
            AggiuntaOrdine::modificataQuantita(indice, u"2"_s, {});
            AggiuntaOrdine::inserisciRighe({}, false);
        }
        QCOMPARE(righe(), u"A 2 10, B 2 7"_s);

        Ordini::setOrdine(std::make_shared<Ordine>());
        esegui(u"UPDATE articoli SET prezzo = 0 WHERE codice = 'A'"_s); // whose price would be everybody's
        AggiuntaOrdine::setImageDescriptorCorrente(ImmissioneProva::tessera(u"B"_s));
        AggiuntaOrdine::modificataQuantita(1, u"2"_s, {});
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(righe(), u"B 2 7"_s);
    }

    void theArticlesOfAPictureHaveTheirOwnPacks()
    {
        apri(u"RAGGRUPPA_ARTICOLI_PER_IMMAGINE=1&VINCOLA_QUANTITA_DISPONIBILE=1"_s);
        articolo(u"A"_s, u"immagine = 'foto.jpg'"_s);
        articolo(u"B"_s, u"immagine = 'foto.jpg'"_s);
        esegui(u"UPDATE articoli SET step = IIF(id = (SELECT MIN(id) FROM articoli), 6, 10)"_s);
        esegui(u"UPDATE articoli SET disponibilita = step"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(GestoreCategorie::getImageDescriptor({}, {})->at(0));
        AggiuntaOrdine::modificataQuantita(0, u"5"_s, {});
        AggiuntaOrdine::modificataQuantita(1, u"5"_s, {});
        QCOMPARE(AggiuntaOrdine::isQuantitaMinimaArrotondabile(), u""_s);
        AggiuntaOrdine::inserisciRighe({}, true);
        for (const std::shared_ptr<RigaOrdine> &riga : Ordini::getRigheAttuali())
            QCOMPARE(riga->getQuantita(), riga->getArticolo()->getStep());
    }

    void aWithdrawnArticleOfAPictureCanOnlyBeTakenOut()
    {
        apri(u"RAGGRUPPA_ARTICOLI_PER_IMMAGINE=1"_s);
        const auto tessera = articolo(u"A"_s, u"immagine = 'foto.jpg'"_s);
        articolo(u"B"_s, u"immagine = 'foto.jpg', prezzo = 7"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera);
        AggiuntaOrdine::modificataQuantita(1, u"2"_s, {});
        AggiuntaOrdine::inserisciRighe({}, false);
        esegui(u"UPDATE articoli SET nascosto = 1, prezzo = 0 WHERE codice = 'B'"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera);
        AggiuntaOrdine::aggiungiAO(0, 1); // one more of each
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(righe(), u"A 1 10, B 2 7"_s);
        for (const auto &[quantita, attese] : {std::pair(u"3"_s, u"A 1 10, B 2 7"_s), {u"0"_s, u"A 1 10"_s}}) {
            AggiuntaOrdine::setImageDescriptorCorrente(tessera);
            AggiuntaOrdine::modificataQuantita(1, quantita, {});
            AggiuntaOrdine::inserisciRighe({}, false);
            QCOMPARE(righe(), attese);
        }
        AggiuntaOrdine::setImageDescriptorCorrente(tessera);
        QCOMPARE(AggiuntaOrdine::getArticoliOrdinabiliCorrenti().size(), 1);
    }

    void aVariantListedTwiceIsOrderedOnce()
    {
        for (const int riga : {0, 1, 2}) { // with one press for all, or in either row
            apri();
            const auto tessera = articolo(u"A"_s, u"variante1 = 'S,S'"_s);
            AggiuntaOrdine::setImageDescriptorCorrente(tessera);
            AggiuntaOrdine::aggiungiAO(riga, 1);
            AggiuntaOrdine::inserisciRighe({}, false);
            QCOMPARE(righe(), u"A/S 1 10"_s);
        }
    }

    /// Each row may have a stock of its own, and only one of them the barcode or the price.
    void eitherRowOfASizeSellsTheSame()
    {
        apri(u"VARIANTI_TABELLA=1&VARIANTI_FORZA_CODICE=1&VINCOLA_QUANTITA_DISPONIBILE=1&DISPONIBILITA_STIMATA=1"
             "&OMAGGI_ABILITATI=1"_s);
        const QString id = articolo(u"A"_s)->getIdArticolo();
        for (const auto &sua : {u"disponibilita = 0, barcode = 'X'"_s, u"disponibilita = 9, prezzo = 8"_s})
            inserisci<Variante>(u"variante1 = 'S', %1, articolo = %2"_s.arg(sua, id));
        for (const int riga : {1, 0}) {
            AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
            AggiuntaOrdine::modificataQuantita(riga, QString::number(5 + riga), {});
            AggiuntaOrdine::inserisciRighe({}, false);
            QCOMPARE(righe(), u"A/S %1 8"_s.arg(5 + riga));
        }
        AggiuntaOrdine::aggiungiOmaggio();
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(ControlliOrdine(*Ordini::getOrdine(), false).controllaScorta(), u""_s);
    }

    void allRowsOfAUnitShowWhatItsLineCosts()
    {
        apri(u"VARIANTI_TABELLA=1&ARTICOLI_STEP_MULTIPLI=1&DESCRIZIONE_LABELAO=[prel]"_s);
        const QString id = articolo(u"A"_s, u"steps = 'PZ=1;CF=6'"_s)->getIdArticolo();
        for (const char *prezzo : {"12", "11"}) // one size with two barcodes
            inserisci<Variante>(u"variante1 = 'S', prezzo = %1, articolo = %2"_s.arg(QLatin1String(prezzo), id));
        ordina(tessera(u"A"_s), u"1"_s);
        esegui(u"UPDATE varianti SET prezzo = 13"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        QStringList prezzi;
        for (const auto &riga : AggiuntaOrdine::getArticoliOrdinabiliCorrenti())
            prezzi += GestoreDescrizioni::interpretaLabelAO(*riga);
        QCOMPARE(prezzi, QStringList(4, u"12,00"_s));
        QCOMPARE(righe(), u"A/S 1 12"_s);
    }

    void theLineRemembersItsPack()
    {
        apri(u"ARTICOLI_STEP_MULTIPLI=1&ARTICOLI_STEP_MULTIPLI_ESCLUSIVI=1"_s);
        const auto tessera = articolo(u"A"_s, u"steps = 'CF=6;Cartone=24'"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera);
        AggiuntaOrdine::aggiungiAO(2, 1);
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(righe(), u"A 24 10"_s);
        QCOMPARE(Ordini::getRigheAttuali().first()->getStepForzato(), 24.0);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera);
        QVERIFY(AggiuntaOrdine::getArticoloOrdinabile(0)->isSolaLettura);
        QVERIFY(!AggiuntaOrdine::getArticoloOrdinabile(1)->isSolaLettura);

        OrdineProva::imposta(u"ARTICOLI_STEP_MULTIPLI_FORZATO=0"_s); // the grid of sizes has no packs then
        AggiuntaOrdine::setImageDescriptorCorrente(tessera);
        AggiuntaOrdine::inserisciQuantita();
        QCOMPARE(Ordini::getRigheAttuali().first()->getStepForzato(), 24.0);
    }

    /// Of its name the line keeps only five letters.
    void aPackIsKnownBesideOthersAndByANewName()
    {
        apri(u"ARTICOLI_STEP_MULTIPLI=1&ARTICOLI_STEP_MULTIPLI_ESCLUSIVI=1"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(articolo(u"A"_s, u"steps = 'Scatola=6;Scatolone=24'"_s));
        AggiuntaOrdine::modificataQuantita(1, u"1"_s, {});
        AggiuntaOrdine::inserisciRighe({}, false);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        AggiuntaOrdine::inserisciRighe(u"a note"_s, false);
        QCOMPARE(Ordini::getRigheAttuali().first()->getStepForzato(), 24.0);

        for (const int passo : {24, 12}) { // another name, then another size
            esegui(u"UPDATE articoli SET steps = 'PZ=1;Cassa=%1'"_s.arg(passo));
            AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
            AggiuntaOrdine::inserisciRighe(QString::number(passo), false);
            QCOMPARE(Ordini::getRigheAttuali().first()->getUnitadimisuraForzata(), u"Cassa"_s);
        }
    }

    void freeGoodsAloneRememberTheirPack()
    {
        apri(u"OMAGGI_ABILITATI=1&OMAGGI_GESTIONE_NUOVA=1&VARIANTI_ON_DEMAND=1&VARIANTI_ON_DEMAND_TUTTI=1&"
             "VARIANTI_ON_DEMAND_CALCOLO_STEP=1&ARTICOLI_STEP_MULTIPLI_ESCLUSIVI=1"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(articolo(u"A"_s), Definizioni::ORIGINE_ORDINA_ARTICOLO);
        AggiuntaOrdine::aggiungiVariante({u"2x3"_s});
        AggiuntaOrdine::modificataQuantita(0, u"0"_s, u"1"_s);
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(righe(), u"A/2x3 0+6 10"_s);
        QCOMPARE(Ordini::getRigheAttuali().first()->getStepForzato(), 6.0);
    }

    void addsQuickly_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("colonne");
        QTest::addColumn<double>("variazione");
        QTest::addColumn<bool>("isPezzi");
        QTest::addColumn<QString>("esito");
        QTest::newRow("steps") << u""_s << u"step = 6"_s << 2.0 << false << u"A 12 10"_s;
        QTest::newRow("minus at 0") << u""_s << u""_s << -1.0 << false << u""_s;
        QTest::newRow("pieces") << u""_s << u"step = 6"_s << 2.7 << true << u"A 2 10"_s;
        QTest::newRow("with decimals") << u"DecimaliQuantita=2"_s << u""_s << 0.29 << true << u"A 0.29 10"_s;
        QTest::newRow("the first press") << u"ORDINA_MINIMO_INCREMENTO=1"_s << u"step = 6"_s << 1.0 << false
                                         << u"A 6 10"_s;
        QTest::newRow("pieces above the minimum")
            << u"ORDINA_MINIMO_INCREMENTO=1"_s << u"step = 6"_s << 10.0 << true << u"A 10 10"_s;
        QTest::newRow("a package") << u"ARTICOLI_PACCHETTO=1"_s << u"gruppo = 'P,6'"_s << 1.0 << false << u"A 6 10"_s;
        QTest::newRow("pieces of packages")
            << u"ARTICOLI_PACCHETTO=1"_s << u"gruppo = 'P,6'"_s << 7.0 << true << u"A 12 10"_s;
        QTest::newRow("of packages of packs")
            << u"ARTICOLI_PACCHETTO=1"_s << u"step = 6, gruppo = 'P,2'"_s << 13.0 << true << u"A 24 10"_s;
        QTest::newRow("of no package") << u"ARTICOLI_PACCHETTO=1"_s << u"step = 6"_s << 7.0 << true << u"A 7 10"_s;
        QTest::newRow("after a first pack") << u"ARTICOLI_PACCHETTO=1&ORDINA_MINIMO_INCREMENTO=1"_s
                                            << u"step = 6, gruppo = 'P,2'"_s << 13.0 << true << u"A 14 10"_s;
        QTest::newRow("a unit has to be chosen") << u""_s << u"variante1 = 'S,M'"_s << 1.0 << false << u"203"_s;
    }
    void addsQuickly()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, colonne);
        QFETCH(double, variazione);
        QFETCH(bool, isPezzi);
        apri(impostazioni);
        const QString rifiuto = AggiuntaOrdine::aggiungiID(articolo(u"A"_s, colonne), variazione, isPezzi);
        QTEST(rifiuto + righe(), "esito");
    }

    void aNoticeStopsTheFirstPress()
    {
        apri(u"ARTICOLI_AVVISO_CAMPO=1&IMAGEDESCRIPTOR_CAMPILIBERI=1"_s);
        const auto tessera = articolo(u"A"_s, u"campo1 = 'Fragile'"_s);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, tessera->ordinaDirettamenteIncrementa(1));
        QCOMPARE(tessera->ordinaDirettamenteIncrementa(1), u""_s);
        QCOMPARE(tessera->getNumeroOrdinati(), 1.0);
    }

    void companionsFollowTheRealChange()
    {
        const auto ponte = apri(u"ARTICOLI_PACCHETTO=1&VINCOLA_QUANTITA_DISPONIBILE=1&ARTICOLI_STEP_MULTIPLI=1"_s);
        articolo(u"B"_s, u"gruppo = 'P_1,2', disponibilita = 0"_s);
        articolo(u"C"_s, u"gruppo = 'P_1,3', prezzo = 4, steps = 'PZ=1=1;CF=6'"_s);
        articolo(u"D"_s, u"gruppo = 'P_1,1', variante1 = 'S,M'"_s);
        articolo(u"NASCOSTO"_s, u"gruppo = 'P_1,1', nascosto = 1"_s);
        articolo(u"ALTRO"_s, u"gruppo = 'PK1,1'"_s);
        const auto tessera = articolo(u"A"_s, u"gruppo = 'P_1,6', variante1 = 'S,M'"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera);
        AggiuntaOrdine::aggiungiAO(0, 1);
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(righe(), u"A/M 6 10, A/S 6 10, C 6 4"_s);
        QCOMPARE(ponte->mostrati, QStringList(u"B: "_s + M::m(MCatalogo::AGGIUNTA_QUANTITA_INSUFFICIENTE)));
        QCOMPARE(AggiuntaOrdine::getImageDescriptorCorrente(), tessera);

        AggiuntaOrdine::inserisciRighe({}, false); // a double tap
        QCOMPARE(righe(), u"A/M 6 10, A/S 6 10, C 6 4"_s);
        ordina(tessera, u"0"_s);
        QCOMPARE(righe(), u"A/M 6 10, C 3 4"_s);
        QCOMPARE(AggiuntaOrdine::aggiungiID(ImmissioneProva::tessera(u"B"_s), -1), u""_s); // there is none to take
        QCOMPARE(righe(), u"A/M 6 10, C 3 4"_s);
    }

    /// The first press orders a pack of twelve, and each further one a piece.
    void companionsGoAsTheyCame()
    {
        apri(u"ARTICOLI_PACCHETTO=1&ORDINA_MINIMO_INCREMENTO=1"_s);
        articolo(u"B"_s, u"gruppo = 'P,1'"_s);
        const auto tessera = articolo(u"A"_s, u"step = 12, gruppo = 'P,1'"_s);
        for (const double pressione : {1, 1, -1})
            AggiuntaOrdine::aggiungiID(tessera, pressione);
        QCOMPARE(righe(), u"A 12 10, B 1 10"_s);
    }

    void aGroupIsPricedByItsWholeQuantity()
    {
        apri(u"SCONTI_ABILITATI=1&IMAGEDESCRIPTOR_GRUPPO=1&LISTINI_QUANTITA_GRUPPI=1&%1=1"_s.arg(
            Definizioni::LISTINI_ABILITATI.toString()));
        for (const QString &codice : {u"A"_s, u"B"_s, u"C"_s})
            inserisci<Sconto>(u"articolo = '%1', minimo = 10, sconti = '10'"_s.arg(codice));
        const auto a = articolo(u"A"_s, u"gruppo = 'G'"_s), c = articolo(u"C"_s, u"gruppo = 'H'"_s);
        ordina(articolo(u"B"_s, u"gruppo = 'G'"_s), u"6"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(a);
        AggiuntaOrdine::modificataQuantita(0, u"50"_s, {}); // left without a commit
        ordina(c, u"6"_s);
        QCOMPARE(righe(), u"B 6 10, C 6 10"_s);
        ordina(a, u"4"_s);
        QCOMPARE(righe(), u"A 4 10 Q10, B 6 10 Q10, C 6 10"_s);
        AggiuntaOrdine::aggiungiID(a, -1);
        QCOMPARE(righe(), u"A 3 10, B 6 10, C 6 10"_s);
        QCOMPARE(AggiuntaOrdine::getImageDescriptorCorrente(), a);
    }

    void theNextAccountFindsNoEntry()
    {
        apri();
        ordina(articolo(u"A"_s), u"1"_s);
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
        QVERIFY(!AggiuntaOrdine::getImageDescriptorCorrente());
    }
};

PROVA(AggiuntaRigheTest);
#include "AggiuntaRigheTest.moc"
