#include "control/ordini/OrdineCorrente.h"

#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/eccezioni/GestoreEccezioni.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/AnnuncioRicarica.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/TestoSql.h"
#include "control/clienti/SediCliente.h"
#include "control/descrizioni/DescrizioniClienti.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/CondizioniOrdini.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/ListinoSparito.h"
#include "control/ordini/PaginaAnteprima.h"
#include "control/prezzi/HelperSconto.h"
#include "control/scarico/RegoleSync.h"
#include "objects/articoli/Listino.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"
#include "objects/ordini/Spedizione.h"
#include "objects/ordini/TipoPagamento.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using P = PreferenzeStatiche;
using T = MCatalogo;

namespace {
struct OrdineAperto
{
    std::shared_ptr<Ordine> ordine;
    std::optional<QStringList> listiniConsentiti; ///< none: all
    QString listinoSparito; ///< the order's own, when the company has given it up
    QString listinoSostituto; ///< by which goods are added then
    QString aziendaPreselezionata;
    QList<PaginaAnteprima> anteprima;
};

OrdineAperto &aperto()
{
    static DellAccount<OrdineAperto> stato;
    // While its database and its settings are still there: what was not saved stays with them as a crash copy.
    static const int chiusura = AnnuncioRicarica::ascolta(FaseRicarica::ChiusuraAccount, [](unsigned) {
        AntiCRASH::concludi();
        stato.svuota();
        AggiuntaOrdine::setOrdineCorrente(nullptr);
    });
    Q_UNUSED(chiusura)
    return stato;
}

/// What the order's lines take from the customer, and the order itself doesn't store.
void seguiCliente(const Soggetto *cliente)
{
    AggiuntaOrdine::setAliquotaCliente(cliente ? cliente->getAliquota() : qQNaN());
    aperto().listiniConsentiti.reset();
    if (cliente && P::isListiniAbilitati && P::isListiniMultipliCliente && !cliente->getListino().isEmpty())
        aperto().listiniConsentiti = cliente->getListino().split(u',');
}

/// Takes from an order what it has from a customer who leaves it.
void dimenticaCliente(Ordine &ordine)
{
    if (ordine.isNotaDelCliente())
        ordine.setNota(u""_s);
    aperto().listinoSparito.clear();
    ordine.setIdSede({});
    ordine.setScontiPredefinitiRighe(u""_s);
    ordine.setFirma1(u""_s); // his hand binds nobody else
    ordine.setFirma2(u""_s);
    if (P::isListiniAbilitati)
        ordine.setListino(u""_s);
}

void scegliSedePredefinita(Ordine &ordine, const Soggetto &cliente)
{
    if (!Preferenze::getPreferenzaBoolean(D::SEDI_IMPOSTA_PREDEFINITA))
        return;
    for (const std::shared_ptr<Soggetto> &sede : SediCliente::getSedi(cliente, false)) {
        if (sede->getGruppo() == "default"_L1)
            ordine.setIdSede(sede->getId());
    }
}

void proponiScontiRighe(const std::shared_ptr<Ordine> &ordine, bool daCapo)
{
    if (!Preferenze::getPreferenzaBoolean(D::ORDINE_SCONTO_PREDEFINITO_VISIBILE))
        return;
    if (daCapo)
        ordine->setScontiPredefinitiRighe(u""_s);
    ordine->setScontiPredefinitiRighe(AggiuntaOrdine::getScontiPredefinitiRighe(ordine));
}

QString getUltimoPagamento(const Ordine &ordine)
{
    CondizioniOrdini condizioni;
    condizioni.e(u"tipopagamento <> '' AND cliente = ? AND id <> ?"_s, {ordine.getIdCliente(), ordine.getId()});
    if (P::isMultiazienda)
        condizioni.e(u"azienda = ?"_s, {ordine.getAzienda()});
    const std::shared_ptr<Ordine> ultimo = condizioni.getUltimo();
    return ultimo ? ultimo->getTipoPagamento() : u""_s;
}

/// The payment that an order's customer brings along, "" for none.
QString getPagamentoDelCliente(const Ordine &ordine)
{
    const std::shared_ptr<Soggetto> cliente = ordine.getCliente();
    if (!cliente)
        return u""_s;
    const QString ultimo =
        Preferenze::getPreferenzaBoolean(D::PAGAMENTI_RICORDA_ULTIMO) ? getUltimoPagamento(ordine) : QString();
    return ultimo.isEmpty() ? cliente->getPagamento() : ultimo;
}

/// Another customer or company: the payment that the former one brought goes with him. One that was picked stays where
/// the new one brings none, and where there was no former one.
void seguiPagamento(Ordine &ordine, bool isPrimo)
{
    const QString suo = getPagamentoDelCliente(ordine);
    const bool isScelto = !ordine.getTipoPagamento().isEmpty() && !ordine.isPagamentoProposto();
    const bool isResta = isScelto && (isPrimo || suo.isEmpty());
    OrdineCorrente::setPagamentoSconto(ordine, isResta ? ordine.getTipoPagamento() : suo, !isResta);
}

/// A method from the list is one that the order's price list has, at the cost that it has there.
void seguiSpedizione(Ordine &ordine)
{
    if (!ordine.isSpedizioneScelta())
        return;
    ListaDi<Spedizione> modi = Spedizione::getSpedizioni(OrdineCorrente::getCodiceListinoCorrente());
    modi.removeIf([&ordine](const auto &modo) { return modo->getCodice() != ordine.getSpedizione(); });
    const std::optional<double> costo = ordine.getCostoDelMetodo();
    if (modi.isEmpty())
        ordine.cambiaSpedizione(u""_s, false);
    else if (costo && std::ranges::find(modi, *costo, &Spedizione::getCostofisso) == modi.end())
        OrdineCorrente::setSpedizione(ordine, *modi.first());
}

/// Gives the lines today's VAT rates, by which they will be invoiced. True when one had another.
bool seguiAliquote(const Ordine &ordine)
{
    const ListaDi<RigaOrdine> righe = ordine.getRigheTutte(false);
    QStringList articoli;
    for (const std::shared_ptr<RigaOrdine> &riga : righe)
        articoli += riga->getIdArticolo();
    const QHash<QString, double> aliquote = ResolverGenerico::getInstance().getNumeri(
        u"SELECT id, aliquotaiva FROM articoli WHERE id IN (SELECT CAST(value AS INTEGER) FROM json_each(?))"_s,
        {TestoSql::getElenco(articoli)});
    bool isAltra = false;
    for (const std::shared_ptr<RigaOrdine> &riga : righe) {
        const bool isDigitata = riga->isFuoriMagazzino() && riga->getAccordo().isEmpty();
        const double altrimenti = isDigitata ? P::aliquotaIvaDefault : riga->getAliquotaIva();
        const double aliquota = AggiuntaOrdine::getAliquotaOppure(aliquote.value(riga->getIdArticolo(), altrimenti));
        isAltra |= aliquota != riga->getAliquotaIva();
        riga->setAliquotaIva(aliquota);
    }
    return isAltra;
}

/// Chooses the stock that counts for a document type, "" for no document. True when that is another one.
bool seguiScorta(const QString &tipo)
{
    const uint campo = Preferenze::getPreferenzaUInt(D::DISPONIBILITA_SEDE_CAMPO);
    if (campo == 0)
        return false;
    const QStringList tipiConAltraScorta =
        HelperString::getArrayBidimensionale(Preferenze::getPreferenzaString(D::DISPONIBILITA_SEDE_TIPIDOCUMENTO))
            .value(0);
    const bool isAltra = P::isNascondiIndisponibili && !tipo.isEmpty() && tipiConAltraScorta.contains(tipo);
    const QString scorta = !isAltra ? u"disponibilita"_s : campo == 1 ? u"numerico1"_s : u"numerico2"_s;
    return std::exchange(P::nascondiIndisponibiliCampo, scorta) != scorta;
}

bool isListinoOfferto(const Listino &listino)
{
    const QString &codice = listino.getCodice();
    if (P::isListiniBloccati && !codice.isEmpty()) {
        return codice == OrdineCorrente::getCodiceListinoCorrente()
               || (P::isListiniMostraScontiQuantita && Listino::CODICE_SCONTO_QUANTITA == codice);
    }
    const auto isChiamato = [&listino](Chiave testo) { return listino.getDescrizione() == M::m(testo); };
    if (isChiamato(T::IMAGE_DESCRIPTOR_PREZZO_STANDARD))
        return Preferenze::getPreferenzaBoolean(D::LISTINI_MOSTRA_STANDARD);
    if (isChiamato(T::IMAGE_DESCRIPTOR_PREZZO_MINIMO) || isChiamato(T::IMAGE_DESCRIPTOR_PREZZO_MASSIMO))
        return !Modalita::isModalitaCliente(); // who would pay the smallest size's price for the largest
    const std::optional<QStringList> &consentiti = aperto().listiniConsentiti;
    return !P::isListiniMultipliCliente || listino.isUltimoPagato() || Listino::CODICE_COSTO_ULTIMO == codice
           || (consentiti && consentiti->contains(codice));
}
} // namespace

