#include "control/aggiunta/Immissione.h"

#include "common/HelperNumber.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/aggiunta/AggiuntaRegole.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/ordini/RigaOrdine.h"

namespace {
DellAccount<Immissione> s_immissione;

using UnitaPtr = std::shared_ptr<ArticoloOrdinabile>;

bool isPagata(const UnitaPtr &unita)
{
    return !unita->isClone() && !unita->isOmaggio();
}
} // namespace

Immissione &Immissione::get()
{
    return s_immissione;
}

void Immissione::Voce::dai(const Accordo &accordo, Unita sola)
{
    Accordo primo = accordo;
    for (auto riga = unita.crbegin(); riga != unita.crend(); ++riga) {
        const Unita una = riga->get();
        if (!isPagata(*riga) || (sola && una != sola))
            continue;
        Accordo suo = accordo;
        if (suo.listino.isEmpty()) {
            const Accordo precedente = getAccordo(una);
            suo.listino = precedente.listino;
            suo.prezzoListino = precedente.prezzoListino;
        }
        accordi.insert(una, primo = AggiuntaRegole::accetta(*una, suo));
        ritoccate.insert(una);
    }
    if (!sola)
        comune = primo;
    AggiuntaRegole::mostraTermini();
}

Accordo Immissione::Voce::getAccordo(Unita riga) const
{
    return accordi.value(riga, comune);
}

UnitaPtr Immissione::Voce::getPrima() const
{
    const auto isOrdinata = [](const UnitaPtr &riga) { return isPagata(riga) && riga->getQuantitaAggiunta() != 0; };
    auto prima = std::ranges::find_if(unita, isOrdinata);
    if (prima == unita.end())
        prima = std::ranges::find_if(unita, isPagata);
    return prima == unita.end() ? unita.value(0) : *prima;
}

bool Immissione::Voce::isPrezzoFermo(Unita riga) const
{
    const std::shared_ptr<RigaOrdine> sua = righe.value(riga);
    if (!sua || sua->getQuantita() == 0 || sua->getRigheImportate().size() != 1 || ritoccate.contains(riga))
        return false;
    const auto isInvariata = [this](const UnitaPtr &una) {
        const std::shared_ptr<RigaOrdine> prima = righe.value(una.get());
        return una->isClone()
               || (una->getQuantitaAggiunta() == (prima ? prima->getQuantita() : 0)
                   && una->getQuantitaOmaggio() == (prima ? prima->getQuantitaOmaggio() : 0));
    };
    return PreferenzeStatiche::isScontoManualeImpedisceRicalcolo || std::ranges::all_of(unita, isInvariata);
}

bool Immissione::Voce::isScaglioniPerUnita() const
{
    using P = PreferenzeStatiche;
    if (!P::isListiniQuantita || !P::isListiniQuantitaVariante || P::isScontoManualeImpedisceRicalcolo)
        return false;
    const auto prima = std::ranges::find_if(unita, isPagata);
    return prima != unita.end()
           && (std::any_of(prima + 1, unita.end(), isPagata)
               || (P::isVariantiOnDemand && !(*prima)->getVariante1().isEmpty())); // it may get neighbours
}

double Immissione::Voce::getQuantita(const QString &idArticolo) const
{
    double quantita = 0;
    for (const UnitaPtr &riga : unita) {
        if (!riga->isClone() && (idArticolo.isEmpty() || riga->getId() == idArticolo))
            quantita += riga->getQuantitaAggiunta();
    }
    return HelperNumber::pulisci(quantita);
}

QList<ArticoloOrdinabile *> Immissione::Voce::getConfezioni(ArticoloOrdinabile &riga) const
{
    QList<ArticoloOrdinabile *> confezioni{&riga};
    if (!PreferenzeStatiche::isArticoliStepMultipli)
        return confezioni;
    for (const UnitaPtr &altra : unita) {
        if (altra.get() != &riga && altra->isCloneDi(riga))
            confezioni.append(altra.get());
    }
    return confezioni;
}
