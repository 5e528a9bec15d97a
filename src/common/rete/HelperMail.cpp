#include "common/rete/HelperMail.h"

#include "common/eccezioni/Errore.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

QStringList HelperMail::getVoci(const QString &elenco)
{
    QStringList voci = elenco.split(u';');
    for (QString &voce : voci)
        voce = voce.trimmed();
    voci.removeAll(QString());
    return voci;
}

SoggettoEmail HelperMail::getDestinatario(const QString &voce)
{
    const QStringList parti = voce.split(u'=');
    return parti.size() == 2 ? SoggettoEmail(parti[0].trimmed(), parti[1].trimmed()) : SoggettoEmail(voce, voce);
}

QList<SoggettoEmail> HelperMail::getDestinatari(const QString &elenco, QStringList *rifiuti)
{
    QList<SoggettoEmail> destinatari;
    for (const QString &voce : getVoci(elenco)) {
        if (voce.count(u'=') > 1)
            continue;
        try {
            destinatari.append(getDestinatario(voce));
        } catch (const Errore &errore) { // it must not keep the mail from the others
            if (rifiuti)
                rifiuti->append(errore.messaggio());
        }
    }
    return destinatari;
}

QString HelperMail::getIndirizzo(const QString &digitato)
{
    const QString indirizzo = digitato.isNull() ? digitato : u""_s + digitato.trimmed();
    controllaIndirizzoMail(indirizzo);
    return indirizzo;
}

void HelperMail::controllaIndirizzoMail(const QString &indirizzo)
{
    if (indirizzo.isNull())
        throw Errore(M::m(M::HELPERMAIL_INDIRIZZO_NULLO));
    if (indirizzo.isEmpty())
        return;

    const auto rifiuta = [&indirizzo](QStringView chiave) { throw Errore(M::m(chiave) + u" ("_s + indirizzo + u')'); };
    // A line break would let an address write headers of its own.
    if (std::any_of(indirizzo.cbegin(), indirizzo.cend(),
                    [](QChar c) { return c.isSpace() || c.category() == QChar::Other_Control; }))
        rifiuta(M::HELPERMAIL_INDIRIZZO_CONTIENE_SPAZI);
    if (!indirizzo.contains(u'@') || !indirizzo.contains(u'.') || indirizzo.contains(u'<') || indirizzo.contains(u'>'))
        rifiuta(M::HELPERMAIL_INDIRIZZO_ERRATO);

    static const QRegularExpression forma(
        QRegularExpression::anchoredPattern(u"[a-z0-9._-]+@[a-z0-9.-]+\\.[a-z0-9._-]{2,8}"_s));
    if (Preferenze::getPreferenzaBoolean(DefinizioniCommon::EMAIL_REGEX) && !forma.match(indirizzo).hasMatch())
        rifiuta(M::HELPERMAIL_INDIRIZZO_ERRATO);
}

QString HelperMail::inUnaRiga(QString testo)
{
    static const QRegularExpression aCapo(uR"([\v\p{Cc}]+)"_s);
    return testo.replace(aCapo, u" "_s);
}
