#pragma once

#include "common/processi/ProgressListener.h"
#include "control/clienti/Allegato.h"

class Soggetto;

/// The documents that the company's server keeps in named groups: lists them, downloads them, opens and shares them.
/// Every operation ends with one call, of the listener or of the error function.
class GestoreAllegati
{
public:
    using FunzioneErrore = std::function<void(const Errore &)>;
    using Lista = QList<std::shared_ptr<Allegato>>;

    /// setDati gets a QStringList. The groups are the company's, whoever the customer is.
    static void getGruppiAsincrono(const Soggetto *cliente, const ProgressListenerPtr &listener);
    /// setDati gets a Lista.
    static void getAllegatiClienteAsincrono(const Soggetto *cliente, const QString &gruppo,
                                            const ProgressListenerPtr &listener);
    /// What the documents that were opened have left of an account. It goes with the account.
    static QStringList getCopie(const QString &suffisso);
    /// setDati gets the file's path. Each download of a company replaces the last one of that extension.
    static void downloadAllegato(const std::shared_ptr<Allegato> &allegato, const ProgressListenerPtr &listener);
    static void condividi(const std::shared_ptr<Allegato> &allegato, const FunzioneErrore &suErrore,
                          bool isEliminaDopo = true);
    static void apriUrl(const std::shared_ptr<Allegato> &allegato, const FunzioneErrore &suErrore);
    /// Shows a document, a picture, a text or an archive with the system's application for it. Other files are refused.
    static void apriFilePDF(const QString &file, const FunzioneErrore &suErrore);
};
