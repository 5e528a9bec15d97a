#include "backup/FilePreferenze.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/PreferenzeManager.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class FilePreferenzeTest : public QObject
{
    Q_OBJECT

    QTemporaryDir m_cartella;
    QString m_file = m_cartella.filePath(u"preferenze.txt"_s);

private Q_SLOTS:
    void valuesComeBackAndSecretsStayHome()
    {
        const QMap<QString, QString> valori{{u"BARRA"_s, u"a|b|c"_s},
                                            {u"RIGHE"_s, u"Gentile cliente,\n|grazie|\n"_s},
                                            {u"VUOTA"_s, u""_s},
                                            {u"BARRA_WIN"_s, u"variante"_s}};
        for (auto voce = valori.begin(); voce != valori.end(); ++voce)
            Preferenze::setPreferenzaString(voce.key(), voce.value());
        Preferenze::setPreferenzaString(u"RIGHE"_s, u"Gentile cliente,\r\r\n|grazie|\r\n"_s);
        const QStringList fuori{u"AUTH_UTENTE"_s,          u"AUTH_PASSWORD"_s,
                                u"CIFRATURA_ID_AZIENDA"_s, u"LOGIN_MULTIPLO"_s,
                                u"FTP_PASSWORD"_s,         u"FTP_PASSWORD_OR"_s,
                                u"SuffissoFileAgente"_s,   u"PasswordEmail"_s,
                                u"PasswordEmail2"_s,       u"CLIENTI_IMPORTA_WEB_BEARER"_s};
        for (const QString &chiave : fuori)
            Preferenze::setPreferenzaString(chiave, u"resta"_s);
        FilePreferenze::scrivi(m_file);
        QVERIFY(HelperFile::getByteArray(m_file).startsWith("BARRA|a|b|c\r\nBARRA_WIN|variante\r\n"));
        QCOMPARE(Preferenze::getTuttePreferenze().size(), valori.size());
        QCOMPARE(FilePreferenze::leggi(m_file), valori);
    }

    void anAddressKeepsItsLoginOnThisDevice()
    {
        const auto ripristinato = [this](const QString &attuale) {
            Preferenze::setPreferenzaString(Definizioni::URLBASE, attuale);
            return FilePreferenze::leggi(m_file).value(Definizioni::URLBASE);
        };
        Preferenze::setPreferenzaString(Definizioni::URLBASE, u"https://io:segreta@ditta.example/dati/"_s);
        FilePreferenze::scrivi(m_file);
        QVERIFY(!HelperFile::getByteArray(m_file).contains("segreta"));
        QCOMPARE(ripristinato(u"https://io:nuova@ditta.example/dati/"_s), u"https://io:nuova@ditta.example/dati/"_s);
        QCOMPARE(ripristinato(u"https://io:sua@altra.example/dati/"_s), u"https://ditta.example/dati/"_s);
    }

    void aDayOfVanSalesIsNotOpenedAgain()
    {
        const QString attiva = Definizioni::TENTATA_VENDITA_GIORNATA_ATTIVA.toString(),
                      chiusa = Definizioni::TENTATA_VENDITA_GIORNATA_CHIUSA.toString();
        const auto imposta = [&](const QString &aperta, const QString &ultima) {
            Preferenze::setPreferenzaString(attiva, aperta);
            Preferenze::setPreferenzaString(chiusa, ultima);
        };
        imposta(u"G2"_s, u"G1"_s);
        FilePreferenze::scrivi(m_file);
        imposta(u"G3"_s, u"G2"_s);
        QMap<QString, QString> lette = FilePreferenze::leggi(m_file);
        QVERIFY(!lette.contains(attiva) && !lette.contains(chiusa));
        imposta(u""_s, u""_s); // another device, whose login has opened none
        lette = FilePreferenze::leggi(m_file);
        QVERIFY(!lette.contains(attiva));
        QCOMPARE(lette.value(chiusa), u"G1"_s);
    }

    void whoeverIsLoggedInStaysWhoHeIs_data()
    {
        QTest::addColumn<QString>("qui");
        QTest::addColumn<QString>("backup");
        QTest::addColumn<QString>("restano"); // mode, agent's code, lock and customer's code after the restore
        const QString daRiga = u" AGENTE_CODICE_BLOCCATO=1 LOGIN_RIGA_AGENTE_CODICE_BLOCCATO=1"_s;
        const QString mario =
            u"AUTH_UTENTE=mario Modalita=agente CodiceAgenteDanea=7 LOGIN_RIGA_CodiceAgenteDanea=7"_s + daRiga;
        const QString senzaCodice = u"AUTH_UTENTE=luigi Modalita=agente"_s;
        const QString bar = u"AUTH_UTENTE=bar Modalita=cliente SYNC_CODICE_CLIENTE=0042"_s;
        const QString anna = u"Modalita=titolare CodiceAgenteDanea=9 LOGIN_RIGA_CodiceAgenteDanea=9"_s + daRiga;
        const QString annaAntica = u"Modalita=agente CodiceAgenteDanea=9 AGENTE_CODICE_BLOCCATO=1"_s;
        const QString digitato = u"Modalita=titolare CodiceAgenteDanea=T9"_s;
        const QString altroBar = u"Modalita=cliente CodiceAgenteDanea=AG0043 SYNC_CODICE_CLIENTE=0043"_s;
        QTest::newRow("an agent, from a colleague") << mario << anna << u"agente|7|1|"_s;
        QTest::newRow("an agent, from one who typed his code") << mario << digitato << u"agente|7|1|"_s;
        QTest::newRow("a customer, from an agent") << bar << anna << u"cliente|||0042"_s;
        QTest::newRow("a customer, from one who typed his code") << bar << digitato << u"cliente|||0042"_s;
        QTest::newRow("no code, from a colleague") << senzaCodice << anna << u"agente|||"_s;
        QTest::newRow("no code, from a colleague's older settings") << senzaCodice << annaAntica << u"agente|||"_s;
        QTest::newRow("no code, from a customer's older settings") << senzaCodice << altroBar << u"agente|||"_s;
        QTest::newRow("a code that was typed") << senzaCodice << digitato << u"agente|T9||"_s;
        QTest::newRow("typed over a row's")
            << senzaCodice << digitato + u" LOGIN_RIGA_CodiceAgenteDanea=9"_s << u"agente|T9||"_s;
        QTest::newRow("nobody") << u"Modalita=agente CodiceAgenteDanea=7"_s << anna << u"titolare|9|1|"_s;
    }
    void whoeverIsLoggedInStaysWhoHeIs()
    {
        QFETCH(QString, qui);
        QFETCH(QString, backup);
        const bool isNessuno = !qui.contains("AUTH_UTENTE"_L1);
        PreferenzeManager::getInstance()->clear();
        OrdineProva::imposta(qui + " SEZIONALE=A SUBAGENTI="_L1);
        HelperFile::scriviStringaSuFile(
            m_file,
            QString(backup + " SEZIONALE=B SUBAGENTI=3 PROVA=1"_L1).replace(u'=', u'|').replace(u" "_s, u"\r\n"_s));
        for (const auto &[chiave, valore] : FilePreferenze::leggi(m_file).asKeyValueRange())
            Preferenze::setPreferenzaString(chiave, valore);
        const auto leggi = [](QStringView chiave) { return Preferenze::getPreferenzaString(chiave); };
        using D = Definizioni;
        QTEST(QStringList({leggi(D::MODALITA), leggi(D::CODICE_AGENTE_DANEA), leggi(D::AGENTE_CODICE_BLOCCATO),
                           leggi(D::SYNC_CODICE_CLIENTE)})
                  .join(u'|'),
              "restano");
        QCOMPARE(leggi(D::SEZIONALE) + leggi(D::SUBAGENTI) + leggi(u"PROVA"), isNessuno ? u"B31"_s : u"A1"_s);
    }

    void readsTextsWithOtherLineEnds()
    {
        HelperFile::scriviByteSuFile(m_file, "senza chiave\nA|uno\ne mezzo\n|vuota\nB|\n");
        QCOMPARE(FilePreferenze::leggi(m_file), (QMap<QString, QString>{{u"A"_s, u"uno\ne mezzo"_s}, {u"B"_s, u""_s}}));
    }
};

PROVA(FilePreferenzeTest);
#include "FilePreferenzeTest.moc"
