#include "views/popups/GestorePopup.h"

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

void GestorePopup::apri(std::unique_ptr<Popup> nuovo)
{
    Popup *popup = nuovo.release();
    popup->setParent(this);
    m_aperti.append(popup);
    connect(popup, &QObject::destroyed, this, [this, popup] { m_aperti.removeOne(popup); });
    Q_EMIT aperto(popup, popup->getPagina());
}
