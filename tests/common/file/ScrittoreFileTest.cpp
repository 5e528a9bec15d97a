#include "common/file/ScrittoreFile.h"

#include "DiscoPieno.h"
#include "Prova.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/ArchivioLocale.h"

#include <QDir>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class ScrittoreFileTest : public QObject
{
    Q_OBJECT

    QTemporaryDir m_cartella;
    QString m_file = m_cartella.filePath(u"file"_s);

private Q_SLOTS:
    void init() { HelperFile::scriviByteSuFile(m_file, "before"); }
    void cleanup() { QCOMPARE(QDir(m_cartella.path()).entryList(QDir::Files | QDir::Hidden), QStringList{u"file"_s}); }

    void servesAsADeviceUntilItIsConfirmed()
    {
        ScrittoreFile(m_file).scrivi("given up");
        ScrittoreFile scrittore(m_file);
        scrittore.write("....body");
        QVERIFY(scrittore.seek(0));
        scrittore.write("head");
        QCOMPARE(scrittore.size(), 8);
        scrittore.close();
        QCOMPARE(HelperFile::getByteArray(m_file), "before"_ba);
        scrittore.conferma();
        QCOMPARE(HelperFile::getByteArray(m_file), "headbody"_ba);
    }

    void aFullDiskLeavesTheFile_data()
    {
        QTest::addColumn<int>("misura");
        QTest::addColumn<int>("spazio");
        QTest::newRow("nothing fits") << 100 << 0;
        QTest::newRow("the last flush fails") << 100 << 50;
        QTest::newRow("a long write stops short") << 100'000 << 50'000;
    }
    void aFullDiskLeavesTheFile()
    {
        QFETCH(int, misura);
        QFETCH(int, spazio);
        const QByteArray byte(misura, 'x');
        const auto scrivi = [&] {
            const DiscoPieno pieno(spazio);
            HelperFile::scriviByteSuFile(m_file, byte);
        };
        QVERIFY_THROWS_EXCEPTION(Errore, scrivi());

        // Who writes to a device seldom looks, and there may be room again by the end.
        ScrittoreFile scrittore(m_file);
        {
            const DiscoPieno pieno(spazio);
            scrittore.write(byte);
            scrittore.seek(0);
        }
        scrittore.write("more");
        QVERIFY_THROWS_EXCEPTION(Errore, scrittore.conferma());
        QCOMPARE(HelperFile::getByteArray(m_file), "before"_ba);
    }

    void aFullDiskLeavesTheSettings()
    {
        const auto archivio = ArchivioLocale::apri(u"pieno"_s);
        const QString file = HelperFile::getCartellaInterna() + u"/preferenze/pieno.json"_s;
        archivio->scrivi(u"a", u"first"_s);
        QVERIFY(archivio->salva());
        archivio->scrivi(u"a", u"second"_s);
        QVERIFY(!(DiscoPieno(), archivio->salva()));
        QVERIFY(HelperFile::getByteArray(file).contains("first"));
        QVERIFY(archivio->salva());
        QVERIFY(HelperFile::getByteArray(file).contains("second"));
    }
};

PROVA(ScrittoreFileTest);
#include "ScrittoreFileTest.moc"
