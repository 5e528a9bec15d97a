#pragma once

#include <QString>

#include <functional>

/// Enciphers and deciphers texts that travel between the device and the company's server: AES in CBC mode, as Base64.
/// Whatever can't be done throws.
class Decrypt
{
public:
    static QString decryptString(const QString &cifrato, const QString &chiave, const QString &vettore);
    static QString decryptBytes(const QString &cifrato, const QByteArray &chiave, const QString &vettore);
    static QString encryptBytes(const QString &testo, const QByteArray &chiave, const QString &vettore);

    // With the key of the current company. An installation without a key can't.
    static QString decryptDefault(const QString &cifrato);
    /// The same from byte to byte, which takes less memory, as a function that any thread may call.
    static std::function<QByteArray(const QByteArray &)> getDecifratore();
    static QString encryptDefault(const QString &testo);
};
