#include "objects/catalogo/TabellaGenerica.h"

using namespace Qt::StringLiterals;

const Tabella &TabellaGenerica::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&TabellaGenerica::m_tipo>("tipo", "VARCHAR(50)", "tip"),
        colonna<&TabellaGenerica::m_codice>("codice", "VARCHAR(50)", "cod"),
        colonna<&TabellaGenerica::m_descrizione>("descrizione", "VARCHAR(2000)", "des"),
    };
    static const Tabella tabella{"tabelle", colonne};
    return tabella;
}

ListaDi<TabellaGenerica> TabellaGenerica::getTabelleGeneriche(const QString &tipo)
{
    return ResolverGenerico::getInstance().getLista<TabellaGenerica>(
        u"SELECT * FROM tabelle WHERE tipo = ? ORDER BY descrizione"_s, {tipo});
}

std::shared_ptr<TabellaGenerica> TabellaGenerica::getElementoTabella(const QString &tipo, const QString &codice)
{
    const ListaDi<TabellaGenerica> trovati = ResolverGenerico::getInstance().getLista<TabellaGenerica>(
        u"SELECT * FROM tabelle WHERE tipo = ? AND codice = ? LIMIT 1"_s, {tipo, codice});
    return trovati.value(0);
}

QString TabellaGenerica::getDescrizione(const QString &tipo, const QString &codice)
{
    const std::shared_ptr<TabellaGenerica> elemento = getElementoTabella(tipo, codice);
    return elemento ? elemento->getDescrizione() : codice;
}
