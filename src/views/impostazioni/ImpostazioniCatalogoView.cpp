#include "common/dispositivo/Properties.h"
#include "views/Schermate.h"
#include "views/impostazioni/ImpostazioniModuloView.h"
#include "views/impostazioni/VociImpostazioni.h"

using namespace vociimpostazioni;

namespace {
QString getScalaSalvata()
{
    return getScala(Preferenze::getPreferenzaString(D::SCALE_MODE, IMMAGINE_INTERA));
}

QString getNascondiCategorie()
{
    return valorecampo::getTesto(
        Preferenze::getPreferenzaBoolean(D::ARTICOLI_NASCONDI_CATEGORIE, !Properties::getInstance()->isTablet()));
}

QString getVelocitaSalvata()
{
    return HelperNumber::getTesto(Preferenze::getPreferenzaNumber(D::ARTICOLI_LIMITE_VELOCITA_MASSIMA));
}

constexpr VoceModulo VOCI_CATALOGO[] = {
    gruppo(T::IMPOSTAZIONI_GENERALI_PRESENTAZIONE_ARTICOLO, DETTAGLI),
    scelta(u"scala", T::IMPOSTAZIONI_GENERALI_SCALA, {.chiave = D::SCALE_MODE, .mostrata = getScalaSalvata}, getScale),

    gruppo(T::IMPOSTAZIONI_GRUPPO_SCORRIMENTO,
           interruttore(u"nascondiPulsanti", T::IMPOSTAZIONI_GENERALI_NASCONDI_PULSANTI,
                        {.chiave = D::ARTICOLI_NASCONDI_CATEGORIE, .mostrata = getNascondiCategorie})),
    contatore(u"soglia", T::IMPOSTAZIONI_GENERALI_PRECISIONE_SPOSTAMENTO,
              {.chiave = D::DRAG_THRESOLD, .mostrata = inUso<PS::dragThresold>}, {1, 100}),
    interruttore(u"limitaVelocita", T::IMPOSTAZIONI_GENERALI_LIMITA_VELOCITA,
                 {D::ARTICOLI_LIMITE_VELOCITA_SCORRIMENTO, acceso(D::ARTICOLI_LIMITA_VELOCITA_SCORRIMENTO_DEFAULT)}),
    contatore(u"velocita", T::IMPOSTAZIONI_GENERALI_VELOCITA_MASSIMA,
              {.chiave = D::ARTICOLI_LIMITE_VELOCITA_MASSIMA, .mostrata = getVelocitaSalvata}, {1, 15}),
};

/// How the catalogue shows its cards and scrolls.
class ImpostazioniCatalogoView : public ImpostazioniModuloView
{
public:
    ImpostazioniCatalogoView() : ImpostazioniModuloView(T::IMPOSTAZIONI_CATALOGO_TITLE, VOCI_CATALOGO, Ricarica::No) { }

protected:
    void carica() override
    {
        const auto comanda = [this](QStringView interruttore, Chiave numero) {
            const auto segui = [=, this](CampoModulo &comando) { getCampo(numero).setAttivo(comando.isAcceso()); };
            segui(getCampo(interruttore));
            quando(interruttore, segui);
        };
        comanda(u"nascondiPulsanti", u"soglia");
        comanda(u"limitaVelocita", u"velocita");
    }

    void salva() override
    {
        PS::scaleModeSchermi = getCampo(u"scala").getValore();
        PS::dragThresold = HelperNumber::parse(getCampo(u"soglia").getValore());
    }
};
} // namespace

SCHERMATA(ImpostazioniCatalogoView, "ImpostazioniModuloPage");
