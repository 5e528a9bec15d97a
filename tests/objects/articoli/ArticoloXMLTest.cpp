#include "Prova.h"
#include "common/file/HelperXML.h"
#include "objects/CatalogoProva.h"
#include "objects/articoli/Articolo.h"

using namespace Qt::StringLiterals;

/// What a download makes of an article.
class ArticoloXMLTest : public QObject
{
    Q_OBJECT

    /// Reads an element into the article of its code, or a new one, and saves it.
    static std::shared_ptr<Articolo> scarica(const QString &contenuto, bool saltaDisponibilita = false)
    {
        const DocumentoXML documento = HelperXML::getXMLdaStringSincrono("<xar>"_L1 + contenuto + "</xar>"_L1);
        const ElementoXML xar = documento->document_element();
        auto articolo = Articolo::getArticoloCodice(HelperXML::getString(xar, Articolo::XML_CODICE));
        if (!articolo)
            articolo = std::make_shared<Articolo>();
        articolo->getFromXML(xar, saltaDisponibilita);
        articolo->salva();
        return articolo;
    }
    static QStringList leggi(const QString &sql) { return ResolverGenerico::getInstance().getValoriCampoQuery(sql); }
    static QStringList leggiCategorie() { return leggi(u"SELECT livello || categoria FROM categorie ORDER BY 1"_s); }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void readsEveryField()
    {
        struct Campo
        {
            const char *tag;
            const char *valore;
            const char *colonna;
            const char *atteso;
            const char *assente; ///< what a stored article gets when the element leaves the field out
        };
        static constexpr Campo CAMPI[] = {
            {"des", "Maglia", "descrizione", "Maglia", ""},
            {"va1", "S,M", "variante1", "S,M", ""},
            {"va2", "Blu", "variante2", "Blu", ""},
            {"va3", "tre", "variante3", "tre", ""},
            {"va4", "quattro", "variante4", "quattro", ""},
            {"va5", "cinque", "variante5", "cinque", ""},
            {"va6", "sei", "variante6", "sei", ""},
            {"pre", "12.5", "prezzo", "12.5", "0"},
            {"imm", "a.jpg", "immagine", "a.jpg", ""},
            {"det", "Cotone", "nota2", "Cotone", ""},
            {"ord", "7.9", "ordinamento", "7", "0"},
            {"sco", "30", "scontomax", "30", "100"},
            {"bar", "800", "barcode", "800", ""},
            {"nu1", "1.5", "numerico1", "1.5", "0"},
            {"nu2", "2.5", "numerico2", "2.5", "0"},
            {"dis", "4", "disponibilita", "4", "0"},
            {"ste", "6", "step", "6", "0"},
            {"um", "KG", "unitadimisura", "KG", ""},
            {"iva", "10", "aliquotaiva", "10", "0"},
            {"url", "x", "url", "x", ""},
            {"off", "2", "offerta", "2", "0"},
            {"pes", "0.35", "peso", "0.35", "0"},
            {"ca1", "c1", "campo1", "c1", ""},
            {"ca2", "c2", "campo2", "c2", ""},
            {"ca3", "c3", "campo3", "c3", ""},
            {"hid", "true", "nascosto", "1", "0"},
            {"gru", "G", "gruppo", "G", ""},
            {"cor", "A,B", "correlato", "A,B", ""},
            {"sts", "CF=6", "steps", "CF=6", ""},
            {"civ", "N4", "codiceiva", "N4", ""},
        };
        QString xml = u"<cod>A</cod>"_s;
        for (const Campo &campo : CAMPI)
            xml += u'<' + QLatin1StringView(campo.tag) + u'>' + QLatin1StringView(campo.valore) + "</"_L1
                   + QLatin1StringView(campo.tag) + u'>';
        const auto confronta = [&](const char *Campo::*atteso) {
            for (const Campo &campo : CAMPI) {
                const QString valore =
                    leggi("SELECT "_L1 + QLatin1StringView(campo.colonna) + " FROM articoli"_L1).join(u'|');
                QVERIFY2(valore == QLatin1StringView(campo.*atteso),
                         qPrintable(QString::fromLatin1(campo.colonna) + u'=' + valore));
            }
        };
        scarica(xml);
        confronta(&Campo::atteso);
        scarica(u"<cod>A</cod>"_s);
        confronta(&Campo::assente);
    }

