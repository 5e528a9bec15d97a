#pragma once

#include <QHash>
#include <QMap>
#include <QTcpServer>

#include <functional>

class QDateTime;

/// A small HTTP server of this process at 127.0.0.1. It keeps every request, and answers by path as the test says:
/// any status, slowly, or cut off in the middle. A path that nobody set answers 404.
class ServerProva
{
public:
    struct Richiesta
    {
        QByteArray metodo;
        QString percorso; ///< without the query
        QByteArray query;
        QHash<QByteArray, QByteArray> intestazioni; ///< by their names in small letters
        QByteArray corpo;

        /// The fields of an URL-encoded body, decoded.
        QMap<QString, QString> campi() const;
    };
    struct Risposta
    {
        QByteArray corpo = {};
        int stato = 200;
        QList<QPair<QByteArray, QByteArray>> intestazioni = {};
        int pezzi = 1; ///< the body goes out in so many pieces,
        int pausa = 0; ///< with so many milliseconds before each
        int tagliaDopo = -1; ///< the connection ends after so many bytes of the body; 0: without any answer
        bool isSenzaMisura = false; ///< only the end of the connection tells where the body ends
        bool isAPezzi = false; ///< it comes in chunks, and a cut falls anywhere in them
        bool isMuta = false; ///< the connection stays open, and nothing comes
    };
    using Gestore = std::function<Risposta(const Richiesta &)>;

    enum class Guasto {
        Nessuno,
        Stallo, ///< accepts and never answers
        Taglio, ///< breaks off in the middle of the body
        Vuoto, ///< answers with blanks
        PaginaWeb, ///< answers with a web page, as the portal of a hotel's network does
        Spazzatura, ///< answers with bytes that mean nothing
        ErroreServer, ///< answers with status 500
    };

    /// Port 0: any that is free.
    explicit ServerProva(quint16 porta = 0);

    void setRisposta(const QString &percorso, const Risposta &risposta);
    void setGestore(const QString &percorso, Gestore gestore);
    /// For all paths that begin so and have no answer of their own.
    void setGestoreCartella(const QString &inizio, Gestore gestore);
    /// Spoils the answers of a path until it is told otherwise.
    void setGuasto(const QString &percorso, Guasto guasto) { m_guasti.insert(percorso, guasto); }
    /// Every request comes here in place of its path's answer, which getRisposta still gives.
    void setPortiere(Gestore portiere) { m_portiere = std::move(portiere); }
    Risposta getRisposta(const Richiesta &richiesta) const;
    static Risposta guasta(Risposta risposta, Guasto guasto);
    /// As "Date" and "Last-Modified" have it.
    static QByteArray getDataHTTP(const QDateTime &momento);

    /// The address of a path that begins with "/".
    QString url(const QString &percorso) const;
    /// The same server under another host name.
    QString urlAltroHost(const QString &percorso) const;

    QList<Richiesta> richieste;

private:
    void leggi(QTcpSocket *presa, QByteArray &ricevuto);
    void rispondi(QTcpSocket *presa, const Risposta &risposta);

    Gestore m_portiere;
    QHash<QString, Gestore> m_gestori;
    QMap<QString, Gestore> m_cartelle;
    QHash<QString, Guasto> m_guasti;
    QTcpServer m_server; // last: its connections end before what they use
};
