// The form of an order of 1,000 lines on the screen, beside a page with as many bare fields.
#include "CasaProva.h"
#include "Misura.h"
#include "OrdineProva.h"
#include "PaginaNuda.h"
#include "control/account/Modalita.h"
#include "control/ordini/Ordini.h"
#include "objects/ResolverCatalogo.h"
#include "views/FinestraProva.h"
#include "views/home/CatalogoHomeView.h"
#include "views/ordine/OrdineView.h"

#include <QGuiApplication>

using namespace Qt::StringLiterals;

namespace {
constexpr int RIGHE = 1'000;

// Fourteen pairs of a label and a field, with no bindings to data: the least that such a page
// costs to draw.
constexpr char MODULO_NUDO[] = R"(
import QtQuick
import QtQuick.Controls.Basic
Column {
    property QtObject vista
    Repeater { model: 14; Column { Text { text: "Campo " + index } TextField { text: "0,00" } } }
})";

std::shared_ptr<Ordine> salvaOrdineLungo()
{
    // Opened before the articles are made and confirmed after the order is saved, so that the
    // whole preparation falls between the two.
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    ListaDi<RigaOrdine> righe;
    for (int i = 0; i < RIGHE; ++i)
        righe += OrdineProva::riga(OrdineProva::articolo(u"A%1"_s.arg(i), 1 + i / 7.0), 1 + i % 24, u"S10+M3"_s);
    const std::shared_ptr<Ordine> ordine = OrdineProva::ordine(righe);
    ordine->salva();
    punto.conferma();
    return ordine;
}

/// From the touch to the drawn page, with the order read from the database.
QList<double> misuraAperture(const QString &evento, const Ordine &ordine, const FinestraProva &finestra)
{
    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();
    QList<double> aperture;
    for (int i = 0; i < 7; ++i) {
        navigatore.avvia(StackScreenNavigatorCatalogo::HOME_VIEW);
        // What the home screen still has to do after its opening runs here, outside the clock.
        QTest::qWait(600);
        QElapsedTimer tempo;
        tempo.start();
        // The order is read again in every round and made the current one before the event that
        // opens the page.
        Ordini::setOrdine(OrdineProva::riletto(ordine));
        navigatore.getActiveView()->dispatchEvent(evento);
        // Grabbing the window forces a frame and returns with its image. Without it the clock
        // would stop before the page is drawn.
        finestra.finestra->grabWindow();
        aperture.append(getMillisecondi(tempo));
    }
    return aperture;
}
} // namespace

int main(int argc, char *argv[])
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
    ResolverCatalogo::getInstance().inizializza();
    Modalita::setModalita(Modalita::MODALITA_AGENTE);
    OrdineProva::imposta(u"ListiniAbilitati=1 PagamentiAbilitati=1 SpedizioniAbilitate=1 SpeseSpedizioneAbilitate=1 "
                         "SEDI_ABILITATE=1 ESTRATTI_CONTO_ABILITATI=1"_s);
    const std::shared_ptr<Ordine> ordine = salvaOrdineLungo();

    mettiPaginaNuda(casa, MODULO_NUDO);

    // Set before the window exists, so that no animation of the home screen enters the times.
    CatalogoHomeView::showAnimation = false;
    const FinestraProva finestra;
    // The bare page goes through the same steps, the reading of the order included, so the two
    // figures differ only by the page opened.
    const double nuda = getQuantile(misuraAperture(u"goInfo"_s, *ordine, finestra));
    riferisciApertura("the form of 1,000 lines", misuraAperture(u"goOrdine"_s, *ordine, finestra), nuda);

    QTest::qWait(600);
    // The last round of the measure above has left the form open. Another opening in between would
    // make this cast give null.
    auto *vista = qobject_cast<OrdineView *>(StackScreenNavigatorCatalogo::getInstance().getActiveView());
    CampoModulo &sconto = vista->getScheda()->getCampo(u"scontoPercentuale");
    int percentuale = 0;
    // The value changes in each run, 1, 2 and so on up to 49 and then 0, so the field never gets
    // the one that it already has.
    Cifra("  a discount shown in the total", mediana([&] {
              sconto.setValore(QString::number(++percentuale % 50));
              finestra.finestra->grabWindow();
          }));
    Cifra("  shown again after the articles", mediana([&] {
              vista->mostrata();
              finestra.finestra->grabWindow();
          }));
    return 0;
}
