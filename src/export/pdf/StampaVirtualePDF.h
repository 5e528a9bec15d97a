#pragma once

#include "export/pdf/StampaVirtuale.h"

#include <QByteArray>

/// The pages as a PDF file with embedded fonts. A free text stands on its point; a picture starts 4 mm above its own.
class StampaVirtualePDF : public StampaVirtuale
{
public:
    /// With the account's quality of pictures.
    StampaVirtualePDF();
    /// 50 keeps 300 dots an inch of a large picture, 100 twice as many.
    explicit StampaVirtualePDF(uint qualita);

    double getOffsetRigaY() const override { return 4; }
    void save(const QString &file) override;

protected:
    void prepara() override;

private:
    class Pittore;

    uint m_qualita;
    QByteArray m_byte;
};
