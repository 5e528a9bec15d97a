#include "Fermata.h"
#include "Prova.h"
#include "common/preferenze/PreferenzeManager.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/CicloProva.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/FornitoreLoginDemo.h"
#include "control/account/GestoreServer.h"
#include "control/account/Modalita.h"
#include "objects/CatalogoProva.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QDateTime>
#include <QDirIterator>

using namespace Qt::StringLiterals;
using D = Definizioni;

class LoginTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<ServizioProva> m_servizio;
    QStringList m_esiti; ///< "ok" or the error of every login that ended

    static FornitoreLogin &fornitore() { return *CicloProva::getInstance().getFornitoreLogin(); }
    static QString testo(Chiave chiave) { return M::m(chiave); }
    static QString leggi(QStringView chiave) { return Preferenze::getPreferenzaString(chiave); }

    void accedi(const QString &utente, const QString &password)
    {
        const auto listener = std::make_shared<ProgressListenerVuoto>();
        listener->setFunctionCompletato([this] { m_esiti.append(u"ok"_s); });
        listener->setFunctionErrore([this](const Errore &errore) { m_esiti.append(errore.messaggio()); });
        fornitore().setListener(listener);
        fornitore().login(utente, password);
    }
    QString esito(const QString &utente, const QString &password)
    {
        m_esiti.clear();
        accedi(utente, password);
        [this] { QTRY_COMPARE(m_esiti.size(), 1); }();
        return m_esiti.value(0);
    }
    /// The stored login of a user whom the company knew.
    static void ricorda()
    {
        Preferenze::setPreferenzaString(D::LOGIN_NOME_UTENTE, u"mario"_s);
        Preferenze::setPreferenzaString(D::LOGIN_PASSWORD, u"segreta"_s);
    }
    static void salvaArticoli()
    {
        for (const QString &codice : {u"libero"_s, u"ordinato"_s}) {
            Articolo articolo;
            articolo.setCodice(codice);
            articolo.setVarianti({});
            const auto listino = std::make_shared<Listino>();
            articolo.setListini(ListaDi<Listino>{listino});
            articolo.salva();
            if (codice == "ordinato"_L1) {
                RigaOrdine riga;
                riga.setIdArticolo(articolo.getId());
                riga.setModificato(true);
                riga.salva();
            }
        }
    }

