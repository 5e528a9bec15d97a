#include "control/account/Decrypt.h"

#include "common/eccezioni/Errore.h"
#include "common/preferenze/HelperCrypto.h"
#include "common/preferenze/Preferenze.h"

#include <QCryptographicHash>

using namespace Qt::StringLiterals;

static constexpr qsizetype CARATTERI_PER_RIGA = 76;

/// The key belongs to one company: what was enciphered for it stays closed to the others.
static QByteArray getChiaveAzienda()
{
    const QString prefisso = Installazione::CIFRATURA_PREFISSO;
    if (prefisso.isEmpty())
        throw Errore(u"Cifratura non riuscita"_s);
    const QString testo = prefisso + Preferenze::getPreferenzaString(Definizioni::CIFRATURA_ID_AZIENDA);
    return QCryptographicHash::hash(testo.toUtf8(), QCryptographicHash::Sha256);
}

QString Decrypt::decryptString(const QString &cifrato, const QString &chiave, const QString &vettore)
{
    return decryptBytes(cifrato, chiave.toUtf8(), vettore);
}

QString Decrypt::decryptBytes(const QString &cifrato, const QByteArray &chiave, const QString &vettore)
{
    const QByteArray byte = QByteArray::fromBase64(cifrato.toLatin1());
    return QString::fromUtf8(HelperCrypto::decifraCBC(byte, chiave, vettore.toUtf8()));
}

QString Decrypt::encryptBytes(const QString &testo, const QByteArray &chiave, const QString &vettore)
{
    const QByteArray base64 = HelperCrypto::cifraCBC(testo.toUtf8(), chiave, vettore.toUtf8()).toBase64();
    QByteArray righe;
    for (qsizetype inizio = 0; inizio < base64.size(); inizio += CARATTERI_PER_RIGA)
        righe += (inizio > 0 ? "\n" : "") + base64.mid(inizio, CARATTERI_PER_RIGA);
    return QString::fromLatin1(righe);
}

QString Decrypt::decryptDefault(const QString &cifrato)
{
    return QString::fromUtf8(getDecifratore()(cifrato.toLatin1()));
}

std::function<QByteArray(const QByteArray &)> Decrypt::getDecifratore()
{
    const QByteArray vettore = QString(Installazione::CIFRATURA_VETTORE).toUtf8();
    return [chiave = getChiaveAzienda(), vettore](const QByteArray &cifrato) {
        return HelperCrypto::decifraCBC(QByteArray::fromBase64(cifrato), chiave, vettore);
    };
}

QString Decrypt::encryptDefault(const QString &testo)
{
    return encryptBytes(testo, getChiaveAzienda(), Installazione::CIFRATURA_VETTORE);
}
