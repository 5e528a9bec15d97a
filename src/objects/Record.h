#pragma once

#include "database/ResolverGenerico.h"

/// A record class with a table: it names its columns once in a static tabella() and its code in TIPO.
template<class T, class Base = DBObject>
class Record : public Base
{
public:
    int getTipoBean() const override { return T::TIPO; }
    const Tabella *getTabellaRecord() const override { return &T::tabella(); }
    static QString getQueryTabella() { return T::tabella().getQueryTabella(); }
};
