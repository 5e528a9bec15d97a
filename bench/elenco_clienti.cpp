// The customer list on the screen: opened, searched and scrolled, beside a page with a list of as many bare texts.
#include "CasaProva.h"
#include "ClientiMisura.h"
#include "PaginaNuda.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/clienti/Clienti.h"
#include "objects/ResolverCatalogo.h"
#include "views/Motore.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/clienti/ClientiView.h"
#include "views/home/CatalogoHomeView.h"

#include <QEventLoop>
#include <QGuiApplication>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTimer>

using namespace Qt::StringLiterals;

namespace {
constexpr int CLIENTI = 20'000;
constexpr int ALTEZZA_RIGA = 72;

constexpr char ELENCO_NUDO[] = R"(
import QtQuick
ListView {
    property QtObject vista
    objectName: "elenco"
    model: 20000
    delegate: Text { height: 72; text: "Rossi " + index + " S.r.l." }
})";

/// The application's window at its home. Each one reads its pages anew.
class Finestra
{
public:
    Finestra()
    {
        m_motore.load(QUrl(u"qrc:/Zelvo/Finestra.qml"_s));
        m_finestra = qobject_cast<QQuickWindow *>(m_motore.rootObjects().value(0));
        StackScreenNavigatorCatalogo::getInstance().avvia(StackScreenNavigatorCatalogo::HOME_VIEW);
        disegna();
    }
    /// Does what waits, and draws the window.
    void disegna() const
    {
        QCoreApplication::processEvents();
        m_finestra->grabWindow();
    }
    /// Until the pages have slid into place.
    static void attendi()
    {
        QEventLoop attesa;
        QTimer::singleShot(1000, &attesa, &QEventLoop::quit);
        attesa.exec();
    }
    QQuickItem *getElenco() const { return m_finestra->findChild<QQuickItem *>(u"elenco"_s); }

private:
    Motore m_motore;
    QQuickWindow *m_finestra;
};

std::unique_ptr<Finestra> misuraElenco(const char *nome, const QString &evento)
{
    QList<double> aperture;
    std::unique_ptr<Finestra> finestra;
    for (int i = 0; i < 5; ++i) {
        finestra = std::make_unique<Finestra>();
        QElapsedTimer tempo;
        tempo.start();
        StackScreenNavigatorCatalogo::getInstance().getActiveView()->dispatchEvent(evento);
        finestra->disegna();
        aperture.append(double(tempo.nsecsElapsed()) / 1e6);
    }
    const double prima = aperture.first();
    std::sort(aperture.begin(), aperture.end());
    Finestra::attendi();
    QQuickItem *elenco = finestra->getElenco();
    const double riga = ClientiMisura::misura([&] {
        elenco->setProperty("contentY", elenco->property("contentY").toDouble() + ALTEZZA_RIGA);
        finestra->disegna();
    });
    printf("%-10s opened in %5.1f ms (%.1f ms the first time), scrolled by a row in %.1f ms\n", nome, aperture.at(2),
           prima, riga);
    return finestra;
}

/// A visit to every customer and branch.
void salvaVisite()
{
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    ResolverGenerico::getInstance().perOgniRiga(u"SELECT id FROM soggetti"_s, {}, [](const Riga &riga) {
        Soggetto cliente;
        cliente.setId(riga.getTesto(0));
        Clienti::setVisitato(cliente, u"Passare al mattino"_s);
    });
    punto.conferma();
}
} // namespace

int main(int argc, char *argv[])
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
    ResolverCatalogo::getInstance().inizializza();
    ClientiMisura::salva(0, CLIENTI);

    mettiPaginaNuda(casa, ELENCO_NUDO);

    CatalogoHomeView::showAnimation = false;
    misuraElenco("Texts", u"goInfo"_s);
    std::unique_ptr<Finestra> finestra = misuraElenco("Customers", u"goClienti"_s);
    auto *vista = qobject_cast<ClientiView *>(StackScreenNavigatorCatalogo::getInstance().getActiveView());
    for (const QString &testo : {u"r"_s, u"dell'o"_s}) {
        const double ricerca = ClientiMisura::misura([&] {
            vista->getRicerca()->setText(testo);
            vista->getRicerca()->cercaManuale();
            finestra->disegna();
        });
        printf("searched for \"%s\": %d found in %.1f ms\n", qPrintable(testo), int(Clienti::getClienti()->size()),
               ricerca);
    }
    finestra.reset();
    salvaVisite();
    PreferenzeStatiche::isGiroVisite = true;
    PreferenzeStatiche::isSoggettoNotaVisita = true;
    PreferenzeStatiche::isSoggettoEspanso = true;
    misuraElenco("Visits", u"goClienti"_s);
    return 0;
}
