// Order entry in a large catalogue, each step beside what it can't do without: a recalculation, or SQLite's own rows.
#include "CasaProva.h"
#include "ImmissioneProva.h"
#include "Misura.h"
#include "common/preferenze/PreferenzeStatiche.h"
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
    // Numbers beyond the catalogue start again from its beginning: 20,000 gives A0.
    return u"A%1"_s.arg(numero % ARTICOLI);
}

/// A fifth of the rules each: of an article, of its quantity, and three fifths of single customers.
static ListaDi<Soggetto> riempi()
{
    // One transaction holds all 70,500 records; without it SQLite would commit each of them by
    // itself.
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    ListaDi<Soggetto> clienti;
    for (int i = 0; i < CLIENTI; ++i)
        clienti.append(OrdineProva::cliente(u"Cliente %1"_s.arg(i)));
    for (int i = 0; i < ARTICOLI; ++i)
        OrdineProva::articolo(codice(i), 1 + i % 90);
    for (int i = 0; i < REGOLE; ++i) {
        Sconto regola;
        // Five rules in a row share an article, so A0 to A9999 have five each and the other half
        // of the catalogue has none. Rule 2503 is for A500 and customer 0, with a discount of 2
        // and no minimum.
        regola.setArticolo(codice(i / 5));
        regola.setSconto(1 + i % 9);
        regola.setMinimo(i % 5 == 1 ? 2 : 0);
        regola.setSoggetto(i % 5 < 2 ? nullptr : clienti[i / 5 % CLIENTI].get());
        regola.salva();
    }
    punto.conferma();
    return clienti;
}

int main(int argc, char *argv[])
{
    const CasaProva casa;
    const QCoreApplication applicazione(argc, argv);
    const auto ponte = ImmissioneProva::apri(u"SCONTI_ABILITATI=1&SCONTI_CATEGORIE=1"_s);
    const ListaDi<Soggetto> clienti = riempi();
    Articoli::svuotaCache();
    // These are A0 to A999, all of them articles with rules.
    for (int i = 0; i < RIGHE; ++i)
        AggiuntaOrdine::aggiungiID(ImmissioneProva::tessera(codice(i)), 1);

    const double ricalcolo = mediana([] { Ordini::getOrdine()->ricalcola(false, true); });
    // A500, which is already among the thousand lines.
    const auto tessera = ImmissioneProva::tessera(codice(RIGHE / 2));
    const auto premi = [&] { AggiuntaOrdine::aggiungiID(tessera, 1); };
    Cifra("a press of + on 1,000 lines, with 50,000 rules", mediana(premi))
        .accanto("one recalculation", ricalcolo)
        .entro(8);

    QStringList taglie;
    // The values 0 to 199, joined by commas into one variant, make a single article of 200 units.
    for (int i = 0; i < UNITA; ++i)
        taglie.append(QString::number(i));
    const auto varianti = ImmissioneProva::articolo(u"V"_s, u"variante1 = '%1'"_s.arg(taglie.join(u',')));
    // The last opening leaves this article as the current one, on which the quantity and the
    // commit below depend.
    const double apertura = mediana([&] { AggiuntaOrdine::setImageDescriptorCorrente(varianti); });
    Cifra("opening an article of 200 units", apertura).accanto("one recalculation", ricalcolo);
    AggiuntaOrdine::aggiungiAO(0, 1);
    const double conferma = mediana([] { AggiuntaOrdine::inserisciRighe({}, false); });
    Cifra("committing its 200 units", conferma).accanto("one recalculation", ricalcolo);

    // The callback does nothing, so this is the time to step through the 50,000 rows alone.
    const double regole = mediana(
        [] { ResolverGenerico::getInstance().perOgniRiga(u"SELECT * FROM sconti"_s, {}, [](const Riga &) {}); });
    // Both measurements below go on from the same counter, so that no customer comes twice;
    // together they must not call for more than the 500 there are.
    int prossimo = 0;
    const auto cambia = [&] { Ordini::setCliente(*clienti[prossimo++]); };
    Cifra("another customer", mediana(cambia)).accanto("all rules read", regole);
    const double primaPressione = mediana([&] {
        cambia();
        premi();
    });
    Cifra("another customer and his first press", primaPressione).accanto("all rules read", regole);
    const double dopoScarico = mediana([&] {
        // Emptied before every press, or only the first of the repetitions would have to load
        // anything.
        Articoli::svuotaCache();
        premi();
    });
    Cifra("the first press after a download", dopoScarico).accanto("all rules read", regole);

    // Kept from the order that is about to be replaced, so that the new one is for the same
    // customer. He then has a saved order behind him.
    const std::shared_ptr<Soggetto> cliente = Ordini::getCliente();
    Ordini::getOrdine()->salva();
    Ordini::nuovoOrdine({});
    Ordini::setCliente(*cliente);
    AggiuntaOrdine::setImageDescriptorCorrente(varianti);
    const auto premiUna = [] { AggiuntaOrdine::aggiungiAO(0, 1); };
    // The press without last prices has to be measured first: the preference is a static, and
    // stays on once it is set.
    const double nuova = mediana(premiUna);
    PreferenzeStatiche::isListiniProponiUltimoPrezzo = true;
    Cifra("a press on one of 200 units, with their last prices", mediana(premiUna)).accanto("without", nuova);
}
