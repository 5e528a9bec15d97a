#include "DiscoPieno.h"
#include "Prova.h"
#include "TagliProva.h"
#include "common/file/HelperXML.h"
#include "control/account/GestoreAccount.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ciclo/SchermoProva.h"
#include "control/clienti/SospesoOverlay.h"
#include "control/descrizioni/DescrizioniOrdini.h"
#include "invio/BancoInvio.h"
#include "invio/FornitoreInvioHTTP2.h"
#include "invio/GestoreInvio2.h"
#include "objects/clienti/Sospeso.h"

#include <QJsonDocument>
#include <QProcess>
#include <QScopedValueRollback>
#include <QTimer>
#include <SQLiteCpp/SQLiteCpp.h>

using namespace Qt::StringLiterals;
using T = MCatalogo;

class GestoreInvioTest : public QObject
{
    Q_OBJECT

    using Risposta = ServerProva::Risposta;

    /// The server answers each request of a path only after the user has done this, with its number from 1.
    static void durante(BancoInvio &banco, const QString &percorso, const std::function<void(int)> &azione)
    {
        const QByteArray corpo = percorso == banco.ORDINI ? banco.ACCETTATO : "{}"_ba;
        banco.setGestore(percorso, [=, numero = std::make_shared<int>(0)](const auto &) -> Risposta {
            azione(++*numero);
            return {.corpo = corpo};
        });
    }

private Q_SLOTS:
    void initTestCase()
    {
        BancoInvio banco;
        // As the process that aKilledSendingMarksNothingThatDidNotArrive starts
        if (const QString server = qEnvironmentVariable("SERVER_DEL_PADRE"); !server.isEmpty()) {
            OrdineProva::imposta("URL_INVIO_HTTP2="_L1 + server);
            banco.ordini(10);
            fprintf(stderr, "database %s\n", qPrintable(ResolverGenerico::getInstance().getFileDatabase()));
            banco.invia();
            QEventLoop().exec();
        }
    }
    void cleanup() { QVERIFY(!TrasferimentoInCorso::isAttivo()); }

    void theListingSaysWhatWaits()
    {
        BancoInvio banco(u"INVIO_HTTP2=0 ServerEmail=posta.example"_s);
        const auto elenca = [] {
            const auto diario = std::make_shared<DiarioProva>();
            GestoreInvio3::getOggettiDaInviare(diario, FornitoreInvio::getDellAccount().get());
            return diario->righe;
        };
        QCOMPARE(elenca(), QStringList{M::m(T::GESTOREINVIO2_NESSUN_ORDINE)});
        banco.ordine([](Ordine &o) { o.setStato(u"B"_s); });
        QCOMPARE(elenca(), QStringList()); // a popup speaks of the draft
        banco.ordini(2);
        banco.incasso();
        QCOMPARE(elenca().first(2), (QStringList{u"2 ordini da inviare"_s, u"Server e-mail in uso: posta.example"_s}));
        OrdineProva::imposta(u"VISITE_INVIA=1"_s);
        QCOMPARE(elenca().size(), 5);
    }

