#include "themes/AppAssets.h"

#include "common/file/HelperFile.h"

#include <QGuiApplication>

using namespace Qt::StringLiterals;

AppAssets &AppAssets::instance()
{
    static AppAssets istanza;
    return istanza;
}

void AppAssets::loadResources()
{
    if (m_icone)
        return;
    const double densita = qGuiApp->devicePixelRatio() + 1; // the homes show them larger than they are
    m_icone.emplace(HelperFile::getFileAssets(u"icons"_s), densita);
}

QImage AppAssets::getTexture(const QString &nome)
{
    if (nome == IMMAGINE_CATALOGO || nome == IMMAGINE_ORDINI)
        return QImage(HelperFile::getFileAssets(nome + u".jpg"_s));
    return instance().getIcone().getImmagine(nome);
}

const AtlanteFigure &AppAssets::getIcone()
{
    loadResources();
    return *m_icone;
}
