#include "export/pdf/OrdinePDF.h"
#include "AziendaEsempio.h"
#include "DiscoPieno.h"
#include "FotoGirata.h"
#include "Prova.h"
#include "ServerProva.h"
#include "common/HelperNumber.h"
#include "common/preferenze/CartellaImmagini.h"
#include "common/testi/MCatalogo.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ordini/Ordini.h"
#include "export/DocumentiProva.h"
#include "export/pdf/ArticoloPDF.h"
#include "export/pdf/CodiceABarre.h"
#include "export/pdf/ColonnePDF.h"
#include "export/pdf/FoglioOrdine.h"
#include "export/pdf/StampaVirtualeBD.h"
#include "export/pdf/StampaVirtualePDF.h"
#include "export/pdf/VarianteVirtuale.h"
#include "objects/articoli/ImageDescriptor.h"

#define ZX_USE_UTF8
#include <ZXing/ReadBarcode.h>

class OrdinePDFTest : public DocumentiProva
{
    Q_OBJECT

    using Segno = StampaVirtuale::Segno;

    /// Keeps the pages and makes no file of them.
    struct SoloSegni : StampaVirtualePDF
    {
        void prepara() override { }
        void save(const QString &) override { }
    };

    QString file() const { return percorso(u"ordine.pdf"_s); }
    Ascolto crea(const std::shared_ptr<Ordine> &ordine, const std::shared_ptr<StampaVirtuale> &stampa = {})
    {
        Ascolto ascolto;
        {
            OrdinePDF documento;
            documento.setListener(ascolto.listener());
            documento.setStampaVirtuale(stampa);
            documento.creaPDFAsincrono(ordine, file());
        }
        ascolto.attendi();
        return ascolto;
    }
    QList<StampaVirtuale::Pagina> impagina(const std::shared_ptr<Ordine> &ordine)
    {
        const auto stampa = std::make_shared<SoloSegni>();
        crea(ordine, stampa);
        return stampa->getPagine();
    }
    /// The words that poppler finds within a rectangle of the first page, in millimetres.
    QString leggi(const QRect &area = {0, 0, 210, 297}) const
    {
        const auto pixel = [](int mm) { return QString::number(mm * 10); };
        return esegui(u"pdftotext"_s,
                      {u"-layout"_s, u"-l"_s, u"1"_s, u"-r"_s, u"254"_s, u"-x"_s, pixel(area.x()), u"-y"_s,
                       pixel(area.y()), u"-W"_s, pixel(area.width()), u"-H"_s, pixel(area.height()), file(), u"-"_s})
            .simplified();
    }
    /// The object number of each picture that is drawn.
    QStringList getImmagini() const
    {
        QStringList oggetti;
        for (const QString &riga : esegui(u"pdfimages"_s, {u"-list"_s, file()}).split(u'\n')) {
            if (const QStringList campi = riga.split(u' ', Qt::SkipEmptyParts); campi.value(2) == u"image"_s)
                oggetti << campi.value(10);
        }
        return oggetti;
    }
    static QImage getFoto()
    {
        QImage foto(300, 200, QImage::Format_RGB32);
        foto.fill(Qt::darkCyan);
        return foto;
    }
    static QString salvaFoto(const QString &file)
    {
        getFoto().save(file);
        return file;
    }
    static QString salvaNelCatalogo(const QString &nome)
    {
        return salvaFoto(PreferenzeStaticheCommon::cartellaImmagini + u'/' + nome);
    }
    static QImage getFirma(int larghezza = 200)
    {
        QImage firma(larghezza, 100, QImage::Format_RGB32);
        firma.fill(Qt::blue);
        return firma;
    }
    static ListaDi<RigaOrdine> getRighe(int numero, const std::function<void(int, Articolo &)> &altro = {})
    {
        ListaDi<RigaOrdine> righe;
        for (int i = 0; i < numero; ++i) {
            const auto completa = [&](Articolo &articolo) {
                if (altro)
                    altro(i, articolo);
            };
            righe << OrdineProva::riga(OrdineProva::articolo(u"K%1"_s.arg(i), 10, 22, completa), 1);
        }
        return righe;
    }
    StampaVirtuale::Pagina getPrimaPagina(const std::shared_ptr<Ordine> &ordine) { return impagina(ordine).first(); }
    /// Where its pictures stand.
    QList<QRectF> getPosti(const std::shared_ptr<Ordine> &ordine)
    {
        QList<QRectF> posti;
        for (const Segno &segno : getPrimaPagina(ordine)) {
            if (segno.tipo == Segno::Immagine)
                posti << segno.area;
        }
        return posti;
    }

