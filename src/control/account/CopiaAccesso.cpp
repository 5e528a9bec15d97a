#include "control/account/CopiaAccesso.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/PreferenzeManager.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/FornitoreLoginDemo.h"
#include "control/account/GestoreAccount.h"

#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

namespace {
constexpr QStringView COPIA_PREFERENZE = u"preferenze";
constexpr QStringView COPIA_FILE = u"file";

/// Secrets stay enciphered, as they are stored.
PreferenzeManager::Copia getPreferenzeSenzaCopia()
{
    PreferenzeManager::Copia preferenze = PreferenzeManager::getInstance()->getCopia();
    preferenze.remove(Definizioni::LOGIN_COPIA);
    return preferenze;
}
} // namespace

void CopiaAccesso::crea()
{
    QJsonObject voci;
    for (const auto &[chiave, valore] : getPreferenzeSenzaCopia().asKeyValueRange())
        voci.insert(chiave, valore);
    QJsonObject copia;
    copia.insert(COPIA_PREFERENZE, voci);
    if (const QString file = FornitoreLoginDemo::getFile(GestoreAccount::getSuffisso()); QFile::exists(file))
        copia.insert(COPIA_FILE, HelperFile::getBase64(file));

    const auto preferenze = PreferenzeManager::getInstance();
    preferenze->setProperty(Definizioni::LOGIN_COPIA,
                            QString::fromUtf8(QJsonDocument(copia).toJson(QJsonDocument::Compact)));
    try {
        preferenze->conferma();
    } catch (const Errore &errore) {
        scarta();
        throw EccezioneUtente(M::m(MCatalogo::LOGIN_ERRORE) + u": "_s + errore.messaggio());
    }
}

void CopiaAccesso::ripristina()
{
    const auto preferenze = PreferenzeManager::getInstance();
    const QString testo = preferenze->getProperty(Definizioni::LOGIN_COPIA).value_or(QString());
    const QJsonObject copia = QJsonDocument::fromJson(testo.toUtf8()).object();
    if (!copia.contains(COPIA_PREFERENZE))
        return;

    // The file first: the copy goes with the settings. Rather none than the other company's.
    const QString file = FornitoreLoginDemo::getFile(GestoreAccount::getSuffisso());
    const auto riscrivi = [&] {
        const QString contenuto = copia.value(COPIA_FILE).toString();
        if (!QFile::exists(file) || HelperFile::getBase64(file) != contenuto)
            HelperFile::getFromBase64(contenuto, file);
    };
    if (!copia.contains(COPIA_FILE) || !tenta(riscrivi))
        QFile::remove(file);

    const QJsonObject voci = copia.value(COPIA_PREFERENZE).toObject();
    PreferenzeManager::Copia prima;
    for (auto voce = voci.begin(); voce != voci.end(); ++voce)
        prima.insert(voce.key(), voce.value().toString(u""_s));
    const bool isCambiate = getPreferenzeSenzaCopia() != prima;
    preferenze->ripristina(prima);
    if (isCambiate)
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZE_AZIENDA);
}

void CopiaAccesso::scarta()
{
    const auto preferenze = PreferenzeManager::getInstance();
    if (preferenze->getProperty(Definizioni::LOGIN_COPIA))
        preferenze->ripristina(getPreferenzeSenzaCopia());
}
