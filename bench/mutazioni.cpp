// Mutated downloads, replies, templates and pictures, through the application's own doors; then an agent works with
// what has got in, also on the screens. Meant for the sanitizers' build.
//   misura_mutazioni [SECONDS [SEED]]
// The cases have the seeds SEED, SEED + 1 and so on, and each begins with a new account: with 0 seconds one is played
// again alone. It fails at a crash, a hang, or a line on the error output; the refusals are listed apart, to be read.
// As in misura_caso, the maps' browser needs ASAN_OPTIONS.
#include "CasaProva.h"
#include "Caso.h"
#include "Guardiano.h"
#include "IndirizziProva.h"
#include "Quaderno.h"
#include "ServizioEsempio.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "backup/DriveProva.h"
#include "mutazioni/Partita.h"
#include "views/FotocameraProva.h"

#include <QGuiApplication>

namespace {
/// Those that show what a company sends.
const QStringList SCHERMATE =
    u"homeView articoliView articoliView categorieGraficheView productView ordinaArticoloView "
    "ordiniView ordineView ordineView anteprimaOrdineView clientiView clienteView "
    "sediAggiuntiveView estrattiContoView provvigioniView rapportiView invioView2"_s.split(u' ');

void guarda(Caso &caso, quint32 seme)
{
    caso.semina(seme);
    for (int i = 0; i < 2; ++i) {
        const QString meta = caso.uno(SCHERMATE);
        printf("  on %s\n", qPrintable(meta));
        Uso::prova([&] {
            caso.vai(meta);
            for (int passi = 0; passi < 10; ++passi)
                caso.passo();
        });
    }
    Caso::chiudiPopup();
    StackScreenNavigatorCatalogo::getInstance().avvia(u"grazieView"_s); // it holds nothing of the account
}
} // namespace

int main(int argc, char **argv)
{
    const CasaProva casa;
    disegnaInMemoria();
    setvbuf(stdout, nullptr, _IOLBF, 0);
    const QGuiApplication applicazione(argc, argv);
    const QStringList argomenti = QCoreApplication::arguments();
    quint32 seme = argc > 2 ? argomenti.at(2).toUInt() : QRandomGenerator::global()->bounded(1'000'000);

    Quaderno::apri();
    QCoreApplication::setApplicationVersion(u"1.0.0"_s);
    IndirizziProva browser;
    ServizioEsempio servizio;
    DriveProva drive;
    QMap<QString, QString> installazione = servizio.getInstallazione();
    installazione.insert(drive.getInstallazione());
    installa(installazione);
    OperazioniPianificateZelvoCatalog::getInstance().avvioApplicazione();
    FotocameraProva::installa();

    Caso caso(seme);
    const AvvisiProva avvisi([](const QString &) {}); // they are counted with all other lines
    PagineProva::accelera(5);
    QMap<QString, int> partite;
    const QDeadlineTimer fine(argomenti.value(1, u"600"_s).toInt() * 1000);
    do {
        const Partita::Genere &genere = Partita::getGeneri()[seme % Partita::getGeneri().size()];
        printf("seed %u: %s\n", seme, genere.nome);
        ++partite[QLatin1StringView(genere.nome)];
        concediTempo(90);
        const std::clock_t inizio = std::clock();
        Partita partita(seme, {servizio, drive, browser});
        Uso::prova([&] { (partita.*genere.gioca)(); });
        if (seme % 2 == 0)
            guarda(caso, seme);
        Caso::chiudiPopup();
        if (const double secondi = double(std::clock() - inizio) / CLOCKS_PER_SEC; secondi > 15)
            printf("  slow: %.0f s\n", secondi);
        ++seme;
    } while (!fine.hasExpired());

    Quaderno::elenca("Cases", partite);
    Quaderno::elenca("Mutations", Mutatore::conti);
    Quaderno::elenca("Work", Uso::conti);
    Quaderno::elenca("Steps on each screen", caso.passi);
    return Quaderno::chiudi();
}
