#include "control/ordini/ElencoOrdini.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ordini/CondizioniOrdini.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

namespace {
struct FiltriOrdini
{
    qint64 dataInizio = 0;
    qint64 dataFine = 0;
    QString idSoggetto;
    QString stato;
    QString tipo;
    QString azienda;
};

FiltriOrdini &filtriAttuali()
{
    static DellAccount<FiltriOrdini> filtri;
    return filtri;
}

CondizioniOrdini getCondizioni()
{
    const FiltriOrdini &filtri = filtriAttuali();
    CondizioniOrdini condizioni;
    if (filtri.dataInizio != 0)
        condizioni.e(u"data >= ?"_s, {filtri.dataInizio});
    if (filtri.dataFine != 0)
        condizioni.e(u"data <= ?"_s, {filtri.dataFine});
    if (!filtri.idSoggetto.isEmpty())
        condizioni.e(u"cliente = ?"_s, {filtri.idSoggetto});
    const QString &stato = filtri.stato;
    if (D::ORDINE_STATO_BOZZA == stato || D::ORDINE_STATO_COMPLETATO == stato || D::ORDINE_STATO_INVIATO == stato)
        condizioni.e(u"stato = ?"_s, {stato});
    else if (!stato.isEmpty())
        condizioni.e(CondizioniOrdini::STATO_REMOTO + " = ?"_L1, {stato});
    if (PreferenzeStatiche::tipiDocumentoAbilita && !filtri.tipo.isEmpty())
        condizioni.diTipo({filtri.tipo});
    if (PreferenzeStatiche::isMultiazienda && !filtri.azienda.isEmpty())
        condizioni.e(u"azienda = ?"_s, {filtri.azienda});
    return condizioni;
}
} // namespace

std::shared_ptr<Ordine> ElencoOrdini::getFromId(const QString &id)
{
    return ResolverGenerico::getInstance().getOggetto<Ordine>(id);
}

void ElencoOrdini::resetFiltri()
{
    filtriAttuali() = {};
}

void ElencoOrdini::setFiltroDataInizio(qint64 giorno)
{
    filtriAttuali().dataInizio = giorno == 0 ? 0 : HelperDate::getDataMinOrario(giorno);
}

void ElencoOrdini::setFiltroDataFine(qint64 giorno)
{
    filtriAttuali().dataFine = giorno == 0 ? 0 : HelperDate::getDataMaxOrario(giorno);
}

void ElencoOrdini::setFiltroSoggetto(const Soggetto *cliente)
{
    filtriAttuali().idSoggetto = cliente ? cliente->getId() : QString();
}

void ElencoOrdini::setFiltroStato(const QString &codice)
{
    filtriAttuali().stato = codice == M::m(T::ORDINE_FILTRO_TUTTI) ? QString() : codice;
}

void ElencoOrdini::setFiltroTipo(const QString &tipo)
{
    filtriAttuali().tipo = tipo;
}

QString ElencoOrdini::getFiltroTipo()
{
    return filtriAttuali().tipo;
}

void ElencoOrdini::setFiltroAzienda(const QString &azienda)
{
    filtriAttuali().azienda = azienda;
}

QStringList ElencoOrdini::getIdOrdini()
{
    return getCondizioni().getId();
}

ListaDi<Ordine> ElencoOrdini::getOrdini()
{
    return getCondizioni().getOrdini();
}

QString ElencoOrdini::getDescrizioneTotale(bool forza)
{
    constexpr int SENZA_CHIEDERE = 20; // totals that aren't stored cost the reading of all lines
    if (!forza && getCondizioni().getValore("COUNT(*)"_L1).toInt() > SENZA_CHIEDERE)
        return M::m(T::ORDINI_RICALCOLA_TOTALE);

    const ListaDi<Ordine> ordini = getOrdini();
    if (Preferenze::getPreferenzaBoolean(D::ORDINI_SALVA_CACHE))
        conservaTotali(ordini);
    double listino = 0, scontato = 0, ivato = 0;
    for (const std::shared_ptr<Ordine> &ordine : ordini) {
        listino += ordine->getCacheTotaleListino();
        scontato += ordine->getCacheTotaleScontato();
        ivato += ordine->getCacheTotaleIvato();
    }

    const QString testoListino = HelperNumber::rappresentaTotale(listino);
    const QString testoScontato = HelperNumber::rappresentaTotale(scontato);
    const QString dettaglio =
        testoListino == testoScontato
            ? u"%1 %2"_s.arg(testoScontato, M::m(T::ORDINE_IVA_ESCLUSA))
            : u"%1: %2, %3: %4"_s.arg(M::m(T::ORDINE_LISTINO), testoListino, M::m(T::ORDINE_SCONTATO), testoScontato);
    return u"%1: %2 (%3)"_s.arg(M::m(T::ORDINE_TOTALE), HelperNumber::rappresentaTotale(ivato), dettaglio);
}

void ElencoOrdini::conservaTotali(const ListaDi<Ordine> &ordini)
{
    if (TrasferimentoInCorso::isAttivo())
        return;
    tenta([&ordini] {
        Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni()); // one commit for all
        for (const std::shared_ptr<Ordine> &ordine : ordini)
            ordine->getCacheTotaleScontato(true); // with it come the others
        punto.conferma();
    });
}

QStringList ElencoOrdini::getAziendeConDocumenti()
{
    return ResolverGenerico::getInstance().getValoriCampoQuery(
        u"SELECT DISTINCT azienda FROM ordini WHERE azienda <> '' ORDER BY azienda"_s);
}

ListaDi<Ordine> ElencoOrdini::getOrdiniDaInviare()
{
    return CondizioniOrdini().daInviare().getOrdini();
}

ListaDi<DBObject> ElencoOrdini::getOggettiDaInviare()
{
    ListaDi<DBObject> oggetti;
    std::ranges::copy(getOrdiniDaInviare(), std::back_inserter(oggetti));
    if (Preferenze::getPreferenzaBoolean(D::VISITE_INVIA))
        std::ranges::copy(Visita::getVisiteDaInviare(), std::back_inserter(oggetti));
    return oggetti;
}

ListaDi<Ordine> ElencoOrdini::getOrdiniNumeroTipoData(const QString &numero, qint64 data, const QString &tipo)
{
    const QStringList parti = numero.split(u'/');
    if (parti.size() > 1 && parti[1] != Modalita::getCodiceAgenteOppureCliente())
        return {};
    return CondizioniOrdini().e(u"numeroordine = ?"_s, {parti[0]}).nellAnnoDi(data).diTipo({tipo}).getOrdini();
}
