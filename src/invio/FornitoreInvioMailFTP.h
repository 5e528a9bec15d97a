#pragma once

#include "invio/FornitoreInvioBase.h"
#include "invio/ftp/HelperFTP.h"

/// Puts an order's direct file on the company's FTP server, and then mails the order as FornitoreInvioMail2 does.
///
/// Two devices may number their orders alike: an order's first upload takes a name that is free there. It is noted
/// before, so that whatever becomes of this try, the later ones replace the same file.
class FornitoreInvioMailFTP : public FornitoreInvioBase
{
public:
    /// For the rest of this run of the application nothing is uploaded, and no mail error is forgiven.
    static void setSaltaFTP(bool salta) { s_isSaltaFTP = salta; }

    QStringList getFileTemporanei() const override { return m_mail ? m_mail->getFileTemporanei() : QStringList(); }
    void inviaFileSingolo(const QString &file, const QString &oggetto, const QString &testo,
                          const std::shared_ptr<SoggettoEmail> &destinatario, bool inviaAzienda = true) override;

protected:
    void inviaOrdine(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &fine) override;

private:
    struct Caricamento;

    void scrivi(const std::shared_ptr<Caricamento> &caricamento, const QString &nome, const ProgressListenerPtr &esito);
    void entra(const std::shared_ptr<Caricamento> &caricamento, const ProgressListenerPtr &esito);
    void cercaNome(const std::shared_ptr<Caricamento> &caricamento, const QString &semplice, int numero,
                   const ProgressListenerPtr &esito);
    void carica(const std::shared_ptr<Caricamento> &caricamento, const ProgressListenerPtr &esito);
    /// The client, with the listener of its next operation.
    HelperFTPPtr getFTP(const ProgressListenerPtr &esito) const;
    void inviaMail(const std::shared_ptr<Ordine> &ordine, bool isCaricato, const ProgressListenerPtr &fine);
    std::shared_ptr<FornitoreInvio> creaFornitoreMail(const ProgressListenerPtr &listener) const;

    HelperFTPPtr m_ftp;
    std::shared_ptr<FornitoreInvio> m_mail; ///< of the last order, once it has come so far

    static inline bool s_isSaltaFTP = false;
};
