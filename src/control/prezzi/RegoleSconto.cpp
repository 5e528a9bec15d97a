#include "control/prezzi/RegoleSconto.h"
#include "control/articoli/TestoSql.h"

#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/GestoreSconti.h"
#include "control/prezzi/HelperSconto.h"
#include "control/scarico/RegoleSync.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/articoli/Listino.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;

namespace {
constexpr Chiave PREFISSO_CATEGORIA_MAPPA_RICARICO = u"__CATEG__";
constexpr Chiave PREFISSO_GRUPPO_LISTINO = u"xli_";
constexpr Chiave INFISSO_ARTICOLO_LISTINO = u"_xar_";

using RegolePerChiave = QHash<QString, ListaDi<Sconto>>;
using RegolaPerChiave = QHash<QString, std::shared_ptr<Sconto>>;

/// What holds whoever the customer is.
struct RegoleGenerali
{
    std::optional<RegolePerChiave> articoli;
    std::optional<RegolePerChiave> quantita; ///< those without a customer
    QStringList gruppiQuantita; ///< for which they were read: most customers share them
    std::optional<RegolaPerChiave> listini;
    std::optional<QHash<QString, double>> prezziDaRicaricare;
};
struct RegoleDelCliente
{
    std::optional<RegolePerChiave> categorie;
    std::optional<RegolePerChiave> quantita;
    std::optional<RegolePerChiave> proprie;
    std::optional<RegolaPerChiave> ricarichi;
};
/// The open order's customer and price list, good until anything is written.
struct Destinatario
{
    QString idCliente;
    int scritture = -1;
    std::shared_ptr<const Soggetto> cliente;
    QString listino;
};
/// A login may bring settings that choose among the rules. Those of an Update hold from its end on, when all rules are.
constexpr Durata COME_LE_REGOLE =
    Durata::ricarica({PreferenzeStatiche::MOTIVO_TIPO_DOCUMENTO, PreferenzeStatiche::MOTIVO_SYNC});
DellAccount<RegoleGenerali> s_regoleGenerali(COME_LE_REGOLE);
DellAccount<RegoleDelCliente> s_regoleDelCliente(COME_LE_REGOLE);
DellAccount<QDate> s_giornoOfferte; ///< whose offers are kept
DellAccount<Destinatario> s_destinatario(Durata::ricarica());

const Destinatario &getDestinatario()
{
    const std::shared_ptr<Ordine> ordine = OrdineCorrente::getOrdine();
    if (!ordine)
        return s_destinatario = Destinatario();
    const int scritture = ResolverGenerico::getInstance().getConnection().getScritture();
    if (s_destinatario.idCliente != ordine->getIdCliente() || s_destinatario.scritture != scritture)
        s_destinatario = Destinatario{ordine->getIdCliente(), scritture, ordine->getCliente(),
                                      OrdineCorrente::getCodiceListinoCorrente()};
    return s_destinatario;
}

/// The groups whose rules a customer gets: his own, and that of the order's price list.
QStringList getGruppiRegole(const Soggetto *cliente, bool isListino)
{
    QStringList gruppi;
    if (!cliente)
        return gruppi;
    if (PreferenzeStatiche::isScontiGruppiClienti) {
        const QString prefisso = Preferenze::getPreferenzaString(Definizioni::SCONTI_GRUPPI_CLIENTI_PREFISSO);
        for (const QString &gruppo : cliente->getGruppo().split(u',', Qt::SkipEmptyParts))
            gruppi.append(prefisso + gruppo);
    }
    if (isListino && PreferenzeStatiche::isScontiListiniSenzaQuantita && !getDestinatario().listino.isEmpty())
        gruppi.append(PREFISSO_GRUPPO_LISTINO + getDestinatario().listino);
    return gruppi;
}

QDate getOggi()
{
    return QDateTime::fromMSecsSinceEpoch(RegoleSync::getMomentoOfferte()).date();
}

/// A query on the rules, put together from conditions that all must hold.
class RicercaRegole
{
public:
    RicercaRegole &dove(const QString &condizione, const Valori &valori = {})
    {
        m_sql += " AND ("_L1 + condizione + u')';
        m_valori += valori;
        return *this;
    }
    /// A rule holds for the whole of its first and last day. What was promised to an open order it keeps.
    RicercaRegole &diOggi()
    {
        const bool isPromesso = OrdineCorrente::getOrdine() && s_giornoOfferte.isValid();
        const QDate giorno = isPromesso ? s_giornoOfferte : getOggi();
        return dove(u"IFNULL(datainizio, 0) <= ?"_s, {giorno.endOfDay().toMSecsSinceEpoch()})
            .dove(u"IFNULL(datafine, 0) = 0 OR datafine >= ?"_s, {giorno.startOfDay().toMSecsSinceEpoch()});
    }
    RicercaRegole &diTutti() { return dove(u"soggetto IS NULL OR soggetto IN (0, '')"_s); }
    RicercaRegole &di(const QString &idCliente) { return dove(u"soggetto = ?"_s, {idCliente}); }
    RicercaRegole &diTuttiODi(const Soggetto *cliente)
    {
        // In this form SQLite goes by the index of the category rules, not through all rules without a customer.
        return dove(u"IFNULL(soggetto, 0) IN (0, ?)"_s, {cliente ? cliente->getId().toLongLong() : 0});
    }
    RicercaRegole &deiGruppi(const QStringList &gruppi)
    {
        return dove("gruppo IN ("_L1 + getSegnaposti(gruppi) + u')', getValori(gruppi));
    }
    RicercaRegole &senzaGruppoODi(const QStringList &gruppi)
    {
        return dove("IFNULL(gruppo, '') = '' OR gruppo IN ("_L1 + getSegnaposti(gruppi) + u')', getValori(gruppi));
    }
    RicercaRegole &conCategoria() { return dove(u"categoria <> ''"_s); }
    /// For any quantity and no category.
    RicercaRegole &semplici() { return dove(u"IFNULL(categoria, '') = '' AND minimo = 0 AND massimo = 0"_s); }
    /// Old rules have a number in place of the text.
    RicercaRegole &conValore()
    {
        return dove(u"prezzo <> 0 OR sconti NOT IN ('', '0') OR (IFNULL(sconti, '') = '' AND sconto <> 0)"_s);
    }

