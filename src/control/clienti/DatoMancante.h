#pragma once

#include <QStringList>

/// Something that an order form asks for before the order is saved: a customer's field, or a question of the company.
struct DatoMancante
{
    QString codice;
    QString descrizione; ///< the label shown
    QString testo = {}; ///< the user's answer
    QStringList valori = {}; ///< the allowed answers; none: it is typed
    bool isNecessario = false; ///< required, not only advised
    bool visita = false; ///< the answer belongs to the visit of the open order
};
