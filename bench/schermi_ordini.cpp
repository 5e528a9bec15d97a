// The screens around an order: the list of 5,000 beside one of bare texts, the first page of a preview of 1,000 lines
// beside their PDF, and a stroke at the end of a long signature beside a frame in which nothing changed.
#include "FinestraMisura.h"
#include "Misura.h"
#include "OrdineProva.h"
#include "common/processi/Esito.h"
#include "control/account/Modalita.h"
#include "export/pdf/OrdinePDF.h"
#include "export/pdf/StampaVirtualeBD.h"
#include "objects/CatalogoProva.h"
#include "views/ordini/PopupFirma2.h"

#include <QGuiApplication>
#include <QTest>

namespace {
// Fills a new catalogue with orders, then takes three measurements on it, each next to a baseline
// from the same run. The order with many lines that salvaOrdini gives back goes on to
// misuraAnteprima, which needs it already saved. The preview and the signature each get a window
// of their own, and what they time ends when finestra has drawn. The catalogue has to be open
// before the orders are saved.
constexpr int ORDINI = 5'000;
constexpr int RIGHE = 1'000;
constexpr int TRATTI = 3'000;

/// Answers the one with many lines, which is the oldest.
std::shared_ptr<Ordine> salvaOrdini()
{
    // Opened before the first save and confirmed after the last, so the whole set of saves stands
    // under one point.
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    const auto cliente = OrdineProva::cliente();
    ListaDi<RigaOrdine> righe;
    for (int i = 0; i < RIGHE; ++i)
        righe << OrdineProva::riga(OrdineProva::articolo(u"ART%1"_s.arg(i), 3.17 + i), 1 + i % 12);
    const auto lungo = OrdineProva::ordine(righe, cliente);
    lungo->salva();
    // Starts from 1 because the long order above is already one of the 5,000.
    for (int i = 1; i < ORDINI; ++i) {
        const auto ordine = OrdineProva::ordine({OrdineProva::riga(righe.first()->getArticolo(), 2)}, cliente);
        ordine->setStato(u"I"_s);
        // Filler: over 4,999 orders it comes to about 75 million characters of signature.
        ordine->setFirma1(QString(15'000, u'f'));
        ordine->salva();
    }
    punto.conferma();
    return lungo;
}

void misuraAnteprima(const Ordine &ordine, const QString &file)
{
    const Finestra finestra;
    // An empty pointer leaves the document's own way of printing, so one path serves both figures,
    // and the call to riletto weighs on both. The outcome must arrive once attesa.exec() is
    // running: a quit before that is lost and the loop would never end.
    const auto crea = [&](const std::shared_ptr<StampaVirtuale> &stampa) {
        QEventLoop attesa;
        OrdinePDF documento;
        if (stampa)
            documento.setStampaVirtuale(stampa);
        documento.setListener(Esito().comunque([&attesa] { attesa.quit(); }));
        documento.creaPDFAsincrono(OrdineProva::riletto(ordine), file);
        attesa.exec();
    };
    const double pdf = mediana([&] { crea({}); });
    const double anteprima = mediana([&] {
        crea(std::make_shared<StampaVirtualeBD>());
        StackScreenNavigatorCatalogo::getInstance().avvia(u"anteprimaOrdineView"_s);
        finestra.disegna();
    });
    // If the PDF alone takes 400, the preview is allowed 700.
    Cifra("the first page of a preview of 1,000 lines", anteprima).accanto("the PDF", pdf).entro(pdf + 300);
}

void misuraFirma()
{
    const Finestra finestra;
    Firma *firma = PopupFirma2::apri()->getFirma1();
    Finestra::attendi();
    // In the coordinates of the signature item: x swings between 30 and 370, y between 30 and 190,
    // starting at (200, 110).
    const auto punto = [](int i) { return QPointF(200 + 170 * std::sin(i / 90.0), 110 + 80 * std::sin(i / 7.0)); };
    firma->appoggia(punto(0));
    for (int i = 1; i < TRATTI; ++i)
        firma->trascina(punto(i));
    const QQuickItem *tavoletta = finestra.trova(u"firma1"_s);
    // Points 0 to 2,999 are already drawn, so the mouse goes on along the same curve from point
    // 3,000.
    int passo = TRATTI;
    QTest::mousePress(finestra.getFinestra(), Qt::LeftButton, {}, tavoletta->mapToScene(punto(passo)).toPoint());
    // Taken with the long signature in place and the button down, so the two figures differ by the
    // added stroke and not by what is on the screen.
    const double fermo = mediana([&] { finestra.disegna(); });
    const double tratto = mediana([&] {
        // The step grows at each run, so no move repeats a position. The button pressed above is
        // still held.
        QTest::mouseMove(finestra.getFinestra(), tavoletta->mapToScene(punto(++passo)).toPoint());
        finestra.disegna();
    });
    Cifra("a stroke at the end of a long signature", tratto).accanto("a frame alone", fermo).entro(FOTOGRAMMA);
}
} // namespace

int main(int argc, char *argv[])
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    apriCatalogoNuovo();
    Modalita::setModalita(Modalita::MODALITA_AGENTE);
    const std::shared_ptr<Ordine> lungo = salvaOrdini();

    const Elenco nudo = Elenco::getNudo(casa);
    Elenco(u"goOrdini"_s).riferisci("the list of 5,000 orders", nudo);
    misuraAnteprima(*lungo, casa.filePath(u"ordine.pdf"_s));
    misuraFirma();
    return 0;
}
