#include "BancoOrdine.h"
#include "views/FinestraProva.h"
#include "views/TastieraProva.h"
#include "views/ordine/CampiOrdine.h"
#include "views/popups/PopupData.h"

#include <QInputMethod>

using namespace Qt::StringLiterals;

/// The order form in the window.
class OrdinePageTest : public BancoOrdine
{
    Q_OBJECT

    std::unique_ptr<FinestraProva> finestra;

private Q_SLOTS:
    void init()
    {
        prepara();
        finestra = std::make_unique<FinestraProva>();
        finestra->finestra->resize(1280, 1000);
        QVERIFY(QTest::qWaitForWindowExposed(finestra->finestra));
        PagineProva::accelera(10);
    }
    void cleanup()
    {
        QTRY_VERIFY(!popup<Popup>());
        finestra.reset();
    }

    /// The field that the list of types points to goes while that list is still fading.
    void aTypeBringsItsFieldWhileAnotherIsBeingTyped()
    {
        imposta(u"TIPI_DOCUMENTO_ABILITA=1 TIPI_DOCUMENTO=OR,Ordine|PR,Preventivo ORDINE_COMPLETATO_DEFAULT=1 "
                "ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO2_PR=0 ORDINE_CAMPO_LIBERO_OBBLIGATORIO_2_PR=1"_s);
        apri(daCento());
        QVERIFY(finestra->toccaAppena(u"luogoConsegna"_s));
        finestra->scrivi(u"molo"_s);
        QVERIFY(finestra->toccaAppena(u"textTipoDocumentoScelta"_s));
        QTRY_VERIFY(popup<ListaFumetto>());
        Q_EMIT popup<ListaFumetto>()->scelta(1);
        QVERIFY(finestra->toccaAppena(u"campo2"_s));
        finestra->scrivi(u"fiera"_s);
        QVERIFY(finestra->toccaAppena(u"salva"_s));
        QTRY_COMPARE(schermata(), u"homeView"_s);
        const std::shared_ptr<Ordine> dopo = OrdineProva::riletto(*m_ordine);
        QCOMPARE(dopo->getTipoDocumento() + dopo->getLuogoConsegna() + dopo->getCampo2(), u"PRmolofiera"_s);
    }

    void anotherFormShowsWhatIsStillToBeMended()
    {
        imposta(u"TIPI_DOCUMENTO_ABILITA=1 TIPI_DOCUMENTO=OR,Ordine|PR,Preventivo ACCONTO_DURANTE_ORDINE=1 "
                "ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO2_PR=0 ORDINE_COMPLETATO_DEFAULT=1"_s);
        apri(daCento());
        QVERIFY(finestra->toccaAppena(u"accontoRicevuto"_s));
        finestra->scrivi(u"1.250,00"_s);
        QVERIFY(finestra->toccaAppena(u"textTipoDocumentoScelta"_s));
        QVERIFY(finestra->toccaAppena(u"riga1"_s));
        QTRY_VERIFY(!popup<Popup>() && finestra->trova(u"campo2"_s));
        QCOMPARE(finestra->trova(u"accontoRicevuto"_s)->property("text"), u"1.250,00"_s);
        QVERIFY(campo(CampiOrdine::ACCONTO).isErrato());
        QVERIFY(finestra->toccaAppena(u"salva"_s));
        QVERIFY(finestra->toccaAppena(u"ok"_s));
        QTRY_COMPARE(finestra->getFuoco(), u"accontoRicevuto"_s);
        finestra->scrivi(u"1250"_s);
        QVERIFY(finestra->toccaAppena(u"salva"_s));
        QTRY_COMPARE(schermata(), u"homeView"_s);
        QCOMPARE(OrdineProva::riletto(*m_ordine)->getAcconto(), 1250.0);
    }

    void theBackKeyLeavesALockedNote()
    {
        const auto ordine = daCento();
        ordine->setStato(u"I"_s);
        ordine->salva();
        apri(ordine);
        QVERIFY(finestra->toccaAppena(u"notaOrdine"_s));
        QCOMPARE(finestra->getFuoco(), u"notaOrdine"_s);
        finestra->premi(Qt::Key_Escape);
        QTRY_COMPARE(schermata(), u"homeView"_s);
    }

