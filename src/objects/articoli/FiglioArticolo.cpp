#include "objects/articoli/FiglioArticolo.h"

#include "objects/articoli/Articolo.h"

void FiglioArticolo::setIdArticolo(const QString &id)
{
    controllaModifica(m_idArticolo, id);
    m_idArticolo = id;
}

std::shared_ptr<Articolo> FiglioArticolo::getArticolo() const
{
    return ResolverGenerico::getInstance().getOggetto<Articolo>(m_idArticolo);
}

void FiglioArticolo::setArticolo(const Articolo *articolo)
{
    setIdArticolo(articolo ? articolo->getId() : QStringLiteral("0"));
}

void FiglioArticolo::setGenitore(const DBObject &genitore)
{
    if (const auto *articolo = dynamic_cast<const Articolo *>(&genitore))
        setArticolo(articolo);
}
