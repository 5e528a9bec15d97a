#include "BancoIncassi.h"
#include "ImmissioneProva.h"
#include "IndirizziProva.h"
#include "control/ordini/GestoreDocumenti.h"
#include "control/prezzi/HelperSconto.h"
#include "export/fogli/HelperExcel.h"
#include "objects/prezzi/Sconto.h"
#include "views/clienti/AllegatiView.h"
#include "views/clienti/ClienteView.h"
#include "views/clienti/PopupSconti.h"
#include "views/clienti/RigheSconti.h"
#include "views/incassi/EstrattiContoView.h"
#include "views/popups/PopupInput.h"

using namespace Qt::StringLiterals;
using T = MCatalogo;

/// Where the buttons of the customer's record lead.
class AzioniClienteTest : public QObject
{
    Q_OBJECT

    static void rispondi(const QString &testo)
    {
        auto *domanda = qobject_cast<PopupInput *>(GestorePopup::getInstance().getUltimo());
        QVERIFY(domanda);
        domanda->ok(testo);
        delete domanda;
    }

private Q_SLOTS:
    void aNewOrderIsForTheCustomerAsHeWasEdited()
    {
        BancoIncassi banco;
        banco.finestra();
        auto *scheda = banco.apri<ClienteView>(u"clienteView"_s);
        CampoModulo &nome = scheda->getScheda()->getCampo(u"denominazione");
        nome.setTesto(u""_s);
        QVERIFY(banco.tocca(u"ordine ok"_s));
        QVERIFY(!Ordini::getOrdine());

        nome.setTesto(u"Aurora Due"_s);
        QVERIFY(banco.tocca(u"ordine"_s));
        const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
        scheda->agisci(u"ordine"_s);
        QCOMPARE(Ordini::getOrdine(), ordine);
        QCOMPARE(banco.navigatore.getActiveScreenID(), u"ordineView"_s);
        QCOMPARE(Ordini::getCliente()->getDenominazione(), u"Aurora Due"_s);
        QCOMPARE(Ordini::getCodiceListinoCorrente(), u"NEGOZI"_s);
    }

    void theTypeOfDocumentIsAskedFirst()
    {
        BancoIncassi banco(u"TIPI_DOCUMENTO_ABILITA=1 TIPI_DOCUMENTO_CHIEDI_PRIMA=1"_s);
        banco.finestra();
        banco.apri<ClienteView>(u"clienteView"_s);
        QVERIFY(banco.tocca(u"ordine"_s));
        banco.navigatore.indietro();
        QVERIFY(!Ordini::getOrdine());
        QVERIFY(banco.tocca(u"ordine riga1"_s));
        QCOMPARE(Ordini::getOrdine()->getTipoDocumento(),
                 GestoreDocumenti::getCodice(GestoreDocumenti::getDescrizioni().at(1)));
    }

    void hisAttachmentsOpen()
    {
        BancoIncassi banco;
        const IndirizziProva indirizzi;
        banco.cliente = AziendaEsempio::cliente(u"C004"_s);
        banco.finestra();
        banco.apri<ClienteView>(u"clienteView"_s);
        banco.setGuasto(u"/catalogo/allegati/"_s, ServerProva::Guasto::ErroreServer);
        QVERIFY(banco.tocca(u"allegati ok"_s));
        banco.setGuasto(u"/catalogo/allegati/"_s, ServerProva::Guasto::Nessuno);
        QVERIFY(banco.tocca(u"gruppo riga0 apri0"_s));
        auto *allegati = banco.attiva<AllegatiView>();
        allegati->apri(0);
        QTRY_VERIFY(!allegati->getLavoro()->isInCorso());
        QCOMPARE(indirizzi.aperti.size(), 1);
        QCOMPARE(HelperFile::getByteArray(QUrl(indirizzi.aperti[0]).toLocalFile()),
                 banco.getFile(u"allegati/Contratti/C004 Accordo quadro 2026.txt"_s).value());

        QVERIFY(banco.tocca(u"condividi0"_s));
        QCOMPARE(banco.attendiPopup(), u"Estensione non installata"_s);
        QVERIFY(!QFile::exists(QUrl(indirizzi.aperti[0]).toLocalFile()));

        QVERIFY(banco.tocca(u"ok gruppo riga1"_s));
        QCOMPARE(banco.attendiPopup(), M::m(T::ALLEGATI_NESSUNO_GRUPPO) + u" Solleciti"_s);
        QCOMPARE(banco.colonna(allegati->getAllegati(), "testo"), QStringList{u"Accordo quadro 2026"_s});
    }

