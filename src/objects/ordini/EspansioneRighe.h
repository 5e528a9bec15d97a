#pragma once

#include "database/DBObject.h"

class Ordine;
class RigaOrdine;

/// Views of an order's lines for documents that have no place for free goods, notes or kits: each of those becomes a
/// line of its own. The given lines stay as they are, and a view is never saved.
class EspansioneRighe
{
public:
    /// What the next view of notes splits off: 0 the note, 1 to 6 that variant value.
    static inline uint campoNoteVariante = 0;

    static ListaDi<RigaOrdine> getRigheLegacyOmaggi(const ListaDi<RigaOrdine> &righe, bool scontiPadre = false);
    static ListaDi<RigaOrdine> getRigheLegacyNote(const ListaDi<RigaOrdine> &righe);
    static ListaDi<RigaOrdine> getRigheLegacyNotaOrdine(const ListaDi<RigaOrdine> &righe, const Ordine &ordine);
    /// Each kit is followed by its components, without a price.
    static ListaDi<RigaOrdine> getRigheEsplodiDistinta(const ListaDi<RigaOrdine> &righe);
    /// Numbers the lines from 1; answers the latest of the moment and those of their saves.
    static qint64 rinumeraRigheGetTS(const ListaDi<RigaOrdine> &righe, qint64 momento);
};
