#pragma once

#include "export/formati/FornitoreFileBase.h"

/// Code, quantity and note of each line, in columns of fixed width.
class FornitoreFileSimpleTXT : public FornitoreFileBase
{
protected:
    QString componiNome(const Ordine &ordine) override;
    void scrivi(const Ordine &ordine, const QString &file) override;
};
