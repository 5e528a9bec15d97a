#include "common/preferenze/Preferenze.h"

#include "common/HelperNumber.h"
#include "common/OperazioniPianificate.h"
#include "common/dispositivo/Properties.h"
#include "common/preferenze/HelperCrypto.h"
#include "common/preferenze/PreferenzeManager.h"
#include "common/preferenze/Segreti.h"

#include <QCoreApplication>
#include <QVarLengthArray>

using namespace Qt::StringLiterals;

QHash<QString, QString> Preferenze::mappa;

namespace {
// Decided at their first use, and plain variables: the first read of a setting may lead to others inside it.
std::optional<bool> isWindows;
QStringView suffissoSistema;
bool isContate = false;

/// A key with a suffix, on the stack.
class Variante
{
public:
    Variante(QStringView chiave, QStringView suffisso)
    {
        m_testo.append(chiave.data(), chiave.size());
        m_testo.append(suffisso.data(), suffisso.size());
    }
    operator QStringView() const { return {m_testo.data(), m_testo.size()}; }

private:
    QVarLengthArray<QChar, 128> m_testo;
};

QStringView getSuffissoSistema()
{
    if (suffissoSistema.isEmpty()) {
        const auto dispositivo = Properties::getInstance();
        suffissoSistema = dispositivo->isAndroid() ? u"_and" : dispositivo->isIos() ? u"_ios" : u"_win";
    }
    return suffissoSistema;
}

std::optional<QString> cerca(QStringView chiave, bool isSistema = false, QStringView tipoDocumento = {})
{
    if (!isWindows)
        isWindows = Properties::testoSistema().startsWith("Win"_L1);
    if (isContate) {
        QString &letture = Preferenze::mappa[chiave.toString()];
        letture = QString::number(letture.toInt() + 1);
    }
    const PreferenzeManager &preferenze = *PreferenzeManager::getInstance();
    std::optional<QString> valore;
    if (*isWindows)
        valore = preferenze.getProperty(Variante(chiave, u"_WIN"));
    if (!valore && isSistema)
        valore = preferenze.getProperty(Variante(chiave, getSuffissoSistema()));
    if (!valore && !tipoDocumento.isEmpty())
        valore = preferenze.getProperty(Variante(Variante(chiave, u"_"), tipoDocumento));
    return valore ? valore : preferenze.getProperty(chiave);
}
} // namespace

QString Preferenze::getPreferenzaString(QStringView chiave, const QString &predefinito, bool isSistema,
                                        QStringView tipoDocumento)
{
    if (const auto valore = cerca(chiave, isSistema, tipoDocumento))
        return *valore;
    return predefinito.isNull() ? u""_s : predefinito;
}

QString Preferenze::getPreferenzaString(const Impostazione<Chiave> &impostazione)
{
    if (const auto valore = cerca(impostazione))
        return *valore;
    return impostazione.predefinito.isEmpty() ? u""_s : impostazione.predefinito.toString();
}

bool Preferenze::getPreferenzaBoolean(QStringView chiave, bool predefinito, bool isSistema, QStringView tipoDocumento)
{
    const QString testo = getPreferenzaString(chiave, {}, isSistema, tipoDocumento);
    return testo.isEmpty() ? predefinito : testo == "1"_L1;
}

quint32 Preferenze::getPreferenzaUInt(QStringView chiave, quint32 predefinito, bool isSistema)
{
    const QString testo = getPreferenzaString(chiave, {}, isSistema);
    return testo.isEmpty() ? predefinito
                           : quint32(HelperNumber::getIntRigoroso(HelperNumber::parseImpostazione(testo)));
}

double Preferenze::getPreferenzaNumber(QStringView chiave, double predefinito)
{
    const QString testo = getPreferenzaString(chiave);
    return testo.isEmpty() ? predefinito : HelperNumber::parseImpostazione(testo);
}

QStringList Preferenze::getPreferenzeNumerate(const QString &chiave, int prima, std::optional<int> ultima)
{
    QStringList valori;
    for (int numero = prima; !ultima || numero <= *ultima; ++numero) {
        const QString valore = getPreferenzaString(chiave + QString::number(numero));
        if (valore.isEmpty())
            break;
        valori.append(valore);
    }
    return valori;
}

