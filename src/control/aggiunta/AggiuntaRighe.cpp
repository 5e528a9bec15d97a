#include "control/aggiunta/AggiuntaRighe.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/aggiunta/Immissione.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/articoli/TestoSql.h"
#include "control/ciclo/PonteGUI.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/GestoreCanvass.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/ordini/ControlliOrdine.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"
#include "objects/ordini/TipoOmaggio.h"

#include <QScopeGuard>

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
std::shared_ptr<Ordine> getOrdineAperto()
{
    const std::shared_ptr<Ordine> ordine = OrdineCorrente::getOrdine();
    if (!ordine)
        throw EccezioneUtente(M::m(MCatalogo::EMAILORDINE_ORDINE_NULLO));
    return ordine;
}

/// With the article's free field in front, where the settings name one.
QString getNotaRiga(const ImageDescriptor &articolo, const QString &nota)
{
    const QString campo = articolo.getCampoNumero(Preferenze::getPreferenzaUInt(Definizioni::CAMPO_IMG_NOTA_RIGA));
    return campo.isEmpty() || nota.contains(campo) ? nota : campo + u' ' + nota;
}

/// Free goods may have to name their type.
void controllaTipoOmaggio(const RigaOrdine &riga)
{
    if (riga.getQuantitaOmaggio() != 0 && riga.getTipoOmaggio().isEmpty()
        && Preferenze::getPreferenzaBoolean(Definizioni::OMAGGI_TIPO_OBBLIGATORIO))
        throw EccezioneUtente(M::m(MCatalogo::OMAGGIO_TIPO_OBBLIGATORIO));
}

void controllaNota(Immissione::Voce &voce, const QString &nota)
{
    const bool isQuantita = std::ranges::any_of(std::as_const(voce.unita), [](const auto &unita) {
        return unita->getQuantitaAggiunta() != 0 || unita->getQuantitaOmaggio() != 0;
    });
    if (!nota.isEmpty() && !isQuantita && !std::exchange(voce.isNotaRifiutata, true))
        throw EccezioneUtente(M::m(MCatalogo::ORDINA_ARTICOLO_NOTA_QUANTITA));
}

/// Where one pack excludes the others, the line tells which was used, also once a screen without packs has shown it.
void impostaConfezione(RigaOrdine &riga, const Immissione::Voce &voce, ArticoloOrdinabile &unita)
{
    if (!voce.isConConfezioni && !riga.getUnitadimisuraForzata().isEmpty()
        && unita.getQuantitaAggiunta() == riga.getQuantita())
        return;
    const auto isLibera = [&](const auto &riga) { return riga->isCloneDi(unita) && !riga->isSolaLettura; };
    const auto libera = std::ranges::find_if(voce.mostrate, isLibera);
    const ArticoloOrdinabile &usata = libera == voce.mostrate.end() ? unita : **libera;
    riga.setUnitadimisura(usata.getStepDescrizione());
    riga.setStep(usata.getStepForzato());
}

/// Up to whole steps, before the prices: the rules go by the quantity that is really ordered. What is gone has nothing
/// to fill its packs with.
void arrotonda(const Immissione::Voce &voce)
{
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : voce.getVendute()) {
        const double step = RegoleQuantita::getConfezione(voce.getStep(*unita));
        unita->setQuantitaAggiunta(RegoleQuantita::perEccesso(unita->getQuantitaAggiunta(), step));
        unita->setQuantitaOmaggio(RegoleQuantita::perEccesso(unita->getQuantitaOmaggio(), step));
    }
}

struct RigaNuova
{
    std::shared_ptr<ArticoloOrdinabile> unita;
    std::shared_ptr<RigaOrdine> riga;
    double quantitaPrima = 0;
    bool isAltraQuantita = false;
    bool isAltriTesti = false; ///< note, type of free goods or pack
};

/// Gives a line that has its quantities its note and its type of free goods.
using CompletaRiga = std::function<void(RigaOrdine &riga)>;

