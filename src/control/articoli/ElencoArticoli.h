#pragma once

#include "database/DBObject.h"

#include <QCache>

#include <span>
#include <vector>

class ImageDescriptor;
class ElencoArticoli;
using ElencoArticoliPtr = std::shared_ptr<const ElencoArticoli>;

/// The tiles that a question to the catalogue found, in their order. It knows their ids from the start and reads a tile
/// when it is asked for, with its neighbours; only those used last stay in memory.
class ElencoArticoli
{
public:
    /// The articles of each tile: one, or all that share its picture.
    class Tessere
    {
    public:
        void aggiungi(std::span<const qint64> articoli);
        int size() const { return int(m_fini.size()); }
        std::span<const qint64> operator[](int indice) const;
        const std::vector<qint64> &getArticoli() const { return m_articoli; }

    private:
        std::vector<qint64> m_articoli;
        std::vector<int> m_fini; ///< where each tile's articles end
    };
    /// Reads tiles. Its first value is left open for their articles, a JSON list of lists; its first column is the
    /// place in that list.
    struct Lettura
    {
        QString sql;
        Valori valori;
    };
    enum class Memoria { UltimeTessere, Tutte };

    ElencoArticoli(Tessere tessere, Lettura lettura, Memoria memoria = Memoria::UltimeTessere);
    static ElencoArticoliPtr getVuoto();
    /// A list whose only tile is a notice.
    static ElencoArticoliPtr getAvviso(const QString &testo);

    int size() const { return m_tessere.size(); }
    bool isEmpty() const { return size() == 0; }
    /// None outside the list. An article that was deleted meanwhile is a separator without a text.
    std::shared_ptr<ImageDescriptor> at(int indice) const;
    /// The first tiles as a plain list; a negative number for all.
    ListaDi<ImageDescriptor> getPrime(int numero = -1) const;
    /// The place of the tile that stands for an article, or -1. Reads nothing.
    int indexOf(const QString &idArticolo) const;

    const Tessere &getTessere() const { return m_tessere; }
    /// This list with more tiles at its end.
    ElencoArticoliPtr conAggiunte(const Tessere &aggiunte) const;

private:
    ListaDi<ImageDescriptor> leggiPagina(int pagina) const;

    Tessere m_tessere;
    Lettura m_lettura;
    mutable QCache<int, ListaDi<ImageDescriptor>> m_pagine;
};
