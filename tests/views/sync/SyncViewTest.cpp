#include "views/sync/SyncView.h"
#include "DiscoStretto.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "sync/ScaricoProva.h"
#include "views/PopupProva.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;

class SyncViewTest : public QObject
{
    Q_OBJECT

    std::optional<ScaricoProva> s;

    static std::unique_ptr<SyncView> apri()
    {
        auto vista = std::make_unique<SyncView>();
        vista->inizializza();
        vista->mostrata();
        vista->transizioneCompletata();
        return vista;
    }
    static bool attendiFine()
    {
        return QTest::qWaitFor([] { return !HelperSync::isSync(); }, 120'000);
    }
    static QStringList getMessaggi(const SyncView &vista) { return vista.property("messaggi").toStringList(); }

private Q_SLOTS:
    void init()
    {
        s.emplace();
        s->richieste.clear();
    }
    void cleanup()
    {
        QCOMPARE(leggiPopup(), QStringList());
        s.reset();
    }

    void aFailureIsShownAndHeCanTryAgain()
    {
        const auto vista = apri();
        s->setGuasto(s->CARTELLA + s->CATALOGO, ServerProva::Guasto::ErroreServer);
        vista->sincronizza();
        vista->sincronizza(); // a double tap
        QVERIFY(!vista->isPronta());
        QCOMPARE(getMessaggi(*vista).value(0), M::m(MCatalogo::SYNC_AGGIORNAMENTO_IN_CORSO));
        QVERIFY(attendiFine());
        QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::SYNC_ERRORE)});
        QCOMPARE(s->getFileRichiesti(), QStringList{s->CATALOGO});
        QVERIFY(vista->isPronta());

        s->setGuasto(s->CARTELLA + s->CATALOGO, ServerProva::Guasto::Nessuno);
        vista->sincronizza();
        QVERIFY(attendiFine());
        QVERIFY(vista->isPronta());
        QVERIFY(getMessaggi(*vista).first().startsWith(M::m(MCatalogo::SYNC_COMPLETATA_IN)));
    }

    void aFailureFindsHimAfterHeHasLeft()
    {
        s->setGuasto(s->CARTELLA + s->CATALOGO, ServerProva::Guasto::PaginaWeb);
        apri()->sincronizza();
        QVERIFY(attendiFine());
        const QStringList popup = leggiPopup();
        QCOMPARE(popup.size(), 1);
        QVERIFY2(popup[0].startsWith(M::m(MCatalogo::SYNC_ERRORE) + "\n\n"_L1 + M::m(M::ERRORE_DATI_NON_XML)),
                 qUtf8Printable(popup[0]));
    }

    void heLearnsWhatIsWrongWithTheCompanysFile()
    {
        s->setFile(s->CATALOGO, "<r xmlns='urn:x'><xar><cod>A</cod></xar></r>"_ba);
        apri()->sincronizza();
        QVERIFY(attendiFine());
        QCOMPARE(leggiPopup(),
                 QStringList{M::m(MCatalogo::SYNC_ERRORE) + "\n\n"_L1 + M::m(M::ERRORE_XML_CORROTTO) + ": xmlns"_L1});
    }

    void aSecondScreenJoinsTheRun()
    {
        OrdineProva::imposta(u"SYNC_AUTOMATICA_VIEW=1"_s);
        auto prima = apri();
        QVERIFY(HelperSync::isSync());
        const auto seconda = apri();
        prima.reset();
        QVERIFY(!seconda->isPronta());
        QVERIFY(attendiFine());
        QVERIFY(seconda->isPronta());
        QCOMPARE(seconda->property("percentuale").toInt(), 100);
        QCOMPARE(s->getFileRichiesti().count(s->CATALOGO), 1);
    }

    void documentsComeAfterTheCatalogue()
    {
        // All that emptying the catalogue has left: an order names it.
        OrdineProva::articolo(u"VECCHIO"_s, 1, 22, [](Articolo &articolo) { articolo.setNascosto(true); });
        const auto vista = apri();
        const QSignalSpy eventi(vista.get(), &SyncView::evento);
        vista->apriStorico();
        QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::SYNC_NESSUN_MESSAGGIO)});
        QCOMPARE(eventi.size(), 0);
        vista->sincronizza();
        QVERIFY(attendiFine());
        vista->apriStorico();
        QCOMPARE(eventi.size(), 1);
    }

    void thePictureRingFollowsTheDownload()
    {
        const auto vista = apri();
        const auto riporta = [&](uint percentuale) {
            HelperSync::getListenerImmagini()->percentuale(percentuale);
            return vista->property("percentualeImmagini").toInt();
        };
        QCOMPARE(riporta(100), 0);
        vista->setProperty("percentuale", 30);
        QCOMPARE(riporta(80), 30);

        const ProgressListenerPtr ascolto = HelperSync::getListenerImmagini();
        HelperSync::setListenerImmagini(std::make_shared<DiarioProva>()); // the worker's own word must not come between
        vista->sincronizza();
        vista->setProperty("percentualeImmagini", 45);
        QVERIFY(attendiFine());
        QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::SYNC_ATTENDI_IMMAGINI)});

        vista->sincronizza();
        vista->setProperty("percentuale", 45);
        ascolto->percentuale(100); // it has nothing to do
        QCOMPARE(vista->property("percentualeImmagini").toInt(), 45);
        QVERIFY(attendiFine());
        QCOMPARE(leggiPopup(), QStringList());
    }

    void heLearnsWhichPicturesAreMissing()
    {
        OrdineProva::imposta(u"IMMAGINI_DOWNLOAD_AGENTI=1"_s);
        s->setXML(s->CATALOGO, s->elementi("xar", "A", "<imm>tazza-avorio.jpg</imm>")
                                   + s->elementi("xar", "B", "<imm>http://127.0.0.2:9/b.jpg</imm>"));
        const auto vista = apri();
        vista->sincronizza();
        QVERIFY(attendiFine());
        const QString mancano = M::m(MCatalogo::SYNC_IMMAGINI_RICONTROLLO).replace("[num]"_L1, "1"_L1);
        QTRY_VERIFY_WITH_TIMEOUT(getMessaggi(*vista).contains(mancano), 60'000);
        QCOMPARE(vista->property("percentualeImmagini").toInt(), 50);
        leggiPopup(); // where the download takes longer than a second, he is asked to wait for them
    }

    void picturesLeaveRoomForOrders_data()
    {
        QTest::addColumn<bool>("isWorker");
        QTest::newRow("by the worker") << true;
        QTest::newRow("in turn") << false;
    }
    void picturesLeaveRoomForOrders()
    {
        QFETCH(bool, isWorker);
        OrdineProva::imposta(u"IMMAGINI_DOWNLOAD_AGENTI=1 IMMAGINI_WORKER=%1"_s.arg(isWorker));
        const QString figura = u"tazza-avorio.jpg"_s;
        s->setXML(s->CATALOGO, s->elementi("xar", "A", "<imm>" + figura.toLatin1() + "</imm>"));
        const auto vista = apri();
        {
            const DiscoStretto disco(255 << 20);
            vista->sincronizza();
            QVERIFY(attendiFine());
            QStringList popup;
            QTRY_VERIFY(!(popup += leggiPopup()).isEmpty());
            QCOMPARE(popup, QStringList{M::m(MCatalogo::SYNC_IMMAGINI_SENZA_SPAZIO)});
            QVERIFY(!s->getFileRichiesti().contains(figura));
        }
        vista->sincronizza(); // he has made some
        QVERIFY(attendiFine());
        QTRY_VERIFY(QFile::exists(PreferenzeStaticheCommon::cartellaImmagini + u'/' + figura));
    }

    void aPartCanBeLeftOut()
    {
        OrdineProva::imposta(u"FORNITORE_OGGETTI=FORNITORE_OGGETTI_INCREMENTALE"_s);
        const auto vista = apri();
        QCOMPARE(vista->property("parti").toStringList().size(), 4);
        vista->scegliParte(1, false);
        vista->sincronizza();
        QVERIFY(attendiFine());
        QVERIFY(!s->getFileRichiesti().filter(u"_xar_"_s).isEmpty());
        QVERIFY(s->getFileRichiesti().filter(u"_xs_"_s).isEmpty());
        leggiPopup();
    }

    void thePublicSeesNoLog()
    {
        QVERIFY(apri()->isMessaggiVisibili());
        Modalita::setModalita(Modalita::MODALITA_PUBBLICO);
        QVERIFY(!apri()->isMessaggiVisibili());
    }
};

PROVA(SyncViewTest);
#include "SyncViewTest.moc"
