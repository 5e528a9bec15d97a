#include "app/AvvisoAvvio.h"
#include "app/BootstrapCatalogo.h"
#include "common/IstanzaUnica.h"
#include "common/eccezioni/GestoreEccezioni.h"
#include "common/testi/M.h"

#include <QGuiApplication>

namespace {
/// Reports what nobody caught. Nothing may pass through the event loop.
class Applicazione : public QGuiApplication
{
public:
    using QGuiApplication::QGuiApplication;

    bool notify(QObject *destinatario, QEvent *evento) override
    {
        try {
            return QGuiApplication::notify(destinatario, evento);
        } catch (const std::exception &errore) {
            GestoreEccezioni::gestisciEccezioneNascosta(errore);
            return false;
        }
    }
};
} // namespace

int main(int argc, char *argv[])
{
    QCoreApplication::setAttribute(Qt::AA_ShareOpenGLContexts); // web pages are drawn by a browser of their own
    Applicazione applicazione(argc, argv);
    QGuiApplication::setApplicationName(QStringLiteral("ZelvoCatalog"));
    QGuiApplication::setApplicationVersion(QStringLiteral(ZELVO_VERSIONE));
    static const IstanzaUnica istanza; // outlives the last flush of the settings, which the application's end makes
    if (!istanza.isUnica()) {
        AvvisoAvvio::mostra(M::m(M::APPLICAZIONE_GIA_APERTA));
        return EXIT_FAILURE;
    }
    const BootstrapApp avvio;
    return QGuiApplication::exec();
}
