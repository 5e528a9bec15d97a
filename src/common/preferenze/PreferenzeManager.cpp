#include "common/preferenze/PreferenzeManager.h"

#include "common/Ganci.h"
#include "common/preferenze/Segreti.h"

using namespace Qt::StringLiterals;

namespace {
std::optional<QString> corrente; ///< the account's suffix, none until the account manager was asked
std::shared_ptr<PreferenzeManager> istanza;

QString getNome(const QString &suffisso)
{
    return u"FXAppCache"_s + suffisso;
}
} // namespace

PreferenzeManager::PreferenzeManager(const QString &suffisso) : m_archivio(ArchivioLocale::apri(getNome(suffisso)))
{ }

void PreferenzeManager::seleziona(const QString &suffisso)
{
    if (istanza && corrente == suffisso)
        return;
    istanza.reset(new PreferenzeManager(suffisso));
    corrente = suffisso;
}

const std::shared_ptr<PreferenzeManager> &PreferenzeManager::getInstance(const std::optional<QString> &suffisso)
{
    if (suffisso) {
        seleziona(*suffisso);
    } else if (!corrente) {
        // While it looks for the account, the account manager may read settings or switch to that account itself.
        corrente = u""_s;
        try {
            seleziona(Ganci::get().suffissoAccount());
        } catch (...) {
            corrente.reset();
            istanza.reset();
            throw;
        }
    } else if (!istanza) {
        seleziona(*corrente);
    }
    return istanza;
}

void PreferenzeManager::elimina(const QString &suffisso)
{
    const auto archivio = ArchivioLocale::apri(getNome(suffisso));
    archivio->svuota();
    archivio->salva();
}

bool PreferenzeManager::isPresente(const QString &suffisso)
{
    return !ArchivioLocale::apri(getNome(suffisso))->getChiavi().isEmpty();
}

QString PreferenzeManager::leggi(const QString &suffisso, QStringView chiave)
{
    return PreferenzeManager(suffisso).getProperty(chiave).value_or(u""_s);
}

std::optional<QString> PreferenzeManager::getProperty(QStringView chiave) const
{
    const QString *valore = m_archivio->leggi(chiave);
    if (!valore)
        return std::nullopt;
    return Segreti::daDisco(chiave, *valore);
}

void PreferenzeManager::setProperty(QStringView chiave, const QString &valore)
{
    // The same text enciphered twice differs: only the clear ones can tell that nothing changes.
    const QString *attuale = m_archivio->leggi(chiave);
    const bool isCifrato = attuale && !valore.isEmpty() && *attuale != valore && getProperty(chiave) == valore;
    if (!isCifrato)
        m_archivio->scrivi(chiave, Segreti::perDisco(chiave, valore));
}

PreferenzeManager::Copia PreferenzeManager::getCopia() const
{
    Copia copia;
    for (const QString &chiave : m_archivio->getChiavi())
        copia.insert(chiave, *m_archivio->leggi(chiave));
    return copia;
}

void PreferenzeManager::ripristina(const Copia &copia)
{
    m_archivio->svuota();
    for (auto voce = copia.begin(); voce != copia.end(); ++voce)
        m_archivio->scrivi(voce.key(), voce.value());
    m_archivio->salva();
}
