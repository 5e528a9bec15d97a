#include "common/file/ScrittoreFile.h"

#include "common/file/HelperFile.h"

#include <QFileInfo>
#include <QSaveFile>

#include <cerrno>

#ifdef Q_OS_UNIX
#include <unistd.h>
#endif

namespace {
/// Of the call that has just failed: Qt tells its causes apart only in words.
Errore getErroreScrittura(const QString &testo = qt_error_string())
{
#ifdef Q_OS_WIN
    constexpr int DISCO_PIENO = 112; // Windows leaves no errno
    const bool isPieno = testo == qt_error_string(DISCO_PIENO);
#else
    bool isPieno = errno == ENOSPC || errno == EFBIG;
#ifdef EDQUOT
    isPieno |= errno == EDQUOT;
#endif
#endif
    return Errore(testo, isPieno ? ScrittoreFile::SPAZIO_ESAURITO : 0);
}
} // namespace

ScrittoreFile::ScrittoreFile(const QString &file, Accesso accesso) : m_file(std::make_unique<QSaveFile>(file))
{
    errno = 0;
    if (!m_file->open(WriteOnly)) {
        const Errore errore = getErroreScrittura(m_file->errorString());
        const QFileInfo info(file);
        const QFileInfo cartella(info.path());
        const bool isNegato = (cartella.exists() && !cartella.isWritable()) || (info.exists() && !info.isWritable());
        throw isNegato ? Errore(errore.messaggio(), HelperFile::ACCESSO_NEGATO) : errore;
    }
    if (accesso == Accesso::SoloProprietario)
        m_file->setPermissions(QFileDevice::ReadOwner | QFileDevice::WriteOwner);
    QIODevice::open(WriteOnly | Unbuffered);
}

ScrittoreFile::~ScrittoreFile() = default;

void ScrittoreFile::scrivi(QByteArrayView byte)
{
    if (!byte.isEmpty())
        annota(write(byte.data(), byte.size()) == byte.size());
    controlla();
}

void ScrittoreFile::consolida()
{
    // QSaveFile::commit does both as well, but looks at the outcome of neither.
    controlla();
    annota(m_file->flush());
#ifdef Q_OS_UNIX
    // Some file systems know no such request; others tell only now that they are full.
    if (!m_errore && ::fsync(m_file->handle()) != 0 && errno != EINVAL && errno != ENOTSUP)
        m_errore = getErroreScrittura();
#endif
    controlla();
}

void ScrittoreFile::conferma()
{
    consolida();
    close();
    annota(m_file->commit());
    controlla();
}

void ScrittoreFile::scriviFile(const QString &origine)
{
    constexpr qint64 BLOCCO = 1 << 20;
    QFile lettore(origine);
    if (!lettore.open(ReadOnly))
        throw Errore(lettore.errorString());
    while (!lettore.atEnd()) {
        const QByteArray blocco = lettore.read(BLOCCO);
        if (blocco.isEmpty())
            throw Errore(lettore.errorString());
        scrivi(blocco);
    }
}

void ScrittoreFile::copia(const QString &origine, const QString &destinazione)
{
    ScrittoreFile scrittore(destinazione);
    scrittore.scriviFile(origine);
    scrittore.conferma();
}

bool ScrittoreFile::seek(qint64 posizione)
{
    return annota(m_file->seek(posizione)) && QIODevice::seek(posizione);
}

qint64 ScrittoreFile::writeData(const char *byte, qint64 quanti)
{
    if (m_errore || !annota(m_file->write(byte, quanti) == quanti))
        return -1;
    m_misura = std::max(m_misura, pos() + quanti);
    return quanti;
}

bool ScrittoreFile::annota(bool isRiuscito)
{
    if (!isRiuscito && !m_errore) {
        // A write that got only part of its bytes through leaves no text.
        const bool isSpiegato = m_file->error() != QFileDevice::NoError;
        m_errore = isSpiegato ? getErroreScrittura(m_file->errorString()) : getErroreScrittura();
        setErrorString(m_errore->messaggio());
    }
    return isRiuscito;
}

void ScrittoreFile::controlla() const
{
    if (m_errore)
        throw *m_errore;
}
