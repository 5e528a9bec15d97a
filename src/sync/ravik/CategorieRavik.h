#pragma once

#include "common/EspressioneRegolare.h"
#include "database/DBObject.h"

class Categoria;

/// Makes an article's categories from the fields of the firm's levels, as the settings at its making say.
class CategorieRavik
{
public:
    CategorieRavik();

    /// The first field is level 1. None when they name nothing: the stored categories stay.
    SottolistaDi<Categoria> getCategorie(const QStringList &campi) const;

private:
    void rinumera(const ListaDi<Categoria> &categorie) const;

    QString m_separatore; ///< parts one field into several categories, to which no other rule applies
    std::optional<EspressioneRegolare> m_scartate;
    int m_dipendenti; ///< the first levels, which leave no gaps
    bool m_isInverti;
    QStringList m_scambi;
};
