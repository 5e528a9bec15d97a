#pragma once

#include "export/formati/FornitoreFileBase.h"

/// One "TES" record and a "RIG" record for each line, of 29 fields each, for eSOLVER.
class FornitoreFileEsolver : public FornitoreFileBase
{
protected:
    QString componiNome(const Ordine &ordine) override;
    void scrivi(const Ordine &ordine, const QString &file) override;
};
