/*
 * Wraps OpenSSL's ciphers so that a failure becomes an exception. Each operation builds a Cifrario
 * for one key, one vector and one direction, and sends the data through it once. The text
 * functions carry the vector in front of the data and all in Base64; cifraCBC and decifraCBC leave
 * the vector to the caller; sigilla and apri use an envelope of vector, enciphered bytes and seal.
 */
#include "common/preferenze/HelperCrypto.h"

#include "common/eccezioni/Errore.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>

using namespace Qt::StringLiterals;

namespace {
constexpr qsizetype BLOCCO = 16;
constexpr qsizetype VETTORE_GCM = 12;
constexpr qsizetype SIGILLO_GCM = 16;

void esigi(bool riuscito)
{
    if (!riuscito)
        throw Errore(u"Cifratura non riuscita"_s);
}

uchar *byte(QByteArray &dati)
{
    return reinterpret_cast<uchar *>(dati.data());
}
const uchar *byte(const QByteArray &dati)
{
    return reinterpret_cast<const uchar *>(dati.constData());
}

/// One pass of a cipher over some bytes.
class Cifrario
{
public:
    // The order of the tests matters: the context must exist, and both sizes must fit before
    // OpenSSL gets the bare pointers, since it reads as many bytes as the cipher needs and knows
    // nothing of the arrays' length.
    Cifrario(const EVP_CIPHER *tipo, const QByteArray &chiave, const QByteArray &vettore, bool cifra)
    {
        esigi(m_contesto && chiave.size() == EVP_CIPHER_get_key_length(tipo)
              && vettore.size() == EVP_CIPHER_get_iv_length(tipo)
              && EVP_CipherInit_ex(m_contesto.get(), tipo, nullptr, byte(chiave), byte(vettore), cifra));
    }
    EVP_CIPHER_CTX *contesto() const { return m_contesto.get(); }

    QByteArray passa(const QByteArray &dati)
    {
        // Room for one block more than the input, as padding can add up to that. With padding, 20
        // bytes get a buffer of 36: the update writes 16, the final step the other 4 and 12 of
        // padding, and the result is cut to 32.
        QByteArray esito(dati.size() + BLOCCO, Qt::Uninitialized);
        int scritti = 0;
        int ultimi = 0;
        // The final step writes behind what the update wrote, so it has to come second. It fails
        // on wrong padding, on an incomplete block without padding and on a GCM seal that doesn't
        // match; nothing is returned then.
        esigi(EVP_CipherUpdate(contesto(), byte(esito), &scritti, byte(dati), int(dati.size()))
              && EVP_CipherFinal_ex(contesto(), byte(esito) + scritti, &ultimi));
        esito.truncate(scritti + ultimi);
        return esito;
    }

private:
    struct Libera
    {
        void operator()(EVP_CIPHER_CTX *contesto) const { EVP_CIPHER_CTX_free(contesto); }
    };
    std::unique_ptr<EVP_CIPHER_CTX, Libera> m_contesto{EVP_CIPHER_CTX_new()};
};

/// The key's bytes, completed with zeros to a size that the cipher knows.
QByteArray getByteChiave(const QString &chiave)
{
    const QByteArray dati = QByteArray::fromBase64(chiave.toLatin1());
    esigi(!dati.isEmpty());
    // A key of 20 bytes gets four zeros to make 24; one of more than 32 is cut to 32.
    const int misura = dati.size() <= 16 ? 16 : dati.size() <= 24 ? 24 : 32;
    return dati.leftJustified(misura, '\0', true);
}

Cifrario getCBC(const QByteArray &chiave, const QByteArray &vettore, bool cifra, const QString &modo,
                const QString &riempimento)
{
    if (modo != "aes-cbc"_L1)
        throw Errore(u"Cifrario non supportato: "_s + modo);
    // Any size other than 16 or 24 leads to AES-256, where the constructor refuses all but 32
    // bytes. That matters for cifraCBC and decifraCBC, whose keys are not completed.
    const EVP_CIPHER *tipo = chiave.size() == 16   ? EVP_aes_128_cbc()
                             : chiave.size() == 24 ? EVP_aes_192_cbc()
                                                   : EVP_aes_256_cbc();
    Cifrario cifrario(tipo, chiave, vettore, cifra);
    // Any name but pkcs5 turns padding off, and the data must then be whole blocks. This has to be
    // set before passa.
    EVP_CIPHER_CTX_set_padding(cifrario.contesto(), riempimento == "pkcs5"_L1);
    return cifrario;
}
} // namespace

