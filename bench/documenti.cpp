// An order of 1,000 lines as a PDF, beside a bare QPdfWriter that draws the same texts; as a preview; and in every
// export format.
#include "CasaProva.h"
#include "Misura.h"
#include "OrdineProva.h"
#include "common/file/HelperFile.h"
#include "common/processi/Esito.h"
#include "control/account/Modalita.h"
#include "control/ordini/Ordini.h"
#include "database/Transazioni.h"
#include "export/formati/FormatiFile.h"
#include "export/formati/FornitoreFileXML.h"
#include "export/pdf/OrdinePDF.h"
#include "export/pdf/StampaVirtualeBD.h"
#include "export/pdf/StampaVirtualePDF.h"
#include "objects/CatalogoProva.h"

#include <QGuiApplication>
#include <QPainter>
#include <QPdfWriter>

#include <malloc.h>

using namespace Qt::StringLiterals;
using D = Definizioni;

static constexpr int RIGHE = 1000;

/// The best of five runs, in milliseconds. Each gets the order as a sender does: fresh from the database.
static double misura(const Ordine &ordine, const std::function<void(const std::shared_ptr<Ordine> &)> &lavoro)
{
    double migliore = std::numeric_limits<double>::max();
    for (int giro = 0; giro < 5; ++giro) {
        // Reading stays outside the timer. A new copy for each run keeps what one run loaded into
        // the order from helping the next.
        const std::shared_ptr<Ordine> letto = OrdineProva::riletto(ordine);
        migliore = std::min(migliore, cronometra([&] { lavoro(letto); }));
    }
    return migliore;
}

static void creaDocumento(const std::shared_ptr<Ordine> &ordine, const std::shared_ptr<StampaVirtuale> &stampa,
                          const QString &file)
{
    // Turns the asynchronous export into one that waits. The end has to be reported while exec
    // runs, as an earlier quit would be lost. The loop is declared before the document and so
    // outlives it, since the listener refers to it. An error ends the program.
    QEventLoop attesa;
    OrdinePDF documento;
    documento.setStampaVirtuale(stampa);
    documento.setListener(Esito().completato([&attesa] { attesa.quit(); }).errore([](const Errore &errore) {
        qFatal("%s", errore.what());
    }));
    documento.creaPDFAsincrono(ordine, file);
    attesa.exec();
}

// Draws texts whose places are already worked out, so layout, lines and pictures are not part of
// its time.
static void scriviSoloTesti(const QList<StampaVirtuale::Pagina> &pagine, const QString &file)
{
    QPdfWriter scrittore(file);
    QPainter pittore(&scrittore);
    QFont carattere(u"Lato"_s, 9);
    carattere.setStyleStrategy(QFont::PreferNoShaping);
    pittore.setFont(carattere);
    for (const StampaVirtuale::Pagina &pagina : pagine) {
        // The writer begins with a page of its own; a new one is needed only before the second and
        // later pages.
        if (&pagina != &pagine.first())
            scrittore.newPage();
        for (const StampaVirtuale::Segno &segno : pagina) {
            // Places are in millimetres and become dots by resolution / 25.4: at 1,200 dots per
            // inch, 50.8 mm is dot 2,400.
            if (!segno.testo.isEmpty())
                pittore.drawText(segno.area.topLeft() * scrittore.resolution() / 25.4, segno.testo);
        }
    }
}

static std::shared_ptr<Ordine> salvaOrdine()
{
    // One transaction spans all articles and the order, instead of one for each save. It has to be
    // confirmed after the last save.
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    ListaDi<RigaOrdine> righe;
    // The remainder by 20 makes 1,000 articles share 20 picture names, 50 articles to each.
    // Quantities run from 1 to 12.
    for (int i = 0; i < RIGHE; ++i) {
        const auto articolo = OrdineProva::articolo(u"ART%1"_s.arg(i), 3.17 + i, 22, [i](Articolo &nuovo) {
            nuovo.setDescrizione(u"Maglia girocollo in cotone, modello %1"_s.arg(i));
            nuovo.setImmagine(u"foto%1.jpg"_s.arg(i % 20));
        });
        righe << OrdineProva::riga(articolo, 1 + i % 12, u"M10+Q5"_s);
    }
    const auto ordine = OrdineProva::ordine(
        righe, OrdineProva::cliente(u"Rossi"_s, [](Soggetto &cliente) { cliente.setPartitaIva(u"01234567890"_s); }));
    ordine->salva();
    punto.conferma();
    return ordine;
}

