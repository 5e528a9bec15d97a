#pragma once

#include <QByteArray>
#include <QString>

#include <exception>

/// A failure, with the text that the user may read. By its number, where it has one, code tells what failed.
class Errore : public std::exception
{
public:
    explicit Errore(QString messaggio = {}, int numero = 0)
        : m_messaggio(std::move(messaggio)), m_testo(m_messaggio.toUtf8()), m_numero(numero)
    { }

    const QString &messaggio() const { return m_messaggio; }
    int numero() const { return m_numero; }
    const char *what() const noexcept override { return m_testo.constData(); }

    /// Any caught exception as an Errore, its text unchanged.
    static Errore da(const std::exception &eccezione)
    {
        if (const auto *errore = dynamic_cast<const Errore *>(&eccezione))
            return *errore;
        return Errore(QString::fromUtf8(eccezione.what()));
    }

private:
    QString m_messaggio;
    QByteArray m_testo;
    int m_numero;
};

/// An error whose message was written for the user.
class EccezioneUtente : public Errore
{
public:
    using Errore::Errore;
};

/// An error that complains of one field, so that a form can mark it.
class EccezioneCampo : public EccezioneUtente
{
public:
    /// The field is named by the key of its caption, or by its name in the form.
    EccezioneCampo(QString messaggio, QString campo) : EccezioneUtente(std::move(messaggio)), m_campo(std::move(campo))
    { }

    const QString &campo() const { return m_campo; }

private:
    QString m_campo;
};
