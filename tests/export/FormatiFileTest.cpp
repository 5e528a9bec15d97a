#include "export/formati/FormatiFile.h"
#include "DiscoPieno.h"
#include "Prova.h"
#include "Sorgenti.h"
#include "common/HelperDate.h"
#include "common/file/HelperXML.h"
#include "control/ciclo/FornitoreFile.h"
#include "export/DocumentiProva.h"

#include <QRandomGenerator>

class FormatiFileTest : public DocumentiProva
{
    Q_OBJECT

    static std::shared_ptr<FornitoreFile> crea(const QString &formato)
    {
        return FormatiFile::crea(QString(u"FornitoreFile"_s + formato));
    }
    static QString oggi() { return HelperDate::getYMD(QDateTime::currentMSecsSinceEpoch()); }
    QString esporta(const QString &formato, const std::shared_ptr<Ordine> &ordine)
    {
        const std::shared_ptr<FornitoreFile> fornitore = crea(formato);
        const QString file = percorso(fornitore->getNomeFile(ordine));
        fornitore->esporta(ordine, file);
        return file;
    }
    static QString leggi(const QString &file) { return QString::fromUtf8(HelperFile::getByteArray(file)); }
    /// The children of an element that hold a text, as name=text.
    static QString figli(const QString &file, const QString &elemento)
    {
        static const QRegularExpression foglia(uR"(<(\w+)(?:/>|>([^<]*)</\1>))"_s);
        QStringList campi;
        for (const QRegularExpressionMatch &campo : foglia.globalMatch(xpath(file, elemento + u"/*[not(*)]"_s)))
            campi << campo.captured(1) + u'=' + campo.captured(2);
        return campi.join(u' ');
    }

    /// The line of an invoice that misses its total, or the sums that miss that of the document.
    static QString getErroreDiSomma(const QString &file, bool isTotaleDelleLinee)
    {
        const DocumentoXML fattura = HelperXML::getXMLdaFileSincrono(file);
        const auto leggiNumero = &HelperXML::getNumber;
        for (const pugi::xpath_node &nodo : fattura->select_nodes("//DettaglioLinee")) {
            const ElementoXML linea = nodo.node();
            double unitario = leggiNumero(linea, "PrezzoUnitario", 0);
            for (const ElementoXML &sconto : linea.children("ScontoMaggiorazione")) {
                const double tolto =
                    leggiNumero(sconto, "Importo", 0) + unitario * leggiNumero(sconto, "Percentuale", 0) / 100;
                unitario -= HelperXML::getString(sconto, "Tipo") == u"SC"_s ? tolto : -tolto;
            }
            const double totale = unitario * leggiNumero(linea, "Quantita", 0);
            if (std::abs(totale - leggiNumero(linea, "PrezzoTotale", 0)) > 0.0051)
                return HelperXML::getMarkup(linea);
        }
        double totale =
            -leggiNumero(fattura->select_node("//DatiGeneraliDocumento").node(), "ImportoTotaleDocumento", 0);
        for (const pugi::xpath_node &aliquota : fattura->select_nodes("//DatiRiepilogo"))
            totale += leggiNumero(aliquota.node(), "ImponibileImporto", 0) + leggiNumero(aliquota.node(), "Imposta", 0);
        return isTotaleDelleLinee && std::abs(totale) > 0.001 ? QString::number(totale) : QString();
    }

private Q_SLOTS:
    void init() { apri(); }

    void names_data()
    {
        QTest::addColumn<QString>("formato");
        QTest::addColumn<Impostazioni>("impostazioni");
        QTest::addColumn<QString>("atteso");
        const auto caso = [](const char *nome, const char *formato, const Impostazioni &impostazioni,
                             const QString &atteso) {
            QTest::addRow("%s: %s", formato, nome) << QString::fromLatin1(formato) << impostazioni << atteso;
        };
        const Impostazioni senzaAgente{{D::CODICE_AGENTE_DANEA, u""_s}};
        const QString manca = u"Codice agente non definito"_s;
        caso("plain", "SimpleTXT", {}, u"C01_202400017.txt"_s);
        caso("plain", "SimpleCSV", {}, u"ordini_ag1_202400017.csv"_s);
        caso("old form", "Excel", {{D::EXCEL_2007, u"0"_s}}, u"202400017.xls"_s);
        caso("plain", "Sicilware", {}, u"C01_20240305_ag1_202400017.vbo"_s);
        caso("plain", "Esolver", {}, u"ordine_ag1_202400017.csv"_s);
        caso("plain", "ReadyPro", {}, u"20240305_ag1_202400017.xml"_s);
        caso("plain", "Orchestra", {}, u"OGGI_ag1_202400017_ZELVO_ORC.xml"_s);
        caso("plain", "XML", {}, u"ordini_ag1_202400017.xml"_s);
        caso("defxml", "Danea", {{D::DANEA_ESTENSIONE_DEFXML, u"1"_s}}, u"Danea 202400017-ag1.defxml"_s);
        caso("warehouse", "Danea", {{D::DANEA_NOME_MAG, u"1"_s}}, u"ordine-ag1-202400017-20240305.xml"_s);
        caso("the next account has forgotten the warehouse", "Danea", senzaAgente, u"Danea 202400017.xml"_s);
        caso("by date", "Danea", {{D::DANEA_NOME_NUOVO, u"1"_s}}, u"20240305-ag1-202400017.xml"_s);
        caso("a path", "Pipe", {{D::PIPE_NOME_FILE, u"../a\\b:[nume]\t?.csv"_s}}, u".._a_b_202400017__.csv"_s);
        for (const char *formato : {"SimpleTXT", "SimpleCSV", "Sicilware", "Esolver", "ReadyPro", "Pipe"})
            caso("no agent", formato, senzaAgente, manca);
    }
    void names()
    {
        QFETCH(QString, formato);
        QFETCH(Impostazioni, impostazioni);
        imposta(impostazioni);
        QString nome;
        try {
            nome = crea(formato)->getNomeFile(ordineCampione());
        } catch (const Errore &errore) {
            nome = errore.messaggio();
        }
        QTEST(nome.replace(oggi(), u"OGGI"_s), "atteso");
    }

