#include "giornata/Verifica.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/Definizioni.h"
#include "giornata/Aziende.h"
#include "giornata/Diario.h"

#include <QDirIterator>

#include <SQLiteCpp/SQLiteCpp.h>

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
/// An order or a collection as the database has it.
struct Conservato
{
    QString nota;
    QString stato;
    int righe = 0;
    bool isFirmato = false;
};

/// A copy of a database, as whoever opens it next will find it: what a killed process left half written is undone.
struct CopiaDatabase
{
    explicit CopiaDatabase(const QString &file) : database(copia(file), SQLite::OPEN_READWRITE) { }

    std::string copia(const QString &file) const
    {
        const QString nuovo = cartella.filePath(u"copia"_s);
        QFile::copy(file, nuovo);
        QFile::copy(file + "-journal"_L1, nuovo + "-journal"_L1);
        return nuovo.toStdString();
    }

    QTemporaryDir cartella;
    SQLite::Database database;
};

QByteArrayList getForme(const QString &password)
{
    const QByteArray testo = password.toUtf8();
    QByteArrayList forme{testo, testo.toHex(),
                         QByteArray(reinterpret_cast<const char *>(password.utf16()), password.size() * 2)};
    for (int salto = 0; salto < 3; ++salto) // Base64 depends on where the text begins
        forme += testo.sliced(salto, 9).toBase64();
    return forme;
}

void controllaFile(const QString &percorso, QStringList &difetti)
{
    QFile file(percorso);
    if (!file.open(QIODevice::ReadOnly))
        return; // the worker has just renamed it
    const QString nome = QDir::home().relativeFilePath(percorso);
    if (nome.endsWith(".jpg"_L1)) {
        if (file.read(2) != "\xff\xd8" || !file.seek(file.size() - 2) || file.read(2) != "\xff\xd9")
            difetti += nome + " is no whole picture"_L1;
        return;
    }
    const QByteArray byte = file.readAll();
    if (Verifica::isConPassword(byte) || Verifica::isConPassword(nome.toUtf8()))
        difetti += nome + " holds a password"_L1;
    for (const QString &azienda : {Aziende::PRIMA, Aziende::SECONDA}) {
        if (nome.contains(azienda) && byte.toLower().contains(Aziende::getAltra(azienda).toUtf8()))
            difetti += nome + " holds data of the other company"_L1;
    }
    if (nome.endsWith(".sqlite"_L1) && !nome.contains("/copie"_L1)) { // not what a backup or restore was working on
        CopiaDatabase copia(percorso);
        if (const std::string esito = copia.database.execAndGet("PRAGMA integrity_check"); esito != "ok")
            difetti += nome + ": "_L1 + QString::fromStdString(esito);
    }
}

void controllaAccesso(const QString &azienda, QStringList &difetti)
{
    bool isElencato = false;
    bool isImpostato = false;
    for (const QFileInfo &file :
         QDir(HelperFile::getCartellaInterna() + "/preferenze"_L1).entryInfoList({u"*.json"_s})) {
        const QByteArray voci = HelperFile::getByteArray(file.filePath());
        if (file.fileName().contains(azienda))
            isImpostato = voci.contains('"' + Definizioni::LOGIN_PASSWORD.toUtf8() + "\":\"cifrato:");
        else
            isElencato |= voci.contains(Aziende::getLogin(azienda).toUtf8());
    }
    if (!isElencato || !isImpostato)
        difetti += "the login at "_L1 + azienda + " was shown as done, and is not stored"_L1;
}

QList<Conservato> getConservati(const SQLite::Database &database)
{
    QList<Conservato> conservati;
    SQLite::Statement righe(database, "SELECT nota, stato, (SELECT COUNT(*) FROM righe WHERE ordine = ordini.id), "
                                      "firma1 <> '' FROM ordini "
                                      "UNION ALL SELECT note, stato, 0, 0 FROM visite WHERE acconto <> 0");
    while (righe.executeStep()) {
        conservati += {QString::fromUtf8(righe.getColumn(0).getText()), QString::fromUtf8(righe.getColumn(1).getText()),
                       righe.getColumn(2).getInt(), righe.getColumn(3).getInt() == 1};
    }
    return conservati;
}

/// A download that fails leaves what the last good one has brought.
void controllaCatalogo(SQLite::Database &database, const ServizioEsempio &servizio, QStringList &difetti)
{
    const struct
    {
        const char *righe, *file, *elemento;
    } ATTESI[] = {
        {"articoli WHERE NOT nascosto", "catalogo-agenti.xml", "<xar>"},
        {"soggetti WHERE codice NOT LIKE '%-%'", "catalogoc79ec7047f39104c8372382cb20f84c0.xml", "<xs>"},
    };
    for (const auto &[righe, file, elemento] : ATTESI) {
        const int presenti = database.execAndGet(std::string("SELECT COUNT(*) FROM ") + righe).getInt();
        if (const qsizetype attesi = servizio.getFile(QLatin1StringView(file))->count(elemento); presenti != attesi)
            difetti += u"%1 %2, in place of %3"_s.arg(presenti).arg(QLatin1StringView(righe)).arg(attesi);
    }
}

