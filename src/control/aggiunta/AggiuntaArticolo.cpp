#include "control/aggiunta/AggiuntaArticolo.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaQuantita.h"
#include "control/aggiunta/AggiuntaRegole.h"
#include "control/aggiunta/Immissione.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/ordini/HelperVarianti.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/GestoreSconti.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/articoli/Multiplo.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
using UnitaPtr = std::shared_ptr<ArticoloOrdinabile>;

/// Those that one order line would hold, as with two barcodes, are one thing to order.
void unisciDoppie(ListaDi<ArticoloOrdinabile> &unita)
{
    QHash<QStringList, ListaDi<ArticoloOrdinabile>> distinte;
    for (const UnitaPtr &una : std::as_const(unita)) {
        const auto &varianti = una->getVarianti();
        ListaDi<ArticoloOrdinabile> &sue =
            distinte[QStringList(varianti.cbegin(), varianti.cend()) << una->getCodice()];
        const auto prima = std::ranges::find_if(sue, [&una](const UnitaPtr &altra) {
            const QString codice = una->getCodiceForzato(), suo = altra->getCodiceForzato();
            return codice == suo || codice.isEmpty() || suo.isEmpty();
        });
        if (prima == sue.end())
            sue.append(una);
        else
            una->diventaCloneDi(**prima);
    }
    unita.removeIf([](const UnitaPtr &una) { return una->isClone(); });
}

/// Variants that the open order holds and the catalogue no longer does, or articles of the picture. It must be possible
/// to take them out: they may keep the order from being completed, and others ordered in their place come in addition.
void aggiungiSparite(Immissione::Voce &voce, const ImageDescriptor &articolo)
{
    QSet<QString> suoi{articolo.getIdArticolo()};
    if (PreferenzeStatiche::isRaggruppaImmagini) { // articles of one picture are ordered together
        for (const UnitaPtr &unita : std::as_const(voce.unita))
            suoi.insert(unita->getId());
        for (const QString &ritirato : ResolverGenerico::getInstance().getValoriCampoQuery(
                 u"SELECT id FROM articoli WHERE immagine = NULLIF(?, '') AND nascosto = 1"_s,
                 {articolo.getImmagine()}))
            suoi.insert(ritirato);
    }
    for (const std::shared_ptr<RigaOrdine> &riga : OrdineCorrente::getRigheAttuali()) {
        const auto isSua = [&riga](const UnitaPtr &unita) { return riga->riguarda(*unita); };
        if (!suoi.contains(riga->getIdArticolo()) || riga->isOmaggio() || std::ranges::any_of(voce.unita, isSua))
            continue;
        const UnitaPtr unita = ArticoloOrdinabile::getFromImageDescriptor(articolo);
        unita->setId(riga->getIdArticolo());
        unita->setIdArticolo(riga->getIdArticolo());
        unita->setVarianti(riga->getVarianti());
        if (PreferenzeStatiche::isVariantiForzaCodice)
            unita->setCodiceForzato(riga->getCodiceForzato());
        unita->setDisponibilita(0);
        // Its own price has gone with it.
        const double prezzo = Accordo::di(*riga, voce.listinoOrdine).prezzoListino;
        if (prezzo != unita->getPrezzoApplicabile())
            unita->setPrezzo(prezzo);
        unita->isSparita = true;
        if (riga->riguarda(*unita)) // one with a code that the settings don't know belongs to none
            voce.unita.append(unita);
    }
    if (std::ranges::any_of(voce.unita, &ArticoloOrdinabile::isSparita)) // the free ones stay behind
        std::ranges::stable_sort(voce.unita, {}, [](const UnitaPtr &unita) {
            return std::pair(unita->isOmaggio(), unita->stringaOrdinamento);
        });
}

