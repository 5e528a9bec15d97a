// What the screen costs. A list of 10,000 of our rows is flicked, and beside it the same list with bare rows of Qt
// Quick Controls: the time that the program works for each frame. Then every screen is opened: the time until its first
// frame. All of it without a graphics card, as the slowest machines draw.
#include "CasaProva.h"
#include "Misura.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "objects/ResolverCatalogo.h"
#include "themes/ZelvoTheme.h"
#include "views/Motore.h"
#include "views/StackScreenNavigatorCatalogo.h"

#include <QEventLoop>
#include <QGuiApplication>
#include <QQmlComponent>
#include <QQuickItem>
#include <QQuickWindow>

using namespace Qt::StringLiterals;

namespace {
constexpr int FOTOGRAMMI = 300;

double getLavoroTutto()
{
    return getLavoro(CLOCK_PROCESS_CPUTIME_ID);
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

/// The work for a frame, but for the worst of a hundred.
double scorri(QQmlEngine &motore, QQuickWindow &finestra, const QString &riga)
{
    QQmlComponent componente(&motore);
    componente.setData(QString::fromLatin1(LISTA).arg(riga).toUtf8(), {});
    const std::unique_ptr<QObject> oggetto(
        componente.createWithInitialProperties({{u"parent"_s, QVariant::fromValue(finestra.contentItem())}}));
    if (!oggetto)
        qFatal("%s", qPrintable(componente.errorString()));
    aspetta(500);

    QList<double> tempi;
    double prima = getLavoroTutto();
    const auto legame = QObject::connect(&finestra, &QQuickWindow::frameSwapped, [&] {
        const double ora = getLavoroTutto();
        tempi += ora - std::exchange(prima, ora);
    });
    while (tempi.size() < FOTOGRAMMI) {
        QMetaObject::invokeMethod(oggetto.get(), "flick", Q_ARG(double, 0), Q_ARG(double, -2500));
        aspetta(500);
    }
    QObject::disconnect(legame);
    return getQuantile(tempi, 0.99);
}

/// The work until the window shows the first frame of a screen.
double apri(QQuickWindow &finestra, const QString &id)
{
    QEventLoop ciclo;
    QObject::connect(&finestra, &QQuickWindow::frameSwapped, &ciclo, &QEventLoop::quit);
    const double prima = getLavoroTutto();
    StackScreenNavigatorCatalogo::getInstance().avvia(id);
    ciclo.exec();
    const double tempo = getLavoroTutto() - prima;
    aspetta(500); // it comes to rest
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

    const double nude =
        scorri(motore, *finestra, u"Nudo.ItemDelegate { width: ListView.view.width; text: 'Riga ' + index }"_s);
    const double righe = scorri(motore, *finestra, u"RigaLista { text: 'Riga ' + index }"_s);
    const double carte = scorri(motore, *finestra, uR"(RigaLista {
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

    Cifra("10,000 rows flicked, 99% of the frames", righe).accanto("bare rows", nude).entro(FOTOGRAMMA);
    Cifra("  cards with an icon and two texts", carte).accanto("bare rows", nude).entro(FOTOGRAMMA);

    QMultiMap<double, QString> aperture;
    for (const VoceSchermata &voce : Schermate::getSchermate()) {
        if (!Schermate::trova(voce.classe) && !Schermate::trova(voce.altraClasse))
            continue;
        aperture.insert(apri(*finestra, voce.id), voce.id);
    }
    Cifra(u"the middle one of %1 screens, opened for the first time"_s.arg(aperture.size()),
          getQuantile(aperture.keys()))
        .entro(100);
    for (auto lenta = aperture.end(); lenta != std::prev(aperture.end(), 3);) {
        --lenta;
        Cifra("  among the slowest, "_L1 + lenta.value(), lenta.key()).entro(100);
    }
    return 0;
}
