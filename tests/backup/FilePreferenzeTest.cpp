#include "backup/FilePreferenze.h"
#include "Prova.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"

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

    void readsTextsWithOtherLineEnds()
    {
        HelperFile::scriviByteSuFile(m_file, "senza chiave\nA|uno\ne mezzo\n|vuota\nB|\n");
        QCOMPARE(FilePreferenze::leggi(m_file), (QMap<QString, QString>{{u"A"_s, u"uno\ne mezzo"_s}, {u"B"_s, u""_s}}));
    }
};

PROVA(FilePreferenzeTest);
#include "FilePreferenzeTest.moc"
