#pragma once

#include "common/processi/ProgressListener.h"
#include "control/account/TrasferimentoInCorso.h"

#include <QMap>

#include <optional>

class LavoroBackup;
using LavoroBackupPtr = std::shared_ptr<LavoroBackup>;

/// One backup or restore, wherever it goes or comes from. It keeps the account from being left, owns a folder for the
/// files on their way, and does what is slow on another thread.
class LavoroBackup : public std::enable_shared_from_this<LavoroBackup>
{
public:
    /// Throws while a download, a sending or another backup runs.
    static LavoroBackupPtr inizia();
    ~LavoroBackup();

    /// The listener of the whole work. With its one outcome the folder goes and the account is free; then the given
    /// listener hears it.
    ProgressListenerPtr getFine(const ProgressListenerPtr &listener);
    /// A place in the folder.
    QString getFile(const QString &nome) const { return m_cartella + u'/' + nome; }

    /// Copies the database as it is at one moment; it stays open. setDati gets the file, which has the database's name
    /// unless it is a ZIP archive.
    void copiaDatabase(bool isZip, const ProgressListenerPtr &listener);
    /// Makes a file the account's database, once it has proved to be a whole one; the database of before becomes the
    /// other file, which may be the same. The settings come with it. Another company's asks the user first. Ends with
    /// completato, or with errore and everything as it was.
    void ripristina(const QString &nuovo, const QString &vecchio, const ProgressListenerPtr &listener,
                    const QMap<QString, QString> &impostazioni = {});

    /// An error after the text of a key; one without words, after the user's own "no", stays so.
    static Errore spiega(QStringView chiave, const Errore &errore);

private:
    LavoroBackup();
    void concludi(const std::function<void()> &seguito);

    QString m_cartella; ///< empty once the work is over
    std::optional<TrasferimentoInCorso> m_inCorso;
};
