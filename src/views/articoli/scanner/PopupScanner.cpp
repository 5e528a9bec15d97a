#include "views/articoli/scanner/PopupScanner.h"

#include "common/testi/MCatalogo.h"
#include "views/camera/Fotocamera.h"
#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupOk.h"

#include <QImage>
#include <QVideoFrame>
#include <QVideoSink>

#define ZX_USE_UTF8
#include <ZXing/ReadBarcode.h>

using namespace Qt::StringLiterals;

namespace {
/// What a code holds, as it is: ZXing 2 would read more into a Code 39, and put brackets into the codes of GS1.
template<class Scelte>
Scelte allaLettera(Scelte scelte)
{
    scelte.setTryCode39ExtendedMode(false);
    if constexpr (requires { scelte.textMode(); })
        scelte.setTextMode(decltype(scelte.textMode())::Plain);
    return scelte;
}
} // namespace

void PopupScanner::installa()
{
    ScannerPiattaforma &scanner = ScannerPiattaforma::get();
    scanner.isPermessoConcesso = [] {
        return Fotocamera::getInstance().getPermesso() == Fotocamera::Permesso::Autorizzato;
    };
    scanner.richiediPermesso = [](const std::function<void(bool)> &risposta) {
        Fotocamera::getInstance().richiediPermesso(
            [risposta](Fotocamera::Permesso permesso) { risposta(permesso == Fotocamera::Permesso::Autorizzato); });
    };
    scanner.isSupportato = [] { return Fotocamera::getInstance().isSupportata(); };
    scanner.apri = [](const QStringList &codifiche, const QString &annulla,
                      const ScannerPiattaforma::Risultato &risultato) {
        if (!qobject_cast<PopupScanner *>(GestorePopup::getInstance().getUltimo()))
            GestorePopup::apri<PopupScanner>(codifiche, annulla, risultato);
    };
}

QString PopupScanner::decodifica(const QImage &figura, const QStringList &codifiche)
{
    const QImage grigia = figura.convertToFormat(QImage::Format_Grayscale8);
    if (grigia.isNull())
        return {};
    ZXing::BarcodeFormats formati; // none that is known: all
    for (const QString &codifica : codifiche)
        formati |= ZXing::BarcodeFormatFromString(codifica.trimmed().toStdString());
    const ZXing::ImageView vista(grigia.constBits(), grigia.width(), grigia.height(), ZXing::ImageFormat::Lum,
                                 int(grigia.bytesPerLine()));
    try {
        const ZXing::Result letto = ZXing::ReadBarcode(vista, allaLettera(ZXing::DecodeHints().setFormats(formati)));
        if (!letto.isValid())
            return {};
        const QString testo = QString::fromStdString(letto.text());
        // ZXing 2 leaves the letters that a Codabar begins and ends with, and the "01" before the number in a DataBar.
        if (letto.format() == ZXing::BarcodeFormat::Codabar && testo.size() > 2 && testo[0].isLetter())
            return testo.sliced(1, testo.size() - 2);
        return letto.format() == ZXing::BarcodeFormat::DataBar ? testo.right(14) : testo;
    } catch (const std::exception &) {
        return {}; // a frame that upsets the decoder holds no code
    }
}

PopupScanner::PopupScanner(const QStringList &codifiche, const QString &annulla,
                           ScannerPiattaforma::Risultato risultato)
    : Popup(u"PopupScannerPage"_s), m_codifiche(codifiche), m_annulla(annulla), m_risultato(std::move(risultato))
{
    const auto suGuasto = [this] {
        if (close())
            PopupOk::apriPopupOk(M::m(MCatalogo::CAMERA_ERRORE));
    };
    // Queued: a camera may fail while the page is still being made.
    connect(&Fotocamera::getInstance(), &Fotocamera::guasta, this, suGuasto, Qt::QueuedConnection);
}

void PopupScanner::guarda(QVideoSink *mirino)
{
    connect(mirino, &QVideoSink::videoFrameChanged, this, &PopupScanner::leggi);
}

void PopupScanner::leggi(const QVideoFrame &fotogramma)
{
    if (isChiuso() || std::exchange(m_isInLettura, true))
        return;
    m_filo.start([this, fotogramma] {
        const QString codice = decodifica(fotogramma.toImage(), m_codifiche);
        QMetaObject::invokeMethod(
            this, [this, codice] { suLettura(codice); }, Qt::QueuedConnection);
    });
}

void PopupScanner::suLettura(const QString &codice)
{
    m_isInLettura = false;
    if (!codice.isEmpty() && close())
        tentaGui(this, [&] { m_risultato(codice); });
}
