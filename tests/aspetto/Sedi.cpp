// The branches of a customer, and the form of a new one.
#include "Scene.h"
#include "control/clienti/Clienti.h"
#include "objects/clienti/Soggetto.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/clienti/SediAggiuntiveView.h"

using namespace Qt::StringLiterals;

namespace {
SediAggiuntiveView *apriSedi()
{
    const auto cliente = std::make_shared<Soggetto>();
    cliente->setDenominazione(u"Pasticceria D'Angelo & Figli S.r.l."_s);
    ListaDi<Soggetto> sedi;
    for (const QStringList &campi :
         {QStringList{u"Negozio del centro"_s, u"Corso Vittorio Emanuele II, 114"_s, u"70122"_s, u"Bari"_s, u"BA"_s},
          {u"Laboratorio"_s, u"Via dell'Artigianato, 7"_s, u"70026"_s, u"Modugno"_s, u"BA"_s},
          {u"Chiosco sul lungomare, aperto da maggio a settembre"_s, u"Lungomare Nazario Sauro, 3"_s, u"70121"_s,
           u"Bari"_s, u"BA"_s}}) {
        const auto sede = std::make_shared<Soggetto>();
        sede->setDenominazione(campi.at(0));
        sede->setIndirizzo(campi.at(1));
        sede->setCap(campi.at(2));
        sede->setComune(campi.at(3));
        sede->setProvincia(campi.at(4));
        sedi += sede;
    }
    Clienti::setSedi(*cliente, sedi);
    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();
    navigatore.getData()->set(NavigatorData::CLIENTE, cliente);
    navigatore.avvia(u"sediAggiuntiveView"_s);
    return qobject_cast<SediAggiuntiveView *>(navigatore.getActiveView());
}
} // namespace

SCENA(sedi)
{
    apriSedi();
}

SCENA(sedi_nuova)
{
    apriSedi()->apriNuovaSede();
}
