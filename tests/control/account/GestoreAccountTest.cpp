#include "control/account/GestoreAccount.h"
#include "DiscoPieno.h"
#include "Prova.h"
#include "common/preferenze/AnnuncioRicarica.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/CicloProva.h"
#include "control/PushProva.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/GestoreServer.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/clienti/GestoreAllegati.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "objects/CatalogoProva.h"
#include "objects/articoli/Articolo.h"

#include <QDirIterator>
#include <QStandardPaths>

using namespace Qt::StringLiterals;
using D = Definizioni;

class GestoreAccountTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<ServizioProva> m_servizio;
    QStringList m_esiti;

    void accedi(const QString &nome, const QString &password = u"segreta"_s)
    {
        const auto listener = std::make_shared<ProgressListenerVuoto>();
        listener->setFunctionCompletato([this] { m_esiti.append(u"ok"_s); });
        listener->setFunctionErrore([this](const Errore &errore) { m_esiti.append(errore.messaggio()); });
        GestoreAccount::nuovoAccount(nome, password, listener);
    }
    QString esito(const QString &nome, const QString &password = u"segreta"_s)
    {
        m_esiti.clear();
        accedi(nome, password);
        [this] { QTRY_COMPARE(m_esiti.size(), 1); }();
        return m_esiti.value(0);
    }
    static void salvaArticolo(const QString &codice)
    {
        Articolo articolo;
        articolo.setCodice(codice);
        articolo.salva();
    }
    static QStringList articoli()
    {
        return ResolverCatalogo::getInstance().getValoriCampoQuery(u"SELECT codice FROM articoli"_s);
    }
    /// The stored logins; the current one has a star.
    static QStringList elenco()
    {
        QStringList nomi;
        for (const Account &account : GestoreAccount::getLoginEsistenti())
            nomi.append(account.nomeUtente() + (account.selezionato ? u"*"_s : u""_s));
        return nomi;
    }
    static Account trova(const QString &nome)
    {
        for (const Account &account : GestoreAccount::getLoginEsistenti()) {
            if (account.nomeUtente() == nome)
                return account;
        }
        return {};
    }
    /// Every file and folder below the user's one, but for the files of errors and of this test.
    static QSet<QString> suDisco()
    {
        QSet<QString> percorsi;
        for (QDirIterator voce(QDir::homePath(), QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot,
                               QDirIterator::Subdirectories);
             voce.hasNext();)
            percorsi.insert(voce.next());
        return percorsi;
    }

    /// A customer's contract, as Android also lends it to the application that shows it.
    void apriAllegato()
    {
        m_servizio->setRisposta(u"/catalogo/allegati/"_s, {.corpo = R"({"file":"Y2lhbw=="})"});
        const auto contratto = std::make_shared<Allegato>();
        contratto->nome = u"contratto.pdf"_s;
        contratto->cliente = u"C1"_s;
        QString file;
        GestoreAllegati::downloadAllegato(contratto, Esito().dati<QString>([&file](const QString &f) { file = f; }));
        QTRY_VERIFY(!file.isEmpty());
        const QString cache = QStandardPaths::writableLocation(QStandardPaths::CacheLocation);
        QDir().mkpath(cache);
        QVERIFY(QFile::copy(file, cache + u"/allegatoApp.pdf"_s));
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
        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta", "<tipo>A</tipo>"));
        while (!GestoreAccount::getLoginEsistenti().isEmpty())
            GestoreAccount::eliminaAccount(GestoreAccount::getLoginEsistenti().first());
        apriCatalogoNuovo();
    }

    void eachCompanyHasItsOwnData()
    {
        QCOMPARE(GestoreAccount::getSuffisso(), u""_s);
        QCOMPARE(esito(u"mario@acme"_s), u"ok"_s);
        salvaArticolo(u"di acme"_s);
        Preferenze::setPreferenzaString(D::NOME_DITTA, u"Acme"_s);
        QCOMPARE(esito(u"mario@Beta"_s), u"ok"_s);
        QCOMPARE(articoli(), QStringList());
        QCOMPARE(Preferenze::getPreferenzaString(D::NOME_DITTA), u"Velmora"_s);
        QCOMPARE(elenco(), (QStringList{u"mario@acme"_s, u"mario@Beta*"_s}));
        QCOMPARE(GestoreAccount::getAziendeAttive(), (QStringList{u"acme"_s, u"Beta"_s}));
        QCOMPARE(GestoreAccount::getDescrizioneAccount(), u"mario@Beta"_s);

        int annunci = 0;
        const int ascolto = AnnuncioRicarica::ascolta(FaseRicarica::Inizio, [&annunci](unsigned motivo) {
            annunci += motivo == PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT;
        });
        GestoreAccount::cambiaAccount(trova(u"mario@acme"_s));
        AnnuncioRicarica::smetti(ascolto);
        QCOMPARE(annunci, 1);
        QCOMPARE(articoli(), QStringList{u"di acme"_s});
        QCOMPARE(Preferenze::getPreferenzaString(D::NOME_DITTA), u"Acme"_s);

        // A stored login is found whatever its capitals.
        QCOMPARE(esito(u"MARIO@beta"_s), u"ok"_s);
        QCOMPARE(elenco(), (QStringList{u"mario@acme"_s, u"mario@Beta*"_s}));
        for (const auto &richiesta : m_servizio->richieste)
            QVERIFY2(richiesta.percorso != "/trace/"_L1, richiesta.corpo); // nothing failed on the way
    }

    void aLoginThatTheDiskDoesNotKeepHasFailed()
    {
        QCOMPARE(esito(u"mario@acme"_s), u"ok"_s);
        std::optional<DiscoPieno> pieno;
        m_servizio->setGestore(u"/auth2/"_s, [&pieno](const auto &) -> ServerProva::Risposta {
            pieno.emplace();
            return {"<utenti>" + ServizioProva::utente("mario", "segreta") + "</utenti>"};
        });
        const QString risposta = esito(u"mario@beta"_s);
        pieno.reset();
        QCOMPARE(risposta, QString(M::m(MCatalogo::LOGIN_ERRORE) + ": "_L1 + M::m(M::IMPOSTAZIONI_SENZA_SPAZIO)));
        QCOMPARE(elenco(), QStringList{u"mario@acme*"_s});
    }

    void theNextCompanyBeginsWithNothingOfTheLast()
    {
        m_servizio->setRisposta(u"/auth2/"_s,
                                {.corpo = "<utenti>" + ServizioProva::utente("mario", "segreta") + "</utenti>",
                                 .intestazioni = {{"Set-Cookie", "sessione=7; Path=/"}}});
        QCOMPARE(esito(u"mario@acme"_s), u"ok"_s);
        QCOMPARE(esito(u"mario@beta"_s), u"ok"_s);
        QTRY_COMPARE(m_servizio->richieste.last().campi().value(u"azienda"_s), u"beta"_s);
        HelperFile::scriviStringaSuFile(GestoreAccount::getFilePreferenzeBackup(), u"NomeDitta|Beta"_s);

        // The switch itself asks which server the company has, and the answer must arrive.
        m_servizio->setRisposta(u"/server/"_s, {.corpo = "6"});
        GestoreAccount::cambiaAccount(trova(u"mario@acme"_s));
        QTRY_VERIFY(GestoreServer::getUrlAutenticazione() != m_servizio->url(u"/auth2/"_s));
        QCOMPARE(m_servizio->richieste.last().campi().value(u"azienda"_s), u"acme"_s);
        QVERIFY(!m_servizio->richieste.last().intestazioni.contains("cookie"));
        QVERIFY(!QFile::exists(GestoreAccount::getFilePreferenzeBackup()));
        m_servizio->setRisposta(u"/server/"_s, {.stato = 404});
        GestoreAccount::cambiaAccount(trova(u"mario@beta"_s));
    }

    void aLoginSubscribesToItsCompany()
    {
        const auto push = PushProva::installa();
        const auto togli = qScopeGuard([] { GestoreNotifichePush::setInstance(nullptr); });
        QVERIFY(esito(u"mario@beta"_s, u"sbagliata"_s) != "ok"_L1);
        QCOMPARE(esito(u"mario@acme"_s), u"ok"_s);
        QTRY_COMPARE(push->topic, (QStringList{u"acme-agent"_s, u"acme"_s}));
    }

    void everyAccountSpeaksItsOwnLanguage()
    {
        const auto isInUso = [](const QString &lingua) {
            return M::getLingua() == lingua && Preferenze::getPreferenzaString(D::LINGUA) == lingua;
        };
        M::setLingua(M::IT);
        QVERIFY(esito(u"mario@acme"_s, u"sbagliata"_s) != "ok"_L1);
        QVERIFY(isInUso(u"it"_s));
        QCOMPARE(esito(u"mario@acme"_s), u"ok"_s);
        QVERIFY(isInUso(u"it"_s));

        m_servizio->setImpostazioni(ServizioProva::voce("LINGUA", "es"));
        QCOMPARE(esito(u"mario@beta"_s), u"ok"_s);
        QVERIFY(isInUso(u"es"_s));
        GestoreAccount::cambiaAccount(trova(u"mario@acme"_s));
        QVERIFY(isInUso(u"it"_s));
        Preferenze::eliminaPreferenze();
        QVERIFY(isInUso(u"en"_s));
    }

    void aFailedLoginLeavesEverythingAsItWas()
    {
        QCOMPARE(esito(u"mario@acme"_s), u"ok"_s);
        salvaArticolo(u"di acme"_s);
        QCOMPARE(esito(u"mario@beta"_s), u"ok"_s);
        salvaArticolo(u"di beta"_s);
        const QSet<QString> prima = suDisco();

        // The second name would give the suffix of the first company; it is no company's code.
        m_servizio->setGestore(u"/upload/auth_azienda.php"_s, [](const ServerProva::Richiesta &richiesta) {
            const bool isNota = richiesta.campi()[u"a"_s] != "mario_acme"_L1;
            return ServerProva::Risposta{.corpo = isNota ? "<settings/>" : ""};
        });
        for (const QString &nome : {u"mario@gamma"_s, u"mario_acme"_s, u"MARIO_ACME@"_s, u"mario@acme"_s}) {
            QVERIFY(esito(nome, u"sbagliata"_s).startsWith(M::m(MCatalogo::LOGIN_ERRORE)));
            QCOMPARE(elenco(), (QStringList{u"mario@acme"_s, u"mario@beta*"_s}));
            QCOMPARE(articoli(), QStringList{u"di beta"_s});
            QCOMPARE(suDisco(), prima);
        }
        GestoreAccount::cambiaAccount(trova(u"mario@acme"_s));
        QCOMPARE(articoli(), QStringList{u"di acme"_s});
        QCOMPARE(Preferenze::getPreferenzaString(D::LOGIN_PASSWORD), u"segreta"_s);
    }

    void namesThatLookAlikeStayApart()
    {
        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta")
                              + ServizioProva::utente("mario_acme", "segreta"));
        QCOMPARE(esito(u"mario@acme"_s), u"ok"_s);
        salvaArticolo(u"di acme"_s);
        QCOMPARE(esito(u"Mario_Acme@"_s), u"ok"_s);
        QCOMPARE(articoli(), QStringList());
        QCOMPARE(trova(u"Mario_Acme@"_s).suffisso, u"Mario_Acme_"_s);
        QCOMPARE(esito(u"Mario_Acme"_s), u"ok"_s);
        QCOMPARE(trova(u"Mario_Acme"_s).suffisso, u"Mario_Acme_2"_s);
    }

    void anInterruptedLoginIsForgotten()
    {
        QCOMPARE(esito(u"mario@acme"_s), u"ok"_s);
        m_esiti.clear();
        accedi(u"mario@beta"_s);
        QCOMPARE(Preferenze::getPreferenzaGlobale(u"SEL"), u"mario@acme"_s); // what the next start would take
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, GestoreAccount::cambiaAccount(trova(u"mario@acme"_s)));
        QTRY_COMPARE(m_esiti, QStringList{u"ok"_s});
        QCOMPARE(Preferenze::getPreferenzaGlobale(u"SEL"), u"mario@beta"_s);
    }

    void nothingChangesUnderADownload()
    {
        QCOMPARE(esito(u"mario@acme"_s), u"ok"_s);
        const TrasferimentoInCorso trasferimento;
        QCOMPARE(esito(u"mario@beta"_s), M::m(MCatalogo::SYNC_AGGIORNAMENTO_IN_CORSO));
        const Account acme = trova(u"mario@acme"_s);
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, GestoreAccount::cambiaAccount(acme));
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, GestoreAccount::eliminaAccount(acme));
        QCOMPARE(elenco(), QStringList{u"mario@acme*"_s});
    }

    void deletingTakesEverythingAway()
    {
        const QSet<QString> prima = suDisco();
        QCOMPARE(esito(u"mario@acme"_s), u"ok"_s);
        QCOMPARE(esito(u"mario@beta"_s), u"ok"_s);
        apriAllegato();
        QCOMPARE(esito(u"mario@gamma"_s), u"ok"_s);
        HelperFile::scriviStringaSuFile(HelperFile::getCartellaInterna() + u"/mario_beta_incasso_7.jpg"_s, u"foto"_s);
        GestoreAccount::eliminaAccount(trova(u"mario@beta"_s));
        QCOMPARE(elenco(), (QStringList{u"mario@acme*"_s, u"mario@gamma"_s}));
        QCOMPARE(esito(u"mario@delta"_s), u"ok"_s); // in the free place
        QCOMPARE(elenco(), (QStringList{u"mario@acme"_s, u"mario@delta*"_s, u"mario@gamma"_s}));
        while (!elenco().isEmpty())
            GestoreAccount::eliminaAccount(GestoreAccount::getLoginEsistenti().last());
        QCOMPARE(GestoreAccount::getSuffisso(), u""_s);
        QCOMPARE(suDisco() - prima, QSet<QString>());
    }

    void theAttachmentsOfVisitsGoWithTheLastAccountOfTheirCompany()
    {
        const QDir cartella(HelperFile::getCartellaInterna() + u"/visite"_s);
        cartella.mkpath(u"."_s);
        for (const QString &nome : {u"7_1.jpg"_s, u"7_2.pdf"_s, u"7_b_1.jpg"_s})
            HelperFile::scriviStringaSuFile(cartella.filePath(nome), u"foto"_s);
        for (const auto &[utente, azienda] :
             {std::pair{u"mario@acme"_s, u"7"_s}, {u"mario@beta"_s, u"7"_s}, {u"mario@gamma"_s, u"7_b"_s}}) {
            QCOMPARE(esito(utente), u"ok"_s);
            Preferenze::setPreferenzaString(D::CIFRATURA_ID_AZIENDA, azienda);
        }
        GestoreAccount::eliminaAccount(trova(u"mario@acme"_s));
        QCOMPARE(cartella.entryList(QDir::Files).size(), 3);
        GestoreAccount::eliminaAccount(trova(u"mario@beta"_s));
        QCOMPARE(cartella.entryList(QDir::Files), QStringList{u"7_b_1.jpg"_s});
    }

    void aDeletedAccountNeverComesBack()
    {
        QCOMPARE(esito(u"mario@acme"_s), u"ok"_s);
        QCOMPARE(esito(u"mario@beta"_s), u"ok"_s);
        const QString rotto =
            HelperFile::getCartellaInterna() + u'/' + ResolverCatalogo::getNomeDatabaseSuffisso(u"mario_acme"_s);
        HelperFile::scriviStringaSuFile(rotto, u"non è un database"_s.repeated(99));
        QVERIFY_THROWS_EXCEPTION(Errore, GestoreAccount::eliminaAccount(trova(u"mario@beta"_s)));
        QCOMPARE(elenco(), QStringList{u"mario@acme"_s});
        QCOMPARE(GestoreAccount::getSuffisso(), u""_s);
        for (const QString &percorso : suDisco())
            QVERIFY2(!percorso.contains("beta"_L1), qPrintable(percorso));
    }

    void theFirstAccountIsCurrentUntilAnotherIsChosen()
    {
        Preferenze::setPreferenzaGlobale(u"ACCOUNTS0", u";Acme;;mario@acme"_s);
        Preferenze::setPreferenzaGlobale(u"ACCOUNTS1", u"mario_beta;Beta;;mario@beta"_s);
        QCOMPARE(elenco(), (QStringList{u"mario@acme*"_s, u"mario@beta"_s}));
    }

    void thirtyAccountsAreEnough()
    {
        for (int posto = 0; posto < GestoreAccount::NUMERO_POSTI; ++posto) {
            const QString nome = u"u%1@acme"_s.arg(posto);
            Preferenze::setPreferenzaGlobale(u"ACCOUNTS"_s + QString::number(posto), nome + u";;;"_s + nome);
        }
        QCOMPARE(esito(u"mario@beta"_s), u"Non c'è spazio per ulteriori account"_s);
        QCOMPARE(esito(u"con;punto"_s).isEmpty(), false);
        for (int posto = 0; posto < GestoreAccount::NUMERO_POSTI; ++posto)
            Preferenze::setPreferenzaGlobale(u"ACCOUNTS"_s + QString::number(posto), {});
    }

    void anOlderInstallationKeepsItsData_data()
    {
        QTest::addColumn<QString>("azienda");
        QTest::addColumn<QString>("nome");
        QTest::newRow("with a login") << u"acme"_s << u"mario@acme"_s;
        QTest::newRow("set up by hand") << u""_s << u"LOGIN_LEGACY"_s;
        QTest::newRow("restored without its settings") << QString() << u"LOGIN_LEGACY"_s;
    }
    void anOlderInstallationKeepsItsData()
    {
        QFETCH(QString, azienda);
        QFETCH(QString, nome);
        salvaArticolo(u"di prima"_s);
        if (azienda.isNull()) {
            const QString copia = HelperFile::getCartellaInterna() + u"/copia"_s;
            QVERIFY(Connessione::copia(ResolverCatalogo::getInstance().getFileDatabase(), copia));
            ManutenzioneDB::sostituisciDatabase(copia, copia + u".old"_s, 0);
        } else {
            Preferenze::setPreferenzaString(D::LOGIN_NOME_UTENTE, u"mario"_s);
            Preferenze::setPreferenzaString(D::CIFRATURA_ID_AZIENDA, azienda);
            Preferenze::setPreferenzaString(D::DESTINATARIO, u"ordini@acme.example"_s);
        }
        QCOMPARE(elenco(), QStringList{nome + u'*'});
        QCOMPARE(GestoreAccount::isAccountLegacy(), azienda.isEmpty());

        QCOMPARE(esito(u"mario@acme"_s, u"sbagliata"_s), M::m(MCatalogo::LOGIN_ERRORE));
        QCOMPARE(elenco(), QStringList{nome + u'*'});
        QCOMPARE(esito(u"mario@acme"_s), u"ok"_s);
        QCOMPARE(elenco(), QStringList{u"mario@acme*"_s});
        QCOMPARE(articoli(), QStringList{u"di prima"_s});
        QCOMPARE(GestoreAccount::getSuffisso(), u""_s);
    }
};

PROVA(GestoreAccountTest);
#include "GestoreAccountTest.moc"