/// The sizes of a withdrawn article leave their table with it. What is left isn't sold beside those that the order has.
bool isResto(const UnitaPtr &unita)
{
    const std::shared_ptr<Articolo> articolo = unita->getArticolo();
    const auto isAltraTaglia = [&unita](const std::shared_ptr<RigaOrdine> &riga) {
        return riga->getIdArticolo() == unita->getId() && !riga->isOmaggio() && !riga->riguarda(*unita);
    };
    return PreferenzeStatiche::isVariantiTabella && articolo && articolo->isNascosto() && unita->getOrdinati() == 0
           && std::ranges::all_of(unita->getVarianti(), &QString::isEmpty)
           && std::ranges::any_of(OrdineCorrente::getRigheAttuali(), isAltraTaglia);
}

void contaInConfezioni(ArticoloOrdinabile &unita, double step)
{
    unita.setStep(step);
    unita.isInConfezioni = GestoreDescrizioni::isQuantitaAOInConfezioni();
}

/// Where rows count packs: by their template, or those of variants that the user has made. A size whose pack differs
/// from the others' counts pieces like them.
void impostaStep(ArticoloOrdinabile &unita, const ImageDescriptor &articolo)
{
    const auto isAttiva = [](Chiave chiave) { return Preferenze::getPreferenzaBoolean(chiave); };
    const QString variante = unita.getVariante1();
    const bool isFatta = PreferenzeStatiche::isVariantiOnDemand && !variante.isEmpty()
                         && variante != Preferenze::getPreferenzaString(Definizioni::VARIANTI_ON_DEMAND_DEFAULT);
    double step = articolo.getStep();
    if (isFatta && isAttiva(Definizioni::VARIANTI_ON_DEMAND_CALCOLO_STEP)) {
        for (const QString &misura : variante.split(u'x')) {
            if (const double fattore = HelperNumber::parse(misura))
                step *= fattore;
        }
    } else if (!(isFatta && isAttiva(Definizioni::VARIANTI_ON_DEMAND_EREDITA_STEP))
               && !GestoreDescrizioni::isQuantitaAOConfezione()) {
        return;
    }
    contaInConfezioni(unita, step);
}

/// Begins the entry of an article with its price list.
Immissione::Voce &apriListino(const ImageDescriptor &articolo)
{
    Immissione &immissione = Immissione::get();
    Immissione::Voce &voce = immissione.voce = {};
    immissione.ordine = OrdineCorrente::getOrdine();
    voce.parti = immissione.parti;

    voce.listino = std::make_shared<Listino>();
    voce.listinoOrdine = articolo.getListino();
    voce.listino->setCodice(voce.listinoOrdine);
    voce.listino->setFisso(articolo.isFisso());
    return voce;
}

/// The same with its units, and what the open order holds of each.
void apriVoce(const ImageDescriptor &articolo)
{
    Immissione::Voce &voce = apriListino(articolo);
    if (!PreferenzeStatiche::scontiDatiOpzionali.isEmpty())
        GestoreSconti::getTermini(articolo); // for the pack that its rules write onto a tile that wasn't shown yet
    voce.unita = ArticoloOrdinabile::getArticoliOrdinabili(articolo);
    voce.unita.removeIf(&isResto);
    // A kit's parts and variants with codes of their own can't be told from their lines in every case.
    if (PreferenzeStatiche::isVincolaQuantita
        || !(PreferenzeStatiche::isVariantiGruppo || PreferenzeStatiche::isVariantiForzaCodice))
        aggiungiSparite(voce, articolo);
    // A download may have deleted what a screen still shows.
    const auto isSenzaArticolo = [](const UnitaPtr &unita) { return !unita->getArticolo(); };
    voce.unita.removeIf(isSenzaArticolo);
    for (const UnitaPtr &unita : std::as_const(voce.unita))
        impostaStep(*unita, articolo);
    voce.mostrate = voce.unita;
    unisciDoppie(voce.unita);
    if (Preferenze::getPreferenzaBoolean(Definizioni::ARTICOLI_CONTROLLA_DUPLICATI))
        voce.mostrate = voce.unita;
    for (const UnitaPtr &unita : std::as_const(voce.unita)) {
        const std::shared_ptr<RigaOrdine> riga = RigaOrdine::getRigaOrdine(*unita);
        unita->setQuantitaAggiunta(riga->getQuantita());
        unita->setQuantitaOmaggio(riga->getQuantitaOmaggio());
        voce.righe.insert(unita.get(), riga);
    }
    if (std::ranges::all_of(voce.unita, &ArticoloOrdinabile::isOmaggio)) {
        voce.intero = {ArticoloOrdinabile::getFromImageDescriptor(articolo)};
        voce.intero.removeIf(isSenzaArticolo);
    }
}

