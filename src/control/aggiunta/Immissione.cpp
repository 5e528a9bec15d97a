#include "control/aggiunta/Immissione.h"

#include "common/HelperNumber.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/aggiunta/AggiuntaRegole.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/ordini/RigaOrdine.h"

namespace {
DellAccount<Immissione> s_immissione;

using Tipo = Accordo::Tipo;
using UnitaPtr = std::shared_ptr<ArticoloOrdinabile>;

bool isOrdinata(const UnitaPtr &unita)
{
    return unita->getQuantitaAggiunta() != 0 && !unita->isOmaggio();
}
} // namespace

Immissione &Immissione::get()
{
    return s_immissione;
}

ListaDi<ArticoloOrdinabile> Immissione::Voce::getVendute() const
{
    ListaDi<ArticoloOrdinabile> vendute = unita;
    vendute.removeIf([](const UnitaPtr &una) { return una->isSparita; });
    return vendute;
}

ListaDi<ArticoloOrdinabile> Immissione::Voce::getPagate() const
{
    ListaDi<ArticoloOrdinabile> pagate = unita;
    pagate.removeIf([](const UnitaPtr &una) { return una->isOmaggio(); });
    return pagate.isEmpty() ? intero : pagate;
}

void Immissione::Voce::dai(const Accordo &accordo, Unita sola)
{
    ListaDi<ArticoloOrdinabile> sue = getPagate();
    sue.removeIf([&](const UnitaPtr &una) {
        return (sola && una.get() != sola) || (accordo.isProprio && !isDellArticolo(una.get()));
    });
    for (const UnitaPtr &una : std::as_const(sue)) {
        const Accordo precedente = getAccordo(una.get());
        Accordo suo = accordo;
        if (suo.listino.isEmpty() || !isDellArticolo(una.get())) // the price of a chosen list is the article's own
            suo.prezzoListino = precedente.prezzoListino;
        if (suo.listino.isEmpty())
            suo.listino = precedente.listino;
        // Whatever comes after a price that was given to an article without one comes off that.
        if (suo.listino.isEmpty() && precedente.prezzo != 0 && una->getPrezzoApplicabile() == 0)
            suo.prezzoListino = precedente.prezzo;
        // Or off the price break that the line of a withdrawn one has kept.
        if (const auto sua = righe.value(una.get()); precedente.scaglione != 0 && sua && isRitirata(*sua, *una))
            una->setPrezzo(precedente.scaglione);
        // A discount that is corrected comes off what it came off.
        if (suo.tipo == Tipo::Sconto && suo.sconti != u'0' && precedente.tipo == Tipo::Sconto
            && !AggiuntaRegole::prezza(*una).isCeduto)
            suo.prima = precedente.getPrimaDelloSconto();
        accordi.insert(una.get(), AggiuntaRegole::accetta(*una, suo));
        ritoccate.insert(una.get());
    }
    if (!sola && !sue.isEmpty()) {
        comune = accordi.value(sue.first().get());
        idComune = articolo->getIdArticolo();
    }
    AggiuntaRegole::mostraTermini();
}

bool Immissione::Voce::isDellArticolo(Unita riga) const
{
    return articolo && riga->getId() == articolo->getIdArticolo();
}

double Immissione::Voce::getStep(const ArticoloOrdinabile &una) const
{
    const auto isSua = [this](const UnitaPtr &altra) { return isDellArticolo(altra.get()); };
    // The tile of several articles has the greatest pack of all. Free goods come in the article's own.
    const bool isDellaTessera =
        !PreferenzeStatiche::scontiDatiOpzionali.isEmpty() && !una.isOmaggio() && std::ranges::all_of(unita, isSua);
    return isDellaTessera ? articolo->getStep() : una.getArticolo()->getStep();
}

Accordo Immissione::Voce::getAccordo(Unita riga) const
{
    if (const auto suo = accordi.constFind(riga); suo != accordi.cend())
        return *suo;
    Accordo suo = comune;
    if (comune.isProprio && riga->getId() != idComune)
        suo = {.listino = comune.listino};
    if (!isDellArticolo(riga))
        suo.prezzoListino = 0;
    return suo;
}

UnitaPtr Immissione::Voce::getPrima(bool isPropria) const
{
    ListaDi<ArticoloOrdinabile> candidate = getVendute();
    if (std::ranges::all_of(candidate, &ArticoloOrdinabile::isOmaggio)) // a withdrawn article costs what the order has
        candidate = unita;
    candidate.removeIf([&](const UnitaPtr &una) { return isPropria && !isDellArticolo(una.get()); });
    auto prima = std::ranges::find_if(candidate, &isOrdinata);
    if (prima == candidate.end())
        prima = std::ranges::find_if_not(candidate, &ArticoloOrdinabile::isOmaggio);
    return prima != candidate.end() ? *prima : intero.isEmpty() ? candidate.value(0) : intero.first();
}

bool Immissione::Voce::isRitirata(const RigaOrdine &riga, const ArticoloOrdinabile &unita)
{
    const std::shared_ptr<Articolo> articolo = unita.getArticolo();
    return articolo->isNascosto()
           && (riga.getSconti().contains(HelperSconto::SCONTO_CATEGORIA)
               || (Accordo::di(riga, {}).scaglione != 0 && Listino::getListini(articolo.get()).isEmpty()));
}

bool Immissione::Voce::isPrezzoFermo(Unita riga) const
{
    const std::shared_ptr<RigaOrdine> sua = righe.value(riga);
    if (!sua || sua->getQuantita() == 0 || sua->getRigheImportate().size() != 1 || ritoccate.contains(riga))
        return false;
    const auto isInvariata = [this](const UnitaPtr &una) {
        const std::shared_ptr<RigaOrdine> prima = righe.value(una.get());
        return una->getQuantitaAggiunta() == (prima ? prima->getQuantita() : 0)
               && una->getQuantitaOmaggio() == (prima ? prima->getQuantitaOmaggio() : 0);
    };
    return isRitirata(*sua, *riga) || PreferenzeStatiche::isScontoManualeImpedisceRicalcolo
           || std::ranges::all_of(unita, isInvariata);
}

bool Immissione::Voce::isScaglioniPerUnita()
{
    using P = PreferenzeStatiche;
    return P::isListiniQuantita && P::isListiniQuantitaVariante && !P::isScontoManualeImpedisceRicalcolo;
}

bool Immissione::Voce::isPrezziSeparati() const
{
    return isScaglioniPerUnita() && std::ranges::count_if(unita, &isOrdinata) > 1;
}

double Immissione::Voce::getQuantita(const QString &idArticolo) const
{
    double quantita = 0;
    for (const UnitaPtr &riga : unita) {
        if (isOrdinata(riga) && (idArticolo.isEmpty() || riga->getId() == idArticolo))
            quantita += riga->getQuantitaAggiunta();
    }
    return HelperNumber::pulisci(quantita);
}

UnitaPtr Immissione::Voce::getSola() const
{
    ListaDi<ArticoloOrdinabile> vendute = get().isPacchettoInCorso ? unita : mostrate;
    vendute.removeIf([](const UnitaPtr &una) { return una->isSparita; });
    return vendute.size() == 1 && !vendute.first()->isOmaggio() ? vendute.first() : nullptr;
}
