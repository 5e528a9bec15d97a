#include "Prova.h"
#include "ServerProva.h"

#include "common/Ganci.h"
#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/testi/M.h"

#include <QTemporaryDir>
#include <QXmlStreamReader>

using namespace Qt::StringLiterals;

class HelperXMLTest : public QObject
{
    Q_OBJECT

    QTemporaryDir m_prova;

    static DocumentoXML leggi(const QString &testo) { return HelperXML::getXMLdaStringSincrono(testo); }
    static ElementoXML radice(const DocumentoXML &documento) { return documento->document_element(); }
    static QString getErrore(const std::function<void()> &funzione)
    {
        try {
            funzione();
        } catch (const Errore &errore) {
            return errore.messaggio();
        }
        return {};
    }

private Q_SLOTS:
    void cleanup()
    {
        PreferenzeStaticheCommon::isXMLDecodificaHTML = false;
        Ganci::get().decifra = nullptr;
    }

    void readsNumbers_data()
    {
        QTest::addColumn<QString>("figli");
        QTest::addColumn<double>("numero");
        QTest::addColumn<int>("intero");
        QTest::newRow("comma") << u"<n>1,5</n>"_s << qQNaN() << 0;
        QTest::newRow("point") << u"<n> 1.5 </n>"_s << 1.5 << 1;
        QTest::newRow("empty") << u"<n/>"_s << 0.0 << 0;
        QTest::newRow("missing") << u"<m>3</m>"_s << 7.0 << 7;
        QTest::newRow("towards zero") << u"<n>-3.9</n>"_s << -3.9 << -3;
        QTest::newRow("too large") << u"<n>4294967295</n>"_s << 4294967295.0 << -1;
        QTest::newRow("hexadecimal") << u"<n>0x10</n>"_s << 16.0 << 16;
        QTest::newRow("in another namespace") << u"<n xmlns='urn:a'>3</n>"_s << 7.0 << 7;
    }
    void readsNumbers()
    {
        QFETCH(QString, figli);
        const DocumentoXML documento = leggi(u"<r>"_s + figli + u"</r>"_s);
        QTEST(HelperXML::getNumber(radice(documento), "n", 7), "numero");
        QTEST(HelperXML::getInt(radice(documento), "n", 7), "intero");
    }

    void readsFlagsAndDates()
    {
        const DocumentoXML documento = leggi(u"<r><a>true</a><b>0</b><c>TRUE</c><d/><e>1709629623000</e></r>"_s);
        const ElementoXML r = radice(documento);
        QVERIFY(HelperXML::getBoolean(r, "a"));
        QVERIFY(!HelperXML::getBoolean(r, "b", true));
        for (const char *altro : {"c", "d", "nessuno"}) {
            QVERIFY(HelperXML::getBoolean(r, altro, true));
            QVERIFY(!HelperXML::getBoolean(r, altro, false));
        }
        QCOMPARE(HelperXML::getDate(r, "e"), 1709629623000);
        QCOMPARE(HelperXML::getDate(r, "c", 5), 0);
        QCOMPARE(HelperXML::getDate(r, "nessuno", 5), 5);
    }

    void readsTexts_data()
    {
        QTest::addColumn<QString>("figli");
        QTest::addColumn<QString>("testo");
        QTest::newRow("blanks around") << u"<t>\n  due parole\r\nqui\t</t>"_s << u"due parole\nqui"_s;
        QTest::newRow("only blanks") << u"<t> \n </t>"_s << u""_s;
        QTest::newRow("references") << u"<t>&lt;a&gt; &amp; &#232;</t>"_s << u"<a> & \u00E8"_s;
        QTest::newRow("a section and a comment") << u"<t>a <!-- no --><![CDATA[ <b> ]]></t>"_s << u"a<b>"_s;
        QTest::newRow("missing") << u"<tt>x</tt>"_s << u"predefinito"_s;
        QTest::newRow("holds elements") << u"<t z='1'>x <b>y</b><c></c> w</t>"_s
                                        << u"<t z=\"1\">\n  x\n  <b>y</b>\n  <c/>\n  w\n</t>"_s;
        QTest::newRow("several children")
            << u"<t>a &amp; b</t><u/><t><v/></t><t> </t>"_s << u"<t>a &amp; b</t>\n<t>\n  <v/>\n</t>\n<t/>"_s;
        QTest::newRow("no outside entity") << u"<t>&amp;fuori;</t>"_s << u"&fuori;"_s;
    }
    void readsTexts()
    {
        QFETCH(QString, figli);
        const DocumentoXML documento = leggi(u"<r>"_s + figli + u"</r>"_s);
        QTEST(HelperXML::getString(radice(documento), "t", u"predefinito"_s), "testo");
        QVERIFY(!HelperXML::getString(radice(documento), "t").isNull()); // records store it
    }

