#include "control/ordini/HelperDisponibilita.h"

#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/RegoleQuantita.h"
#include "control/articoli/TestoSql.h"
#include "control/ordini/HelperVarianti.h"
#include "control/ordini/OrdineCorrente.h"
#include "database/ResolverGenerico.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/articoli/Listino.h"
#include "objects/articoli/OrdinazioneArticolo.h"
#include "objects/articoli/Variante.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

namespace {
DellAccount<QString> s_tipoDocumento; ///< none: every type counts

/// What the open order had sold when the ordered quantities were read.
struct GiaSue
{
    ListaDi<OrdinazioneArticolo> articoli;
    ListaDi<OrdinazioneArticolo> varianti;
};
DellAccount<GiaSue> s_giaSue;

/// The numeric field that holds the stock, or else the given value.
template<class T>
double getValoreCampo(const T &oggetto, double altrimenti)
{
    const QString &campo = PreferenzeStatiche::nascondiIndisponibiliCampo;
    if (campo == "numerico1"_L1)
        return oggetto.getNumerico1();
    return campo == "numerico2"_L1 ? oggetto.getNumerico2() : altrimenti;
}

/// What tells the variants of an article apart: not the value that carries the details of the discounts.
template<class T>
QStringList getValori(const T &oggetto)
{
    QStringList valori{oggetto.getVariante1(), oggetto.getVariante2(), oggetto.getVariante3(),
                       oggetto.getVariante4(), oggetto.getVariante5(), oggetto.getVariante6()};
    if (const uint numero = PreferenzeStatiche::numeroVarianteDettagliSconto; numero >= 1 && numero <= 6)
        valori[numero - 1].clear();
    return valori;
}

/// Whether a sum of its article counts for what has these values. Free goods come out of the same stock as the article
/// without variants.
bool isStessaMerce(const OrdinazioneArticolo &ordinazione, const QStringList &valori)
{
    const auto isBase = [](const QString &valore) {
        return valore.isEmpty() || M::isTestoDi(MCatalogo::OMAGGIO_VARIANTE, valore);
    };
    const QStringList suoi = getValori(ordinazione);
    return std::equal(suoi.begin() + 1, suoi.end(), valori.begin() + 1)
           && (suoi[0] == valori[0] || (isBase(suoi[0]) && isBase(valori[0])));
}

template<class T>
QString getSemaforo(const T &oggetto)
{
    const uint modo = PreferenzeStatiche::isPallinoDisponibilitaCampoScorta;
    const double campo = modo % 100 == 1 ? oggetto.getNumerico1() : oggetto.getNumerico2();
    const bool isScorta = modo == 1 || modo == 2; // that field holds the reorder level
    const bool isValore = modo == 101 || modo == 102; // the stock itself
    const bool isInArrivo = modo == 201 || modo == 202; // what is on its way

    const double valore = isValore ? campo : oggetto.getDisponibilita();
    if (valore == -1)
        return PreferenzeStatiche::isPallinoDisponibilitaViola ? u"purple"_s : u"green"_s;
    if (valore <= 0)
        return isInArrivo && campo > 0 ? u"yellow"_s : u"red"_s;
    return valore < (isScorta ? campo : isValore ? 1 : 0) ? u"yellow"_s : u"green"_s;
}

constexpr Chiave PER_ARTICOLO = u"r.articolo";
constexpr Chiave PER_VARIANTE =
    u"r.articolo, r.variante1, r.variante2, r.variante3, r.variante4, r.variante5, r.variante6";

/// What the orders hold that the company does not know yet; or what one of them has sold, also when it knows that.
/// Sorted by article.
ListaDi<OrdinazioneArticolo> sommaOrdinati(Chiave gruppo, const QString &idOrdine = {})
{
    using D = Definizioni;
    TestoSql sql;
    QString condizione = "o.stato = "_L1 + sql.lega(D::ORDINE_STATO_COMPLETATO.toString());
    // An order that the company has isn't always in the stock that the last download brought, nor is a change that
    // waits. One that another device sent has no moment: its date has to do.
    if (Preferenze::getPreferenzaBoolean(D::DISPONIBILITA_STIMATA_ORDINI_INVIATI)) {
        condizione += u" OR o.inviato > 0"
                      " OR (o.stato = %1 AND (o.reinvia = 1 OR (o.inviato IS NULL AND o.data > %2)))"_s.arg(
                          sql.lega(D::ORDINE_STATO_INVIATO.toString()),
                          sql.lega(Preferenze::getPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA)));
    }
    QStringList tipi = HelperString::cercaArrayQualsiasiElemento(
                           s_tipoDocumento, Preferenze::getPreferenzaString(D::DISPONIBILITA_SEDE_TIPIDOCUMENTO))
                           .value_or(QStringList());
    tipi.removeAll(QString());
    if (!tipi.isEmpty())
        condizione = u"(%1) AND IFNULL(NULLIF(o.tipodocumento, ''), 'OR') IN %2"_s.arg(condizione, sql.legaLista(tipi));
    if (!idOrdine.isEmpty()) { // nobody has taken the goods of a quote out of the stock
        condizione = u"o.id = %1 AND (%2 OR ((o.stato <> %3 OR o.inviato IS NOT NULL)"
                     " AND IFNULL(o.tipodocumento, '') NOT IN %4))"_s.arg(
                         sql.lega(idOrdine), condizione, sql.lega(D::ORDINE_STATO_BOZZA.toString()),
                         sql.legaLista({D::TIPODOCUMENTO_PREVENTIVO, D::TIPODOCUMENTO_FATTURAPROFORMA}));
    }
    // The few orders first: SQLite would go through the lines of all that there are.
    ListaDi<OrdinazioneArticolo> somme = ResolverGenerico::getInstance().getLista<OrdinazioneArticolo>(
        u"SELECT %1, TOTAL(r.quantita) + TOTAL(r.quantitaomaggio) AS quantita FROM ordini o"
        " CROSS JOIN righe r ON r.ordine = o.id WHERE %2 GROUP BY %1"_s.arg(gruppo, condizione),
        sql.valori);
    std::ranges::sort(somme, {}, &OrdinazioneArticolo::getIdArticolo);
    return somme;
}

