#include "views/popups/PopupOk.h"

#include "common/eccezioni/Errore.h"
#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"

#include <QTimer>

using namespace Qt::StringLiterals;

void PopupOk::apriPopupOk(const QString &text, Handler handler)
{
    GestorePopup::apri<PopupOk>(text, std::move(handler));
}

void PopupOk::apriSeDetto(const QString &text)
{
    if (!text.isEmpty())
        apriPopupOk(text);
}

void PopupOk::apriErrore(const std::exception &errore)
{
    apriPopupOk(Errore::da(errore).messaggio());
}

PopupOk::PopupOk(const QString &text, Handler handler)
    : Popup(u"PopupOkPage"_s), m_text(text), m_handler(std::move(handler))
{
    setDaLeggere();
    const int secondi = std::exchange(s_secondi, 0);
    if (secondi <= 0)
        return;
    m_isOkAttivo = false;
    QTimer::singleShot(secondi * 1000, this, [this] {
        m_isOkAttivo = true;
        Q_EMIT okAttivoChanged();
    });
}

void PopupOk::ok()
{
    if (m_isOkAttivo && close() && m_handler)
        tentaGui(this, m_handler);
}
