/*
 * Interrupts a simulated download and checks that customers saved in between are still there.
 * scarica() writes articles in slices and calls the user's function between two slices, where
 * salvaCliente() stores a customer with an open item. One test makes the last article fail by a
 * trigger. Another starts this same program again as a second process that downloads in a loop
 * over the same database, kills it and compares the file with the customers it had reported.
 */
#include "../bench/XMLCatalogo.h"
#include "CatalogoProva.h"
#include "Prova.h"
#include "common/file/HelperXML.h"
#include "database/ErroreDatabase.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"

#include <QProcess>
#include <QRandomGenerator>
#include <QThread>

using namespace Qt::StringLiterals;

namespace {
// Its presence marks the second process, and its value is the data folder that process has to use.
constexpr char CASA[] = "ZELVO_PROVA_CASA";
// Starts each line that reports a customer; the rest of the line is the id.
constexpr char SALVATO[] = "salvato ";
constexpr int ARTICOLI = 1000;
// Must divide ARTICOLI, because the end of the list is checked only between slices: 1000 articles
// make 50 slices of 20.
constexpr int ARTICOLI_PER_FETTA = 20;
constexpr int ATTESA = 120'000; ///< for a busy machine

/// Reads the articles slice by slice, as a download does, while the user works between the slices.
void scarica(const std::function<void(int letti)> &utente)
{
    const DocumentoXML documento = HelperXML::analizza(getXMLCatalogo(ARTICOLI));
    const QList<ElementoXML> elementi = HelperXML::getListaElementi2(documento->document_element(), Articolo::XML_ROOT);
    // The path spans the whole download, a slice only its own block. The block ends before
    // utente() is called, so the user's save falls between two slices and not inside one.
    Transazioni::Cammino cammino(ResolverGenerico::getInstance().getTransazioni());
    for (int letti = 0; letti < ARTICOLI;) {
        {
            const Transazioni::Fetta fetta(cammino);
            for (const int fine = letti + ARTICOLI_PER_FETTA; letti < fine; ++letti) {
                // The loop in the second process reads the same articles again and again. Looking
                // them up by code updates the existing row instead of adding a second one.
                auto articolo = Articolo::getArticoloCodice("ART"_L1 + QString::number(letti + 1));
                if (!articolo)
                    articolo = std::make_shared<Articolo>();
                articolo->getFromXML(elementi.at(letti));
                articolo->salva();
            }
        }
        utente(letti);
    }
    // Not reached when a slice throws, so a failed download is never confirmed.
    cammino.conferma();
}

/// The id of a new customer with an open item.
QString salvaCliente()
{
    const auto cliente = std::make_shared<Soggetto>();
    cliente->setDenominazione(u"Rossi"_s);
    // Set before the save, so customer and open item are written together; the tests count both.
    cliente->setSospesi({std::make_shared<Sospeso>()});
    cliente->salva();
    return cliente->getId();
}
} // namespace

/// What becomes of the user's work when a download fails, or the application is killed in the middle of one.
class ScaricamentoTest : public QObject
{
    Q_OBJECT

    static ResolverGenerico &resolver() { return ResolverCatalogo::getInstance(); }

private Q_SLOTS:
    void init()
    {
        // The second process must not delete the database it shares with the first, nor the
        // customers of earlier rounds.
        if (!qEnvironmentVariableIsSet(CASA))
            apriCatalogoNuovo();
        PreferenzeStatiche::isVariantiTabella = true;
    }