    /// In the order of the table; the kind is for those that have none stored.
    ListaDi<Sconto> leggi(QStringView tipo = HelperSconto::SCONTO_MANUALE) const
    {
        const ListaDi<Sconto> regole =
            ResolverGenerico::getInstance().getLista<Sconto>(m_sql + " ORDER BY +rowid"_L1, m_valori);
        const QString testo = tipo.toString();
        for (const std::shared_ptr<Sconto> &regola : regole)
            regola->setTipo(testo);
        return regole;
    }

    static QString getSegnaposti(const QStringList &testi) { return QStringList(testi.size(), u"?"_s).join(u','); }
    static Valori getValori(const QStringList &testi) { return Valori(testi.begin(), testi.end()); }

private:
    QString m_sql = u"SELECT * FROM sconti WHERE 1"_s;
    Valori m_valori;
};

/// An open order keeps what held when it was opened. The catalogue alone shows what holds today.
void dimenticaIeri()
{
    if (!OrdineCorrente::getOrdine() && s_giornoOfferte != getOggi())
        GestoreSconti::svuotaCache(false);
}

/// A cache is there only once its query has succeeded.
template<class Mappa, class Lettura>
const Mappa &getLetta(std::optional<Mappa> &cache, Lettura leggi)
{
    dimenticaIeri();
    if (!cache)
        cache = leggi();
    return *cache;
}

RegolePerChiave leggiRegoleArticoli()
{
    RegolePerChiave mappa;
    const auto regole = RicercaRegole()
                            .diTutti()
                            .dove(u"articolo <> '' AND IFNULL(categoria, '') = '' AND IFNULL(gruppo, '') = ''"_s)
                            .dove(u"IFNULL(minimo, 0) = 0 AND IFNULL(massimo, 0) = 0"_s)
                            .diOggi()
                            .leggi(HelperSconto::SCONTO_ARTICOLO_PERCENTUALE);
    for (const std::shared_ptr<Sconto> &regola : regole) {
        if (regola->getPrezzo() != 0)
            regola->setTipo(HelperSconto::SCONTO_ARTICOLO_IMPORTO);
        mappa[regola->getArticolo()].append(regola);
    }
    return mappa;
}

RegolePerChiave leggiRegoleCategorie()
{
    const auto cliente = getDestinatario().cliente;
    RicercaRegole ricerca;
    ricerca.conCategoria().diTuttiODi(cliente.get()).senzaGruppoODi(getGruppiRegole(cliente.get(), true)).diOggi();
    if (!PreferenzeStatiche::isScontiCategorieQuantita)
        ricerca.dove(u"IFNULL(minimo, 0) IN (0, 0.01) AND IFNULL(massimo, 0) = 0"_s);
    RegolePerChiave mappa;
    for (const std::shared_ptr<Sconto> &regola : ricerca.leggi(HelperSconto::SCONTO_CATEGORIA)) {
        mappa[regola->getIdSoggetto() + u'_' + regola->getCategoria() + u'_' + QString::number(regola->getLivello())]
            .append(regola);
    }
    return mappa;
}

RegolePerChiave leggiRegoleQuantita(RicercaRegole ricerca, const QStringList &gruppi)
{
    RegolePerChiave mappa;
    ricerca.dove(u"minimo > 0"_s).senzaGruppoODi(gruppi).diOggi();
    for (const std::shared_ptr<Sconto> &regola : ricerca.leggi(HelperSconto::SCONTO_QUANTITA))
        mappa[regola->getArticolo()].append(regola);
    return mappa;
}

RegolePerChiave leggiRegoleProprie()
{
    RegolePerChiave mappa;
    const auto cliente = getDestinatario().cliente;
    if (!cliente)
        return mappa;
    RicercaRegole ricerca;
    if (const QStringList gruppi = getGruppiRegole(cliente.get(), false); gruppi.isEmpty()) {
        ricerca.di(cliente->getId());
    } else {
        ricerca.dove("soggetto = ? OR (soggetto = 0 AND gruppo IN ("_L1 + RicercaRegole::getSegnaposti(gruppi)
                         + "))"_L1,
                     Valori{cliente->getId()} + RicercaRegole::getValori(gruppi));
    }
    ricerca.semplici().conValore().diOggi();
    for (const std::shared_ptr<Sconto> &regola : ricerca.leggi(HelperSconto::SCONTO_SOGGETTO_ARTICOLO)) {
        const bool isGlobale = regola->getArticolo().isEmpty();
        if (isGlobale)
            regola->setTipo(HelperSconto::SCONTO_GRUPPO_GLOBALE);
        else if (!DBObject::isIdValido(regola->getIdSoggetto()))
            regola->setTipo(HelperSconto::SCONTO_GRUPPO_ARTICOLO);
        mappa[isGlobale ? Definizioni::DEFAULT.toString() : regola->getArticolo()].append(regola);
    }
    return mappa;
}

RegolaPerChiave leggiRicarichi()
{
    const auto cliente = getDestinatario().cliente;
    const auto regole =
        RicercaRegole()
            .dove(RegoleSconto::isRicaricoPerTipo() ? u"tipo = 'J'"_s
                                                    : u"sconti LIKE '-%' OR (IFNULL(sconti, '') = '' AND sconto < 0)"_s)
            .diTuttiODi(cliente.get())
            .senzaGruppoODi(getGruppiRegole(cliente.get(), true))
            .leggi();
    RegolaPerChiave mappa;
    for (const std::shared_ptr<Sconto> &regola : regole) {
        if (regola->getScontoLegacy() == 0)
            continue;
        if (!regola->getArticolo().isEmpty())
            mappa.insert(regola->getArticolo(), regola);
        else if (!regola->getCategoria().isEmpty())
            mappa.insert(PREFISSO_CATEGORIA_MAPPA_RICARICO + regola->getCategoria(), regola);
    }
    return mappa;
}

QHash<QString, double> leggiPrezziDaRicaricare()
{
    return Listino::getPrezziListino(PreferenzeStatiche::scontiRicaricoSuListino, true);
}

RegolaPerChiave leggiRegoleListini()
{
    const QString lettera = Preferenze::getPreferenzaString(Definizioni::SCONTI_LISTINI_SENZA_QUANTITA_LETTERAGLOBALE);
    const auto regole = RicercaRegole()
                            .dove(u"gruppo LIKE 'xli_%'"_s)
                            .diTutti()
                            .semplici()
                            .diOggi()
                            .leggi(HelperSconto::SCONTO_LISTINO_SENZA_QUANTITA);
    RegolaPerChiave mappa;
    for (const std::shared_ptr<Sconto> &regola : regole) {
        QString chiave = regola->getGruppo();
        if (!regola->getArticolo().isEmpty())
            chiave += INFISSO_ARTICOLO_LISTINO + regola->getArticolo();
        else if (!lettera.isEmpty())
            regola->setTipo(lettera);
        mappa.insert(chiave, regola);
    }
    return mappa;
}

ListaDi<Sconto> getPerQuantita(ListaDi<Sconto> regole, double quantita)
{
    regole.removeIf([&](const std::shared_ptr<Sconto> &regola) {
        return (regola->getMinimo() != 0 && quantita < regola->getMinimo())
               || (regola->getMassimo() != 0 && quantita > regola->getMassimo());
    });
    return regole;
}

/// The greatest discount, of equal ones that with the lowest price; none above 0 hides the category unless mark-ups
/// count.
ListaDi<Sconto> getMigliore(const ListaDi<Sconto> &regole)
{
    const auto valore = [](const Sconto &regola) {
        const double prezzo = regola.getPrezzo() != 0 ? regola.getPrezzo() : std::numeric_limits<double>::max();
        return std::pair(regola.getScontoLegacy(), -prezzo);
    };
    ListaDi<Sconto> migliore;
    for (auto regola = regole.crbegin(); regola != regole.crend(); ++regola) {
        if ((PreferenzeStatiche::isScontiCategorieNegativi || (*regola)->getScontoLegacy() > 0)
            && (migliore.isEmpty() || valore(**regola) > valore(*migliore.first())))
            migliore = {*regola};
    }
    return migliore;
}
} // namespace

