#include "views/picking/PopupArticoloPicking.h"

#include "common/HelperNumber.h"
#include "control/descrizioni/DescrizioniRighe.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

PopupArticoloPicking::PopupArticoloPicking(const RigaOrdine &riga)
    : Popup(u"PopupArticoloPickingPage"_s), m_foto(riga.caricaImmagineUrl()),
      m_descrizione(riga.getDescrizioneArticolo()),
      m_dettagli(riga.getArticolo() ? DescrizioniRighe::elaboraRigaOrdine(u"[codf] [vars]"_s, riga) : u""_s),
      m_quantita(HelperNumber::getTesto(riga.getQuantita()))
{ }
