#pragma once

#include <QString>

class Ordine;

/// Numbers documents, with one counter for each type and year. A number is proposed, not reserved: the counter moves
/// only when a saved document registers it.
class FornitoreNumerazione
{
public:
    virtual ~FornitoreNumerazione() = default;

    virtual qint64 getNuovoNumero(const QString &tipo, qint64 data) const = 0;
    /// The counter in a number that was typed, alone or as it stands on that year's documents; 0 if none can have it.
    virtual qint64 getContatore(qint64 numero, qint64) const { return numero; }
    // The counter itself
    virtual qint64 getUltimoNumero(const QString &tipo, qint64 data) const = 0;
    virtual void setUltimoNumero(const QString &tipo, qint64 data, qint64 numero) = 0;
    /// True when no other stored document has the order's number.
    virtual bool controllaNumero(const Ordine *ordine) const = 0;
    virtual void registraNumero(const Ordine &ordine) = 0;
    virtual bool controllaFormatoNumero(const Ordine *ordine) const = 0;
    /// Makes the counter fit the stored documents. Only by force may it go down.
    virtual void ripristinaNumerazione(const QString &tipo, qint64 data, bool forza = false) = 0;
};