std::shared_ptr<Ordine> OrdineCorrente::getOrdine()
{
    return aperto().ordine;
}

void OrdineCorrente::setOrdine(std::shared_ptr<Ordine> ordine)
{
    const std::shared_ptr<Soggetto> cliente = ordine ? ordine->getCliente() : nullptr;
    aperto().ordine = ordine;
    aperto().listinoSparito.clear();
    if (!ordine) {
        aperto().anteprima.clear();
        AggiuntaOrdine::setOrdineCorrente(nullptr);
    }
    if (P::tipiDocumentoAbilita)
        P::inizializza(P::MOTIVO_TIPO_DOCUMENTO);
    seguiCliente(cliente.get());
    Articoli::svuotaCache(seguiScorta(getTipoDocumento(ordine.get())));
    HelperDisponibilita::azzeraStimata(ordine ? ordine->getTipoDocumento() : D::TIPODOCUMENTO_ORDINE.toString());
    tenta(&OrdineCorrente::lasciaListinoSparito); // by the settings of its type
}

std::shared_ptr<Soggetto> OrdineCorrente::getUtente()
{
    return Modalita::isModalitaCliente() ? ResolverGenerico::getInstance().getOggetto<Soggetto>(u"1"_s) : nullptr;
}

bool OrdineCorrente::nuovoOrdine(const ProgressListenerPtr &listener, const QString &tipoDocumento)
{
    const std::shared_ptr<Soggetto> utente = getUtente();
    if (Modalita::isModalitaCliente() && !utente) {
        if (listener)
            listener->popupOk(M::m(T::MODALITA_CLIENTE_NON_INSERITO));
        return false;
    }
    const auto ordine = std::make_shared<Ordine>();
    if (!tipoDocumento.isEmpty() && !utente)
        ordine->setTipoDocumento(tipoDocumento);
    setOrdine(ordine);
    if (const QString azienda = std::exchange(aperto().aziendaPreselezionata, {}); !azienda.isEmpty())
        ordine->setAzienda(azienda);
    if (utente)
        setCliente(*utente);
    return true;
}

