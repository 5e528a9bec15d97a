#include "invio/email/ClientSMTP.h"

#include "invio/email/Curl.h"
#include "invio/email/MessaggioEmail.h"

#include <QCoreApplication>
#include <QDateTime>
#include <QFile>
#include <QSslCertificate>
#include <QSslConfiguration>
#include <QUrl>

#include <atomic>
#include <optional>

#ifndef Q_OS_WIN // there libcurl's header has it
#include <sys/socket.h>
#endif

using namespace Qt::StringLiterals;

namespace {
constexpr uint PORTA_SMTP = 25;
constexpr long SECONDI_CONNESSIONE = 30;
/// Long: who gives up while the server is still checking a message sends it twice.
constexpr int SECONDI_SILENZIO = 120;
/// Whoever looks at the clock every second was stopped meanwhile.
constexpr int SECONDI_FERMATA = 10;
constexpr long SECONDI_AL_GIORNO = 86'400;
/// Of a reply, by the protocol. The user is shown no more.
constexpr qsizetype RIGA_MASSIMA = 512;

enum CodiceSMTP {
    SALUTO = 220,
    AUTENTICATO = 235,
    FATTO = 250,
    INOLTRATO = 252,
    AVANTI_COI_DATI = 354,
    PRIMO_RIFIUTO = 400
};

/// What the server grants before it hears of the first recipient: our own name, and the sender.
constexpr int PRIMA_DEI_DESTINATARI = 2;

/// The application is ending, and waits for its threads.
std::atomic<bool> s_isChiusura = false;

template<auto Libera>
struct Liberatore
{
    void operator()(auto *risorsa) const { (Curl::get().*Libera)(risorsa); }
};
using ListaCurl = std::unique_ptr<curl_slist, Liberatore<&Curl::slist_free_all>>;

ListaCurl getListaCurl(const QByteArrayList &voci)
{
    curl_slist *lista = nullptr;
    for (const QByteArray &voce : voci)
        lista = Curl::get().slist_append(lista, voce.constData());
    return ListaCurl(lista);
}

size_t leggiAllegato(char *byte, size_t misura, size_t quanti, void *file)
{
    const qint64 letti = static_cast<QFile *>(file)->read(byte, qint64(misura * quanti));
    return letti < 0 ? CURL_READFUNC_ABORT : size_t(letti);
}

int riavvolgiAllegato(void *file, curl_off_t posizione, int origine)
{
    return origine == SEEK_SET && static_cast<QFile *>(file)->seek(posizione) ? CURL_SEEKFUNC_OK : CURL_SEEKFUNC_FAIL;
}
} // namespace

class ClientSMTP::Dialogo
{
public:
    /// The login options are libcurl's.
    Risultato conduci(const Server &server, const MessaggioEmail &messaggio, const char *accesso);
    /// The server wants a login, but of another kind.
    bool isAltroAccesso() const { return m_risultato.fine == Fine::AccessoNegato && m_rifiuto.isEmpty(); }
    /// The application was stopped before the server took any of the message: the library has counted that time, or the
    /// server has.
    bool isDaRipetere() const
    {
        return m_isFermata && !m_risultato.isDatiRichiesti && m_risultato.fine != Fine::AccessoNegato;
    }

private:
    template<class Valore>
    void imposta(CURLoption opzione, Valore valore)
    {
        Curl::get().easy_setopt(m_curl.get(), opzione, valore);
    }
    void impostaServer(const Server &server);
    void impostaCertificati();
    void impostaMessaggio(const MessaggioEmail &messaggio);
    void smettiDiAscoltare();
    static size_t ascolta(char *riga, size_t misura, size_t quanti, void *dialogo);
    static int isDaInterrompere(void *dialogo, curl_off_t, curl_off_t, curl_off_t, curl_off_t inviati);
    Fine getFine(CURLcode esito) const;

    Risultato m_risultato;
    bool m_isSalutato = false;
    int m_concessi = 0; ///< commands that the server has granted
    QString m_rifiuto; ///< the server's last, unless it has accepted something since
    curl_off_t m_inviati = 0; ///< bytes
    qint64 m_secondo = QDateTime::currentSecsSinceEpoch(); ///< the last one that was counted
    int m_silenzio = 0; ///< in seconds
    bool m_isFermata = false;
    char m_errore[CURL_ERROR_SIZE] = {};
    ListaCurl m_destinatari;
    ListaCurl m_intestazioni;
    std::unique_ptr<curl_mime, Liberatore<&Curl::mime_free>> m_parti;
    /// Last: it still talks to the server as it goes.
    std::unique_ptr<CURL, Liberatore<&Curl::easy_cleanup>> m_curl{Curl::get().easy_init()};
};

