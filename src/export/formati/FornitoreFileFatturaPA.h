#pragma once

#include "export/formati/FornitoreFileBase.h"

/// The order as an Italian electronic invoice, version 1.2 between private parties. It travels with the order: nothing
/// is sent to the tax authority.
class FornitoreFileFatturaPA : public FornitoreFileBase
{
public:
    QString getNomeFile(const std::shared_ptr<Ordine> &ordine) override;
    void rinominato(const QString &nome) override { m_nomeFile = nome; }

protected:
    QString componiNome(const Ordine &ordine) override;
    void scrivi(const Ordine &ordine, const QString &file) override;

private:
    QString m_nomeFile; ///< the attachment names the file that it is in
};
