#pragma once

#include <QHash>
#include <QPainterPath>
#include <QRawFont>

/// The icon typeface: the outline of an icon by its name.
class Glifi
{
public:
    /// The names stand in the style sheet that comes with the typeface.
    Glifi(const QString &carattere, const QString &foglioStile);
    QPainterPath traccia(const QString &nome, double lato) const;

private:
    QRawFont m_carattere;
    QHash<QString, QString> m_codici;
};
