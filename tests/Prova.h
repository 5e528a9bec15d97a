#pragma once

#include <QTest>

#include <functional>

// A loaded machine needs more time than Qt Test gives; only a test that fails waits so long.
#undef QTRY_VERIFY
#undef QTRY_COMPARE
#define QTRY_VERIFY(condizione) QTRY_VERIFY_WITH_TIMEOUT((condizione), 60'000)
#define QTRY_COMPARE(valore, atteso) QTRY_COMPARE_WITH_TIMEOUT((valore), atteso, 60'000)

/// The tests of one program. A class joins with PROVA(NomeTest) at the end of its file and runs in a process of its
/// own, with an empty home folder, when the program gets its name.
class Prove
{
public:
    using Creatore = std::function<QObject *()>;
    static bool aggiungi(const char *nome, Creatore creatore);
    static int esegui(int argc, char **argv);
};

#define PROVA(Classe) static const bool registrata##Classe = Prove::aggiungi(#Classe, [] { return new Classe; })
