#include "control/account/RigaUtente.h"

#include "common/preferenze/Preferenze.h"
#include "control/account/FornitoreLoginDemo.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
/// Before a setting's key: what a row wrote there.
constexpr Chiave DA_RIGA = u"LOGIN_RIGA_";

constexpr Chiave CHIAVI[] = {D::CODICE_AGENTE_DANEA, D::AGENTE_CODICE_BLOCCATO, D::AGENTE_VERIFICATO, D::NOME_AGENTE,
                             D::SYNC_CODICE_CLIENTE};

/// Earlier releases noted nothing, but a lock that the company doesn't name came from a row, and so did the code.
void annotaRigaAntica()
{
    const Chiave blocco = D::AGENTE_CODICE_BLOCCATO;
    const bool isAnnotata = !Preferenze::getPreferenzaString(DA_RIGA + D::CODICE_AGENTE_DANEA).isEmpty();
    if (isAnnotata || !Preferenze::getPreferenzaBoolean(blocco)
        || !FornitoreLoginDemo::getImpostazione(blocco).isEmpty())
        return;
    for (const Chiave chiave : std::initializer_list<Chiave>{D::CODICE_AGENTE_DANEA, blocco})
        Preferenze::setPreferenzaString(DA_RIGA + chiave, Preferenze::getPreferenzaString(chiave));
}
} // namespace

void RigaUtente::scrivi(Chiave chiave, const QString &valore)
{
    const Preferenze::Gruppo gruppo;
    Preferenze::setPreferenzaString(chiave, valore);
    Preferenze::setPreferenzaString(DA_RIGA + chiave, valore);
}

void RigaUtente::dimentica()
{
    const Preferenze::Gruppo gruppo;
    annotaRigaAntica();
    for (const Chiave chiave : CHIAVI) {
        const QString scritto = Preferenze::getPreferenzaString(DA_RIGA + chiave);
        if (scritto.isEmpty())
            continue;
        if (Preferenze::getPreferenzaString(chiave) == scritto)
            Preferenze::setPreferenzaString(chiave, FornitoreLoginDemo::getImpostazione(chiave));
        Preferenze::setPreferenzaString(DA_RIGA + chiave, u""_s);
    }
}
