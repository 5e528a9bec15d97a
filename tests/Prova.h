#pragma once

#include <QTest>

#include <functional>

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
