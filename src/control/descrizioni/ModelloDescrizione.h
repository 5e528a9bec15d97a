#pragma once

#include "control/descrizioni/Tag.h"

/// A template taken apart into its texts and tags. Each is read once and kept until the settings change.
class ModelloDescrizione
{
public:
    static QString rendi(const QString &modello, const Tag::Interprete &interprete);
    /// Line breaks come as a character reference out of settings and downloads.
    static void convertiACapo(QString &testo);

private:
    explicit ModelloDescrizione(const QString &modello);
    static std::shared_ptr<const ModelloDescrizione> get(const QString &modello);

    struct Parte
    {
        QString testo; ///< what stands before the tag
        TagModello tag;
    };
    QList<Parte> m_parti;
    QString m_coda;
};
