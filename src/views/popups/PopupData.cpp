#include "views/popups/PopupData.h"

#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"

void PopupData::apriPopupData(QObject *origine, std::function<void()> handler, qint64 inizio)
{
    GestorePopup::apri<PopupData>(origine, std::move(handler), inizio);
}

PopupData::PopupData(QObject *origine, std::function<void()> handler, qint64 inizio)
    : PopupFumetto(QStringLiteral("PopupDataPage"), origine), m_selettore(inizio)
{
    connect(this, &Popup::chiuso, this, [this, handler = std::move(handler)] {
        value = m_selettore.getData();
        tentaGui(this, handler);
    });
}

void PopupDataSiNo::apriPopupDataSiNo(QObject *origine, std::function<void()> handler, qint64 inizio, bool isConOra)
{
    GestorePopup::apri<PopupDataSiNo>(origine, std::move(handler), inizio, isConOra);
}

PopupDataSiNo::PopupDataSiNo(QObject *origine, std::function<void()> handler, qint64 inizio, bool isConOra)
    : PopupFumetto(QStringLiteral("PopupDataSiNoPage"), origine), m_selettore(inizio, isConOra),
      m_handler(std::move(handler))
{ }

void PopupDataSiNo::ok()
{
    if (isChiuso())
        return;
    value = m_selettore.getData();
    close();
    tentaGui(this, m_handler);
}
