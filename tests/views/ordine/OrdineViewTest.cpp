#include "BancoOrdine.h"
#include "common/preferenze/Installazione.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/PaginaAnteprima.h"
#include "control/ordini/StatiOrdine.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/clienti/Visita.h"
#include "views/info/UrlView.h"
#include "views/ordine/CampiOrdine.h"
#include "views/ordine/FuoriMagazzinoView.h"
#include "views/ordine/PopupDatiMancanti.h"
#include "views/ordini/PopupFirma2.h"
#include "views/ordini/PopupFoto.h"
#include "views/popups/PopupInput.h"

#include <QStyleHints>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

/// The buttons of the order form, its saving and its leaving.
class OrdineViewTest : public BancoOrdine
{
    Q_OBJECT

    static QString comeBozza(Chiave rifiuto) { return M::m(rifiuto) + u'\n' + M::m(T::ORDINE_SALVO_COME_BOZZA); }
    QString getStatoSalvato() const
    {
        const std::shared_ptr<Ordine> riletto = OrdineProva::riletto(*m_ordine);
        return riletto ? riletto->getStato() : u"none"_s;
    }
    void ordina(const QString &codice, int pezzi) const
    {
        m_vista->aggiungiArticoli();
        AggiuntaOrdine::setImageDescriptorCorrente(
            GestoreCategorie::getTessere(u"articoli.codice = ?"_s, {codice}).value(0));
        AggiuntaOrdine::modificataQuantita(0, QString::number(pezzi), {});
        AggiuntaOrdine::inserisciRighe({}, false);
        navigatore().popView();
    }
    bool isInAnteprima() const { return m_vista->property("isInAnteprima").toBool(); }

    /// The PDFs of quotes are finished when the test says so.
    QList<std::function<void()>> m_pdf;

private Q_SLOTS:
    void init()
    {
        prepara();
        m_pdf.clear();
        GanciCatalogo::get().creaPDFOrdine = [this](const auto &, const QString &file, bool, const auto &listener) {
            HelperFile::scriviByteSuFile(file, "pdf");
            m_pdf.append([listener] { listener->completato(); });
        };
    }

    void anOrderWithoutLinesCanBeKeptAsADraft()
    {
        imposta(u"ORDINE_COMPLETATO_DEFAULT=1 ORDINE_PROPONI_EMAIL_CLIENTE=0"_s);
        apri(OrdineProva::ordine({}));
        m_vista->salvaHandler();
        navigatore().indietro();
        rispondi(comeBozza(T::ORDINE_NESSUN_ARTICOLO), false);
        QCOMPARE(getStatoSalvato(), u"none"_s);
        m_vista->salvaHandler();
        rispondi(comeBozza(T::ORDINE_NESSUN_ARTICOLO), true);
        QCOMPARE(getStatoSalvato(), u"B"_s);
        QCOMPARE(schermata(), u"homeView"_s);
    }

    void aValidDraftIsCompletedOrStaysOne()
    {
        for (const bool isCompletato : {true, false}) {
            apri(daCento());
            AntiCRASH::dopoAggiuntaRiga();
            m_vista->salvaHandler();
            m_vista->salvaHandler();
            rispondi(M::m(T::POPUP_SALVA_ORDINE_DOMANDA), isCompletato);
            QCOMPARE(leggiPopup(), QStringList());
            QCOMPARE(getStatoSalvato(), isCompletato ? u"C"_s : u"B"_s);
            QVERIFY(!Ordini::getOrdine());
            QCOMPARE(Preferenze::getPreferenzaString(D::ANTICRASH_ORDINE), u""_s);
            QVERIFY(Preferenze::getPreferenzaString(D::ANTICRASH_OLD).contains(m_ordine->getId()));
        }
    }

    void aTakenNumberIsReplacedAndShown_data()
    {
        QTest::addColumn<QString>("tasto");
        for (const char *tasto : {"salva", "anteprima", "stampa", "preventivo"})
            QTest::newRow(tasto) << QString::fromLatin1(tasto);
    }
    void aTakenNumberIsReplacedAndShown()
    {
        QFETCH(QString, tasto);
        const qint64 occupato = salvato()->getNumeroOrdine();
        apri(daCento());
        m_vista->getScheda()->scegliStato(u"C"_s);
        campo(u"numero").setTesto(QString::number(occupato));
        tasto == u"salva" ? m_vista->salvaHandler() : m_vista->agisci(tasto);
        QCOMPARE(leggiPopup(), QStringList{M::m(T::ORDINE_NUMERO_OCCUPATO)});
        QCOMPARE(getStatoSalvato(), u"none"_s);
        QCOMPARE(campo(u"numero").getTesto(), QString::number(occupato + 1));
        m_vista->salvaHandler();
        QCOMPARE(OrdineProva::riletto(*m_ordine)->getNumeroOrdine(), occupato + 1);
    }

    void aNumberThatIsNoneIsRefused()
    {
        apri(daCento());
        digita(u"numero", u"dodici"_s);
        AntiCRASH::dopoAggiuntaRiga(); // draws a number on its own
        m_vista->salvaHandler();
        QCOMPARE(leggiPopup(), QStringList{comeBozza(T::ORDINE_NUMERO_ORDINE_ERRATO)});
    }

