#pragma once

#include "common/preferenze/Chiave.h"
#include "control/ordini/FornitoreNumerazione.h"

/// Numbers of nine digits: the year, then the counter. A deleted number never comes back.
class FornitoreNumerazioneYYYYNNNNN : public FornitoreNumerazione
{
public:
    CHIAVE_COME(PREFISSO, "numerazione");

    qint64 getNuovoNumero(const QString &tipo, qint64 data) const override;
    qint64 getContatore(qint64 numero, qint64 data) const override;
    qint64 getUltimoNumero(const QString &tipo, qint64 data) const override;
    void setUltimoNumero(const QString &tipo, qint64 data, qint64 numero) override;
    bool controllaNumero(const Ordine *ordine) const override;
    void registraNumero(const Ordine &ordine) override;
    bool controllaFormatoNumero(const Ordine *ordine) const override;
    void ripristinaNumerazione(const QString &tipo, qint64 data, bool forza = false) override;

protected:
    /// The setting that holds a counter. Types that are merged share the first one's.
    static QString getNomePreferenza(const QString &tipo, qint64 data);
    virtual void registraNumeroInterno(const QString &tipo, qint64 data, const QString &numero, bool forza);
};