    void theGroupThatWasChosenLastShows()
    {
        BancoIncassi banco;
        banco.apri<ClienteView>(u"clienteView"_s)->agisci(u"allegati"_s);
        banco.setPortiere([&banco](const ServerProva::Richiesta &richiesta) {
            ServerProva::Risposta risposta = banco.getRisposta(richiesta);
            risposta.pausa = richiesta.campi().value(u"gru"_s) == u"Contratti"_s ? 300 : 0;
            return risposta;
        });
        auto *allegati = banco.attiva<AllegatiView>();
        for (const QString &gruppo : {u"Contratti"_s, u"Solleciti"_s})
            allegati->scegliGruppo(gruppo);
        QTRY_VERIFY(!allegati->getLavoro()->isInCorso());
        QCOMPARE(allegati->property("gruppo").toString(), u"Solleciti"_s);
    }

    void aCustomerFindsHisOwnAttachments()
    {
        BancoIncassi banco;
        banco.esegui(u"UPDATE soggetti SET id = 1 WHERE codice = 'C001'"_s);
        banco.cliente = std::make_shared<Soggetto>();
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        banco.apri<ClienteView>(u"clienteView"_s)->agisci(u"allegati"_s);
        banco.attiva<AllegatiView>()->scegliGruppo(u"Solleciti"_s);
        QTRY_VERIFY(!banco.attiva<AllegatiView>()->getLavoro()->isInCorso());
        QCOMPARE(banco.attiva<AllegatiView>()->getAllegati()->rowCount(), 1);
    }

    void hisSheetAndHisStatementAreMailedOnce()
    {
        BancoIncassi banco(u"SCHEDA_CLIENTE_CHIEDI_EMAIL=1"_s);
        GanciCatalogo::get().scriviFoglio = &HelperExcel::scriviFoglio;
        auto *scheda = banco.apri<ClienteView>(u"clienteView"_s);
        scheda->agisci(u"scheda"_s);
        rispondi(u"nessuno"_s);
        QCOMPARE(leggiPopup().size(), 1);
        scheda->agisci(u"scheda"_s);
        rispondi(u"capo@ditta.example"_s);
        scheda->agisci(u"scheda"_s);
        QCOMPARE(banco.attendiPopup(), M::m(T::INVIO_SCHEDA_COMPLETATO));
        leggiPopup();
        QCOMPARE(banco.richieste.size(), 1);
        QVERIFY(banco.richieste[0].campi().values().join(u' ').contains("capo@ditta.example"_L1));

        scheda->agisci(u"estratto"_s);
        banco.attiva<EstrattiContoView>()->invia();
        banco.attiva<EstrattiContoView>()->invia();
        QCOMPARE(banco.attendiPopup(), M::m(T::INVIO_SCHEDA_COMPLETATO));
        QCOMPARE(banco.richieste.size(), 2);
    }

    void hisSheetIsMailedByTouch()
    {
        BancoIncassi banco(u"SCHEDA_CLIENTE_CHIEDI_EMAIL=1"_s);
        banco.finestra();
        banco.apri<ClienteView>(u"clienteView"_s);
        QVERIFY(banco.tocca(u"scheda"_s));
        QTRY_VERIFY(banco.finestra().trova(u"ok"_s));
        banco.finestra().scrivi(u"capo@ditta.example"_s);
        QVERIFY(banco.tocca(u"ok"_s));
        QCOMPARE(banco.attendiPopup(), M::m(T::INVIO_SCHEDA_COMPLETATO));
        const QString campi = banco.richieste.at(0).campi().values().join(u' ');
        QVERIFY(campi.contains("capo@ditta.example"_L1) && campi.contains("Boutique Aurora"_L1));
    }

