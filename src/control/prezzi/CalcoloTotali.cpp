#include "control/prezzi/CalcoloTotali.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/prezzi/NumeroFinito.h"

namespace {
using Imponibile = TotaliOrdine::Imponibile;

/// What binary fractions may add to a quotient or take from it: thirty tenths make a hair more than three, and seven
/// pieces at 0.07 a hair less than a hundred.
constexpr double RESIDUO_BINARIO = 1e-9;

double alCentesimo(double importo)
{
    return numeroFinito(HelperNumber::arrotondaTotale(importo));
}

/// A rate that is new comes last. The reference holds until the next call.
Imponibile &getImponibile(TotaliOrdine &totali, double aliquota)
{
    const auto trovato = std::ranges::find(totali.imponibili, aliquota, &Imponibile::aliquota);
    return trovato != totali.imponibili.end() ? *trovato : totali.imponibili.emplaceBack(Imponibile{aliquota});
}

void aggiungiImponibile(TotaliOrdine &totali, const RegoleTotali &regole, double importo, double aliquota = -1)
{
    double &totale = getImponibile(totali, aliquota == -1 ? regole.aliquotaPredefinita : aliquota).totale;
    totale = alCentesimo(totale + importo);
}

double getAliquotaOmaggi(const RigaTotali &riga, const QString &tipo, const RegoleTotali &regole)
{
    const PrezziRiga &prezzi = riga.prezzi;
    const bool isPagata =
        CalcoloTotali::isConPagata(prezzi.quantita, riga.quantitaOmaggio) && prezzi.unitarioScontato() > 0;
    const double zeroSePagata = isPagata ? 0 : prezzi.aliquota;
    for (const TipoOmaggio &candidato : regole.tipiOmaggi) {
        if (candidato.codice != tipo || candidato.criterio.isEmpty())
            continue;
        if (candidato.criterio == TipoOmaggio::CRITERIO_OMAGGIO_ALIQUOTA_PADRE)
            return prezzi.aliquota;
        if (candidato.criterio == TipoOmaggio::CRITERIO_OMAGGIO_ALIQUOTA_PADRE_SE_ZERO)
            return zeroSePagata;
        return numeroFinito(HelperNumber::parse(candidato.criterio));
    }
    if (regole.isOmaggiAliquotaPadre)
        return prezzi.aliquota;
    if (regole.isOmaggiAliquotaZeroSePresente)
        return zeroSePagata;
    return regole.isOmaggiAliquotaZero ? 0 : regole.omaggiAliquotaForzata;
}

/// A line that is given away has a list total and costs nothing.
void aggiungiOmaggi(TotaliOrdine &totali, const RigaTotali &riga, bool isRegalata, const RegoleTotali &regole)
{
    const PrezziRiga &prezzi = riga.prezzi;
    if (riga.quantitaOmaggio != 0 && !riga.tipoOmaggio.isEmpty()) {
        if (double &costo = totali.costoOmaggi[riga.tipoOmaggio]; costo != -1)
            costo = riga.costoUltimo ? costo + riga.quantitaOmaggio * *riga.costoUltimo : -1;
    }
    const QString tipo = riga.quantitaOmaggio != 0 || prezzi.sconto >= 100 ? riga.tipoOmaggio : QString();
    const bool isIntera = isRegalata && prezzi.quantita > 0;
    const double pezzi = isIntera ? prezzi.quantita + riga.quantitaOmaggio : riga.quantitaOmaggio;
    const double valore =
        numeroFinito(HelperNumber::arrotondaIntermedio((isIntera ? prezzi.prezzo : prezzi.unitarioScontato()) * pezzi));
    totali.pezziOmaggi[tipo] += pezzi;
    totali.importoOmaggi += valore;
    getImponibile(totali, getAliquotaOmaggi(riga, tipo, regole)).omaggi += valore;
}

RigaTotali::Fatturabile getFatturabile(const RigaTotali &riga, const RegoleTotali &regole)
{
    const PrezziRiga &prezzi = riga.prezzi;
    const uint campo = regole.campoFatturabile;
    if (campo == 101 || campo == 102) {
        const double quantita = prezzi.quantita + (regole.isFatturabileConOmaggi ? riga.quantitaOmaggio : 0);
        return {0, quantita, quantita * riga.numerici->at(campo - 101)};
    }
    const double rapporto = campo == 1 || campo == 2 ? riga.numerici->at(campo - 1) : 0;
    if (rapporto == 0)
        return {};
    double quantita = prezzi.quantita / rapporto;
    if (regole.isFatturabileArrotondato)
        quantita = HelperNumber::arrotondaDifetto(quantita + RESIDUO_BINARIO,
                                                  uint(std::max(0, PreferenzeStaticheCommon::decimaliQuantita)));
    const bool isAListino = prezzi.sconto == 100 && regole.isFatturabileConOmaggi;
    return {rapporto, quantita, quantita * (isAListino ? prezzi.prezzo : prezzi.unitarioScontato())};
}

/// One article that doesn't say how many fill a pallet leaves them all unknown.
void contaPallet(TotaliOrdine &totali, std::span<const RigaTotali> righe, uint campo)
{
    double pallet = 0;
    int contate = 0;
    for (auto riga = righe.rbegin(); riga != righe.rend(); ++riga) {
        if (!riga->numerici)
            continue;
        const double pezziPerPallet = campo <= 2 ? riga->numerici->at(campo - 1) : 0;
        if (pezziPerPallet <= 0)
            return;
        pallet += riga->prezzi.quantita / pezziPerPallet;
        ++contate;
    }
    totali.pallet = pallet;
    if (pallet <= 0)
        return;
    totali.rapportoPalletEsatto = contate / pallet;
    totali.rapportoPalletArrotondato = contate / std::max(1.0, std::ceil(pallet - RESIDUO_BINARIO));
}
} // namespace

