// What the language files cost: read for the first time, read again at a settings reload, and one look-up. Beside
// them, the bare parser on the same files.
#include "Misura.h"
#include "common/file/HelperFile.h"
#include "common/testi/MCatalogo.h"

#include <QCoreApplication>
#include <QDir>

#include <pugixml.hpp>

using namespace Qt::StringLiterals;

int main(int argc, char **argv)
{
    const QCoreApplication applicazione(argc, argv);
    const QDir cartella(HelperFile::getCartellaApp() + u"/lang"_s);
    const double nudo = cronometra([&cartella] {
        for (const QFileInfo &info : cartella.entryInfoList(QDir::Files)) {
            pugi::xml_document documento;
            documento.load_file(info.filePath().toUtf8().constData());
        }
    });
    Cifra("the language files, first read", cronometra([] { M::inizializza(); })).accanto("pugixml alone", nudo);
    Cifra("  at a reload", mediana([] { M::inizializza(); }, 1000));
    Cifra("  1,000,000 texts looked up", cronometra([] {
              for (int i = 0; i < 1'000'000; ++i)
                  M::m(MCatalogo::HOME_TITLE);
          }));
}
