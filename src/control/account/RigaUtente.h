#pragma once

#include "common/preferenze/Chiave.h"

#include <QMap>

/// The settings that a user's own row brings when he logs in, such as his code. The next user does not inherit them,
/// while what somebody typed, or the company's settings name, holds for him too.
class RigaUtente
{
public:
    static void scrivi(Chiave chiave, const QString &valore);
    /// Another user logs in.
    static void dimentica();
    /// Whether a setting tells who is logged in here, or whose the settings of a backup were: then it stays as it is.
    static bool isIdentita(const QString &chiave, const QMap<QString, QString> &backup);
};
