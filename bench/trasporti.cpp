// Both FTP clients and the mail sender against servers that misbehave. Meant for the sanitizers' build.
//   misura_trasporti [CASES [SEED]]
// The cases have the seeds SEED, SEED + 1 and so on; many run at once, for a silent server is given minutes. It fails
// when one has no outcome or two, when a failure passes for a success, or when a failed download touches the old file.
#include "CasaProva.h"
#include "common/file/HelperFile.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "invio/email/GestoreEmail.h"
#include "invio/ftp/HelperFTPPredefinito.h"
#include "invio/ftp/HelperFTPSmart.h"
#include "trasporti/ServerInfedele.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QTimer>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace {
// Sets the FTP clients and the mail sender, one session at a time each, against a ServerInfedele
// made from the same seed. The timer in main creates the Prova objects, and each deletes itself
// after its outcome or when its patience runs out. What they find gathers in s_esiti and s_guasti,
// which have no lock and so count on outcomes being delivered in the main thread. When no Prova is
// left the event loop ends, the totals are printed and the exit code tells whether there were
// faults.
constexpr int CASI_INSIEME = 200;
constexpr qsizetype MESSAGGIO_LEGGIBILE = 600;

// The key is the text to print, such as "download: failed", and the map keeps the summary in
// alphabetical order.
QMap<QByteArray, int> s_esiti;
int s_guasti = 0;

