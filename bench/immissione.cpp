// Order entry in a large catalogue, each step beside what it can't do without: a recalculation, or SQLite's own rows.
#include "CasaProva.h"
#include "ClientiMisura.h"
#include "ImmissioneProva.h"
#include "control/prezzi/GestoreSconti.h"

#include <QCoreApplication>

using namespace Qt::StringLiterals;

static constexpr int ARTICOLI = 20'000;
static constexpr int REGOLE = 50'000;
static constexpr int CLIENTI = 500;
static constexpr int RIGHE = 1'000;
static constexpr int UNITA = 200;

static QString codice(int numero)
{
    return u"A%1"_s.arg(numero % ARTICOLI);
}

/// A fifth of the rules each: of an article, of its quantity, and three fifths of single customers.
static ListaDi<Soggetto> riempi()
{
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    ListaDi<Soggetto> clienti;
    for (int i = 0; i < CLIENTI; ++i)
        clienti.append(OrdineProva::cliente(u"Cliente %1"_s.arg(i)));
    for (int i = 0; i < ARTICOLI; ++i)
        OrdineProva::articolo(codice(i), 1 + i % 90);
    for (int i = 0; i < REGOLE; ++i) {
        Sconto regola;
        regola.setArticolo(codice(i / 5));
        regola.setSconto(1 + i % 9);
        regola.setMinimo(i % 5 == 1 ? 2 : 0);
        regola.setSoggetto(i % 5 < 2 ? nullptr : clienti[i / 5 % CLIENTI].get());
        regola.salva();
    }
    punto.conferma();
    return clienti;
}

static void stampa(const char *nome, double nostro, const char *nomeFondo, double fondo)
{
    printf("%-44s %7.2f ms, %s %7.2f ms, ratio %.2f\n", nome, nostro, nomeFondo, fondo, nostro / fondo);
}

int main(int argc, char *argv[])
{
    const CasaProva casa;
    const QCoreApplication applicazione(argc, argv);
    const auto ponte = ImmissioneProva::apri(u"SCONTI_ABILITATI=1&SCONTI_CATEGORIE=1"_s);
    const ListaDi<Soggetto> clienti = riempi();
    Articoli::svuotaCache();
    for (int i = 0; i < RIGHE; ++i)
        AggiuntaOrdine::aggiungiID(ImmissioneProva::tessera(codice(i)), 1);
    printf("%d articles, %d discount rules, an order of %d lines\n", ARTICOLI, REGOLE, RIGHE);

    const double ricalcolo = ClientiMisura::misura([] { Ordini::getOrdine()->ricalcola(false, true); });
    const auto tessera = ImmissioneProva::tessera(codice(RIGHE / 2));
    const auto premi = [&] { AggiuntaOrdine::aggiungiID(tessera, 1); };
    stampa("a press of +", ClientiMisura::misura(premi), "one recalculation", ricalcolo);

    QStringList taglie;
    for (int i = 0; i < UNITA; ++i)
        taglie.append(QString::number(i));
    const auto varianti = ImmissioneProva::articolo(u"V"_s, u"variante1 = '%1'"_s.arg(taglie.join(u',')));
    const double apertura = ClientiMisura::misura([&] { AggiuntaOrdine::setImageDescriptorCorrente(varianti); });
    stampa("opening an article of 200 units", apertura, "one recalculation", ricalcolo);
    AggiuntaOrdine::aggiungiAO(0, 1);
    const double conferma = ClientiMisura::misura([] { AggiuntaOrdine::inserisciRighe({}, false); });
    stampa("committing its 200 units", conferma, "one recalculation", ricalcolo);

    const double regole = ClientiMisura::misura(
        [] { ResolverGenerico::getInstance().perOgniRiga(u"SELECT * FROM sconti"_s, {}, [](const Riga &) {}); });
    int prossimo = 0;
    const auto cambia = [&] { Ordini::setCliente(*clienti[prossimo++]); };
    stampa("another customer", ClientiMisura::misura(cambia), "stepping through all rules", regole);
    const double primaPressione = ClientiMisura::misura([&] {
        cambia();
        premi();
    });
    stampa("another customer and his first press", primaPressione, "stepping through all rules", regole);
    const double dopoScarico = ClientiMisura::misura([&] {
        Articoli::svuotaCache();
        premi();
    });
    stampa("the first press after a download", dopoScarico, "stepping through all rules", regole);
}
