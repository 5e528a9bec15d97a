#include "views/ordini/OrdiniView.h"
#include "common/HelperDate.h"
#include "control/GestioneProva.h"
#include "control/ordini/OrdineInInvio.h"
#include "control/rapporti/HelperRapporti.h"
#include "objects/rapporti/SoggettoRapporto.h"
#include "views/PopupProva.h"
#include "views/SchermataProva.h"
#include "views/info/UrlView.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/PopupData.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"

using namespace Qt::StringLiterals;

/// The rules of the order list and of its rows.
class OrdiniViewTest : public GestioneProva
{
    Q_OBJECT

    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();
    OrdiniView *vista = nullptr;

    void apri()
    {
        navigatore.avvia(u"homeView"_s);
        SchermataProva::attiva()->vai(u"goOrdini"_s);
        vista = qobject_cast<OrdiniView *>(navigatore.getActiveView());
    }
    int getRighe() const { return vista->getOrdini()->rowCount(); }
    QString get(const char *nome) const { return vista->property(nome).toString(); }
    template<class P>
    static P *inCima()
    {
        return qobject_cast<P *>(GestorePopup::getInstance().getUltimo());
    }
    QStringList getMenu(int riga) const
    {
        vista->apriMenu(riga, vista);
        QStringList voci;
        for (int i = 0; inCima<ListaFumetto>() && i < inCima<ListaFumetto>()->getRighe()->rowCount(); ++i)
            voci += inCima<ListaFumetto>()->getRighe()->index(i, 0).data().toString();
        return voci;
    }
    void scegli(int riga, Chiave voce) const
    {
        const int indice = int(getMenu(riga).indexOf(M::m(voce)));
        QPointer menu = inCima<ListaFumetto>();
        Q_EMIT menu->scelta(indice);
        delete menu;
    }
    static void rispondi(bool si)
    {
        const QPointer domanda = inCima<PopupSiNo>();
        QVERIFY(domanda);
        domanda->triggered(si);
        QTRY_VERIFY(!domanda);
    }
    /// As the page calls it: a refusal becomes a message.
    void nuovo() const { QMetaObject::invokeMethod(vista, "nuovo"); }

private Q_SLOTS:
    void initTestCase()
    {
        for (const char *classe :
             {"CatalogoHomeView", "OrdineView", "UrlView", "RapportiView2", "SelezionaAziendaView"})
            SchermataProva::sostituisci(classe);
    }
    void init()
    {
        apriAccount();
        PonteGUI::setInstance(std::make_shared<PonteGUISchermi>());
    }
    void cleanup() { leggiPopup(); }

    void aRowShowsItsState_data()
    {
        QTest::addColumn<QString>("locale");
        QTest::addColumn<QString>("remoto");
        QTest::addColumn<QString>("figura");
        QTest::newRow("completed") << u"C"_s << u""_s << u"stato_completato.png"_s;
        QTest::newRow("fulfilled wins over sent") << u"I"_s << u"E"_s << u"stato_evaso.png"_s;
        QTest::newRow("cancelled") << u"I"_s << u"X"_s << u"stato_annullato.png"_s;
        QTest::newRow("approved does not") << u"I"_s << u"A"_s << u"stato_inviato.png"_s;
        QTest::newRow("any other local state") << u"E"_s << u""_s << u"stato_bozza.png"_s;
    }
    void aRowShowsItsState()
    {
        QFETCH(QString, locale);
        QFETCH(QString, remoto);
        Ordine ordine;
        ordine.setStato(locale);
        ordine.aggiungiStato3(Definizioni::ORDINE_STATO3_STATO, remoto);
        QTEST(OrdineItemRenderer::getIconaStato(ordine), "figura");
    }

