#pragma once

#include <QString>

struct MessaggioEmail;

/// The SMTP dialogue of one message, by libcurl. It blocks, so it belongs on another thread; it never sees, and so
/// never reports, a line of our own side.
class ClientSMTP
{
public:
    struct Server
    {
        QString host;
        uint porta = 0;
        bool isTLS = false;
        QString utente;
        QString password;
    };
    enum class Fine {
        Accettato,
        AccessoNegato,
        ComandoRifiutato,
        SenzaSaluto, ///< something answers, but not as a mail server that we can trust
        Interrotto, ///< no connection, or it broke
    };
    struct Risultato
    {
        Fine fine = Fine::Interrotto;
        QString descrizione;
        QString rifiutato; ///< the recipient that the refused command was about, "" for any other command
        bool isAutenticato = false;
        bool isDatiRichiesti = false;
    };

    /// To be called on the application's thread before the others. Throws when there is no library.
    static void prepara();
    static bool isTLSDisponibile();
    static Risultato spedisci(const Server &server, const MessaggioEmail &messaggio);

private:
    class Dialogo;
};
