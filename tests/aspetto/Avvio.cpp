// The splash screen, and what only some devices meet: several companies, a forced login, a notification.
#include "Scene.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/GestoreAccount.h"
#include "objects/articoli/Articolo.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/login/LoginGroup.h"
#include "views/popups/PopupNotifica.h"

using namespace Qt::StringLiterals;

SCENA(splash)
{
    Scene::mostraFoglio(u"Splash.qml"_s);
}

SCENA(popup_login)
{
    Scene::mostraHome();
    LoginGroup::apriPopup();
}

SCENA(popup_notifica)
{
    Scene::mostraHome();
    PopupNotifica::apriPopup(u"Appuntamento con Ferramenta Rossi, martedì 12 maggio alle 15:30"_s);
}

SCENA(login_aziende)
{
    const QStringList nomi{u"mario@acme"_s, u"mario.rossi@ferramenta-fratelli-bianchi"_s, u"rossi@dolciaria"_s};
    for (const QString &nome : nomi) {
        Account account;
        account.setNomeUtente(nome);
        account.descrizione = nome;
        account.suffisso = QString(nome).replace(u'@', u'_');
        Preferenze::setPreferenzaGlobale(u"ACCOUNTS"_s + QString::number(nomi.indexOf(nome)), account.toString());
    }
    GestoreAccount::cambiaAccount(GestoreAccount::getLoginEsistenti().at(1));
    StackScreenNavigatorCatalogo::getInstance().avvia(u"loginView"_s);
}

SCENA(scelta_azienda)
{
    for (const QString &azienda : {u"Acme"_s, u"Dolciaria Toscana"_s, u"Ferramenta Fratelli Bianchi"_s}) {
        Articolo articolo;
        articolo.setCodice(azienda);
        articolo.setCategoria(azienda);
        articolo.salva();
    }
    StackScreenNavigatorCatalogo::getInstance().avvia(u"selezionaAziendaView"_s);
}

SCENA(login_singolo)
{
    PreferenzeStatiche::isLoginMultiplo = false;
    Preferenze::setPreferenzaBoolean(Definizioni::IS_LOGOUT_POSSIBILE, true);
    StackScreenNavigatorCatalogo::getInstance().avvia(u"loginView"_s);
}
