/*
 * Lists the steps of a simulated agent who fills in and saves orders while updates, logins and
 * midnight come in between. Each step gets two numbers and turns them by remainder into an
 * article, a customer or a typed text, so the same numbers make the same choices. The steps hand
 * each other nothing directly: the open order, the article on screen and the catalogue list are
 * static state of the application, and clock, service and seed belong to the agent. Steps marked
 * as working on an order need one to be open, because they use it without asking.
 */
#pragma once

#include "AziendaCasuale.h"
#include "FusoProva.h"
#include "OrdineProva.h"

#include "common/eccezioni/Errore.h"
#include "common/testi/M.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/articoli/Articoli.h"
#include "control/clienti/SalvaSenzaControlli.h"
#include "control/ordini/HelperDisponibilita.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"
#include "objects/ordini/Spedizione.h"
#include "views/articoli/OrdineRapido.h"

using namespace Qt::StringLiterals;

/// An agent of that company at work.
struct Agente
{
    // The clock is moved before the date is read, so oggi is the day after that move.
    explicit Agente(quint32 seme) : seme(seme)
    {
        fuso.vai(FusoProva::OGGI);
        oggi = QDate::currentDate();
    }

    FusoProva fuso;
    ScaricoProva servizio;
    const quint32 seme;
    QDate oggi; ///< as he begins

    // The company follows from seed, edition and starting day alone. A later midnight leaves oggi
    // as it was, so an edition stays the same on both sides of it. Publishing comes first, as the
    // download fetches what was published; a text that comes back is an error and is thrown.
    void aggiorna(quint32 edizione)
    {
        AziendaCasuale(seme, edizione, oggi).pubblica(servizio);
        if (const QString errore = servizio.scarica(); !errore.isEmpty())
            throw Errore(errore);
    }
    void accedi(const QString &impostazioni)
    {
        // Settings come as "A=1 B=2", so a value cannot contain a space. Only the first equals
        // sign separates: "X=a=b" gives X the value "a=b".
        for (const QString &voce : impostazioni.split(u' ', Qt::SkipEmptyParts))
            servizio.impostazioniLogin.insert(voce.section(u'=', 0, 0), voce.section(u'=', 1));
        // Each login gets a new diary, set as listener before the login starts, so that attendi
        // waits for this login and not for an earlier one.
        servizio.diario = std::make_shared<DiarioProva>();
        const auto login = CicloScaricoProva::getInstance().getFornitoreLogin();
        login->setListener(servizio.diario);
        login->login(ServizioEsempio::LOGIN, ServizioEsempio::PASSWORD);
        if (const QString errore = servizio.diario->attendi(); !errore.isEmpty())
            throw Errore(errore);
    }

    /// The catalogue as its screen shows it.
    static ListaDi<ImageDescriptor> getTessere()
    {
        Articoli::dimenticaIeri();
        // A pending request to load becomes an outdated list, and the flag is cleared before
        // loading, so one request does not mark the list again at the next call.
        if (Articoli::getCaricaLista())
            Articoli::setListaSuperata();
        Articoli::setCaricaLista(false);
        Articoli::caricaArticoli();
        return Articoli::getArticoli()->getPrime();
    }
    // Loads the catalogue at every call and searches it from the start. An article that the
    // present list does not contain gives null, which the steps take as nothing to do.
    static OrdineRapido::Tessera getTessera(quint32 numero)
    {
        const QString codice = u'A' + QString::number(numero % AziendaCasuale::ARTICOLI);
        for (const OrdineRapido::Tessera &tessera : getTessere()) {
            if (tessera->getCodice() == codice)
                return tessera;
        }
        return nullptr;
    }
    // An unknown code gives a null pointer, since value(0) of an empty list is a default one. The
    // steps dereference the result, so every code from K0 up to CLIENTI - 1 has to exist.
    static std::shared_ptr<Soggetto> getCliente(quint32 numero)
    {
        return ResolverGenerico::getInstance()
            .getLista<Soggetto>(u"SELECT * FROM soggetti WHERE codice = ?"_s,
                                {u'K' + QString::number(numero % AziendaCasuale::CLIENTI)})
            .value(0);
    }
};

/// One thing that he does. The two numbers say with what.
struct Passo
{
    const char *nome;
    int volte; ///< how often it falls
    // Steps without it also run when no order is open.
    bool isInOrdine;
    // A plain function pointer, which takes only lambdas without captures: what a step needs has
    // to come from its arguments or from static state.
    void (*fai)(Agente &agente, quint32 a, quint32 b);
};