RegoleTotali RegoleTotali::daPreferenze()
{
    using D = Definizioni;
    const auto numero = [](QStringView chiave, double predefinito) {
        return numeroFinito(Preferenze::getPreferenzaNumber(chiave, predefinito), predefinito);
    };
    return {
        .aliquotaPredefinita = PreferenzeStatiche::aliquotaIvaDefault,
        .aliquotaSpedizione = numero(D::ALIQUOTA_SPEDIZIONE, -1),
        .isScontoImportoSuTotale = Preferenze::getPreferenzaBoolean(D::ORDINE_SCONTO_IMPORTO_SU_TOTALE),
        .isOmaggiGestioneNuova = PreferenzeStatiche::isOmaggiGestioneNuova,
        .tipiOmaggi = TipoOmaggio::getTipiOmaggiJSON(PreferenzeStatiche::sTipiOmaggi),
        .isOmaggiAliquotaPadre = Preferenze::getPreferenzaBoolean(D::OMAGGI_ALIQUOTA_PADRE),
        .isOmaggiAliquotaZeroSePresente = Preferenze::getPreferenzaBoolean(D::OMAGGI_ALIQUOTA_ZERO_SE_PRESENTE),
        .isOmaggiAliquotaZero = Preferenze::getPreferenzaBoolean(D::OMAGGI_ALIQUOTA_ZERO),
        .omaggiAliquotaForzata = numero(D::OMAGGI_ALIQUOTA_FORZATA, 0),
        .campoPallet = Preferenze::getPreferenzaUInt(D::PALLET_CAMPO),
        .campoFatturabile = Preferenze::getPreferenzaUInt(D::CAMPO_RAPPORTO_FATTURABILE),
        .isFatturabileArrotondato = Preferenze::getPreferenzaBoolean(D::CAMPO_RAPPORTO_FATTURABILE_ARROTONDA),
        .isFatturabileConOmaggi = Preferenze::getPreferenzaBoolean(D::CAMPO_RAPPORTO_FATTURABILE_OMAGGIOLISTINO),
        .isFatturabileImponibile = Preferenze::getPreferenzaBoolean(D::CAMPO_RAPPORTO_FATTURABILE_RICALCOLA),
        .aliquotaFatturabile = numero(D::ALIQUOTA_FATTURABILE, -1),
    };
}

TotaliOrdine CalcoloTotali::getMerce(std::span<RigaTotali> righe, const RegoleTotali &regole, double scontoPercentuale,
                                     double scontoImporto)
{
    TotaliOrdine totali;
    // From the last line to the first: exports list the rates in the order in which they are met.
    for (auto riga = righe.rbegin(); riga != righe.rend(); ++riga) {
        const PrezziRiga &prezzi = riga->prezzi;
        const double listino = numeroFinito(prezzi.totaleListino());
        const double scontato = numeroFinito(prezzi.totaleScontato());
        getImponibile(totali, prezzi.aliquota).pagato += scontato;
        totali.pezzi += prezzi.quantita + riga->quantitaOmaggio;
        totali.listino += listino;

        const bool isRegalata = listino != 0 && scontato == 0;
        if (regole.isOmaggiGestioneNuova) {
            aggiungiOmaggi(totali, *riga, isRegalata, regole);
        } else if (isRegalata) {
            totali.pezziOmaggi[QString()] += prezzi.quantita;
            totali.importoOmaggi += listino;
        }
        if (riga->numerici) {
            riga->fatturabile = getFatturabile(*riga, regole);
            const double importo = numeroFinito(riga->fatturabile.importo);
            totali.fatturabile += importo;
            totali.fatturabileIvato += importo * (1 + prezzi.aliquota / 100);
        }
    }
    // A sum of fractions leaves dust, which would show in captions and miss a minimum.
    totali.pezzi = HelperNumber::arrotonda(totali.pezzi, 6);
    if (regole.campoPallet > 0)
        contaPallet(totali, righe, regole.campoPallet);
    totali.listino = alCentesimo(totali.listino);

    for (Imponibile &imponibile : totali.imponibili) {
        const double pagato = imponibile.pagato = alCentesimo(imponibile.pagato);
        imponibile.totale = scontoPercentuale == 0 ? pagato : alCentesimo(pagato - pagato * scontoPercentuale / 100);
        totali.scontato += imponibile.totale;
    }
    // The amount comes off the default rate, whatever the rates of the lines.
    aggiungiImponibile(totali, regole, -scontoImporto);
    if (regole.isScontoImportoSuTotale)
        totali.scontato -= scontoImporto;
    return totali;
}

void CalcoloTotali::aggiungiSpeseEIva(TotaliOrdine &totali, const RegoleTotali &regole, double speseSpedizione,
                                      double spesePagamento)
{
    aggiungiImponibile(totali, regole, speseSpedizione, regole.aliquotaSpedizione);
    aggiungiImponibile(totali, regole, spesePagamento);
    if (regole.isFatturabileImponibile)
        aggiungiImponibile(totali, regole, totali.fatturabile, regole.aliquotaFatturabile);

    for (const Imponibile &imponibile : std::as_const(totali.imponibili)) {
        totali.imponibile += imponibile.totale;
        totali.iva += alCentesimo(imponibile.totale * imponibile.aliquota / 100);
    }
    for (const Imponibile &imponibile : std::as_const(totali.imponibili)) {
        if (imponibile.aliquota == 0)
            continue;
        totali.imponibileOmaggi += imponibile.omaggi;
        totali.iva += alCentesimo(imponibile.omaggi * imponibile.aliquota / 100);
    }
    totali.ivato = totali.imponibile + totali.iva;
}
