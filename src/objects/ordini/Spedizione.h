#pragma once

#include "control/prezzi/NumeroFinito.h"
#include "objects/Record.h"

/// One way in which the goods reach the customer, in one weight band. Orders name it by its code.
class Spedizione : public Record<Spedizione>
{
public:
    static constexpr int TIPO = Definizioni::SPEDIZIONE;
    static const Tabella &tabella();
    static constexpr const char *XML_ROOT = "xsp";

    /// Those offered for a price list, as they are stored; all without a list.
    static ListaDi<Spedizione> getSpedizioni(const QString &listino = {});
    /// Of the first with the code, among these or all stored ones; else the code itself.
    static QString getDescrizione(const QString &codice, const SottolistaDi<Spedizione> &spedizioni = {});

    void getFromXML(const ElementoXML &xml) override;
    bool equals(const DBObject *altro) const override;
    /// False for the last row of a code that an order names.
    bool isEliminabile() const override;
    bool isFoglia() const override { return true; }

    const QString &getCodice() const { return m_codice; }
    void setCodice(const QString &codice) { imposta(m_codice, codice.left(50)); }
    const QString &getDescrizione() const { return m_descrizione; }
    void setDescrizione(const QString &descrizione) { imposta(m_descrizione, descrizione.left(255)); }
    const QString &toString() const { return m_descrizione; }
    const QString &getTipo() const { return m_tipo; }
    void setTipo(const QString &tipo) { imposta(m_tipo, tipo.left(50)); }
    double getCostofisso() const { return m_costofisso; }
    void setCostofisso(double costo) { imposta(m_costofisso, numeroFinito(costo)); }
    double getPesomin() const { return m_pesomin; }
    void setPesomin(double peso) { imposta(m_pesomin, numeroFinito(peso)); }
    double getPesomax() const { return m_pesomax; }
    void setPesomax(double peso) { imposta(m_pesomax, numeroFinito(peso)); }
    double getCostopeso() const { return m_costopeso; }
    void setCostopeso(double costo) { imposta(m_costopeso, numeroFinito(costo)); }
    const QString &getDescrizionepeso() const { return m_descrizionepeso; }
    void setDescrizionepeso(const QString &descrizione) { imposta(m_descrizionepeso, descrizione.left(255)); }
    const QString &getListini() const { return m_listini; } ///< those it is offered for, parted by ";"; "" for all
    void setListini(const QString &listini) { imposta(m_listini, listini.left(2000)); }

private:
    QString m_codice;
    QString m_descrizione;
    QString m_tipo;
    double m_costofisso = 0;
    double m_pesomin = 0;
    double m_pesomax = 0;
    double m_costopeso = 0;
    QString m_descrizionepeso;
    QString m_listini;
};
