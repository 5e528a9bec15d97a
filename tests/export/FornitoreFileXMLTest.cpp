#include "export/formati/FornitoreFileXML.h"
#include "Prova.h"
#include "ServerProva.h"
#include "common/testi/MCatalogo.h"
#include "export/DocumentiProva.h"
#include "export/formati/FileOrdine.h"
#include "export/formati/FormatiFile.h"
#include "objects/clienti/Visita.h"

class FornitoreFileXMLTest : public DocumentiProva
{
    Q_OBJECT

    void installa(const QString &testo, int indice = 1)
    {
        const QString nome = u"modello%1.xml"_s.arg(indice);
        imposta({{D::FORNITORE_XML_PATTERN + (indice == 1 ? QString() : QString::number(indice)), nome}});
        HelperFile::scriviStringaSuFile(FornitoreFileXML::getFileModello(nome), testo);
    }
    /// The file's text, or the failure.
    QString esporta(const std::shared_ptr<Ordine> &ordine)
    {
        Ascolto ascolto;
        try {
            FornitoreFileXML fornitore;
            fornitore.setListener(ascolto.listener());
            fornitore.esporta(ordine, percorso(u"ordine.xml"_s));
        } catch (const Errore &errore) {
            ascolto.errori << errore.messaggio();
        }
        if (!ascolto.attendi() || ascolto.completati + ascolto.errori.size() != 1)
            return u"not one outcome"_s;
        return ascolto.completati ? HelperFile::getStringaDaFile(percorso(u"ordine.xml"_s)) : ascolto.errori.first();
    }

private Q_SLOTS:
    void init()
    {
        apri();
        HelperFile::eliminaCartella(QFileInfo(FornitoreFileXML::getFileModello(u"x"_s)).path());
        imposta({{D::FORNITORE_XML_SEPARATORE_RIGA, u"/"_s}});
    }

    void fills_data()
    {
        QTest::addColumn<QString>("modello");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("lines as blocks, those typed by hand numbered anew")
            << u"<!-- xor -->\r\n[nume]\n<!-- xri -->\n[numr]\n[qtyn]\n<!-- xor -->\n\nfine"_s
            << u"202400017/1/3/2/1/3/2.5/1/1//fine/"_s;
        QTest::newRow("the last of all lines that are written")
            << u"<!-- xri -->\n[qtyn][ulti;if={null};else=,;endif]"_s << u"3,/1,/2.5,/1/"_s;
        QTest::newRow("a marker that does not switch is text") << u"a\n<!-- xor -->\n"_s << u"a/<!-- xor -->/"_s;
        QTest::newRow("rates as blocks") << u"<!-- ximp -->\na[numr]\nb[numr]"_s << u"a1/b1/a2/b2/"_s;
        QTest::newRow("rates directly after lines")
            << u"<!-- xri -->\n<!-- ximp -->\na[numr]\nb[numr]"_s << u"a1/a2/b1/b2/"_s;
        QTest::newRow("sections without their record")
            << u"<!-- xs -->\n[deno]\n<!-- xsnew -->\nn\n<!-- xsa -->\ns\n<!-- xvi -->\nv\n<!-- xors -->\no"_s
            << u"Rossi/"_s;
        QTest::newRow("dropped") << u"a\n^^DROP^^[nume]\nb"_s << u"a/b/"_s;
    }
    void fills()
    {
        QFETCH(QString, modello);
        imposta({{D::FUORI_MAGAZZINO, u"1"_s}});
        installa(modello);
        QTEST(esporta(ordineCampione()), "atteso");
    }

    void hasItsSettingsOnlyWhileItFills()
    {
        imposta({{D::FORNITORE_XML_ESCAPE, u"1"_s},
                 {D::FORNITORE_XML_MAIUSCOLO, u"1"_s},
                 {D::FORNITORE_XML_DECIMALI_INTERMEDI, u"5"_s},
                 {D::FORNITORE_XML_CARATTERI_ESCLUSI_ + u"1_1"_s, u"FINE"_s},
                 {D::FORNITORE_XML_SEPARATORE_RIGA, u"\\n"_s}});
        installa(u"<o><n>[note]</n>\n<!-- xs -->\n<c>[deno]</c>\n<!-- xri -->\n<r>[desc]</r>\n<!-- xor -->\n</o>"_s);
        const auto ordine = ordineCampione(testoOstile());
        esporta(ordine);
        QCOMPARE(xpath(percorso(u"ordine.xml"_s), u"normalize-space(//c)"_s), u"ROSSI & <B> \"X\" 'Y' ÀÈ 😀 ;|"_s);

        FornitoreFileXML fornitore;
        QVERIFY_THROWS_EXCEPTION(Errore, fornitore.esporta(ordine, percorso(u"ordine.xml/dentro"_s)));
        QCOMPARE(PreferenzeStaticheCommon::decimaliIntermedi, 2U);
        QCOMPARE(fornitore.getNomeFile(ordine), u"ordini_ag1_202400017.xml"_s);
    }

