#pragma once

#include "export/formati/FornitoreFileBase.h"

/// A heading and a row for each line, both from the company's templates, separators included.
class FornitoreFileSimpleCSV : public FornitoreFileBase
{
protected:
    QString componiNome(const Ordine &ordine) override;
    void scrivi(const Ordine &ordine, const QString &file) override;
};