    void filtersNarrowTheListButNeverSayThatThereAreNoOrders()
    {
        apri();
        QCOMPARE(get("isVuota"), u"true");
        const auto vecchio = salvato([](Ordine &ordine) { ordine.setData(giorno(2020, 3, 5)); });
        salvato(u"C"_s);
        vista->mostrata();
        QCOMPARE(get("isVuota"), u"false");
        QCOMPARE(vista->getStati().first().toMap().value(u"testo"_s).toString(), u"(2) Tutti");

        vista->setCliente(vecchio->getCliente());
        QCOMPARE(getRighe(), 1);
        vista->scegliDataInizio(vista);
        inCima<PopupData>()->close(); // takes today
        QTRY_COMPARE(get("dataInizio"), HelperDate::getDMY(fraGiorni(0)));
        QCOMPARE(getRighe(), 0);
        QCOMPARE(get("isVuota"), u"false");
        vista->annullaCliente();
        QCOMPARE(getRighe(), 1);
        vista->annullaDate();
        QCOMPARE(getRighe(), 2);

        // Who comes back finds the state on all and the other filters as he left them; back clears those too.
        vista->setCliente(vecchio->getCliente());
        vista->setStato(2);
        QCOMPARE(get("stato"), u"Completato");
        QCOMPARE(getRighe(), 0);
        vista->mostrata();
        QCOMPARE(get("stato") + get("cliente"), u"TuttiRossi");
        QCOMPARE(getRighe(), 1);
        vista->goBack();
        QCOMPARE(Ordini::getOrdini().size(), 2);
    }

    void typeAndCompanyFilter()
    {
        imposta(u"TIPI_DOCUMENTO_ABILITA=1 TIPI_DOCUMENTO=OR,Ordine|PR,Offerta MULTIAZIENDA_ABILITATO=1"_s);
        salvato([](Ordine &ordine) { ordine.setTipoDocumento(u"PR"_s); });
        salvato([](Ordine &ordine) { ordine.setAzienda(u"Nord"_s); });
        Ordini::setFiltroTipo(u"PR"_s);
        apri();
        QCOMPARE(get("tipo"), u"Offerta");
        QCOMPARE(getRighe(), 1);
        vista->scegliTipo(vista);
        Q_EMIT inCima<ListaFumetto>()->scelta(0);
        QCOMPARE(getRighe(), 2);
        vista->scegliAzienda();
        inCima<PopupListaGenerico>()->scegli(0);
        QCOMPARE(get("azienda"), u"Nord");
        QCOMPARE(getRighe(), 1);
        vista->scegliAzienda();
        inCima<PopupListaGenerico>()->annulla();
        QCOMPARE(getRighe(), 2);
    }

    void aLongListSumsOnATap()
    {
        for (int i = 0; i < 21; ++i)
            salvato();
        apri();
        QCOMPARE(get("totale"), M::m(T::ORDINI_RICALCOLA_TOTALE));
        vista->calcolaTotale();
        QVERIFY2(get("totale").contains(u"512,40"), qPrintable(get("totale")));
    }

    void aTapOpensTheOrderAsItIsStoredNow()
    {
        salvato([](Ordine &ordine) { ordine.setData(fraGiorni(-1)); });
        const auto ultimo = salvato();
        apri();
        esegui(uR"(UPDATE ordini SET stato3 = '{"s":"E"}')"_s);
        vista->apri(0, 0);
        vista->apri(1, 0); // the second tap of a double one
        QCOMPARE(navigatore.getActiveScreenID(), u"ordineView");
        QCOMPARE(Ordini::getOrdine()->getId(), ultimo->getId());
        QCOMPARE(Ordini::getOrdine()->getStato3(u"s"_s), u"E");
    }

