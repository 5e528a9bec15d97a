#include "views/camera/FornitoreImmaginiCameraNativa.h"

#include "common/immagini/HelperImmagini.h"
#include "common/testi/MCatalogo.h"
#include "views/camera/RichiestaFoto.h"

#include <QFile>

using namespace Qt::StringLiterals;

namespace {
constexpr auto CODICE_NON_SUPPORTATA = "CAMERAUI_UNSUPPORTED"_L1;
constexpr auto CODICE_ERRORE = "CAMERA_UI_ERROR: "_L1;
constexpr auto CODICE_ANNULLATA = "CAMERAUI_CANCELED"_L1;
constexpr auto CODICE_FILE_ASSENTE = "CAMERAUI_FILE_NOT_EXIST"_L1;
} // namespace

QString FornitoreImmaginiCameraNativa::getMessaggio(const Errore &errore)
{
    static constexpr std::pair<QLatin1StringView, Chiave> testi[] = {
        {CODICE_NON_SUPPORTATA, MCatalogo::CAMERA_NON_SUPPORTATO},
        {CODICE_ERRORE, MCatalogo::CAMERA_ERRORE},
        {CODICE_ANNULLATA, MCatalogo::CAMERA_RIFIUTATO},
        {CODICE_FILE_ASSENTE, MCatalogo::CAMERA_FILE_INESISTENTE},
    };
    for (const auto &[codice, testo] : testi) {
        if (errore.messaggio().startsWith(codice))
            return M::m(testo);
    }
    return errore.messaggio();
}

void FornitoreImmaginiCameraNativa::setListener(const ProgressListenerPtr &listener)
{
    if (listener)
        m_listener = listener;
}

void FornitoreImmaginiCameraNativa::getImmagineSingola()
{
    const QString negata = u"Autorizzazione all'uso della fotocamera negata"_s;
    const RichiestaFoto richiesta{
        .nonSupportata = CODICE_NON_SUPPORTATA,
        .controlloFallito = [](const QString &motivo) -> QString { return CODICE_ERRORE + motivo; },
        .giaNegata = negata,
        .daSpiegare = u"Se non si fornisce l'autorizzazione non sarà possibile scattare foto da questo dispositivo"_s,
        .negata = negata,
        .annullata = CODICE_ANNULLATA,
        .fileAssente = CODICE_FILE_ASSENTE,
    };
    richiesta.avvia(s_isSupportata, m_listener, [listener = m_listener](const QString &file) {
        const auto letta = [listener, file](const QImage &foto) {
            QFile::remove(file);
            listener->setDati(HelperImmagini::ridimensionaBitmapData(foto, LATO_LUNGO));
        };
        HelperImmagini::loadBitmapData(file, Esito().dati<QImage>(letta).inoltra(listener));
    });
}
