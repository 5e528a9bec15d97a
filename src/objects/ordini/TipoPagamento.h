#pragma once

#include "control/prezzi/NumeroFinito.h"
#include "objects/Record.h"

class Soggetto;

/// One way in which customers pay, as the company defines it. Orders and customers name it by its code.
class TipoPagamento : public Record<TipoPagamento>
{
public:
    static constexpr int TIPO = Definizioni::TIPOPAGAMENTO;
    static const Tabella &tabella();
    static constexpr const char *XML_ROOT = "xpa";

    /// By description; while none is stored, those that the settings list. Blocked ones can be left out, except the one
    /// that the customer has already.
    static ListaDi<TipoPagamento> getTipiPagamento(bool isFiltraBloccati = false, const Soggetto *cliente = nullptr);
    /// The first of all types with the code, or none.
    static std::shared_ptr<TipoPagamento> getTipoPagamento(const QString &codice);

    bool equals(const DBObject *altro) const override;
    /// False while an order names it.
    bool isEliminabile() const override;
    bool isFoglia() const override { return true; }

    const QString &getCodice() const { return m_codice; }
    void setCodice(const QString &codice) { imposta(m_codice, codice); }
    const QString &getDescrizione() const { return m_descrizione; }
    void setDescrizione(const QString &descrizione) { imposta(m_descrizione, descrizione); }
    const QString &toString() const { return m_descrizione; }
    double getImportoFisso() const { return m_importoFisso; }
    void setImportoFisso(double importo) { imposta(m_importoFisso, numeroFinito(importo)); }
    double getPercentuale() const { return m_percentuale; }
    void setPercentuale(double percentuale) { imposta(m_percentuale, numeroFinito(percentuale)); }
    const QString &getSconti() const { return m_sconti; }
    void setSconti(const QString &sconti) { imposta(m_sconti, sconti); }
    bool isBloccato() const { return m_isBloccato; } ///< not offered for new choices
    void setBloccato(bool bloccato) { imposta(m_isBloccato, bloccato); }

private:
    Testo<50> m_codice;
    Testo<255> m_descrizione;
    double m_importoFisso = 0;
    double m_percentuale = 0;
    QString m_sconti = QStringLiteral("");
    bool m_isBloccato = false;
};
