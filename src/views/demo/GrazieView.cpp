#include "views/demo/GrazieView.h"

#include "common/testi/MCatalogo.h"
#include "control/ciclo/FunzioniNative.h"
#include "views/Schermate.h"

SCHERMATA(GrazieView, "GraziePage");

void GrazieView::apriInformazioni()
{
    FunzioniNative::aprisito(M::m(MCatalogo::GRAZIE_URL));
}
