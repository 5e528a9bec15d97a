#pragma once

#include "common/processi/ProgressListener.h"

#include <QByteArray>
#include <QString>

#include <functional>

/// The folders of the application and of its accounts, whole files, and the parts of file names. Files are written
/// beside and renamed; a name from outside can only lead strictly below its parent.
class HelperFile
{
public:
    /// The number of an error that means: this file or folder exists, but its use is refused.
    static constexpr int ACCESSO_NEGATO = 3001;

    /// The installed application's own folder: texts, pictures, templates. Ports and tests may name another one.
    static QString getCartellaApp();
    static void setCartellaApp(const QString &cartella);
    /// A picture, table or template that is installed with the application.
    static QString getFileAssets(const QString &nome) { return getCartellaApp() + QStringLiteral("/assets/") + nome; }
    static QString getCartellaInterna();
    static QString getCartellaEsterna(bool isForzaLegacy = false, bool isForzaCreazioneFile = false,
                                      bool isIgnoraControlloEsterno = false);
    static QString getSottocartellaEsterna(const QString &nome, bool isForzaLegacy = false);
    static QString getSottocartellaInterna(const QString &nome);
    static QString getCartellaEsternaFallback(const QString &nomeCartellaEsterna, const QString &nomeCartellaInterna,
                                              bool isForzaInterna = false);
    static void eliminaSottocartellaEsterna(const QString &nome);
    /// Decides once a device whether account data stays on removable storage. Ends with completato, always.
    static void isTrasferimentoAndroid(const ProgressListenerPtr &listener, const QString &suffisso);

    static bool isAndroid();
    static bool isIOS();
    /// This application's folder on a memory card, "" without one, and the request to be let in. Only Android has them;
    /// tests answer in its place.
    static std::function<QString()> cartellaRimovibile;
    static std::function<void()> chiediPermessoMemoria;

    static void scriviByteSuFile(const QString &file, const QByteArray &byte);
    static void scriviStringaSuFile(const QString &file, const QString &testo);
    static QString getStringaDaFile(const QString &file) { return decodifica(getByteArray(file)); }
    static QByteArray getByteArray(const QString &file);
    static QString getBase64(const QString &file) { return QString::fromLatin1(getByteArray(file).toBase64()); }
    static void getFromBase64(const QString &testo, const QString &file);
    /// Text from bytes: UTF-8 without its mark; a byte that is no UTF-8 is read as Latin-1.
    static QString decodifica(const QByteArray &byte);
    /// The same text as plain UTF-8; bytes that are so already come back uncopied.
    static QByteArray getUtf8(QByteArray byte);

    static QString getSoloNomeFile(const QString &percorso);
    static QString getSoloNomeCartella(const QString &percorso);
    static QString getEstensione(const QString &nome);
    static QString getNomeSenzaEstensione(const QString &nome);
    static QString getMime(const QString &nome);

    /// Marks a file to be left out of the device's own backups, where the platform has such a mark.
    static void escludiDaBackup(const QString &file);

    /// Whether a name from outside, with or without folders, leads strictly below the folder that it is put in.
    static bool isNomeSicuro(const QString &nome);
    /// The path of a name below a folder. Throws when the name leads anywhere else.
    static QString getPercorsoSicuro(const QString &cartella, const QString &nome);
    /// The same, with another name to stand in for one that is refused.
    static QString getPercorsoSicuro(const QString &cartella, const QString &nome, const QString &predefinito);
    /// An account's suffix as a part of a file, folder or store name.
    static QString getSuffissoPerNome(const QString &suffisso);
    /// Deletes a folder with all it holds; links are removed, never followed.
    static void eliminaCartella(const QString &cartella);
};
