#include "control/ciclo/GestoreNotifichePush.h"
#include "views/Schermate.h"
#include "views/impostazioni/ImpostazioniModuloView.h"
#include "views/impostazioni/VociImpostazioni.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"

#include <QPointer>

using namespace vociimpostazioni;

using namespace Qt::StringLiterals;

namespace {
constexpr VoceModulo VOCI_NOTIFICHE[] = {
    interruttore(
        u"checkNotificheGlobale", T::IMPOSTAZIONI_NOTIFICHE_GLOBALE,
        {.chiave = D::NOTIFICHE_PUSH_G, .predefinito = acceso(), .isGlobale = true, .scrittura = Scrittura::Subito}),
    interruttore(u"checkNotificheLogin", T::IMPOSTAZIONI_NOTIFICHE_LOGIN,
                 {.chiave = D::NOTIFICHE_PUSH_ISCRIVI_LOGIN_G, .predefinito = acceso(), .isGlobale = true}),
    gruppo(u"", azione(u"buttonRigeneraToken", T::IMPOSTAZIONI_NOTIFICHE_RIGENERA_TOKEN)),
    azione(u"buttonRigeneraTopic", T::IMPOSTAZIONI_NOTIFICHE_RIGENERA_TOPIC),
};

void mostraRispostaPush(const QString &testo)
{
    PopupOk::apriPopupOk(testo);
}

void accogliTokenPush(const QString &token)
{
    mostraRispostaPush(token.isEmpty() ? token : u"***"_s); // whoever reads it can write to this device
    GestoreNotifichePush::salvaToken(token);
}

/// Whether the device gets push messages, and the renewal of its registration.
class ImpostazioniNotificheView : public ImpostazioniModuloView
{
public:
    ImpostazioniNotificheView() : ImpostazioniModuloView(T::IMPOSTAZIONI_NOTIFICHE_TITLE, VOCI_NOTIFICHE, Ricarica::Si)
    { }

protected:
    void carica() override
    {
        getCampo(u"buttonRigeneraTopic").setAttivo(Preferenze::getPreferenzaBoolean(D::LOGIN_MULTIPLO));
        quando(u"checkNotificheGlobale", confermaSpegnimento);
        quando(u"buttonRigeneraToken", [](CampoModulo &) {
            GestoreNotifichePush::getInstance()->rigeneraToken(accogliTokenPush, mostraRispostaPush);
        });
        quando(u"buttonRigeneraTopic",
               [](CampoModulo &) { GestoreNotifichePush::registraIscriviAsincrono(mostraRispostaPush); });
    }

private:
    static void confermaSpegnimento(CampoModulo &globale)
    {
        if (globale.isAcceso())
            return;
        PopupSiNo::apriPopupSiNo(M::m(T::NOTIFICHE_DISATTIVA), [globale = QPointer(&globale)](bool si) {
            const auto ignora = [](const QString &) {};
            if (si) // nobody knows the new token, so nothing reaches the device any more
                GestoreNotifichePush::getInstance()->rigeneraToken(ignora, ignora);
            else if (globale)
                globale->setAcceso(true);
        });
    }
};
} // namespace

SCHERMATA(ImpostazioniNotificheView, "ImpostazioniModuloPage");
