#include "control/clienti/ElencoClienti.h"

#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/clienti/GiroVisite.h"
#include "control/rapporti/HelperRapporti.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"

using namespace Qt::StringLiterals;

namespace {
DellAccount<QProperty<ElencoClienti::ListaClientiPtr>> s_clienti;

/// An order that a search can follow.
struct ColonnaCercata
{
    Chiave ordinamento;
    QLatin1StringView nome;
    Chiave testo;
};
constexpr ColonnaCercata COLONNE_CERCATE[] = {
    {Soggetto::XML_PROVINCIA, "provincia"_L1, MCatalogo::CLIENTI_PROVINCIA},
    {Soggetto::XML_COMUNE, "comune"_L1, MCatalogo::CLIENTI_COMUNE},
    {Soggetto::XML_CAP, "cap"_L1, MCatalogo::CLIENTI_CAP},
    {Soggetto::XML_PARTITAIVA, "partitaiva"_L1, MCatalogo::CLIENTI_PARTITAIVA},
};

const ColonnaCercata *trovaColonna(const QString &ordinamento)
{
    const auto *const sua = std::ranges::find_if(
        COLONNE_CERCATE, [&](const ColonnaCercata &colonna) { return colonna.ordinamento == ordinamento; });
    return sua == std::end(COLONNE_CERCATE) ? nullptr : sua;
}

/// "" for the other orders.
QLatin1StringView getColonna(const QString &ordinamento)
{
    const ColonnaCercata *sua = trovaColonna(ordinamento);
    return sua ? sua->nome : ""_L1;
}

bool isRicercaComeOrdinamento()
{
    return Preferenze::getPreferenzaBoolean(Definizioni::CLIENTI_CERCA_COME_ORDINAMENTO);
}

/// The query of the list, put together from conditions that must all hold.
class Query
{
public:
    void filtra(const QString &condizione, const Valori &valori = {})
    {
        m_sql += " AND ("_L1 + condizione + u')';
        m_valori += valori;
    }
    QStringList getId(const QString &ordine) const
    {
        return ResolverGenerico::getInstance().getValoriCampoQuery(m_sql + " ORDER BY "_L1 + ordine, m_valori);
    }

private:
    QString m_sql = "SELECT id FROM soggetti WHERE "_L1 + QLatin1StringView(Soggetto::IN_ELENCO);
    Valori m_valori;
};

void filtraTesto(Query &query, const QString &testo, QLatin1StringView colonna)
{
    // The hard blanks of mails and web pages look like others, and find them too.
    const QString contenuto = u'%' + QString(testo).replace(QChar(QChar::Nbsp), u'_') + u'%';
    if (isRicercaComeOrdinamento() && !colonna.isEmpty())
        return query.filtra(colonna + " LIKE ?"_L1, {contenuto});
    QString condizione = u"denominazione LIKE ?"_s;
    Valori valori{contenuto};
    const auto oppure = [&](const QString &altra, const QString &valore) {
        condizione += " OR "_L1 + altra;
        valori.append(valore);
    };
    const bool isIndirizzo = Preferenze::getPreferenzaBoolean(Definizioni::CLIENTI_CERCA_INDIRIZZO);
    if (isIndirizzo || Preferenze::getPreferenzaBoolean(Definizioni::CLIENTI_CERCA_COMUNE)) {
        oppure(u"comune LIKE ?"_s, contenuto);
        oppure(u"cap = ?"_s, testo);
        if (isIndirizzo)
            oppure(u"indirizzo LIKE ?"_s, contenuto);
    } else if (Preferenze::getPreferenzaBoolean(Definizioni::CLIENTI_CERCA_CODICE)) {
        oppure(u"codice LIKE ?"_s, contenuto);
    }
    if (Preferenze::getPreferenzaBoolean(Definizioni::CLIENTI_CERCA_DENOMINAZIONE_SEDI)) {
        oppure(u"id IN (SELECT sedeaggiuntiva FROM soggetti WHERE denominazione LIKE ? AND sedeaggiuntiva <> '0')"_s,
               contenuto);
    }
    query.filtra(condizione, valori);
}

/// The greatest turnover first; customers without one last, as they stood.
void ordinaPerFatturato(QStringList &id)
{
    if (!PreferenzeStatiche::mappaIdFatturatoCliente)
        ElencoClienti::getMappaFatturato();
    const QHash<QString, double> &fatturati = *PreferenzeStatiche::mappaIdFatturatoCliente;
    std::ranges::stable_sort(id, [&](const QString &a, const QString &b) {
        const auto primo = fatturati.constFind(a);
        const auto secondo = fatturati.constFind(b);
        return primo != fatturati.cend() && (secondo == fatturati.cend() || *primo > *secondo);
    });
}
} // namespace

