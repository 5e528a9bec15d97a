#include "Prova.h"

#include "common/EspressioneRegolare.h"

using namespace Qt::StringLiterals;

class EspressioneRegolareTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void replaces_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::addColumn<QString>("modello");
        QTest::addColumn<QString>("sostituto");
        QTest::addColumn<QString>("atteso");
        const auto riga = [](const char *nome, const QString &testo, const QString &modello, const QString &sostituto,
                             const QString &atteso) { QTest::newRow(nome) << testo << modello << sostituto << atteso; };
        riga("every match", u"a|b|c"_s, u"\\|"_s, u", "_s, u"a, b, c"_s);
        riga("groups", u"12-34"_s, u"(\\d+)-(\\d+)"_s, u"$2/$1"_s, u"34/12"_s);
        riga("the match and a dollar", u"5"_s, u"\\d"_s, u"$$$&"_s, u"$5"_s);
        riga("two digits when there are so many groups", u"abcdefghijk"_s, u"(a)(b)(c)(d)(e)(f)(g)(h)(i)(j)"_s,
             u"$10$1"_s, u"jak"_s);
        riga("else one", u"a"_s, u"(a)"_s, u"$10$2$0$"_s, u"a0$2$0$"_s);
        riga("a backslash is a backslash", u"a"_s, u"(a)"_s, u"\\1"_s, u"\\1"_s);
        riga("empty matches", u"baac"_s, u"a*"_s, u"x"_s, u"xbxxcx"_s);
        riga("empty matches around an emoji", u"\U0001F600"_s, u"(?:)"_s, u"-"_s, u"-\U0001F600-"_s);
        riga("the end is the very end", u"a\n"_s, u"a$"_s, u"x"_s, u"a\n"_s);
        riga("a point stops at any line end", u"a\rb"_s, u"a.*"_s, u"x"_s, u"x\rb"_s);
        riga("no-break space", u"1\u00A0000"_s, u"\\s"_s, u""_s, u"1000"_s);
        riga("no-break space in a class", u"1\u00A0,0"_s, u"[\\s,]+"_s, u""_s, u"10"_s);
        riga("anything at all", u"a\nb"_s, u"a[^]b"_s, u"x"_s, u"x"_s);
        riga("nothing at all", u"ab"_s, u"a[]|b"_s, u"x"_s, u"ax"_s);
        riga("a code", u"5 €"_s, u" ?\\u20AC"_s, u""_s, u"5"_s);
        riga("a code in two halves", u"a\U0001F600"_s, u"\\uD83D\\uDE00"_s, u"b"_s, u"ab"_s);
        riga("a code that is a sign", u"a.b"_s, u"\\x2e"_s, u""_s, u"ab"_s);
        riga("a letter that means something elsewhere", u"xAx"_s, u"\\A"_s, u""_s, u"xx"_s);
        riga("brackets in a class", u"[:a:]"_s, u"[[:a]+"_s, u""_s, u"]"_s);
        riga("a hyphen beside a set", u"a-b.c d"_s, u"[\\w-\\.]+"_s, u""_s, u" "_s);
        riga("and before one", u"+-5x"_s, u"[+-\\d]"_s, u""_s, u"x"_s);
        riga("a brace that counts nothing", u"a{b}"_s, u"{b}"_s, u""_s, u"a"_s);
        riga("counted, and lazy", u"aaaa"_s, u"a{1,3}?"_s, u"b"_s, u"bbbb"_s);
        riga("a group that took no part", u"xb"_s, u"(?:(a)|x)\\1b"_s, u"<$1>"_s, u"<>"_s);
        riga("what lies behind", u"a1b1"_s, u"(?<=b)1"_s, u""_s, u"a1b"_s);
        riga("a lone backslash", u"a\\b"_s, u"\\"_s, u"/"_s, u"a\\b"_s);
        riga("an open group", u"a(b"_s, u"(b"_s, u""_s, u"a(b"_s);
        riga("a verb of another dialect", u"ab"_s, u"(*ANY)a"_s, u""_s, u"ab"_s);
        riga("recursion", u"ab"_s, u"(a|(?1)b)"_s, u""_s, u"ab"_s);
        riga("possessive", u"aa"_s, u"a++"_s, u""_s, u"aa"_s);
    }
    void replaces()
    {
        QFETCH(QString, testo);
        QFETCH(QString, modello);
        QFETCH(QString, sostituto);
        QTEST(EspressioneRegolare(modello).sostituisci(testo, sostituto), "atteso");
    }

    void givesUpASearchWithoutEnd()
    {
        const QString testo = u"x"_s + QString(5000, u'a') + u'!';
        QCOMPARE(EspressioneRegolare(u"x|(a+a+)+$"_s).sostituisci(testo, u""_s), testo);
        QVERIFY(EspressioneRegolare(u"^x(a+a+)+$"_s).cerca(testo) == EspressioneRegolare::Esito::Ignoto);
    }

    void finds()
    {
        QVERIFY(EspressioneRegolare(u"^\\d{5}$"_s).contiene(u"31021"_s));
        QVERIFY(!EspressioneRegolare(u"^\\d{5}$"_s).contiene(u"31021\n"_s));
        QVERIFY(!EspressioneRegolare(u"(?"_s).contiene(u"?"_s));
    }
};

PROVA(EspressioneRegolareTest);
#include "EspressioneRegolareTest.moc"
