#include "views/camera/GestoreCamera.h"

#include "common/testi/MCatalogo.h"
#include "views/camera/RichiestaFoto.h"

using T = MCatalogo;

GestoreCamera &GestoreCamera::getInstance()
{
    static GestoreCameraNativa istanza;
    return istanza;
}

void GestoreCameraNativa::setListener(const ProgressListenerPtr &listener)
{
    if (listener)
        m_listener = listener;
}

void GestoreCameraNativa::getImmagineSingola()
{
    const RichiestaFoto richiesta{
        .nonSupportata = M::m(T::CAMERA_NON_SUPPORTATO),
        .controlloFallito = [](const QString &) { return M::m(T::CAMERA_ERRORE); },
        .giaNegata = M::m(T::CAMERA_ERRORE),
        .daSpiegare = M::m(T::CAMERA_SPIEGAZIONI),
        .negata = M::m(T::CAMERA_NEGATA),
        .annullata = M::m(T::CAMERA_RIFIUTATO),
        .fileAssente = M::m(T::CAMERA_FILE_INESISTENTE),
    };
    richiesta.avvia(s_isSupportata, m_listener,
                    [listener = m_listener](const QString &file) { listener->setDati(file); });
}
