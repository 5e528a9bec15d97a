#include "control/ciclo/FornitoreInvio.h"

#include "common/eccezioni/Tenta.h"
#include "control/GanciCatalogo.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"

std::shared_ptr<FornitoreInvio> FornitoreInvio::getDellAccount()
{
    OperazioniPianificateCatalogo *ciclo = OperazioniPianificateCatalogo::getInstance();
    return ciclo ? ciclo->getFornitoreInvio() : nullptr;
}

void FornitoreInvio::inviaFile(const ProgressListenerPtr &listener, const QString &file, const QString &oggetto,
                               const QString &testo, const std::shared_ptr<SoggettoEmail> &destinatario,
                               bool inviaAzienda)
{
    tenta(listener, [&] {
        const std::shared_ptr<FornitoreInvio> fornitore = getDellAccount();
        if (!fornitore)
            throw GanciCatalogo::assente();
        fornitore->setListener(listener);
        fornitore->inviaFileSingolo(file, oggetto, testo, destinatario, inviaAzienda);
    });
}
