// All four scenarios are for the data of the example company. The totals were worked out by hand; beside each stands
// its net amount, to which 22 % is added. Free goods bear no VAT.
//   C001, C003, C005  list NEGOZI      C002  the same, 5 % off      C004  list CATENE
//   5 % off all of "Casa" (CA...); a further 15 % off CA011; 20 % off AC026
#include "control/manutenzione/ScenarioCollaudo.h"

#include "common/preferenze/Definizioni.h"

using namespace Qt::StringLiterals;

namespace {
// clang-format off
ScenarioCollaudo getScenarioSconti()
{
    return {{
        // 10 x 27.90
        {"C001", {{340.38, {{"AC009", 10, 2, "10"}}}}},
        // 6 x 10.50 + 3 x 13.50
        {"C001", {{126.27, {{"AC022", 12}, {"AC015", 6}, {"AC022", -6}, {"AC015", -3}}}}},
        // Two sizes in three colours: 9 x 16.50
        {"C001", {{181.17, {{.articolo = "UO001", .varianti = {{u"S"_s, 1}, {u"M"_s, 2}}}}}}},
        // Three colours: 6 x 57.80
        {"C001", {{423.10, {{.articolo = "AC001", .sconto = "15", .varianti = {{u"Unica"_s, 2}}}}}}},
        // 12 x 8.40 + 4 x 18.50 + 8 x 8.93; then 12 x 6.72 + 4 x 14.80 + 8 x 7.52
        {"C003", {{300.41, {{"AC012", 12}, {"AC020", 4}, {"CA004", 8}}},
                  {244.00, {}, "20"}}},
        // 4 x 25.00
        {"C003", {{122.00, {{.articolo = "AC009", .quantita = 4, .prezzo = 25}}}}},
        // 12 x 6.40, 12 x 6.08, 12 x 5.89; to the last, 3 x 28.52 come and go
        {"C001", {{93.70, {{"AC028", 12}}}}},
        {"C002", {{89.01, {{"AC028", 12}}}}},
        {"C004", {{86.23, {{"AC028", 12}}},
                  {190.61, {{"AC009", 3}}},
                  {86.23, {{"AC009", -3}}}}},
    }, {Definizioni::OMAGGI_LEGACY_NEGATIVO, Definizioni::OMAGGI_ALIQUOTA_ZERO_SE_PRESENTE}};
}

ScenarioCollaudo getScenarioIngrosso()
{
    return {{
        // 63.00 + 50.40 + 38.40 + 40.50 + 37.00 + 65.40 + 35.40
        {"C001", {{402.72, {{"AC022", 6}, {"AC012", 6}, {"AC028", 6}, {"AC015", 3}, {"AC020", 2}, {"AC023", 6},
                            {"AC029", 6}}}}},
        // 40.50 + 46.50 + 31.00 + 31.20 + 35.72 + 25.08 + 27.36 + 17.44
        {"C003", {{310.86, {{"AC015", 3}, {"AC017", 3}, {"AC009", 1}, {"AC026", 2}, {"CA004", 4}, {"CA009", 6},
                            {"CA010", 6}, {"CA011", 6}}}}},
        // 57.96 + 46.38 + 35.34 + 37.26 + 34.04 + 60.18 + 32.58 + 42.78 + 28.52 + 14.35
        {"C004", {{475.06, {{"AC022", 6}, {"AC012", 6}, {"AC028", 6}, {"AC015", 3}, {"AC020", 2}, {"AC023", 6},
                            {"AC029", 6}, {"AC017", 3}, {"AC009", 1}, {"AC026", 1}}}}},
        // At the price from 24 pieces: 24 x 9.97
        {"C001", {{291.92, {{"AC022", 24}}}}},
        // 126.00 + 100.80 + 115.20 + 121.50 + 12 x 17.57 + 65.40 + 24 x 5.61 + 93.00 + 155.00
        {"C003", {{1369.30, {{"AC022", 12}, {"AC012", 12}, {"AC028", 18}, {"AC015", 9}, {"AC020", 12}, {"AC023", 6},
                             {"AC029", 24}, {"AC017", 6}, {"AC009", 5}}}}},
    }};
}

ScenarioCollaudo getScenarioOmaggi()
{
    return {{
        // 63.00 + 50.40 + 38.40 + 40.50 + 37.00 + 65.40
        {"C001", {{359.53, {{"AC022", 6}, {"AC012", 6}, {"AC028", 6}, {"AC015", 3}, {"AC020", 2}, {"AC023", 6}}}}},
        // 6 x 31.00 + nothing + 6 x 68.00
        {"C001", {{724.68, {{"AC009", 6, 1}, {"AC026", 0, 2},
                            {.articolo = "AC001", .varianti = {{u"Unica"_s, 2}}, .variantiOmaggio = {{u"Unica"_s, 1}}}}}}},
    }};
}

ScenarioCollaudo getScenarioNegozi()
{
    return {{
        // 6 x 7.98 + 6 x 6.08 + 2 x 29.45
        {"C002", {{174.78, {{"AC012", 6}, {"AC028", 6}, {"AC009", 2}}}}},
        // 57.96 + 46.38 + 35.34 + 37.26 + 34.04
        {"C004", {{257.40, {{"AC022", 6}, {"AC012", 6}, {"AC028", 6}, {"AC015", 3}, {"AC020", 2}}}}},
        // 4 x 8.93 + 12 x 2.907
        {"C005", {{86.13, {{"CA004", 4}, {"CA011", 12}}}}},
    }};
}
// clang-format on
} // namespace

const ScenarioCollaudo *ScenarioCollaudo::trova(const QString &idAzienda)
{
    static const QMap<QString, ScenarioCollaudo> SCENARI{{u"tessaluna"_s, getScenarioSconti()},
                                                         {u"tessaluna-ingrosso"_s, getScenarioIngrosso()},
                                                         {u"tessaluna-omaggi"_s, getScenarioOmaggi()},
                                                         {u"tessaluna-negozi"_s, getScenarioNegozi()}};
    const auto trovato = SCENARI.constFind(idAzienda.toLower());
    return trovato == SCENARI.cend() ? nullptr : &*trovato;
}
