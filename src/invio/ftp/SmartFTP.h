#pragma once

#include "invio/ftp/client/FTPCore.h"

#include <QFile>

class FTPSocket;
class ScrittoreFile;

/// The alternative FTP client, for servers that the usual one does not get on with: it waits for the greeting, sends
/// a file in one piece, and asks for its size only afterwards. Reply codes drive it; it keeps a queue of tasks and two
/// logs, and tells every step to one function, which may close it but deletes it only later.
class SmartFTP : public QObject
{
public:
    enum class Task { Nessuno, Upload, Download, DirList, Close };
    struct Compito
    {
        Task task;
        QString localPath;
        QString ftpPath;
    };
    enum Tipo {
        LOGIN_SUCCESS,
        DOWNLOAD_SUCCESS, ///< the whole file is in its place
        UPLOAD_SUCCESS,
        CONNECTION_CLOSED,
        CONNECTION_TIMEOUT,
        LOGIN_FAILD,
        DIRECTORY_FAILD,
        UPLOAD_STREAM_SUCCESS, ///< of every kind of transfer
        STREAM_CLOSED, ///< the last word on a transfer, good or bad
        ERRORE,
        DIR_LIST_RECEIVED,
        BUSY_CHECK_DROP,
    };
    struct Evento
    {
        Tipo type;
        int code; ///< of the reply or the failure, 0 for none
        Task task;
        QString msg;
    };

    explicit SmartFTP(QObject *genitore = nullptr);
    ~SmartFTP() override;

    std::function<void(const Evento &)> listener;

    // What can't start answers false, with the reason in the error log and no event.
    bool open(const QString &host, const QString &username, const QString &password, int port = 21);
    bool upload(const QString &localPath, const QString &ftpPath) { return avvia({Task::Upload, localPath, ftpPath}); }
    bool download(const QString &localPath, const QString &ftpPath)
    {
        return avvia({Task::Download, localPath, ftpPath});
    }
    bool dirListMsg(const QString &ftpPath) { return avvia({Task::DirList, {}, ftpPath}); }
    /// One command between transfers. The function hears the final reply, whatever it says, in place of the listener.
    void ask(const FTPCommand &comando, const FTPCore::Riscontro &riscontro);
    void close();

    // A queued task starts with the first event that finds the client idle.
    void uploadTask(const QString &localPath, const QString &ftpPath)
    {
        m_taskList.append({Task::Upload, localPath, ftpPath});
    }
    void downloadTask(const QString &localPath, const QString &ftpPath)
    {
        m_taskList.append({Task::Download, localPath, ftpPath});
    }
    void dirListMsgTask(const QString &ftpPath) { m_taskList.append({Task::DirList, {}, ftpPath}); }
    void closeTask() { m_taskList.append({Task::Close, {}, {}}); }
    const QList<Compito> &taskList() const { return m_taskList; }

    /// Gives up the transfer under way and, when asked, those in the queue.
    void closeData(bool isSvuotaCoda = true);

    bool connected() const { return m_controllo.connected(); }
    bool connectedData() const;
    bool busy() const { return m_busy; }

    // The logs, newest first. They hold no command, and so no password.
    const QStringList &messageVec() const { return m_message; }
    const QStringList &errorVec() const { return m_error; }
    QString message() const { return m_message.join(QString()); }
    QString error() const { return m_error.join(QString()); }
    void clearMessage() { m_message.clear(); }
    void clearError() { m_error.clear(); }

private:
    bool avvia(const Compito &compito);
    void prepara(const Compito &compito);
    void rispondi(const FTPReply &reply);
    void chiedi(const FTPCommand &comando, int codiceAtteso);
    void apriDati(const FTPReply &passivo);
    void comanda();
    void concludi(const FTPReply &reply);
    void confronta(std::optional<qint64> remota);
    void completa();
    void rifiuta(const FTPReply &reply);
    void fallisci(FTPCore::Guasto tipo, const Errore &errore);
    void sorveglia();
    void annuncia(Tipo tipo, int code = 0, const QString &msg = {});
    static void annota(QStringList &registro, const QString &riga);

    FTPCore m_controllo;
    QPointer<FTPSocket> m_dati;
    std::optional<FTPCommand> m_user;
    std::optional<FTPCommand> m_pass;
    Compito m_compito{Task::Nessuno, {}, {}};
    std::optional<FTPCommand> m_comando; ///< of the transfer under way
    int m_codiceAtteso = 0; ///< the reply that leads to the next step; none while idle, or once data may flow
    bool m_isDomanda = false; ///< of ask, whose reply is awaited
    std::optional<FTPReply> m_conferma; ///< of a transfer, while the server is asked for the size
    QFile m_sorgente;
    std::unique_ptr<ScrittoreFile> m_destinazione;
    QList<Compito> m_taskList;
    QStringList m_message;
    QStringList m_error;
    bool m_busy = false;
    bool m_busyChecker = false; ///< busy as the watchdog saw it last
    QTimer m_watchdog;
};
