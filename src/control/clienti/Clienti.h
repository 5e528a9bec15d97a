#pragma once

#include "common/preferenze/Chiave.h"
#include "database/DBObject.h"

class Soggetto;

/// The rules around customers.
class Clienti
{
public:
    /// The customer's stored branches, hidden ones too.
    static ListaDi<Soggetto> getSedi(const Soggetto &cliente);

    /// What an installation asks of a customer's field, held against its value.
    enum class Valutazione {
        Niente, ///< not asked for
        Presente,
        Consigliato,
        Obbligato,
        NonCompilabile, ///< asked for, but a user can't type it
        Errato, ///< against the field's pattern, whether empty or not
    };
    /// A field goes by the key of its label, which completes the names of its settings.
    static Valutazione getValoreDatoMancante(const QString &valore, QStringView campo);
    static bool isFatturaElettronicaValida(const Soggetto &cliente);

    /// Sums the overdue open items of every customer.
    static void precaricaSospesiScaduti();

private:
    static bool isCampoCompilabile(QStringView campo);
};
