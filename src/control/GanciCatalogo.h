#pragma once

#include "common/processi/ProgressListener.h"
#include "database/DBObject.h"

class Ordine;

/// What records and rules ask of the floors above them: the senders and the documents. Those install
/// themselves at start; until then whoever asks is told that it can't be done.
struct GanciCatalogo
{
    /// Sends orders and visits, and marks each one that has arrived.
    std::function<void(const ListaDi<DBObject> &, const ProgressListenerPtr &)> inviaOggetti =
        [](const ListaDi<DBObject> &, const ProgressListenerPtr &listener) { listener->errore(assente()); };
    /// The same for one order, in the background.
    std::function<void(const std::shared_ptr<Ordine> &, const ProgressListenerPtr &)> inviaOrdine =
        [](const std::shared_ptr<Ordine> &, const ProgressListenerPtr &listener) { listener->errore(assente()); };
    /// Writes an order's PDF into a file, and ends with completato. A quote has its own title and shows no commission.
    std::function<void(const std::shared_ptr<Ordine> &, const QString &file, bool isPreventivo,
                       const ProgressListenerPtr &)>
        creaPDFOrdine = [](const std::shared_ptr<Ordine> &, const QString &, bool,
                           const ProgressListenerPtr &listener) { listener->errore(assente()); };
    /// Writes rows of texts as a spreadsheet and answers its file; the path comes without extension.
    std::function<QString(const QList<QStringList> &righe, const QString &percorsoSenzaEstensione)> scriviFoglio =
        [](const QList<QStringList> &, const QString &) -> QString { throw assente(); };

    static GanciCatalogo &get() { return s_ganci; }

    /// What a user reads who asks for something that this application can't do.
    static EccezioneUtente assente() { return EccezioneUtente(QStringLiteral("Estensione non installata")); }

private:
    static GanciCatalogo s_ganci;
};