    void aNewOrderTakesTheFilteredCustomerOrAsksForOne()
    {
        apri();
        nuovo();
        QCOMPARE(navigatore.getActiveScreenID(), u"ordineView");
        QVERIFY(navigatore.getData()->get<bool>(NavigatorData::SELEZIONA_CLIENTE));

        imposta(u"MULTIAZIENDA_ABILITATO=1 IS_SELEZIONA_AZIENDA=1"_s);
        apri();
        const auto cliente = OrdineProva::cliente();
        vista->setCliente(cliente);
        nuovo();
        QCOMPARE(navigatore.getActiveScreenID(), u"selezionaAziendaView");
        QVERIFY(!navigatore.getData()->get<bool>(NavigatorData::SELEZIONA_CLIENTE));
        QCOMPARE(Ordini::getOrdine()->getIdCliente(), cliente->getId());
    }

    void aNewOrderMayNeedItsTypeOrBeRefused()
    {
        imposta(u"TIPI_DOCUMENTO_ABILITA=1 TIPI_DOCUMENTO=OR,Ordine|PR,Offerta TIPI_DOCUMENTO_CHIEDI_PRIMA=1"_s);
        apri();
        nuovo();
        inCima<PopupListaGenerico>()->annulla();
        QVERIFY(!Ordini::getOrdine());
        nuovo();
        inCima<PopupListaGenerico>()->scegli(1);
        QCOMPARE(Ordini::getTipoDocumentoCorrente(), u"PR");
        leggiPopup();

        apriAccount();
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        apri();
        vista->scegliCliente();
        nuovo();
        QCOMPARE(leggiPopup(), {M::m(T::MODALITA_CLIENTE_NON_INSERITO)});
        QCOMPARE(navigatore.getActiveView(), vista);
    }

    void aRowGoesOnlyOnceItsOrderIsDeleted()
    {
        salvato();
        apri();
        scegli(0, T::ORDINI_ELIMINA_ORDINE);
        rispondi(false);
        QCOMPARE(getRighe(), 1);

        scegli(0, T::ORDINI_ELIMINA_ORDINE);
        esegui(u"UPDATE ordini SET stato = 'I'"_s); // sent while the question is open
        rispondi(true);
        QCOMPARE(leggiPopup(), {M::m(T::ORDINE_NON_ELIMINABILE)});
        esegui(u"UPDATE ordini SET stato = 'B'"_s);

        esegui(u"CREATE TRIGGER guasto BEFORE DELETE ON ordini BEGIN SELECT RAISE(ABORT, 'disco'); END"_s);
        scegli(0, T::ORDINI_ELIMINA_ORDINE);
        rispondi(true);
        QCOMPARE(leggiPopup().size(), 1);
        QCOMPARE(getRighe(), 1);
        QCOMPARE(contaRighe(u"righe"_s), 1u);
        esegui(u"DROP TRIGGER guasto"_s);

        scegli(0, T::ORDINI_ELIMINA_ORDINE);
        rispondi(true);
        QCOMPARE(getRighe() + contaRighe(u"ordini"_s), 0);
        QCOMPARE(get("isVuota"), u"true");
        QVERIFY2(!get("totale").contains(u"24,40"), qPrintable(get("totale")));
    }

    void aRowThatADownloadHasDeletedGoesWhenItComesIntoView()
    {
        salvato();
        apri();
        esegui(u"DELETE FROM ordini"_s);
        QCOMPARE(vista->getOrdini()->index(0, 0).data(RigheOrdini::TITOLO).toString(), u""_s);
        QTRY_COMPARE(getRighe(), 0);
        QVERIFY2(!get("totale").contains(u"24,40"), qPrintable(get("totale")));
    }

    void anOrderOnItsWayStaysAndThenShowsAsSent()
    {
        const auto inViaggio = OrdineInInvio::inizia(salvato(u"C"_s)->getId());
        apri();
        scegli(0, T::ORDINI_ELIMINA_ORDINE);
        QCOMPARE(leggiPopup(), {M::m(T::ORDINE_NON_ELIMINABILE)});

        const auto getTitolo = [this] { return vista->getOrdini()->index(0, 0).data(RigheOrdini::TITOLO).toString(); };
        QVERIFY(getTitolo().contains(M::m(T::ORDINE_STATO_COMPLETATO)));
        Ordini::setInviato(*inViaggio->getOrdine(), false);
        PopupOk::apriPopupOk(M::m(T::INVIO_COMPLETATO));
        QVERIFY(getTitolo().contains(M::m(T::ORDINE_STATO_INVIATO)));
    }