    void anElementReplacesEverythingButPictures()
    {
        PreferenzeStatiche::isVariantiTabella = true;
        scarica(u"<cod>A</cod><pre>5</pre><dis>7</dis><im2>a.jpg</im2><im2>b.jpg</im2>"
                "<xli><cod>L</cod><pre>4</pre></xli><xva><va1>S</va1></xva>"_s);
        QCOMPARE(contaRighe(u"listini"_s) + contaRighe(u"varianti"_s), 2U);

        scarica(u"<cod>A</cod><dis>-3</dis>"_s);
        QCOMPARE(leggi(u"SELECT prezzo || ' ' || disponibilita || ' ' || scontomax FROM articoli"_s),
                 QStringList{u"0.0 0.0 100.0"_s});
        QCOMPARE(leggi(u"SELECT immagine FROM immaginiaggiuntive"_s), (QStringList{u"a.jpg"_s, u"b.jpg"_s}));
        QCOMPARE(contaRighe(u"listini"_s) + contaRighe(u"varianti"_s), 0U);
        QCOMPARE(leggiCategorie(), QStringList{u"1"_s});
    }

    void aNewArticleTakesTheIdOfItsElement()
    {
        QCOMPARE(scarica(u"<id>007</id><cod>A</cod>"_s)->getId(), u"7"_s);
        QCOMPARE(scarica(u"<id>9</id><cod>A</cod>"_s)->getId(), u"7"_s);
        QVERIFY(scarica(u"<id>x</id><cod>B</cod>"_s)->getId().toLongLong() > 0);
        QVERIFY(scarica(u"<cod>C</cod>"_s)->getId().toLongLong() > 0);
    }

    void stockComesFromTheRightPlace_data()
    {
        QTest::addColumn<QString>("xml");
        QTest::addColumn<bool>("salta");
        QTest::addColumn<bool>("perAgente");
        QTest::addColumn<uint>("sede");
        QTest::addColumn<QString>("atteso"); // stock, first and second numeric field
        const QString tutto = u"<nu1>1</nu1><nu2>2</nu2><dis>30</dis><dis_A1>4</dis_A1>"_s;
        QTest::newRow("everybody's") << tutto << false << false << 2U << u"30 1 2"_s;
        QTest::newRow("the agent's") << tutto << false << true << 0U << u"4 1 2"_s;
        QTest::newRow("and the site's first") << tutto << false << true << 1U << u"4 30 2"_s;
        QTest::newRow("and the site's second") << tutto << false << true << 2U << u"4 1 30"_s;
        QTest::newRow("arrives on its own") << tutto << true << false << 0U << u"-1 1 2"_s;
        QTest::newRow("not managed") << u"<dis>-1</dis>"_s << false << false << 0U << u"-1 0 0"_s;
        QTest::newRow("below zero") << u"<dis>-2</dis>"_s << false << false << 0U << u"0 0 0"_s;
        QTest::newRow("none") << QString() << false << false << 0U << u"0 0 0"_s;
    }
    void stockComesFromTheRightPlace()
    {
        QFETCH(QString, xml);
        QFETCH(bool, salta);
        QFETCH(bool, perAgente);
        QFETCH(uint, sede);
        PreferenzeStatiche::isDisponibilitaCodiceAgente = perAgente;
        PreferenzeStatiche::codiceAgente = u"A1"_s;
        PreferenzeStatiche::disponibilitaSedeCampo = sede;
        const auto articolo = scarica(xml, salta);
        QTEST(QStringLiteral("%1 %2 %3")
                  .arg(int(articolo->getDisponibilita()))
                  .arg(int(articolo->getNumerico1()))
                  .arg(int(articolo->getNumerico2())),
              "atteso");
    }

