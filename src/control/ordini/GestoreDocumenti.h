#pragma once

#include <QStringList>

class Ordine;

/// The company's document types, and their numbers as the user reads and sets them. An empty type is an order.
class GestoreDocumenti
{
public:
    GestoreDocumenti() = delete;

    static QStringList getDescrizioni();
    static QString getCodice(const QString &descrizione); ///< "" when no type has it
    static QString getDescrizione(const QString &codice); ///< the code itself when no type has it

    static QStringList getAnniNumerazioni(); ///< last year, this one and the next
    /// Without the year in front.
    static QString getProssimoNumero(const QString &tipo, const QString &anno);
    /// Throws the user's text when the number or the year is refused.
    static void setProssimoNumero(const QString &tipo, const QString &anno, const QString &numero);
    /// The order's number, or the given one when there is none, without its year.
    static uint getNumeroDocumentoNormalizzato(const Ordine *ordine, const QString &numero = {});
};
