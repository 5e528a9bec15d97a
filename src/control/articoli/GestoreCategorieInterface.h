#pragma once

#include "control/articoli/ElencoArticoli.h"

#include <QHash>
#include <QStringList>

class ArticoloOrdinabile;
class CategoriaDescriptor;

/// What the catalogue is asked for.
struct RichiestaArticoli
{
    /// One value for each level of the categories, then one for each virtual category; "" or none for all. The first
    /// may be the caption of a special category.
    QStringList selezione = {};
    QString testo = {};
    QString correlato = {}; ///< only the articles of this group of related ones
    QString idEscluso = {};
    QStringList id = {}; ///< only these articles, when there are any
};

/// Answers the catalogue's questions about the articles. It lives until the catalogue's caches are emptied, and lets
/// the database's errors through.
class GestoreCategorieInterface
{
public:
    CHIAVE(MAPPA_CODICI_DA_ID);

    virtual ~GestoreCategorieInterface() = default;

    /// The units of a group of articles: each component's code and how many of it make one group.
    virtual ListaDi<ArticoloOrdinabile> getArticoliOrdinabiliComponenti(const ImageDescriptor &gruppo,
                                                                        const QStringList &codici,
                                                                        const QList<double> &quantita) = 0;
    /// The values of a level that go with those chosen on the levels that it depends on.
    virtual QStringList getCategorie(int livello = 1, const QStringList &selezione = {}) = 0;
    virtual QList<CategoriaDescriptor *> getCategorieDescriptors() = 0;
    virtual ElencoArticoliPtr getCorrelati(const QString &idArticolo) = 0;
    virtual ElencoArticoliPtr getImageDescriptor(const RichiestaArticoli &richiesta = {}) = 0;
    virtual int getNumeroArticoliVisibili() = 0;
    /// Stands for the list asked for last: equal questions have equal texts.
    virtual QString getUltimaQuery() const = 0;
    virtual void getValoriMappa(QHash<QString, QString> &mappa, QStringView tipo) = 0;
    virtual void svuotaCache(bool tutto) = 0;
    virtual bool isDisponibilitaPresente() = 0;
    virtual bool isOrdinamentoPresente() = 0;
};
