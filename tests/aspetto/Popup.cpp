// The popups that the whole application shares.
#include "Scene.h"
#include "common/testi/MCatalogo.h"
#include "views/Toast.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"

using namespace Qt::StringLiterals;

SCENA(popup_ok)
{
    Scene::mostraHome();
    PopupOk::apriPopupOk(M::m(MCatalogo::LOGIN_ERRORE));
}

SCENA(popup_ok_lungo)
{
    Scene::mostraHome();
    PopupOk::apriPopupOk(QStringList(20, M::m(MCatalogo::SYNC_INIZIALE)).join(u'\n'));
}

SCENA(popup_sino)
{
    Scene::mostraHome();
    PopupSiNo::apriPopupSiNo(M::m(MCatalogo::SYNC_INIZIALE), {});
}

SCENA(popup_input)
{
    Scene::mostraHome();
    PopupInput::apriPopupInput(M::m(MCatalogo::LOGIN_ERRORE), {}, u"Rossi"_s);
}

SCENA(toast)
{
    Scene::mostraHome();
    Toast::apriToast(M::m(M::TESTO_COPIATO_APPUNTI));
}
