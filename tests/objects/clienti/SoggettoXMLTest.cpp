#include "Prova.h"
#include "objects/CatalogoProva.h"

#include "common/file/HelperXML.h"
#include "objects/clienti/Soggetto.h"

#include <QJsonObject>

using namespace Qt::StringLiterals;
using S = PreferenzeStatiche;

namespace {
void leggi(Soggetto &soggetto, const QString &contenuto)
{
    const DocumentoXML documento = HelperXML::getXMLdaStringSincrono("<xs>"_L1 + contenuto + "</xs>"_L1);
    soggetto.getFromXML(documento->document_element());
}

/// A customer as a download brings it: found by its id when it is there, read, saved.
std::shared_ptr<Soggetto> scarica(const QString &contenuto)
{
    auto soggetto = ResolverGenerico::getInstance().getOggetto<Soggetto>(u"1"_s);
    if (!soggetto)
        soggetto = std::make_shared<Soggetto>();
    leggi(*soggetto, "<id>1</id>"_L1 + contenuto);
    soggetto->setSync(true);
    soggetto->salva();
    return soggetto;
}

QString sede(const QString &codice, const QString &indirizzo, const QString &comune = u"Napoli"_s)
{
    return "<xsa><cod>"_L1 + codice + "</cod><ind>"_L1 + indirizzo + "</ind><com>"_L1 + comune + "</com></xsa>"_L1;
}

/// The stored branches: id, street.
QMap<QString, QString> getSedi()
{
    QMap<QString, QString> sedi;
    ResolverGenerico::getInstance().perOgniRiga(
        u"SELECT id, indirizzo FROM soggetti WHERE sedeaggiuntiva = '1'"_s, {},
        [&](const Riga &riga) { sedi.insert(riga.getTesto(0), riga.getTesto(1)); });
    return sedi;
}
} // namespace

class SoggettoXMLTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void writesWhatItRead()
    {
        const QString campi =
            u"<cod>C1</cod><den>Rossi &amp; figli</den><ind>Via Roma 1</ind><com>Napoli</com><cf>RSS</cf><pi>012</pi>"
            "<tel>1</tel><fax>2</fax><cel>3</cel><ema>a@b.it</ema><pec>p@b.it</pec><pag>RB30</pag><ban>Banca</ban>"
            "<iba>IT1</iba><cap>80040</cap><pro>NA</pro><chi>lunedì</chi><lis>A,B</lis><fid>1500</fid><scp>-12.5</scp>"
            "<age>AG1</age><tip>Negozio</tip><naz>Italia</naz><not>Nota</not><coo>41.5 12.6</coo><gru>G1</gru>"
            "<dav>1700000000123</dav><inv>14</inv><scs>S10</scs><cfa>ABC</cfa><iva>0</iva><stat>s</stat><ca1>uno</ca1>"
            "<ca2>due</ca2><ca3>tre</ca3><blo>1</blo>"_s;
        Soggetto soggetto;
        leggi(soggetto, campi);
        pugi::xml_document documento;
        const auto scritto = [](const ElementoXML &xml) {
            return HelperXML::getMarkup(xml).remove(u'\n').remove(u"  "_s);
        };
        QCOMPARE(scritto(soggetto.toXML(documento)), "<xs>"_L1 + campi + "</xs>"_L1);
        QCOMPARE(scritto(soggetto.toXMLSede(documento)), "<xsa>"_L1 + campi + "</xsa>"_L1);
        QCOMPARE(scritto(Soggetto().toXML(documento)), u"<xs><tip>Cliente</tip></xs>"_s);

        const QJsonObject json = soggetto.toObject();
        QCOMPARE(json.size(), 36);
        QCOMPARE(json.value(u"den"_s).toString(), u"Rossi & figli"_s);
        QCOMPARE(json.value(u"dav"_s).toInteger(), 1700000000123);
        QVERIFY(json.value(u"blo"_s).toBool());
        const QJsonObject vuoto = Soggetto().toObject();
        QCOMPARE(vuoto.size(), 32);
        QVERIFY(!vuoto.contains(u"den"_s));
        QCOMPARE(vuoto.value(u"dav"_s), QJsonValue(u""_s));
        QCOMPARE(vuoto.value(u"iva"_s).toInt(), -1);
    }

    void readsOverWhatIsThere_data()
    {
        QTest::addColumn<QString>("contenuto");
        QTest::addColumn<QString>("campo");
        QTest::addColumn<QVariant>("atteso");
        const auto riga = [](const char *nome, const char *contenuto, const char *campo, const QVariant &atteso) {
            QTest::newRow(nome) << QString::fromUtf8(contenuto) << QString::fromUtf8(campo) << atteso;
        };
        riga("missing e-mail stays", "", "ema", u"a@b.it"_s);
        riga("empty e-mail stays", "<ema/>", "ema", u"a@b.it"_s);
        riga("missing telephone goes", "", "tel", u""_s);
        riga("missing type", "", "tip", u""_s);
        riga("missing VAT rate", "", "iva", -1);
        riga("empty VAT rate", "<iva/>", "iva", 0);
        riga("VAT rate that is no number", "<iva>x</iva>", "iva", -1);
        riga("missing credit limit", "", "fid", 0);
        riga("missing visit date stays", "", "dav", 1000);
        riga("visit date with a fraction", "<dav>2000,7</dav>", "dav", 2000);
        riga("visit interval with a fraction", "<inv>7.9</inv>", "inv", 7);
        riga("old discount", "<sco>10+5</sco>", "scs", u"S10+S5"_s);
        riga("discount over the old one", "<scs>M5</scs><sco>10</sco>", "scs", u"M5"_s);
        riga("no discount", "", "scs", u""_s);
        riga("unblocked", "<blo>si</blo>", "blo", false);
        riga("statistics text", "<stat>t</stat><xstat/>", "stat", u"t"_s);
    }
    void readsOverWhatIsThere()
    {
        QFETCH(QString, contenuto);
        QFETCH(QString, campo);
        Soggetto soggetto;
        leggi(soggetto, u"<ema>a@b.it</ema><tel>1</tel><dav>1000</dav><scs>S1</scs><blo>true</blo><fid>7</fid>"_s);
        leggi(soggetto, contenuto);
        QTEST(soggetto.toObject().value(campo).toVariant(), "atteso");
    }

    void keepsStatisticsAsMarkup()
    {
        Soggetto soggetto;
        leggi(soggetto, u"<xstat><a>1</a></xstat>"_s);
        const DocumentoXML letto = HelperXML::getXMLdaStringSincrono(soggetto.getStatisticheStringa());
        QCOMPARE(HelperXML::getString(letto->document_element(), "a"), u"1"_s);
    }

    void showsAHiddenCustomerAgain_data()
    {
        QTest::addColumn<bool>("nascondiSeElimina");
        QTest::addColumn<QString>("contenuto");
        QTest::addColumn<bool>("nascosto");
        QTest::newRow("missing") << false << u""_s << false;
        QTest::newRow("missing, hidden on the device") << true << u""_s << true;
        QTest::newRow("shown by the company") << true << u"<nas>0</nas>"_s << false;
        QTest::newRow("hidden by the company") << false << u"<nas>true</nas>"_s << true;
    }
    void showsAHiddenCustomerAgain()
    {
        QFETCH(bool, nascondiSeElimina);
        QFETCH(QString, contenuto);
        S::isClientiNascondiSeElimina = nascondiSeElimina;
        Soggetto soggetto;
        soggetto.setNascosto(true);
        leggi(soggetto, contenuto);
        QTEST(soggetto.isNascosto(), "nascosto");
    }

    void replacesOpenItemsAndRulesAsSettingsSay()
    {
        const QString figli = u"<xec><tot>5</tot></xec><xec><tot>6</tot></xec><xsc><scs>10</scs></xsc>"_s;
        scarica(figli);
        QCOMPARE(contaRighe(u"sospesi"_s), 0U); // no statements here
        QCOMPARE(contaRighe(u"sconti"_s, u"soggetto = 1"_s), 1U);

        S::isEstrattiContoAbilitati = true;
        S::isScontiCategorieModificabili = true;
        scarica(figli);
        scarica(figli);
        QCOMPARE(contaRighe(u"sospesi"_s, u"soggetto = '1'"_s), 2U);
        QCOMPARE(contaRighe(u"sconti"_s), 1U);

        scarica({});
        QCOMPARE(contaRighe(u"sospesi"_s), 0U);
        QCOMPARE(contaRighe(u"sconti"_s), 1U); // made on the device too
        S::isScontiCategorieModificabili = false;
        scarica({});
        QCOMPARE(contaRighe(u"sconti"_s), 0U);
    }

    void keepsTheRowsOfItsBranches_data()
    {
        QTest::addColumn<QString>("salvate");
        QTest::addColumn<QString>("scaricate");
        QTest::addColumn<int>("rimaste");
        const QString due = sede(u"A"_s, u"Via A"_s) + sede(u"B"_s, u"Via B"_s);
        QTest::newRow("by code") << due << sede(u"B"_s, u"Via X"_s) + sede(u"A"_s, u"Via Y"_s) << 2;
        QTest::newRow("by place, whatever the case") << due << sede(u"C"_s, u"VIA B"_s, u"napoli"_s) << 1;
        QTest::newRow("codes differ in case") << due << sede(u"a"_s, u"Via Z"_s) << 0;
        QTest::newRow("without codes, in order")
            << sede({}, u"Via A"_s) + sede({}, u"Via B"_s) << sede({}, u"Via X"_s) + sede({}, u"Via Y"_s) << 2;
    }
    void keepsTheRowsOfItsBranches()
    {
        QFETCH(QString, salvate);
        QFETCH(QString, scaricate);
        scarica(salvate);
        const QMap<QString, QString> prima = getSedi();
        QCOMPARE(prima.size(), 2);
        scarica(scaricate);
        const QMap<QString, QString> dopo = getSedi();
        QCOMPARE(dopo.size(), scaricate.count(u"<xsa>"_s));
        int rimaste = 0;
        for (const QString &id : dopo.keys())
            rimaste += prima.contains(id);
        QTEST(rimaste, "rimaste");
    }

    void anOrderKeepsTheAddressOfItsBranchWithoutACode()
    {
        const QString a = sede({}, u"Via A"_s), b = sede({}, u"Via B"_s), c = sede({}, u"Via C"_s);
        scarica(a + b);
        const QMap<QString, QString> prima = getSedi();
        for (const QString &scaricate : {b + a, c + a + b, b + c + a}) {
            scarica(scaricate);
            const QMap<QString, QString> dopo = getSedi();
            for (const QString &id : prima.keys())
                QCOMPARE(dopo.value(id), prima.value(id));
        }
        // One that was ordered for closes, and another one opens.
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"INSERT INTO ordini (id, sede) VALUES (5, ?)"_s,
                                                          {prima.key(u"Via A"_s)});
        scarica(b + sede({}, u"Via D"_s));
        QCOMPARE(getSedi().value(prima.key(u"Via A"_s)), u"Via A"_s);
    }

    /// Branches are "code.name@place", "*" those that orders name.
    void ordersKeepTheirBranches_data()
    {
        QTest::addColumn<bool>("comparaDati");
        QTest::addColumn<bool>("comparaNome");
        QTest::addColumn<QString>("salvate");
        QTest::addColumn<QString>("scaricate");
        QTest::addColumn<QString>("ordinate");
        const auto caso = [](const char *nome, const char *salvate, const char *scaricate, const char *ordinate,
                             std::initializer_list<int> impostazioni = {0, 1, 2, 3}) {
            for (const int come : impostazioni) {
                QTest::addRow("%s, %d", nome, come) << bool(come & 1) << bool(come & 2) << QString::fromLatin1(salvate)
                                                    << QString::fromLatin1(scaricate) << QString::fromLatin1(ordinate);
            }
        };
        caso("in another order", "*.N@A .N@B", ".N@B .N@A", ".N@A");
        caso("one opens", "*.N@A .N@B", ".N@C .N@A .N@B", ".N@A");
        caso("one closes", "*.N@A *.N@B", ".N@B", ".N@A .N@B");
        caso("one closes, one opens", "*.N@A .N@B", ".N@B .N@C", ".N@A");
        caso("corrected", "*.N@A", ".N@AA", ".N@A");
        caso("corrected, with a code", "*1.N@A 2.N@B", "2.N@B 1.N@AA", "1.N@AA");
        caso("renamed", "*.N@A .M@B", ".O@B .P@A", ".P@A");
        caso("of one place", "*.N@A .M@A", ".M@A .N@A", ".N@A");
        caso("without an address", "*.N@ .M@", ".M@ .O@", ".N@");
        caso("of one code", "*1.N@A 1.N@B", "1.N@B 1.N@A", "1.N@A");
        caso("with new codes", "*.N@A 3.N@B", "2.N@B 1.N@A", "1.N@A", {1, 3});
        caso("numbered by position", "*1.N@A *2.N@B *3.N@C", "1.N@A 2.N@C", "1.N@A 2.N@B 2.N@C", {1, 3});
        caso("numbered by customer and position", "*C7-1.N@A *C7-2.N@B", "C7-1.N@B", "C7-1.N@A C7-1.N@B", {1, 3});
        // Codes that the branches keep say more than their places.
        caso("one closes, another moves there", "*5.N@A *7.N@B", "5.N@B", "5.N@B 7.N@B");
        caso("each moves on", "*5.N@A *7.N@B *9.N@C", "5.N@B 7.N@C 9.N@D", "5.N@B 7.N@C 9.N@D");
        caso("with new codes and names", "*.N@A 3.N@B", "2.M@B 1.M@A", "1.M@A", {1});
        caso("with new codes that alone count", "*.N@A *3.N@B", "2.N@B 1.N@A", ".N@A 3.N@B", {0, 2});
    }
    void ordersKeepTheirBranches()
    {
        QFETCH(QString, salvate);
        QFETCH(QString, scaricate);
        QFETCH(bool, comparaDati);
        QFETCH(bool, comparaNome);
        S::isSediComparaDati = comparaDati;
        S::isSediComparaDenominazione = comparaNome;
        const QString posto = comparaNome ? u"ind"_s : u"com"_s; // many companies fill only one of them
        const auto getXML = [&posto](const QString &sedi) {
            QString xml;
            for (const QString &una : QString(sedi).remove(u'*').split(u' ')) {
                xml += u"<xsa><cod>%1</cod><den>%2</den><%4>%3</%4></xsa>"_s.arg(
                    una.section(u'.', 0, 0), una.section(u'.', 1).section(u'@', 0, 0), una.section(u'@', 1), posto);
            }
            return xml;
        };
        const QString descrizione = u"codice || '.' || denominazione || '@' || comune || indirizzo"_s;
        const auto leggiSedi = [&descrizione](const QString &condizione) {
            return ResolverGenerico::getInstance()
                .getValoriCampoQuery(u"SELECT %1 FROM soggetti WHERE sedeaggiuntiva = '1' AND %2 ORDER BY 1"_s.arg(
                    descrizione, condizione))
                .join(u' ');
        };
        scarica(getXML(salvate));
        for (const QString &una : salvate.split(u' ')) {
            if (una.startsWith(u'*')) {
                ResolverGenerico::getInstance().eseguiQueryUpdate(
                    u"INSERT INTO ordini (sede) SELECT id FROM soggetti WHERE %1 = ?"_s.arg(descrizione),
                    {una.sliced(1)});
            }
        }
        for (int volta = 0; volta < 3; ++volta) {
            scarica(getXML(scaricate));
            QStringList attese = scaricate.split(u' ');
            attese.sort();
            QCOMPARE(leggiSedi(u"nascosto IS NOT 1"_s), attese.join(u' '));
            QTEST(leggiSedi(u"id IN (SELECT sede FROM ordini)"_s), "ordinate");
        }
    }

    void deletesBranchesThatTheCompanyDropped()
    {
        scarica(sede(u"A"_s, u"Via A"_s));
        scarica({});
        QCOMPARE(getSedi().size(), 1); // branches are made on the device too
        S::isSediModificabili = false;
        scarica({});
        QCOMPARE(getSedi().size(), 0);
    }

    void aHiddenBranchKeepsItsAddress_data()
    {
        QTest::addColumn<QString>("codice");
        QTest::newRow("without a code") << u""_s;
        QTest::newRow("whose code is given again") << u"1"_s;
    }
    void aHiddenBranchKeepsItsAddress()
    {
        QFETCH(QString, codice);
        scarica(sede(codice, u"Via A"_s));
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"UPDATE soggetti SET nascosto = 1 WHERE sedeaggiuntiva = '1'"_s);
        const QString id = getSedi().firstKey();
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"INSERT INTO ordini (id, sede) VALUES (5, ?)"_s, {id});
        scarica(sede(codice, u"Via B"_s));
        QCOMPARE(getSedi().size(), 2);
        QCOMPARE(getSedi().value(id), u"Via A"_s);
        scarica(sede(codice, u"Via B"_s) + sede(codice, u"via a"_s)); // the company has it again
        QCOMPARE(getSedi().size(), 2);
        QCOMPARE(contaRighe(u"soggetti"_s, u"nascosto = 1"_s), 0U);
    }

    void aHiddenBranchWithACodeOfItsOwnComesBackAtItsNewAddress()
    {
        scarica(sede(u"K7"_s, u"Via A"_s));
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"UPDATE soggetti SET nascosto = 1 WHERE sedeaggiuntiva = '1'"_s);
        const QString id = getSedi().firstKey();
        scarica(sede(u"K7"_s, u"Via B"_s));
        QCOMPARE(getSedi(), (QMap<QString, QString>{{id, u"Via B"_s}}));
    }

    void leavesOutWhatIsBeyondAllReason()
    {
        const auto soggetto = scarica(u"<den>A</den><dav>1e300</dav>"_s + u"<xsa><den>B</den>"_s.repeated(20'000)
                                      + u"</xsa>"_s.repeated(20'000));
        QCOMPARE(soggetto->getDataVisita(), 0);
        QCOMPARE(contaRighe(u"soggetti"_s), 101U);
    }
};

PROVA(SoggettoXMLTest);
#include "SoggettoXMLTest.moc"
