#pragma once

#include "common/preferenze/Definizioni.h"
#include "database/DBObject.h"

/// A row that names a record which is gone, as the consistency check finds it. It is never stored.
class ElementoCoerenza : public DBObject
{
public:
    static constexpr int TIPO = DefinizioniCommon::ELEMENTOCOERENZA;
    enum Soluzione { SOLUZIONE_ELIMINA = 1, SOLUZIONE_DEREFERENZIA = 2 };

    int getTipoBean() const override { return TIPO; }
    void getFromRS(const Riga &riga) override;
    void salva() override { }

    const QString &getTabella() const { return m_tabella; }
    const QString &getIdMancante() const { return m_idMancante; } ///< of the row itself
    const QString &getCampo() const { return m_campo; }
    int getSoluzione() const { return m_soluzione; }
    QString toString() const;

private:
    QString m_tabella;
    QString m_idMancante;
    QString m_campo;
    int m_soluzione = 0;
};
