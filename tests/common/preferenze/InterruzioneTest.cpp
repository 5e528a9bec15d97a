/*
 * Checks that settings written in a group are on disk either whole or not at all, even if the
 * process dies at any moment. The test program starts itself again as a second process, and an
 * environment variable tells the two roles apart. The child writes numbered generations and prints
 * a sign after each, and the parent waits for some signs, kills it and compares the entries.
 */
#include "Prova.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeManager.h"

#include <QProcess>
#include <QThread>

using namespace Qt::StringLiterals;

namespace {
// Set only for the second process, where it holds the data folder of the first.
constexpr char CASA[] = "ZELVO_PROVA_CASA";
constexpr char GIRO[] = "ZELVO_PROVA_GIRO";
constexpr int VOCI = 300;
} // namespace

/// A second process writes settings until it is killed; this one then reads what the next start would find.
class InterruzioneTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void writesUntilKilled()
    {
        if (!qEnvironmentVariableIsSet(CASA))
            QSKIP("what the other test starts");
        // Done before getInstance(), so that both processes work on the same files.
        qputenv("XDG_DATA_HOME", qgetenv(CASA));
        PreferenzeManager::getInstance(qEnvironmentVariable(GIRO));
        for (int generazione = 1;; ++generazione) {
            {
                const Preferenze::Gruppo gruppo;
                // Every third generation empties the settings first. The group must hide this
                // state too, or a kill at this point would leave nothing.
                if (generazione % 3 == 0)
                    Preferenze::eliminaPreferenze();
                for (int i = 0; i < VOCI; ++i)
                    Preferenze::setPreferenzaUInt(QString::number(i), quint32(generazione));
                Preferenze::setPreferenzaUInt(u"AUTH_PASSWORD", quint32(generazione));
            }
            // The group has ended by now, so each sign stands for a finished generation. Without
            // the flush it would wait in the buffer of the pipe.
            fputc('#', stdout);
            fflush(stdout);
        }
    }

    void findsTheOldOrTheNewSettings()
    {
        if (qEnvironmentVariableIsSet(CASA))
            QSKIP("only in the first process");
        QProcessEnvironment ambiente = QProcessEnvironment::systemEnvironment();
        ambiente.insert(QString::fromLatin1(CASA), qEnvironmentVariable("XDG_DATA_HOME"));
        for (int giro = 0; giro < 25; ++giro) {
            // A new account for each round, so that no round reads what an earlier one left.
            const QString account = u"giro%1"_s.arg(giro);
            ambiente.insert(QString::fromLatin1(GIRO), account);
            QProcess altro;
            altro.setProcessEnvironment(ambiente);
            altro.start(QCoreApplication::applicationFilePath(), {u"InterruzioneTest"_s, u"writesUntilKilled"_s});
            // Some are killed in their first rounds, some later.
            const int prima = 1 + giro % 4;
            QByteArray detto;
            while (detto.count('#') < prima && altro.waitForReadyRead(60'000))
                detto += altro.readAllStandardOutput();
            QVERIFY2(detto.count('#') >= prima, detto.constData());
            // Between 0 and about 54 milliseconds, so that the kill hits different points of a
            // write: round 8 waits 7919 + 2504 = 10423 microseconds.
            QThread::usleep(7919 * (giro % 7) + 313 * giro);
            altro.kill();
            // kill() does not wait, and the files may be read only once the process is gone.
            QVERIFY(altro.waitForFinished());

            PreferenzeManager::getInstance(account);
            const quint32 generazione = Preferenze::getPreferenzaUInt(u"0");
            // Generations already announced must not be lost; a later one may have been finished
            // before the kill.
            QVERIFY(int(generazione) >= prima);
            // All entries must carry the number of the first: two different numbers would mean a
            // group written in part.
            for (int i = 1; i < VOCI; ++i)
                QCOMPARE(Preferenze::getPreferenzaUInt(QString::number(i)), generazione);
            QCOMPARE(Preferenze::getPreferenzaUInt(u"AUTH_PASSWORD"), generazione);
        }
    }
};

PROVA(InterruzioneTest);
#include "InterruzioneTest.moc"
