#include "objects/ordini/Spedizione.h"

using namespace Qt::StringLiterals;

const Tabella &Spedizione::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&Spedizione::m_codice>("codice", "VARCHAR(50)"),
        colonna<&Spedizione::m_descrizione>("descrizione", "VARCHAR(255)"),
        colonna<&Spedizione::m_tipo>("tipo", "VARCHAR(50)"),
        colonna<&Spedizione::m_costofisso>("costofisso", "FLOAT"),
        colonna<&Spedizione::m_pesomin>("pesomin", "FLOAT"),
        colonna<&Spedizione::m_pesomax>("pesomax", "FLOAT"),
        colonna<&Spedizione::m_costopeso>("costopeso", "FLOAT"),
        colonna<&Spedizione::m_descrizionepeso>("descrizionepeso", "VARCHAR(50)"),
        colonna<&Spedizione::m_listini>("listini", "VARCHAR(2000)"),
    };
    static const Tabella tabella{"spedizioni", colonne};
    return tabella;
}

bool Spedizione::equals(const DBObject *altro) const
{
    const auto *spedizione = dynamic_cast<const Spedizione *>(altro);
    return spedizione && spedizione->getCodice() == getCodice() && spedizione->m_pesomin == m_pesomin
           && spedizione->m_pesomax == m_pesomax;
}

bool Spedizione::isEliminabile() const
{
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    const auto isPresente = [&](const QString &query) {
        return !resolver.getValoriCampoQuery(query, {m_codice}).isEmpty();
    };
    return isPresente(u"SELECT 1 FROM spedizioni WHERE codice = ? LIMIT 1 OFFSET 1"_s)
           || !isPresente(u"SELECT 1 FROM ordini WHERE spedizione = ? LIMIT 1"_s);
}
