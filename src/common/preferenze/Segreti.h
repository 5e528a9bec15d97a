#pragma once

#include <QString>

/// Enciphers the settings that must not lie readable on the disk, with this device's own key, and keeps them out of
/// texts.
class Segreti
{
public:
    /// Whether the key, or the key that it is a variant of, holds a secret.
    static bool isSegreta(QStringView chiave);

    // A setting as the disk holds it, and back. Of an address only the login that it begins with is a secret: the rest
    // stays readable, even when the key is out of reach.
    static QString perDisco(QStringView chiave, const QString &valore);
    static QString daDisco(QStringView chiave, const QString &salvato);
    /// The text, or the address without its login.
    static QString senzaAccesso(const QString &valore);

    static bool isCifrato(QStringView testo);
    /// The text for the disk. The empty text stays as it is.
    static QString cifra(QStringView chiave, const QString &valore);
    /// The text in the clear; "" when its key is out of reach or it was tampered with.
    static QString decifra(QStringView chiave, QStringView cifrato);

    /// A text fit for a log line, a message or a report: addresses lose their user and their query, and the agent's
    /// file suffix, which may be his password, becomes "***". It reads a setting: for the application's thread only.
    static QString maschera(QString testo);
    /// The same for what is known to be a path or the name of a file: there even a suffix of one letter is found.
    static QString mascheraNome(QString nome);
};
