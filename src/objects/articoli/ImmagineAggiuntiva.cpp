#include "objects/articoli/ImmagineAggiuntiva.h"

using namespace Qt::StringLiterals;

const Tabella &ImmagineAggiuntiva::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&ImmagineAggiuntiva::m_idArticolo>("articolo", "BIGINT"),
        colonna<&ImmagineAggiuntiva::m_immagine>("immagine", "VARCHAR(255)"),
    };
    static const Tabella tabella{"immaginiaggiuntive", colonne};
    return tabella;
}

ListaDi<ImmagineAggiuntiva> ImmagineAggiuntiva::getImmaginiAggiuntiveID(const QString &idArticolo)
{
    return ResolverGenerico::getInstance().getLista<ImmagineAggiuntiva>(
        u"SELECT * FROM immaginiaggiuntive WHERE articolo = ?"_s, {idArticolo});
}

ListaDi<ImmagineAggiuntiva> ImmagineAggiuntiva::getImmaginiAggiuntive(const QString &codice, const QString &categoria)
{
    if (codice.isEmpty())
        return {};
    QString query = u"SELECT i.* FROM articoli a JOIN immaginiaggiuntive i ON i.articolo = a.id WHERE a.codice = ?"_s;
    Valori valori{codice};
    if (!categoria.isEmpty()) {
        query += u" AND a.categoria = ?"_s;
        valori << categoria;
    }
    return ResolverGenerico::getInstance().getLista<ImmagineAggiuntiva>(query, valori);
}