    void writesTexts_data()
    {
        QTest::addColumn<QString>("formato");
        QTest::addColumn<QString>("atteso");
        const auto fisso = [](const QString &codice, const QString &quantita, const QString &nota) {
            return codice.leftJustified(20) + quantita.leftJustified(10) + nota.leftJustified(100) + u"\r\n"_s;
        };
        const QString nota = u"fragile;| è"_s;
        QTest::newRow("SimpleTXT") << u"SimpleTXT"_s
                                   << fisso(u"A"_s, u"3"_s, nota) + fisso(u"A"_s, u"1"_s, nota)
                                          + fisso(u"B"_s, u"2.5"_s, {});
        QTest::newRow("SimpleCSV") << u"SimpleCSV"_s
                                   << u"CODICE;QUANTITA;SCONTO\r\nA;3;14.5\r\nA;1;100\r\nB;2.5;0\r\n"_s;
        QTest::newRow("Sicilware")
            << u"Sicilware"_s
            << u"8001234567897\t3\t12.2\t14.5\t0\r\n8001234567897\t1\t12.2\t100\t0\r\nB\t2.5\t4.4\t0\t0\r\n\t1\t24.4\t0\t0\r\n"_s;
        QTest::newRow("Esolver")
            << u"Esolver"_s
            << u"TES;0;1;05/03/2024;00017;710;C01;ag1;Via Roma 1,| è;20100;Milano,| è;;MI;;0,00;;;urgente,| "
               u"è;;;;;;;;;;;\r\n"
               "RIG;;1;;;;;;;;;;;;;;;;1;A;PZ;0,0000;0,0000;3,0000;10,000000;14,5000;;;05/03/2024\r\n"
               "RIG;;1;;;;;;;;;;;;;;;;1;A;PZ;0,0000;0,0000;1,0000;10,000000;100,0000;;;05/03/2024\r\n"
               "RIG;;1;;;;;;;;;;;;;;;;1;B;KG;0,0000;0,0000;2,5000;4,000000;0,0000;;;05/03/2024\r\n"_s;
    }
    void writesTexts()
    {
        QFETCH(QString, formato);
        QTEST(leggi(esporta(formato, ordineCampione(u";|\r\nè"_s))), "atteso");
    }

    void keepsEachValueInItsColumn()
    {
        imposta({{D::DESCRIZIONE_EXPORTCSV_INTESTAZIONE, u""_s},
                 {D::DESCRIZIONE_EXPORTCSV_RIGA, u"[code];[note];[qtyn;regexs=(.)(.*);regexr=$1;$2;regexend]"_s}});
        QCOMPARE(leggi(esporta(u"SimpleCSV"_s, ordineCampione(u"\r\nè;"_s))),
                 u"A;fragile è ;3;\r\nA;fragile è ;1;\r\nB;;2;.5\r\n"_s);
    }

    void writesSheet()
    {
        imposta({{D::EXCEL_2007, u"0"_s}, {D::EXCEL_RIGHE_VUOTE_CORPO, u"1"_s}});
        const auto ordine = ordineCampione();
        QStringList righe = leggiFoglio(esporta(u"Excel"_s, ordine)).split(u'\n');
        QCOMPARE(righe.size(), 5);
        QVERIFY(righe[0].startsWith(u"Codice|Variante1|Variante2|Descrizione|Quantità|"_s));
        QCOMPARE(righe[2], u"A|M||Caffè|#3|#10|#14.5|fragile|#202400017|05/03/2024||Rossi|Anna Neri"_s);

        imposta({{D::EXCEL_2007, u"1"_s}, {D::EXCEL_INTESTAZIONE, u"A|B;C"_s}, {D::EXCEL_RIGA, u"[code];[qtyn]"_s}});
        QCOMPARE(leggiFoglio(esporta(u"Excel"_s, ordine)), u"A|B;C\n|\nA|3\nA|1\nB|2.5"_s);
    }