bool isPrezziDiversi(const ListaDi<ArticoloOrdinabile> &unita, double prezzo)
{
    return unita.size() > 1 && std::ranges::any_of(unita, [&](const UnitaPtr &una) {
               const double proprio = una->getPrezzoVariante();
               return !std::isnan(proprio) && proprio != 0 && proprio != prezzo;
           });
}

/// No last price of one unit is that of all, where they have prices of their own.
void prendiArticolo(Immissione::Voce &voce, const std::shared_ptr<ImageDescriptor> &articolo)
{
    voce.articolo = articolo;
    if (isPrezziDiversi(voce.getVendute(), articolo->getPrezzoPieno()))
        articolo->setPrezziMultipli(true);
}

/// Where the grid of sizes and colours adds variants, the article's screen lists only those it has added. While all of
/// these are gone, others are to take their place.
void tieniOrdinate(ListaDi<ArticoloOrdinabile> &unita)
{
    const auto isOrdinata = [](const UnitaPtr &una) { return una->getQuantitaTotale() != 0 && !una->isSparita; };
    if (PreferenzeStatiche::isTaglieColoriPopup && std::any_of(unita.cbegin(), unita.cend(), isOrdinata)
        && Preferenze::getPreferenzaBoolean(Definizioni::TAGLIE_COLORI_FILTRA_VARIANTI))
        unita.removeIf(
            [](const UnitaPtr &una) { return una->getQuantitaAggiunta() == 0 && una->getQuantitaOmaggio() == 0; });
}

/// One row for each pack of each unit; the first is the unit itself.
ListaDi<ArticoloOrdinabile> getConMultipli(const ListaDi<ArticoloOrdinabile> &unita)
{
    ListaDi<ArticoloOrdinabile> righe;
    for (const UnitaPtr &una : unita) {
        const std::shared_ptr<Articolo> articolo = una->getArticolo();
        const QList<Multiplo> multipli = articolo ? Multiplo::getMultipli(*articolo) : QList<Multiplo>();
        // Where one pack excludes the others, the line has its step and the beginning of its name.
        const auto sua = PreferenzeStatiche::isArticoliStepMultipliEsclusivi ? RigaOrdine::getRigaOrdine(*una)
                                                                             : std::make_shared<RigaOrdine>();
        const QString &nome = sua->getUnitadimisuraForzata();
        const auto scelto = std::ranges::max_element(multipli, {}, [&](const Multiplo &uno) {
            return 2 * (uno.descrizione.left(5) == nome) + (uno.moltiplicatore == sua->getStepForzato());
        });
        righe.append(una);
        for (const Multiplo &multiplo : multipli) {
            if (&multiplo != &multipli.first())
                righe.append(una->clone());
            ArticoloOrdinabile &riga = *righe.last();
            contaInConfezioni(riga, multiplo.moltiplicatore);
            riga.setStepDescrizione(multiplo.descrizione);
            riga.setTaglio(PreferenzeStatiche::isArticoliStepMultipliEsclusivi ? 0 : multiplo.taglio);
            riga.isSolaLettura = nome.isEmpty() ? multiplo.solaLettura : &multiplo != &*scelto;
        }
    }
    return righe;
}
} // namespace

