#include "control/prezzi/GestoreProvvigioni.h"

#include "common/HelperNumber.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/Listino.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

namespace {
/// What the lines of one document would otherwise read again and again.
struct CacheProvvigioni
{
    QString listinoBase;
    QHash<QString, double> prezziBase; ///< by article code
    // Good until anything is written: his percentage may be corrected while the company waits for the order.
    std::shared_ptr<Ordine> ordine;
    std::shared_ptr<Soggetto> cliente;
    int scritture = -1;
};
DellAccount<CacheProvvigioni> cacheProvvigioni;

const Ordine *getOrdineDellaRiga(const RigaOrdine &riga)
{
    std::shared_ptr<Ordine> &ordine = cacheProvvigioni.ordine;
    const int scritture = ResolverGenerico::getInstance().getConnection().getScritture();
    if (!ordine || ordine->getId() != riga.getIdOrdine() || cacheProvvigioni.scritture != scritture) {
        ordine = riga.getOrdine();
        cacheProvvigioni.cliente = ordine ? ordine->getCliente() : nullptr;
        cacheProvvigioni.scritture = scritture;
    }
    return ordine.get();
}

double getPrezzoBase(const QString &listino, const QString &articolo)
{
    if (cacheProvvigioni.listinoBase != listino) {
        cacheProvvigioni.prezziBase = Listino::getPrezziListino(listino);
        cacheProvvigioni.listinoBase = listino;
    }
    return cacheProvvigioni.prezziBase.value(articolo);
}

/// The entries of a setting that reads left=percentage;left=percentage.
QList<std::pair<QString, double>> getTabellaProvvigioni(QStringView chiave)
{
    QList<std::pair<QString, double>> voci;
    for (const QString &voce : Preferenze::getPreferenzaString(chiave).split(u';')) {
        if (const QStringList parti = voce.split(u'='); parti.size() == 2)
            voci.append({parti[0], HelperNumber::parse(parti[1])});
    }
    return voci;
}

/// The full percentage at the list price, nothing at twice that as discount, and a loss below it. For one piece.
double getDaScontoMassimo(double percentuale, double prezzo, double sconto)
{
    const double netto = prezzo - prezzo * sconto / 100;
    const double minimo = prezzo - prezzo * percentuale * 2 / 100;
    if (netto >= prezzo)
        return prezzo * percentuale / 100 + (netto - prezzo) / 2;
    if (netto >= minimo)
        return netto * (percentuale - sconto / 2) / 100;
    return netto == 0 ? -minimo / 2 : netto - minimo;
}

double getMetaDifferenza(double base, const PrezziRiga &prezzi)
{
    return base > 0 ? ((prezzi.prezzo - prezzi.prezzo * prezzi.sconto / 100) - base) / 2 * prezzi.quantita : 0;
}

/// The price list of a line. Documents that were fetched back tell only their order's.
QString getListino(const RigaOrdine &riga)
{
    const bool isIgnoto = riga.getListino().isEmpty() && !riga.isFuoriMagazzino();
    const Ordine *ordine = isIgnoto ? getOrdineDellaRiga(riga) : nullptr;
    if (!ordine)
        return riga.getListino();
    // Not the one that its customer may have got since.
    const QString suoi = ordine->isConListino() ? ordine->getListino() : PreferenzeStatiche::listinoDefault;
    return suoi.contains(u',') && riga.getArticolo() ? Listino::getCheVale(*riga.getArticolo(), suoi) : suoi;
}

double getPercentualeDaFascia(const RigaOrdine &riga)
{
    const QString listino = getListino(riga);
    if (listino.isEmpty())
        return 0;
    const double sconto = HelperNumber::arrotondaTotale(riga.getScontoLegacy());
    double migliore = 0;
    for (const auto &[massimo, percentuale] :
         getTabellaProvvigioni(Definizioni::PROVVIGIONI_SCONTI_LISTINO_ + listino)) {
        if (HelperNumber::arrotondaTotale(HelperNumber::parse(massimo)) >= sconto)
            migliore = std::max(migliore, percentuale);
    }
    return migliore;
}

double getPercentualeDaCliente(const RigaOrdine &riga, int campo)
{
    const Soggetto *cliente = getOrdineDellaRiga(riga) ? cacheProvvigioni.cliente.get() : nullptr;
    return cliente ? HelperNumber::parse(cliente->getCampoNumero(campo)) : 0;
}

double getPercentualeDaListino(const RigaOrdine &riga)
{
    const auto voci = getTabellaProvvigioni(Definizioni::PROVVIGIONI_METODO_LISTINO_VALORI);
    const QHash<QString, double> percentuali(voci.begin(), voci.end());
    if (const QString listino = getListino(riga); !listino.isEmpty() && percentuali.contains(listino))
        return percentuali.value(listino);
    const Ordine *ordine = percentuali.isEmpty() ? nullptr : getOrdineDellaRiga(riga);
    return ordine ? percentuali.value(ordine->getListino()) : 0;
}

/// The methods that take a share of the line's total.
double getPercentualeRiga(const QString &metodo, const RigaOrdine &riga)
{
    const int campo = metodo.isEmpty() ? 0 : metodo.back().digitValue();
    if (metodo == Definizioni::PROVVIGIONI_METODO_SCONTO_LISTINO)
        return getPercentualeDaFascia(riga);
    if (metodo.startsWith(QStringView(Definizioni::PROVVIGIONI_METODO_CAMPO_NUMERICO_)))
        return campo == 1 ? riga.getNumerico1() : campo == 2 ? riga.getNumerico2() : 0;
    if (metodo.startsWith(QStringView(Definizioni::PROVVIGIONI_METODO_CAMPO_CLIENTE_)))
        return getPercentualeDaCliente(riga, campo);
    return metodo == Definizioni::PROVVIGIONI_METODO_LISTINO ? getPercentualeDaListino(riga) : 0;
}

double getProvvigionePiena(const ArticoloOrdinabile *unita, double prezzo, double sconto, const RigaOrdine *riga)
{
    if (!unita && !riga)
        return 0;
    const QString metodo = Preferenze::getPreferenzaString(Definizioni::PROVVIGIONI_METODO);
    if (metodo == Definizioni::PROVVIGIONI_METODO_META_SCONTOMAX_1) {
        const std::shared_ptr<Articolo> articolo = unita ? unita->getArticolo() : riga->getArticolo();
        const PrezziRiga prezzi = unita ? PrezziRiga{prezzo, 1, sconto} : riga->getPrezzi();
        return articolo ? getDaScontoMassimo(articolo->getNumerico1(), prezzi.prezzo, prezzi.sconto) * prezzi.quantita
                        : 0;
    }
    if (const QStringView prefisso = Definizioni::PROVVIGIONI_META_DIFFERENZA_LISTINO_; metodo.startsWith(prefisso)) {
        const QString listino = metodo.sliced(prefisso.size());
        if (listino.isEmpty())
            return 0;
        return unita ? getMetaDifferenza(getPrezzoBase(listino, unita->getCodice()), {prezzo, 1, sconto})
                     : getMetaDifferenza(getPrezzoBase(listino, riga->getCodiceArticolo()), riga->getPrezzi());
    }
    return riga ? riga->getPrezzoTotaleScontato() * getPercentualeRiga(metodo, *riga) / 100 : 0;
}
} // namespace

