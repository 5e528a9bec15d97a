#include "views/camera/PopupFotocamera.h"

#include "common/file/HelperFile.h"
#include "views/camera/Fotocamera.h"
#include "views/common/TentaGui.h"

#include <QDateTime>
#include <QDir>
#include <QUuid>

using namespace Qt::StringLiterals;

PopupFotocamera::PopupFotocamera(Risposta risposta) : Popup(u"PopupFotocameraPage"_s)
{
    connect(&Fotocamera::getInstance(), &Fotocamera::scattata, this, [this](const QString &file) {
        m_file = file;
        close();
    });
    connect(&Fotocamera::getInstance(), &Fotocamera::guasta, this, [this] {
        m_isScatto = false;
        m_isGuasta = true;
        Q_EMIT cambiato();
    });
    connect(this, &Popup::chiuso, this,
            [this, risposta = std::move(risposta)] { tentaGui(this, [&] { risposta(m_file); }); });
}

void PopupFotocamera::scatta()
{
    if (isChiuso() || m_isScatto)
        return;
    const QString file = getFileNuovo();
    m_isScatto = true;
    m_isGuasta = false;
    Q_EMIT cambiato();
    Fotocamera::getInstance().scatta(file);
}

/// Who asked for a photo moves it to its place; those that nobody took within a day are cleared away.
QString PopupFotocamera::getFileNuovo()
{
    QDir cartella(HelperFile::getSottocartellaInterna(u"scatti"_s));
    cartella.mkpath(u"."_s);
    const QDateTime ieri = QDateTime::currentDateTime().addDays(-1);
    for (const QFileInfo &foto : cartella.entryInfoList({u"foto_*.jpg"_s}, QDir::Files)) {
        if (foto.lastModified() < ieri)
            cartella.remove(foto.fileName());
    }
    return cartella.filePath("foto_"_L1 + QUuid::createUuid().toString(QUuid::Id128) + ".jpg"_L1);
}
