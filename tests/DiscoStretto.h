#pragma once

#include <QtGlobal>

#include <atomic>
#include <fcntl.h>
#include <sys/statvfs.h>
#include <unistd.h>

/// While it lives, every disk tells this process that only so many bytes are free. Otherwise each tells of
/// plenty: pictures would stay out of a small one.
class DiscoStretto
{
public:
    explicit DiscoStretto(unsigned long byte) { s_liberi = byte; }
    ~DiscoStretto() { s_liberi = TANTI; }
    Q_DISABLE_COPY_MOVE(DiscoStretto)

    static int chiedi(const char *percorso, struct statvfs *disco)
    {
        const int cartella = open(percorso, O_RDONLY | O_CLOEXEC);
        const int esito = cartella < 0 ? -1 : fstatvfs(cartella, disco);
        if (cartella >= 0)
            close(cartella);
        if (esito == 0)
            disco->f_bavail = s_liberi / disco->f_frsize;
        return esito;
    }

private:
    static constexpr unsigned long TANTI = 1UL << 40;
    static inline std::atomic_ulong s_liberi = TANTI;
};

/// In place of the C library's, for the whole program.
extern "C" __attribute__((used, visibility("default"))) inline int statvfs(const char *__restrict percorso,
                                                                           struct statvfs *__restrict disco) noexcept
{
    return DiscoStretto::chiedi(percorso, disco);
}