RigaNuova preparaRiga(const Immissione::Voce &voce, const std::shared_ptr<ArticoloOrdinabile> &unita,
                      const CompletaRiga &completa)
{
    const std::shared_ptr<RigaOrdine> riga = RigaOrdine::getRigaOrdine(*unita);
    const auto getQuantita = [&] { return std::pair(riga->getQuantita(), riga->getQuantitaOmaggio()); };
    const auto getTesti = [&] {
        return QStringList{riga->getNota(), riga->getTipoOmaggio(), riga->getUnitadimisuraForzata()};
    };
    const auto quantita = getQuantita();
    const QStringList testi = getTesti();
    if (PreferenzeStatiche::isArticoliStepMultipliEsclusivi)
        impostaConfezione(*riga, voce, *unita);
    riga->setTipoOmaggio(riga->getTipoOmaggio()); // not that of goods which it gives away no longer
    riga->setQuantita(unita->getQuantitaAggiunta());
    riga->setQuantitaOmaggio(unita->getQuantitaOmaggio());
    completa(*riga);
    controllaTipoOmaggio(*riga);
    return {unita, riga, quantita.first, getQuantita() != quantita, !riga->isVuota() && getTesti() != testi};
}

/// The lines that change. The order is not touched yet.
QList<RigaNuova> preparaRighe(const Immissione::Voce &voce, const CompletaRiga &completa)
{
    QList<RigaNuova> nuove;
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : voce.unita)
        nuove.append(preparaRiga(voce, unita, completa));
    // One quantity changes the prices of all, but what the catalogue no longer has keeps its own until it is changed.
    const bool isAltraQuantita = std::ranges::any_of(nuove, &RigaNuova::isAltraQuantita);
    const auto isRitoccata = [&voce](const RigaNuova &nuova) { return voce.ritoccate.contains(nuova.unita.get()); };
    nuove.removeIf([&](const RigaNuova &nuova) {
        const bool isCambiata = nuova.isAltraQuantita || nuova.isAltriTesti || isRitoccata(nuova);
        return !isCambiata && (!isAltraQuantita || nuova.unita->isSparita);
    });
    for (const RigaNuova &nuova : std::as_const(nuove)) {
        if (isAltraQuantita || isRitoccata(nuova))
            AggiuntaRighe::impostaPrezziCorrentiRiga(*nuova.riga, *nuova.unita,
                                                     voce.forzate.contains(nuova.unita.get()));
    }
    return nuove;
}

/// The whole packages that the article has gained, also over several changes. One is what a press orders.
double getPacchettiInPiu(double prima, double dopo, double pacchetto)
{
    return RegoleQuantita::tronca(dopo / pacchetto, 0) - RegoleQuantita::tronca(prima / pacchetto, 0);
}

/// Where a quick add leads, and by how many packages that changes the article.
struct Variazione
{
    double quantita;
    double pacchetti;
};

Variazione getVariazione(const ImageDescriptor &articolo, const ArticoloOrdinabile &unita, double attuale,
                         double variazione, bool isPezzi)
{
    using Modo = RegoleQuantita::Modo;
    const Modo modo = AggiuntaOrdine::getModoPressione();
    const double pacchetto = PreferenzeStatiche::isPacchetto ? AggiuntaOrdine::getQuantitaPacchetto(articolo) : 1;
    const double step = modo == Modo::Minimo ? AggiuntaOrdine::getQuantitaMinima() : unita.getStepValido();
    const double pressione = AggiuntaOrdine::getQuantitaPressione(articolo, step, attuale);
    double nuova = RegoleQuantita::dopoPressione(attuale, std::trunc(variazione) * pacchetto, step, modo);
    if (isPezzi) {
        nuova = HelperNumber::pulisci(attuale + variazione);
        if (!AggiuntaQuantita::isConservata(nuova, unita.getStepValido()))
            nuova = RegoleQuantita::tronca(nuova, PreferenzeStaticheCommon::decimaliQuantita);
        if (modo == Modo::Minimo && attuale == 0 && nuova > 0)
            nuova = std::max(nuova, pressione);
        if (PreferenzeStatiche::isPacchetto && !articolo.getGruppo().isEmpty())
            nuova = RegoleQuantita::perEccesso(nuova, modo == Modo::Minimo ? pacchetto : pressione);
    }
    if (!PreferenzeStatiche::isQuantitaNegativa && variazione != 0)
        nuova = std::max(nuova, 0.0);
    return {nuova, getPacchettiInPiu(attuale, nuova, pressione)};
}

struct EsitoAggiunta
{
    QString rifiuto;
    double pacchetti = 0;
};

