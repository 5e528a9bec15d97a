/*
 * Keeps named sets of text entries in memory and each of them as a JSON object in a file. An
 * object is loaded when it is first opened and then shared; scrivi and svuota change the memory
 * alone and mark it as modified. Saving at once, at a group's end, on confirmation or at exit goes
 * through scriviModifiche, which returns a failure as a value that each caller treats in its own
 * way.
 */
#include "common/preferenze/ArchivioLocale.h"

#include "common/eccezioni/GestoreEccezioni.h"
#include "common/file/HelperFile.h"
#include "common/file/ScrittoreFile.h"
#include "common/testi/M.h"

#include <QCoreApplication>
#include <QDir>
#include <QJsonDocument>
#include <QJsonObject>

#include <map>

using namespace Qt::StringLiterals;

namespace {
// A map, because a report that goes out during a flush may open another object.
std::map<QString, std::shared_ptr<ArchivioLocale>> aperti;
// Groups now alive, nested ones included. While it is above 0, salva writes nothing.
int gruppi = 0;

QString getPercorsoGuasto(const QString &percorso)
{
    return percorso + u".guasto"_s;
}
} // namespace

std::shared_ptr<ArchivioLocale> ArchivioLocale::apri(const QString &nome)
{
    if (const auto trovato = aperti.find(nome); trovato != aperti.end())
        return trovato->second;

    const QString file = HelperFile::getSuffissoPerNome(nome) + u".json"_s;
    const std::shared_ptr<ArchivioLocale> archivio(
        new ArchivioLocale(HelperFile::getCartellaInterna() + u"/preferenze/"_s + file));
    // If this throws, nothing has been registered, and the next call tries the file again.
    const bool isIntegro = archivio->carica();
    // Objects are never taken out of the map, so it is empty only before the first one and the
    // routine is registered once.
    if (aperti.empty())
        qAddPostRoutine(salvaTutti);
    aperti.emplace(nome, archivio);
    // Only now: the report reads settings, perhaps from this very object.
    if (!isIntegro)
        GestoreEccezioni::gestisciEccezioneNascosta(u"Archivio delle impostazioni danneggiato, messo da parte"_s);
    return archivio;
}

/// False when the content made no sense: the file is kept beside, and the object starts empty.
bool ArchivioLocale::carica()
{
    QFile file(m_percorso);
    if (!file.exists())
        return true;
    if (!file.open(QIODevice::ReadOnly))
        throw Errore(file.errorString(), file.error());
    const QByteArray byte = file.readAll();
    // Text cut short by a read error would look damaged below, and a good file would be set aside.
    if (file.error() != QFileDevice::NoError)
        throw Errore(file.errorString(), file.error());
    file.close();

    const QJsonDocument documento = QJsonDocument::fromJson(byte);
    if (!documento.isObject()) {
        // QFile::rename doesn't overwrite, so an earlier damaged copy has to go first; only the
        // latest is kept.
        QFile::remove(getPercorsoGuasto(m_percorso));
        if (!file.rename(getPercorsoGuasto(m_percorso)))
            throw Errore(file.errorString(), file.error());
        return false;
    }
    const QJsonObject voci = documento.object();
    m_voci.reserve(voci.size());
    // A value that is no text is taken as "".
    for (auto voce = voci.begin(); voce != voci.end(); ++voce)
        m_voci.emplace(voce.key(), voce.value().toString(u""_s));
    return true;
}

// The pointer leads into the map: a later scrivi of the same key changes the text behind it, and
// svuota leaves it dangling.
const QString *ArchivioLocale::leggi(QStringView chiave) const
{
    const auto voce = m_voci.find(chiave);
    return voce == m_voci.end() ? nullptr : &voce->second;
}

void ArchivioLocale::scrivi(QStringView chiave, const QString &valore)
{
    // An equal value doesn't mark the object, which spares a write to disk. Null equals "" here,
    // so null over "" changes nothing.
    const auto voce = m_voci.find(chiave);
    if (voce != m_voci.end() && voce->second == valore)
        return;
    const QString testo = valore.isNull() ? u""_s : valore;
    if (voce == m_voci.end())
        m_voci.emplace(chiave.toString(), testo);
    else
        voce->second = testo;
    m_modificato = true;
}

