#include "views/backup/BackupView.h"
#include "InstallazioneProva.h"
#include "OrdineProva.h"
#include "ServizioEsempio.h"
#include "backup/GestoreBackupHTTP.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ordini/Ordini.h"
#include "objects/CatalogoProva.h"
#include "views/FinestraProva.h"
#include "views/OperazioniPianificateCatalogoSchermi.h"
#include "views/PopupProva.h"
#include "views/backup/RipristinoView.h"

using namespace Qt::StringLiterals;

/// The screens of backup and maintenance.
class BackupViewTest : public QObject
{
    Q_OBJECT

    static QStringList attendiPopup(const QString &testo)
    {
        std::ignore = QTest::qWaitFor(
            [&testo] {
                const Popup *popup = GestorePopup::getInstance().getUltimo();
                return popup && popup->property("text") == testo;
            },
            60'000);
        return chiudiPopup();
    }
    /// The numbers of the reminders that some presses bring; "!" for any other message.
    static QString premi(RipristinoView &vista, const QString &nomi)
    {
        QString letti;
        for (const QString &nome : nomi.split(u' ')) {
            vista.premi(nome);
            const QString inizio = M::m(MCatalogo::RIPRISTINO_SE_SEI_SICURO);
            const QString testo = leggiPopup().value(0);
            letti += testo.startsWith(inizio) ? testo.at(inizio.size() + 1) : u'!';
        }
        return letti;
    }

private Q_SLOTS:
    void init()
    {
        OperazioniPianificateCatalogoSchermi::getInstance().avvioApplicazione();
        apriCatalogoNuovo();
        OrdineProva::cliente();
    }

    void backsUpAndRestoresByTouch()
    {
        const ServizioEsempio servizio;
        installa(servizio.getInstallazione());
        const FinestraProva finestra;
        auto &navigatore = StackScreenNavigatorCatalogo::getInstance();
        navigatore.getData()->set<std::shared_ptr<GestoreBackup>>(NavigatorData::GESTORE_BACKUP,
                                                                  std::make_shared<GestoreBackupHTTP>());
        navigatore.avvia(u"impostazioniBackupView"_s);
        const auto *vista = qobject_cast<BackupView *>(navigatore.getActiveView());
        QVERIFY(!vista->isPronto());
        QVERIFY(finestra.toccaAppena(u"btnInizializza"_s));
        QVERIFY(finestra.toccaAppena(u"btnBackup"_s));
        QVERIFY(vista->isInCorso() && !finestra.trova(u"btnBackup"_s)->isEnabled());
        const QString completata = M::m(M::BACKUP_OPERAZIONE_COMPLETATA);
        const QString id = attendiPopup(completata).value(1).section(u' ', -1);
        OrdineProva::cliente();

        QVERIFY(finestra.toccaAppena(u"btnRipristino"_s));
        const auto chiediId = [&finestra] {
            return finestra.toccaAppena(u"punto0"_s) && finestra.toccaAppena(u"si"_s)
                   && QTest::qWaitFor([&] { return finestra.trova(u"ok"_s) && finestra.isInRiposo(); }, 60'000);
        };
        QVERIFY(chiediId());
        navigatore.indietro();
        QCOMPARE(attendiPopup(M::m(MCatalogo::BACKUP_HTTP_ID_NULLO)).size(), 1);
        QVERIFY(vista->isPronto());

        QVERIFY(chiediId());
        finestra.scrivi(id);
        QVERIFY(finestra.toccaAppena(u"ok"_s));
        QVERIFY(finestra.toccaAppena(u"si"_s));
        QCOMPARE(attendiPopup(completata), QStringList{completata});
        QCOMPARE(contaRighe(u"soggetti"_s), 1U);
    }

    void aResetTakesFourPressesInARow()
    {
        RipristinoView vista;
        vista.inizializza();
        Ordini::nuovoOrdine({});
        QCOMPARE(premi(vista, u"database database database allegati database database duplicati database"_s),
                 u"321332!1"_s);
        QCOMPARE(contaRighe(u"soggetti"_s), 1U);
        {
            const TrasferimentoInCorso scarico;
            QVERIFY_THROWS_EXCEPTION(EccezioneUtente, vista.premi(u"database"_s));
        }
        QCOMPARE(premi(vista, u"database"_s), u"!"_s);
        QCOMPARE(contaRighe(u"soggetti"_s), 0U);
        QVERIFY(!Ordini::getOrdine());
        OrdineProva::cliente();
        QCOMPARE(premi(vista, u"database database"_s), u"00"_s);
        QCOMPARE(contaRighe(u"soggetti"_s), 1U);
    }

    void aDeletionTellsHowItEnded()
    {
        const FinestraProva finestra;
        StackScreenNavigatorCatalogo::getInstance().avvia(u"impostazioniRipristinoView"_s);
        OrdineProva::articolo(u"A"_s, 1);
        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        resolver.eseguiQueryUpdate(
            u"CREATE TRIGGER no BEFORE DELETE ON articoli BEGIN SELECT RAISE(FAIL, 'no'); END"_s);
        QVERIFY(finestra.toccaAppena(u"articoli"_s));
        QTRY_VERIFY(!TrasferimentoInCorso::isAttivo());
        QVERIFY(chiudiPopup().first().contains("no"_L1) && contaRighe(u"articoli"_s) == 1);

        resolver.eseguiQueryUpdate(u"DROP TRIGGER no"_s);
        QVERIFY(finestra.toccaAppena(u"articoli"_s));
        QCOMPARE(attendiPopup(M::m(MCatalogo::RIPRISTINO_ELIMINA_ARTICOLI_MESSAGGIO_OK)).size(), 2);
        QCOMPARE(contaRighe(u"articoli"_s), 0U);
    }
};

PROVA(BackupViewTest);
#include "BackupViewTest.moc"
