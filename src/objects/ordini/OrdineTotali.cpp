#include "objects/ordini/Ordine.h"

#include "common/HelperNumber.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/rete/HelperJSON.h"
#include "control/ordini/RegoleOrdine.h"
#include "control/prezzi/CalcoloTotali.h"
#include "control/prezzi/GestoreScontoRiga.h"
#include "control/prezzi/GestoreSpedizione.h"
#include "control/prezzi/NumeroFinito.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/RigaOrdine.h"

#include <QJsonDocument>
#include <QScopedValueRollback>

#include <numeric>

using namespace Qt::StringLiterals;

namespace {
constexpr Chiave CACHE_LISTINO = u"tol";
constexpr Chiave CACHE_SCONTATO = u"tos";
constexpr Chiave CACHE_IVATO = u"toi";
constexpr Chiave CACHE_IVA = u"iva";
constexpr Chiave CACHE_PEZZI = u"pez";
/// The VAT rates of an order's own amounts, which have no line to keep them.
constexpr std::pair<Chiave, double RegoleTotali::*> CACHE_ALIQUOTE[] = {{u"als", &RegoleTotali::aliquotaSpedizione},
                                                                        {u"alp", &RegoleTotali::aliquotaPredefinita}};

std::optional<double> getCostoUltimo(const RigaOrdine &riga)
{
    const auto &costi = PreferenzeStatiche::cacheCostoUltimo;
    if (!costi)
        tenta(RegoleOrdine::caricaCostoUltimo);
    if (!costi || !costi->contains(riga.getCodiceArticolo()))
        return std::nullopt;
    return costi->value(riga.getCodiceArticolo());
}

/// What the arithmetic needs of the lines.
std::vector<RigaTotali> getRigheTotali(const ListaDi<RigaOrdine> &righe, const RegoleTotali &regole)
{
    const bool isConArticoli = regole.campoPallet > 0 || regole.campoFatturabile > 0;
    if (isConArticoli)
        RigaOrdine::caricaArticoli(righe);
    QHash<QString, double> sconti; // many lines share few texts
    std::vector<RigaTotali> dati;
    dati.reserve(righe.size());
    for (const std::shared_ptr<RigaOrdine> &riga : righe) {
        auto sconto = sconti.constFind(riga->getSconti());
        if (sconto == sconti.cend())
            sconto = sconti.insert(riga->getSconti(), riga->getScontoLegacy());
        RigaTotali &dato = dati.emplace_back();
        dato.prezzi = {riga->getPrezzo(), riga->getQuantita(), *sconto, riga->getAliquotaIva()};
        dato.quantitaOmaggio = riga->getQuantitaOmaggio();
        dato.tipoOmaggio = riga->getTipoOmaggio(true);
        if (regole.isOmaggiGestioneNuova && dato.quantitaOmaggio != 0 && !dato.tipoOmaggio.isEmpty())
            dato.costoUltimo = getCostoUltimo(*riga);
        if (isConArticoli && riga->getArticolo())
            dato.numerici = {riga->getNumerico1(), riga->getNumerico2()};
    }
    return dati;
}

QString getTestoCache(const QString &precedente, const TotaliOrdine &totali, const RegoleTotali &regole,
                      bool isConImporti)
{
    QJsonObject cache = HelperJSON::getObjectDaString(precedente);
    cache[CACHE_LISTINO] = HelperNumber::getTestoCalcolato(totali.listino);
    cache[CACHE_SCONTATO] = HelperNumber::getTestoCalcolato(totali.scontato);
    cache[CACHE_IVATO] = HelperNumber::getTestoCalcolato(totali.ivato);
    cache[CACHE_IVA] = HelperNumber::getTestoCalcolato(totali.iva);
    cache[CACHE_PEZZI] = HelperNumber::getTestoCalcolato(totali.pezzi);
    for (const auto &[nome, aliquota] : CACHE_ALIQUOTE) // an undefined one goes
        cache.insert(nome.toString(), isConImporti ? QJsonValue(regole.*aliquota) : QJsonValue(QJsonValue::Undefined));
    return QString::fromUtf8(QJsonDocument(cache).toJson(QJsonDocument::Compact));
}

QList<double> getColonna(const TotaliOrdine &totali, double TotaliOrdine::Imponibile::*campo)
{
    QList<double> valori;
    for (const TotaliOrdine::Imponibile &imponibile : totali.imponibili)
        valori.append(imponibile.*campo);
    return valori;
}
} // namespace

