/*
 * Keeps a list of the living holders, which enter and leave it by themselves, and empties those
 * whose time a reload ends. Closing an account is only announced here; emptying is the task of
 * scadi.
 */
#include "common/preferenze/DellAccount.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/AnnuncioRicarica.h"
#include "common/preferenze/PreferenzeStatiche.h"

namespace {
QList<MemoriaAccount *> &memorie()
{
    // Built on first use, so holders that are static objects of other files can register whatever
    // the order of initialisation.
    static QList<MemoriaAccount *> lista;
    return lista;
}
} // namespace

bool Durata::isFinita(uint motivo) const
{
    // The switch is tested apart because Durata::account() has no bit set. With finoA({2}) the
    // bits are 4, and 4 >> 2 & 1 is 1.
    return motivo == PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT || (m_motivi >> motivo & 1U);
}

MemoriaAccount::MemoriaAccount(Durata durata) : m_durata(durata)
{
    memorie().append(this);
}

MemoriaAccount::~MemoriaAccount()
{
    memorie().removeOne(this);
}

void MemoriaAccount::scadi(uint motivo)
{
    // What goes may take other holders along, or make new ones.
    for (MemoriaAccount *memoria : QList(memorie())) {
        if (memorie().contains(memoria) && memoria->m_durata.isFinita(motivo))
            tenta([memoria] { memoria->svuota(); });
    }
}

void MemoriaAccount::chiudi()
{
    AnnuncioRicarica::annuncia(FaseRicarica::ChiusuraAccount, PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
}
