#include "views/prodotto/OrdinaArticoloView.h"
#include "AziendaEsempio.h"
#include "FusoProva.h"
#include "ProdottoProva.h"
#include "Prova.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "views/FinestraProva.h"
#include "views/TastieraProva.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/popups/PopupSiNo.h"
#include "views/prodotto/PopupTaglieColori.h"

using namespace Qt::StringLiterals;

class OrdinaArticoloViewTest : public QObject, ProdottoProva
{
    Q_OBJECT

    static OrdinaArticoloView *ordina(const std::shared_ptr<ImageDescriptor> &articolo)
    {
        return mostra<OrdinaArticoloView>(u"goOrdinaArticoloView"_s, articolo);
    }
    static QVariant dato(OrdinaArticoloView *vista, int riga, RigheUnita::Ruolo ruolo)
    {
        return vista->getRighe()->index(riga).data(ruolo);
    }
    /// Turns the device, upright at first, which moves the fields into a page of another shape.
    static void gira(const FinestraProva &finestra)
    {
        const QSize nuova = finestra.finestra->width() == 500 ? QSize(900, 700) : QSize(500, 900);
        finestra.finestra->resize(nuova);
        QTRY_COMPARE(finestra.trova(u"pagine"_s)->width(), nuova.width());
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }

private Q_SLOTS:
    void cleanup() { leggiPopup(); }

    void whatIsTypedCountsWhenTheUserLeavesAtOnce_data()
    {
        QTest::addColumn<QString>("uscita");
        QTest::newRow("back key") << u""_s;
        QTest::newRow("back button") << u"indietro"_s;
        QTest::newRow("confirm") << u"conferma"_s;
    }
    void whatIsTypedCountsWhenTheUserLeavesAtOnce()
    {
        QFETCH(QString, uscita);
        apri();
        const FinestraProva finestra;
        ImmissioneProva::ordina(articolo(u"A"_s), u"12"_s);
        ordina(tessera(u"A"_s));
        QVERIFY(finestra.toccaAppena(u"quantita0Piu"_s));
        finestra.tiraColDito(finestra.trova(u"quantita0Piu"_s)->mapToScene({20, 10}));
        QTRY_VERIFY(!finestra.trova(u"unita"_s)->property("moving").toBool());
        QCOMPARE(finestra.trova(u"quantita0"_s)->property("text"), u"13"_s);
        QVERIFY(finestra.riposa() && finestra.toccaColDito(u"quantita0"_s));
        finestra.scrivi(u"12"_s);
        QVERIFY(finestra.toccaColDito(u"quantita0"_s)); // he corrects it
        finestra.scrivi(u"14"_s);
        finestra.premi(Qt::Key_Return);
        QVERIFY(finestra.toccaColDito(u"quantita0"_s)); // and again
        finestra.scrivi(u"5"_s);
        if (uscita.isEmpty())
            finestra.premi(Qt::Key_Back);
        else
            QVERIFY(finestra.tocca(uscita));
        QCOMPARE(schermo(), u"articoliView"_s);
        QCOMPARE(righe(), u"A 5 10"_s);
    }

    void aWideWindowHasTheTermsBesideTheUnits()
    {
        apri();
        const FinestraProva finestra;
        finestra.finestra->resize(1280, 800);
        QTRY_COMPARE(finestra.finestra->contentItem()->width(), 1280);
        ordina(articolo(u"A"_s));
        QTRY_VERIFY(finestra.trova(u"sconto"_s) && finestra.trova(u"quantita0"_s));
        const auto getPosto = [&finestra](const QString &campo) { return finestra.trova(campo)->mapToScene({}).x(); };
        QVERIFY(getPosto(u"sconto"_s) + finestra.trova(u"sconto"_s)->width() < getPosto(u"quantita0"_s));
    }

    void whatIsRefusedKeepsTheScreen_data()
    {
        QTest::addColumn<QString>("uscita");
        QTest::newRow("back key") << u""_s;
        QTest::newRow("back button") << u"indietro"_s;
        QTest::newRow("confirm") << u"conferma"_s;
    }
    void whatIsRefusedKeepsTheScreen()
    {
        QFETCH(QString, uscita);
        apri();
        const FinestraProva finestra;
        ordina(articolo(u"A"_s));
        QVERIFY(finestra.toccaAppena(u"quantita0"_s));
        finestra.scrivi(u"1.000"_s);
        if (uscita.isEmpty())
            finestra.premi(Qt::Key_Back);
        else
            QVERIFY(finestra.tocca(uscita));
        QCOMPARE(schermo(), u"ordinaArticoloView"_s);
    }

    void whatIsTypedSurvivesARotation()
    {
        apri();
        const FinestraProva finestra;
        finestra.finestra->resize(500, 900);
        ordina(articolo(u"A"_s));
        for (const QString &campo : {u"quantita0"_s, u"sconto"_s, u"nota"_s, u"legenda"_s}) {
            QVERIFY(finestra.toccaAppena(campo));
            finestra.scrivi(u"5"_s);
            gira(finestra);
        }
        finestra.premi(Qt::Key_Back);
        QTRY_VERIFY(!popup<Popup>());
        finestra.premi(Qt::Key_Back);
        QCOMPARE(righe(), u"A 5 10 M5"_s);
        QCOMPARE(Ordini::getRigheAttuali().first()->getNota(), u"5"_s);
    }

    void typingGoesOnAcrossARotation()
    {
        apri();
        const FinestraProva finestra;
        finestra.finestra->resize(500, 900);
        ordina(articolo(u"A"_s));
        for (const QString &campo : {u"quantita0"_s, u"sconto"_s, u"nota"_s, u"sconto"_s}) {
            QVERIFY(finestra.toccaAppena(campo));
            finestra.scrivi(u"1"_s);
            gira(finestra);
            finestra.scrivi(u"2"_s);
        }
        finestra.premi(Qt::Key_Back);
        QCOMPARE(righe(), u"A 12 10 M12"_s);
        QCOMPARE(Ordini::getRigheAttuali().first()->getNota(), u"12"_s);
    }

