#include "views/Toast.h"

Toast &Toast::getInstance()
{
    static Toast istanza;
    return istanza;
}

Toast *Toast::create(QQmlEngine *, QJSEngine *)
{
    QQmlEngine::setObjectOwnership(&getInstance(), QQmlEngine::CppOwnership);
    return &getInstance();
}

void Toast::apriToast(const QString &testo, int secondi)
{
    Q_EMIT getInstance().aperto(testo, secondi);
}
