#include "common/file/HelperFile.h"

#include "common/dispositivo/Properties.h"
#include "common/file/ScrittoreFile.h"
#include "common/preferenze/DefinizioniCommon.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"
#include "common/testi/M.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QStandardPaths>
#include <QUrl>

#include <filesystem>

using namespace Qt::StringLiterals;
namespace fs = std::filesystem;

namespace {
constexpr QFile::Permissions SOLO_PROPRIETARIO = QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner;

QString cartellaApp;

/// The first place that holds the language files: beside the program, where an installation puts them, or the sources
/// that the program was built from.
QString cercaCartellaApp()
{
#ifdef Q_OS_ANDROID
    return u"assets:"_s;
#else
    const QString programma = QCoreApplication::applicationDirPath();
    for (const QString &cartella : {programma, programma + u"/../share/zelvocatalog"_s, u"" ZELVO_CARTELLA_APP ""_s})
        if (QFileInfo::exists(cartella + u"/lang"_s))
            return QDir::cleanPath(cartella);
    return programma;
#endif
}

QString getCartellaUtente()
{
#ifdef Q_OS_ANDROID
    return QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation);
#else
    return QDir::homePath();
#endif
}

fs::path getPercorsoSistema(const QString &percorso)
{
    return QFileInfo(percorso).filesystemFilePath();
}

Errore getErrore(const std::error_code &errore, const QString &premessa = {})
{
    const bool isNegato = errore == std::errc::permission_denied || errore == std::errc::operation_not_permitted
                          || errore == std::errc::read_only_file_system;
    return Errore(premessa + QString::fromLocal8Bit(errore.message()), isNegato ? HelperFile::ACCESSO_NEGATO : 0);
}

/// Qt tells a refused file from other failures only in words.
Errore getErroreLettura(const QFileDevice &file)
{
    const QFileInfo info(file.fileName());
    const bool isNegato = info.exists() && !info.isReadable();
    return Errore(file.errorString(), isNegato ? HelperFile::ACCESSO_NEGATO : 0);
}

QString getSottocartella(const QString &principale, const QString &nome)
{
    if (principale.isEmpty())
        throw EccezioneUtente(M::m(M::HELPERFILE_CARTELLA_PRINCIPALE_NULLA));
    if (!QFileInfo::exists(principale))
        throw EccezioneUtente(M::m(M::HELPERFILE_CARTELLA_PRINCIPALE_NON_ESISTE));
    const QString cartella = HelperFile::getPercorsoSicuro(principale, nome);
    if (const QFileInfo esistente(cartella); esistente.exists()) {
        if (!esistente.isDir())
            throw EccezioneUtente(M::m(M::HELPERFILE_PERCORSO_NON_CARTELLA));
        return cartella;
    }
    std::error_code errore;
    fs::create_directories(getPercorsoSistema(cartella), errore);
    if (errore)
        throw getErrore(errore, M::m(M::HELPERFILE_ERRORE_CREAZIONE) + u": "_s);
    if (!QFileInfo(cartella).isDir())
        throw EccezioneUtente(M::m(M::HELPERFILE_ERRORE_CREAZIONE_CARTELLA));
    QFile::setPermissions(cartella, SOLO_PROPRIETARIO); // on many desktops others can look into a user's home
    return cartella;
}

void provaScrittura(const QString &file, const QByteArray &contenuto)
{
    HelperFile::scriviByteSuFile(file, contenuto);
    QFile::remove(file);
}

/// Throws when the memory card does not let itself be listed or, while it holds nothing of use, written.
void provaMemoria(const QString &cartella, bool isProvaScrittura)
{
    std::error_code errore;
    for (fs::directory_iterator voce(getPercorsoSistema(cartella), errore), fine; !errore && voce != fine;
         voce.increment(errore))
        if (voce->path().filename() != "thumbs")
            return;
    if (errore)
        throw getErrore(errore);
    if (isProvaScrittura)
        provaScrittura(cartella + u"/catalogo_check.txt"_s, "catalogo_check");
}

void abbandonaMemoria()
{
    try {
        Preferenze::setPreferenzaGlobale(DefinizioniCommon::CARTELLA_ANDROID_ESTERNA, u"0"_s);
        PreferenzeStaticheCommon::inizializza();
    } catch (const std::exception &) {
        // the private folder serves this call in any case, and the next one tries again
    }
}

/// Whether an account that already lives on the memory card stays there.
bool isAccountSuMemoria(const QString &nomeCartella)
{
    PreferenzeStaticheCommon::isCartellaAndroidEsterna = true;
    const QString esterna = HelperFile::getCartellaEsterna(false, false, true);
    PreferenzeStaticheCommon::isCartellaAndroidEsterna = false;
    const QString interna = HelperFile::getCartellaEsterna(false, false, true);
    if (esterna.isEmpty() || esterna == interna)
        return false;
    const QDir account(HelperFile::getPercorsoSicuro(esterna, nomeCartella));
    return account.entryList(QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot).size() > 3;
}

