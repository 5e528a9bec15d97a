#include "common/preferenze/Portachiavi.h"

#include "common/preferenze/HelperCrypto.h"
#include "common/preferenze/Preferenze.h"

#include <QEventLoop>
#include <QGuiApplication>
#include <QThread>
#include <qt6keychain/keychain.h>

#include <future>

using namespace Qt::StringLiterals;

namespace {
template<typename Operazione>
void esegui(Operazione &operazione)
{
    QEventLoop attesa;
    operazione.setAutoDelete(false);
    operazione.setKey(u"preferenze"_s);
    QObject::connect(&operazione, &QKeychain::Job::finished, &attesa, &QEventLoop::quit);
    operazione.start();
    attesa.exec();
}

QByteArray chiedi(const QString &servizio, bool isCreabile)
{
    QKeychain::ReadPasswordJob lettura(servizio);
    esegui(lettura);
    if (lettura.error() == QKeychain::NoError)
        return QByteArray::fromBase64(lettura.textData().toLatin1());
    if (lettura.error() != QKeychain::EntryNotFound || !isCreabile)
        return {};

    const QByteArray chiave = HelperCrypto::getCasuali(32);
    QKeychain::WritePasswordJob scrittura(servizio);
    scrittura.setTextData(QString::fromLatin1(chiave.toBase64()));
    esegui(scrittura);
    return scrittura.error() == QKeychain::NoError ? chiave : QByteArray();
}

std::shared_future<QByteArray> risposta;
std::chrono::steady_clock::time_point domanda;
} // namespace

bool Portachiavi::isRaggiungibile()
{
#if defined(Q_OS_LINUX) && !defined(Q_OS_ANDROID)
    const QString schermo = QGuiApplication::platformName();
    return (schermo == "xcb"_L1 || schermo.startsWith("wayland"_L1))
           && !qEnvironmentVariableIsEmpty("DBUS_SESSION_BUS_ADDRESS");
#else
    return true;
#endif
}

QByteArray Portachiavi::getChiave(bool isCreabile, std::chrono::milliseconds attesa)
{
    if (!isRaggiungibile())
        return {};
    if (!risposta.valid()) {
        auto promessa = std::make_shared<std::promise<QByteArray>>();
        risposta = promessa->get_future();
        domanda = std::chrono::steady_clock::now();
        // Never deleted: one that still waits when the application ends must not hold it up.
        auto *filo = QThread::create([promessa, isCreabile, servizio = Preferenze::getApplicationId()] {
            try {
                promessa->set_value(chiedi(servizio, isCreabile));
            } catch (...) {
                promessa->set_value({});
            }
        });
        filo->start();
    }
    return risposta.wait_until(domanda + attesa) == std::future_status::ready ? risposta.get() : QByteArray();
}
