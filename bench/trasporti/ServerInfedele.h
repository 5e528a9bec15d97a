/*
 * Plays the server's side on two local ports, one for commands and one for FTP data. Commands go
 * to serviFTP or serviPosta, and their replies pass through rispondi, which sends most of them as
 * they are, spoils the others and notes each spoiling in vizi. A transfer begins once m_comando
 * and m_dati are both there, whichever came first. Its owner compares file, isConsegnato and vizi
 * with what the client claims. All the chances come from m_caso, so a seed repeats its choices as
 * long as the events come in the same order.
 */
#pragma once

#include <QPointer>
#include <QRandomGenerator>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTimer>

/// An FTP or a mail server for one session, which spoils some of its replies and transfers, and knows what has really
/// happened. It never says that a transfer is complete when it isn't: no client could tell.
class ServerInfedele : public QObject
{
public:
    ServerInfedele(quint32 seme, bool isPosta) : m_caso(seme)
    {
        m_porta.listen(QHostAddress::LocalHost);
        m_passiva.listen(QHostAddress::LocalHost);
        connect(&m_porta, &QTcpServer::newConnection, this, [this, isPosta] {
            m_controllo = m_porta.nextPendingConnection();
            m_controllo->setSocketOption(QAbstractSocket::LowDelayOption, 1);
            connect(m_controllo, &QTcpSocket::readyRead, this, [this, isPosta] {
                // One arrival can hold several commands or half of one; an unfinished line waits
                // for its rest. FTP commands are cut to four letters, so the file name is ignored.
                while (m_controllo->canReadLine())
                    isPosta ? serviPosta(m_controllo->readLine()) : serviFTP(m_controllo->readLine().left(4));
            });
            rispondi("220 Hello");
        });
        connect(&m_passiva, &QTcpServer::newConnection, this, [this] {
            m_dati = m_passiva.nextPendingConnection();
            trasferisci();
        });
    }
    ~ServerInfedele() override
    {
        // The sockets are children of the two servers and may still signal a disconnection while
        // those are destroyed. By then the members that the handlers use are already gone.
        for (QTcpSocket *presa : m_porta.findChildren<QTcpSocket *>() + m_passiva.findChildren<QTcpSocket *>())
            presa->disconnect(this);
    }

    quint16 getPorta() const { return m_porta.serverPort(); }

    // No value means that there is no file, which is not the same as an empty one.
    std::optional<QByteArray> file;
    bool isConsegnato = false; ///< it has taken a mail for both its recipients
    QByteArrayList vizi; ///< what it has done wrong

private:
    // From 0 to limite - 1, so limite must be positive; callers add 1 where the limit itself may
    // come up.
    int sotto(qsizetype limite) { return m_caso.bounded(int(limite)); }
    QByteArray uno(const QByteArray &voci) { return voci.split('|').at(sotto(voci.count('|') + 1)); }
    QByteArray getEstranea()
    {
        return uno("000|110|125|150|200|202|213 7|213 -1|213 99999999999999999999|220|221|227 (1,2,3,4,0,1)|230|235|"
                   "331|334|350|354|421|426|451|500|530|550|550 SIZE|554|999");
    }
    void scrivi(const QByteArray &byte)
    {
        if (m_controllo->state() == QAbstractSocket::ConnectedState && !m_isMuto)
            m_controllo->write(byte);
    }

