#include "Prova.h"

#include "CicloTerra.h"
#include "common/Ganci.h"
#include "common/preferenze/HelperCrypto.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeManager.h"

#include <cmath>

using namespace Qt::StringLiterals;

class PreferenzeTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        // The account manager answers the first read; meanwhile it reads and switches to the account itself.
        Ganci::get().suffissoAccount = [] {
            Preferenze::getPreferenzaString(u"AUTH_UTENTE");
            Preferenze::cambiaAccount(u"mario_acme"_s);
            return u"mario_acme"_s;
        };
        CicloTerra::get().preferenzeBloccate = [] { Preferenze::setPreferenzaString(u"BLOCCATA", u"1"_s); };
        QCOMPARE(Preferenze::getPreferenzaString(u"BLOCCATA"), u"1"_s);
        QCOMPARE(PreferenzeManager::getInstance(), PreferenzeManager::getInstance(u"mario_acme"_s));
        QVERIFY(PreferenzeManager::getInstance(QString())->getAllKeys().isEmpty());
        PreferenzeManager::getInstance(u"mario_acme"_s);
    }
    void init() { PreferenzeManager::getInstance()->clear(); }

    void findsTheFirstVariant()
    {
        const auto legge = [](bool isSistema, QStringView tipo) {
            return Preferenze::getPreferenzaString(u"CAMPO", u"assente"_s, isSistema, tipo);
        };
        QCOMPARE(legge(true, u"OR"), u"assente"_s);
        QVERIFY(!Preferenze::getPreferenzaString(u"CAMPO").isNull());
        Preferenze::setPreferenzaString(u"CAMPO", u"base"_s);
        Preferenze::setPreferenzaString(u"CAMPO_OR", u"ordine"_s);
        Preferenze::setPreferenzaString(u"CAMPO_WIN", u"solo Windows"_s);
        QCOMPARE(legge(true, u"OR"), u"ordine"_s);
        QCOMPARE(legge(true, u"PR"), u"base"_s);
        QCOMPARE(legge(true, u""), u"base"_s);
        Preferenze::setPreferenzaString(u"CAMPO_win", u""_s); // a desktop counts as "win"; empty, but there
        QCOMPARE(legge(true, u"OR"), u""_s);
        QCOMPARE(legge(false, u"OR"), u"ordine"_s);
    }

    void readsTypes_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::addColumn<bool>("vero");
        QTest::addColumn<quint32>("intero");
        QTest::addColumn<double>("numero");
        QTest::newRow("empty") << u""_s << true << 9u << 9.0;
        QTest::newRow("one") << u"1"_s << true << 1u << 1.0;
        QTest::newRow("zero") << u"0"_s << false << 0u << 0.0;
        QTest::newRow("one and a blank") << u"1 "_s << false << 1u << 1.0;
        QTest::newRow("a word") << u"true"_s << false << 0u << std::nan("");
        QTest::newRow("decimal comma") << u"2,5"_s << false << 2u << 2.5;
        QTest::newRow("a percentage") << u"15 %"_s << false << 15u << 15.0;
        QTest::newRow("two commas") << u"1,250,5"_s << false << 0u << std::nan("");
        QTest::newRow("thousands") << u"1.250,5"_s << false << 0u << std::nan("");
        QTest::newRow("negative") << u"-1"_s << false << 4294967295u << -1.0;
        QTest::newRow("a colour") << u"0xFF0072DD"_s << false << 0xFF0072DDu << double(0xFF0072DDu);
    }
    void readsTypes()
    {
        QFETCH(QString, testo);
        Preferenze::setPreferenzaString(u"TIPO", testo);
        QTEST(Preferenze::getPreferenzaBoolean(u"TIPO", true), "vero");
        QTEST(Preferenze::getPreferenzaUInt(u"TIPO", 9), "intero");
        QTEST(Preferenze::getPreferenzaNumber(u"TIPO", 9), "numero");
    }

    void writesTypesAsText()
    {
        Preferenze::setPreferenzaBoolean(u"A", true);
        Preferenze::setPreferenzaUInt(u"B", 4294967295u);
        Preferenze::setPreferenzaNumber(u"C", 100000);
        Preferenze::setPreferenzaNumber(u"D", 0.1);
        Preferenze::setPreferenzaVuota(u"A", u"resta"_s);
        Preferenze::setPreferenzaVuota(u"E", u"riempita"_s);
        QCOMPARE(Preferenze::getTuttePreferenze(), (QMap<QString, QString>{{u"A"_s, u"1"_s},
                                                                           {u"B"_s, u"4294967295"_s},
                                                                           {u"C"_s, u"100000"_s},
                                                                           {u"D"_s, u"0.1"_s},
                                                                           {u"E"_s, u"riempita"_s}}));
    }

    void countsReads()
    {
        Preferenze::setContaPreferenze(true);
        Preferenze::getPreferenzaNumber(u"LETTA");
        Preferenze::getPreferenzaBoolean(u"LETTA");
        Preferenze::setContaPreferenze(false);
        Preferenze::getPreferenzaString(u"LETTA");
        QCOMPARE(Preferenze::mappa, (QHash<QString, QString>{{u"LETTA"_s, u"2"_s}}));
    }

    void eachAccountHasItsSettings()
    {
        QStringList passi;
        const auto prima = CicloTerra::get();
        CicloTerra::get().preferenzePrimoAvvio = [&passi] { passi.append(u"primo avvio"_s); };
        CicloTerra::get().preferenzeBloccate = [&passi] { passi.append(u"bloccate"_s); };
        Preferenze::setPreferenzaString(u"DI", u"mario"_s);
        Preferenze::setPreferenzaGlobale(u"DISPOSITIVO", u"uno"_s);

        Preferenze::cambiaAccount(u"anna_acme"_s);
        QCOMPARE(Preferenze::getPreferenzaString(u"DI"), u""_s);
        QCOMPARE(Preferenze::getPreferenzaGlobale(u"DISPOSITIVO"), u"uno"_s);
        Preferenze::cambiaAccount(u"anna_acme"_s);
        QCOMPARE(passi, (QStringList{u"primo avvio"_s, u"bloccate"_s, u"bloccate"_s}));

        passi.clear();
        Preferenze::setPreferenzaString(u"DI", u"anna"_s);
        Preferenze::eliminaPreferenze();
        QCOMPARE(passi, (QStringList{u"primo avvio"_s, u"bloccate"_s}));
        QCOMPARE(PreferenzeManager::getInstance()->getAllKeys(), QStringList(Preferenze::PREFERENZE_INIZIALIZZATE));

        PreferenzeManager::elimina(u"mario_acme"_s);
        Preferenze::cambiaAccount(u"mario_acme"_s);
        QCOMPARE(Preferenze::getPreferenzaString(u"DI"), u""_s);
        CicloTerra::get() = prima;
    }

    void readsTheEncipheredPassword()
    {
        const QString chiave = u"Y2hpYXZlIGRpIHByb3Zh"_s;
        const auto legge = [](const QString &con) { return Preferenze::getPassword(u"FTP_PASSWORD", con); };
        QCOMPARE(legge(chiave), u""_s);
        Preferenze::setPreferenzaString(u"FTP_PASSWORD", HelperCrypto::encrypt(u"segreta"_s, chiave));
        QCOMPARE(legge(chiave), u"segreta"_s);
        QCOMPARE(legge(Installazione::CHIAVE_FTP), u""_s); // this installation has none
        Preferenze::setPreferenzaString(u"FTP_PASSWORD", u"in chiaro"_s);
        QCOMPARE(legge(chiave), u""_s);
        Preferenze::setPreferenzaString(u"FTP_PASSWORD_CRIPTATA", u"0"_s);
        QCOMPARE(legge(chiave), u"in chiaro"_s);
    }

    void tellsTheVersion()
    {
        QCoreApplication::setApplicationVersion(u"1.2.30"_s);
        QCOMPARE(Preferenze::getVersioneStringa(), u"1.2.30"_s);
        QCOMPARE(Preferenze::getVersione(), 1230);
    }
};

PROVA(PreferenzeTest);
#include "PreferenzeTest.moc"
