#include "common/rete/GuastoRete.h"

#include "common/rete/HelperURL.h"

#include <QLoggingCategory>

Q_LOGGING_CATEGORY(diarioRete, "zelvo.rete")

Errore GuastoRete::spiega(const QString &frase, int numero, const QString &causa, const QUrl &url)
{
    qCWarning(diarioRete).noquote() << causa << HelperURL::getIndirizzoMostrabile(url.toString());
    return Errore(frase, numero);
}
