/*
 * Checks which folder is chosen for pictures: an external one, an internal one or a temporary one.
 * Hooks in Ganci and stored preferences steer the choice, and the result is left in a static
 * member. The later tests begin starts of the program without concluding them, and check that
 * three in a row move the pictures to safer storage. Hooks and preferences outlast a test
 * function, so init() resets them each time.
 */
#include "Prova.h"

#include "common/Ganci.h"
#include "common/eccezioni/Errore.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/GuardiaAvvio.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"

#include <QDir>

using namespace Qt::StringLiterals;
using D = Definizioni;
using S = PreferenzeStatiche;

class CartellaImmaginiTest : public QObject
{
    Q_OBJECT

    static QString scelta()
    {
        // The update returns nothing: its choice is read from the static member, which keeps its
        // former value when the update fails.
        S::aggiornaCartellaImmagini();
        return PreferenzeStaticheCommon::cartellaImmagini;
    }
    // The suffix of the account follows the folder name directly, as in "immagini@2".
    static QString interna(const QString &suffisso = {})
    {
        return HelperFile::getCartellaInterna() + u"/immagini"_s + suffisso;
    }

private Q_SLOTS:
    void init()
    {
        Ganci::get() = Ganci();
        Ganci::get().isApplicazioneAttiva = [](bool) { return true; };
        Preferenze::eliminaPreferenze();
        Preferenze::setPreferenzaGlobale(D::CARTELLA_INTERNA_SEMPRE, u""_s);
        Preferenze::setPreferenzaGlobale(D::CARTELLA_ANDROID_ESTERNA, u""_s);
    }

    void choosesTheFolder()
    {
        const QString dellAccount = scelta();
        QCOMPARE(HelperFile::getSoloNomeFile(dellAccount), u"ZelvoCatalog"_s);
        // On Android a file of this name keeps the media scanner, and so the gallery, out of the
        // folder.
        QCOMPARE(HelperFile::getStringaDaFile(dellAccount + u"/.nomedia"_s), u"nomedia"_s);

        Ganci::get().suffissoAccount = [] { return u"@2"_s; };
        QCOMPARE(HelperFile::getSoloNomeFile(scelta()), u"ZelvoCatalog@2"_s);

        // The application now counts as active only if the hook is asked with false. That is not
        // enough for the external folder, so the internal one is chosen, with the same suffix.
        Ganci::get().isApplicazioneAttiva = [](bool ignoraPubblico) { return !ignoraPubblico; };
        QCOMPARE(scelta(), interna(u"@2"_s));
        QCOMPARE(HelperFile::getStringaDaFile(interna(u"@2"_s) + u"/.nomedia"_s), u"nomedia"_s);

        // New hooks also drop the suffix, so the plain internal folder is expected below. The
        // setting alone forces it, although the application is active.
        Ganci::get() = Ganci();
        Ganci::get().isApplicazioneAttiva = [](bool) { return true; };
        Preferenze::setPreferenzaGlobale(D::CARTELLA_INTERNA_SEMPRE, u"1"_s);
        QCOMPARE(scelta(), interna());
    }

    void missingStorageIsReplaced()
    {
        Ganci::get().suffissoAccount = [] { return u"@3"_s; };
        // rmdir() succeeds only on an existing, empty folder, so getSottocartellaEsterna() must
        // have created it. A plain file then takes the name, and the folder cannot be made again.
        QVERIFY(QDir().rmdir(HelperFile::getSottocartellaEsterna(u"ZelvoCatalog@3"_s)));
        HelperFile::scriviStringaSuFile(HelperFile::getCartellaEsterna() + u"/ZelvoCatalog@3"_s, u"in the way"_s);
        QCOMPARE(scelta(), interna(u"@3"_s));
        // The internal folder is only a substitute here: the setting that would make it permanent
        // stays empty.
        QCOMPARE(Preferenze::getPreferenzaGlobale(D::CARTELLA_INTERNA_SEMPRE), u""_s);

        PreferenzeStaticheCommon::cartellaImmagini = u"di prima"_s;
        // An error while the suffix is determined does not come out of the update, and the folder
        // chosen before stays.
        Ganci::get().suffissoAccount = []() -> QString { throw Errore(u"account"_s); };
        QCOMPARE(scelta(), u"di prima"_s);
    }

