#pragma once

#include <QString>

/// A sender or recipient of mail. Its address was checked.
class SoggettoEmail
{
public:
    /// Throws the user's text when the address is refused.
    SoggettoEmail(const QString &nome, const QString &email);

    const QString &getNome() const { return m_nome; }
    void setNome(const QString &nome) { m_nome = nome; }
    const QString &getEmail() const { return m_email; }
    void setEmail(const QString &email) { m_email = email; } ///< unchecked until a message is made with it
    QString toString() const;

private:
    QString m_nome;
    QString m_email;
};
