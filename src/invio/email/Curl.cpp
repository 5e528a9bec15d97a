#include "invio/email/Curl.h"

#include "common/eccezioni/Errore.h"

#include <QLibrary>

#if defined(Q_OS_LINUX) && !defined(Q_OS_ANDROID)
static QFunctionPointer trovaInCurl(const char *nome)
{
    static QLibrary libreria(QStringLiteral("curl"), 4);
    if (const QFunctionPointer funzione = libreria.resolve(nome))
        return funzione;
    throw Errore(libreria.errorString());
}
#define INDIRIZZO_CURL(nome) reinterpret_cast<decltype(nome)>(trovaInCurl("curl_" #nome)),
#else
#define INDIRIZZO_CURL(nome) &curl_##nome,
#endif

const Curl &Curl::get()
{
    static const Curl curl{FUNZIONI_CURL(INDIRIZZO_CURL)};
    return curl;
}