    void decodesHtmlWhenAsked()
    {
        const DocumentoXML documento = leggi(u"<r><t>&amp;egrave;</t><n>&amp;#49;</n></r>"_s);
        QCOMPARE(HelperXML::getString(radice(documento), "t"), u"&egrave;"_s);
        QCOMPARE(HelperXML::getMultiString(radice(documento), "t"), QStringList(u"\u00E8"_s));
        PreferenzeStaticheCommon::isXMLDecodificaHTML = true;
        QCOMPARE(HelperXML::getString(radice(documento), "t"), u"\u00E8"_s);
        QCOMPARE(HelperXML::getString(radice(documento), "nessuno", u"&egrave;"_s), u"&egrave;"_s);
    }

    void readsBytesWhateverTheyDeclare_data()
    {
        QTest::addColumn<QByteArray>("byte");
        const QByteArray dichiarazione = "<?xml version='1.0' encoding='UTF-16'?><!DOCTYPE r SYSTEM 'http://x/'>";
        QTest::newRow("UTF-8 that says it is not") << dichiarazione + "<r><t>caff\xC3\xA8</t></r>";
        QTest::newRow("Latin-1") << "<r><t>caff\xE8</t></r>"_ba;
        QTest::newRow("with a mark") << "\xEF\xBB\xBF<r><t>caff\xC3\xA8</t></r>"_ba;
        QString utf16 = u"\uFEFF<r><t>caff\u00E8</t></r>"_s;
        QTest::newRow("UTF-16") << QByteArray(reinterpret_cast<const char *>(utf16.utf16()), utf16.size() * 2);
        for (QChar &c : utf16)
            c = QChar(qbswap(c.unicode()));
        QTest::newRow("UTF-16, other order")
            << QByteArray(reinterpret_cast<const char *>(utf16.utf16()), utf16.size() * 2);
    }
    void readsBytesWhateverTheyDeclare()
    {
        QFETCH(QByteArray, byte);
        const QByteArray prima = byte;
        HelperFile::scriviByteSuFile(m_prova.filePath(u"a.xml"_s), byte);
        for (const DocumentoXML &documento :
             {HelperXML::analizza(byte), HelperXML::getXMLdaFileSincrono(m_prova.filePath(u"a.xml"_s))})
            QCOMPARE(HelperXML::getString(radice(documento), "t"), u"caff\u00E8"_s);
        QCOMPARE(byte, prima);
    }

    void refusesWhatIsNoDocument()
    {
        for (const QString &testo : {u"<r><a></r>"_s, u"<r>"_s, u"solo testo"_s, u"<r/><r/>"_s}) {
            const QString errore = getErrore([&testo] { leggi(testo); });
            QVERIFY2(errore.startsWith(M::m(M::ERRORE_XML_CORROTTO) + u": "_s), qPrintable(testo));
        }
        const QString errore = getErrore(
            [] { leggi(u"<r><xar><cod>P1</cod></xar><xar><id>7</id><cod>P2</cod><des>2 < 3</des></xar></r>"_s); });
        QVERIFY2(errore.endsWith(" (xar P2)"_L1), qPrintable(errore));
        QVERIFY(!radice(leggi(u""_s)));
        QCOMPARE(HelperXML::getString(radice(leggi(u" \n"_s)), "t", u"x"_s), u"x"_s);
    }