ListaDi<Sconto> RegoleSconto::getScontiArticolo(const QString &codice)
{
    const ListaDi<Sconto> regole = getLetta(s_regoleGenerali.articoli, leggiRegoleArticoli).value(codice);
    return PreferenzeStatiche::isScontiArticoloSingolo ? regole.mid(0, 1) : regole;
}

QStringList RegoleSconto::getStringheCategorie(const ImageDescriptor &articolo)
{
    QStringList stringhe;
    if (!PreferenzeStatiche::scontiCategorieMultiple.isEmpty()) {
        for (const QString &livelli : PreferenzeStatiche::scontiCategorieMultiple.split(u',')) {
            QStringList parti;
            for (const QChar livello : livelli)
                parti << livello << articolo.getCategoriaNumero(livello.digitValue());
            stringhe.append(parti.join(u'|'));
        }
        return stringhe;
    }
    const QStringList ignorati = PreferenzeStatiche::scontiCategorieIgnora.split(u',', Qt::SkipEmptyParts);
    for (int livello = int(PreferenzeStatiche::categorieAbilitate); livello > 0; --livello) {
        const QString codice = articolo.getCategoriaNumero(livello);
        const auto isContenuto = [&](const QString &parte) { return codice.contains(parte, Qt::CaseInsensitive); };
        if (std::ranges::any_of(ignorati, isContenuto))
            return {};
        stringhe << codice + u'_' + QString::number(livello) << codice + "_0"_L1;
    }
    return stringhe;
}