/// The length of the valid UTF-8 character at the start of some bytes, 0 when there is none.
qsizetype getLunghezzaCarattere(QByteArrayView byte)
{
    const auto primo = uchar(byte.front());
    const qsizetype lunghezza = primo < 0x80 ? 1 : primo < 0xE0 ? 2 : primo < 0xF0 ? 3 : 4;
    return lunghezza <= byte.size() && byte.first(lunghezza).isValidUtf8() ? lunghezza : 0;
}

qsizetype getUltimoSeparatore(QStringView percorso)
{
    return std::max(percorso.lastIndexOf(u'/'), percorso.lastIndexOf(u'\\'));
}
} // namespace

QString HelperFile::getCartellaApp()
{
    if (cartellaApp.isEmpty())
        cartellaApp = cercaCartellaApp();
    return cartellaApp;
}

void HelperFile::setCartellaApp(const QString &cartella)
{
    cartellaApp = cartella;
}

QString HelperFile::getCartellaInterna()
{
    const QString cartella = QStandardPaths::writableLocation(QStandardPaths::AppDataLocation);
    if (!QFileInfo::exists(cartella) && QDir().mkpath(cartella))
        QFile::setPermissions(cartella, SOLO_PROPRIETARIO);
    return cartella;
}

QString HelperFile::getCartellaEsterna(bool isForzaLegacy, bool isForzaCreazioneFile, bool isIgnoraControlloEsterno)
{
    if (isIOS())
        return getCartellaInterna();
    if (!isAndroid() || isForzaLegacy || PreferenzeStaticheCommon::isCartellaAndroidLegacy)
        return getCartellaUtente();
    if (!PreferenzeStaticheCommon::isCartellaAndroidEsterna)
        return getCartellaInterna();
    const QString rimovibile = cartellaRimovibile();
    if (isIgnoraControlloEsterno)
        return rimovibile;
    if (rimovibile.isEmpty())
        return getCartellaInterna();
    try {
        provaMemoria(rimovibile, isForzaCreazioneFile);
        return rimovibile;
    } catch (const Errore &errore) {
        if (errore.numero() == ACCESSO_NEGATO)
            abbandonaMemoria();
        chiediPermessoMemoria();
        return getCartellaInterna();
    }
}

QString HelperFile::getSottocartellaEsterna(const QString &nome, bool isForzaLegacy)
{
    return getSottocartella(getCartellaEsterna(isForzaLegacy), nome);
}

QString HelperFile::getSottocartellaInterna(const QString &nome)
{
    return getSottocartella(getCartellaInterna(), nome);
}

QString HelperFile::getCartellaEsternaFallback(const QString &nomeCartellaEsterna, const QString &nomeCartellaInterna,
                                               bool isForzaInterna)
{
    if (!isForzaInterna) {
        if (nomeCartellaEsterna.isEmpty())
            throw EccezioneUtente(u"Nome sottocartella esterna non specificato"_s);
        try {
            const QString cartella = getSottocartellaEsterna(nomeCartellaEsterna);
            provaScrittura(cartella + u"/_temp_write"_s, {});
            return cartella;
        } catch (const Errore &errore) {
            if (errore.numero() != ACCESSO_NEGATO)
                throw;
        }
    }
    return nomeCartellaInterna.isEmpty() ? getCartellaInterna() : getSottocartellaInterna(nomeCartellaInterna);
}

void HelperFile::eliminaSottocartellaEsterna(const QString &nome)
{
    if (nome.isEmpty())
        throw EccezioneUtente(M::m(M::HELPERFILE_NOME_CARTELLA_DA_ELIMINARE_VUOTO));
    const QFileInfo cartella(getPercorsoSicuro(getCartellaEsterna(), nome));
    if (cartella.isDir() || cartella.isSymLink())
        eliminaCartella(cartella.filePath());
    else if (cartella.exists())
        throw EccezioneUtente(M::m(M::HELPERFILE_IL_NOME) + u' ' + cartella.fileName() + u' '
                              + M::m(M::HELPERFILE_E_UN_FILE));
}

void HelperFile::isTrasferimentoAndroid(const ProgressListenerPtr &listener, const QString &suffisso)
{
    constexpr Chiave chiave = DefinizioniCommon::CARTELLA_ANDROID_ESTERNA;
    try {
        if (isAndroid() && Preferenze::getPreferenzaGlobale(chiave).isEmpty()) {
            bool isEsterna = false;
            try {
                isEsterna = isAccountSuMemoria(suffisso);
            } catch (const std::exception &) {
                // a card that can't be looked at holds no account
            }
            Preferenze::setPreferenzaGlobale(chiave, isEsterna ? u"1"_s : u"0"_s);
            PreferenzeStaticheCommon::inizializza();
        }
    } catch (const std::exception &) {
        // nothing was decided: the next start asks again
    }
    listener->completato();
}

bool HelperFile::isAndroid()
{
    const QString sistema = Properties::testoSistema().toLower();
    return sistema.contains(u"android"_s) || sistema.contains(u"linux"_s) || sistema.contains(u"cyanogen"_s);
}

bool HelperFile::isIOS()
{
    return Properties::testoSistema().contains(u"iphone"_s, Qt::CaseInsensitive);
}