double getSomma(const ListaDi<OrdinazioneArticolo> &somme, const QString &idArticolo)
{
    const auto sua = std::ranges::lower_bound(somme, idArticolo, {}, &OrdinazioneArticolo::getIdArticolo);
    return sua != somme.end() && (*sua)->getIdArticolo() == idArticolo ? (*sua)->getQuantita() : 0;
}

double getSomma(const ListaDi<OrdinazioneArticolo> &somme, const QString &idArticolo, const QStringList &valori)
{
    double quantita = 0;
    auto sua = std::ranges::lower_bound(somme, idArticolo, {}, &OrdinazioneArticolo::getIdArticolo);
    for (; sua != somme.end() && (*sua)->getIdArticolo() == idArticolo; ++sua)
        quantita += isStessaMerce(**sua, valori) ? (*sua)->getQuantita() : 0;
    return quantita;
}

const GiaSue &getGiaSue()
{
    if (!PreferenzeStatiche::cacheOrdinazioniArticolo)
        HelperDisponibilita::getOrdinati();
    return s_giaSue;
}

/// What an order asks of one stock.
struct Richiesta
{
    double pezzi = 0;
    double minima = 0; ///< the fewest that may have been rounded up to them

    /// A step of 0: nothing was rounded.
    void aggiungi(const RigaOrdine &riga, double step)
    {
        for (const double quantita : {riga.getQuantita(), riga.getQuantitaOmaggio()}) {
            pezzi += quantita;
            minima += RegoleQuantita::primaDiArrotondare(quantita, step, PreferenzeStaticheCommon::decimaliQuantita);
        }
    }
    /// What the order had sold before counts as had, whatever has become of the stock.
    bool isCoperta(double disponibile, double giaSua) const
    {
        return pezzi <= 0 || disponibile == -1 || HelperNumber::pulisci(minima) <= disponibile
               || HelperNumber::pulisci(pezzi) <= giaSua;
    }
};

