#include "views/camera/RichiestaFoto.h"

#include "views/camera/Fotocamera.h"
#include "views/camera/PopupFotocamera.h"
#include "views/popups/GestorePopup.h"

#include <QFile>

void RichiestaFoto::avvia(bool &isSupportata, const ProgressListenerPtr &listener,
                          const std::function<void(const QString &)> &consegna) const
{
    using enum Fotocamera::Permesso;
    Fotocamera &fotocamera = Fotocamera::getInstance();
    try {
        isSupportata = isSupportata || fotocamera.isSupportata();
    } catch (const std::exception &errore) {
        return listener->errore(Errore(controlloFallito(Errore::da(errore).messaggio())));
    }
    if (!isSupportata)
        return listener->errore(Errore(nonSupportata));

    const auto risposta = [*this, listener, consegna](const QString &file) {
        if (file.isEmpty())
            listener->errore(Errore(annullata));
        else if (!QFile::exists(file))
            listener->errore(Errore(fileAssente));
        else
            consegna(file);
    };
    const auto apri = [risposta] { GestorePopup::apri<PopupFotocamera>(risposta); };
    switch (fotocamera.getPermesso()) {
    case Autorizzato:
        apri();
        break;
    case NonDeterminato:
    case DaSpiegare:
        fotocamera.richiediPermesso([*this, listener, apri](Fotocamera::Permesso permesso) {
            if (permesso == Autorizzato)
                apri();
            else if (permesso == DaSpiegare)
                listener->errore(Errore(daSpiegare));
            else if (permesso == Negato || permesso == Limitato)
                listener->errore(Errore(negata));
        });
        break;
    case Negato:
    case Limitato:
    case Sconosciuto:
        listener->errore(Errore(giaNegata));
    }
}
