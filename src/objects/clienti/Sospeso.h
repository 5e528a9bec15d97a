#pragma once

#include "objects/Record.h"

class Soggetto;

/// An open item: a document of a customer's account with its amount and the part settled so far. Rows without a
/// customer are the commissions due to an agent.
class Sospeso : public Record<Sospeso>, public OggettoFiglio
{
public:
    static constexpr int TIPO = Definizioni::SOSPESO;
    static const Tabella &tabella();
    static constexpr const char *XML_ROOT = "xec";
    static constexpr const char *XML_ROOT_PROVVIGIONE = "xpr";

    /// By due date, then by document date. Then come, when asked for, the down payments.
    static ListaDi<Sospeso> getSospesi(const Soggetto &cliente, bool isAcconti = true);
    /// Those of orders not yet sent, as items that have no row.
    static ListaDi<Sospeso> getAcconti(const Soggetto &cliente);
    /// The open balance of all customers together.
    static double getTotaleSospesi();
    /// What a customer owes, as his statement says it.
    static double getSaldoCliente(const Soggetto &cliente);
    static QString getEspressioneSaldo(const QString &idCliente); ///< the same in SQL, for an expression that is his id
    static void eliminaProvvigioni();
    /// What tells the commissions from the open items, in SQL.
    static QString getCondizioneProvvigioni();
    static ListaDi<Sospeso> getProvvigioni(const QString &agente);
    static ListaDi<Sospeso> getProvvigioniPagate(const QString &agente, bool isPagate);

    bool isFoglia() const override { return true; }

    const QString &getIdSoggetto() const { return m_soggetto; } ///< "0" for a commission
    std::shared_ptr<Soggetto> getSoggetto() const;
    void setSoggetto(const Soggetto *cliente);
    /// Only a customer can be the parent.
    void setGenitore(const DBObject &genitore) override;
    const char *getCampoGenitore() const override { return "soggetto"; }

    // The document
    const QString &getCodice() const { return m_codice; }
    void setCodice(const QString &codice) { m_codice = codice; }
    qint64 getDataDocumento() const { return m_dataDocumento; }
    void setDataDocumento(qint64 data) { m_dataDocumento = data; }
    /// The document date when there is no due date.
    qint64 getDataScadenza() const { return m_dataScadenza != 0 ? m_dataScadenza : m_dataDocumento; }
    qint64 getDataScadenzaForzata() const { return m_dataScadenza; } ///< as stored, 0 for none
    void setDataScadenza(qint64 data) { m_dataScadenza = data; }
    QString getRiferimento() const; ///< as shown
    const QString &getRiferimentoRaw() const { return m_riferimento; }
    void setRiferimento(const QString &riferimento) { m_riferimento = riferimento; }
    /// Shown instead of the reference while a statement is on screen.
    void setDescrizioneTemporanea(const QString &descrizione) { m_descrizioneTemporanea = descrizione; }

    // Amounts
    double getImporto() const { return m_importo; }
    void setImporto(double importo) { m_importo = importo; }
    double getAcconto() const { return m_acconto; } ///< settled so far
    void setAcconto(double acconto) { m_acconto = acconto; }
    double getSaldo() const;
    /// An item without a due date is overdue as long as something is open.
    bool isScaduto() const;

    // Commissions
    const QString &getAgente() const { return m_agente; }
    void setAgente(const QString &agente) { m_agente = agente; }
    const QString &getIdSoggettoProvvigione() const { return m_soggettoProvvigione; } ///< the document's customer
    void setIdSoggettoProvvigione(const QString &riferimento) { m_soggettoProvvigione = riferimento; }
    double getImponibile() const { return m_imponibile; }
    void setImponibile(double imponibile) { m_imponibile = imponibile; }
    double getTotaleDocumento() const { return m_totaleDocumento; }
    void setTotaleDocumento(double totale) { m_totaleDocumento = totale; }
    double getPagato() const { return m_pagato; } ///< paid to the agent
    void setPagato(double pagato) { m_pagato = pagato; }

private:
    QString m_soggetto = QStringLiteral("0");
    qint64 m_dataDocumento = 0;
    qint64 m_dataScadenza = 0;
    double m_importo = 0;
    double m_acconto = 0;
    QString m_riferimento = QStringLiteral("");
    QString m_agente = QStringLiteral("");
    QString m_soggettoProvvigione = QStringLiteral("");
    double m_imponibile = 0;
    double m_totaleDocumento = 0;
    double m_pagato = 0;
    QString m_codice = QStringLiteral("");
    QString m_descrizioneTemporanea; ///< not stored
};