private Q_SLOTS:
    void initTestCase()
    {
        CicloProva::getInstance();
        PonteGUI::setInstance(std::make_shared<PonteProva>());
    }
    void init()
    {
        m_servizio = std::make_unique<ServizioProva>();
        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta", "<tipo>T</tipo>"));
        apriCatalogoNuovo();
        m_esiti.clear();
    }
    void cleanup() { fornitore().annulla(); }

    void asksTheCompanyThenTheUser()
    {
        m_servizio->setImpostazioni(ServizioProva::voce("NomeDitta", "Acme"));
        QCOMPARE(esito(u"Mario@Acme"_s, u"segreta"_s), u"ok"_s);
        const auto accessi = m_servizio->accessi();
        QCOMPARE(accessi.size(), 2);
        QCOMPARE(accessi.at(0).campi(),
                 (QMap<QString, QString>{{u"a"_s, u"Acme"_s}, {u"app"_s, u"ZelvoCatalogProve"_s}}));
        QCOMPARE(accessi.at(1).campi(), (QMap<QString, QString>{{u"user"_s, u"mario"_s},
                                                                {u"pass"_s, u"segreta"_s},
                                                                {u"azienda"_s, u""_s},
                                                                {u"url"_s, PreferenzeStatiche::urlBase}}));
        QVERIFY(Modalita::isModalitaTitolare());
        QCOMPARE(leggi(D::NOME_DITTA), u"Acme"_s);
        QCOMPARE(leggi(D::CIFRATURA_ID_AZIENDA), u"Acme"_s);
        QCOMPARE(leggi(D::LOGIN_NOME_UTENTE), u"mario"_s);
        QCOMPARE(leggi(D::LOGIN_PASSWORD), u"segreta"_s);
        QVERIFY(fornitore().isLoginMemorizzato());
        for (QDirIterator file(QDir::homePath(), QDir::Files | QDir::Hidden, QDirIterator::Subdirectories);
             file.hasNext();)
            QVERIFY2(!HelperFile::getByteArray(file.next()).contains("segreta"), qPrintable(file.filePath()));
    }

    void theCompanysOwnIdHolds_data()
    {
        QTest::addColumn<QByteArray>("impostazioni");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("as its settings name it") << ServizioProva::voce("CIFRATURA_ID_AZIENDA", "acme") << u"acme"_s;
        QTest::newRow("as it was typed") << ServizioProva::voce("NomeDitta", "Acme") << u"Acme"_s;
    }
    void theCompanysOwnIdHolds()
    {
        QFETCH(QByteArray, impostazioni);
        m_servizio->setImpostazioni(impostazioni);
        QCOMPARE(esito(u"mario@Acme"_s, u"segreta"_s), u"ok"_s);
        QTEST(leggi(D::CIFRATURA_ID_AZIENDA), "atteso");
        CicloProva::getInstance().setPreferenzeBloccate(); // the next start
        QTEST(leggi(D::CIFRATURA_ID_AZIENDA), "atteso");
    }

    void whereALoginIsRequiredACompanyAloneIsNone_data()
    {
        QTest::addColumn<bool>("isNecessario");
        QTest::addColumn<QByteArray>("impostazioni");
        const auto necessario = [](const char *valore) { return ServizioProva::voce("LOGIN_NECESSARIO", valore); };
        QTest::newRow("by the former company") << true << necessario("0");
        QTest::newRow("by the new one") << false << necessario("1");
    }
    void whereALoginIsRequiredACompanyAloneIsNone()
    {
        QFETCH(bool, isNecessario);
        QFETCH(QByteArray, impostazioni);
        Preferenze::setPreferenzaBoolean(D::LOGIN_NECESSARIO, isNecessario);
        m_servizio->setImpostazioni(impostazioni);
        QCOMPARE(esito(u"altra"_s, u"qualsiasi"_s), testo(MCatalogo::LOGIN_ERRORE));
        QCOMPARE(Preferenze::getPreferenzaBoolean(D::LOGIN_NECESSARIO), isNecessario);
        QCOMPARE(esito(u"mario@altra"_s, u"segreta"_s), u"ok"_s);
    }

    void readsOneNameAndOnePassword_data()
    {
        QTest::addColumn<QString>("nome");
        QTest::addColumn<QString>("password");
        QTest::addColumn<QString>("azienda"); ///< null: the company is not asked
        QTest::addColumn<QStringList>("tentativi"); ///< the passwords with which the user is tried
        QTest::addColumn<QString>("atteso");
        const QString errore = testo(MCatalogo::LOGIN_ERRORE);
        QTest::newRow("company only") << u"acme"_s << u"x"_s << u"acme"_s << QStringList() << u"ok"_s;
        QTest::newRow("company after a sign") << u"@acme"_s << u"x"_s << u"acme"_s << QStringList() << u"ok"_s;
        QTest::newRow("user only") << u"mario@"_s << u"segreta"_s << QString() << QStringList{u"segreta"_s} << u"ok"_s;
        QTest::newRow("more signs") << u"mario@acme@x"_s << u"segreta"_s << u"acme"_s << QStringList{u"segreta"_s}
                                    << u"ok"_s;
        QTest::newRow("both passwords") << u"mario@acme"_s << u"ditta@segreta"_s << u"acme"_s
                                        << QStringList{u"segreta"_s} << u"ok"_s;
        QTest::newRow("a password with a sign")
            << u"anna@acme"_s << u"a@b"_s << u"acme"_s << QStringList{u"b"_s, u"a@b"_s} << u"ok"_s;
        QTest::newRow("wrong password") << u"mario@acme"_s << u"sbagliata"_s << u"acme"_s << QStringList{u"sbagliata"_s}
                                        << errore;
        QTest::newRow("no password") << u"mario@acme"_s << u""_s << QString() << QStringList() << errore;
        QTest::newRow("no name") << u""_s << u"segreta"_s << QString() << QStringList() << errore;
    }
    void readsOneNameAndOnePassword()
    {
        QFETCH(QString, nome);
        QFETCH(QString, password);
        QFETCH(QString, azienda);
        QFETCH(QStringList, tentativi);
        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta") + ServizioProva::utente("anna", "a@b"));
        QTEST(esito(nome, password), "atteso");
        QString chiesta;
        QStringList provate;
        for (const auto &richiesta : m_servizio->accessi()) {
            const QMap<QString, QString> campi = richiesta.campi();
            if (campi.contains(u"a"_s))
                chiesta = campi[u"a"_s];
            else
                provate.append(campi[u"pass"_s]);
        }
        QCOMPARE(chiesta, azienda);
        QCOMPARE(provate, tentativi);
    }

    void aFailurePutsTheSettingsBack_data()
    {
        QTest::addColumn<QByteArray>("voce");
        QTest::addColumn<QString>("nome");
        QTest::newRow("wrong user") << ServizioProva::voce("NomeDitta", "Altra") << u"luigi@altra"_s;
        QTest::newRow("a company without its user")
            << ServizioProva::voce("FORNITORE_LOGIN_OBBLIGATORIO2", "1") << u"altra"_s;
        QTest::newRow("nobody who proves the user")
            << ServizioProva::voce("FORNITORE_LOGIN_MULTI2", "SCONOSCIUTO") << u"mario@altra"_s;
    }
    void aFailurePutsTheSettingsBack()
    {
        QFETCH(QByteArray, voce);
        QFETCH(QString, nome);
        m_servizio->setImpostazioni(ServizioProva::voce("NomeDitta", "Acme"));
        QCOMPARE(esito(u"mario@acme"_s, u"segreta"_s), u"ok"_s);
        const QMap<QString, QString> prima = Preferenze::getTuttePreferenze();

        m_servizio->setImpostazioni(voce);
        QCOMPARE(esito(nome, u"segreta"_s), testo(MCatalogo::LOGIN_ERRORE));
        QCOMPARE(Preferenze::getTuttePreferenze(), prima);
        QCOMPARE(leggi(D::LOGIN_PASSWORD), u"segreta"_s);
        Preferenze::setPreferenzaString(D::NOME_DITTA, u"cambiata"_s);
        fornitore().getPreferenzeLogin();
        QCOMPARE(leggi(D::NOME_DITTA), u"Acme"_s);
    }

    void noOrderLeavesForAnotherCompany_data()
    {
        QTest::addColumn<QString>("nome");
        QTest::addColumn<bool>("isSua");
        QTest::newRow("another company") << u"mario@altra"_s << false;
        QTest::newRow("another company without a user") << u"altra"_s << false;
        QTest::newRow("another user of his company") << u"luigi@Acme"_s << true;
        QTest::newRow("his company, which has another id by now") << u"mario@acme"_s << true;
        QTest::newRow("himself, by himself") << u""_s << true;
    }
    void noOrderLeavesForAnotherCompany()
    {
        QFETCH(QString, nome);
        QFETCH(bool, isSua);
        const QString password = u"segreta"_s;
        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta") + ServizioProva::utente("luigi", "segreta"));
        QCOMPARE(esito(u"mario@acme"_s, password), u"ok"_s);
        Ordine ordine;
        ordine.setStato(D::ORDINE_STATO_COMPLETATO);
        ordine.salva();
        const QString attesi = isSua ? u"ok"_s : testo(MCatalogo::AVVISO_ORDINI_INVIARE);
        m_servizio->setImpostazioni(isSua ? ServizioProva::voce("CIFRATURA_ID_AZIENDA", "A7")
                                          : ServizioProva::voce("LINGUA", "es"));
        QCOMPARE(esito(nome, nome.isEmpty() ? nome : password), attesi);
        ordine.elimina();
        QCOMPARE(esito(u"mario@altra"_s, password), u"ok"_s);
    }

    void noCollectionLeavesForAnotherCompany()
    {
        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta"));
        m_servizio->setImpostazioni(ServizioProva::voce("VISITE_INVIA", "1"));
        QCOMPARE(esito(u"mario@acme"_s, u"segreta"_s), u"ok"_s);
        Visita incasso;
        incasso.setAcconto(100);
        incasso.salva();
        QCOMPARE(esito(u"mario@altra"_s, u"segreta"_s), testo(MCatalogo::AVVISO_ORDINI_INVIARE));
        incasso.setStato(D::ORDINE_STATO_INVIATO);
        incasso.salva();
        QCOMPARE(esito(u"mario@altra"_s, u"segreta"_s), u"ok"_s);
    }

    void aDamagedDatabaseKeepsNobodyOut()
    {
        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta"));
        QCOMPARE(esito(u"mario@acme"_s, u"segreta"_s), u"ok"_s);
        ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
        resolver.chiudiDatabase();
        HelperFile::scriviStringaSuFile(resolver.getFileDatabase(), QString(5000, u'x'));
        QCOMPARE(esito(u"mario@acme"_s, u"segreta"_s), u"ok"_s);
    }

    void whatWasRestoredWaitsForItsOwnCompany()
    {
        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta"));
        Ordine ordine;
        ordine.setStato(D::ORDINE_STATO_COMPLETATO);
        ordine.salva();
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"PRAGMA application_id = %1"_s.arg(GestoreServer::getMarchio(u"Acme"_s)));
        for (const QString &azienda : {u"altra"_s, u"acme"_s}) {
            const QString atteso = azienda == "acme"_L1 ? u"ok"_s : testo(MCatalogo::AVVISO_ORDINI_INVIARE);
            QCOMPARE(esito(u"mario@"_s + azienda, u"segreta"_s), atteso);
        }
    }

    void aLateAnswerStoresNothing()
    {
        // In more pieces than the time-out has ticks: it comes first on any machine.
        m_servizio->setRisposta(
            u"/auth2/"_s,
            {.corpo = "<u>" + ServizioProva::utente("mario", "segreta") + "</u>", .pezzi = 20, .pausa = 30});
        Preferenze::setPreferenzaUInt(D::LOGIN_TIMEOUT, 200);
        QCOMPARE(esito(u"mario@acme"_s, u"segreta"_s), testo(MCatalogo::LOGIN_TIMEOUT));
        QTest::qWait(800); // the answer would have come by now
        QCOMPARE(m_esiti.size(), 1);
        QCOMPARE(leggi(D::LOGIN_NOME_UTENTE), u""_s);
    }

    void theTimeInWhichThePhoneStoodStillDoesNotCount()
    {
        m_servizio->setRisposta(u"/auth2/"_s,
                                {.corpo = "<u>" + ServizioProva::utente("mario", "segreta") + "</u>", .pausa = 500});
        Preferenze::setPreferenzaUInt(D::LOGIN_TIMEOUT, 1000);
        QVERIFY(ferma());
        QCOMPARE(esito(u"mario@acme"_s, u"segreta"_s), u"ok"_s);
    }

    void whoQuitsInTheMiddleKeepsHisSettings()
    {
        m_servizio->setImpostazioni(ServizioProva::voce("NomeDitta", "Altra"));
        m_servizio->setRisposta(u"/auth2/"_s, {.corpo = "<u/>", .pausa = 600'000});
        Preferenze::setPreferenzaString(D::NOME_DITTA, u"Acme"_s);
        accedi(u"mario@altra"_s, u"segreta"_s);
        QTRY_COMPARE(leggi(D::NOME_DITTA), u"Altra"_s);
        QVERIFY(QMetaObject::invokeMethod(qApp, "aboutToQuit"));
        QCOMPARE(leggi(D::NOME_DITTA), u"Acme"_s);
        QVERIFY(!QFile::exists(FornitoreLoginDemo::getFile({})));
    }

    void aLoginThatDiesIsUndoneAtTheNextStart()
    {
        using S = ServizioProva;
        m_servizio->setImpostazioni(S::voce("NomeDitta", "Acme"));
        QCOMPARE(esito(u"mario@acme"_s, u"segreta"_s), u"ok"_s);
        const QMap<QString, QString> prima = Preferenze::getTuttePreferenze();
        m_servizio->setImpostazioni(S::voce("CIFRATURA_ID_AZIENDA", "altra") + S::voce("Indirizzo Server", "altrove"));
        m_servizio->setRisposta(u"/auth2/"_s, {.corpo = "<u/>", .pausa = 600'000});
        accedi(u"mario@altra"_s, u"segreta"_s);
        QTRY_COMPARE(leggi(D::CIFRATURA_ID_AZIENDA), u"altra"_s);

        // What is on the disk at this moment is what the next start finds.
        const PreferenzeManager::Copia preferenze = PreferenzeManager::getInstance()->getCopia();
        const QByteArray file = HelperFile::getByteArray(FornitoreLoginDemo::getFile({}));
        fornitore().annulla();
        PreferenzeManager::getInstance()->ripristina(preferenze);
        HelperFile::scriviByteSuFile(FornitoreLoginDemo::getFile({}), file);

        CicloProva::getInstance().setPreferenzeBloccate();
        QCOMPARE(leggi(D::CIFRATURA_ID_AZIENDA), u"acme"_s);
        QCOMPARE(Preferenze::getTuttePreferenze(), prima);
    }

    void aTimeOutThatIsNoneLocksNobodyOut()
    {
        m_servizio->setRisposta(u"/auth2/"_s,
                                {.corpo = "<u>" + ServizioProva::utente("mario", "segreta") + "</u>", .pausa = 20});
        for (const QString &scadenza : {u"0"_s, u"10 s"_s, u"-1"_s, u"4294967296"_s}) {
            Preferenze::setPreferenzaString(D::LOGIN_TIMEOUT, scadenza);
            QCOMPARE(esito(u"mario@acme"_s, u"segreta"_s), u"ok"_s);
        }
    }

    void aNewLoginEndsTheOneBefore()
    {
        accedi(u"luigi@altra"_s, u"sua"_s);
        accedi(u"mario@acme"_s, u"segreta"_s);
        QTRY_COMPARE(m_esiti, (QStringList{testo(MCatalogo::LOGIN_ERRORE), u"ok"_s}));
        QCOMPARE(leggi(D::CIFRATURA_ID_AZIENDA), u"acme"_s);
    }

    void theReviewerNeedsNoCompany()
    {
        QCOMPARE(esito(u""_s, u""_s), testo(MCatalogo::LOGIN_ERRORE)); // no such login unless it is configured
        installa({{u"REVISORE_UTENTE"_s, u"revisore"_s}, {u"REVISORE_PASSWORD"_s, u"permesso"_s}});
        QCOMPARE(esito(u"revisore"_s, u"permesso"_s), u"ok"_s);
        QCOMPARE(leggi(D::APPLE), u"1"_s);
        QVERIFY(m_servizio->accessi().isEmpty());
    }

    void companySettingsComeAgainAtEveryStart()
    {
        using S = ServizioProva;
        m_servizio->setImpostazioni(S::voce("A", "uno") + S::voce("B", "due", true) + S::voce("PasswordEmail", "posta")
                                    + S::voce("C", "a&#13;&#10;b"));
        QCOMPARE(esito(u"acme"_s, {}), u"ok"_s);
        QVERIFY(!HelperFile::getByteArray(FornitoreLoginDemo::getFile({})).contains("posta"));
        const auto azzera = [] {
            for (const QStringView chiave : {u"A", u"B", u"PasswordEmail"})
                Preferenze::setPreferenzaString(chiave, u"altro"_s);
        };
        azzera();
        fornitore().getPreferenzeLogin();
        QCOMPARE((QStringList{leggi(u"A"), leggi(u"B"), leggi(u"PasswordEmail")}),
                 (QStringList{u"uno"_s, u"altro"_s, u"posta"_s}));

        QCOMPARE(leggi(u"C"), u"a\r\nb"_s);

        // A reply that is no settings file leaves the good one.
        for (const char *risposta : {"<settings", " \n", "<settings/>", "<html><body>Maintenance</body></html>"}) {
            m_servizio->setRisposta(u"/upload/auth_azienda.php"_s, {.corpo = risposta});
            QVERIFY2(esito(u"acme"_s, {}).startsWith(testo(MCatalogo::LOGIN_ERRORE)), risposta);
            azzera();
            fornitore().getPreferenzeLogin();
            QCOMPARE(leggi(u"A"), u"uno"_s);
        }

        Preferenze::eliminaPreferenze();
        QCOMPARE(leggi(u"A"), u""_s);
    }

    void tellsWhyNobodyCouldBeAsked_data()
    {
        QTest::addColumn<QString>("percorso");
        QTest::addColumn<ServerProva::Risposta>("risposta");
        QTest::addColumn<bool>("isCollegato");
        QTest::addColumn<QString>("atteso");
        const QString errore = testo(MCatalogo::LOGIN_ERRORE) + ": "_L1;
        const QString guasta = errore + testo(M::HELPERURL_ERRORE_SERVER) + ": 500 (2032)"_L1;
        const QString muta = errore + testo(MCatalogo::LOGIN_TIMEOUT) + " (2032)"_L1;
        const QString inattesa = errore + testo(MCatalogo::RISPOSTA_INATTESA);
        const ServerProva::Risposta cinquecento{.stato = 500};
        const ServerProva::Risposta nessuna{.tagliaDopo = 0};
        for (const QString &percorso : {u"/upload/auth_azienda.php"_s, u"/auth2/"_s}) {
            QTest::addRow("%s fails", qPrintable(percorso)) << percorso << cinquecento << true << guasta;
            QTest::addRow("%s hangs up", qPrintable(percorso)) << percorso << nessuna << true << muta;
            // With a good status, at once or behind a redirect
            QTest::addRow("%s is a web page", qPrintable(percorso))
                << percorso << ServerProva::guasta({}, ServerProva::Guasto::PaginaWeb) << true << inattesa;
            QTest::addRow("%s leads to a web page", qPrintable(percorso))
                << percorso << ServerProva::Risposta{.stato = 302, .intestazioni = {{"Location", "/portale"}}} << true
                << inattesa;
        }
        // A service of one's own need not answer the probe.
        for (const int stato : {401, 403, 404, 500, 503})
            QTest::addRow("%d, and no probe", stato)
                << u"/upload/auth_azienda.php"_s << ServerProva::Risposta{.stato = stato} << false
                << errore + testo(M::HELPERURL_ERRORE_SERVER) + u": %1 (2032)"_s.arg(stato);
        QTest::newRow("no connection") << u"/upload/auth_azienda.php"_s << nessuna << false
                                       << testo(MCatalogo::LOGIN_ERRORE_INTERNET);
    }
    void tellsWhyNobodyCouldBeAsked()
    {
        QFETCH(QString, percorso);
        QFETCH(ServerProva::Risposta, risposta);
        QFETCH(bool, isCollegato);
        m_servizio->setRisposta(percorso, risposta);
        m_servizio->setGuasto(u"/portale"_s, ServerProva::Guasto::PaginaWeb);
        if (!isCollegato)
            m_servizio->setRisposta(u"/velmora.wellknown"_s, {.tagliaDopo = 0});
        QTEST(esito(u"mario@acme"_s, u"segreta"_s), "atteso");
    }

    void theUserIsWhatHisRowSays()
    {
        Preferenze::setPreferenzaString(D::CODICE_CLIENTE_PREFISSO_AGENTE, u"AG"_s);
        const QByteArray sha512 = QCryptographicHash::hash("segreta", QCryptographicHash::Sha512).toHex();
        m_servizio->setUtenti("<user><nome>MARIO</nome><pass>" + sha512
                              + "</pass><tipo>C</tipo><codc>0042</codc><sezi>B</sezi></user>");
        QCOMPARE(esito(u"mario@acme"_s, u"segreta"_s), u"ok"_s);
        QVERIFY(Modalita::isModalitaCliente());
        QCOMPARE(leggi(D::SYNC_CODICE_CLIENTE), u"0042"_s);
        QCOMPARE(leggi(D::CODICE_AGENTE_DANEA), u"AG0042"_s);
        QCOMPARE(leggi(D::SEZIONALE), u"B"_s);
        QCOMPARE(leggi(D::SUFFISSOFILEAGENTE), u"segreta"_s); // his catalogue's file
        QCOMPARE(ResolverCatalogo::getInstance().getOggetto<Soggetto>(u"1"_s)->getDenominazione(),
                 testo(MCatalogo::CLIENTI_DENOMINAZIONE_PREDEFINITA));

        m_servizio->setUtenti(
            ServizioProva::utente("mario", "segreta", "<tipo>A</tipo><coda>7</coda><file>sud</file>"));
        QCOMPARE(esito(u"mario@acme"_s, u"segreta"_s), u"ok"_s);
        QCOMPARE(Modalita::getModalitaLettera(), u"A"_s);
        QCOMPARE(leggi(D::CODICE_AGENTE_DANEA), u"7"_s);
        QCOMPARE(PreferenzeStatiche::codiceAgente, u"7"_s); // names his stock in the next download
        QCOMPARE(leggi(D::AGENTE_CODICE_BLOCCATO), u"1"_s);
        QCOMPARE(leggi(D::SUFFISSOFILEAGENTE), u"sud"_s);
    }

    void theNextUserDoesNotInheritACode_data()
    {
        using S = ServizioProva;
        QTest::addColumn<QByteArray>("impostazioni");
        QTest::addColumn<QByteArray>("riga"); ///< of the user before
        QTest::addColumn<QString>("digitato");
        QTest::addColumn<QString>("atteso"); ///< the code, and whether it is locked
        QTest::newRow("his row's") << QByteArray() << "<tipo>A</tipo><coda>7</coda>"_ba << QString() << u"||"_s;
        QTest::newRow("his row's, where codes are checked")
            << S::voce("AGENTE_CAMPI_BLOCCATI", "1") << "<coda>7</coda>"_ba << QString() << u"||"_s;
        QTest::newRow("a customer's") << S::voce("CODICE_CLIENTE_PREFISSO_AGENTE", "AG")
                                      << "<tipo>C</tipo><codc>0042</codc>"_ba << QString() << u"||"_s;
        QTest::newRow("typed") << QByteArray() << "<tipo>A</tipo>"_ba << u"T9"_s << u"T9||"_s;
        QTest::newRow("the company's") << S::voce("CodiceAgenteDanea", "7") << "<coda>7</coda>"_ba << QString()
                                       << u"7||"_s;
        QTest::newRow("his row's, from older settings")
            << S::voce("VERSIONE_PRIMA", "1") << "<tipo>A</tipo><coda>7</coda>"_ba << QString() << u"||"_s;
        QTest::newRow("locked by the company")
            << S::voce("AGENTE_CODICE_BLOCCATO", "1") << "<coda>7</coda>"_ba << QString() << u"|1|"_s;
    }
    void theNextUserDoesNotInheritACode()
    {
        QFETCH(QByteArray, impostazioni);
        QFETCH(QByteArray, riga);
        QFETCH(QString, digitato);
        m_servizio->setImpostazioni(impostazioni + ServizioProva::voce("PROVA", "1"));
        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta", riga)
                              + ServizioProva::utente("luigi", "sua", "<tipo>A</tipo>"));
        QCOMPARE(esito(u"mario@acme"_s, u"segreta"_s), u"ok"_s);
        if (!digitato.isEmpty())
            Preferenze::setPreferenzaString(D::CODICE_AGENTE_DANEA, digitato);
        const QString codice = Modalita::getCodiceAgenteOppureCliente();
        QVERIFY(!codice.isEmpty());
        QVERIFY(esito(u"luigi@acme"_s, u"sbagliata"_s) != "ok"_L1);
        QCOMPARE(esito({}, {}), u"ok"_s);
        QCOMPARE(Modalita::getCodiceAgenteOppureCliente(), codice);
        if (impostazioni.contains("VERSIONE_PRIMA")) { // which noted nothing of where a code came from
            PreferenzeManager::Copia vecchia = PreferenzeManager::getInstance()->getCopia();
            vecchia.removeIf([](const auto &voce) { return voce.key().startsWith("LOGIN_RIGA_"_L1); });
            PreferenzeManager::getInstance()->ripristina(vecchia);
        }

        QCOMPARE(esito(u"luigi@acme"_s, u"sua"_s), u"ok"_s);
        QTEST(QStringList({Modalita::getCodiceAgenteOppureCliente().remove("AG"_L1), leggi(D::AGENTE_CODICE_BLOCCATO),
                           leggi(D::AGENTE_VERIFICATO)})
                  .join(u'|'),
              "atteso");
        QCOMPARE(PreferenzeStatiche::codiceAgente, leggi(D::CODICE_AGENTE_DANEA));
    }

    void theCompanyCanWipeTheDevice_data()
    {
        QTest::addColumn<QByteArray>("utenti");
        QTest::addColumn<bool>("isSilenzioso");
        QTest::addColumn<bool>("isAssenteDistrutto");
        QTest::addColumn<bool>("isDistrutto");
        const QByteArray anna = ServizioProva::utente("anna", "sua");
        const QByteArray mario = ServizioProva::utente("mario", "segreta");
        const QByteArray tutti = "<user><tipo>D</tipo></user>";
        const QByteArray soloAnna = "<user><nome>anna</nome><tipo>D</tipo></user>";
        const QByteArray soloMario = "<user><nome>Mario</nome><tipo>D</tipo></user>";
        QTest::newRow("everybody") << tutti + mario << false << false << true;
        QTest::newRow("this user") << anna + soloMario << true << false << true;
        QTest::newRow("another user") << soloAnna + mario << true << true << false;
        QTest::newRow("after the user's row") << mario + tutti << true << false << false;
        QTest::newRow("a user who is gone") << anna << true << true << true;
        QTest::newRow("a wrong name, typed") << anna << false << true << false;
        QTest::newRow("an empty list") << QByteArray() << true << true << false;
    }
    void theCompanyCanWipeTheDevice()
    {
        QFETCH(QByteArray, utenti);
        QFETCH(bool, isSilenzioso);
        QFETCH(bool, isAssenteDistrutto);
        QFETCH(bool, isDistrutto);
        ricorda();
        salvaArticoli();
        Preferenze::setPreferenzaBoolean(D::LOGIN_ASSENTE_AUTODISTRUZIONE, isAssenteDistrutto);
        const QString foto = CicloProva::getInstance().getCartellaImmagini() + u"/foto.jpg"_s;
        HelperFile::scriviStringaSuFile(foto, u"x"_s);
        m_servizio->setUtenti(utenti);

        // The deletion is done when the outcome is told.
        uint rimasti = 99;
        const auto listener = std::make_shared<ProgressListenerVuoto>();
        const auto conta = [&rimasti] { rimasti = contaRighe(u"articoli"_s); };
        listener->setFunctionCompletato(conta);
        listener->setFunctionErrore([conta](const Errore &) { conta(); });
        fornitore().setListener(listener);
        fornitore().login(isSilenzioso ? u""_s : u"mario@acme"_s, isSilenzioso ? u""_s : u"segreta"_s);
        QTRY_COMPARE(rimasti, isDistrutto ? 1u : 2u);
        QCOMPARE(contaRighe(u"listini"_s), rimasti);
        QCOMPARE(Modalita::isModalitaPubblico(), isDistrutto);
        QCOMPARE(QFile::exists(foto), !isDistrutto);
        QCOMPARE(leggi(D::LOGIN_PASSWORD), u"segreta"_s);
    }

    void aUserWhoIsGoneHasSomeDaysLeft()
    {
        ricorda();
        m_servizio->setUtenti(ServizioProva::utente("mario", "nuova"));
        const auto avviso = [](Chiave chiave, int giorni) {
            return testo(chiave).replace("[num]"_L1, QString::number(giorni));
        };
        const auto anticipa = [](double giorni) {
            Preferenze::setPreferenzaNumber(D::AUTODISTRUZIONE_SOFT_INIZIO,
                                            double(QDateTime::currentMSecsSinceEpoch()) - giorni * 86400000);
        };
        QCOMPARE(esito(u"mario@acme"_s, u"vecchia"_s), testo(MCatalogo::LOGIN_ERRORE));
        QCOMPARE(leggi(D::AUTODISTRUZIONE_SOFT_INIZIO), u""_s); // a typing error starts nothing

        QCOMPARE(esito({}, {}), avviso(MCatalogo::AUTODISTRUZIONE_SOFT_PASSWORD, 4));
        QCOMPARE(Preferenze::getPreferenzaNumber(D::AUTODISTRUZIONE_SOFT_FINE)
                     - Preferenze::getPreferenzaNumber(D::AUTODISTRUZIONE_SOFT_INIZIO),
                 4 * 86400000.);
        anticipa(2.5);
        QCOMPARE(esito({}, {}), avviso(MCatalogo::AUTODISTRUZIONE_SOFT_PASSWORD, 2));
        anticipa(-30); // the clock was ahead
        QCOMPARE(esito({}, {}), avviso(MCatalogo::AUTODISTRUZIONE_SOFT_PASSWORD, 4));
        m_servizio->setUtenti(ServizioProva::utente("anna", "sua"));
        anticipa(1.5);
        QCOMPARE(esito({}, {}), avviso(MCatalogo::AUTODISTRUZIONE_SOFT_UTENTE, 1));
        QVERIFY(Modalita::isModalitaAgente());
        anticipa(2.5);
        QCOMPARE(esito({}, {}), avviso(MCatalogo::AUTODISTRUZIONE_SOFT_SCADUTA, 2));
        QVERIFY(Modalita::isModalitaPubblico());

        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta", "<tipo>A</tipo>"));
        QCOMPARE(esito({}, {}), u"ok"_s);
        QCOMPARE(leggi(D::AUTODISTRUZIONE_SOFT_INIZIO), u"0"_s);
    }
};

PROVA(LoginTest);
#include "LoginTest.moc"
