#include "objects/rapporti/SoggettoRapporto.h"

#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/file/HelperXML.h"
#include "common/testi/MCatalogo.h"

namespace {
struct Mese
{
    int anno; ///< 0 when the label has none
    int mese; ///< 1 to 12, or 0
};

Mese getMese(QStringView label)
{
    const int mese = label.mid(5, 2).toInt();
    return {label.left(4).toInt(), mese >= 1 && mese <= 12 ? mese : 0};
}

/// Inserts points of value 0 for the months of a year; the position moves behind them.
void riempi(QList<GraphicValue> &punti, qsizetype &posizione, int anno, int da, int fino)
{
    for (int mese = da; mese <= fino; ++mese)
        punti.insert(posizione++, {HelperString::allungaInt(anno, 4) + u'-' + HelperString::allungaInt(mese, 2), 0});
}
} // namespace

SoggettoRapporto::SoggettoRapporto() : label(M::m(MCatalogo::RAPPORTI_IMPORTO))
{ }

std::shared_ptr<SoggettoRapporto> SoggettoRapporto::getFromXML(const ElementoXML &xml)
{
    const auto serie = std::make_shared<SoggettoRapporto>();
    serie->tipo = HelperXML::getString(xml, "typ");
    serie->denominazione = HelperXML::getString(xml, "des");
    serie->importo = HelperNumber::rappresentaTotale(HelperXML::getNumber(xml, "val"));
    for (const ElementoXML &punto : HelperXML::getListaElementi(xml, "xgv"))
        serie->graphicValues.append({HelperXML::getString(punto, "k"), HelperXML::getNumber(punto, "v")});
    return serie;
}

void SoggettoRapporto::normalizzaValoriMese(QList<GraphicValue> &punti, qsizetype inizio)
{
    int annoAperto = 0;
    int ultimoMese = 0;
    qsizetype i = inizio;
    for (; i < punti.size(); ++i) {
        const auto [anno, mese] = getMese(punti.at(i).label);
        if (anno == 0)
            return;
        if (anno != annoAperto) {
            if (annoAperto != 0)
                riempi(punti, i, annoAperto, ultimoMese + 1, 12);
            if (mese == 0)
                return;
            annoAperto = anno;
            ultimoMese = 0;
        }
        riempi(punti, i, anno, ultimoMese + 1, mese - 1);
        ultimoMese = std::max(ultimoMese, mese);
    }
    if (annoAperto != 0)
        riempi(punti, i, annoAperto, ultimoMese + 1, 12);
}