    /// What leaves the page, lies on something else or touches the frame above it; "" for nothing.
    static QString getDifetto(const StampaVirtuale::Pagina &pagina)
    {
        QList<QRectF> occupate;
        QList<QRectF> cornici;
        for (const Segno &segno : pagina) {
            if (segno.tipo == Segno::Testo || segno.tipo == Segno::Linea)
                continue;
            const QRectF area = segno.area.adjusted(0.01, 0.01, -0.01, -0.01);
            const auto isSopra = [](const QRectF &sopra) {
                return [sopra](const QRectF &altra) { return altra.intersects(sopra); };
            };
            if (!QRectF(0, 0, 210, 295).contains(area) || std::ranges::any_of(occupate, isSopra(area))
                || (!segno.stile.isBordo && std::ranges::any_of(cornici, isSopra(area.adjusted(0, -0.9, 0, 0)))))
                return u"\"%1\" at %2, %3"_s.arg(segno.testo).arg(area.x()).arg(area.y());
            occupate << area;
            if (segno.stile.isBordo)
                cornici << area;
        }
        return {};
    }

private Q_SLOTS:
    void init() { apri(); }

    void hasItsFiguresAtTheirPlaces()
    {
        imposta({{D::NOME_DITTA, u"Latteria Attiva"_s}});
        const auto ordine = ordineCampione();
        QCOMPARE(crea(ordine).completati, 1);
        QVERIFY(!esegui(u"qpdf"_s, {u"--check"_s, file()}).startsWith(u"FAILED"_s));
        QVERIFY(!esegui(u"pdffonts"_s, {file()}).contains(QRegularExpression(u"Identity-H +no"_s)));
        QCOMPARE(leggi({9, 26, 80, 9}), u"Latteria Attiva"_s);
        QCOMPARE(leggi({94, 11, 110, 5}), u"Cliente (C01): Rossi"_s);
        QCOMPARE(leggi({9, 67, 100, 4}), u"Bozza Ordine:"_s);
        QCOMPARE(leggi({0, 80, 210, 4}), u"Codice Descrizione UM Quantità Prezzo Sconti Scontato Totale"_s);
        QCOMPARE(leggi({135, 85, 75, 4}), u"10,00 5+10 8,55 25,65"_s);
        QCOMPARE(leggi({185, 85, 20, 20}), u"25,65 0,00 10,00 20,00"_s);
        QCOMPARE(leggi({15, 240, 190, 4}), u"Note: urgente"_s);
        QCOMPARE(leggi({125, 252, 65, 4}), u"Totale scontato: 55,65"_s);
        QVERIFY(leggi({125, 256, 65, 30})
                    .endsWith(u"Totale con IVA: "_s + HelperNumber::rappresentaTotale(ordine->getTotaleIvato())));
    }

    void keepsWideTextsWithinTheirColumn()
    {
        const QString larga(42, u'W');
        crea(OrdineProva::ordine(getRighe(1, [&](int, Articolo &articolo) { articolo.setDescrizione(larga); })));
        QCOMPARE(leggi({29, 85, 78, 4}), larga);
    }