void AggiuntaArticolo::setImageDescriptorCorrente(const std::shared_ptr<ImageDescriptor> &articolo, QStringView origine)
{
    Immissione &immissione = Immissione::get();
    Immissione::Voce &voce = immissione.voce;
    if (!articolo) {
        voce = {};
        return;
    }
    apriVoce(*articolo);
    prendiArticolo(voce, articolo);
    const bool isSchermoArticolo = origine == Definizioni::ORIGINE_ORDINA_ARTICOLO;
    if (isSchermoArticolo)
        for (ListaDi<ArticoloOrdinabile> *lista : {&voce.unita, &voce.mostrate})
            tieniOrdinate(*lista);

    voce.termini.prezzo = articolo->getPrezzoMax(); // of an article without units
    AggiuntaRegole::calcolaScontoIniziale();
    voce.isConConfezioni = PreferenzeStatiche::isArticoliStepMultipli
                           && (isSchermoArticolo || PreferenzeStatiche::isArticoliStepMultipliForzato);
    if (voce.isConConfezioni)
        voce.mostrate = getConMultipli(voce.mostrate);
}

std::shared_ptr<ImageDescriptor> AggiuntaArticolo::getImageDescriptorCorrente()
{
    return Immissione::get().voce.articolo;
}

ListaDi<ArticoloOrdinabile> AggiuntaArticolo::getArticoliOrdinabiliCorrenti()
{
    return Immissione::get().voce.mostrate;
}

std::shared_ptr<ArticoloOrdinabile> AggiuntaArticolo::getArticoloOrdinabile(qsizetype indice)
{
    return Immissione::get().voce.mostrate.value(indice);
}

void AggiuntaArticolo::perOgniUnitaDi(const ImageDescriptor &articolo,
                                      const std::function<void(const ArticoloOrdinabile &)> &funzione)
{
    const Immissione::Parentesi parentesi;
    apriVoce(articolo);
    for (const UnitaPtr &unita : Immissione::get().voce.getVendute())
        funzione(*unita);
}

bool AggiuntaArticolo::isPrezziPerUnita(const ImageDescriptor &articolo)
{
    const Immissione::Parentesi parentesi;
    apriListino(articolo); // the entry may hold another article, which is to cost what another list says
    return isPrezziDiversi(ArticoloOrdinabile::getArticoliOrdinabili(articolo), articolo.getPrezzoPieno());
}

QList<double> AggiuntaArticolo::getPrezziUnita(const ImageDescriptor &articolo)
{
    const Immissione::Parentesi parentesi;
    apriVoce(articolo);
    Immissione::Voce &voce = Immissione::get().voce;
    prendiArticolo(voce, std::make_shared<ImageDescriptor>(articolo));
    AggiuntaRegole::calcolaScontoIniziale();
    QList<double> prezzi;
    for (const UnitaPtr &unita : voce.getVendute()) { // the tile tells what can be ordered
        const double quantita = unita->getQuantitaAggiunta();
        if (quantita == 0)
            unita->setQuantitaAggiunta(AggiuntaQuantita::getQuantitaPressione(articolo, unita->getStepValido()));
        const CalcoloPrezzo::Termini termini = AggiuntaRegole::getTermini(*unita).value_or(CalcoloPrezzo::Termini());
        prezzi.append(HelperNumber::arrotondaIntermedio(termini.getUnitario()));
        unita->setQuantitaAggiunta(quantita);
    }
    return prezzi;
}

void AggiuntaArticolo::setOrdineCorrente(const std::shared_ptr<Ordine> &)
{
    Immissione::get().ordine.reset();
    Immissione::get().parti.clear();
}

QStringList AggiuntaArticolo::getVariantiPossibiliUno(const ImageDescriptor &articolo, int livello)
{
    if (livello < 1 || livello > 6)
        return {};
    const auto proprie = PreferenzeStatiche::isVariantiTabella ? "varianti WHERE articolo"_L1 : "articoli WHERE id"_L1;
    const QStringList valori = ResolverGenerico::getInstance().getValoriCampoQuery(
        u"SELECT DISTINCT variante%1 FROM %2 = ? AND variante%1 <> ''"_s.arg(livello).arg(proprie),
        {articolo.getIdArticolo()});
    if (PreferenzeStatiche::isVariantiTabella)
        return valori;
    QStringList possibili = HelperVarianti::getValori(valori.value(0));
    possibili.removeAll(QString());
    return possibili;
}

