#pragma once

#include "objects/articoli/FiglioArticolo.h"

/// A picture of an article besides its main one.
class ImmagineAggiuntiva : public Record<ImmagineAggiuntiva, FiglioArticolo>
{
public:
    static constexpr int TIPO = Definizioni::IMMAGINEAGGIUNTIVA;
    static const Tabella &tabella();

    static ListaDi<ImmagineAggiuntiva> getImmaginiAggiuntiveID(const QString &idArticolo);
    /// Those of the articles with that code; a category that is not empty leaves out the others' articles.
    static ListaDi<ImmagineAggiuntiva> getImmaginiAggiuntive(const QString &codice, const QString &categoria);

    const QString &getImmagine() const { return m_immagine; }
    void setImmagine(const QString &immagine) { imposta(m_immagine, immagine); }

private:
    Testo<255> m_immagine;
};