/// Whether packs may be filled up beyond the stock.
bool isArrotondabileOltreScorta()
{
    using D = Definizioni;
    return !Preferenze::getPreferenzaBoolean(D::VINCOLA_CONTROLLA_DISPONIBILITA)
           && !Preferenze::getPreferenzaBoolean(D::ORDINA_CONFEZIONI_VINCOLA) && !PreferenzeStatiche::isIgnoraConfezioni
           && !PreferenzeStatiche::isConfezioniVarianti;
}

/// By article, where they can have a stock of their own. Of one that is listed twice the larger stock counts.
QHash<QString, ListaDi<Variante>> getVarianti(const QString &articoli)
{
    QHash<QString, ListaDi<Variante>> varianti;
    if (!PreferenzeStatiche::isVariantiTabella || PreferenzeStatiche::isVariantiOnDemand)
        return varianti;
    for (const std::shared_ptr<Variante> &variante : ResolverGenerico::getInstance().getLista<Variante>(
             u"SELECT *, MAX(disponibilita) FROM varianti WHERE articolo IN (SELECT value FROM json_each(?))"
             " GROUP BY articolo, variante1, variante2, variante3, variante4, variante5, variante6"_s,
             {articoli}))
        varianti[variante->getIdArticolo()].append(variante);
    return varianti;
}

QString descriviValori(QStringList valori)
{
    valori.removeAll(u""_s);
    return valori.join(u", "_s);
}

/// A size in an article's lines that the company no longer sends: it has no stock, unless none is counted. Sizes are
/// records, or stand in the article's own two lists.
std::optional<QString> getSparita(const ImageDescriptor &articolo, const ListaDi<RigaOrdine> &righe,
                                  const ListaDi<Variante> &varianti, const std::array<QStringList, 2> &elenchi)
{
    if (PreferenzeStatiche::isVariantiOnDemand)
        return {};
    QSet<QStringList> note{QStringList(6, u""_s)};
    bool isContata = getValoreCampo(articolo, articolo.getDisponibilitaRaw()) != -1;
    for (const std::shared_ptr<Variante> &variante : varianti) {
        const QStringList valori = getValori(*variante);
        isContata |= !note.contains(valori) && getValoreCampo(*variante, variante->getDisponibilita()) != -1;
        note.insert(valori);
    }
    ListaDi<RigaOrdine> sparite = righe;
    const auto isNota = [&note](const std::shared_ptr<RigaOrdine> &riga) {
        return riga->isOmaggio() || note.contains(getValori(*riga));
    };
    sparite.removeIf(isNota);
    if (!isContata || sparite.isEmpty())
        return {};
    if (!PreferenzeStatiche::isVariantiTabella) {
        sparite.removeIf([&elenchi](const std::shared_ptr<RigaOrdine> &riga) { // in most cases that's all
            return elenchi[0].contains(riga->getVariante1()) && elenchi[1].contains(riga->getVariante2());
        });
        if (sparite.isEmpty())
            return {};
        for (const std::shared_ptr<ArticoloOrdinabile> &unita : ArticoloOrdinabile::getArticoliOrdinabili(articolo))
            note.insert(getValori(*unita));
        sparite.removeIf(isNota);
    }
    for (const std::shared_ptr<RigaOrdine> &sparita : std::as_const(sparite)) {
        const QStringList valori = getValori(*sparita);
        Richiesta richiesta;
        for (const std::shared_ptr<RigaOrdine> &riga : righe) {
            if (getValori(*riga) == valori)
                richiesta.aggiungi(*riga, 0);
        }
        if (!richiesta.isCoperta(0, getSomma(getGiaSue().varianti, articolo.getIdArticolo(), valori)))
            return descriviValori(valori);
    }
    return {};
}

