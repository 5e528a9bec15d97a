#include "views/Toast.h"

Toast &Toast::getInstance()
{
    static Toast istanza;
    return istanza;
}

void Toast::apriToast(const QString &testo, int secondi)
{
    Q_EMIT getInstance().aperto(testo, secondi);
}
