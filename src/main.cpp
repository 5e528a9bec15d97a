#include "app/Applicazione.h"
#include "app/AvvisoAvvio.h"
#include "app/BootstrapCatalogo.h"
#include "common/IstanzaUnica.h"
#include "common/testi/M.h"

int main(int argc, char *argv[])
{
    QCoreApplication::setAttribute(Qt::AA_ShareOpenGLContexts); // web pages are drawn by a browser of their own
    Applicazione applicazione(argc, argv);
    QGuiApplication::setApplicationName(QStringLiteral("ZelvoCatalog"));
    QGuiApplication::setApplicationVersion(QStringLiteral(ZELVO_VERSIONE));
    QGuiApplication::setDesktopFileName(QStringLiteral("zelvocatalog"));
    static const IstanzaUnica istanza; // outlives the last flush of the settings, which the application's end makes
    if (!istanza.isUnica()) {
        AvvisoAvvio::mostra(M::m(M::APPLICAZIONE_GIA_APERTA));
        return EXIT_FAILURE;
    }
    const BootstrapApp avvio;
    return QGuiApplication::exec();
}
