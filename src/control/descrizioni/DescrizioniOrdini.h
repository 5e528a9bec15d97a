#pragma once

#include <QString>

#include <memory>

class Ordine;

/// The texts about an order and its parties: captions, mail subjects, the fields and file names of exports.
class DescrizioniOrdini
{
public:
    /// Without an order only the tags that hold everywhere have a value.
    static QString elaboraOrdine(const QString &modello, const Ordine *ordine);
    static QString interpretaOrdineStringa(const Ordine &ordine, const QString &modello);
    static QString interpretaOrdine(const Ordine &ordine); ///< its caption in lists
    static QString interpretaNotaOrdine(const Ordine &ordine); ///< the note of its PDF
    static QString getIdentificativoDocumento(const Ordine &ordine);
    /// The numbering series: the configured one, else the agent's code.
    static QString getSezionaleAgenteOAnagrafica(const Ordine *ordine);
    /// The catalogue's button that leads back to the order.
    static QString getDescrizioneTornaOrdine(const Ordine &ordine);

    /// The order that was rendered last, as long as somebody holds it: an export renders its lines next.
    static std::shared_ptr<const Ordine> getUltimoOrdineReso();
};
