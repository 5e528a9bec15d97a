#include "objects/ordini/TipoPagamento.h"

using namespace Qt::StringLiterals;

const Tabella &TipoPagamento::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&TipoPagamento::m_codice>("codice", "VARCHAR(50)"),
        colonna<&TipoPagamento::m_descrizione>("descrizione", "VARCHAR(255)"),
        colonna<&TipoPagamento::m_importoFisso>("importofisso", "FLOAT"),
        colonna<&TipoPagamento::m_percentuale>("percentuale", "FLOAT"),
        colonna<&TipoPagamento::m_sconti>("sconti", "VARCHAR(50)"),
        colonna<&TipoPagamento::m_isBloccato>("bloccato", "SMALLINT"),
    };
    static const Tabella tabella{"tipipagamenti", colonne};
    return tabella;
}

bool TipoPagamento::equals(const DBObject *altro) const
{
    const auto *tipo = dynamic_cast<const TipoPagamento *>(altro);
    return tipo && tipo->getCodice() == getCodice();
}

bool TipoPagamento::isEliminabile() const
{
    return ResolverGenerico::getInstance()
        .getValoriCampoQuery(u"SELECT 1 FROM ordini WHERE tipopagamento = ? LIMIT 1"_s, {m_codice})
        .isEmpty();
}