    void whatIsGivenAfterTheLastArticleIsInTheCrashCopy()
    {
        imposta(u"ANTICRASH_TIMER=600000 ACCONTO_DURANTE_ORDINE=1"_s);
        apri(daCento());
        digita(CampiOrdine::NOTA, u"urgente"_s);
        digita(CampiOrdine::ACCONTO, u"30"_s);
        AntiCRASH::concludi();
        m_vista->agisci(u"btnFirma"_s);
        QImage firma(8, 8, QImage::Format_RGB32);
        firma.fill(Qt::black);
        m_ordine->setFirmaBD(firma, 1);
        popup<PopupFirma2>()->ok();
        AntiCRASH::concludi();
        const auto tasto = [this] { return m_vista->property("azioni").toList().first().toMap(); };
        QTRY_COMPARE(tasto()[u"testo"_s].toString(), M::m(T::ORDINE_CAMBIA_FIRMA));

        QVERIFY(AntiCRASH::getOrdineTemporaneo());
        QCOMPARE(Ordini::getOrdine()->getNota(), u"urgente"_s);
        QCOMPARE(Ordini::getOrdine()->getAcconto(), 30.0);
        QVERIFY(Ordini::getOrdine()->isFirmato());
    }

    void aCallThatEndsTheApplicationCostsNoNote()
    {
        imposta(u"ANTICRASH_TIMER=600000"_s);
        apri(daCento());
        CampoModulo &spese = campo(CampiOrdine::SPESE_SPEDIZIONE);
        spese.setTesto(u"1"_s); // he is still typing
        Q_EMIT qGuiApp->applicationStateChanged(Qt::ApplicationInactive);
        QCOMPARE(spese.getTesto(), u"1"_s);
        campo(CampiOrdine::NOTA).setTesto(u"urgente"_s);
        Q_EMIT qGuiApp->applicationStateChanged(Qt::ApplicationSuspended);
        QVERIFY(AntiCRASH::getOrdineTemporaneo());
        QCOMPARE(Ordini::getOrdine()->getNota(), u"urgente"_s);
    }

    void whatIsBeingTypedIsInTheCrashCopy()
    {
        imposta(u"ANTICRASH_TIMER=1"_s);
        apri(daCento());
        CampoModulo &sconto = campo(CampiOrdine::SCONTO_PERCENTUALE);
        sconto.setTesto(u"1"_s);
        const auto copia = [] { return Preferenze::getPreferenzaString(D::ANTICRASH_ORDINE); };
        QTRY_VERIFY(copia().contains(u"<scp>1</scp>"_s));
        sconto.setTesto(u"10"_s); // he goes on
        QTRY_VERIFY(copia().contains(u"<scp>10</scp>"_s));
        QCOMPARE(sconto.getTesto(), u"10"_s);
        QCOMPARE(mostrato("totScontato"), u"100,00"_s);
        sconto.conferma();
        QCOMPARE(mostrato("totScontato"), u"90,00"_s);

        imposta(u"ANTICRASH_TIMER=600000"_s);
        campo(CampiOrdine::NOTA).setTesto(u"urgente"_s);
        QVERIFY(QMetaObject::invokeMethod(qApp, "aboutToQuit")); // the window closes
        QVERIFY(copia().contains(u"<not>urgente</not>"_s));
    }

    void aSaveThatFailsLosesNothingAndCanBeRepeated()
    {
        apri(daCento());
        AntiCRASH::dopoAggiuntaRiga();
        esegui(u"CREATE TRIGGER guasto BEFORE INSERT ON righe BEGIN SELECT RAISE(ABORT, 'guasto'); END"_s);
        m_vista->salvaHandler();
        rispondi(M::m(T::POPUP_SALVA_ORDINE_DOMANDA), true);
        QCOMPARE(leggiPopup().size(), 1);
        QCOMPARE(schermata(), u"ordineView"_s);
        QVERIFY(AntiCRASH::isOrdinePresente());
        QCOMPARE(contaRighe(u"ordini"_s), 0);

        esegui(u"DROP TRIGGER guasto"_s);
        m_vista->salvaHandler();
        rispondi(M::m(T::POPUP_SALVA_ORDINE_DOMANDA), true);
        QCOMPARE(OrdineProva::riletto(*m_ordine)->getTotaleIvato(), 122);
    }

