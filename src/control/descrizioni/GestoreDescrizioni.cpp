#include "control/descrizioni/GestoreDescrizioni.h"

#include "control/descrizioni/TabellaTag.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/clienti/Soggetto.h"

using namespace Qt::StringLiterals;

QString GestoreDescrizioni::interpreta(const QString &modello, const DBObject *oggetto)
{
    const QString scelto = getModello(modello, dynamic_cast<const ImageDescriptor *>(oggetto));
    if (const auto *tessera = dynamic_cast<const ImageDescriptor *>(oggetto))
        return rendiTessera(scelto, *tessera);
    if (const auto *cliente = dynamic_cast<const Soggetto *>(oggetto))
        return rendiSoggetto(scelto, *cliente);

    using Oggetto = const DBObject *;
    static const TabellaTag<Oggetto> SENZA_TAG(
        {}, [](const Oggetto &oggetto, const Tag &tag) { return oggetto ? tag.getNudo() : u""_s; });
    return SENZA_TAG.rendi(scelto, oggetto);
}
