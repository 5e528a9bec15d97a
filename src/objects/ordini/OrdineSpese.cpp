#include "objects/ordini/Ordine.h"

#include "common/HelperNumber.h"
#include "control/account/Modalita.h"
#include "control/prezzi/NumeroFinito.h"

using Spese = OriginiOrdine::Spese;

namespace {
double getCosto(double importo)
{
    importo = numeroFinito(importo);
    return importo < 0 && Modalita::isModalitaCliente() ? 0 : importo;
}
} // namespace

OriginiOrdine Ordine::getOrigini() const
{
    OriginiOrdine origini = OriginiOrdine::da(m_cacheTotali);
    if (origini.spese == Spese::Proprie) {
        origini.proprie = m_speseSpedizione;
        origini.isProprieDigitate = m_isSpeseSpedizioneManuali;
    }
    return origini;
}

void Ordine::setOrigini(const OriginiOrdine &origini)
{
    m_cacheTotali = origini.scrivi(m_cacheTotali);
}

void Ordine::setOrigine(bool OriginiOrdine::*segno, bool valore)
{
    OriginiOrdine origini = getOrigini();
    origini.*segno = valore;
    setOrigini(origini);
}

/// The cost that a rule or a promotion imposes counts only where there is one.
void Ordine::setSpese(const OriginiOrdine &origini, double imposte)
{
    const bool isProprie = origini.spese == Spese::Proprie;
    m_speseSpedizione = getCosto(isProprie ? origini.proprie : imposte);
    m_isSpeseSpedizioneManuali = isProprie ? origini.isProprieDigitate : origini.spese == Spese::Promozione;
    setOrigini(origini);
}

void Ordine::setSpeseSpedizione(double importo, bool forza)
{
    if (m_isSpeseSpedizioneManuali && !forza)
        return;
    OriginiOrdine origini = getOrigini();
    origini.spese = Spese::Proprie;
    origini.proprie = importo;
    origini.isProprieDigitate = origini.isProprieDelMetodo = false;
    setSpese(origini, 0);
}

void Ordine::setSpeseSpedizioneManuali(bool manuali)
{
    setSpeseSpedizione(m_speseSpedizione, true);
    m_isSpeseSpedizioneManuali = manuali;
}

void Ordine::setSpeseRegola(std::optional<double> importo)
{
    OriginiOrdine origini = getOrigini();
    if (m_isSpeseSpedizioneManuali || (!importo && origini.spese != Spese::Regola))
        return;
    origini.spese = importo ? Spese::Regola : Spese::Proprie;
    setSpese(origini, importo.value_or(0));
}

void Ordine::setSpesePromozione(std::optional<double> importo)
{
    OriginiOrdine origini = getOrigini();
    if (!importo && origini.spese != Spese::Promozione)
        return;
    origini.spese = importo ? Spese::Promozione : Spese::Proprie;
    setSpese(origini, importo.value_or(0));
}

void Ordine::cambiaSpedizione(const QString &codice, bool isScelta, std::optional<double> costo)
{
    setSpedizione(codice);
    OriginiOrdine origini = getOrigini();
    origini.isSpedizioneScelta = isScelta;
    if (origini.isProprieDelMetodo)
        origini.proprie = 0;
    origini.isProprieDelMetodo = costo && !origini.isProprieDigitate;
    if (origini.isProprieDelMetodo)
        origini.proprie = *costo;
    setSpese(origini, m_speseSpedizione);
}

std::optional<double> Ordine::getCostoDelMetodo() const
{
    const OriginiOrdine origini = getOrigini();
    return origini.isProprieDelMetodo ? std::optional(origini.proprie) : std::nullopt;
}

void Ordine::setSpesePagamento(double importo)
{
    m_spesePagamento = getCosto(importo);
}

void Ordine::setPagamentoProposto(bool proposto)
{
    setOrigine(&OriginiOrdine::isPagamentoProposto, proposto);
}

void Ordine::setScontoPercentuale(double percentuale)
{
    // An order that was read from XML holds its percentage as a text too, and the company gets both.
    const bool isAncheTesto = m_sconti == HelperNumber::getTesto(m_scontoPercentuale);
    m_scontoPercentuale = numeroFinito(percentuale);
    if (isAncheTesto)
        m_sconti = HelperNumber::getTesto(m_scontoPercentuale);
    setOrigine(&OriginiOrdine::isScontoDelPagamento, false);
}

void Ordine::setScontoDelPagamento(double percentuale)
{
    setScontoPercentuale(percentuale);
    setOrigine(&OriginiOrdine::isScontoDelPagamento, true);
}
