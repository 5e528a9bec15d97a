#include "control/clienti/RipartoIncasso.h"

#include "common/HelperNumber.h"
#include "objects/clienti/Sospeso.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

double RipartoIncasso::getSaldo(const ListaDi<Sospeso> &sospesi)
{
    double saldo = 0;
    for (const std::shared_ptr<Sospeso> &sospeso : sospesi)
        saldo += sospeso->getSaldo();
    return saldo;
}

QList<double> RipartoIncasso::getQuote(double importo, const ListaDi<Sospeso> &sospesi)
{
    QList<double> quote;
    double resto = importo;
    for (const std::shared_ptr<Sospeso> &sospeso : sospesi) {
        const double aperto = sospeso->getImporto() - sospeso->getAcconto();
        // A rest that nobody can see leaves no item partly paid, and pays no further one.
        const bool isPari = HelperNumber::arrotondaTotale(resto - aperto) == 0;
        quote += isPari ? aperto : std::min(resto, aperto);
        resto = isPari ? 0 : resto - quote.last();
    }
    return quote;
}

QString RipartoIncasso::getCampi(double importo, const ListaDi<Sospeso> &sospesi)
{
    if (sospesi.isEmpty())
        return u""_s;
    const QList<double> quote = getQuote(importo, sospesi);
    QJsonArray voci;
    for (qsizetype i = 0; i < sospesi.size(); ++i)
        voci += QJsonObject{{u"id"_s, sospesi[i]->getId()}, {u"cod"_s, sospesi[i]->getCodice()}, {u"imp"_s, quote[i]}};
    const QJsonObject campi{{QString::fromLatin1(Sospeso::XML_ROOT), voci}};
    return QString::fromUtf8(QJsonDocument(campi).toJson(QJsonDocument::Compact));
}
