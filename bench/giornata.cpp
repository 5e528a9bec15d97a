// The working day of tests/giornata many times over, each day with a home folder of its own and with faults at random
// moments: the process killed, the disk full, the server stalling, breaking off or answering rubbish, the account
// switched. After every start and every step, what tests/giornata/Verifica.h names must hold.
//   misura_giornata [DAYS [SEED]]
// The days have the seeds SEED, SEED + 1 and so on. A day that goes wrong prints its story, and so does a single one,
// whose files stay. The same seed brings the same faults, though not the same timing.
#include "CasaProva.h"
#include "app/Applicazione.h"
#include "giornata/Turno.h"
#include "views/PagineProva.h"

#include <QElapsedTimer>
#include <QMutex>
#include <QProcess>
#include <QRandomGenerator>
#include <QTcpSocket>
#include <QThreadPool>

#include <csignal>
#include <cstdio>

#include <execinfo.h>
#include <unistd.h>

using namespace Qt::StringLiterals;

namespace {
constexpr char TURNO[] = "--turno";
constexpr int GIORNI_INSIEME = 3;

class ApplicazioneSorvegliata : public Applicazione
{
public:
    using Applicazione::Applicazione;

private:
    void segnala(const std::exception &errore) override
    {
        printf("%s\tnobody caught: %s\n", Turno::DIFETTO, errore.what());
    }
};

/// A crash may not come again with its seed.
void stampaPila(int segnale)
{
    void *chiamate[48];
    backtrace_symbols_fd(chiamate, backtrace(chiamate, int(std::size(chiamate))), STDERR_FILENO);
    std::signal(segnale, SIG_DFL);
    std::raise(segnale);
}

int faiTurno(int argc, char **argv)
{
    for (const int segnale : {SIGSEGV, SIGABRT, SIGBUS})
        std::signal(segnale, &stampaPila);
    disegnaInMemoria();
    const ApplicazioneSorvegliata applicazione(argc, argv);
    QGuiApplication::setApplicationName(u"ZelvoCatalog"_s);
    const AvvisiProva avvisi([](const QString &avviso) { printf("%s\t%s\n", Turno::DIFETTO, qPrintable(avviso)); });
    Turno(QString::fromLocal8Bit(argv[2]), quint16(atoi(argv[3]))).lavora();
    return 0;
}

/// What the processes of one day have told.
struct Storia
{
    QList<QStringList> getRighe(const char *genere) const
    {
        QList<QStringList> trovate;
        for (const QString &riga : righe) {
            if (const QStringList campi = riga.split(u'\t'); campi.first() == QLatin1StringView(genere))
                trovate += campi.sliced(1);
        }
        return trovate;
    }
    bool isPulita() const { return getRighe(Turno::DIFETTO).isEmpty(); }
    void stampa() const { printf("    %s\n", qPrintable(righe.join("\n    "_L1))); }

