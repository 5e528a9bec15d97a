#include "BancoOrdine.h"
#include "common/NumeroDigitato.h"
#include "objects/catalogo/TabellaGenerica.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Spedizione.h"
#include "objects/ordini/TipoPagamento.h"
#include "views/ordine/CampiOrdine.h"
#include "views/popups/PopupData.h"

using namespace Qt::StringLiterals;

/// What the order form shows, and what it does to the order.
class SchedaOrdineTest : public BancoOrdine
{
    Q_OBJECT

    /// The fields and buttons that the user has; those that he can only read end with a "!".
    QStringList getOfferti() const
    {
        QStringList nomi;
        for (QObject *voce : m_vista->getScheda()->getModulo()->getCampi()) {
            const auto *presente = qobject_cast<CampoModulo *>(voce);
            if (presente->isVisibile())
                nomi += presente->getNome() + (presente->isModificabile() ? u""_s : u"!"_s);
        }
        for (const QVariant &azione : m_vista->property("azioni").toList()) {
            const QVariantMap tasto = azione.toMap();
            nomi += tasto[u"nome"_s].toString() + (tasto[u"isAttiva"_s].toBool() ? u""_s : u"!"_s);
        }
        return nomi;
    }

private Q_SLOTS:
    void init() { prepara(); }

