#include "control/ordini/GestoreShare.h"

#include "control/GanciCatalogo.h"

void GestoreShare::share(const QString &, const ProgressListenerPtr &listener, const QString &)
{
    listener->errore(GanciCatalogo::assente());
}