    void aWordThatIsBeingComposedSurvivesARotation()
    {
        apri();
        const FinestraProva finestra;
        finestra.finestra->resize(500, 900);
        ordina(articolo(u"A"_s));
        QVERIFY(finestra.toccaAppena(u"quantita0Piu"_s) && finestra.toccaAppena(u"nota"_s));
        const TastieraProva tastiera(*finestra.finestra, u"rosso"_s);
        gira(finestra);
        finestra.scrivi(u"!"_s);
        finestra.premi(Qt::Key_Back);
        QCOMPARE(Ordini::getRigheAttuali().first()->getNota(), u"rosso!"_s);
    }

    void aTurnedPhoneOpensWithAQuantityInSight()
    {
        apri();
        const FinestraProva finestra;
        ordina(articolo(u"A"_s, u"nota2 = 'Camicia in popeline di cotone, collo italiano e polsi a due bottoni'"_s));
        for (const QSize misura : {QSize(667, 375), QSize(568, 320), QSize(533, 300)}) { // the last has larger letters
            finestra.finestra->resize(misura);
            QTRY_COMPARE(finestra.trova(u"pagine"_s)->height(), misura.height());
            QVERIFY(finestra.riposa() && finestra.trova(u"disponibilita"_s));
            const QQuickItem *campo = finestra.trova(u"quantita0"_s), *righe = finestra.trova(u"unita"_s);
            const QRectF posto = campo->mapRectToScene(campo->boundingRect());
            QVERIFY2(righe->mapRectToScene(righe->boundingRect()).contains(posto), qPrintable(QDebug::toString(posto)));
        }
    }

    void whatATurnedPhonesKeyboardLeavesShowsTheField()
    {
        apri();
        const FinestraProva finestra;
        finestra.finestra->resize(640, 360);
        ordina(articolo(u"A"_s));
        QVERIFY(finestra.toccaAppena(u"quantita0"_s));
        for (const QSize misura : {QSize(640, 160), QSize(512, 138), QSize(427, 115)}) { // with larger letters, too
            finestra.finestra->resize(misura);
            QTRY_COMPARE(finestra.trova(u"pagine"_s)->height(), misura.height());
            finestra.finestra->grabWindow();
            const QQuickItem *campo = finestra.trova(u"quantita0"_s), *righe = finestra.trova(u"unita"_s);
            const QRectF posto = campo->mapRectToScene(campo->boundingRect());
            QVERIFY2(righe->mapRectToScene(righe->boundingRect()).contains(posto), qPrintable(QDebug::toString(posto)));
        }
    }

    void theLineOfALongNoteStaysAboveTheKeyboard()
    {
        apri();
        const FinestraProva finestra;
        finestra.finestra->resize(390, 844);
        ordina(articolo(u"A"_s));
        QVERIFY(finestra.toccaAppena(u"nota"_s));
        finestra.finestra->resize(390, 400);
        finestra.scrivi(u"parole "_s.repeated(25));
        const QQuickItem *campo = finestra.finestra->activeFocusItem(), *righe = finestra.trova(u"unita"_s);
        QTRY_VERIFY(righe->mapRectToScene(righe->boundingRect())
                        .contains(campo->mapRectToScene(campo->property("cursorRectangle").toRectF())));
    }

    void aUnitsOwnDiscountIsTypedInItsRow()
    {
        apri(u"ARTICOLO_ORDINABILE_SCONTO_PERCENTUALE=1"_s);
        const FinestraProva finestra;
        ordina(articolo(u"A"_s, u"variante1 = 'S,M'"_s));
        for (const QString &tasto : {u"quantita0Piu"_s, u"quantita1Piu"_s, u"sconto1"_s})
            QVERIFY(finestra.toccaAppena(tasto));
        finestra.scrivi(u"7,5"_s);
        QVERIFY(finestra.tocca(u"conferma"_s));
        QCOMPARE(righe(), u"A/M 1 10 M7.5, A/S 1 10"_s);
    }

    void tabLeadsThroughEveryUnitToTheConfirmation_data()
    {
        QTest::addColumn<QSize>("misura");
        QTest::newRow("phone") << QSize(390, 844);
        QTest::newRow("tablet") << QSize(1280, 800);
    }
    void tabLeadsThroughEveryUnitToTheConfirmation()
    {
        QFETCH(QSize, misura);
        apri();
        const FinestraProva finestra;
        finestra.finestra->resize(misura);
        ordina(articolo(u"A"_s, u"variante1 = 'a,b,c,d,e,f', variante2 = 'g,h,i,j,k'"_s));
        QTRY_VERIFY(finestra.trova(u"quantita0"_s) && finestra.isInRiposo());
        QStringList unita;
        for (int riga = 0; riga < 30; ++riga)
            unita.append(u"quantita%1"_s.arg(riga));
        // Rows that come back into sight are made anew, from the bottom up.
        for (const bool isAvanti : {true, false, true}) {
            QStringList giro;
            while (finestra.getFuoco() != (isAvanti ? u"conferma"_s : u"indietro"_s) && giro.size() < 50) {
                finestra.premi(isAvanti ? Qt::Key_Tab : Qt::Key_Backtab);
                giro.insert(isAvanti ? giro.size() : 0, finestra.getFuoco());
                if (finestra.getFuoco().startsWith(u"quantita"))
                    finestra.scrivi(u"1"_s);
            }
            QVERIFY(giro.contains(u"nota"));
            QVERIFY2(giro.mid(giro.indexOf(u"doublePlus") + 1, 30) == unita, qPrintable(giro.join(u' ')));
        }
        finestra.premi(Qt::Key_Return);
        QCOMPARE(Ordini::getRigheAttuali().size(), 30);
    }

