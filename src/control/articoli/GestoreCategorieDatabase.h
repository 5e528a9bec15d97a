#pragma once

#include "control/articoli/GestoreCategorieSql.h"

/// The usual provider of the catalogue: every answer comes from the database, or from a cache of the last ones where
/// the settings give it one.
class GestoreCategorieDatabase : public GestoreCategorieSql
{
public:
    GestoreCategorieDatabase() { GestoreCategorieDatabase::svuotaCache(true); }

    ListaDi<ArticoloOrdinabile> getArticoliOrdinabiliComponenti(const ImageDescriptor &gruppo,
                                                                const QStringList &codici,
                                                                const QList<double> &quantita) override;
    QStringList getCategorie(int livello = 1, const QStringList &selezione = {}) override;
    ElencoArticoliPtr getCorrelati(const QString &idArticolo) override;
    int getNumeroArticoliVisibili() override;
    QString getUltimaQuery() const override { return m_ultimaQuery; }
    void getValoriMappa(QHash<QString, QString> &mappa, QStringView tipo) override;
    void svuotaCache(bool tutto) override;
    bool isDisponibilitaPresente() override;
    bool isOrdinamentoPresente() override;

    /// The list followed by the articles whose field for the extended search holds a word of the text.
    static ElencoArticoliPtr estendiRicercaDatabase(const ElencoArticoliPtr &elenco, const QString &testo);

private:
    ElencoArticoliPtr getPerId(const QString &sql, const Valori &valori);
    ElencoArticoliPtr getStesseCategorie(const QString &idArticolo);
};
