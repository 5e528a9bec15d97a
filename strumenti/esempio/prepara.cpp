// Makes the folder from which a fresh installation takes its first catalogue: the example company's database and
// pictures, and none of its settings.
//   prepara_bundle TARGET_FOLDER
#include "CasaProva.h"
#include "Esempio.h"
#include "objects/ResolverCatalogo.h"

#include <QCoreApplication>

int main(int argc, char **argv)
{
    const CasaProva casa;
    const QCoreApplication applicazione(argc, argv);
    if (argc != 2)
        qFatal("prepara_bundle TARGET_FOLDER");
    QDir bundle(QCoreApplication::arguments().at(1));
    try {
        ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
        resolver.setIgnoraBundle(true);
        resolver.inizializza();
        Esempio::applicaImpostazioni();
        Esempio::caricaDati();
        resolver.compact();
        resolver.chiudiDatabase();

        bundle.removeRecursively();
        Esempio::copiaFigure(bundle.path());
        const QFileInfo database(resolver.getFileDatabase());
        return QFile::copy(database.filePath(), bundle.filePath(database.fileName())) ? 0 : 1;
    } catch (const std::exception &errore) {
        qCritical("%s", errore.what());
        return 1;
    }
}
