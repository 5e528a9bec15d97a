#include "views/backup/BackupView.h"
#include "InstallazioneProva.h"
#include "OrdineProva.h"
#include "ServizioEsempio.h"
#include "backup/GestoreBackupHTTP.h"
#include "common/file/HelperFile.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ordini/AntiCRASH.h"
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

        // Both answers to the last question restore: the back key gives neither.
        QVERIFY(chiediId());
        finestra.scrivi(id);
        QVERIFY(finestra.toccaAppena(u"ok"_s));
        QVERIFY(QTest::qWaitFor([&] { return finestra.trova(u"si"_s) && finestra.isInRiposo(); }, 60'000));
        const auto insisti = [&] { return vista->isPronto() || (navigatore.indietro(), false); };
        QVERIFY(QTest::qWaitFor(insisti, 60'000)); // it hears nothing before it can have been read
        QCOMPARE(contaRighe(u"soggetti"_s), 2U);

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

    void customersArePlacedAgainOrDeleted()
    {
        OrdineProva::imposta(u"GEO_ABILITATA=1 Modalita=agente"_s);
        const auto saltato = OrdineProva::cliente(u"Bianchi"_s, [](Soggetto &uno) { uno.setCoordinate(u"x"_s); });
        OrdineProva::ordine({OrdineProva::rigaFuoriMagazzino(u"Posa"_s, 5)}, saltato)->salva();
        RipristinoView vista;
        for (const QString &numero : {u"1"_s, u"0"_s}) {
            vista.premi(u"geolocation"_s);
            QCOMPARE(leggiPopup(),
                     QStringList{M::m(MCatalogo::RIPRISTINO_GEOLOCATION_MESSAGGIO).replace("[num]"_L1, numero)});
        }

        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        resolver.eseguiQueryUpdate(
            u"CREATE TRIGGER no BEFORE UPDATE ON soggetti BEGIN SELECT RAISE(FAIL, 'no'); END"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, vista.premi(u"soggetti"_s));
        QVERIFY(leggiPopup().isEmpty() && contaRighe(u"soggetti"_s) == 2);
        resolver.eseguiQueryUpdate(u"DROP TRIGGER no"_s);

        // The customer of an order that is not saved yet stays too.
        Ordini::nuovoOrdine({});
        Ordini::setCliente(*OrdineProva::cliente(u"Verdi"_s));
        vista.premi(u"soggetti"_s);
        QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::RIPRISTINO_OPERAZIONE_COMPLETATA)});
        QCOMPARE(
            resolver.getValoriCampoQuery(u"SELECT denominazione || nascosto FROM soggetti ORDER BY 1"_s).join(u' '),
            u"Bianchi1 Verdi1"_s);
    }

    void theSettingsAreResetOnlyWithOneCompany()
    {
        RipristinoView vista;
        OrdineProva::imposta(u"PROVA=1 LOGIN_MULTIPLO=1"_s);
        for (int i = 0; i < 4; ++i)
            vista.premi(u"preferenze"_s);
        QVERIFY(leggiPopup().isEmpty() && Preferenze::getPreferenzaBoolean(u"PROVA"));

        OrdineProva::imposta(u"LOGIN_MULTIPLO=0"_s);
        OrdineProva::ordine({OrdineProva::rigaFuoriMagazzino(u"Posa"_s, 5)})->salva();
        Ordini::setOrdine(OrdineProva::ordine({OrdineProva::rigaFuoriMagazzino(u"Posa"_s, 7)}));
        AntiCRASH::dopoAggiuntaRiga();
        QCOMPARE(premi(vista, u"preferenze preferenze preferenze preferenze"_s), u"321!"_s);
        QVERIFY(!Preferenze::getPreferenzaBoolean(u"PROVA") && AntiCRASH::isOrdinePresente());
        Ordini::setOrdine(nullptr);
        QCOMPARE(Preferenze::getPreferenzaString(Definizioni::ALIQUOTA_IVA), u"22"_s);
        QCOMPARE(Ordine().getNumeroOrdine() % 100'000, 2); // the counters were among them
    }

    void theFolderGoesAndPicturesStillHaveOne()
    {
        const QString file =
            HelperFile::getSottocartellaEsterna(ResolverCatalogo::getInstance().getNomeCartella()) + "/ordine.pdf"_L1;
        const QString altrui = HelperFile::getSottocartellaEsterna(u"ZelvoCatalogaltro"_s) + "/ordine.pdf"_L1;
        for (const QString &uno : {file, altrui})
            HelperFile::scriviByteSuFile(uno, "x");
        RipristinoView vista;
        QCOMPARE(premi(vista, u"allegati allegati allegati allegati"_s), u"321!"_s);
        QVERIFY(!QFile::exists(file) && QFile::exists(altrui));
        QVERIFY(QFile::exists(PreferenzeStaticheCommon::cartellaImmagini) && contaRighe(u"soggetti"_s) == 1);
    }

    void aDocumentThatWasPutAsideComesBack()
    {
        OrdineProva::imposta(u"Modalita=agente"_s);
        const FinestraProva finestra;
        auto &navigatore = StackScreenNavigatorCatalogo::getInstance();
        navigatore.avvia(u"impostazioniRipristinoView"_s);
        auto *vista = qobject_cast<RipristinoView *>(navigatore.getActiveView());
        vista->premi(u"anticrash"_s);
        QCOMPARE(chiudiPopup(), QStringList{M::m(MCatalogo::ANTICRASH_ERRORE)});

        Ordini::setOrdine(OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"A"_s, 10), 3)}));
        AntiCRASH::dopoAggiuntaRiga();
        AntiCRASH::eliminaOrdineTemporaneo();
        Ordini::setOrdine(nullptr);
        QTRY_VERIFY(finestra.isInRiposo());
        vista->premi(u"anticrash"_s);
        QTRY_COMPARE(navigatore.getActiveScreenID(), u"ordineView"_s);
        QCOMPARE(Ordini::getOrdine()->getTotaleIvato(), 36.6);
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