ListaDi<Sconto> RegoleSconto::getScontiCategoria(const QStringList &categorie, double quantita)
{
    const auto cliente = getCliente();
    if (!cliente)
        return {};
    const RegolePerChiave &mappa = getLetta(s_regoleDelCliente.categorie, leggiRegoleCategorie);
    // A rule on several levels together has none of its own.
    const auto livello = PreferenzeStatiche::scontiCategorieMultiple.isEmpty() ? ""_L1 : "_0"_L1;
    ListaDi<Sconto> trovate;
    for (const QString &categoria : categorie) {
        for (const QString &id : {cliente->getId(), u"0"_s}) {
            ListaDi<Sconto> regole = mappa.value(id + u'_' + categoria + livello);
            if (regole.isEmpty())
                continue;
            if (PreferenzeStatiche::isScontiCategorieQuantita) {
                regole = getPerQuantita(regole, quantita);
                std::reverse(regole.begin(), regole.end());
            }
            if (PreferenzeStatiche::isScontiCategorieUnico)
                return getMigliore(regole);
            trovate += regole;
        }
    }
    return trovate;
}

ListaDi<Sconto> RegoleSconto::getScontiQuantita(const QString &codice, double quantita)
{
    // Every such rule begins above 0, so the catalogue, which asks for none, needn't read them.
    return quantita > 0 ? getPerQuantita(getScontiQuantitaTutti(codice), quantita) : ListaDi<Sconto>();
}

