#include "objects/ordini/Spedizione.h"

#include "objects/ordini/LetturaXML.h"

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

qsizetype Spedizione::sostituisciTutte(const ElementoXML &radice)
{
    return sostituisciTabella<Spedizione>(radice);
}

void Spedizione::getFromXML(const ElementoXML &xml)
{
    m_codice = HelperXML::getString(xml, "cod");
    m_descrizione = m_descrizionepeso = HelperXML::getString(xml, "des");
    m_tipo = HelperXML::getString(xml, "tip");
    m_costofisso = leggiNumeroFinito(xml, "cos");
    m_pesomin = leggiNumeroFinito(xml, "min");
    m_pesomax = leggiNumeroFinito(xml, "max");
    m_costopeso = leggiNumeroFinito(xml, "cop");
    m_listini = HelperXML::getString(xml, "lss");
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
