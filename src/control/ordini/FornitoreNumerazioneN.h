#pragma once

#include "control/ordini/FornitoreNumerazioneYYYYNNNNN.h"

/// Numbers 1, 2, 3 and so on, anew every year. The highest comes back when its document is deleted.
class FornitoreNumerazioneN : public FornitoreNumerazioneYYYYNNNNN
{
public:
    qint64 getNuovoNumero(const QString &tipo, qint64 data) const override;
    qint64 getContatore(qint64 numero, qint64) const override { return numero; }
    bool controllaNumero(const Ordine *ordine) const override;
    bool controllaFormatoNumero(const Ordine *ordine) const override { return ordine; }
    void ripristinaNumerazione(const QString &tipo, qint64 data, bool forza = false) override;

protected:
    void registraNumeroInterno(const QString &tipo, qint64 data, const QString &numero, bool forza) override;
};
