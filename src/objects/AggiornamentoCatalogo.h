#pragma once

#include "database/AggiornamentoGenerico.h"

/// Every change that the catalogue's tables went through, by its version.
class AggiornamentoCatalogo : public AggiornamentoGenerico
{
public:
    static std::shared_ptr<AggiornamentoCatalogo> getInstance();

    int getUltimaVersione() const override;
    QMap<int, QStringList> getAggiornamenti() const override;

    /// The statement that once added a column, with the value that it gives to older rows; none for an original column.
    static QString getAggiunta(const QString &tabella, const QString &colonna);
};
