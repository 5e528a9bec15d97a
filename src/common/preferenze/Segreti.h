#pragma once

#include <QString>

/// Enciphers the settings that must not lie readable on the disk. The key is this device's own.
class Segreti
{
public:
    /// Whether the key, or the key that it is a variant of, holds a secret.
    static bool isSegreta(QStringView chiave);

    static bool isCifrato(QStringView testo);
    /// The text for the disk. The empty text stays as it is.
    static QString cifra(QStringView chiave, const QString &valore);
    /// The text in the clear; "" when its key is out of reach or it was tampered with.
    static QString decifra(QStringView chiave, QStringView cifrato);
};
