#pragma once

#include <QtGlobal>

#include <csignal>
#include <sys/resource.h>

/// While it lives, no file of this process grows beyond so many bytes, as on a disk that fills up. That holds for the
/// test's own output too: compare afterwards.
class DiscoPieno
{
public:
    explicit DiscoPieno(rlim_t byte = 0) : m_segnale(std::signal(SIGXFSZ, SIG_IGN))
    {
        getrlimit(RLIMIT_FSIZE, &m_prima);
        const rlimit limite{byte, m_prima.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limite);
    }
    ~DiscoPieno()
    {
        setrlimit(RLIMIT_FSIZE, &m_prima);
        std::signal(SIGXFSZ, m_segnale);
    }
    Q_DISABLE_COPY_MOVE(DiscoPieno)

private:
    void (*m_segnale)(int);
    rlimit m_prima{};
};