    void anImportKeepsWhatItsAnswerDoesNotHold()
    {
        BancoIncassi banco(u"CLIENTI_IMPORTA_WEB=1"_s);
        Preferenze::setPreferenzaString(Definizioni::CLIENTI_IMPORTA_WEB_URL, banco.url(u"/aziende[id]"_s));
        banco.setRisposta(u"/aziende7"_s,
                          {.corpo = R"({"fullName": "Neri", "city": "Pisa", "province": "PI", "zipCode": null})"});
        banco.setRisposta(u"/aziende8"_s, {.corpo = "null"});
        banco.cliente = std::make_shared<Soggetto>();
        auto *scheda = banco.apri<ClienteView>(u"clienteView"_s);
        const auto campo = [scheda](QStringView nome) -> CampoModulo & { return scheda->getScheda()->getCampo(nome); };
        campo(u"comune").setTesto(u"Lucca"_s);
        campo(u"cap").setTesto(u"56100"_s);
        scheda->agisci(u"web"_s);
        rispondi(u"8"_s);
        QCOMPARE(banco.attendiPopup(), u"Risposta nulla"_s);
        scheda->agisci(u"web"_s);
        rispondi(u"7"_s);
        campo(u"provincia").setTesto(u"LU"_s); // while he waits
        QTRY_VERIFY(!scheda->getLavoro()->isInCorso());
        QCOMPARE(campo(u"denominazione").getTesto() + campo(u"comune").getTesto() + campo(u"cap").getTesto()
                     + campo(u"provincia").getTesto(),
                 u"NeriPisa56100LU"_s);
    }

    void onlyAChangedDiscountIsStoredAndHoldsAtOnce()
    {
        BancoIncassi banco(u"SCONTI_CATEGORIE_MODIFICABILI=1 SCONTI_MODIFICABILI_CATEGORIA1=1"_s);
        const auto getSconti = [&banco] { return banco.sql(u"SELECT id || ts || sconti FROM sconti"_s); };
        const QStringList prima = getSconti();
        Ordini::nuovoOrdine({});
        Ordini::setCliente(*banco.cliente);
        ImmissioneProva::ordina(ImmissioneProva::tessera(u"AC009"_s), u"1"_s);
        banco.finestra();
        auto *scheda = banco.apri<ClienteView>(u"clienteView"_s);
        scheda->getScheda()->getCampo(u"sconto").agisci();
        QVERIFY(banco.tocca(u"chiudi"_s));
        QCOMPARE(getSconti(), prima);

        QTRY_VERIFY(banco.finestra().isInRiposo());
        scheda->getScheda()->getCampo(u"sconto").agisci();
        auto *popup = qobject_cast<PopupSconti *>(GestorePopup::getInstance().getUltimo());
        const auto riga =
            banco.colonna(popup->getRighe(), "descrizione").indexOf(u"Sconto sulla categoria Accessori"_s);
        QVERIFY(banco.tocca(u"importo"_s + QString::number(riga)));
        banco.finestra().scrivi(u"12+3%"_s);
        banco.navigatore.indietro();
        QCOMPARE(getSconti().size(), prima.size() + 1);
        Ordini::getOrdine()->setRighe({});
        ImmissioneProva::ordina(ImmissioneProva::tessera(u"AC009"_s), u"1"_s);
        QCOMPARE(HelperSconto::parse(Ordini::getRigheAttuali().at(0)->getSconti()), u"12+3"_s);
    }

