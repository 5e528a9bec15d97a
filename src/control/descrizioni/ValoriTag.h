#pragma once

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "control/descrizioni/Tag.h"

#include <functional>

/// The pieces that tables of tags are put together from: what is read of a record, and the form it is written in.
/// {u"tota", &valore<&Ordine::getTotaleIvato, TOTALE>} is the total with VAT, with the decimals of totals.
namespace ValoriTag {

inline QString comeSta(const QString &testo)
{
    return testo;
}
inline QString arrotondatoSemplice(double importo)
{
    return HelperNumber::getTesto(HelperNumber::arrotondaTotale(importo));
}

// For people, with a comma
constexpr auto TOTALE = &HelperNumber::rappresentaTotale;
constexpr auto INTERMEDIO = &HelperNumber::rappresentaIntermedio;
constexpr auto QUANTITA = &HelperNumber::rappresentaQuantitaEsatta;
constexpr auto SCONTO = &HelperNumber::rappresentaSconto;
constexpr auto DATA = &HelperDate::getDMYnumerico;
// For programs, with a point
constexpr auto SEMPLICE = &HelperNumber::getTestoCalcolato;
constexpr auto ARROTONDATO = &arrotondatoSemplice;

/// The reader is a member of the record, or a function that takes it.
template<auto Lettore, auto Forma = &comeSta, class Record>
QString valore(const Record &record)
{
    return Forma(std::invoke(Lettore, record));
}

/// The same, whatever options the tag has.
template<auto Lettore, auto Forma = &comeSta, class Record>
QString intero(const Record &record, const Tag &)
{
    return Tag::lasciaIntero(valore<Lettore, Forma>(record));
}

/// A value of another record that this one leads to; "" when there is none.
template<auto Altro, auto Lettore, auto Forma = &comeSta, class Record>
QString di(const Record &record)
{
    const auto &altro = std::invoke(Altro, record);
    return altro ? Forma(std::invoke(Lettore, *altro)) : QStringLiteral("");
}

} // namespace ValoriTag
