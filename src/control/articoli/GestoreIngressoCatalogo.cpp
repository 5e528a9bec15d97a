#include "control/articoli/GestoreIngressoCatalogo.h"

#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/GanciCatalogo.h"
#include "control/account/GestoreServer.h"
#include "control/account/Modalita.h"
#include "database/ResolverGenerico.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;

namespace {
struct Ingresso
{
    bool isVersoCatalogo = false; ///< the user is on his way into the catalogue, not to a new document
    double posizioneCategorie = 0;
    std::shared_ptr<Ordine> bozza;
    bool isInAttesaRisposta = false;
    bool isBozzaAccettata = false;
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
        std::shared_ptr<Ordine> ordine = GanciCatalogo::get().ordineCorrente();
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

QString GestoreIngressoCatalogo::getDomandaPreIngresso()
{
    ingresso().isInAttesaRisposta = false;
    if (!Modalita::isModalitaCliente())
        return u""_s;
    ingresso().bozza = nullptr;
    const auto &interpreta = GanciCatalogo::get().interpretaOrdine;
    if (!interpreta || !Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_APRI_ULTIMA_BOZZA))
        return u""_s;
    ingresso().bozza = getUltimaBozza();
    if (!ingresso().bozza)
        return u""_s;
    ingresso().isInAttesaRisposta = true;
    return interpreta(*ingresso().bozza, M::m(MCatalogo::ORDINE_ULTIMA_BOZZA));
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
