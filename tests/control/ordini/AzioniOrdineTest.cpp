#include "control/GestioneProva.h"

#include "control/articoli/GestoreIngressoCatalogo.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/StatiOrdine.h"
#include "control/scarico/RegoleSync.h"
#include "objects/articoli/Variante.h"

using namespace Qt::StringLiterals;

class AzioniOrdineTest : public GestioneProva
{
    Q_OBJECT

    QString m_pdf;

private Q_SLOTS:
    void init()
    {
        apriAccount();
        GanciCatalogo::get().creaPDFOrdine = [this](const std::shared_ptr<Ordine> &, const QString &file,
                                                    bool isPreventivo, const ProgressListenerPtr &listener) {
            m_pdf = file;
            HelperFile::scriviStringaSuFile(file, isPreventivo ? u"quote"_s : u"order"_s);
            listener->completato();
        };
    }

    void aQuoteGoesToAnAddress_data()
    {
        QTest::addColumn<QString>("stato");
        QTest::addColumn<QString>("email");
        QTest::addColumn<QString>("scritta"); // null: not asked for
        QTest::addColumn<QString>("esito");
        QTest::newRow("the customer's") << u"B"_s << u"a@b.it"_s << QString() << u"ok"_s;
        QTest::newRow("no draft") << u"C"_s << u"a@b.it"_s << QString() << rifiuto(T::INVIO_PREVENTIVO_NONBOZZA);
        QTest::newRow("he has none") << u"B"_s << u""_s << QString() << rifiuto(T::CLIENTE_EMAIL_MANCANTE);
        QTest::newRow("typed") << u"B"_s << u""_s << u"a@b.it"_s << u"ok"_s;
        QTest::newRow("mistyped") << u"B"_s << u"a@b.it"_s << u"b.it"_s << rifiuto(T::EMAIL_ERRATA);
        QTest::newRow("cancelled") << u"B"_s << u"a@b.it"_s << u""_s << u""_s;
    }
    void aQuoteGoesToAnAddress()
    {
        QFETCH(QString, stato);
        QFETCH(QString, email);
        QFETCH(QString, scritta);
        Preferenze::setPreferenzaBoolean(D::INVIA_PREVENTIVO_CHIEDI_MAIL, !scritta.isNull());
        imposta(u"NomeDitta=Acme CodiceAgenteDanea=A1"_s);
        const auto ordine = salvato(stato);
        Preferenze::setPreferenzaBoolean(D::CLIENTE_CAMPI_OBBLIGATI_CFPI, true); // which he lacks
        Ordini::setEmailClienteThrowsError(ordine.get(), email);
        Ordini::inviaPreventivo(ordine, ascolta(), [&](const auto &risposta) { risposta(scritta); });
        QTEST(m_esiti.join(u'|'), "esito");
        QCOMPARE(InvioProva::messaggi.size(), m_esiti.count(u"ok"_s));
        for (const InvioProva::Messaggio &messaggio : InvioProva::messaggi) {
            QCOMPARE(messaggio.indirizzo + messaggio.contenuto, u"a@b.itquote"_s);
            QCOMPARE(messaggio.oggetto,
                     u"%1 %2 Acme %3 A1"_s.arg(M::m(T::ORDINEPDF_PREVENTIVO),
                                               QString::number(ordine->getNumeroOrdine()), M::m(T::ORDINEPDF_AGENTE)));
        }
    }

    void aSavedOrderIsSentInTheBackground()
    {
        QList<ProgressListenerPtr> invii;
        GanciCatalogo::get().inviaOrdine = [&invii](const std::shared_ptr<Ordine> &,
                                                    const ProgressListenerPtr &listener) { invii += listener; };
        auto vista = std::make_unique<QObject>();
        Ordini::inviaOrdineNascosto(vista.get(), salvato(u"C"_s));
        imposta(u"INVIO_AUTOMATICO_SALVATAGGIO=1"_s);
        for (const QString &stato : {u"B"_s, u"I"_s, u"C"_s, u"C"_s})
            Ordini::inviaOrdineNascosto(vista.get(), salvato(stato));
        QCOMPARE(invii.size(), 2);
        vista.reset();
        invii[0]->completato();
        invii[1]->errore(Errore(u"rete"_s));
        QCOMPARE(m_ponte->mostrati, (QStringList{M::m(T::INVIO_COMPLETATO), M::m(T::INVIO_ERRORE) + u": rete"_s}));
    }

