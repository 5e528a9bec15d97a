#pragma once

#include <QString>

class Soggetto;

/// The texts about a customer or one of its branches: list rows, captions, map markers.
class DescrizioniClienti
{
public:
    /// The first line of a list row. Without a template it goes by the order of the customer list.
    static QString interpretaSoggetto(const Soggetto &cliente, const QString &modello = {});
    static QString interpretaSoggetto2(const Soggetto &cliente); ///< the second line
    static QString interpretaSoggettoPopup(const Soggetto &cliente); ///< in the search popup
    static QString interpretaSede(const Soggetto &sede); ///< the branch of the open order
    static QString interpretaMappaTitolo(const Soggetto &cliente);
    static QString interpretaMappaCorpo(const Soggetto &cliente);

protected:
    static QString rendiSoggetto(const QString &modello, const Soggetto &cliente);
};
