/*
 * Plays an agent's working day against data that may be mutated: download, compose an order, save
 * it, browse, print and send. Work that may throw runs inside prova, which notes the exception and
 * lets the case go on. Asynchronous work goes through attendi, which turns the event loop until an
 * Attesa has heard an outcome. In lavora the order that ordina leaves open in Ordini is saved,
 * stays open while the lists are read, is then printed and at last closed. The random choices come
 * from the Mutatore of the case.
 */
#include "Uso.h"

#include "../Quaderno.h"
#include "Mutatore.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/articoli/ElencoArticoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ciclo/FornitoreFile.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/ordini/Ordini.h"
#include "control/ordini/PaginaAnteprima.h"
#include "control/prezzi/GestoreSconti.h"
#include "control/rapporti/HelperRapporti.h"
#include "export/formati/FileOrdine.h"
#include "export/formati/FormatiFile.h"
#include "export/pdf/ArticoloPDF.h"
#include "export/pdf/OrdinePDF.h"
#include "export/pdf/StampaVirtualeBD.h"
#include "invio/GestoreInvio3.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"
#include "objects/ordini/StatoDescriptor.h"
#include "sync/HelperSync.h"

#include <QCoreApplication>
#include <QDir>
#include <QTimer>

using namespace Qt::StringLiterals;
using G = GestoreDescrizioni;

namespace {
// Endings of class names: stampa puts "FornitoreFile" before one of them, so "Danea" asks
// FormatiFile::crea for "FornitoreFileDanea".
const QStringList FORMATI =
    u"Danea Esolver Excel FatturaPA Orchestra Pipe ReadyPro Sicilware SimpleCSV SimpleTXT"_s.split(u' ');

// Parts the program's own errors, which are reported in full, from ordinary refusals, which are
// only remembered by their first 120 characters.
void annotaRifiuto(const QString &testo)
{
    // Wording of SQLite for a malformed statement, and of the standard library's exceptions. The
    // dot in "bad.any" takes a blank or an underscore. Case counts.
    static const QRegularExpression nostro(
        u"syntax error|no such (column|function)|unrecognized token|std::|bad.any"_s);
    testo.contains(nostro) ? Quaderno::segnala(testo) : Quaderno::ricorda(testo.left(120));
}

// At most 20 rows. If the query or the reading throws, the list stays empty, so callers just loop
// over nothing.
template<class T>
ListaDi<T> leggiAlcuni()
{
    ListaDi<T> letti;
    Uso::prova([&] {
        letti = ResolverGenerico::getInstance().getLista<T>("SELECT * FROM "_L1 + T::tabella().nome() + " LIMIT 20"_L1);
    });
    return letti;
}

/// Unlike an Esito it hears an outcome too many.
struct Attesa : ProgressListener
{
    // exchange gives back the former optional, which is set as soon as an outcome has come, even a
    // failure. So an error followed by a completion is reported too, and the later outcome is the
    // one that stays.
    void concludi(const std::any &dati)
    {
        if (std::exchange(esito, dati))
            Quaderno::segnala(u"An operation has a second outcome"_s);
    }
    // The any must hold something here: callers tell a completion from a failure by has_value()
    // alone.
    void completato() override { concludi(true); }
    void setDati(const std::any &dati) override { concludi(dati); }
    // An empty any still sets esito, so a failure ends the wait like a success does.
    void errore(const Errore &errore) override
    {
        annotaRifiuto(errore.messaggio());
        concludi({});
    }
    void percentuale(uint) override { }
    void info(const QString &) override { }
    void popupOk(const QString &) override { }
    // Answers at once, inside the call, in the order of the list. When the answers run out, each
    // further question gets false.
    void richiedi(const QString &, const Risposta &risposta) override
    {
        risposta(risposte.isEmpty() ? std::any(false) : risposte.takeFirst());
    }

    QList<std::any> risposte;
    // Three states: unset while the operation runs, set with an empty any after a failure, set
    // with a value after a success.
    std::optional<std::any> esito;
};
} // namespace

// An operation that throws while it starts counts as a failure and is not waited for. Otherwise
// events are processed here until the listener has its outcome, so the operation needs no thread
// of its own to go on.
std::any Uso::attendi(const std::function<void(const ProgressListenerPtr &)> &operazione, QList<std::any> risposte)
{
    const auto attesa = std::make_shared<Attesa>();
    attesa->risposte = std::move(risposte);
    if (!prova([&] { operazione(attesa); }))
        return {};
    // WaitForMoreEvents sleeps until something happens. The timer's own event also wakes it, so
    // the loop ends after three minutes even if nothing else ever comes.
    QTimer limite;
    limite.setSingleShot(true);
    limite.start(std::chrono::minutes(3));
    while (!attesa->esito && limite.isActive())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    // processEvents leaves deleteLater objects alone outside a running event loop. Without this
    // line they would pile up from one operation to the next.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    // Ends the whole run, unlike a refusal, which only gives an empty result.
    if (!attesa->esito)
        qFatal("An operation has no outcome");
    return *attesa->esito;
}

