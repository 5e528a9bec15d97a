#pragma once

#include "common/rete/SoggettoEmail.h"

#include <QList>

/// The one check of e-mail addresses, and the recipient lists that settings hold.
class HelperMail
{
public:
    /// The entries of "name=address;address;...", without blanks around them.
    static QStringList getVoci(const QString &elenco);
    /// From one entry. Throws the user's text when its address is refused.
    static SoggettoEmail getDestinatario(const QString &voce);
    /// From a whole list. What is no good entry is left out, and why is told to who asks.
    static QList<SoggettoEmail> getDestinatari(const QString &elenco, QStringList *rifiuti = nullptr);
    /// The address without what was copied around it. Throws the user's text when it is refused.
    static QString getIndirizzo(const QString &digitato);
    /// The same for one that must stay as it is. An empty one is accepted, a null one is not.
    static void controllaIndirizzoMail(const QString &indirizzo);
    /// A name or a subject with blanks for control characters: they would write headers, or have the mail refused.
    static QString inUnaRiga(QString testo);
};
