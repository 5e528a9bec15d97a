// A database of 300 MB to a local server and back, beside a bare VACUUM INTO: time, memory and the longest turn of the
// event loop. Then the consistency check of 100,000 articles and 100,000 lines, beside reading the same columns.
#include "CasaProva.h"
#include "Misura.h"
#include "backup/GestoreBackupHTTP.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/manutenzione/ControlloCoerenza.h"
#include "objects/ResolverCatalogo.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QFile>
#include <QFileInfo>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTimer>

#include <future>

using namespace Qt::StringLiterals;

static constexpr qint64 MEGA = 1 << 20;

/// Answers one request, and keeps nothing of it: a POST with an id, a GET with the file.
static void servi(std::promise<quint16> &porta, const QString &file)
{
    // The server is made in the thread that uses it and works with blocking waits alone, since no
    // event loop runs there.
    QTcpServer server;
    // Without a port given the system picks a free one. It is handed over only after listen(), so
    // the client can't come too early.
    server.listen(QHostAddress::LocalHost);
    porta.set_value(server.serverPort());
    if (!server.waitForNewConnection(300'000))
        return;
    QTcpSocket &presa = *server.nextPendingConnection();
    // The server shares the process whose memory is measured. Without this limit an upload could
    // pile up in the socket and be counted as the backup's.
    presa.setReadBufferSize(MEGA);
    qint64 attesi = 0;
    for (QByteArray riga; riga != "\r\n" && (presa.canReadLine() || presa.waitForReadyRead());) {
        // Lower case, because header names may be written either way. "Content-Length: 2048" gives
        // 2048, and a request without that line leaves 0.
        if (riga = presa.readLine().toLower(); riga.startsWith("content-length:"))
            attesi = riga.split(':').last().trimmed().toLongLong();
    }
    QFile copia(file);
    // No body means a GET. From here on, an open file is the mark that the file is to be sent
    // instead of the id.
    if (attesi == 0)
        copia.open(QIODevice::ReadOnly);
    // Throws the body away as it arrives: of 3,000,000 bytes, a first full buffer leaves 1,951,424
    // to wait for. With 0 expected it ends at once.
    while ((attesi -= presa.skip(attesi)) > 0 && presa.waitForReadyRead()) { }
    const QByteArray id = copia.isOpen() ? "" : "<r><id>12345</id></r>";
    presa.write("HTTP/1.1 200 OK\r\nContent-Length: " + QByteArray::number(copia.isOpen() ? copia.size() : id.size())
                + "\r\n\r\n" + id);
    // More of the file is read only when less than 1 MB is waiting to go out, so under 2 MB are
    // ever queued. At the end of the file the reads come back empty and the queue drains.
    while (presa.bytesToWrite() > 0 && presa.waitForBytesWritten()) {
        if (copia.isOpen() && presa.bytesToWrite() < MEGA)
            presa.write(copia.read(MEGA));
    }
}

static void misura(const char *nome, const QString &copia, double nudo,
                   const std::function<void(GestoreBackup &)> &operazione)
{
    std::promise<quint16> porta;
    std::future<quint16> pronta = porta.get_future();
    // A server answers a single request, so each measurement starts its own. The future's
    // destructor waits for the thread, and as it is declared after the promise it goes first, so
    // the thread never outlives what it refers to.
    const auto server = std::async(std::launch::async, [&] { servi(porta, copia); });
    const QString url = u"http://127.0.0.1:%1/"_s.arg(pronta.get());
    Preferenze::setPreferenzaString(Definizioni::BACKUP_HTTP_URL1, url);
    Preferenze::setPreferenzaString(Definizioni::BACKUP_HTTP_URL2, url);
    // Writing 5 here makes Linux reset the peak of resident memory, which would otherwise still be
    // that of an earlier measurement.
    if (QFile picco(u"/proc/self/clear_refs"_s); picco.open(QIODevice::WriteOnly))
        picco.write("5");
    const double memoria = getMemoria();

    QEventLoop ciclo;
    GestoreBackupHTTP gestore;
    gestore.setListener(Esito()
                            .completato([&ciclo] { ciclo.quit(); })
                            .errore([](const Errore &errore) { qFatal("%s", errore.what()); })
                            .richiedi([](const QString &domanda, const ProgressListener::Risposta &risposta) {
                                // A question that starts with a question mark gets the same id
                                // that the server gives to a POST, any other one gets false.
                                risposta(domanda.startsWith(u'?') ? std::any(u"12345"_s) : std::any(false));
                            }));
    const Battito battito;
    // The operation has to finish from within the event loop: a quit() that comes before exec() is
    // lost, and the loop would then run on.
    const double tempo = cronometra([&] {
        operazione(gestore);
        ciclo.exec();
    });
    Cifra(nome, tempo).accanto("a bare VACUUM INTO", nudo);
    Cifra("  longest turn", battito.getTurnoMassimo()).entro(TURNO);
    Cifra("  more memory", getMemoria("VmHWM") - memoria, "MB").entro(100);
}

// Fills a table in one statement. The first argument is the table with its columns, the last one
// SQL expressions over i, which runs from 0 to righe - 1.
static void inserisci(const char *colonne, int righe, const char *valori)
{
    // ARTICOLO stands for the id of article i % 100000, so rows of other tables meet existing
    // articles: i = 0 gives 1, i = 1 gives 2654435762, and i = 100000 gives 1 again. The
    // replacement minds case and leaves the column articolo alone.
    ResolverCatalogo::getInstance().eseguiQueryUpdate(
        u"WITH RECURSIVE n(i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM n WHERE i + 1 < %1) INSERT INTO %2 SELECT %3 FROM n"_s
            .arg(QString::number(righe), QLatin1StringView(colonne), QLatin1StringView(valori))
            .replace("ARTICOLO"_L1, "(1 + (i % 100000) * 2654435761 % 4294967291)"_L1)); // scattered, as real ids are
}

int main(int argc, char **argv)
{
    const CasaProva casa;
    const QCoreApplication applicazione(argc, argv);
    PreferenzeStatiche::inizializza();
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    resolver.setIgnoraBundle(true);
    resolver.inizializza();
    inserisci("articoli (id, ts, codice, nota)", 100'000, "ARTICOLO, 2 + i, 'A' || i, HEX(RANDOMBLOB(150))");
    inserisci("listini (id, articolo, soggetto)", 300'000, "i + 1, ARTICOLO, 0");
    // Whole-number division gives each article one category at each of the levels 0, 1 and 2: row
    // 250,000 is level 2 of article 50,000.
    inserisci("categorie (id, articolo, livello)", 300'000, "i + 1, ARTICOLO, i / 100000");
    inserisci("varianti (id, articolo)", 100'000, "i + 1, ARTICOLO");
    inserisci("soggetti (id, sedeaggiuntiva)", 5'000, "i + 1, ''");
    // Most of the database's size is here: 19,000 random bytes are 38,000 hex digits, which makes
    // 190 MB for 5,000 orders.
    inserisci("ordini (id, data, stato, cliente, sede, firma1)", 5'000,
              "i + 1, 1, 'I', i + 1, 0, HEX(RANDOMBLOB(19000))");
    // Twenty lines to an order: i = 39 falls to order 2, and the last row to order 5,000.
    inserisci("righe (id, ordine, articolo)", 100'000, "i + 1, i / 20 + 1, ARTICOLO");

    const double controllo = cronometra([] { ControlloCoerenza::ripara(); });
    const double lettura = cronometra([&resolver] {
        for (const ControlloCoerenza &uno : ControlloCoerenza::getControlli())
            resolver.eseguiQueryUpdate(
                u"SELECT COUNT(%1) FROM %2"_s.arg(uno.campo1.toString(), uno.tabella1.toString()));
    });
    Cifra("consistency check of 100,000 articles and lines", controllo)
        .accanto("its columns read", lettura)
        .entro(1000);

    // This copy is both the yardstick for time and the file that the server sends at a restore, so
    // it has to be there before the measurements.
    const QString copia = casa.filePath(u"copia"_s);
    const double nudo = cronometra([&] { resolver.eseguiQueryUpdate(u"VACUUM INTO ?"_s, {copia}); });
    Cifra("the database", double(QFileInfo(copia).size() / MEGA), "MB");

    misura("backup", copia, nudo, &GestoreBackup::eseguiBackup);
    // The save is due 100 ms after the backup was started and runs in the same event loop, so a
    // wait for the database would show as a long turn.
    misura("backup, a save meanwhile", copia, nudo, [&resolver](GestoreBackup &gestore) {
        gestore.eseguiBackup();
        QTimer::singleShot(100,
                           [&resolver] { resolver.eseguiQueryUpdate(u"UPDATE ordini SET nota = 'x' WHERE id = 1"_s); });
    });
    // Set only now, so that the two backups before go out unzipped.
    Preferenze::setPreferenzaBoolean(Definizioni::BACKUP_HTTP_ZIP, true);
    misura("backup, zipped", copia, nudo, &GestoreBackup::eseguiBackup);
    for (const char *nome : {"restore", "restore over an old version"})
        misura(nome, copia, nudo, [](GestoreBackup &gestore) { gestore.eseguiRestore(u"0"_s); });
}