    void writesPipe()
    {
        imposta({{D::PIPE_PREFISSO_FUORI_MAGAZZINO, u"98"_s},
                 {D::PIPE_SEDE_OBBLIGATORIA, u"1"_s},
                 {D::PIPE_NOTE_CLIENTE, u"1"_s},
                 {D::PIPE_NOTE_CLIENTE_CAMPO, u"2"_s},
                 {D::PIPE_SEPARATORE_RIGA, u"\\n"_s}});
        const auto ordine = ordineCampione(u"|\nè"_s);
        const auto cliente = ordine->getCliente();
        cliente->setCampo2(u"Sa=1=x|b|Tc=2\r\n3"_s);
        cliente->setIgnoraControlli(true);
        cliente->salva();

        QStringList record = leggi(esporta(u"Pipe"_s, ordine)).split(u'\n');
        const QStringList testata = record.takeFirst().split(u'|');
        QCOMPARE(testata.size(), 30);
        QCOMPARE(testata.first(16).join(u'|'), u"01|ag1|202400017|20240305|20240305||urgente è||0||0|0|0|OR|0|"_s);
        QCOMPARE(testata[18].toDouble(), ordine->getTotaleIvato());
        QCOMPARE(testata.mid(19, 6).join(u'|'), u"A||20240305||%1|19700101"_s.arg(oggi()));
        QCOMPARE(record.takeFirst(),
                 u"02|C01|Rossi\\nè||01234567890|Via Roma 1\\nè|Milano\\nè|20100|MI|||||||||||Sa=1=xbTc=2\\r\\n3|||"_s);
        QCOMPARE(record.takeFirst(), u"03|0||||||||||||||"_s);
        QCOMPARE(record.takeFirst(), u"99|1|A|Caffè\\nè|M\\nè||3|10|14.5|8.55|22|fragile è|||||0||0|10|5|0|0"_s);
        QCOMPARE(record.sliced(2).join(u'\n'), u"98|4||Montaggio\\nè|||1|20|0|20|22||||||0||0|0|0|0|0\n"
                                               "99|5|a|1|||1|0|0|0|22||||||0||0|0|0|0|4\n"
                                               "99|7|c|2&#13;3|||1|0|0|0|22||||||0||0|0|0|0|6\n"_s);

        imposta({{D::PIPE_VERSIONE, u"1"_s},
                 {D::PIPE_SEPARATORE_PUNTO, u"0"_s},
                 {D::UTF, u"0"_s},
                 {D::BARCODE_CODICE_PIPE, u"1"_s},
                 {D::PIPE_VARIANTI456_LIBERI, u"1"_s}});
        record = leggi(esporta(u"Pipe"_s, ordine)).split(u'\n');
        QCOMPARE(record[0].count(u'|'), 21);
        QCOMPARE(record[3], u"99|1|8001234567897|Caffe\\ne|M\\ne||3,00|10,00|14,50|8,55|22,00|fragile e||||I22 e|0"_s);
    }

    void keepsAnyTextInXML_data()
    {
        QTest::addColumn<QString>("formato");
        QTest::addColumn<QString>("nome");
        QTest::newRow("Danea") << u"Danea"_s << u"//CustomerName"_s;
        QTest::newRow("ReadyPro") << u"ReadyPro"_s << u"//Anag/Name"_s;
        QTest::newRow("Orchestra") << u"Orchestra"_s << u"//DENOMINAZIONE"_s;
    }
    void keepsAnyTextInXML()
    {
        QFETCH(QString, formato);
        QFETCH(QString, nome);
        const QString file = esporta(formato, ordineCampione(testoOstile() + QChar(1) + QChar(0xFFFF)));
        QCOMPARE(xpath(file, u"string(%1)"_s.arg(nome)), u"Rossi"_s + testoOstile().remove(u'\r'));
    }

