#pragma once

#include "objects/Record.h"

/// One way in which the goods reach the customer, in one weight band. Orders name it by its code.
class Spedizione : public Record<Spedizione>
{
public:
    static constexpr int TIPO = Definizioni::SPEDIZIONE;
    static const Tabella &tabella();

    bool equals(const DBObject *altro) const override;
    /// False for the last row of a code that an order names.
    bool isEliminabile() const override;
    bool isFoglia() const override { return true; }

    const QString &getCodice() const { return m_codice; }
    void setCodice(const QString &codice) { imposta(m_codice, codice); }
    const QString &getDescrizione() const { return m_descrizione; }
    void setDescrizione(const QString &descrizione) { imposta(m_descrizione, descrizione); }
    const QString &toString() const { return m_descrizione; }
    const QString &getTipo() const { return m_tipo; }
    void setTipo(const QString &tipo) { imposta(m_tipo, tipo); }
    double getCostofisso() const { return m_costofisso; }
    void setCostofisso(double costo) { imposta(m_costofisso, costo); }
    double getPesomin() const { return m_pesomin; }
    void setPesomin(double peso) { imposta(m_pesomin, peso); }
    double getPesomax() const { return m_pesomax; }
    void setPesomax(double peso) { imposta(m_pesomax, peso); }
    double getCostopeso() const { return m_costopeso; }
    void setCostopeso(double costo) { imposta(m_costopeso, costo); }
    const QString &getDescrizionepeso() const { return m_descrizionepeso; }
    void setDescrizionepeso(const QString &descrizione) { imposta(m_descrizionepeso, descrizione); }
    const QString &getListini() const { return m_listini; } ///< those it is offered for, parted by ";"; "" for all
    void setListini(const QString &listini) { imposta(m_listini, listini); }

private:
    Testo<50> m_codice;
    Testo<255> m_descrizione;
    Testo<50> m_tipo;
    double m_costofisso = 0;
    double m_pesomin = 0;
    double m_pesomax = 0;
    double m_costopeso = 0;
    Testo<255> m_descrizionepeso;
    Testo<2000> m_listini;
};
