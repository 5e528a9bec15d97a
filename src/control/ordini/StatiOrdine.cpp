#include "control/ordini/StatiOrdine.h"

#include "common/HelperNumber.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/ordini/CondizioniOrdini.h"
#include "control/ordini/ElencoOrdini.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/ordini/OrdineInInvio.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"
#include "objects/ordini/StatoDescriptor.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

namespace {
enum class Avanzamento { Nessuno, Completato, Inviato };

struct StatoConTesto
{
    Chiave codice;
    Chiave testo;
    Avanzamento avanzamento = Avanzamento::Nessuno;
};

constexpr StatoConTesto STATI[] = {
    {D::ORDINE_STATO_BOZZA, T::ORDINE_STATO_BOZZA},
    {D::ORDINE_STATO_COMPLETATO, T::ORDINE_STATO_COMPLETATO, Avanzamento::Completato},
    {D::ORDINE_STATO_INVIATO, T::ORDINE_STATO_INVIATO, Avanzamento::Inviato},
    {D::ORDINE_STATO_PARZIALMENTE_EVASO, T::ORDINE_STATO_PARZIALMENTE_EVASO, Avanzamento::Inviato},
    {D::ORDINE_STATO_TOTALMENTE_EVASO, T::ORDINE_STATO_TOTALMENTE_EVASO, Avanzamento::Inviato},
    {D::ORDINE_STATO_STORICO, T::ORDINE_STATO_STORICO, Avanzamento::Inviato},
    {D::ORDINE_STATO_ELIMINATO, T::ORDINE_STATO_ELIMINATO},
    {D::ORDINE_STATO_APPROVATO, T::ORDINE_STATO_APPROVATO},
};

const StatoConTesto *cercaStato(const QString &codice)
{
    const auto trovato =
        std::ranges::find_if(STATI, [&](const StatoConTesto &stato) { return stato.codice == codice; });
    return trovato == std::end(STATI) ? nullptr : trovato;
}

bool isArrivatoA(const Ordine &ordine, Avanzamento avanzamento)
{
    const StatoConTesto *stato = cercaStato(ordine.getStato());
    return stato && stato->avanzamento >= avanzamento;
}

/// Writes some marks of an order's row. Once they are safe, the open order gets them too: it could save the row again.
/// The row's moment never goes back: the next copy for the company must be later than the last one.
void segnaOrdine(Ordine &ordine, const QString &colonne, const Valori &valori,
                 const std::function<void(Ordine &)> &segna)
{
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    Transazioni::Punto punto(resolver.getTransazioni());
    resolver.eseguiQueryUpdate("UPDATE ordini SET "_L1 + colonne + ", ts = MAX(IFNULL(ts, 0), ?) WHERE id = ?"_L1,
                               valori + Valori{QDateTime::currentMSecsSinceEpoch(), ordine.getId()});
    if (resolver.isRegistraModifiche())
        resolver.registraModifica(Ordine::tabella().nome());
    punto.conferma();

    segna(ordine);
    if (const std::shared_ptr<Ordine> aperto = OrdineCorrente::getOrdine(); aperto && aperto->getId() == ordine.getId())
        segna(*aperto);
    PreferenzeStatiche::mappaUltimiOrdini.reset();
}

/// All that the company is told of an order, without what saving, recalculating or recovering it alone changes.
QString getContenutoInviato(const Ordine &ordine)
{
    pugi::xml_document documento;
    ElementoXML xml = ordine.toXMLCopia(documento);
    for (const char *nome : {"ts", "cac", "tol", "tos", "toi", "sta", "rei", "st3", "scs"})
        xml.remove_child(nome);
    for (ElementoXML riga : xml.children(RigaOrdine::XML_ROOT)) {
        for (const char *nome : {"ts", "acc"})
            riga.remove_child(nome);
    }
    return HelperXML::getMarkup(xml) + HelperNumber::getTesto(ordine.getAcconto());
}
} // namespace

QString StatiOrdine::getStatoTestuale(const Ordine *ordine, const QString &codice, bool isBozzaSeIgnoto)
{
    const QString &cercato = ordine ? ordine->getStato() : codice;
    if (const StatoConTesto *stato = cercaStato(cercato))
        return M::m(stato->testo);
    return isBozzaSeIgnoto ? M::m(T::ORDINE_STATO_BOZZA) : cercato;
}

QString StatiOrdine::getStatoCodice(const QString &testo)
{
    if (testo == M::m(T::ORDINE_FILTRO_TUTTI))
        return u""_s;
    for (const StatoConTesto &stato : STATI) {
        if (M::m(stato.testo) == testo)
            return stato.codice;
    }
    return D::ORDINE_STATO_BOZZA;
}

