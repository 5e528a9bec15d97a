#include "control/prezzi/GestoreSconti.h"

#include "common/HelperNumber.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/HelperSconto.h"
#include "control/prezzi/PrezziEffettivi.h"
#include "control/prezzi/PrezziRiga.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

namespace {
DellAccount<QHash<QString, double>> s_massimiManuali(PreferenzeStatiche::COME_I_DATI); ///< by the article's key

/// The list's price for a quantity; each unit may have that of its own.
std::shared_ptr<Sconto> getScaglione(const QString &listino, const ImageDescriptor &articolo, double quantita,
                                     double pezzi, bool isMostrata)
{
    const bool isVariante = PreferenzeStatiche::isListiniQuantitaVariante;
    if (isVariante)
        quantita = pezzi;
    std::optional<double> prezzo = isMostrata ? articolo.getScaglione(quantita) : std::nullopt;
    if (!prezzo) {
        const auto scaglione = Listino::getListinoQuantita(listino, articolo.getIdArticolo(), quantita);
        prezzo = scaglione ? scaglione->getPrezzo() : 0;
    }
    if (*prezzo == 0)
        return nullptr;
    return SceltaSconti::crea(
        isVariante ? HelperSconto::SCONTO_QUANTITA_VARIANTI : HelperSconto::SCONTO_QUANTITA_LISTINI, u""_s, *prezzo);
}

/// Order entry has marked the article whose units have prices of their own; a tile that is only shown is asked.
std::shared_ptr<Sconto> getUltimoPrezzo(const Soggetto &cliente, const ImageDescriptor &articolo, double prezzo,
                                        double pezzi, bool isMostrata)
{
    const auto ultimo = Listino::getUltimoPrezzoCliente(cliente.getId(), articolo.getIdArticolo(), true);
    if (!ultimo || ultimo->getPrezzo() == 0 || prezzo == 0
        || (isMostrata && AggiuntaOrdine::isPrezziPerUnita(articolo)))
        return nullptr;
    const double sconto =
        PrezziRiga{ultimo->getPrezzo(), pezzi}.getScontoDa(prezzo, PreferenzeStaticheCommon::decimaliSconto);
    return SceltaSconti::crea(HelperSconto::SCONTO_ULTIMO,
                              HelperSconto::SCONTO_ULTIMO + HelperNumber::getTesto(sconto));
}

double getMassimoManuale(const ImageDescriptor &articolo)
{
    const QString chiave = PrezziEffettivi::getChiave(articolo);
    if (!s_massimiManuali.contains(chiave)) {
        const std::shared_ptr<Listino> listino = AggiuntaOrdine::getPrezzoListinoCorrente();
        const double prezzo = listino ? listino->getPrezzo() : 0;
        s_massimiManuali.insert(chiave, HelperSconto::getScontoDaVector(SceltaSconti::scegli(
                                            GestoreSconti::getScontiTuttiNonFiltrati(articolo, 0, 0, prezzo),
                                            GestoreSconti::getImpostazioni(articolo).criteri, prezzo)));
    }
    return s_massimiManuali.value(chiave);
}
} // namespace

ListaDi<Sconto> GestoreSconti::getScontiTuttiNonFiltrati(const ImageDescriptor &articolo, double quantita, double pezzi,
                                                         double prezzo, const QString &sconti,
                                                         const QString &listinoScelto, bool isMostrata)
{
    using P = PreferenzeStatiche;
    if (P::isScontoManualeImpedisceRicalcolo)
        quantita = 0;
    ListaDi<Sconto> candidati;
    const QString listino = listinoScelto.isEmpty() ? getListinoOrdine() : listinoScelto;
    if (articolo.isFisso())
        candidati.append(crea(HelperSconto::SCONTO_FISSO, u""_s));

    const auto cliente = getCliente();
    const QString delCliente = cliente ? cliente->getSconti() : QString();
    if (!delCliente.isEmpty())
        candidati.append(crea(HelperSconto::SCONTO_SOGGETTO, delCliente));
    const QString predefiniti = OrdineCorrente::getScontiPredefinitiRighe();
    if (!predefiniti.isEmpty() && predefiniti != delCliente)
        candidati.append(crea(HelperSconto::SCONTO_PREDEFINITO_RIGHE, predefiniti));

    if (P::isListiniQuantita && quantita > 0 && !listino.isEmpty())
        candidati.append(getScaglione(listino, articolo, quantita, pezzi, isMostrata));
    if (P::isListiniProponiUltimoPrezzo && cliente && !articolo.isPrezziMultipli())
        candidati.append(getUltimoPrezzo(*cliente, articolo, prezzo, pezzi, isMostrata));
    if (P::isScontiAbilitati)
        candidati += getRegole(articolo, quantita, listino);
    candidati.removeAll(nullptr); // the sources that had nothing
    if (!P::isScontiAbilitati)
        return candidati;

    candidati.removeIf([&](const std::shared_ptr<Sconto> &regola) {
        return P::scontiSoloGiaPresenti.contains(regola->getTipo()) && !sconti.contains(regola->getTipo());
    });
    return candidati;
}