    QStringList righe;
    int processi = 0;
};

Storia vivi(const Piano &piano, bool isDaConservare = false)
{
    QTemporaryDir cartella;
    cartella.setAutoRemove(!isDaConservare);
    piano.scrivi(cartella.path());
    QDir(cartella.path()).mkdir(u"casa"_s, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    QProcessEnvironment ambiente = QProcessEnvironment::systemEnvironment();
    for (const char *variabile : CasaProva::VARIABILI)
        ambiente.insert(QLatin1StringView(variabile), cartella.filePath(u"casa"_s));
    ambiente.insert(u"TMPDIR"_s, cartella.filePath(u"casa"_s));
    // The companies' address stays theirs while no process listens at it.
    QTcpSocket indirizzo;
    indirizzo.bind(QHostAddress::LocalHost, 0, QAbstractSocket::ShareAddress);

    Storia storia;
    if (isDaConservare)
        storia.righe += "files in "_L1 + cartella.path();
    for (;;) {
        QProcess processo;
        processo.setProcessEnvironment(ambiente);
        processo.setProcessChannelMode(QProcess::MergedChannels);
        processo.start(QCoreApplication::applicationFilePath(),
                       {QLatin1StringView(TURNO), cartella.path(), QString::number(indirizzo.localPort())});
        const bool isFinito = processo.waitForFinished(15 * 60'000);
        ++storia.processi;
        storia.righe += QString::fromUtf8(processo.readAll()).split(u'\n', Qt::SkipEmptyParts);
        const bool isUcciso = processo.exitStatus() == QProcess::CrashExit && processo.exitCode() == SIGKILL;
        if (!isFinito || (!isUcciso && processo.exitCode() != 0)) {
            storia.righe += QLatin1StringView(Turno::DIFETTO)
                            + (isFinito ? u"\tthe process ends with %1"_s.arg(processo.exitCode()) : u"\tit hangs"_s);
        }
        if (!isUcciso || !storia.isPulita())
            return storia;
    }
}

/// From a day without faults, which ends with a visit to the other company. None when even that goes wrong.
std::optional<std::array<Sciagura::Conteggio, PASSI>> contaMomenti()
{
    Piano sereno;
    sereno.diario.daFare = Giornata::getProgramma();
    sereno.diario.daFare += {{Passo::Accesso, Aziende::SECONDA}, {Passo::Catalogo, Aziende::PRIMA}};
    const Storia storia = vivi(sereno);
    if (!storia.isPulita()) {
        storia.stampa();
        return {};
    }
    std::array<Sciagura::Conteggio, PASSI> momenti{};
    for (const QStringList &riga : storia.getRighe(Turno::MOMENTI)) {
        if (Sciagura::Conteggio &passo = momenti[riga[0].toUInt()]; passo == Sciagura::Conteggio())
            passo = {riga[1].toInt(), riga[2].toInt(), riga[3].toInt()};
    }
    return momenti;
}
} // namespace

int main(int argc, char **argv)
{
    setvbuf(stdout, nullptr, _IOLBF, 0);
    if (argc == 4 && qstrcmp(argv[1], TURNO) == 0)
        return faiTurno(argc, argv);

    const QCoreApplication applicazione(argc, argv);
    const quint32 giorni = QCoreApplication::arguments().value(1, u"200"_s).toUInt();
    const quint32 primo = argc > 2 ? QByteArray(argv[2]).toUInt() : QRandomGenerator::global()->bounded(1'000'000U);
    printf("%u days from seed %u\n", giorni, primo);
    // A build for users has its pages compiled ahead. For one that has not, all days share what Qt compiles.
    const QTemporaryDir pagine;
    qputenv("QML_DISK_CACHE_PATH", QFile::encodeName(pagine.path() + u'/'));
    QElapsedTimer orologio;
    orologio.start();
    const auto momenti = contaMomenti();
    if (!momenti)
        return 1;

    QMutex mutex;
    int colpi[PASSI][Sciagura::TIPI] = {};
    int processi = 0;
    qsizetype sciagure = 0;
    QStringList falliti;
    QThreadPool squadra;
    squadra.setMaxThreadCount(GIORNI_INSIEME);
    for (quint32 seme = primo; seme < primo + giorni; ++seme) {
        squadra.start([&, seme] {
            const Storia storia = vivi(Piano::estrai(seme, *momenti), giorni == 1);
            const QMutexLocker blocco(&mutex);
            const QList<QStringList> avute = storia.getRighe(Turno::SCIAGURA);
            for (const QStringList &riga : avute)
                ++colpi[riga[1].toInt()][riga[0].toInt()];
            sciagure += avute.size();
            processi += storia.processi;
            printf("day %u: %d faults, %s\n", seme, int(avute.size()), storia.isPulita() ? "sound" : "WRONG");
            if (!storia.isPulita())
                falliti += QString::number(seme);
            if (!storia.isPulita() || giorni == 1)
                storia.stampa();
        });
    }
    squadra.waitForDone();

    printf("\nFaults that struck, by step (-: the step has no moment for it)\n%-12s", "");
    for (int tipo = 0; tipo < Sciagura::TIPI; ++tipo)
        printf("%11s", Sciagura::getNome(Sciagura::Tipo(tipo)));
    printf("%11s\n", "moments");
    for (size_t passo = 0; passo < PASSI; ++passo) {
        printf("%-12s", Giornata::getNome(Passo(passo)));
        for (int tipo = 0; tipo < Sciagura::TIPI; ++tipo) {
            const bool isPossibile = Sciagura::conta(Sciagura::Tipo(tipo), (*momenti)[passo]) > 0;
            printf("%11s", isPossibile ? QByteArray::number(colpi[passo][tipo]).constData() : "-");
        }
        printf("%11d\n", Sciagura::conta(Sciagura::Uccisione, (*momenti)[passo]));
    }
    printf("\n%u days, %d faults, %d starts, %d s. Days that went wrong: %d (target 0) %s\n", giorni, int(sciagure),
           processi, int(orologio.elapsed() / 1000), int(falliti.size()), qPrintable(falliti.join(u' ')));
    return falliti.isEmpty() ? 0 : 1;
}
