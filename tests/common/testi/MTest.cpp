#include "Prova.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/DefinizioniCommon.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"

#include <QDir>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class MTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<QTemporaryDir> m_app;

    void scrivi(const QString &nome, const QString &testo) const
    {
        HelperFile::scriviStringaSuFile(m_app->filePath(u"lang/"_s + nome), testo);
    }

private Q_SLOTS:
    void initTestCase()
    {
        // Read once a run; an older version stored it like this.
        Preferenze::setPreferenzaString(DefinizioniCommon::LINGUA, u" ES "_s);
    }

    void findsTheShippedTexts()
    {
        QCOMPARE(M::m(M::GENNAIO), u"Enero"_s);
        M::setLingua(u"EN"_s);
        QCOMPARE(M::m(M::GENNAIO), u"January"_s);
        QCOMPARE(Preferenze::getPreferenzaString(DefinizioniCommon::LINGUA), u"en"_s);
        M::setLingua({});
        QCOMPARE(M::m(M::GENNAIO), u"January"_s);
    }

    void startEmpty()
    {
        m_app = std::make_unique<QTemporaryDir>();
        QVERIFY(QDir(m_app->path()).mkdir(u"lang"_s));
        HelperFile::setCartellaApp(m_app->path());
        M::setLingua(u"it"_s);
    }

    void triesAFailedLoadOncePerReload()
    {
        QCOMPARE(M::m(u"A"), u"A"_s);
        scrivi(u"a.xml"_s, u"<lang id='it'><A>uno</A></lang>"_s);
        QCOMPARE(M::m(u"A"), u"A"_s);
        M::inizializza();
        QCOMPARE(M::m(u"A"), u"uno"_s);
    }

    void letsTheHigherPriorityWin()
    {
        scrivi(u"b.xml"_s, u"<x id='it' priority='3'><A>\n  tre\n  [num] &lt;\n</A><B/><b>minuscola</b></x>"_s);
        scrivi(u"c.XML"_s, u"<x id='it' priority='1,5'><A>due</A><B>bi</B><C>uno</C><C>due</C></x>"_s);
        scrivi(u"d.xml"_s, u"<x id='it' priority='1,5'><C>tre</C><D>di</D></x>"_s);
        scrivi(u"e.xml"_s, u"<x priority='9'><A>senza lingua</A></x>"_s);
        scrivi(u"f.txt"_s, u"<x id='it' priority='9'><A>altro</A></x>"_s);
        scrivi(u"g.xml"_s, u"<x id='en' priority='1'><A>one</A></x>"_s);
        M::inizializza();
        QCOMPARE(M::m(u"A"), u"tre\n  [num] <"_s);
        QCOMPARE(M::m(u"B"), u"B"_s); // an empty text counts as none
        QCOMPARE(M::m(u"b"), u"minuscola"_s);
        QCOMPARE(M::m(u"C"), u"tre"_s);
        QVERIFY(M::isTestoDi(u"A", u"one") && !M::isTestoDi(u"B", u""));
    }

    void letsTheCompanyReplaceTexts()
    {
        const QStringList valori{u"A=mio"_s, u"B=x=y"_s, u"D"_s, u"E= nuovo "_s, u"A=nostro"_s, u""_s, u"C=mai"_s};
        for (int i = 0; i < valori.size(); ++i)
            Preferenze::setPreferenzaString(u"LANG_"_s + QString::number(i), valori[i]);
        M::inizializza();
        QCOMPARE(M::m(u"A"), u"nostro"_s);
        QVERIFY(M::isTestoDi(u"A", u"nostro") && !M::isTestoDi(u"A", u"one"));
        QCOMPARE(M::m(u"B"), u"B"_s);
        QCOMPARE(M::m(u"C"), u"tre"_s);
        QCOMPARE(M::m(u"D"), u"di"_s);
        QCOMPARE(M::m(u"E"), u" nuovo "_s);

        Preferenze::setPreferenzaString(u"LANG_0"_s, u""_s);
        M::inizializza();
        QCOMPARE(M::m(u"A"), u"tre\n  [num] <"_s);
        QCOMPARE(M::m(u"E"), u" nuovo "_s); // nobody else names it: it stays until the language changes
    }

    void skipsBrokenFilesAndReadsChangedOnes()
    {
        scrivi(u"b.xml"_s, u"<x id='it' priority='3'><A>rotto</A>"_s);
        scrivi(u"d.xml"_s, u"<x id='it' priority='2'><D>cambiato</D></x>"_s);
        M::inizializza();
        QCOMPARE(M::m(u"A"), u"due"_s);
        QCOMPARE(M::m(u"D"), u"cambiato"_s);
    }

    void changesTheLanguage()
    {
        M::setLingua(u" EN"_s);
        QCOMPARE(M::m(u"A"), u"one"_s);
        QCOMPARE(M::m(u"D"), u"D"_s);
        M::setLingua(u"fr"_s); // no file speaks it: Italian
        QCOMPARE(M::m(u"A"), u"due"_s);
        QCOMPARE(M::m(u"E"), u"E"_s);
    }
};

PROVA(MTest);
#include "MTest.moc"
