#include "control/manutenzione/Collaudo.h"

#include "common/HelperNumber.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "control/account/GestoreAccount.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/articoli/ElencoArticoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/manutenzione/ScenarioCollaudo.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/FornitoreNumerazione.h"
#include "control/ordini/Ordini.h"
#include "objects/ResolverCatalogo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace {
/// A cent, and what binary fractions add to it.
constexpr double SCARTO_AMMESSO = 0.01 + 1e-9;

/// Deletes the orders of an earlier run, once it is sure that there is no other.
void eliminaOrdiniCollaudo(const ScenarioCollaudo &scenario)
{
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    const ListaDi<Ordine> ordini = resolver.getLista<Ordine>(u"SELECT * FROM ordini"_s);
    const qint64 anno = QDate::currentDate().year() * 100'000LL;
    bool isAltri = false;
    for (const std::shared_ptr<Ordine> &ordine : ordini) {
        const qint64 numero = ordine->getNumeroAssegnato() - (ordine->getNumeroAssegnato() > anno ? anno : 0);
        if (numero < 1 || numero > scenario.ordini.size()) {
            isAltri = true;
            continue;
        }
        const QString atteso = QString::fromLatin1(scenario.ordini.at(numero - 1).cliente);
        const std::shared_ptr<Soggetto> cliente = ordine->getCliente();
        if (!cliente)
            throw Errore(u"Cliente nullo su ordine %1"_s.arg(numero));
        if (cliente->getCodice() != atteso)
            throw Errore(u"Cliente non corrispondente su ordine %1, atteso %2, trovato %3"_s.arg(numero).arg(
                atteso, cliente->getCodice()));
    }
    if (isAltri)
        throw Errore(u"Ordini già presenti, collaudo impossibile"_s);
    Transazioni::Punto punto(resolver.getTransazioni());
    for (const std::shared_ptr<Ordine> &ordine : ordini)
        ordine->elimina();
    punto.conferma();
}

std::shared_ptr<Ordine> creaImpostaOrdine(const QString &codice, const ListaDi<DBObject> &clienti)
{
    const auto ordine = std::make_shared<Ordine>();
    ordine->getNumeroOrdine();
    Ordini::setOrdine(ordine);
    for (const DBObjectPtr &record : clienti) {
        if (const auto &cliente = static_cast<const Soggetto &>(*record); cliente.getCodice() == codice)
            Ordini::setCliente(cliente);
    }
    if (!Ordini::getCliente())
        throw Errore(u"Cliente %1 non trovato"_s.arg(codice));
    return ordine;
}

void impostaVarianti(const ScenarioCollaudo::Passo &passo, bool isOmaggio)
{
    const ListaDi<ArticoloOrdinabile> unita = AggiuntaOrdine::getArticoliOrdinabiliCorrenti();
    for (const auto &[valore, quantita] : (isOmaggio ? passo.variantiOmaggio : passo.varianti).asKeyValueRange()) {
        const std::optional<QString> testo = HelperNumber::getTesto(quantita);
        bool isTrovata = false;
        for (qsizetype i = 0; i < unita.size(); ++i) {
            if (unita.at(i)->getVariante1() != valore)
                continue;
            AggiuntaOrdine::modificataQuantita(i, isOmaggio ? std::nullopt : testo, isOmaggio ? testo : std::nullopt);
            isTrovata = true;
        }
        if (!isTrovata)
            throw Errore(u"Variante %1 non trovata per %2"_s.arg(valore, QLatin1StringView(passo.articolo)));
    }
}

void impostaUnita(const ScenarioCollaudo::Passo &passo)
{
    if (const qsizetype unita = AggiuntaOrdine::getArticoliOrdinabiliCorrenti().size(); unita != 1)
        throw Errore(u"%1 ArticoloOrdinabile per %2"_s.arg(unita).arg(QLatin1StringView(passo.articolo)));
    AggiuntaOrdine::modificataQuantita(0, HelperNumber::getTesto(passo.quantita),
                                       HelperNumber::getTesto(passo.omaggio));
}

