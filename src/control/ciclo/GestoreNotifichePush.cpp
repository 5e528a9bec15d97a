#include "control/ciclo/GestoreNotifichePush.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"

#include <QCoreApplication>
#include <QDateTime>
#include <QTimer>

using namespace Qt::StringLiterals;
using D = Definizioni;

std::shared_ptr<GestoreNotifichePush> GestoreNotifichePush::getInstance()
{
    if (!s_istanza)
        s_istanza = std::make_shared<GestoreNotifichePush>();
    return s_istanza;
}

void GestoreNotifichePush::setInstance(std::shared_ptr<GestoreNotifichePush> istanza)
{
    s_istanza = std::move(istanza);
}

bool GestoreNotifichePush::isAbilitato()
{
    return getInstance()->isSupportato() && Preferenze::getPreferenzaGlobale(D::NOTIFICHE_PUSH_G) != "0"_L1;
}

void GestoreNotifichePush::loginEffettuato(const QString &, const QString &)
{
    if (isAbilitato())
        registraIscriviAsincrono();
}

void GestoreNotifichePush::dopoAperturaApp()
{
    constexpr double UN_ORA = 3'600'000;
    const double ultimo = HelperNumber::parse(Preferenze::getPreferenzaGlobale(D::NOTIFICHE_PUSH_TENTATIVO_TOKEN_G));
    if (isAbilitato() && HelperDate::getTrascorsi(ultimo) >= UN_ORA)
        registraIscriviAsincrono();
}

void GestoreNotifichePush::registraIscriviAsincrono(const FunzioneTesto &messaggio)
{
    Preferenze::setPreferenzaGlobale(D::NOTIFICHE_PUSH_TENTATIVO_TOKEN_G,
                                     QString::number(QDateTime::currentMSecsSinceEpoch()));
    const FunzioneTesto riferisci = messaggio ? messaggio : [](const QString &) {};
    const auto arrivato = [riferisci, isArrivato = std::make_shared<bool>(false)](const QString &token) {
        if (std::exchange(*isArrivato, true))
            return;
        salvaToken(token);
        iscrivi(riferisci);
    };
    QTimer::singleShot(50, qApp, [=] { tenta([&] { getInstance()->inizializza(arrivato, riferisci); }); });
}

void GestoreNotifichePush::salvaToken(const QString &token)
{
    if (token.isEmpty())
        return;
    Preferenze::setPreferenzaGlobale(D::NOTIFICHE_PUSH_TOKEN_G, token);
    PreferenzeStatiche::tokenPush = token;
}

void GestoreNotifichePush::iscrivi(const FunzioneTesto &riferisci)
{
    const QString azienda = Preferenze::getPreferenzaString(D::CIFRATURA_ID_AZIENDA);
    if (azienda.isEmpty())
        return;
    const auto iscriviA = [riferisci](const QString &topic, const Seguito &poi) {
        getInstance()->iscriviTopic(topic, [=] {
            riferisci("iscrizione "_L1 + topic + " effettuata"_L1);
            poi();
        });
    };
    const auto modalita = Modalita::isModalitaCliente()  ? "customer"_L1
                          : Modalita::isModalitaAgente() ? "agent"_L1
                                                         : "public"_L1;
    iscriviA(azienda + u'-' + modalita, [=] { iscriviA(azienda, [] {}); });
}
