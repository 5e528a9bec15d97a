#pragma once

#include "common/HelperNumber.h"
#include "database/DBObject.h"

/// The value of a field in its record, as text: a code, a number, a moment in milliseconds. Without the second function
/// the field is only shown; without both, its screen fills it and reads it.
struct ValoreCampo
{
    QString (*leggi)(const DBObject &record) = nullptr;
    void (*scrivi)(DBObject &record, const QString &valore) = nullptr;
};

namespace valorecampo {
inline QString getTesto(const QString &valore)
{
    return valore;
}
inline QString getTesto(bool valore)
{
    return valore ? QStringLiteral("1") : QStringLiteral("0");
}
inline QString getTesto(double valore)
{
    return HelperNumber::getTesto(valore);
}
inline QString getTesto(int valore)
{
    return QString::number(valore);
}
inline QString getTesto(qint64 valore)
{
    return QString::number(valore);
}

template<class Tipo>
Tipo daTesto(const QString &testo)
{
    if constexpr (std::is_same_v<Tipo, double>)
        return HelperNumber::parse(testo);
    else if constexpr (std::is_same_v<Tipo, bool>)
        return testo == u"1";
    else if constexpr (std::is_same_v<Tipo, int>)
        return HelperNumber::parseInt(testo);
    else if constexpr (std::is_same_v<Tipo, qint64>)
        return testo.toLongLong();
    else
        return testo;
}

template<auto lettore>
struct Lettore;
template<class R, class T, T (R::*lettore)() const>
struct Lettore<lettore>
{
    using Record = R;
    using Tipo = std::remove_cvref_t<T>;
};
} // namespace valorecampo

/// valore<&Soggetto::getFax, &Soggetto::setFax>()
template<auto lettore, auto scrittore>
constexpr ValoreCampo valore()
{
    using Record = typename valorecampo::Lettore<lettore>::Record;
    using Tipo = typename valorecampo::Lettore<lettore>::Tipo;
    return {
        [](const DBObject &record) { return valorecampo::getTesto((static_cast<const Record &>(record).*lettore)()); },
        [](DBObject &record, const QString &valore) {
            (static_cast<Record &>(record).*scrittore)(valorecampo::daTesto<Tipo>(valore));
        }};
}

/// A value that is only shown.
template<auto lettore>
constexpr ValoreCampo valore()
{
    return {[](const DBObject &record) {
        using Record = typename valorecampo::Lettore<lettore>::Record;
        return valorecampo::getTesto((static_cast<const Record &>(record).*lettore)());
    }};
}