    void enterLeadsFromSizeToSize_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("colonne");
        QTest::addColumn<QString>("tasti");
        QTest::addColumn<QString>("attese");
        const QString taglie = u"variante1 = 'S,M,L'"_s;
        QTest::newRow("free goods in their lines") << u"OMAGGI_ABILITATI=1&OMAGGI_GESTIONE_NUOVA=1"_s << taglie
                                                   << u"12\r3\t1\r4"_s << u"A/L 4 10, A/M 3+1 10, A/S 12 10"_s;
        QTest::newRow("free goods in a row") << u"OMAGGI_ABILITATI=1"_s << taglie << u"12\r3\r4\r5"_s
                                             << u"A/L 5 10, A/M 3 10, A/Omaggio 1 10 Q100, A/S 12 10"_s;
        QTest::newRow("discounts by line") << u"ARTICOLO_ORDINABILE_SCONTO_PERCENTUALE=1"_s << taglie
                                           << u"12\r3\t5\r4"_s << u"A/L 4 10, A/M 3 10 M5, A/S 12 10"_s;
        QTest::newRow("packs of the only one")
            << u"ARTICOLI_STEP_MULTIPLI=1"_s << u"steps = 'BT=1;CT=6'"_s << u"3\r2"_s << u"A 15 10"_s;
        QTest::newRow("packs") << u"ARTICOLI_STEP_MULTIPLI=1"_s << taglie + u", steps = 'CF=6;CT=24'"_s
                               << u"9\t2\r1\r3"_s << u"A/L 72 10, A/M 24 10, A/S 102 10"_s;
        QStringList venti, righe;
        for (char16_t taglia = u'a'; venti.size() < 20; ++taglia) {
            venti += QString(QChar(taglia));
            righe += u"A/%1 1 10"_s.arg(QChar(taglia));
        }
        QTest::newRow("more than are in sight") << u""_s << u"variante1 = '%1'"_s.arg(venti.join(u','))
                                                << u"1\r"_s.repeated(20).chopped(1) << righe.join(u", "_s);
        QTest::newRow("one refused") << u""_s << taglie << u"1.200\r3\r4"_s << u"A/M 4 10, A/S 3 10"_s;
    }
    void enterLeadsFromSizeToSize()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, colonne);
        QFETCH(QString, tasti);
        for (const QSize misura : {QSize(390, 844), QSize(1280, 800)}) {
            apri(impostazioni);
            const FinestraProva finestra;
            finestra.finestra->resize(misura);
            OrdinaArticoloView *vista = ordina(articolo(u"A"_s, colonne));
            if (PreferenzeStatiche::isOmaggi)
                vista->omaggio();
            QTRY_VERIFY(finestra.trova(u"quantita0"_s) && finestra.isInRiposo());
            for (const QString &testo : tasti.split(u'\r')) {
                finestra.scrivi(testo.section(u'\t', 0, 0));
                if (testo.contains(u'\t')) {
                    finestra.premi(Qt::Key_Tab);
                    finestra.scrivi(testo.section(u'\t', 1));
                }
                finestra.premi(Qt::Key_Return);
            }
            vista->salva();
            QTEST(righe(), "attese");
            leggiPopup();
        }
    }

    void aDownloadLeavesTheArticleThatIsBeingOrdered()
    {
        apri();
        const auto a = articolo(u"A"_s);
        OrdinaArticoloView *vista = ordina(a);
        vista->getRighe()->digita(0, u"5"_s);
        ManutenzioneDB::eliminaArticolo(a->getIdArticolo(), ManutenzioneDB::SeNominato::Nascosto);
        Articoli::svuotaCache();
        vista->salva();
        Ordini::getOrdine()->salva();
        Ordini::setOrdine(ResolverGenerico::getInstance().getOggetto<Ordine>(Ordini::getOrdine()->getId()));
        QVERIFY2(righe().startsWith(u"A 5 10"), qPrintable(righe()));
    }

    void anOfferThatEndsAtMidnightIsNoLongerShown()
    {
        FusoProva orologio;
        orologio.vai(FusoProva::OGGI);
        apri(u"SCONTI_ABILITATI=1"_s);
        PonteGUI::setInstance(std::make_shared<PonteGUISchermi>());
        const auto a = articolo(u"A"_s);
        esegui(u"INSERT INTO sconti (articolo, prezzo) VALUES ('A', 8)"_s);
        Articoli::svuotaCache();
        OrdinaArticoloView *vista = ordina(a);
        vista->getRighe()->digita(0, u"5"_s);
        const QString offerta = vista->getCondizioni()->getPrezzo();
        esegui(u"DELETE FROM sconti"_s);
        orologio.vai(FusoProva::DOMANI);
        Articoli::svuotaCache(false);
        QTRY_COMPARE(offerta + u' ' + vista->getCondizioni()->getPrezzo(), u"8,00 10,00"_s);
    }

    void aQuantityThatTheStockCutsIsToldBeforeLeaving()
    {
        apri(u"VINCOLA_QUANTITA_DISPONIBILE=1"_s);
        OrdinaArticoloView *vista = ordina(articolo(u"A"_s, u"disponibilita = 9"_s));
        vista->getRighe()->digita(0, u"50"_s);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, vista->salva());
        QCOMPARE(schermo(), u"ordinaArticoloView"_s);
        navigatore().indietro();
        QCOMPARE(righe(), u"A 9 10"_s);
    }

    void fieldsThatWereOnlyEnteredChangeNothing()
    {
        apri(u"SCONTI_ABILITATI=1"_s, [](Soggetto &cliente) { cliente.setSconti(u"10"_s); });
        const FinestraProva finestra;
        ImmissioneProva::ordina(articolo(u"A"_s), u"2"_s);
        QCOMPARE(righe(), u"A 2 10 S10"_s);
        ordina(tessera(u"A"_s));
        QVERIFY(finestra.toccaAppena(u"prezzo"_s));
        QCOMPARE(finestra.trova(u"prezzo"_s)->property("text"), u"9"_s);
        for (const QString &campo : {u"sconto"_s, u"quantita0"_s, u"nota"_s})
            QVERIFY(finestra.toccaAppena(campo));
        finestra.scrivi(u"blu"_s);
        finestra.premi(Qt::Key_Back);
        QCOMPARE(righe(), u"A 2 10 S10"_s);
        QCOMPARE(Ordini::getRigheAttuali().first()->getNota(), u"blu"_s);
    }

    void theDiscountThatIsTypedTellsWhatStaysBelowIt()
    {
        apri(u"SCONTI_ABILITATI=1&SCONTI_TIPI_MODIFICABILI=M"_s, [](Soggetto &cliente) { cliente.setSconti(u"10"_s); });
        ImmissioneProva::ordina(articolo(u"A"_s), u"2"_s);
        CondizioniArticolo *condizioni = ordina(tessera(u"A"_s))->getCondizioni();
        QVERIFY2(condizioni->getDidascaliaSconto().endsWith(u"S10"), qPrintable(condizioni->getDidascaliaSconto()));
        Preferenze::setPreferenzaString(Definizioni::SCONTI_TIPI_MODIFICABILI, u"MS"_s);
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZA_MANUALE);
        QCOMPARE(condizioni->getDidascaliaSconto(), M::m(MCatalogo::ORDINA_ARTICOLO_SCONTO));
    }

    void eachLineKeepsWhatNobodyChanged_data()
    {
        QTest::addColumn<QString>("gesto");
        QTest::addColumn<QString>("attese");
        QTest::addColumn<QString>("note");
        const QString prima = u"A/L 2 10 M20, A/M 2 10, A/S 2 7 N0"_s;
        QTest::newRow("a look") << u""_s << prima << u"S M L"_s;
        QTest::newRow("a look at the grid") << u"griglia"_s << prima << u"S M L"_s;
        QTest::newRow("a note") << u"nota"_s << prima << u"x x x"_s;
        QTest::newRow("a quantity") << u"1"_s << u"A/L 2 10 M20, A/M 1 10, A/S 2 7 N0"_s << u"S M L"_s;
        QTest::newRow("a discount") << u"sconto"_s << u"A/L 2 10 M5, A/M 2 10 M5, A/S 2 10 M5"_s << u"S M L"_s;
    }
    void eachLineKeepsWhatNobodyChanged()
    {
        QFETCH(QString, gesto);
        apri();
        OrdinaArticoloView *vista = ordina(articolo(u"A"_s, u"variante1 = 'S,M,L'"_s));
        for (int riga = 0; riga < 3; ++riga)
            vista->getRighe()->aggiungi(riga, 2);
        vista->salva();
        const ListaDi<RigaOrdine> prime = Ordini::getRigheAttuali();
        for (const auto &riga : prime) {
            riga->setNota(riga->getVariante1());
            riga->setAccordo({}); // as in an older order
        }
        prime[0]->setPrezzo(7);
        prime[0]->setSconti(u"N0"_s);
        prime[2]->setSconti(u"M20"_s);

        if (gesto == u"griglia") {
            PopupTaglieColori::apri(tessera(u"A"_s))->ok();
        } else {
            vista = ordina(tessera(u"A"_s));
            if (gesto == u"nota")
                vista->getCondizioni()->setProperty("nota", u"x"_s);
            else if (gesto == u"sconto")
                vista->getCondizioni()->digitaSconto(u"5"_s);
            else if (!gesto.isEmpty())
                vista->getRighe()->digita(1, gesto);
            vista->salva();
        }
        QTEST(righe(), "attese");
        QStringList note;
        for (const auto &riga : Ordini::getRigheAttuali())
            note.append(riga->getNota());
        QTEST(note.join(u' '), "note");
    }

    void aPriceNamesTheUnitThatTheArticleHas()
    {
        apri();
        for (const QString &misura : {u""_s, u"KG"_s}) {
            const QString testo =
                dato(ordina(articolo(u"A"_s + misura, u"unitadimisura = '%1'"_s.arg(misura))), 0, RigheUnita::TESTO)
                    .toString();
            QVERIFY2(testo.trimmed().endsWith(misura.isEmpty() ? u"10,00€"_s : u"10,00€/KG"_s), qPrintable(testo));
        }
    }

    void whatIsNoQuantityOrdersNothing_data()
    {
        QTest::addColumn<QString>("testo");
        for (const char *testo : {"1.200", "12345678", "2+12345678,5", "due", "3,45", "0,4"})
            QTest::newRow(testo) << QString::fromLatin1(testo);
    }
    void whatIsNoQuantityOrdersNothing()
    {
        QFETCH(QString, testo);
        apri();
        OrdinaArticoloView *vista = ordina(articolo(u"A"_s));
        vista->getRighe()->digita(0, testo);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, vista->salva());

        PopupTaglieColori *griglia = PopupTaglieColori::apri(articolo(u"B"_s, u"variante1 = 'S,M'"_s));
        griglia->selezionaRiga(0);
        griglia->digita(testo);
        const ToastProva toast;
        griglia->ok();
        QVERIFY(!griglia->isChiuso() && toast.detti.value(0).startsWith(testo));
        griglia->ok();
        QCOMPARE(righe(), u""_s);
    }

    void nobodyGetsAnotherQuantityThanHeHasTyped()
    {
        apri();
        const FinestraProva finestra;
        ordina(articolo(u"A"_s));
        QVERIFY(finestra.toccaAppena(u"quantita0"_s));
        finestra.scrivi(u"3,45"_s);
        QVERIFY(finestra.tocca(u"conferma"_s));
        QCOMPARE(schermo() + righe(), u"ordinaArticoloView"_s);
        QTest::keySequence(finestra.finestra, QKeySequence::SelectAll);
        finestra.scrivi(u"1,5+1,5"_s);
        QVERIFY(finestra.tocca(u"conferma"_s));
        QCOMPARE(righe(), u"A 3 10"_s);
    }

    void digitsAfterATouchAreMeantForWhatWasTouched()
    {
        apri(u"OMAGGI_ABILITATI=1"_s);
        const FinestraProva finestra;
        ordina(articolo(u"A"_s, u"variante1 = 'S,M,L'"_s));
        const std::pair<QString, QString> gesti[] = {
            {u"quantita1Piu"_s, u"12"_s}, {u"omaggio"_s, u"5"_s}, {u"quantita0Meno"_s, u"6"_s}};
        for (const auto &[tasto, cifre] : gesti) {
            QVERIFY(finestra.toccaAppena(tasto));
            finestra.scrivi(cifre);
            finestra.premi(Qt::Key_Return);
        }
        finestra.premi(Qt::Key_Back);
        QCOMPARE(righe(), u"A/L 5 10, A/M 12 10, A/Omaggio 1 10 Q100, A/S 6 10"_s);
    }

    void aScannedCodeIsNoDiscount()
    {
        apri(u"ARTICOLO_ORDINABILE_SCONTO_PERCENTUALE=1"_s);
        OrdinaArticoloView *vista = ordina(articolo(u"A"_s, u"variante1 = 'S,M'"_s));
        vista->getRighe()->aggiungi(0, 1);
        vista->getCondizioni()->digitaSconto(u"80012345"_s);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, vista->applicaDigitato());
        vista->getRighe()->digitaSconto(0, u"5+80012345"_s);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, vista->applicaDigitato());
        vista->salva();
        QCOMPARE(righe(), u"A/S 1 10"_s);
    }

    void whatTheUnitIsSoldInMayBeTyped_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("colonne");
        QTest::addColumn<QString>("attese");
        QTest::newRow("half a pack") << u"ARTICOLI_STEP_MULTIPLI=1"_s << u"steps = 'CF=6;CT=24'"_s << u"A 3 10"_s;
        QTest::newRow("a step with decimals") << u""_s << u"step = 0.5"_s << u"A 0.5 10"_s;
    }
    void whatTheUnitIsSoldInMayBeTyped()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, colonne);
        apri(impostazioni);
        OrdinaArticoloView *vista = ordina(articolo(u"A"_s, colonne));
        vista->getRighe()->digita(0, u"0,5"_s);
        vista->salva();
        QTEST(righe(), "attese");
    }

    void theRowsOfPacksAddUp_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("gesti"); // row and number, or a press of plus
        QTest::addColumn<QString>("mostrate");
        QTest::addColumn<QString>("attese");
        const auto caso = [](const char *nome, const char *impostazioni, const char *gesti, const char *mostrate,
                             const char *attese) {
            QTest::newRow(nome) << QString::fromUtf8(impostazioni) << QString::fromUtf8(gesti)
                                << QString::fromUtf8(mostrate) << QString::fromUtf8(attese);
        };
        caso("bottles, then cases", "", "0=3 1=2", "3 2 = 15 PZ", "A 15 10");
        caso("cases, then bottles", "", "1=2 0=3", "3 2 = 15 PZ", "A 15 10");
        caso("a press, corrected", "", "1+ 1=12", "0 12 = 72 PZ", "A 72 10");
        caso("more than a case, corrected", "", "0=11 0=1 1+", "1 1 = 7 PZ", "A 7 10");
        caso("no case to take off", "", "0=12 1-", "12 0 = 12 PZ", "A 12 10");
        caso("a case that is opened", "OrdinaConfezioni=0", "0=12 1=1 1-", "17 0 = 17 PZ", "A 17 10");
        caso("half a case", "", "1=0,5 0=1", "1 0,5 = 4 PZ", "A 4 10");
        caso("bottles that come back", "", "1=2 0=-3", "-3 2 = 9 PZ", "A 9 10");
        caso("one pack only", "ARTICOLI_STEP_MULTIPLI_ESCLUSIVI=1", "1+ 1=12", "72 12 = 72 PZ", "A 72 10");
        caso("beside other text", "DESCRIZIONE_QUANTITAAO=[qtyo] [unit]", "0=3 1+", "3 PZ 6 PZ = 9 PZ", "A 9 10");
        caso("parts of others", "VARIANTI_GRUPPO=1", "0=3 1=12", "3 12 = 15 PZ", "A 15 10");
    }
    void theRowsOfPacksAddUp()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, gesti);
        apri(u"ARTICOLI_STEP_MULTIPLI=1&"_s + impostazioni);
        OrdinaArticoloView *vista = ordina(articolo(u"A"_s, u"steps = 'BT=1;CT=6', unitadimisura = 'PZ'"_s));
        RigheUnita *righe = vista->getRighe();
        for (const QString &gesto : gesti.split(u' ')) {
            if (gesto.contains(u'='))
                righe->digita(gesto.first(1).toInt(), gesto.sliced(2));
            else
                righe->aggiungi(gesto.first(1).toInt(), gesto.endsWith(u'+') ? 1 : -1);
        }
        vista->applicaDigitato();
        QTEST(dato(vista, 0, RigheUnita::QUANTITA).toString() + u' ' + dato(vista, 1, RigheUnita::QUANTITA).toString()
                  + " = "_L1 + righe->getTotale(),
              "mostrate");
        vista->salva();
        QTEST(ImmissioneProva::righe(), "attese");
    }

    void anOrderThatIsOpenedAgainShowsWholePacks_data()
    {
        QTest::addColumn<QString>("confezioni");
        QTest::addColumn<QString>("pezzi");
        QTest::addColumn<QString>("mostrate");
        QTest::newRow("as large as can be") << u"BT=1;CT=6"_s << u"50"_s << u"2 8"_s;
        QTest::newRow("where one doesn't fill the other") << u"CF=5;CT=12"_s << u"27"_s << u"3 1"_s;
        QTest::newRow("that come back") << u"CF=5;CT=12"_s << u"-15"_s << u"-3 0"_s;
        QTest::newRow("and the rest") << u"CF=6;CT=24"_s << u"33"_s << u"1,5 1"_s;
    }
    void anOrderThatIsOpenedAgainShowsWholePacks()
    {
        QFETCH(QString, confezioni);
        QFETCH(QString, pezzi);
        apri();
        ImmissioneProva::ordina(articolo(u"A"_s, u"steps = '%1'"_s.arg(confezioni)), pezzi);
        Preferenze::setPreferenzaBoolean(Definizioni::ARTICOLI_STEP_MULTIPLI, true);
        PreferenzeStatiche::inizializza();
        OrdinaArticoloView *vista = ordina(tessera(u"A"_s));
        QTEST(dato(vista, 0, RigheUnita::QUANTITA).toString() + u' ' + dato(vista, 1, RigheUnita::QUANTITA).toString(),
              "mostrate");
    }

    void whoComesBackFindsThePacksThatHeHasTyped()
    {
        apri(u"ARTICOLI_STEP_MULTIPLI=1"_s);
        const auto tessera = articolo(u"A"_s, u"steps = 'BT=1;CT=6'"_s);
        for (const QString &bottiglie : {u"12"_s, u"18"_s}) {
            OrdinaArticoloView *vista = ordina(tessera);
            vista->getRighe()->digita(0, bottiglie);
            vista->salva();
            QCOMPARE(righe(), u"A %1 10"_s.arg(bottiglie));
        }
    }

    void aPackThatCantBeChangedHoldsNothing()
    {
        apri(u"ARTICOLI_STEP_MULTIPLI=1"_s);
        const auto tessera = articolo(u"A"_s, u"steps = 'BT=1;CT=6=1'"_s);
        ImmissioneProva::ordina(tessera, u"6"_s);
        OrdinaArticoloView *vista = ordina(tessera);
        QCOMPARE(dato(vista, 0, RigheUnita::QUANTITA), u"6"_s);
        QCOMPARE(dato(vista, 1, RigheUnita::QUANTITA), u"1"_s); // it only tells
        vista->getRighe()->digita(0, u"4"_s);
        vista->salva();
        QCOMPARE(righe(), u"A 4 10"_s);
    }

    void aSaveThatFailsIsToldAndIsNoTrap()
    {
        apri();
        Preferenze::setPreferenzaBoolean(Definizioni::AUTOSALVAORDINI, true);
        OrdinaArticoloView *vista = ordina(articolo(u"A"_s));
        esegui(u"CREATE TRIGGER piena BEFORE INSERT ON ordini BEGIN SELECT RAISE(ABORT, 'full'); END"_s);
        vista->getRighe()->aggiungi(0, 1);
        QVERIFY_THROWS_EXCEPTION(Errore, vista->salva());
        vista->salva();
        QCOMPARE(schermo(), u"articoliView"_s);
        QCOMPARE(righe(), u"A 1 10"_s);
    }

    void onlyTheFieldThatChangedIsHandedOver()
    {
        // The row shows 3 for its 12 pieces.
        apri(u"OMAGGI_ABILITATI=1&OMAGGI_GESTIONE_NUOVA=1&DESCRIZIONE_QUANTITAAO=3"_s);
        OrdinaArticoloView *vista = ordina(articolo(u"A"_s));
        vista->getRighe()->aggiungi(0, 12);
        QVERIFY(!dato(vista, 0, RigheUnita::CON_OMAGGI).toBool());
        vista->omaggio();
        QVERIFY(dato(vista, 0, RigheUnita::CON_OMAGGI).toBool());
        vista->getRighe()->digita(0, u"3"_s);
        vista->getRighe()->digita(0, u"1+1"_s, true);
        vista->salva();
        QCOMPARE(righe(), u"A 12+2 10"_s);
        QVERIFY(dato(ordina(tessera(u"A"_s)), 0, RigheUnita::CON_OMAGGI).toBool());
    }

    void savesByThePackRules_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("messaggio");
        QTest::addColumn<bool>("si");
        QTest::addColumn<QString>("atteso"); // "": the user stays
        const QString arrotonda = M::m(MCatalogo::ORDINA_ARTICOLO_ALLINEA_VALORI_CONFEZIONI);
        const QString impossibile = M::m(MCatalogo::ORDINA_ARTICOLO_ALLINEA_VALORI_IMPOSSIBILE);
        QTest::newRow("rounded") << u""_s << arrotonda << true << u"A 8 10"_s;
        QTest::newRow("as typed") << u""_s << arrotonda << false << u"A 5 10"_s;
        QTest::newRow("packs ignored") << u"ORDINA_ARTICOLI_IGNORA_CONFEZIONI=1"_s << u""_s << false << u"A 5 10"_s;
        QTest::newRow("short of stock, yes")
            << u"VINCOLA_QUANTITA_DISPONIBILE=1"_s << impossibile << true << u"A 5 10"_s;
        QTest::newRow("short of stock, no") << u"VINCOLA_QUANTITA_DISPONIBILE=1"_s << impossibile << false << u""_s;
        QTest::newRow("whole packs only")
            << u"ORDINA_CONFEZIONI_VINCOLA=1"_s
            << QString(M::m(MCatalogo::ORDINA_ARTICOLO_QUANTITA_MULTIPLA) + u" (4)"_s) << false << u""_s;
    }
    void savesByThePackRules()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, messaggio);
        QFETCH(bool, si);
        QFETCH(QString, atteso);
        apri(impostazioni);
        ordina(articolo(u"A"_s, u"step = 4, disponibilita = 6"_s))->getRighe()->digita(0, u"5"_s);
        navigatore().indietro();
        const QPointer aperto = popup<Popup>();
        QCOMPARE(aperto ? aperto->property("text").toString() : u""_s, messaggio);
        if (auto *domanda = popup<PopupSiNo>()) {
            domanda->triggered(si);
            QTRY_VERIFY(!aperto);
        }
        QCOMPARE(righe(), atteso);
        QCOMPARE(schermo(), atteso.isEmpty() ? u"ordinaArticoloView"_s : u"articoliView"_s);
    }

    void theQuestionAboutPacksSpeaksOfFreeGoods()
    {
        apri(u"OMAGGI_ABILITATI=1&OMAGGI_GESTIONE_NUOVA=1"_s);
        OrdinaArticoloView *vista = ordina(articolo(u"A"_s, u"step = 6"_s));
        vista->getRighe()->digita(0, u"5"_s);
        vista->getRighe()->digita(0, u"1"_s, true);
        vista->salva();
        auto *domanda = popup<PopupSiNo>();
        QVERIFY(domanda);
        QVERIFY(domanda->property("text").toString().endsWith(
            u' ' + M::m(MCatalogo::ORDINA_ARTICOLO_ALLINEA_VALORI_OMAGGI)));
        domanda->triggered(true);
        QTRY_COMPARE(righe(), u"A 6+6 10"_s);
    }

    void aRefusalKeepsTheUserOnce()
    {
        apri(u"PREZZO_MAGGIORATO_ABILITATO=0"_s);
        OrdinaArticoloView *vista = ordina(articolo(u"A"_s));
        vista->getCondizioni()->digitaPrezzo(u"11"_s);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, vista->salva());
        vista->getCondizioni()->setProperty("nota", u"senza quantità"_s);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, vista->salva());
        QCOMPARE(schermo(), u"ordinaArticoloView"_s);
        vista->salva();
        QCOMPARE(schermo(), u"articoliView"_s);

        vista = ordina(tessera(u"A"_s));
        Ordini::setOrdine(nullptr);
        vista->salva();
        QCOMPARE(schermo(), u"articoliView"_s);
    }

    void offersWhatTheSettingsAllow_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("proprieta");
        QTest::addColumn<bool>("atteso");
        const auto caso = [](const char *impostazioni, const char *proprieta, bool atteso) {
            QTest::addRow("%s: %s", impostazioni, proprieta)
                << QString::fromLatin1(impostazioni) << QString::fromLatin1(proprieta) << atteso;
        };
        caso("", "isPrezzoModificabile", true);
        caso("PREZZO_MANUALE_PROIBITO=1", "isPrezzoModificabile", false);
        caso("LISTINI_BLOCCATI=1", "isPrezzoModificabile", false);
        caso("LISTINI_BLOCCATI=1&PREZZO_MANUALE_PROIBITO=", "isPrezzoModificabile", false);
        caso("LISTINI_BLOCCATI=1&PREZZO_MANUALE_PROIBITO=0", "isPrezzoModificabile", true);
        caso("LISTINI_BLOCCATI=1", "conListini", true);
        caso("LISTINI_BLOCCATI=1&LISTINI_ABILITATI_NASCOSTI=1", "conListini", false);
        caso("PREZZO_MANUALE_DINAMICO=1&PREZZO_MANUALE_IN_RIGA_ORDINE=1", "isForzato", true);
        caso("PREZZO_MANUALE_DINAMICO=1&PREZZO_MANUALE_NASCOSTO=1", "conForza", false);
        caso("SCONTO_PROIBITO=1&SCONTO_MANUALE_LISTA=1", "isScontoDaLista", false);
        caso("SCONTO_MANUALE_LISTA=1", "isScontoModificabile", false);
        caso("", "conDettagli", false);
        caso("ORDINA_ARTICOLI_NASCONDI_CAMPO_ORDINA_ARTICOLO_DETTAGLI=0", "conDettagli", true);
        caso("ORDINA_ARTICOLI_NASCONDI_CAMPO_ORDINA_ARTICOLO_DETTAGLI=1&DESCRIZIONE_DETTAGLI=x", "conDettagli", false);
    }
    void offersWhatTheSettingsAllow()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, proprieta);
        QFETCH(bool, atteso);
        apri(impostazioni);
        OrdinaArticoloView *vista = ordina(articolo(u"A"_s));
        const QVariant proprio = vista->property(qPrintable(proprieta));
        QCOMPARE(proprio.isValid() ? proprio : vista->getCondizioni()->property(qPrintable(proprieta)),
                 QVariant(atteso));
    }

    void aPriceFromTheHistoryIsTakenAsItWas()
    {
        apri(u"PREZZI_IVATI=1&STORICO_ARTICOLO_MODIFICABILE=1"_s);
        QVERIFY(PreferenzeStatiche::isPrezziIvati);
        const auto cliente = Ordini::getCliente();
        ImmissioneProva::ordina(articolo(u"A"_s, u"aliquotaiva = 22"_s), u"1"_s);
        Ordini::getRigheAttuali().first()->setPrezzo(8);
        Ordini::getRigheAttuali().first()->setSconti(u"M25"_s);
        Ordini::getOrdine()->setStato(u"I"_s);
        Ordini::getOrdine()->salva();
        Ordini::setOrdine(std::make_shared<Ordine>());
        Ordini::setCliente(*cliente);

        OrdinaArticoloView *vista = ordina(tessera(u"A"_s));
        vista->getRighe()->aggiungi(0, 1);
        vista->getCondizioni()->apriStorico(nullptr);
        QVERIFY(popup<ListaFumetto>());
        scegli(0);
        vista->salva();
        QCOMPARE(Ordini::getRigheAttuali().first()->getPrezzoUnitarioScontato(), 6.0);
    }

    void aDiscountOfTheCompanysListReachesTheLine()
    {
        apri(u"SCONTO_MANUALE_LISTA=1&SCONTO_MANUALE_LISTA_UNICA=5;10"_s);
        OrdinaArticoloView *vista = ordina(articolo(u"A"_s));
        vista->getRighe()->aggiungi(0, 1);
        vista->getCondizioni()->apriSconti();
        popup<PopupListaGenerico>()->scegli(1);
        QTRY_COMPARE(vista->getCondizioni()->getSconto(), u"M10"_s);
        vista->salva();
        QCOMPARE(righe(), u"A 1 10 M10"_s);
    }

    void theTermsThatWereChosenReachTheLine()
    {
        apri(u"OMAGGI_ABILITATI=1&OMAGGI_GESTIONE_NUOVA=1&OMAGGI_TIPO_OBBLIGATORIO=1&"
             R"(OMAGGI_TIPI=[{"cod":"A"},{"cod":"B"}])"_s);
        AziendaEsempio::carica();
        OrdinaArticoloView *vista = ordina(tessera(u"AC009"_s));
        CondizioniArticolo *condizioni = vista->getCondizioni();
        vista->getRighe()->aggiungi(0, 1);
        vista->getRighe()->aggiungi(0, 1, true);
        const QString prima = condizioni->getPrezzo();
        condizioni->apriListini();
        const QAbstractItemModel *listini = popup<PopupListaGenerico>()->getRighe();
        const QModelIndexList catene =
            listini->match(listini->index(0, 0), Qt::DisplayRole, u"caten"_s, 1, Qt::MatchContains);
        QVERIFY(!catene.isEmpty());
        popup<PopupListaGenerico>()->scegli(catene.first().row());
        QTRY_COMPARE_NE(condizioni->getPrezzo(), prima);
        condizioni->digitaSconto(u"3"_s);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, vista->salva());
        condizioni->apriTipiOmaggio(nullptr);
        scegli(1);
        vista->salva();
        const auto riga = Ordini::getRigheAttuali().first();
        QCOMPARE(riga->getListino(), u"CATENE"_s);
        QCOMPARE(riga->getSconti(), u"M3"_s);
        QCOMPARE(riga->getTipoOmaggio(), u"B"_s);
    }

    void theTypeOfFreeGoodsGoesAlongToTheRightSize()
    {
        apri(uR"(OMAGGI_ABILITATI=1&OMAGGI_GESTIONE_NUOVA=1&OMAGGI_TIPI=[{"cod":"A","def":1},{"cod":"B"}])"_s);
        OrdinaArticoloView *vista = ordina(articolo(u"A"_s, u"variante1 = 'S,M,L'"_s));
        vista->getRighe()->aggiungi(1, 1, true);
        vista->getCondizioni()->apriTipiOmaggio(nullptr);
        scegli(1);
        vista->salva();
        vista = ordina(tessera(u"A"_s));
        vista->getRighe()->aggiungi(1, -1, true);
        vista->getRighe()->aggiungi(2, 1, true);
        vista->salva();
        QCOMPARE(righe(), u"A/L 0+1 10"_s);
        QCOMPARE(Ordini::getRigheAttuali().first()->getTipoOmaggio(), u"B"_s);
    }

    void freeGoodsAreOfTheTypeThatIsShown()
    {
        apri(uR"(OMAGGI_ABILITATI=1&OMAGGI_GESTIONE_NUOVA=1&OMAGGI_TIPI=[{"cod":"A","def":1},{"cod":"B"}])"_s);
        const auto tessera = articolo(u"A"_s);
        OrdinaArticoloView *vista = ordina(tessera);
        vista->getRighe()->aggiungi(0, 1);
        vista->getRighe()->aggiungi(0, 1, true);
        vista->getCondizioni()->apriTipiOmaggio(nullptr);
        scegli(1);
        vista->salva();
        for (const int variazione : {-1, 1}) { // none for a while
            vista = ordina(tessera);
            vista->getRighe()->aggiungi(0, variazione, true);
            const QString mostrato = vista->getCondizioni()->getDescrizioneOmaggio();
            vista->salva();
            QCOMPARE(Ordini::getRigheAttuali().first()->getTipoOmaggio(), variazione > 0 ? mostrato : u""_s);
        }
    }

    void aPriceListThatWasOnlyTriedIsGone()
    {
        apri(u"ListiniAbilitati=1&ListiniPrezzoPerQuantita=1"_s, [](Soggetto &cliente) { cliente.setListino(u"L"_s); });
        const QString id = articolo(u"A"_s)->getIdArticolo();
        for (const QString &listino : {u"codice = 'L', prezzo = 9"_s, u"codice = 'L', prezzo = 8, quantita = 10"_s,
                                       u"codice = 'M', prezzo = 7"_s})
            inserisci<Listino>(listino + ", articolo = "_L1 + id);
        const auto mostrata = tessera(u"A"_s);
        OrdinaArticoloView *vista = ordina(mostrata);
        AggiuntaOrdine::setPrezzoListinoCorrente(
            Listino::getListino(Articolo::getArticoloCodice(u"A"_s).get(), u"M"_s));
        vista->salva();
        QCOMPARE(GestoreDescrizioni::interpreta(u"[pref] [lisq]"_s, mostrata.get()), u"9,00 10=8,00"_s);
    }

    void composesVariantsOnDemand()
    {
        apri(u"VARIANTI_ON_DEMAND=1&VARIANTI_ON_DEMAND_SVUOTA=1"_s);
        OrdinaArticoloView *vista = ordina(articolo(u"A"_s, u"variante1 = 'a,b', variante3 = 'c,d'"_s));
        SceltaVariante *varianti = vista->getVarianti();
        const QStringList inviti = varianti->getTesti();
        const int prima = vista->getRighe()->rowCount();
        for (int volta = 0; volta < 2; ++volta) {
            varianti->apri(0, nullptr);
            scegli(1);
            varianti->crea();
            QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::VARIANTE_NON_SELEZIONATA)});
            varianti->apri(1, nullptr);
            scegli(0);
            varianti->crea();
            QCOMPARE(varianti->getTesti(), inviti);
            QCOMPARE(vista->getRighe()->rowCount(), prima + 1);
        }
        vista->salva();
        QCOMPARE(righe(), u"A/b 2 10"_s);
        QCOMPARE(Ordini::getRigheAttuali().first()->getVariante3(), u"c"_s);

        vista = ordina(articolo(u"B"_s, u"variante1 = '_'"_s));
        for (const QString &omaggio : {u"Omaggio"_s, u"Free goods "_s, u"Obsequio"_s}) { // it would cost nothing
            vista->getVarianti()->crea();
            popup<PopupInput>()->ok(omaggio);
            QVERIFY(leggiPopup().contains(M::m(MCatalogo::VARIANTE_OMAGGIO)));
        }
        vista->getVarianti()->crea();
        popup<PopupInput>()->ok(u"su misura"_s);
        vista->salva();
        QCOMPARE(righe(), u"A/b 2 10, B/su misura 1 10"_s);
    }

    void freeGoodsAreAUnitOfTheirOwn()
    {
        apri(u"OMAGGI_ABILITATI=1"_s);
        OrdinaArticoloView *vista = ordina(articolo(u"A"_s));
        vista->getRighe()->digita(0, u"6"_s);
        vista->omaggio();
        vista->omaggio();
        vista->salva();
        QCOMPARE(righe(), u"A 6 10, A/Omaggio 2 10 Q100"_s);
        AggiuntaOrdine::sostituisciSconti(u"5"_s);
        QCOMPARE(righe(), u"A 6 10 M5, A/Omaggio 2 10 Q100"_s);
    }

    void tellsWhatWaitsForTheUser()
    {
        apri(u"ARTICOLI_INVIA_SCHEDA=1"_s);
        const auto a = articolo(u"A"_s);
        a->messaggio = u"Esaurito"_s;
        ordina(a);
        QCOMPARE(leggiPopup(), QStringList{u"Esaurito"_s});
        ordina(a)->inviaScheda();
        QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::ORDINE_CLIENTE_MANCANTE)});

        // Nobody listens there; the failure is told after the screen has gone.
        Preferenze::setPreferenzaString(Definizioni::DISPONIBILITA_TEMPO_REALE_URL, u"http://127.0.0.1:1/"_s);
        OrdinaArticoloView *vista = ordina(a);
        vista->aggiornaDisponibilita();
        vista->salva();
        delete vista;
        QTRY_VERIFY_WITH_TIMEOUT(popup<Popup>(), 60'000);
    }
};

PROVA(OrdinaArticoloViewTest);
#include "OrdinaArticoloViewTest.moc"
