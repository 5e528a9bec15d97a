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

QString FiglioArticolo::getNuovoId() const
{
    constexpr qint64 ULTIMO = 4'294'967'294;
    static qint64 precedente = ULTIMO;
    precedente = precedente < ULTIMO ? precedente + 1 : ResolverGenerico::getInstance().generaID().toLongLong();
    return QString::number(precedente);
}
