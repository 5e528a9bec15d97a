#include "views/articoli/OrdineRapido.h"

#include "common/HelperNumber.h"
#include "common/dispositivo/Audio.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "views/popups/PopupOk.h"
#include "views/prodotto/Digitazione.h"

namespace {
using Seguito = OrdineRapido::Seguito;

enum class Rifiuto {
    InMessaggio,
    NelDettaglio, ///< the order-article screen tells it, where the settings lead there
};

Seguito mostraRifiuto(const QString &testo)
{
    PopupOk::apriPopupOk(testo.isEmpty() ? M::m(MCatalogo::ORDINE_VELOCE_FALLITO) : testo);
    return Seguito::Niente;
}

Seguito cambiaQuantita(const OrdineRapido::Tessera &tessera, double variazione, bool isPezzi, Rifiuto dove)
{
    QString risposta;
    try {
        risposta = AggiuntaOrdine::aggiungiID(tessera, variazione, isPezzi);
    } catch (const EccezioneUtente &avviso) {
        return mostraRifiuto(avviso.messaggio());
    }
    if (risposta.isEmpty()) {
        if (Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_VELOCE_POP))
            Audio::play();
        return Seguito::Cambiato;
    }
    const bool isDettaglio = Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_VELOCE_FALLITO_DETTAGLIO);
    if (AggiuntaOrdine::SCELTA_UNITA == risposta)
        return isDettaglio ? Seguito::OrdinaArticolo : mostraRifiuto({});
    if (!isDettaglio || dove == Rifiuto::InMessaggio)
        return mostraRifiuto(risposta);
    tessera->messaggio = risposta;
    return Seguito::OrdinaArticolo;
}
} // namespace

bool OrdineRapido::isDiretto(const ImageDescriptor &tessera)
{
    return PreferenzeStatiche::isOrdineVeloce && tessera.isOrdinabileDirettamente();
}

bool OrdineRapido::isGriglia(const ImageDescriptor &tessera)
{
    return PreferenzeStatiche::isTaglieColoriPopup && !PreferenzeStatiche::isVariantiOnDemand
           && tessera.isVariantiDueLivelli();
}

Seguito OrdineRapido::aggiungi(const Tessera &tessera, double variazione, bool isPezzi)
{
    return cambiaQuantita(tessera, variazione, isPezzi, Rifiuto::InMessaggio);
}

Seguito OrdineRapido::piu(const Tessera &tessera)
{
    if (isDiretto(*tessera))
        return cambiaQuantita(tessera, 1, false, Rifiuto::NelDettaglio);
    return isGriglia(*tessera) ? Seguito::TaglieColori : Seguito::OrdinaArticolo;
}

Seguito OrdineRapido::meno(const Tessera &tessera)
{
    if (tessera->isOrdinabileDirettamente())
        return aggiungi(tessera, -1);
    return PreferenzeStatiche::isTaglieColoriPopup ? Seguito::TaglieColori : Seguito::OrdinaArticolo;
}

Seguito OrdineRapido::imposta(const Tessera &tessera, const QString &totale)
{
    const double variazione = HelperNumber::parse(totale) - tessera->getNumeroOrdinati();
    if (variazione == 0)
        return Seguito::Niente;
    AggiuntaOrdine::setImageDescriptorCorrente(tessera);
    // Packs are of what is paid for. The total has the free goods, too.
    const auto unita = AggiuntaOrdine::getArticoloOrdinabile(0);
    const double pagata = unita ? HelperNumber::pulisci(unita->getQuantitaAggiunta() + variazione) : 0;
    if (pagata > 0 && AggiuntaOrdine::isConfezioniVincolate() && !AggiuntaOrdine::isConfezioniIntere(*unita, pagata)) {
        Digitazione::rifiutaConfezioni();
        return Seguito::Niente;
    }
    return aggiungi(tessera, variazione, true);
}