ClientSMTP::Risultato ClientSMTP::Dialogo::conduci(const Server &server, const MessaggioEmail &messaggio,
                                                   const char *accesso)
{
    if (!m_curl)
        return m_risultato;
    impostaServer(server);
    imposta(CURLOPT_LOGIN_OPTIONS, accesso);
    impostaMessaggio(messaggio);
    imposta(CURLOPT_ERRORBUFFER, m_errore);
    imposta(CURLOPT_HEADERFUNCTION, &Dialogo::ascolta);
    imposta(CURLOPT_HEADERDATA, this);
    imposta(CURLOPT_XFERINFOFUNCTION, &Dialogo::isDaInterrompere);
    imposta(CURLOPT_XFERINFODATA, this);
    imposta(CURLOPT_NOPROGRESS, 0L);
    imposta(CURLOPT_NOSIGNAL, 1L);
    imposta(CURLOPT_QUICK_EXIT, 1L); // who gives up and closes waits for no name server

    const CURLcode esito = Curl::get().easy_perform(m_curl.get());
    isDaInterrompere(this, 0, 0, 0, m_inviati); // after a time-out the library doesn't ask
    smettiDiAscoltare();
    if (esito == CURLE_ABORTED_BY_CALLBACK)
        qstrcpy(m_errore, "server response timeout");
    m_risultato.fine = getFine(esito);
    m_risultato.descrizione =
        m_rifiuto.isEmpty() ? QString::fromUtf8(*m_errore ? m_errore : Curl::get().easy_strerror(esito)) : m_rifiuto;
    if (m_risultato.fine == Fine::ComandoRifiutato && !m_risultato.isDatiRichiesti)
        m_risultato.rifiutato = QString::fromUtf8(messaggio.destinatari.value(m_concessi - PRIMA_DEI_DESTINATARI))
                                    .remove(u'<')
                                    .remove(u'>');
    return m_risultato;
}

void ClientSMTP::Dialogo::impostaServer(const Server &server)
{
    // By its parts, so that a host can't bring a user, a port or a path of its own.
    QUrl url;
    url.setScheme(server.isTLS ? u"smtps"_s : u"smtp"_s);
    url.setHost(server.host.trimmed());
    url.setPort(int(server.porta == 0 ? PORTA_SMTP : server.porta));
    imposta(CURLOPT_URL, url.isValid() && !url.host().isEmpty() ? url.toEncoded().constData() : "");
    imposta(CURLOPT_PROXY, "");
    imposta(CURLOPT_CONNECTTIMEOUT, SECONDI_CONNESSIONE);
    imposta(CURLOPT_SERVER_RESPONSE_TIMEOUT, SECONDI_AL_GIORNO); // isDaInterrompere counts the silence
    if (server.isTLS)
        impostaCertificati();
    if (!server.utente.isEmpty()) {
        imposta(CURLOPT_USERNAME, server.utente.toUtf8().constData());
        imposta(CURLOPT_PASSWORD, server.password.toUtf8().constData());
    }
}

/// Trusts what the rest of the application trusts: on a phone the library finds no authorities by itself.
void ClientSMTP::Dialogo::impostaCertificati()
{
    QByteArray autorita;
    for (const QSslCertificate &certificato : QSslConfiguration::defaultConfiguration().caCertificates())
        autorita += certificato.toPem();
    curl_blob elenco{autorita.data(), size_t(autorita.size()), CURL_BLOB_COPY};
    if (!autorita.isEmpty())
        imposta(CURLOPT_CAINFO_BLOB, &elenco);
}

void ClientSMTP::Dialogo::impostaMessaggio(const MessaggioEmail &messaggio)
{
    m_destinatari = getListaCurl(messaggio.destinatari);
    m_intestazioni = getListaCurl(messaggio.intestazioni);
    m_parti.reset(Curl::get().mime_init(m_curl.get()));

    // Encoded, for a note may be longer than a line of mail can be.
    curl_mimepart *testo = Curl::get().mime_addpart(m_parti.get());
    Curl::get().mime_data(testo, messaggio.testo.constData(), size_t(messaggio.testo.size()));
    Curl::get().mime_type(testo, "text/plain; charset=UTF-8");
    Curl::get().mime_encoder(testo, "quoted-printable");
    for (const MessaggioEmail::Allegato &allegato : messaggio.allegati) {
        curl_mimepart *parte = Curl::get().mime_addpart(m_parti.get());
        Curl::get().mime_data_cb(parte, allegato.file->size(), &leggiAllegato, &riavvolgiAllegato, nullptr,
                                 allegato.file.get());
        Curl::get().mime_headers(parte, getListaCurl(allegato.intestazioni).release(), 1);
        Curl::get().mime_encoder(parte, "base64");
    }
    imposta(CURLOPT_MAIL_FROM, messaggio.mittente.constData());
    imposta(CURLOPT_MAIL_RCPT, m_destinatari.get());
    imposta(CURLOPT_HTTPHEADER, m_intestazioni.get());
    imposta(CURLOPT_MIMEPOST, m_parti.get());
}