void GestoreSconti::scriviDatiOpzionali(const ImageDescriptor &articolo, const ListaDi<Sconto> &regole)
{
    if (PreferenzeStatiche::scontiDatiOpzionali.isEmpty() || !PreferenzeStatiche::isScontiAbilitati)
        return;
    auto &tessera = const_cast<ImageDescriptor &>(articolo); // part of its price, whoever asks for that
    tessera.riprendiDatiPropri();
    const QStringList nomi = PreferenzeStatiche::scontiDatiOpzionali.split(u';');
    for (const std::shared_ptr<Sconto> &regola : regole) {
        const QStringList dati = regola->getNote().isEmpty() ? QStringList() : regola->getNote().split(u',');
        for (qsizetype i = 0; i < std::min(nomi.size(), dati.size()); ++i) {
            if (nomi[i] == "step"_L1)
                tessera.setStep(HelperNumber::parse(dati[i]));
            else if (nomi[i] == "campo1"_L1)
                tessera.setCampo1(dati[i]);
            else if (nomi[i] == "campo2"_L1)
                tessera.setCampo2(dati[i]);
            else if (nomi[i] == "campo3"_L1)
                tessera.setCampo3(dati[i]);
        }
    }
}

ListaDi<Sconto> GestoreSconti::getRegole(const ImageDescriptor &articolo, double quantita, const QString &listino)
{
    using P = PreferenzeStatiche;
    const QString &codice = articolo.getCodice();
    const QStringList categorie = P::isScontiCategorie ? getStringheCategorie(articolo) : QStringList();
    const ListaDi<Sconto> diCategoria =
        P::isScontiCategorie ? getScontiCategoria(categorie, quantita) : ListaDi<Sconto>();

    ListaDi<Sconto> regole = diCategoria;
    if (P::isScontiCategorieNegativi) // those are mark-ups
        regole.removeIf([](const std::shared_ptr<Sconto> &regola) { return regola->getScontoLegacy() <= 0; });
    regole += getScontiQuantita(codice, quantita);
    regole += getScontiCliente(codice);
    if (P::isScontiGruppiClienti)
        regole += getScontiClienteGlobali();
    const bool isConRicarichi = !P::scontiRicaricoSuListino.isEmpty();
    const std::shared_ptr<Sconto> ricarico = isConRicarichi ? getRicarico(codice, categorie, diCategoria) : nullptr;
    regole.append(ricarico);
    regole += getScontiArticolo(codice);
    if (P::isScontiListiniSenzaQuantita && P::isListiniAbilitati && !listino.isEmpty())
        regole.append(getScontoListino(listino, codice));
    // The marked-up price holds the mark-up already: its rule must not come again as a percentage. One that is a
    // mark-up by its kind says nothing of any other price.
    if (ricarico || (isConRicarichi && isRicaricoPerTipo()))
        regole.removeIf([](const std::shared_ptr<Sconto> &regola) { return regola && isRegolaRicarico(*regola); });
    return regole;
}

std::shared_ptr<Sconto> GestoreSconti::getRicarico(const QString &codice, const QStringList &categorie,
                                                   const ListaDi<Sconto> &regoleCategorie)
{
    const auto isValida = [&](const std::shared_ptr<Sconto> &regola) {
        const auto isStessa = [&](const std::shared_ptr<Sconto> &altra) { return altra->getId() == regola->getId(); };
        return regola
               && (!PreferenzeStatiche::isScontiCategorieNegativi || std::ranges::any_of(regoleCategorie, isStessa));
    };
    std::shared_ptr<Sconto> regola = getRicaricoArticolo(codice);
    if (!isValida(regola))
        regola = getRicaricoCategorie(categorie);
    const double base = isValida(regola) ? getPrezzoDaRicaricare(codice) : 0;
    if (base <= 0)
        return nullptr;
    return crea(HelperSconto::SCONTO_RICARICO_SU_LISTINO, u""_s,
                HelperSconto::getPrezzoScontato(base, regola->getSconti()));
}

