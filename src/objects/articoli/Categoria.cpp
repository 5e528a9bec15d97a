#include "objects/articoli/Categoria.h"

#include "objects/articoli/Articolo.h"

using namespace Qt::StringLiterals;

const Tabella &Categoria::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&Categoria::m_idArticolo>("articolo", "BIGINT"),
        colonna<&Categoria::m_categoria>("categoria", "VARCHAR(50)", XML_CATEGORIA),
        colonna<&Categoria::m_livello>("livello", "SMALLINT", XML_LIVELLO),
        colonna<&Categoria::m_azienda>("azienda", "VARCHAR(50)"),
        colonna<&Categoria::m_immagine>("immagine", "VARCHAR(255)"),
    };
    static const Tabella tabella{"categorie", colonne};
    return tabella;
}

ListaDi<Categoria> Categoria::getCategorie(const Articolo *articolo)
{
    if (!articolo || !articolo->isSalvato())
        return {};
    return ResolverGenerico::getInstance().getLista<Categoria>(u"SELECT * FROM categorie WHERE articolo = ?"_s,
                                                               {articolo->getId()});
}

std::shared_ptr<Categoria> Categoria::getCategoriaArticoloLivello(const Articolo *articolo, int livello)
{
    if (!articolo || !articolo->isSalvato())
        return nullptr;
    return ResolverGenerico::getInstance()
        .getLista<Categoria>(u"SELECT * FROM categorie WHERE articolo = ? AND livello = ? ORDER BY rowid LIMIT 1"_s,
                             {articolo->getId(), livello})
        .value(0);
}
