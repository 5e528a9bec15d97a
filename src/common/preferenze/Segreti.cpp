#include "common/preferenze/Segreti.h"

#include "common/preferenze/ArchivioLocale.h"
#include "common/preferenze/HelperCrypto.h"
#include "common/preferenze/Portachiavi.h"
#include "common/preferenze/Preferenze.h"

#include <QRegularExpression>
#include <QScopedValueRollback>
#include <QUrl>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace {
constexpr Chiave SEGRETE[] = {Definizioni::LOGIN_PASSWORD,
                              u"PasswordEmail",
                              u"PasswordEmail2",
                              DefinizioniCommon::FTP_PASSWORD,
                              Definizioni::SUFFISSOFILEAGENTE,
                              Definizioni::PRESTASHOP_KEY,
                              Definizioni::NOTIFICHE_PUSH_TOKEN_G,
                              Definizioni::CLIENTI_IMPORTA_WEB_BEARER};

// What an enciphered text begins with tells where its key lies.
constexpr Chiave DA_PORTACHIAVI = u"cifrato:portachiavi:";
constexpr Chiave DA_FILE = u"cifrato:file:";

constexpr Chiave CHIAVE_FILE = u"CHIAVE";
constexpr Chiave CHIAVE_ALTROVE = u"PORTACHIAVI";

std::shared_ptr<ArchivioLocale> getArchivio()
{
    return ArchivioLocale::apri(u"SEGRETI"_s);
}

QByteArray getChiaveFile()
{
    const QString *chiave = getArchivio()->leggi(CHIAVE_FILE);
    return chiave ? QByteArray::fromBase64(chiave->toLatin1()) : QByteArray();
}

/// The key store's key, unless this installation once had to do without: then it stays with its file.
QByteArray getChiavePortachiavi()
{
    const auto archivio = getArchivio();
    if (archivio->leggi(CHIAVE_FILE))
        return {};
    // A key that only seems to be missing, in a locked store, must not be replaced.
    const bool isCreabile = !archivio->leggi(CHIAVE_ALTROVE);
    const QByteArray chiave = Portachiavi::getChiave(isCreabile, 3s);
    if (!chiave.isEmpty()) {
        archivio->scrivi(CHIAVE_ALTROVE, u"1"_s);
        archivio->salvaSubito();
    }
    return chiave;
}

QByteArray creaChiaveFile()
{
    const auto archivio = getArchivio();
    if (!archivio->leggi(CHIAVE_FILE))
        archivio->scrivi(CHIAVE_FILE, QString::fromLatin1(HelperCrypto::getCasuali(32).toBase64()));
    archivio->salvaSubito(); // before anything that only it can open
    return getChiaveFile();
}

/// Where the "user:password" of an address stands, or the key that some servers take in its place.
struct Accesso
{
    qsizetype inizio = 0;
    qsizetype lunghezza = 0; ///< 0 without a login
};

Accesso trovaAccesso(QStringView testo)
{
    constexpr qsizetype INIZIO = 8; // "https://": what is no address costs no search
    const qsizetype barre = testo.size() > INIZIO ? testo.first(INIZIO).indexOf(u"://") : -1;
    if (barre < 1)
        return {};
    const qsizetype inizio = barre + 3;
    const QStringView accesso = testo.sliced(inizio);
    if (Segreti::isCifrato(accesso)) // it holds slashes
        return {inizio, std::max<qsizetype>(accesso.indexOf(u'@'), 0)};
    const auto fineServer =
        std::ranges::find_if(accesso, [](QChar c) { return c == u'/' || c == u'?' || c == u'#' || c.isSpace(); });
    return {inizio, std::max<qsizetype>(accesso.first(fineServer - accesso.begin()).lastIndexOf(u'@'), 0)};
}

constexpr Chiave MASCHERA = u"***";

/// The agent's file suffix as a text may spell it, the longest form first; nothing while there is none.
QStringList getFormeSuffisso()
{
    // What goes wrong while the setting is read is reported, and so comes here again.
    static bool isInLettura = false;
    if (isInLettura)
        return {};
    const QScopedValueRollback inLettura(isInLettura, true);
    QString suffisso;
    try {
        suffisso = Preferenze::getPreferenzaString(Definizioni::SUFFISSOFILEAGENTE);
    } catch (const std::exception &) {
        // what can't be read stands in no address either
    }
    if (suffisso.isEmpty())
        return {};
    const QString codificato = QString::fromLatin1(QUrl::toPercentEncoding(suffisso));
    QStringList forme{codificato, QUrl(u'/' + codificato).toString().sliced(1), suffisso};
    forme.removeDuplicates();
    return forme;
}
} // namespace

