/*
 * Checks the import of settings from an XML file, in which each set element holds a key, a value
 * and an optional protection mark. getFromFile() returns how many entries it wrote, and its second
 * argument decides whether protected entries are imposed. The settings and the one file are shared
 * by the tests: the file is rewritten each time, and each test uses keys of its own.
 */
#include "Prova.h"

#include "CicloTerra.h"
#include "common/eccezioni/Errore.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"

using namespace Qt::StringLiterals;

class ImportaPreferenzeTest : public QObject
{
    Q_OBJECT

    static QString scrive(const QString &voci)
    {
        const QString file = HelperFile::getCartellaInterna() + u"/impostazioni.xml"_s;
        HelperFile::scriviStringaSuFile(file, u"<azienda>"_s + voci + u"</azienda>"_s);
        return file;
    }

private Q_SLOTS:
    void protectedEntriesAreImposedOnlyOnce()
    {
        const QString file = scrive(u"<set><k>A</k><v>1</v><p>0</p></set><set><k>B</k><v>1</v><p>1</p></set>"_s);
        QCOMPARE(Preferenze::getFromFile(file, true), 2);
        QCOMPARE(Preferenze::getPreferenzaString(u"A") + Preferenze::getPreferenzaString(u"B"), u"11"_s);
        Preferenze::setPreferenzaString(u"A", u"2"_s);
        Preferenze::setPreferenzaString(u"B", u"2"_s);
        // Only A, with mark 0, is written again and goes back to "1". B is protected and keeps the
        // "2" set since, hence "12".
        QCOMPARE(Preferenze::getFromFile(file), 1);
        QCOMPARE(Preferenze::getPreferenzaString(u"A") + Preferenze::getPreferenzaString(u"B"), u"12"_s);
    }

    /// At the login: a start would bring back a day that the company has closed since.
    void theOpenDayIsWrittenOnlyOnce()
    {
        const QString file = scrive(u"<set><k>TENTATA_VENDITA_GIORNATA_ATTIVA</k><v>G1</v></set>"
                                    "<set><k>TENTATA_VENDITA_GIORNATA_ATTIVA_WIN</k><v>G1</v></set>"_s);
        QCOMPARE(Preferenze::getFromFile(file, true), 2);
        Preferenze::setPreferenzaString(u"TENTATA_VENDITA_GIORNATA_ATTIVA", u"G2"_s);
        // Neither entry carries a mark, and entries without one are otherwise written at each
        // import, so these two keys are held back by their names.
        QCOMPARE(Preferenze::getFromFile(file), 0);
        QCOMPARE(Preferenze::getPreferenzaString(u"TENTATA_VENDITA_GIORNATA_ATTIVA"), u"G2"_s);
    }

    void readsEntries()
    {
        Preferenze::setPreferenzaString(u"VUOTATA", u"piena"_s);
        // The hook decides by key whether an entry may be written. It stays set for the tests that
        // follow, where it refuses only this one key.
        CicloTerra::get().controllaPreferenza = [](const QString &chiave) { return chiave != "RIFIUTATA"_L1; };
        const int scritte = Preferenze::getFromFile(scrive(u"<set><k/><v>1</v></set>"
                                                           "<set><k>RIFIUTATA</k><v>1</v></set>"
                                                           "<set><k>VUOTATA</k></set>"
                                                           "<set><k>DUE_WIN</k><v>prima</v></set>"
                                                           "<gruppo><set><k>INTERNA</k><v>1</v></set></gruppo>"
                                                           "<set><k>DUE_WIN</k><v>a &amp; b</v><p>no</p></set>"_s));
        // VUOTATA counts once and DUE_WIN twice. The empty key, the refused one and the entry
        // nested in another element do not count.
        QCOMPARE(scritte, 3);
        // The default would come back if the key were missing: an entry without a value stores an
        // empty text.
        QCOMPARE(Preferenze::getPreferenzaString(u"VUOTATA", u"assente"_s), u""_s);
        // The later of two equal keys wins, and a mark of "no" does not protect.
        QCOMPARE(Preferenze::getPreferenzaString(u"DUE_WIN"), u"a & b"_s);
        QCOMPARE(Preferenze::getPreferenzaString(u"RIFIUTATA") + Preferenze::getPreferenzaString(u"INTERNA"), u""_s);
    }

    void refusesWhatIsNoXML()
    {
        // A missing file is no error, it just brings no entries.
        QCOMPARE(Preferenze::getFromFile(u"/non/esiste.xml"_s), 0);
        QVERIFY_THROWS_EXCEPTION(Errore, Preferenze::getFromFile(scrive(u"<set><k>ROTTA</k><v>1</v></set><set>"_s)));
        // The first entry was complete, yet it may not be stored: the file has to prove readable
        // to its end before anything is written.
        QCOMPARE(Preferenze::getPreferenzaString(u"ROTTA"), u""_s);
    }
};

PROVA(ImportaPreferenzeTest);
#include "ImportaPreferenzeTest.moc"
