#include "control/ordini/AzioniOrdine.h"

#include "common/HelperString.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/rete/HelperMail.h"
#include "common/testi/MCatalogo.h"
#include "control/GanciCatalogo.h"
#include "control/account/GestoreAccount.h"
#include "control/account/Modalita.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ciclo/FornitoreInvio.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ciclo/PonteGUI.h"
#include "control/clienti/SalvaSenzaControlli.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/CopiaDelCliente.h"
#include "control/ordini/FornitoreNumerazione.h"
#include "control/ordini/GestoreShare.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/ordini/RegoleOrdine.h"
#include "control/ordini/StatiOrdine.h"
#include "control/prezzi/GestoreSpedizione.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/ControlliOrdine.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QDateTime>
#include <QFile>
#include <QPointer>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

namespace {
QString getOggettoPreventivo(const Ordine &ordine)
{
    QString agente = Preferenze::getPreferenzaString(D::NOME_AGENTE);
    if (agente.isEmpty())
        agente = Preferenze::getPreferenzaString(D::CODICE_AGENTE_DANEA);
    return QStringList{M::m(T::ORDINEPDF_PREVENTIVO), QString::number(ordine.getNumeroOrdine()),
                       Preferenze::getPreferenzaString(D::NOME_DITTA), M::m(T::ORDINEPDF_AGENTE), agente}
        .join(u' ');
}

/// The customer, once it is clear that the order may go to him as a quote.
std::shared_ptr<Soggetto> getClientePreventivo(const Ordine *ordine)
{
    if (!ordine)
        throw EccezioneUtente(M::m(T::EMAILORDINE_ORDINE_NULLO));
    if (D::ORDINE_STATO_BOZZA != ordine->getStato() && Preferenze::getPreferenzaBoolean(D::INVIA_PREVENTIVO_SOLO_BOZZA))
        throw EccezioneUtente(M::m(T::INVIO_PREVENTIVO_NONBOZZA));
    std::shared_ptr<Soggetto> cliente = ordine->getCliente();
    if (!cliente)
        throw EccezioneUtente(M::m(T::ORDINE_CLIENTE_MANCANTE));
    return cliente;
}

SoggettoEmail getDestinatarioScritto(const QString &indirizzo)
{
    try {
        return {indirizzo, indirizzo};
    } catch (const Errore &) {
        throw EccezioneUtente(M::m(T::EMAIL_ERRATA));
    }
}

QString getFileDaCondividere()
{
    const OperazioniPianificateCatalogo *ciclo = OperazioniPianificateCatalogo::getInstance();
    const QString interna = GestoreAccount::getNomeCartellaUscita(GestoreAccount::getSuffisso());
    const QString cartella = ciclo ? HelperFile::getCartellaEsternaFallback(ciclo->getNomeCartella(), interna)
                                   : HelperFile::getSottocartellaInterna(interna);
    const QString predefinito = u"documentoApp.pdf"_s;
    return HelperFile::getPercorsoSicuro(cartella, Preferenze::getPreferenzaString(D::SHARE_NOME_ORDINE, predefinito),
                                         predefinito);
}

/// The type that the open order can become; none when it can't.
std::optional<QString> getTipoTrasformato()
{
    const std::shared_ptr<Ordine> ordine = OrdineCorrente::getOrdine();
    if (!ordine || !ordine->isSalvato())
        return {};
    const QStringList tipi = HelperString::cercaArrayPrimoElemento(ordine->getTipoDocumento(),
                                                                   Preferenze::getPreferenzaString(D::ORDINI_TRASFORMA))
                                 .value_or(QStringList());
    // A customer who orders for himself makes no invoices.
    const bool isAmmesso = !Modalita::isModalitaCliente() || tipi.value(1) == D::TIPODOCUMENTO_ORDINE;
    return tipi.size() < 2 || !isAmmesso ? std::nullopt : std::optional(tipi[1]);
}

/// Stock, packs and what is on offer can differ by the open order's type. Without types the settings would stay those
/// of this one when it is closed.
void seguiTipo(const QString &tipo)
{
    HelperDisponibilita::azzeraStimata(tipo);
    if (PreferenzeStatiche::tipiDocumentoAbilita)
        OrdineCorrente::modificatoTipoDocumento(tipo);
}

/// Its own, else the next one. Only when that is taken too is the counter rebuilt, which may leave a gap.
void trovaNumeroLibero(Ordine &ordine)
{
    const std::shared_ptr<FornitoreNumerazione> numerazione = OperazioniPianificateCatalogo::getFornitoreNumerazione();
    for (const bool isDaRicostruire : {false, true}) {
        if (numerazione->controllaNumero(&ordine))
            return;
        if (isDaRicostruire)
            numerazione->ripristinaNumerazione(ordine.getTipoDocumento(), ordine.getData());
        ordine.setNumeroOrdine(numerazione->getNuovoNumero(ordine.getTipoDocumento(), ordine.getData()));
    }
}

/// The customer has accepted the total of a completed document. Only shipping costs are new to him, where he was told
/// none.
void ricalcolaTrasformato(Ordine &ordine, const QString &tipoPrecedente)
{
    if (!ordine.isCompletatoSalvato())
        return ordine.ricalcola(false, true);
    const std::shared_ptr<GestoreSpedizione> &spedizione = PreferenzeStatiche::gestoreSpeseSpedizione;
    if (spedizione && ordine.getSpeseSpedizione() == 0 && !spedizione->isPerTipo(tipoPrecedente)
        && spedizione->isPerTipo(ordine.getTipoDocumento()))
        ordine.ricalcolaSpedizione();
}
} // namespace