bool AggiuntaArticolo::isVarianteTestoLibero(const ImageDescriptor &articolo)
{
    if (Preferenze::getPreferenzaBoolean(Definizioni::VARIANTI_ON_DEMAND_TUTTI))
        return true;
    return articolo.isVarianti()
           && ResolverGenerico::getInstance().eseguiQueryUpdate(
                  u"SELECT COUNT(*) AS numero FROM articoli WHERE id = ? AND variante1 = ?"_s,
                  {articolo.getIdArticolo(), VARIANTE1_TESTOLIBERO.toString()})
                  == 1;
}

std::shared_ptr<ArticoloOrdinabile> AggiuntaArticolo::aggiungiVariante(const QStringList &valori)
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (!voce.articolo)
        return nullptr;
    std::array<QString, 6> varianti;
    const qsizetype livelli = std::min<qsizetype>(valori.size(), varianti.size());
    std::copy_n(valori.begin(), livelli, varianti.begin());

    for (qsizetype i = 0; i < voce.mostrate.size(); ++i) {
        if (std::equal(varianti.begin(), varianti.begin() + livelli, voce.mostrate.at(i)->getVarianti().begin())) {
            AggiuntaQuantita::aggiungiAO(i + 1, 1);
            return nullptr;
        }
    }
    const UnitaPtr nuova = ArticoloOrdinabile::getFromImageDescriptor(*voce.articolo);
    if (!nuova->getArticolo())
        return nullptr;
    nuova->setVarianti(varianti);
    impostaStep(*nuova, *voce.articolo);
    voce.unita.append(nuova);
    voce.mostrate.append(nuova);
    AggiuntaQuantita::aggiungiAO(voce.mostrate.size(), 1);
    return nuova;
}

std::shared_ptr<ArticoloOrdinabile> AggiuntaArticolo::aggiungiOmaggio()
{
    // One that is there keeps its name, which may be in another language.
    const ListaDi<ArticoloOrdinabile> unita = getArticoliOrdinabiliCorrenti();
    const auto presente = std::ranges::find_if(unita, &ArticoloOrdinabile::isOmaggio);
    const UnitaPtr nuova =
        aggiungiVariante({presente != unita.end() ? (*presente)->getVariante1() : M::m(MCatalogo::OMAGGIO_VARIANTE)});
    if (nuova)
        nuova->setScontoForzato(100);
    return nuova;
}

QString AggiuntaArticolo::getAvviso()
{
    Immissione &immissione = Immissione::get();
    const std::shared_ptr<ImageDescriptor> articolo = immissione.voce.articolo;
    if (!articolo || articolo->getCampoNumero(PreferenzeStatiche::articoliAvvisoCampo).isEmpty()
        || articolo->getCodice() == immissione.codiceUltimoAvviso)
        return u""_s;
    immissione.codiceUltimoAvviso = articolo->getCodice();
    return GestoreDescrizioni::interpreta(M::m(Definizioni::ARTICOLI_AVVISO_CAMPO), articolo.get());
}

QString AggiuntaArticolo::getNota()
{
    for (const UnitaPtr &unita : std::as_const(Immissione::get().voce.unita)) {
        if (const QString nota = RigaOrdine::getRigaOrdine(*unita)->getNota(); !nota.isEmpty())
            return nota;
    }
    return u""_s;
}

std::optional<TipoOmaggio> AggiuntaArticolo::getTipoOmaggio()
{
    std::shared_ptr<RigaOrdine> riga;
    const ListaDi<ArticoloOrdinabile> &unita = Immissione::get().voce.unita;
    for (auto una = unita.begin(); una != unita.end() && (!riga || riga->getTipoOmaggio().isEmpty()); ++una)
        riga = RigaOrdine::getRigaOrdine(**una); // a size that gives nothing away has none
    return TipoOmaggio::getTipoOmaggio(riga.get());
}