/// The quick add of the current article alone.
EsitoAggiunta cambiaRigaCorrente(double variazione, bool isPezzi)
{
    const Immissione::Voce &voce = Immissione::get().voce;
    if (voce.unita.isEmpty())
        return {M::m(MCatalogo::AGGIUNTA_NO_ARTICOLO_ORDINABILE)};
    const std::shared_ptr<ArticoloOrdinabile> sola = voce.getSola();
    if (!sola)
        return {AggiuntaRighe::SCELTA_UNITA};
    const std::shared_ptr<Ordine> ordine = getOrdineAperto();
    const ImageDescriptor &articolo = *voce.articolo;
    ArticoloOrdinabile &unita = *sola;
    const bool isConSparite = voce.unita.size() > 1;
    // Whoever takes off more than the only unit left has means those that are gone, too: they are on the article's
    // screen. For what a package brings along nobody can be sent there.
    const bool isOltre = variazione < 0 && unita.getQuantitaAggiunta() + variazione < 0;
    if (isConSparite && isOltre && !Immissione::get().isPacchettoInCorso)
        return {AggiuntaRighe::SCELTA_UNITA};

    const std::shared_ptr<RigaOrdine> riga = RigaOrdine::getRigaOrdine(unita);
    const auto [quantita, pacchetti] = getVariazione(articolo, unita, riga->getQuantita(), variazione, isPezzi);
    if (quantita > riga->getQuantita() && !AggiuntaOrdine::isDisponibile(unita, quantita + riga->getQuantitaOmaggio()))
        return {M::m(MCatalogo::AGGIUNTA_QUANTITA_INSUFFICIENTE)};
    unita.setQuantitaAggiunta(quantita);
    AggiuntaOrdine::cambiataQuantitaArticoli(unita);
    AggiuntaOrdine::impostaPrezziCorrentiRiga(*riga, unita, false);
    riga->setQuantita(quantita);
    riga->setNota(getNotaRiga(articolo, riga->getNota()));

    ordine->rimpiazzaRiga(riga, isConSparite); // then this line isn't all that the order holds of the article
    if (!isConSparite)
        ordine->aggiornaCacheArticolo(*riga, true);
    Articoli::rileggiPrezziEffettivi();
    AntiCRASH::dopoAggiuntaRigaAsincrono();
    return {u""_s, pacchetti};
}

/// Makes an article current for a while, as one that another has brought along.
void conArticolo(const std::shared_ptr<ImageDescriptor> &articolo, const std::function<void()> &passo)
{
    const Immissione::Parentesi parentesi;
    Immissione::get().isPacchettoInCorso = true;
    AggiuntaOrdine::setImageDescriptorCorrente(articolo);
    passo();
}

/// Makes each of the others current in turn. A short list of the catalogue lends its own tiles, so that they show it.
void perOgniAltro(const ImageDescriptor &articolo, const ListaDi<ImageDescriptor> &altri,
                  const std::function<void(const ImageDescriptor &)> &passo)
{
    constexpr int ELENCO_BREVE = 100;
    QHash<QString, std::shared_ptr<ImageDescriptor>> mostrati;
    if (const ElencoArticoliPtr elenco = Articoli::getArticoli(); elenco->size() < ELENCO_BREVE) {
        for (const std::shared_ptr<ImageDescriptor> &tessera : elenco->getPrime())
            mostrati.insert(tessera->getCodice(), tessera);
    }
    for (const std::shared_ptr<ImageDescriptor> &altro : altri) {
        if (altro->getCodice() == articolo.getCodice())
            continue;
        const std::shared_ptr<ImageDescriptor> tessera = mostrati.value(altro->getCodice(), altro);
        conArticolo(tessera, [&] { passo(*tessera); });
    }
}

/// The unit of the current article that a line is of. One that the catalogue has no longer costs what the article does.
std::shared_ptr<ArticoloOrdinabile> getUnita(const RigaOrdine &riga)
{
    Immissione::Voce &voce = Immissione::get().voce;
    const auto isSua = [&riga](const auto &unita) { return riga.riguarda(*unita); };
    if (const auto sua = std::ranges::find_if(voce.unita, isSua); sua != voce.unita.end()) {
        if ((*sua)->isSparita)
            (*sua)->setPrezzo(0);
        return *sua;
    }
    const auto unita = ArticoloOrdinabile::getFromImageDescriptor(*voce.articolo);
    unita->setVarianti(riga.getVarianti());
    unita->setQuantitaAggiunta(riga.getQuantita());
    voce.unita.append(unita);
    voce.accordi.insert(unita.get(), Accordo::di(riga, voce.listinoOrdine));
    return unita;
}

