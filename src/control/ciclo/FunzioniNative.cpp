#include "control/ciclo/FunzioniNative.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"

#include <QDesktopServices>
#include <QUrl>

#ifdef Q_OS_ANDROID
#include <QCoreApplication>
#include <QJniObject>
#endif
#ifdef Q_OS_IOS
#include <objc/message.h>
#include <objc/runtime.h>
#endif

using namespace Qt::StringLiterals;

namespace {
constexpr QLatin1StringView APRIBILI[] = {
    "pdf"_L1, "doc"_L1,  "docx"_L1, "xls"_L1,  "xlsx"_L1, "ppt"_L1,  "pptx"_L1, "odt"_L1, "ods"_L1,
    "odp"_L1, "rtf"_L1,  "txt"_L1,  "csv"_L1,  "jpg"_L1,  "jpeg"_L1, "png"_L1,  "gif"_L1, "bmp"_L1,
    "tif"_L1, "tiff"_L1, "webp"_L1, "heic"_L1, "zip"_L1,  "7z"_L1,   "rar"_L1,  "tar"_L1, "gz"_L1,
    "mp4"_L1, "m4v"_L1,  "mov"_L1,  "avi"_L1,  "webm"_L1, "mkv"_L1,  "mp3"_L1,  "m4a"_L1, "wav"_L1,
};

constexpr QLatin1StringView SCHEMI_VIETATI[] = {"file"_L1, "data"_L1, "javascript"_L1, "vbscript"_L1};

bool isIndirizzoSicuro(const QUrl &indirizzo)
{
    const QString schema = indirizzo.scheme(); // in small letters; a single one names a drive
    return indirizzo.isValid() && schema.size() > 1
           && std::ranges::find(SCHEMI_VIETATI, schema) == std::end(SCHEMI_VIETATI);
}

bool isAttivo = false;
bool isVegliaChiesta = false;
int numeroVeglie = 0;

void regolaSchermo()
{
    const bool isAcceso = isVegliaChiesta || numeroVeglie > 0;
    if (FunzioniNative::tieniAcceso && tenta([isAcceso] { FunzioniNative::tieniAcceso(isAcceso); }))
        isAttivo = isAcceso;
}
} // namespace

#if defined(Q_OS_ANDROID)
std::function<void(bool)> FunzioniNative::tieniAcceso = [](bool acceso) {
    QNativeInterface::QAndroidApplication::runOnAndroidMainThread([acceso] {
        constexpr jint FLAG_KEEP_SCREEN_ON = 128;
        const QJniObject attivita = QNativeInterface::QAndroidApplication::context();
        const QJniObject finestra = attivita.callObjectMethod("getWindow", "()Landroid/view/Window;");
        finestra.callMethod<void>(acceso ? "addFlags" : "clearFlags", "(I)V", FLAG_KEEP_SCREEN_ON);
    });
};
#elif defined(Q_OS_IOS)
std::function<void(bool)> FunzioniNative::tieniAcceso = [](bool acceso) {
    const auto applicazione = reinterpret_cast<id (*)(Class, SEL)>(objc_msgSend)(objc_getClass("UIApplication"),
                                                                                 sel_registerName("sharedApplication"));
    reinterpret_cast<void (*)(id, SEL, BOOL)>(objc_msgSend)(applicazione, sel_registerName("setIdleTimerDisabled:"),
                                                            acceso);
};
#else
std::function<void(bool)> FunzioniNative::tieniAcceso;
#endif

void FunzioniNative::telefona(const QString &numero)
{
    QString cifre = numero;
    cifre.removeIf([](QChar c) { return c != u'+' && (c < u'0' || c > u'9'); });
    inviaRichiesta("tel:"_L1 + cifre);
}

/// After a "?" in the address, mail programs would read hidden recipients and files to attach.
void FunzioniNative::email(const QString &indirizzo)
{
    inviaRichiesta("mailto:"_L1 + QLatin1StringView(QUrl::toPercentEncoding(indirizzo.simplified(), "@+,;")));
}

void FunzioniNative::inviaRichiesta(const QString &indirizzo)
{
    if (const QUrl url(indirizzo); isIndirizzoSicuro(url))
        QDesktopServices::openUrl(url);
}

void FunzioniNative::aprisito(const QString &indirizzo, bool isAggiungiSchema)
{
    const bool isCompleto = indirizzo.startsWith("http://"_L1) || indirizzo.startsWith("https://"_L1);
    inviaRichiesta(isAggiungiSchema && !isCompleto ? "http://"_L1 + indirizzo : indirizzo);
}

bool FunzioniNative::apriFile(const QString &file)
{
    return isFileApribile(file) && QDesktopServices::openUrl(QUrl::fromLocalFile(file));
}

bool FunzioniNative::isFileApribile(const QString &file)
{
    const QString estensione = HelperFile::getEstensione(file).toLower();
    return std::ranges::find(APRIBILI, estensione) != std::end(APRIBILI);
}

void FunzioniNative::mantieniAttivo(bool attivo)
{
    isVegliaChiesta = attivo && tieniAcceso;
    regolaSchermo();
}

FunzioniNative::Veglia::Veglia()
{
    ++numeroVeglie;
    regolaSchermo();
}

FunzioniNative::Veglia::~Veglia()
{
    --numeroVeglie;
    regolaSchermo();
}

bool FunzioniNative::isMantieniAttivo()
{
    return isAttivo;
}
