// The customer list on the screen: opened, searched and scrolled, beside a page with a list of as many bare texts.
#include "CasaProva.h"
#include "FinestraMisura.h"
#include "Misura.h"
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

    const Elenco nudo = Elenco::getNudo(casa);
    Elenco elenco(u"goClienti"_s);
    elenco.riferisci("the list of 20,000 customers", nudo);
    auto *vista = qobject_cast<ClientiView *>(StackScreenNavigatorCatalogo::getInstance().getActiveView());
    for (const QString &testo : {u"r"_s, u"dell'o"_s}) {
        const double ricerca = mediana([&] {
            vista->getRicerca()->setText(testo);
            vista->getRicerca()->cercaManuale();
            elenco.finestra->disegna();
        });
        Cifra(u"  searched for \"%1\""_s.arg(testo), ricerca).entro(50);
    }
    elenco.finestra.reset();
    salvaVisite();
    PreferenzeStatiche::isGiroVisite = true;
    PreferenzeStatiche::isSoggettoNotaVisita = true;
    PreferenzeStatiche::isSoggettoEspanso = true;
    Elenco(u"goClienti"_s).riferisci("the same with the visit round", nudo);
    return 0;
}
