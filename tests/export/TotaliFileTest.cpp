/*
 * Random orders are written in ten file formats, and each file is read back as its receiver would
 * read it, to check that it adds up to the order's own total to the cent. Each reader turns its
 * format into rows of three texts, and getTotale does the sums on them, so the arithmetic is the
 * same whatever the format. Nine formats are checked as soon as an order is written. The workbooks
 * are set aside and read together after the last order, then matched to the saved totals by
 * position.
 */
#include "ImmissioneProva.h"
#include "Prova.h"
#include "common/HelperNumber.h"
#include "common/file/HelperXML.h"
#include "control/ciclo/FornitoreFile.h"
#include "export/DocumentiProva.h"
#include "export/formati/FormatiFile.h"
#include "export/formati/FornitoreFileXML.h"
#include "objects/prezzi/Sconto.h"

#include <QRandomGenerator>

/// What a company's software makes of the files: it takes each row's discounts off, one after the other.
class TotaliFileTest : public DocumentiProva
{
    Q_OBJECT

    /// Quantity, price and discounts as they are written, as in "3", "10.00", "10+5%".
    using RigaLetta = QStringList;
    using Lettore = std::function<QList<RigaLetta>(const QString &file)>;

    // Each discount comes off what the one before it left: 3 at 10.00 with "10+5%" goes from 30 to
    // 27 to 25.65. A blank discount text still splits into one blank piece, so this relies on
    // parse reading that as 0.
    static double getTotale(const QList<RigaLetta> &righe)
    {
        double totale = 0;
        for (const RigaLetta &riga : righe) {
            double netto = HelperNumber::parse(riga.value(0)) * HelperNumber::parse(riga.value(1));
            for (const QString &sconto : riga.value(2).remove(u'%').split(u'+'))
                netto -= netto * HelperNumber::parse(sconto) / 100;
            // Each row is rounded before it is added; rounding only the sum could end a cent away.
            totale += HelperNumber::arrotondaTotale(netto);
        }
        return HelperNumber::arrotondaTotale(totale);
    }

    /// The fields at these positions, from 1, of the records that begin so.
    static Lettore testo(const QString &inizio, QChar separatore, const QList<int> &posti)
    {
        // The captures are copies because the reader is called long after the arguments of testo
        // are gone.
        return [=](const QString &file) {
            QList<RigaLetta> righe;
            for (const QString &record : HelperFile::getStringaDaFile(file).split(u"\r\n"_s, Qt::SkipEmptyParts)) {
                const QStringList campi = record.split(separatore);
                if (!record.startsWith(inizio))
                    continue;
                righe.append(RigaLetta());
                // A record with too few fields gives blank texts here instead of an index out of
                // range.
                for (const int posto : posti)
                    righe.last() << campi.value(posto - 1);
            }
            return righe;
        };
    }
    // The element names are kept as bare pointers, so pass literals or other text that outlives
    // the reader. Their order must be quantity, price, discounts, as getTotale takes them by
    // position.
    static Lettore xml(const char *riga, const std::array<const char *, 3> &campi)
    {
        return [=](const QString &file) {
            QList<RigaLetta> righe;
            // The nodes found below point into this document, so it has to live until the loop
            // ends.
            const DocumentoXML documento = HelperXML::getXMLdaFileSincrono(file);
            for (const pugi::xpath_node &nodo : documento->select_nodes(riga)) {
                righe.append(RigaLetta());
                for (const char *campo : campi)
                    righe.last() << HelperXML::getString(nodo.node(), campo);
            }
            return righe;
        };
    }
    /// With VAT, which the company takes out again.
    static QList<RigaLetta> leggiSicilware(const QString &file)
    {
        // The price goes back into the row as text, so that getTotale can treat it like the
        // others: 12.20 becomes 10.
        QList<RigaLetta> righe = testo({}, u'\t', {2, 3, 4})(file);
        for (RigaLetta &riga : righe)
            riga[1] = HelperNumber::getTesto(HelperNumber::parse(riga[1]) / 1.22);
        return righe;
    }
    /// An invoice may also take an amount off each piece.
    static QList<RigaLetta> leggiFattura(const QString &file)
    {
        QList<RigaLetta> righe;
        const DocumentoXML documento = HelperXML::getXMLdaFileSincrono(file);
        for (const pugi::xpath_node &nodo : documento->select_nodes("//DettaglioLinee")) {
            // The discounts are worked into the price one element at a time, a percentage being
            // taken on the price reached so far: 10.00 less 10% and then 5% gives 9.00 and then
            // 8.55. The row therefore leaves with no discounts, or getTotale would take them off
            // twice.
            double prezzo = HelperXML::getNumber(nodo.node(), "PrezzoUnitario");
            for (const ElementoXML &sconto : nodo.node().children("ScontoMaggiorazione"))
                prezzo -= HelperXML::getNumber(sconto, "Importo")
                          + prezzo * HelperXML::getNumber(sconto, "Percentuale") / 100;
            righe << RigaLetta{HelperXML::getString(nodo.node(), "Quantita"), HelperNumber::getTesto(prezzo), {}};
        }
        return righe;
    }
    /// The last three columns of each sheet, all sheets in one go.
    static QList<QList<RigaLetta>> leggiFogli(const QStringList &file)
    {
        // The script prints one line for each workbook, without its heading row, with ";" between
        // rows and "|" between cells. An empty cell comes out as the word None.
        const QString lettore = uR"(
import sys, openpyxl
for name in open(sys.argv[1]).read().split('\n'):
    rows = list(openpyxl.load_workbook(name).active.iter_rows(values_only=True))[1:]
    print(';'.join('|'.join(str(value) for value in row[-3:]) for row in rows))
)"_s;
        // The names travel in a file beside the first workbook, so the command stays short however
        // many there are. The list must not be empty.
        const QString elenco = QFileInfo(file.first()).path() + u"/fogli"_s;
        HelperFile::scriviStringaSuFile(elenco, file.join(u'\n'));
        QList<QList<RigaLetta>> fogli;
        const QStringList letti = esegui(u"/usr/bin/python3"_s, {u"-c"_s, lettore, elenco}).split(u'\n');
        for (const QString &foglio : letti) {
            fogli.append(QList<RigaLetta>());
            for (const QString &riga : foglio.split(u';'))
                fogli.last() << riga.split(u'|');
        }
        return fogli;
    }

