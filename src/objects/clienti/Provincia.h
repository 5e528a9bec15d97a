#pragma once

#include <QList>
#include <QString>

/// An Italian province.
struct Provincia
{
    QString codice;
    QString descrizione;

    const QString &toString() const { return descrizione; }
    /// The provinces that come with the application, in the order of their file. Never throws.
    static QList<Provincia> getLista();
};
