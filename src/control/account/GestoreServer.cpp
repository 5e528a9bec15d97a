#include "control/account/GestoreServer.h"

#include "common/preferenze/Preferenze.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/rete/HelperURL.h"
#include "control/GanciCatalogo.h"

#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

namespace {
/// The object of a reply; throws the error that the reply is or holds.
QJsonObject leggi(const std::any &dati, const QString &descrizione)
{
    const auto *testo = std::any_cast<QString>(&dati);
    if (!testo)
        throw Errore("Risposta "_L1 + descrizione + " non stringa"_L1);
    if (testo->trimmed() == u"null")
        throw Errore("Risposta "_L1 + descrizione + " non valida"_L1);
    QJsonParseError lettura;
    const QJsonObject oggetto = QJsonDocument::fromJson(testo->toUtf8(), &lettura).object();
    if (lettura.error != QJsonParseError::NoError)
        throw Errore(lettura.errorString(), lettura.error);
    if (const QString errore = oggetto.value("err"_L1).toString(); !errore.isEmpty())
        throw Errore(errore);
    return oggetto;
}
} // namespace

QString GestoreServer::getAziendaCorrente()
{
    return Preferenze::getPreferenzaString(Definizioni::CIFRATURA_ID_AZIENDA);
}

void GestoreServer::getRichiestaJsonGenerica(const QString &url, QStringList chiavi, QStringList valori,
                                             const QString &descrizione,
                                             const std::function<void(const QJsonObject &)> &suDati,
                                             const std::function<void(const Errore &)> &suErrore)
{
    GanciCatalogo::get().parametriAutenticazione(chiavi, valori);
    const auto listener = std::make_shared<ProgressListenerVuoto>();
    listener->setAzzeraAutomaticamente(true); // an error status is told twice
    listener->setFunctionErrore(suErrore);
    listener->setFunctionSetDati([=](const std::any &dati) {
        QJsonObject oggetto;
        try {
            oggetto = leggi(dati, descrizione);
        } catch (const Errore &errore) {
            suErrore(errore);
            return;
        }
        suDati(oggetto);
    });
    HelperURL(listener).getStringdaParametriPOST(url, chiavi, valori);
}