static void misuraCarta(const Ordine &ordine, const QString &file)
{
    std::shared_ptr<StampaVirtuale> stampa;
    // Leaves its last StampaVirtualePDF in stampa, whose pages the bare writer then draws. Our
    // time must therefore be measured first; before that stampa is null.
    const auto suCarta = [&](const auto &letto) {
        creaDocumento(letto, stampa = std::make_shared<StampaVirtualePDF>(), file);
    };
    const double nostro = misura(ordine, suCarta);
    const double nudo = misura(ordine, [&](const auto &) { scriviSoloTesti(stampa->getPagine(), file); });
    Cifra("the PDF of 1,000 lines", nostro).accanto("a bare writer", nudo).entro(1000).entroVolte(2);

    const double anteprima = misura(ordine, [&](const auto &letto) {
        creaDocumento(letto, std::make_shared<StampaVirtualeBD>(), file);
        Ordini::anteprima().first().getImmagine();
    });
    // Heap blocks and separately mapped ones are added, since glibc usually maps large blocks such
    // as pictures on their own. The result is in millions of bytes.
    const auto inUso = [] { return double(mallinfo2().uordblks + mallinfo2().hblkhd) / 1e6; };
    // The picture is held so that it counts as in use. Pages and picture are then both released,
    // and the difference is what they took.
    QImage inVista = Ordini::anteprima().first().getImmagine();
    const double conPagine = inUso();
    Ordini::anteprima().clear();
    inVista = {};
    const double memoria = conPagine - inUso();
    Cifra("  its preview, up to the first picture", anteprima);
    Cifra("  all pages and that picture", memoria, "MB").entro(50);

    // The photos are made and switched on only now, so the figures above are without them. The
    // names match those given to the articles, and hue steps of 18 give 20 different colours.
    QImage foto(1600, 1200, QImage::Format_RGB32);
    for (int i = 0; i < 20; ++i) {
        foto.fill(QColor::fromHsv(i * 18, 200, 200));
        foto.save(PreferenzeStaticheCommon::cartellaImmagini + u"/foto%1.jpg"_s.arg(i));
    }
    PreferenzeStatiche::isImmaginiPDF = true;
    const double conFoto = misura(ordine, suCarta);
    Cifra("  with 20 photos used 50 times each", conFoto).accanto("without", nostro).entro(1000);
}

int main(int argc, char **argv)
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    apriCatalogoNuovo();
    Modalita::setModalita(Modalita::MODALITA_AGENTE);
    Preferenze::setPreferenzaString(D::CODICE_AGENTE_DANEA, u"AG1"_s);
    // The preference has to name the file that is written next, because the XML export finds its
    // template by it.
    Preferenze::setPreferenzaString(D::FORNITORE_XML_PATTERN, u"modello.xml"_s);
    HelperFile::scriviStringaSuFile(
        FornitoreFileXML::getFileModello(u"modello.xml"_s),
        u"<o n='[nume]'>\n<!-- xri -->\n<r n='[numr]'>\n<c>[code]</c>\n<d>[desc]</d>\n<q>[qtyn]</q>\n</r>\n<!-- xor -->\n</o>"_s);
    const std::shared_ptr<Ordine> ordine = salvaOrdine();
    const QString file = casa.filePath(u"documento"_s);

    misuraCarta(*ordine, file);
    // Loading the articles of the lines is measured alone, to stand beside each format as the part
    // that is not formatting.
    const double lettura =
        misura(*ordine, [](const auto &letto) { RigaOrdine::caricaArticoli(letto->getRighe(false)); });
    for (const char *formato : {"Excel", "Danea", "FatturaPA", "Orchestra", "Pipe", "SimpleCSV", "SimpleTXT",
                                "Sicilware", "XML", "Esolver", "ReadyPro"}) {
        // The name selects the class, so "XML" becomes FornitoreFileXML. Creating the object is
        // part of the measured time.
        const QString classe = u"FornitoreFile"_s + QLatin1StringView(formato);
        const double tempo =
            misura(*ordine, [&](const auto &letto) { FormatiFile::crea(classe)->esporta(letto, file); });
        Cifra("  exported as "_ba + formato, tempo).accanto("the lines read", lettura).entro(50);
    }
}
