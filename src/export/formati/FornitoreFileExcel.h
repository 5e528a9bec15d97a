#pragma once

#include "export/formati/FornitoreFileBase.h"

/// The lines as a spreadsheet, in the standard columns or in the company's own.
class FornitoreFileExcel : public FornitoreFileBase
{
public:
    void setListener(const ProgressListenerPtr &) override { }

protected:
    QString componiNome(const Ordine &ordine) override;
    void scrivi(const Ordine &ordine, const QString &file) override;
};
