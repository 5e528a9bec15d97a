#include "Confronto.h"

using namespace Qt::StringLiterals;

QString Confronto::getDifferenza(const QImage &una, const QImage &altra, double scala)
{
    if (una.isNull() || una.size() != altra.size())
        return u"another size"_s;
    constexpr int LATO = 8; // points that are seen as one
    const auto daLontano = [&](const QImage &figura) {
        return figura.convertToFormat(QImage::Format_RGB32)
            .scaled((figura.size() / (LATO * scala)), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    };
    const QImage prima = daLontano(una), seconda = daLontano(altra);
    QRect area;
    int celle = 0, massima = 0;
    for (int y = 0; y < prima.height(); ++y)
        for (int x = 0; x < prima.width(); ++x) {
            const QColor a = prima.pixel(x, y), b = seconda.pixel(x, y);
            const int distanza =
                std::max({std::abs(a.red() - b.red()), std::abs(a.green() - b.green()), std::abs(a.blue() - b.blue())});
            massima = std::max(massima, distanza);
            if (distanza > 12) {
                ++celle;
                area |= QRect(x * LATO, y * LATO, LATO, LATO);
            }
        }
    return u"max %1, %2 cells, %3,%4 %5x%6"_s.arg(massima)
        .arg(celle)
        .arg(area.x())
        .arg(area.y())
        .arg(area.width())
        .arg(area.height());
}