    void writesDanea()
    {
        imposta({{D::DANEA_NOTA_CAMPO_CUSTOM, u"1"_s},
                 {D::DANEA_CUSTOM_FISSO_ + 1, u"fisso"_s},
                 {D::DANEA_NUMERO_OMAGGI_CAMPO_CUSTOM, u"2"_s},
                 {D::DANEA_CODICE_IVA_OMAGGIO, u"OM"_s},
                 {D::OMAGGI_GESTIONE_NUOVA, u"1"_s}});
        const QString file = esporta(u"Danea"_s, ordineCampione());
        QVERIFY(leggi(file).startsWith(u"<EasyfattDocuments AppVersion=\"2\" Creator=\"Danea Soft\" "_s));
        QCOMPARE(
            figli(file, u"//Document"_s),
            u"DocumentType=C CustomerCode=C01 CustomerName=Rossi CustomerAddress=Via Roma 1 CustomerPostcode=20100 "
            "CustomerCity=Milano CustomerProvince=MI CustomerCountry=Italia CustomerFiscalCode= "
            "CustomerVatCode=01234567890 CustomerEInvoiceDestCode= CustomerTel= CustomerCellPhone= CustomerFax= "
            "CustomerEmail= CustomerPec= Numbering=/ag1 Date=2024-03-05 Number=202400017 Total=55.65 PaymentName= "
            "PaymentBank= CustomField1=urgente CustomField2=1 CustomField1=fisso SalesAgent=ag1"_s);
        QCOMPARE(figli(file, u"//Row[1]"_s),
                 u"Code=A Description=Caffè Qty=3 Um=PZ Size=M Price=10 Discounts=5+10% VatCode=22 Notes=fragile"_s);
        QVERIFY(figli(file, u"//Row[2]"_s).contains(u"Qty=1 Um=PZ Size=M Price=10 Discounts=100% VatCode=OM"_s));
        QCOMPARE(figli(file, u"//Row[4]"_s),
                 u"Code= Description=Montaggio Qty=1 Um= Price=20 Discounts=0% VatCode=22 Notes="_s);

        imposta({{D::DANEA_TAG_DISPONIBILITA_RIGA, u"a><b"_s}});
        QVERIFY_THROWS_EXCEPTION(Errore, esporta(u"Danea"_s, ordineCampione()));
    }

    void aBranchIsWhereTheGoodsGo()
    {
        imposta({{D::PAGAMENTI_LISTA, u"RB|Ricevuta"_s}});
        const auto sede = OrdineProva::cliente(u"Deposito"_s, [](Soggetto &sede) {
            sede.setCodice(u"S1"_s);
            sede.setIndirizzo(u"Via Po 2"_s);
            sede.setCap(u"20900"_s);
            sede.setComune(u"Monza"_s);
            sede.setProvincia(u"MB"_s);
        });
        const auto ordine = ordineCampione();
        ordine->setIdSede(sede->getId());
        ordine->setTipoPagamento(u"RB"_s);
        const QString danea = figli(esporta(u"Danea"_s, ordine), u"//Document"_s);
        QVERIFY2(danea.contains(u" CustomerPec= DeliveryName=Deposito DeliveryAddress=Via Po 2 DeliveryPostcode=20900 "
                                "DeliveryCity=Monza DeliveryProvince=MB DeliveryCountry=Italia Numbering="_s),
                 qPrintable(danea));
        const QString readyPro = esporta(u"ReadyPro"_s, ordine);
        QCOMPARE(figli(readyPro, u"//DestinationAddress"_s),
                 u"Name1=Deposito Address1=Via Po 2 ZipCode=20900 City=Monza Province=MB CountryCode="_s);
        QCOMPARE(figli(readyPro, u"//Payment"_s), u"Code=RB Name=Ricevuta"_s);
    }

    void aCustomerSendsInHisOwnName()
    {
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        imposta({{D::ORCHESTRA_CAUSALE_CLIENTE, u"WEB"_s}});
        const QString file = esporta(u"Orchestra"_s, ordineCampione());
        QVERIFY(figli(file, u"//head"_s)
                    .startsWith(u"type=ZELVO code=ZELVO_ORC_CLI vers=0.1 desc=Importazione Ordini ZELVO from=C01 "
                                "user=C01 mail="_s));
        QCOMPARE(xpath(file, u"string(//CODCAM)"_s), u"WEB"_s);
    }

    /// The rows' own discounts, where they lead to the total; else what they were worked out as.
    void rowsOfDaneaLeadToTheirTotal_data()
    {
        QTest::addColumn<QString>("sconti");
        QTest::addColumn<double>("quantita");
        QTest::addColumn<QString>("attesa");
        QTest::newRow("a chain") << u"S33+Q10+M5"_s << 1.0 << u"10+33+5% 5.73"_s;
        QTest::newRow("a long one") << u"S33+Q10+M5"_s << 1000.0 << u"42.72% 5728"_s;
        QTest::newRow("to a price") << u"M11.9648"_s << 1000.0 << u"11.9648% 8803.52"_s;
    }
    void rowsOfDaneaLeadToTheirTotal()
    {
        QFETCH(QString, sconti);
        QFETCH(double, quantita);
        const auto riga = OrdineProva::riga(OrdineProva::articolo(u"A"_s, 10), quantita, sconti);
        QTEST(xpath(esporta(u"Danea"_s, OrdineProva::ordine({riga})), u"concat(//Discounts, ' ', //Total)"_s),
              "attesa");
    }

    void aLineInPacksCountsPieces()
    {
        const auto riga = OrdineProva::riga(
            OrdineProva::articolo(u"A"_s, 1, 22, [](Articolo &articolo) { articolo.setUnitadimisura(u"PZ"_s); }), 72);
        riga->setUnitadimisura(u"CT"_s);
        riga->setStep(36);
        const auto ordine = OrdineProva::ordine({riga});
        QCOMPARE(xpath(esporta(u"Danea"_s, ordine), u"concat(//Um, ' ', //Qty)"_s), u"PZ 72"_s);
        QCOMPARE(xpath(esporta(u"FatturaPA"_s, ordine), u"concat(//UnitaMisura, ' ', //Quantita)"_s), u"PZ 72.00"_s);
        const QString esolver = leggi(esporta(u"Esolver"_s, ordine));
        QVERIFY2(esolver.contains(u";PZ;0,0000;0,0000;72,0000;"_s), qPrintable(esolver));
    }

