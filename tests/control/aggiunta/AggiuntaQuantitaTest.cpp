#include "ImmissioneProva.h"
#include "Prova.h"

#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/articoli/Variante.h"

using namespace Qt::StringLiterals;

class AggiuntaQuantitaTest : public QObject, private ImmissioneProva
{
    Q_OBJECT

    /// Steps such as "+1" and "-2" press on a row, "o1" presses its free goods, "2=7/1" types into it, "vS" makes the
    /// variant S, and "g" free goods.
    static void agisci(const QString &passi)
    {
        for (const QString &passo : passi.split(u' ', Qt::SkipEmptyParts)) {
            if (passo.contains(u'=')) {
                const QString testi = passo.section(u'=', 1);
                AggiuntaOrdine::modificataQuantita(passo.front().digitValue() - 1, testi.section(u'/', 0, 0),
                                                   testi.contains(u'/') ? testi.section(u'/', 1) : u"0"_s);
            } else if (passo.front() == u'v') {
                AggiuntaOrdine::aggiungiVariante({passo.sliced(1)});
            } else if (passo == u'g') {
                AggiuntaOrdine::aggiungiOmaggio();
            } else {
                AggiuntaOrdine::aggiungiAO(passo.sliced(1).toInt(), passo.front() == u'-' ? -1 : 1,
                                           passo.front() == u'o');
            }
        }
    }
    /// Of each row; "!" marks one that is read-only.
    static QString quantita()
    {
        QStringList testi;
        for (const auto &unita : AggiuntaOrdine::getArticoliOrdinabiliCorrenti()) {
            testi << (unita->isSolaLettura ? u"!"_s : u""_s) + QString::number(unita->getQuantitaAggiunta())
                         + (unita->getQuantitaOmaggio() != 0 ? u'/' + QString::number(unita->getQuantitaOmaggio())
                                                             : u""_s);
        }
        return testi.join(u' ');
    }

private Q_SLOTS:
    void changesQuantities_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("colonne");
        QTest::addColumn<QString>("passi");
        QTest::addColumn<QString>("attese");
        const auto caso = [](const char *nome, const char *impostazioni, const char *colonne, const char *passi,
                             const char *attese) {
            QTest::newRow(nome) << QString::fromUtf8(impostazioni) << QString::fromUtf8(colonne)
                                << QString::fromUtf8(passi) << QString::fromUtf8(attese);
        };
        const char *vincolo = "VINCOLA_QUANTITA_DISPONIBILE=1";
        const char *multipli = "ARTICOLI_STEP_MULTIPLI=1";
        const char *confezioni = "steps = 'CF=6;CT=24', variante1 = 'S,M'";
        caso("whole steps", "", "step = 6", "+1 +1", "12");
        caso("and back", "", "step = 6", "+1 +1 -1", "6");
        caso("not below 0", "", "step = 6", "-1", "0");
        caso("unless allowed", "QUANTITA_NEGATIVA=1", "step = 6", "-1", "-6");
        caso("a step, then pieces", "ORDINA_MINIMO_INCREMENTO=1", "step = 6", "+1 +1", "7");
        caso("plain pieces have no floor", "OrdinaConfezioni=0", "step = 6", "-1", "-1");
        caso("steps of 1", "ARTICOLO_ORDINABILE_STEP_1=1", "step = 6", "+1", "1");
        caso("packages", "ARTICOLI_PACCHETTO=1", "step = 2, gruppo = 'PK1,4'", "+1", "8");
        caso("free goods", "", "step = 2", "+1 o1 o1", "2/4");
        caso("every unit", "", "variante1 = 'S,M'", "+0 +2", "1 2");
        caso("no such row", "", "", "+2 2=5", "0");
        caso("units share the stock", vincolo, "variante1 = 'S,M', disponibilita = 10, step = 4", "+1 +2 +2", "4 4");
        caso("also typed ones", vincolo, "variante1 = 'S,M,L', disponibilita = 12", "1=5 2=5 3=15 1=8", "5 5 2");
        caso("a sum is typed", "DecimaliQuantita=1", "", "1=2+3,5", "5.5");
        caso("with no more decimals than are shown", "", "", "1=1,5/1.200", "2/1");
        caso("no number", "", "", "1=4/1 1=x/2", "4/1");
        caso("free goods give way", vincolo, "disponibilita = 10", "1=8/5", "8/2");
        caso("then the paid ones", vincolo, "disponibilita = 10", "1=12/3", "10");
        caso("free goods are pressed within it", vincolo, "disponibilita = 10", "1=8 o1 o1 o1 +1", "8/2");
        caso("so are single pieces", "VINCOLA_QUANTITA_DISPONIBILE=1&OrdinaConfezioni=0", "disponibilita = 2",
             "+1 o1 +1 o1", "1/1");
        const char *aMano = "VINCOLA_QUANTITA_DISPONIBILE=1&VARIANTI_ON_DEMAND=1&VARIANTI_TABELLA=1"
                            "&VARIANTI_ON_DEMAND_TUTTI=1";
        caso("variants that are typed share it", aMano, "disponibilita = 10", "vS 1=8 vM 2=8", "8 2");
        caso("free goods of their own too", "VINCOLA_QUANTITA_DISPONIBILE=1&VARIANTI_TABELLA=1&OMAGGI_ABILITATI=1",
             "disponibilita = 3", "1=2 g g", "2 1");
        caso("only free goods", vincolo, "disponibilita = 10", "1=0/12", "0/10");
        caso("packs share a press", multipli, confezioni, "+2 +3", "24 24 6 6");
        caso("and what is typed, in packs", multipli, confezioni, "2=2/1 2=3/x", "72/24 72/24 0 0");
        caso("in either row of a variant that is listed twice", multipli, "steps = 'BT=1;CF=6', variante1 = 'S,S'",
             "2=1 3=11 3=8", "14 14 14 14");
        caso("what the stock cuts stays in its row", "ARTICOLI_STEP_MULTIPLI=1&VINCOLA_QUANTITA_DISPONIBILE=1",
             "steps = 'BT=1;CF=6', disponibilita = 10", "1=24 1=5", "5 5");
        const char *esclusivi = "ARTICOLI_STEP_MULTIPLI=1&ARTICOLI_STEP_MULTIPLI_ESCLUSIVI=1";
        caso("one pack locks the others", esclusivi, confezioni, "+2", "!24 24 0 0");
        caso("until it is empty", esclusivi, confezioni, "+2 -2", "0 0 0 0");
        caso("also of free goods", esclusivi, confezioni, "+2 o2 -2", "!0/24 0/24 0 0");
    }
    void changesQuantities()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, colonne);
        QFETCH(QString, passi);
        apri(impostazioni);
        AggiuntaOrdine::setImageDescriptorCorrente(articolo(u"A"_s, colonne));
        agisci(passi);
        QTEST(quantita(), "attese");
    }

    void aCustomerReturnsNothing_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("attese");
        QTest::newRow("not by himself") << u"OrdinaConfezioni=0"_s << u"0 0 0"_s;
        QTest::newRow("unless allowed") << u"OrdinaConfezioni=0&QUANTITA_NEGATIVA=1"_s << u"-19 -1 -2"_s;
    }
    void aCustomerReturnsNothing()
    {
        QFETCH(QString, impostazioni);
        apri(impostazioni);
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        AggiuntaOrdine::setImageDescriptorCorrente(articolo(u"A"_s, u"variante1 = 'S,M,L'"_s));
        agisci(u"1=-19 -2"_s);
        AggiuntaOrdine::impostaPezzi(2, -2);
        QTEST(quantita(), "attese");
    }

    void aQuantityAboveTheStockCanShrink()
    {
        apri(u"VINCOLA_QUANTITA_DISPONIBILE=1"_s);
        const auto tessera = articolo(u"A"_s, u"disponibilita = 10"_s);
        ordina(tessera, u"10"_s);
        AggiuntaOrdine::aggiornaDisponibilita(u"A"_s, 2);
        agisci(u"-1 +1"_s);
        QCOMPARE(quantita(), u"9"_s);
        agisci(u"1=8"_s);
        QCOMPARE(quantita(), u"8"_s);
        QCOMPARE(AggiuntaOrdine::aggiungiID(tessera, -1), u""_s);
        QVERIFY(!AggiuntaOrdine::aggiungiID(tessera, 1).isEmpty());
        QCOMPARE(righe(), u"A 9 10"_s);
    }

    void checksTheStep_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("passi");
        QTest::addColumn<QString>("atteso"); // "ok", or why rounding isn't offered
        QTest::newRow("multiples") << u""_s << u"1=12"_s << u"ok"_s;
        QTest::newRow("no multiple") << u""_s << u"1=6 2=7"_s << u""_s;
        QTest::newRow("what comes back") << u"ORDINA_CONFEZIONI_VINCOLA=1"_s << u"1=-7"_s << u"ok"_s;
        QTest::newRow("of several sizes")
            << u"QUANTITA_PER_CONFEZIONI_VARIANTI=1&QUANTITA_PER_CONFEZIONI_MINIMA=1"_s << u"1=-7"_s << u"ok"_s;
        QTest::newRow("ignored") << u"QUANTITA_PER_CONFEZIONI_IGNORA=1"_s << u"1=7"_s << u"ok"_s;
        QTest::newRow("above the minimum") << u"QUANTITA_PER_CONFEZIONI_MINIMA=1"_s << u"1=7"_s << u"ok"_s;
        QTest::newRow("below it") << u"QUANTITA_PER_CONFEZIONI_MINIMA=1"_s << u"1=4"_s << u""_s;
        QTest::newRow("filled together") << u"QUANTITA_PER_CONFEZIONI_VARIANTI=1"_s << u"1=4 2=8"_s << u"ok"_s;
        QTest::newRow("broken together") << u"QUANTITA_PER_CONFEZIONI_VARIANTI=1"_s << u"1=6 2=3"_s << u"V"_s;
        QTest::newRow("never rounded") << u"ORDINA_CONFEZIONI_VINCOLA=1"_s << u"1=7"_s << u"Q"_s;
        QTest::newRow("rounded beyond the stock") << u"VINCOLA_QUANTITA_DISPONIBILE=1"_s << u"1=7"_s << u"D"_s;
        QTest::newRow("one unit after the other") << u"VINCOLA_QUANTITA_DISPONIBILE=1"_s << u"1=1 2=1"_s << u"D"_s;
        QTest::newRow("free goods are rounded too") << u"VINCOLA_QUANTITA_DISPONIBILE=1"_s << u"1=5/1"_s << u"D"_s;
        QTest::newRow("rounded within it") << u"VINCOLA_QUANTITA_DISPONIBILE=1"_s << u"1=5"_s << u""_s;
    }
    void checksTheStep()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, passi);
        apri(impostazioni);
        AggiuntaOrdine::setImageDescriptorCorrente(
            articolo(u"A"_s, u"step = 6, variante1 = 'S,M', disponibilita = 10"_s));
        agisci(passi);
        QTEST(AggiuntaOrdine::isQuantitaMinimaEsatta() ? u"ok"_s : AggiuntaOrdine::isQuantitaMinimaArrotondabile(),
              "atteso");
    }

    void aPackWithDecimalsIsAWholeOne_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::newRow("by itself") << u"ARTICOLI_STEP_MULTIPLI=1"_s;
        QTest::newRow("with the other variants") << u"QUANTITA_PER_CONFEZIONI_VARIANTI=1"_s;
    }
    void aPackWithDecimalsIsAWholeOne()
    {
        QFETCH(QString, impostazioni);
        apri(impostazioni);
        AggiuntaOrdine::setImageDescriptorCorrente(articolo(u"A"_s, u"step = 2.5"_s));
        QVERIFY(GestoreDescrizioni::interpretaLabelAO(*AggiuntaOrdine::getArticoloOrdinabile(0)).contains("(2,5 "_L1));
        agisci(u"+1"_s);
        QVERIFY(AggiuntaOrdine::isQuantitaMinimaEsatta());
        agisci(u"1=3"_s);
        QVERIFY(!AggiuntaOrdine::isQuantitaMinimaEsatta());
        AggiuntaOrdine::setImageDescriptorCorrente(articolo(u"B"_s, u"steps = 'MT=0.5'"_s));
        agisci(u"1=3"_s);
        QVERIFY(AggiuntaOrdine::isQuantitaMinimaEsatta());
    }

    void makesVariantsOnDemand()
    {
        apri(u"VARIANTI_ON_DEMAND=1&VARIANTI_ON_DEMAND_CALCOLO_STEP=1"_s);
        const auto tessera = articolo(u"A"_s, u"variante1 = '_', variante2 = 'Rosso,,Blu'"_s);
        QVERIFY(AggiuntaOrdine::isVarianteTestoLibero(*tessera));
        QCOMPARE(AggiuntaOrdine::getVariantiPossibiliUno(*tessera, 2), (QStringList{u"Rosso"_s, u"Blu"_s}));
        QCOMPARE(AggiuntaOrdine::getVariantiPossibiliUno(*tessera, 3), QStringList());
        AggiuntaOrdine::setImageDescriptorCorrente(tessera);
        QVERIFY(AggiuntaOrdine::aggiungiVariante({u"6x4"_s, u"Blu"_s}));
        QVERIFY(!AggiuntaOrdine::aggiungiVariante({u"6x4"_s}));
        QVERIFY(AggiuntaOrdine::aggiungiVariante({u"6x4"_s, u"Rosso"_s}));
        QCOMPARE(quantita(), u"48 24"_s);
    }

    void whatARowShowsIsWhatItReads_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("passo");
        QTest::addColumn<QString>("mostrata");
        QTest::addColumn<QString>("ordinata");
        const QString tabella = u"VARIANTI_TABELLA=1"_s;
        QTest::newRow("a size with a pack of its own") << tabella << u"+1"_s << u"4"_s << u"4"_s;
        QTest::newRow("corrected") << tabella << u"1=12"_s << u"12"_s << u"12"_s;
        QTest::newRow("a customer's own pack") << u"SCONTI_DATI_OPZIONALI=step"_s << u"1=12"_s << u"12"_s << u"12"_s;
        const QString aMano = u"VARIANTI_ON_DEMAND=1&VARIANTI_ON_DEMAND_TUTTI=1&VARIANTI_ON_DEMAND_"_s;
        QTest::newRow("by measure") << aMano + u"CALCOLO_STEP=1"_s << u"v2x5 1=3"_s << u"3"_s << u"180"_s;
        QTest::newRow("in the article's packs") << aMano + u"EREDITA_STEP=1"_s << u"vBlu +1"_s << u"2"_s << u"12"_s;
        QTest::newRow("but for the one that is there")
            << aMano + u"EREDITA_STEP=1&VARIANTI_ON_DEMAND_DEFAULT=Blu"_s << u"+1"_s << u"6"_s << u"6"_s;
        const QString inConfezioni = u"DESCRIZIONE_QUANTITAAO=[qtyu]"_s;
        QTest::newRow("by the template") << inConfezioni << u"+1 +1"_s << u"2"_s << u"12"_s;
        QTest::newRow("but for a group") << inConfezioni + u"&VARIANTI_GRUPPO=1"_s << u"1=12"_s << u"12"_s << u"12"_s;
        QTest::newRow("less than a pack") << inConfezioni << u"1=0,5"_s << u"0,5"_s << u"3"_s;
        QTest::newRow("free goods") << inConfezioni << u"o1 o1"_s << u"0/2"_s << u"0/12"_s;
    }
    /// Also when the article is opened again.
    void whatARowShowsIsWhatItReads()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, passo);
        apri(impostazioni);
        const auto tessera = articolo(u"A"_s, u"step = 6"_s);
        if (PreferenzeStatiche::isVariantiTabella)
            inserisci<Variante>(u"articolo = (SELECT id FROM articoli), step = 4, variante1 = 'S'"_s);
        for (const QString &passi : {passo, u""_s}) {
            AggiuntaOrdine::setImageDescriptorCorrente(tessera);
            agisci(passi);
            const auto unita = AggiuntaOrdine::getArticoloOrdinabile(0);
            const QString pagata = GestoreDescrizioni::interpretaQuantitaAO(*unita);
            const QString omaggio = GestoreDescrizioni::interpretaOmaggioAO(*unita);
            QTEST(omaggio == u"0" ? pagata : pagata + u'/' + omaggio, "mostrata");
            AggiuntaOrdine::modificataQuantita(0, pagata, omaggio);
            QTEST(quantita(), "ordinata");
            AggiuntaOrdine::inserisciRighe({}, false);
        }
    }

    void besideTheGridOnlyOrderedVariantsAreListed()
    {
        apri(u"TAGLIE_COLORI_POPUP=1"_s);
        const auto tessera = articolo(u"A"_s, u"variante1 = 'S,M'"_s);
        ordina(tessera, u"2"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera);
        QCOMPARE(quantita(), u"2 0"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera, Definizioni::ORIGINE_ORDINA_ARTICOLO);
        QCOMPARE(quantita(), u"2"_s);
    }

    void aCaptionLeavesTheEntryAlone()
    {
        apri();
        const auto altro = articolo(u"B"_s, u"variante1 = 'S,M', prezzo = 3"_s);
        const auto tessera = articolo(u"A"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera);
        agisci(u"1=5"_s);
        QList<double> lette;
        for (const auto &di : {altro, tessera})
            AggiuntaOrdine::perOgniUnitaDi(*di,
                                           [&](const ArticoloOrdinabile &una) { lette << una.getQuantitaAggiunta(); });
        QCOMPARE(lette, (QList<double>{0, 0, 0}));
        AggiuntaOrdine::inserisciRighe({}, false);
        QCOMPARE(righe(), u"A 5 10"_s);
    }
};

PROVA(AggiuntaQuantitaTest);
#include "AggiuntaQuantitaTest.moc"
