#pragma once

#include <QImage>
#include <QString>

#include <functional>

/// Gathers pictures into one, with an index that says where each lies.
class Atlante
{
public:
    struct Figura
    {
        QString nome;
        QSize misura; ///< in points
        std::function<void(QPainter &)> disegna; ///< in points
        int bordo = 0; ///< points of each edge that keep their size when the picture is stretched
        int alone = 0; ///< points by which a shadow reaches beyond the control
    };

    void aggiungi(Figura figura) { m_figure.append(std::move(figura)); }
    /// Writes "sprites.png" and "sprites.xml", with so many pixels for each point.
    void scrivi(const QString &cartella, int scala) const;

private:
    QList<Figura> m_figure;
};
