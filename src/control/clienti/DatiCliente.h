#pragma once

#include "control/clienti/DatoMancante.h"

#include <QList>

#include <optional>

class Soggetto;

/// Which data of a customer an installation requires or advises, and what is missing.
class DatiCliente
{
public:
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
    static std::optional<DatoMancante> getDatoMancante(const QString &valore, QStringView campo);
    static bool isFatturaElettronicaValida(const Soggetto &cliente);
    /// A free field from which settings take an amount: a customer who orders for himself must not write it.
    static bool isCampoRiservato(QStringView campo);

    /// What an order form asks for: fields of the customer, then the company's own questions.
    static QList<DatoMancante> getDatiMancanti(const Soggetto *cliente, bool isChiediMail);
    /// What a customer's record keeps of an answer that goes into it: its fields have a width.
    static QString getTenuto(const DatoMancante &dato);
    /// Saves what was answered in the customer and in the visit of the open order.
    static void setDatiMancanti(Soggetto &cliente, const QList<DatoMancante> &dati);
    /// The keys of what a customer lacks to register.
    static QStringList controllaDatiObbligatori(const Soggetto &cliente);

private:
    static bool isCampoCompilabile(QStringView campo);
};
