#include "control/ciclo/FunzioniNative.h"
#include "IndirizziProva.h"
#include "Prova.h"

using namespace Qt::StringLiterals;

class FunzioniNativeTest : public QObject
{
    Q_OBJECT

    using Azione = void (*)(const QString &);
    IndirizziProva m_sistema;

private Q_SLOTS:
    void init() { m_sistema.aperti.clear(); }

    void opensAddresses_data()
    {
        QTest::addColumn<Azione>("azione");
        QTest::addColumn<QString>("testo");
        QTest::addColumn<QString>("atteso"); ///< "": nothing is opened
        const Azione sito = [](const QString &indirizzo) { FunzioniNative::aprisito(indirizzo); };
        const Azione richiesta = &FunzioniNative::inviaRichiesta;
        QTest::newRow("a call") << Azione(&FunzioniNative::telefona) << u"+1 (2) 3-4 x5"_s << u"tel:+12345"_s;
        QTest::newRow("a message") << Azione(&FunzioniNative::sms) << u"333"_s << u"sms:333"_s;
        QTest::newRow("mail") << Azione(&FunzioniNative::email) << u"a@b.it"_s << u"mailto:a@b.it"_s;
        QTest::newRow("mail with a stowaway") << Azione(&FunzioniNative::email) << u"a+b@c.it?bcc=d@e.it&attach=/x"_s
                                              << u"mailto:a+b@c.it%3Fbcc%3Dd@e.it%26attach%3D%2Fx"_s;
        QTest::newRow("a cell with two addresses") << Azione(&FunzioniNative::email) << u" o'neill@c.it;\nzoë@d.it\n"_s
                                                   << u"mailto:o%27neill@c.it;%20zo%C3%AB@d.it"_s;
        QTest::newRow("a host") << sito << u"acme.example"_s << u"http://acme.example"_s;
        QTest::newRow("a whole address") << sito << u"https://acme.example/x"_s << u"https://acme.example/x"_s;
        QTest::newRow("another application")
            << richiesta << u"whatsapp://send?phone=39"_s << u"whatsapp://send?phone=39"_s;
        for (const char *vietato : {"file:///etc/passwd", "FILE:/etc/passwd", "data:text/html,x", "javascript:alert(1)",
                                    "C:\\Windows\\calc.exe", "c:/calc.exe", "/etc/passwd", "..", " file:///x", ""})
            QTest::newRow(vietato) << richiesta << QString::fromLatin1(vietato) << u""_s;
    }
    void opensAddresses()
    {
        QFETCH(Azione, azione);
        QFETCH(QString, testo);
        azione(testo);
        QTEST(m_sistema.aperti.join(u'|'), "atteso");
    }

    void opensOnlyFilesThatCantRun()
    {
        for (const QString &file : {u"/x/a.exe"_s, u"/x/a.sh"_s, u"/x/a.html"_s, u"/x/a.pdf.desktop"_s, u"/x/a"_s})
            FunzioniNative::apriFile(file);
        QCOMPARE(m_sistema.aperti, QStringList());
        FunzioniNative::apriFile(u"/x/due parole.PDF"_s);
        FunzioniNative::apriFile(u"/x/a.zip"_s);
        QCOMPARE(m_sistema.aperti, (QStringList{u"file:///x/due%20parole.PDF"_s, u"file:///x/a.zip"_s}));
    }

    void aDesktopFallsAsleepAsItLikes()
    {
        FunzioniNative::mantieniAttivo(true);
        QVERIFY(!FunzioniNative::isMantieniAttivo());
    }
};

PROVA(FunzioniNativeTest);
#include "FunzioniNativeTest.moc"
