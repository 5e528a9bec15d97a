#include "DiscoPieno.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "backup/GestoreBackupDrive.h"
#include "backup/GestoreBackupHTTP.h"
#include "common/HelperRuntime.h"
#include "common/dispositivo/Properties.h"
#include "common/file/HelperFile.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/CicloProva.h"
#include "control/PushProva.h"
#include "control/account/Modalita.h"
#include "control/prezzi/GestoreRicarico.h"
#include "objects/CatalogoProva.h"
#include "views/PopupProva.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/home/ButtonsFactory.h"
#include "views/impostazioni/ImpostazioniModuloView.h"
#include "views/impostazioni/ImpostazioniView.h"
#include "views/impostazioni/PopupNumeroDocumenti.h"
#include "views/popups/PopupSiNo.h"

#include <QDirIterator>
#include <QScopedValueRollback>

using namespace Qt::StringLiterals;

/// The rules of the settings screens. Settings are written "KEY=value|KEY=value", with "@" before those of the device.
class ImpostazioniTest : public QObject
{
    Q_OBJECT

    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();

    template<class Passo>
    static void perOgni(const QString &coppie, Passo passo)
    {
        for (const QString &coppia : coppie.split(u'|', Qt::SkipEmptyParts))
            passo(coppia.section(u'=', 0, 0), coppia.section(u'=', 1));
    }
    /// The same pairs with the values that the function finds.
    template<class Lettura>
    static QString rileggi(const QString &coppie, Lettura leggi)
    {
        QStringList lette;
        perOgni(coppie, [&](const QString &nome, const QString &) { lette += nome + u'=' + leggi(nome); });
        return lette.join(u'|');
    }
    static QString leggi(const QString &chiave)
    {
        return chiave.startsWith(u'@') ? Preferenze::getPreferenzaGlobale(chiave.mid(1))
                                       : Preferenze::getPreferenzaString(chiave);
    }
    static void imposta(const QString &coppie)
    {
        const Preferenze::Gruppo gruppo;
        perOgni(coppie, [](const QString &chiave, const QString &valore) {
            if (chiave.startsWith(u'@'))
                Preferenze::setPreferenzaGlobale(chiave.mid(1), valore);
            else
                Preferenze::setPreferenzaString(chiave, valore);
        });
        PreferenzeStatiche::inizializza();
    }
    ImpostazioniModuloView &apri(const QString &nome)
    {
        navigatore.avvia(u"impostazioni"_s + nome + u"View"_s);
        return *qobject_cast<ImpostazioniModuloView *>(navigatore.getActiveView());
    }
    static QByteArray leggiArchivi()
    {
        QByteArray byte;
        for (QDirIterator file(HelperFile::getCartellaInterna() + u"/preferenze"_s, QDir::Files); file.hasNext();)
            byte += HelperFile::getByteArray(file.next());
        return byte;
    }

private Q_SLOTS:
    void init()
    {
        CicloProva::getInstance();
        ArchivioLocale::apri(Preferenze::ARCHIVIO_DISPOSITIVO)->svuota();
        apriCatalogoNuovo();
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
    }
    void cleanup()
    {
        leggiPopup();
        GestoreNotifichePush::setInstance(nullptr);
    }

    void theHubHasItsTiles_data()
    {
        QTest::addColumn<QString>("modalita");
        QTest::addColumn<QString>("salvate");
        QTest::addColumn<QString>("attesi"); ///< after the first three; "-": disabled
        QTest::newRow("public") << QString(Modalita::MODALITA_PUBBLICO)
                                << u"BACKUP_MODALITA_CLIENTE=1|BACKUP_GOOGLE=1"_s << u"ripristino lingua"_s;
        QTest::newRow("a locked customer") << QString(Modalita::MODALITA_CLIENTE)
                                           << u"BACKUP_MODALITA_CLIENTE=1|BACKUP_GOOGLE=1|BLOCCA_IMPOSTAZIONI=1"_s
                                           << u"-invio -ripristino backupDrive backupHTTP lingua"_s;
        QTest::newRow("owner") << QString(Modalita::MODALITA_TITOLARE) << u"LINGUE_ABILITATE=0"_s
                               << u"agente invio ripristino backupHTTP"_s;
        QTest::newRow("an agent without backup")
            << QString(Modalita::MODALITA_AGENTE) << u"BACKUP_MODALITA_AGENTE=0|BACKUP_GOOGLE=1"_s
            << u"agente invio ripristino lingua"_s;
    }
    void theHubHasItsTiles()
    {
        QFETCH(QString, modalita);
        QFETCH(QString, salvate);
        Modalita::setModalita(modalita);
        imposta(salvate);
        ImpostazioniView vista;
        vista.inizializza();
        QStringList nomi;
        for (const QVariant &valore : vista.property("riquadri").toList()) {
            const auto riquadro = valore.value<RiquadroHome>();
            nomi += (riquadro.isAttivo ? u""_s : u"-"_s) + riquadro.nome;
        }
        QCOMPARE(nomi.removeOne(u"notifiche"_s), HelperRuntime::isDebugBuild());
        QTEST(nomi.mid(3).join(u' '), "attesi");
    }

