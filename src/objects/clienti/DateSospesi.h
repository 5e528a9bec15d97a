#pragma once

#include "database/Tabella.h"

/// When the company wrote the open items that are stored, for each customer: it knew of no later payment. They lie
/// beside the items, also for a customer who has none left, so that neither is ever restored or undone alone.
class DateSospesi
{
public:
    static const Tabella &tabella();

    /// 0 when the company never sent any.
    static qint64 getData(const QString &idCliente);
    static void setData(const QString &idCliente, qint64 data);
    static void elimina(const QString &idCliente);
};
