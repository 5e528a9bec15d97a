#include "Prova.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "control/ordini/HelperVarianti.h"

using namespace Qt::StringLiterals;

class HelperVariantiTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void numbersSizes_data()
    {
        QTest::addColumn<QString>("taglia");
        QTest::addColumn<QString>("simbolo");
        QTest::addColumn<QString>("attesa");
        const auto prova = [](const char *taglia, const char *attesa, const char *simbolo = "") {
            QTest::addRow("%s %s", taglia, simbolo)
                << QString::fromLatin1(taglia) << QString::fromLatin1(simbolo) << QString::fromLatin1(attesa);
        };
        prova("", "");
        prova("M", "79");
        prova("XXXS", "71");
        prova("3xs", "71");
        prova("L/XL", "82");
        prova("5XL", "91");
        prova("4", "04");
        prova("9a", "09");
        prova("10a", "10");
        prova("14A", "14");
        prova("10", "10");
        prova("15a", "15a");
        prova("0", "0");
        prova("a", "a");
        prova("Tall", "tall");
        prova("xl-long", "83", "-");
        prova("-xl", "-xl", "-");
        prova("xl-long", "xl-long");
    }
    void numbersSizes()
    {
        QFETCH(QString, taglia);
        QFETCH(QString, simbolo);
        PreferenzeStatiche::variantiSimboliSplit = simbolo;
        QTEST(HelperVarianti::getNumeroTaglia(taglia), "attesa");
    }
};

PROVA(HelperVariantiTest);
#include "HelperVariantiTest.moc"
