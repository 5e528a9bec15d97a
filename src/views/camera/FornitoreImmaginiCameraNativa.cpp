#include "views/camera/FornitoreImmaginiCameraNativa.h"

#include "common/immagini/HelperImmagini.h"
#include "common/processi/Esito.h"
#include "views/camera/RichiestaFoto.h"

#include <QFile>

using namespace Qt::StringLiterals;

FornitoreImmaginiCameraNativa::FornitoreImmaginiCameraNativa() : m_listener(Esito())
{ }

void FornitoreImmaginiCameraNativa::setListener(const ProgressListenerPtr &listener)
{
    if (listener)
        m_listener = listener;
}

void FornitoreImmaginiCameraNativa::getImmagineSingola()
{
    const QString negata = u"Autorizzazione all'uso della fotocamera negata"_s;
    const RichiestaFoto richiesta{
        .nonSupportata = u"CAMERAUI_UNSUPPORTED"_s,
        .controlloFallito = [](const QString &motivo) -> QString { return "CAMERA_UI_ERROR: "_L1 + motivo; },
        .giaNegata = negata,
        .daSpiegare = u"Se non si fornisce l'autorizzazione non sarà possibile scattare foto da questo dispositivo"_s,
        .negata = negata,
        .annullata = u"CAMERAUI_CANCELED"_s,
        .fileAssente = u"CAMERAUI_FILE_NOT_EXIST"_s,
    };
    richiesta.avvia(s_isSupportata, m_listener, [listener = m_listener](const QString &file) {
        const auto letta = [listener, file](const QImage &foto) {
            QFile::remove(file);
            listener->setDati(HelperImmagini::ridimensionaBitmapData(foto, LATO_LUNGO));
        };
        HelperImmagini::loadBitmapData(file, Esito().dati<QImage>(letta).inoltra(listener));
    });
}
