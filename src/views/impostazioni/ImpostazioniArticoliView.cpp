#include "views/Schermate.h"
#include "views/impostazioni/FumettoColori.h"
#include "views/impostazioni/ImpostazioniModuloView.h"
#include "views/impostazioni/VociImpostazioni.h"

using namespace vociimpostazioni;

namespace {
QList<OpzioneCampo> getFormatiRiga()
{
    return {{D::LAYOUT_SCHEDA, M::m(T::IMPOSTAZIONI_GENERALI_FORMATO_SCHEDA)},
            {D::LAYOUT_IMMAGINE2, M::m(T::IMPOSTAZIONI_GENERALI_FORMATO_IMMAGINE)},
            {D::LAYOUT_RIGA, M::m(T::IMPOSTAZIONI_GENERALI_FORMATO_ELENCO)},
            {D::LAYOUT_TESTO, M::m(T::IMPOSTAZIONI_GENERALI_FORMATO_TESTO)}};
}

QString getFormatoRiga()
{
    const QString salvato = Preferenze::getPreferenzaString(D::ITEM_RENDERER_ARTICOLI);
    const bool isNoto = salvato == D::LAYOUT_SCHEDA || salvato == D::LAYOUT_IMMAGINE2 || salvato == D::LAYOUT_RIGA;
    return isNoto ? salvato : D::LAYOUT_TESTO.toString();
}

QList<OpzioneCampo> getDimensioniTesto()
{
    QStringList dimensioni;
    for (const uint dimensione : {D::DIMENSIONE_TESTO_UNO, D::DIMENSIONE_TESTO_DUE, D::DIMENSIONE_TESTO_TRE,
                                  D::DIMENSIONE_TESTO_QUATTRO, D::DIMENSIONE_TESTO_CINQUE})
        dimensioni += QString::number(dimensione);
    return opzioniDa(dimensioni);
}

template<const auto &chiave, uint predefinito>
constexpr VoceModulo coloreRighe(Chiave nome, Chiave etichetta)
{
    return campo(nome, etichetta,
                 {.chiave = chiave, .mostrata = intero<chiave, predefinito>, .scrittura = Scrittura::Subito},
                 FumettoColori::QUALSIASI);
}

constexpr VoceModulo VOCI_ARTICOLI[] = {
    gruppo(T::IMPOSTAZIONI_GENERALI_PRESENTAZIONE_ARTICOLO,
           scelta(u"formato", T::IMPOSTAZIONI_GENERALI_FORMATO,
                  {.chiave = D::ITEM_RENDERER_ARTICOLI, .mostrata = getFormatoRiga}, getFormatiRiga)),
    scelta(u"dimensioneTesto", T::IMPOSTAZIONI_GENERALI_DIMENSIONI_TESTO,
           {.chiave = D::DIMENSIONE_TESTO, .mostrata = intero<D::DIMENSIONE_TESTO, D::DIMENSIONE_TESTO_DEFAULT>},
           getDimensioniTesto),
    scelta(u"scala", T::IMPOSTAZIONI_GENERALI_SCALA,
           {.chiave = D::SCALE_MODE, .mostrata = [] { return getScala(PS::scaleModeSchermi); }}, getScale),
    interruttore(u"treColonne", T::IMPOSTAZIONI_GENERALI_TRE_COLONNE, {D::TRE_COLONNE, acceso(D::TRE_COLONNE_DEFAULT)}),
    DETTAGLI,

    gruppo(T::IMPOSTAZIONI_GRUPPO_COLORI, coloreRighe<D::COLORE_SFONDO, D::COLORE_SFONDO_DEFAULT>(
                                              u"coloreSfondo", T::IMPOSTAZIONI_GENERALI_COLORE_SFONDO)),
    coloreRighe<D::COLORE_TESTO_ITEM_RENDERER, D::COLORE_TESTO_ITEM_RENDERER_DEFAULT>(
        u"coloreTesto", T::IMPOSTAZIONI_GENERALI_COLORE_TESTO_ITEM_RENDERER),
    coloreRighe<D::COLORE_TESTO_ITEM_RENDERER_ORDINATI, D::COLORE_TESTO_ITEM_RENDERER_ORDINATI_DEFAULT>(
        u"coloreOrdinati", T::IMPOSTAZIONI_GENERALI_COLORE_ORDINATI),
};

/// The settings of the older article list, which stands in for the catalogue where a company asks for it.
class ImpostazioniArticoliView : public ImpostazioniModuloView
{
public:
    ImpostazioniArticoliView() : ImpostazioniModuloView(T::IMPOSTAZIONI_CATALOGO_TITLE, VOCI_ARTICOLI, Ricarica::No) { }

protected:
    void salva() override { PS::scaleModeSchermi = getCampo(u"scala").getValore(); }
};
} // namespace

SCHERMATA(ImpostazioniArticoliView, "ImpostazioniModuloPage");