void Ordine::ricalcola(bool ricalcoloOpzionale, bool necessariaCache)
{
    if (!ricalcoloOpzionale || !PreferenzeStatiche::isRicalcoloOpzionalePossibile)
        calcola(ricalcoloOpzionale ? Ricalcolo::Opzionale : Ricalcolo::Completo, necessariaCache);
}

void Ordine::ricalcolaSpedizione()
{
    calcola(Ricalcolo::Spedizione, false);
}

bool Ordine::isCompletatoSalvato() const
{
    return isSalvato() && Definizioni::ORDINE_STATO_BOZZA != m_stato;
}

void Ordine::calcola(Ricalcolo ricalcolo, bool necessariaCache)
{
    if (m_isRicalcoloInCorso || m_isSomma)
        return;
    const QScopedValueRollback inCorso(m_isRicalcoloInCorso, true);
    getRigheVive().removeIf(
        [](const std::shared_ptr<RigaOrdine> &riga) { return riga->isVuota() && !riga->isFuoriMagazzino(); });
    if (necessariaCache || !m_ordinati)
        aggiornaCacheArticoli();

    if (ricalcolo == Ricalcolo::Completo) { // what only adds up must not lift a promotion's refusal
        m_erroreGestoreScontoRiga.clear();
        const std::unique_ptr<GestoreScontoRiga> gestore = GestoreScontoRiga::getInstance(this);
        if (gestore || isModificabile())
            setSpesePromozione({}); // a promotion that still holds brings its cost back
        // What a customer typed before the company set the costs holds no longer.
        if (m_isSpeseSpedizioneManuali && isModificabile() && GestoreSpedizione::isVincolante())
            setSpeseSpedizione(GestoreSpedizione::getCostoMetodo(*this), true);
        if (gestore)
            m_erroreGestoreScontoRiga = gestore->applica(getRigheVive(), *this);
    }

    RegoleTotali regole = RegoleTotali::daPreferenze();
    // A document that can't change any more keeps what the customer was told, and so does a completed one that is only
    // read: the company must get the total that he saw, whatever the rules say by then.
    const bool isSoloLetto =
        ricalcolo == Ricalcolo::SoloSomme || (ricalcolo == Ricalcolo::Opzionale && isCompletatoSalvato());
    if (Definizioni::ORDINE_STATO_BOZZA != m_stato && (isSoloLetto || ricalcolo == Ricalcolo::Spedizione)) {
        const QJsonObject cache = HelperJSON::getObjectDaString(m_cacheTotali);
        for (const auto &[nome, aliquota] : CACHE_ALIQUOTE)
            regole.*aliquota = cache[nome].toDouble(regole.*aliquota);
    }
    const ListaDi<RigaOrdine> righe = getRigheTutte(false);
    std::vector<RigaTotali> dati = getRigheTotali(righe, regole);
    m_totali = CalcoloTotali::getMerce(dati, regole, m_scontoPercentuale, m_scontoImporto);
    for (qsizetype i = 0; i < righe.size(); ++i) {
        righe[i]->setFatturabileRapporto(dati[i].fatturabile.rapporto);
        righe[i]->setFatturabileQuantita(dati[i].fatturabile.quantita);
        righe[i]->setFatturabileImporto(dati[i].fatturabile.importo);
    }
    m_isCalcolato = true;

    const std::shared_ptr<GestoreSpedizione> spedizione = PreferenzeStatiche::gestoreSpeseSpedizione;
    if (spedizione && !isSoloLetto && isModificabile()) {
        try {
            setSpeseRegola(spedizione->ricalcolaSpeseSpedizione(this));
        } catch (const std::exception &) {
            setSpeseRegola({}); // it has no amount for this order
        }
    }
    CalcoloTotali::aggiungiSpeseEIva(m_totali, regole, m_speseSpedizione, m_spesePagamento);
    m_cacheTotali = getTestoCache(m_cacheTotali, m_totali, regole,
                                  m_speseSpedizione != 0 || m_spesePagamento != 0 || m_scontoImporto != 0);
}