std::shared_ptr<Soggetto> OrdineCorrente::getCliente()
{
    return aperto().ordine ? aperto().ordine->getCliente() : nullptr;
}

void OrdineCorrente::setCliente(const Soggetto &scelto)
{
    const std::shared_ptr<Ordine> ordine = getOrdine();
    if (!ordine)
        return;
    const std::shared_ptr<Soggetto> precedente = ordine->getCliente();
    const bool isNuovo = !precedente || precedente->getId() != scelto.getId();
    const QString listinoPrecedente = getCodiceListinoCorrente();
    AggiuntaOrdine::ricordaAccordi();
    if (precedente && isNuovo)
        dimenticaCliente(*ordine);
    if (isNuovo)
        scegliSedePredefinita(*ordine, scelto);
    ordine->setCliente(&scelto);
    const std::shared_ptr<Soggetto> attuale = ordine->getCliente(); // he may have been read before the last download
    const Soggetto &cliente = attuale ? *attuale : scelto;

    if (ordine->getNota().isEmpty())
        ordine->setNotaDelCliente(
            cliente.getCampoNumero(int(Preferenze::getPreferenzaUInt(D::ORDINE_NOTA_DA_LIBERO_CLIENTE))));
    seguiCliente(&cliente);
    const bool isDaScegliere = aperto().listiniConsentiti && aperto().listiniConsentiti->size() > 1;
    if (P::isListiniAbilitati && !isDaScegliere)
        ordine->setListinoDelCliente(cliente.getListino());
    proponiScontiRighe(ordine, false);
    if (isNuovo || (ordine->getTipoPagamento().isEmpty() && !ordine->isSalvato()))
        seguiPagamento(*ordine, !precedente);
    if (isNuovo)
        seguiAliquote(*ordine);
    AntiCRASH::dopoModificaTestata();
    Articoli::svuotaCache(false);
    if (isNuovo || getCodiceListinoCorrente() != listinoPrecedente) {
        seguiSpedizione(*ordine);
        AggiuntaOrdine::riprezzaRighe(isNuovo);
    }
}

