#include "views/ponte/PonteGUISchermi.h"

#include "views/StackScreenNavigatorCatalogo.h"
#include "views/Toast.h"
#include "views/ponte/Rotazione.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupBivio.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"
#include "views/popups/PopupSync.h"

#include <QQuickItem>
#include <QQuickWindow>

PonteGUISchermi *PonteGUISchermi::getInstallato()
{
    return isInstallato() ? dynamic_cast<PonteGUISchermi *>(&getInstance()) : nullptr;
}

void PonteGUISchermi::popupOk(QObject *, const QString &testo, int secondi, const Seguito &seguito)
{
    if (secondi > 0)
        PopupOk::setSecondi(secondi);
    PopupOk::apriPopupOk(testo, seguito);
}

void PonteGUISchermi::popupSiNo(QObject *, const QString &testo, const RispostaSiNo &risposta)
{
    PopupSiNo::apriPopupSiNo(testo, risposta);
    GestorePopup::getInstance().getUltimo()->setDaLeggere(); // nobody has led to it
}

void PonteGUISchermi::popupBivio(QObject *, const QString &testo, const RispostaSiNo &risposta)
{
    PopupBivio::apri(testo, risposta);
    GestorePopup::getInstance().getUltimo()->setDaLeggere();
}

void PonteGUISchermi::popUpInput(QObject *, const QString &domanda, const ProgressListenerPtr &listener)
{
    PopupInput::apriPopupInput(domanda, listener);
}

void PonteGUISchermi::mostraPopupSync(QObject *, const QString &testo)
{
    PopupSync::apriPopupSync(testo);
}

void PonteGUISchermi::toast(const QString &testo, int secondi, QObject *)
{
    Toast::apriToast(testo, secondi == 0 ? Toast::TEMPO_VISUALIZZAZIONE : secondi);
}

void PonteGUISchermi::mostraViewOrdine(QObject *vista)
{
    if (auto *casa = dynamic_cast<ApreOrdine *>(vista))
        casa->apriOrdine();
}

QString PonteGUISchermi::getActiveView()
{
    return StackScreenNavigatorCatalogo::getInstance().getActiveScreenID();
}

QWindow *PonteGUISchermi::getWindow(QObject *vista)
{
    // A screen that is shown belongs to its page.
    const auto *pagina = vista ? qobject_cast<QQuickItem *>(vista->parent()) : nullptr;
    return pagina ? pagina->window() : nullptr;
}

void PonteGUISchermi::bloccaRotazione()
{
    Rotazione::setAutomatica(false);
}

void PonteGUISchermi::sbloccaRotazione()
{
    Rotazione::setAutomatica(true);
}

QString PonteGUISchermi::getRotazione()
{
    return Rotazione::getCorrente();
}

QString PonteGUISchermi::ruota()
{
    return Rotazione::avanza();
}
