#pragma once

#include "common/preferenze/Chiave.h"

#include <QList>

#include <optional>

class RigaOrdine;

/// A kind of free goods, as the company's settings list them.
class TipoOmaggio
{
public:
    CHIAVE_COME(CRITERIO_OMAGGIO_ALIQUOTA_PADRE, "P"); ///< the line's own VAT rate
    CHIAVE_COME(CRITERIO_OMAGGIO_ALIQUOTA_PADRE_SE_ZERO, "ZP"); ///< the same, but 0 beside paid goods

    /// The types of a JSON array, as far as it can be read.
    static QList<TipoOmaggio> getTipiOmaggiJSON(const QString &testo);
    /// The line's type among those of the settings, else the default one, if there is one.
    static std::optional<TipoOmaggio> getTipoOmaggio(const RigaOrdine *riga);

    QString toString() const;

    QString codice;
    QString descrizione;
    QString criterio; ///< one of the two above, a VAT rate, or "" for the general settings

private:
    bool m_isPredefinito = false;
};
