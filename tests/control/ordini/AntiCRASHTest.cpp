#include "AltroProcesso.h"
#include "control/GestioneProva.h"

#include "common/preferenze/DellAccount.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/ordini/AntiCRASH.h"
#include "objects/articoli/TesseraProva.h"
#include "objects/clienti/Visita.h"

#include <QDir>
#include <QGuiApplication>

#include <csignal>

using namespace Qt::StringLiterals;

class AntiCRASHTest : public GestioneProva
{
    Q_OBJECT

    static constexpr const char *CASA = AltroProcesso::CASA;

    static void apri()
    {
        Ordini::nuovoOrdine({});
        Ordini::setCliente(*OrdineProva::cliente());
    }
    static void ordina(const QString &codice, double quantita)
    {
        OrdineProva::articolo(codice, 10);
        QCOMPARE(AggiuntaOrdine::aggiungiID(getTessera(codice), quantita), u""_s);
    }
    static qsizetype righeIn(Chiave copia) { return Preferenze::getPreferenzaString(copia).count("<xri>"_L1); }

private Q_SLOTS:
    void init()
    {
        if (!qEnvironmentVariableIsSet(CASA)) {
            apriAccount();
            imposta(u"ANTICRASH_TIMER=1"_s);
            return;
        }
        for (const char *variabile : {"HOME", "XDG_DATA_HOME"})
            qputenv(variabile, qgetenv(CASA));
        Ciclo::getInstance();
        PonteGUI::setInstance(m_ponte);
        PreferenzeStatiche::inizializza();
        ResolverCatalogo::getInstance().inizializza();
    }

    void ordersUntilKilled()
    {
        if (!qEnvironmentVariableIsSet(CASA))
            QSKIP("what another test starts");
        imposta(u"ANTICRASH_TIMER=1"_s);
        apri();
        Ordini::getOrdine()->setNota(u"campanello \a guasto"_s);
        ordina(u"A"_s, 2);
        ordina(u"B"_s, 3);
        QTRY_VERIFY(AntiCRASH::isOrdinePresente());
        std::raise(SIGKILL);
    }
    void recoversAtTheNextStart()
    {
        if (!qEnvironmentVariableIsSet(CASA))
            QSKIP("what another test starts");
        QVERIFY(AntiCRASH::getOrdineTemporaneo());
        QCOMPARE(Ordini::getRigheAttuali().size(), 2);
        QCOMPARE(Ordini::getOrdine()->getTotaleIvato(), 61.0);
        Ordini::getOrdine()->salva();
        QCOMPARE(contaRighe(u"ordini"_s), 1U);
        QCOMPARE(contaRighe(u"righe"_s), 2U);
    }
    void aKilledProcessLosesNothingAndMakesNoTwin()
    {
        const QTemporaryDir casa;
        QVERIFY(!AltroProcesso::esegui("AntiCRASHTest", "ordersUntilKilled", casa.path()));
        QVERIFY(AltroProcesso::esegui("AntiCRASHTest", "recoversAtTheNextStart", casa.path()));
        QVERIFY(AltroProcesso::esegui("AntiCRASHTest", "recoversAtTheNextStart",
                                      casa.path())); // it was saved, but never closed
    }

    void aBurstOfChangesMakesOneCopyAndTheLastOneStays()
    {
        apri();
        ordina(u"A"_s, 1);
        ordina(u"B"_s, 1);
        QTRY_COMPARE(righeIn(D::ANTICRASH_ORDINE), 2);
        QCOMPARE(righeIn(D::ANTICRASH_OLD), 0);
        ordina(u"C"_s, 1);
        QTRY_COMPARE(righeIn(D::ANTICRASH_ORDINE), 3);
        QCOMPARE(righeIn(D::ANTICRASH_OLD), 2);

        ordina(u"D"_s, 1);
        AntiCRASH::eliminaOrdineTemporaneo();
        AntiCRASH::concludi(); // nothing waits that could bring it back
        QVERIFY(!AntiCRASH::isOrdinePresente() && !AntiCRASH::getOrdineTemporaneo());
        QVERIFY(AntiCRASH::getOrdineOld());
        QCOMPARE(Ordini::getRigheAttuali().size(), 3);
    }

