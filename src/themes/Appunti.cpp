#include "themes/Appunti.h"

#include "common/testi/M.h"
#include "views/Toast.h"

#include <QClipboard>
#include <QGuiApplication>

void Appunti::copia(const QString &testo)
{
    QGuiApplication::clipboard()->setText(testo);
    Toast::apriToast(M::m(M::TESTO_COPIATO_APPUNTI), 1);
}
