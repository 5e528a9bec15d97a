#include "control/descrizioni/GestoreDescrizioni.h"

#include "control/descrizioni/TabellaTag.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

QString GestoreDescrizioni::interpreta(const QString &modello, const DBObject *oggetto)
{
    const QString scelto = getModello(modello, dynamic_cast<const ImageDescriptor *>(oggetto));
    if (const auto *tessera = dynamic_cast<const ImageDescriptor *>(oggetto))
        return rendiTessera(scelto, *tessera);
    if (const auto *cliente = dynamic_cast<const Soggetto *>(oggetto))
        return rendiSoggetto(scelto, *cliente);
    if (const auto *riga = dynamic_cast<const RigaOrdine *>(oggetto))
        return elaboraRigaOrdine(scelto, *riga);
    if (const auto *ordine = dynamic_cast<const Ordine *>(oggetto))
        return elaboraOrdine(scelto, ordine);

    using Oggetto = const DBObject *;
    static const TabellaTag<Oggetto> SENZA_TAG(
        {}, [](const Oggetto &oggetto, const Tag &tag) { return oggetto ? tag.getNudo() : u""_s; });
    return SENZA_TAG.rendi(scelto, oggetto);
}
