#include "Confronto.h"

using namespace Qt::StringLiterals;

namespace {
constexpr int LATO = 8; // points that are seen as one

QImage daLontano(const QImage &figura, double scala)
{
    return figura.convertToFormat(QImage::Format_RGB32)
        .scaled(figura.size() / (LATO * scala), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}

bool isDiverso(QRgb uno, QRgb altro)
{
    constexpr int TOLLERANZA = 20; // letters are smoothed otherwise
    return std::max({std::abs(qRed(uno) - qRed(altro)), std::abs(qGreen(uno) - qGreen(altro)),
                     std::abs(qBlue(uno) - qBlue(altro))})
           > TOLLERANZA;
}
} // namespace

QString Confronto::getDifferenza(const QImage &una, const QImage &altra, double scala)
{
    if (una.isNull() || una.size() != altra.size())
        return u"not drawn, or in another size"_s;
    const QImage prima = daLontano(una, scala), seconda = daLontano(altra, scala);
    QRect area;
    int diversi = 0;
    for (int y = 0; y < prima.height(); ++y)
        for (int x = 0; x < prima.width(); ++x)
            if (isDiverso(prima.pixel(x, y), seconda.pixel(x, y))) {
                area |= QRect(x, y, 1, 1);
                ++diversi;
            }
    constexpr int AMMESSI = 48; // what turns while one waits is never caught twice alike
    if (diversi <= AMMESSI)
        return {};
    return u"it differs at %1,%2, in %3 x %4 points"_s.arg(area.x() * LATO)
        .arg(area.y() * LATO)
        .arg(area.width() * LATO)
        .arg(area.height() * LATO);
}
