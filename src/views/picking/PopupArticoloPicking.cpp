#include "views/picking/PopupArticoloPicking.h"

#include "common/HelperNumber.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

PopupArticoloPicking::PopupArticoloPicking(const RigaOrdine &riga)
    : Popup(u"PopupArticoloPickingPage"_s), m_foto(riga.caricaImmagineUrl()),
      m_descrizione(riga.getDescrizioneArticolo()), m_dettagli(riga.getArticolo() ? riga.getCodiceForzato() : u""_s),
      m_quantita(HelperNumber::getTesto(riga.getQuantita()))
{ }
