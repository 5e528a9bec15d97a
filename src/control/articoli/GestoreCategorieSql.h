#pragma once

#include "control/articoli/GestoreCategorieInterface.h"
#include "database/QueryCache.h"

#include <optional>

class CategoriaVirtuale;

/// What both providers of the catalogue answer alike: its lists, its categories and its selectors.
class GestoreCategorieSql : public GestoreCategorieInterface
{
public:
    QStringList getCategorie(int livello = 1, const QStringList &selezione = {}) override;
    QList<CategoriaDescriptor *> getCategorieDescriptors() override;
    ElencoArticoliPtr getImageDescriptor(const RichiestaArticoli &richiesta = {}) override;

protected:
    /// Starts a cache of the last answers; 0 for none.
    void inizializzaCache(int risposte, ElencoArticoli::Memoria memoria);
    /// What a virtual category offers after its title.
    virtual QStringList getValori(const CategoriaVirtuale &categoria) const;
    static QStringList getValoriColonna(const QString &colonna);

    QString m_ultimaQuery = QStringLiteral("");

private:
    template<class Risposta, class Domanda>
    Risposta ricorda(const QString &chiave, const Domanda &domanda);

    std::optional<QueryCache> m_cache;
    ElencoArticoli::Memoria m_memoria = ElencoArticoli::Memoria::UltimeTessere;
};
