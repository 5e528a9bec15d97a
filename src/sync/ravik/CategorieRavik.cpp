#include "sync/ravik/CategorieRavik.h"

#include "common/preferenze/Preferenze.h"
#include "control/articoli/GestoreCategorie.h"
#include "objects/articoli/Categoria.h"

CategorieRavik::CategorieRavik()
    : m_separatore(Preferenze::getPreferenzaString(Definizioni::RAVIK_SPLIT_CATEGORIE)),
      m_dipendenti(int(Preferenze::getPreferenzaUInt(Definizioni::RAVIK_NUMERO_CATEGORIE_DIPENDENTI))),
      m_isInverti(Preferenze::getPreferenzaBoolean(Definizioni::RAVIK_INVERTI_CATEGORIE)),
      m_scambi(Preferenze::getPreferenzaString(Definizioni::CATEGORIE_INVERTI).split(u';', Qt::SkipEmptyParts))
{
    const QString modello = Preferenze::getPreferenzaString(Definizioni::RAVIK_CATEGORIA_ELIMINA);
    if (!modello.isEmpty())
        m_scartate.emplace(modello);
}

SottolistaDi<Categoria> CategorieRavik::getCategorie(const QStringList &campi) const
{
    ListaDi<Categoria> categorie;
    const auto aggiungi = [&categorie](const QString &testo, int livello) {
        if (testo.isEmpty())
            return;
        categorie.append(std::make_shared<Categoria>());
        categorie.last()->setCategoria(testo);
        categorie.last()->setLivello(livello);
    };
    for (int livello = 1; livello <= campi.size(); ++livello) {
        const QString &campo = campi.at(livello - 1);
        if (m_separatore.isEmpty()) {
            aggiungi(campo, livello > m_dipendenti ? livello : 0);
            continue;
        }
        for (const QString &pezzo : campo.split(m_separatore))
            aggiungi(pezzo, livello);
    }
    if (categorie.isEmpty())
        return {};
    if (m_separatore.isEmpty()) {
        if (m_scartate)
            categorie.removeIf(
                [this](const auto &categoria) { return m_scartate->contiene(categoria->getCategoria()); });
        rinumera(categorie);
        GestoreCategorie::scambiaCategorie(m_scambi, categorie);
    }
    return categorie;
}

void CategorieRavik::rinumera(const ListaDi<Categoria> &categorie) const
{
    for (int i = 0; i < categorie.size(); ++i) {
        if (categorie.at(i)->getLivello() <= m_dipendenti)
            categorie.at(m_isInverti ? categorie.size() - 1 - i : i)->setLivello(i + 1);
    }
}
