#include "export/fogli/HelperExcel.h"
#include "Prova.h"
#include "export/DocumentiProva.h"

class HelperExcelTest : public DocumentiProva
{
    Q_OBJECT

private Q_SLOTS:
    void init() { apri(); }

    void isReadBack_data()
    {
        QTest::addColumn<QString>("isNuovo");
        QTest::addColumn<QString>("atteso");
        const QString lungo(300, u'x');
        QTest::newRow("xlsx")
            << u"1"_s
            << u"10 EUR||12.5|05/03/2024||\n|||||\n00123|12.10|7.0|1e5|1234567890123456|-0.5\n<&> “è” 😀|"_s + lungo
                   + u"||||"_s;
        QTest::newRow("xls")
            << u"0"_s
            << u"10 EUR||#12.5|05/03/2024||\n|||||\n00123|12.10|7.0|1e5|1234567890123456|#-0.5\n<&> “è” ?|"_s
                   + lungo.first(255) + u"||||"_s;
    }
    void isReadBack()
    {
        QFETCH(QString, isNuovo);
        imposta({{D::EXCEL_2007, isNuovo}});
        const std::unique_ptr<HelperExcel> foglio = HelperExcel::getNewInstance();
        foglio->setValore(3, 0, u"<&> “è” 😀"_s);
        foglio->setValore(3, 1, QString(300, u'x'));
        foglio->setValore(0, 0, u"replaced"_s);
        foglio->setValore(0, 0, u"10 €"_s);
        foglio->setValore(0, 2, 12.5);
        foglio->setValore(0, 3, QDate(2024, 3, 5));
        for (int colonna = 0;
             const QString &testo : {u"00123"_s, u"12.10"_s, u"7.0"_s, u"1e5"_s, u"1234567890123456"_s, u"-0.5"_s})
            foglio->setValore(2, colonna++, testo);
        const QString file = percorso(u"foglio."_s + foglio->getEstensione());
        foglio->salvaSuFile(file);
        QVERIFY(file.endsWith(QLatin1StringView(QTest::currentDataTag())));
        QTEST(leggiFoglio(file), "atteso");
    }

    void namesColumnsBeyondZ()
    {
        QStringList celle(28);
        celle.last() = u"AB\x01"_s;
        QCOMPARE(leggiFoglio(HelperExcel::scriviFoglio({celle}, percorso(u"largo"_s))), QString(27, u'|') + u"AB"_s);
        QCOMPARE(leggiFoglio(HelperExcel::scriviFoglio({}, percorso(u"vuoto"_s))), u""_s);
    }
};

PROVA(HelperExcelTest);
#include "HelperExcelTest.moc"
