#pragma once

#include <QString>

class ImageDescriptor;

/// Small facts about an article that lists ask for row by row.
class DatiArticolo
{
public:
    /// Whether the table of variants has two or more rows with a value for it.
    static bool isArticoloVarianti(const ImageDescriptor &articolo);
    static QString getCodiceDaIdCache(const QString &id, const QString &predefinito = QStringLiteral(""));
    static QString getDescrizioneDisponibilita(const ImageDescriptor &articolo);

    static void svuotaDatiArticolo();
};