void AzioniOrdine::controllaPreventivo(const Ordine &ordine)
{
    getClientePreventivo(&ordine);
}

void AzioniOrdine::inviaPreventivo(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &listener,
                                   const RichiestaIndirizzo &chiediIndirizzo)
{
    tenta(listener, [&] {
        const std::shared_ptr<Soggetto> cliente = getClientePreventivo(ordine.get());
        if (chiediIndirizzo && Preferenze::getPreferenzaBoolean(D::INVIA_PREVENTIVO_CHIEDI_MAIL)) {
            chiediIndirizzo([ordine, listener](const QString &indirizzo) {
                if (!indirizzo.isEmpty())
                    tenta(listener,
                          [&] { inviaPreventivoInterno(ordine, listener, getDestinatarioScritto(indirizzo)); });
            });
            return;
        }
        if (cliente->getEmail().isEmpty())
            throw EccezioneUtente(M::m(T::CLIENTE_EMAIL_MANCANTE));
        inviaPreventivoInterno(ordine, listener, {cliente->getDenominazione(), cliente->getEmail()});
    });
}

void AzioniOrdine::inviaPreventivoInterno(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &listener,
                                          const SoggettoEmail &destinatario)
{
    tenta(listener, [&] {
        // A folder of its own: the last quote may still be on its way.
        const auto cartella = std::make_shared<QTemporaryDir>(GestoreAccount::getCartellaUscita() + "/XXXXXX"_L1);
        if (!cartella->isValid())
            throw Errore(cartella->errorString());
        const QString file = HelperFile::getPercorsoSicuro(cartella->path(), M::m(T::ORDINEPDF_PREVENTIVO) + ".pdf"_L1,
                                                           u"Preventivo.pdf"_s);
        const QString oggetto = getOggettoPreventivo(*ordine);
        const bool isAncheAzienda = Preferenze::getPreferenzaBoolean(D::INVIA_PREVENTIVO_AZIENDA);
        const auto invia = [=] {
            const auto inviato = [cartella, listener] { listener->completato(); };
            FornitoreInvio::inviaFile(Esito().completato(inviato).inoltra(listener), file, oggetto, oggetto,
                                      std::make_shared<SoggettoEmail>(destinatario), isAncheAzienda);
        };
        GanciCatalogo::get().creaPDFOrdine(ordine, file, true, Esito().completato(invia).inoltra(listener));
    });
}

void AzioniOrdine::inviaOrdineNascosto(QObject *vista, const std::shared_ptr<Ordine> &ordine)
{
    if (!ordine || !StatiOrdine::isDaInviare(*ordine) || !PreferenzeStatiche::isOrdineInviaDirettamente
        || !FornitoreInvio::getDellAccount())
        return;
    const auto mostra = [vista = QPointer(vista)](const QString &testo) {
        PonteGUI::getInstance().popupOk(vista, testo);
    };
    const auto fallito = [mostra](const Errore &errore) {
        mostra(M::m(T::INVIO_ERRORE) + ": "_L1 + errore.messaggio());
    };
    const auto invia = [=] {
        const ProgressListenerPtr esito =
            Esito().completato([mostra] { mostra(M::m(T::INVIO_COMPLETATO)); }).errore(fallito);
        tenta(esito, [&] { GanciCatalogo::get().inviaOrdine(ordine, esito); });
    };
    if (!Preferenze::getPreferenzaBoolean(D::INVIO_RICHIEDI_DISPONIBILITA)
        && !Preferenze::getPreferenzaBoolean(D::INVIO_AVVISA_DISPONIBILITA)) {
        invia();
        return;
    }
    // The order goes by its id, which in another account is another company's order.
    const auto account = std::make_shared<TrasferimentoInCorso>();
    const ProgressListenerPtr controllo = Esito().completato([invia, account] { invia(); }).errore(fallito);
    tenta(controllo, [&] { HelperDisponibilita::controllaDisponibilita(controllo); });
}

