// The form of an order of 1,000 lines on the screen, beside a page with as many bare fields.
#include "CasaProva.h"
#include "ClientiMisura.h"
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

constexpr char MODULO_NUDO[] = R"(
import QtQuick
import QtQuick.Controls.Basic
Column {
    property QtObject vista
    Repeater { model: 14; Column { Text { text: "Campo " + index } TextField { text: "0,00" } } }
})";

std::shared_ptr<Ordine> salvaOrdineLungo()
{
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
void misuraApertura(const char *nome, const QString &evento, const Ordine &ordine, const FinestraProva &finestra)
{
    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();
    QList<double> aperture;
    for (int i = 0; i < 7; ++i) {
        navigatore.avvia(StackScreenNavigatorCatalogo::HOME_VIEW);
        QTest::qWait(600);
        QElapsedTimer tempo;
        tempo.start();
        Ordini::setOrdine(OrdineProva::riletto(ordine));
        navigatore.getActiveView()->dispatchEvent(evento);
        finestra.finestra->grabWindow();
        aperture.append(double(tempo.nsecsElapsed()) / 1e6);
    }
    const double prima = aperture.first();
    std::sort(aperture.begin(), aperture.end());
    printf("%-7s opened in %5.1f ms (%.1f ms the first time)\n", nome, aperture.at(3), prima);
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

    CatalogoHomeView::showAnimation = false;
    const FinestraProva finestra;
    misuraApertura("Fields", u"goInfo"_s, *ordine, finestra);
    misuraApertura("Form", u"goOrdine"_s, *ordine, finestra);

    QTest::qWait(600);
    auto *vista = qobject_cast<OrdineView *>(StackScreenNavigatorCatalogo::getInstance().getActiveView());
    CampoModulo &sconto = vista->getScheda()->getCampo(u"scontoPercentuale");
    int percentuale = 0;
    printf("a discount shows in the total after %.1f ms\n", ClientiMisura::misura([&] {
               sconto.setValore(QString::number(++percentuale % 50));
               finestra.finestra->grabWindow();
           }));
    printf("shown again after the articles in %.1f ms\n", ClientiMisura::misura([&] {
               vista->mostrata();
               finestra.finestra->grabWindow();
           }));
    return 0;
}
