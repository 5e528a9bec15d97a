#include "common/rete/HelperJSON.h"

#include "common/HelperNumber.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/rete/HelperURL.h"

#include <QJsonArray>
#include <QJsonDocument>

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

/// Where the text within quotation marks ends that begins there: after the closing one, or with the text.
qsizetype getFineStringa(QStringView testo, qsizetype inizio)
{
    qsizetype fine = inizio + 1;
    while (fine < testo.size() && testo[fine] != u'"')
        fine += testo[fine] == u'\\' ? 2 : 1;
    return std::min(fine + 1, testo.size());
}

/// Servers write JSON with comments and a comma too many. Each character is looked at once: a reply may be large, and
/// hold anything.
QString togliSuperfluo(QStringView testo)
{
    QString pulito;
    pulito.reserve(testo.size());
    qsizetype virgola = -1; // in the new text, while nothing but blanks has followed it
    for (qsizetype i = 0; i < testo.size();) {
        const QStringView resto = testo.sliced(i);
        qsizetype fine = i + 1;
        if (resto.startsWith("//"_L1) || resto.startsWith("/*"_L1)) {
            const bool isRiga = resto[1] == u'/';
            fine = isRiga ? testo.indexOf(u'\n', i) : testo.indexOf("*/"_L1, i + 2);
            if (fine < 0)
                return isRiga ? pulito : pulito + resto.toString();
            i = isRiga ? fine : fine + 2;
            continue;
        }
        if (resto[0] == u'"')
            fine = getFineStringa(testo, i);
        if (virgola >= 0 && (resto[0] == u']' || resto[0] == u'}'))
            pulito[virgola] = u' ';
        if (resto[0] == u',')
            virgola = pulito.size();
        else if (!resto[0].isSpace())
            virgola = -1;
        pulito += testo.sliced(i, fine - i);
        i = fine;
    }
    return pulito;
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