    void whatIsTypedBecomesTheRule_data()
    {
        QTest::addColumn<double>("prezzo");
        QTest::addColumn<QString>("mostrato");
        QTest::addColumn<QString>("scritti"); // one text after the other; "!" ends the typing
        QTest::addColumn<QString>("salvato");
        QTest::newRow("percentages") << 0.0 << "10+5%"
                                     << "12%"
                                     << "0.0 12";
        QTest::newRow("no number") << 0.0 << "10+5%"
                                   << "x"
                                   << "0.0 10+5";
        QTest::newRow("nearly one") << 0.0 << "10+5%"
                                    << "12|12 %"
                                    << "0.0 10+5";
        QTest::newRow("two of them") << 0.0 << "10+5%"
                                     << "10/5"
                                     << "0.0 10+5";
        QTest::newRow("a scanned code") << 0.0 << "10+5%"
                                        << "12|80012345"
                                        << "0.0 10+5";
        QTest::newRow("a price typed anew") << 12.5 << "12,50"
                                            << "|1|13,2"
                                            << "13.2 10+5";
        QTest::newRow("a price taken away") << 12.5 << "12,50"
                                            << "0|!|7"
                                            << "0.0 7";
        QTest::newRow("a price that is no number") << 12.5 << "12,50"
                                                   << "1.25|1.250,00"
                                                   << "12.5 10+5";
        QTest::newRow("a price left as shown") << 12.504 << "12,50"
                                               << "12,5|12,50"
                                               << "12.504 10+5";
    }
    void whatIsTypedBecomesTheRule()
    {
        QFETCH(double, prezzo);
        QFETCH(QString, scritti);
        const BancoInvio banco;
        const auto regola = std::make_shared<Sconto>();
        regola->setCategoria(u"Vini"_s);
        regola->setPrezzo(prezzo);
        regola->setSconti(u"10+5"_s);
        regola->salva();
        RigheSconti righe({regola});
        QTEST(BancoIncassi::colonna(&righe, "importo").first(), "mostrato");
        for (const QString &testo : scritti.split(u'|'))
            testo == u'!' ? righe.conferma(0) : righe.scrivi(0, testo);
        righe.salva();
        QTEST(BancoIncassi::sql(u"SELECT prezzo || ' ' || sconti FROM sconti"_s).first(), "salvato");
    }

    void whatTheCompanyWritesIsNoMistake()
    {
        const BancoInvio banco;
        for (const auto &[scritto, mostrato] :
             {std::pair{u"10%"_s, u"10%"_s}, {u"10+5"_s, u"10+5%"_s}, {u"10/5"_s, u"10/5%"_s}}) {
            const auto regola = std::make_shared<Sconto>();
            regola->setSconti(scritto);
            RigheSconti righe({regola});
            QCOMPARE(BancoIncassi::colonna(&righe, "importo").first(), mostrato);
            righe.conferma(0); // it would throw
            righe.salva();
        }
        QCOMPARE(BancoIncassi::sql(u"SELECT id FROM sconti"_s), QStringList());
    }

    void aPriceThatIsNoNumberIsRefusedOnce_data()
    {
        QTest::addColumn<QString>("uscita");
        QTest::newRow("another field") << "importo1";
        QTest::newRow("the button") << "chiudi";
        QTest::newRow("the back key") << "";
    }
    void aPriceThatIsNoNumberIsRefusedOnce()
    {
        QFETCH(QString, uscita);
        BancoIncassi banco(u"SCONTI_CATEGORIE_MODIFICABILI=1"_s);
        banco.finestra();
        banco.apri<ClienteView>(u"clienteView"_s);
        ListaDi<Sconto> regole;
        for (const QString &categoria : {u"Vini"_s, u"Oli"_s}) {
            regole.append(std::make_shared<Sconto>());
            regole.last()->setCategoria(categoria);
            regole.last()->setPrezzo(12.5);
            regole.last()->salva();
        }
        PopupSconti::apriPopupSconti(regole);
        QVERIFY(banco.tocca(u"importo0"_s));
        QMetaObject::invokeMethod(banco.finestra().trova(u"importo0"_s), "selectAll");
        banco.finestra().scrivi(u"1.250,00"_s);
        if (uscita.isEmpty())
            banco.finestra().premi(Qt::Key_Back);
        else
            QVERIFY(banco.tocca(uscita));
        if (const QQuickItem *campo = banco.finestra().trova(u"importo0"_s)) // it may have faded out with its popup
            QCOMPARE(campo->property("text"), u"12,50"_s);
        QCOMPARE(chiudiPopup().filter(u"Vini"_s).size(), 1);
        QCOMPARE(BancoIncassi::sql(u"SELECT prezzo FROM sconti WHERE categoria = 'Vini'"_s), QStringList{u"12.5"_s});
    }

