// Until the real ones are merged: just enough for the others to link. A block vanishes with the file it stands for.
#include <QCoreApplication>
#include <QFile>
#include <QStandardPaths>

#include "common/Ganci.h"
#include "common/dispositivo/Properties.h"
#include "common/eccezioni/GestoreEccezioni.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"
#include "common/testi/M.h"

#if !__has_include("common/preferenze/Preferenze.cpp")
static QHash<QString, QString> valori;
QString Preferenze::getPreferenzaString(QStringView chiave, const QString &predefinito, bool, QStringView)
{
    return valori.value(chiave.toString(), predefinito);
}
bool Preferenze::getPreferenzaBoolean(QStringView chiave, bool predefinito, bool, QStringView)
{
    const QString v = valori.value(chiave.toString());
    return v.isEmpty() ? predefinito : v == QStringLiteral("1");
}
quint32 Preferenze::getPreferenzaUInt(QStringView chiave, quint32 predefinito, bool)
{
    const QString v = valori.value(chiave.toString());
    return v.isEmpty() ? predefinito : v.toUInt();
}
double Preferenze::getPreferenzaNumber(QStringView chiave, double predefinito)
{
    const QString v = valori.value(chiave.toString());
    return v.isEmpty() ? predefinito : v.toDouble();
}
void Preferenze::setPreferenzaString(QStringView chiave, const QString &valore)
{
    valori.insert(chiave.toString(), valore);
}
void Preferenze::setPreferenzaBoolean(QStringView chiave, bool valore)
{
    setPreferenzaString(chiave, valore ? QStringLiteral("1") : QStringLiteral("0"));
}
void Preferenze::setPreferenzaUInt(QStringView chiave, quint32 valore)
{
    setPreferenzaString(chiave, QString::number(valore));
}
QString Preferenze::getPreferenzaGlobale(QStringView chiave)
{
    return valori.value(QStringLiteral("G:") + chiave.toString());
}
void Preferenze::setPreferenzaGlobale(QStringView chiave, const QString &valore)
{
    valori.insert(QStringLiteral("G:") + chiave.toString(), valore);
}
QString Preferenze::getVersioneStringa()
{
    return QStringLiteral("1.0.0");
}
QString Preferenze::getApplicationId()
{
    return QStringLiteral("ZelvoCatalog");
}
#endif

#if !__has_include("common/preferenze/PreferenzeStaticheCommon.cpp")
void PreferenzeStaticheCommon::inizializza()
{ }
#endif

#if !__has_include("common/dispositivo/Properties.cpp")
std::function<QString()> Properties::testoSistema = [] { return QStringLiteral("Desktop"); };
#endif

#if !__has_include("common/eccezioni/GestoreEccezioni.cpp")
void GestoreEccezioni::gestisciEccezioneNascosta(const std::exception &errore) noexcept
{
    qWarning("%s", errore.what());
}
void GestoreEccezioni::gestisciEccezioneNascosta(const QString &messaggio) noexcept
{
    qWarning("%s", messaggio.toUtf8().constData());
}
#endif

#if !__has_include("common/rete/HelperURL.cpp")
#include "common/rete/HelperURL.h"
std::shared_ptr<HelperURL> HelperURL::crea(ProgressListenerPtr)
{
    return {};
}
void HelperURL::getStringdaUrl(const QString &)
{ }
#endif

#if !__has_include("common/HelperDate.cpp")
#include "common/HelperDate.h"
qint64 HelperDate::getDataMinOrario(qint64 data)
{
    return data;
}
qint64 HelperDate::getDataMaxOrario(qint64 data)
{
    return data;
}
#endif