// Catches what derives from std::exception; anything else goes on to the caller.
bool Uso::prova(const std::function<void()> &passo)
{
    try {
        passo();
        return true;
    } catch (const std::exception &errore) {
        annotaRifiuto(Errore::da(errore).messaggio());
        return false;
    }
}

void Uso::scarica()
{
    const std::any fine = attendi([](const ProgressListenerPtr &esito) {
        HelperSync::inizializza(Esito());
        HelperSync::setListener(esito);
        HelperSync::sincronizza();
    });
    ++conti[fine.has_value() ? u"downloads completed"_s : u"downloads refused"_s];
    // The listener was set on HelperSync itself and not passed to one call, so it is replaced
    // here. Otherwise a later synchronisation could report to a wait that is over.
    HelperSync::setListener(Esito());
    HelperSync::disconnect();
}

// The outcome is dropped, but a refusal has already been noted by the listener.
void Uso::invia()
{
    attendi([](const auto &esito) { GestoreInvio3().inviaSelezionati(GestoreInvio3::getOggettiDaInviare(), esito); });
}

// The customer, the tiles and each line have a prova of their own, so what one refuses does not
// keep the others from being tried.
std::shared_ptr<Ordine> Uso::ordina()
{
    Ordini::setOrdine(std::make_shared<Ordine>());
    ListaDi<ImageDescriptor> tessere;
    prova([&] {
        if (const ListaDi<Soggetto> clienti = leggiAlcuni<Soggetto>(); !clienti.isEmpty())
            Ordini::setCliente(*m_caso.uno(clienti));
    });
    prova([] { Ordini::getOrdine()->getNumeroOrdine(); }); // as its form does
    prova([&] { tessere = GestoreCategorie::getTessere(u"1"_s, {}); });
    // Without tiles there is no turn at all, so uno never has to choose from an empty list.
    for (int righe = tessere.isEmpty() ? 0 : 1 + m_caso.sotto(8); righe > 0; --righe) {
        prova([&, tessera = m_caso.uno(tessere)] {
            // One line in four is added by its tile alone. The others take the longer way below,
            // through the current tile and its units.
            if (m_caso.unaSu(4))
                return void(AggiuntaOrdine::aggiungiID(tessera, 1));
            // Must come first: the calls after it name no tile and work on the current one.
            AggiuntaOrdine::setImageDescriptorCorrente(tessera);
            const ListaDi<ArticoloOrdinabile> unita = AggiuntaOrdine::getArticoliOrdinabiliCorrenti();
            for (const auto &una : unita.mid(0, 4))
                G::interpretaLabelAO(*una), G::interpretaQuantitaAO(*una), G::interpretaOmaggioAO(*una);
            G::interpretaStoricoArticolo();
            GestoreSconti::getScontiManualiLista();
            AggiuntaOrdine::aggiungiAO(m_caso.sotto(2), 1);
            // The index is drawn below the number of units, so there must be at least one.
            if (!unita.isEmpty())
                AggiuntaOrdine::modificataQuantita(m_caso.sotto(unita.size()), u"12"_s,
                                                   m_caso.unaSu(4) ? u"1"_s : u"0"_s);
            AggiuntaOrdine::inserisciRighe(m_caso.unaSu(3) ? u"Con cura"_s : QString(), true);
        });
    }
    return Ordini::getOrdine();
}

void Uso::salva(const std::shared_ptr<Ordine> &ordine)
{
    prova([&] {
        ordine->ricalcola(false);
        ordine->isOrdineSalvabile(); // some warnings come once
        // An empty text means that the order can be saved. Only this second answer decides between
        // a completed order and a draft.
        const QString rifiuto = ordine->isOrdineSalvabile();
        const bool isCompleto = rifiuto.isEmpty();
        // The state is set before salva() so that it is saved with the order. A refused order is
        // saved as well, in the state it has.
        if (isCompleto)
            ordine->setStato(Definizioni::ORDINE_STATO_COMPLETATO);
        else
            annotaRifiuto(rifiuto);
        ordine->salva();
        // Reached only if salva() has not thrown, so orders that fail to save are in neither
        // count.
        ++conti[isCompleto ? u"orders completed"_s : u"orders left as drafts"_s];
        // Catches NaN as well as the infinities. Drafts are exempt.
        if (isCompleto && !std::isfinite(ordine->getTotaleIvato()))
            Quaderno::segnala(u"An order was completed whose total is no number"_s);
    });
}

