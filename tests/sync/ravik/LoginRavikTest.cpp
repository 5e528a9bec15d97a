#include "OrdineProva.h"
#include "Prova.h"
#include "RavikProva.h"
#include "ServerFTPProva.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"

using namespace Qt::StringLiterals;

/// The login whose second stage reads the firm's file of agents.
class LoginRavikTest : public QObject
{
    Q_OBJECT

    std::optional<ScaricoProva> s;

    /// "#" stands for the digest of the password "pw".
    static QByteArray agenti(QByteArray righe)
    {
        return righe.replace('#', QCryptographicHash::hash("pw", QCryptographicHash::Md5).toHex());
    }
    /// The text of the error, or nothing. Without a user it is the silent login.
    static QString accedi(const QString &utente = {}, const QString &password = u"pw"_s)
    {
        const auto diario = std::make_shared<DiarioProva>();
        const auto fornitore = CicloRavikProva::getInstance().getFornitoreLogin();
        fornitore->setListener(diario);
        utente.isEmpty() ? fornitore->login({}, {}) : fornitore->login(utente + "@tessaluna"_L1, password);
        return diario->attendi();
    }
    static QString leggi(const QList<Chiave> &chiavi)
    {
        QStringList valori;
        for (const Chiave chiave : chiavi)
            valori += Preferenze::getPreferenzaString(chiave);
        return valori.join(u'|');
    }

private Q_SLOTS:
    void init()
    {
        CicloRavikProva::getInstance();
        s.emplace();
        s->impostazioniLogin.insert({{Definizioni::FORNITORE_LOGIN_MULTI2, Definizioni::FORNITORE_LOGIN_RAVIK},
                                     {u"RAVIK_DOWNLOAD_HTTP"_s, u"1"_s},
                                     {u"LOGIN_ASSENTE_AUTODISTRUZIONE"_s, u"1"_s}});
        OrdineProva::imposta(u"CodiceAgenteDanea= NomeAgente="_s);
    }
    void cleanup()
    {
        QVERIFY(!QFile::exists(HelperFile::getCartellaInterna() + "/agenti.csv"_L1));
        s.reset();
    }

    void theRowSaysWhatHeIs_data()
    {
        QTest::addColumn<QByteArray>("file");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("agent") << "x|y|L|A|8|9|Otto\r\n\nAnna|#|L1,L2|a|7|8|Anna B"_ba
                               << u"agente|7|L1,L2|8|Anna B|Otto"_s;
        QTest::newRow("owner") << "x|y||A|9||Nove\nAnna|#||T|7||Anna B\nx|y||A|8||Otto\nx|y||A|5"_ba
                               << u"titolare|7||9,8|Anna B|Otto"_s;
        QTest::newRow("the later row") << "Anna|#|L1|A|7|8\nAnna|#|L2|?\nAnna|altra|L3|T"_ba << u"cliente|7|L2|||"_s;
    }
    void theRowSaysWhatHeIs()
    {
        using D = Definizioni;
        QFETCH(QByteArray, file);
        s->setFile(u"agenti.csv"_s, agenti(file));
        QCOMPARE(accedi(u"Anna"_s), QString());
        QTEST(leggi({D::MODALITA, D::CODICE_AGENTE_DANEA, D::LISTINI_AUTORIZZATI, D::SUBAGENTI, D::NOME_AGENTE,
                     u"AGENTE_NOME8"}),
              "atteso");
        QCOMPARE(PreferenzeStatiche::codiceAgente, u"7"_s);
        QCOMPARE(accedi(), QString());
    }

    void refusals_data()
    {
        QTest::addColumn<QByteArray>("file");
        QTest::addColumn<QString>("utente");
        QTest::addColumn<QString>("errore"); ///< none: the usual one
        QTest::addColumn<bool>("isDistrutto");
        QTest::newRow("a typed name in another case") << "Anna|#||A"_ba << u"anna"_s << QString() << false;
        QTest::newRow("silently, and gone") << "Ugo|#||A"_ba << QString() << QString() << true;
        QTest::newRow("silently, without rows") << "\n"_ba << QString() << QString() << false;
        QTest::newRow("marked, whatever the password") << "Ugo|altra||d"_ba << u"Ugo"_s << QString() << true;
        QTest::newRow("a short row after his") << "Anna|#|L2|A\n\nx|y|z"_ba << QString() << u"alla riga 3"_s << false;
        QTest::newRow("a portal's page") << "<html>a|b|c|d</html>"_ba << QString() << u"agenti.csv"_s << false;
    }
    void refusals()
    {
        QFETCH(QByteArray, file);
        QFETCH(QString, utente);
        QFETCH(QString, errore);
        QFETCH(bool, isDistrutto);
        s->setFile(u"agenti.csv"_s, agenti("Anna|#|L1|A"));
        QCOMPARE(accedi(u"Anna"_s), QString());
        OrdineProva::articolo(u"LIBERO"_s, 1);
        OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"ORDINATO"_s, 1), 1)})->salva();

        s->setFile(u"agenti.csv"_s, agenti(file));
        const QString esito = accedi(utente);
        QVERIFY2(errore.isEmpty() ? !esito.isEmpty() : esito.contains(errore), qPrintable(esito));
        QCOMPARE(s->codici("articoli"), isDistrutto ? u"ORDINATO"_s : u"LIBERO ORDINATO"_s);
        QCOMPARE(leggi({Definizioni::LOGIN_NOME_UTENTE, Definizioni::LISTINI_AUTORIZZATI}),
                 isDistrutto ? u"|"_s : u"Anna|L1"_s);
    }

    void byFTPEvenWhenTheLogoutFails()
    {
        ServerFTPProva ftp({u"drop=QUIT"_s});
        ftp.imposta();
        QDir().mkpath(ftp.percorso(u"utenti"_s));
        ftp.scrivi(u"utenti/agenti.csv"_s, agenti("Anna|#|L1|T"));
        s->impostazioniLogin.insert({{u"RAVIK_DOWNLOAD_HTTP"_s, u"0"_s}, {u"PERCORSO_AGENTI"_s, u"/utenti/"_s}});
        QCOMPARE(accedi(u"Anna"_s), QString());
        QVERIFY(Modalita::isModalitaTitolare());
    }
};

PROVA(LoginRavikTest);
#include "LoginRavikTest.moc"
