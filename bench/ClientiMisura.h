/*
 * Makes customers out of their number, with no chance involved, and stores them. salva() builds
 * each one with nuovo(), hangs branches and open items on it, and saves it within one transaction
 * that is confirmed at the end.
 */
#pragma once

#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"

/// The customers of a company to measure with, each with branches and open items.
class ClientiMisura
{
public:
    static constexpr int SEDI = 2;
    static constexpr int SOSPESI = 3;

    // From da up to but without a, so salva(0, 100) and salva(100, 200) don't overlap; nothing is
    // stored when da is not below a.
    static void salva(int da, int a)
    {
        Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
        for (int numero = da; numero < a; ++numero) {
            const auto cliente = nuovo(numero);
            ListaDi<Soggetto> sedi;
            // The first branch repeats the customer's own data, the second those of the next
            // number.
            for (int i = 0; i < SEDI; ++i)
                sedi.append(nuovo(numero + i));
            ListaDi<Sospeso> sospesi;
            for (int i = 0; i < SOSPESI; ++i) {
                sospesi.append(std::make_shared<Sospeso>());
                // One customer in four has amounts: number 8 gets three items of 100, number 9
                // three of 0.
                sospesi.last()->setImporto(numero % 4 == 0 ? 100 : 0);
            }
            cliente->setSediAggiuntive(sedi);
            cliente->setSospesi(sospesi);
            cliente->salva();
        }
        punto.conferma();
    }

private:
    static std::shared_ptr<Soggetto> nuovo(int numero)
    {
        static const QStringList nomi{QStringLiteral("Rossi"),     QStringLiteral("Bianchi"),
                                      QStringLiteral("Esposito"),  QStringLiteral("Ferrari"),
                                      QStringLiteral("Dell'Orto"), QStringLiteral("Greco")};
        static const QStringList comuni{QStringLiteral("Napoli"), QStringLiteral("Roma"), QStringLiteral("Milano"),
                                        QStringLiteral("Torino"), QStringLiteral("Bari")};
        // Numbers from 0 to 100,002 give different texts: 7 gives 55433, hence "Bianchi 55433
        // S.r.l." in "Milano 55433". The product must fit an int, so the number can't go beyond
        // 271,181.
        const QString testo = QString::number(numero * 7919 % 100'003);
        const auto soggetto = std::make_shared<Soggetto>();
        soggetto->setDenominazione(nomi.at(numero % nomi.size()) + u' ' + testo + QStringLiteral(" S.r.l."));
        soggetto->setIndirizzo(QStringLiteral("Via Giuseppe Garibaldi ") + testo);
        soggetto->setComune(comuni.at(numero % comuni.size()) + u' ' + testo);
        soggetto->setCap(testo);
        soggetto->setProvincia(QStringLiteral("NA"));
        soggetto->setPartitaIva(QStringLiteral("0123456") + testo);
        soggetto->setTelefono(QStringLiteral("081 1234567"));
        soggetto->setEmail(QStringLiteral("cliente") + testo + QStringLiteral("@example.it"));
        soggetto->setNote(QStringLiteral("Consegna solo al mattino, dal cortile."));
        soggetto->setCodice(u'C' + testo);
        return soggetto;
    }
};
