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
    const auto isCredito = [](const std::shared_ptr<Sospeso> &sospeso) { return sospeso->getSaldo() < 0; };
    // Money given back comes off what the customer has to his credit, and the other items then add to it.
    const double segno = importo < 0 && std::ranges::any_of(sospesi, isCredito) ? -1 : 1;
    double resto = segno * importo;
    for (const std::shared_ptr<Sospeso> &sospeso : sospesi) {
        const double aperto = segno * (sospeso->getImporto() - sospeso->getAcconto());
        // A rest that nobody can see leaves no item partly paid, and pays no further one.
        const bool isPari = HelperNumber::arrotondaTotale(resto - aperto) == 0;
        const double quota = isPari ? aperto : std::min(resto, aperto);
        quote += HelperNumber::arrotonda(segno * quota, 6); // the company reads 16.05, not 16.049999999999983
        resto = isPari ? 0 : resto - quota;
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
