#include "control/descrizioni/TagPrezziTessera.h"

#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/articoli/TestoSql.h"
#include "control/descrizioni/DescrizioniUnita.h"
#include "control/descrizioni/TabellaTag.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/Ordini.h"
#include "control/prezzi/GestoreSconti.h"
#include "control/prezzi/GestoreScontoRiga.h"
#include "control/prezzi/HelperSconto.h"
#include "control/prezzi/PrezziEffettivi.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/articoli/Listino.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/RigaOrdine.h"

#include <cmath>

using namespace Qt::StringLiterals;

namespace prezziTessera {
namespace {
using Tessera = const ImageDescriptor &;
using Impostazioni = PreferenzeStatiche;

DellAccount<std::optional<QHash<QString, double>>> s_ultimiPrezzi;

/// What the open order's customer paid for each article when he last ordered it, without that order's promotions; by
/// code.
const QHash<QString, double> &getMappaUltimoPrezzoCliente()
{
    if (s_ultimiPrezzi)
        return *s_ultimiPrezzi;
    QHash<QString, double> prezzi;
    if (const std::shared_ptr<Soggetto> cliente = Ordini::getCliente()) {
        // His few orders first: SQLite would go through all lines of these articles.
        const QString sql =
            u"SELECT * FROM righe WHERE id IN (SELECT MAX(righe.id) FROM ordini CROSS JOIN righe ON ordine = ordini.id "
            "JOIN (SELECT righe.articolo AS venduto, MAX(ordini.data) AS ultima FROM righe JOIN ordini "
            "ON righe.ordine = ordini.id WHERE righe.articolo NOT IN (0, '') AND ordini.cliente = ?1 %1 "
            "GROUP BY righe.articolo) ON righe.articolo = venduto AND ordini.data = ultima "
            "WHERE ordini.cliente = ?1 GROUP BY righe.articolo)"_s.arg(
                TestoSql::frammento(Preferenze::getPreferenzaString(Definizioni::ULTIMO_PREZZO_CLIENTE_ANDRIGHE)));
        for (const auto &riga : ResolverGenerico::getInstance().getLista<RigaOrdine>(sql, {cliente->getId()})) {
            const GestoreScontoRiga::Proprio pagato = GestoreScontoRiga::getProprio(*riga);
            if (const double prezzo = HelperSconto::getPrezzoScontato(pagato.prezzo, pagato.sconti);
                prezzo != 0 && !riga->getCodiceArticolo().isEmpty())
                prezzi.insert(riga->getCodiceArticolo(), prezzo);
        }
    }
    return s_ultimiPrezzi.emplace(std::move(prezzi));
}

QString mostra(double prezzo, Tessera tessera)
{
    return HelperNumber::rappresentaIntermedio(DescrizioniUnita::prezzo(prezzo, &tessera));
}

/// A price of the article that is being ordered. Where the tile stands for several, each has a VAT rate of its own.
QString mostraInImmissione(double prezzo, Tessera tessera)
{
    const std::shared_ptr<ArticoloOrdinabile> unita = AggiuntaOrdine::getUnitaMostrata();
    return HelperNumber::rappresentaIntermedio(
        DescrizioniUnita::prezzo(prezzo, unita ? nullptr : &tessera, unita.get()));
}

bool isDiverso(double prezzo, double altro)
{
    return HelperNumber::arrotondaIntermedio(prezzo) != HelperNumber::arrotondaIntermedio(altro);
}

/// The star of a price that is not the list's.
QString getStella(double effettivo, Tessera tessera)
{
    return isDiverso(effettivo, tessera.getPrezzoMax()) ? u"*"_s : u""_s;
}

QString mostraEffettivo(Tessera tessera, double supplemento = 0)
{
    const double prezzo = PrezziEffettivi::getPrezzoEffettivo(tessera);
    return mostra(prezzo + supplemento, tessera) + getStella(prezzo, tessera);
}

QString getEffettivo(Tessera tessera)
{
    return mostraEffettivo(tessera);
}

QString getControUltimo(Tessera tessera)
{
    const double prezzo = PrezziEffettivi::getPrezzoEffettivo(tessera);
    if (tessera.isVarianti())
        return mostra(prezzo, tessera) + u'+';
    const double ultimo = getMappaUltimoPrezzoCliente().value(tessera.getCodice(), prezzo);
    return mostra(prezzo, tessera) + (isDiverso(prezzo, ultimo) ? u"!"_s : u""_s) + getStella(prezzo, tessera);
}

QString getConTipi(Tessera tessera)
{
    const double prezzo = PrezziEffettivi::getPrezzoEffettivo(tessera);
    const bool isTipi = tessera.isFisso() || isDiverso(prezzo, tessera.getPrezzoMax());
    return mostra(prezzo, tessera) + (isTipi ? PrezziEffettivi::getTipiScontiEffettivi(tessera) : u""_s);
}

QString getDiListino(Tessera tessera)
{
    return mostra(tessera.getPrezzoMax(), tessera);
}

QString getPrezzoLegacy(Tessera tessera)
{
    if (tessera.getPrezzoMin() == tessera.getPrezzoMax())
        return getDiListino(tessera) + Impostazioni::valuta;
    return mostra(tessera.getPrezzoMin(), tessera) + u' ' + M::m(M::O) + u' ' + getDiListino(tessera);
}

QString getPerCampo2(Tessera tessera)
{
    const double pezzi = std::trunc(HelperNumber::parse(tessera.getCampo2()));
    return mostra(tessera.getPrezzoMax() / (pezzi == 0 ? 1 : pezzi), tessera);
}

QString getDiRiferimento(Tessera tessera)
{
    const double riferimento = HelperDisponibilita::getPrezzoListino(tessera.getCodice());
    const bool isTaciuto = Impostazioni::isPrezzoRiferimentoMaggiore && tessera.getPrezzoMax() >= riferimento;
    return isTaciuto ? u""_s : mostra(riferimento, tessera);
}

/// The percentage below the reference price, "" for none.
QString getRisparmio(Tessera tessera)
{
    const double prezzo = tessera.getPrezzoMax();
    const double riferimento = HelperDisponibilita::getPrezzoListino(tessera.getCodice());
    if (prezzo == 0 || riferimento == 0 || prezzo >= riferimento)
        return u""_s;
    return HelperNumber::getTesto(
        HelperNumber::arrotonda((1 - prezzo / riferimento) * 100, uint(PreferenzeStaticheCommon::decimaliSconto)));
}

/// Those that one more piece goes by: another list than the order's may be chosen for the article, or for its line.
QString getScaglioni(Tessera tessera)
{
    const auto sua = PrezziEffettivi::getMappaPrezziEffettivi().value(PrezziEffettivi::getChiave(tessera));
    QString listino = sua ? Accordo::di(*sua, tessera.getListino()).listino : u""_s;
    if (AggiuntaOrdine::getImageDescriptorCorrente().get() == &tessera)
        listino = AggiuntaOrdine::getCodiceListinoCorrente();
    QStringList scaglioni;
    for (const std::shared_ptr<Listino> &riga :
         Listino::getListiniQuantita(listino.isEmpty() ? tessera.getListino() : listino, tessera.getIdArticolo()))
        scaglioni.append(HelperNumber::rappresentaQuantitaEsatta(riga->getQuantita()) + u'='
                         + mostra(riga->getPrezzo(), tessera));
    return scaglioni.join(", "_L1);
}

QString getDaListinoSeScontato(Tessera tessera)
{
    const double listino = AggiuntaOrdine::getPrezzoListinoCorrenteValore();
    if (listino <= AggiuntaOrdine::getPrezzoScontatoCorrente())
        return u""_s;
    return u'(' + M::m(MCatalogo::ORDINA_ARTICOLO_DA_LISTINO) + u' ' + mostraInImmissione(listino, tessera) + u')';
}

/// The lowest and the highest of the prices above 0, both 0 when there is none.
std::pair<double, double> getEstremi(QList<double> prezzi)
{
    prezzi.removeIf([](double prezzo) { return prezzo <= 0; });
    if (prezzi.isEmpty())
        return {0, 0};
    const auto [minimo, massimo] = std::ranges::minmax(prezzi);
    return {minimo, massimo};
}

QString getIntervallo(double minimo, double massimo, Tessera tessera)
{
    // The text also serves quantity prices, where a price follows the range.
    constexpr auto A = "[a]"_L1;
    QString testo = M::m(MCatalogo::LISTINO_SCONTO_QUANTITA);
    if (const qsizetype fine = testo.indexOf(A); fine >= 0 && testo.indexOf("[prezzo]"_L1, fine) >= 0)
        testo.truncate(fine + A.size());
    testo = HelperString::rimpiazzaPrimo(testo, "[da]"_L1, mostra(minimo, tessera));
    return Tag::lasciaIntero(HelperString::rimpiazzaPrimo(testo, A, mostra(massimo, tessera)));
}

bool isPrezziPerVariante(Tessera tessera)
{
    return tessera.isVarianti() && Impostazioni::isVariantiTabella;
}

QString getDelleVarianti(Tessera tessera, const Tag &tag)
{
    if (Impostazioni::isNascondiPrezzo)
        return tag.filtra(u""_s);
    if (!isPrezziPerVariante(tessera))
        return tag.filtra(getEffettivo(tessera));
    const QList<double> prezzi = AggiuntaOrdine::getPrezziUnita(tessera);
    if (prezzi.isEmpty()) // they are made on demand
        return tag.filtra(getEffettivo(tessera));
    const auto [minimo, massimo] = getEstremi(prezzi);
    return minimo != massimo ? getIntervallo(minimo, massimo, tessera)
                             : tag.filtra(mostra(minimo, tessera) + getStella(minimo, tessera));
}

QString getListinoDelleVarianti(Tessera tessera, const Tag &tag)
{
    if (!isPrezziPerVariante(tessera))
        return tag.filtra(getDiListino(tessera));
    QList<double> prezzi;
    AggiuntaOrdine::perOgniUnitaDi(
        tessera, [&](const ArticoloOrdinabile &unita) { prezzi.append(unita.getPrezzoApplicabile()); });
    if (prezzi.isEmpty())
        return tag.filtra(getDiListino(tessera));
    const auto [minimo, massimo] = getEstremi(prezzi);
    return minimo != massimo ? getIntervallo(minimo, massimo, tessera) : tag.filtra(mostra(minimo, tessera));
}

template<double (ImageDescriptor::*Misura)() const>
QString getPerMisura(Tessera tessera, const Tag &tag)
{
    if (Impostazioni::isNascondiPrezzo)
        return u""_s;
    const double prezzo = PrezziEffettivi::getPrezzoEffettivo(tessera);
    if (prezzo == 0)
        return tag.filtra(HelperNumber::rappresentaIntermedio(0));
    const double misura = (tessera.*Misura)();
    return misura > 0 ? mostra(prezzo / misura, tessera) : tag.filtra(getEffettivo(tessera));
}

// While prices are hidden a tag is nothing at all, or an empty value that its options may fill.
template<QString (*Valore)(Tessera)>
QString seVisibile(Tessera tessera, const Tag &tag)
{
    return Impostazioni::isNascondiPrezzo ? u""_s : tag.filtra(Valore(tessera));
}

template<QString (*Valore)(Tessera)>
QString oVuoto(Tessera tessera)
{
    return Impostazioni::isNascondiPrezzo ? u""_s : Valore(tessera);
}

const TabellaTag<ImageDescriptor> &getTabella()
{
    static const TabellaTag<ImageDescriptor> tabella({
        {u"aopl", [](Tessera t) { return mostraInImmissione(AggiuntaOrdine::getPrezzoListinoCorrenteValore(), t); }},
        {u"aopm", [](Tessera t) { return mostraInImmissione(AggiuntaOrdine::getPrezzoManualeCorrente(), t); }},
        {u"aopp", &getDaListinoSeScontato},
        {u"aops", [](Tessera t) { return mostraInImmissione(AggiuntaOrdine::getPrezzoScontatoCorrente(), t); }},
        {u"lisq", &getScaglioni},
        {u"prd1", &getPerMisura<&ImageDescriptor::getNumerico1>},
        {u"prd2", &getPerMisura<&ImageDescriptor::getNumerico2>},
        {u"prdl", &seVisibile<&getConTipi>},
        {u"pref", &oVuoto<&getEffettivo>},
        {u"prsa", &oVuoto<&getEffettivo>},
        {u"prsc", &oVuoto<&getEffettivo>},
        {u"prei", &oVuoto<&getEffettivo>},
        {u"pruf", &oVuoto<&getEffettivo>},
        {u"preu", &oVuoto<&getControUltimo>},
        {u"prva", &getDelleVarianti},
        {u"pres",
         [](Tessera t, const Tag &tag) {
             const double sconto = Impostazioni::isNascondiPrezzo ? 0 : GestoreSconti::getScontoEffettivo(t);
             return sconto == 0 ? u""_s : tag.filtra(HelperNumber::rappresentaSconto(sconto));
         }},
        {u"prev", &getListinoDelleVarianti},
        {u"pric", &seVisibile<&getPrezzoLegacy>},
        {u"prir", &seVisibile<&getDiListino>},
        {u"prii", &seVisibile<&getDiListino>},
        {u"priu",
         [](Tessera t, const Tag &tag) {
             return Impostazioni::isNascondiPrezzo ? u""_s : tag.filtra(mostra(t.getPrezzoMax() * t.getStep(), t));
         }},
        {u"priz", &seVisibile<&getPerCampo2>},
        {u"prle", &seVisibile<&getDiRiferimento>},
        {u"prli", &seVisibile<&getDiRiferimento>},
        {u"prss", &seVisibile<&getRisparmio>},
        {u"prs1",
         [](Tessera t) { return Impostazioni::isNascondiPrezzo ? u""_s : mostraEffettivo(t, t.getNumerico1()); }},
        {u"prs2",
         [](Tessera t) { return Impostazioni::isNascondiPrezzo ? u""_s : mostraEffettivo(t, t.getNumerico2()); }},
        {u"prsx",
         [](Tessera t, const Tag &tag) {
             const QString risparmio = oVuoto<&getRisparmio>(t);
             return risparmio.isEmpty() ? risparmio : tag.filtra(u'-' + risparmio + u'%');
         }},
    });
    return tabella;
}
} // namespace
} // namespace prezziTessera

QString TagPrezziTessera::getValore(const ImageDescriptor &tessera, const Tag &tag)
{
    return prezziTessera::getTabella().getValore(tessera, tag);
}

void TagPrezziTessera::svuotaCache()
{
    prezziTessera::s_ultimiPrezzi.reset();
}
