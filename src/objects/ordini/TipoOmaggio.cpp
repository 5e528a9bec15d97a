#include "objects/ordini/TipoOmaggio.h"

#include "common/HelperNumber.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/rete/TestoJSON.h"
#include "objects/ordini/RigaOrdine.h"

#include <QJsonArray>
#include <QJsonDocument>

using namespace Qt::StringLiterals;

QList<TipoOmaggio> TipoOmaggio::getTipiOmaggiJSON(const QString &testo)
{
    QList<TipoOmaggio> tipi;
    const QJsonArray elementi = QJsonDocument::fromJson(testo.toUtf8()).array();
    for (const QJsonValue &elemento : elementi) {
        const QJsonValue codice = elemento["cod"_L1];
        if (elemento.isNull() || (!codice.isUndefined() && !codice.isString()))
            break;
        if (codice.toString().isEmpty())
            continue;
        TipoOmaggio &tipo = tipi.emplaceBack();
        tipo.codice = codice.toString();
        tipo.descrizione = elemento["des"_L1].isUndefined() ? tipo.codice : getTestoJSON(elemento["des"_L1]);
        tipo.criterio = getTestoJSON(elemento["iva"_L1]);
        tipo.m_isPredefinito =
            elemento["def"_L1].toBool() || HelperNumber::parse(getTestoJSON(elemento["def"_L1])) == 1;
    }
    return tipi;
}

std::optional<TipoOmaggio> TipoOmaggio::getTipoOmaggio(const RigaOrdine *riga)
{
    std::optional<TipoOmaggio> predefinito;
    if (!riga)
        return predefinito;
    const QString codice = riga->getTipoOmaggio();
    for (const TipoOmaggio &tipo : getTipiOmaggiJSON(PreferenzeStatiche::sTipiOmaggi)) {
        if (tipo.codice == codice)
            return tipo;
        if (tipo.m_isPredefinito)
            predefinito = tipo;
    }
    return predefinito;
}

QString TipoOmaggio::toString() const
{
    return codice == descrizione ? codice : QString(codice + ": "_L1 + descrizione);
}
