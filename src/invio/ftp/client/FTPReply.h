#pragma once

#include <QDateTime>
#include <QString>

#include <optional>

/// The codes that the clients act on; of all others only the type counts.
struct ReplyCodes
{
    static constexpr int COMMAND_OK = 200;
    static constexpr int FILE_STATUS = 213;
    static constexpr int SERVICE_READY = 220;
    static constexpr int CLOSING_CONTROL_CONN = 221;
    static constexpr int DATA_CONN_CLOSE = 226;
    static constexpr int ENTERING_PASV = 227;
    static constexpr int LOGGED_IN = 230;
    static constexpr int FILE_ACTION_OK = 250;
    static constexpr int USER_OK = 331;
    static constexpr int SERVICE_NOT_AVAIL = 421;
    static constexpr int NOT_LOGGED = 530;
    static constexpr int NOT_FOUND = 550;
};

/// What the first digit of a code says.
enum class ReplyType {
    UNKNOWN,
    POSITIVE_PRELIMINARY,
    POSITIVE_COMPLETION,
    POSITIVE_INTERMEDIATE,
    NEGATIVE_TRANSIENT,
    NEGATIVE_PERMANENT,
};

/// One reply of an FTP server, of one line or several.
struct FTPReply
{
    int code = 0;
    QString rawBody; ///< without the line break that ends it

    /// Takes the first whole reply off what has arrived; none while its last line feed is missing. Lines before it that
    /// begin with no code are dropped.
    static std::optional<FTPReply> estrai(QByteArray &ricevuti);

    ReplyType type() const;
    bool isNegativa() const;
    bool multiline() const { return rawBody.size() > 3 && rawBody.at(3) == u'-'; }
    /// The size that an answer to SIZE names.
    std::optional<qint64> getMisura() const;
    /// When a file was written, as an answer to MDTM tells it; not valid when it doesn't.
    QDateTime getMomento() const;
    /// The port that an answer to PASV announces. Throws when there is none.
    quint16 getPortaPassiva() const;
};