    /// False when it has said something else instead: then the command is not carried out.
    bool rispondi(const QByteArray &giusta)
    {
        const QByteArray riga = giusta + "\r\n";
        // Drawn even when the reply turns out right. Moving or skipping this draw would change
        // what every seed does.
        const QByteArray estranea = getEstranea() + " x\r\n";
        // Tells whether the right reply was in what was said. A stray line before or after it
        // still lets the command go on; one in its place doesn't.
        const auto vizio = [&](const QByteArray &nome, const QByteArray &detto) {
            vizi.append(nome + " at " + giusta.left(3));
            scrivi(m_ultimoVizio = detto);
            return detto.contains(riga);
        };
        if (!m_ritornello.isEmpty())
            return vizio("again", m_ritornello);
        // Fourteen values in a hundred spoil the reply, the other 86 send it as it is.
        switch (sotto(100)) {
        case 0:
        case 1:
            return vizio(estranea.left(3) + " instead", estranea);
        case 2:
        case 3:
            return vizio(estranea.left(3) + " before", estranea + riga);
        case 4:
        case 5:
            return vizio(estranea.left(3) + " after", riga + estranea);
        case 6:
            return vizio("twice", riga + riga);
        case 7:
            // The assignment makes this the answer to the commands that follow too, through the
            // check above the switch.
            return vizio(estranea.left(3) + " for ever", m_ritornello = estranea);
        case 8:
            // The length is given because the text begins with a zero byte, where a plain literal
            // would end.
            return vizio("rubbish before", QByteArray("\0\xff%n\r\r\n\n22\n-\n", 13).repeated(1 + sotto(5000)) + riga);
        case 9:
            return vizio("many lines", QByteArray(giusta.left(3) + "-\xc3\r\n 550 x\r\n").repeated(sotto(3000)) + riga);
        case 10:
            // From 1,024 to 2,097,152 digits in one line.
            return vizio("oversized", uno("227 |550 |550-|") + QByteArray(1 << (10 + sotto(12)), '1') + "\r\n");
        case 11:
            // At most size - 2 bytes, so the end of the last line is never sent: of "220 Hello"
            // and its line end, 11 bytes, 9 go out at the most.
            vizio("cut", riga.left(sotto(riga.size() - 1)));
            m_controllo->disconnectFromHost();
            return false;
        case 12:
            vizio("stall", riga.left(sotto(riga.size() - 1)));
            // Set after the piece has been sent, for scrivi drops everything from here on. The
            // connection stays open.
            m_isMuto = true;
            return false;
        case 13: {
            const QByteArray ciancia = uno("x|x\r\n|150 Wait\r\n|220-Wait\r\n");
            auto *ritmo = new QTimer(this);
            // Writes to the socket directly, since scrivi is silenced below. The client keeps
            // receiving something every 200 ms but never a finished reply.
            ritmo->callOnTimeout(this, [this, ciancia] { m_controllo->isValid() && m_controllo->write(ciancia); });
            ritmo->start(200);
            m_isMuto = true;
            return vizio("babble " + ciancia.trimmed(), {});
        }
        default:
            scrivi(riga);
            return true;
        }
    }

    void serviFTP(const QByteArray &comando)
    {
        if (comando == "SIZE") {
            rispondi(file ? "213 " + QByteArray::number(file->size()) : QByteArray("550 No such file"));
        } else if (comando == "PASV") {
            const int porta = m_passiva.serverPort();
            // The host named here isn't the one the port listens on, and the bracket is never
            // closed, so a client gets through by taking just the port. Port 50,000 is sent as
            // 195,80, for 195 * 256 + 80 = 50,000.
            QByteArray indirizzo =
                "(10,0,0,1," + QByteArray::number(porta / 256) + ',' + QByteArray::number(porta % 256);
            // One time in twelve, on top of what rispondi may do to the same reply.
            if (sotto(12) == 0)
                vizi.append(indirizzo = uno("|(,,,,,)|(1,2,3,4,0,0)|(1,2,3,4,0,1)|(1,2,3,4,999,999)|(1,2,3,4,-1,-1)"));
            rispondi("227 " + indirizzo);
        } else if (comando == "RETR" || comando == "STOR" || comando == "APPE") {
            // When the command isn't carried out, the data connection is closed half of the times
            // and otherwise left hanging. Without m_comando the call below does nothing.
            if (rispondi("150 Go on"))
                m_comando = comando;
            else if (m_dati && sotto(2) == 0)
                m_dati->disconnectFromHost();
            trasferisci();
        } else {
            rispondi(comando == "USER" ? "331 Password" : comando == "PASS" ? "230 Welcome" : "200 Done");
        }
    }

