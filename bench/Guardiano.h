#pragma once

#include <csignal>
#include <cstdlib>
#include <sys/time.h>
#include <unistd.h>

/// Aborts a program that hangs; with ASAN_OPTIONS=handle_abort=1 the sanitizer then says where. A loop is told by the
/// processor's time, which a loaded machine does not stretch, and a deadlock by a far longer wait.
inline void concediTempo(int secondi)
{
    for (const int segnale : {SIGPROF, SIGALRM}) {
        std::signal(segnale, [](int) {
            constexpr char TESTO[] = "  FAULT: it hangs\n";
            [[maybe_unused]] const auto scritti = write(STDOUT_FILENO, TESTO, sizeof TESTO - 1);
            std::abort();
        });
    }
    const itimerval limite{{}, {secondi, 0}};
    setitimer(ITIMER_PROF, &limite, nullptr);
    alarm(unsigned(secondi) * 10);
}
