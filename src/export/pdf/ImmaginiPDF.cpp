#include "export/pdf/ImmaginiPDF.h"

#include "common/file/HelperFile.h"
#include "common/immagini/HelperImmagini.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "export/pdf/StampaVirtuale.h"

#include <QDir>
#include <QImageReader>
#include <QUrl>

using namespace Qt::StringLiterals;

namespace {
bool isImmagineAmmessa(const QString &file)
{
    const auto isDentro = [percorso = QDir::cleanPath(file)](const QString &cartella) {
        return !cartella.isEmpty() && percorso.startsWith(QDir::cleanPath(cartella) + u'/');
    };
    return (isDentro(PreferenzeStaticheCommon::cartellaImmagini) || isDentro(HelperFile::getCartellaApp()))
           && QFileInfo(file).isFile();
}

QString getPrimaAmmessa(const QStringList &file)
{
    const auto trovata = std::ranges::find_if(file, isImmagineAmmessa);
    return trovata == file.end() ? QString() : QDir::cleanPath(*trovata);
}
} // namespace

QString ImmaginiPDF::getFileLogo()
{
    const QString applicazione = HelperFile::getCartellaApp() + u'/';
    const QString nome = Preferenze::getPreferenzaString(Definizioni::LOGO_NOMEFILE);
    return getPrimaAmmessa({applicazione + nome, PreferenzeStaticheCommon::cartellaImmagini + u'/' + nome,
                            applicazione + "assets/logo/logo128.png"_L1});
}

QString ImmaginiPDF::getFileFoto(const QString &nome)
{
    // A line that came from the catalogue's screen holds the address of its picture.
    return getPrimaAmmessa({GestoreImmaginiArticoli::getFileImmaginePrincipaleNome(nome, false),
                            QUrl(nome).toLocalFile(), QDir::fromNativeSeparators(nome)});
}

QSizeF ImmaginiPDF::getRiquadroFoto()
{
    const auto lato = [](Chiave chiave) { return std::clamp(StampaVirtuale::getMisura(chiave, 15), 0.0, 200.0); };
    return {lato(Definizioni::PDF_IMMAGINI_LARGHEZZA), lato(Definizioni::PDF_IMMAGINI_ALTEZZA)};
}

QImage ImmaginiPDF::leggiFoto(const QString &file, QSizeF riquadro)
{
    QImageReader lettore(file);
    lettore.setDecideFormatFromContent(true);
    lettore.setAutoTransform(true);
    // It is scaled as the camera stored it, and turned afterwards.
    if (lettore.transformation().testFlag(QImageIOHandler::TransformationRotate90))
        riquadro.transpose();
    const QSizeF originale = lettore.size();
    if (originale.isEmpty() || riquadro.isEmpty())
        return {};
    lettore.setScaledSize(originale.scaled(riquadro, Qt::KeepAspectRatio).toSize().expandedTo({1, 1}));
    const QImage letta = lettore.read();
    return letta.isNull() ? letta : HelperImmagini::ridimensionaBitmapData(letta, qMax(letta.width(), letta.height()));
}