    void theFirstErrorEndsTheRun_data()
    {
        QTest::addColumn<bool>("isVecchio");
        QTest::newRow("a selection") << false;
        QTest::newRow("all that waits") << true;
    }
    void theFirstErrorEndsTheRun()
    {
        QFETCH(bool, isVecchio);
        BancoInvio banco;
        banco.ordine();
        const QString fermo = DescrizioniOrdini::interpretaOrdine(*banco.ordine()).simplified();
        banco.ordine();
        PreferenzeStatiche::isNascondiPrezzo = true;
        const SchermoProva schermo;
        banco.setGestore(banco.ORDINI, [&](const auto &) -> Risposta {
            [&] {
                QVERIFY(schermo.isTenuto);
                QVERIFY(PreferenzeStatiche::isNascondiPrezzo); // the screens go on hiding them
                QVERIFY_THROWS_EXCEPTION(Errore, GestoreAccount::controllaLibero());
            }();
            return {.corpo = banco.ACCETTATO, .tagliaDopo = banco.getPostati().size() == 2 ? 5 : -1};
        });
        auto diario = std::make_shared<DiarioProva>();
        if (isVecchio) {
            GestoreInvio2 gestore;
            gestore.setListener(diario);
            gestore.inviaTutto();
        } else {
            diario = banco.avvia();
        }
        QVERIFY(!diario->attendi().isEmpty());
        QCOMPARE(diario->percentuali, (isVecchio ? QList<uint>() : QList<uint>{0, 33}));
        QCOMPARE(diario->righe.filter(M::m(T::GESTOREINVIO2_INVIATO_CORRETTAMENTE)).size(), 1);
        QCOMPARE(diario->righe.filter(M::m(T::INVIO_ERRORE)), QStringList(M::m(T::INVIO_ERRORE) + ": "_L1 + fermo));
        QCOMPARE(banco.getStati(), u"ICC"_s);
        QCOMPARE(banco.getFileRimasti(), QStringList());
        QVERIFY(std::exchange(PreferenzeStatiche::isNascondiPrezzo, false));
        QVERIFY(!schermo.isTenuto);
    }