QString HelperCrypto::decrypt(const QString &testoCifrato, const QString &chiave, const QString &modo,
                              const QString &riempimento)
{
    const auto dati = QByteArray::fromBase64Encoding(testoCifrato.toUtf8(), QByteArray::AbortOnBase64DecodingErrors);
    // The first block is the vector, so anything shorter can't be a result of encrypt.
    esigi(dati && (*dati).size() >= BLOCCO);
    const QByteArray chiaro =
        getCBC(getByteChiave(chiave), (*dati).first(BLOCCO), false, modo, riempimento).passa((*dati).sliced(BLOCCO));
    return QString::fromUtf8(chiaro.constData()); // up to the first zero byte
}

QString HelperCrypto::encrypt(const QString &testo, const QString &chiave, const QString &modo,
                              const QString &riempimento)
{
    QByteArray dati = testo.toUtf8();
    // Fills the last block with zeros, which decrypt drops by stopping at the first one. 20 bytes
    // need 16 - 4 = 12 more; for 32 bytes the outer remainder turns 16 into 0, so no block is
    // added.
    if (riempimento != "pkcs5"_L1)
        dati.append((BLOCCO - dati.size() % BLOCCO) % BLOCCO, '\0');
    // A new vector for each call, so the same text gives a different result each time.
    const QByteArray vettore = getCasuali(BLOCCO);
    const QByteArray cifrato = getCBC(getByteChiave(chiave), vettore, true, modo, riempimento).passa(dati);
    return QString::fromLatin1((vettore + cifrato).toBase64());
}

QByteArray HelperCrypto::cifraCBC(const QByteArray &dati, const QByteArray &chiave, const QByteArray &vettore)
{
    return getCBC(chiave, vettore, true, u"aes-cbc"_s, u"pkcs5"_s).passa(dati);
}

QByteArray HelperCrypto::decifraCBC(const QByteArray &cifrati, const QByteArray &chiave, const QByteArray &vettore)
{
    return getCBC(chiave, vettore, false, u"aes-cbc"_s, u"pkcs5"_s).passa(cifrati);
}

QByteArray HelperCrypto::sigilla(const QByteArray &dati, const QByteArray &chiave, const QByteArray &contesto)
{
    // GCM must not meet the same vector twice under one key, hence fresh random bytes.
    const QByteArray vettore = getCasuali(VETTORE_GCM);
    Cifrario cifrario(EVP_aes_256_gcm(), chiave, vettore, true);
    int scritti = 0;
    // Without an output buffer, OpenSSL takes the bytes as additional data: covered by the seal,
    // but not enciphered or stored. They must come before the data itself.
    esigi(EVP_CipherUpdate(cifrario.contesto(), nullptr, &scritti, byte(contesto), int(contesto.size())));
    const QByteArray cifrato = cifrario.passa(dati);
    QByteArray sigillo(SIGILLO_GCM, Qt::Uninitialized);
    // The seal exists only after the final step in passa. The envelope is 28 bytes longer than the
    // data: 100 bytes give 12 + 100 + 16 = 128.
    esigi(EVP_CIPHER_CTX_ctrl(cifrario.contesto(), EVP_CTRL_AEAD_GET_TAG, SIGILLO_GCM, sigillo.data()));
    return vettore + cifrato + sigillo;
}

QByteArray HelperCrypto::apri(const QByteArray &busta, const QByteArray &chiave, const QByteArray &contesto)
{
    // Exactly 28 bytes is an envelope with no data in it.
    esigi(busta.size() >= VETTORE_GCM + SIGILLO_GCM);
    QByteArray sigillo = busta.last(SIGILLO_GCM);
    Cifrario cifrario(EVP_aes_256_gcm(), chiave, busta.first(VETTORE_GCM), false);
    int scritti = 0;
    // The expected seal and the context go in first; the final step in passa compares the seal and
    // throws before any deciphered byte gets out.
    esigi(EVP_CIPHER_CTX_ctrl(cifrario.contesto(), EVP_CTRL_AEAD_SET_TAG, SIGILLO_GCM, sigillo.data())
          && EVP_CipherUpdate(cifrario.contesto(), nullptr, &scritti, byte(contesto), int(contesto.size())));
    return cifrario.passa(busta.sliced(VETTORE_GCM, busta.size() - VETTORE_GCM - SIGILLO_GCM));
}

QByteArray HelperCrypto::getCasuali(qsizetype numero)
{
    QByteArray dati(numero, Qt::Uninitialized);
    // Compared with 1 because RAND_bytes can also return -1, which would count as true.
    esigi(RAND_bytes(byte(dati), int(numero)) == 1);
    return dati;
}
