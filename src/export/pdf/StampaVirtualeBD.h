#pragma once

#include "control/ordini/PaginaAnteprima.h"
#include "export/pdf/StampaVirtuale.h"

/// The pages as the pictures of the order's preview: texts and pictures only, each with its top left corner on its
/// point. Saving writes no file: the pages become `Ordini::anteprima`.
class StampaVirtualeBD : public StampaVirtuale
{
public:
    StampaVirtualeBD();

    QList<PaginaAnteprima> getBitmapGenerate() const;
    void save(const QString &file) override;

private:
    static QImage disegna(const Pagina &pagina);
};
