#pragma once

#include "export/formati/FornitoreFileBase.h"

#include <QList>

/// Orders as an import pack for Orchestra.
class FornitoreFileOrchestra : public FornitoreFileBase
{
public:
    void setListener(const ProgressListenerPtr &) override { }
    /// All in one file. Whatever is wrong with one of them is thrown before the file is touched.
    static void esportaMultiplo(const QList<std::shared_ptr<Ordine>> &ordini, const QString &file);

protected:
    QString componiNome(const Ordine &ordine) override;
    void scrivi(const Ordine &ordine, const QString &file) override { scriviPacco({&ordine}, file); }

private:
    static void scriviPacco(const QList<const Ordine *> &ordini, const QString &file);
};
