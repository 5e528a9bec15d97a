#pragma once

#include "common/file/TipiXML.h"
#include "control/ordini/ComparatoreDocumenti.h"

#include <QHash>

#include <optional>

/// Stores the server's copies of sent documents as orders of this device, tied to its customers and articles. One
/// object serves one download.
class RipristinoDocumenti
{
public:
    /// With renumbering no document replaces a stored one.
    explicit RipristinoDocumenti(bool isRinumera);

    /// Takes an order's complete element, and changes it. Throws when it can't be stored: then nothing of it is.
    void ripristina(ElementoXML xml);

private:
    std::optional<ComparatoreDocumenti> m_documenti;
    QHash<QString, double> m_tsRipristinati; ///< by order id, the time of the copy that it was just made from
};
