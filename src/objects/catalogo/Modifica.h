#pragma once

#include "database/DBObject.h"

/// When a table last changed. Written by every save where the resolver says so (isRegistraModifiche).
class Modifica : public DBObject
{
public:
    int getTipoBean() const override { return Definizioni::MODIFICA; }
    static QString getQueryTabella();

    /// One row a table: the newest time replaces the older one.
    void salva() override;
    void getFromRS(const Riga &riga) override;

    const QString &getTabella() const { return m_tabella; }
    void setTabella(const QString &tabella) { m_tabella = tabella; }

private:
    QString m_tabella = QStringLiteral("");
};
