#include "app/Applicazione.h"
#include "app/AvvisoAvvio.h"
#include "app/BootstrapCatalogo.h"
#include "common/IstanzaUnica.h"
#include "common/testi/M.h"
#include "database/ResolverGenerico.h"

#include <cstdlib>
#include <optional>

int main(int argc, char *argv[])
{
    QCoreApplication::setAttribute(Qt::AA_ShareOpenGLContexts); // web pages are drawn by a browser of their own
    Applicazione applicazione(argc, argv);
    QGuiApplication::setApplicationName(QStringLiteral("ZelvoCatalog"));
    QGuiApplication::setApplicationVersion(QStringLiteral(ZELVO_VERSIONE));
    QGuiApplication::setDesktopFileName(QStringLiteral("zelvocatalog"));
    static std::optional<IstanzaUnica> istanza(std::in_place);
    if (!istanza->isUnica()) {
        AvvisoAvvio::mostra(M::m(M::APPLICAZIONE_GIA_APERTA));
        return EXIT_FAILURE;
    }
    // All is written by then, but Qt goes on waiting for a name server that doesn't answer, and an Update that was cut
    // short would lock the database until the end.
    QObject::connect(&applicazione, &QObject::destroyed, [] {
        ResolverGenerico::getInstance().chiudiDatabase();
        istanza.reset();
    });
    const BootstrapApp avvio;
    // When the display goes, as at a logout, Qt and Xlib call exit() from whichever thread hears of it first. The
    // others are at work, so nothing is taken away from under them: the next start undoes what was half written. What
    // is registered last goes first, hence once the window is open.
    const auto terminaSubito = [] {
        if (qApp)
            std::_Exit(EXIT_FAILURE);
    };
    QMetaObject::invokeMethod(
        &applicazione, [=] { std::atexit(terminaSubito); }, Qt::QueuedConnection);
    return QGuiApplication::exec();
}