    void aSharedFileStaysInItsFolderAndGoes()
    {
        imposta(u"SHARE_NOME_ORDINE=../../fuori.pdf"_s);
        Ordini::condividi(salvato(), ascolta());
        QCOMPARE(m_esiti, QStringList{u"! Estensione non installata"_s});
        QVERIFY(m_pdf.endsWith("/ZelvoCatalog/documentoApp.pdf"_L1) && !QFile::exists(m_pdf));
    }

    void aDuplicateIsANewDraft()
    {
        const auto originale = salvato([](Ordine &ordine) {
            ordine.setStato(u"I"_s);
            ordine.setNota(u"al piano"_s);
            ordine.setDataPrevista(fraGiorni(-1));
            ordine.setDataFine(fraGiorni(1));
            ordine.setInviaMailCliente(false);
            ordine.setFirma1(u"firma"_s);
            ordine.setFirma2(u"firma"_s);
            ordine.setStato3(uR"({"s":"E"})"_s);
            ordine.setReinvia(true);
            ordine.setCloud(1);
        });
        const auto copia = Ordini::getDuplicaOrdine(*Ordini::getOrdini().first());
        QVERIFY(copia == Ordini::getOrdine() && !copia->isSalvato());
        QCOMPARE(copia->getNumeroOrdine(), originale->getNumeroOrdine() + 1);
        QCOMPARE(copia->getTotaleIvato(), 24.4);
        QCOMPARE(copia->getDataFine(), fraGiorni(1));
        copia->salva();
        QCOMPARE(contaRighe(u"ordini"_s, u"stato = 'B' AND nota = 'al piano' AND firma1 || firma2 || stato3 = ''"
                                         " AND dataprevista + inviamailcliente + reinvia + cloud = 0"_s),
                 1U);
        QCOMPARE(OrdineProva::riletto(*originale)->getRighe().size(), 1);
        QCOMPARE(contaRighe(u"righe"_s), 2U);
    }

