// What the screen costs. A list of 10,000 of our rows is flicked, and beside it the same list with bare rows of Qt
// Quick Controls: the time that the program works for each frame. Then every screen is opened: the time until its first
// frame. All of it without a graphics card, as the slowest machines draw.
#include "CasaProva.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "objects/ResolverCatalogo.h"
#include "themes/ZelvoTheme.h"
#include "views/Motore.h"
#include "views/StackScreenNavigatorCatalogo.h"

#include <QElapsedTimer>
#include <QEventLoop>
#include <QGuiApplication>
#include <QQmlComponent>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTimer>

#include <cstdio>
#include <ctime>

using namespace Qt::StringLiterals;

namespace {
constexpr int FOTOGRAMMI = 600;

/// The processor's time of this program, in milliseconds: others that run don't count.
double getLavoro()
{
    timespec tempo;
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &tempo);
    return double(tempo.tv_sec) * 1e3 + double(tempo.tv_nsec) / 1e6;
}

void aspetta(int millisecondi)
{
    QEventLoop ciclo;
    QTimer::singleShot(millisecondi, &ciclo, &QEventLoop::quit);
    ciclo.exec();
}

const char *LISTA = R"(
import QtQuick
import QtQuick.Controls.Basic as Nudo
import Zelvo

Lista {
    anchors.fill: parent
    model: 10000
    delegate: %1
}
)";

void scorri(QQmlEngine &motore, QQuickWindow &finestra, const char *nome, const QString &riga)
{
    QQmlComponent componente(&motore);
    componente.setData(QString::fromLatin1(LISTA).arg(riga).toUtf8(), {});
    const std::unique_ptr<QObject> oggetto(
        componente.createWithInitialProperties({{u"parent"_s, QVariant::fromValue(finestra.contentItem())}}));
    if (!oggetto)
        qFatal("%s", qPrintable(componente.errorString()));
    aspetta(500);

    QList<double> tempi;
    double prima = getLavoro();
    const auto legame = QObject::connect(&finestra, &QQuickWindow::frameSwapped, [&] {
        const double ora = getLavoro();
        tempi += ora - std::exchange(prima, ora);
    });
    while (tempi.size() < FOTOGRAMMI) {
        QMetaObject::invokeMethod(oggetto.get(), "flick", Q_ARG(double, 0), Q_ARG(double, -2500));
        aspetta(500);
    }
    QObject::disconnect(legame);

    double somma = 0;
    for (const double tempo : std::as_const(tempi))
        somma += tempo;
    std::sort(tempi.begin(), tempi.end());
    std::printf("%-30s %6.2f %6.2f %6.2f\n", nome, somma / double(tempi.size()), tempi.at(tempi.size() * 99 / 100),
                tempi.last());
}

/// The work until the window shows the first frame of a screen.
double apri(QQuickWindow &finestra, const QString &id)
{
    QEventLoop ciclo;
    QObject::connect(&finestra, &QQuickWindow::frameSwapped, &ciclo, &QEventLoop::quit);
    const double prima = getLavoro();
    StackScreenNavigatorCatalogo::getInstance().avvia(id);
    ciclo.exec();
    const double tempo = getLavoro() - prima;
    aspetta(800); // it comes to rest
    return tempo;
}
} // namespace

int main(int argc, char **argv)
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    OperazioniPianificateZelvoCatalog::getInstance().avvioApplicazione();
    ResolverCatalogo::getInstance().inizializza();

    Motore motore;
    motore.load(QUrl(u"qrc:/Zelvo/Finestra.qml"_s));
    auto *finestra = qobject_cast<QQuickWindow *>(motore.rootObjects().value(0));
    if (!finestra)
        return 1;
    finestra->resize(1280, 800);

    std::printf("%-30s %6s %6s %6s\n", "Milliseconds for a frame", "mean", "99%", "worst");
    scorri(motore, *finestra, "bare rows",
           u"Nudo.ItemDelegate { width: ListView.view.width; text: 'Riga ' + index }"_s);
    scorri(motore, *finestra, "our rows", u"RigaLista { text: 'Riga ' + index }"_s);
    scorri(motore, *finestra, "our cards, icon and two texts", uR"(RigaLista {
        stile: ZelvoTheme.LAYOUTGROUP_ITEMRENDERER_WHITE
        contentItem: Row {
            spacing: 16
            Icona { nome: "cliente.png"; lato: 40 }
            Column {
                Etichetta { text: 'Riga ' + index; font.bold: true }
                Etichetta { text: 'Via Roma ' + index; stile: ZelvoTheme.TEXT_LABEL_1_JUSTIFIED }
            }
        }
    })"_s);

    std::printf("\n%-30s %6s %6s\n", "Milliseconds to open", "first", "again");
    for (const VoceSchermata &voce : Schermate::getSchermate()) {
        if (!Schermate::trova(voce.classe) && !Schermate::trova(voce.altraClasse))
            continue;
        const double prima = apri(*finestra, voce.id);
        std::printf("%-30s %6.1f %6.1f\n", qPrintable(voce.id.toString()), prima, apri(*finestra, voce.id));
    }
    return 0;
}
