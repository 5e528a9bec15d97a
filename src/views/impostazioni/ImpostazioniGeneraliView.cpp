#include "common/dispositivo/Properties.h"
#include "common/eccezioni/Tenta.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/prezzi/GestoreRicarico.h"
#include "control/scarico/RegoleSync.h"
#include "views/Schermate.h"
#include "views/impostazioni/ImpostazioniModuloView.h"
#include "views/impostazioni/VociImpostazioni.h"
#include "views/popups/PopupOk.h"

using namespace vociimpostazioni;

namespace {
bool isConRicarico()
{
    return GestoreRicarico::getInstance() != nullptr;
}

QString getRicarico()
{
    const double percentuale = Preferenze::getPreferenzaNumber(D::GESTORE_RICARICO_FISSO_PERCENTUALE);
    return HelperNumber::getTesto(percentuale > 0 ? percentuale : 0);
}

QString getRicercaVeloce()
{
    return valorecampo::getTesto(Preferenze::getPreferenzaBoolean(D::RICERCA_AUTOMATICA_SEARCH_INPUT)
                                 && !Preferenze::getPreferenzaBoolean(D::RICERCA_BARCODE_CONTINUO));
}

bool isConFTP()
{
    auto *operazioni = OperazioniPianificateCatalogo::getInstance();
    return operazioni && operazioni->isUsaFTP();
}

/// The user may ask for the pictures that his mode does not download.
bool isDownloadForzabile()
{
    return !RegoleSync::isDownloadImmaginiRuolo()
           && Preferenze::getPreferenzaBoolean(D::IMMAGINI_DOWNLOAD_FORZATO_CONSENTITO);
}

constexpr VoceModulo VOCI_GENERALI[] = {
    gruppo(T::IMPOSTAZIONI_GRUPPO_PREZZI,
           interruttore(u"nascondiprezzi", T::NASCONDI_PREZZI, {.mostrata = inUso<PS::isNascondiPrezzo>})),
    interruttore(u"ivainclusa", T::IMPOSTAZIONI_GENERALI_IVA_INCLUSA,
                 {.chiave = D::PREZZI_IVATI, .mostrata = inUso<PS::isPrezziIvati>}),
    contatore(u"stepperRicarico", T::RICARICO_PERCENTUALE,
              {.chiave = D::GESTORE_RICARICO_FISSO_PERCENTUALE, .mostrata = getRicarico},
              {.massimo = 1000, .isIntero = false}, isConRicarico),

    gruppo(T::IMPOSTAZIONI_GRUPPO_RICERCA,
           interruttore(u"checkRicercaVeloce", T::IMPOSTAZIONI_GENERALI_RICERCA_VELOCE,
                        {.chiave = D::RICERCA_AUTOMATICA_SEARCH_INPUT, .mostrata = getRicercaVeloce})),
    spiegata(
        T::IMPOSTAZIONI_SPIEGA_BARCODE,
        interruttore(u"checkRicercaBarcode", T::IMPOSTAZIONI_GENERALI_RICERCA_BARCODE, {D::RICERCA_BARCODE_CONTINUO})),

    gruppo(T::BOTTONI_IMPOSTAZIONI_CATALOGO,
           interruttore(u"checkCorrelati", T::IMPOSTAZIONI_GENERALI_CORRELATI, {D::CORRELATI_ABILITATI, acceso()})),
    interruttore(u"checkboxDifferite", T::IMPOSTAZIONI_GENERALI_LISTA_DIFFERITA, SEMPRE_ACCESO),
    interruttore(u"checkCatalogoAsincrono", T::IMPOSTAZIONI_GENERALI_CATALOGO_ASINCRONO, {D::CATALOGO_ASINCRONO}),

    // A download at the start may have switched the workers off for this run only.
    gruppo(
        T::IMPOSTAZIONI_GRUPPO_FILE,
        interruttore(
            u"checkImmaginiWorker", T::IMPOSTAZIONI_GENERALI_IMMAGINI_WORKER,
            {.chiave = D::IMMAGINI_WORKER, .mostrata = inUso<PS::isImmaginiWorker>, .scrittura = Scrittura::SeCambiata},
            [] { return RegoleSync::isDownloadImmaginiRuolo() || isDownloadForzabile(); })),
    interruttore(u"checkImmaginiLocali", T::IMPOSTAZIONI_GENERALI_IMMAGINI_LOCALI, {D::IMMAGINI_DOWNLOAD_FORZATO},
                 isDownloadForzabile),
    interruttore(u"checkMemoriaEsterna", T::IMPOSTAZIONI_GENERALI_MEMORIA_ESTERNA,
                 {.chiave = D::CARTELLA_ANDROID_ESTERNA, .isGlobale = true},
                 [] { return Properties::getInstance()->isAndroid(); }),
    interruttore(u"checkboxFTP", T::IMPOSTAZIONI_GENERALI_FTP_ALTERNATIVO, {D::FTP_ALTERNATIVO}, isConFTP),
};

/// How the catalogue loads and searches, how prices show, and how files and pictures travel.
class ImpostazioniGeneraliView : public ImpostazioniModuloView
{
public:
    ImpostazioniGeneraliView() : ImpostazioniModuloView(T::IMPOSTAZIONI_GENERALI_TITLE, VOCI_GENERALI, Ricarica::Si) { }

protected:
    void carica() override
    {
        // Every list reads only what is shown, whatever a company has set: all at once, a large one would freeze the
        // screen.
        getCampo(u"checkboxDifferite").setAttivo(false);
    }

    void salva() override
    {
        if (const CampoModulo &worker = getCampo(u"checkImmaginiWorker"); worker.isCambiato())
            Preferenze::setPreferenzaBoolean(D::ANTEPRIME, worker.isAcceso());
        if (getCampo(u"checkMemoriaEsterna").isCambiato())
            PopupOk::apriPopupOk(M::m(T::IMPOSTAZIONI_GENERALI_MEMORIA_AVVISO));
        if (getCampo(u"checkRicercaBarcode").isAcceso())
            Preferenze::setPreferenzaBoolean(D::RICERCA_AUTOMATICA_SEARCH_INPUT, false);
        PS::isNascondiPrezzo = getCampo(u"nascondiprezzi").isAcceso();
        tenta([this] { applicaRicarico(); });
    }

private:
    void applicaRicarico()
    {
        const auto gestore = GestoreRicarico::getInstance();
        if (!gestore)
            return;
        const bool isRicaricato = HelperNumber::parse(getCampo(u"stepperRicarico").getValore()) != 0;
        gestore->setRicaricato(isRicaricato);
        PopupOk::apriPopupOk(M::m(isRicaricato ? T::RICARICO_ISTRUZIONI_ATTIVATO : T::RICARICO_ISTRUZIONI_DISATTIVATO));
    }
};
} // namespace

SCHERMATA(ImpostazioniGeneraliView, "ImpostazioniModuloPage");