/// What a change of an article's lines brings along.
void aggiornaAltriArticoli(const ImageDescriptor &articolo, double pacchetti, bool isAltraQuantita = true,
                           QStringList *deiCompagni = nullptr)
{
    if (PreferenzeStatiche::isListiniQuantitaGruppi && isAltraQuantita)
        AggiuntaRighe::ricalcolaRigheGruppoCorrente();
    if (PreferenzeStatiche::isPacchetto && !Immissione::get().isPacchettoInCorso)
        AggiuntaRighe::aggiungiArticoliPacchetto(articolo, HelperNumber::pulisci(pacchetti), deiCompagni);
}

/// Automatic saving. Below the minimum the order stays a draft: the application may end before its form is asked. So it
/// does with what the stock has no longer, which would count as sold.
void salvaDaSolo(Ordine &ordine)
{
    const auto comEra = qScopeGuard([&ordine, stato = ordine.getStato()] { ordine.setStato(stato); });
    ControlliOrdine controlli(ordine, false);
    if (Definizioni::ORDINE_STATO_COMPLETATO == ordine.getStato()
        && !(controlli.controllaScorta().isEmpty() && controlli.controllaCompletato().isEmpty()))
        ordine.setStato(Definizioni::ORDINE_STATO_BOZZA);
    const std::optional<Ordine::Avvisi> &accettati = ordine.getSalvatoDaSolo();
    const Ordine::Avvisi avvisi = accettati ? *accettati : ControlliOrdine::getAvvisiAccettati(ordine);
    ordine.salva();
    ordine.setSalvatoDaSolo(avvisi);
}

void scriviRighe(Immissione::Voce &voce, bool isArrotonda, const CompletaRiga &completa)
{
    const std::shared_ptr<ImageDescriptor> articolo = voce.articolo;
    const std::shared_ptr<Ordine> ordine = getOrdineAperto();
    if (isArrotonda)
        arrotonda(voce);
    const QList<RigaNuova> nuove = preparaRighe(voce, completa);
    Immissione::get().parti = voce.parti;
    if (nuove.isEmpty())
        return;
    ListaDi<RigaOrdine> righe;
    for (const RigaNuova &nuova : nuove)
        righe.append(nuova.riga);
    ordine->rimpiazzaRighe(righe);
    AntiCRASH::dopoAggiuntaRigaAsincrono();
    Articoli::rileggiPrezziEffettivi();
    AggiuntaOrdine::chiudiAttese();
    voce.ritoccate.clear();
    voce.forzate.clear();
    for (const RigaNuova &nuova : nuove)
        voce.righe.insert(nuova.unita.get(), nuova.riga);

    double prima = 0, dopo = 0;
    for (const RigaNuova &nuova : nuove) {
        if (nuova.unita->isOmaggio())
            continue;
        prima += nuova.quantitaPrima;
        dopo += nuova.riga->getQuantita();
    }
    const double pacchetto =
        AggiuntaOrdine::getQuantitaPressione(*articolo, voce.unita.first()->getStepValido(), prima);
    aggiornaAltriArticoli(*articolo, getPacchettiInPiu(prima, dopo, pacchetto), prima != dopo);
    if (Preferenze::getPreferenzaBoolean(Definizioni::AUTOSALVAORDINI))
        salvaDaSolo(*ordine);
}
} // namespace

