#include "objects/ordini/Spedizione.h"

using namespace Qt::StringLiterals;

const Tabella &Spedizione::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&Spedizione::m_codice>("codice", "VARCHAR(50)", "cod"),
        colonna<&Spedizione::m_descrizione>("descrizione", "VARCHAR(255)", "des"),
        colonna<&Spedizione::m_tipo>("tipo", "VARCHAR(50)", "tip"),
        colonna<&Spedizione::getCostofisso, &Spedizione::setCostofisso>("costofisso", "FLOAT", "cos"),
        colonna<&Spedizione::getPesomin, &Spedizione::setPesomin>("pesomin", "FLOAT", "min"),
        colonna<&Spedizione::getPesomax, &Spedizione::setPesomax>("pesomax", "FLOAT", "max"),
        colonna<&Spedizione::getCostopeso, &Spedizione::setCostopeso>("costopeso", "FLOAT", "cop"),
        colonna<&Spedizione::m_descrizionepeso>("descrizionepeso", "VARCHAR(50)", "des"),
        colonna<&Spedizione::m_listini>("listini", "VARCHAR(2000)", "lss"),
    };
    static const Tabella tabella{"spedizioni", colonne};
    return tabella;
}

ListaDi<Spedizione> Spedizione::getSpedizioni(const QString &listino)
{
    ListaDi<Spedizione> spedizioni =
        ResolverGenerico::getInstance().getLista<Spedizione>(u"SELECT * FROM spedizioni ORDER BY rowid"_s);
    if (!listino.isEmpty()) {
        spedizioni.removeIf([&listino](const std::shared_ptr<Spedizione> &spedizione) {
            return !spedizione->m_listini.isEmpty() && !spedizione->m_listini.split(u';').contains(listino);
        });
    }
    return spedizioni;
}

QString Spedizione::getDescrizione(const QString &codice, const SottolistaDi<Spedizione> &spedizioni)
{
    if (codice.isEmpty())
        return u""_s;
    const ListaDi<Spedizione> tutte = spedizioni ? *spedizioni : getSpedizioni();
    const auto trovata = std::ranges::find(tutte, codice, &Spedizione::m_codice);
    return trovata == tutte.end() ? codice : (*trovata)->m_descrizione;
}

void Spedizione::getFromXML(const ElementoXML &xml)
{
    tabella().leggi(*this, xml); // an id of the company's means nothing here
    setModificato(true);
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
