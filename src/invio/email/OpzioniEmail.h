#pragma once

#include "common/preferenze/Chiave.h"
#include "common/rete/SoggettoEmail.h"

#include <QList>

class GestoreEmail;

/// The account's two sets of SMTP settings, of which one is in use.
class OpzioniEmail
{
public:
    CHIAVE_TESTO(MITTENTE, u"", "MittenteEmail");
    CHIAVE_TESTO(SERVER, u"", "ServerEmail");
    CHIAVE_INTERO(PORTA, 0, "PortaEmail");
    CHIAVE_SI_NO(SSL, false, "SSLEmail");
    CHIAVE_TESTO(UTENTE, u"", "UtenteEmail");
    CHIAVE_TESTO(PASSWORD, u"", "PasswordEmail");
    CHIAVE_TESTO(MITTENTE2, u"", "MittenteEmail2");
    CHIAVE_TESTO(SERVER2, u"", "ServerEmail2");
    CHIAVE_INTERO(PORTA2, 0, "PortaEmail2");
    CHIAVE_SI_NO(SSL2, false, "SSLEmail2");
    CHIAVE_TESTO(UTENTE2, u"", "UtenteEmail2");
    CHIAVE_TESTO(PASSWORD2, u"", "PasswordEmail2");

    /// Applies the set in use. Throws when its sender's address is refused.
    static void impostaOpzioni(GestoreEmail &gestore);
    /// A new one with that set applied.
    static GestoreEmail getGestore();
    static QString getServerAttuale();
    /// Who gets a copy of what a demonstration sends; nobody otherwise.
    static QList<SoggettoEmail> getCopiaDemo();
};