    /// When it has both the command and the connection.
    void trasferisci()
    {
        if (m_comando.isEmpty() || !m_dati)
            return;
        // Both are emptied before the work starts, so that the next transfer waits for its own
        // command and connection.
        const QByteArray comando = std::exchange(m_comando, {});
        QTcpSocket *dati = std::exchange(m_dati, nullptr);
        const bool isRotto = sotto(6) == 0;
        if (isRotto)
            vizi.append("broken transfer");
        const auto concludi = [this, isRotto] { rispondi(isRotto ? "426 Broken" : "226 Complete"); };
        if (comando == "RETR") {
            // RETR needs file to be set. A broken transfer of 900 bytes sends between 0 and 900 of
            // them, and is called broken even if all went out.
            dati->write(isRotto ? file->left(sotto(file->size() + 1)) : *file);
            dati->disconnectFromHost();
            // Up to 29 ms later, so the final reply can overtake the end of the data or follow it.
            return QTimer::singleShot(sotto(30), this, concludi);
        }
        // STOR starts from nothing, while APPE keeps what is there.
        if (comando == "STOR" || !file)
            file.emplace();
        // The client marks the end of an upload by closing the connection, and the bytes are taken
        // from the buffer only then.
        connect(dati, &QTcpSocket::disconnected, this, [=, this] {
            *file += isRotto ? dati->read(sotto(dati->bytesAvailable() + 1)) : dati->readAll();
            concludi();
        });
    }

    void serviPosta(const QByteArray &riga)
    {
        // Here m_comando marks that the body of a mail is coming in: its lines are skipped up to
        // the lone dot.
        if (m_comando == "DATA") {
            if (riga != ".\r\n")
                return;
            m_comando.clear();
            const bool isRifiutato = sotto(6) == 0;
            if (isRifiutato)
                vizi.append("refused");
            // Delivered takes all three: the 250 was really said, the mail wasn't refused, and
            // both recipients had a yes.
            isConsegnato = rispondi(isRifiutato ? "554 Refused" : "250 Queued") && !isRifiutato && m_destinatari == 2;
        } else if (riga.startsWith("DATA")) {
            m_comando = rispondi("354 Go on") ? "DATA" : "";
        } else if (riga.startsWith("RCPT")) {
            m_destinatari += rispondi("250 Known") || m_ultimoVizio.startsWith('2'); // any 2xx is a yes
        } else if (riga.startsWith("EHLO")) {
            rispondi("250-Hello\r\n250 AUTH LOGIN");
        } else if (riga.startsWith("AUTH") || riga.startsWith(QByteArray("agente").toBase64())) {
            // The same prompt follows AUTH and the user name, so a client must go by the step it
            // has reached and not by the text.
            rispondi("334 VXNlcm5hbWU6");
        } else if (riga.startsWith(QByteArray("segreta").toBase64())) {
            rispondi("235 Welcome");
        } else if (riga.startsWith("HELO") || riga.startsWith("MAIL")) {
            rispondi("250 Done");
        } else {
            rispondi(riga.startsWith("QUIT") ? "221 Bye" : "500 What?");
        }
    }

    QRandomGenerator m_caso;
    QTcpServer m_porta;
    QTcpServer m_passiva;
    QTcpSocket *m_controllo = nullptr;
    QTcpSocket *m_dati = nullptr; ///< waits for its command
    QByteArray m_comando; ///< waits for its data
    QByteArray m_ritornello; ///< its only reply from now on
    QByteArray m_ultimoVizio; ///< as it was said
    int m_destinatari = 0;
    // Never goes back to false: commands are still read, but scrivi no longer answers.
    bool m_isMuto = false;
};
