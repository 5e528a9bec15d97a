#pragma once

#include <QTemporaryDir>

/// An empty home folder for this process and those that it starts: whoever tests or measures finds no settings, and
/// leaves none. It goes with the object, and so does what a killed process leaves among its temporary files.
class CasaProva : public QTemporaryDir
{
public:
    static constexpr const char *VARIABILI[] = {"HOME",           "XDG_DATA_HOME",   "XDG_CONFIG_HOME",
                                                "XDG_CACHE_HOME", "XDG_RUNTIME_DIR", "TMPDIR"};

    CasaProva()
    {
        for (const char *variabile : VARIABILI)
            qputenv(variabile, path().toUtf8());
    }
};

/// Windows are drawn in memory. To be called before the application is made.
inline void disegnaInMemoria()
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_QUICK_BACKEND", "software");
}