void Preferenze::setPreferenzaString(QStringView chiave, const QString &valore)
{
    const auto preferenze = PreferenzeManager::getInstance();
    preferenze->setProperty(chiave, valore);
    preferenze->save();
}

void Preferenze::setPreferenzaBoolean(QStringView chiave, bool valore)
{
    setPreferenzaString(chiave, valore ? u"1"_s : u"0"_s);
}

void Preferenze::setPreferenzaUInt(QStringView chiave, quint32 valore)
{
    setPreferenzaString(chiave, QString::number(valore));
}

void Preferenze::setPreferenzaNumber(QStringView chiave, double valore)
{
    setPreferenzaString(chiave, HelperNumber::getTesto(valore));
}

void Preferenze::setPreferenzaVuota(QStringView chiave, const QString &valore)
{
    if (getPreferenzaString(chiave).isEmpty())
        setPreferenzaString(chiave, valore);
}

QString Preferenze::getPreferenzaGlobale(QStringView chiave)
{
    const QString *valore = ArchivioLocale::apri(ARCHIVIO_DISPOSITIVO)->leggi(chiave);
    return valore ? Segreti::daDisco(chiave, *valore) : u""_s;
}

void Preferenze::setPreferenzaGlobale(QStringView chiave, const QString &valore)
{
    const auto dispositivo = ArchivioLocale::apri(ARCHIVIO_DISPOSITIVO);
    dispositivo->scrivi(chiave, Segreti::perDisco(chiave, valore));
    dispositivo->salva();
}

QString Preferenze::getPassword(QStringView chiave, const QString &chiaveCifratura)
{
    const QString password = getPreferenzaString(chiave);
    if (password.isEmpty() || !getPreferenzaBoolean(DefinizioniCommon::FTP_PASSWORD_CRIPTATA, true))
        return password;
    try {
        return HelperCrypto::decrypt(password, chiaveCifratura);
    } catch (const std::exception &) {
        return u""_s;
    }
}

void Preferenze::cambiaAccount(const QString &suffisso)
{
    const Gruppo gruppo;
    PreferenzeManager::getInstance(suffisso);
    if (!getPreferenzaBoolean(PREFERENZE_INIZIALIZZATE))
        OperazioniPianificate::getInstance().setPreferenzePrimoAvvio();
    OperazioniPianificate::getInstance().setPreferenzeBloccate();
}

void Preferenze::eliminaPreferenze()
{
    const Gruppo gruppo; // a process that dies here keeps the old settings, not none
    PreferenzeManager::getInstance()->clear();
    OperazioniPianificate::getInstance().setPreferenzePrimoAvvio();
    OperazioniPianificate::getInstance().setPreferenzeBloccate();
}

bool Preferenze::isDaBackup(QStringView chiave)
{
    static constexpr Chiave ESCLUSE[] = {Definizioni::LOGIN_PASSWORD, Definizioni::LOGIN_NOME_UTENTE,
                                         Definizioni::CIFRATURA_ID_AZIENDA, Definizioni::LOGIN_MULTIPLO,
                                         Definizioni::LOGIN_COPIA};
    return !Segreti::isSegreta(chiave) && std::ranges::find(ESCLUSE, chiave) == std::end(ESCLUSE);
}

QMap<QString, QString> Preferenze::getTuttePreferenze()
{
    const auto preferenze = PreferenzeManager::getInstance();
    QMap<QString, QString> tutte;
    for (const QString &chiave : preferenze->getAllKeys()) {
        if (isDaBackup(chiave))
            tutte.insert(chiave, Segreti::senzaAccesso(*preferenze->getProperty(chiave)));
    }
    return tutte;
}

QString Preferenze::getDaBackup(QStringView chiave, const QString &valore)
{
    const QString attuale = PreferenzeManager::getInstance()->getProperty(chiave).value_or(QString());
    return Segreti::senzaAccesso(attuale) == valore ? attuale : valore;
}

QString Preferenze::getVersioneStringa()
{
    return QCoreApplication::applicationVersion();
}

int Preferenze::getVersione()
{
    QString cifre = getVersioneStringa();
    cifre.removeIf([](QChar carattere) { return carattere < u'0' || carattere > u'9'; });
    return cifre.toInt();
}

QString Preferenze::getApplicationId()
{
    return QCoreApplication::applicationName();
}

void Preferenze::setContaPreferenze(bool conta)
{
    isContate = conta;
}
