#pragma once

#include "database/DBObject.h"

class ImageDescriptor;
class Soggetto;
class StoricoArticolo;

/// What a customer has bought before: his orders on this device, and the history that the company sends in the notes of
/// discount rules.
class StoricoAcquisti
{
public:
    CHIAVE_COME(QUERY_STORICO_DA_SCONTI,
                "SELECT * FROM sconti WHERE (note IS NOT NULL AND note <> '') AND (soggetto IS NOT NULL AND soggetto "
                "<> '' AND soggetto <> '0') AND prezzo=0 AND (sconti IS NULL OR sconti = '' OR sconti = '0') ");

    /// The ids of the articles in the company's history of a customer, joined by ",".
    static QString getStoricoArticoliCliente(const Soggetto *cliente);
    /// For the open order's customer, the newest first.
    static ListaDi<StoricoArticolo> getStoricoArticolo(const ImageDescriptor *articolo);
};
