#include "Prova.h"
#include "CasaProva.h"
#include "DiscoStretto.h"

#include <QGuiApplication>
#include <QStyleHints>

#include <map>
#include <memory>
#include <string>

namespace {
std::map<std::string, Prove::Creatore> &registro()
{
    static std::map<std::string, Prove::Creatore> mappa;
    return mappa;
}
} // namespace

bool Prove::aggiungi(const char *nome, Creatore creatore)
{
    return registro().emplace(nome, std::move(creatore)).second;
}

int Prove::esegui(int argc, char **argv)
{
    const auto trovata = argc > 1 ? registro().find(argv[1]) : registro().end();
    if (trovata == registro().end()) {
        qWarning("Name one of these tests, then Qt Test's own arguments:");
        for (const auto &[nome, creatore] : registro())
            qWarning("  %s", nome.c_str());
        return 2;
    }
    const CasaProva casa;

    qputenv("QTEST_DISABLE_STACK_DUMP", "1"); // a debugger takes longer than the tests
    argv[1] = argv[0];
    qputenv("QT_QUICK_BACKEND", "software");
    QGuiApplication applicazione(--argc, ++argv);
    QGuiApplication::setApplicationName(QStringLiteral("ZelvoCatalogProve"));
    // A machine that stops for a moment makes no long touch of a short one.
    QGuiApplication::styleHints()->setMousePressAndHoldInterval(5000);
    const std::unique_ptr<QObject> prova(trovata->second());
    return QTest::qExec(prova.get(), argc, argv);
}

int main(int argc, char **argv)
{
    return Prove::esegui(argc, argv);
}