QString AggiuntaRighe::inserisciRighe(const QString &nota, bool isArrotonda, const TipoOmaggio *tipoOmaggio)
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (!voce.articolo)
        return u""_s;
    controllaNota(voce, nota);
    // The screen shows one note and one type for all lines. Left as they were, each line keeps its own.
    const bool isAltraNota =
        nota != AggiuntaOrdine::getNota() && !Preferenze::getPreferenzaBoolean(Definizioni::NASCONDI_NOTA_RIGA);
    const std::optional<TipoOmaggio> mostrato = AggiuntaOrdine::getTipoOmaggio();
    const bool isAltroTipo = tipoOmaggio && (!mostrato || mostrato->codice != tipoOmaggio->codice);
    scriviRighe(voce, isArrotonda, [&](RigaOrdine &riga) {
        if (tipoOmaggio && riga.getQuantitaOmaggio() != 0 && (isAltroTipo || riga.getTipoOmaggio().isEmpty()))
            riga.setTipoOmaggio(tipoOmaggio->codice);
        if (isAltraNota || riga.getRigheImportate().isEmpty())
            riga.setNota(getNotaRiga(*voce.articolo, nota));
    });
    return u""_s;
}

void AggiuntaRighe::inserisciQuantita()
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (!voce.articolo)
        return;
    const QString nota = AggiuntaOrdine::getNota(); // also that of a size whose pieces all become another's
    scriviRighe(voce, false, [&](RigaOrdine &riga) {
        if (riga.getRigheImportate().isEmpty())
            riga.setNota(getNotaRiga(*voce.articolo, nota));
    });
}

QString AggiuntaRighe::aggiungiID(const std::shared_ptr<ImageDescriptor> &articolo, double variazione, bool isPezzi,
                                  QStringList *deiCompagni)
{
    AggiuntaOrdine::setImageDescriptorCorrente(articolo);
    if (const QString avviso = AggiuntaOrdine::getAvviso(); !avviso.isEmpty())
        throw EccezioneUtente(avviso);
    const EsitoAggiunta esito = cambiaRigaCorrente(std::isfinite(variazione) ? variazione : 0, isPezzi);
    if (!esito.rifiuto.isEmpty())
        return esito.rifiuto;
    aggiornaAltriArticoli(*articolo, esito.pacchetti, true, deiCompagni);
    PonteGUI::getInstance().aggiornaPulsanteOrdine();
    return u""_s;
}

QString AggiuntaRighe::impostaPrezziCorrentiRiga(RigaOrdine &riga, const ArticoloOrdinabile &unita, bool isNetto)
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (!isNetto && voce.isPrezzoFermo(&unita))
        return u""_s;
    CalcoloPrezzo::Termini termini = AggiuntaOrdine::prezza(unita);
    Accordo accordo = AggiuntaOrdine::getAccordo(unita);
    if (unita.isOmaggio() || unita.getScontoForzato() == 100) { // its discount is what makes it free
        termini.sconti = u"Q100"_s;
        accordo = {};
    } else if (isNetto && !termini.sconti.contains(HelperSconto::SCONTO_NETTO)) {
        accordo.isProprio |= accordo.tipo != Accordo::Tipo::Prezzo; // it follows from what the article costs
        accordo.tipo = Accordo::Tipo::PrezzoNetto;
        accordo.prezzo = termini.getUnitario();
        voce.accordi.insert(&unita, AggiuntaOrdine::misura(unita, accordo));
        return impostaPrezziCorrentiRiga(riga, unita, false);
    }
    GestoreCanvass::dimenticaPrezzoOriginario(riga);
    riga.setPrezzo(termini.prezzo);
    riga.setSconti(termini.sconti);
    riga.setListino(termini.listino);
    accordo.risultato = termini.sconti;
    accordo.scaglione = termini.scaglione;
    if (accordo.tipo == Accordo::Tipo::Sconto && !termini.isCeduto) {
        const QString altri = HelperSconto::setSconto(termini.sconti, {}, accordo.getGenere());
        accordo.prima = HelperSconto::getPrezzoScontato(termini.prezzo, altri);
    }
    if (termini.pieno != 0)
        accordo.prezzoListino = termini.pieno;
    riga.setAccordo(accordo.getTesto());
    if (!termini.nota.isEmpty())
        riga.setVariante(PreferenzeStatiche::numeroVarianteDettagliSconto, termini.nota);
    return u""_s;
}

void AggiuntaRighe::perOgniPagata(const ListaDi<RigaOrdine> &righe, const PassoRiga &passo)
{
    ListaDi<RigaOrdine> pagate = righe;
    pagate.removeIf([](const auto &riga) { return riga->isOmaggio() || riga->getQuantita() == 0; });
    perOgniRiga(pagate, passo);
}

