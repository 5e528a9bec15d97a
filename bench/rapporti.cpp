// Every report over all of 20,000 customers with five years of history, beside the bare reading of that history; and
// hiding a series, beside a frame in which nothing changed and beside a painter that draws the same curves.
#include "FinestraMisura.h"
#include "Misura.h"
#include "OrdineProva.h"
#include "control/rapporti/HelperRapporti.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Visita.h"
#include "objects/prezzi/Sconto.h"
#include "objects/rapporti/Statistica.h"
#include "views/rapporti/Grafico.h"
#include "views/rapporti/RapportiView2.h"

#include <QGuiApplication>
#include <QPainter>
#include <QRandomGenerator>

namespace {
constexpr int CLIENTI = 20'000;
constexpr int ARTICOLI_PER_CLIENTE = 5;
constexpr int ACQUISTI_PER_ARTICOLO = 10;
constexpr int ARTICOLI = 2'000;
constexpr int CATEGORIE = 12;
constexpr int VISITE = 20'000;
constexpr int ORDINI = 10'000;

QRandomGenerator s_caso(1);

QDate giornoACaso(int anni)
{
    return QDate(QDate::currentDate().year(), 12, 31).addDays(-s_caso.bounded(365 * anni));
}

void salvaStorico()
{
    for (int i = 0; i < ARTICOLI; ++i) {
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"INSERT INTO categorie (id, articolo, categoria, livello) VALUES (?, ?, ?, 1)"_s,
            {i + 1, OrdineProva::articolo(u"ART%1"_s.arg(i), 1)->getId(), u"Reparto %1"_s.arg(i % CATEGORIE)});
    }
    for (int i = 0; i < CLIENTI; ++i) {
        const auto cliente = OrdineProva::cliente();
        for (int j = 0; j < ARTICOLI_PER_CLIENTE; ++j) {
            const int articolo = s_caso.bounded(ARTICOLI);
            QString nota;
            for (int k = 0; k < ACQUISTI_PER_ARTICOLO; ++k) {
                const QDate giorno = giornoACaso(5);
                nota += QString::asprintf("%d|%d%02d%02d|%d|%d,%d0|M%d|\n", i, giorno.year(), giorno.month(),
                                          giorno.day(), s_caso.bounded(1, 50), articolo % 300, k, s_caso.bounded(20));
            }
            Sconto regola;
            regola.setSoggetto(cliente.get());
            regola.setArticolo(u"ART%1"_s.arg(articolo));
            regola.setNote(nota);
            regola.salva();
        }
    }
}

/// All within the two years that the reports look at.
void salvaAttivita()
{
    for (int i = 0; i < VISITE; ++i) {
        Visita visita;
        visita.setDataEffettiva(giornoACaso(2).startOfDay().toMSecsSinceEpoch());
        visita.setNote(i % 2 ? u"N%1"_s.arg(i % 5) : u"Ripassare in settimana"_s);
        visita.salva();
    }
    const auto cliente = OrdineProva::cliente();
    const auto articolo = OrdineProva::articolo(u"A"_s, 3.17);
    for (int i = 0; i < ORDINI; ++i) {
        const auto ordine = OrdineProva::ordine({OrdineProva::riga(articolo, 1 + i % 50)}, cliente);
        ordine->setStato(u"I"_s);
        ordine->setData(giornoACaso(2).startOfDay().toMSecsSinceEpoch());
        ordine->salva();
    }
}

void misuraGrafico(const std::shared_ptr<Statistica> &statistica, QSize misura)
{
    HelperRapporti::selezionaStatistica(statistica);
    const Finestra finestra;
    finestra.getFinestra()->resize(misura);
    StackScreenNavigatorCatalogo::getInstance().avvia(u"rapportiView"_s);
    Finestra::attendi();
    RigheSerie *righe =
        qobject_cast<RapportiView2 *>(StackScreenNavigatorCatalogo::getInstance().getActiveView())->getSerie();
    auto *grafico = qobject_cast<Grafico *>(finestra.trova(u"grafico"_s));
    const double fermo = mediana([&] { finestra.getFinestra()->grabWindow(); });
    const double nascondi = mediana([&] {
        righe->mostraNascondi(1);
        finestra.getFinestra()->grabWindow();
    });
    Cifra(u"one of %1 series hidden, at %2 x %3"_s.arg(righe->rowCount()).arg(misura.width()).arg(misura.height()),
          nascondi)
        .accanto("a frame alone", fermo)
        .entro(FOTOGRAMMA);
    const double disegno = mediana([&] { grafico->drawCharts(righe->getRighe()); });

    if (!grafico->isCompleto()) {
        QElapsedTimer tempo;
        for (tempo.start(); !grafico->isCompleto();)
            QCoreApplication::processEvents();
        Cifra("  until the last curve is there", getMillisecondi(tempo));
        return;
    }
    QImage tela = grafico->getImmagine().copy();
    const double nudo = mediana([&] {
        QPainter pittore(&tela);
        pittore.setRenderHint(QPainter::Antialiasing);
        pittore.setPen(QPen(Qt::blue, Grafico::LINE_THICKNESS));
        for (const std::shared_ptr<SoggettoRapporto> &serie : righe->getRighe())
            pittore.drawPolyline(grafico->getScala().getCurva(serie->graphicValues));
    });
    Cifra("  its curves", disegno).accanto("a painter", nudo);
}
} // namespace

int main(int argc, char *argv[])
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    apriCatalogoNuovo();
    OrdineProva::imposta(u"RAPPORTI_ARTICOLI_STORICO=1"_s);
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    Transazioni::Punto punto(resolver.getTransazioni());
    salvaStorico();
    salvaAttivita();
    punto.conferma();

    const double lettura = mediana([&resolver] {
        resolver.perOgniRiga(u"SELECT note FROM sconti"_s, {}, [](const Riga &riga) { riga.getTesto(0); });
    });
    const ListaDi<Statistica> statistiche = HelperRapporti::getStatistiche();
    for (const std::shared_ptr<Statistica> &statistica : statistiche) {
        const double tempo = mediana([&] { HelperRapporti::selezionaStatistica(statistica); }, 5);
        Cifra("report "_L1 + statistica->codice, tempo).accanto("the history read", lettura).entro(500);
    }
    for (const int quale : {0, 1, 3}) { // the sample, the categories, the articles
        for (const QSize misura : {QSize(390, 844), QSize(1280, 800)})
            misuraGrafico(statistiche.at(quale), misura);
    }
    return 0;
}
