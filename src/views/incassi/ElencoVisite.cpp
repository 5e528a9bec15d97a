#include "views/incassi/ElencoVisite.h"

#include "common/testi/MCatalogo.h"
#include "objects/clienti/Visita.h"
#include "views/common/SeVive.h"
#include "views/popups/PopupSiNo.h"

#include <QFile>

void ElencoVisite::chiediElimina(int riga)
{
    const auto risposta = seVive(this, [this, id = m_righe.getId(riga)](bool si) {
        if (!si)
            return;
        if (const std::shared_ptr<Visita> visita = RigheVisite::leggi(id)) {
            const QString foto = visita->getFotoIncasso(); // no screen could reach it any more
            visita->elimina();
            QFile::remove(foto);
        }
        m_righe.rimuovi(id);
    });
    PopupSiNo::apriPericolo(M::m(MCatalogo::INCASSI_ELIMINA), risposta);
}
