/*
 * Checks the two kinds of encryption of the helper. Texts in AES-CBC must open whether another
 * program or encrypt() made them, with keys of unusual lengths and with or without padding. Sealed
 * data must open only with the same bytes, key and label. Whatever does not fit has to end in an
 * Errore, not in a wrong text.
 */
#include "Prova.h"

#include "common/eccezioni/Errore.h"
#include "common/preferenze/HelperCrypto.h"

using namespace Qt::StringLiterals;

class HelperCryptoTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    // The enciphered texts were made with the command line tool of OpenSSL.
    void opensWhatOthersEnciphered_data()
    {
        QTest::addColumn<QString>("chiave");
        QTest::addColumn<QString>("cifrato");
        QTest::addColumn<QString>("riempimento");
        QTest::addColumn<QString>("testo");
        const QString chiave = u"Y2hpYXZlIGRpIHByb3Zh"_s;
        // AES-CBC works on whole blocks of 16 bytes. The text takes 8 in UTF-8, so without padding
        // the rest of the block is zeros, which decrypt() has to take off.
        QTest::newRow("a key of 15 bytes, zeros at the end")
            << chiave << u"ABEiM0RVZneImaq7zN3u/3hC6kHYFjCE1/hmk8gzmPs="_s << u"None"_s << u"segretà"_s;
        QTest::newRow("padded") << chiave << u"ABEiM0RVZneImaq7zN3u/8Ws2oGaaMnVUcJYgLbTnwE="_s << u"pkcs5"_s
                                << u"segretà"_s;
        // AES knows keys of 16, 24 and 32 bytes only, so a key of 20 has to be brought to a valid
        // length. The line break inside the Base64 text must not matter.
        QTest::newRow("a key of 20 bytes, written over two lines")
            << u"Y2hpYXZlIGx1bmdh\nIHZlbnRpIGI="_s << u"ABEiM0RVZneImaq7zN3u/0AyK6J2/zbxAI8PPEeix00="_s << u"None"_s
            << u"pippo"_s;
        // Longer than the longest AES key, and still to be accepted.
        QTest::newRow("a key of 39 bytes")
            << u"dW5hIGNoaWF2ZSBkaSB0cmVudGFkdWUgYnl0ZSAuLi5lIGFsdHJv"_s
            << u"ABEiM0RVZneImaq7zN3u/wAzw/nK2OphfXaUv5fqyGM="_s << u"None"_s << u"pippo"_s;
    }
    void opensWhatOthersEnciphered()
    {
        QFETCH(QString, chiave);
        QFETCH(QString, cifrato);
        QFETCH(QString, riempimento);
        QFETCH(QString, testo);
        QCOMPARE(HelperCrypto::decrypt(cifrato, chiave, u"aes-cbc"_s, riempimento), testo);

        const QString nostro = HelperCrypto::encrypt(testo, chiave, u"aes-cbc"_s, riempimento);
        // With equal key, text and start vector CBC gives equal results, so the vector has to
        // change with each call. It must also travel inside the result, because decrypt() gets it
        // from nowhere else.
        QVERIFY(nostro != HelperCrypto::encrypt(testo, chiave, u"aes-cbc"_s, riempimento));
        QCOMPARE(HelperCrypto::decrypt(nostro, chiave, u"aes-cbc"_s, riempimento), testo);
    }

    void refuses_data()
    {
        QTest::addColumn<QString>("chiave");
        QTest::addColumn<QString>("cifrato");
        QTest::addColumn<QString>("modo");
        const QString chiave = u"Y2hpYXZlIGRpIHByb3Zh"_s;
        const QString buono = u"ABEiM0RVZneImaq7zN3u/8Ws2oGaaMnVUcJYgLbTnwE="_s;
        QTest::newRow("no key") << QString() << buono << u"aes-cbc"_s;
        // CBC itself does not notice a wrong key; only the padding looks wrong afterwards. By
        // chance it can look right, about once in 256 keys, so another key or text put here may
        // not be refused.
        QTest::newRow("another key") << u"YWx0cmE="_s << buono << u"aes-cbc"_s;
        QTest::newRow("no Base64") << chiave << u"non è Base64!"_s << u"aes-cbc"_s;
        QTest::newRow("half a block") << chiave << u"ABEiM0RVZneImaq7zN3u/8Ws2oGaaMk="_s << u"aes-cbc"_s;
        // Four Base64 characters are 3 bytes, less than one block.
        QTest::newRow("too short") << chiave << u"ABEi"_s << u"aes-cbc"_s;
        QTest::newRow("unknown cipher") << chiave << buono << u"rot13"_s;
    }
    void refuses()
    {
        QFETCH(QString, chiave);
        QFETCH(QString, cifrato);
        QFETCH(QString, modo);
        // The padding is pkcs5 for all rows, since "None" would give the wrong key no way to show.
        QVERIFY_THROWS_EXCEPTION(Errore, HelperCrypto::decrypt(cifrato, chiave, modo, u"pkcs5"_s));
    }

    void aSealHoldsOnlyUntouched()
    {
        const QByteArray chiave = HelperCrypto::getCasuali(32);
        const QByteArray busta = HelperCrypto::sigilla("segreto", chiave, "AUTH_PASSWORD");
        QCOMPARE(HelperCrypto::apri(busta, chiave, "AUTH_PASSWORD"), QByteArray("segreto"));

        QByteArray toccata = busta;
        // A single changed bit must be enough for the seal to be refused.
        toccata[13] = char(toccata[13] ^ 1);
        QVERIFY_THROWS_EXCEPTION(Errore, HelperCrypto::apri(toccata, chiave, "AUTH_PASSWORD"));
        // The label is part of the seal: what was sealed for one setting cannot be opened as
        // another.
        QVERIFY_THROWS_EXCEPTION(Errore, HelperCrypto::apri(busta, chiave, "FTP_PASSWORD"));
        QVERIFY_THROWS_EXCEPTION(Errore, HelperCrypto::apri(busta, HelperCrypto::getCasuali(32), "AUTH_PASSWORD"));
        QVERIFY_THROWS_EXCEPTION(Errore, HelperCrypto::apri("corta", chiave, "AUTH_PASSWORD"));
    }
};

PROVA(HelperCryptoTest);
#include "HelperCryptoTest.moc"
