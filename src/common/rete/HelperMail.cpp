#include "common/rete/HelperMail.h"

#include "common/eccezioni/Errore.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

QList<SoggettoEmail> HelperMail::getDestinatari(const QString &elenco)
{
    QList<SoggettoEmail> destinatari;
    const QStringList voci = elenco.split(u';', Qt::SkipEmptyParts);
    for (const QString &voce : voci) {
        const QStringList parti = voce.split(u'=');
        if (parti.size() > 2)
            continue;
        try {
            destinatari.append(SoggettoEmail(parti.first(), parti.last()));
        } catch (const Errore &) {
            // A refused address must not keep the mail from the others.
        }
    }
    return destinatari;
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
    static const QRegularExpression aCapo(u"[\r\n]+"_s);
    return testo.replace(aCapo, u" "_s);
}