ElencoClienti::Stato &ElencoClienti::stato()
{
    static DellAccount<Stato> stato;
    return stato;
}

void ElencoClienti::setTestoRicerca(const QString &testo)
{
    stato().testoRicerca = testo;
    if (Preferenze::getPreferenzaBoolean(Definizioni::CLIENTI_ACCENTO_APOSTROFO))
        stato().testoRicerca.replace(u'`', u'\'');
}

void ElencoClienti::setOrdinamento(const QString &ordinamento)
{
    const auto isPerNome = [](const QString &chiave) {
        return chiave.isEmpty() || Soggetto::XML_DENOMINAZIONE == chiave;
    };
    const QString precedente = std::exchange(stato().ordinamento, ordinamento);
    const bool isColonnaLasciata = !getColonna(precedente).isEmpty() && ordinamento != precedente;
    const bool isNomeLasciato = isPerNome(precedente) && !isPerNome(ordinamento);
    if ((isColonnaLasciata || isNomeLasciato) && isRicercaComeOrdinamento())
        stato().testoRicerca.clear();
}

QString ElencoClienti::getCampoRicerca()
{
    const ColonnaCercata *sua = isRicercaComeOrdinamento() ? trovaColonna(stato().ordinamento) : nullptr;
    return sua ? M::m(sua->testo) : u""_s;
}

ElencoClienti::ListaClientiPtr ElencoClienti::getClienti()
{
    return s_clienti.value();
}

QBindable<ElencoClienti::ListaClientiPtr> ElencoClienti::staticEventDispatcher()
{
    return QBindable<ListaClientiPtr>(static_cast<QProperty<ListaClientiPtr> *>(&s_clienti));
}

void ElencoClienti::caricaClienti(bool isAvanzaGiro)
{
    if (isAvanzaGiro)
        GiroVisite::ricalcolaGiroVisite();

    Stato &scelte = stato();
    const QLatin1StringView colonna = getColonna(scelte.ordinamento);
    Query query;
    if (const QString testo = scelte.testoRicerca.trimmed(); !testo.isEmpty())
        filtraTesto(query, testo, colonna);
    if (!scelte.gruppo.isEmpty())
        query.filtra(u"gruppo = ?"_s, {scelte.gruppo});
    if (!scelte.agente.isEmpty())
        query.filtra(u"agente = ?"_s, {scelte.agente});
    if (scelte.isSoloSospesi)
        query.filtra("ABS("_L1 + Sospeso::getEspressioneSaldo(u"soggetti.id"_s) + ") > 0.01"_L1);
    if (std::exchange(scelte.isSoloGeolocalizzati, false))
        query.filtra(u"coordinate NOT IN ('', 'x')"_s);

    QString ordine = u"denominazione COLLATE NOCASE"_s;
    if (!colonna.isEmpty()) {
        ordine.prepend(colonna + " COLLATE NOCASE, "_L1);
    } else if (Soggetto::XML_DATAVISITA == scelte.ordinamento) {
        ordine = u"COALESCE(datavisita, 0) = 0, COALESCE(datavisita, 0), denominazione"_s;
        if (Preferenze::getPreferenzaBoolean(Definizioni::CLIENTI_ORDINA_VISITA_FILTRATI))
            query.filtra(u"datavisita <> 0"_s);
    }
    QStringList id = query.getId(ordine);
    if (MCatalogo::CLIENTI_FATTURATO == scelte.ordinamento)
        ordinaPerFatturato(id);
    s_clienti = std::make_shared<ListaClienti>(id);
}

QSet<QString> ElencoClienti::getNomiRipetuti()
{
    // The index of the list has the names in this order.
    const QStringList nomi = ResolverGenerico::getInstance().getValoriCampoQuery(
        "SELECT denominazione FROM soggetti WHERE "_L1 + QLatin1StringView(Soggetto::IN_ELENCO)
        + " GROUP BY denominazione COLLATE NOCASE HAVING COUNT(*) > 1"_L1);
    QSet<QString> ripetuti;
    for (const QString &nome : nomi)
        ripetuti.insert(nome.toLower());
    return ripetuti;
}

void ElencoClienti::getMappaFatturato()
{
    QHash<QString, double> fatturati;
    ResolverGenerico::getInstance().perOgniRiga(
        u"SELECT id, statistiche FROM soggetti WHERE statistiche <> ''"_s, {}, [&fatturati](const Riga &riga) {
            if (const double fatturato = HelperRapporti::getFatturato(riga.getTesto(1)); fatturato != 0)
                fatturati.insert(riga.getTesto(0), fatturato);
        });
    PreferenzeStatiche::mappaIdFatturatoCliente = fatturati;
}
