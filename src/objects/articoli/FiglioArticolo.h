#pragma once

#include "objects/Record.h"

class Articolo;

/// A row that belongs to one article and to nothing else: it is stored, replaced and deleted with it.
class FiglioArticolo : public DBObject, public OggettoFiglio
{
public:
    const QString &getIdArticolo() const { return m_idArticolo; }
    void setIdArticolo(const QString &id);
    std::shared_ptr<Articolo> getArticolo() const;
    void setArticolo(const Articolo *articolo);

    /// Only an article becomes the parent.
    void setGenitore(const DBObject &genitore) override;
    const char *getCampoGenitore() const override { return "articolo"; }
    bool isFoglia() const override { return true; }

protected:
    QString m_idArticolo = QStringLiteral("0");
};