namespace passi {
/// What is typed for an article on its own screen, and its OK.
inline void immetti(quint32 articolo, const std::function<void()> &digita)
{
    const OrdineRapido::Tessera tessera = Agente::getTessera(articolo);
    if (!tessera)
        return;
    // Has to come before digita, whose calls act on the current article.
    AggiuntaOrdine::setImageDescriptorCorrente(tessera, Definizioni::ORIGINE_ORDINA_ARTICOLO);
    digita();
    // An exact quantity is inserted as it is. One that is not exact is inserted with the second
    // argument true, but only if no text comes back for the rounding; otherwise the step leaves
    // the order alone.
    const bool isIntera = AggiuntaOrdine::isQuantitaMinimaEsatta();
    if (isIntera || AggiuntaOrdine::isQuantitaMinimaArrotondabile().isEmpty())
        AggiuntaOrdine::inserisciRighe({}, !isIntera);
}
// Picks by remainder: 7 with three texts gives 7 % 3 = 1, the second. The list must not be empty.
inline QString testo(std::initializer_list<const char *> testi, quint32 numero)
{
    return QString::fromLatin1(testi.begin()[numero % testi.size()]);
}
// Fetched anew at each use, because apri puts another order in its place. Needs an open order.
inline Ordine &ordine()
{
    return *Ordini::getOrdine();
}
/// As the order's form does.
inline void mostraTotali(Ordine &ordine)
{
    ordine.ricalcola(ordine.isCompletatoSalvato() || !ordine.isModificabile(), false);
}
// Null is allowed and leaves no order open.
inline void apri(const std::shared_ptr<Ordine> &ordine)
{
    Articoli::inizializza();
    Ordini::setOrdine(nullptr);
    Ordini::setOrdine(ordine);
}

// The values of volte add up to 64, 55 of them for steps on an order, so "plus" with 8 has an
// eighth of the whole. A new entry shifts the share of all others.
inline constexpr Passo TUTTI[] = {
    {"plus", 8, true,
     [](Agente &, quint32 a, quint32) {
         if (const auto tessera = Agente::getTessera(a))
             OrdineRapido::piu(tessera);
     }},
    {"minus", 2, true,
     [](Agente &, quint32 a, quint32) {
         if (const auto tessera = Agente::getTessera(a))
             OrdineRapido::meno(tessera);
     }},
    {"keypad", 4, true,
     [](Agente &, quint32 a, quint32 b) {
         if (const auto tessera = Agente::getTessera(a); tessera && tessera->isOrdinabileDirettamente())
             OrdineRapido::imposta(tessera, testo({"0", "1", "3", "12", "13", "1.44", "2.88", "-2"}, b));
     }},
    {"quantity", 8, true,
     [](Agente &, quint32 a, quint32 b) {
         // Dividing b by 4 and 32 lets one number make three choices. With b = 37 and three units:
         // unit 37 % 3 = 1, then 37 / 4 = 9 and 9 % 6 = 3 for "6", then 37 / 32 = 1 for the second
         // "0". Without units the index is 0, which avoids a remainder by zero.
         immetti(a, [b] {
             const qsizetype unita = AggiuntaOrdine::getArticoliOrdinabiliCorrenti().size();
             AggiuntaOrdine::modificataQuantita(unita > 0 ? b % unita : 0,
                                                testo({"0", "1", "4", "6", "12", "20"}, b / 4),
                                                testo({"0", "0", "2"}, b / 32));
         });
     }},
    {"price", 3, true,
     [](Agente &, quint32 a, quint32 b) {
         // The text depends on the two lowest bits and the flag on the third, so every text occurs
         // with both flags: b = 6 gives "15" and true.
         immetti(a, [b] { AggiuntaOrdine::modificatoPrezzoManualeGUI(testo({"5", "8.2", "15", ""}, b), b & 4); });
     }},
    {"discount", 3, true,
     [](Agente &, quint32 a, quint32 b) {
         immetti(a, [b] { AggiuntaOrdine::modificatoSconto(testo({"5", "10+3", "0", ""}, b), false); });
     }},
    {"offered price", 2, true,
     [](Agente &, quint32 a, quint32 b) {
         immetti(a, [b] {
             const ListaDi<Listino> offerti =
                 Ordini::filtraListini(AggiuntaOrdine::getImageDescriptorCorrente()->getListiniCompleti());
             // With no list on offer the price stays, and immetti still goes on to its OK.
             if (!offerti.isEmpty())
                 AggiuntaOrdine::setPrezzoListinoCorrente(offerti[b % offerti.size()]);
         });
     }},
    {"customer", 4, true, [](Agente &, quint32 a, quint32) { Ordini::setCliente(*Agente::getCliente(a)); }},
    {"price list", 2, true,
     [](Agente &, quint32 a, quint32) {
         Ordini::setListino(testo({"L", "M", "N"}, a));
     }},
    {"document type", 3, true,
     [](Agente &, quint32 a, quint32) {
         if (!ordine().isSalvato()) // then it has to stay
             ordine().setTipoDocumento(testo({"OR", "PR", "NC"}, a));
         mostraTotali(ordine());
     }},
    {"order discount", 2, true,
     [](Agente &, quint32 a, quint32 b) {
         if (a & 1)
             ordine().setScontoPercentuale(b % 10);
         else
             ordine().setScontoImporto(b % 10);
         mostraTotali(ordine());
     }},
    {"payment", 2, true,
     [](Agente &, quint32 a, quint32) {
         Ordini::setPagamentoSconto(ordine(), testo({"P1", "P2", ""}, a));
         mostraTotali(ordine());
     }},
    {"shipping", 1, true,
     [](Agente &, quint32, quint32) {
         // Each mode is set in turn and the last one stays.
         for (const auto &modo : Spedizione::getSpedizioni(Ordini::getCodiceListinoCorrente()))
             Ordini::setSpedizione(ordine(), *modo);
         mostraTotali(ordine());
     }},
    {"discount for all lines", 1, true,
     [](Agente &, quint32 a, quint32) {
         ordine().setScontiPredefinitiRighe(testo({"4", "0", "7"}, a));
         AggiuntaOrdine::sostituisciSconti(ordine().getScontiPredefinitiRighe());
     }},
    {"other goods", 1, true,
     [](Agente &, quint32 a, quint32) {
         const auto riga = OrdineProva::rigaFuoriMagazzino(u"Posa"_s, a % 50);
         riga->setAliquotaIva(AggiuntaOrdine::getAliquotaFuoriMagazzino());
         ordine().setRigheFuoriMagazzino({riga});
         mostraTotali(ordine());
     }},
    {"save and open", 3, true,
     [](Agente &, quint32 a, quint32) {
         ordine().setStato(a % 3 == 0 ? Definizioni::ORDINE_STATO_COMPLETATO : Definizioni::ORDINE_STATO_BOZZA);
         ordine().salva();
         // The saved order is read by its id before apri lets the open one go, since arguments are
         // evaluated first.
         apri(Ordini::getFromId(ordine().getId()));
     }},
    {"copy", 1, true, [](Agente &, quint32, quint32) { Ordini::getDuplicaOrdine(ordine()); }},
    {"transform", 2, true,
     [](Agente &, quint32, quint32) {
         if (Ordini::isTrasformabile())
             Ordini::trasforma();
     }},
    {"save and leave", 2, true,
     [](Agente &, quint32 a, quint32) {
         ordine().setStato(a & 1 ? Definizioni::ORDINE_STATO_COMPLETATO : Definizioni::ORDINE_STATO_BOZZA);
         ordine().salva();
         apri(nullptr);
     }},
    {"leave", 1, true, [](Agente &, quint32, quint32) { apri(nullptr); }},
    {"correct a customer", 2, false,
     [](Agente &, quint32 a, quint32 b) {
         const auto cliente = Agente::getCliente(a);
         salvaSenzaControlli(*cliente, [b](Soggetto &suo) {
             // The lowest bit chooses the field and b / 2 the text: b = 5 sets the discounts to
             // "8", b = 4 empties the price list.
             b & 1 ? suo.setSconti(testo({"", "3", "8"}, b / 2)) : suo.setListino(testo({"L", "M", ""}, b / 2));
         });
         // The open order is given the corrected customer again; without an order only the
         // customer is saved.
         if (Ordini::getOrdine())
             Ordini::setCliente(*cliente);
     }},
    {"Update", 3, false, [](Agente &agente, quint32 a, quint32) { agente.aggiorna(1 + a % 1000); }},
    {"login", 3, false,
     [](Agente &agente, quint32 a, quint32 b) {
         QStringList altre = AziendaCasuale::getImpostazioni(a);
         altre.removeAll(u"CALCOLA_ORDINATI_ID=1"_s); // an open order goes on counting as it began
         // Takes up to four neighbouring settings and never the first. With ten settings and b =
         // 20 it starts at 1 + 20 % 9 = 3; near the end mid returns fewer. At least two must
         // remain, or the remainder would be by zero.
         agente.accedi(altre.mid(1 + b % (altre.size() - 1), 4).join(u' '));
     }},
    {"midnight", 1, false, [](Agente &agente, quint32, quint32) { agente.fuso.vai(FusoProva::DOMANI); }},
};
} // namespace passi
