#pragma once

#include <QStringList>

/// The categories of the catalogue's articles.
class GestoreCategorie
{
public:
    /// The companies whose articles are shown, where a catalogue holds several: they stand in the categories' place.
    static QStringList getAziendePossibili();
};
