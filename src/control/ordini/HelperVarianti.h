#pragma once

#include <QStringList>

/// Rules about the variants of articles.
class HelperVarianti
{
public:
    /// A text by which sizes sort from small to large: known ones become two digits, others stay in lower case.
    static QString getNumeroTaglia(const QString &valore);
    /// Those of a list that an article holds, be it "S,M" or "S, M".
    static QStringList getValori(const QString &elenco);
};
