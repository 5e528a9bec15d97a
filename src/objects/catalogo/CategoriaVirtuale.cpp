#include "objects/catalogo/CategoriaVirtuale.h"

#include "common/testi/M.h"
#include "objects/articoli/Articolo.h"

using namespace Qt::StringLiterals;

namespace {
/// What a kind of filter asks of its column. One without a condition for "no" compares with the picked value.
struct Genere
{
    QString CategoriaVirtuale::*campo;
    QLatin1StringView condizione;
    QLatin1StringView condizioneNo = {};
};

/// The first whose field is set decides. A number may be bound as text: the column's type turns it back.
constexpr Genere GENERI[] = {
    {&CategoriaVirtuale::campoTestuale, "%1 = ?"_L1},
    {&CategoriaVirtuale::campoTestualeMaggiore, "%1 >= ?"_L1},
    {&CategoriaVirtuale::campoNumerico, "%1 = ?"_L1},
    {&CategoriaVirtuale::campoZeroNonzero, "%1 <> 0"_L1, "%1 = 0"_L1},
    {&CategoriaVirtuale::campoVuotoNonvuoto, "%1 <> ''"_L1, "%1 IS NULL OR %1 = ''"_L1},
    {&CategoriaVirtuale::campoMaggioreZero, "%1 > 0"_L1, "%1 IS NULL OR %1 <= 0"_L1},
};
} // namespace

bool CategoriaVirtuale::isColonna(const QString &nome)
{
    const std::span<const Colonna> colonne = Articolo::tabella().colonne();
    return std::ranges::any_of(colonne, [&](const Colonna &colonna) {
        return nome.compare(QLatin1StringView(colonna.nome), Qt::CaseInsensitive) == 0;
    });
}

std::optional<CategoriaVirtuale::Condizione> CategoriaVirtuale::getQuery(const QString &valore) const
{
    if (valore.isEmpty() || valore == titolo)
        return std::nullopt;
    const auto *genere =
        std::ranges::find_if(GENERI, [this](const Genere &candidato) { return !(this->*candidato.campo).isEmpty(); });
    if (genere == std::end(GENERI) || !isColonna(this->*genere->campo))
        return std::nullopt;
    // The article list joins tables with columns of the same names.
    const QString campo = "articoli."_L1 + this->*genere->campo;
    if (genere->condizioneNo.isEmpty())
        return Condizione{QString(genere->condizione).arg(campo), {valore}};
    if (valore == M::m(M::SI))
        return Condizione{QString(genere->condizione).arg(campo), {}};
    if (valore == M::m(M::NO))
        return Condizione{QString(genere->condizioneNo).arg(campo), {}};
    return std::nullopt;
}
