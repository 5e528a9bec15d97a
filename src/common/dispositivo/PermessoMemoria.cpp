#include "common/dispositivo/PermessoMemoria.h"

#include <QCoreApplication>

#ifdef Q_OS_ANDROID

#include <QtCore/private/qandroidextras_p.h>

namespace {
const QString SCRITTURA_MEMORIA = QStringLiteral("android.permission.WRITE_EXTERNAL_STORAGE");

PermessoMemoria::Stato getStatoDi(QtAndroidPrivate::PermissionResult esito)
{
    using Stato = PermessoMemoria::Stato;
    return esito == QtAndroidPrivate::Authorized ? Stato::Concesso
           : esito == QtAndroidPrivate::Denied   ? Stato::Negato
                                                 : Stato::Sconosciuto;
}
} // namespace

decltype(PermessoMemoria::getStato) PermessoMemoria::getStato = [] {
    // Android 13 refuses it without asking; our own folders need none.
    if (QNativeInterface::QAndroidApplication::sdkVersion() >= 33)
        return Stato::Concesso;
    return getStatoDi(QtAndroidPrivate::checkPermission(SCRITTURA_MEMORIA).result());
};
decltype(PermessoMemoria::richiedi) PermessoMemoria::richiedi = [](const std::function<void(Stato)> &risposta) {
    QtAndroidPrivate::requestPermission(SCRITTURA_MEMORIA)
        .then(qApp, [risposta](QtAndroidPrivate::PermissionResult esito) { risposta(getStatoDi(esito)); });
};

#else

decltype(PermessoMemoria::getStato) PermessoMemoria::getStato = [] { return Stato::Concesso; };
decltype(PermessoMemoria::richiedi) PermessoMemoria::richiedi = [](const std::function<void(Stato)> &risposta) {
    risposta(Stato::Concesso);
};

#endif
