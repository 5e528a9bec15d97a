#pragma once

#include "control/articoli/GestoreCategorieSql.h"

/// The provider that keeps its lists in memory, with every tile that was read, until the caches are emptied. It knows
/// nothing of related articles and groups.
class GestoreCategorieMemoria : public GestoreCategorieSql
{
public:
    GestoreCategorieMemoria() { GestoreCategorieMemoria::svuotaCache(true); }

    ListaDi<ArticoloOrdinabile> getArticoliOrdinabiliComponenti(const ImageDescriptor &, const QStringList &,
                                                                const QList<double> &) override
    {
        return {};
    }
    ElencoArticoliPtr getCorrelati(const QString &) override { return ElencoArticoli::getVuoto(); }
    int getNumeroArticoliVisibili() override { return 0; }
    QString getUltimaQuery() const override { return QStringLiteral(""); }
    void getValoriMappa(QHash<QString, QString> &, QStringView) override { }
    void svuotaCache(bool tutto) override;
    bool isDisponibilitaPresente() override { return false; }
    bool isOrdinamentoPresente() override { return false; }

protected:
    QStringList getValori(const CategoriaVirtuale &categoria) const override;
};