    void categoriesGoWhereTheSettingsSay_data()
    {
        QTest::addColumn<QString>("xml");
        QTest::addColumn<bool>("daArticolo");
        QTest::addColumn<bool>("multiazienda");
        QTest::addColumn<QString>("categoria");
        QTest::addColumn<QStringList>("righe"); // level and text
        const QString due = u"<cat>Ditta</cat><xca><cat>Uomo</cat><liv>1</liv></xca>"
                            "<xca><cat>Maglie</cat><liv>2</liv></xca><xca><cat>Persa</cat></xca>"_s;
        const QString solaSeconda = u"<cat>Uomo</cat><xca><cat>Maglie</cat><liv>2</liv></xca>"_s;
        QTest::newRow("none") << QString() << false << false << QString() << QStringList{u"1"_s};
        QTest::newRow("plain") << u"<cat>Uomo</cat>"_s << false << false << QString() << QStringList{u"1Uomo"_s};
        QTest::newRow("levels") << due << false << false << QString() << QStringList{u"1Uomo"_s, u"2Maglie"_s};
        QTest::newRow("no first level") << solaSeconda << false << false << QString()
                                        << QStringList{u"1Uomo"_s, u"2Maglie"_s};
        QTest::newRow("company") << due << false << true << u"Ditta"_s << QStringList{u"1Uomo"_s, u"2Maglie"_s};
        QTest::newRow("in the article") << due << true << false << u"Uomo"_s << QStringList{u"2Maglie"_s};
        QTest::newRow("in the article, no first level")
            << solaSeconda << true << false << u"Uomo"_s << QStringList{u"2Maglie"_s};
        QTest::newRow("in the article alone")
            << u"<cat>Uomo</cat>"_s << true << false << u"Uomo"_s << QStringList{u"1Vecchia"_s};
        QTest::newRow("hidden") << "<hid>1</hid>"_L1 + due << false << false << QString() << QStringList();
    }
    void categoriesGoWhereTheSettingsSay()
    {
        QFETCH(QString, xml);
        QFETCH(bool, daArticolo);
        QFETCH(bool, multiazienda);
        scarica(u"<cod>A</cod><cat>Vecchia</cat>"_s);
        PreferenzeStatiche::isCategoriaDaArticolo = daArticolo;
        PreferenzeStatiche::isMultiazienda = multiazienda;
        const auto articolo = scarica("<cod>A</cod>"_L1 + xml);
        QTEST(articolo->getCategoria(), "categoria");
        QTEST(leggiCategorie(), "righe");
    }

    void variantsHoldFurtherBarCodesToo_data()
    {
        QTest::addColumn<bool>("tabella");
        QTest::addColumn<bool>("barcode");
        QTest::addColumn<QStringList>("righe");
        QTest::newRow("neither") << false << false << QStringList{u"vecchia"_s};
        QTest::newRow("variants") << true << false << QStringList{u"S:1"_s, u"M:2"_s};
        QTest::newRow("bar codes") << false << true << QStringList{u":3"_s, u":4"_s};
        QTest::newRow("both") << true << true << QStringList{u"S:1"_s, u"M:2"_s, u":3"_s, u":4"_s};
    }
    void variantsHoldFurtherBarCodesToo()
    {
        QFETCH(bool, tabella);
        QFETCH(bool, barcode);
        const auto articolo = scarica(u"<cod>A</cod>"_s);
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"INSERT INTO varianti (id, articolo, variante1, barcode) VALUES (1, ?, 'vecchia', '')"_s,
            {articolo->getId()});
        PreferenzeStatiche::isVariantiTabella = tabella;
        PreferenzeStatiche::isBarcodeMultipli = barcode;
        scarica(u"<cod>A</cod><co2>3</co2><co2>4</co2><xva><va1>S</va1><bar>1</bar></xva>"
                "<xva><va1>M</va1><bar>2</bar></xva>"_s);
        QTEST(leggi(u"SELECT CASE id WHEN 1 THEN variante1 ELSE variante1 || ':' || barcode END FROM varianti"
                    " ORDER BY rowid"_s),
              "righe");
    }

    void settingsReplaceStepAndGroup()
    {
        const QString xml = u"<cod>A</cod><ste>6</ste><gru>G</gru><com>B=2|C=1</com>"_s;
        PreferenzeStatiche::isIgnoraConfezioni = true;
        PreferenzeStatiche::isVariantiGruppo = true;
        const auto articolo = scarica(xml);
        QCOMPARE(articolo->getStep(), 1.0);
        QCOMPARE(articolo->getGruppo(), u"B=2|C=1"_s);
    }

    void aVariantKeepsItsTextsWhole()
    {
        PreferenzeStatiche::isVariantiTabella = true;
        const QString lungo(300, u'x');
        const auto articolo = scarica("<cod>A</cod><xva><va1>"_L1 + lungo + "</va1><dis>-5</dis></xva>"_L1);
        const auto variante = articolo->getVarianti().first();
        QCOMPARE(variante->getVariante1(), lungo);
        QCOMPARE(variante->getDisponibilita(), -5.0);
        variante->setVariante1(lungo);
        QCOMPARE(variante->getVariante1().size(), 255);
    }

    void aLevelBeyondAllReasonIsLeftOut()
    {
        scarica(u"<cod>A</cod><cat>x</cat><xca><cat>y</cat><liv>100</liv></xca>"
                "<xca><cat>z</cat><liv>2000000000</liv></xca>"_s);
        QCOMPARE(leggiCategorie(), (QStringList{u"100y"_s, u"1x"_s}));
    }
};

PROVA(ArticoloXMLTest);
#include "ArticoloXMLTest.moc"
