#pragma once

#include "database/DBObject.h"

/// An agent as the company's catalogue lists it. It is read, never stored.
class Agente : public DBObject
{
public:
    static constexpr int TIPO = Definizioni::AGENTE;
    CHIAVE_COME(XML_ROOT, "xag");
    int getTipoBean() const override { return TIPO; }

    /// The agent's code, or its MD5 digest.
    const QString &getCodice() const { return m_codice; }
    void setCodice(const QString &codice) { imposta(m_codice, codice); }
    const QString &getDescrizione() const { return m_descrizione; }
    void setDescrizione(const QString &descrizione) { imposta(m_descrizione, descrizione); }
    double getProvvigione() const { return m_provvigione; } ///< percentage
    void setProvvigione(double provvigione) { imposta(m_provvigione, provvigione); }

    void getFromXML(const ElementoXML &xml) override;

private:
    template<class T>
    void imposta(T &campo, const T &valore)
    {
        controllaModifica(campo, valore);
        campo = valore;
    }

    QString m_codice = QStringLiteral("");
    QString m_descrizione = QStringLiteral("");
    double m_provvigione = 0;
};
