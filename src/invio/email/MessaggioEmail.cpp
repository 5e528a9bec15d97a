#include "invio/email/MessaggioEmail.h"

#include "common/eccezioni/Errore.h"
#include "common/rete/HelperMail.h"

#include <QDateTime>
#include <QFile>
#include <QFileInfo>
#include <QRegularExpression>
#include <QUrl>
#include <QUuid>

using namespace Qt::StringLiterals;

namespace {
const QByteArray PIEGA = "\r\n "_ba;

/// Short printable ASCII that can't be taken for an encoded word or end a quoted one.
bool isSemplice(const QString &testo)
{
    static const QRegularExpression semplice(uR"(\A(?!.*(=\?|["\\]))[ -~]{0,68}\z)"_s);
    return semplice.match(testo).hasMatch();
}

/// Its UTF-8 in pieces of whole characters.
QByteArrayList getPezziInteri(const QString &testo, qsizetype massimo)
{
    QByteArrayList pezzi;
    for (QByteArray resto = testo.toUtf8(); !resto.isEmpty(); resto.remove(0, pezzi.last().size())) {
        qsizetype misura = std::min(massimo, resto.size());
        while (misura < resto.size() && (uchar(resto[misura]) & 0xC0) == 0x80)
            --misura;
        pezzi += resto.first(misura);
    }
    return pezzi;
}

/// RFC 2047, one word a line.
QByteArray getParoleCodificate(const QString &testo)
{
    QByteArrayList parole = getPezziInteri(testo, 39);
    for (QByteArray &parola : parole)
        parola = "=?UTF-8?B?" + parola.toBase64() + "?=";
    return parole.join(PIEGA);
}

QByteArray getTraAngoli(const SoggettoEmail &soggetto)
{
    HelperMail::controllaIndirizzoMail(soggetto.getEmail());
    return '<' + soggetto.getEmail().toUtf8() + '>';
}

QByteArray getConNome(const SoggettoEmail &soggetto)
{
    const QString nome = HelperMail::inUnaRiga(soggetto.getNome());
    if (nome.isEmpty())
        return getTraAngoli(soggetto);
    return (isSemplice(nome) ? '"' + nome.toLatin1() + '"' : getParoleCodificate(nome)) + PIEGA
           + getTraAngoli(soggetto);
}

/// RFC 2231.
QByteArray getParametroNome(const QString &nome)
{
    if (isSemplice(nome))
        return ';' + PIEGA + "filename=\"" + nome.toLatin1() + '"';
    QByteArray parametro;
    int numero = 0;
    for (const QByteArray &pezzo : getPezziInteri(nome, 18)) {
        parametro += ';' + PIEGA + "filename*" + QByteArray::number(numero) + (numero == 0 ? "*=UTF-8''" : "*=")
                     + pezzo.toPercentEncoding();
        ++numero;
    }
    return parametro;
}

MessaggioEmail::Allegato apriAllegato(const QFileInfo &percorso)
{
    const auto file = std::make_shared<QFile>(percorso.filePath());
    if (!file->open(QIODevice::ReadOnly))
        throw Errore(file->errorString());
    const bool isPDF = percorso.suffix().compare("pdf"_L1, Qt::CaseInsensitive) == 0;
    return {file,
            {isPDF ? "Content-Type: application/pdf" : "Content-Type: application/octet-stream",
             "Content-Disposition: attachment" + getParametroNome(percorso.fileName())}};
}
} // namespace

MessaggioEmail::MessaggioEmail(const SoggettoEmail &da, const QList<SoggettoEmail> &a,
                               const QList<SoggettoEmail> &nascosti, const QString &oggetto, const QString &corpo,
                               const QStringList &file)
    : mittente(getTraAngoli(da))
{
    for (const SoggettoEmail &destinatario : a + nascosti)
        destinatari += getTraAngoli(destinatario);
    QByteArrayList visibili;
    std::ranges::transform(a, std::back_inserter(visibili), getConNome);
    const QString titolo = HelperMail::inUnaRiga(oggetto);
    const QByteArray dominio = QUrl::toAce(da.getEmail().section(u'@', -1));
    intestazioni = {
        "Date: " + QDateTime::currentDateTime().toString(Qt::RFC2822Date).toLatin1(),
        "Message-ID: <" + QUuid::createUuid().toByteArray(QUuid::Id128) + '@'
            + (dominio.isEmpty() ? "localhost" : dominio) + '>',
        "From: " + getConNome(da),
        "To: " + visibili.join(',' + PIEGA),
        "Subject: " + (isSemplice(titolo) ? titolo.toLatin1() : getParoleCodificate(titolo)),
    };

    static const QRegularExpression aCapo(u"\r\n|\r|\n"_s);
    testo = QString(corpo).replace(aCapo, u"\r\n"_s).toUtf8();
    for (const QString &percorso : file) {
        if (const QFileInfo allegato(percorso); allegato.isFile())
            allegati += apriAllegato(allegato);
    }
}
