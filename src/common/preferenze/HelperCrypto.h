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

    // AES-256-GCM: bytes that were changed, or that belong to another context, don't open.
    static QByteArray sigilla(const QByteArray &dati, const QByteArray &chiave, const QByteArray &contesto);
    static QByteArray apri(const QByteArray &busta, const QByteArray &chiave, const QByteArray &contesto);

    static QByteArray getCasuali(qsizetype numero);
};