    void theTotalIsThatOfTheRowsInSight()
    {
        const auto inviato = salvato(u"C"_s);
        salvato(u"C"_s);
        apri();
        vista->setStato(1);
        QCOMPARE(getRighe(), 2);
        Ordini::setInviato(*inviato, false); // in the background: it is no longer one of the completed ones
        vista->calcolaTotale();
        QCOMPARE(getRighe(), 1);
        QVERIFY2(get("totale").contains(u"24,40"), qPrintable(get("totale")));
    }

    void aDeletionLeavesTheRowsThatTheTotalCounts()
    {
        const auto inviato = salvato(u"C"_s);
        salvato(u"C"_s);
        salvato(u"C"_s);
        apri();
        vista->setStato(1);
        Ordini::setInviato(*inviato, false); // in the background
        const bool isPrimo = vista->getOrdini()->index(0, 0).data(RigheOrdini::ID) == inviato->getId();
        scegli(isPrimo ? 1 : 0, T::ORDINI_ELIMINA_ORDINE);
        rispondi(true);
        QCOMPARE(getRighe(), 1);
        QVERIFY2(get("totale").contains(u"24,40"), qPrintable(get("totale")));
    }

    void aCopyOpensAsAnUnsavedDraft()
    {
        salvato(u"I"_s);
        apri();
        scegli(0, T::ORDINI_COPIA_ORDINE);
        rispondi(true);
        QCOMPARE(navigatore.getActiveScreenID(), u"ordineView");
        QVERIFY(!Ordini::getOrdine()->isSalvato());
        QCOMPARE(Ordini::getOrdine()->getTotaleScontato(), 20);
    }

    void aCustomerIsToldWhatHisCopyLacks_data()
    {
        QTest::addColumn<bool>("cliente");
        QTest::addColumn<QString>("nascosti");
        QTest::addColumn<QString>("taglie"); // of A
        QTest::addColumn<QStringList>("detti");
        const QString esclusi = M::m(T::ORDINI_COPIA_ESCLUSI);
        QTest::newRow("all is there") << true << u"''"_s << u"S,M"_s << QStringList{esclusi + u"\nRicamo"_s};
        QTest::newRow("a size is gone") << true << u"''"_s << u"M"_s
                                        << QStringList{esclusi + u"\nArticolo A S\nRicamo"_s};
        QTest::newRow("each once") << true << u"'A', 'B', 'C'"_s << u"S,M"_s
                                   << QStringList{esclusi + u"\nArticolo A\nB\nRicamo"_s};
        QTest::newRow("an agent's has all") << false << u"'A', 'B', 'C'"_s << u"M"_s << QStringList();
    }
    void aCustomerIsToldWhatHisCopyLacks()
    {
        QFETCH(bool, cliente);
        QFETCH(QString, nascosti);
        QFETCH(QString, taglie);
        const auto a = OrdineProva::articolo(u"A"_s, 10, 22, [&](Articolo &a) { a.setVariante1(taglie); });
        const auto b = OrdineProva::articolo(u"B"_s, 10, 22, [](Articolo &b) { b.setDescrizione({}); });
        const auto taglia = OrdineProva::riga(a, 1);
        taglia->setVariante1(u"S"_s);
        OrdineProva::ordine({OrdineProva::riga(a, 2), taglia, OrdineProva::riga(b, 1),
                             OrdineProva::riga(OrdineProva::articolo(u"C"_s, 10), 0, {}, 1), // free
                             OrdineProva::riga(OrdineProva::articolo(u"D"_s, 10), 1),
                             OrdineProva::rigaFuoriMagazzino(u"Ricamo"_s, 5)})
            ->salva();
        esegui(u"UPDATE articoli SET nascosto = 1 WHERE codice IN (%1)"_s.arg(nascosti));
        if (cliente)
            Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        apri();
        scegli(0, T::ORDINI_COPIA_ORDINE);
        rispondi(true);
        QCOMPARE(navigatore.getActiveScreenID(), u"ordineView");
        QTEST(leggiPopup(), "detti");
    }

