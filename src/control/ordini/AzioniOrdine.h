#pragma once

#include "common/processi/ProgressListener.h"

class Ordine;
class QObject;
class SoggettoEmail;

/// What the user does with a whole order, from its form and from the list.
class AzioniOrdine
{
public:
    using Azione = std::function<void()>;
    using Conferma = std::function<void(const QString &domanda, const std::function<void(bool si)> &risposta)>;
    using RichiestaIndirizzo = std::function<void(const std::function<void(const QString &indirizzo)> &risposta)>;

    /// Throws the user's text where the order can't go as a quote.
    static void controllaPreventivo(const Ordine &ordine);
    /// Mails the order as a quote to its customer, or to an address that is asked for. An empty answer ends it without
    /// an outcome.
    static void inviaPreventivo(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &listener,
                                const RichiestaIndirizzo &chiediIndirizzo = {});
    static void inviaPreventivoInterno(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &listener,
                                       const SoggettoEmail &destinatario);
    /// Sends a saved order that waits, where the settings want that. The outcome is a popup, also when the screen has
    /// gone by then.
    static void inviaOrdineNascosto(QObject *vista, const std::shared_ptr<Ordine> &ordine);
    /// Hands the order's PDF to other applications.
    static void condividi(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &listener);

    /// A new draft with the same content. It becomes the open order, and isn't saved. A customer's leaves out what is
    /// no longer sold, and names it.
    static std::shared_ptr<Ordine> getDuplicaOrdine(const Ordine &ordine, QStringList *esclusi = nullptr);
    static bool isEliminabile(const Ordine *ordine);
    static void dopoEliminazioneOrdine(const Ordine &ordine);

    // The open order becomes a document of another type, and is saved
    static bool isTrasformabile();
    static void trasforma();

    /// Leaves the order's form: at once, or after asking whether to save. The form may know why to ask in any case.
    static void guiIndietro(const Ordine &ordine, const Azione &chiudi, const Conferma &chiedi,
                            const Azione &salvaEChiudi, bool isDaChiedere = false);
    /// An order that is no draft needs it only when it was changed.
    static bool isNecessarioSalvataggio(const Ordine &ordine);
    /// What the form has to say when it is shown again; "" for nothing.
    static QString getMessaggioTornaOrdine();

    /// False when the customer is to get a copy and has no address.
    static bool isEmailPresente(const Ordine *ordine);
    /// Stores the address as the customer's. Throws the user's text when it is refused.
    static void setEmailClienteThrowsError(const Ordine *ordine, const QString &indirizzo);
};
