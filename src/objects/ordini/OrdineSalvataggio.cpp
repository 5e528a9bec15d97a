#include "objects/ordini/Ordine.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/articoli/Articoli.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/AzioniOrdine.h"
#include "control/ordini/FornitoreNumerazione.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/StatiOrdine.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/ControlliOrdine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace {
/// Of two copies the company takes the later one, whatever this device's clock says.
double getTsSuccessivo(const Ordine &ordine)
{
    double ultimo = ordine.getTs();
    ResolverGenerico::getInstance().perOgniRiga(
        u"SELECT ts FROM ordini WHERE id = ?"_s, {ordine.getId()},
        [&ultimo](const Riga &riga) { ultimo = std::max(ultimo, riga.getNumero(0)); });
    return std::max(double(QDateTime::currentMSecsSinceEpoch()), ultimo + 1);
}
} // namespace

QString Ordine::isOrdineSalvabile(bool isPerAnteprima)
{
    return ControlliOrdine(*this, isPerAnteprima).getRifiuto();
}

void Ordine::controllaSalvataggio()
{
    if (OperazioniPianificateCatalogo *ciclo = OperazioniPianificateCatalogo::getInstance())
        ciclo->controllaSalvataggioPersonalizzato(*this);
}

void Ordine::salvaInterno(bool aggiornaCache)
{
    Transazioni &transazioni = ResolverGenerico::getInstance().getTransazioni();
    caricaFirme();
    Transazioni::Punto punto(transazioni);
    // The number that is registered below must be the one in the row.
    conserva(&Ordine::m_numeroOrdine);
    getNumeroOrdine();
    // One that is fetched back was sold on another day.
    if (PreferenzeStatiche::isTentataVendita && !isSalvato() && !StatiOrdine::isAlmenoInviato(*this)) {
        const QString giornata = Preferenze::getPreferenzaString(Definizioni::TENTATA_VENDITA_GIORNATA_ATTIVA);
        if (!giornata.isEmpty()) {
            conserva(&Ordine::m_stato3);
            aggiungiStato3(Definizioni::ORDINE_STATO3_GIORNATA, giornata);
        }
    }
    if (StatiOrdine::isDaReinviare(*this)) {
        conserva(&Ordine::m_isReinvia);
        m_isReinvia = true;
    }
    setTsObbligato(getTsSuccessivo(*this));
    DBObject::salva();
    salvaVisita();
    punto.conferma();

    // The save may be a part of a greater one, which can still be undone.
    conserva(&Ordine::m_righe);
    conserva(&Ordine::m_righeFuoriMagazzino);
    m_righe.reset();
    m_righeFuoriMagazzino.reset();
    if (const DBObjectPtr vivo = weak_from_this().lock())
        transazioni.dopoConferma([this, vivo, aggiornaCache] { dopoSalvataggio(aggiornaCache); });
    else
        dopoSalvataggio(aggiornaCache);
}

void Ordine::salvaSottoliste()
{
    if (!m_righe && !m_righeFuoriMagazzino)
        return;
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    const ListaDi<RigaOrdine> righe = getRigheTutte(false);
    QList<std::pair<std::shared_ptr<RigaOrdine>, QString>> adottate;
    for (const std::shared_ptr<RigaOrdine> &riga : righe) {
        resolver.getTransazioni().ricorda(*riga);
        riga->setModificato(true);
        if (riga->getIdOrdine() != getId())
            adottate.append({riga, riga->getIdOrdine()});
    }
    resolver.getTransazioni().seAnnullata([adottate] {
        for (const auto &[riga, idOrdine] : adottate)
            riga->setIdOrdine(idOrdine);
    });
    resolver.salvaSottolista<RigaOrdine>(*this, righe);
}

void Ordine::salvaVisita()
{
    // What was paid follows the order to another customer, also where nobody has asked for it.
    const std::shared_ptr<Visita> visita = leggiVisita();
    if (!m_visita && !visita->isSalvato())
        return;
    visita->segui(*this);
    visita->salva();
}

/// The order is stored by now: what fails here is no failure of the save.
void Ordine::dopoSalvataggio(bool aggiornaCache) const
{
    tenta([this] { OperazioniPianificateCatalogo::getFornitoreNumerazione()->registraNumero(*this); });
    tenta([this] { AntiCRASH::dopoSalvataggio(*this); });
    if (aggiornaCache) {
        tenta([] {
            HelperDisponibilita::azzeraOrdinati();
            Articoli::svuotaCache(false);
        });
    }
    PreferenzeStatiche::mappaUltimiOrdini.reset();
}

void Ordine::elimina()
{
    DBObject::elimina();
    PreferenzeStatiche::mappaUltimiOrdini.reset();
    tenta([this] { AzioniOrdine::dopoEliminazioneOrdine(*this); });
}

void Ordine::eliminaSottoliste()
{
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    resolver.getConnection().esegui(u"DELETE FROM righe WHERE ordine = ?"_s, {getId()});
    // Who gets no visits of such orders has heard with this one what was paid: it is no other payment now.
    if (StatiOrdine::isAlmenoInviato(*this) && !m_isReinvia && !Visita::isInviataCon(*this)) {
        resolver.getConnection().esegui(
            u"UPDATE visite SET stato = 'I', inviata = IIF(stato = 'F', inviata, (SELECT IFNULL(NULLIF(inviato, 0), ts)"
            " FROM ordini WHERE id = ?1)) WHERE ordine = ?1 AND acconto <> 0 AND stato IS NOT 'I'"_s,
            {getId()});
    }
    for (const std::shared_ptr<Visita> &visita :
         resolver.getLista<Visita>(u"SELECT * FROM visite WHERE ordine = ?"_s, {getId()})) {
        if (Preferenze::getPreferenzaBoolean(Definizioni::VISITE_ELIMINA_CON_ORDINE)) {
            visita->elimina();
        } else {
            visita->setIdOrdine({});
            visita->setTsObbligato(visita->getTs()); // the company's figures may hold it by now
            visita->salva();
        }
    }
}