    void theArrowKeysChooseInACallout()
    {
        imposta(u"TIPI_DOCUMENTO_ABILITA=1 TIPI_DOCUMENTO=OR,Ordine|PR,Preventivo ORDINE_COMPLETATO_DEFAULT=1"_s);
        const auto ordine = daCento();
        apri(ordine);
        QVERIFY(finestra->toccaAppena(u"textTipoDocumento"_s));
        QTRY_VERIFY(popup<ListaFumetto>() && finestra->getFuoco() != u"textTipoDocumento"_s);
        for (const QString &riga : {u"riga0"_s, u"riga1"_s}) {
            finestra->premi(Qt::Key_Down);
            QCOMPARE(finestra->getFuoco(), riga);
        }
        finestra->premi(Qt::Key_Return);
        QTRY_COMPARE(ordine->getTipoDocumento(), u"PR"_s);
    }

    void aFieldTouchedTooSoonLeavesTheLastOneAlone_data()
    {
        QTest::addColumn<QString>("toccato");
        QTest::addColumn<QString>("acconto");
        QTest::newRow("another field") << u"numero"_s << u"50"_s;
        QTest::newRow("the choice again") << u"statoC"_s << u"7"_s;
    }
    void aFieldTouchedTooSoonLeavesTheLastOneAlone()
    {
        QFETCH(QString, toccato);
        imposta(u"ACCONTO_DURANTE_ORDINE=1"_s);
        apri(daCento());
        QVERIFY(finestra->toccaAppena(u"accontoRicevuto"_s));
        finestra->scrivi(u"50"_s);
        QVERIFY(finestra->toccaAppena(u"statoButton"_s));
        QVERIFY(QTest::qWaitFor([&] { return finestra->trova(u"statoC"_s); }, 60'000));
        PagineProva::ferma(); // the list is still fading when he goes on
        QVERIFY(finestra->tocca(u"statoC"_s));
        QVERIFY(finestra->tocca(toccato));
        PagineProva::accelera(10);
        QTRY_VERIFY(!finestra->trova(u"statoC"_s));
        finestra->scrivi(u"7"_s);
        QTEST(finestra->trova(u"accontoRicevuto"_s)->property("text").toString(), "acconto");
    }

    void enterLeadsToTheNextFieldInSight()
    {
        imposta(u"SpeseSpedizioneAbilitate=1"_s);
        apri(daCento());
        QVERIFY(finestra->toccaAppena(u"speseSpedizione"_s));
        for (const QString &campo : {u"scontoPercentuale"_s, u"scontoImporto"_s}) {
            finestra->premi(Qt::Key_Return);
            QCOMPARE(finestra->getFuoco(), campo);
        }
    }

    void theTotalFollowsWhoEndsTyping_data()
    {
        QTest::addColumn<QString>("vicino"); ///< "" for the keyboard on the glass, which he puts away
        QTest::addColumn<QPointF>("punto");
        QTest::newRow("a touch beside the field") << u"scontoPercentuale"_s << QPointF(-20, 20);
        QTest::newRow("on the total") << u"totIvato"_s << QPointF(10, 10);
        QTest::newRow("no keyboard") << u""_s << QPointF();
    }
    void theTotalFollowsWhoEndsTyping()
    {
        QFETCH(QString, vicino);
        QFETCH(QPointF, punto);
        finestra->finestra->resize(390, 844);
        apri(daCento());
        QTRY_VERIFY(finestra->trova(u"scontoPercentuale"_s));
        QVERIFY(finestra->riposa() && finestra->toccaColDito(u"scontoPercentuale"_s));
        finestra->scrivi(u"10"_s);
        QCOMPARE(mostrato("totIvato"), u"122,00"_s);
        if (vicino.isEmpty())
            Q_EMIT QGuiApplication::inputMethod()->visibleChanged();
        else
            finestra->toccaColDito(finestra->trova(vicino)->mapToScene(punto));
        QCOMPARE(mostrato("totIvato"), u"109,80"_s);
        QCOMPARE(finestra->getFuoco() == u"scontoPercentuale"_s, vicino.isEmpty()); // it may have gone by itself
    }

    void aLatePreviewLeavesWhoHasTouchedAField()
    {
        QVERIFY(QTest::qWaitForWindowActive(finestra->finestra));
        apri(daCento());
        QTRY_VERIFY(finestra->trova(u"notaOrdine"_s) && finestra->isInRiposo());
        m_vista->agisci(u"anteprima"_s);
        Q_EMIT campo(u"notaOrdine").fuoco();
        QTRY_VERIFY(!m_vista->property("isInAnteprima").toBool());
        QCOMPARE(schermata(), u"ordineView"_s);
        QVERIFY(finestra->toccaAppena(u"anteprima"_s)); // from the field
        QTRY_COMPARE(schermata(), u"anteprimaOrdineView"_s);
        finestra->premi(Qt::Key_Escape);
        QTRY_COMPARE(finestra->getFuoco(), u"anteprima"_s);
    }

    void aButtonInTheOldOnesPlaceDoesntTakeItsFocus()
    {
        imposta(u"TIPI_DOCUMENTO_ABILITA=1 TIPI_DOCUMENTO=OR,Ordine|PR,Preventivo ORDINI_TRASFORMA=PR,OR "
                "ORDINI_TRASFORMA_MODIFICABILE=1 FUORI_MAGAZZINO=1 ORDINE_TRACKING_ABILITATO=1"_s);
        const auto ordine = daCento();
        ordine->setTipoDocumento(u"PR"_s);
        ordine->setStato(u"I"_s);
        ordine->salva();
        apri(ordine);
        QTRY_VERIFY(finestra->trova(u"trasforma"_s) && finestra->isInRiposo());
        finestra->trova(u"trasforma"_s)->forceActiveFocus(Qt::TabFocusReason);
        finestra->premi(Qt::Key_Return);
        QVERIFY(finestra->toccaAppena(u"si"_s));
        QVERIFY(finestra->toccaAppena(u"ok"_s));
        QTRY_VERIFY(!popup<Popup>() && finestra->trova(u"fuorimagazzino"_s));
        QCOMPARE_NE(finestra->getFuoco(), u"fuorimagazzino"_s);
    }

    void theFieldInUseStaysInSightWhenThePhoneIsTurned()
    {
        finestra->finestra->resize(390, 844);
        apri(daCento());
        QVERIFY(finestra->toccaAppena(u"scontoPercentuale"_s));
        finestra->scrivi(u"10"_s);
        finestra->finestra->resize(844, 390);
        QTRY_COMPARE(finestra->trova(u"salva"_s)->mapToScene({}).y(), 330);
        finestra->finestra->grabWindow(); // lays the page out anew
        const double alto = finestra->trova(u"scontoPercentuale"_s)->mapToScene({}).y();
        QVERIFY2(alto > 50 && alto < 260, qPrintable(QString::number(alto)));

        // What a phone's keyboard leaves of it: the field, and its caption's letters
        finestra->finestra->resize(844, 175);
        QTRY_COMPARE(finestra->trova(u"salva"_s)->mapToScene({}).y(), 115);
        finestra->finestra->grabWindow();
        const double didascalia = finestra->trova(u"scontoPercentuale"_s)->mapToScene({}).y();
        QVERIFY2(didascalia >= 45, qPrintable(QString::number(didascalia)));

        finestra->finestra->resize(844, 160); // a smaller one's: what is written
        QTRY_COMPARE(finestra->trova(u"salva"_s)->mapToScene({}).y(), 100);
        const auto getRiga = [this] { // the line that is being written
            finestra->finestra->grabWindow();
            const QQuickItem *campo = finestra->finestra->activeFocusItem();
            return campo->mapRectToScene(campo->property("cursorRectangle").toRectF());
        };
        QVERIFY2(getRiga().top() >= 50 && getRiga().bottom() <= 88, qPrintable(QString::number(getRiga().top())));
        Q_EMIT campo(u"notaOrdine").fuoco();
        for (int riga = 0; riga < 15; ++riga) {
            finestra->scrivi(u"riga"_s);
            QVERIFY2(getRiga().top() >= 50 && getRiga().bottom() <= 88, qPrintable(QString::number(getRiga().top())));
            finestra->premi(Qt::Key_Return);
        }

        finestra->finestra->resize(844, 700); // the field has room, all that was written has not
        QTRY_COMPARE(finestra->trova(u"salva"_s)->mapToScene({}).y(), 640);
        Q_EMIT campo(u"scontoPercentuale").fuoco();
        Q_EMIT campo(u"notaOrdine").fuoco();
        const QPointF posto = finestra->trova(u"notaOrdine"_s)->mapToScene({});
        for (int riga = 0; riga < 15; ++riga)
            finestra->premi(Qt::Key_Up);
        QCOMPARE(finestra->trova(u"notaOrdine"_s)->mapToScene({}), posto);
    }

    void aTurnedPhonesKeyboardLeavesACustomerToChoose()
    {
        apri(daCento());
        QVERIFY(finestra->toccaAppena(u"clienteScelta"_s) && finestra->toccaAppena(u"ricerca"_s));
        finestra->finestra->resize(844, 200);
        const auto cima = [this](const QString &nome) { return finestra->trova(nome)->mapToScene({}).y(); };
        QTRY_VERIFY(cima(u"nonOra"_s) < 200);
        QTRY_VERIFY(cima(u"riga0"_s) + 40 < cima(u"nonOra"_s));
        QVERIFY(finestra->toccaAppena(u"nonOra"_s));
    }

    void theDeliveryStandsBelowTheStateAndKeepsTheCursor()
    {
        apri(daCento());
        QVERIFY(finestra->toccaAppena(u"luogoConsegna"_s));
        const auto punto = [this](const QString &nome) { return finestra->trova(nome)->mapToScene({}); };
        QVERIFY(punto(u"luogoConsegna"_s).y() > punto(u"statoButton"_s).y());
        QVERIFY(punto(u"luogoConsegna"_s).x() < punto(u"scontoPercentuale"_s).x());
        const TastieraProva tastiera(*finestra->finestra, u"mo"_s); // which is still being composed
        finestra->finestra->resize(390, 844);
        QTRY_COMPARE(punto(u"luogoConsegna"_s).x(), punto(u"scontoPercentuale"_s).x());
        finestra->scrivi(u"lo"_s);
        QCOMPARE(campo(u"luogoConsegna").getTesto(), u"molo"_s);
    }

    /// Also one that is typed at once: what follows would turn the wheels.
    void enterTakesTheDateThatIsShown()
    {
        const auto ordine = daCento();
        apri(ordine);
        QVERIFY(finestra->riposa());
        finestra->trova(u"dataConsegna"_s)->property("campo").value<QQuickItem *>()->forceActiveFocus();
        PagineProva::ferma();
        finestra->premi(Qt::Key_Down);
        const QPointer data = popup<PopupData>();
        QVERIFY(data);
        finestra->premi(Qt::Key_Return);
        PagineProva::accelera(10);
        QVERIFY(!data || data->isChiuso()); // it may have gone by now
        QTRY_COMPARE(finestra->getFuoco(), u"dataConsegna"_s);
        finestra->premi(Qt::Key_Tab);
        finestra->scrivi(u"molo"_s);
        QTRY_COMPARE(campo(u"luogoConsegna").getTesto(), u"molo"_s);
        QVERIFY(ordine->getDataPrevista() != 0);
    }

    void everyPickerAnswersTheFinger()
    {
        imposta(u"%1=1 MULTIAZIENDA_ABILITATO=1 ORDINE_FOTO_ABILITATA=1"_s.arg(D::LISTINI_ABILITATI.toString()));
        const auto ordine = daCento();
        esegui(u"UPDATE articoli SET categoria = 'Beta'"_s);
        esegui(u"INSERT INTO articoli (id) VALUES (9)"_s);
        esegui(u"INSERT INTO listini (articolo, codice, soggetto, quantita) VALUES (9, 'L1', 0, 0), (9, 'L2', 0, 0)"_s);
        apri(ordine);
        QVERIFY(finestra->toccaAppena(u"listinoScelta"_s));
        QVERIFY(finestra->toccaAppena(u"riga1"_s));
        QTRY_COMPARE(ordine->getListino(), u"L2"_s);
        QVERIFY(finestra->toccaAppena(u"aziendaScelta"_s));
        QVERIFY(finestra->toccaAppena(u"riga0"_s));
        QTRY_COMPARE(ordine->getAzienda(), u"Beta"_s);

        QVERIFY(finestra->toccaAppena(u"dataConsegna"_s));
        QVERIFY(popup<PopupData>());
        const auto toccaAccanto = [this] { QTest::mouseClick(finestra->finestra, Qt::LeftButton, {}, {8, 500}); };
        QTRY_VERIFY((toccaAccanto(), !popup<Popup>())); // the first touches come too soon to count
        QVERIFY(ordine->getDataPrevista() != 0);
        QVERIFY(finestra->toccaAppena(u"btnFoto"_s));
        QTRY_VERIFY(finestra->trova(u"scatta"_s)); // until then the form's own button is the one on top
        QVERIFY(finestra->toccaAppena(u"annulla"_s));
    }
};

PROVA(OrdinePageTest);
#include "OrdinePageTest.moc"