bool Segreti::isSegreta(QStringView chiave)
{
    return !chiave.startsWith(DefinizioniCommon::FTP_PASSWORD_CRIPTATA) // a flag, for all its name
           && std::ranges::any_of(SEGRETE, [chiave](QStringView segreta) {
                  return chiave.startsWith(segreta)
                         && (chiave.size() == segreta.size() || chiave[segreta.size()] == u'_');
              });
}

QString Segreti::perDisco(QStringView chiave, const QString &valore)
{
    if (isSegreta(chiave))
        return cifra(chiave, valore);
    const auto [inizio, lunghezza] = trovaAccesso(valore);
    return lunghezza == 0 ? valore
                          : QString(valore).replace(inizio, lunghezza, cifra(chiave, valore.sliced(inizio, lunghezza)));
}

QString Segreti::daDisco(QStringView chiave, const QString &salvato)
{
    if (isCifrato(salvato))
        return isSegreta(chiave) ? decifra(chiave, salvato) : salvato;
    const auto [inizio, lunghezza] = trovaAccesso(salvato);
    const QStringView cifrato = QStringView(salvato).sliced(inizio, lunghezza);
    if (!isCifrato(cifrato))
        return salvato;
    const QString accesso = decifra(chiave, cifrato);
    return accesso.isEmpty() ? senzaAccesso(salvato) : QString(salvato).replace(inizio, lunghezza, accesso);
}

QString Segreti::senzaAccesso(const QString &valore)
{
    const auto [inizio, lunghezza] = trovaAccesso(valore);
    return lunghezza == 0 ? valore : QString(valore).remove(inizio, lunghezza + 1);
}

bool Segreti::isCifrato(QStringView testo)
{
    return testo.startsWith(DA_FILE) || testo.startsWith(DA_PORTACHIAVI);
}

QString Segreti::cifra(QStringView chiave, const QString &valore)
{
    if (valore.isEmpty())
        return valore;
    const QByteArray portachiavi = getChiavePortachiavi();
    const bool isFile = portachiavi.isEmpty();
    const QByteArray busta =
        HelperCrypto::sigilla(valore.toUtf8(), isFile ? creaChiaveFile() : portachiavi, chiave.toUtf8());
    return (isFile ? DA_FILE : DA_PORTACHIAVI) + QString::fromLatin1(busta.toBase64());
}

QString Segreti::decifra(QStringView chiave, QStringView cifrato)
{
    const bool isFile = cifrato.startsWith(DA_FILE);
    const QByteArray busta =
        QByteArray::fromBase64(cifrato.sliced((isFile ? DA_FILE : DA_PORTACHIAVI).size()).toLatin1());
    try {
        // The user may have to unlock the store first, and a password that reads "" would log him out.
        const QByteArray segreto = isFile ? getChiaveFile() : Portachiavi::getChiave(false, 30s);
        return QString::fromUtf8(HelperCrypto::apri(busta, segreto, chiave.toUtf8()));
    } catch (const std::exception &) {
        return u""_s;
    }
}

QString Segreti::maschera(QString testo)
{
    // A query may hold blanks, so it ends only with the line or a quotation mark.
    static const QRegularExpression utente(u"(\\w://)[^/?#\"<>\\r\\n]*@"_s);
    static const QRegularExpression interrogazione(u"(\\w://[^\\s?#\"<>]*)[?#][^\"<>\\r\\n]*"_s);
    testo.replace(utente, u"\\1"_s).replace(interrogazione, u"\\1"_s);

    // A short suffix, or a number, turns up in any text by chance: it counts only within the name of a file.
    static const QRegularExpression comune(u"\\A(.{1,3}|\\d{1,5})\\z"_s);
    for (const QString &forma : getFormeSuffisso()) {
        if (forma.contains(comune))
            testo.replace(QRegularExpression(QRegularExpression::escape(forma)
                                             + uR"((?=[^\s/]*\.[A-Za-z]{3,4}(?![\w/-]|[.:]\w)))"_s),
                          MASCHERA);
        else
            testo.replace(forma, MASCHERA);
    }
    return testo;
}

QString Segreti::mascheraNome(QString nome)
{
    for (const QString &forma : getFormeSuffisso())
        nome.replace(forma, MASCHERA);
    return nome;
}
