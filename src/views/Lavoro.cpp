#include "views/Lavoro.h"

#include "common/eccezioni/Errore.h"
#include "views/common/SeVive.h"
#include "views/popups/PopupOk.h"

Esito Lavoro::inizia()
{
    return Esito(this).popupOk(&PopupOk::apriSeDetto).errore(iniziaSenzaEsito());
}

Esito Lavoro::iniziaOvunque()
{
    return Esito().popupOk(&PopupOk::apriSeDetto).errore(iniziaSenzaEsito());
}

Lavoro::Fallito Lavoro::iniziaSenzaEsito()
{
    conta(1);
    const std::shared_ptr<void> pegno(nullptr, seVive(this, [this](void *) { conta(-1); }));
    return [pegno](const Errore &errore) { PopupOk::apriSeDetto(errore.messaggio()); };
}

void Lavoro::conta(int quanti)
{
    m_inCorso += quanti;
    Q_EMIT inCorsoChanged();
}