    void missingDataIsAskedForUntilItIsGood()
    {
        imposta(u"ORDINE_COMPLETATO_DEFAULT=1"_s);
        apri(OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"A"_s, 10), 1)}));
        m_vista->salvaHandler();
        const QPointer dati = popup<PopupDatiMancanti>();
        QVERIFY(dati);
        QCOMPARE(dati->getText(), M::m(T::ORDINE_DATI_MANCANTI) + u'\n' + M::m(T::ORDINE_DATI_MANCANTI_EMAIL));
        dati->getCampi().first()->setProperty("testo", u"rossi@prova.example"_s);

        esegui(u"CREATE TRIGGER guasto BEFORE UPDATE ON soggetti BEGIN SELECT RAISE(ABORT, 'guasto'); END"_s);
        dati->avanti();
        QVERIFY(popup<Popup>() != dati && !dati->isChiuso());
        delete popup<Popup>();
        esegui(u"DROP TRIGGER guasto"_s);
        dati->avanti();
        QVERIFY(dati->isChiuso());
        QCOMPARE(getStatoSalvato(), u"C"_s);
        QCOMPARE(m_ordine->getCliente()->getEmail(), u"rossi@prova.example"_s);
    }

    void requiredDataIsEnforcedOnlyWhereTheCompanyWants()
    {
        int volte = 0;
        for (const bool isForzati : {true, false}) {
            Preferenze::setPreferenzaBoolean(D::DATI_MANCANTI_FORZATI, isForzati);
            PopupDatiMancanti::apriPopupDatiMancanti({{.codice = u"X"_s, .descrizione = u"X"_s, .isNecessario = true}},
                                                     [&volte](const auto &) { return ++volte; });
            popup<PopupDatiMancanti>()->avanti();
            QCOMPARE(leggiPopup().contains(M::m(T::DATI_MANCANTI_ERRORE)), isForzati);
            QCOMPARE(volte, isForzati ? 0 : 1);
        }
    }

    void goingBackAsksAndKeepsWhatIsStillTyped()
    {
        apri(salvato(u"C"_s));
        imposta(u"ORDINE_PROPONI_EMAIL_CLIENTE=0"_s);
        for (const bool isSalva : {false, true}) {
            apri(OrdineProva::riletto(*m_ordine));
            AntiCRASH::dopoAggiuntaRiga();
            campo(u"notaOrdine").setTesto(u"urgente"_s);
            navigatore().goBack();
            navigatore().goBack();
            rispondi(M::m(T::ORDINE_VUOI_SALVARE), isSalva);
            QCOMPARE(leggiPopup(), QStringList());
            QCOMPARE(schermata(), u"homeView"_s);
            QVERIFY(!Ordini::getOrdine() && !AntiCRASH::isOrdinePresente());
            QCOMPARE(OrdineProva::riletto(*m_ordine)->getNota().isEmpty(), !isSalva);
        }
    }

    void theBackKeyTwiceLosesNoOrder()
    {
        apri(daCento());
        navigatore().indietro();
        navigatore().indietro();
        QTRY_VERIFY(!popup<Popup>());
        QCOMPARE(Ordini::getOrdine(), m_ordine);
        navigatore().indietro();
        rispondi(M::m(T::ORDINE_VUOI_SALVARE), false);
        QCOMPARE(schermata(), u"homeView"_s);
    }

    void noBranchIsChosenForAnOrderThatIsClosing()
    {
        imposta(u"SEDI_ABILITATE=1"_s);
        apri(daCento());
        navigatore().indietro();
        popup<PopupSiNo>()->triggered(false); // heard once the question has faded
        campo(u"sede").scegli(nullptr);
        QTRY_VERIFY(!Ordini::getOrdine());
        QCOMPARE(schermata(), u"homeView"_s);
    }

    void anOrderThatGoesOutWhileItIsOpenStaysSent_data()
    {
        QTest::addColumn<QString>("statoScelto");
        QTest::addColumn<QString>("nota");
        QTest::newRow("completed once more") << u"C"_s << u""_s;
        QTest::newRow("taken back too late") << u"B"_s << u""_s;
        QTest::newRow("changed: it goes again") << u"C"_s << u"urgente"_s;
    }
    void anOrderThatGoesOutWhileItIsOpenStaysSent()
    {
        QFETCH(QString, statoScelto);
        QFETCH(QString, nota);
        imposta(u"ORDINE_PROPONI_EMAIL_CLIENTE=0"_s);
        apri(OrdineProva::riletto(*salvato(u"C"_s)));
        m_vista->getScheda()->scegliStato(statoScelto);
        campo(u"notaOrdine").setTesto(nota);
        StatiOrdine::setInviato(*OrdineProva::riletto(*m_ordine), true);
        m_vista->salvaHandler();
        QCOMPARE(leggiPopup(), QStringList());
        QCOMPARE(getStatoSalvato(), u"I"_s);
        QCOMPARE(OrdineProva::riletto(*m_ordine)->getNota(), nota);
        QCOMPARE(OrdineProva::riletto(*m_ordine)->isReinvia(), !nota.isEmpty());
    }

    void anOrderThatGoesOutUnderTheQuestionIsNoDraft()
    {
        imposta(u"ORDINE_PROPONI_EMAIL_CLIENTE=0 FIRMA_OBBLIGATORIA=1"_s);
        apri(OrdineProva::riletto(*salvato(u"C"_s)));
        m_vista->salvaHandler();
        StatiOrdine::setInviato(*OrdineProva::riletto(*m_ordine), true);
        rispondi(comeBozza(T::ORDINE_FIRMA_OBBLIGATORIA), true);
        QCOMPARE(getStatoSalvato(), u"I"_s);
        QVERIFY(!campo(u"notaOrdine").isModificabile());
    }

    void anOrderTakenBackTooLateIsNotSentTwice()
    {
        imposta(u"ORDINE_PROPONI_EMAIL_CLIENTE=0"_s);
        for (const bool isCompletato : {true, false}) {
            apri(OrdineProva::riletto(*salvato(u"C"_s)));
            m_vista->getScheda()->scegliStato(u"B"_s);
            m_vista->salvaHandler();
            StatiOrdine::setInviato(*OrdineProva::riletto(*m_ordine), true);
            rispondi(M::m(T::POPUP_SALVA_ORDINE_DOMANDA), isCompletato);
            QCOMPARE(getStatoSalvato(), u"I"_s);
            QVERIFY(!OrdineProva::riletto(*m_ordine)->isReinvia());
        }
    }

    void onlyWhatTheFormOffersIsRequired_data()
    {
        QTest::addColumn<QString>("obbligo");
        QTest::addColumn<QString>("con");
        QTest::addColumn<QString>("senza");
        const auto caso = [](const char *obbligo, const char *con, const char *senza) {
            QTest::newRow(obbligo) << QString::fromLatin1(obbligo) << QString::fromLatin1(con)
                                   << QString::fromLatin1(senza);
        };
        caso("ORDINE_FOTO_OBBLIGATORIA", "ORDINE_FOTO_ABILITATA=1", "ORDINE_FOTO_ABILITATA_OR=0");
        caso("ORDINE_ALLEGATO_OBBLIGATORIO", "ORDINE_FOTO_ABILITATA=1", "ORDINE_FOTO_ABILITATA_OR=0");
        caso("DataConsegnaObbligata", "", "ORDINE_CAMPO_DISABILITATO_ORDINE_DATA_CONSEGNA_OR=1");
        caso("ORDINE_LUOGO_OBBLIGATORIO", "", "SEDI_ABILITATE=1");
        caso("ORDINE_CAMPO_LIBERO_OBBLIGATORIO_2", "ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO2=0",
             "ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO2_OR=1");
        caso("ORDINE_PAGAMENTO_OBBLIGATORIO", "PagamentiAbilitati=1", "PagamentiAbilitati=0");
        caso("ORDINE_SPEDIZIONE_OBBLIGATORIA", "SpedizioniAbilitate=1", "SpedizioniAbilitate=0");
        caso("SEDE_OBBLIGATORIA", "SEDI_ABILITATE=1", "SEDI_ABILITATE=0");
        caso("FIRMA_OBBLIGATORIA", "", "FIRMA_ABILITATA=0");
        caso("FIRMA2_OBBLIGATORIA", "ORDINE_SECONDA_FIRMA=1", "ORDINE_SECONDA_FIRMA=0");
    }
    void onlyWhatTheFormOffersIsRequired()
    {
        QFETCH(QString, obbligo);
        QFETCH(QString, con);
        QFETCH(QString, senza);
        imposta(u"TIPI_DOCUMENTO_ABILITA=1 ORDINE_COMPLETATO_DEFAULT=1 %1=1 %2"_s.arg(obbligo, con));
        apri(daCento());
        m_vista->salvaHandler();
        QVERIFY(leggiPopup().value(0).endsWith(M::m(T::ORDINE_SALVO_COME_BOZZA)));

        imposta(senza);
        apri(m_ordine);
        agliArticoliERitorno();
        m_vista->salvaHandler();
        QCOMPARE(leggiPopup(), QStringList());
        QCOMPARE(getStatoSalvato(), u"C"_s);
    }

    void anAmountThatIsNoNumberIsNotStoredAsZero()
    {
        imposta(u"ORDINE_COMPLETATO_DEFAULT=1 ACCONTO_DURANTE_ORDINE=1 SpeseSpedizioneAbilitate=1"_s);
        apri(daCento());
        for (const Chiave nome :
             {CampiOrdine::ACCONTO, CampiOrdine::SPESE_SPEDIZIONE, CampiOrdine::SCONTO_PERCENTUALE}) {
            digita(nome, nome == CampiOrdine::ACCONTO ? u"1.250"_s : u"1.250,00"_s);
            m_vista->salvaHandler();
            QVERIFY(leggiPopup().value(0).contains(campo(nome).getEtichetta()));
            QVERIFY(campo(nome).isErrato());
            QCOMPARE(getStatoSalvato(), u"none"_s);
            digita(nome, nome == CampiOrdine::ACCONTO ? u"1250"_s : u""_s);
        }
        m_vista->salvaHandler();
        QCOMPARE(OrdineProva::riletto(*m_ordine)->getAcconto(), 1250.0);
    }

    void noActionStoresAnUncheckedOrderAsCompleted()
    {
        imposta(u"TIPI_DOCUMENTO_ABILITA=1 ORDINI_TRASFORMA=OR,FI FIRMA_OBBLIGATORIA=1"_s);
        apri(salvato(u"B"_s));
        m_vista->getScheda()->scegliStato(u"C"_s);
        m_vista->agisci(u"preventivo"_s);
        QCOMPARE(leggiPopup(), QStringList{M::m(T::ORDINE_FIRMA_OBBLIGATORIA)});
        m_vista->agisci(u"trasforma"_s);
        rispondi(u"Sicuro di trasformare il documento? L'operazione non è reversibile"_s, true);
        QCOMPARE(leggiPopup(), QStringList{M::m(T::ORDINE_FIRMA_OBBLIGATORIA)});
        QCOMPARE(getStatoSalvato(), u"B"_s);
    }

    void anAttachmentIsSavedWithTheOrderOrMissedOnce()
    {
        imposta(u"ORDINE_COMPLETATO_DEFAULT=1 ORDINE_FOTO_ABILITATA=1"_s);
        const QTemporaryDir cartella;
        const QString file = cartella.filePath(u"capitolato.pdf"_s);
        for (const bool isSparito : {false, true}) {
            HelperFile::scriviByteSuFile(file, "pdf");
            apri(daCento());
            m_vista->agisci(u"btnFoto"_s);
            popup<PopupFoto>()->scegliFile(QUrl::fromLocalFile(file));
            popup<PopupFoto>()->conferma();
            leggiPopup();
            if (isSparito) {
                QFile::remove(file);
                m_vista->salvaHandler();
                QCOMPARE(leggiPopup().size(), 1);
                QCOMPARE(getStatoSalvato(), u"none"_s);
            }
            m_vista->salvaHandler();
            QCOMPARE(getStatoSalvato(), u"C"_s);
            QCOMPARE(OrdineProva::riletto(*m_ordine)->getVisita()->isAllegato(), !isSparito);
        }
    }

    void aSentOrderLeadsToTheTrackingPage()
    {
        imposta(u"ORDINE_TRACKING_ABILITATO=1"_s);
        for (const QString &stato : {u"C"_s, u"I"_s}) {
            apri(salvato(stato));
            QCOMPARE(m_vista->property("azioni").toList().last().toMap()[u"nome"_s] == u"tracking"_s, stato == u"I");
        }
        m_vista->agisci(u"tracking"_s);
        QCOMPARE(schermata(), u"urlView"_s);
        QCOMPARE(UrlView::url, QString(Installazione::SITO_CATALOGO));
    }

    void aSentOrderIsLeftWithoutAQuestionOrMarkedToGoAgain()
    {
        imposta(u"ORDINE_PROPONI_EMAIL_CLIENTE=0"_s);
        apri(salvato(u"I"_s));
        campo(u"reinvia").setAcceso(true);
        navigatore().goBack();
        QCOMPARE(schermata(), u"homeView"_s);

        apri(OrdineProva::riletto(*m_ordine));
        campo(u"reinvia").setAcceso(true);
        imposta(u"FIRMA_OBBLIGATORIA=1"_s);
        m_vista->salvaHandler();
        QCOMPARE(leggiPopup(), QStringList{M::m(T::ORDINE_FIRMA_OBBLIGATORIA)});
        imposta(u"FIRMA_OBBLIGATORIA=0"_s);
        m_vista->salvaHandler();
        QCOMPARE(getStatoSalvato(), u"I"_s);
        QVERIFY(OrdineProva::riletto(*m_ordine)->isReinvia());
    }

    void aCustomerIsToldWhatSendAgainDoes()
    {
        for (const char *impostazione : {"", "ORDINI_COPIA_ORDINE=0"}) {
            apri(salvato(u"I"_s));
            imposta(QString::fromLatin1(impostazione));
            campo(CampiOrdine::REINVIA).setAcceso(true);
            QCOMPARE(leggiPopup(), QStringList());
            Modalita::setModalita(Modalita::MODALITA_CLIENTE);
            campo(CampiOrdine::REINVIA).setAcceso(false);
            QCOMPARE(leggiPopup(), QStringList());
            campo(CampiOrdine::REINVIA).setAcceso(true);
            const QString copia = *impostazione ? QString() : u' ' + M::m(T::ORDINE_REINVIA_COPIA);
            QCOMPARE(leggiPopup(), QStringList{M::m(T::ORDINE_REINVIA_CLIENTE) + copia});
            Modalita::setModalita(Modalita::MODALITA_AGENTE);
        }
    }

    void aSentOrderThatWasChangedGoesAgain_data()
    {
        QTest::addColumn<bool>("isSegnato"); // to go again, before it is opened
        QTest::addColumn<QString>("nota");
        QTest::addColumn<bool>("isSpento"); // the switch
        QTest::addColumn<bool>("isReinviato");
        QTest::newRow("only saved") << false << u""_s << false << false;
        QTest::newRow("changed") << false << u"urgente"_s << false << true;
        QTest::newRow("waits as before") << true << u""_s << false << true;
        QTest::newRow("only switched off") << true << u""_s << true << false;
    }
    void aSentOrderThatWasChangedGoesAgain()
    {
        QFETCH(bool, isSegnato);
        QFETCH(QString, nota);
        QFETCH(bool, isSpento);
        imposta(u"ORDINE_PROPONI_EMAIL_CLIENTE=0 ORDINE_INVIATO_BLOCCATO=0 PagamentiAbilitati=1"_s);
        const auto inviato = salvato([isSegnato](Ordine &ordine) {
            ordine.setStato(u"I"_s);
            ordine.setReinvia(isSegnato);
        });
        // What the form would change by itself
        esegui(u"UPDATE soggetti SET pagamento = 'RB'"_s);
        imposta(u"SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_PERCENTUALE SPEDIZIONE_GESTORE_PERCENTUALE_VALORE=10"_s);
        apri(OrdineProva::riletto(*inviato));
        QVERIFY(campo(CampiOrdine::REINVIA).isVisibile());
        digita(CampiOrdine::NOTA, nota);
        if (isSpento)
            campo(CampiOrdine::REINVIA).setAcceso(false);
        m_vista->salvaHandler();
        QCOMPARE(schermata(), u"homeView"_s);
        QTEST(OrdineProva::riletto(*inviato)->isReinvia(), "isReinviato");
        QCOMPARE(OrdineProva::riletto(*inviato)->getTotaleIvato(), 24.4);
    }

    /// Where orders go out as they are saved, one that only went as a quote must not stay behind.
    void aQuotedOrderStillAsksToBeSaved()
    {
        imposta(u"ORDINE_COMPLETATO_DEFAULT=1 INVIA_PREVENTIVO_SOLO_BOZZA=0"_s);
        apri(daCento());
        m_vista->agisci(u"preventivo"_s);
        leggiPopup();
        QCOMPARE(getStatoSalvato(), u"C"_s);
        navigatore().goBack();
        rispondi(M::m(T::ORDINE_VUOI_SALVARE), false);
        QCOMPARE(getStatoSalvato(), u"C"_s);
        apri(OrdineProva::riletto(*m_ordine));
        m_vista->agisci(u"preventivo"_s);
        leggiPopup();
        navigatore().goBack();
        QCOMPARE(schermata(), u"homeView"_s);
    }

    void whatCantBeDoneStoresNothing_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("tasto");
        QTest::addColumn<QString>("detto");
        const QString completato = u"ORDINE_COMPLETATO_DEFAULT=1 "_s;
        QTest::newRow("a completed order as a quote")
            << completato << u"preventivo"_s << M::m(T::INVIO_PREVENTIVO_NONBOZZA);
        QTest::newRow("a quote to nobody")
            << completato + u"INVIA_PREVENTIVO_SOLO_BOZZA=0 INVIA_PREVENTIVO_CHIEDI_MAIL=1"_s << u"preventivo"_s
            << M::m(T::INVIO_PREVENTIVO_CHIEDI);
        QTest::newRow("a print without a printer") << completato << u"stampa"_s << u"Non supportato"_s;
        QTest::newRow("a print of a draft") << u""_s << u"stampa"_s << M::m(T::ORDINE_STAMPA_IMPOSSIBILE);
    }
    void whatCantBeDoneStoresNothing()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, tasto);
        QFETCH(QString, detto);
        imposta(impostazioni);
        apri(daCento());
        QMetaObject::invokeMethod(m_vista, "agisci", Q_ARG(QString, tasto));
        QCOMPARE(leggiPopup(), QStringList{detto});
        navigatore().goBack();
        rispondi(M::m(T::ORDINE_VUOI_SALVARE), false);
        QCOMPARE(getStatoSalvato(), u"none"_s);
    }

    void whatWasSavedByItselfGoesOutOnlyIfTheFormWouldTakeIt_data()
    {
        QTest::addColumn<int>("minimo"); // of an order
        QTest::addColumn<bool>("isNuovo");
        QTest::addColumn<QString>("stato");
        QTest::newRow("below the minimum") << 150 << true << u"B"_s;
        QTest::newRow("a good one") << 50 << true << u"C"_s;
        QTest::newRow("one that was saved before") << 150 << false << u"C"_s;
    }
    void whatWasSavedByItselfGoesOutOnlyIfTheFormWouldTakeIt()
    {
        QFETCH(int, minimo);
        QFETCH(bool, isNuovo);
        imposta(u"ORDINE_COMPLETATO_DEFAULT=1 AutoSalvaOrdini=1"_s);
        apri(isNuovo ? daCento() : salvato(u"C"_s));
        if (isNuovo) {
            OrdineProva::articolo(u"B"_s, 20);
            ordina(u"B"_s, 1);
            QCOMPARE(getStatoSalvato(), u"C"_s);
        } else {
            digita(CampiOrdine::NOTA, u"urgente"_s);
        }
        imposta(u"ORDINE_MINIMO_IMPONIBILE=%1"_s.arg(minimo));
        navigatore().goBack();
        rispondi(M::m(T::ORDINE_VUOI_SALVARE), false);
        QCOMPARE(schermata(), u"homeView"_s);
        QTEST(getStatoSalvato(), "stato");
    }

    void aWarningThatComesOnceHoldsNoOrderBackThatWasTakenInSpiteOfIt_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("avviso"); // at the first save; "-": it has never been saved
        QTest::addColumn<int>("pezzi"); // of the article that was in it, afterwards
        QTest::addColumn<QString>("stato");
        const QString sede = u"SEDI_SEGNALA_NULLA=1"_s, senzaSede = M::m(T::ORDINE_SEDE_MANCANTE);
        const auto getSenzaCodice = [](const QString &codice) {
            return M::m(T::ORDINE_CODICE_OBBLIGATORIO).replace("[code]"_L1, codice) + ". "_L1
                   + M::m(T::ORDINE_CODICE_OBBLIGATORIO_RIPROVA);
        };
        const QString codice = u"ORDINE_CODICI_OBBLIGATORI_RIPROVA=1 ORDINE_CODICI_OBBLIGATORI="_s;
        QTest::newRow("no branch") << sede << senzaSede << 5 << u"C"_s;
        QTest::newRow("a code that it lacked") << codice + u"X"_s << getSenzaCodice(u"X"_s) << 5 << u"C"_s;
        QTest::newRow("one that it lacks only now") << codice + u"A"_s << u""_s << 0 << u"B"_s;
        QTest::newRow("other refusals hold") << sede + u" ORDINE_MINIMO_PEZZI=3"_s << senzaSede << 1 << u"B"_s;
        QTest::newRow("nobody was warned") << sede << u"-"_s << 5 << u"B"_s;
    }
    void aWarningThatComesOnceHoldsNoOrderBackThatWasTakenInSpiteOfIt()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, avviso);
        QFETCH(int, pezzi);
        imposta(u"ORDINE_COMPLETATO_DEFAULT=1 AutoSalvaOrdini=1 "_s + impostazioni);
        apri(daCento());
        OrdineProva::cliente(u"Filiale"_s,
                             [this](Soggetto &sede) { sede.setSedeAggiuntiva(m_ordine->getIdCliente()); });
        OrdineProva::articolo(u"B"_s, 20);
        if (avviso != u"-") {
            m_vista->salvaHandler();
            if (!avviso.isEmpty()) {
                rispondi(avviso + u'\n' + M::m(T::ORDINE_SALVO_COME_BOZZA), false);
                m_vista->salvaHandler();
            }
            QCOMPARE(getStatoSalvato(), u"C"_s);
            apri(OrdineProva::riletto(*m_ordine));
        }
        ordina(u"A"_s, pezzi);
        ordina(u"B"_s, 1);
        QCOMPARE(getStatoSalvato(), u"C"_s);
        navigatore().goBack();
        rispondi(M::m(T::ORDINE_VUOI_SALVARE), false);
        QTEST(getStatoSalvato(), "stato");
    }

    void articlesWaitForTheCustomerWhoIsAskedForOnce()
    {
        imposta(u"ClienteObbligato=1 ARTICOLI_CATEGORIE_GRAFICHE_ABILITATE=1"_s);
        apri(std::make_shared<Ordine>());
        navigatore().getData()->set(NavigatorData::SELEZIONA_CLIENTE, true);
        navigatore().transizioneCompletata();
        QVERIFY(popup<PopupRicercaClienti>());
        leggiPopup();
        navigatore().transizioneCompletata();
        m_vista->aggiungiArticoli();
        QCOMPARE(leggiPopup(), QStringList{M::m(T::ORDINE_SELEZIONA_CLIENTE)});

        m_vista->setCliente(OrdineProva::cliente(u"Neri"_s, [](Soggetto &cliente) { cliente.setBloccato(true); }));
        QCOMPARE(leggiPopup(), QStringList{M::m(T::CLIENTE_BLOCCATO)});
        QCOMPARE(campo(u"cliente").getTesto(), u"Neri"_s);
        m_vista->aggiungiArticoli();
        QCOMPARE(schermata(), u"categorieGraficheView"_s);
        navigatore().popView();
        m_vista->modificaArticoli();
        QCOMPARE(schermata(), u"articoliView"_s);
        QVERIFY(Articoli::isMostraInOrdine());
    }

    void aLostPriceListIsChosenAnew()
    {
        imposta(u"ListiniAbilitati=1 LISTINI_MULTIPLI_CLIENTE=1"_s);
        OrdineProva::articolo(u"B"_s, 10, 22, [](Articolo &articolo) {
            const auto prezzo = std::make_shared<Listino>();
            prezzo->setCodice(u"L27"_s);
            prezzo->setPrezzo(9);
            articolo.setListini(ListaDi<Listino>{prezzo});
        });
        const auto ordine = OrdineProva::ordine(
            {}, OrdineProva::cliente(u"Neri"_s, [](Soggetto &suo) { suo.setListino(u"L27,OUTLET"_s); }));
        ordine->setListino(u"L26"_s);
        apri(ordine);
        m_vista->aggiungiArticoli();
        QCOMPARE(leggiPopup(), QStringList{M::m(T::ORDINE_SELEZIONA_LISTINO)});
        QCOMPARE(campo(u"listino").getTesto(), u""_s);
    }

    void thePreviewOpensOnlyOverTheForm()
    {
        apri(daCento());
        m_vista->agisci(u"anteprima"_s);
        m_vista->aggiungiArticoli();
        QCOMPARE(schermata(), u"ordineView"_s);
        QTRY_COMPARE(schermata(), u"anteprimaOrdineView"_s);
        QCOMPARE(Ordini::anteprima().size(), 1);
        navigatore().popView();

        m_vista->agisci(u"anteprima"_s);
        campo(CampiOrdine::NOTA).setTesto(u"urg"_s); // he goes on typing
        QTRY_VERIFY(!isInAnteprima());
        QCOMPARE(schermata(), u"ordineView"_s);
        campo(CampiOrdine::NOTA).conferma();

        m_vista->agisci(u"anteprima"_s);
        navigatore().goBack();
        QVERIFY(isInAnteprima());
        QTRY_VERIFY(!isInAnteprima());
        QCOMPARE(schermata(), u"ordineView"_s);
    }

    void aMarkUpIsToldOnceBeforeThePreview()
    {
        imposta(u"GESTORE_RICARICO_AGENTE=1 GESTORE_RICARICO=%1 GESTORE_RICARICO_FISSO_PERCENTUALE=20"_s.arg(
            D::GESTORE_RICARICO_FISSO.toString()));
        apri(daCento());
        for (int visita = 0; visita < 2; ++visita) {
            m_vista->agisci(u"anteprima"_s);
            QCOMPARE(leggiPopup(), QStringList{M::m(T::RICARICO_ANTEPRIMA)});
            QVERIFY(!isInAnteprima());
            m_vista->agisci(u"anteprima"_s);
            QTRY_COMPARE(schermata(), u"anteprimaOrdineView"_s);
            navigatore().popView();
        }
    }

    void aLateQuoteIsToldWhereverTheUserIs()
    {
        apri(OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"A"_s, 10), 1)}));
        m_vista->agisci(u"preventivo"_s);
        popup<PopupInput>()->ok(u"senza chiocciola"_s);
        QCOMPARE(leggiPopup().size(), 2);
        QCOMPARE(getStatoSalvato(), u"none"_s);

        m_vista->agisci(u"preventivo"_s);
        popup<PopupInput>()->ok(u"rossi@prova.example"_s);
        leggiPopup();
        m_vista->agisci(u"preventivo"_s);
        QCOMPARE(m_pdf.size(), 1);
        QCOMPARE(getStatoSalvato(), u"B"_s);

        navigatore().goBack();
        rispondi(M::m(T::ORDINE_VUOI_SALVARE), false);
        QTRY_VERIFY(!m_vista);
        m_pdf.takeFirst()();
        QTRY_VERIFY(popup<Popup>());
        QCOMPARE(leggiPopup(), QStringList{M::m(T::INVIO_PREVENTIVO_OK)});
        QCOMPARE(InvioProva::messaggi.value(0).indirizzo, u"rossi@prova.example"_s);
        QCOMPARE(schermata(), u"homeView"_s);
    }

    void aQuoteWhoseAddressWasNotGivenCanBeSentAgain()
    {
        imposta(u"INVIA_PREVENTIVO_CHIEDI_MAIL=1"_s);
        apri(daCento());
        for (int volta = 0; volta < 2; ++volta) {
            m_vista->agisci(u"preventivo"_s);
            QCOMPARE(leggiPopup(), QStringList{M::m(T::INVIO_PREVENTIVO_CHIEDI)});
        }
    }

    void aDocumentIsTransformedOnce()
    {
        imposta(u"TIPI_DOCUMENTO_ABILITA=1 ORDINI_TRASFORMA=OR,FI|FI,NC"_s);
        apri(salvato(u"I"_s));
        m_vista->agisci(u"trasforma"_s);
        rispondi(u"Sicuro di trasformare il documento? L'operazione non è reversibile"_s, true);
        QCOMPARE(leggiPopup(), QStringList{u"Documento trasformato correttamente"_s});
        QCOMPARE(campo(u"textTipoDocumento").getTesto(), u"Fattura accompagnatoria"_s);
        QVERIFY(campo(u"reinvia").isAcceso());
        m_vista->agisci(u"trasforma"_s);
        QCOMPARE(leggiPopup(), QStringList());
    }

    void aLineFromOutsideTheCatalogue_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QStringList>("testi");
        QTest::addColumn<QString>("esito"); // the key of the refusal, or the order's list total
        const auto caso = [](const char *nome, const char *testi, const QString &esito, const char *impostazioni = "") {
            QTest::newRow(nome) << QString::fromLatin1(impostazioni) << QString::fromLatin1(testi).split(u'|') << esito;
        };
        caso("a comma or a point", "|Ricamo|2,5|1.5", u"103,75"_s);
        caso("a code alone", "X|||", u"100,00"_s);
        caso("with VAT", "X||122|1", u"200,00"_s, "PREZZI_IVATI=1");
        caso("a zero is a number", "X||0,00|3", u"100,00"_s);
        caso("a return", "X||10|-2", u"80,00"_s);
        caso("no name", "||1|1", T::FUORI_MAGAZZINO_CODICEDESC_MANCANTE);
        caso("thousands alone", "X||1.250|1", T::FUORI_MAGAZZINO_PREZZO_MANCANTE);
        caso("thousands", "X||1.250,00|1", T::FUORI_MAGAZZINO_PREZZO_MANCANTE);
        caso("thousands in English", "X||1|1,000", T::FUORI_MAGAZZINO_QUANTITA_MANCANTE);
        caso("one and a quarter", "X||1|1,250", u"101,25"_s, "DecimaliQuantita=2");
        caso("words", "X||1|tre", T::FUORI_MAGAZZINO_QUANTITA_MANCANTE);
        caso("a scanned code", "X||1|20000680", T::FUORI_MAGAZZINO_QUANTITA_MANCANTE);
        caso("a price is required", "X||0|1", T::FUORI_MAGAZZINO_PREZZO_MANCANTE,
             "FUORI_MAGAZZINO_PREZZO_OBBLIGATORIO=1");
        caso("a quantity too", "X||1|", T::FUORI_MAGAZZINO_QUANTITA_MANCANTE,
             "FUORI_MAGAZZINO_QUANTITA_OBBLIGATORIA=1");
    }
    void aLineFromOutsideTheCatalogue()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QStringList, testi);
        QFETCH(QString, esito);
        imposta(impostazioni);
        QGuiApplication::styleHints()->setMouseDoubleClickInterval(60'000);
        apri(daCento());
        m_vista->agisci(u"fuorimagazzino"_s);
        auto *fuori = qobject_cast<FuoriMagazzinoView *>(navigatore().getActiveView());
        for (QObject *voce : fuori->getModulo()->getCampi())
            qobject_cast<CampoModulo *>(voce)->setTesto(testi.takeFirst());
        QMetaObject::invokeMethod(fuori, "aggiungi");
        if (!esito.front().isDigit()) {
            QCOMPARE(leggiPopup(), QStringList{M::m(esito)});
            QVERIFY(m_ordine->getRigheFuoriMagazzino().isEmpty());
            return;
        }
        if (PreferenzeStatiche::isPrezziIvati)
            QVERIFY(fuori->property("righe").toList().first().toMap()[u"sotto"_s].toString().contains(u"122,00"));
        QMetaObject::invokeMethod(fuori, "aggiungi"); // a double tap
        QCOMPARE(leggiPopup(), QStringList());
        navigatore().goBack();
        QCOMPARE(mostrato("totListino"), esito);

        m_vista->agisci(u"fuorimagazzino"_s);
        qobject_cast<FuoriMagazzinoView *>(navigatore().getActiveView())->elimina(0);
        rispondi(M::m(T::ARTICOLO_ORDINATO_VUOI_ELIMINARE), true);
        QVERIFY(m_ordine->getRigheFuoriMagazzino().isEmpty());
    }

    void goodsThatAreStillInTheFieldsComeAlong_data()
    {
        QTest::addColumn<QString>("modalita");
        QTest::addColumn<QString>("testi");
        QTest::addColumn<QString>("rifiuto"); // its key
        QTest::addColumn<QString>("totale");
        const QString agente = Modalita::MODALITA_AGENTE, cliente = Modalita::MODALITA_CLIENTE;
        QTest::newRow("nothing") << agente << u"|||"_s << u""_s << u"100,00"_s;
        QTest::newRow("all") << agente << u"X||10|2"_s << u""_s << u"120,00"_s;
        QTest::newRow("no quantity") << agente << u"X||10|"_s << QString(T::FUORI_MAGAZZINO_QUANTITA_MANCANTE)
                                     << u"100,00"_s;
        QTest::newRow("no name") << agente << u"||10|2"_s << QString(T::FUORI_MAGAZZINO_CODICEDESC_MANCANTE)
                                 << u"100,00"_s;
        QTest::newRow("a return") << agente << u"X||10|-2"_s << u""_s << u"80,00"_s;
        QTest::newRow("a customer returns nothing")
            << cliente << u"X||10|-2"_s << QString(T::FUORI_MAGAZZINO_QUANTITA_MANCANTE) << u"100,00"_s;
        QTest::newRow("nor is he paid for goods") << cliente << u"X||-10|2"_s << u""_s << u"100,00"_s;
        const QString articolo = T::FUORI_MAGAZZINO_CODICE_ARTICOLO;
        QTest::newRow("an article's code") << agente << u"È 1||10|2"_s << u""_s << u"120,00"_s;
        QTest::newRow("a customer orders it at its price") << cliente << u"È 1||10|2"_s << articolo << u"100,00"_s;
        QTest::newRow("however he types it") << cliente << u" è1 ||10|2"_s << articolo << u"100,00"_s;
        QTest::newRow("in a description it is a word") << cliente << u"|È 1|10|2"_s << u""_s << u"120,00"_s;
    }
    void goodsThatAreStillInTheFieldsComeAlong()
    {
        QFETCH(QString, modalita);
        QFETCH(QString, testi);
        QFETCH(QString, rifiuto);
        Modalita::setModalita(modalita);
        imposta(u"FUORI_MAGAZZINO_CLIENTE=1"_s);
        OrdineProva::articolo(u"È 1"_s, 30, 22, [](Articolo &articolo) { articolo.setNascosto(true); });
        apri(daCento());
        m_vista->agisci(u"fuorimagazzino"_s);
        QStringList digitati = testi.split(u'|');
        for (QObject *voce : qobject_cast<FuoriMagazzinoView *>(navigatore().getActiveView())->getModulo()->getCampi())
            qobject_cast<CampoModulo *>(voce)->setTesto(digitati.takeFirst());
        navigatore().goBack();
        if (!rifiuto.isEmpty()) {
            QCOMPARE(leggiPopup(), QStringList{M::m(rifiuto)});
            QCOMPARE(schermata(), u"fuoriMagazzinoView"_s);
            navigatore().goBack();
        }
        QCOMPARE(leggiPopup(), QStringList());
        QCOMPARE(schermata(), u"ordineView"_s);
        QTEST(mostrato("totListino"), "totale");
    }
};

PROVA(OrdineViewTest);
#include "OrdineViewTest.moc"