double GestoreProvvigioni::getProvvigione(const ArticoloOrdinabile *unita, double prezzo, double sconto,
                                          const RigaOrdine *riga)
{
    double provvigione = getProvvigionePiena(unita, prezzo, sconto, riga);
    const double penale = Preferenze::getPreferenzaNumber(Definizioni::PROVVIGIONI_DECREMENTA_SCONTO_MOLTIPLICATORE);
    if (penale > 0 && sconto > 0)
        provvigione -= sconto * penale;
    if (provvigione < 0 && Preferenze::getPreferenzaBoolean(Definizioni::PROVVIGIONI_DECREMENTA_AZZERA))
        return 0;
    return provvigione;
}

QStringList GestoreProvvigioni::getCodiciSubagenti()
{
    const QString proprio = Preferenze::getPreferenzaString(Definizioni::CODICE_AGENTE_DANEA);
    if (const QString subagenti = Preferenze::getPreferenzaString(Definizioni::SUBAGENTI); !subagenti.isEmpty()) {
        QStringList codici = subagenti.split(u',');
        if (!proprio.isEmpty())
            codici.prepend(proprio);
        return codici;
    }
    if (!Modalita::isModalitaAgente())
        return {};
    QStringList codici = ResolverGenerico::getInstance().getValoriCampoQuery(
        u"SELECT DISTINCT agente FROM sospesi WHERE (soggetto IS NULL OR soggetto = 0) AND agente <> ''"_s);
    std::stable_partition(codici.begin(), codici.end(), [&](const QString &codice) { return codice == proprio; });
    return codici;
}

void GestoreProvvigioni::svuotaCache()
{
    cacheProvvigioni.svuota();
}
