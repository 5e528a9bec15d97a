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
    // Money given back comes off what the customer has to his credit, and the other items then add to it.
    const double segno = importo < 0 && getSaldo(sospesi) < 0 ? -1 : 1;
    double resto = segno * importo;
    QList<double> quote; // at first what is open of each
    for (const std::shared_ptr<Sospeso> &sospeso : sospesi) {
        quote += segno * (sospeso->getImporto() - sospeso->getAcconto());
        resto -= std::min(quote.last(), 0.0); // what counts against the others pays them, whichever was chosen first
    }
    for (double &quota : quote) {
        if (quota > 0) {
            if (HelperNumber::arrotondaTotale(resto - quota) == 0)
                resto = quota; // a rest that nobody can see leaves no item partly paid, and pays no further one
            quota = std::min(resto, quota);
            resto -= quota;
        }
        quota = HelperNumber::arrotonda(segno * quota, 6); // the company reads 16.05, not 16.049999999999983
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
        voci += QJsonObject{{u"id"_s, sospesi[i]->getId()},
                            {u"cod"_s, sospesi[i]->getCodice()},
                            {u"das"_s, sospesi[i]->getDataScadenza()}, // tells the instalments of a document apart
                            {u"imp"_s, quote[i]}};
    const QJsonObject campi{{QString::fromLatin1(Sospeso::XML_ROOT), voci}};
    return QString::fromUtf8(QJsonDocument(campi).toJson(QJsonDocument::Compact));
}
