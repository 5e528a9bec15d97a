#include "control/account/Decrypt.h"
#include "Prova.h"
#include "common/file/HelperXML.h"
#include "control/CicloProva.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

class DecryptTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() { CicloProva::getInstance(); }
    void init()
    {
        installa(
            {{u"CIFRATURA_PREFISSO"_s, u"prefisso-di-prova-@"_s}, {u"CIFRATURA_VETTORE"_s, u"0123456789012345"_s}});
        Preferenze::setPreferenzaString(D::CIFRATURA_ID_AZIENDA, u"acme"_s);
    }

    void agreesWithOtherImplementations()
    {
        // openssl enc -aes-256-cbc, key "0123456789abcdef0123456789abcdef", iv "1234567890123456"
        const QString chiave = u"0123456789abcdef0123456789abcdef"_s;
        const QString cifrato = u"K1pTRY/yAB9/VEymUzCrKQ=="_s;
        QCOMPARE(Decrypt::decryptString(cifrato, chiave, u"1234567890123456"_s), u"Perché no?"_s);
        QCOMPARE(Decrypt::encryptBytes(u"Perché no?"_s, chiave.toUtf8(), u"1234567890123456"_s), cifrato);
    }

    void longTextsComeInLines()
    {
        const QString testo = u"è un ordine "_s.repeated(30);
        const QString cifrato = Decrypt::encryptDefault(testo);
        const QStringList righe = cifrato.split(u'\n');
        QVERIFY(righe.size() > 2);
        for (const QString &riga : righe.first(righe.size() - 1))
            QCOMPARE(riga.size(), 76);
        QCOMPARE(Decrypt::decryptDefault(cifrato), testo);
        QCOMPARE(Decrypt::decryptDefault(QString(cifrato).remove(u'\n')), testo);
    }

    void oneCompanyCantReadAnothers()
    {
        const QString cifrato = Decrypt::encryptDefault(u"<catalogo><a>1</a></catalogo>"_s);
        const QString busta = u"<x><encryptedData>"_s + cifrato + u"</encryptedData></x>"_s;
        QCOMPARE(HelperXML::getString(HelperXML::getXMLdaStringSincrono(busta)->document_element(), "a"), u"1"_s);
        Preferenze::setPreferenzaString(D::CIFRATURA_ID_AZIENDA, u"beta"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, HelperXML::getXMLdaStringSincrono(busta));
    }

    void withoutAKeyNothingIsEnciphered()
    {
        installa({{u"CIFRATURA_VETTORE"_s, u"0123456789012345"_s}});
        QVERIFY_THROWS_EXCEPTION(Errore, Decrypt::encryptDefault(u"x"_s));
        QVERIFY_THROWS_EXCEPTION(Errore, Decrypt::decryptDefault(u"x"_s));
    }
};

PROVA(DecryptTest);
#include "DecryptTest.moc"