    void aFailedDownloadKeepsTheCustomerSavedMeanwhile()
    {
        if (qEnvironmentVariableIsSet(CASA))
            QSKIP("only in the first process");
        // Fails on ART1000, the last article, when 49 slices are done and the customer has long
        // been saved.
        resolver().eseguiQueryUpdate("CREATE TRIGGER guasto BEFORE INSERT ON articoli WHEN NEW.codice = 'ART"_L1
                                     + QString::number(ARTICOLI) + "' BEGIN SELECT RAISE(ABORT, 'guasto'); END"_L1);
        QString cliente;
        QVERIFY_THROWS_EXCEPTION(ErroreDatabase, scarica([&cliente](int letti) {
                                     if (letti == ARTICOLI / 2)
                                         cliente = salvaCliente();
                                 }));
        resolver().inizializza();
        QCOMPARE(resolver().getValoriCampoQuery(u"SELECT id FROM soggetti"_s), QStringList{cliente});
        QCOMPARE(contaRighe(u"sospesi"_s), 1U);
        // The customer is saved after 500 articles, and that save also keeps the articles before
        // it. The 499 written after it go with the failed download.
        QCOMPARE(contaRighe(u"articoli"_s), uint(ARTICOLI / 2)); // those before the customer
    }

    void downloadsUntilKilled()
    {
        if (!qEnvironmentVariableIsSet(CASA))
            QSKIP("what the next test starts");
        // The folder has to be set before the database is opened, as it decides where the file
        // lies.
        qputenv("XDG_DATA_HOME", qgetenv(CASA));
        resolver().inizializza();
        for (;;) {
            scarica([](int letti) {
                // A customer follows every 100 articles, ten in one pass.
                if (letti % (5 * ARTICOLI_PER_FETTA) != 0)
                    return;
                // The id is printed after the save has returned and flushed at once, so a line
                // that the first process reads stands for a customer that must be in the file.
                std::fputs((SALVATO + salvaCliente().toLatin1() + '\n').constData(), stdout);
                std::fflush(stdout);
            });
        }
    }

    void aKilledDownloadLosesNoCustomer()
    {
        if (qEnvironmentVariableIsSet(CASA))
            QSKIP("only in the first process");
        QProcessEnvironment ambiente = QProcessEnvironment::systemEnvironment();
        ambiente.insert(QString::fromLatin1(CASA), qEnvironmentVariable("XDG_DATA_HOME"));
        QSet<QString> salvati;
        for (int giro = 1; giro <= 10; ++giro) {
            // The first process lets go of the file before the second one opens it.
            resolver().chiudiDatabase();
            QProcess altro;
            altro.setProcessEnvironment(ambiente);
            altro.start(QCoreApplication::applicationFilePath(), {u"ScaricamentoTest"_s, u"downloadsUntilKilled"_s});
            QByteArray detto;
            // Waits for the first reported customer. The loop also ends when the process dies or
            // stays silent for too long, and the check below then shows its output.
            while (!detto.contains(SALVATO) && altro.waitForReadyRead(ATTESA))
                detto += altro.readAllStandardOutput();
            QVERIFY2(detto.contains(SALVATO), detto.constData());
            // Up to 199 ms of delay, so that the kill hits a different point of the download in
            // each round.
            QThread::msleep(QRandomGenerator::global()->bounded(200));
            altro.kill();
            QVERIFY(altro.waitForFinished(ATTESA));
            // Fetches the customers reported between the last read and the kill.
            detto += altro.readAllStandardOutput();
            for (const QByteArray &riga : detto.split('\n')) {
                if (riga.startsWith(SALVATO))
                    salvati.insert(QString::fromLatin1(riga.mid(qstrlen(SALVATO))));
            }

            resolver().inizializza();
            QCOMPARE(resolver().getValoriCampoQuery(u"PRAGMA integrity_check"_s), QStringList{u"ok"_s});
            const QStringList clienti = resolver().getValoriCampoQuery(u"SELECT id FROM soggetti"_s);
            // Contained, not equal: the kill may come after a save but before its line is printed.
            // The set grows over the ten rounds, so customers from earlier rounds are checked
            // again.
            QVERIFY(QSet<QString>(clienti.begin(), clienti.end()).contains(salvati));
            // Each record came whole.
            QCOMPARE(contaRighe(u"sospesi"_s), uint(clienti.size()));
            // A sample article has five variants, so any other ratio means that an article was
            // stored in part.
            QCOMPARE(contaRighe(u"varianti"_s), 5 * contaRighe(u"articoli"_s));
        }
    }
};

PROVA(ScaricamentoTest);
#include "ScaricamentoTest.moc"
