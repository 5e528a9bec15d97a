#pragma once

#include <QVariantMap>

class StatoDescriptor;

/// How a state shows in the filter of the order list.
class StatoItemRenderer2
{
public:
    /// The name of its picture.
    static QString getTexture(const QString &codice);
    /// Its "testo" and its "icona".
    static QVariantMap getRiga(const StatoDescriptor &stato);
};
