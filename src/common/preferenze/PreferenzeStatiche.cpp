#include "common/preferenze/PreferenzeStatiche.h"

#include "common/Ganci.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/AnnuncioRicarica.h"
#include "common/preferenze/CartellaImmagini.h"
#include "common/preferenze/GuardiaAvvio.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"

using D = Definizioni;

void PreferenzeStatiche::inizializza(uint motivo)
{
    GuardiaAvvio guardia;
    if (motivo == MOTIVO_AVVIO_APPLICAZIONE)
        tenta([&guardia] { guardia.inizia(); });
    if (motivo == MOTIVO_CAMBIO_ACCOUNT) {
        dimenticaAccount();
        MemoriaAccount::scadi(motivo); // before anybody hears of the new account's server
    }

    // Another server runs a whole reload of its own in here.
    tenta([] { Ganci::get().aggiornaServer(Preferenze::getPreferenzaString(D::CIFRATURA_ID_AZIENDA)); });

    PreferenzeStaticheCommon::inizializza();
    M::setLingua(Preferenze::getPreferenzaString(D::LINGUA)); // some settings are texts
    MemoriaAccount::scadi(motivo);
    AnnuncioRicarica::annuncia(FaseRicarica::Inizio, motivo);
    aggiornaCartellaImmagini();
    if (motivo == MOTIVO_AVVIO_APPLICAZIONE)
        tenta([&guardia] { guardia.conclude(); });

    immagineDefaultEsportatore = QString();
    leggiCampi();
    annunciaCampi(motivo);
}

void PreferenzeStatiche::aggiornaCartellaImmagini()
{
    for (QString (*scegli)() : {&CartellaImmagini::getCartella, &CartellaImmagini::getInterna}) {
        try {
            PreferenzeStaticheCommon::cartellaImmagini = scegli();
            return;
        } catch (const std::exception &) {
            // Storage may be missing at any time: then the internal folder serves, or the one of before.
        }
    }
}

/// What a reload may leave alone starts afresh, so that nothing of the previous company remains.
void PreferenzeStatiche::dimenticaAccount()
{
    M::dimentica();
    isListiniQuantita = false;
    isListiniQuantitaNetto = true;
    isListiniQuantitaVariante = false;
    isListiniQuantitaGruppi = false;
    isScontiCategorieUnico = true;
    isDownloadImmagini = true;
    nascondiIndisponibiliCampo = QStringLiteral("disponibilita");
    if (s_prezziNascostiDaImpostazione)
        isNascondiPrezzo = false;
}

/// Whether the current mode may have a mark-up on prices.
static bool isRicaricoPossibile()
{
    ModalitaOperativa modalita = ModalitaOperativa::Pubblico;
    tenta([&modalita] { modalita = Ganci::get().modalita(); });
    switch (modalita) {
    case ModalitaOperativa::Titolare:
        if (Preferenze::getPreferenzaBoolean(D::GESTORE_RICARICO_TITOLARE))
            return true;
        [[fallthrough]]; // the owner is an agent too
    case ModalitaOperativa::Agente:
        return Preferenze::getPreferenzaBoolean(D::GESTORE_RICARICO_AGENTE);
    case ModalitaOperativa::Cliente:
        return Preferenze::getPreferenzaBoolean(D::GESTORE_RICARICO_CLIENTE);
    case ModalitaOperativa::Pubblico:
        break;
    }
    return false;
}

/// Tells that the fields are read, step by step: a later step may use what an earlier one made.
void PreferenzeStatiche::annunciaCampi(uint motivo)
{
    for (const FaseRicarica fase :
         {FaseRicarica::CategorieSelezionate, FaseRicarica::GestoreSpedizione, FaseRicarica::CodaImmagini,
          FaseRicarica::GestoreRicarico, FaseRicarica::ImmagineDefault, FaseRicarica::Conclusa}) {
        if (fase != FaseRicarica::GestoreRicarico || isRicaricoPossibile())
            AnnuncioRicarica::annuncia(fase, motivo);
    }
}
