#include "control/aggiunta/Immissione.h"

#include "common/preferenze/DellAccount.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/aggiunta/RegoleQuantita.h"
#include "control/prezzi/GestoreSconti.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/ArticoloOrdinabile.h"

using namespace Qt::StringLiterals;

namespace {
DellAccount<Immissione> s_immissione;
}

Immissione &Immissione::get()
{
    return s_immissione;
}

void Immissione::Voce::ritocca()
{
    isRitoccata = true;
    scontiDiUna.clear();
}

void Immissione::Voce::setSconti(const QString &testo)
{
    sconti = GestoreSconti::getScontiCompatibiliTesto(testo);
    isNetto = getScontiPropri() == "N0"_L1;
}

void Immissione::Voce::setTermini(QStringView tipo, const QString &valori)
{
    setSconti(HelperSconto::setSconto(sconti, valori, tipo));
}

void Immissione::Voce::setPrezzoListino(double prezzo, bool isDiUna)
{
    prezzoListino = prezzo;
    isPrezzoDiUna = isDiUna;
}

double Immissione::Voce::getPrezzoBase(const ArticoloOrdinabile &riga) const
{
    return prezzoScelto != 0 && !conPrezzoProprio.contains(&riga) ? prezzoScelto : riga.getPrezzoOriginario();
}

void Immissione::Voce::ricordaPrezziPropri()
{
    for (const std::shared_ptr<ArticoloOrdinabile> &riga : std::as_const(unita)) {
        if (riga->getPrezzoVariante() != 0)
            conPrezzoProprio.insert(riga.get());
    }
}

bool Immissione::Voce::isSenzaPrezzo(const ArticoloOrdinabile &riga) const
{
    return riga.getPrezzoApplicabile() == 0
           && std::ranges::any_of(unita, [](const auto &altra) { return altra->getPrezzoApplicabile() != 0; });
}

bool Immissione::Voce::isPrezzoSoloSuo(const ArticoloOrdinabile &riga) const
{
    return conPrezzoProprio.contains(&riga) || isSenzaPrezzo(riga);
}

double Immissione::Voce::getListinoScontato() const
{
    return HelperSconto::getPrezzoScontato(prezzoListino, sconti);
}

QString Immissione::Voce::getScontiPropri() const
{
    return HelperSconto::setSconto(sconti, {}, HelperSconto::SCONTO_GESTORE_RIGHE);
}

double Immissione::Voce::getPrezzoNetto() const
{
    return HelperSconto::getScontoSpecifico(sconti, HelperSconto::SCONTO_GESTORE_RIGHE) == 0
               ? prezzoManuale
               : HelperSconto::getPrezzoScontato(prezzoListino, getScontiPropri());
}

bool Immissione::Voce::isUnitaSola() const
{
    const auto isPagata = [](const auto &riga) { return !riga->isClone() && !riga->isOmaggio(); };
    const auto prima = std::find_if(unita.cbegin(), unita.cend(), isPagata);
    if (prima == unita.cend() || (PreferenzeStatiche::isVariantiOnDemand && !(*prima)->getVariante1().isEmpty()))
        return false; // one made on demand may get neighbours
    return std::none_of(prima + 1, unita.cend(), isPagata);
}

bool Immissione::Voce::isScaglioniPerUnita() const
{
    using P = PreferenzeStatiche;
    return P::isListiniQuantita && P::isListiniQuantitaVariante && !P::isScontoManualeImpedisceRicalcolo
           && !isUnitaSola();
}

double Immissione::Voce::getQuantita() const
{
    double quantita = 0;
    for (const std::shared_ptr<ArticoloOrdinabile> &riga : unita)
        quantita += riga->isClone() ? 0 : riga->getQuantitaAggiunta();
    return RegoleQuantita::pulisci(quantita);
}

QList<ArticoloOrdinabile *> Immissione::Voce::getConfezioni(ArticoloOrdinabile &riga) const
{
    QList<ArticoloOrdinabile *> confezioni{&riga};
    if (!PreferenzeStatiche::isArticoliStepMultipli)
        return confezioni;
    for (const std::shared_ptr<ArticoloOrdinabile> &altra : unita) {
        if (altra.get() != &riga && altra->isCloneDi(riga))
            confezioni.append(altra.get());
    }
    return confezioni;
}
