#include "common/rete/HelperJSON.h"

#include "common/HelperNumber.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/rete/HelperURL.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {

// The platform reads and writes only objects and arrays: any other value travels in an array.
QString scrivi(const QJsonValue &valore)
{
    return QString::fromUtf8(QJsonDocument(QJsonArray{valore}).toJson(QJsonDocument::Compact)).sliced(1).chopped(1);
}

std::optional<QJsonValue> leggi(const QString &testo)
{
    const QJsonArray valori = QJsonDocument::fromJson((u'[' + testo + u']').toUtf8()).array();
    return valori.size() == 1 ? std::optional<QJsonValue>(valori.first()) : std::nullopt;
}

/// Servers write JSON with comments and a comma too many.
QString togliSuperfluo(QString testo)
{
    static const QRegularExpression superfluo(
        uR"(("(?:[^"\\]++|\\.)*+")|//[^\n]*|/\*.*?\*/|,(?=(?:\s|//[^\n]*|/\*.*?\*/)*[\]}]))"_s,
        QRegularExpression::DotMatchesEverythingOption);
    return testo.replace(superfluo, u"\\1"_s);
}

} // namespace

QJsonObject HelperJSON::getObjectDaString(const QString &testo)
{
    return QJsonDocument::fromJson(testo.toUtf8()).object();
}

QString HelperJSON::getValoreDaString(const QString &testo, const QString &chiave, const QString &predefinito)
{
    const QJsonObject oggetto = getObjectDaString(testo);
    const auto membro = oggetto.constFind(chiave);
    if (chiave.isEmpty() || membro == oggetto.constEnd())
        return predefinito;

    const QJsonValue valore = membro.value();
    switch (valore.type()) {
    case QJsonValue::Null:
        return {};
    case QJsonValue::String:
        return u""_s + valore.toString();
    case QJsonValue::Double:
        return HelperNumber::getTesto(valore.toDouble());
    default:
        return scrivi(valore);
    }
}

QString HelperJSON::aggiungiValoreDaString(const QString &testo, const QString &chiave, const QString &valore)
{
    QJsonObject oggetto = getObjectDaString(testo);
    oggetto.insert(chiave, valore);
    return scrivi(oggetto);
}

std::shared_ptr<HelperJSON> HelperJSON::crea(const ProgressListenerPtr &listener)
{
    const std::shared_ptr<HelperJSON> richiesta(new HelperJSON);
    richiesta->setListener(listener);
    return richiesta;
}

HelperJSON::HelperJSON() : m_listener(std::make_shared<ProgressListenerVuoto>())
{ }

void HelperJSON::setListener(const ProgressListenerPtr &listener)
{
    if (listener)
        m_listener = listener;
}

void HelperJSON::getOggettoDaOggetto(const QString &url, const QJsonValue &valore)
{
    HelperURL(shared_from_this()).getStringdaString(url, scrivi(valore));
}

void HelperJSON::errore(const Errore &errore)
{
    m_listener->errore(errore);
}

void HelperJSON::percentuale(uint percentuale)
{
    m_listener->percentuale(percentuale);
}

void HelperJSON::info(const QString &riga)
{
    m_listener->info(riga);
}

void HelperJSON::popupOk(const QString &messaggio)
{
    m_listener->popupOk(messaggio);
}

void HelperJSON::richiedi(const QString &domanda, const Risposta &risposta)
{
    m_listener->richiedi(domanda, risposta);
}

void HelperJSON::setDati(const std::any &dati)
{
    const QString testo = std::any_cast<QString>(dati);
    std::optional<QJsonValue> valore = leggi(testo);
    if (!valore)
        valore = leggi(togliSuperfluo(testo));
    if (valore)
        m_listener->setDati(*valore);
    else
        m_listener->errore(Errore(u"La risposta del server non è JSON"_s));
}
