#include "Glifi.h"

#include <QFile>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
constexpr int CORPO = 240; // large, since outlines are rounded to the typeface's pixels
}

Glifi::Glifi(const QString &carattere, const QString &foglioStile) : m_carattere(carattere, CORPO)
{
    QFile file(foglioStile);
    if (!m_carattere.isValid() || !file.open(QFile::ReadOnly))
        qFatal("The icon typeface is missing: %s", qPrintable(carattere));
    static const QRegularExpression regola(u"\\.mdi-([\\w-]+):before\\s*\\{\\s*content:\\s*\"\\\\([0-9A-Fa-f]+)\""_s);
    for (auto voci = regola.globalMatch(QString::fromUtf8(file.readAll())); voci.hasNext();) {
        const QRegularExpressionMatch voce = voci.next();
        m_codici.insert(voce.captured(1), QString(QChar(voce.captured(2).toUShort(nullptr, 16))));
    }
}

QPainterPath Glifi::traccia(const QString &nome, double lato) const
{
    const QList<quint32> indici = m_carattere.glyphIndexesForString(m_codici.value(nome));
    if (indici.isEmpty() || !indici.first())
        qFatal("The icon typeface has no icon %s", qPrintable(nome));
    const double scala = lato / CORPO;
    return QTransform::fromScale(scala, scala)
        .translate(0, m_carattere.ascent())
        .map(m_carattere.pathForGlyph(indici.first()));
}