void AzioniOrdine::condividi(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &listener)
{
    if (!ordine)
        return;
    tenta(listener, [&] {
        if (!ordine->getCliente())
            throw EccezioneUtente(M::m(T::CONDIVIDI_NO_CLIENTE));
        const QString file = getFileDaCondividere();
        QFile::remove(file);
        const ProgressListenerPtr fine = Esito().riferisci(listener, [file] { QFile::remove(file); });
        const ProgressListenerPtr pdf =
            Esito().completato([file, fine] { GestoreShare::share(file, fine, u"application/pdf"_s); }).inoltra(fine);
        tenta(pdf, [&] { GanciCatalogo::get().creaPDFOrdine(ordine, file, false, pdf); });
    });
}

std::shared_ptr<Ordine> AzioniOrdine::getDuplicaOrdine(const Ordine &ordine, QStringList *esclusi)
{
    RegoleOrdine::controllaOrdinePossibile();
    pugi::xml_document documento;
    const auto copia = std::make_shared<Ordine>();
    copia->getNuovoFromXML(ordine.toXMLCopia(documento));
    const QStringList nonInVendita = Modalita::isModalitaCliente() ? CopiaDelCliente::spoglia(*copia) : QStringList();
    if (esclusi)
        *esclusi = nonInVendita;

    const qint64 adesso = QDateTime::currentMSecsSinceEpoch();
    copia->setNumeroOrdine(
        OperazioniPianificateCatalogo::getFornitoreNumerazione()->getNuovoNumero(copia->getTipoDocumento(), adesso));
    copia->setStato(D::ORDINE_STATO_BOZZA);
    copia->setData(adesso);
    if (copia->getDataPrevista() < adesso)
        copia->setDataPrevista(0);
    if (copia->getDataFine() < adesso)
        copia->setDataFine(0);
    // Nobody has signed, sent or shipped this one.
    copia->setFirma1(u""_s);
    copia->setFirma2(u""_s);
    copia->setReinvia(false);
    copia->setStato3(u""_s);
    OrdineCorrente::setOrdine(copia);
    const QString listino = OrdineCorrente::getCodiceListinoCorrente();
    if (copia->isListinoDelCliente() && !listino.isEmpty())
        copia->setListinoDelCliente(listino); // under its new name: the company reads this as an order of today
    if (Modalita::isModalitaCliente())
        CopiaDelCliente::prezza(*copia);
    return copia;
}

bool AzioniOrdine::isEliminabile(const Ordine *ordine)
{
    return ordine
           && (!StatiOrdine::isAlmenoInviato(*ordine) || Preferenze::getPreferenzaBoolean(D::ELIMINA_ORDINI_INVIATI));
}

void AzioniOrdine::dopoEliminazioneOrdine(const Ordine &ordine)
{
    HelperDisponibilita::azzeraOrdinati();
    PreferenzeStatiche::mappaUltimiOrdini.reset();
    tenta([&ordine] {
        OperazioniPianificateCatalogo::getFornitoreNumerazione()->ripristinaNumerazione(ordine.getTipoDocumento(),
                                                                                        ordine.getData(), true);
    });
}

bool AzioniOrdine::isTrasformabile()
{
    return getTipoTrasformato().has_value();
}

