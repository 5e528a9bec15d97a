#include "views/home/WelcomeView.h"

#include "control/account/Modalita.h"
#include "views/Schermate.h"

SCHERMATA(WelcomeView, "WelcomePage");

void WelcomeView::ok()
{
    dispatchEvent(Modalita::isModalitaAgente() ? GO_HOME : GO_HOME_CLIENTI);
}
