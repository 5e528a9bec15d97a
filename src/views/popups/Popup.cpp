#include "views/popups/Popup.h"

#include "views/Schermate.h"
#include "views/common/TentaGui.h"

#include <QTimer>

Popup::Popup(const QString &pagina) : m_pagina(Schermate::getPagina(pagina))
{ }

void Popup::close()
{
    if (m_isChiuso)
        return;
    m_isChiuso = true;
    Q_EMIT chiuso();
    QTimer::singleShot(DURATA_CHIUSURA, this, [this] {
        tentaGui(this, [this] { closeAnimationComplete(); });
        Q_EMIT rimosso();
        deleteLater();
    });
}

void Popup::tastoIndietro()
{
    if (!m_isChiuso)
        backButton();
}
