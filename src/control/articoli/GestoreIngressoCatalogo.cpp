#include "control/articoli/GestoreIngressoCatalogo.h"

#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreServer.h"
#include "control/account/Modalita.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/Ordini.h"
#include "database/ResolverGenerico.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

namespace {
struct Ingresso
{
    bool isVersoCatalogo = false; ///< the user is on his way into the catalogue, not to a new document
    double posizioneCategorie = 0;
    std::shared_ptr<Ordine> bozza;
    bool isInAttesaRisposta = false;
    bool isBozzaAccettata = false;
    std::weak_ptr<Ordine> apertoQui; ///< the order that was opened for this visit
};

/// A draft of one company is nothing to the next.
Ingresso &ingresso()
{
    static DellAccount<Ingresso> ingresso;
    return ingresso;
}

bool isSceltaAzienda()
{
    return PreferenzeStatiche::isMultiazienda && PreferenzeStatiche::isSelezionaAzienda;
}

std::shared_ptr<Ordine> getUltimaBozza()
{
    const ListaDi<Ordine> ultimi =
        ResolverGenerico::getInstance().getLista<Ordine>(u"SELECT * FROM ordini ORDER BY data DESC, ts DESC LIMIT 1"_s);
    const bool isBozza = !ultimi.isEmpty() && Definizioni::ORDINE_STATO_BOZZA == ultimi.first()->getStato();
    return isBozza ? ultimi.first() : nullptr;
}
} // namespace

QString GestoreIngressoCatalogo::getEventoHomeAgenti()
{
    ingresso().posizioneCategorie = 0;
    ingresso().isVersoCatalogo = true;
    if (isSceltaAzienda()) {
        std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
        if (!ordine)
            ordine = getBozzaAccettata();
        if (!ordine || ordine->getAzienda().isEmpty())
            return s_aziende;
    }
    return PreferenzeStatiche::isCategorieGrafiche ? s_categorie : s_catalogo;
}

QString GestoreIngressoCatalogo::getEventoNuovo()
{
    ingresso().isVersoCatalogo = false;
    return isSceltaAzienda() ? s_nuovoAzienda : s_nuovoOrdine;
}

QString GestoreIngressoCatalogo::getEventoSelezionataAzienda()
{
    return ingresso().isVersoCatalogo ? s_selezionataArticoli : s_selezionataOrdine;
}

std::shared_ptr<Ordine> GestoreIngressoCatalogo::getOrdineIngresso(const ProgressListenerPtr &listener)
{
    if (const std::shared_ptr<Ordine> corrente = Ordini::getOrdine())
        return corrente;
    if (const std::shared_ptr<Ordine> bozza = getBozzaAccettata()) {
        ingresso().isBozzaAccettata = false;
        ingresso().bozza = nullptr;
        Ordini::setOrdine(bozza);
    } else if (PreferenzeStatiche::isApriSempreOrdine && Ordini::isOrdinePossibile().isEmpty()) {
        Ordini::nuovoOrdine(listener);
    }
    ingresso().apertoQui = Ordini::getOrdine();
    return Ordini::getOrdine();
}

QString GestoreIngressoCatalogo::getEventoUscita(bool isBottoneOrdine)
{
    const auto categorieSe = [](QStringView chiave) {
        const bool isCategorie = PreferenzeStatiche::isCategorieGrafiche && Preferenze::getPreferenzaBoolean(chiave);
        return isCategorie ? s_uscitaCategorie : s_uscitaIndietro;
    };
    const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
    const bool isApertoQui = std::exchange(ingresso().apertoQui, {}).lock() == ordine;
    if (!ordine)
        return categorieSe(Definizioni::ARTICOLI_CATEGORIE_GRAFICHE_BACK);
    if (!isApertoQui)
        return isBottoneOrdine ? s_uscitaIndietro : categorieSe(Definizioni::ARTICOLI_CATEGORIE_GRAFICHE_BACK_ORDINE);
    // Returns and sales may add up to no piece at all.
    const auto isConQuantita = [](const std::shared_ptr<RigaOrdine> &riga) { return riga->getQuantita() != 0; };
    if (ordine->getTotalePezzi(true) != 0 || std::ranges::any_of(ordine->getRigheTutte(), isConQuantita))
        return s_uscitaOrdine;
    AntiCRASH::dopoUscitaSenzaModifiche();
    Ordini::setOrdine(nullptr);
    return isBottoneOrdine ? s_uscitaIndietro : categorieSe(Definizioni::ARTICOLI_CATEGORIE_GRAFICHE_BACK);
}

QString GestoreIngressoCatalogo::getDomandaPreIngresso()
{
    ingresso().isInAttesaRisposta = false;
    if (!Modalita::isModalitaCliente())
        return u""_s;
    ingresso().bozza = nullptr;
    if (!Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_APRI_ULTIMA_BOZZA))
        return u""_s;
    ingresso().bozza = getUltimaBozza();
    if (!ingresso().bozza)
        return u""_s;
    ingresso().isInAttesaRisposta = true;
    return GestoreDescrizioni::interpreta(M::m(MCatalogo::ORDINE_ULTIMA_BOZZA), ingresso().bozza.get());
}

void GestoreIngressoCatalogo::setRispostaPreIngresso(bool si)
{
    if (!std::exchange(ingresso().isInAttesaRisposta, false))
        return;
    ingresso().isBozzaAccettata = si;
    if (!si)
        ingresso().bozza = nullptr;
}

std::shared_ptr<Ordine> GestoreIngressoCatalogo::getBozzaAccettata()
{
    return ingresso().isBozzaAccettata ? ingresso().bozza : nullptr;
}

double GestoreIngressoCatalogo::getPosizioneCategorie()
{
    return ingresso().posizioneCategorie;
}

void GestoreIngressoCatalogo::setPosizioneCategorie(double posizione)
{
    ingresso().posizioneCategorie = posizione;
}

void GestoreIngressoCatalogo::getEventoDashboardAsincrono(
    const std::function<void(const QString &evento, const QString &indirizzo)> &suEvento,
    const std::function<void(const Errore &)> &suErrore)
{
    QString indirizzo;
    try {
        indirizzo = GestoreServer::getUrlDocmiraAutenticato();
    } catch (const std::exception &errore) {
        suErrore(Errore::da(errore));
        return;
    }
    suEvento(s_dashboard, indirizzo);
}
