#include "common/rete/GuastoRete.h"

#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"

#include <QRegularExpression>

Errore GuastoRete::spiega(const Errore &errore)
{
    // Not a status, a damaged reply, or a file of ours that can't be read.
    static const QRegularExpression muto(
        QStringLiteral("\\AError #2032: (connection|host not found|no data|transfer failed)"));
    const bool isInsicuro = errore.messaggio().startsWith(QLatin1StringView("Security error: no secure connection"));
    if (!isInsicuro && !errore.messaggio().contains(muto))
        return errore;
    const Chiave spiegazione = isInsicuro ? M::HELPERURL_NON_SICURA : MCatalogo::LOGIN_TIMEOUT;
    return Errore(M::m(spiegazione) + QChar::LineFeed + errore.messaggio(), errore.numero());
}
