#include "control/immagini/GestoreImmaginiArticoli.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/immagini/ResizeWorker.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ImageDescriptor.h"

#include <QFileInfo>
#include <QUrl>

using namespace Qt::StringLiterals;

namespace {
/// Without a path when there is no such file, or its name leads out of the folder.
QFileInfo cercaFile(const QString &cartella, const QString &nome)
{
    if (cartella.isEmpty() || !HelperFile::isNomeSicuro(nome))
        return {};
    const QFileInfo file(HelperFile::getPercorsoSicuro(cartella, nome));
    return file.isFile() ? file : QFileInfo();
}

QString getUrlFile(const QString &file)
{
    return file.isEmpty() ? file : QUrl::fromLocalFile(file).toString(QUrl::FullyEncoded);
}

QString getUrlRemoto(const QString &nome)
{
    if (!PreferenzeStatiche::isImmaginiRemote || nome.isEmpty())
        return u""_s;
    if (GestoreImmaginiArticoli::isIndirizzoWeb(nome))
        return nome;
    // Any other kind of address would show a file of this device.
    const QString indirizzo = PreferenzeStatiche::urlImmagini + QString(nome).replace(u'#', "%23"_L1);
    return GestoreImmaginiArticoli::isIndirizzoWeb(indirizzo) ? indirizzo : u""_s;
}
} // namespace

QString GestoreImmaginiArticoli::getUrlImmaginePrincipale(const ImageDescriptor &tessera, bool anteprima)
{
    return getUrlImmagineNome(tessera.getImmagine(), anteprima);
}

QString GestoreImmaginiArticoli::getUrlImmagineNome(const QString &nome, bool anteprima, bool fallback)
{
    if (const QString file = getFileImmaginePrincipaleNome(nome, anteprima); !file.isEmpty())
        return getUrlFile(file);
    const QString remoto = getUrlRemoto(nome);
    return remoto.isEmpty() && fallback ? getUrlFallback() : remoto;
}

QString GestoreImmaginiArticoli::getUrlFallback()
{
    QString file = getFileImmaginePrincipaleNome(PreferenzeStatiche::immagineDefault, false);
    if (const QString &aziendale = PreferenzeStatiche::immagineDefaultEsportatore;
        file.isEmpty() && !aziendale.isEmpty() && QFileInfo(aziendale).isFile())
        file = aziendale;
    if (file.isEmpty())
        file = cercaFile(HelperFile::getCartellaApp(), u"assets/logocatalogo.png"_s).filePath();
    return getUrlFile(file);
}

QString GestoreImmaginiArticoli::getFileImmaginePrincipaleImgDesc(const ImageDescriptor &tessera, bool anteprima)
{
    return getFileImmaginePrincipaleNome(tessera.getImmagine(), anteprima);
}

QString GestoreImmaginiArticoli::getFileImmaginePrincipaleNome(const QString &nome, bool anteprima)
{
    const QFileInfo file = cercaFile(PreferenzeStaticheCommon::cartellaImmagini, nome);
    if (!file.isFile()) {
        const QString locale = getNomeLocale(nome);
        return locale == nome ? u""_s : getFileImmaginePrincipaleNome(locale, anteprima);
    }
    if (!anteprima || !PreferenzeStatiche::isAnteprime)
        return file.filePath();
    // A replaced picture may not have its thumbnail yet, or never get one: the old one would show another picture.
    const QFileInfo piccola = cercaFile(getCartellaAnteprime(), nome);
    return (ResizeWorker::isAttuale(piccola, file) ? piccola : file).filePath();
}

bool GestoreImmaginiArticoli::isImmagineEsistente(const Articolo &articolo)
{
    return isImmagineEsistenteNome(articolo.getImmagine());
}

bool GestoreImmaginiArticoli::isImmagineEsistenteNome(const QString &nome)
{
    return nome.isEmpty() || !getFileImmaginePrincipaleNome(nome, false).isEmpty();
}

bool GestoreImmaginiArticoli::isIndirizzoWeb(const QString &testo)
{
    return testo.startsWith("http://"_L1, Qt::CaseInsensitive) || testo.startsWith("https://"_L1, Qt::CaseInsensitive);
}

QString GestoreImmaginiArticoli::getNomeLocale(const QString &percorso)
{
    const QString ultima = percorso.sliced(percorso.lastIndexOf(u'/') + 1);
    return ultima.isEmpty() ? percorso : ultima;
}

QString GestoreImmaginiArticoli::getCartellaAnteprime()
{
    return PreferenzeStaticheCommon::cartellaImmagini + "/thumbs"_L1;
}

GestoreImmaginiArticoli &GestoreImmaginiArticoli::getAvvisi()
{
    static GestoreImmaginiArticoli avvisi;
    return avvisi;
}
