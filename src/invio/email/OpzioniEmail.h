#pragma once

#include "common/preferenze/Chiave.h"
#include "common/rete/SoggettoEmail.h"

#include <QList>

class GestoreEmail;

/// The account's two sets of SMTP settings, of which one is in use.
class OpzioniEmail
{
public:
    CHIAVE_COME(MITTENTE, "MittenteEmail");
    CHIAVE_COME(SERVER, "ServerEmail");
    CHIAVE_COME(PORTA, "PortaEmail");
    CHIAVE_COME(SSL, "SSLEmail");
    CHIAVE_COME(UTENTE, "UtenteEmail");
    CHIAVE_COME(PASSWORD, "PasswordEmail");
    CHIAVE_COME(MITTENTE2, "MittenteEmail2");
    CHIAVE_COME(SERVER2, "ServerEmail2");
    CHIAVE_COME(PORTA2, "PortaEmail2");
    CHIAVE_COME(SSL2, "SSLEmail2");
    CHIAVE_COME(UTENTE2, "UtenteEmail2");
    CHIAVE_COME(PASSWORD2, "PasswordEmail2");

    /// Applies the set in use. Throws when its sender's address is refused.
    static void impostaOpzioni(GestoreEmail &gestore);
    /// A new one with that set applied.
    static GestoreEmail getGestore();
    static QString getServerAttuale();
    /// Who gets a copy of what a demonstration sends; nobody otherwise.
    static QList<SoggettoEmail> getCopiaDemo();
};
