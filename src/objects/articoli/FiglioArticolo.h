#pragma once

#include "objects/Record.h"

class Articolo;

/// A row that belongs to one article and to nothing else: it is stored, replaced and deleted with it. Who saves one by
/// itself writes its article's row too, or the next download may take the article for unchanged (ImpronteArticoli).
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
    /// One after the other, from a random start: a download brings a million rows, and the index of the ids takes them
    /// far quicker at one place than all over.
    QString getNuovoId() const override;

    QString m_idArticolo = QStringLiteral("0");
};
