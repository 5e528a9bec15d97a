#include "control/account/RigaUtente.h"

#include "common/preferenze/Preferenze.h"
#include "control/account/FornitoreLoginDemo.h"
#include "control/account/Modalita.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
/// Before a setting's key: what a row wrote there.
constexpr Chiave DA_RIGA = u"LOGIN_RIGA_";

constexpr Chiave CHIAVI[] = {D::CODICE_AGENTE_DANEA, D::AGENTE_CODICE_BLOCCATO, D::AGENTE_VERIFICATO, D::NOME_AGENTE,
                             D::SYNC_CODICE_CLIENTE};

/// What only the company says of a user.
constexpr Chiave MAI_DIGITATE[] = {D::MODALITA, D::SEZIONALE, D::SYNC_CODICE_CLIENTE, D::LISTINI_AUTORIZZATI,
                                   D::SUBAGENTI};

template<size_t quante>
bool contiene(const Chiave (&chiavi)[quante], const QString &chiave)
{
    return std::ranges::any_of(chiavi, [&chiave](QStringView voce) { return voce == chiave; });
}

/// What a row wrote among these settings, "" for nothing. Older settings note nothing, but a lock that the company
/// doesn't name came from a row, and so did the code.
QString getScritto(const QMap<QString, QString> &impostazioni, const QString &chiave)
{
    const QString codice = D::CODICE_AGENTE_DANEA, blocco = D::AGENTE_CODICE_BLOCCATO;
    const bool isAntica = (chiave == codice || chiave == blocco) && impostazioni.value(DA_RIGA + codice).isEmpty()
                          && impostazioni.value(blocco) == "1"_L1
                          && FornitoreLoginDemo::getImpostazione(blocco).isEmpty();
    return impostazioni.value(isAntica ? chiave : DA_RIGA + chiave);
}

bool isDelCliente(const QMap<QString, QString> &impostazioni)
{
    return impostazioni.value(D::MODALITA) == Modalita::MODALITA_CLIENTE;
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
    const QMap<QString, QString> impostazioni = Preferenze::getTuttePreferenze();
    for (const Chiave chiave : CHIAVI) {
        const QString scritto = getScritto(impostazioni, chiave);
        if (scritto.isEmpty())
            continue;
        if (Preferenze::getPreferenzaString(chiave) == scritto)
            Preferenze::setPreferenzaString(chiave, FornitoreLoginDemo::getImpostazione(chiave));
        Preferenze::setPreferenzaString(DA_RIGA + chiave, u""_s);
    }
}

bool RigaUtente::isIdentita(const QString &chiave, const QMap<QString, QString> &backup)
{
    if (Preferenze::getPreferenzaString(D::LOGIN_NOME_UTENTE).isEmpty())
        return false;
    if (contiene(MAI_DIGITATE, chiave) || chiave.startsWith(DA_RIGA))
        return true;
    if (!contiene(CHIAVI, chiave))
        return false;
    // Customers have nowhere to type these.
    const QMap<QString, QString> attuali = Preferenze::getTuttePreferenze();
    if (isDelCliente(attuali) || isDelCliente(backup) || !getScritto(attuali, chiave).isEmpty())
        return true;
    const QString altrui = getScritto(backup, chiave);
    return !altrui.isEmpty() && altrui == backup.value(chiave);
}