void collaudoAggiungi(const ScenarioCollaudo::Passo &passo, const ListaDi<ImageDescriptor> &catalogo)
{
    const QLatin1StringView codice(passo.articolo);
    const auto tessera = std::find_if(catalogo.rbegin(), catalogo.rend(),
                                      [codice](const auto &candidata) { return candidata->getCodice() == codice; });
    if (tessera == catalogo.rend())
        throw Errore(u"Articolo %1 non trovato"_s.arg(codice));
    AggiuntaOrdine::setImageDescriptorCorrente(*tessera, u"collaudo");

    if (!passo.varianti.isEmpty() || !passo.variantiOmaggio.isEmpty()) {
        impostaVarianti(passo, false);
        impostaVarianti(passo, true);
    } else if (passo.omaggio != 0 || *passo.sconto || passo.prezzo != 0) {
        impostaUnita(passo);
    } else {
        AggiuntaOrdine::aggiungiID(*tessera, passo.quantita, true); // a refusal shows in the total
        return;
    }
    const QString sconto = QString::fromLatin1(passo.sconto);
    if (passo.prezzo != 0)
        AggiuntaOrdine::ripetiAcquisto(passo.prezzo, sconto);
    else
        AggiuntaOrdine::modificatoSconto(sconto, false);
    AggiuntaOrdine::inserisciRighe(u""_s, false);
}

void salvaChiudiOrdine(Ordine &ordine, double atteso)
{
    ordine.ricalcola(false, true);
    ordine.setStato(Definizioni::ORDINE_STATO_COMPLETATO);
    ordine.salva();
    if (!(std::abs(ordine.getTotaleIvato() - atteso) <= SCARTO_AMMESSO)) {
        throw Errore(u"Ordine %1 importo %2, atteso %3"_s.arg(ordine.getNumeroOrdine())
                         .arg(HelperNumber::rappresentaTotale(ordine.getTotaleIvato()),
                              HelperNumber::rappresentaTotale(atteso)));
    }
    Ordini::setOrdine(nullptr);
    AntiCRASH::eliminaOrdineTemporaneo(); // or the next start would offer to recover it
}

void eseguiScenario(const ScenarioCollaudo &scenario)
{
    GestoreAccount::controllaLibero();
    ResolverCatalogo::getInstance().apriSeChiuso();
    eliminaOrdiniCollaudo(scenario);
    OperazioniPianificateCatalogo::getFornitoreNumerazione()->setUltimoNumero({}, QDateTime::currentMSecsSinceEpoch(),
                                                                              0);
    const ListaDi<DBObject> clienti = ResolverCatalogo::getInstance().getListaCompletaSync(Definizioni::SOGGETTO);
    for (const QString &chiave : scenario.spente)
        Preferenze::setPreferenzaBoolean(chiave, false);

    for (const ScenarioCollaudo::Documento &documento : scenario.ordini) {
        const std::shared_ptr<Ordine> ordine = creaImpostaOrdine(QString::fromLatin1(documento.cliente), clienti);
        for (const ScenarioCollaudo::Tappa &tappa : documento.tappe) {
            if (ordine->isSalvato())
                Ordini::setOrdine(ordine);
            if (tappa.scontoDiTutte)
                AggiuntaOrdine::sostituisciSconti(QString::fromLatin1(tappa.scontoDiTutte));
            const ListaDi<ImageDescriptor> catalogo = GestoreCategorie::getImageDescriptor()->getPrime();
            for (const ScenarioCollaudo::Passo &passo : tappa.passi)
                collaudoAggiungi(passo, catalogo);
            salvaChiudiOrdine(*ordine, tappa.totale);
        }
    }
}
} // namespace

void Collaudo::collaudo(const ProgressListenerPtr &listener)
{
    tenta(listener, [&listener] {
        if (const auto *scenario =
                ScenarioCollaudo::trova(Preferenze::getPreferenzaString(Definizioni::CIFRATURA_ID_AZIENDA)))
            eseguiScenario(*scenario);
        listener->popupOk(u"Collaudo terminato"_s);
    });
}
