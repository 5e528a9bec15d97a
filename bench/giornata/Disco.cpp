#include "Disco.h"

#include <atomic>
#include <cerrno>
#include <climits>
#include <cstdio>
#include <cstring>

#include <fcntl.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace {
constexpr qint64 ILLIMITATO = -1;

// Never destroyed: the settings are written when the process ends.
std::function<void()> *s_momento;
std::function<void(QByteArrayView)> *s_lettore;
std::atomic<qint64> s_spazio = ILLIMITATO;
thread_local int s_estranei = 0;
thread_local int s_ultimoFile = -1;
thread_local int s_diSeguito = 0;

bool isInCasa(int file)
{
    static const char *const casa = strdup(getenv("HOME"));
    char nome[32];
    char percorso[PATH_MAX] = {};
    snprintf(nome, sizeof nome, "/proc/self/fd/%d", file);
    return readlink(nome, percorso, sizeof percorso - 1) > 0
           && QByteArrayView(percorso, qstrlen(percorso)).startsWith(casa);
}

void annunciaMomento(int file = -1)
{
    if (!s_momento || s_estranei > 0 || gettid() != getpid())
        return;
    // Of a thousand pages in a row only the first two count, or nothing else would ever be hit.
    s_diSeguito = file >= 0 && file == s_ultimoFile ? s_diSeguito + 1 : 0;
    s_ultimoFile = file;
    const Disco::Estraneo estraneo;
    if (s_diSeguito < 2)
        (*s_momento)();
}

/// How many of the bytes have room. A negative position is the file's own.
size_t ammetti(int file, const void *byte, size_t quanti, off64_t posizione)
{
    struct stat stato;
    if (s_estranei > 0 || fstat(file, &stato) != 0 || !S_ISREG(stato.st_mode) || !isInCasa(file))
        return quanti;
    annunciaMomento(file);
    if (s_lettore)
        (*s_lettore)(QByteArrayView(static_cast<const char *>(byte), qsizetype(quanti)));
    qint64 spazio = s_spazio;
    if (spazio == ILLIMITATO)
        return quanti;
    const qint64 fine = (posizione < 0 ? lseek(file, 0, SEEK_CUR) : posizione) + qint64(quanti);
    const qint64 crescita = std::max<qint64>(0, fine - stato.st_size);
    const qint64 concessa = std::min(crescita, spazio);
    s_spazio.compare_exchange_strong(spazio, spazio - concessa);
    return size_t(std::max<qint64>(0, qint64(quanti) - (crescita - concessa)));
}

ssize_t rifiuta()
{
    errno = ENOSPC;
    return -1;
}
} // namespace

Disco::Estraneo::Estraneo()
{
    ++s_estranei;
}

Disco::Estraneo::~Estraneo()
{
    --s_estranei;
}

void Disco::setMomento(std::function<void()> momento)
{
    s_momento = momento ? new std::function(std::move(momento)) : nullptr;
}

void Disco::setLettore(std::function<void(QByteArrayView)> lettore)
{
    s_lettore = new std::function(std::move(lettore));
}

void Disco::setSpazio(std::optional<qint64> byte)
{
    s_spazio = byte.value_or(ILLIMITATO);
}

// A program's own definition wins over that of the C library.
extern "C" {
ssize_t write(int file, const void *byte, size_t quanti)
{
    const size_t ammessi = ammetti(file, byte, quanti, -1);
    return quanti > 0 && ammessi == 0 ? rifiuta() : syscall(SYS_write, file, byte, ammessi);
}

ssize_t pwrite64(int file, const void *byte, size_t quanti, off64_t posizione)
{
    const size_t ammessi = ammetti(file, byte, quanti, posizione);
    return quanti > 0 && ammessi == 0 ? rifiuta() : syscall(SYS_pwrite64, file, byte, ammessi, posizione);
}

// The machine outlives the process, so nobody has to wait for its disk.
int fsync(int file)
{
    if (isInCasa(file))
        annunciaMomento();
    return 0;
}

int fdatasync(int file)
{
    return fsync(file);
}

int rename(const char *da, const char *a) noexcept
{
    annunciaMomento();
    return int(syscall(SYS_renameat2, AT_FDCWD, da, AT_FDCWD, a, 0));
}

int unlink(const char *file) noexcept
{
    annunciaMomento();
    return int(syscall(SYS_unlinkat, AT_FDCWD, file, 0));
}
}
