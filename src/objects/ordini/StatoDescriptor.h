#pragma once

#include <QString>

/// An entry of the order list's filter: a state, and how many documents are in it.
class StatoDescriptor
{
public:
    StatoDescriptor() = default;
    StatoDescriptor(const QString &codice, const QString &descrizione, uint numero)
        : m_codice(codice), m_descrizione(descrizione), m_numero(numero)
    { }

    const QString &getCodice() const { return m_codice; } ///< "" stands for every state
    void setCodice(const QString &codice) { m_codice = codice; }
    const QString &getDescrizione() const { return m_descrizione; }
    void setDescrizione(const QString &descrizione) { m_descrizione = descrizione; }
    uint getNumero() const { return m_numero; }
    void setNumero(uint numero) { m_numero = numero; }

private:
    QString m_codice;
    QString m_descrizione;
    uint m_numero = 0;
};