    void eachBackupGetsANewProvider()
    {
        ImpostazioniView vista;
        const auto dati = std::make_shared<NavigatorData>();
        vista.setData(dati);
        const auto tocca = [&](const QString &nome) {
            vista.apri(nome);
            return dati->get<std::shared_ptr<GestoreBackup>>(NavigatorData::GESTORE_BACKUP);
        };
        const auto primo = tocca(u"backupDrive"_s);
        QVERIFY(std::dynamic_pointer_cast<GestoreBackupDrive>(primo) && tocca(u"backupDrive"_s) != primo);
        QVERIFY(std::dynamic_pointer_cast<GestoreBackupHTTP>(tocca(u"backupHTTP"_s)));
    }

    void aScreenShowsAndStores_data()
    {
        for (const char *colonna : {"schermata", "salvate", "mostrate", "digitate", "attese"})
            QTest::addColumn<QString>(colonna);
        // What is shown: a value, "-" before it for a disabled field, "x" for one that is not there.
        const auto riga = [](const char *caso, const char *schermata, const char *salvate, const char *mostrate,
                             const char *digitate, const char *attese) {
            QTest::newRow(caso) << QString::fromUtf8(schermata) << QString::fromUtf8(salvate)
                                << QString::fromUtf8(mostrate) << QString::fromUtf8(digitate)
                                << QString::fromUtf8(attese);
        };
        riga("continuous barcode wins", "Generali", "RICERCA_BARCODE_CONTINUO=1|RICERCA_AUTOMATICA_SEARCH_INPUT=1",
             "checkRicercaVeloce=0", "checkRicercaVeloce=1", "RICERCA_AUTOMATICA_SEARCH_INPUT=0");
        riga("back to quick search", "Generali", "RICERCA_BARCODE_CONTINUO=1", "",
             "checkRicercaBarcode=0|checkRicercaVeloce=1",
             "RICERCA_BARCODE_CONTINUO=0|RICERCA_AUTOMATICA_SEARCH_INPUT=1");
        riga("workers and thumbnails", "Generali", "",
             "checkImmaginiWorker=1|checkImmaginiLocali=x|checkboxFTP=x|checkMemoriaEsterna=x|stepperRicarico=x",
             "checkImmaginiWorker=0", "IMMAGINI_WORKER=0|ANTEPRIME=0|@CARTELLA_ANDROID_ESTERNA=0");
        riga("lists are always gradual", "Generali", "LISTE_DIFFERITE=0", "checkboxDifferite=-1", "",
             "LISTE_DIFFERITE=0");
        riga("no pictures", "Generali", "IMMAGINI_DOWNLOAD_AGENTI=0", "checkImmaginiWorker=x|checkImmaginiLocali=x", "",
             "");
        riga("pictures on demand", "Generali", "IMMAGINI_DOWNLOAD_AGENTI=0|IMMAGINI_DOWNLOAD_FORZATO_CONSENTITO=1",
             "checkImmaginiWorker=1", "checkImmaginiLocali=1", "IMMAGINI_DOWNLOAD_FORZATO=1");
        riga("the display", "Schermo", "@RISOLUZIONE_MODIFICA=7|@TOP_PADDING=-4",
             "stepperRisoluzione=x|ruota=x|stepper=0|checkFullscreen=x", "stepper=25",
             "@TOP_PADDING=25|@FULLSCREEN=1|@RISOLUZIONE_MODIFICA=7");
        riga("notifications untouched", "Notifiche", "LOGIN_MULTIPLO=0|@NOTIFICHE_PUSH_GLOBALE=si",
             "checkNotificheGlobale=1|buttonRigeneraTopic=-", "",
             "@NOTIFICHE_PUSH_GLOBALE=si|@NOTIFICHE_PUSH_ISCRIVI_LOGIN_G=1");
        riga("the catalogue", "Articoli", "Ridimensionamento immagine=zoom|ARTICOLI_NASCONDI_CATEGORIE=1",
             "scala=noBorder|soglia=3|velocita=-7", "soglia=9|nascondiPulsanti=0|limitaVelocita=1",
             "Ridimensionamento "
             "immagine=noBorder|DRAG_THRESOLD=9|ARTICOLI_LIMITA_VELOCITA_SCORRIMENTO=1|ARTICOLI_LIMITE_VELOCITA_"
             "SCORRIMENTO=7");
        riga("the older list", "Articoli", "ARTICOLI_VIEW_NUOVA=0|Item renderer articoli=Immagine3|Dimensione Testo=12",
             "formato=Testo|coloreTesto=43263", "",
             "Item renderer articoli=Testo|Dimensione Testo=12|COLORE_TESTO_ITEM_RENDERER=");
        riga("a fixed picture", "Immagine", "", "immagineFissa=0", "immagineFissa=1", "Abilita Pan=0");
        riga("VAT with a comma", "Agente", "AliquotaIVA=10", "aliquota=10", "aliquota=22,5 %", "AliquotaIVA=22");
        riga("no VAT", "Agente", "AliquotaIVA=10", "", "aliquota=0", "AliquotaIVA=0");
        riga("VAT that is no number", "Agente", "AliquotaIVA=10", "", "aliquota=2x", "AliquotaIVA=10");
        riga("VAT that was scanned", "Agente", "AliquotaIVA=10", "", "aliquota=80012345", "AliquotaIVA=10");
        riga("VAT left empty", "Agente", "AliquotaIVA=10", "", "aliquota=", "AliquotaIVA=10");
        riga("VAT below zero", "Agente", "AliquotaIVA=10", "", "aliquota=-4", "AliquotaIVA=10");
        riga("a dynamic manual price", "Agente", "PREZZO_MANUALE_DINAMICO=1|PREZZO_MANUALE_IN_RIGA_ORDINE=1",
             "prezzoManuale=-1|autosalva=x|stampa=x|chiediQuantita=x", "nascondiTotale=1",
             "PREZZO_MANUALE_IN_RIGA_ORDINE=1|ORDINE_MOSTRA_TOTALE_PARZIALE=0");
        riga("a locked switch that nobody set", "Agente", "PREZZO_MANUALE_DINAMICO=1", "prezzoManuale=-0", "",
             "PREZZO_MANUALE_IN_RIGA_ORDINE=");
        riga("a locked agent", "Agente",
             "AGENTE_VERIFICATO=1|AGENTE_CAMPI_BLOCCATI=1|AGENTE_EMAIL_PROIBITA=1|PREZZO_MANUALE_PROIBITO=1|GEO_"
             "ABILITATA=0|GEO_AVVIO=1",
             "codice=-|numerazione=-|email=-|prezzoManuale=x|geoAvvio=x", "", "GEO_AVVIO=1");
        riga("only his code is locked", "Agente", "AGENTE_VERIFICATO=1|AGENTE_CODICE_BLOCCATO=1",
             "codice=-|numerazione=", "nascondiIndisponibili=1", "ARTICOLI_NASCONDI_INDISPONIBILI=1");
        riga("one way of HTTP", "Invio", "ServerEmail=smtp.example", "http2=1|server=x|ssl2=x|serverHTTP2=1", "http=1",
             "INVIO_HTTP=1|INVIO_HTTP2=0|ServerEmail=smtp.example");
        riga("mail", "Invio", "INVIO_HTTP2=0", "server=|porta2=25", "porta= 25a|password=segreta|ssl=1",
             "PortaEmail= 25a|PasswordEmail=segreta|SSLEmail=1");
    }
    void aScreenShowsAndStores()
    {
        QFETCH(QString, schermata);
        QFETCH(QString, salvate);
        QFETCH(QString, mostrate);
        QFETCH(QString, digitate);
        QFETCH(QString, attese);
        imposta(salvate);
        ImpostazioniModuloView &vista = apri(schermata);
        const auto mostrato = [&](const QString &nome) {
            const CampoModulo &campo = vista.getCampo(nome);
            return !campo.isPresente() || !campo.isVisibile()
                       ? u"x"_s
                       : QString((campo.isAttivo() ? u""_s : u"-"_s) + campo.getValore());
        };
        QCOMPARE(rileggi(mostrate, mostrato), mostrate);
        perOgni(digitate, [&](const QString &nome, const QString &testo) {
            CampoModulo &campo = vista.getCampo(nome);
            if (&campo.getVoce().genere == &GenereCampo::INTERRUTTORE)
                campo.setAcceso(testo == u"1");
            else
                campo.setTesto(testo); // he goes back while he is still typing
        });
        vista.goBack();
        QCOMPARE(rileggi(attese, leggi), attese);
        QCOMPARE(leggiPopup(), QStringList());
        QVERIFY(!leggiArchivi().contains("segreta"));
    }

