#pragma once

#include "export/formati/FornitoreFileBase.h"

/// Our own file of records whose fields are parted by "|": header, customer, delivery site, lines.
class FornitoreFilePipe : public FornitoreFileBase
{
protected:
    QString componiNome(const Ordine &ordine) override;
    void scrivi(const Ordine &ordine, const QString &file) override;

private:
    QString m_codiceAgente;
};
