#include "control/rapporti/HelperRapporti.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "common/Colors.h"
#include "common/file/HelperFile.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ordini/ElencoOrdini.h"
#include "control/rapporti/StatisticheAttivita.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Visita.h"
#include "objects/prezzi/Sconto.h"
#include "objects/rapporti/Statistica.h"

#include <QDir>

using namespace Qt::StringLiterals;

class HelperRapportiTest : public QObject
{
    Q_OBJECT

    using P = OrdineProva;
    const int m_anno = QDate::currentDate().year();

    static QString getFile() { return QDir(PreferenzeStaticheCommon::cartellaImmagini).filePath(u"stats.xml"_s); }
    static void scegli(const QString &titolo)
    {
        HelperRapporti::selezionaStatistica(std::make_shared<Statistica>(Statistica{titolo, {}}));
    }
    /// Each series that is chosen as "name; caption total; label=value ...", without its zeros, this year as Y and the
    /// last as X.
    QStringList getScelte() const
    {
        QStringList scelte;
        for (const auto &serie : HelperRapporti::getSoggettiRapporto()) {
            QString testo = u"%1; %2 %3;"_s.arg(serie->denominazione, serie->label, serie->importo);
            for (const GraphicValue &punto : std::as_const(serie->graphicValues)) {
                if (punto.value != 0)
                    testo += u" %1=%2"_s.arg(punto.label).arg(punto.value);
            }
            if (serie->graphicValues.size() != 12)
                testo += u" (%1 points)"_s.arg(serie->graphicValues.size());
            scelte += testo.replace(QString::number(m_anno), u"Y"_s).replace(QString::number(m_anno - 1), u"X"_s);
        }
        return scelte;
    }
    static void salvaStorico(const Soggetto &cliente, const QString &articolo, const QString &nota)
    {
        Sconto regola;
        regola.setSoggetto(&cliente);
        regola.setArticolo(articolo);
        regola.setNote(nota);
        regola.salva();
    }
    static void salvaOrdine(const QDateTime &quando, double totale, const QString &stato = u"I"_s)
    {
        const auto ordine = P::ordine({P::rigaFuoriMagazzino(u"Merce"_s, totale)});
        ordine->setData(quando.toMSecsSinceEpoch());
        ordine->setStato(stato);
        ordine->salva();
    }
    static void salvaVisita(QDate giorno, const QString &nota, double acconto = 0, const QString &ordine = {})
    {
        Visita visita;
        visita.setDataEffettiva(giorno.startOfDay().toMSecsSinceEpoch());
        visita.setNote(nota);
        visita.setAcconto(acconto);
        visita.setIdOrdine(ordine);
        visita.salva();
    }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }
    void cleanup() { QFile::remove(getFile()); }

    /// Whoever then ends the application would find half of it.
    void aReportStoresNothingInTheMiddleOfAnUpdate()
    {
        salvaOrdine(QDateTime::currentDateTime(), 100);
        {
            const TrasferimentoInCorso aggiornamento;
            Transazioni::Cammino cammino(ResolverGenerico::getInstance().getTransazioni());
            {
                const Transazioni::Fetta fetta(cammino);
                salvaOrdine(QDateTime::currentDateTime(), 100);
            }
            HelperRapporti::getValoriOrdiniAnno(ElencoOrdini::getOrdini());
            Preferenze::setPreferenzaBoolean(Definizioni::ORDINI_SALVA_CACHE, true);
            ElencoOrdini::getDescrizioneTotale(true);
            StatisticheAttivita::getStatisticaMediaImponibile();
        }
        QCOMPARE(ResolverGenerico::getInstance().getValoriCampoQuery(u"SELECT id FROM ordini"_s).size(), 1);
    }

    void theCatalogueFollowsTheSettingsAndTheFile_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("file");
        QTest::addColumn<QString>("titoli");
        const QString media =
            u"STORICO_ARTICOLO_DA_GESTIONALE=0 RAPPORTI_ARTICOLI_STORICO=1 RAPPORTI_VISITE_ORDINI=0"_s;
        QTest::newRow("a new device") << ""
                                      << ""
                                      << "Rapporti, Categorie/Importo, Categorie/Quantità, Visite e ordini, "
                                         "Imponibile medio, Ordini sul totale delle visite (%)";
        QTest::newRow("articles alone") << "RAPPORTI_CATEGORIE_STORICO=0 RAPPORTI_ARTICOLI_STORICO=1 "
                                           "RAPPORTI_VISITE_ORDINI=0 RAPPORTI_MEDIA_IMPONIBILE=0"
                                        << ""
                                        << "Rapporti, Articoli/Importo, Articoli/Quantità";
        QTest::newRow("the company's come first")
            << media << "<r><xstat><cod>Zone</cod></xstat><xstat><cod>Anni</cod></xstat></r>"
            << "Zone, Anni, Imponibile medio";
        QTest::newRow("a cut file") << media << "<r><xstat><cod>Zone</cod></xstat><xs"
                                    << "Rapporti, Imponibile medio";
    }
    void theCatalogueFollowsTheSettingsAndTheFile()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, file);
        P::imposta(impostazioni);
        QDir().mkpath(PreferenzeStaticheCommon::cartellaImmagini);
        if (!file.isEmpty())
            HelperFile::scriviStringaSuFile(getFile(), file);
        QStringList titoli;
        for (const auto &statistica : HelperRapporti::getStatistiche())
            titoli += statistica->codice;
        QTEST(titoli.join(u", "), "titoli");
    }

    void anEmptyReportLeavesTheLastOne()
    {
        for (const auto &statistica : HelperRapporti::getStatistiche().mid(1))
            QVERIFY_THROWS_EXCEPTION(EccezioneUtente, HelperRapporti::selezionaStatistica(statistica));
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, HelperRapporti::selezionaStatistica(nullptr));
        QCOMPARE(HelperRapporti::getTitolo(), u"Rapporto di esempio"_s);
        QCOMPARE(getScelte().at(2),
                 u"Merceria Corallo; Importo 310; lug 07=120 ago 07=50 set 07=30 ott 07=110 (5 points)"_s);
    }

    void theHistoryIsSummedByYearAndMonth()
    {
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"INSERT INTO categorie (id, articolo, categoria, livello) VALUES (1, ?, 'Vini', 1)"_s,
            {P::articolo(u"A"_s, 1)->getId()});
        const auto rossi = P::cliente();
        salvaStorico(*rossi, u"A"_s,
                     u"1|20190901|3|10|M10+C5|\n2|20190301|1,5|2||\n3|20180101|9|9|0\n4|20180215|2|1.5||"_s);
        salvaStorico(*P::cliente(), u"A"_s, u"5|20190930|1|100||"_s);
        salvaStorico(*P::cliente(), u"Z"_s, u"6|2018|4|x||"_s);

        QVERIFY(HelperRapporti::selezionaStatisticaSoggettoTipo(rossi.get(), u"Articoli per importo"_s));
        QCOMPARE(HelperRapporti::getTitolo(), u"Articoli per importo"_s);
        QCOMPARE(getScelte(), (QStringList{u"2018 A Articolo A; Importo 3,00; 2018-02=3"_s,
                                           u"2019 A Articolo A; Importo 28,65; 2019-03=3 2019-09=25.65"_s}));
        QCOMPARE(HelperRapporti::getSoggettiRapporto().last()->color, Colors::LIGHT_BLUE);
        scegli(u"Categorie/Importo"_s);
        QCOMPARE(getScelte(), (QStringList{u"2018 Vini; Importo 3,00; 2018-02=3"_s,
                                           u"2019 Vini; Importo 128,65; 2019-03=3 2019-09=125.65"_s}));
        P::imposta(u"RAPPORTI_ANNO_PREFISSO=0"_s);
        scegli(u"Articoli/Quantità"_s);
        const QString epoca = QDateTime::fromMSecsSinceEpoch(0).toString(u"yyyy-MM");
        QCOMPARE(getScelte(), (QStringList{u"A Articolo A 2018; Numero 2,00; 2018-02=2"_s,
                                           u"A Articolo A 2019; Numero 5,50; 2019-03=1.5 2019-09=4"_s,
                                           u"Z 2018; Numero 4,00; %1=4"_s.arg(epoca)}));
        QVERIFY(!HelperRapporti::selezionaStatisticaSoggettoTipo(P::cliente().get(), u"Articoli per importo"_s));
        QVERIFY(!HelperRapporti::selezionaStatisticaSoggettoTipo(rossi.get(), {}));
    }

    void ordersAndVisitsOfTwoYearsAreCounted()
    {
        const QDate marzo(m_anno, 3, 1);
        for (const double totale : {10, 20, 60})
            salvaOrdine(marzo.startOfDay(), totale, totale > 10 ? u"I"_s : u"C"_s);
        salvaOrdine(QDate(m_anno, 12, 31).endOfDay(), 110);
        salvaOrdine(marzo.startOfDay(), 999, u"B"_s);
        salvaOrdine(marzo.addYears(-2).startOfDay(), 999);
        salvaVisita(marzo, u"ZONA"_s);
        salvaVisita(QDate(m_anno, 1, 1), u"Bè"_s);
        salvaVisita(marzo.addYears(-1), u"Ferie"_s);
        salvaVisita(marzo.addYears(-1), {});
        salvaVisita(marzo, u"INC"_s, 50);
        salvaVisita(marzo, u"ORD"_s, 0, u"7"_s);

        scegli(u"Imponibile medio"_s);
        QCOMPARE(getScelte(), QStringList{u" Y; Importo 50,00; Y-03=30 Y-12=110"_s});
        scegli(u"Visite e ordini"_s);
        QCOMPARE(getScelte(), (QStringList{u"Documento Y; Numero 4; Y-03=3 Y-12=1"_s,
                                           u"Visita e ordine Y; Numero 6; Y-01=1 Y-03=4 Y-12=1"_s,
                                           u"Visita Y; Numero 2; Y-01=1 Y-03=1"_s, u"Visita ZONA Y; Numero 1; Y-03=1"_s,
                                           u"Visita Bè Y; Numero 1; Y-01=1"_s, u"Visita e ordine X; Numero 2; X-03=2"_s,
                                           u"Visita X; Numero 2; X-03=2"_s}));
        scegli(u"Ordini sul totale delle visite (%)"_s);
        QCOMPARE(getScelte(),
                 (QStringList{u"Documento Y; Percentuale 67; Y-03=75 Y-12=100"_s, u"Documento X; Percentuale 0;"_s}));
    }

    void aCustomersOwnStatisticsAreShownOnlyWhenTheyCanBeRead()
    {
        Soggetto cliente;
        const auto scegliSue = [&cliente](const QString &testo) {
            cliente.setStatisticheStringa(testo);
            return HelperRapporti::selezionaStatisticaSoggettoTipo(&cliente, u"Fatturato"_s);
        };
        QVERIFY(scegliSue({}));
        QCOMPARE(getScelte(), QStringList{u"Statistiche non disponibili; Importo 0;"_s});
        QVERIFY(scegliSue(u"<xstat><cod>Suo</cod><xss><des>Vuota</des></xss><xss><des>2019</des><val>12</val>"
                          "<xgv><k>2019-11</k><v>5</v></xgv><xgv><k>2019-02</k><v>7</v></xgv></xss></xstat>"_s));
        QVERIFY(!scegliSue(u"<xstat><cod>Rotto"_s));
        salvaVisita(QDate::currentDate(), {});
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, scegliSue(u"<xstat><cod>Visite e ordini</cod></xstat>"_s));
        QCOMPARE(HelperRapporti::getTitolo(), u"Suo"_s);
        QCOMPARE(getScelte(), QStringList{u"2019; Importo 12,00; 2019-02=7 2019-11=5"_s});

        apriCatalogoNuovo(); // another company never sees them
        QCOMPARE(HelperRapporti::getTitolo(), u"Rapporto di esempio"_s);
    }
};

PROVA(HelperRapportiTest);
#include "HelperRapportiTest.moc"
