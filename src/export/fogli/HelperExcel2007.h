#pragma once

#include "export/fogli/HelperExcel.h"

/// The same sheet saved as .xlsx, where every cell is a text.
class HelperExcel2007 : public HelperExcel
{
public:
    void setDimensione(int, int) override { }
    QString getEstensione() const override { return QStringLiteral("xlsx"); }
    void salvaSuFile(const QString &file) const override;

private:
    QByteArray getFoglio() const;
};
