#include "control/scarico/ArticoliInFila.h"
#include "Prova.h"
#include "common/file/HelperXML.h"

using namespace Qt::StringLiterals;

class ArticoliInFilaTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void bringsWhatTheWholeFileHasOrLeavesIt_data()
    {
        QTest::addColumn<QByteArray>("prima");
        QTest::addColumn<QByteArray>("articolo"); // a thousand of them, with their number for %
        QTest::addColumn<QByteArray>("dopo");
        QTest::addColumn<bool>("isEstratto");
        const QByteArray articolo = "<xar><cod>A%</cod><des>Perch\xC3\xA9 \xE8 &amp; &lt;xar&gt;</des>"
                                    "<xva><va1>S</va1></xva><det>"
                                    + QByteArray(300, 'x') + "</det></xar>\n";
        const auto riga = [&](const char *nome, const char *prima, const QByteArray &uno, const char *dopo, bool si) {
            QTest::newRow(nome) << QByteArray(prima) << uno << QByteArray(dopo) << si;
        };
        riga("plain", "<?xml version='1.0'?><!-- all --><c><xag><cod>1</cod></xag>", articolo, "<xag/></c>", true);
        riga("with attributes", "\xEF\xBB\xBF<c xmlns:xsi='urn:i' a='1'>",
             QByteArray(articolo).replace("<xar>", "<xar n='%'>"), "</c>", true);
        riga("in comments", "<c>", articolo + "<!-- <xar> -->", "</c>", false);
        riga("in texts", "<c>", "<xar><des><![CDATA[" + articolo + "]]></des></xar>", "</c>", true);
        riga("most in a comment", "<c><xar/><!-- ", articolo, " --><xar/></c>", false);
        riga("a level deeper", "<c><l>", articolo, "</l></c>", false);
        riga("after an old one in a comment", "<c><!--<xar><cod>0</cod></xar>-->", articolo, "</c>", false);
        riga("in a namespace", "<c xmlns='urn:c'>", articolo, "</c>", false);
        riga("in their own", "<c>", QByteArray(articolo).replace("<xar>", "<xar xmlns='urn:c'>"), "</c>", false);
        riga("between others", "<c>", articolo + "<xag/>", "</c>", false);
        riga("cut short", "<c>", articolo, "<xar><cod>", false);
        riga("without its end", "<c>", articolo, "", false);
        riga("broken", "<c>", articolo + "<xar><cod></xar>", "</c>", false);
        riga("none", "<c>", "<art>%</art>", "</c>", false);
    }
    void bringsWhatTheWholeFileHasOrLeavesIt()
    {
        QFETCH(QByteArray, articolo);
        QFETCH(bool, isEstratto);
        QFETCH(QByteArray, prima);
        QFETCH(QByteArray, dopo);
        QByteArray intero = prima;
        for (int i = 0; i < 1000; ++i)
            intero += QByteArray(articolo).replace('%', QByteArray::number(i));
        intero += dopo;

        QByteArray resto = intero;
        const auto articoli = ArticoliInFila::estrai(resto);
        QCOMPARE(articoli != nullptr, isEstratto);
        if (!articoli) {
            QCOMPARE(resto, intero);
            return;
        }
        QVERIFY(resto.size() < 200);
        const DocumentoXML documento = HelperXML::analizza(intero);
        const QList<ElementoXML> attesi = HelperXML::getListaElementi(documento->document_element(), "xar");
        QCOMPARE(articoli->size(), attesi.size());
        for (int giro = 0; giro < 2; ++giro) {
            for (qsizetype i = 0; i < attesi.size(); ++i)
                QCOMPARE(HelperXML::getMarkup(articoli->at(i)), HelperXML::getMarkup(attesi[i]));
        }
        QCOMPARE(articoli->at(0).parent().name(), "c");
    }
};

PROVA(ArticoliInFilaTest);
#include "ArticoliInFilaTest.moc"
