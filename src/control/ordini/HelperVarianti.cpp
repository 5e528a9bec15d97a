#include "control/ordini/HelperVarianti.h"

#include "common/preferenze/PreferenzeStatiche.h"

using namespace Qt::StringLiterals;

namespace {
struct Taglia
{
    QLatin1StringView nome;
    QLatin1StringView numero;
};
constexpr Taglia TAGLIE[] = {
    {"xxxs"_L1, "71"_L1}, {"3xs"_L1, "71"_L1}, {"xxs"_L1, "73"_L1},    {"xs"_L1, "75"_L1},  {"xs/s"_L1, "76"_L1},
    {"s"_L1, "77"_L1},    {"s/m"_L1, "78"_L1}, {"m"_L1, "79"_L1},      {"m/l"_L1, "80"_L1}, {"l"_L1, "81"_L1},
    {"l/xl"_L1, "82"_L1}, {"xl"_L1, "83"_L1},  {"xl/xxl"_L1, "84"_L1}, {"xxl"_L1, "85"_L1}, {"xxxl"_L1, "87"_L1},
    {"3xl"_L1, "87"_L1},  {"4xl"_L1, "89"_L1}, {"5xl"_L1, "91"_L1},
};
} // namespace

QString HelperVarianti::getNumeroTaglia(const QString &valore)
{
    QString taglia = valore.toLower();
    const QString &simbolo = PreferenzeStatiche::variantiSimboliSplit;
    if (const qsizetype fine = simbolo.isEmpty() ? 0 : taglia.indexOf(simbolo); fine > 0)
        taglia.truncate(fine);

    // Children's sizes: a year, alone or as in 10a.
    const bool isAnni = taglia.endsWith(u'a');
    const QStringView anni = QStringView(taglia).chopped(isAnni ? 1 : 0);
    if (anni.size() == 1 && anni >= u"1" && anni <= u"9")
        return u'0' + anni.toString();
    if (isAnni && anni.size() == 2 && anni >= u"10" && anni <= u"14")
        return anni.toString();

    const auto *trovata =
        std::ranges::find_if(TAGLIE, [&](const Taglia &candidata) { return taglia == candidata.nome; });
    return trovata == std::end(TAGLIE) ? taglia : QString(trovata->numero);
}

QStringList HelperVarianti::getValori(const QString &elenco)
{
    QStringList valori = elenco.split(u',');
    for (QString &valore : valori)
        valore = valore.trimmed();
    return valori;
}
