#include "views/incassi/ElencoVisite.h"

#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "objects/clienti/Visita.h"
#include "views/popups/PopupSiNo.h"

#include <QPointer>

void ElencoVisite::chiediElimina(int riga)
{
    PopupSiNo::apriPopupSiNo(M::m(MCatalogo::INCASSI_ELIMINA),
                             [vista = QPointer(this), id = m_righe.getId(riga)](bool si) {
                                 if (!si || !vista)
                                     return;
                                 if (const std::shared_ptr<Visita> visita = RigheVisite::leggi(id))
                                     visita->elimina();
                                 vista->m_righe.rimuovi(id);
                             });
}
