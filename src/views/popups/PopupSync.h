#pragma once

#include "common/processi/ProgressListener.h"
#include "views/popups/PopupSiNo.h"

#include <QDeadlineTimer>

/// Asks whether to download the company's data now, and then shows how far the download is. Who closes it does not stop
/// the download.
class PopupSync : public PopupSiNo
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by GestorePopup")
    Q_PROPERTY(bool isAvviato MEMBER m_isAvviato NOTIFY cambiato)
    Q_PROPERTY(bool isCompletato MEMBER m_isCompletato NOTIFY cambiato)
    Q_PROPERTY(int percentuale MEMBER m_percentuale NOTIFY cambiato)

public:
    static void apriPopupSync(const QString &text);

    explicit PopupSync(const QString &text);

Q_SIGNALS:
    void cambiato();

protected:
    void onTriggered(bool si) override;
    void closeAnimationComplete() override;

private:
    ProgressListenerPtr nuovoListener();
    void completato();

    ProgressListenerPtr m_listener;
    QDeadlineTimer m_secondaPressione; ///< until then a press on the button still means yes
    bool m_isAvviato = false;
    bool m_isCompletato = false;
    int m_percentuale = 0;
};