void OrdineCorrente::setListino(const QString &codice)
{
    const std::shared_ptr<Ordine> ordine = getOrdine();
    if (!ordine)
        return;
    const bool isAltro = ordine->getListino() != codice || getCodiceListinoCorrente() != codice;
    if (isAltro)
        AggiuntaOrdine::ricordaAccordi();
    aperto().listinoSparito.clear(); // whoever chooses it now means it
    ordine->setListino(codice);
    ListaDi<RigaOrdine> righe = ordine->getRighe(false);
    if (!isAltro) { // the customer may have got it since: lines then have another, which nobody chose for them
        righe.removeIf([&codice](const std::shared_ptr<RigaOrdine> &riga) {
            return riga->getListino() == codice || riga->getAccordo().isEmpty() // those from the history don't tell
                   || !Accordo::di(*riga, codice).listino.isEmpty();
        });
        if (righe.isEmpty())
            return;
    }
    Articoli::svuotaCache(false);
    seguiSpedizione(*ordine);
    AggiuntaOrdine::riprezza(righe);
}

void OrdineCorrente::lasciaListinoSparito()
{
    OrdineAperto &stato = aperto();
    const std::shared_ptr<Ordine> ordine = stato.ordine;
    if (!ordine || RegoleSync::isSync())
        return;
    if (const auto cliente = ordine->getCliente(); cliente && cliente->isNascosto())
        tenta([&] { ListinoSparito::seguiNuovoCodice(*cliente); }); // a full disk can't write it
    seguiCliente(ordine->getCliente().get()); // a download may have changed his VAT rate, or renamed his lists
    const QString prima = getCodiceListinoCorrente(), listino = ordine->getListino();
    stato.listinoSostituto = getCodiceListinoNonFissato(ordine.get());
    const bool isDaLasciare = !listino.isEmpty() && listino != stato.listinoSostituto
                              && ListinoSparito::isSparito(*ordine, stato.listinoSostituto, stato.listiniConsentiti);
    stato.listinoSparito = isDaLasciare ? listino : QString();
    const bool isAccettato = ordine->isCompletatoSalvato(); // at its rates, and also what cost nothing
    const bool isAltroListino = getCodiceListinoCorrente() != prima;
    if (isAltroListino)
        Articoli::svuotaCache(false);
    if (isAltroListino && !isAccettato && !ordine->isFirmato())
        seguiSpedizione(*ordine);
    if (!isAccettato && (seguiAliquote(*ordine) || isAltroListino))
        ordine->ricalcola(false, true);
    if (listino.isEmpty())
        return;
    ListaDi<RigaOrdine> regalate = ordine->getRighe(false);
    regalate.removeIf([&](const auto &riga) { return riga->getPrezzo() != 0 || (isAccettato && riga->isSalvato()); });
    if (!regalate.isEmpty())
        AggiuntaOrdine::riprezza(regalate);
}

bool OrdineCorrente::isListinoDaRiscegliere()
{
    const OrdineAperto &stato = aperto();
    const bool isSceglibile = stato.listiniConsentiti && !P::isListiniBloccati && !P::isListiniAbilitatiNascosti;
    return isSceglibile && stato.ordine && stato.ordine->isModificabile() && !stato.ordine->getListino().isEmpty()
           && getCodiceListinoCorrente().isEmpty()
           && !filtraListiniString(Listino::getCodiciListiniGenerici()).isEmpty();
}

