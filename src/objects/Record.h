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

protected:
    /// Sets a field; a new value marks the record as modified.
    template<class Campo, class Valore>
    void imposta(Campo &campo, const Valore &valore)
    {
        const Campo nuovo(valore);
        this->controllaModifica(campo, nuovo);
        campo = nuovo;
    }

    /// Brings a member back to what it is now when what follows is undone.
    template<class Campo>
    void conserva(Campo T::*campo)
    {
        const auto rendi = [questo = this->weak_from_this(), campo, valore = static_cast<T &>(*this).*campo] {
            if (const DBObjectPtr vivo = questo.lock())
                static_cast<T &>(*vivo).*campo = valore;
        };
        ResolverGenerico::getInstance().getTransazioni().seAnnullata(rendi);
    }

    /// The id of another record, "0" for none.
    static QString getRiferimento(const QString &id) { return DBObject::isIdValido(id) ? id : QStringLiteral("0"); }
};