/// What the open order's lines ask of an article beyond its stock: the values of a variant, or "" for all that share
/// the article's own. None when there is enough.
std::optional<QString> getScoperto(const ImageDescriptor &articolo, const ListaDi<RigaOrdine> &righe,
                                   const ListaDi<Variante> &varianti, double step)
{
    using H = HelperDisponibilita;
    QHash<QStringList, Richiesta> richieste;
    for (const std::shared_ptr<RigaOrdine> &riga : righe)
        richieste[getValori(*riga)].aggiungi(*riga, step);
    const bool isConOmaggi = std::ranges::any_of(righe, &RigaOrdine::isOmaggio);
    for (const std::shared_ptr<Variante> &variante : varianti) {
        const auto sua = richieste.constFind(getValori(*variante));
        if (sua == richieste.cend())
            continue;
        const std::shared_ptr<ArticoloOrdinabile> unita = ArticoloOrdinabile::getFromVariante(*variante, articolo);
        if (!H::isScortaPropria(*unita))
            continue;
        if (!sua->isCoperta(H::getDisponibilita(*unita, true),
                            getSomma(getGiaSue().varianti, unita->getId(), sua.key())))
            return descriviValori(sua.key());
        if (!isConOmaggi) // which take what the variants leave of the article's stock
            richieste.erase(sua);
    }
    Richiesta comune;
    for (const Richiesta &richiesta : std::as_const(richieste)) {
        comune.pezzi += richiesta.pezzi;
        comune.minima += richiesta.minima;
    }
    const bool isCoperta =
        comune.isCoperta(H::getDisponibilita(articolo, true), getSomma(getGiaSue().articoli, articolo.getIdArticolo()));
    return isCoperta ? std::nullopt : std::optional(u""_s);
}
} // namespace

double HelperDisponibilita::getDisponibilita(const ImageDescriptor &articolo, bool isPerOrdineAperto)
{
    const bool isCampoDisponibilita = PreferenzeStatiche::nascondiIndisponibiliCampo == "disponibilita"_L1;
    const double valore = getValoreCampo(articolo, isCampoDisponibilita ? articolo.getDisponibilitaRaw() : -1);
    if (valore == -1)
        return valore;
    const double sua = isPerOrdineAperto ? getSomma(getGiaSue().articoli, articolo.getIdArticolo()) : 0;
    double resto = valore;
    if (PreferenzeStatiche::isDisponibilitaStimata)
        resto = std::max(0.0, HelperNumber::pulisci(valore - getQuantitaOrdinata(articolo.getIdArticolo()) + sua));
    return sua > 0 ? std::max(resto, sua) : resto;
}

double HelperDisponibilita::getDisponibilita(const ArticoloOrdinabile &unita, bool isPerOrdineAperto)
{
    const double valore = getValoreCampo(unita, unita.getDisponibilitaRaw());
    if (valore < 0)
        return valore;
    const double sua = isPerOrdineAperto ? getSomma(getGiaSue().varianti, unita.getId(), getValori(unita)) : 0;
    double resto = valore;
    if (PreferenzeStatiche::isDisponibilitaStimata)
        resto = std::max(0.0, HelperNumber::pulisci(valore - getQuantitaOrdinataVarianti(unita) + sua));
    return sua > 0 ? std::max(resto, sua) : resto;
}

QString HelperDisponibilita::getColore(const ImageDescriptor &articolo)
{
    return getSemaforo(articolo);
}

QString HelperDisponibilita::getColore(const ArticoloOrdinabile &unita)
{
    return getSemaforo(unita);
}