CalcoloPrezzo::Impostazioni GestoreSconti::getImpostazioni(const ImageDescriptor &articolo,
                                                           std::optional<double> massimo)
{
    using P = PreferenzeStatiche;
    if (!massimo && !P::isIgnoraScontomax)
        massimo = PrezziEffettivi::getMappaScontoMax().value(PrezziEffettivi::getChiave(articolo), 100);
    const auto cliente = P::isScontiEsclusioni ? getCliente() : nullptr;
    return {.criteri = {.codiceEscluso = cliente ? cliente->getCodice() : QString(),
                        .incompatibili = P::scontiIncompatibili,
                        .modificabili = P::scontiModificabili,
                        .esclusivi = P::scontiMassimoEsclusivo,
                        .compatibiliFisso = P::scontiCompatibiliFisso,
                        .ordinamento = P::ordinamentoSconti,
                        .massimo = massimo.value_or(100),
                        .isScarta001 = P::isScontiScarta001},
            .prezziCompatibili = P::scontiPrezzoScontoCompatibile,
            .decimaliSconto = PreferenzeStaticheCommon::decimaliSconto,
            .isScaglioniNetti = P::isListiniQuantitaNetto,
            .isPrezzoQuantitaNetto = Preferenze::getPreferenzaBoolean(Definizioni::SCONTO_QUANTITA_MANUALE_NETTO),
            .isListinoConSconti = Preferenze::getPreferenzaBoolean(Definizioni::LISTINI_RICALCOLA_SCONTO_MANUALE)};
}

QString GestoreSconti::getScontiCompatibiliTesto(const QString &sconti)
{
    return filtraTesto(sconti, PreferenzeStatiche::scontiIncompatibili);
}

CalcoloPrezzo::Termini GestoreSconti::getTermini(const ImageDescriptor &articolo)
{
    const double prezzo = articolo.getPrezzoPieno(); // the order's has its discounts already
    const QString listino = articolo.getListino();
    const auto getCandidati = [&](double quantita, double pezzi) {
        return getScontiTuttiNonFiltrati(articolo, quantita, pezzi, prezzo, {}, listino, true);
    };
    if (!PreferenzeStatiche::scontiDatiOpzionali.isEmpty()) // first, for they may tell the step
        scriviDatiOpzionali(articolo, getCandidati(articolo.getNumeroOrdinati(), 0));
    const double pezzi = AggiuntaOrdine::getQuantitaPressione(articolo, articolo.getStep());
    return CalcoloPrezzo::calcola({.articolo = {.prezzo = prezzo, .comune = prezzo, .listino = listino},
                                   .quantita = pezzi,
                                   .pezzi = pezzi,
                                   .regole = getCandidati,
                                   .impostazioni = getImpostazioni(articolo)});
}

bool GestoreSconti::isSconto(const ImageDescriptor &articolo)
{
    return !getTermini(articolo).tipi.isEmpty();
}

QString GestoreSconti::getTipiSconti(const ImageDescriptor &articolo)
{
    return getTermini(articolo).tipi;
}

double GestoreSconti::getScontoEffettivo(const ImageDescriptor &articolo)
{
    return HelperSconto::getSconto(getTermini(articolo).sconti);
}

double GestoreSconti::getPrezzoScontato(const ImageDescriptor &articolo)
{
    return HelperNumber::arrotondaIntermedio(getTermini(articolo).getUnitario());
}

QStringList GestoreSconti::getScontiManualiLista()
{
    const std::shared_ptr<ImageDescriptor> articolo = AggiuntaOrdine::getImageDescriptorCorrente();
    if (const double passo = Preferenze::getPreferenzaNumber(Definizioni::SCONTO_MANUALE_LISTA_INCREMENTO); passo > 0) {
        const double massimo = articolo ? getMassimoManuale(*articolo) : 0;
        if (massimo == 0)
            return {};
        QStringList scelte;
        constexpr int SCELTE_MASSIME = 10'000; // hundredths up to 100; a smaller step would never arrive
        for (int i = 0; i < SCELTE_MASSIME && HelperNumber::arrotondaSconto(i * passo) < massimo; ++i)
            scelte.append(HelperNumber::rappresentaSconto(i * passo));
        return scelte << HelperNumber::getTesto(massimo);
    }
    QString testo = Preferenze::getPreferenzaString(Definizioni::SCONTO_MANUALE_LISTA_UNICA);
    if (const uint campo = Preferenze::getPreferenzaUInt(Definizioni::SCONTO_MANUALE_LISTA_CAMPO);
        campo >= 1 && campo <= 3)
        testo = articolo ? articolo->getCampoNumero(campo) : QString();
    return HelperSconto::getVectorScontiValidi(
        testo, Preferenze::getPreferenzaString(Definizioni::SCONTO_MANUALE_LISTA_SEPARATORE));
}

void GestoreSconti::svuotaCache(bool isCompleta)
{
    svuotaRegole(isCompleta);
    s_massimiManuali.svuota();
}