    void settingsDecideWhatIsOffered_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("attesi"); // a "-" in front: not there at all
        const auto caso = [](const char *nome, const char *impostazioni, const char *attesi) {
            QTest::newRow(nome) << QString::fromLatin1(impostazioni) << QString::fromLatin1(attesi);
        };
        caso("nothing set", "",
             "dataConsegna luogoConsegna btnFirma -campo1 -campo2 -campo3 -campo4 -margine -ignorasconti -reinvia");
        caso("one free field", "ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO2=0", "campo2 -campo1");
        const QByteArray nonPerPR = "TIPI_DOCUMENTO_ABILITA=1 ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO2=0 "
                                    "ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO2_PR=1";
        caso("hidden for another type", nonPerPR.constData(), "campo2 textTipoDocumento");
        caso("hidden for this type", QByteArray(nonPerPR + " TIPODOCUMENTO_PREDEFINITO=PR").constData(), "-campo2");
        caso("branches take the place", "SEDI_ABILITATE=1", "sede -luogoConsegna");
        caso("unless it is asked for", "SEDI_ABILITATE=1 ORDINE_CAMPO_DISABILITATO_ORDINE_LUOGO_CONSEGNA=0",
             "sede luogoConsegna");
        caso("a quote needs a 1", "INVIA_PREVENTIVO=true", "-preventivo");
        caso("nothing to pick from", "PagamentiAbilitati=1 SpedizioniAbilitate=1", "pagamento! spedizione!");
        caso("but to type", "PagamentiAbilitati=1 PAGAMENTI_TESTO_LIBERO=1", "pagamento");
        caso("locks",
             "ORDINE_NUMERO_BLOCCATO=1 ORDINE_DATA_BLOCCATA=1 SCONTO_PERCENTUALE_MODIFICABILE=0 ClienteObbligato=1",
             "numero! dataOrdine! scontoPercentuale! cliente! scontoImporto");
    }
    void settingsDecideWhatIsOffered()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, attesi);
        imposta(impostazioni);
        apri(daCento());
        const QStringList offerti = getOfferti();
        for (const QString &nome : attesi.split(u' ')) {
            QVERIFY2(nome.startsWith(u'-') ? offerti.filter(nome.mid(1)).isEmpty() : offerti.contains(nome),
                     qPrintable(nome + u" among "_s + offerti.join(u' ')));
        }
    }

    void aSentOrderCanOnlyBeLookedAtAndSentAgain()
    {
        imposta(u"FUORI_MAGAZZINO=1 INVIA_PREVENTIVO=1 ORDINE_CAMPO_DISABILITATO_ORDINE_IGNORA_SCONTI=0"_s);
        apri(salvato(u"I"_s));
        QStringList aperti = getOfferti();
        aperti.removeIf([](const QString &nome) { return nome.endsWith(u'!'); });
        QCOMPARE(aperti, (QStringList{u"reinvia"_s, u"anteprima"_s}));
        QVERIFY(m_vista->getScheda()->isBloccata());
    }

    void aCustomerSeesNoDiscountAndWipesNone()
    {
        const std::shared_ptr<Ordine> ordine = daCento();
        ordine->setScontoPercentuale(10);
        ordine->setScontoImporto(5);
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        imposta(u"ORDINE_CAMPO_DISABILITATO_ORDINE_MARGINE=0 FUORI_MAGAZZINO=1"_s);
        apri(ordine);
        QCOMPARE(getOfferti().filter(QRegularExpression(u"sconto|margine|fuori|^cliente"_s)),
                 QStringList{u"cliente!"_s});
        agliArticoliERitorno();
        QCOMPARE(mostrato("totScontato"), u"85,00"_s);
    }

    void allIsThereAfterTheArticles()
    {
        imposta(u"SCONTI_PREDEFINITI=10+5 ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO1=0 "
                "ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO4=0 ORDINE_COMPLETATO_DEFAULT=1"_s);
        const std::shared_ptr<Ordine> ordine = daCento();
        ordine->setScontoPercentuale(14.5);
        apri(ordine);
        QVERIFY(mostrato("testoStato").endsWith(M::m(T::ORDINE_STATO_COMPLETATO)));
        m_vista->getScheda()->scegliStato(u"B"_s);
        digita(u"campo1", u"uno"_s);
        digita(u"campo4", u"quattro"_s);
        campo(u"notaOrdine").setTesto(u"ancora sotto le dita"_s);
        agliArticoliERitorno();
        agliArticoliERitorno();

        QCOMPARE(campo(u"scontoPercentuale").getTesto(), u"10+5"_s);
        QCOMPARE(campo(u"notaOrdine").getTesto(), u"ancora sotto le dita"_s);
        QCOMPARE(campo(u"campo1").getTesto() + campo(u"campo4").getTesto(), u"unoquattro"_s);
        QCOMPARE(ordine->getStato(), u"B"_s);
        QCOMPARE(ordine->getScontoPercentuale(), 14.5);
        QCOMPARE(mostrato("totListino"), u"100,00"_s);
        QCOMPARE(mostrato("totScontato"), u"85,50"_s);
        QCOMPARE(mostrato("totIvato"), u"104,31"_s);

        digita(u"scontoPercentuale", u"20+10%"_s);
        QCOMPARE(mostrato("totScontato"), u"72,00"_s);
    }

    void aDiscountThatNobodyMeansIsNeitherSignedNorSaved_data()
    {
        QTest::addColumn<QList<int>>("pezzi"); // one line each, at 25
        QTest::addColumn<QString>("percentuale");
        QTest::addColumn<QString>("importo");
        QTest::addColumn<QString>("rifiutato");
        const QString percentuale = T::ORDINE_SCONTO_PERCENTUALE;
        const QString importo = T::ORDINE_SCONTO_IMPORTO;
        QTest::newRow("more than all") << QList{4} << u"150"_s << u""_s << percentuale;
        QTest::newRow("words") << QList{4} << u"5 euro"_s << u""_s << percentuale;
        QTest::newRow("a comma forgotten") << QList{4} << u""_s << u"1250"_s << importo;
        QTest::newRow("more than is left") << QList{4} << u"10"_s << u"90,01"_s << importo;
        QTest::newRow("all that is left") << QList{4} << u"10"_s << u"90"_s << u""_s;
        QTest::newRow("goods that come back") << QList{-4} << u""_s << u"5"_s << u""_s;
        QTest::newRow("an exchange") << QList{4, -4} << u""_s << u"5"_s << u""_s;
        QTest::newRow("too much for a return") << QList{-4} << u""_s << u"1250"_s << importo;
        QTest::newRow("no goods yet") << QList<int>() << u""_s << u"5"_s << u""_s;
    }
    void aDiscountThatNobodyMeansIsNeitherSignedNorSaved()
    {
        QFETCH(QList<int>, pezzi);
        QFETCH(QString, percentuale);
        QFETCH(QString, importo);
        QFETCH(QString, rifiutato);
        ListaDi<RigaOrdine> righe;
        for (const int quantita : pezzi)
            righe += OrdineProva::riga(OrdineProva::articolo(u"A%1"_s.arg(quantita), 25), quantita);
        apri(OrdineProva::ordine(righe));
        digita(u"scontoPercentuale", percentuale);
        digita(u"scontoImporto", importo);
        const QString rifiuto = NumeroDigitato::getRifiuto(M::m(rifiutato));
        m_vista->agisci(u"btnFirma"_s);
        QCOMPARE(leggiPopup().contains(rifiuto), !rifiutato.isEmpty());
        m_vista->salvaHandler();
        QCOMPARE(leggiPopup().contains(rifiuto), !rifiutato.isEmpty());
    }

    void anAmountToBeMendedBelongsToItsOrder()
    {
        imposta(u"ACCONTO_DURANTE_ORDINE=1 ANTICRASH_TIMER=1"_s);
        apri(daCento());
        CampoModulo &acconto = campo(CampiOrdine::ACCONTO);
        acconto.setTesto(u"1.25"_s);
        QTRY_COMPARE(m_ordine->getAcconto(), 1.25); // he pauses
        acconto.setTesto(u"1.250"_s);
        QTRY_COMPARE(m_ordine->getAcconto(), 0.0);
        digita(CampiOrdine::SCONTO_IMPORTO, u"1.250"_s);
        m_ordine->setStato(u"I"_s); // a sending has ended: nobody can mend it now
        m_vista->getScheda()->annota();
        m_vista->mostrata();
        QCOMPARE(campo(CampiOrdine::SCONTO_IMPORTO).getTesto(), u"0,00"_s);
        QCOMPARE(acconto.getTesto(), u"1.250"_s); // which stays open

        const std::shared_ptr<Ordine> altro = daCento();
        altro->getVisita()->setAcconto(7);
        m_vista->aggiungiArticoli();
        Ordini::setOrdine(altro);
        navigatore().popView();
        QCOMPARE(acconto.getTesto(), u"7,00"_s);
        QCOMPARE(altro->getAcconto(), 7.0);
    }

    void lookingChangesNothing_data()
    {
        QTest::addColumn<QString>("stato");
        QTest::addColumn<QString>("campo");
        QTest::addColumn<QString>("digitato");
        QTest::addColumn<QString>("mostrato");
        QTest::addColumn<bool>("isChiesto"); // whether to save
        QTest::newRow("completed") << u"C"_s << u""_s << u""_s << u"195,20"_s << false;
        QTest::newRow("with another note") << u"C"_s << u"notaOrdine"_s << u"urgente"_s << u"195,20"_s << true;
        QTest::newRow("with a discount") << u"C"_s << u"scontoImporto"_s << u"20"_s << u"183,00"_s << true;
        QTest::newRow("with one to be mended") << u"C"_s << u"scontoImporto"_s << u"1.250,00"_s << u"195,20"_s << true;
        QTest::newRow("sent") << u"I"_s << u""_s << u""_s << u"195,20"_s << false;
        QTest::newRow("a draft") << u"B"_s << u""_s << u""_s << u"207,40"_s << true;
    }
    void lookingChangesNothing()
    {
        QFETCH(QString, stato);
        QFETCH(QString, campo);
        QFETCH(QString, digitato);
        QFETCH(bool, isChiesto);
        imposta(u"SpeseSpedizioneAbilitate=1 ORDINE_INVIATO_BLOCCATO=0 PagamentiAbilitati=1 "
                "SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_IMPORTO SPEDIZIONE_GESTORE_IMPORTO_VALORE_0=1=10"_s);
        const auto ordine = OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"A"_s, 75), 2)});
        ordine->setStato(stato);
        ordine->salva();
        esegui(u"UPDATE soggetti SET pagamento = 'RB'"_s); // the form would propose it
        imposta(u"SPEDIZIONE_GESTORE_IMPORTO_VALORE_0=1=20"_s);

        apri(OrdineProva::riletto(*ordine));
        if (!campo.isEmpty())
            digita(campo, digitato);
        QTEST(mostrato("totIvato"), "mostrato");
        agliArticoliERitorno();
        QTEST(mostrato("totIvato"), "mostrato");
        navigatore().goBack();
        QCOMPARE(leggiPopup(), isChiesto ? QStringList{M::m(T::ORDINE_VUOI_SALVARE)} : QStringList());
        QCOMPARE(schermata() == u"homeView", !isChiesto);
        QCOMPARE(contaRighe(u"ordini"_s, u"spesespedizione = 10"_s), 1U);
    }

    void aCustomerLowersHisTotalByNoCost()
    {
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        const QString costi = u"SpeseSpedizioneAbilitate=1 SpesePagamentoAbilitate=1 ACCONTO_DURANTE_ORDINE=1 "_s;
        imposta(costi);
        apri(daCento());
        for (const Chiave nome : {CampiOrdine::SPESE_SPEDIZIONE, CampiOrdine::SPESE_PAGAMENTO}) {
            digita(nome, u"-90"_s);
            QCOMPARE(campo(nome).getTesto(), u"0,00"_s);
            QCOMPARE(mostrato("totIvato"), u"122,00"_s);
        }
        QVERIFY(!campo(CampiOrdine::ACCONTO).isModificabile());
        QVERIFY(!campo(CampiOrdine::SPESE_PAGAMENTO).isModificabile());
        QVERIFY(campo(CampiOrdine::SPESE_SPEDIZIONE).isModificabile());

        imposta(u"SpedizioniAbilitate=1"_s); // from here on the methods set the costs
        apri(daCento());
        QVERIFY(!campo(CampiOrdine::SPESE_SPEDIZIONE).isModificabile());
        imposta(
            u"SpedizioniAbilitate=0 SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_PERCENTUALE SPEDIZIONE_GESTORE_PERCENTUALE_VALORE=10"_s);
        apri(daCento());
        QVERIFY(!campo(CampiOrdine::SPESE_SPEDIZIONE).isModificabile());
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        apri(daCento());
        QVERIFY(campo(CampiOrdine::SPESE_SPEDIZIONE).isModificabile());
        QVERIFY(campo(CampiOrdine::ACCONTO).isModificabile());
    }

    /// New files keep the customer of a branch as a text, upgraded ones as a number.
    void aCustomersOwnOrderFindsHim()
    {
        esegui(
            u"INSERT INTO soggetti (id, denominazione, sedeaggiuntiva) VALUES (7, 'Altrove', '9'), (8, 'Rossi', '0')"_s);
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        for (const bool isNumero : {false, true}) {
            if (isNumero) {
                for (const QString &comando :
                     {u"DROP INDEX soggetti_elenco"_s, u"DROP INDEX soggetti_sedeaggiuntiva"_s,
                      u"ALTER TABLE soggetti DROP COLUMN sedeaggiuntiva"_s,
                      u"ALTER TABLE soggetti ADD COLUMN sedeaggiuntiva BIGINT DEFAULT 0"_s,
                      u"UPDATE soggetti SET sedeaggiuntiva = 9 WHERE denominazione = 'Altrove'"_s})
                    esegui(comando);
                ResolverGenerico::getInstance().inizializza();
            }
            apri(std::make_shared<Ordine>());
            QCOMPARE(m_ordine->getIdCliente(), u"8"_s);
        }
    }

    void whatTheFormCannotOfferSurvivesIt()
    {
        imposta(u"TIPI_DOCUMENTO_ABILITA=1 ORDINE_PROPONI_EMAIL_CLIENTE=0"_s);
        apri(salvato([](Ordine &ordine) {
            ordine.setTipoDocumento(u"ZZ"_s);
            ordine.setStato(u"W"_s);
            ordine.setScontoImporto(1.23456);
            ordine.setSpedizione(u"SP"_s);
            ordine.setTipoPagamento(u"RB"_s);
        }));
        m_vista->salvaHandler();
        const std::shared_ptr<Ordine> dopo = OrdineProva::riletto(*m_ordine);
        QCOMPARE(schermata(), u"homeView"_s);
        QCOMPARE(dopo->getTipoDocumento() + dopo->getStato() + dopo->getSpedizione(), u"ZZWSP"_s);
        QCOMPARE(dopo->getScontoImporto(), 1.23456);
        QCOMPARE(dopo->getTipoPagamento(), u"RB"_s); // though payments are off
    }

    void anotherTypeBringsItsNumberAndItsFields()
    {
        imposta(u"TIPI_DOCUMENTO_ABILITA=1 TIPI_DOCUMENTO=OR,Ordine|PR,Preventivo "
                "ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO2_PR=0"_s);
        salvato();
        apri(daCento());
        const QString numero = campo(u"numero").getTesto();
        scegli(u"textTipoDocumento", 1);
        QVERIFY(campo(u"numero").getTesto() != numero);
        QCOMPARE(campo(u"numero").getTesto(), QString::number(m_ordine->getNumeroOrdine()));
        QVERIFY(getOfferti().contains(u"campo2"_s));

        m_ordine->salva();
        campo(u"textTipoDocumento").scegli(nullptr);
        QCOMPARE(leggiPopup(), QStringList{M::m(T::TIPODOCUMENTO_NON_SOSTITUIBILE)});
    }

    void paymentAndShippingReachTheTotalAtOnce()
    {
        imposta(u"PagamentiAbilitati=1 SCONTI_PAGAMENTO=1 SpedizioniAbilitate=1 SpeseSpedizioneAbilitate=1"_s);
        TipoPagamento contanti;
        contanti.setCodice(u"CO"_s);
        contanti.setDescrizione(u"Contanti"_s);
        contanti.setSconti(u"3"_s);
        contanti.salva();
        for (const int costo : {8, 15}) {
            Spedizione modo;
            modo.setCodice(u"S%1"_s.arg(costo));
            modo.setDescrizione(u"Corriere %1"_s.arg(costo));
            modo.setCostofisso(costo);
            modo.salva();
        }
        apri(daCento());
        scegli(u"pagamento", 0);
        QCOMPARE(m_ordine->getTipoPagamento(), u"CO"_s);
        QCOMPARE(mostrato("totScontato"), u"97,00"_s);

        scegli(u"spedizione", 0);
        const double costo = m_ordine->getSpeseSpedizione();
        QCOMPARE(m_ordine->getSpedizione(), u"S%1"_s.arg(costo));
        QCOMPARE(mostrato("totIvato"), HelperNumber::rappresentaTotale((97 + costo) * 1.22));
        QVERIFY(!m_ordine->isSpeseSpedizioneManuali());

        digita(u"speseSpedizione", u"4,5"_s);
        scegli(u"spedizione", 1);
        QCOMPARE(campo(u"speseSpedizione").getTesto(), u"4,50"_s);
    }

    void whoeverPausesAtTheCodeOfAPaymentHasNotChosenIt()
    {
        imposta(u"PagamentiAbilitati=1 PAGAMENTI_TESTO_LIBERO=1 SCONTI_PAGAMENTO=1 ANTICRASH_TIMER=1"_s);
        TipoPagamento contanti;
        contanti.setCodice(u"CO"_s);
        contanti.setSconti(u"3"_s);
        contanti.salva();
        apri(daCento());
        digita(u"scontoPercentuale", u"7"_s);
        campo(u"notaOrdine").setTesto(u"urgente"_s);
        campo(u"pagamento").setTesto(u"CO"_s);
        QTRY_COMPARE(m_ordine->getNota(), u"urgente"_s); // what is typed is in the order by now
        digita(u"pagamento", u"CONTANTI DOMANI"_s);
        QCOMPARE(mostrato("totScontato"), u"93,00"_s);
    }

    void anUnknownPaymentIsKeptOrCleared()
    {
        for (const bool isAccettato : {true, false}) {
            imposta(u"PagamentiAbilitati=1 PAGAMENTI_ACCETTA_NON_VALIDO=%1"_s.arg(int(isAccettato)));
            apri(salvato([](Ordine &ordine) { ordine.setTipoPagamento(u"XX"_s); }));
            agliArticoliERitorno();
            QCOMPARE(campo(u"pagamento").getTesto(), isAccettato ? u"XX"_s : u""_s);
            QCOMPARE(m_ordine->getTipoPagamento(), campo(u"pagamento").getTesto());
        }
    }

    void aFreeFieldKeepsTheCodeOfItsTable()
    {
        imposta(u"TABELLE_GENERICHE_ABILITATE=1 TABELLE_GENERICHE_ORDINE3=FIERE "
                "ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO3=0"_s);
        apri(salvato([](Ordine &ordine) { ordine.setCampo3(u"VECCHIA"_s); }));
        QCOMPARE(campo(u"campo3").getTesto(), u"VECCHIA"_s);
        campo(u"campo3").scegli(nullptr);
        QCOMPARE(leggiPopup(), QStringList{M::m(T::TABELLA_GENERICA_NESSUN_DATO)});

        esegui(u"INSERT INTO %1 (id, tipo, codice, descrizione) VALUES (7, 'FIERE', 'MI', 'Milano')"_s.arg(
            TabellaGenerica::tabella().nome()));
        scegli(u"campo3", 0);
        agliArticoliERitorno();
        QCOMPARE(campo(u"campo3").getTesto(), u"Milano"_s);
        QCOMPARE(m_ordine->getCampo3(), u"MI"_s);
    }

    void theCustomersDiscountIsProposedAndCanReplaceThoseOfTheLines()
    {
        imposta(u"ORDINE_SCONTO_PREDEFINITO_VISIBILE=1 ORDINE_SCONTO_PREDEFINITO_MODIFICABILE=1"_s);
        const std::shared_ptr<Ordine> ordine = daCento();
        ordine->setCliente(OrdineProva::cliente(u"Neri"_s, [](Soggetto &cliente) { cliente.setSconti(u"7"_s); }).get());
        apri(ordine);
        QCOMPARE(campo(u"scontoPredefinito").getTesto(), u"7"_s);
        digita(u"scontoPredefinito", u""_s);
        agliArticoliERitorno();
        QCOMPARE(campo(u"scontoPredefinito").getTesto(), u"0"_s);

        campo(u"scontoPredefinito").setTesto(u"50"_s);
        campo(u"buttonSostituisciSconto").agisci();
        rispondi(M::m(T::ORDINE_SCONTO_SOSTITUISCI_CONFERMA), true);
        QCOMPARE(mostrato("totScontato"), u"50,00"_s);
    }

    void aCustomersNoteGoesWithHimUnlessItWasTypedOn()
    {
        imposta(u"ORDINE_NOTA_DA_LIBERO_CLIENTE=1"_s);
        apri(daCento());
        const auto passaA = [this](const QString &nota) {
            Ordini::setCliente(*OrdineProva::cliente(nota, [&](Soggetto &cliente) { cliente.setCampo1(nota); }));
            agliArticoliERitorno(); // the form writes what was changed, and shows the order anew
            return campo(u"notaOrdine").getTesto();
        };
        QCOMPARE(passaA(u"mornings \r\nback door"_s), u"mornings \r\nback door"_s);
        QCOMPARE(passaA(u"ring twice"_s), u"ring twice"_s);
        digita(u"notaOrdine", u"ring twice, then wait"_s);
        QCOMPARE(passaA(u"evenings"_s), u"ring twice, then wait"_s);
    }

    void theDownPaymentGoesToTheVisit()
    {
        imposta(u"ESTRATTI_CONTO_ABILITATI=1 ACCONTO_DURANTE_ORDINE=1"_s);
        apri(daCento());
        digita(u"accontoRicevuto", u"22"_s);
        QCOMPARE(campo(u"sospesoAcconto").getTesto(), u"100,00"_s);
        m_vista->getScheda()->scegliStato(u"C"_s);
        m_vista->salvaHandler();
        QCOMPARE(OrdineProva::riletto(*m_ordine)->getAcconto(), 22);
    }

    void eachDateIsTurnedOnItsWheels()
    {
        imposta(u"ORDINE_DATA_FINE_ABILITATA=1"_s);
        apri(daCento());
        const std::pair<Chiave, qint64 (Ordine::*)() const> date[] = {
            {CampiOrdine::DATA_ORDINE, &Ordine::getData},
            {CampiOrdine::DATA_CONSEGNA, &Ordine::getDataPrevista},
            {CampiOrdine::DATA_FINE, &Ordine::getDataFine}};
        for (int giorno = 3; const auto &[nome, valore] : date) {
            campo(nome).scegli(nullptr);
            popup<PopupData>()
                ->property("selettore")
                .value<SelettoreData *>()
                ->gira(SelettoreData::Giorno, ++giorno - 1);
            navigatore().indietro();
            leggiPopup();
            const qint64 scelta = std::invoke(valore, m_ordine);
            QCOMPARE(QDateTime::fromMSecsSinceEpoch(scelta).date().day(), giorno);
            QCOMPARE(campo(nome).getTesto(), CampiOrdine::getDataString(scelta));
        }
    }

    void theDeliveryDateWaitsForArticlesAndIsOneOfTheCompanys()
    {
        const QDate consegna = QDate::currentDate().addDays(9);
        imposta(uR"(DATA_PREVISTA_DOPO_ARTICOLI=1 DATA_PREVISTA_CRITERI=[{"data":"%1"}])"_s.arg(
            consegna.toString(u"dd/MM/yyyy")));
        apri(OrdineProva::ordine({}));
        campo(u"dataConsegna").scegli(nullptr);
        QCOMPARE(leggiPopup(), QStringList{M::m(T::ORDINE_DATA_CONSEGNA_DOPO_ARTICOLI)});
        apri(daCento());
        scegli(u"dataConsegna", 0);
        QCOMPARE(QDateTime::fromMSecsSinceEpoch(m_ordine->getDataPrevista()).date(), consegna);
    }

    void aPriceListIsOneOfTheCustomers()
    {
        imposta(u"%1=1 %2=1"_s.arg(D::LISTINI_ABILITATI.toString(), D::LISTINI_MULTIPLI_CLIENTE.toString()));
        const std::shared_ptr<Ordine> ordine = daCento();
        ordine->setCliente(
            OrdineProva::cliente(u"Neri"_s, [](Soggetto &cliente) { cliente.setListino(u"L9,L2"_s); }).get());
        apri(ordine);
        campo(u"listino").scegli(nullptr);
        QVERIFY(!popup<Popup>());

        esegui(u"INSERT INTO articoli (id) VALUES (9)"_s);
        esegui(u"INSERT INTO listini (articolo, codice, soggetto, quantita) VALUES (9, 'L1', 0, 0), (9, 'L2', 0, 0)"_s);
        scegli(u"listino", 0);
        QCOMPARE(ordine->getListino(), u"L2"_s);
        QCOMPARE(campo(u"listino").getTesto(), u"L2"_s);
    }

    void aCompanyBringsItsLastPaymentAndStaysOnceThereAreLines()
    {
        imposta(u"MULTIAZIENDA_ABILITATO=1 PagamentiAbilitati=1 PAGAMENTI_RICORDA_ULTIMO=1"_s);
        const std::shared_ptr<Ordine> scorso = salvato([](Ordine &ordine) {
            ordine.setAzienda(u"Beta"_s);
            ordine.setTipoPagamento(u"RB"_s);
        });
        esegui(u"UPDATE articoli SET categoria = 'Beta'"_s);
        const std::shared_ptr<Ordine> ordine = daCento();
        ordine->setIdCliente(scorso->getIdCliente());
        apri(ordine);
        scegli(u"azienda", 0);
        QCOMPARE(ordine->getAzienda(), u"Beta"_s);
        QCOMPARE(campo(u"pagamento").getTesto(), u"RB"_s);
        QVERIFY(getOfferti().contains(u"azienda!"_s));
    }

    void datesHaveTheirWeekday()
    {
        QCOMPARE(CampiOrdine::getDataString(giorno(2024, 3, 5)), u"Martedì 5 Marzo 2024"_s);
        QCOMPARE(CampiOrdine::getDataString(giorno(2024, 3, 10)), u"Domenica 10 Marzo 2024"_s);
        QCOMPARE(CampiOrdine::getDataString(0), u""_s);
    }
};

PROVA(SchedaOrdineTest);
#include "SchedaOrdineTest.moc"
