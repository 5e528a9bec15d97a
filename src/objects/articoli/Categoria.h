#pragma once

#include "objects/articoli/FiglioArticolo.h"

/// One category of an article at one level of the category tree; level 1 is the top.
class Categoria : public Record<Categoria, FiglioArticolo>
{
public:
    static constexpr int TIPO = Definizioni::CATEGORIA;
    static const Tabella &tabella();

    /// Lists have an entry for each level: a download's deeper ones are left out.
    static constexpr int LIVELLO_MASSIMO = 100;

    static constexpr const char *XML_ROOT = "xca";
    static constexpr const char *XML_CATEGORIA = "cat";
    static constexpr const char *XML_LIVELLO = "liv";

    static ListaDi<Categoria> getCategorie(const Articolo *articolo);
    static std::shared_ptr<Categoria> getCategoriaArticoloLivello(const Articolo *articolo, int livello);

    const QString &getCategoria() const { return m_categoria; }
    void setCategoria(const QString &categoria) { imposta(m_categoria, categoria); }
    int getLivello() const { return m_livello; }
    void setLivello(int livello) { imposta(m_livello, livello); }
    const QString &getAzienda() const { return m_azienda; }
    void setAzienda(const QString &azienda) { imposta(m_azienda, azienda); }
    const QString &getImmagine() const { return m_immagine; }
    void setImmagine(const QString &immagine) { imposta(m_immagine, immagine); }

private:
    Testo<50> m_categoria;
    int m_livello = 0;
    QString m_azienda = QStringLiteral("");
    QString m_immagine = QStringLiteral("");
};