    void aTemporaryFolderLastsForTheRun()
    {
        Preferenze::setPreferenzaBoolean(D::CARTELLA_IMMAGINI_TEMPORANEA, true);
        const QString prima = scelta();
        QVERIFY(prima.startsWith(QDir::tempPath()));
        // Asking again must not create another folder; only another account gets its own.
        QCOMPARE(scelta(), prima);
        Ganci::get().suffissoAccount = [] { return u"2"_s; };
        QVERIFY(scelta() != prima);
    }

    void startsThatDieLeadToSaferStorage_data()
    {
        QTest::addColumn<bool>("esterna");
        QTest::addColumn<QString>("messaggio");
        // Pictures in the Android external folder only go back to the usual place, with code 1.
        // From the usual place they go to the internal folder for good, with code 2.
        QTest::newRow("external storage") << true << u"(cod.1)"_s;
        QTest::newRow("private storage") << false << u"(cod.2)"_s;
    }
    void startsThatDieLeadToSaferStorage()
    {
        QFETCH(bool, esterna);
        QFETCH(QString, messaggio);
        if (esterna)
            Preferenze::setPreferenzaGlobale(D::CARTELLA_ANDROID_ESTERNA, u"1"_s);
        // Three starts are begun and abandoned, none of them with a message yet. The object dies
        // at the end of its line, and that does not conclude the start. The normal start further
        // down is the fourth: it finds the count at 3 and reacts.
        for (int avvio = 1; avvio <= 3; ++avvio) {
            GuardiaAvvio().inizia(); // and never concluded
            QCOMPARE(Preferenze::getPreferenzaString(D::MESSAGGIO_TESTO), u""_s);
        }
        // The reload that a new server starts inside the first one neither counts nor clears.
        bool dentro = false;
        Ganci::get().aggiornaServer = [&dentro](const QString &) {
            // exchange() lets only the first call through; otherwise the nested inizializza()
            // could come back here without end.
            if (!std::exchange(dentro, true)) {
                S::inizializza(S::MOTIVO_CAMBIO_SERVER);
                QCOMPARE(Preferenze::getPreferenzaUInt(D::CARTELLA_IMMAGINI_TENTATIVO), 3u);
            }
        };
        S::inizializza(S::MOTIVO_AVVIO_APPLICAZIONE);

        QVERIFY(Preferenze::getPreferenzaString(D::MESSAGGIO_TESTO).endsWith(messaggio));
        QCOMPARE(Preferenze::getPreferenzaString(D::MESSAGGIO_INTERVALLO), u"1a"_s);
        QVERIFY(!PreferenzeStaticheCommon::isCartellaAndroidEsterna);
        QCOMPARE(Preferenze::getPreferenzaGlobale(D::CARTELLA_INTERNA_SEMPRE), esterna ? u""_s : u"1"_s);
        // Compares two truth values: the folder is the internal one exactly when the pictures were
        // not in the Android external folder.
        QCOMPARE(PreferenzeStaticheCommon::cartellaImmagini == interna(), !esterna);
        // A start that reaches its end sets the count back.
        QCOMPARE(Preferenze::getPreferenzaUInt(D::CARTELLA_IMMAGINI_TENTATIVO), 0u);
    }

    void startsThatGoWellCountForNothing()
    {
        // Starts 1, 2, 4, 5, 7 and 8 are abandoned, while 3, 6 and 9 go well. Six fail in all but
        // never more than two in a row, so no message may appear: a good start wipes out the
        // failures before it.
        for (int avvio = 1; avvio <= 9; ++avvio) {
            if (avvio % 3 != 0)
                GuardiaAvvio().inizia();
            else
                S::inizializza(S::MOTIVO_AVVIO_APPLICAZIONE);
        }
        QCOMPARE(Preferenze::getPreferenzaString(D::MESSAGGIO_TESTO), u""_s);
    }
};

PROVA(CartellaImmaginiTest);
#include "CartellaImmaginiTest.moc"
