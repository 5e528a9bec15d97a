#include "common/rete/GuastoRete.h"

#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"

#include <QRegularExpression>

Errore GuastoRete::spiega(const Errore &errore)
{
    // Not a status, a damaged reply, or a file of ours that can't be read.
    static const QRegularExpression muto(
        QStringLiteral("\\AError #2032: (connection|host not found|no data|transfer failed)"));
    if (!errore.messaggio().contains(muto))
        return errore;
    return Errore(M::m(MCatalogo::LOGIN_TIMEOUT) + QChar::LineFeed + errore.messaggio(), errore.numero());
}
