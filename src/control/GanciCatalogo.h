#pragma once

#include "common/processi/ProgressListener.h"
#include "database/DBObject.h"

class ArticoloOrdinabile;
class ImageDescriptor;
class Listino;
class OrdinazioneArticolo;
class Ordine;
class RigaOrdine;
class Sconto;
class Soggetto;
class SoggettoEmail;
class Sospeso;
class Visita;

/// What articles and customers ask of the open order, the prices, the catalogue's state, the captions and the senders.
/// The owners of those topics install themselves at start; until then the defaults answer for a device on which no
/// order is open.
struct GanciCatalogo
{
    /// A product's own check before a customer or an order is saved; it throws to refuse.
    std::function<void(DBObject &)> controllaSalvataggio = [](DBObject &) {};

    // the open order
    std::function<std::shared_ptr<Ordine>()> ordineCorrente = [] { return nullptr; };
    std::function<std::shared_ptr<Soggetto>()> clienteCorrente = [] { return nullptr; };
    std::function<std::shared_ptr<Soggetto>()> sedeCorrente = [] { return nullptr; };
    /// Makes the customer that of the open order, with the branch, price list, payment and discounts it brings along.
    std::function<void(const std::shared_ptr<Soggetto> &cliente)> setClienteOrdine =
        [](const std::shared_ptr<Soggetto> &) {};
    /// None: the order goes to the customer itself, and has been asked for its branch.
    std::function<void(const std::shared_ptr<Soggetto> &sede)> setSedeOrdine = [](const std::shared_ptr<Soggetto> &) {};
    std::function<QString()> listinoOrdine = [] { return QString(); }; ///< the open order's price-list code
    std::function<ListaDi<RigaOrdine>(bool espandiOmaggi)> righeOrdine = [](bool) { return ListaDi<RigaOrdine>(); };
    /// Quantity and free goods of an article in the open order, by its code (or id, when so counted).
    std::function<double(const QString &chiave)> quantitaOrdinata = [](const QString &) { return 0.0; };
    std::function<double(const QString &chiave)> prezzoArticolo = [](const QString &) { return 0.0; };
    std::function<std::shared_ptr<Visita>(Ordine &)> visitaOrdine;
    /// The company whose articles are ordered: for the open order when it has none, else for the next one.
    std::function<void(const QString &azienda)> setAziendaPreselezionata = [](const QString &) {};

    // order entry
    /// "" when a new order may be begun, else the text that says why not.
    std::function<QString()> isOrdinePossibile = [] { return QString(); };
    std::function<QString(const std::shared_ptr<ImageDescriptor> &, double quantita)> aggiungiAOrdine;
    std::function<void(const std::shared_ptr<Listino> &scelta)> setPrezzoListinoCorrente;
    std::function<QString()> codiceListinoCorrente = [] { return QString(); };

    // VAT rates
    std::function<double(const QString &codice, double predefinita)> aliquota =
        [](const QString &, double predefinita) { return predefinita; };

    // discount rules
    std::function<ListaDi<Sconto>(const QString &codice)> scontiQuantita = [](const QString &) {
        return ListaDi<Sconto>();
    };

    // the catalogue's state
    std::function<bool(const ImageDescriptor &)> isArticoloVarianti = [](const ImageDescriptor &) { return false; };
    std::function<QString(const QString &id, const QString &predefinito)> codiceDaId; ///< none: asks the database

    // captions: a template rendered for a record
    std::function<QString(const Sospeso &, const QString &modello)> interpretaSospeso;
    std::function<QString(const Visita &, const QString &modello)> interpretaVisita;
    std::function<QString(const Ordine &, const QString &modello)> interpretaOrdine;
    std::function<QString(const ArticoloOrdinabile &, const QString &separatore, int numero)> descrizioneVarianti;

    // sending
    /// One message with a file; "azienda" sends it to the company too.
    std::function<void(const ProgressListenerPtr &, const QString &file, const QString &oggetto, const QString &testo,
                       const std::shared_ptr<SoggettoEmail> &destinatario, bool azienda)>
        inviaFileSingolo = [](const ProgressListenerPtr &listener, const QString &, const QString &, const QString &,
                              const std::shared_ptr<SoggettoEmail> &, bool) { listener->errore(assente()); };
    std::function<void(const QString &file, const ProgressListenerPtr &, const QString &mime)> condividi =
        [](const QString &, const ProgressListenerPtr &listener, const QString &) { listener->errore(assente()); };
    /// Writes rows of texts as a spreadsheet and answers its file; the path comes without extension.
    std::function<QString(const QList<QStringList> &righe, const QString &percorsoSenzaEstensione)> scriviFoglio =
        [](const QList<QStringList> &, const QString &) -> QString { throw assente(); };

    // the download and the senders
    /// Articles were deleted: the next download has to bring them again.
    std::function<void()> articoliEliminati = [] {};
    /// The picture queue has nothing left to do.
    std::function<void()> fineSyncImmagini;
    /// Switches off what slows down the search in a large catalogue.
    std::function<void()> disattivaRicercaVeloce = [] {};

    // the device
    std::function<void(const QString &file)> apriFile = [](const QString &) {}; ///< with the system's application

    static GanciCatalogo &get() { return s_ganci; }

private:
    /// What a user reads who asks for something that this application can't do.
    static EccezioneUtente assente() { return EccezioneUtente(QStringLiteral("Estensione non installata")); }

    static GanciCatalogo s_ganci;
};