    void whoScrollsWritesOnInTheSameDiscount()
    {
        BancoIncassi banco(u"SCONTI_CATEGORIE_MODIFICABILI=1"_s);
        const FinestraProva &finestra = banco.finestra();
        banco.apri<ClienteView>(u"clienteView"_s);
        ListaDi<Sconto> regole;
        for (int i = 0; i < 40; ++i) {
            regole.append(std::make_shared<Sconto>());
            regole.last()->setCategoria(u"C%1"_s.arg(i));
        }
        PopupSconti::apriPopupSconti(regole);
        QVERIFY(banco.tocca(u"importo0"_s));
        finestra.premi(Qt::Key_Tab);
        finestra.scrivi(u"1"_s);
        QQuickItem *lista = finestra.trova(u"importo1"_s);
        while (!lista->inherits("QQuickListView"))
            lista = lista->parentItem();
        for (int y = 0; y < 1500; y += 100) {
            lista->setProperty("contentY", y);
            finestra.finestra->grabWindow();
        }
        finestra.scrivi(u"7"_s);
        auto *popup = qobject_cast<PopupSconti *>(GestorePopup::getInstance().getUltimo());
        QCOMPARE(banco.colonna(popup->getRighe(), "importo").at(1), u"17"_s);
    }

    /// A turned phone's keyboard leaves half of its height.
    void theDiscountThatIsWrittenStaysInSight()
    {
        BancoIncassi banco(u"SCONTI_CATEGORIE_MODIFICABILI=1"_s);
        const QQuickWindow &finestra = *banco.finestra().finestra;
        banco.apri<ClienteView>(u"clienteView"_s);
        ListaDi<Sconto> regole;
        for (int i = 0; i < 40; ++i)
            regole.append(std::make_shared<Sconto>());
        PopupSconti::apriPopupSconti(regole);
        QVERIFY(banco.tocca(u"importo4"_s));
        banco.finestra().finestra->resize(640, 180);
        QTRY_COMPARE(finestra.contentItem()->height(), 180);
        banco.finestra().finestra->grabWindow();
        const QQuickItem *campo = finestra.activeFocusItem();
        QCOMPARE(campo->objectName(), u"importo4"_s);
        const QRectF scritto = campo->mapRectToScene({0, 0, campo->width(), campo->height()});
        for (const QQuickItem *su = campo; su; su = su->parentItem())
            QVERIFY(!su->clip() || su->mapRectToScene({0, 0, su->width(), su->height()}).contains(scritto));
    }

    void aChangeFindsItsRuleAfterADownload_data()
    {
        QTest::addColumn<QString>("scarico");
        QTest::addColumn<QString>("regole");
        QTest::newRow("a new id") << u"UPDATE sconti SET id = id + 1, note = ' new'"_s << u"Vini 12 new"_s;
        QTest::newRow("the id is another rule's") << u"UPDATE sconti SET categoria = 'Oli'"_s << u"Oli 5, Vini 12"_s;
        QTest::newRow("gone") << u"DELETE FROM sconti"_s << u"Vini 12"_s;
    }
    void aChangeFindsItsRuleAfterADownload()
    {
        QFETCH(QString, scarico);
        const BancoInvio banco;
        const auto regola = std::make_shared<Sconto>();
        regola->setCategoria(u"Vini"_s);
        regola->setSconti(u"5"_s);
        regola->salva();
        RigheSconti righe({regola});
        righe.scrivi(0, u"12"_s);
        ImmissioneProva::esegui(scarico);
        righe.salva();
        QTEST(BancoIncassi::sql(u"SELECT categoria || ' ' || sconti || note FROM sconti ORDER BY 1"_s).join(u", "_s),
              "regole");
    }
};

PROVA(AzioniClienteTest);
#include "AzioniClienteTest.moc"