    void aCopyThatCantBeUsedIsKept()
    {
        for (const QString &copia : {u"non xml"_s, u"<altro/>"_s}) {
            Preferenze::setPreferenzaString(D::ANTICRASH_ORDINE, copia);
            QVERIFY(!AntiCRASH::getOrdineTemporaneo() && AntiCRASH::isOrdinePresente() && !Ordini::getOrdine());
        }
        imposta(u"ANTICRASH_ABILITATO=0"_s);
        apri();
        AntiCRASH::dopoAggiuntaRiga();
        AntiCRASH::eliminaOrdineTemporaneo();
        QVERIFY(!AntiCRASH::isOrdinePresente());
        QCOMPARE(Preferenze::getPreferenzaString(D::ANTICRASH_ORDINE), u"<altro/>"_s);
    }

    void aCopyWithBrokenIdsComesBackAsANewOrder()
    {
        apri();
        ordina(u"A"_s, 1);
        Preferenze::setPreferenzaString(D::ANTICRASH_ORDINE,
                                        Ordini::getOrdine()->getTestoCopia().replace("<id>0"_L1, "<id>*["_L1));
        QVERIFY(AntiCRASH::getOrdineTemporaneo());
        QVERIFY(!Ordini::getOrdine()->isSalvato() && !Ordini::getRigheAttuali().first()->isSalvato());
    }

    void anAccountThatIsLeftKeepsItsOpenOrderAsACopy()
    {
        imposta(u"ANTICRASH_TIMER=600000"_s);
        apri();
        ordina(u"A"_s, 1);
        MemoriaAccount::chiudi();
        QVERIFY(!Ordini::getOrdine());
        QCOMPARE(righeIn(D::ANTICRASH_ORDINE), 1);
    }

    void anApplicationThatGoesOutOfSightCopiesAtOnce()
    {
        imposta(u"ANTICRASH_TIMER=600000"_s);
        apri();
        ordina(u"A"_s, 1);
        Q_EMIT qGuiApp->applicationStateChanged(Qt::ApplicationSuspended);
        QCOMPARE(righeIn(D::ANTICRASH_ORDINE), 1);
    }

    void aCopyMadeBeforeTheFirstSaveMakesNoTwin()
    {
        apri();
        ordina(u"A"_s, 1);
        AntiCRASH::concludi();
        Ordini::getOrdine()->salva();
        QVERIFY(AntiCRASH::getOrdineOld());
        Ordini::getOrdine()->salva();
        QCOMPARE(contaRighe(u"ordini"_s), 1U);
        QCOMPARE(contaRighe(u"righe"_s), 1U);
    }