private Q_SLOTS:
    // The readers are not told which settings are in force, so the same reading has to give the
    // right total under each of these rows.
    void everyFileAddsUp_data()
    {
        QTest::addColumn<Impostazioni>("impostazioni");
        QTest::newRow("as it comes") << Impostazioni();
        QTest::newRow("for people of commas") << Impostazioni{{D::SCONTI_RAPPRESENTA_EXPORT, u"1"_s},
                                                              {D::PIPE_SEPARATORE_PUNTO, u"0"_s},
                                                              {D::DANEA_SCONTI_ESPANSI, u"0"_s}};
        QTest::newRow("with discounts as texts") << Impostazioni{{D::PIPE_SCONTO_TESTUALE, u"1"_s}};
        QTest::newRow("with free goods credited") << Impostazioni{
            {D::OMAGGI_LEGACY_NEGATIVO, u"1"_s}, {D::OMAGGI_ALIQUOTA_ZERO, u"1"_s}, {D::OMAGGI_PIPE_LEGACY, u"1"_s}};
    }
    void everyFileAddsUp()
    {
        constexpr int ORDINI = 170;
        QFETCH(Impostazioni, impostazioni);
        apri();
        ImmissioneProva::apri(u"SCONTI_ABILITATI=1"_s);
        const QString modello = u"modello.xml"_s;
        // These settings are common to all the data rows and share no key with them. The
        // placeholders stand in the order quantity, price, discounts, which the readers count on.
        impostazioni.insert({{D::CODICE_AGENTE_DANEA, u"ag1"_s},
                             {D::DESCRIZIONE_EXPORTCSV_RIGA, u"[qtyn];[pric];[scor]"_s},
                             {D::EXCEL_INTESTAZIONE, u"A;B;C"_s},
                             {D::EXCEL_RIGA, u"[qtyn];[pric];[scos]"_s},
                             {D::FORNITORE_XML_PATTERN, modello}});
        imposta(impostazioni);
        // The element names r, q, p and s are the ones the XML entry below looks for, so change
        // them together.
        HelperFile::scriviStringaSuFile(
            FornitoreFileXML::getFileModello(modello),
            u"<o>\n<!-- xri -->\n<r><q>[qtyn]</q><p>[pric]</p><s>[scrs]</s></r>\n<!-- xor -->\n</o>"_s);
        // The name serves both to build the writer's class name and to name the file. Excel is
        // left out because its files are read in one batch at the end.
        const std::pair<QString, Lettore> formati[] = {
            {u"Danea"_s, xml("//Row", {"Qty", "Price", "Discounts"})},
            {u"Esolver"_s, testo(u"RIG"_s, u';', {24, 25, 26})},
            {u"FatturaPA"_s, leggiFattura},
            {u"Orchestra"_s, xml("//row[@table='ORD_MVR']", {"QUANTITA", "IMPORTO", "SCOCLI"})},
            {u"Pipe"_s, testo(u"99"_s, u'|', {7, 8, 9})},
            {u"ReadyPro"_s, xml("//WebOrderRow", {"Quantity", "Price", "DiscountPercent"})},
            {u"Sicilware"_s, leggiSicilware},
            {u"SimpleCSV"_s, testo({}, u';', {1, 2, 3})},
            {u"XML"_s, xml("//r", {"q", "p", "s"})},
        };

        // The fixed seed makes a failure come back on the next run. Adding or moving a draw
        // changes all the orders after it.
        QRandomGenerator caso(20240305);
        const auto scegli = [&caso](const QStringList &valori) { return valori[caso.bounded(int(valori.size()))]; };
        ListaDi<Articolo> articoli;
        // The upper bound is excluded, so prices go from 1.00 to 999.99.
        for (int i = 0; i < 12; ++i)
            articoli << OrdineProva::articolo(u"K%1"_s.arg(i), caso.bounded(100, 100'000) / 100.0);
        for (const char *regola : {"articolo = 'K1', sconti = '33.33'", "articolo = 'K2', minimo = 5, sconti = '12.5'",
                                   "articolo = 'K3', prezzo = 7.77"})
            ImmissioneProva::inserisci<Sconto>(QString::fromLatin1(regola));
        ListaDi<Soggetto> clienti;
        for (const QString &sconti : {u""_s, u"S10+S5"_s}) {
            clienti << OrdineProva::cliente(u"Rossi"_s, [&](Soggetto &cliente) {
                cliente.setPartitaIva(u"01234567890"_s);
                cliente.setSconti(sconti);
            });
        }

        QStringList fogli;
        QList<double> totali;
        int conDecimali = 0, concatenati = 0;
        // An order gets one to five rows through the entry calls, then one added directly with a
        // quantity from -2.000 to 9.999.
        for (int numero = 0; numero < ORDINI; ++numero) {
            const auto ordine = std::make_shared<Ordine>();
            ordine->setNumeroOrdine(202400001 + numero);
            // The entry calls below are not given an order, so this one must be made current
            // before them.
            Ordini::setOrdine(ordine);
            Ordini::setCliente(*clienti[caso.bounded(2)]);
            for (int i = caso.bounded(1, 6); i > 0; --i) {
                const Articolo &articolo = *articoli[caso.bounded(int(articoli.size()))];
                const double listino = articolo.getPrezzo();
                AggiuntaOrdine::setImageDescriptorCorrente(ImmissioneProva::tessera(articolo.getCodice()));
                // This keeps a row under 10,000 at list price: an article at 999.99 gets at most 9
                // pieces, one at 1.00 up to 9999. The floor of 2 keeps the range from being empty.
                const int pezzi = caso.bounded(1, std::max(2, int(10'000 / listino)));
                AggiuntaOrdine::modificataQuantita(0, QString::number(pezzi), {});
                // A quarter of the rows stay as they come, a quarter get a typed discount, and
                // half get a typed price from 50% to 104% of the list, so at times above it.
                switch (caso.bounded(4)) {
                case 0:
                    break;
                case 1:
                    AggiuntaOrdine::modificatoSconto(scegli({u"10"_s, u"3"_s, u"33+10+5"_s, u"7,5+2,5"_s}), false);
                    break;
                default:
                    AggiuntaOrdine::modificatoPrezzoManuale(
                        HelperNumber::getTesto(HelperNumber::arrotonda(listino * caso.bounded(50, 105) / 100, 2)),
                        false);
                }
                AggiuntaOrdine::inserisciRighe({}, false);
            }
            // By weight, some of it free, and at times brought back
            ordine->aggiungiRiga(
                OrdineProva::riga(articoli[caso.bounded(int(articoli.size()))], caso.bounded(-2000, 10'000) / 1000.0,
                                  scegli({u""_s, u"S33.33+M2.5"_s, u"M11.9648+O5"_s}), caso.bounded(-2, 3)));
            ordine->ricalcola(false);
            double totale = 0;
            for (const auto &riga : ordine->getRighe()) {
                totale += riga->getPrezzoTotaleScontato();
                // This counts rows whose discount has three decimals or more, such as 11.9648,
                // where rounding is most likely to go astray.
                conDecimali += riga->getSconti().contains(QRegularExpression(uR"(\.\d{3})"_s));
                concatenati += riga->getSconti().contains(u'+');
            }
            totali << HelperNumber::arrotondaTotale(totale);

            for (const auto &[formato, leggi] : formati) {
                // The path is the same for each order, so a writer has to replace the previous
                // file, not add to it.
                const QString file = percorso(formato);
                FormatiFile::crea(QString(u"FornitoreFile"_s + formato))->esporta(ordine, file);
                const double letto = getTotale(leggi(file));
                // Comparing doubles exactly works because both sides end with the same rounding to
                // a total.
                QVERIFY2(letto == totali.last(),
                         qPrintable(u"%1: %2 for %3 of %4\n%5"_s.arg(formato)
                                        .arg(letto, 0, 'f', 2)
                                        .arg(totali.last(), 0, 'f', 2)
                                        .arg(ImmissioneProva::righe(), HelperFile::getStringaDaFile(file))));
            }
            // Unlike the other files, workbooks need a name of their own, since they must all
            // still be there after the loop.
            fogli << percorso(u"%1.xlsx"_s.arg(numero));
            FormatiFile::crea(u"FornitoreFileExcel")->esporta(ordine, fogli.last());
        }
        const QList<QList<RigaLetta>> letti = leggiFogli(fogli);
        // A missing sheet reads as no rows and a total of 0, so it fails against an order that is
        // worth something.
        for (int numero = 0; numero < ORDINI; ++numero)
            QCOMPARE(getTotale(letti.value(numero)), totali[numero]);
        // Rows are counted here, not orders: with 170 orders, at least 43 rows of each kind are
        // needed.
        QVERIFY(conDecimali > ORDINI / 4 && concatenati > ORDINI / 4); // or nothing was tried
    }
};

PROVA(TotaliFileTest);
#include "TotaliFileTest.moc"
