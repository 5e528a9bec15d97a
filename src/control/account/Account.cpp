#include "control/account/Account.h"

#include "common/eccezioni/Errore.h"
#include "common/testi/MCatalogo.h"

#include <QStringList>

using namespace Qt::StringLiterals;

Account Account::getFromString(const QString &testo, QChar separatore)
{
    const QStringList parti = testo.split(separatore);
    Account account;
    account.suffisso = parti.value(0);
    account.descrizione = parti.value(1);
    account.logo = parti.value(2);
    account.m_nomeUtente = parti.value(3);
    return account;
}

QString Account::toString(QChar separatore) const
{
    return QStringList{suffisso, descrizione, logo == u"null" ? u""_s : logo, m_nomeUtente}.join(separatore);
}

void Account::setNomeUtente(const QString &nome)
{
    if (nome.contains(SEPARATORE))
        throw EccezioneUtente(M::m(MCatalogo::LOGIN_NOME_UTENTE_ERRATO));
    m_nomeUtente = nome;
}
