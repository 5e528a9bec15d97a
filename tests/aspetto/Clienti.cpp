// The customers' screens of an account at work.
#include "Scene.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "objects/clienti/Soggetto.h"
#include "views/StackScreenNavigatorCatalogo.h"

#include <QQuickItem>

using namespace Qt::StringLiterals;

namespace {
QString salvaCliente()
{
    const auto cliente = std::make_shared<Soggetto>();
    cliente->setCodice(u"C00412"_s);
    cliente->setDenominazione(u"Antica Trattoria dell'Orologio di Esposito e figli s.n.c."_s);
    cliente->setPartitaIva(u"01234567890"_s);
    cliente->setCodiceFiscale(u"01234567890"_s);
    cliente->setIndirizzo(u"Via Sant'Anna dei Lombardi 12"_s);
    cliente->setComune(u"Napoli"_s);
    cliente->setCap(u"80134"_s);
    cliente->setProvincia(u"NA"_s);
    cliente->setNazione(u"Italia"_s);
    cliente->setTelefono(u"+39 081 555 0142"_s);
    cliente->setCellulare(u"+39 333 555 0187"_s);
    cliente->setEmail(u"ordini@trattoriaorologio.example"_s);
    cliente->setPec(u"trattoriaorologio@pec.example"_s);
    cliente->setCodiceFattura(u"M5UXCR1"_s);
    cliente->setPagamento(u"Ricevuta bancaria 30 giorni"_s);
    cliente->setSconti(u"S10+S5"_s);
    cliente->setListino(u"L1"_s);
    cliente->setChiusura(u"Lunedì"_s);
    cliente->setNote(u"Consegna dal cortile, prima delle 11"_s);
    cliente->setDataVisita(1'781'078'400'000);
    cliente->setIntervalloVisita(14);
    cliente->salva();
    return cliente->getId();
}

void apriScheda(const QString &id)
{
    auto &navigatore = StackScreenNavigatorCatalogo::getInstance();
    Modalita::setModalita(Modalita::MODALITA_AGENTE);
    for (const Chiave chiave : {Definizioni::GIRO_VISITE_ABILITATO, Definizioni::SEDI_ABILITATE,
                                Definizioni::ESTRATTI_CONTO_ABILITATI, Definizioni::LISTINI_ABILITATI})
        Preferenze::setPreferenzaBoolean(chiave, true);
    PreferenzeStatiche::inizializza();
    navigatore.getData()->set(NavigatorData::ID_CLIENTE, id);
    navigatore.avvia(u"clienteView"_s);
}
} // namespace

SCENA(cliente_scheda)
{
    apriScheda(salvaCliente());
}

/// The end of the form, where the keyboard led.
SCENA(cliente_visite)
{
    apriScheda(salvaCliente());
    Scene::trova(u"intervallo"_s)->property("campo").value<QQuickItem *>()->forceActiveFocus();
}

SCENA(cliente_nuovo)
{
    apriScheda({});
}

SCENA(cliente_incompleto)
{
    apriScheda({});
    Scene::premi(u"salva"_s);
    Scene::premi(u"ok"_s);
}
