#pragma once

#include <QByteArray>
#include <QString>

/// Enciphers texts and bytes. Whatever can't be done throws.
class HelperCrypto
{
public:
    // AES in CBC mode, the initialisation vector in front. Without padding the text ends at its first zero byte.
    static QString decrypt(const QString &testoCifrato, const QString &chiave,
                           const QString &modo = QStringLiteral("aes-cbc"),
                           const QString &riempimento = QStringLiteral("None"));
    static QString encrypt(const QString &testo, const QString &chiave, const QString &modo = QStringLiteral("aes-cbc"),
                           const QString &riempimento = QStringLiteral("None"));

    // The same with PKCS#5 padding, for two sides that know the initialisation vector.
    static QByteArray cifraCBC(const QByteArray &dati, const QByteArray &chiave, const QByteArray &vettore);
    static QByteArray decifraCBC(const QByteArray &cifrati, const QByteArray &chiave, const QByteArray &vettore);

    // AES-256-GCM: bytes that were changed, or that belong to another context, don't open.
    static QByteArray sigilla(const QByteArray &dati, const QByteArray &chiave, const QByteArray &contesto);
    static QByteArray apri(const QByteArray &busta, const QByteArray &chiave, const QByteArray &contesto);

    static QByteArray getCasuali(qsizetype numero);
};
