#pragma once

#include "export/formati/FornitoreFileBase.h"

/// The lines as rows of five fields parted by tabs, for Sicilware.
class FornitoreFileSicilware : public FornitoreFileBase
{
protected:
    QString componiNome(const Ordine &ordine) override;
    void scrivi(const Ordine &ordine, const QString &file) override;
};
