#include "control/ordini/FornitoreNumerazioneN.h"

#include "control/ordini/CondizioniOrdini.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;

qint64 FornitoreNumerazioneN::getNuovoNumero(const QString &tipo, qint64 data) const
{
    return getUltimoNumero(tipo, data) + 1;
}

bool FornitoreNumerazioneN::controllaNumero(const Ordine *ordine) const
{
    return !ordine
           || CondizioniOrdini()
                  .colNumeroDi(*ordine)
                  .diTipo({ordine->getTipoDocumento()})
                  .nellAnnoDi(ordine->getData())
                  .isNessuno();
}

void FornitoreNumerazioneN::ripristinaNumerazione(const QString &tipo, qint64 data, bool forza)
{
    const QString massimo =
        CondizioniOrdini().diTipo({tipo}).nellAnnoDi(data).getValore("MAX(CAST(numeroordine AS INTEGER))"_L1);
    registraNumeroInterno(tipo, data, massimo, forza);
}

void FornitoreNumerazioneN::registraNumeroInterno(const QString &tipo, qint64 data, const QString &numero, bool forza)
{
    if (forza || numero.toLongLong() > getUltimoNumero(tipo, data))
        setUltimoNumero(tipo, data, numero.toLongLong());
}