void controllaSalvato(const Diario::Documento &documento, Diario::Ripristino ripristino,
                      const QList<Conservato> &conservati, const QList<Ricevuto> &ricevuti, QStringList &difetti)
{
    const auto segnala = [&](const char *cosa) {
        difetti += u'"' + documento.nota + "\" "_L1 + QLatin1StringView(cosa);
    };
    const auto conservato = std::ranges::find(conservati, documento.nota, &Conservato::nota);
    const bool isRevocabile = documento.azienda == Aziende::PRIMA && !documento.isNelBackup;
    if (conservato == conservati.end()) {
        if (!isRevocabile || ripristino == Diario::Ripristino::Nessuno)
            segnala("was shown as saved, and is gone");
        return;
    }
    if (isRevocabile && ripristino == Diario::Ripristino::Fatto)
        segnala("is younger than the backup, and has survived its restore");
    if (conservato->righe != documento.righe
        || (documento.righe && (!conservato->isFirmato || conservato->stato == u'B')))
        segnala("is not as it was saved");
    if (documento.isInviato && conservato->stato != u'I')
        segnala("was shown as sent, and still waits");
    for (const Ricevuto &ricevuto : ricevuti) {
        if (ricevuto.nota == documento.nota
            && (std::abs(ricevuto.importo - documento.importo) > 0.005 || ricevuto.isFirmato != conservato->isFirmato))
            segnala("has reached the company otherwise than it was shown");
    }
}

void controllaAzienda(const QString &azienda, const Aziende &aziende, const Diario &diario, QStringList &difetti)
{
    const QList<Ricevuto> ricevuti = aziende.getRicevuti(azienda);
    for (const Ricevuto &ricevuto : ricevuti) {
        if (ricevuto.testo.contains(Aziende::getAltra(azienda), Qt::CaseInsensitive))
            difetti += azienda + " has received data of the other company"_L1;
        const auto primo = std::ranges::find(ricevuti, ricevuto.numero, &Ricevuto::numero);
        if (!ricevuto.numero.isEmpty() && primo->nota != ricevuto.nota)
            difetti += "two orders have the number "_L1 + ricevuto.numero;
    }
    if (!diario.accessi.contains(azienda))
        return;

    controllaAccesso(azienda, difetti);
    const QString file = HelperFile::getCartellaInterna() + "/zelvocatalogmario_"_L1 + azienda + ".sqlite"_L1;
    CopiaDatabase copia(file);
    if (diario.scaricate.contains(azienda))
        controllaCatalogo(copia.database, aziende.getServizio(azienda), difetti);
    const QList<Conservato> conservati = getConservati(copia.database);
    for (const Conservato &conservato : conservati) {
        if (conservato.stato == u'I' && std::ranges::count(ricevuti, conservato.nota, &Ricevuto::nota) == 0)
            difetti += u'"' + conservato.nota + "\" is marked sent, and the company lacks it"_L1;
        if (std::ranges::count(conservati, conservato.nota, &Conservato::nota) > 1)
            difetti += u'"' + conservato.nota + "\" is stored twice"_L1;
    }
    for (const Diario::Documento &documento : diario.documenti) {
        if (documento.azienda == azienda)
            controllaSalvato(documento, diario.ripristino, conservati, ricevuti, difetti);
    }
}
} // namespace

QStringList Verifica::getDifetti(const Aziende &aziende, const Diario &diario)
{
    QStringList difetti;
    try {
        for (QDirIterator file(QDir::homePath(), QDir::Files | QDir::Hidden, QDirIterator::Subdirectories);
             file.hasNext();)
            controllaFile(file.next(), difetti);
        for (const QString &azienda : {Aziende::PRIMA, Aziende::SECONDA})
            controllaAzienda(azienda, aziende, diario, difetti);
    } catch (const std::exception &errore) {
        difetti += "unreadable: "_L1 + QString::fromUtf8(errore.what());
    }
    return difetti;
}

bool Verifica::isConPassword(QByteArrayView byte)
{
    // Never destroyed: the settings are written when the process ends.
    static const auto *forme = new QByteArrayList(getForme(Aziende::getPassword(Aziende::PRIMA))
                                                  + getForme(Aziende::getPassword(Aziende::SECONDA)));
    return std::ranges::any_of(*forme, [byte](const QByteArray &forma) { return byte.contains(forma); });
}
