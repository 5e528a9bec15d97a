#pragma once

#include "export/formati/FornitoreFileBase.h"

/// The order as a document for the import of Danea Easyfatt.
class FornitoreFileDanea : public FornitoreFileBase
{
public:
    /// The warehouse naming of files. The setting only turns it on; it lasts as long as the account is in use.
    static void setNomeFileMag(bool isAttivo);

protected:
    QString componiNome(const Ordine &ordine) override;
    void scrivi(const Ordine &ordine, const QString &file) override;
};
