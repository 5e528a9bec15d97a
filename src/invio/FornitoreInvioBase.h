#pragma once

#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/ciclo/FornitoreInvio.h"

/// What all senders do alike: one outcome of each operation, the account held until then, and the files of an order.
/// A sender lives in a shared pointer.
class FornitoreInvioBase : public FornitoreInvio
{
public:
    QStringList getFileTemporanei() const override { return m_temporanei; }
    void invia(const std::shared_ptr<Ordine> &ordine) final;
    void setListener(const ProgressListenerPtr &listener) override { m_listener = listener; }
    void setVerbose(bool verbose) override { m_isVerbose = verbose; }
    bool isCloud() const override { return false; }
    void setSoloConservazione(bool) override { }

protected:
    struct Documenti
    {
        QStringList pdf; ///< one, unless it is missing
        QStringList esportati;
        QString diretto;
    };
    struct RichiestaDocumenti
    {
        /// Where the PDF goes; the export files lie beside it.
        std::function<QString()> getFilePDF;
        bool isPDFTemporaneo = true;
        bool isConDiretto = false;
        bool isAsincroniInCoda = false;
        Chiave errorePDF = MCatalogo::FORNITOREINVIOMAIL_ERRORE_PDF;
    };

    /// Does the work of invia. The listener takes the operation's outcome, as does an exception.
    virtual void inviaOrdine(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &fine) = 0;

    /// Starts an operation, and keeps this sender and the account until the listener that it gets has an outcome.
    void esegui(const std::function<void(const ProgressListenerPtr &fine)> &operazione);
    /// The listener of a step: what it has no function for goes on to the operation's.
    Esito getPasso(const ProgressListenerPtr &fine) const { return Esito(weak_from_this()).inoltra(fine); }
    /// The same for a step whose lines are technical.
    Esito getPassoTecnico(const ProgressListenerPtr &fine) const;
    /// Writes the PDF and the export files, and lists them as temporary. The listener hears all but their success.
    void scriviDocumenti(const std::shared_ptr<Ordine> &ordine, const RichiestaDocumenti &richiesta,
                         const ProgressListenerPtr &listener, const std::function<void(const Documenti &)> &poi);
    /// The files of an order that goes by mail.
    static RichiestaDocumenti getRichiestaPerMail(const std::shared_ptr<Ordine> &ordine);

    QStringList m_temporanei;
    bool m_isVerbose = false;

private:
    ProgressListenerPtr m_listener;
};
