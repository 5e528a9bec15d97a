#include "Prova.h"

#include "common/testi/HtmlEntities.h"

using namespace Qt::StringLiterals;

class HtmlEntitiesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void decodes_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("names") << u"&Agrave;&agrave; &thetasym;&apos;&diams;"_s << u"\u00C0\u00E0 \u03D1'\u2666"_s;
        QTest::newRow("blank and solidus") << u"a&nbsp;1&frasl;2"_s << u"a 1/2"_s;
        QTest::newRow("once only") << u"&amp;lt; &amp;amp;"_s << u"&lt; &amp;"_s;
        QTest::newRow("what it does not know")
            << u"&#232; &AMP; &lang; & &; &egrave &&lt"_s << u"&#232; &AMP; &lang; & &; &egrave &&lt"_s;
        QTest::newRow("a name after a lone sign") << u"&&lt;&x&gt;"_s << u"&<&x>"_s;
        QTest::newRow("empty") << u""_s << u""_s;
    }
    void decodes()
    {
        QFETCH(QString, testo);
        QTEST(HtmlEntities::decode(testo), "atteso");
    }

    void encodes()
    {
        QCOMPARE(HtmlEntities::encode(u"Anna & B\u00E8"_s), u"Anna&nbsp;&amp;&nbsp;B&egrave;"_s);
        QCOMPARE(HtmlEntities::encode(u"\u00A0\u2044\u232A;"_s), u"\u00A0\u2044\u232A;"_s);

        QString tutti;
        for (char16_t carattere = 0; carattere < 0x3000; ++carattere)
            tutti += QChar(carattere);
        const QString codificati = HtmlEntities::encode(tutti);
        QCOMPARE(codificati.count(u'&'), 239);
        QCOMPARE(HtmlEntities::decode(codificati), tutti);
        QCOMPARE(HtmlEntities::decode(HtmlEntities::encode(u"&amp;lt;"_s)), u"&amp;lt;"_s);
    }
};

PROVA(HtmlEntitiesTest);
#include "HtmlEntitiesTest.moc"
