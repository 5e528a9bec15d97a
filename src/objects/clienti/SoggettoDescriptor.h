#pragma once

#include "database/DBObject.h"

/// A customer as a choice in a list: its id and its name. It is read, never stored.
class SoggettoDescriptor : public DBObject
{
public:
    static constexpr int TIPO = Definizioni::SOGGETTODESCRIPTOR;
    int getTipoBean() const override { return TIPO; }

    const QString &getDescrizione() const { return m_descrizione; }
    void setDescrizione(const QString &descrizione) { m_descrizione = descrizione; }

    void getFromRS(const Riga &riga) override;
    void salva() override { }
    void elimina() override { }

private:
    QString m_descrizione;
};
