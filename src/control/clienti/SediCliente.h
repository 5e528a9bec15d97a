#pragma once

#include "database/DBObject.h"

class Soggetto;

/// The further branches of a customer.
class SediCliente
{
public:
    /// The customer's stored branches. Hidden are those that he no longer has.
    static ListaDi<Soggetto> getSedi(const Soggetto &cliente, bool isAncheNascoste = true);
    /// Saves the customer with exactly these branches. One that an order names is hidden instead of deleted.
    static void setSedi(Soggetto &cliente, const ListaDi<Soggetto> &sedi);
    /// Those that hold the text in one of the fields that the settings choose.
    static ListaDi<Soggetto> cercaSedi(const QString &testo, const ListaDi<Soggetto> &sedi);
    /// Throws the user's text when the branch lacks its address or town.
    static void controllaSedeValida(const Soggetto &sede);
};