    void whatHoldsOnlyForNowIsNotStored()
    {
        PreferenzeStatiche::isImmaginiWorker = false;
        apri(u"Generali"_s).goBack();
        QVERIFY(PreferenzeStatiche::isImmaginiWorker && leggi(u"ANTEPRIME"_s) != u"0");

        PreferenzeStatiche::isNascondiIndisponibili = true;
        ImpostazioniModuloView &agente = apri(u"Agente"_s);
        QVERIFY(agente.getCampo(u"nascondiIndisponibili").isAcceso());
        agente.goBack();
        QVERIFY(!PreferenzeStatiche::isNascondiIndisponibili);
    }

    void whatTheCompanySendsMeanwhileStays()
    {
        imposta(u"NomeAgente=Mario|EmailAgente=mario@acme.example"_s);
        ImpostazioniModuloView &vista = apri(u"Agente"_s);
        vista.getCampo(u"nome").setTesto(u"Mario Rossi"_s);
        imposta(u"NomeAgente=M. Rossi|EmailAgente=rossi@acme.example|Ordine Veloce=0"_s);
        vista.goBack();
        const QString attese = u"NomeAgente=Mario Rossi|EmailAgente=rossi@acme.example|Ordine Veloce=0"_s;
        QCOMPARE(rileggi(attese, leggi), attese);
    }