    void spreadsTheAmountOverWhatItWasTakenFrom_data()
    {
        QTest::addColumn<QString>("isSuTotale");
        QTest::newRow("the total is net of it") << u"1"_s;
        QTest::newRow("it is not") << u"0"_s;
    }
    void spreadsTheAmountOverWhatItWasTakenFrom()
    {
        QFETCH(QString, isSuTotale);
        imposta({{D::DANEA_SPALMA_SCONTO, u"1"_s}, {D::ORDINE_SCONTO_IMPORTO_SU_TOTALE, isSuTotale}});
        const auto ordine = OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"A"_s, 100), 1)});
        ordine->setScontoImporto(20);
        ordine->ricalcola(false);
        QCOMPARE(xpath(esporta(u"Danea"_s, ordine), u"concat(//Discounts, ' ', //Total)"_s), u"20% 80"_s);
    }

    void spreadsAmountsThatAreASmallShare_data()
    {
        QTest::addColumn<QString>("isEspansi");
        QTest::addColumn<QString>("sconti");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("alone") << u"1"_s << u"S10+Q5"_s << u"5+0.098246+10% 10677"_s;
        QTest::newRow("combined") << u"0"_s << u"S10+Q5"_s << u"14.584% 10677"_s;
        QTest::newRow("after a rounded sum") << u"1"_s << u"S33.33+Q5"_s << u"0.132618+36.66% 7907"_s;
    }
    void spreadsAmountsThatAreASmallShare()
    {
        QFETCH(QString, isEspansi);
        QFETCH(QString, sconti);
        imposta({{D::DANEA_SPALMA_SCONTO, u"1"_s}, {D::DANEA_SCONTI_ESPANSI, isEspansi}});
        const auto ordine = OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"A"_s, 125), 100, sconti)});
        ordine->setScontoImporto(10.5);
        ordine->ricalcola(false);
        QTEST(xpath(esporta(u"Danea"_s, ordine), u"concat(//Discounts, ' ', //Total)"_s), "atteso");
    }

    void writesFatturaPA()
    {
        imposta({{D::FATTURAPA_TAG_ALLEGATI, u"1"_s},
                 {D::PROVVIGIONI_METODO, u"PROVVIGIONI_METODO_LISTINO"_s},
                 {D::PROVVIGIONI_METODO_LISTINO_VALORI, u"L1=3"_s}});
        const auto ordine = ordineCampione();
        ordine->getRighe(false).first()->setListino(u"L1"_s);
        const auto ultima = ordine->getRighe(false).last();
        ultima->setSconti(u"M-5"_s);
        ultima->setQuantita(2.125);
        const QString file = esporta(u"FatturaPA"_s, ordine);
        QCOMPARE(figli(file, u"//DatiTrasmissione"_s),
                 u"ProgressivoInvio=18001 FormatoTrasmissione=FPR12 CodiceDestinatario=0000000"_s);
        QCOMPARE(figli(file, u"//CessionarioCommittente//IdFiscaleIVA"_s), u"IdPaese=IT IdCodice=01234567890"_s);
        QCOMPARE(xpath(file, u"count(//*[not(node())])"_s), u"0"_s); // the schema allows no empty element
        QCOMPARE(
            figli(file, u"//DettaglioLinee[1]"_s),
            u"NumeroLinea=1 Descrizione=Caffè Quantita=3.00 PrezzoUnitario=10.00 PrezzoTotale=25.65 AliquotaIVA=22.00"_s);
        QCOMPARE(
            figli(file, u"//DettaglioLinee[1]/*"_s),
            u"CodiceTipo=Codice CodiceValore=A Tipo=SC Percentuale=10.00 Tipo=SC Percentuale=5.00 TipoDato=AgeVal "
            "RiferimentoNumero=0.7695 TipoDato=AgePerc RiferimentoNumero=3.00 TipoDato=AgeCod RiferimentoTesto=ag1 "
            "TipoDato=NotaOrd RiferimentoTesto=urgente TipoDato=Telefono TipoDato=Email TipoDato=NotaRiga "
            "RiferimentoTesto=fragile"_s);
        QCOMPARE(
            figli(file, u"//DatiRiepilogo"_s),
            u"AliquotaIVA=22.00 ImponibileImporto=45.65 Imposta=10.04 AliquotaIVA=10.00 ImponibileImporto=8.93 Imposta=0.89"_s);
        QCOMPARE(xpath(file, u"concat(//DettaglioLinee[3]/Quantita, ' ', //DettaglioLinee[3]/PrezzoTotale)"_s),
                 u"2.125 8.93"_s);
        QCOMPARE(figli(file, u"//DettaglioLinee[3]/ScontoMaggiorazione"_s), u"Tipo=MG Percentuale=5.00"_s);
        const QByteArray allegato = QByteArray::fromBase64(xpath(file, u"string(//Attachment)"_s).toLatin1());
        QVERIFY(allegato.startsWith(R"(<?xml version="1.0" encoding="utf-16"?><Fatturaelettronicainfo )"));
        QVERIFY(allegato.contains("<Fileidentity>" + QFileInfo(file).fileName().toUtf8() + "</Fileidentity>"));
    }

    /// Quantity, unit price, discounts and total of a line.
    void linesOfAnInvoiceAddUp_data()
    {
        QTest::addColumn<double>("prezzo");
        QTest::addColumn<double>("quantita");
        QTest::addColumn<QString>("sconti");
        QTest::addColumn<QString>("attesa");
        QTest::newRow("discounts one by one") << 10.0 << 4.0 << u"S10+Q5"_s << u"4.00 10.00 SC 10.00% SC 5.00% 34.20"_s;
        QTest::newRow("their sum was rounded")
            << 100.0 << 1000.0 << u"S33.33+Q5"_s << u"1000.00 100.00 SC 36.66% 63340.00"_s;
        QTest::newRow("a return") << 10.0 << -3.0 << u"M10"_s << u"3.00 -10.00 SC 10.00% -27.00"_s;
        QTest::newRow("twice the price") << 10.0 << 2.0 << u"M-100"_s << u"2.00 10.00 MG 100.00% 40.00"_s;
        QTest::newRow("more than twice") << 10.0 << 2.0 << u"M-150.5"_s << u"2.00 10.00 MG 15.05 50.10"_s;
        QTest::newRow("more than twice, returned") << 10.0 << -2.0 << u"M-150"_s << u"2.00 -10.00 SC 15.00 -50.00"_s;
    }
    void linesOfAnInvoiceAddUp()
    {
        QFETCH(double, prezzo);
        QFETCH(double, quantita);
        QFETCH(QString, sconti);
        const auto ordine =
            OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"A"_s, prezzo), quantita, sconti)});
        QString linea = xpath(esporta(u"FatturaPA"_s, ordine),
                              u"//Quantita | //PrezzoUnitario | //PrezzoTotale | //DettaglioLinee/*/Tipo | "
                              "//DettaglioLinee/*/Importo | //Percentuale"_s);
        linea.replace(u"</Percentuale>"_s, u"% "_s).replace(QRegularExpression(u"<[^>]*>"_s), u" "_s);
        QTEST(linea.simplified(), "attesa");
    }

    void writesTextsAsTheSchemaTakesThem()
    {
        const auto ordine = ordineCampione(u" & <b> l’“École” – 5 € … ő Ł e\u0300 🎁\r\nIJ"_s);
        const auto cliente = ordine->getCliente();
        cliente->setIgnoraControlli(true);
        cliente->setProvincia(u"mi"_s);
        cliente->setCodiceFiscale(u"rssmra80a01f205x"_s);
        cliente->setCodiceFattura(u"abc12de"_s);
        cliente->salva();
        ordine->getRighe(false).first()->setUnitadimisura(u"m² è"_s);
        ordine->setNota(u"Suonare due volte, poi salire al primo piano e chiedere della signora Elena 🎁"_s);
        ordine->getRigheFuoriMagazzino().first()->setNota(u"🎁"_s);
        const QString file = esporta(u"FatturaPA"_s, ordine);
        QCOMPARE(xpath(file, u"string(//DettaglioLinee[1]/Descrizione)"_s),
                 u"Caffè & <b> l'\"École\" - 5 EUR ... o L è IJ"_s);
        QCOMPARE(figli(file, u"//CessionarioCommittente/DatiAnagrafici"_s), u"CodiceFiscale=RSSMRA80A01F205X"_s);
        QCOMPARE(xpath(file, u"concat(//CessionarioCommittente//Provincia, ' ', //CodiceDestinatario, ' ', "
                             "//UnitaMisura, ' ', //DettaglioLinee[last()]/Descrizione)"_s),
                 u"MI ABC12DE m2 e -"_s);
        QCOMPARE(figli(file, u"//AltriDatiGestionali[TipoDato='NotaOrd']"_s),
                 u"TipoDato=NotaOrd RiferimentoTesto=Suonare due volte, poi salire al primo piano e chiedere "
                 "TipoDato=NotaOrd RiferimentoTesto=della signora Elena"_s);

        cliente->setCodiceFattura(u"Ditta@PEC.example"_s);
        cliente->salva();
        QCOMPARE(xpath(esporta(u"FatturaPA"_s, ordine), u"string(//CodiceDestinatario)"_s), u"Ditta@PEC.example"_s);
    }

    void anInvoiceSaysWhyALineBearsNoVAT()
    {
        const auto riga = [](const QString &codice, double aliquota, const QString &codiceIva) {
            return OrdineProva::riga(
                OrdineProva::articolo(codice, 10, aliquota, [&](Articolo &a) { a.setCodiceIva(codiceIva); }), 1);
        };
        const auto esente = riga(u"D"_s, 22, u"N4"_s); // the customer's own rate
        esente->setAliquotaIva(0);
        const QString file =
            esporta(u"FatturaPA"_s, OrdineProva::ordine({riga(u"A"_s, 0, u"N4"_s), riga(u"B"_s, 0, u"N2.2"_s), esente,
                                                         riga(u"C"_s, 0, u"N4"_s), riga(u"E"_s, 0, u"esente"_s)}));
        QCOMPARE(xpath(file, u"count(//DettaglioLinee/Natura)"_s), u"3"_s);
        QCOMPARE(figli(file, u"//DatiRiepilogo"_s), u"AliquotaIVA=0.00 Natura=N4 ImponibileImporto=20.00 Imposta=0.00 "
                                                    "AliquotaIVA=0.00 Natura=N2.2 ImponibileImporto=10.00 Imposta=0.00 "
                                                    "AliquotaIVA=0.00 ImponibileImporto=20.00 Imposta=0.00"_s);
    }

    void anInvoiceCutsNoCode()
    {
        const QString lungo = u"CAMICIA-"_s.repeated(6);
        const QString file = esporta(
            u"FatturaPA"_s, OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(lungo, 10), 1),
                                                 OrdineProva::riga(OrdineProva::articolo(lungo.left(35), 10), 1)}));
        QCOMPARE(figli(file, u"//CodiceArticolo"_s), u"CodiceTipo=Codice CodiceValore="_s + lungo.left(35));
        QCOMPARE(figli(file, u"//AltriDatiGestionali[TipoDato='Codice']"_s),
                 u"TipoDato=Codice RiferimentoTesto="_s + lungo);
    }

    void anyInvoiceIsValidAndAddsUp()
    {
        constexpr int FATTURE = 500;
        QRandomGenerator caso(20240305);
        const auto scegli = [&caso](const auto &valori) {
            return valori[qsizetype(caso.bounded(quint32(std::size(valori))))];
        };
        const QStringList sconti{{},
                                 {},
                                 {},
                                 u"S10"_s,
                                 u"S10+Q5"_s,
                                 u"S33.33+Q5+M2.5"_s,
                                 u"M12.3456"_s,
                                 u"M-50"_s,
                                 u"M-150"_s,
                                 u"S10+M-237.5"_s,
                                 u"N0"_s,
                                 u"M100"_s};
        const QStringList note{{},
                               {},
                               u"l’ho promesso “subito” 👍🏽 – 12 €…"_s,
                               u"Двери e 10 ½ m²\r\nŁódź "_s.repeated(12)};
        const QStringList partiteIva{u"01234567890"_s, u"it01234567890"_s, u"DE811907980"_s, u"ATU 12345678"_s,
                                     u"fr40303265045"_s};
        // Each form of free goods, by the settings that ask for it.
        const QStringList omaggi{u"OMAGGI_LEGACY_NEGATIVO=0"_s, u"OMAGGI_GESTIONE_NUOVA=1"_s,
                                 u"OMAGGI_SCONTO_PADRE=1"_s, u"OMAGGI_LEGACY_NEGATIVO=1"_s,
                                 u"OMAGGI_LEGACY_NEGATIVO_IMPORTO=1"_s};
        OrdineProva::imposta(u"QUANTITA_NEGATIVA=1 SpeseSpedizioneAbilitate=1"_s);

        ListaDi<Articolo> articoli;
        for (int i = 0; i < 20; ++i) {
            const double prezzo = caso.bounded(1, 100'000) / scegli(std::array{100.0, 100.0, 1000.0});
            articoli << OrdineProva::articolo(u"K%1"_s.arg(i).repeated(i % 15 + 1), prezzo,
                                              scegli(std::array{22, 10, 4, 0}), [&](Articolo &a) {
                                                  a.setDescrizione(u"Caffè n° "_s + scegli(note));
                                                  a.setCodiceIva(scegli(QStringList{u"N1"_s, u"N3.6"_s, u"N7"_s}));
                                              });
        }
        ListaDi<Soggetto> clienti;
        for (const QString &partitaIva : partiteIva) {
            clienti << OrdineProva::cliente(u"“Dvořák” & Figli "_s.repeated(clienti.size() + 1),
                                            [&](Soggetto &cliente) {
                                                cliente.setIndirizzo(u"Via dell’Orso 1 "_s + scegli(note));
                                                cliente.setCap(u"20100"_s);
                                                cliente.setComune(u"Milano"_s);
                                                cliente.setProvincia(u"mi"_s);
                                                cliente.setPartitaIva(partitaIva);
                                                cliente.setCodiceFattura(scegli(QStringList{{}, u"abc12de"_s}));
                                            });
        }

        QStringList file;
        for (int numero = 0; numero < FATTURE; ++numero) {
            if (numero % (FATTURE / omaggi.size()) == 0)
                OrdineProva::imposta(omaggi[numero / (FATTURE / omaggi.size())]);
            bool isSemplice = true; // no discount, costs or gifts
            ListaDi<RigaOrdine> righe;
            for (int i = caso.bounded(1, 8); i > 0; --i) {
                const double quantita = caso.bounded(-20, 200) / scegli(std::array{1.0, 1.0, 8.0});
                const double omaggio = caso.bounded(5) == 0 ? caso.bounded(-3, 4) : 0;
                righe << OrdineProva::riga(scegli(articoli), quantita, scegli(sconti), omaggio);
                righe.last()->setNota(scegli(note));
                righe.last()->setUnitadimisura(scegli(QStringList{{}, u"m²"_s}));
                isSemplice = isSemplice && omaggio == 0 && righe.last()->getScontoLegacy() != 100;
            }
            righe << OrdineProva::rigaFuoriMagazzino(u"Montaggio 🔧"_s, caso.bounded(100));
            const auto ordine = OrdineProva::ordine(righe, scegli(clienti));
            ordine->setNumeroOrdine(202400001 + numero);
            ordine->setNota(scegli(note));
            if (caso.bounded(4) == 0) {
                isSemplice = false;
                ordine->setScontoPercentuale(caso.bounded(20));
                ordine->setScontoImporto(caso.bounded(20));
                ordine->setSpeseSpedizione(caso.bounded(20), true);
            }
            ordine->ricalcola(false, true);
            file << esporta(u"FatturaPA"_s, ordine);

            QCOMPARE(getErroreDiSomma(file.last(), isSemplice), QString());
        }

        if (getSchemaFattura().isEmpty())
            QSKIP("Only the sums were checked. The build's ZELVO_SCHEMA_FATTURA names the official schema's folder");
        const QDir schema(getSchemaFattura());
        qputenv("XML_CATALOG_FILES", schema.filePath(u"catalog.xml"_s).toUtf8());
        const QString esito = esegui(
            u"xmllint"_s,
            QStringList{u"--nonet"_s, u"--noout"_s, u"--schema"_s, schema.filePath(u"fatturapa-1.2.2.xsd"_s)} + file);
        QVERIFY2(!esito.startsWith(u"FAILED"_s), qPrintable(esito.left(3000)));
    }

    void writesReadyPro()
    {
        const auto ordine = ordineCampione();
        ordine->setTipoPagamento(u"RB30"_s);
        ordine->setSpeseSpedizione(7.5, true);
        const QString file = esporta(u"ReadyPro"_s, ordine);
        QCOMPARE(figli(file, u"//Payment"_s), u"Code=RB30 Name=RB30"_s);
        QCOMPARE(
            figli(file, u"//WebOrderRow[1]"_s),
            u"RowType=Product Quantity=3 Price=10 PriceIncludingVAT=12.2 DiscountPercent=14.5 Notes=fragile OrderDetailRef=A"_s);
        QCOMPARE(figli(file, u"//WebOrderRow[position() = 1 or position() = 4]/Tax"_s), u"Code=I22 PercentAmount=22"_s);
        QCOMPARE(figli(file, u"//WebOrderRow[5]"_s), u"RowType=ShippingExpenses Quantity=1 Price=7.5"_s);
    }

    void writesOrchestra()
    {
        const auto ordine = ordineCampione();
        ordine->setTipoDocumento(u"FI"_s, false);
        const QString file = esporta(u"Orchestra"_s, ordine);
        QVERIFY(
            figli(file, u"//head"_s)
                .startsWith(
                    u"type=ZELVO code=ZELVO_VEN vers=0.1 desc=ORDINI MARVEN - ZELVO from=Anna Neri user=AG1 date="_s));
        QCOMPARE(xpath(file, u"concat(count(//field), ' ', //CODCAM, ' ', //row[4]/RECNUM)"_s), u"32 Fg1 2"_s);
        QVERIFY(leggi(file).contains(u"<CODCAT></CODCAT>"_s) && !leggi(file).contains(u"/>"_s));

        QFile::remove(file);
        ordine->setCliente(OrdineProva::cliente(u"Verdi"_s).get());
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, esporta(u"Orchestra"_s, ordine));
        QVERIFY(!QFile::exists(file));
    }

    void leavesNoHalfFileOnAFullDisk()
    {
        const auto ordine = ordineCampione();
        int falliti = 0;
        {
            const DiscoPieno disco(20);
            for (const QString &formato : {u"Excel"_s, u"Danea"_s, u"Pipe"_s, u"Sicilware"_s}) {
                try {
                    esporta(formato, ordine);
                } catch (const Errore &) {
                    ++falliti;
                }
            }
        }
        QCOMPARE(falliti, 4);
        QVERIFY(QDir(percorso({})).isEmpty());
    }
};

PROVA(FormatiFileTest);
#include "FormatiFileTest.moc"
