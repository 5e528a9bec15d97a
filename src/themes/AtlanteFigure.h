#pragma once

#include <QColor>
#include <QHash>
#include <QImage>

#include <future>

/// One picture that holds many, with the index that tells them apart. It is read in the background: who needs the
/// picture itself waits for it.
class AtlanteFigure
{
public:
    AtlanteFigure() = default;
    /// Reads the atlas of a folder that suits a screen with so many pixels for each point.
    AtlanteFigure(const QString &cartella, double densita);

    struct Figura
    {
        QRect area;
        int bordo = 0; ///< points of each edge that keep their size when the picture is stretched
        int alone = 0; ///< points by which its shadow reaches beyond the control
        bool isColorata = false; ///< it has colours of its own
    };
    Figura getFigura(const QString &nome) const { return m_figure.value(nome); }
    /// A null picture when there is none of this name.
    QImage getImmagine(const QString &nome) const;
    /// The pixels of a point.
    int getScala() const { return m_scala; }

    /// Every pixel multiplied by the colour: what is white takes it, what is black stays.
    static QImage tingi(QImage immagine, const QColor &colore);

private:
    int m_scala = 1;
    std::shared_future<QImage> m_immagine;
    QHash<QString, Figura> m_figure;
};
