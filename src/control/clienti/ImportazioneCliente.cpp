#include "control/clienti/ImportazioneCliente.h"

#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/Esito.h"
#include "common/rete/HelperJSON.h"
#include "common/rete/HelperURL.h"
#include "objects/clienti/Soggetto.h"

#include <QJsonArray>

using namespace Qt::StringLiterals;

namespace {
/// Services write postcodes and house numbers as numbers, too.
QString getTestoImportato(const QJsonValue &valore)
{
    return valore.isDouble() ? HelperNumber::getTesto(valore.toDouble()) : valore.toString();
}

void leggiContatto(Soggetto &cliente, const QJsonObject &contatto)
{
    const QString email = getTestoImportato(contatto.value("emailaddress"_L1));
    const QString numero = getTestoImportato(contatto.value("phonenumber"_L1));
    const QString tipo = contatto.value("typology"_L1).toObject().value("description"_L1).toString();
    if (!email.isEmpty())
        cliente.setEmail(email);
    if (numero.isEmpty())
        return;
    if (tipo.isEmpty() || tipo == "PHONE"_L1)
        cliente.setTelefono(numero);
    else if (tipo == "MOBILE"_L1)
        cliente.setCellulare(numero);
}

void leggiAzienda(Soggetto &cliente, const QJsonObject &azienda)
{
    const auto leggi = [&](QLatin1StringView membro, const auto &imposta) {
        if (const QJsonValue valore = azienda.value(membro); !valore.isNull() && !valore.isUndefined())
            (cliente.*imposta)(getTestoImportato(valore));
    };
    leggi("city"_L1, &Soggetto::setComune);
    leggi("country"_L1, &Soggetto::setNazione);
    leggi("fullName"_L1, &Soggetto::setDenominazione);
    leggi("province"_L1, &Soggetto::setProvincia);
    leggi("street"_L1, &Soggetto::setIndirizzo);
    if (const QString civico = getTestoImportato(azienda.value("streetNumber"_L1)); !civico.isNull())
        cliente.setIndirizzo(cliente.getIndirizzo() + u' ' + civico);
    leggi("zipCode"_L1, &Soggetto::setCap);
    for (const QJsonValue &contatto : azienda.value("contacts"_L1).toArray())
        leggiContatto(cliente, contatto.toObject());
}
} // namespace

void ImportazioneCliente::importaWeb(const QString &identificativo, const std::shared_ptr<Soggetto> &cliente,
                                     const ProgressListenerPtr &listener)
{
    const QString indirizzo = Preferenze::getPreferenzaString(Definizioni::CLIENTI_IMPORTA_WEB_URL);
    if (indirizzo.isEmpty())
        return;
    RichiestaURL richiesta;
    richiesta.richiesta.setUrl(QUrl(HelperString::rimpiazzaPrimo(
        indirizzo, "[id]"_L1, QString::fromLatin1(QUrl::toPercentEncoding(identificativo)))));
    // The access is for this service alone.
    richiesta.richiesta.setAttribute(QNetworkRequest::RedirectPolicyAttribute,
                                     QNetworkRequest::SameOriginRedirectPolicy);
    const QString accesso = Preferenze::getPreferenzaString(Definizioni::CLIENTI_IMPORTA_WEB_BEARER);
    if (!accesso.isEmpty())
        richiesta.richiesta.setRawHeader("X-AUTH-DOVAVIREVAV", "Basic " + accesso.toUtf8());

    Esito risposta;
    risposta.errore([listener](const Errore &errore) { listener->errore(errore); });
    risposta.dati<QJsonValue>([cliente, listener](const QJsonValue &azienda) {
        if (!azienda.isObject())
            throw Errore(u"Risposta nulla"_s);
        leggiAzienda(*cliente, azienda.toObject());
        listener->setDati(cliente);
    });
    HelperURL(HelperJSON::crea(risposta)).getStringdaRequest(richiesta);
}