    void tellsAWebPageFromAList()
    {
        QVERIFY(HelperXML::isPaginaWeb(u"<?xml version='1.0'?>\n<!-- 502 --><html>"_s));
        QVERIFY(!HelperXML::isPaginaWeb(u"<!-- ours --><r><xar><!-- net --><pre>5</pre></xar></r>"_s));
    }
    void opensEncipheredDocuments()
    {
        Ganci::get().decifra = [](const QString &busta) {
            if (busta != u"c2VncmV0bw=="_s)
                throw Errore(u"chiave errata"_s);
            return u"<vero><t>aperto</t></vero>"_s;
        };
        const auto busta = [](const QString &dati) {
            return u"<x><encryptedData>"_s + dati + u"</encryptedData><t>chiuso</t></x>"_s;
        };
        const auto getTesto = [](const DocumentoXML &d) { return HelperXML::getString(radice(d), "t"); };
        QCOMPARE(getTesto(leggi(busta(u"\nc2VncmV0bw==\n"_s))), u"aperto"_s);
        QCOMPARE(getTesto(leggi(busta(u""_s))), u"chiuso"_s);
        QCOMPARE(getErrore([&] { leggi(busta(u"altro"_s)); }), u"chiave errata"_s);
        Ganci::get().decifra = [](const QString &) { return u"<vero>"_s; };
        const QString errore = getErrore([&] { leggi(busta(u"x"_s)); });
        QVERIFY(!errore.isEmpty() && !errore.startsWith(M::m(M::ERRORE_XML_CORROTTO)));
    }

