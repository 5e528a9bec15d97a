#include "views/info/InfoView.h"

#include "common/dispositivo/Properties.h"
#include "common/preferenze/Installazione.h"
#include "control/ciclo/FunzioniNative.h"
#include "views/Schermate.h"

#include <QUrl>

bool InfoView::isContattiVisibili() const
{
    return !Properties::getInstance()->isIos();
}

QString InfoView::getEmail() const
{
    return Installazione::EMAIL_INFORMAZIONI;
}

QString InfoView::getSito() const
{
    return QUrl(QString(Installazione::SERVER_SITO)).host();
}

void InfoView::scrivi()
{
    FunzioniNative::email(Installazione::EMAIL_INFORMAZIONI);
}

void InfoView::apriSito()
{
    FunzioniNative::inviaRichiesta(Installazione::SERVER_SITO);
}

SCHERMATA(InfoView, "InfoPage");