ListaDi<Sconto> RegoleSconto::getScontiQuantitaTutti(const QString &codice)
{
    dimenticaIeri();
    if (!s_regoleDelCliente.quantita) {
        const auto cliente = getCliente();
        const QStringList gruppi = getGruppiRegole(cliente.get(), true);
        if (!s_regoleGenerali.quantita || s_regoleGenerali.gruppiQuantita != gruppi) {
            s_regoleGenerali.quantita = leggiRegoleQuantita(RicercaRegole().diTutti(), gruppi);
            s_regoleGenerali.gruppiQuantita = gruppi;
        }
        s_regoleDelCliente.quantita =
            cliente ? leggiRegoleQuantita(RicercaRegole().di(cliente->getId()), gruppi) : RegolePerChiave();
    }
    return s_regoleDelCliente.quantita->value(codice) + s_regoleGenerali.quantita->value(codice);
}

QStringList RegoleSconto::getCodiciArticoloScontiCliente(const QString &idCliente)
{
    QStringList codici;
    for (const auto &regola :
         RicercaRegole().di(idCliente).dove(u"articolo <> ''"_s).semplici().conValore().diOggi().leggi())
        codici.append(regola->getArticolo());
    codici.removeDuplicates();
    return codici;
}

QString RegoleSconto::getCondizioneGruppo(TestoSql &sql, const Soggetto *cliente)
{
    return "(IFNULL(gruppo, '') = '' OR gruppo IN "_L1 + sql.legaLista(getGruppiRegole(cliente, true)) + u')';
}

ListaDi<Sconto> RegoleSconto::getScontiCategorieModificabili(const Soggetto *cliente)
{
    if (!cliente)
        return {};
    const bool isPrimoLivello = Preferenze::getPreferenzaBoolean(Definizioni::SCONTI_MODIFICABILI_CATEGORIA1);
    // The id of a customer who isn't stored is that of the rules for everybody.
    ListaDi<Sconto> regole;
    if (cliente->isSalvato()) {
        regole = RicercaRegole()
                     .di(cliente->getId())
                     .conCategoria()
                     .diOggi()
                     .leggi(isPrimoLivello ? HelperSconto::SCONTO_CATEGORIA : HelperSconto::SCONTO_MANUALE);
    }
    if (isPrimoLivello) {
        for (const QString &categoria : GestoreCategorie::getCategorie(1)) {
            const auto isSua = [&](const std::shared_ptr<Sconto> &regola) {
                return regola->getCategoria() == categoria && (regola->getLivello() == 0 || regola->getLivello() == 1);
            };
            if (std::any_of(regole.cbegin(), regole.cend(), isSua))
                continue;
            const auto nuova = std::make_shared<Sconto>();
            nuova->setSoggetto(cliente);
            nuova->setCategoria(categoria);
            nuova->setLivello(1);
            nuova->setTipo(HelperSconto::SCONTO_CATEGORIA);
            regole.append(nuova);
        }
    } else if (Preferenze::getPreferenzaBoolean(Definizioni::CLIENTE_DETTAGLIO_SCONTI_GRUPPO)) {
        regole += RicercaRegole().conCategoria().deiGruppi(getGruppiRegole(cliente, false)).diOggi().leggi();
    }
    return regole;
}