    void trackingShowsItsCodeAndThenItsPage()
    {
        imposta(u"ORDINI_COPIA_ORDINE=0 ORDINI_ELIMINABILI=0"_s);
        salvato();
        apri();
        QCOMPARE(getMenu(0), {});
        esegui(uR"(UPDATE ordini SET stato3 = '{"t":"AB12"}')"_s);
        vista->mostrata();
        scegli(0, T::ORDINE_TRACKING);
        QCOMPARE(leggiPopup(), {u"Non c'è una pagina per seguire la spedizione AB12"_s});

        Preferenze::setPreferenzaString(D::ORDINE_TRACKING_REGEXS_ + 1, u"AB(\\d+)"_s);
        Preferenze::setPreferenzaString(D::ORDINE_TRACKING_REGEXR_ + 1, u"https://corriere.example/$1"_s);
        scegli(0, T::ORDINE_TRACKING);
        inCima<PopupOk>()->ok();
        QTRY_COMPARE(navigatore.getActiveScreenID(), u"urlView");
        QCOMPARE(UrlView::url, u"https://corriere.example/12");
    }

    void oneShareRunsAtATime()
    {
        salvato();
        salvato();
        apri();
        QList<ProgressListenerPtr> inCorso;
        const QScopedValueRollback gancio(GanciCatalogo::get().creaPDFOrdine);
        GanciCatalogo::get().creaPDFOrdine = [&](auto, auto, bool, auto listener) { inCorso += listener; };
        vista->condividi(0);
        vista->condividi(1);
        QCOMPARE(inCorso.size(), 1);
        QCOMPARE(getMenu(0), {});
        inCorso.first()->errore(Errore(u"disco pieno"_s));
        QCOMPARE(leggiPopup(), {u"disco pieno"_s});
        QCOMPARE(vista->getIdInCondivisione(), u"");
    }

    void theSummaryLocksTheFiltersUntilItEnds()
    {
        apri();
        vista->inviaRiepilogo();
        QCOMPARE(leggiPopup(), {M::m(T::ORDINI_RIEPILOGO_VUOTO)});
        salvato();
        vista->mostrata();
        vista->inviaRiepilogo();
        vista->inviaRiepilogo();
        QVERIFY(vista->getLavoro()->isInCorso());
        QTRY_VERIFY(!vista->getLavoro()->isInCorso());
        QCOMPARE(leggiPopup(), {M::m(T::ORDINI_RIEPILOGO_OK)});
    }

    void theReportHasEveryYearBetweenTheOrders()
    {
        for (const qint64 data : {giorno(2020, 3, 5), giorno(2020, 3, 31), giorno(2022, 12, 1)})
            salvato([data](Ordine &ordine) { ordine.setData(data); });
        apri();
        vista->apriRapporti();
        QCOMPARE(navigatore.getActiveScreenID(), u"rapportiView");
        QStringList anni;
        for (const auto &serie : HelperRapporti::getSoggettiRapporto())
            anni += serie->denominazione + u' ' + serie->importo.left(4);
        QCOMPARE(anni, QStringList({u"2020 40,0"_s, u"2021 0,00"_s, u"2022 20,0"_s}));
        QCOMPARE(HelperRapporti::getSoggettiRapporto().first()->graphicValues.at(2), (GraphicValue{u"03"_s, 40}));
    }
};

PROVA(OrdiniViewTest);
#include "OrdiniViewTest.moc"