    void aCopyOfAnOrderThatWasSentSinceGoesAgainOnlyWhenChanged_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::newRow("sent orders are locked") << u""_s;
        QTest::newRow("sent orders may change") << u"ORDINE_INVIATO_BLOCCATO=0"_s;
    }
    void aCopyOfAnOrderThatWasSentSinceGoesAgainOnlyWhenChanged()
    {
        QFETCH(QString, impostazioni);
        imposta(impostazioni);
        apri();
        ordina(u"A"_s, 1);
        AntiCRASH::concludi();
        const auto ordine = Ordini::getOrdine();
        ordine->setStato(u"C"_s);
        ordine->salva();
        Ordini::setOrdine(nullptr);
        Ordini::setInviato(*ordine, true);

        QVERIFY(AntiCRASH::getOrdineTemporaneo());
        Ordini::getOrdine()->salva();
        QCOMPARE(contaRighe(u"ordini"_s, u"stato = 'I' AND cloud = 1 AND reinvia = 0"_s), 1U);
        if (impostazioni.isEmpty()) {
            Ordini::guiIndietro(*Ordini::getOrdine(), [] {}, {}, {});
            QVERIFY(!AntiCRASH::isOrdinePresente());
        }

        ordina(u"B"_s, 1);
        AntiCRASH::concludi();
        QVERIFY(AntiCRASH::getOrdineTemporaneo());
        Ordini::getOrdine()->salva();
        QCOMPARE(Ordini::getOrdiniDaInviare().size(), 1);
    }

    void aDownPaymentThatWasTakenBackStaysSo()
    {
        apri();
        ordina(u"A"_s, 1);
        Ordini::getOrdine()->getVisita()->setAcconto(50);
        Ordini::getOrdine()->salva();
        Ordini::getOrdine()->getVisita()->setAcconto(0);
        AntiCRASH::dopoAggiuntaRiga();
        QVERIFY(AntiCRASH::getOrdineTemporaneo());
        QCOMPARE(Ordini::getOrdine()->getAcconto(), 0.0);
    }

    void whatWasPaidCountsOnceWhenADeletedOrderComesBack_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("intanto");
        QTest::newRow("left behind") << u""_s << u""_s;
        QTest::newRow("sent by itself since") << u""_s << u"UPDATE visite SET stato = 'I', inviata = 5"_s;
        QTest::newRow("deleted since") << u""_s << u"DELETE FROM visite"_s;
        QTest::newRow("deleted with the order") << u"VISITE_ELIMINA_CON_ORDINE=1"_s << u""_s;
    }
    void whatWasPaidCountsOnceWhenADeletedOrderComesBack()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, intanto);
        imposta(impostazioni);
        apri();
        ordina(u"A"_s, 1);
        Ordini::getOrdine()->getVisita()->setAcconto(50);
        Ordini::getOrdine()->salva();
        AntiCRASH::dopoAggiuntaRiga();
        const QString id = Ordini::getOrdine()->getVisita()->getId();
        OrdineProva::riletto(*Ordini::getOrdine())->elimina();
        if (!intanto.isEmpty())
            ResolverGenerico::getInstance().eseguiQueryUpdate(intanto);
        for (int volta = 0; volta < 2; ++volta) {
            Ordini::setOrdine(nullptr);
            QVERIFY(AntiCRASH::getOrdineTemporaneo());
            Ordini::getOrdine()->salva();
            QCOMPARE(contaRighe(u"visite"_s), 1U);
            // Under the id by which the company knows it, and with the order that it belongs to now
            const auto visita = OrdineProva::riletto(*Ordini::getOrdine())->getVisita();
            QCOMPARE(visita->getId(), id);
            QCOMPARE(visita->getAcconto(), 50.0);
            QCOMPARE(visita->getStato(), u""_s);
        }
    }

    void aSaveThatFailsAtThePhotoKeepsTheLines()
    {
        apri();
        ordina(u"A"_s, 1);
        ordina(u"B"_s, 2);
        const auto ordine = Ordini::getOrdine();
        QImage foto(8, 8, QImage::Format_RGB32);
        foto.fill(Qt::red);
        ordine->getVisita()->setBitmapData(foto);
        const QString cartella = QFileInfo(ordine->getVisita()->getFileAllegatoForzato(u"jpg"_s)).path();
        QVERIFY(QDir(cartella).removeRecursively());
        HelperFile::scriviStringaSuFile(cartella, u"no folder"_s);

        QVERIFY_THROWS_EXCEPTION(Errore, ordine->salva());
        QVERIFY(!ordine->isSalvato());
        QCOMPARE(Ordini::getRigheAttuali().size(), 2);
        QCOMPARE(contaRighe(u"ordini"_s) + contaRighe(u"righe"_s) + contaRighe(u"visite"_s), 0U);
        QFile::remove(cartella);
        ordine->salva();
        QCOMPARE(OrdineProva::riletto(*ordine)->getRighe().size(), 2);
        QVERIFY(OrdineProva::riletto(*ordine)->getVisita()->isFileImmagineAllegato());
    }
};

PROVA(AntiCRASHTest);
#include "AntiCRASHTest.moc"
