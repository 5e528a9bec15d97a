#pragma once

#include <QString>

class DBObject;
class Ordine;
class Visita;

/// The texts about a visit or a collection. A null template stands for the one of the sending list.
class DescrizioniVisite
{
public:
    static QString interpretaVisita(const Visita *visita, const QString &modello = {});
    /// The order, when there is one, answers for the tags that a visit doesn't have.
    static QString interpretaVisitaOrdine(const Visita *visita, const Ordine *ordine, const QString &modello = {});
    /// What the messages of a sending call an order or a visit; "" for anything else.
    static QString interpretaOggettoInviabile(const DBObject *oggetto);
};
