#include "control/descrizioni/DescrizioniArticoli.h"

#include "common/HelperNumber.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/DescrizioniCatalogo.h"
#include "control/descrizioni/TabellaTag.h"
#include "control/descrizioni/TagPrezziTessera.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/Ordini.h"
#include "control/prezzi/GestoreSconti.h"
#include "database/ResolverGenerico.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

namespace testiTessera {
namespace {
using Tessera = const ImageDescriptor &;
using Impostazioni = PreferenzeStatiche;

constexpr double NON_GESTITA = -1;

DellAccount<std::optional<QHash<QString, int>>>
    s_offerte(Durata::ricarica({PreferenzeStatiche::MOTIVO_TIPO_DOCUMENTO}));

bool isOfferteDaListino()
{
    return Preferenze::getPreferenzaBoolean(Definizioni::OFFERTA_LISTINI_QUANTITA);
}

/// A stock as far as it may be shown, and the sign for more than that.
std::pair<double, QString> limita(double scorta)
{
    const double massima = Impostazioni::disponibilitaMostrataMassima;
    return scorta > massima ? std::pair(massima, u"+"_s) : std::pair(scorta, u""_s);
}

QString getScorta(double intera, const Tag &tag)
{
    if (!HelperDisponibilita::isMostraDisponibilita())
        return tag.filtra(u""_s);
    const auto [scorta, oltre] = limita(intera);
    return scorta == NON_GESTITA ? tag.filtra(M::m(MCatalogo::DISPONIBILE_SI))
                                 : tag.filtra(HelperNumber::rappresentaQuantita(scorta)) + oltre;
}

/// What follows the ordered quantity.
QString getScortaDopoBarra(Tessera tessera, double step, const Tag &tag)
{
    if (!HelperDisponibilita::isMostraDisponibilita())
        return tag.filtra(u""_s);
    const auto [scorta, oltre] = limita(tessera.getDisponibilita());
    return scorta > 0 ? tag.filtra(" / "_L1 + HelperNumber::rappresentaQuantita(scorta / step) + oltre) : u""_s;
}

QString getSeDisponibile(Tessera tessera)
{
    if (!HelperDisponibilita::isMostraDisponibilita())
        return u""_s;
    const double scorta = tessera.getDisponibilita();
    return M::m(scorta > 0 || scorta == NON_GESTITA ? MCatalogo::DISPONIBILE_SI : MCatalogo::DISPONIBILE_NO);
}

/// The article's line, where one pack is chosen for a line and that is not the article's own.
std::shared_ptr<RigaOrdine> getRigaConConfezione(Tessera tessera)
{
    return Impostazioni::isArticoliStepMultipliEsclusivi ? RigaOrdine::getUnitadimisuraStepForzati(tessera) : nullptr;
}

QString getConfezioni(Tessera tessera)
{
    const std::shared_ptr<RigaOrdine> riga = getRigaConConfezione(tessera);
    const double step = riga && riga->getStepForzato() > 0 ? riga->getStepForzato() : tessera.getStep();
    return HelperNumber::rappresentaQuantitaEsatta(tessera.getNumeroOrdinati() / step);
}

QString getConfezioniEPezzi(Tessera tessera)
{
    const double ordinati = tessera.getNumeroOrdinati();
    const QString pezzi = HelperNumber::rappresentaQuantitaEsatta(ordinati);
    if (tessera.getStep() == 1)
        return pezzi;
    return u"%1 %2 (%3 %4)"_s.arg(HelperNumber::rappresentaQuantitaEsatta(ordinati / tessera.getStep()),
                                  M::m(MCatalogo::CONFEZIONE_SIGLA), pezzi, tessera.getUnitadimisura());
}

QString getUnitaScelta(Tessera tessera)
{
    const std::shared_ptr<RigaOrdine> riga = getRigaConConfezione(tessera);
    return riga && !riga->getUnitadimisuraForzata().isEmpty() ? riga->getUnitadimisuraForzata()
                                                              : tessera.getUnitadimisura();
}

QString getAltriStep(Tessera tessera, const Tag &)
{
    return Tag::lasciaIntero(ResolverGenerico::getInstance()
                                 .getValoriCampoQuery(u"SELECT steps FROM articoli WHERE codice = ? AND steps <> ''"_s,
                                                      {tessera.getCodice()})
                                 .value(0, u""_s));
}

QString traParentesi(double numero)
{
    return numero == 0 ? u""_s : u'(' + HelperNumber::getTesto(numero) + u')';
}

QString getAltroTag(Tessera tessera, const Tag &tag)
{
    const QStringView nome = tag.getNome();
    if (nome.size() == 4 && nome.startsWith(u"cat"))
        return tag.filtra(tessera.getCategoriaNumero(nome.back().digitValue()));
    return TagPrezziTessera::getValore(tessera, tag);
}

const TabellaTag<ImageDescriptor> &getTabella()
{
    static const TabellaTag<ImageDescriptor> tabella(
        {
            {u"aliq", [](Tessera t, const Tag &) { return HelperNumber::rappresentaAliquota(t.getAliquota()); }},
            {u"avai", [](Tessera t, const Tag &tag) { return getScorta(t.getDisponibilita(), tag); }},
            {u"avar", [](Tessera t, const Tag &tag) { return getScorta(t.getDisponibilitaReale(), tag); }},
            {u"avat", &getSeDisponibile},
            {u"avas", [](Tessera t, const Tag &tag) { return getScortaDopoBarra(t, 1, tag); }},
            {u"avau", [](Tessera t, const Tag &tag) { return getScortaDopoBarra(t, t.getStep(), tag); }},
            {u"barc", [](Tessera t) { return t.getBarcode(); }},
            {u"code", [](Tessera t) { return t.getCodice(); }},
            {u"codm",
             [](Tessera t, const Tag &tag) {
                 const QString codice = tag.filtra(t.getCodice());
                 return codice.sliced(codice.indexOf(u'-') + 1);
             }},
            {u"desc", [](Tessera t) { return t.getDescrizione(); }},
            {u"des2", [](Tessera t) { return t.getDescrizione().left(255); }},
            {u"fiss", [](Tessera t, const Tag &) { return t.isFisso() ? u"*"_s : u""_s; }},
            {u"note", [](Tessera t) { return t.getNota(); }},
            {u"not2",
             [](Tessera t, const Tag &tag) {
                 const QString nota = t.getNota();
                 return nota.isEmpty() ? nota : tag.filtra(M::m(MCatalogo::IMAGE_DESCRIPTOR_DETTAGLI) + ": "_L1 + nota);
             }},
            {u"offr",
             [](Tessera t, const Tag &tag) {
                 const bool isOfferta =
                     DescrizioniArticoli::getMappaOfferta().value(t.getCodice()) == 1 || GestoreSconti::isSconto(t);
                 return isOfferta ? tag.filtra(M::m(MCatalogo::OFFERTA)) : u""_s;
             }},
            {u"qtyo", [](Tessera t) { return HelperNumber::rappresentaQuantitaEsatta(t.getNumeroOrdinati()); }},
            {u"qtyu", &getConfezioni},
            {u"qtyr", &getConfezioniEPezzi},
            {u"step", [](Tessera t) { return HelperNumber::rappresentaQuantitaEsatta(t.getStep()); }},
            {u"stes", &getAltriStep},
            {u"unis", &getUnitaScelta},
            {u"unit", [](Tessera t) { return t.getUnitadimisura(); }},
            {u"vara", [](Tessera t) { return t.isVarianti() ? u"*"_s : u""_s; }},
            {u"cate", [](Tessera t) { return t.getCategoria(); }},
            {u"num1", [](Tessera t) { return HelperNumber::getTesto(t.getNumerico1()); }},
            {u"num2", [](Tessera t) { return HelperNumber::getTesto(t.getNumerico2()); }},
            {u"nu1p", [](Tessera t) { return traParentesi(t.getNumerico1()); }},
            {u"nu2p", [](Tessera t) { return traParentesi(t.getNumerico2()); }},
            {u"cam1", [](Tessera t) { return t.getCampo1(); }},
            {u"cam2", [](Tessera t) { return t.getCampo2(); }},
            {u"cam3", [](Tessera t) { return Impostazioni::isCampiLiberi ? t.getCampo3() : u""_s; }},
        },
        &getAltroTag);
    return tabella;
}
} // namespace
} // namespace testiTessera