void Uso::stampa(const std::shared_ptr<Ordine> &ordine)
{
    const QString file = QDir::homePath() + "/ordine.pdf"_L1;
    prova([&] { G::interpretaOrdine(*ordine), ordine->getOggettoEmail(), G::getDescrizioneTornaOrdine(*ordine); });
    // The OrdinePDF is gone when this lambda returns, before attendi begins to wait; the outcome
    // comes through the listener.
    const std::any fine = attendi([&](const ProgressListenerPtr &esito) {
        OrdinePDF pdf;
        pdf.setListener(esito);
        if (m_caso.unaSu(4))
            pdf.setStampaVirtuale(std::make_shared<StampaVirtualeBD>());
        pdf.creaPDFAsincrono(ordine, file);
    });
    ++conti[fine.has_value() ? u"documents drawn"_s : u"documents refused"_s];
    // Takes the pages and empties the preview in one step, so a later call does not find the pages
    // of this order.
    if (const auto pagine = std::exchange(Ordini::anteprima(), {}); !pagine.isEmpty())
        pagine.first().getImmagine();
    // Three independent draws, so a format can come twice. A refused one is noted and the next is
    // still tried.
    for (int i = 0; i < 3; ++i) {
        attendi([&](const ProgressListenerPtr &esito) {
            const auto formato = FormatiFile::crea(QString("FornitoreFile"_L1 + m_caso.uno(FORMATI)));
            FileOrdine::scrivi(ordine, {.cartella = QDir::homePath(), .fornitori = {formato}}, esito);
        });
    }
}

// The searches share one prova: if one throws, tessere stays empty, and the loop over the tiles
// and the sheet at the end are skipped. Further down there is one prova for each row, so a bad row
// costs only its own remaining texts.
void Uso::sfoglia()
{
    ListaDi<ImageDescriptor> tessere;
    prova([&] {
        // Never more than ten levels, whatever number comes back; with 0 there is no round.
        for (int livello = 1; livello <= std::min(GestoreCategorie::getNumeroCategorie(), 10); ++livello)
            GestoreCategorie::getCategorieTutte(livello);
        // The added empty string gives uno something to choose even when there are no categories.
        GestoreCategorie::getImageDescriptor({m_caso.uno(GestoreCategorie::getCategorieTutte() << QString())})
            ->getPrime(5);
        // Cut as bytes before decoding, so the search text can end in half a character, which
        // fromUtf8 turns into a replacement character.
        GestoreCategorie::getImageDescriptor({}, QString::fromUtf8(m_caso.getValore("polo").left(50)))->getPrime(5);
        tessere = GestoreCategorie::getImageDescriptor()->getPrime(20);
    });
    for (const auto &tessera : std::as_const(tessere)) {
        prova([&] {
            for (const auto testo :
                 {G::interpretaDettagli, G::interpretaProduct1, G::interpretaProduct2, G::interpretaProductPrezzo,
                  G::interpretaDisponibilita, G::interpretaCorrelatoPrezzo})
                testo(*tessera);
            G::interpreta(u"CATALOGO1"_s, tessera.get()), G::interpreta(m_caso.getModello(), tessera.get());
            tessera->getListiniCompleti(), tessera->getURLImmaginiAggiuntive(), tessera->getCorrelati()->getPrime(3);
        });
    }
    for (const auto &cliente : leggiAlcuni<Soggetto>()) {
        prova([&] {
            G::interpretaSoggetto(*cliente), G::interpretaSoggetto2(*cliente), G::interpretaMappaCorpo(*cliente);
            G::interpreta(m_caso.getModello(), cliente.get());
            HelperRapporti::getFatturatoSoggetto(*cliente);
            for (const QString &rapporto : HelperRapporti::getRapportiCliente(*cliente))
                HelperRapporti::selezionaStatisticaSoggettoTipo(cliente.get(), rapporto);
        });
    }
    for (const auto &sospeso : leggiAlcuni<Sospeso>())
        prova([&] { G::interpretaSospesoData(*sospeso), G::interpretaSospesoPattern(*sospeso, m_caso.getModello()); });
    // At most 20 orders with 10 lines each, so 200 lines, however long an order is.
    for (const auto &ordine : leggiAlcuni<Ordine>()) {
        prova([&] {
            G::interpreta(m_caso.getModello(), ordine.get());
            for (const auto &riga : ordine->getRigheTutte().mid(0, 10))
                G::interpreta(m_caso.getModello(), riga.get());
        });
    }
    prova([] {
        Ordini::getOrdini(), Ordini::getDescrizioneTotale(true), Ordini::getStatiPossibili();
        for (const auto &statistica : HelperRapporti::getStatistiche())
            HelperRapporti::selezionaStatistica(statistica);
    });
    if (!tessere.isEmpty() && !tessere.first()->isSeparatore()) {
        attendi([&](const ProgressListenerPtr &esito) {
            ArticoloPDF scheda;
            scheda.setListener(esito);
            scheda.creaPDFAsincrono(*m_caso.uno(tessere), QDir::homePath() + "/scheda.pdf"_L1);
        });
    }
}

// Saving comes before browsing, so the new order is already among the rows that sfoglia may read.
void Uso::lavora()
{
    const std::shared_ptr<Ordine> ordine = ordina();
    salva(ordine);
    sfoglia();
    stampa(ordine);
    Ordini::setOrdine(nullptr);
}
