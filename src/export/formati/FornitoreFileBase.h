#pragma once

#include "control/ciclo/FornitoreFile.h"

class Soggetto;

/// What the writers of export files share: the listener, the cleaning of names, the checks of agent and customer.
class FornitoreFileBase : public FornitoreFile
{
public:
    void setListener(const ProgressListenerPtr &listener) override { m_listener = listener; }
    QString getNomeFile(const std::shared_ptr<Ordine> &ordine) override { return pulisciNome(componiNome(*ordine)); }
    void esporta(const std::shared_ptr<Ordine> &ordine, const QString &file) override;
    QString getFormato() const override;

    /// Control characters and those that a file system refuses become "_".
    static QString pulisciNome(QString nome);

protected:
    virtual QString componiNome(const Ordine &ordine) = 0;
    virtual void scrivi(const Ordine &ordine, const QString &file) = 0;
    const ProgressListenerPtr &getListener() const { return m_listener; }

    /// These throw where there is none.
    static QString esigiAgente(const QString &codice);
    static std::shared_ptr<Soggetto> esigiCliente(const Ordine &ordine);

    static QString getNumero(const Ordine &ordine);
    /// A setting that holds the end of a line, which may be typed as \n and \r.
    static QString getFineRiga(QStringView chiave);
    /// In UTF-8, or in ASCII where the account asks for that.
    static void scriviConCodifica(const QString &file, const QString &testo);

private:
    ProgressListenerPtr m_listener;
};
