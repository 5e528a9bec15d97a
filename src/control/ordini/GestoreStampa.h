#pragma once

#include "common/processi/ProgressListener.h"
#include "database/DBObject.h"

/// Prints orders and visits on a portable printer. No printer is supported yet: every print ends with an error.
class GestoreStampa
{
public:
    GestoreStampa() = delete;

    static bool isSupportata() { return false; }
    /// The pattern is the number of a print layout, 0 for the usual one.
    static void stampa(const ListaDi<DBObject> &oggetti, const ProgressListenerPtr &listener, uint pattern = 0);

    static QStringList getMetodi();
    static QString getMetodoCorrente();
    static void setMetodo(const QString &) { }
};