QString DescrizioniArticoli::rendiTessera(const QString &modello, const ImageDescriptor &tessera)
{
    return testiTessera::getTabella().rendi(modello, tessera);
}

QString DescrizioniArticoli::interpretaProductQuantita(const ImageDescriptor &tessera)
{
    return rendiTessera(DescrizioniCatalogo::getStringaQuantita(&tessera), tessera);
}

const QHash<QString, int> &DescrizioniArticoli::getMappaOfferta()
{
    if (!testiTessera::s_offerte)
        creaMappaOfferta();
    return *testiTessera::s_offerte;
}

void DescrizioniArticoli::creaMappaOfferta()
{
    QHash<QString, int> offerte;
    const auto annota = [&offerte](const Riga &riga) {
        int &tipo = offerte[riga.getTesto(0)];
        tipo = std::max(tipo, int(riga.getIntero(1)));
    };
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    if (testiTessera::isOfferteDaListino()) {
        resolver.perOgniRiga(u"SELECT codice, 1 FROM articoli WHERE id IN "
                             "(SELECT articolo FROM listini WHERE codice = ? AND quantita > 0)"_s,
                             {Ordini::getCodiceListinoCorrente()}, annota);
    } else {
        resolver.perOgniRiga(u"SELECT codice, offerta FROM articoli WHERE offerta BETWEEN 1 AND 4"_s, {}, annota);
    }
    testiTessera::s_offerte = std::move(offerte);
}

void DescrizioniArticoli::svuotaCache(bool tutto)
{
    TagPrezziTessera::svuotaCache();
    if (tutto || testiTessera::isOfferteDaListino())
        testiTessera::s_offerte.reset();
}
