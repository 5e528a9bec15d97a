// The customer list on the screen: opened, searched and scrolled, beside a page with a list of as many bare texts.
#include "ClientiMisura.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/clienti/Clienti.h"
#include "objects/ResolverCatalogo.h"
#include "views/Motore.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/clienti/ClientiView.h"

#include <QFile>
#include <QGuiApplication>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

namespace {
constexpr int CLIENTI = 20'000;
constexpr int ALTEZZA_RIGA = 72;

constexpr char ELENCO_NUDO[] = R"(
import QtQuick
ListView {
    property QtObject vista
    objectName: "clienti"
    model: 20000
    delegate: Text { height: 72; text: "Rossi " + index + " S.r.l." }
})";

/// Lets the window do what waits, and draws it.
void disegna(QQuickWindow &finestra)
{
    QCoreApplication::processEvents();
    finestra.grabWindow();
}

void misuraElenco(const char *nome, const QString &schermata, QQuickWindow &finestra)
{
    const double apertura = ClientiMisura::misura([&] {
        StackScreenNavigatorCatalogo::getInstance().avvia(schermata);
        disegna(finestra);
    });
    for (int i = 0; i < 50; ++i) // the pages come to rest
        disegna(finestra);
    auto *lista = finestra.findChild<QQuickItem *>(u"clienti"_s);
    const double ferma = ClientiMisura::misura([&] { disegna(finestra); });
    const double scorsa = ClientiMisura::misura([&] {
        lista->setProperty("contentY", lista->property("contentY").toDouble() + ALTEZZA_RIGA);
        disegna(finestra);
    });
    printf("%-10s opened in %5.1f ms, scrolled by a row in %4.1f ms, drawn as it is in %4.1f ms\n", nome, apertura,
           scorsa, ferma);
}
} // namespace

int main(int argc, char *argv[])
{
    const QTemporaryDir casa;
    for (const char *variabile : {"HOME", "XDG_DATA_HOME", "XDG_CONFIG_HOME", "XDG_CACHE_HOME"})
        qputenv(variabile, casa.path().toUtf8());
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_QUICK_BACKEND", "software");
    const QGuiApplication applicazione(argc, argv);
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
    ResolverCatalogo::getInstance().inizializza();
    ClientiMisura::salva(0, CLIENTI);

    QFile pagina(casa.filePath(u"Nudo.qml"_s));
    if (!pagina.open(QIODevice::WriteOnly) || pagina.write(ELENCO_NUDO) < 0)
        return 1;
    pagina.close();
    Schermate::aggiungi("CatalogoHomeView", QUrl::fromLocalFile(pagina.fileName()),
                        [] { return std::make_unique<common::CatalogoView>(); });
    Motore motore;
    motore.load(QUrl(u"qrc:/Zelvo/Finestra.qml"_s));
    auto *finestra = qobject_cast<QQuickWindow *>(motore.rootObjects().value(0));

    misuraElenco("Texts", u"homeView"_s, *finestra);
    misuraElenco("Customers", u"clientiView"_s, *finestra);
    auto *vista = qobject_cast<ClientiView *>(StackScreenNavigatorCatalogo::getInstance().getActiveView());
    for (const QString &testo : {u"r"_s, u"dell'o"_s}) {
        const double ricerca = ClientiMisura::misura([&] {
            vista->getRicerca()->setText(testo);
            vista->getRicerca()->cercaManuale();
            disegna(*finestra);
        });
        printf("searched for \"%s\": %d found in %.1f ms\n", qPrintable(testo), int(Clienti::getClienti()->size()),
               ricerca);
    }
    return 0;
}