void AggiuntaRighe::perOgniRiga(const ListaDi<RigaOrdine> &righe, const PassoRiga &passo)
{
    QHash<QString, ListaDi<RigaOrdine>> perArticolo;
    for (const std::shared_ptr<RigaOrdine> &riga : righe)
        perArticolo[riga->getIdArticolo()].append(riga);
    const ListaDi<ImageDescriptor> tessere =
        GestoreCategorie::getTessere(u"articoli.id IN (SELECT CAST(value AS INTEGER) FROM json_each(?))"_s,
                                     {TestoSql::getElenco(perArticolo.keys())});
    for (const std::shared_ptr<ImageDescriptor> &tessera : tessere) {
        conArticolo(tessera, [&] {
            for (const std::shared_ptr<RigaOrdine> &riga : perArticolo.value(tessera->getIdArticolo()))
                passo(*riga, *getUnita(*riga));
        });
    }
}

void AggiuntaRighe::riprezza(const ListaDi<RigaOrdine> &righe, bool isConRitirate)
{
    // Free goods have a price and a rate, too.
    perOgniRiga(righe, [=](RigaOrdine &riga, const ArticoloOrdinabile &unita) {
        if (!isConRitirate && Immissione::Voce::isRitirata(riga, unita))
            return;
        Immissione::get().voce.ritoccate.insert(&unita);
        impostaPrezziCorrentiRiga(riga, unita, false);
        riga.setAliquotaIva(AggiuntaOrdine::getAliquotaIva(unita));
    });
    getOrdineAperto()->ricalcola(false, true);
}

void AggiuntaRighe::aggiungiArticoliPacchetto(const ImageDescriptor &articolo, double pacchetti, QStringList *messaggi)
{
    const QString prefisso = articolo.getGruppo().section(u',', 0, 0);
    if (prefisso.isEmpty() || std::trunc(pacchetti) == 0)
        return;
    QString condizione = u"INSTR(articoli.gruppo, ?) = 1"_s;
    if (!Preferenze::getPreferenzaBoolean(Definizioni::ARTICOLI_PACCHETTO_NASCOSTI))
        condizione += " AND IFNULL(articoli.nascosto, 0) = 0"_L1;
    aggiungiArticoliPacchettoInterno(articolo, pacchetti, GestoreCategorie::getTessere(condizione, {prefisso}),
                                     messaggi);
}

void AggiuntaRighe::aggiungiArticoliPacchettoInterno(const ImageDescriptor &articolo, double pacchetti,
                                                     const ListaDi<ImageDescriptor> &compagni, QStringList *messaggi)
{
    QStringList detti;
    perOgniAltro(articolo, compagni, [&](const ImageDescriptor &compagno) {
        // Nobody can press again for a companion: its notice is told as it enters the order, and doesn't keep it out.
        if (Immissione::get().voce.getQuantita() == 0)
            detti.append(AggiuntaOrdine::getAvviso());
        const QString rifiuto = cambiaRigaCorrente(pacchetti, false).rifiuto;
        if (!rifiuto.isEmpty() && rifiuto != SCELTA_UNITA)
            detti.append(compagno.getCodice() + ": "_L1 + rifiuto);
    });
    detti.removeAll(QString());
    if (messaggi)
        messaggi->append(detti);
    else if (!detti.isEmpty())
        PonteGUI::getInstance().popupOk(nullptr, detti.join(u'\n'));
}

bool AggiuntaRighe::ricalcolaRigheGruppoCorrente()
{
    const Immissione &immissione = Immissione::get();
    const QString gruppo = immissione.voce.articolo ? immissione.voce.articolo->getGruppo() : QString();
    if (immissione.isPacchettoInCorso || gruppo.isEmpty())
        return immissione.isPacchettoInCorso;
    ListaDi<RigaOrdine> altre = getOrdineAperto()->getRighe(false);
    RigaOrdine::caricaArticoli(altre);
    altre.removeIf([&](const std::shared_ptr<RigaOrdine> &riga) {
        const auto isSua = [&](const auto &unita) { return riga->riguarda(*unita); };
        return !riga->getArticolo() || riga->getArticolo()->getGruppo() != gruppo
               || std::ranges::any_of(immissione.voce.unita, isSua);
    });
    if (!altre.isEmpty())
        riprezza(altre, false);
    return false;
}