/// One login with one transfer, or one mail. It goes a little after its outcome, or when it has had time enough.
class Prova : public QObject
{
public:
    // Fifteen seeds in a row cover the five kinds with the three sizes. Seed 7 gives 7 % 5 = 2,
    // the alternative download, and 7 / 5 = 1, hence 900 bytes. The server's initialiser calls
    // isPosta(), which reads m_genere, so m_genere must stay declared before m_server.
    explicit Prova(quint32 seme) : m_seme(seme), m_genere(Genere(seme % std::size(NOMI))), m_server(seme, isPosta())
    {
        // The seed's digits repeated, so that sessions don't share their content. A seed of two
        // digits makes 80,000 bytes at most; the full 120,000 need three digits.
        m_contenuto =
            QByteArray::number(seme).repeated(40'000).left(MISURE[seme / std::size(NOMI) % std::size(MISURE)]);
        if (isDownload())
            m_server.file = m_contenuto;
        // A download starts over an existing file with known text, which concludi looks for after
        // a failure.
        HelperFile::scriviByteSuFile(m_file, isDownload() ? PRIMA : m_contenuto);
        m_pazienza.callOnTimeout([this] {
            segnala("no outcome");
            deleteLater();
        });
        m_pazienza.start(isPosta() ? 300s : 75s);
        m_durata.start();
        isPosta() ? spedisci() : trasferisci();
    }

private:
    // The order matters: it indexes NOMI, and trasferisci tells the two clients apart by comparing
    // with DownloadSmart.
    enum Genere { Download, Upload, DownloadSmart, UploadSmart, Posta };
    static constexpr const char *NOMI[] = {"download", "upload", "download, alternative", "upload, alternative",
                                           "mail"};
    static constexpr int MISURE[] = {0, 900, 120'000};
    static constexpr char PRIMA[] = "before";

    bool isPosta() const { return m_genere == Posta; }
    bool isDownload() const { return m_genere == Download || m_genere == DownloadSmart; }

    void spedisci()
    {
        GestoreEmail posta;
        posta.setServer(u"127.0.0.1"_s);
        posta.setPorta(m_server.getPorta());
        // User and password must match those that ServerInfedele::serviPosta looks for, and the
        // two recipients below are the number it wants before it counts a mail as delivered.
        posta.setUtente(u"agente"_s);
        posta.setPassword(u"segreta"_s);
        posta.setMittente({}, u"a@b.example"_s);
        posta.setListener(ascolta([this] { concludi({}); }));
        posta.inviaEmail({{{}, u"c@d.example"_s}, {{}, u"e@f.example"_s}}, u"Ordine"_s, u"Testo"_s, {m_file});
    }

    void trasferisci()
    {
        if (m_genere < DownloadSmart)
            m_ftp = std::make_shared<HelperFTPPredefinito>();
        else
            m_ftp = std::make_shared<HelperFTPSmart>();
        m_ftp->setServer(u"127.0.0.1"_s);
        m_ftp->setPorta(m_server.getPorta());
        m_ftp->setUtente(u"agente"_s);
        m_ftp->setPassword(u"segreta"_s);
        // Two stages: the first listener waits for the login, then gives way to one that waits for
        // the transfer. An error in either stage goes straight to concludi.
        m_ftp->setListener(ascolta([this] {
            m_ftp->cambiaListener(ascolta([this] { concludi({}); }));
            isDownload() ? m_ftp->downloadAsincrono(m_file, u"a"_s) : m_ftp->uploadAsincrono(m_file, u"a"_s);
        }));
        m_ftp->inizializzaAsincrono();
    }

    /// Not an Esito, which would swallow a second outcome.
    ProgressListenerPtr ascolta(const std::function<void()> &seguito)
    {
        struct Ascoltatore : ProgressListenerVuoto
        {
            void completato() override { prova ? seguito() : void(); }
            void errore(const Errore &errore) override { prova ? prova->concludi(errore) : void(); }
            // Becomes null when the Prova is deleted, so an outcome that comes later still is
            // dropped instead of reaching a dead object.
            QPointer<Prova> prova;
            std::function<void()> seguito;
        };
        const auto ascoltatore = std::make_shared<Ascoltatore>();
        ascoltatore->prova = this;
        ascoltatore->seguito = seguito;
        return ascoltatore;
    }

    void concludi(const std::optional<Errore> &errore)
    {
        // The patience timer is also the mark that no outcome has come yet, since the first one
        // stops it.
        if (!m_pazienza.isActive())
            return segnala("a second outcome");
        m_pazienza.stop();
        // FTP sessions are given up after 75 seconds, so in practice the note about minutes falls
        // to mails.
        ++s_esiti[NOMI[m_genere] + (errore ? ": failed"_ba : ": done"_ba)
                  + (m_durata.elapsed() > 100'000 ? ", after minutes" : "")];
        const QByteArray locale = HelperFile::getByteArray(m_file);
        // A success is checked against what the server really holds. For FTP both copies must
        // equal the content, and a server with no file at all counts as different, even when the
        // content is empty.
        if (!errore && (isPosta() ? !m_server.isConsegnato : locale != m_contenuto || m_server.file != m_contenuto))
            segnala("a failure passed for a success");
        if (errore && isDownload() && locale != PRIMA)
            segnala("the old file is gone");
        if (errore && m_server.vizi.isEmpty())
            segnala("a sound server failed");
        if (errore && (errore->messaggio().isEmpty() || errore->messaggio().size() > MESSAGGIO_LEGGIBILE))
            segnala("a message that nobody can read");
        // The wait leaves 300 ms in which a second outcome is still noticed.
        QTimer::singleShot(300ms, this, &QObject::deleteLater);
    }

    // Counts and prints but doesn't end the session, so one Prova can add several faults. The seed
    // is there to run the case again.
    void segnala(const char *guasto) const
    {
        ++s_guasti;
        printf("FAULT seed %u, %s: %s (%s)\n", m_seme, NOMI[m_genere], guasto,
               m_server.vizi.mid(0, 6).join("; ").constData());
    }

    const quint32 m_seme;
    const Genere m_genere;
    // Members go in reverse order: the client is released before the folder it writes to and the
    // server it talks to.
    ServerInfedele m_server;
    QTemporaryDir m_cartella;
    QString m_file = m_cartella.filePath(u"file"_s);
    QByteArray m_contenuto;
    HelperFTPPtr m_ftp;
    QTimer m_pazienza;
    QElapsedTimer m_durata;
};
} // namespace

int main(int argc, char **argv)
{
    const CasaProva casa;
    // Line by line, so that faults show as they happen even when the output goes to a pipe or a
    // file.
    setvbuf(stdout, nullptr, _IOLBF, 0);
    const QCoreApplication applicazione(argc, argv);
    const QStringList argomenti = QCoreApplication::arguments();
    // The range is half open: with CASES 3 and SEED 40 the seeds are 40, 41 and 42.
    quint32 seme = argc > 2 ? argomenti.at(2).toUInt() : QRandomGenerator::global()->bounded(1'000'000);
    const quint32 fine = seme + argomenti.value(1, u"5000"_s).toUInt();
    printf("from seed %u\n", seme);

    QObject prove;
    QTimer avvio;
    // At most one new session per tick, so 5,000 cases take at least 25 seconds to start. A
    // deleted Prova leaves its parent's list, which makes room for the next and finally lets the
    // program quit.
    avvio.callOnTimeout([&] {
        if (seme < fine && prove.children().size() < CASI_INSIEME)
            (new Prova(seme++))->setParent(&prove);
        else if (prove.children().isEmpty())
            QCoreApplication::quit();
    });
    avvio.start(5ms);
    QCoreApplication::exec();

    for (const auto &[esito, volte] : s_esiti.asKeyValueRange())
        printf("%6d  %s\n", volte, esito.constData());
    printf("%6d  faults\n", s_guasti);
    return s_guasti == 0 ? 0 : 1;
}
