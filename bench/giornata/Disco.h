#pragma once

#include <QByteArrayView>

#include <functional>
#include <optional>

/// Stands between this process, its libraries included, and the system's calls that change files in its home
/// folder.
class Disco
{
public:
    /// While it lives, what this thread writes is not the application's, and goes through as it is.
    struct Estraneo
    {
        Estraneo();
        ~Estraneo();
        Q_DISABLE_COPY_MOVE(Estraneo)
    };

    /// Called before each step of the main thread that may decide what a file holds after a kill.
    static void setMomento(std::function<void()> momento);
    /// Reads all that any thread writes, also to a file that does not last.
    static void setLettore(std::function<void(QByteArrayView)> lettore);
    /// Files may grow by so many bytes in all; what they have can still be overwritten. None: there is no limit.
    static void setSpazio(std::optional<qint64> byte);
};