void AzioniOrdine::trasforma()
{
    const std::optional<QString> tipo = getTipoTrasformato();
    if (!tipo)
        throw EccezioneUtente(u"Documento non trasformabile"_s);
    if (tipo->isEmpty())
        throw EccezioneUtente(u"Errore parametri trasformazione"_s);

    const std::shared_ptr<Ordine> ordine = OrdineCorrente::getOrdine();
    const QString precedente = ordine->getTipoDocumento();
    auto comEra = qScopeGuard([ordine, precedente, numero = ordine->getNumeroOrdine(), stato = ordine->getStato(),
                               isReinvia = ordine->isReinvia(), spese = ordine->getSpeseSpedizione(),
                               isManuali = ordine->isSpeseSpedizioneManuali(), totali = ordine->getCacheTotali()] {
        ordine->setTipoDocumento(precedente, false);
        tenta([&] { seguiTipo(precedente); }); // what throws in here ends the application
        ordine->setNumeroOrdine(numero);
        ordine->setStato(stato);
        ordine->setReinvia(isReinvia);
        ordine->setSpeseSpedizione(spese, true);
        ordine->setSpeseSpedizioneManuali(isManuali);
        ordine->setCacheTotali(totali);
        tenta([&] { ordine->ricalcola(ordine->isCompletatoSalvato(), true); });
    });
    ordine->setTipoDocumento(*tipo);
    seguiTipo(*tipo);
    if (D::ORDINE_STATO_BOZZA != ordine->getStato()) { // a draft is asked when it is completed
        if (const QString esaurito = ControlliOrdine(*ordine, false).controllaScorta(); !esaurito.isEmpty())
            throw EccezioneUtente(esaurito);
    }
    trovaNumeroLibero(*ordine);
    if (D::ORDINE_STATO_INVIATO == ordine->getStato()) {
        // Locked, it could never get the other delivery day without which it doesn't go.
        const bool isFermo = !ordine->isModificabile() && Preferenze::getPreferenzaBoolean(D::ORDINI_CONTROLLA_INVIO)
                             && !RegoleOrdine::controllaInviabile(*ordine).isEmpty();
        if (isFermo || Preferenze::getPreferenzaBoolean(D::ORDINI_TRASFORMA_MODIFICABILE))
            ordine->setStato(D::ORDINE_STATO_COMPLETATO);
        else
            ordine->setReinvia(true);
    }
    ricalcolaTrasformato(*ordine, precedente);
    // A draft is checked as it is completed.
    const QString rifiuto =
        ordine->isCompletatoSalvato() ? ControlliOrdine(*ordine, false).controllaCompletato(precedente) : u""_s;
    if (!rifiuto.isEmpty())
        throw EccezioneUtente(rifiuto);
    ordine->salva();
    comEra.dismiss();
}

void AzioniOrdine::guiIndietro(const Ordine &ordine, const Azione &chiudi, const Conferma &chiedi,
                               const Azione &salvaEChiudi, bool isDaChiedere)
{
    if (!isDaChiedere && !isNecessarioSalvataggio(ordine)) {
        AntiCRASH::dopoUscitaSenzaModifiche();
        chiudi();
        return;
    }
    const Chiave domanda =
        PreferenzeStatiche::tipiDocumentoAbilita ? T::ORDINE_VUOI_SALVARE_DOCUMENTO : T::ORDINE_VUOI_SALVARE;
    chiedi(M::m(domanda), [chiudi, salvaEChiudi](bool si) {
        if (si)
            return salvaEChiudi();
        AntiCRASH::concludi(); // a "no" by mistake is undone from the older copy, which must then be whole
        AntiCRASH::eliminaOrdineTemporaneo();
        chiudi();
    });
}

bool AzioniOrdine::isNecessarioSalvataggio(const Ordine &ordine)
{
    // A draft that was only looked at too: until somebody completes it, it never goes out.
    return !ordine.isCompletatoSalvato() || StatiOrdine::isCambiato(ordine);
}

QString AzioniOrdine::getMessaggioTornaOrdine()
{
    const std::shared_ptr<Ordine> ordine = OrdineCorrente::getOrdine();
    if (!ordine || !Preferenze::getPreferenzaBoolean(D::ORDINE_TORNA_VERIFICA_DISPONIBILITA))
        return u""_s;
    const ListaDi<RigaOrdine> righe = HelperDisponibilita::getRigheIndisponibili(ordine.get());
    if (righe.isEmpty())
        return u""_s;
    const auto prima =
        std::ranges::find_if(righe, [](const auto &riga) { return !riga->getCodiceArticolo().isEmpty(); });
    return HelperString::rimpiazzaPrimo(M::m(T::ORDINE_ARTICOLI_INDISPONIBILI), "[code]"_L1,
                                        prima == righe.end() ? u""_s : (*prima)->getCodiceArticolo());
}

bool AzioniOrdine::isEmailPresente(const Ordine *ordine)
{
    if (!ordine || D::ORDINE_STATO_BOZZA == ordine->getStato()
        || !Preferenze::getPreferenzaBoolean(D::ORDINE_PROPONI_EMAIL_CLIENTE)
        || Preferenze::getPreferenzaBoolean(D::EMAIL_IGNORA_CLIENTE))
        return true;
    const std::shared_ptr<Soggetto> cliente = ordine->getCliente();
    return !cliente || !cliente->getEmail().isEmpty();
}

void AzioniOrdine::setEmailClienteThrowsError(const Ordine *ordine, const QString &indirizzo)
{
    if (!ordine || indirizzo.isEmpty())
        return;
    HelperMail::controllaIndirizzoMail(indirizzo);
    if (const std::shared_ptr<Soggetto> cliente = ordine->getCliente())
        salvaSenzaControlli(*cliente, [&indirizzo](Soggetto &modificato) { modificato.setEmail(indirizzo); });
}
