#include "common/rete/SoggettoEmail.h"

#include "common/rete/HelperMail.h"

using namespace Qt::StringLiterals;

SoggettoEmail::SoggettoEmail(const QString &nome, const QString &email)
    : m_nome(HelperMail::inUnaRiga(nome)), m_email(HelperMail::getIndirizzo(email))
{ }

QString SoggettoEmail::toString() const
{
    return m_email.isEmpty() ? m_nome : m_nome + u" ("_s + m_email + u')';
}