QList<StatoDescriptor> StatiOrdine::getStatiPossibili()
{
    QList<StatoDescriptor> stati;
    const auto conta = [&stati](const QString &codice, qint64 numero) {
        const auto stato = std::ranges::find(stati, codice, &StatoDescriptor::getCodice);
        if (stato == stati.end())
            stati.emplaceBack(codice, getStatoTestuale(nullptr, codice, false), uint(numero));
        else
            stato->setNumero(stato->getNumero() + uint(numero));
    };
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    resolver.perOgniRiga(u"SELECT stato, COUNT(*) FROM ordini GROUP BY stato"_s, {},
                         [&](const Riga &riga) { conta(riga.getTesto(0), riga.getIntero(1)); });
    resolver.perOgniRiga(
        "SELECT "_L1 + CondizioniOrdini::STATO_REMOTO
            + " AS remoto, COUNT(*) FROM ordini WHERE stato3 <> '' GROUP BY remoto HAVING remoto <> ''"_L1,
        {}, [&](const Riga &riga) { conta(riga.getTesto(0), riga.getIntero(1)); });
    return stati;
}

bool StatiOrdine::isAlmenoCompletato(const Ordine &ordine)
{
    return isArrivatoA(ordine, Avanzamento::Completato);
}

bool StatiOrdine::isAlmenoInviato(const Ordine &ordine)
{
    return isArrivatoA(ordine, Avanzamento::Inviato);
}

bool StatiOrdine::isDaInviare(const Ordine &ordine)
{
    return D::ORDINE_STATO_COMPLETATO == ordine.getStato()
           || (D::ORDINE_STATO_INVIATO == ordine.getStato() && ordine.isReinvia());
}

void StatiOrdine::setInviato(Ordine &ordine, bool isCloud)
{
    const std::shared_ptr<Ordine> salvato = ElencoOrdini::getFromId(ordine.getId());
    if (!salvato)
        return;
    const std::optional<OrdineInInvio::Partenza> partenza = OrdineInInvio::getPartenza(ordine.getId());
    const bool isRisalvato = partenza && partenza->ts != qint64(salvato->getTs());
    // The stock that is on the device doesn't know it, whatever the clock said when that came.
    const auto momento = qint64(std::max(double(QDateTime::currentMSecsSinceEpoch()),
                                         Preferenze::getPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA) + 1));
    if (isRisalvato && D::ORDINE_STATO_BOZZA == salvato->getStato()) {
        // Taken back to be worked on: it goes again when it is completed.
        segnaOrdine(ordine, u"inviato = ?"_s, {momento}, [](Ordine &) {});
        HelperDisponibilita::azzeraOrdinati();
        return;
    }
    // A save that changed nothing must not bring the company the order twice.
    const std::shared_ptr<Visita> visita = OrdineInInvio::getVisitaAllegata(*salvato);
    const bool isCambiato = isRisalvato
                            && (getContenutoInviato(*salvato) != getContenutoInviato(ordine)
                                || (visita && visita->getImprontaAllegati() != partenza->allegati));

    segnaOrdine(ordine, u"stato = ?, cloud = ?, reinvia = ?, inviato = ?"_s,
                {D::ORDINE_STATO_INVIATO.toString(), isCloud, isCambiato, momento}, [=](Ordine &segnato) {
                    segnato.setStato(D::ORDINE_STATO_INVIATO);
                    segnato.setCloud(isCloud);
                    segnato.setReinvia(isCambiato);
                });
    HelperDisponibilita::azzeraOrdinati();
}

void StatiOrdine::setCloud(Ordine &ordine, bool isCloud)
{
    if (ordine.isSalvato())
        segnaOrdine(ordine, u"cloud = ?"_s, {isCloud}, [isCloud](Ordine &segnato) { segnato.setCloud(isCloud); });
}

void StatiOrdine::setBozza(Ordine &ordine)
{
    segnaOrdine(ordine, u"stato = ?"_s, {D::ORDINE_STATO_BOZZA.toString()},
                [](Ordine &segnato) { segnato.setStato(D::ORDINE_STATO_BOZZA); });
    HelperDisponibilita::azzeraOrdinati();
}

bool StatiOrdine::isCambiato(const Ordine &ordine)
{
    const std::shared_ptr<Ordine> salvato = ElencoOrdini::getFromId(ordine.getId());
    return !salvato || salvato->getStato() != ordine.getStato() || salvato->isReinvia() != ordine.isReinvia()
           || ordine.isAllegatoCambiato() || getContenutoInviato(*salvato) != getContenutoInviato(ordine);
}

bool StatiOrdine::isDaReinviare(const Ordine &ordine)
{
    if (OrdineCorrente::getOrdine().get() != &ordine || !ordine.isSalvato()
        || D::ORDINE_STATO_INVIATO != ordine.getStato())
        return false;
    const std::shared_ptr<Ordine> salvato = ElencoOrdini::getFromId(ordine.getId());
    const bool isAllegatoInviato = OrdineInInvio::getVisitaAllegata(ordine) && ordine.isAllegatoCambiato();
    return !salvato || isAllegatoInviato || getContenutoInviato(*salvato) != getContenutoInviato(ordine);
}