    void pricesChangeOnLeavingWithOneFlush()
    {
        imposta(u"GESTORE_RICARICO=GESTORE_RICARICO_FISSO|GESTORE_RICARICO_AGENTE=1"_s);
        ImpostazioniModuloView &vista = apri(u"Generali"_s);
        vista.getCampo(u"stepperRicarico").setTesto(u"12,5%"_s);
        vista.getCampo(u"nascondiprezzi").setAcceso(true);
        const QByteArray prima = leggiArchivi();
        QByteArray allaFine; // of the writes: the message follows them
        const QObject osservatore;
        connect(&GestorePopup::getInstance(), &GestorePopup::aperto, &osservatore, [&] { allaFine = leggiArchivi(); });
        vista.goBack();
        QCOMPARE(allaFine, prima);
        QVERIFY(leggiArchivi().contains("\"12.5\""));
        QCOMPARE(GestoreRicarico::getInstance()->getPrezzoRicaricato(8), 9.0);
        QVERIFY(std::exchange(PreferenzeStatiche::isNascondiPrezzo, false));
        QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::RICARICO_ISTRUZIONI_ATTIVATO)});
    }

    void aFullDiskIsTold()
    {
        const auto ponte = std::make_shared<PonteProva>();
        PonteGUI::setInstance(ponte);
        ImpostazioniModuloView &vista = apri(u"Agente"_s);
        vista.getCampo(u"nome").setTesto(u"Mario"_s);
        PopupNumeroDocumenti popup;
        popup.getModulo()->getCampo(u"numero").setTesto(u"120"_s);
        bool isRifiutato = false;
        {
            const DiscoPieno pieno;
            vista.goBack();
            try {
                popup.salva();
            } catch (const EccezioneUtente &) {
                isRifiutato = true;
            }
        }
        QVERIFY(isRifiutato);
        QCOMPARE(ponte->mostrati, QStringList{M::m(M::IMPOSTAZIONI_SENZA_SPAZIO)});
        popup.salva();
        QVERIFY(leggiArchivi().contains("Mario") && leggiPopup().size() == 1);
    }

    void aPhonesDisplayChangesAtOnce()
    {
        const QScopedValueRollback<std::function<QString()>> sistema(Properties::testoSistema,
                                                                     [] { return u"Android 14"_s; });
        imposta(u"@RISOLUZIONE_MODIFICA=7"_s);
        QCOMPARE(apri(u"Schermo"_s).getCampo(u"stepperRisoluzione").getValore(), u"3"_s);
        imposta(u"@RISOLUZIONE_MODIFICA=0"_s);
        ImpostazioniModuloView &vista = apri(u"Schermo"_s);
        QVERIFY(vista.getCampo(u"ruota").isPresente() && vista.getCampo(u"checkFullscreen").isPresente());
        vista.getCampo(u"stepper").conta(12);
        QCOMPARE(navigatore.getTopPadding(), 12);
        vista.getCampo(u"stepperRisoluzione").conta(1);
        QCOMPARE(leggi(u"@RISOLUZIONE_MODIFICA"_s), u"1"_s);
        vista.getCampo(u"stepperRisoluzione").conta(-1);
        QCOMPARE(leggi(u"@RISOLUZIONE_MODIFICA"_s), u"0"_s);
        QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::RISOLUZIONE_MAGGIORE)});
        vista.getCampo(u"ruota").agisci();
        QVERIFY(vista.getCampo(u"ruota").getEtichetta().endsWith(u": "_s + M::m(MCatalogo::ORIENTAMENTO_DESTRA)));
    }

    void notificationsGoOffOnlyAfterAYes()
    {
        const auto push = PushProva::installa();
        ImpostazioniModuloView &vista = apri(u"Notifiche"_s);
        CampoModulo &globale = vista.getCampo(u"checkNotificheGlobale");
        for (const bool si : {false, true}) {
            globale.setAcceso(false);
            qobject_cast<PopupSiNo *>(GestorePopup::getInstance().getUltimo())->triggered(si);
            QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
            QCOMPARE(globale.isAcceso(), !si);
            QCOMPARE(leggi(u"@NOTIFICHE_PUSH_GLOBALE"_s), si ? u"0"_s : u"1"_s);
            QCOMPARE(push->rinnovi, int(si));
        }
        vista.getCampo(u"buttonRigeneraToken").agisci();
        QCOMPARE(leggiPopup(), QStringList{u"***"_s});
        QCOMPARE(leggi(u"@NOTIFICHE_PUSH_TOKEN_G"_s), push->token);
    }

    void eachTypeAndYearHasItsNumber()
    {
        const QString prossimo = QString::number(QDate::currentDate().year() + 1);
        imposta(u"TIPI_DOCUMENTO_ABILITA=1|numerazione_FI_"_s + prossimo + u"=14"_s);
        PopupNumeroDocumenti popup;
        CampoModulo &numero = popup.getModulo()->getCampo(u"numero");
        popup.getModulo()->getCampo(u"tipo").setValore(u"FI"_s);
        QCOMPARE(numero.getTesto(), u"1"_s);
        popup.getModulo()->getCampo(u"anno").setValore(prossimo);
        QCOMPARE(numero.getTesto(), u"15"_s);
        numero.setTesto(u"x"_s);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, popup.salva());
        numero.setTesto(u"12,7"_s);
        popup.salva();
        QCOMPARE(leggi(u"numerazione_FI_"_s + prossimo), u"11"_s);
        QVERIFY(leggiPopup().join(u' ').contains(QRegularExpression(u"FI.*"_s + prossimo)));
    }
};

PROVA(ImpostazioniTest);
#include "ImpostazioniTest.moc"