/// The outcome is known: a server that never answers the goodbye must not hold it back.
void ClientSMTP::Dialogo::smettiDiAscoltare()
{
#ifdef Q_OS_WIN
    constexpr int IN_ENTRATA = SD_RECEIVE;
#else
    constexpr int IN_ENTRATA = SHUT_RD;
#endif
    curl_socket_t presa = CURL_SOCKET_BAD;
    Curl::get().easy_getinfo(m_curl.get(), CURLINFO_ACTIVESOCKET, &presa);
    if (presa != CURL_SOCKET_BAD)
        ::shutdown(presa, IN_ENTRATA);
}

/// Gets each line of the server.
size_t ClientSMTP::Dialogo::ascolta(char *riga, size_t misura, size_t quanti, void *dialogo)
{
    Dialogo &io = *static_cast<Dialogo *>(dialogo);
    const QByteArray risposta(riga, qsizetype(misura * quanti));
    const int codice = risposta.left(3).toInt();
    const bool isUltima = codice != 0 && risposta.mid(3, 1) != "-"; // a reply may have several lines
    if (isUltima) // what else a server says may never stop
        io.m_silenzio = 0;
    io.m_concessi += isUltima && codice >= FATTO && codice <= INOLTRATO;
    io.m_isSalutato |= codice == SALUTO;
    io.m_risultato.isAutenticato |= codice == AUTENTICATO;
    io.m_risultato.isDatiRichiesti |= codice == AVANTI_COI_DATI;
    if (codice >= PRIMO_RIFIUTO)
        io.m_rifiuto = QString::fromUtf8(risposta.left(RIGA_MASSIMA)).simplified();
    else if (codice == FATTO)
        io.m_rifiuto.clear();
    return misura * quanti;
}

/// Is asked at least once a second. While a phone has stopped the application it isn't, and that time doesn't count.
int ClientSMTP::Dialogo::isDaInterrompere(void *dialogo, curl_off_t, curl_off_t, curl_off_t, curl_off_t inviati)
{
    Dialogo &io = *static_cast<Dialogo *>(dialogo);
    const qint64 secondo = QDateTime::currentSecsSinceEpoch();
    const qint64 passati = secondo - std::exchange(io.m_secondo, secondo);
    io.m_isFermata |= passati > SECONDI_FERMATA;
    if (std::exchange(io.m_inviati, inviati) != inviati)
        io.m_silenzio = 0;
    else if (passati != 0)
        ++io.m_silenzio;
    return s_isChiusura || io.m_silenzio > SECONDI_SILENZIO;
}

ClientSMTP::Fine ClientSMTP::Dialogo::getFine(CURLcode esito) const
{
    switch (esito) {
    case CURLE_OK:
        return Fine::Accettato;
    case CURLE_LOGIN_DENIED:
        return Fine::AccessoNegato;
    case CURLE_URL_MALFORMAT:
    case CURLE_COULDNT_RESOLVE_HOST:
    case CURLE_COULDNT_CONNECT:
        return Fine::Interrotto;
    default:
        if (!m_isSalutato)
            return Fine::SenzaSaluto;
        return m_rifiuto.isEmpty() ? Fine::Interrotto : Fine::ComandoRifiutato;
    }
}

void ClientSMTP::prepara()
{
    [[maybe_unused]] static const bool isPronto = [] {
        const Curl &curl = Curl::get();
        qAddPostRoutine([] { s_isChiusura = true; });
        return curl.global_init(CURL_GLOBAL_DEFAULT) == CURLE_OK;
    }();
}

bool ClientSMTP::isTLSDisponibile()
{
    return Curl::get().version_info(CURLVERSION_NOW)->features & CURL_VERSION_SSL;
}

ClientSMTP::Risultato ClientSMTP::spedisci(const Server &server, const MessaggioEmail &messaggio)
{
    Risultato risultato;
    int riprese = 10; // each follows a stop of its own
    for (const char *accesso : {"AUTH=LOGIN", "AUTH=PLAIN"}) {
        std::optional<Dialogo> dialogo;
        do {
            risultato = dialogo.emplace().conduci(server, messaggio, accesso);
        } while (dialogo->isDaRipetere() && riprese-- > 0);
        if (!dialogo->isAltroAccesso())
            break;
    }
    return risultato;
}
