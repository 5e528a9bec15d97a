#include "views/popups/PopupSync.h"

#include "common/processi/ProgressListenerVuoto.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "sync/HelperSync.h"
#include "views/popups/GestorePopup.h"

#include <QGuiApplication>
#include <QPointer>
#include <QStyleHints>

using T = MCatalogo;

void PopupSync::apriPopupSync(const QString &text)
{
    GestorePopup::getInstance().apri(std::make_unique<PopupSync>(text));
}

PopupSync::PopupSync(const QString &text) : PopupSiNo(text, {}, QStringLiteral("PopupSyncPage"))
{
    HelperSync::inizializza(getListener());
}

void PopupSync::onTriggered(bool si)
{
    if (!m_secondaPressione.hasExpired())
        return;
    if (!si || m_isAvviato) {
        close();
        return;
    }
    m_isAvviato = true;
    m_secondaPressione.setRemainingTime(QGuiApplication::styleHints()->mouseDoubleClickInterval());
    setText(M::m(T::SYNC_AGGIORNAMENTO_IN_CORSO));
    Q_EMIT cambiato();
    HelperSync::sincronizza();
}

/// The download may outlive the popup. Its questions are answered with no.
ProgressListenerPtr PopupSync::getListener()
{
    const QPointer popup(this);
    const auto mostra = [popup](const QString &testo) {
        if (popup)
            popup->setText(testo);
    };
    auto listener = std::make_shared<ProgressListenerVuoto>();
    listener->setFunctionPopupOk(mostra);
    listener->setFunctionErrore([mostra](const Errore &errore) { mostra(errore.messaggio()); });
    listener->setFunctionPercentuale([popup](uint percentuale) {
        if (!popup)
            return;
        popup->m_percentuale = int(percentuale);
        Q_EMIT popup->cambiato();
    });
    listener->setFunctionCompletato([popup] {
        if (popup)
            popup->completato();
    });
    return listener;
}

void PopupSync::completato()
{
    if (!m_isAvviato)
        return;
    m_isCompletato = true;
    m_percentuale = 100;
    setText(M::m(T::RIPRISTINO_OPERAZIONE_COMPLETATA));
    Q_EMIT cambiato();
}
