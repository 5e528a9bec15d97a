#include "export/pdf/CampoRigaPDF.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/descrizioni/ValoriRiga.h"
#include "control/prezzi/HelperSconto.h"
#include "export/pdf/ColonnePDF.h"
#include "objects/articoli/Articolo.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

namespace {
using C = ColonnePDF;
using N = HelperNumber;
using DatiRiga = const CampoRigaPDF::Dati &;

template<uint numero>
QString variante(DatiRiga dati)
{
    return dati.riga.getVariante(numero);
}

template<const QString &(Articolo::*campo)() const>
QString dellArticolo(DatiRiga dati)
{
    return dati.articolo ? (dati.articolo->*campo)() : QString();
}

template<QString (*forma)(double), double (RigaOrdine::*valore)() const>
QString cifra(DatiRiga dati)
{
    return forma((dati.riga.*valore)());
}

QString scontoVisibile(double sconto)
{
    return sconto == 0 && Preferenze::getPreferenzaBoolean(D::PDF_NASCONDI_SCONTO_ZERO) ? QString()
                                                                                        : N::rappresentaSconto(sconto);
}

template<int livello>
QString scontoDelLivello(DatiRiga dati)
{
    return scontoVisibile(HelperSconto::getScontoLivello(dati.riga.getSconti(), livello));
}

QString codiceRiga(DatiRiga dati)
{
    QString codice = GestoreDescrizioni::elaboraRigaOrdine(PreferenzeStatiche::descrizionePdfCodice, dati.riga);
    if (Preferenze::getPreferenzaBoolean(D::PDF_CODICE_RIMUOVI_MANDANTE))
        codice.remove(0, codice.indexOf(u'-') + 1);
    return dati.riga.isFuoriMagazzino() ? Preferenze::getPreferenzaString(D::FUORI_MAGAZZINO_PREFISSO_PDF) + codice
                                        : codice;
}

/// A line that was ordered in packs says that its price is for a piece.
QString prezzoRiga(DatiRiga dati)
{
    const QString base = dati.riga.getStepForzato() != 0 ? dellArticolo<&Articolo::getUnitadimisura>(dati) : QString();
    const QString prezzo = N::rappresentaIntermedio(dati.riga.getPrezzo());
    return base.isEmpty() ? prezzo : prezzo + u'/' + base;
}

QString fatturabileRiga(DatiRiga dati)
{
    const double importo = dati.riga.getFatturabileImporto();
    const bool isIvato = Preferenze::getPreferenzaBoolean(D::PDF_FATTURABILI_IVATI);
    return N::rappresentaIntermedio(isIvato ? importo + importo * dati.riga.getAliquotaIva() / 100 : importo);
}

QString provvigioneRiga(DatiRiga dati)
{
    if (std::isnan(dati.provvigione))
        return {};
    const double totale = dati.riga.getPrezzoTotaleScontato();
    const QString importo = N::rappresentaTotale(dati.provvigione);
    const QString percentuale =
        N::rappresentaTotale(totale > 0 ? N::calcolaSconto(totale, totale - dati.provvigione) : 0) + u'%';
    if (Preferenze::getPreferenzaBoolean(D::PDF_PROVVIGIONE_ENTRAMBE))
        return importo + " ("_L1 + percentuale + u')';
    return Preferenze::getPreferenzaBoolean(D::PDF_PROVVIGIONE_PERCENTUALE) ? percentuale : importo;
}

// clang-format off
constexpr CampoRigaPDF CAMPI_RIGA_PDF[] = {
    {C::CODICE, T::ORDINEPDF_CODICE, codiceRiga},
    {C::BARCODE, T::ORDINEPDF_BARCODE, dellArticolo<&Articolo::getBarcode>},
    {C::VARIANTE1, D::VARIANTE1, variante<1>},
    {C::VARIANTE2, D::VARIANTE2, variante<2>},
    {C::VARIANTE3, D::VARIANTE3, variante<3>},
    {C::VARIANTE4, D::VARIANTE4, variante<4>},
    {C::VARIANTE5, D::VARIANTE5, variante<5>},
    {C::VARIANTE6, D::VARIANTE6, variante<6>},
    {C::CAMPO1, T::ORDINEPDF_CAMPO1, dellArticolo<&Articolo::getCampo1>},
    {C::CAMPO2, T::ORDINEPDF_CAMPO2, dellArticolo<&Articolo::getCampo2>},
    {C::CAMPO3, T::ORDINEPDF_CAMPO3, dellArticolo<&Articolo::getCampo3>},
    {C::VARIANTI_TESTO, T::ORDINEPDF_VARIANTI, [](DatiRiga d) { return CampoRigaPDF::getVarianti(d.riga); }},
    {C::UNITADIMISURA, T::ORDINEPDF_UNITA_DI_MISURA, [](DatiRiga d) { return ValoriRiga::getQuantita(d.riga).unita; }},
    {C::UNITADIMISURACONFEZIONI, T::ORDINEPDF_UNITA_DI_MISURA,
        [](DatiRiga d) { return ValoriRiga::getConfezioni(d.riga).unita; }},
    {C::QUANTITA, T::ORDINEPDF_QUANTITA,
        [](DatiRiga d) { return N::rappresentaQuantitaEsatta(ValoriRiga::getQuantita(d.riga).numero); }},
    {C::QUANTITACONFEZIONI, T::ORDINEPDF_QUANTITACONFEZIONI,
        [](DatiRiga d) { return N::rappresentaQuantitaEsatta(ValoriRiga::getConfezioni(d.riga).numero); }},
    {C::PREZZO, T::ORDINEPDF_PREZZO, prezzoRiga},
    {C::PREZZOIVATO, T::ORDINEPDF_PREZZO, cifra<N::rappresentaIntermedio, &RigaOrdine::getPrezzoUnitarioIvato>},
    {C::PREZZOCONFEZIONI, T::ORDINEPDF_PREZZO_SLASH,
        [](DatiRiga d) { return N::rappresentaIntermedio(d.riga.getPrezzo() * d.step); }},
    {C::SCONTO, T::ORDINEPDF_SCONTO, [](DatiRiga d) { return scontoVisibile(d.riga.getScontoLegacy()); }},
    {C::SCONTO1, T::ORDINEPDF_SCONTO, scontoDelLivello<1>},
    {C::SCONTO2, T::ORDINEPDF_SCONTO, scontoDelLivello<2>},
    {C::SCONTI, T::ORDINEPDF_SCONTI,
        [](DatiRiga d) { return HelperSconto::rappresenta(d.riga.getSconti(), HelperSconto::TIPO_PDF); }},
    {C::PREZZOSCONTATO, T::ORDINEPDF_PREZZO_SCONTATO,
        cifra<N::rappresentaIntermedio, &RigaOrdine::getPrezzoUnitarioScontato>},
    {C::PREZZOSCONTATOIVATO, T::ORDINEPDF_PREZZO_SCONTATO,
        cifra<N::rappresentaIntermedio, &RigaOrdine::getPrezzoUnitarioScontatoIvato>},
    {C::PREZZOSCONTATOCONFEZIONI, T::ORDINEPDF_PREZZO_SCONTATO,
        [](DatiRiga d) { return N::rappresentaIntermedio(d.riga.getPrezzoUnitarioScontato() * d.step); }},
    {C::PREZZOTOTALE, T::ORDINEPDF_TOTALE, cifra<N::rappresentaTotale, &RigaOrdine::getPrezzoTotaleScontato>},
    {C::PREZZOTOTALEIVATO, T::ORDINEPDF_TOTALEIVATO, cifra<N::rappresentaTotale, &RigaOrdine::getPrezzoTotaleIvato>},
    {C::ALIQUOTA, T::ORDINEPDF_ALIQUOTARIGA, [](DatiRiga d) { return N::rappresenta(d.riga.getAliquotaIva(), 0); }},
    {C::IVA, T::ORDINEPDF_TOTALEIVARIGA,
        [](DatiRiga d) { return N::rappresentaTotale(d.riga.getPrezzoTotaleScontato() * d.riga.getAliquotaIva() / 100); }},
    {C::QUANTITAFATTURABILE, u"", cifra<N::rappresentaQuantita, &RigaOrdine::getFatturabileQuantita>},
    {C::RAPPORTOFATTURABILE, T::ORDINEPDF_RAPPORTOFATTURABILE,
        cifra<N::rappresentaQuantita, &RigaOrdine::getFatturabileRapporto>},
    {C::IMPORTOFATTURABILE, T::ORDINEPDF_IMPORTOFATTURABILE, fatturabileRiga},
    {C::LISTINO, T::ORDINEPDF_LISTINO, [](DatiRiga d) { return d.riga.getListino(); }},
    {C::PROVVIGIONE, T::ORDINEPDF_PROVVIGIONE, provvigioneRiga},
    {C::STEP, D::DESCRIZIONE_UMCF, [](DatiRiga d) { return N::rappresentaIntermedio(d.step); }},
    {C::NOTE, T::ORDINEPDF_NOTE, [](DatiRiga d) { return d.riga.getNota(); }},
};
// clang-format on
} // namespace

std::span<const CampoRigaPDF> CampoRigaPDF::getTutti()
{
    return CAMPI_RIGA_PDF;
}

QString CampoRigaPDF::getVarianti(const RigaOrdine &riga)
{
    constexpr quint32 TUTTE = GestoreDescrizioni::TUTTE_LE_VARIANTI;
    const quint32 numero = std::min(Preferenze::getPreferenzaUInt(D::PDF_VARIANTI_DOPO_DESCRIZIONE_MAX, TUTTE), TUTTE);
    return GestoreDescrizioni::getDescrizioneVarianti(riga, u", "_s, int(numero));
}

QString CampoRigaPDF::getTitolo() const
{
    const QString &confezione = PreferenzeStatiche::descrizioneConfezione;
    if (colonna == C::STEP)
        return Preferenze::getPreferenzaString(titolo, u"Qtà/"_s + confezione + u' ');
    if (colonna.startsWith(u"variante"))
        return Preferenze::getPreferenzaString(titolo);
    if (titolo.isEmpty())
        return {};
    return colonna == C::PREZZOCONFEZIONI ? M::m(titolo) + confezione : M::m(titolo);
}