std::shared_ptr<Sconto> RegoleSconto::rileggiRegola(const Sconto &letta)
{
    ListaDi<Sconto> regole = RicercaRegole()
                                 .dove(u"IFNULL(soggetto, 0) = ?"_s, {letta.getIdSoggetto().toLongLong()})
                                 .dove(u"categoria = ?"_s, {letta.getCategoria()})
                                 .diOggi()
                                 .leggi();
    const auto ambito = [](const Sconto &regola) {
        return std::tuple(regola.getGruppo(), regola.getLivello(), regola.getArticolo(), regola.getMinimo(),
                          regola.getMassimo());
    };
    regole.removeIf([&](const std::shared_ptr<Sconto> &regola) { return ambito(*regola) != ambito(letta); });
    const auto stessa = std::ranges::find(regole, letta.getId(), [](const auto &regola) { return regola->getId(); });
    return stessa != regole.end() ? *stessa : regole.isEmpty() ? letta.getClone() : regole.first();
}

ListaDi<Sconto> RegoleSconto::getScontiCliente(const QString &codice)
{
    return getLetta(s_regoleDelCliente.proprie, leggiRegoleProprie).value(codice);
}

ListaDi<Sconto> RegoleSconto::getScontiClienteGlobali()
{
    return getScontiCliente(Definizioni::DEFAULT);
}

bool RegoleSconto::isRicaricoPerTipo()
{
    return Preferenze::getPreferenzaBoolean(Definizioni::SCONTI_RICARICO_SU_LISTINO_J);
}

bool RegoleSconto::isRegolaRicarico(const Sconto &regola)
{
    if (regola.getArticolo().isEmpty() && regola.getCategoria().isEmpty())
        return false;
    return isRicaricoPerTipo() ? regola.getTipo() == HelperSconto::SCONTO_RICARICO_SU_LISTINO
                               : regola.getSconti().startsWith(u'-');
}

std::shared_ptr<Sconto> RegoleSconto::getRicaricoArticolo(const QString &codice)
{
    return getLetta(s_regoleDelCliente.ricarichi, leggiRicarichi).value(codice);
}

std::shared_ptr<Sconto> RegoleSconto::getRicaricoCategorie(const QStringList &categorie)
{
    for (const QString &categoria : categorie) {
        if (const auto regola = getRicaricoArticolo(PREFISSO_CATEGORIA_MAPPA_RICARICO + categoria))
            return regola;
    }
    return nullptr;
}

double RegoleSconto::getPrezzoDaRicaricare(const QString &codice)
{
    return getLetta(s_regoleGenerali.prezziDaRicaricare, leggiPrezziDaRicaricare).value(codice);
}

std::shared_ptr<Sconto> RegoleSconto::getScontoListino(const QString &listino, const QString &codice)
{
    const RegolaPerChiave &mappa = getLetta(s_regoleGenerali.listini, leggiRegoleListini);
    const QString gruppo = PREFISSO_GRUPPO_LISTINO + listino;
    return mappa.value(gruppo + (INFISSO_ARTICOLO_LISTINO + codice), mappa.value(gruppo));
}

std::shared_ptr<const Soggetto> RegoleSconto::getCliente()
{
    return getDestinatario().cliente;
}

QString RegoleSconto::getListinoOrdine()
{
    return getDestinatario().listino;
}

void RegoleSconto::svuotaRegole(bool isCompleta)
{
    // An application that was left running must not grant yesterday's offers.
    if (isCompleta || s_giornoOfferte != getOggi())
        s_regoleGenerali.svuota();
    s_giornoOfferte = getOggi();
    s_regoleDelCliente.svuota();
    s_destinatario.svuota();
}
