#pragma once

#include <QString>

/// The device's own notifications, shown at a given moment. No service delivers them yet.
class GestoreNotificheLocali
{
public:
    static constexpr bool notificheSupportate = false;

    static void inizializzaNotifiche() { }
    /// Answers the id by which the notification is cancelled, 0 for none.
    static int creaNotifica(const QString & /*titolo*/, const QString & /*testo*/, qint64 /*momento*/) { return 0; }
    static void annullaNotifica(int /*id*/) { }
};