std::shared_ptr<Soggetto> OrdineCorrente::getSede()
{
    return aperto().ordine ? aperto().ordine->getSede() : nullptr;
}

std::shared_ptr<Soggetto> OrdineCorrente::getSede(const Ordine &ordine)
{
    return ordine.getSede();
}

void OrdineCorrente::setSede(const std::shared_ptr<Soggetto> &sede)
{
    const std::shared_ptr<Ordine> ordine = getOrdine();
    if (!ordine)
        return GestoreEccezioni::gestisciEccezioneNascosta(u"Ordine nullo in Ordini.setSede"_s);
    if (!sede)
        ordine->setSegnalatoSedi(true);
    ordine->setIdSede(sede ? sede->getId() : QString());
    AntiCRASH::dopoModificaTestata();
}

QString OrdineCorrente::getDescrizioneSede()
{
    if (!aperto().ordine)
        return u""_s;
    if (const std::shared_ptr<Soggetto> sede = getSede())
        return DescrizioniClienti::interpretaSede(*sede);
    const bool isDaChiedere =
        Preferenze::getPreferenzaBoolean(D::SEDI_SEGNALA_NULLA) && !aperto().ordine->isSegnalatoSedi();
    return isDaChiedere ? u""_s : M::m(T::SEDE_NESSUNA);
}

void OrdineCorrente::setAzienda(const QString &azienda)
{
    const std::shared_ptr<Ordine> ordine = getOrdine();
    if (!ordine)
        return;
    const QString precedente = ordine->getAzienda();
    ordine->setAzienda(azienda);
    proponiScontiRighe(ordine, precedente != azienda);
    if (precedente != azienda && Preferenze::getPreferenzaBoolean(D::PAGAMENTI_RICORDA_ULTIMO))
        seguiPagamento(*ordine, precedente.isEmpty());
}

void OrdineCorrente::setAziendaPreselezionata(const QString &azienda)
{
    const bool isSubito = aperto().ordine && aperto().ordine->getAzienda().isEmpty();
    aperto().aziendaPreselezionata = isSubito ? QString() : azienda;
    if (isSubito)
        setAzienda(azienda);
}

QString OrdineCorrente::getInsegnaSoggetto()
{
    const std::shared_ptr<Soggetto> cliente = P::isFiltraInsegna ? getCliente() : nullptr;
    return cliente ? cliente->getGruppo() : u""_s;
}

QString OrdineCorrente::getPagamento()
{
    const std::shared_ptr<Ordine> ordine = getOrdine();
    if (!ordine)
        return u""_s;
    const QString &codice = ordine->getTipoPagamento();
    return codice.isEmpty() && !ordine->isSalvato() ? getPagamentoDelCliente(*ordine) : codice;
}

void OrdineCorrente::setPagamentoSconto(Ordine &ordine, const QString &codice, bool isProposto)
{
    const QString precedente = ordine.getTipoPagamento();
    ordine.setTipoPagamento(codice);
    ordine.setPagamentoProposto(isProposto && !codice.isEmpty());
    const bool isLoStesso = ordine.getTipoPagamento() == precedente;
    // A draft of an older database doesn't tell where its percentage is from, but nobody types one that he can't see.
    const bool isVisibile = P::isScontoPercentuale && !Modalita::isModalitaCliente();
    const bool isDigitato = isVisibile && !ordine.isScontoDelPagamento();
    const std::shared_ptr<TipoPagamento> tipo = TipoPagamento::getTipoPagamento(codice);
    if (!P::isScontiPagamento || (isDigitato && (isLoStesso || !tipo)))
        return;
    // Where orders have no percentage to choose, the only discount is the one that the company gave the customer.
    const std::shared_ptr<Soggetto> cliente = P::isScontoPercentuale ? nullptr : ordine.getCliente();
    const bool isConcesso = tipo && (P::isScontoPercentuale || (cliente && cliente->getPagamento() == codice));
    ordine.setScontoDelPagamento(isConcesso ? HelperSconto::getSconto(tipo->getSconti()) : 0);
}

