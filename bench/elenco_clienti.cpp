// The customer list on the screen: opened, searched and scrolled, beside a page with a list of as many bare texts.
#include "CasaProva.h"
#include "FinestraMisura.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/clienti/Clienti.h"
#include "objects/ResolverCatalogo.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/clienti/ClientiView.h"

#include <QGuiApplication>

using namespace Qt::StringLiterals;

namespace {
constexpr int CLIENTI = 20'000;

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

    misuraElencoNudo(casa);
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
