#include "views/popups/Popup.h"

#include "views/Schermate.h"
#include "views/common/TentaGui.h"

#include <QTimer>

Popup::Popup(const QString &pagina) : m_pagina(Schermate::getPagina(pagina))
{ }

bool Popup::close()
{
    if (std::exchange(m_isChiuso, true))
        return false;
    Q_EMIT chiuso();
    QTimer::singleShot(DURATA_CHIUSURA, this, [this] {
        tentaGui(this, [this] { closeAnimationComplete(); });
        Q_EMIT rimosso();
        deleteLater();
    });
    return true;
}

void Popup::tastoIndietro()
{
    if (!m_isChiuso)
        backButton();
}