    void leavesOutWhatNoFontCanDraw_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::addColumn<QString>("scritto");
        QTest::newRow("in the middle") << u"Caffè 🎁 in grani"_s << u"Caffè in grani"_s;
        QTest::newRow("last") << u"Caffè 🎁"_s << u"Caffè"_s;
        QTest::newRow("first, joined and coloured")
            << u"👩🏽\u200d🏭\ufe0f Маша 🎁🎁 ½ €"_s << u"Маша ½ €"_s;
        QTest::newRow("an accent of its own") << u"Caffe\u0300 x"_s << u"Caffe\u0300 x"_s;
    }
    void leavesOutWhatNoFontCanDraw()
    {
        QFETCH(QString, testo);
        QFETCH(QString, scritto);
        const auto ordine = ordineCampione();
        ordine->setNota(testo);
        QStringList scritti;
        for (const Segno &segno : getPrimaPagina(ordine))
            scritti << segno.testo;
        QVERIFY2(scritti.contains(scritto), qPrintable(scritti.join(u'\n')));
    }

    void namesThePackThatWasChosen()
    {
        for (const auto &[campo, posto] :
             {std::pair(u"unitadimisuraconfezioni"_s, u"60,15,R"_s), std::pair(u"quantitaconfezioni"_s, u"75,15,R"_s)})
            Preferenze::setPreferenzaString(D::PDF_COLONNE + campo, posto);
        imposta({{D::PDF_COLONNE + u"descrizione"_s, u""_s}});
        const auto inConfezioni = [](int i, Articolo &articolo) {
            articolo.setUnitadimisura(u"PZ"_s);
            articolo.setStep(i == 0 ? 1 : 6);
        };
        const ListaDi<RigaOrdine> righe = getRighe(2, inConfezioni);
        righe.last()->setQuantita(40.5);
        righe.first()->setQuantita(72);
        righe.first()->setUnitadimisura(u"CT"_s);
        righe.first()->setStep(36);
        crea(OrdineProva::ordine(righe));
        QCOMPARE(leggi({60, 85, 75, 4}), u"CT 2 PZ 72"_s);
        QCOMPARE(leggi({60, 89, 75, 4}), u"CF 6,75 PZ 40,5"_s);
    }

    void breaksTextsBetweenWords_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::addColumn<QString>("pezzi");
        QTest::newRow("at the last blank") << u"Polo in Colore Blu"_s << u"Polo in|Colore Blu"_s;
        QTest::newRow("a word that just fits") << u"Polo rossa   XL"_s << u"Polo rossa|XL"_s;
        QTest::newRow("a word too long") << u" Portabiancheria in vimini"_s << u" Portabian|cheria in|vimini"_s;
        QTest::newRow("its own lines") << u"uno\r\n\ndue"_s << u"uno|due"_s;
        QTest::newRow("a character of two halves") << u"123456789😀"_s << u"123456789😀"_s;
    }
    void breaksTextsBetweenWords()
    {
        QFETCH(QString, testo);
        QTEST(FoglioOrdine::getMultiriga(testo, 10.9).join(u'|'), "pezzi");
    }

    void aQuoteHasItsTitleAndNoCommissions()
    {
        imposta({{D::PDF_COLONNE + u"provvigione"_s, u"60,20,R"_s}, {D::PDF_BOZZA, u"0"_s}});
        for (const bool isPreventivo : {false, true}) {
            Ascolto ascolto;
            OrdinePDF::crea(ordineCampione(), file(), isPreventivo, ascolto.listener());
            QVERIFY(ascolto.attendi());
            QCOMPARE(leggi({9, 67, 100, 4}), isPreventivo ? u"Preventivo:"_s : u"Ordine:"_s);
            QCOMPARE(leggi().contains(u"Provv."_s), !isPreventivo);
        }
    }

    void hasItsTotalsAlsoWhereRecalculationsAreSkipped()
    {
        const auto ordine = ordineCampione();
        const QString totale = HelperNumber::rappresentaTotale(ordine->getTotaleIvato());
        ordine->salva();
        imposta({{D::ORDINI_RICALCOLO_OPZIONALE, u"1"_s}});
        crea(OrdineProva::riletto(*ordine));
        QVERIFY2(leggi().contains(totale), qPrintable(leggi()));
    }

    void printingTheDepositGivesTheOrderNoVisit()
    {
        imposta({{D::PDF_NASCONDICAMPO + u"ORDINEPDF_ACCONTO"_s, u"0"_s}});
        const auto ordine = ordineCampione();
        impagina(ordine);
        ordine->salva();
        QCOMPARE(contaRighe(u"visite"_s), 0U);
    }

    void readsColumns_data()
    {
        QTest::addColumn<Impostazioni>("impostazioni");
        QTest::addColumn<QString>("attese");
        const auto chiave = [](const char16_t *campo) { return D::PDF_COLONNE + QStringView(campo); };
        const QString si = u"1"_s;
        QTest::newRow("defaults") << Impostazioni() << u"codice 4-29 sconti 151-169 prezzo 135-151"_s;
        QTest::newRow("no code") << Impostazioni{{chiave(u"codice"), u""_s}} << u"sconti 151-169 prezzo 135-151"_s;
        QTest::newRow("no terms") << Impostazioni{{chiave(u"sconti"), u""_s}}
                                  << u"codice 4-29 sconto 151-169 prezzo 135-151"_s;
        QTest::newRow("with VAT") << Impostazioni{{D::PREZZI_IVATI, si}}
                                  << u"codice 4-29 sconti 151-169 prezzoivato 135-151"_s;
        QTest::newRow("with VAT, but a price column is set")
            << Impostazioni{{D::PREZZI_IVATI, si}, {chiave(u"prezzototale"), u"1,2,R"_s}}
            << u"codice 4-29 sconti 151-169 prezzo 135-151"_s;
        QTest::newRow("malformed") << Impostazioni{{chiave(u"codice"), u"a,25,L"_s}, {chiave(u"prezzo"), u"60,40"_s}}
                                   << u"sconti 151-169"_s;
    }
    void readsColumns()
    {
        QFETCH(Impostazioni, impostazioni);
        QVERIFY(ColonnePDF::getColonna(u"codice"));
        imposta(impostazioni);
        QStringList colonne;
        for (const QString &campo : {u"codice"_s, u"sconto"_s, u"sconti"_s, u"prezzo"_s, u"prezzoivato"_s}) {
            if (const auto colonna = ColonnePDF::getColonna(campo))
                colonne << u"%1 %2-%3"_s.arg(campo).arg(colonna->x).arg(colonna->x + colonna->l);
        }
        QTEST(colonne.join(u' '), "attese");
    }

    void breaksPagesByItsTwoLimits()
    {
        const ListaDi<RigaOrdine> righe = getRighe(40);
        const auto perPagina = [&](int numero) {
            QList<qsizetype> numeri;
            for (const auto &pagina : impagina(OrdineProva::ordine(righe.first(numero))))
                numeri << std::ranges::count(pagina, Segno::Linea, &Segno::tipo);
            return numeri;
        };
        QCOMPARE(perPagina(29), QList<qsizetype>({29}));
        QCOMPARE(perPagina(30), QList<qsizetype>({30, 0}));
        QCOMPARE(perPagina(40), QList<qsizetype>({38, 2}));
    }

    void namesTheDocumentInTheUsersLanguage()
    {
        const auto italiano = qScopeGuard([] { M::setLingua(M::IT); });
        M::setLingua(u"en"_s);
        const auto titolo = [this] {
            QStringList testi;
            const StampaVirtuale::Pagina pagina = impagina(ordineCampione()).first();
            for (const Segno &segno : pagina)
                testi << segno.testo;
            return testi.filter(u"Draft"_s).join(u'|');
        };
        QCOMPARE(titolo(), u"Draft Order:"_s);
        imposta({{D::TIPI_DOCUMENTO, u"OR,Commission|NC,Credit note"_s}});
        QCOMPARE(titolo(), u"Draft Commission:"_s);
    }

    void nothingLeavesThePageOrLiesOnAnother_data()
    {
        QTest::addColumn<Impostazioni>("impostazioni");
        const QString si = u"1"_s;
        QTest::newRow("rows") << Impostazioni{{D::PDF_NOTA_SEPARATA, si}, {D::PDF_MAXY_RIGHE_INTERMEDIE, u"294"_s}};
        QTest::newRow("rows with photos") << Impostazioni{{D::PDF_IMMAGINI_PRODOTTI, si},
                                                          {D::PDF_BARCODE_GRAFICO, si},
                                                          {D::PDF_NOTA_SEPARATA, si},
                                                          {D::PDF_IMMAGINI_ALTEZZA, u"40"_s}};
        QTest::newRow("measures that are none") << Impostazioni{{D::PDF_FONT_TESTO, u"8,5"_s},
                                                                {D::PDF_MAXY_RIGHE, u"1e308"_s},
                                                                {D::PDF_SPOSTAMENTO_MULTIRIGA, u"Infinity"_s}};
        QTest::newRow("grids") << Impostazioni{{D::PDF_ABBIGLIAMENTO, si}};
        QTest::newRow("flat grids with photos") << Impostazioni{{D::PDF_ABBIGLIAMENTO, si},
                                                                {D::PDF_ABBIGLIAMENTO_ORIZZONTALE, si},
                                                                {D::PDF_IMMAGINI_PRODOTTI, si},
                                                                {D::PDF_IMMAGINI_ALTEZZA, u"40"_s},
                                                                {D::PDF_MAXY_RIGHE, u"290"_s}};
    }
    void nothingLeavesThePageOrLiesOnAnother()
    {
        QFETCH(Impostazioni, impostazioni);
        const bool isGriglia = impostazioni.contains(D::PDF_ABBIGLIAMENTO);
        for (const QString &campo :
             {u"DATARIGHE"_s, u"TOTALEPEZZI"_s, u"TOTALEOMAGGI"_s, u"SCONTO_MEDIO_RIGHE"_s, u"ORDINEPDF_ACCONTO"_s})
            impostazioni.insert(D::PDF_NASCONDICAMPO + campo, u"0"_s);
        for (int numero = 1; numero <= 17; ++numero)
            impostazioni.insert(D::PDF_CAMPO_SINISTRA_ + numero, u"Voce"_s);
        impostazioni.insert({{D::NOTA_PIE_ORDINE, u"uno\ndue"_s}, {D::NOTA_PIE_ORDINE2, u"tre"_s}});
        imposta(impostazioni);
        salvaNelCatalogo(u"foto.png"_s);

        // The sixth article is higher than a page: by its description, or by its colours.
        const ListaDi<RigaOrdine> articoli = getRighe(120, [](int i, Articolo &articolo) {
            articolo.setDescrizione(QString(i == 5 ? 3000 : i * 37 % 200, u'x'));
            articolo.setImmagine(u"foto.png"_s);
            articolo.setBarcode(u"8001234567897"_s);
        });
        const auto cliente = OrdineProva::cliente();
        ListaDi<RigaOrdine> righe;
        for (int numero = 1; numero <= articoli.size(); ++numero) {
            for (int colore = 0; colore < (!isGriglia ? 1 : numero == 6 ? 60 : 1 + numero % 4); ++colore) {
                righe << RigaOrdine::clone(*articoli[numero - 1]);
                righe.last()->setVarianti({QString::number(colore % 25), u"c%1"_s.arg(colore)});
                righe.last()->setNota(numero % 3 ? QString() : u"una\nnota\nlunga"_s);
            }
            if (numero > 30 && numero % 15 != 0)
                continue;
            const auto ordine = OrdineProva::ordine(righe, cliente);
            ordine->setNota(QString(numero * 50, u'n'));
            ordine->setFirmaBD(getFirma(), 1);
            QStringList codici;
            int totali = 0;
            for (const auto &pagina : impagina(ordine)) {
                QCOMPARE(getDifetto(pagina), QString());
                for (const Segno &segno : pagina) {
                    if (segno.testo.contains(u'K'))
                        codici << segno.testo.section(u'K', 1);
                    totali += segno.testo == u"Totale con IVA:"_s;
                }
            }
            QCOMPARE(totali, 1);
            QCOMPARE(codici.size(), numero);
            QCOMPARE(codici.removeDuplicates(), 0);
        }
    }

    void aNoteLeavesRoomForTheBarsThatAreThere()
    {
        const QString si = u"1"_s;
        imposta({{D::PDF_BARCODE_GRAFICO, si}, {D::PDF_NOTA_SEPARATA, si}, {D::PDF_NOTA_RIGA_LEFT, u"5"_s}});
        const ListaDi<RigaOrdine> righe = getRighe(2, [](int i, Articolo &articolo) {
            if (i == 0)
                articolo.setBarcode(u"8001234567897"_s);
        });
        QList<double> discese;
        double cima = 0;
        for (const std::shared_ptr<RigaOrdine> &riga : righe)
            riga->setNota(u"nota"_s);
        for (const Segno &segno : getPrimaPagina(OrdineProva::ordine(righe))) {
            if (segno.testo.startsWith(u"K"_s))
                cima = segno.area.y();
            else if (segno.testo == u"nota"_s)
                discese << segno.area.y() - cima;
        }
        QCOMPARE(discese, QList<double>({7, 4}));
    }

    void gathersSizesAndColours()
    {
        const auto articolo = OrdineProva::articolo(u"A"_s, 10);
        const auto riga = [&](const QString &taglia, const QString &colore, double quantita, double omaggio = 0) {
            const auto nuova = OrdineProva::riga(articolo, quantita, {}, omaggio);
            nuova->setVarianti({taglia, colore});
            return nuova;
        };
        const auto scontata = riga(u"S"_s, u"blu"_s, 2);
        scontata->setSconti(u"M10"_s);
        const auto resa = riga(u"L"_s, u"blu"_s, -2); // exchanged for those that are discounted alike
        resa->setSconti(u"M10"_s);
        QStringList griglie;
        for (const VarianteVirtuale &griglia : VarianteVirtuale::getVariantiVirtuali(
                 {riga(u"M"_s, u"rosso"_s, 2, 1), riga(u"S"_s, u"blu"_s, 3), scontata, resa,
                  riga(u"m"_s, u"rosso"_s, 4), riga(u"L"_s, u"blu"_s, 1), OrdineProva::rigaFuoriMagazzino(u"Uno"_s, 5),
                  OrdineProva::rigaFuoriMagazzino(u"Due"_s, 5)})) {
            griglie << griglia.getDescrizione() + u' ' + HelperNumber::getTesto(griglia.getTotaleScontato());
            for (const QStringList &celle : griglia.getMatriceString())
                griglie.last() += u'/' + celle.join(u',');
        }
        QCOMPARE(griglie,
                 QStringList({u"Articolo A 100/,S,M,L/rosso,0,6,0/blu,3,0,1"_s, u"Articolo A Omaggio 0/,M/rosso,1"_s,
                              u"Articolo A 0/,S,L/blu,2,-2"_s, u"Uno 5/,/,1"_s, u"Due 5/,/,1"_s}));
    }

    void sizesThatSortAlikeHaveTheirOwnColumns()
    {
        imposta({{D::VARIANTI_SIMBOLI_SPLIT, u"/"_s}});
        const auto articolo = OrdineProva::articolo(u"A"_s, 10);
        ListaDi<RigaOrdine> righe;
        for (const QString &taglia : {u"30/34"_s, u"30/32"_s}) {
            righe.append(OrdineProva::riga(articolo, double(righe.size() + 2)));
            righe.last()->setVarianti({taglia});
        }
        QCOMPARE(VarianteVirtuale::getVariantiVirtuali(righe).constFirst().getMatriceString(),
                 (QList<QStringList>{{u""_s, u"30/32"_s, u"30/34"_s}, {u""_s, u"3"_s, u"2"_s}}));
    }

    void sizesThatWouldGetTooNarrowGoOnBelow()
    {
        imposta({{D::PDF_ABBIGLIAMENTO, u"1"_s}});
        ListaDi<RigaOrdine> righe;
        for (int vita = 28; vita < 38; ++vita) {
            for (const int gamba : {30, 32, 34}) {
                righe.append(OrdineProva::riga(OrdineProva::articolo(u"A"_s, 10), 1));
                righe.last()->setVarianti({u"%1/%2"_s.arg(vita).arg(gamba)});
            }
        }
        QStringList taglie;
        for (const Segno &segno : getPrimaPagina(OrdineProva::ordine(righe))) {
            if (segno.testo.contains(u'/') && segno.area.width() >= 6)
                taglie.append(segno.testo);
        }
        QCOMPARE(taglie.filter(QRegularExpression(u"^..[/]..$"_s)).size(), righe.size());
    }

    void whoeverClosesTheWindowWaitsForThePagesBeingMade()
    {
        struct Lenta : StampaVirtuale
        {
            Lenta() : StampaVirtuale(8) { }
            void prepara() override
            {
                isIniziata = true;
                QThread::msleep(50);
                isPronta = true;
            }
            void save(const QString &) override { }
            std::atomic<bool> isIniziata = false, isPronta = false;
        };
        const auto stampa = std::make_shared<Lenta>();
        StampaVirtuale::preparaInSfondo(stampa, [] {});
        QTRY_VERIFY(stampa->isIniziata);
        QVERIFY(QMetaObject::invokeMethod(qApp, "aboutToQuit"));
        QVERIFY(stampa->isPronta);

        const auto tardiva = std::make_shared<Lenta>();
        bool isRisposto = false;
        StampaVirtuale::preparaInSfondo(tardiva, [&isRisposto] { isRisposto = true; });
        QTRY_VERIFY(isRisposto);
        QVERIFY(!tardiva->isIniziata);
    }

    void embedsAPictureOnceAndNoneFromElsewhere()
    {
        imposta({{D::PDF_IMMAGINI_PRODOTTI, u"1"_s}, {D::LOGO_PDF, u"1"_s}, {D::PDF_MOLTIPLICATORE_FOTO, u"11,8"_s}});
        salvaNelCatalogo(u"foto.png"_s);
        HelperFile::scriviStringaSuFile(PreferenzeStaticheCommon::cartellaImmagini + u"/rotta.png"_s, u"no picture"_s);
        const QString privata = salvaFoto(percorso(u"privata.png"_s));
        const QStringList altre{privata, QUrl::fromLocalFile(privata).toString(), u"rotta.png"_s, u"assente.png"_s,
                                QDir(PreferenzeStaticheCommon::cartellaImmagini).relativeFilePath(privata)};
        Preferenze::setPreferenzaString(D::LOGO_NOMEFILE, u"foto.png"_s);
        const Ascolto ascolto = crea(OrdineProva::ordine(
            getRighe(55, [&](int i, Articolo &articolo) { articolo.setImmagine(altre.value(i, u"foto.png"_s)); })));
        QCOMPARE(ascolto.completati, 1);
        QCOMPARE(ascolto.info.size(), 55);
        QCOMPARE(ascolto.info.last(), u"Caricamento foto 55/55"_s);
        QStringList immagini = getImmagini();
        QCOMPARE(immagini.size(), 50 + 5); // the logo is on each page
        immagini.removeDuplicates();
        QCOMPARE(immagini.size(), 2);
    }

    void showsPhotosAsTheyWereTaken_data()
    {
        QTest::addColumn<QString>("foto");
        QTest::addColumn<Impostazioni>("impostazioni");
        QTest::addColumn<QSize>("millimetri");
        const auto riquadro = [](const QString &larghezza, const QString &altezza) {
            return Impostazioni{{D::PDF_IMMAGINI_LARGHEZZA, larghezza}, {D::PDF_IMMAGINI_ALTEZZA, altezza}};
        };
        QTest::newRow("lying") << u"foto.png"_s << Impostazioni() << QSize(15, 10);
        QTest::newRow("held upright") << u"girata.jpg"_s << Impostazioni() << QSize(10, 15);
        QTest::newRow("in a low place") << u"foto.png"_s << riquadro(u"15"_s, u"6"_s) << QSize(9, 6);
        QTest::newRow("as wide as the columns leave room")
            << u"foto.png"_s << riquadro(u"60"_s, u"60"_s) << QSize(19, 12);
    }
    void showsPhotosAsTheyWereTaken()
    {
        QFETCH(QString, foto);
        QFETCH(Impostazioni, impostazioni);
        impostazioni.insert(D::PDF_IMMAGINI_PRODOTTI, u"1"_s);
        imposta(impostazioni);
        salvaNelCatalogo(u"foto.png"_s);
        HelperFile::scriviByteSuFile(PreferenzeStaticheCommon::cartellaImmagini + u"/girata.jpg"_s,
                                     fotoGirata(getFoto()));
        const auto conFoto = [&foto](int, Articolo &articolo) { articolo.setImmagine(foto); };
        const QList<QRectF> posti = getPosti(OrdineProva::ordine(getRighe(1, conFoto)));
        QCOMPARE(posti.size(), 1);
        QTEST(posti.first().size().toSize(), "millimetri");
    }

    void keepsTheProportionsOfASignature()
    {
        const auto ordine = ordineCampione();
        ordine->setFirmaBD(getFirma(100), 1);
        QCOMPARE(getPosti(ordine).value(0).size(), QSizeF(19, 19));
        QCOMPARE(getPosti(ordine).value(0).center().x(), 20 + 38 / 2.0);
    }

    void theLogoStandsClearOfTheCompanysName()
    {
        constexpr double CIMA_NOME = 33 - 4.6; // capitals of 18 points
        salvaNelCatalogo(u"logo.png"_s);
        imposta({{D::LOGO_PDF, u"1"_s}, {D::LOGO_NOMEFILE, u"logo.png"_s}});
        const QRectF logo = getPosti(ordineCampione()).value(0);
        QVERIFY(!logo.isEmpty());
        QVERIFY(logo.bottom() < CIMA_NOME);
    }

    void theExampleCompanyHasNoLabelWithoutItsValue()
    {
        AziendaEsempio::carica();
        const auto omaggio = OrdineProva::riga(AziendaEsempio::articolo(u"CA001"_s), 12, {}, 4);
        QStringList testi;
        for (const Segno &segno : getPrimaPagina(OrdineProva::ordine({omaggio}, AziendaEsempio::cliente(u"C001"_s))))
            testi << segno.testo.trimmed();
        QVERIFY2(testi.contains(u"C.F.: 90079190378   P.IVA: 90079190378"_s), qPrintable(testi.join(u'\n')));
        QVERIFY(testi.contains(u"Tel.: 0503 000 1037   E-mail: ordini@boutiqueaurora.example"_s));
        QVERIFY(testi.contains(u"Codice destinatario: 0000000   PEC: boutiqueaurora@pec.example"_s));
        QVERIFY(testi.contains(u"Cuscino Dune (omaggio)"_s));
        QVERIFY(testi.contains(u"Totale IVA:"_s));
    }

    void freeGoodsThatComeBackHaveTheirRow()
    {
        imposta({{D::OMAGGI_GESTIONE_NUOVA, u"1"_s}});
        crea(OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"A"_s, 10), 3, {}, -2)}));
        const QString testo = leggi();
        QVERIFY2(testo.contains(u" -2 "_s), qPrintable(testo));
    }

    void printsBarCodesThatScan_data()
    {
        QTest::addColumn<QString>("codice");
        QTest::addColumn<QString>("letto");
        QTest::newRow("ean13") << u"8001234567897"_s << u"EAN-13:8001234567897"_s;
        QTest::newRow("ean8") << u"96385074"_s << u"EAN-8:96385074"_s;
        QTest::newRow("code128") << u"Ab-123"_s << u"CODE-128:Ab-123"_s;
        QTest::newRow("code39") << u"AB123"_s << u"CODE-39:AB123"_s;
        QTest::newRow("code93") << u"AB123"_s << u"CODE-93:AB123"_s;
        QTest::newRow("int25") << u"12345678"_s << u"I2/5:12345678"_s;
        QTest::newRow("codabar") << u"123456"_s << u"Codabar:A123456B"_s;
        QTest::newRow("datamatrix") << u"8001234567897"_s << QString(); // the second reader knows none
    }
    void printsBarCodesThatScan()
    {
        QFETCH(QString, codice);
        imposta({{D::PDF_BARCODE_GRAFICO, u"1"_s},
                 {D::PDF_BARCODE_GRAFICO_CODIFICA, QString::fromLatin1(QTest::currentDataTag())}});
        const auto codifica = [&](int i, Articolo &articolo) {
            articolo.setBarcode(i == 0 ? codice : u"not 😀 a code"_s);
        };
        QCOMPARE(crea(OrdineProva::ordine(getRighe(2, codifica))).completati, 1);
        esegui(u"pdftoppm"_s, u"-r 600 -y 1950 -W 560 -H 250 -gray -singlefile"_s.split(u' ')
                                  << file() << percorso(u"codice"_s));
        const QImage carta = QImage(percorso(u"codice.pgm"_s)).convertToFormat(QImage::Format_Grayscale8);
        const ZXing::Result letto = ZXing::ReadBarcode(
            {carta.constBits(), carta.width(), carta.height(), ZXing::ImageFormat::Lum, int(carta.bytesPerLine())});
        const QString testo = QString::fromStdString(letto.text());
        QVERIFY2(testo.contains(codice), qPrintable(testo)); // a Codabar has letters around it
        if (letto.format() != ZXing::BarcodeFormat::DataMatrix)
            QTEST(esegui(u"zbarimg"_s, {u"-q"_s, percorso(u"codice.pgm"_s)}).trimmed(), "letto");
    }

    void drawsTheKindsThatNoReaderHereKnows()
    {
        for (const QString &codifica : {u"std25"_s, u"code11"_s, u"msi"_s})
            QVERIFY(!CodiceABarre::crea(u"123456"_s, codifica).barre.isEmpty());
        QVERIFY(CodiceABarre::crea(u"8001234567890"_s, u"ean13"_s).barre.isEmpty()); // a wrong check digit
    }

    void addsTheConditionsWhenThereAreSome()
    {
        imposta({{D::ORDINE_SECONDA_FIRMA, u"1"_s}});
        const auto ordine = ordineCampione();
        ordine->setFirmaBD(getFirma(100), 2);
        QCOMPARE(crea(ordine).info, QStringList{M::m(M::FILE_NON_ESISTENTE)});

        salvaFoto(CartellaImmagini::getDellAccount() + u"/condizioni.png"_s);
        const auto pagine = impagina(ordine);
        QCOMPARE(pagine.size(), 2);
        QCOMPARE(pagine[1].size(), 2);
        QCOMPARE(pagine[1][1].area, QRectF(29.5, 236, 19, 19));
    }

    void reportsAFailureOnce()
    {
        const auto ordine = ordineCampione();
        HelperFile::scriviStringaSuFile(file(), u"the last one"_s);
        Ascolto ascolto;
        {
            const DiscoPieno disco(2000);
            ascolto = crea(ordine);
        }
        QCOMPARE(ascolto.errori.size(), 1);
        QCOMPARE(ascolto.completati, 0);
        QCOMPARE(HelperFile::getStringaDaFile(file()), u"the last one"_s);

        ResolverGenerico::getInstance().eseguiQueryUpdate(u"DROP TABLE "_s + D::getTabella(D::SOGGETTO));
        QCOMPARE(crea(ordine).errori.size(), 1);
        QVERIFY(!TrasferimentoInCorso::isAttivo());
    }

    void previewsWithoutAFile()
    {
        const auto ordine = OrdineProva::ordine(getRighe(30));
        ordine->setFirmaBD(getFirma(), 1);
        QCOMPARE(crea(ordine, std::make_shared<StampaVirtualeBD>()).completati, 1);
        QVERIFY(!QFile::exists(file()));
        QCOMPARE(Ordini::anteprima().size(), 2);
        const QImage pagina = Ordini::anteprima().last().getImmagine();
        QCOMPARE(pagina.size(), QSize(1240, 1753));
        QCOMPARE(pagina.pixelColor(200, 1650), QColor(Qt::blue));
        QVERIFY(pagina.copy(0, 470, 1240, 30) != pagina.copy(0, 900, 1240, 30)); // the captions
    }

    void makesAProductSheet_data()
    {
        QTest::addColumn<QString>("immagine");
        QTest::newRow("its picture is here") << u"foto.png"_s;
        QTest::newRow("it can't be read") << u"rotta.png"_s;
        QTest::newRow("it is on the server") << u"remota.png"_s;
        QTest::newRow("the server misses it") << u"assente.png"_s;
    }
    void makesAProductSheet()
    {
        QFETCH(QString, immagine);
        salvaNelCatalogo(u"foto.png"_s);
        HelperFile::scriviStringaSuFile(PreferenzeStaticheCommon::cartellaImmagini + u"/rotta.png"_s, u"no picture"_s);
        ServerProva server;
        server.setRisposta(u"/remota.png"_s, {.corpo = HelperFile::getByteArray(salvaFoto(percorso(u"remota.png"_s)))});
        PreferenzeStatiche::isImmaginiRemote = true;
        PreferenzeStatiche::urlImmagini = server.url(u"/"_s);
        ImageDescriptor articolo;
        articolo.setCodice(u"A-1"_s);
        articolo.setDescrizione(u"Caffettiera ottagonale "_s.repeated(9).trimmed());
        articolo.setImmagine(immagine);
        Ascolto ascolto;
        ArticoloPDF scheda;
        scheda.setListener(ascolto.listener());
        scheda.creaPDFAsincrono(articolo, file());
        QVERIFY(ascolto.attendi());
        QCOMPARE(ascolto.completati, 1);
        QCOMPARE(leggi({10, 160, 195, 6}), u"A-1"_s);
        QCOMPARE(leggi({10, 167, 195, 40}), articolo.getDescrizione());
        QCOMPARE(getImmagini().size(), immagine == u"foto.png"_s || immagine == u"remota.png"_s ? 1 : 0);
    }
};

PROVA(OrdinePDFTest);
#include "OrdinePDFTest.moc"