void HelperFile::scriviByteSuFile(const QString &file, const QByteArray &byte)
{
    ScrittoreFile nuovo(file);
    nuovo.scrivi(byte);
    nuovo.conferma();
}

void HelperFile::scriviStringaSuFile(const QString &file, const QString &testo)
{
    scriviByteSuFile(file, testo.toUtf8());
}

QByteArray HelperFile::getByteArray(const QString &file)
{
    QFile sorgente(file);
    if (!sorgente.open(QIODevice::ReadOnly))
        throw getErroreLettura(sorgente);
    const QByteArray byte = sorgente.readAll();
    if (sorgente.error() != QFileDevice::NoError)
        throw getErroreLettura(sorgente);
    return byte;
}

void HelperFile::getFromBase64(const QString &testo, const QString &file)
{
    QByteArray base64 = testo.toLatin1();
    base64.removeIf([](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });
    const auto byte = QByteArray::fromBase64Encoding(std::move(base64), QByteArray::AbortOnBase64DecodingErrors);
    if (!byte)
        throw Errore(u"Dati Base64 non validi"_s);
    scriviByteSuFile(file, *byte);
}

QString HelperFile::decodifica(const QByteArray &byte)
{
    return QString::fromUtf8(QByteArrayView(getUtf8(byte)));
}

QByteArray HelperFile::getUtf8(QByteArray byte)
{
    if (!byte.isValidUtf8()) {
        QByteArray corretti;
        corretti.reserve(byte.size() + byte.size() / 8);
        for (QByteArrayView resto = byte; !resto.isEmpty();) {
            const qsizetype lunghezza = getLunghezzaCarattere(resto);
            if (lunghezza > 0) {
                corretti.append(resto.first(lunghezza));
            } else {
                const auto latino = uchar(resto.front());
                corretti.append(char(0xC0 | latino >> 6)).append(char(0x80 | (latino & 0x3F)));
            }
            resto = resto.sliced(std::max<qsizetype>(lunghezza, 1));
        }
        byte = corretti;
    }
    if (byte.startsWith("\xEF\xBB\xBF"))
        byte.remove(0, 3);
    return byte;
}

QString HelperFile::getSoloNomeFile(const QString &percorso)
{
    return percorso.isNull() ? u""_s : percorso.sliced(getUltimoSeparatore(percorso) + 1);
}

QString HelperFile::getSoloNomeCartella(const QString &percorso)
{
    const qsizetype separatore = getUltimoSeparatore(percorso);
    return percorso.isNull() ? u""_s : separatore < 0 ? percorso : percorso.first(separatore);
}

QString HelperFile::getEstensione(const QString &nome)
{
    return nome.isNull() ? u""_s : nome.sliced(nome.lastIndexOf(u'.') + 1);
}

QString HelperFile::getNomeSenzaEstensione(const QString &nome)
{
    const qsizetype punto = nome.lastIndexOf(u'.');
    return nome.isNull() ? u""_s : punto < 0 ? nome : nome.first(punto);
}

QString HelperFile::getMime(const QString &nome)
{
    return getEstensione(nome).toLower() == u"pdf"_s ? u"application/pdf"_s : u"application/octet-stream"_s;
}

bool HelperFile::isNomeSicuro(const QString &nome)
{
    const QString barre = QString(nome).replace(u'\\', u'/');
    const bool isAssoluto = barre.startsWith(u'/') || barre.indexOf(u':') == 1;
    bool isSicuro = !isAssoluto && !nome.contains(QChar(u'\0'));
    bool isSotto = false;
    for (const QStringView parte : QStringView(barre).split(u'/')) {
        // Some systems drop dots and blanks at the end of a name: ".. " and "..." may lead upwards too.
        const bool isSoloPunti = std::ranges::all_of(parte, [](QChar c) { return c == u'.' || c == u' '; });
        isSicuro = isSicuro && (!isSoloPunti || parte.size() < 2);
        isSotto = isSotto || !isSoloPunti;
    }
    return isSicuro && isSotto;
}

QString HelperFile::getPercorsoSicuro(const QString &cartella, const QString &nome)
{
    if (!isNomeSicuro(nome))
        throw EccezioneUtente(M::m(M::FILE_NON_ESISTENTE) + u": "_s + nome);
    return QDir::cleanPath(cartella + u'/' + nome);
}

QString HelperFile::getPercorsoSicuro(const QString &cartella, const QString &nome, const QString &predefinito)
{
    return getPercorsoSicuro(cartella, isNomeSicuro(nome) ? nome : predefinito);
}

QString HelperFile::getSuffissoPerNome(const QString &suffisso)
{
    const QString nome = QString::fromLatin1(QUrl::toPercentEncoding(suffisso, "+@", "~"));
    return nome.startsWith(u'.') ? u"%2E"_s + nome.sliced(1) : nome;
}

void HelperFile::eliminaCartella(const QString &cartella)
{
    // A separator at the end would make a link be followed.
    std::error_code errore;
    fs::remove_all(getPercorsoSistema(QDir::cleanPath(cartella)), errore);
    if (errore)
        throw getErrore(errore);
}