    void anOrderThatCantBeReadIsNamed()
    {
        BancoInvio banco;
        const QString fermo = DescrizioniOrdini::interpretaOrdine(*banco.ordine()).simplified();
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"ALTER TABLE righe RENAME TO spostate"_s);
        QVERIFY(!banco.invia().isEmpty());
        QVERIFY(banco.diario->contiene(M::m(T::INVIO_ERRORE) + ": "_L1 + fermo));
    }

    void aDownloadBesideItLetsNeitherFallAsleep()
    {
        BancoInvio banco;
        const SchermoProva schermo;
        banco.ordine();
        bool isTenuto = false;
        durante(banco, banco.ORDINI, [&](int numero) {
            numero == 1 ? RegoleSync::notificaFineSyncImmagini() : RegoleSync::notificaInizioSync();
            isTenuto = schermo.isTenuto;
        });
        RegoleSync::notificaInizioSync();
        QCOMPARE(banco.invia(), u""_s);
        QVERIFY(isTenuto && !schermo.isTenuto);
        banco.ordine();
        QCOMPARE(banco.invia(), u""_s);
        QVERIFY(schermo.isTenuto);
    }

    void oneItemGoesAlone()
    {
        BancoInvio banco(u"VISITE_INVIA=1 CONSERVAZIONE_ORDINI=1"_s);
        banco.ordine([](Ordine &o) { o.setStato(u"I"_s); });
        banco.ordine();
        const auto diario = std::make_shared<DiarioProva>();
        GestoreInvio2 gestore;
        gestore.setListener(diario);
        gestore.inviaOrdine(banco.ordine());
        gestore.inviaVisita(banco.incasso());
        GestoreInvio3().inviaVisita(banco.incasso(), diario);
        banco.incasso();
        QTRY_COMPARE_WITH_TIMEOUT(diario->esiti, QStringList(3), 60'000);
        QCOMPARE(banco.getStati(), u"ICi"_s);
        QCOMPARE(Visita::getVisiteDaInviare().size(), 1);
    }

    void anOrderChangedOnItsWayGoesAgain_data()
    {
        QTest::addColumn<int>("righe");
        QTest::addColumn<QString>("stato");
        QTest::newRow("a line more") << 2 << u"C"_s;
        QTest::newRow("saved as it was") << 1 << u"C"_s;
        QTest::newRow("a draft again") << 2 << u"B"_s; // which waits until it is completed
    }
    void anOrderChangedOnItsWayGoesAgain()
    {
        QFETCH(int, righe);
        QFETCH(QString, stato);
        BancoInvio banco;
        const auto ordine = banco.ordine();
        durante(banco, banco.ORDINI, [&](int numero) {
            if (numero > 1)
                return;
            const auto aperto = OrdineProva::riletto(*ordine);
            Ordini::setOrdine(aperto);
            if (righe == 2)
                aperto->aggiungiRiga(OrdineProva::riga(OrdineProva::articolo(u"B"_s, 3), 1));
            aperto->setStato(stato);
            aperto->salva();
        });
        QCOMPARE(banco.invia(), u""_s);
        const auto dopo = OrdineProva::riletto(*ordine);
        QCOMPARE(dopo->getRighe(false).size(), righe);
        QCOMPARE(GestoreInvio3::getOggettiDaInviare().size(), stato == "B"_L1 ? 0 : righe - 1);
        if (stato == "B"_L1) {
            dopo->setStato(u"C"_s);
            dopo->salva();
        }
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(banco.getPostati().size(), righe);
        const DocumentoXML xml = FornitoreInvioHTTP2::getXMLDecifrato(banco.getPostati().last()[u"corpo"_s]);
        QCOMPARE(HelperXML::getListaElementi(xml->document_element(), "xri").size(), righe);
        QCOMPARE(GestoreInvio3::getOggettiDaInviare().size(), 0);
    }

    void aChangeOfOnlyItsVisitCountsToo_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QColor>("colore"); // of the photo, which was red
        QTest::addColumn<int>("acconto");
        QTest::addColumn<int>("invii");
        const QString allegata = u"INVIO_ALLEGA_VISITA=1 VISITE_INVIA=1 VISITE_INVIA_ALLEGATO=1"_s;
        QTest::newRow("another photo") << allegata << QColor(Qt::blue) << 5 << 2;
        QTest::newRow("the same photo") << allegata << QColor(Qt::red) << 5 << 1;
        QTest::newRow("a photo that stays here") << u""_s << QColor(Qt::blue) << 5 << 1;
        QTest::newRow("another down payment") << u""_s << QColor(Qt::red) << 6 << 2;
    }
    void aChangeOfOnlyItsVisitCountsToo()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QColor, colore);
        QFETCH(int, acconto);
        QFETCH(int, invii);
        const auto metti = [](Ordine &ordine, QColor tinta, int importo) {
            QImage foto(8, 8, QImage::Format_RGB32);
            foto.fill(tinta);
            ordine.getVisita()->setBitmapData(foto);
            ordine.getVisita()->setAcconto(importo);
        };
        for (const QString &quando : {BancoInvio::ORDINI, u"after the reply"_s}) {
            BancoInvio banco(impostazioni);
            const auto ordine = banco.ordine([&](Ordine &o) { metti(o, Qt::red, 5); });
            Ordini::setOrdine(ordine);
            const auto cambia = [&] {
                metti(*ordine, colore, acconto);
                ordine->salva();
            };
            durante(banco, quando, [&](int) { cambia(); });
            // The photo that the open order still holds is no reason to book the payment twice.
            durante(banco, banco.VISITE, [&](int) { ordine->salva(); });
            for (int giro = 0; giro < 3; ++giro) {
                QCOMPARE(banco.invia(), u""_s);
                cambia();
            }
            QCOMPARE(banco.getPostati().size(), invii);
            QCOMPARE(banco.getPostati(banco.VISITE).size(), impostazioni.isEmpty() ? 0 : 1);
        }
    }

    void anOrderHasItsPricesWhileTheScreenHidesThem_data()
    {
        QTest::addColumn<bool>("isDiretto");
        QTest::newRow("sent by itself") << true;
        QTest::newRow("with all that waits") << false;
    }
    void anOrderHasItsPricesWhileTheScreenHidesThem()
    {
        BancoInvio banco(u"INVIA_ORDINE_EXCEL=0 INVIA_ORDINE_SIMPLE_CSV=1 DESCRIZIONE_EXPORTCSV_RIGA=[code];[prir] "
                         "DESCRIZIONE_PDF_DESCRIZIONE=costa[prir]"_s);
        const auto ordine = banco.ordine();
        QFETCH(bool, isDiretto);
        const QScopedValueRollback nascosti(PreferenzeStatiche::isNascondiPrezzo, true);
        bool isNascosto = false;
        durante(banco, banco.ORDINI, [&](int) { isNascosto = PreferenzeStatiche::isNascondiPrezzo; });
        if (isDiretto) {
            const auto diario = std::make_shared<DiarioProva>();
            GestoreInvio3().inviaOrdine(ordine, diario);
            QCOMPARE(diario->attendi(), u""_s);
        } else {
            QCOMPARE(banco.invia(), u""_s);
        }
        QVERIFY(isNascosto);
        const auto file = [&](const QString &campo) {
            return QByteArray::fromBase64(banco.getPostati().value(0)[campo].toLatin1());
        };
        QVERIFY(file(u"file1"_s).endsWith("+1;10,00\r\n"));
        QProcess lettore;
        lettore.start(u"pdftotext"_s, {u"-"_s, u"-"_s});
        lettore.write(file(u"file0"_s));
        lettore.closeWriteChannel();
        QVERIFY(lettore.waitForFinished(120'000));
        QVERIFY(lettore.readAll().contains("costa10,00"));
    }

    void theAccountStaysWhileAvailabilityIsAsked()
    {
        for (const bool isDisponibile : {false, true}) {
            BancoInvio banco(u"INVIO_AUTOMATICO_SALVATAGGIO=1 INVIO_RICHIEDI_DISPONIBILITA=1"_s);
            banco.setRisposta(u"/catalogo/disponibilita/"_s,
                              {.corpo = R"({"ok": "1"})", .stato = isDisponibile ? 200 : 500});
            Ordini::inviaOrdineNascosto(nullptr, banco.ordine());
            QVERIFY_THROWS_EXCEPTION(Errore, GestoreAccount::controllaLibero());
            QTRY_VERIFY(!TrasferimentoInCorso::isAttivo());
            QCOMPARE(banco.getStati(), isDisponibile ? u"i"_s : u"C"_s);
        }
    }

    void whatNoLongerWaitsIsPassedOver()
    {
        BancoInvio banco;
        const ListaDi<Ordine> ordini{banco.ordine(), banco.ordine(), banco.ordine(), banco.ordine()};
        durante(banco, banco.ORDINI, [&](int numero) {
            if (numero > 1)
                return;
            ordini[1]->elimina();
            ordini[2]->setStato(u"B"_s);
            ordini[2]->salva();
        });
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(banco.getNumeriPostati(), u"1 4"_s);
        QCOMPARE(banco.getStati(), u"IBI"_s);
    }

    void runsSideBySideSendEverythingOnce()
    {
        BancoInvio banco(u"VISITE_INVIA=1 CONSERVAZIONE_ORDINI=1"_s);
        banco.ordine([](Ordine &o) { o.setStato(u"I"_s); });
        banco.ordini(3);
        banco.incasso();
        PreferenzeStatiche::isNascondiPrezzo = true;
        for (const auto &diario : {banco.avvia(), banco.avvia(), banco.avvia()})
            QCOMPARE(diario->attendi(), u""_s);
        QCOMPARE(banco.getNumeriPostati(), u"2 3 4 1"_s);
        QCOMPARE(banco.getPostati(banco.VISITE).size(), 1);
        QCOMPARE(banco.getStati(), u"iiii"_s);
        QVERIFY(std::exchange(PreferenzeStatiche::isNascondiPrezzo, false));
    }

    void aRunDoesNotSucceedOnAnothersFailure()
    {
        BancoInvio banco;
        banco.ordine();
        banco.setGuasto(banco.ORDINI, ServerProva::Guasto::ErroreServer);
        for (const auto &diario : {banco.avvia(), banco.avvia()})
            QVERIFY(!diario->attendi().isEmpty());
    }

    void aFullDiskEndsTheRunAndNotTheNext_data()
    {
        QTest::addColumn<bool>("isDopoInvio");
        QTest::newRow("before the files") << false;
        QTest::newRow("before the mark") << true;
    }
    void aFullDiskEndsTheRunAndNotTheNext()
    {
        QFETCH(bool, isDopoInvio);
        BancoInvio banco;
        banco.ordini(2);
        std::optional<DiscoPieno> disco;
        durante(banco, banco.ORDINI, [&](int numero) {
            if (isDopoInvio && numero == 1)
                disco.emplace(1);
        });
        if (!isDopoInvio)
            disco.emplace(1);
        const QString errore = banco.invia();
        disco.reset();
        QVERIFY(!errore.isEmpty());
        QCOMPARE(banco.getPostati().size(), isDopoInvio ? 1 : 0);
        QCOMPARE(banco.getStati(), u"CC"_s);
        QCOMPARE(banco.getFileRimasti(), QStringList());
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(banco.getStati(), u"II"_s);
    }

    void olderOrdersGoToTheStore()
    {
        BancoInvio banco(u"CONSERVAZIONE_ORDINI=1"_s);
        for (int i = 0; i < 2; ++i)
            banco.ordine([](Ordine &o) { o.setStato(u"I"_s); });
        banco.setGuasto(banco.ORDINI, ServerProva::Guasto::ErroreServer);
        QVERIFY(!banco.invia().isEmpty());
        QCOMPARE(banco.getStati(), u"II"_s);
        banco.setGuasto(banco.ORDINI, ServerProva::Guasto::Nessuno);
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(banco.getStati(), u"ii"_s);
        QCOMPARE(banco.diario->righe.size(), 5);
        OrdineProva::imposta(u"INVIO_HTTP2=0"_s);
        QCOMPARE(banco.invia(), M::m(T::CONSERVAZIONE_NON_SUPPORTATA_SERVER));
    }

    void aVisitIsSentOnlyByAGoodReply_data()
    {
        QTest::addColumn<int>("stato");
        QTest::addColumn<QByteArray>("corpo");
        QTest::addColumn<QString>("errore");
        QTest::newRow("nothing to say") << 200 << "{}"_ba << u""_s;
        QTest::newRow("no error") << 200 << R"({"err": ""})"_ba << u""_s;
        QTest::newRow("refused") << 200 << R"({"err": "Già chiusa"})"_ba << u"Già chiusa"_s;
        QTest::newRow("refused by a code") << 200 << R"({"err": 403})"_ba << u"403"_s;
        QTest::newRow("the code of no error") << 200 << R"({"err": 0})"_ba << u""_s;
        QTest::newRow("a page") << 200 << "<html/>"_ba << M::m(T::RISPOSTA_INATTESA);
        QTest::newRow("null") << 200 << "null"_ba << u"Risposta visita non JSON"_s;
        QTest::newRow("a photo that is too large")
            << 413 << ""_ba
            << QString(M::m(T::INVIO_TROPPO_GRANDE) + u' ' + M::m(M::HELPERURL_ERRORE_SERVER) + ": 413"_L1);
        QTest::newRow("error status") << 500 << "{}"_ba << QString(M::m(M::HELPERURL_ERRORE_SERVER) + ": 500"_L1);
    }
    void aVisitIsSentOnlyByAGoodReply()
    {
        QFETCH(int, stato);
        QFETCH(QByteArray, corpo);
        QFETCH(QString, errore);
        BancoInvio banco(u"VISITE_INVIA=1"_s);
        banco.setRisposta(banco.VISITE, {.corpo = corpo, .stato = stato});
        banco.incasso();
        QCOMPARE(banco.invia(), errore);
        QCOMPARE(Visita::getVisiteDaInviare().size(), errore.isEmpty() ? 0 : 1);
    }

    void aRedirectedPostCountsOnlyWithItsBody_data()
    {
        QTest::addColumn<int>("stato");
        QTest::addColumn<bool>("isConsegnata");
        for (const auto &[stato, isConsegnata] : {std::pair(301, true), {302, false}, {303, false}, {307, true}})
            QTest::addRow("%d", stato) << stato << isConsegnata;
    }
    void aRedirectedPostCountsOnlyWithItsBody()
    {
        QFETCH(int, stato);
        QFETCH(bool, isConsegnata);
        for (const QString &percorso : {BancoInvio::ORDINI, BancoInvio::VISITE}) {
            BancoInvio banco(u"VISITE_INVIA=1"_s);
            const bool isOrdine = percorso == banco.ORDINI;
            banco.setRisposta(percorso, {.stato = stato, .intestazioni = {{"Location", "/altrove"}}});
            banco.setRisposta(u"/altrove"_s, {.corpo = isOrdine ? banco.ACCETTATO : "{}"_ba});
            if (isOrdine)
                banco.ordine();
            else
                banco.incasso();
            QCOMPARE(banco.invia(),
                     isConsegnata ? u""_s : u"%1: %2 (2032)"_s.arg(M::m(M::HELPERURL_ERRORE_SERVER)).arg(stato));
            QCOMPARE(GestoreInvio3::getOggettiDaInviare().isEmpty(), isConsegnata);
            QCOMPARE(banco.getPostati(u"/altrove"_s).value(0).contains(u"corpo"_s), isConsegnata);
        }
    }

    void aReplyCutAnywhereMarksNothing_data() { TagliProva::aggiungiModi(); }
    void aReplyCutAnywhereMarksNothing()
    {
        QFETCH(Risposta, modo);
        // The client may overlook that a connection has ended, and then wait for more.
        BancoInvio banco(u"VISITE_INVIA=1 INVIA_ORDINE_EXCEL=0 URLREQUEST_TIMEOUT=1000"_s);
        TagliProva tagli(modo);
        banco.setGestore(banco.ORDINI, [&](const auto &) { return tagli.taglia(banco.ACCETTATO); });
        banco.setGestore(banco.VISITE, [&](const auto &) { return tagli.taglia(R"({"err": "", "numero": 1234})"); });
        const auto ordine = banco.ordine();
        const auto visita = banco.incasso();
        for (int i = TagliProva::quanti(2); i > 0; --i) {
            const std::array diari{std::make_shared<DiarioProva>(), std::make_shared<DiarioProva>()};
            GestoreInvio3().inviaOrdine(ordine, diari[0]);
            GestoreInvio3().inviaVisita(visita, diari[1]);
            for (const auto &diario : diari)
                QVERIFY(!diario->attendi().isEmpty());
            QCOMPARE(GestoreInvio3::getOggettiDaInviare().size(), 2);
        }
    }

    void aCollectionWhoseAnswerIsLostIsBookedOnce()
    {
        BancoInvio banco(u"VISITE_INVIA=1"_s);
        banco.incasso();
        banco.incasso(); // as much again, on the same day
        banco.setPortiere([&banco](const ServerProva::Richiesta &richiesta) {
            Risposta risposta = banco.getRisposta(richiesta);
            if (richiesta.percorso == banco.VISITE && banco.getPostati(banco.VISITE).size() == 1)
                risposta.tagliaDopo = 0;
            return risposta;
        });
        QVERIFY(!banco.invia().isEmpty());
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(banco.getPostati(banco.VISITE).size(), 3);
        QCOMPARE(QDir(banco.getCartellaRicevuti()).entryList(QDir::Dirs | QDir::NoDotAndDotDot).size(), 2);
    }

    void aCollectionFindsTheCompanysServer()
    {
        BancoInvio banco(u"VISITE_INVIA=1"_s);
        const ServizioEsempio proprio;
        QMap<QString, QString> installazione = banco.getInstallazione();
        installazione.insert(u"SERVER_INVIO"_s, proprio.url({}));
        installa(installazione);
        Preferenze::setPreferenzaString(Definizioni::CIFRATURA_ID_AZIENDA, u"spostata"_s);
        banco.setRisposta(u"/server/"_s, {.corpo = "6"});
        banco.ordine();
        banco.incasso();
        banco.incasso();
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(proprio.richieste.size(), 2);
        QCOMPARE(banco.richieste.size(), 2);
        QCOMPARE(banco.richieste.first().percorso, banco.ORDINI); // which doesn't wait for the answer
        QVERIFY(GestoreInvio3::getOggettiDaInviare().isEmpty());
    }

    void aVisitChangedOnItsWayStillWaits()
    {
        BancoInvio banco(u"VISITE_INVIA=1 VISITE_INVIA_ALLEGATO=1"_s);
        const auto visita = banco.incasso(50);
        const QString foto = visita->getFileAllegatoForzato(u"jpg"_s);
        HelperFile::scriviByteSuFile(foto, "\xFB\xFF photo");
        durante(banco, banco.VISITE, [&](int) {
            visita->setAcconto(70); // the second time this changes nothing
            visita->salva();
        });
        for (int giro = 0; giro < 3; ++giro)
            QCOMPARE(banco.invia(), u""_s);
        const auto postati = banco.getPostati(banco.VISITE);
        QCOMPARE(postati.size(), 2);
        QCOMPARE(QJsonDocument::fromJson(postati[1][u"corpo"_s].toUtf8())["acc"_L1].toInt(), 70);
        QCOMPARE(postati[1][u"imm"_s], HelperFile::getBase64(foto));
    }

    void savingTheOpenOrderDoesNotResendItsDownPayment()
    {
        BancoInvio banco(u"VISITE_INVIA=1"_s);
        const auto ordine = banco.ordine([](Ordine &o) { o.getVisita()->setAcconto(5); });
        Ordini::setOrdine(ordine);
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(banco.getPostati(banco.VISITE).size(), 1);
        ordine->salva();
        QCOMPARE(GestoreInvio3::getOggettiDaInviare().size(), 0);
    }

    void aCorrectedDownPaymentReplacesTheFormer_data()
    {
        QTest::addColumn<bool>("isRispostaPersa");
        QTest::addColumn<int>("corretto");
        QTest::newRow("more") << false << 50;
        QTest::newRow("nothing after all") << false << 0;
        QTest::newRow("nothing, when the company's answer to the first was lost") << true << 0;
    }
    void aCorrectedDownPaymentReplacesTheFormer()
    {
        QFETCH(bool, isRispostaPersa);
        QFETCH(int, corretto);
        BancoInvio banco(u"VISITE_INVIA=1"_s);
        const auto ordine = banco.ordine([](Ordine &o) { o.getVisita()->setAcconto(30); });
        Ordini::setOrdine(ordine);
        banco.setPortiere([&](const ServerProva::Richiesta &richiesta) {
            Risposta risposta = banco.getRisposta(richiesta);
            if (isRispostaPersa && richiesta.percorso == banco.VISITE)
                risposta.tagliaDopo = 0;
            return risposta;
        });
        QCOMPARE(banco.invia().isEmpty(), !isRispostaPersa);
        isRispostaPersa = false;
        ordine->getVisita()->setAcconto(corretto);
        ordine->salva();
        for (int giro = 0; giro < 2; ++giro)
            QCOMPARE(banco.invia(), u""_s);

        const auto postati = banco.getPostati(banco.VISITE);
        QCOMPARE(postati.size(), 2);
        QCOMPARE(postati[1][u"id"_s], postati[0][u"id"_s]);
        QCOMPARE(QJsonDocument::fromJson(postati[1][u"corpo"_s].toUtf8())["acc"_L1], QJsonValue(corretto));
    }

    void aPaymentSentAgainKeepsItsPhoto()
    {
        BancoInvio banco(u"VISITE_INVIA=1 VISITE_INVIA_ALLEGATO=1"_s);
        const auto visita = banco.incasso();
        HelperFile::scriviByteSuFile(visita->getFileAllegatoForzato(u"jpg"_s), "photo");
        QCOMPARE(banco.invia(), u""_s);
        visita->setAcconto(70);
        visita->salva();
        OrdineProva::imposta(u"VISITE_INVIA_ALLEGATO=0"_s);
        QCOMPARE(banco.invia(), u""_s);
        const QDir ricevuti(banco.getCartellaRicevuti());
        const QStringList cartelle = ricevuti.entryList(QDir::Dirs | QDir::NoDotAndDotDot);
        QCOMPARE(cartelle.size(), 1);
        QCOMPARE(HelperFile::getByteArray(ricevuti.filePath(cartelle[0] + "/foto.jpg"_L1)), "photo"_ba);
    }

    void theClockHealsWithTheSecondFigures_data()
    {
        QTest::addColumn<int>("giorniInvio");
        QTest::addColumn<int>("giorniDati");
        QTest::newRow("ahead while it was sent") << 400 << 0;
        QTest::newRow("ahead while figures came") << 0 << 400;
        QTest::newRow("ahead for both") << 400 << 400;
        QTest::newRow("behind while it was sent") << -400 << 0;
        QTest::newRow("right") << 0 << 0;
    }
    void theClockHealsWithTheSecondFigures()
    {
        QFETCH(int, giorniInvio);
        QFETCH(int, giorniDati);
        BancoInvio banco(u"VISITE_INVIA=1 INCASSI_SU_ESTRATTO=1"_s);
        banco.cliente = OrdineProva::cliente();
        const auto ricevi = [&](double aperto, int giorni = 0) {
            const auto sospeso = std::make_shared<Sospeso>();
            sospeso->setImporto(aperto);
            banco.cliente->setSospesi(ListaDi<Sospeso>{sospeso});
            banco.cliente->setDataSospesi(QDateTime::currentDateTime().addDays(giorni).toMSecsSinceEpoch());
            banco.cliente->salva();
            QTest::qWait(5); // what follows is younger
        };
        const auto getSaldo = [&] {
            SospesoOverlay estratto;
            estratto.inizializza(banco.cliente.get());
            return estratto.getTotaleSaldo();
        };
        ricevi(100, giorniDati);
        const auto incasso = banco.incasso(60);
        QCOMPARE(banco.invia(), u""_s);
        // As that clock would have had it
        const qint64 scarto = giorniInvio * 86'400'000LL;
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"UPDATE visite SET ts = ts + ?1, dataeffettiva = dataeffettiva + ?1, inviata = MAX(inviata + ?1,"
            " (SELECT data FROM datesospesi))"_s,
            {scarto});
        const QString data = ScaricoProva::leggi("SELECT dataeffettiva FROM visite");
        QCOMPARE(getSaldo(), 40.0);
        for (int volta = 0; volta < 2; ++volta)
            ricevi(40);
        QCOMPARE(getSaldo(), 40.0);
        QCOMPARE(ScaricoProva::leggi("SELECT dataeffettiva FROM visite"), data); // is the agent's word
    }

    void aKilledSendingMarksNothingThatDidNotArrive_data()
    {
        QTest::addColumn<int>("arrivati");
        QTest::addColumn<int>("ritardo"); // from the server's getting the last of them; any moment must do
        for (const auto &[arrivati, ritardo] : {std::pair(1, 0), {2, 3}, {3, 15}, {4, 40}, {10, 5}})
            QTest::addRow("%d ms after order %d", ritardo, arrivati) << arrivati << ritardo;
    }
    void aKilledSendingMarksNothingThatDidNotArrive()
    {
        QFETCH(int, arrivati);
        QFETCH(int, ritardo);
        const QTemporaryDir casa;
        BancoInvio banco;
        QProcess figlio;
        durante(banco, banco.ORDINI, [&](int numero) {
            if (numero == arrivati)
                QTimer::singleShot(ritardo, &figlio, &QProcess::kill);
        });
        QProcessEnvironment ambiente = QProcessEnvironment::systemEnvironment();
        ambiente.insert(u"TMPDIR"_s, casa.path());
        ambiente.insert(u"SERVER_DEL_PADRE"_s, banco.url(banco.ORDINI));
        figlio.setProcessEnvironment(ambiente);
        figlio.start(QCoreApplication::applicationFilePath(), {u"GestoreInvioTest"_s});
        QTRY_COMPARE(figlio.state(), QProcess::NotRunning);

        const QString file =
            QString::fromUtf8(figlio.readAllStandardError()).section("database "_L1, 1).section(u'\n', 0, 0);
        SQLite::Database database(file.toStdString(), SQLite::OPEN_READWRITE);
        const int inviati = database.execAndGet("SELECT COUNT(*) FROM ordini WHERE stato = 'I'");
        QVERIFY(inviati >= arrivati - 1 && inviati <= banco.getPostati().size());
        QCOMPARE(database
                     .execAndGet("SELECT COUNT(*) FROM ordini WHERE stato = 'C' AND numeroordine + 0 > "
                                 + std::to_string(inviati))
                     .getInt(),
                 10 - inviati);
    }
};

PROVA(GestoreInvioTest);
#include "GestoreInvioTest.moc"