    void whereNoNewOrderMayBeTakenNoneIsMade_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("rifiuto");
        QTest::newRow("after the closing of the day")
            << u"TENTATA_VENDITA_ABILITATA=1 TENTATA_VENDITA_CHIUDI_GIORNATA=1 TENTATA_VENDITA_GIORNATA_ATTIVA=G1 "
               "TENTATA_VENDITA_GIORNATA_CHIUSA=G1"_s
            << M::m(T::TENTATA_VENDITA_BLOCCATA);
        QTest::newRow("an expired catalogue")
            << u"CATALOGO_SCADUTO_TIMEOUT=1000 ULTIMA_SYNC_RIUSCITA=5"_s << M::m(T::ORDINI_CATALOGO_SCADUTO);
    }
    void whereNoNewOrderMayBeTakenNoneIsMade()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, rifiuto);
        const auto ordine = salvato(u"I"_s);
        imposta(u"ORDINE_APRI_SEMPRE=1 "_s + impostazioni);
        QString detto;
        try {
            Ordini::getDuplicaOrdine(*ordine);
        } catch (const EccezioneUtente &errore) {
            detto = errore.messaggio();
        }
        QCOMPARE(detto, rifiuto);
        QVERIFY(!GestoreIngressoCatalogo::getOrdineIngresso(ascolta()) && !Ordini::getOrdine());
        QVERIFY(m_esiti.isEmpty()); // who only looks hears nothing
    }

    void noCopyAndNoDraftSellsTheSameGoodsAgain()
    {
        imposta(u"VINCOLA_QUANTITA_DISPONIBILE=1 DISPONIBILITA_STIMATA=1"_s);
        const auto articolo = OrdineProva::articolo(u"A"_s, 10, 22, [](Articolo &a) { a.setDisponibilita(10); });
        const auto completa = [](const std::shared_ptr<Ordine> &ordine) {
            Ordini::setOrdine(ordine);
            ordine->getNumeroOrdine();
            const QString rifiuto = ordine->isOrdineSalvabile();
            ordine->setStato(rifiuto.isEmpty() ? u"C"_s : u"B"_s);
            ordine->salva();
            return rifiuto;
        };
        const QString esaurito = M::m(T::ORDINE_ARTICOLI_INDISPONIBILI).replace("[code]"_L1, "A"_L1);
        const auto bozza = OrdineProva::ordine({OrdineProva::riga(articolo, 4)});
        bozza->salva();
        const auto primo = OrdineProva::ordine({OrdineProva::riga(articolo, 7)});
        QCOMPARE(completa(primo), u""_s);
        QCOMPARE(completa(Ordini::getDuplicaOrdine(*primo)), esaurito);
        QCOMPARE(completa(bozza), esaurito);

        QCOMPARE(completa(OrdineProva::ordine({OrdineProva::riga(articolo, 3)})), u""_s);
        StatiOrdine::setInviato(*primo, false);
        esegui(u"UPDATE articoli SET disponibilita = 3"_s);
        Preferenze::setPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA, double(QDateTime::currentMSecsSinceEpoch() + 1));
        primo->setStato(u"B"_s); // the company has it, whatever is done to it here
        primo->salva();
        QCOMPARE(completa(primo), u""_s);

        // Whoever has the goods by now, the stock knows it.
        const auto scrivi = [](int scorta) {
            QTest::qSleep(2);
            RegoleSync::notificaInizioSync();
            esegui(u"UPDATE articoli SET disponibilita = %1"_s.arg(scorta));
            RegoleSync::notaScorta(QDateTime::currentMSecsSinceEpoch());
            RegoleSync::notaRiuscita();
        };
        StatiOrdine::setInviato(*primo, false);
        scrivi(0);
        QCOMPARE(completa(bozza), esaurito);
        QCOMPARE(completa(Ordini::getDuplicaOrdine(*primo)), esaurito);
        // What is sold can be changed, as far as there is more.
        const auto cambia = [&](double quantita) {
            Ordini::setOrdine(primo);
            primo->getRighe(false).first()->setQuantita(quantita);
            return primo->isOrdineSalvabile();
        };
        QCOMPARE(cambia(7), u""_s);
        QCOMPARE(cambia(8), esaurito);
        scrivi(3 + 1); // another order waits for 3
        QCOMPARE(cambia(8), u""_s);
    }

    void noDraftSellsWhatTheCompanyNoLongerSends_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<int>("scorta"); // of the article
        QTest::addColumn<int>("taglie"); // of its sizes S and M
        QTest::addColumn<QString>("taglia"); // in the draft
        QTest::addColumn<QString>("aggiornamento"); // by the next Update
        QTest::addColumn<QString>("esaurito");
        const QString via = u"DELETE FROM varianti WHERE variante1 = 'S'"_s, stimata = u"DISPONIBILITA_STIMATA=1"_s;
        const auto caso = [](const char *nome, const QString &impostazioni, int scorta, int taglie, const char *taglia,
                             const QString &aggiornamento, const char *esaurito) {
            QTest::newRow(nome) << impostazioni << scorta << taglie << QString::fromLatin1(taglia) << aggiornamento
                                << QString::fromLatin1(esaurito);
        };
        caso("a size", stimata, 10, 5, "S", via, "A S");
        caso("the other one", stimata, 10, 5, "M", via, "");
        caso("none", stimata, 10, 5, "", via, "");
        caso("free goods", stimata, 10, 5, "Omaggio", via, "");
        caso("sizes that share the article's stock", stimata, 10, -1, "S", via, "A S");
        caso("sizes alone are counted", stimata, -1, 5, "S", via, "A S");
        caso("nothing is counted", stimata, -1, -1, "S", via, "");
        caso("sizes that are typed", stimata + u" VARIANTI_ON_DEMAND=1"_s, 10, 5, "S", via, "");
        const QString tutto = u"UPDATE articoli SET nascosto = 1, disponibilita = 0"_s;
        caso("the article", stimata, 10, -1, "M", tutto, "A");
        caso("where orders take nothing off the stock", {}, 10, -1, "M", tutto, "A");
        caso("a size there", {}, 10, 5, "S", via, "A S");
        caso("what is still sold there", {}, 10, 5, "M", u"UPDATE varianti SET disponibilita = 1"_s, "");
        const QString elenco = u"VARIANTI_TABELLA=0"_s, senzaS = u"UPDATE articoli SET variante1 = 'M'"_s;
        caso("a size in the article's own list", elenco, 10, 5, "S", senzaS, "A S");
        caso("the other one there", elenco, 10, 5, "M", senzaS, "");
        caso("what isn't counted there", elenco, -1, 5, "S", senzaS, "");
    }
    void noDraftSellsWhatTheCompanyNoLongerSends()
    {
        QFETCH(QString, impostazioni);
        QFETCH(int, scorta);
        QFETCH(int, taglie);
        QFETCH(QString, taglia);
        QFETCH(QString, aggiornamento);
        QFETCH(QString, esaurito);
        imposta(u"VARIANTI_TABELLA=1 VINCOLA_QUANTITA_DISPONIBILE=1 "_s + impostazioni);
        const auto articolo = OrdineProva::articolo(u"A"_s, 10, 22, [=](Articolo &a) {
            ListaDi<Variante> varianti;
            for (const QString &valore : {u"S"_s, u"M"_s}) {
                varianti.append(std::make_shared<Variante>());
                varianti.last()->setVariante1(valore);
                varianti.last()->setDisponibilita(taglie);
            }
            a.setVarianti(varianti);
            a.setVariante1(u"S,M"_s);
            a.setDisponibilita(scorta);
        });
        const auto getOrdine = [&](const QString &stato) {
            const auto riga = OrdineProva::riga(articolo, 2);
            riga->setVariante1(taglia);
            const auto ordine = OrdineProva::ordine({riga});
            ordine->setStato(stato);
            ordine->salva();
            return ordine;
        };
        const auto bozza = getOrdine(u"B"_s), venduto = getOrdine(u"C"_s);
        const auto getRifiuto = [](const std::shared_ptr<Ordine> &ordine) {
            Ordini::setOrdine(OrdineProva::riletto(*ordine));
            return Ordini::getOrdine()->isOrdineSalvabile();
        };
        QCOMPARE(getRifiuto(bozza), u""_s);
        esegui(aggiornamento);
        HelperDisponibilita::azzeraOrdinati();
        const QString rifiuto =
            esaurito.isEmpty() ? esaurito : M::m(T::ORDINE_ARTICOLI_INDISPONIBILI).replace("[code]"_L1, esaurito);
        QCOMPARE(getRifiuto(bozza), rifiuto);
        QCOMPARE(getRifiuto(venduto), u""_s);
        QCOMPARE(getRifiuto(getOrdine(u"B"_s)), rifiuto);
    }

    void aQuoteSellsNothingThatIsGone()
    {
        imposta(u"VINCOLA_QUANTITA_DISPONIBILE=1 DISPONIBILITA_STIMATA=1 ORDINI_TRASFORMA=PR,OR"_s);
        imposta(u"TIPI_DOCUMENTO_ABILITA=1 VINCOLA_QUANTITA_DISPONIBILE_PR=0"_s);
        const auto articolo = OrdineProva::articolo(u"A"_s, 10, 22, [](Articolo &a) { a.setDisponibilita(10); });
        const auto preventivo = OrdineProva::ordine({OrdineProva::riga(articolo, 7)});
        preventivo->setTipoDocumento(u"PR"_s);
        preventivo->setStato(u"C"_s);
        preventivo->salva();
        StatiOrdine::setInviato(*preventivo, false);
        RegoleSync::notificaInizioSync();
        RegoleSync::notaScorta(QDateTime::currentMSecsSinceEpoch() + 1);
        RegoleSync::notaRiuscita();
        for (const int scorta : {6, 7}) {
            esegui(u"UPDATE articoli SET disponibilita = %1"_s.arg(scorta));
            Ordini::setOrdine(preventivo);
            QCOMPARE(preventivo->isOrdineSalvabile(), u""_s); // it can still be printed
            QString rifiuto;
            try {
                Ordini::trasforma();
            } catch (const EccezioneUtente &errore) {
                rifiuto = errore.messaggio();
            }
            QCOMPARE(rifiuto.isEmpty(), scorta == 7);
            QCOMPARE(PreferenzeStatiche::isVincolaQuantita, scorta == 7);
            QCOMPARE(OrdineProva::riletto(*preventivo)->getTipoDocumento(), scorta == 7 ? u"OR"_s : u"PR"_s);
        }
    }

    void theSettingsFollowATypeAndLeaveWithIt_data()
    {
        QTest::addColumn<bool>("isTipi");
        QTest::newRow("types to choose from") << true;
        QTest::newRow("none") << false;
    }
    void theSettingsFollowATypeAndLeaveWithIt()
    {
        QFETCH(bool, isTipi);
        imposta(u"TIPI_DOCUMENTO_ABILITA=%1 ORDINI_TRASFORMA=PR,FI OrdinaConfezioni_FI=0"_s.arg(isTipi));
        Ordini::setOrdine(salvato([](Ordine &ordine) { ordine.setTipoDocumento(u"PR"_s); }));
        Ordini::trasforma();
        QCOMPARE(PreferenzeStatiche::isOrdinaConfezioni, !isTipi);
        Ordini::setOrdine(nullptr);
        QVERIFY(PreferenzeStatiche::isOrdinaConfezioni);
    }

    void aQuoteBecomesAnOrderWithAFreeNumber()
    {
        imposta(u"ORDINI_TRASFORMA=DD|PR,OR"_s);
        const auto preventivo = [] {
            return salvato([](Ordine &ordine) {
                ordine.setTipoDocumento(u"PR"_s);
                ordine.setStato(u"I"_s);
            });
        };
        const qint64 primo = salvato()->getNumeroOrdine();
        const auto occupato = preventivo();
        preventivo();
        const auto libero = preventivo();

        Ordini::setOrdine(occupato);
        esegui(u"CREATE TRIGGER guasto BEFORE UPDATE ON ordini BEGIN SELECT RAISE(ABORT, 'no'); END"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, Ordini::trasforma());
        QVERIFY(occupato->getTipoDocumento() == u"PR" && occupato->getNumeroOrdine() == primo
                && !occupato->isReinvia());
        esegui(u"DROP TRIGGER guasto"_s);
        Ordini::trasforma();
        QCOMPARE(OrdineProva::riletto(*occupato)->getNumeroOrdine(), primo + 1);
        QVERIFY(occupato->isReinvia() && !Ordini::isTrasformabile());
        QVERIFY_THROWS_EXCEPTION(Errore, Ordini::trasforma());

        imposta(u"ORDINI_TRASFORMA_MODIFICABILE=1"_s);
        Ordini::setOrdine(libero);
        Ordini::trasforma();
        QCOMPARE(libero->getNumeroOrdine(), primo + 2);
        QCOMPARE(libero->getStato(), u"C"_s);

        imposta(u"ORDINI_TRASFORMA_MODIFICABILE=0 ORDINI_CONTROLLA_INVIO=1 ORDINI_CONTROLLA_DATA_CONSEGNA=1"_s);
        const qint64 domani = QDateTime::currentDateTime().addDays(1).toMSecsSinceEpoch();
        for (const auto &[consegna, impostazioni, stato] :
             {std::tuple(qint64(1), u"ORDINE_INVIATO_BLOCCATO=1"_s, u"C"_s), // so that another day can be chosen
              std::tuple(domani, u"ORDINE_INVIATO_BLOCCATO=1"_s, u"I"_s),
              std::tuple(qint64(1), u"ORDINE_INVIATO_BLOCCATO=0"_s, u"I"_s)}) { // it can be chosen anyway
            imposta(impostazioni);
            const auto atteso = preventivo();
            atteso->setDataPrevista(consegna);
            Ordini::setOrdine(atteso);
            Ordini::trasforma();
            QCOMPARE(atteso->getStato(), stato);
            QVERIFY(Ordini::isDaInviare(*atteso));
        }
    }

    void aQuoteThatCantBeAnOrderStaysOne()
    {
        imposta(u"ORDINI_TRASFORMA=PR,OR ORDINE_MINIMO_IMPONIBILE=50 ORDINE_MINIMO_IMPONIBILE_DEROGA_TIPI=PR"_s);
        const auto preventivo = salvato([](Ordine &ordine) {
            ordine.setTipoDocumento(u"PR"_s);
            ordine.setStato(u"C"_s);
        });
        const qint64 numero = preventivo->getNumeroOrdine();
        Ordini::setOrdine(preventivo);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, Ordini::trasforma());
        for (const auto &ordine : {preventivo, OrdineProva::riletto(*preventivo)})
            QVERIFY(ordine->getTipoDocumento() == u"PR" && ordine->getNumeroOrdine() == numero);
        imposta(u"ORDINE_MINIMO_IMPONIBILE=20"_s);
        esegui(u"UPDATE soggetti SET bloccato = 1"_s);
        for (const QString &tipo : {u"DD"_s, u"OR"_s}) {
            imposta(u"ORDINI_TRASFORMA=PR,"_s + tipo);
            QVERIFY_THROWS_EXCEPTION(EccezioneUtente, Ordini::trasforma());
        }
        esegui(u"UPDATE soggetti SET bloccato = 0"_s);
        Ordini::trasforma();
        QCOMPARE(OrdineProva::riletto(*preventivo)->getTipoDocumento(), u"OR"_s);
        esegui(u"UPDATE soggetti SET bloccato = 1"_s);
        imposta(u"ORDINI_TRASFORMA=OR,FI"_s);
        Ordini::trasforma();
        QCOMPARE(OrdineProva::riletto(*preventivo)->getTipoDocumento(), u"FI"_s);
    }

    void leavingAsksOnlyWhatCanBeSaved()
    {
        const auto lascia = [](const QString &stato, bool risposta, const QString &nota = {}) {
            Ordini::setOrdine(salvato(stato));
            Ordini::getOrdine()->setNota(nota);
            AntiCRASH::dopoAggiuntaRiga();
            QString passi;
            Ordini::guiIndietro(
                *Ordini::getOrdine(), [&] { passi += u"close"; },
                [&](const QString &, const auto &rispondi) {
                    passi += u"ask ";
                    rispondi(risposta);
                },
                [&] { passi += u"save"; });
            return AntiCRASH::isOrdinePresente() ? passi : passi + u" and forget"_s;
        };
        QCOMPARE(lascia(u"I"_s, true), u"close and forget"_s);
        QCOMPARE(lascia(u"B"_s, true), u"ask save"_s);
        QCOMPARE(lascia(u"C"_s, true), u"close and forget"_s);
        QCOMPARE(lascia(u"C"_s, false, u"urgente"_s), u"ask close and forget"_s);
    }
};

PROVA(AzioniOrdineTest);
#include "AzioniOrdineTest.moc"
