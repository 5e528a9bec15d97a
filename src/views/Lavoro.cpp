#include "views/Lavoro.h"

#include "common/eccezioni/Errore.h"
#include "views/common/SeVive.h"
#include "views/popups/PopupOk.h"

Esito Lavoro::inizia(const std::function<void()> &dopoErrore)
{
    return Esito(this)
        .popupOk(&PopupOk::apriSeDetto)
        .errore([mostra = iniziaSenzaEsito(), dopoErrore](const Errore &errore) {
            mostra(errore);
            if (dopoErrore)
                dopoErrore();
        });
}

Lavoro::Fallito Lavoro::iniziaSenzaEsito()
{
    conta(1);
    const std::shared_ptr<void> pegno(nullptr, seVive(this, [this](void *) { conta(-1); }));
    return [pegno](const Errore &errore) { PopupOk::apriErrore(errore); };
}

void Lavoro::conta(int quanti)
{
    m_inCorso += quanti;
    Q_EMIT inCorsoChanged();
}
