#include "views/popups/GestorePopup.h"

#include "views/common/TentaGui.h"

GestorePopup &GestorePopup::getInstance()
{
    static GestorePopup istanza;
    return istanza;
}

GestorePopup *GestorePopup::create(QQmlEngine *, QJSEngine *)
{
    QQmlEngine::setObjectOwnership(&getInstance(), QQmlEngine::CppOwnership);
    return &getInstance();
}

bool GestorePopup::indietro()
{
    if (m_fumetto)
        QMetaObject::invokeMethod(m_fumetto, "close");
    else if (Popup *popup = getUltimo())
        tentaGui(popup, [popup] { popup->tastoIndietro(); });
    else
        return false;
    return true;
}

void GestorePopup::apri(std::unique_ptr<Popup> nuovo)
{
    Popup *popup = nuovo.release();
    popup->setParent(this);
    m_aperti.append(popup);
    connect(popup, &QObject::destroyed, this, [this, popup] { m_aperti.removeOne(popup); });
    Q_EMIT aperto(popup, popup->getPagina());
}
