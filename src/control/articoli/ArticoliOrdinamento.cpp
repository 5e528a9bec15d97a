#include "control/articoli/ArticoliOrdinamento.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/GestoreCategorie.h"

using namespace Qt::StringLiterals;

namespace {
using P = PreferenzeStatiche;

struct Ordinamento
{
    enum Base { Azienda, Alfabeto, Categorie, Campo };

    Chiave testo;
    Base base;
    bool isCodice = false; ///< by code rather than by description
    uint livelli = 0;
    QLatin1StringView campo = {};
};

constexpr Ordinamento ORDINAMENTI[] = {
    {MCatalogo::ARTICOLI_ORDINAMENTO_AZIENDA_DESCRIZIONE, Ordinamento::Azienda},
    {MCatalogo::ARTICOLI_ORDINAMENTO_AZIENDA_CODICE, Ordinamento::Azienda, true},
    {MCatalogo::ARTICOLI_ORDINAMENTO_DESCRIZIONE, Ordinamento::Alfabeto},
    {MCatalogo::ARTICOLI_ORDINAMENTO_CODICE, Ordinamento::Alfabeto, true},
    {MCatalogo::ARTICOLI_ORDINAMENTO_C1_CODICE, Ordinamento::Categorie, true, 1},
    {MCatalogo::ARTICOLI_ORDINAMENTO_C1_DESCRIZIONE, Ordinamento::Categorie, false, 1},
    {MCatalogo::ARTICOLI_ORDINAMENTO_C2_CODICE, Ordinamento::Categorie, true, 2},
    {MCatalogo::ARTICOLI_ORDINAMENTO_C2_DESCRIZIONE, Ordinamento::Categorie, false, 2},
    {MCatalogo::ARTICOLI_ORDINAMENTO_PREZZO_ASC, Ordinamento::Campo, false, 0, "prezzo ASC"_L1},
    {MCatalogo::ARTICOLI_ORDINAMENTO_PREZZO_DESC, Ordinamento::Campo, false, 0, "prezzo DESC"_L1},
    {MCatalogo::ARTICOLI_ORDINAMENTO_DISPONIBILITA_ASC, Ordinamento::Campo, false, 0, "disponibilita ASC"_L1},
    {MCatalogo::ARTICOLI_ORDINAMENTO_DISPONIBILITA_DESC, Ordinamento::Campo, false, 0, "disponibilita DESC"_L1},
};

QString getCampoDellAzienda()
{
    return Preferenze::getPreferenzaString(Definizioni::ARTICOLI_ORDINA_CUSTOM);
}

QString getTestoCampoDellAzienda()
{
    return M::m(MCatalogo::ARTICOLI_ORDINAMENTO_CUSTOM) + " ("_L1 + getCampoDellAzienda() + u')';
}

void applicaOrdinamento(const Ordinamento &ordinamento, const QString &campo)
{
    P::campoOrdinaCustom = campo;
    P::isOrdinaCodice = ordinamento.isCodice;
    P::isOrdinaCategoria = ordinamento.base == Ordinamento::Categorie;
    if (P::isOrdinaCategoria) {
        P::maxOrdinaCategorie = ordinamento.livelli;
        P::isImagedescriptorCategorie = true;
    } else if (ordinamento.base != Ordinamento::Campo) {
        P::isOrdinaIgnoraOrdinamento = ordinamento.base == Ordinamento::Alfabeto;
    }
    Articoli::setListaSuperata();
}

bool isSenzaCampoAttuale(const Ordinamento &ordinamento)
{
    if (ordinamento.isCodice != P::isOrdinaCodice)
        return false;
    if (P::isOrdinaCategoria)
        return ordinamento.livelli == (P::maxOrdinaCategorie == 2 ? 2 : 1);
    return ordinamento.base == (P::isOrdinaIgnoraOrdinamento ? Ordinamento::Alfabeto : Ordinamento::Azienda);
}
} // namespace

QStringList ArticoliOrdinamento::getOrdinamentiPossibili()
{
    const bool isPosizioni = GestoreCategorie::getInstance().isOrdinamentoPresente();
    const bool isScorte = GestoreCategorie::getInstance().isDisponibilitaPresente();
    QStringList testi;
    for (const Ordinamento &ordinamento : ORDINAMENTI) {
        if ((isPosizioni || ordinamento.base != Ordinamento::Azienda)
            && (isScorte || !ordinamento.campo.startsWith("disponibilita"_L1)))
            testi.append(M::m(ordinamento.testo));
    }
    if (!getCampoDellAzienda().isEmpty())
        testi.append(getTestoCampoDellAzienda());
    return testi;
}

QString ArticoliOrdinamento::getOrdinamentoAttuale()
{
    const QString &campo = P::campoOrdinaCustom;
    if (!campo.isEmpty() && campo == getCampoDellAzienda())
        return getTestoCampoDellAzienda();
    const auto *attuale = std::ranges::find_if(ORDINAMENTI, [&](const Ordinamento &ordinamento) {
        return ordinamento.base == Ordinamento::Campo && ordinamento.campo == campo;
    });
    if (attuale == std::end(ORDINAMENTI))
        attuale = std::ranges::find_if(ORDINAMENTI, isSenzaCampoAttuale);
    return M::m(attuale->testo);
}

void ArticoliOrdinamento::setOrdinamento(const QString &testo)
{
    if (testo.isEmpty())
        return;
    for (const Ordinamento &ordinamento : ORDINAMENTI) {
        if (testo == M::m(ordinamento.testo))
            return applicaOrdinamento(ordinamento, ordinamento.campo);
    }
    if (testo.startsWith(M::m(MCatalogo::ARTICOLI_ORDINAMENTO_CUSTOM)))
        applicaOrdinamento({MCatalogo::ARTICOLI_ORDINAMENTO_CUSTOM, Ordinamento::Campo}, getCampoDellAzienda());
}