const TotaliOrdine &Ordine::getTotali() const
{
    if (!m_isCalcolato)
        const_cast<Ordine *>(this)->ricalcola(true, false);
    // Where the settings skip that run, an order that was only read has no earlier totals to keep: its PDF and its
    // files would say 0.
    if (!m_isCalcolato && !m_ordinati && isSalvato())
        const_cast<Ordine *>(this)->calcola(Ricalcolo::SoloSomme, false);
    return m_totali;
}

double Ordine::getScontoMedioRighe() const
{
    const TotaliOrdine &totali = getTotali();
    if (totali.listino <= totali.scontato || totali.listino == 0)
        return 0;
    return HelperNumber::arrotondaSconto((1 - totali.scontato / totali.listino) * 100);
}

double Ordine::getTotalePezzi(bool forza) const
{
    // An exchange has 0 too: a completed one must not be priced anew by whoever only asks.
    if (isCompletatoSalvato())
        getTotali();
    if (forza || (isCompletatoSalvato() ? !m_isCalcolato : m_totali.pezzi == 0))
        const_cast<Ordine *>(this)->ricalcola(false, true);
    return m_totali.pezzi;
}

double Ordine::getTotaleOmaggi() const
{
    const QList<double> &pezzi = m_totali.pezziOmaggi.values();
    return std::accumulate(pezzi.begin(), pezzi.end(), 0.0);
}

QList<double> Ordine::getAliquote() const
{
    return getColonna(m_totali, &TotaliOrdine::Imponibile::aliquota);
}

QList<double> Ordine::getImponibiliTotali() const
{
    return getColonna(m_totali, &TotaliOrdine::Imponibile::totale);
}

double Ordine::getCacheTotaleListino(bool aggiorna) const
{
    return getCacheValore(CACHE_LISTINO, &Ordine::getTotaleListino, aggiorna);
}

double Ordine::getCacheTotaleScontato(bool aggiorna) const
{
    return getCacheValore(CACHE_SCONTATO, &Ordine::getTotaleScontato, aggiorna);
}

double Ordine::getCacheTotaleIvato(bool aggiorna) const
{
    return getCacheValore(CACHE_IVATO, &Ordine::getTotaleIvato, aggiorna);
}

double Ordine::getCacheValore(QStringView chiave, double (Ordine::*totale)() const, bool aggiorna) const
{
    if (const QString testo = HelperJSON::getValoreDaString(m_cacheTotali, chiave.toString()); !testo.isEmpty())
        return numeroFinito(HelperNumber::parse(testo));
    const double valore = (this->*totale)();
    if (aggiorna && isSalvato()) {
        try {
            ResolverGenerico::getInstance().getConnection().esegui(u"UPDATE ordini SET cachetotali = ? WHERE id = ?"_s,
                                                                   {m_cacheTotali, getId()});
        } catch (const std::exception &) {
            // The next list computes it again.
        }
    }
    return valore;
}

std::shared_ptr<Ordine> Ordine::sommaOrdini(const ListaDi<Ordine> &ordini)
{
    const auto somma = std::make_shared<Ordine>();
    somma->m_isSomma = somma->m_isCalcolato = true;
    for (const std::shared_ptr<Ordine> &ordine : ordini) {
        const TotaliOrdine &totali = ordine->getTotali();
        somma->m_totali.pezzi += ordine->getTotalePezzi();
        for (const auto campo :
             {&TotaliOrdine::fatturabile, &TotaliOrdine::fatturabileIvato, &TotaliOrdine::imponibileOmaggi,
              &TotaliOrdine::imponibile, &TotaliOrdine::importoOmaggi, &TotaliOrdine::iva, &TotaliOrdine::ivato,
              &TotaliOrdine::listino, &TotaliOrdine::scontato})
            somma->m_totali.*campo += totali.*campo;
    }
    return somma;
}

std::shared_ptr<Ordine> Ordine::sommaVisite(const ListaDi<Visita> &visite)
{
    const std::shared_ptr<Ordine> somma = sommaOrdini({});
    TotaliOrdine &totali = somma->m_totali;
    for (const std::shared_ptr<Visita> &visita : visite)
        totali.imponibile += visita->getAcconto();
    totali.ivato = totali.listino = totali.scontato = totali.imponibile;
    return somma;
}
