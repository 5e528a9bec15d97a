#include "views/invio/SchermataInvio.h"

#include "common/HelperString.h"
#include "common/eccezioni/Errore.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "views/popups/PopupOk.h"

#include <QPointer>

using namespace Qt::StringLiterals;
using T = MCatalogo;

void SchermataInvio::registra(const QString &messaggio)
{
    m_messaggi.prepend(messaggio);
    if (m_messaggi.size() > m_massimo)
        m_messaggi.removeLast();
    Q_EMIT messaggiChanged();
}

bool SchermataInvio::avvisaDemo(int &numeroTentativi)
{
    constexpr int AVVISI = 3;
    if (numeroTentativi >= AVVISI || OperazioniPianificateCatalogo::getInstance()->isApplicazioneAttiva())
        return false;
    ++numeroTentativi;
    PopupOk::apriPopupOk(HelperString::rimpiazzaPrimo(M::m(T::INVIO_DESTINATARIO_DEMO), "[addr]"_L1,
                                                      Preferenze::getPreferenzaString(Definizioni::DESTINATARIO)));
    return true;
}

std::function<void(const Errore &)> SchermataInvio::getSuErrore()
{
    return [vista = QPointer(this)](const Errore &errore) {
        if (vista)
            vista->fallito(errore);
        else
            PopupOk::apriPopupOk(M::m(T::INVIO_ERRORE) + ": "_L1 + errore.messaggio());
    };
}
