#include "control/ordini/GestoreTracking.h"

#include "common/EspressioneRegolare.h"
#include "common/preferenze/Preferenze.h"

#include <QUrl>

using namespace Qt::StringLiterals;

QString GestoreTracking::getUrl(const QString &codice)
{
    for (int numero = 1;; ++numero) {
        const QString modello = Preferenze::getPreferenzaString(Definizioni::ORDINE_TRACKING_REGEXS_ + numero);
        if (modello.isEmpty())
            return u""_s;
        const EspressioneRegolare espressione(modello);
        if (!espressione.contiene(codice))
            continue;
        const QString indirizzo = espressione.sostituisciPrimo(
            codice, Preferenze::getPreferenzaString(Definizioni::ORDINE_TRACKING_REGEXR_ + numero));
        // The code comes from a download, and the address is opened.
        const QUrl url(indirizzo);
        const bool isWeb = (url.scheme() == "http"_L1 || url.scheme() == "https"_L1) && !url.host().isEmpty();
        return isWeb ? indirizzo : u""_s;
    }
}
