#pragma once

#include <QImage>

#include <functional>

/// One page of a document's preview. It holds what is on the page, a few kilobytes, and becomes a picture of 8 MB only
/// when it is looked at.
class PaginaAnteprima
{
public:
    static constexpr QSize DIMENSIONI{1240, 1753}; ///< A4 at 150 dots an inch

    explicit PaginaAnteprima(std::function<QImage()> disegna) : m_disegna(std::move(disegna)) { }

    /// Draws the page anew, in some 10 ms. Any thread may ask.
    QImage getImmagine() const { return m_disegna(); }

private:
    std::function<QImage()> m_disegna;
};
