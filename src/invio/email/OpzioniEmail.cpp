#include "invio/email/OpzioniEmail.h"

#include "common/preferenze/Installazione.h"
#include "common/preferenze/Preferenze.h"
#include "invio/email/GestoreEmail.h"

using namespace Qt::StringLiterals;

namespace {
Chiave inUso(Chiave principale, Chiave alternativa)
{
    return Preferenze::getPreferenzaBoolean(Definizioni::EMAIL_IMPOSTAZIONI_ALTERNATIVE) ? alternativa : principale;
}
} // namespace

void OpzioniEmail::impostaOpzioni(GestoreEmail &gestore)
{
    const QString mittente = Preferenze::getPreferenzaString(inUso(MITTENTE, MITTENTE2));
    gestore.setMittente(mittente, mittente);
    gestore.setServer(getServerAttuale());
    gestore.setPorta(Preferenze::getPreferenzaUInt(inUso(PORTA, PORTA2)));
    gestore.setSSL(Preferenze::getPreferenzaBoolean(inUso(SSL, SSL2)));
    gestore.setUtente(Preferenze::getPreferenzaString(inUso(UTENTE, UTENTE2)));
    gestore.setPassword(Preferenze::getPreferenzaString(inUso(PASSWORD, PASSWORD2)));
}

GestoreEmail OpzioniEmail::getGestore()
{
    GestoreEmail gestore;
    impostaOpzioni(gestore);
    return gestore;
}

QString OpzioniEmail::getServerAttuale()
{
    return Preferenze::getPreferenzaString(inUso(SERVER, SERVER2));
}

QList<SoggettoEmail> OpzioniEmail::getCopiaDemo()
{
    if (!Preferenze::getPreferenzaBoolean(Definizioni::DEMO))
        return {};
    return {SoggettoEmail(u"Velmora"_s, Installazione::EMAIL_VELMORA)};
}
