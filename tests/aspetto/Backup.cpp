// The backup screen with its restore points.
#include "Scene.h"
#include "backup/GestoreBackupHTTP.h"
#include "common/file/HelperFile.h"
#include "objects/ResolverCatalogo.h"
#include "views/StackScreenNavigatorCatalogo.h"

using namespace Qt::StringLiterals;

namespace {
void apriBackup()
{
    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();
    navigatore.getData()->set<std::shared_ptr<GestoreBackup>>(NavigatorData::GESTORE_BACKUP,
                                                              std::make_shared<GestoreBackupHTTP>());
    navigatore.avvia(u"impostazioniBackupView"_s);
}
} // namespace

SCENA(backup)
{
    apriBackup();
}

SCENA(backup_punti)
{
    HelperFile::scriviByteSuFile(ResolverCatalogo::getFilePrecedenteSuffisso({}), {});
    apriBackup();
    Scene::premi(u"btnInizializza"_s);
    Scene::premi(u"btnRipristino"_s);
}