bool HelperDisponibilita::isMostraDisponibilita()
{
    if (Modalita::isModalitaCliente())
        return PreferenzeStatiche::isMostraDisponibilitaCliente;
    return (Modalita::isModalitaAgente() && PreferenzeStatiche::isMostraDisponibilitaAgente)
           || (Modalita::isModalitaTitolare() && PreferenzeStatiche::isMostraDisponibilitaTitolare);
}

double HelperDisponibilita::getQuantitaDisponibile(const QString &idArticolo)
{
    return ResolverGenerico::getInstance()
        .getNumeri(u"SELECT id, disponibilita FROM articoli WHERE id = ?"_s, {idArticolo})
        .value(idArticolo);
}

ListaDi<RigaOrdine> HelperDisponibilita::getRigheIndisponibili(const Ordine *ordine)
{
    ListaDi<RigaOrdine> righe = ordine ? ordine->getRighe(false) : ListaDi<RigaOrdine>();
    QHash<QString, double> totali;
    for (const std::shared_ptr<RigaOrdine> &riga : std::as_const(righe))
        totali[riga->getIdArticolo()] += riga->getQuantita() + riga->getQuantitaOmaggio();
    using P = PreferenzeStatiche;
    const bool isNascostiVenduti = P::isMostraNascostiSempre || P::isPacchetto || P::isVariantiGruppo;
    QStringList ritirati; // a completed order may well hold what is sold no longer
    if (ordine && !ordine->isCompletatoSalvato() && !isNascostiVenduti)
        ritirati = ResolverGenerico::getInstance().getValoriCampoQuery(
            u"SELECT id FROM articoli WHERE nascosto = 1 AND id IN (SELECT CAST(value AS INTEGER) FROM json_each(?))"_s,
            {TestoSql::getElenco(totali.keys())});
    righe.removeIf([&](const std::shared_ptr<RigaOrdine> &riga) {
        if (ritirati.contains(riga->getIdArticolo()))
            return false;
        const double disponibile = getQuantitaDisponibile(riga->getIdArticolo());
        return disponibile == -1 || HelperNumber::pulisci(totali.value(riga->getIdArticolo())) <= disponibile;
    });
    return righe;
}

std::optional<QString> HelperDisponibilita::getEsaurito(const Ordine &ordine)
{
    QHash<QString, ListaDi<RigaOrdine>> righe;
    for (const std::shared_ptr<RigaOrdine> &riga : ordine.getRighe(false))
        righe[riga->getIdArticolo()].append(riga);
    const QString articoli = TestoSql::getElenco(righe.keys());
    const QHash<QString, ListaDi<Variante>> varianti = getVarianti(articoli);
    const bool isArrotondabile = isArrotondabileOltreScorta();
    std::optional<QString> esaurito;
    const auto controlla = [&](const Riga &riga) {
        if (esaurito)
            return;
        ImageDescriptor tessera; // with no more than a stock is asked for: an order may have a thousand lines
        tessera.setIdArticolo(riga.getTesto(0));
        tessera.setDisponibilita(riga.getNumero(1));
        tessera.setNumerico1(riga.getNumero(2));
        tessera.setNumerico2(riga.getNumero(3));
        tessera.setStep(riga.getNumero(4));
        const ListaDi<RigaOrdine> sue = righe.value(tessera.getIdArticolo());
        const ListaDi<Variante> note = varianti.value(tessera.getIdArticolo());
        std::optional<QString> scoperto =
            getSparita(tessera, sue, note,
                       {HelperVarianti::getValori(riga.getTesto(6)), HelperVarianti::getValori(riga.getTesto(7))});
        // Where orders take nothing off the stock, it was asked as the goods were entered, maybe from the company's
        // server. That doesn't hold for what has left the catalogue since.
        if (!scoperto && (PreferenzeStatiche::isDisponibilitaStimata || riga.getLogico(5)))
            scoperto =
                getScoperto(tessera, sue, note, isArrotondabile ? RegoleQuantita::getConfezione(tessera.getStep()) : 0);
        if (scoperto)
            esaurito = (sue.first()->getCodiceArticolo() + u' ' + *scoperto).trimmed();
    };
    ResolverGenerico::getInstance().perOgniRiga(
        u"SELECT id, disponibilita, numerico1, numerico2, step, nascosto, variante1, variante2 FROM articoli"
        " WHERE id IN (SELECT CAST(value AS INTEGER) FROM json_each(?))"_s,
        {articoli}, controlla);
    return esaurito;
}