void OrdineCorrente::setSpedizione(Ordine &ordine, const Spedizione &modo)
{
    const bool isConCosto = Preferenze::getPreferenzaBoolean(D::SPESE_SPEDIZIONE_ABILITATE)
                            && Preferenze::getPreferenzaBoolean(D::SPEDIZIONI_IMPOSTA_COSTO);
    ordine.cambiaSpedizione(modo.getCodice(), true, isConCosto ? std::optional(modo.getCostofisso()) : std::nullopt);
}

QString OrdineCorrente::getScontiCliente()
{
    const std::shared_ptr<Soggetto> cliente = getCliente();
    return cliente ? cliente->getSconti() : u""_s;
}

double OrdineCorrente::getScontoClienteLegacy()
{
    return HelperSconto::getSconto(getScontiCliente());
}

QString OrdineCorrente::getScontiPredefinitiRighe()
{
    return aperto().ordine ? aperto().ordine->getScontiPredefinitiRighe() : u""_s;
}

QString OrdineCorrente::getCodiceListinoCorrente(const Ordine *ordine)
{
    const OrdineAperto &stato = aperto();
    const Ordine *suo = ordine ? ordine : stato.ordine.get();
    const QString listino = suo ? suo->getListino() : u""_s;
    return !listino.isEmpty() && listino == stato.listinoSparito ? stato.listinoSostituto : listino;
}

QString OrdineCorrente::getCodiceListinoNonFissato(const Ordine *ordine)
{
    const std::shared_ptr<Soggetto> cliente = ordine ? ordine->getCliente() : getCliente();
    if (!cliente || cliente->getListino().isEmpty())
        return P::listinoDefault;
    if (!P::isListiniMultipliCliente || !cliente->getListino().contains(u','))
        return cliente->getListino();
    // An agent chooses; a customer who doesn't gets the first.
    return Modalita::isModalitaCliente() ? cliente->getListino().split(u',', Qt::SkipEmptyParts).value(0, u""_s)
                                         : u""_s;
}

ListaDi<Listino> OrdineCorrente::filtraListini(const ListaDi<Listino> &listini)
{
    ListaDi<Listino> offerti = listini;
    offerti.removeIf([](const std::shared_ptr<Listino> &listino) { return !listino || !isListinoOfferto(*listino); });
    return offerti;
}

QStringList OrdineCorrente::filtraListiniString(const QStringList &codici)
{
    QStringList offerti = codici;
    if (const std::optional<QStringList> &consentiti = aperto().listiniConsentiti)
        offerti.removeIf([&consentiti](const QString &codice) { return !consentiti->contains(codice); });
    return offerti;
}

ListaDi<RigaOrdine> OrdineCorrente::getRigheAttuali()
{
    return aperto().ordine ? aperto().ordine->getRighe(false) : ListaDi<RigaOrdine>();
}

double OrdineCorrente::getQuantitaOrdinata(const QString &chiave)
{
    return aperto().ordine ? aperto().ordine->getQuantitaOrdinataCodice(chiave) : 0;
}

double OrdineCorrente::getPrezzoArticolo(const QString &chiave)
{
    return aperto().ordine ? aperto().ordine->getPrezzoOrdinatoCodice(chiave) : 0;
}

int OrdineCorrente::getTotalePezzi()
{
    return aperto().ordine ? HelperNumber::getIntRigoroso(aperto().ordine->getTotalePezzi()) : 0;
}

QString OrdineCorrente::getTipoDocumento(const Ordine *ordine)
{
    return ordine ? ordine->getTipoDocumento() : u""_s;
}

QString OrdineCorrente::getTipoDocumentoCorrente()
{
    return getTipoDocumento(aperto().ordine.get());
}

void OrdineCorrente::modificatoTipoDocumento(const QString &tipo)
{
    P::inizializza(P::MOTIVO_TIPO_DOCUMENTO);
    seguiScorta(tipo.isEmpty() ? D::TIPODOCUMENTO_ORDINE.toString() : tipo);
    Articoli::svuotaCache(true);
}

QList<PaginaAnteprima> &OrdineCorrente::anteprima()
{
    return aperto().anteprima;
}
