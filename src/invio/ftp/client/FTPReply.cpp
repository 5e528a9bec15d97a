#include "invio/ftp/client/FTPReply.h"

#include "common/eccezioni/Errore.h"
#include "common/preferenze/Segreti.h"

#include <QRegularExpression>
#include <QTimeZone>

using namespace Qt::StringLiterals;

namespace {
constexpr qsizetype CIFRE = 3;
constexpr qsizetype CARATTERI_MOSTRATI = 200;

bool iniziaConCodice(QByteArrayView riga)
{
    return riga.size() >= CIFRE
           && std::all_of(riga.begin(), riga.begin() + CIFRE, [](char c) { return c >= '0' && c <= '9'; });
}
} // namespace

std::optional<FTPReply> FTPReply::estrai(QByteArray &ricevuti)
{
    qsizetype inizio = 0;
    for (qsizetype fine; (fine = ricevuti.indexOf('\n', inizio)) >= 0;) {
        const QByteArrayView riga = QByteArrayView(ricevuti).sliced(inizio, fine - inizio + 1);
        if (iniziaConCodice(riga) && riga.at(CIFRE) != '-') {
            const QByteArray testo = ricevuti.first(ricevuti.at(fine - 1) == '\r' ? fine - 1 : fine);
            ricevuti.remove(0, fine + 1);
            return FTPReply{testo.first(CIFRE).toInt(), QString::fromUtf8(testo)};
        }
        if (inizio == 0 && !iniziaConCodice(riga))
            ricevuti.remove(0, fine + 1);
        else
            inizio = fine + 1;
    }
    return {};
}

ReplyType FTPReply::type() const
{
    const int centinaia = code / 100;
    return centinaia <= int(ReplyType::NEGATIVE_PERMANENT) ? ReplyType(centinaia) : ReplyType::UNKNOWN;
}

bool FTPReply::isNegativa() const
{
    return type() == ReplyType::NEGATIVE_TRANSIENT || type() == ReplyType::NEGATIVE_PERMANENT;
}

std::optional<qint64> FTPReply::getMisura() const
{
    static const QRegularExpression misura(uR"(\A213\s+(\d{1,18})\s*\z)"_s);
    const QRegularExpressionMatch trovata = misura.match(rawBody);
    return trovata.hasMatch() ? std::optional(trovata.captured(1).toLongLong()) : std::nullopt;
}

QDateTime FTPReply::getMomento() const
{
    static const QRegularExpression momento(uR"(\A213\s+(\d{14})(\.\d+)?\s*\z)"_s);
    const QDateTime scritto = QDateTime::fromString(momento.match(rawBody).captured(1), u"yyyyMMddhhmmss"_s);
    return QDateTime(scritto.date(), scritto.time(), QTimeZone::utc());
}

quint16 FTPReply::getPortaPassiva() const
{
    static const QRegularExpression indirizzo(uR"((?:\d{1,3}, ?){4}(\d{1,3}), ?(\d{1,3}))"_s);
    const QRegularExpressionMatch trovato = indirizzo.match(rawBody);
    const int porta = trovato.captured(1).toInt() * 256 + trovato.captured(2).toInt();
    if (code != ReplyCodes::ENTERING_PASV || porta == 0 || porta > std::numeric_limits<quint16>::max())
        throw Errore(u"Error parsing passive port! ("_s + Segreti::maschera(rawBody.left(CARATTERI_MOSTRATI)) + u')');
    return quint16(porta);
}