    void loadsInTheBackground()
    {
        const QString file = m_prova.filePath(u"con spazi #1.xml"_s);
        const auto carica = [](const QString &percorso) {
            QString esito;
            const auto ascoltatore = std::make_shared<ProgressListenerVuoto>();
            ascoltatore->setFunctionSetDati([&esito](const std::any &dati) {
                esito = HelperXML::getString(radice(std::any_cast<DocumentoXML>(dati)), "encryptedData");
            });
            ascoltatore->setFunctionErrore([&esito](const Errore &errore) { esito = u"!"_s + errore.messaggio(); });
            HelperXML::getXMLdaPercorsoFile(ascoltatore, percorso);
            const bool isSubito = !esito.isNull();
            return !isSubito && QTest::qWaitFor([&esito] { return !esito.isNull(); }, 60'000) ? esito : u"?"_s;
        };
        HelperFile::scriviByteSuFile(file, "<r><encryptedData>chiuso</encryptedData></r>");
        QCOMPARE(carica(file), u"chiuso"_s);
        QCOMPARE(carica(QUrl::fromLocalFile(file).toString(QUrl::FullyEncoded)), u"chiuso"_s);
        HelperFile::scriviByteSuFile(file, "<r>");
        QVERIFY(carica(file).startsWith(u"!"_s + M::m(M::ERRORE_XML_CORROTTO) + u": "_s));
        QVERIFY(carica(m_prova.filePath(u"nessuno"_s)).startsWith(u'!'));

        ServerProva server;
        server.setRisposta(u"/f.xml"_s, {.corpo = "<r><encryptedData>rete</encryptedData></r>"});
        QCOMPARE(carica(server.url(u"/f.xml"_s)), u"rete"_s);

        int errori = 0;
        const auto ascoltatore = std::make_shared<ProgressListenerVuoto>();
        ascoltatore->setFunctionErrore([&errori](const Errore &) { ++errori; });
        HelperXML::getXMLdaPercorsoFile(ascoltatore, server.url(u"/manca"_s));
        QTRY_COMPARE(errori, 1);
        QTest::qWait(50);
        QCOMPARE(errori, 1);
    }

    void listsChildrenByFullName()
    {
        const DocumentoXML documento =
            leggi(u"<r xmlns:s='urn:s'><a/><s:a n='1'/><a xmlns='urn:s' n='2'/><b><a/></b><a n='3'/></r>"_s);
        const auto getNumeri = [](const QList<ElementoXML> &lista) {
            QStringList numeri;
            for (const ElementoXML &elemento : lista)
                numeri << QString::fromLatin1(elemento.attribute("n").value());
            return numeri.join(u',');
        };
        const ElementoXML r = radice(documento);
        QCOMPARE(getNumeri(HelperXML::getListaElementi(r, "a")), u",3"_s);
        QCOMPARE(getNumeri(HelperXML::getListaElementi2(r, "a")), u",3"_s);
        QCOMPARE(getNumeri(HelperXML::getListaElementi(r, "urn:s::a")), u"1,2"_s);
        QVERIFY(!HelperXML::getFiglioXML(r, "c"));
        QVERIFY(!HelperXML::getFiglioXML({}, "a"));
    }

    void writesDocuments()
    {
        pugi::xml_document documento;
        ElementoXML r = documento.append_child("ordine");
        r.append_attribute("v") = "\"1\" <&\n>";
        HelperXML::aggiungiFiglioNonVuoto(r, "testo", u" a<b>\u0001 & \"c\" "_s, 3);
        HelperXML::aggiungiFiglioNonVuoto(r, "numero", u""_s, 0);
        HelperXML::aggiungiFiglioNonVuoto(r, "niente", {});
        HelperXML::aggiungiFiglioNonVuoto(r, "bianco", u" "_s);
        HelperXML::aggiungiFiglioNonVuoto(r, "prezzo", {}, 100000.5);
        r.append_child("vuoto").append_attribute("a") = "1";
        r.append_child("barra").append_attribute("a") = "1/2";

        const QString file = m_prova.filePath(u"b.xml"_s);
        const QString inizio = u"<ordine v=\"&quot;1&quot; &lt;&amp;&#xA;>\">\n"
                               "  <testo>a&lt;b&gt; &amp; \"c\"</testo>\n"
                               "  <numero>0</numero>\n"_s;
        HelperXML::scriviXMLsuFile(documento, file);
        QCOMPARE(
            HelperFile::getStringaDaFile(file),
            inizio
                + u"  <bianco/>\n  <prezzo>100000.5</prezzo>\n  <vuoto a=\"1\"/>\n  <barra a=\"1/2\"/>\n</ordine>"_s);
        HelperXML::scriviXMLBasesuFile(documento, file);
        QCOMPARE(HelperFile::getStringaDaFile(file),
                 inizio
                     + u"  <bianco></bianco>\n  <prezzo>100000.5</prezzo>\n  <vuoto a=\"1\"></vuoto>\n"
                       "  <barra a=\"1/2\"/>\n</ordine>"_s);
    }

    void survivesDeepDocuments()
    {
        constexpr int LIVELLI = 20'000;
        const DocumentoXML documento =
            leggi(u"<r>"_s + u"<a>"_s.repeated(LIVELLI) + u"</a>"_s.repeated(LIVELLI) + u"</r>"_s);
        QCOMPARE(HelperXML::getString(radice(documento), "a").count(u'<'), 2 * LIVELLI - 1);
    }

    void writesOnlyWhatXmlAllows()
    {
        const DocumentoXML documento = HelperXML::analizza("<a b='&#xD800;&#x110000;'>&#xFFFF;&#1;</a>");
        ElementoXML radice = documento->document_element();
        radice.append_attribute("c") = "\"'<\x02\xEF\xBF\xBE";
        HelperXML::aggiungiFiglioNonVuoto(radice, "d", u"]]>\x01\uFFFE😀😀"_s.chopped(1));
        QTemporaryDir cartella;
        HelperXML::scriviXMLsuFile(radice, cartella.filePath(u"a.xml"_s));

        QXmlStreamReader lettore(HelperFile::getByteArray(cartella.filePath(u"a.xml"_s)));
        QVERIFY(lettore.readNextStartElement());
        QCOMPARE(lettore.attributes().value(u"c"_s), u"\"'<"_s);
        QVERIFY(lettore.readNextStartElement());
        QCOMPARE(lettore.readElementText(), u"]]>😀"_s);
    }
};

PROVA(HelperXMLTest);
#include "HelperXMLTest.moc"
