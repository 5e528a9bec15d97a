#include "views/popups/PopupSync.h"

#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "sync/HelperSync.h"
#include "views/popups/GestorePopup.h"

#include <QGuiApplication>
#include <QStyleHints>

using T = MCatalogo;

void PopupSync::apriPopupSync(const QString &text)
{
    GestorePopup::apri<PopupSync>(text);
}

PopupSync::PopupSync(const QString &text) : PopupSiNo(text, {}, QStringLiteral("PopupSyncPage"))
{
    setDaLeggere();
    HelperSync::inizializza(nuovoListener());
}

void PopupSync::onTriggered(bool si)
{
    if (!m_secondaPressione.hasExpired())
        return;
    if (!si || m_isAvviato) {
        close();
        return;
    }
    HelperSync::inizializza(nuovoListener()); // again: a login over the question may have led to another account
    m_isAvviato = true;
    setText(M::m(T::SYNC_AGGIORNAMENTO_IN_CORSO));
    Q_EMIT cambiato();
    HelperSync::setListener(nuovoListener());
    HelperSync::sincronizza();
    // Counted from here: a second press that came while the download began is only heard now.
    m_secondaPressione.setRemainingTime(QGuiApplication::styleHints()->mouseDoubleClickInterval());
}

/// Gives back the picture worker, which was switched off for this download alone, unless a screen has taken over.
void PopupSync::closeAnimationComplete()
{
    if (HelperSync::isListener(m_listener))
        HelperSync::disconnect();
}

/// The download may outlive the popup. Its questions are answered with no.
ProgressListenerPtr PopupSync::nuovoListener()
{
    m_listener = Esito(this)
                     .popupOk([this](const QString &testo) { setText(testo); })
                     .percentuale([this](uint percentuale) {
                         m_percentuale = int(percentuale);
                         Q_EMIT cambiato();
                     })
                     .errore([this](const Errore &errore) { setText(errore.messaggio()); })
                     .completato([this] { completato(); });
    return m_listener;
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
