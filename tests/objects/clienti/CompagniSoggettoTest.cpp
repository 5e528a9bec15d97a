#include "Prova.h"
#include "objects/CatalogoProva.h"

#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "objects/clienti/Agente.h"
#include "objects/clienti/Provincia.h"
#include "objects/clienti/SoggettoDescriptor.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

/// The customer as a list item, the agents and the provinces.
class CompagniSoggettoTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() { apriCatalogoNuovo(); }

    void namesACustomer_data()
    {
        QTest::addColumn<QString>("colonne");
        QTest::addColumn<QString>("descrizione");
        QTest::newRow("all") << u"'S' AS cognome, 'F' AS nome, 'N' AS denominazione"_s << u"S F N"_s;
        QTest::newRow("name with blanks") << u"' N ' AS denominazione"_s << u"N"_s;
        QTest::newRow("surname as it is") << u"' S ' AS cognome, NULL AS nome"_s << u" S "_s;
    }
    void namesACustomer()
    {
        QFETCH(QString, colonne);
        const auto lista =
            ResolverGenerico::getInstance().getLista<SoggettoDescriptor>("SELECT 7 AS id, "_L1 + colonne);
        QCOMPARE(lista.size(), 1);
        QCOMPARE(lista.first()->getId(), u"7"_s);
        QTEST(lista.first()->getDescrizione(), "descrizione");
    }

    void readsAnAgent()
    {
        const DocumentoXML documento = HelperXML::getXMLdaStringSincrono(
            u"<r><xag><cod>A1</cod><des>Bianchi</des><pro>7.5</pro></xag><xag/></r>"_s);
        const QList<ElementoXML> elementi = HelperXML::getListaElementi(documento->document_element(), "xag");
        Agente agente;
        agente.getFromXML(elementi[0]);
        QCOMPARE(agente.getCodice(), u"A1"_s);
        QCOMPARE(agente.getDescrizione(), u"Bianchi"_s);
        QCOMPARE(agente.getProvvigione(), 7.5);
        agente.getFromXML(elementi[1]);
        QCOMPARE(agente.getProvvigione(), 0.0);
    }

    void comesWithTheProvinces()
    {
        const QList<Provincia> province = Provincia::getLista();
        QCOMPARE(province.size(), 107);
        const auto napoli = std::find_if(province.begin(), province.end(),
                                         [](const Provincia &provincia) { return provincia.codice == "NA"_L1; });
        QVERIFY(napoli != province.end());
        QCOMPARE(napoli->toString(), u"Napoli"_s);
    }

    void readsOnlyGoodLinesOfProvinces()
    {
        const QString cartella = HelperFile::getCartellaApp();
        const QTemporaryDir prova;
        HelperFile::setCartellaApp(prova.path());
        const auto ripristina = qScopeGuard([&] { HelperFile::setCartellaApp(cartella); });
        QVERIFY(Provincia::getLista().isEmpty());

        QDir(prova.path()).mkdir(u"assets"_s);
        HelperFile::scriviStringaSuFile(prova.filePath(u"assets/province.csv"_s),
                                        u"Napoli,NA\r\nNapoli,NA,X\r\n,NA\r\nNapoli,\r\nForlì,FC\r\n"_s);
        const QList<Provincia> province = Provincia::getLista();
        QCOMPARE(province.size(), 2);
        QCOMPARE(province[1].descrizione, u"Forlì"_s);
    }
};

PROVA(CompagniSoggettoTest);
#include "CompagniSoggettoTest.moc"
