#pragma once

#include "export/formati/FornitoreFileBase.h"

/// The order as a web-order feed for Ready Pro.
class FornitoreFileReadyPro : public FornitoreFileBase
{
protected:
    QString componiNome(const Ordine &ordine) override;
    void scrivi(const Ordine &ordine, const QString &file) override;
};
