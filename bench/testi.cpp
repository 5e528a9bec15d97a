// What the language files cost: read for the first time, read again at a settings reload, and one look-up. Beside
// them, the bare parser on the same files.
#include "common/file/HelperFile.h"
#include "common/testi/MCatalogo.h"

#include <QCoreApplication>
#include <QDir>
#include <QElapsedTimer>

#include <pugixml.hpp>

#include <cstdio>

using namespace Qt::StringLiterals;

namespace {
double getMicrosecondi(int volte, const std::function<void()> &funzione)
{
    QElapsedTimer orologio;
    orologio.start();
    for (int i = 0; i < volte; ++i)
        funzione();
    return double(orologio.nsecsElapsed()) / 1e3 / volte;
}
} // namespace

int main(int argc, char **argv)
{
    const QCoreApplication applicazione(argc, argv);
    const QDir cartella(HelperFile::getCartellaApp() + u"/lang"_s);
    const double nudo = getMicrosecondi(1, [&cartella] {
        for (const QFileInfo &info : cartella.entryInfoList(QDir::Files)) {
            pugi::xml_document documento;
            documento.load_file(info.filePath().toUtf8().constData());
        }
    });
    const double primo = getMicrosecondi(1, [] { M::inizializza(); });
    const double altri = getMicrosecondi(1000, [] { M::inizializza(); });
    const double ricerca = getMicrosecondi(1'000'000, [] { M::m(MCatalogo::HOME_TITLE); });
    std::printf("language files: pugixml alone %.0f us, first load %.0f us, each reload %.0f us\n", nudo, primo, altri);
    std::printf("one text: %.0f ns\n", ricerca * 1e3);
}