void ArchivioLocale::svuota()
{
    m_voci.clear();
    m_modificato = true;
}

QStringList ArchivioLocale::getChiavi() const
{
    QStringList chiavi;
    chiavi.reserve(qsizetype(m_voci.size()));
    for (const auto &voce : m_voci)
        chiavi.append(voce.first);
    chiavi.sort();
    return chiavi;
}

bool ArchivioLocale::salva()
{
    // In a group, true means only that the write is put off, not that it succeeded.
    return gruppi > 0 || salvaSubito();
}

bool ArchivioLocale::salvaSubito()
{
    const std::optional<Errore> errore = scriviModifiche();
    // The flag is raised before the report, so saves that fail again, even during the report, stay
    // silent until one succeeds.
    if (errore && !std::exchange(m_segnalato, true))
        GestoreEccezioni::gestisciEccezioneNascosta(u"Impostazioni non salvate: "_s + errore->messaggio());
    return !errore;
}

// Writes even while a group is open.
void ArchivioLocale::conferma()
{
    const std::optional<Errore> errore = scriviModifiche();
    if (!errore)
        return;
    switch (errore->numero()) {
    case ScrittoreFile::SPAZIO_ESAURITO:
        throw EccezioneUtente(M::m(M::IMPOSTAZIONI_SENZA_SPAZIO));
    case HelperFile::ACCESSO_NEGATO:
        throw EccezioneUtente(M::m(M::IMPOSTAZIONI_SENZA_PERMESSO));
    default: // too rare to have words of ours; whoever is asked for help needs the system's
        throw EccezioneUtente(u"%1 (%2)"_s.arg(M::m(M::IMPOSTAZIONI_NON_SALVATE), errore->messaggio()));
    }
}

// The first object that fails ends the loop; those after it keep their changes waiting.
void ArchivioLocale::confermaAperti()
{
    for (const auto &[nome, archivio] : aperti)
        archivio->conferma();
}

/// What went wrong, if anything did: the changes then still wait.
std::optional<Errore> ArchivioLocale::scriviModifiche()
{
    try {
        // Without changes there is nothing to write, and that counts as success.
        if (m_modificato)
            scriviFile();
    } catch (const Errore &errore) {
        return errore;
    }
    m_modificato = m_segnalato = false;
    return {};
}

void ArchivioLocale::scriviFile() const
{
    // No file means no entries to carica, so an emptied object removes its file, and the damaged
    // copy with it.
    if (m_voci.empty()) {
        QFile::remove(getPercorsoGuasto(m_percorso));
        if (QFile file(m_percorso); file.exists() && !file.remove())
            throw Errore(file.errorString());
        return;
    }
    QJsonObject voci;
    for (const QString &chiave : getChiavi())
        voci.insert(chiave, *leggi(chiave));

    QDir().mkpath(QFileInfo(m_percorso).path());
    ScrittoreFile file(m_percorso, ScrittoreFile::Accesso::SoloProprietario);
    file.scrivi(QJsonDocument(voci).toJson(QJsonDocument::Compact));
    file.conferma();
}

/// At exit: no report, for nobody would send it.
void ArchivioLocale::salvaTutti()
{
    for (const auto &[nome, archivio] : aperti)
        archivio->scriviModifiche();
}

ArchivioLocale::Gruppo::Gruppo()
{
    ++gruppi;
}

ArchivioLocale::Gruppo::~Gruppo()
{
    // With two nested groups the inner one lowers the count from 2 to 1 and leaves; the outer one
    // reaches 0 and flushes. It uses salvaSubito, which reports a failure, because conferma would
    // throw out of a destructor.
    if (--gruppi > 0)
        return;
    for (const auto &[nome, archivio] : aperti)
        archivio->salvaSubito();
}
