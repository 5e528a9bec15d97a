// The statement and the lists of collections, visits and commissions, opened beside a page of as many bare texts.
#include "CasaProva.h"
#include "ClientiMisura.h"
#include "Misura.h"
#include "PaginaNuda.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "objects/ResolverCatalogo.h"
#include "objects/clienti/Visita.h"
#include "views/Motore.h"
#include "views/StackScreenNavigatorCatalogo.h"

#include <QGuiApplication>
#include <QQuickWindow>

using namespace Qt::StringLiterals;

namespace {
constexpr int CLIENTI = 20'000;
constexpr int SOSPESI = 100'000;
constexpr int SOSPESI_DEL_PRIMO = 500;
constexpr int VISITE = 20'000;
constexpr int PROVVIGIONI = 10'000;
constexpr qint64 INIZIO = 1'640'000'000'000;
constexpr qint64 CINQUE_ANNI = 5 * 365 * 86'400'000LL;

// A ListView makes delegates just for the rows in and near its view, so the 20,000 entries cost no
// more than a page of texts.
constexpr char TESTI_NUDI[] = R"(
import QtQuick
ListView {
    property QtObject vista
    model: 20000
    delegate: Text { height: 66; text: "Fattura " + index }
})";

/// Answers the customer with the longest statement.
std::shared_ptr<Soggetto> riempi()
{
    ClientiMisura::salva(0, CLIENTI);
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    // The limit has to agree with CLIENTI, because the loops below index the list up to that
    // number.
    const ListaDi<Soggetto> clienti = resolver.getLista<Soggetto>(u"SELECT * FROM soggetti LIMIT 20000"_s);
    // Spreads the dates over five years in a jumbled order. 7919 and 10,007 are primes, so 10,007
    // numbers in a row give as many different dates: number 2 becomes 5831, not quite three years
    // after the start. The product fits an int up to number 271,181.
    const auto getData = [](int numero) { return INIZIO + CINQUE_ANNI / 10'007 * (numero * 7919 % 10'007); };
    Transazioni::Punto punto(resolver.getTransazioni());
    // ClientiMisura has already saved some open items for each customer; this adds what is missing
    // to 100,000, and the commissions on top.
    for (int i = 0; i < SOSPESI - CLIENTI * ClientiMisura::SOSPESI + PROVVIGIONI; ++i) {
        Sospeso voce;
        voce.setCodice(u"FT"_s + QString::number(i));
        voce.setRiferimento(u"Fattura "_s + QString::number(i));
        voce.setDataDocumento(getData(i));
        voce.setImporto(100.25);
        // The first 10,000 are commissions: paid in full, and tied to their customer by code
        // instead of by setSoggetto.
        if (i < PROVVIGIONI) {
            voce.setAgente(u"A01"_s);
            voce.setPagato(voce.getImporto());
            voce.setIdSoggettoProvvigione(clienti.at(i)->getCodice());
        } else {
            // The next 500, FT10000 to FT10499, all go to the first customer, whose statement is
            // the one that is opened. The rest go round all customers.
            voce.setSoggetto(clienti.at(i < PROVVIGIONI + SOSPESI_DEL_PRIMO ? 0 : i % CLIENTI).get());
        }
        voce.salva();
    }
    for (int i = 0; i < VISITE; ++i) {
        Visita visita;
        // The first customer gets a hundred visits, the others at most one each.
        visita.setIdSoggetto(clienti.at(i < 100 ? 0 : i)->getId());
        visita.setDataEffettiva(getData(i));
        visita.setAcconto(i % 2 * 50);
        visita.setNote(u"Passare al mattino"_s);
        // Visit 0 names FT10000, the first item that is not a commission, so the first customer's
        // visits refer to his own items.
        visita.setCampi(uR"({"xec":[{"cod":"FT%1","imp":50}]})"_s.arg(PROVVIGIONI + i));
        visita.salva();
    }
    punto.conferma();
    return clienti.first();
}

/// Each time in a new window, which reads its pages anew.
QList<double> misuraAperture(const QString &schermata)
{
    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();
    QList<double> tempi;
    for (int i = 0; i < 7; ++i) {
        Motore motore;
        motore.load(QUrl(u"qrc:/Zelvo/Finestra.qml"_s));
        const auto apri = [&](const QString &id) {
            navigatore.avvia(id);
            QCoreApplication::processEvents();
            // Grabbing the window renders it at once, so the time includes drawing the page and
            // not just building it.
            qobject_cast<QQuickWindow *>(motore.rootObjects().value(0))->grabWindow();
        };
        // Another page is opened first, untimed, so that the first frame of a new window is not
        // counted.
        apri(u"tentataVenditaView"_s);
        tempi += cronometra([&] { apri(schermata); });
    }
    return tempi;
}
} // namespace

int main(int argc, char *argv[])
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    for (const Chiave chiave : {Definizioni::INCASSI_ABILITATI, Definizioni::INCASSI_SU_ESTRATTO})
        Preferenze::setPreferenzaBoolean(chiave, true);
    // The same code that riempi gives to the commissions; the two have to agree.
    Preferenze::setPreferenzaString(Definizioni::CODICE_AGENTE_DANEA, u"A01"_s);
    Preferenze::setPreferenzaString(Definizioni::SUBAGENTI, u"A02"_s);
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
    ResolverCatalogo::getInstance().inizializza();
    // riempi answers the customer with the 500 items, and he has to be chosen before the statement
    // is opened.
    StackScreenNavigatorCatalogo::getInstance().getData()->set(NavigatorData::CLIENTE, riempi());

    mettiPaginaNuda(casa, TESTI_NUDI);
    // Measured in the same way as the real pages, so the cost of switching and drawing is in both.
    const double nuda = getQuantile(misuraAperture(u"infoView"_s));
    riferisciApertura("a statement of 500 of 100,000 open items", misuraAperture(u"estrattiContoView"_s), nuda);
    riferisciApertura("the collections", misuraAperture(u"incassiView"_s), nuda);
    riferisciApertura("the visits", misuraAperture(u"visiteView"_s), nuda);
    riferisciApertura("the commissions", misuraAperture(u"provvigioniView"_s), nuda);
    return 0;
}