    void writesAListOfOrders()
    {
        installa(u"inizio\n<!-- xors -->\n[nume]\n-"_s);
        const auto secondo = ordineCampione();
        secondo->setNumeroOrdine(18);
        FornitoreFileXML().esportaListaOrdini({ordineCampione(), secondo}, percorso(u"lista"_s));
        QCOMPARE(HelperFile::getStringaDaFile(percorso(u"lista"_s)), u"inizio/202400017/-/18/-/"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, FornitoreFileXML().esportaListaOrdini({}, percorso(u"lista"_s)));
    }

    void writesAListOfVisits()
    {
        installa(u"<!-- xvis -->\n[acco]\n<!-- xor -->\nfine"_s);
        const ListaDi<Visita> visite{std::make_shared<Visita>(), std::make_shared<Visita>()};
        visite[0]->setAcconto(12.5);
        FornitoreFileXML().esportaListaVisite(visite, percorso(u"lista"_s));
        QCOMPARE(HelperFile::getStringaDaFile(percorso(u"lista"_s)), u"12,50/0,00/fine/"_s);
    }

    void fetchesATemplateOnce()
    {
        const auto ordine = ordineCampione();
        QCOMPARE(esporta(ordine), M::m(MCatalogo::FORNITOREXML_PATTERNVUOTO));
        imposta({{D::FORNITORE_XML_PATTERN, u"m.xml"_s}});
        {
            ServerProva server;
            PreferenzeStatiche::urlBase = server.url(u"/azienda/"_s);
            PreferenzeStatiche::urlPatternXML = server.url(u"/pattern/"_s);
            const ServerProva::Risposta guaste[] = {{.corpo = "no", .stato = 404},
                                                    {.corpo = "moved", .stato = 300},
                                                    {.corpo = "\r\n"},
                                                    {.corpo = "[nume] and the rest", .tagliaDopo = 6},
                                                    {.corpo = "\n<!DOCTYPE HTML>\n<html>Log in</html>"}};
            for (const ServerProva::Risposta &guasta : guaste) {
                server.setRisposta(u"/pattern/m.xml"_s, guasta);
                QCOMPARE(esporta(ordine), M::m(MCatalogo::FORNITOREXML_ERRORE_DOWNLOAD));
                QVERIFY(!QFile::exists(FornitoreFileXML::getFileModello(u"m.xml"_s)));
            }
            server.setRisposta(u"/pattern/m.xml"_s, {.corpo = "<head>[nume]</head>"});
            QCOMPARE(esporta(ordine), u"<head>202400017</head>/"_s);
        }
        QCOMPARE(esporta(ordine), u"<head>202400017</head>/"_s);
    }

    void sendsNoPrivateFileAsATemplate()
    {
        const QString segreto = HelperFile::getCartellaInterna() + u"/segreto"_s;
        HelperFile::scriviStringaSuFile(segreto, u"parola"_s);
        PreferenzeStatiche::urlPatternXML.clear();
        for (const QString &nome : {u"../segreto"_s, segreto, u".."_s}) {
            Preferenze::setPreferenzaString(D::FORNITORE_XML_PATTERN, nome);
            QVERIFY(esporta(ordineCampione()).endsWith(nome));
        }
    }

    void givesEachFileOfASendingItsOwnName()
    {
        installa(u"uno"_s);
        installa(u"due"_s, 2);
        imposta({{D::PIPE_NOME_FILE, u"ORDINI_[coda]_[nume].csv"_s}});
        const auto crea = &FormatiFile::crea;
        FileOrdine::Richiesta richiesta{percorso({}),
                                        {crea(u"FornitoreFileXML", 1), crea(u"FornitoreFileXML", 2),
                                         crea(u"FornitoreFileSimpleCSV", 1), crea(u"FornitoreFilePipe", 1)},
                                        crea(u"FornitoreFilePipe", 1),
                                        {u"ordini_ag1_202400017_2.xml"_s},
                                        true};
        Ascolto ascolto;
        FileOrdine::scrivi(ordineCampione(), richiesta, ascolto.listener());
        QVERIFY(ascolto.attendi());
        auto scritti = std::any_cast<FileOrdine::Scritti>(ascolto.dati);
        QCOMPARE(scritti.diretto, scritti.allegati[1]);
        QCOMPARE(HelperFile::getStringaDaFile(scritti.allegati[3]), u"due\r\n"_s);
        for (QString &file : scritti.allegati) {
            QVERIFY(QFile::remove(file));
            file = QFileInfo(file).fileName().remove(u"_ag1_202400017"_s);
        }
        QCOMPARE(scritti.allegati.join(u' '), u"ordini_2.csv ORDINI.csv ordini.xml ordini_3.xml"_s);

        Ascolto guasto;
        richiesta.fornitori.append(crea(u"FornitoreFileXML", 3)); // it has no template
        FileOrdine::scrivi(ordineCampione(), richiesta, guasto.listener());
        QCOMPARE(guasto.errori.size(), 1);
        QVERIFY(!guasto.dati.has_value() && QDir(percorso({})).isEmpty());
    }
};

PROVA(FornitoreFileXMLTest);
#include "FornitoreFileXMLTest.moc"
