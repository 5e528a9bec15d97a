#include "common/IstanzaUnica.h"

#include "common/file/HelperFile.h"

#ifdef Q_OS_UNIX

#include <QFile>

#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

// The system's lock on the folder itself. A lock file can't be written on a full disk, and is taken for alive when the
// number of a killed process comes round again.
IstanzaUnica::IstanzaUnica()
    : m_cartella(::open(QFile::encodeName(HelperFile::getCartellaInterna()).constData(), O_RDONLY | O_CLOEXEC))
{
    m_isUnica = m_cartella < 0 || ::flock(m_cartella, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

IstanzaUnica::~IstanzaUnica()
{
    if (m_cartella >= 0)
        ::close(m_cartella);
}

#else

#include <QLockFile>

IstanzaUnica::IstanzaUnica()
    : m_blocco(std::make_unique<QLockFile>(HelperFile::getCartellaInterna() + QStringLiteral("/istanza.lock")))
{
    m_blocco->setStaleLockTime(0); // age says nothing; a lock whose process is gone is still taken over
    m_isUnica = m_blocco->tryLock() || m_blocco->error() != QLockFile::LockFailedError;
}

IstanzaUnica::~IstanzaUnica() = default;

#endif