bool HelperDisponibilita::isScortaPropria(const ArticoloOrdinabile &unita)
{
    using P = PreferenzeStatiche;
    return P::isVariantiTabella && !P::isVariantiOnDemand && !unita.isOmaggio()
           && std::ranges::any_of(unita.getVarianti(), std::not_fn(&QString::isEmpty))
           && getValoreCampo(unita, unita.getDisponibilitaRaw()) != -1;
}

double HelperDisponibilita::getPrezzoListino(const QString &codice)
{
    if (PreferenzeStatiche::listinoRiferimento.isEmpty())
        return 0;
    if (!PreferenzeStatiche::cachePrezzoListino)
        PreferenzeStatiche::cachePrezzoListino = Listino::getPrezziListino(PreferenzeStatiche::listinoRiferimento);
    return PreferenzeStatiche::cachePrezzoListino->value(codice);
}

double HelperDisponibilita::getAliquota(const QString &codice, double predefinita)
{
    if (!PreferenzeStatiche::cacheAliquote)
        PreferenzeStatiche::cacheAliquote =
            ResolverGenerico::getInstance().getNumeri(u"SELECT codice, aliquotaiva FROM articoli WHERE codice <> ''"_s);
    return PreferenzeStatiche::cacheAliquote->value(codice, predefinita);
}

void HelperDisponibilita::azzeraOrdinati()
{
    PreferenzeStatiche::cacheOrdinazioniArticolo.reset();
    PreferenzeStatiche::cacheOrdinazioniVarianti.reset();
    PreferenzeStatiche::cachePrezzoListino.reset();
}

double HelperDisponibilita::getQuantitaOrdinata(const QString &idArticolo)
{
    if (!DBObject::isIdValido(idArticolo))
        return 0;
    if (!PreferenzeStatiche::cacheOrdinazioniArticolo)
        getOrdinati();
    return getSomma(*PreferenzeStatiche::cacheOrdinazioniArticolo, idArticolo);
}

double HelperDisponibilita::getQuantitaOrdinataVarianti(const ArticoloOrdinabile &unita)
{
    if (!PreferenzeStatiche::cacheOrdinazioniVarianti)
        getOrdinati();
    return getSomma(*PreferenzeStatiche::cacheOrdinazioniVarianti, unita.getId(), getValori(unita));
}

void HelperDisponibilita::azzeraStimata(const QString &tipoDocumento)
{
    PreferenzeStatiche::cacheOrdinazioniArticolo.reset();
    PreferenzeStatiche::cacheOrdinazioniVarianti.reset();
    s_tipoDocumento = tipoDocumento.isEmpty() ? u"OR"_s : tipoDocumento;
}

void HelperDisponibilita::getOrdinati()
{
    PreferenzeStatiche::cacheOrdinazioniArticolo = sommaOrdinati(PER_ARTICOLO);
    PreferenzeStatiche::cacheOrdinazioniVarianti = sommaOrdinati(PER_VARIANTE);
    const std::shared_ptr<Ordine> aperto = OrdineCorrente::getOrdine();
    s_giaSue.svuota();
    if (aperto && aperto->isSalvato())
        s_giaSue = GiaSue{sommaOrdinati(PER_ARTICOLO, aperto->getId()), sommaOrdinati(PER_VARIANTE, aperto->getId())};
}
