#pragma once

#include "objects/Record.h"

/// A sales document of the agent: an order, a quote or any other document type.
class Ordine : public Record<Ordine>
{
public:
    static constexpr int TIPO = Definizioni::ORDINE;
    static const Tabella &tabella();

    /// A draft of this moment.
    Ordine();

    // Who and when
    const QString &getIdCliente() const { return m_cliente; } ///< "0" for none
    void setIdCliente(const QString &id) { m_cliente = getRiferimento(id); }
    void setCliente(const DBObject *cliente) { m_cliente = cliente ? cliente->getId() : getRiferimento({}); }
    const QString &getIdSede() const { return m_sede; } ///< the customer's branch, "0" for none
    void setIdSede(const QString &id) { m_sede = getRiferimento(id); }
    const QString &getAgente() const { return m_agente; }
    void setAgente(const QString &codice) { m_agente = codice; }
    const QString &getAzienda() const { return m_azienda; }
    void setAzienda(const QString &codice) { m_azienda = codice; }
    qint64 getData() const { return m_data; }
    void setData(qint64 data) { m_data = data; }
    qint64 getDataPrevista() const { return m_dataPrevista; }
    void setDataPrevista(qint64 data) { m_dataPrevista = data; }
    qint64 getDataFine() const { return m_dataFine; }
    void setDataFine(qint64 data) { m_dataFine = data; }

    // The document
    QString getTipoDocumento() const; ///< "OR" when there is none
    void setTipoDocumento(const QString &tipo) { m_tipoDocumento = tipo; }
    qint64 getNumeroOrdine() const { return m_numeroOrdine; } ///< 0 while it has no number
    void setNumeroOrdine(qint64 numero) { m_numeroOrdine = numero; }
    const QString &getSezionaleForzato() const { return m_sezionale; }
    void setSezionaleForzato(const QString &sezionale) { m_sezionale = sezionale; }
    const QString &getStato() const { return m_stato; }
    void setStato(const QString &stato) { m_stato = stato; }
    int getStato2() const { return m_stato2; }
    void setStato2(int stato) { m_stato2 = stato; }
    const QString &getStato3() const { return m_stato3; } ///< the remote state, a JSON object
    void setStato3(const QString &stato) { m_stato3 = stato; }
    int getCloud() const { return m_cloud; }
    void setCloud(int cloud) { m_cloud = cloud; }
    bool isReinvia() const { return m_isReinvia; }
    void setReinvia(bool reinvia) { m_isReinvia = reinvia; }
    bool isInviaMailCliente() const { return m_isInviaMailCliente; }
    void setInviaMailCliente(bool invia) { m_isInviaMailCliente = invia; }
    const QString &getNota() const { return m_nota; }
    void setNota(const QString &nota); ///< cut to the length that the settings allow
    const QString &getFirma1() const { return m_firma1; } ///< a PNG picture in Base64
    void setFirma1(const QString &firma) { m_firma1 = firma; }
    const QString &getFirma2() const { return m_firma2; }
    void setFirma2(const QString &firma) { m_firma2 = firma; }
    const QString &getCampo1() const { return m_campo1; }
    void setCampo1(const QString &testo) { m_campo1 = testo; }
    const QString &getCampo2() const { return m_campo2; }
    void setCampo2(const QString &testo) { m_campo2 = testo; }
    const QString &getCampo3() const { return m_campo3; }
    void setCampo3(const QString &testo) { m_campo3 = testo; }
    const QString &getCampo4() const { return m_campo4; }
    void setCampo4(const QString &testo) { m_campo4 = testo; }

    // Delivery and payment
    const QString &getLuogoConsegna() const { return m_luogoConsegna; }
    void setLuogoConsegna(const QString &luogo) { m_luogoConsegna = luogo; }
    const QString &getSpedizione() const { return m_spedizione; }
    void setSpedizione(const QString &codice) { m_spedizione = codice; }
    double getSpeseSpedizione() const { return m_speseSpedizione; }
    /// A cost that the user typed changes only by force, which ends its being typed.
    void setSpeseSpedizione(double importo, bool forza = false);
    bool isSpeseSpedizioneManuali() const { return m_isSpeseSpedizioneManuali; }
    void setSpeseSpedizioneManuali(bool manuali) { m_isSpeseSpedizioneManuali = manuali; }
    const QString &getTipoPagamento() const { return m_tipoPagamento; }
    void setTipoPagamento(const QString &codice) { m_tipoPagamento = codice; }
    double getSpesePagamento() const { return m_spesePagamento; }
    void setSpesePagamento(double importo) { m_spesePagamento = importo; }

    // Prices and discounts
    const QString &getListinoForzato() const { return m_listino; } ///< the list fixed for this order, "" for none
    void setListino(const QString &codice) { m_listino = codice; }
    double getScontoImporto() const { return m_scontoImporto; }
    void setScontoImporto(double importo) { m_scontoImporto = importo; }
    double getScontoPercentuale() const { return m_scontoPercentuale; }
    void setScontoPercentuale(double percentuale) { m_scontoPercentuale = percentuale; }
    const QString &getSconti() const { return m_sconti; }
    void setSconti(const QString &sconti) { m_sconti = sconti; }
    const QString &getScontiPredefinitiRighe() const { return m_scontiPredefinitiRighe; }
    void setScontiPredefinitiRighe(const QString &sconti) { m_scontiPredefinitiRighe = sconti; }
    bool isIgnoraSconti() const { return m_isIgnoraSconti; }
    void setIgnoraSconti(bool ignora) { m_isIgnoraSconti = ignora; }
    const QString &getCacheTotali() const { return m_cacheTotali; } ///< the totals that lists show, a JSON object
    void setCacheTotali(const QString &totali) { m_cacheTotali = totali; }
    qint64 getTsRighe() const { return m_tsRighe; } ///< the last change of the lines, 0 when not recorded
    void setTsRighe(qint64 momento) { m_tsRighe = momento; }

protected:
    bool isReinseribile() const override { return true; }

private:
    qint64 m_data;
    QString m_cliente = QStringLiteral("0");
    Testo<50> m_stato;
    qint64 m_dataPrevista = 0;
    Testo<255> m_luogoConsegna;
    qint64 m_numeroOrdine = 0;
    QString m_nota = QStringLiteral("");
    Testo<50> m_tipoPagamento;
    Testo<50> m_spedizione;
    double m_speseSpedizione = 0;
    double m_spesePagamento = 0;
    Testo<5> m_tipoDocumento;
    double m_scontoImporto = 0;
    double m_scontoPercentuale = 0;
    qint64 m_tsRighe = 0;
    qint64 m_dataFine = 0;
    bool m_isInviaMailCliente;
    QString m_sede = QStringLiteral("0");
    bool m_isReinvia = false;
    Testo<50> m_azienda;
    Testo<50> m_agente;
    int m_cloud = 0;
    Testo<50> m_sconti;
    Testo<50> m_scontiPredefinitiRighe;
    QString m_listino = QStringLiteral("");
    QString m_firma1 = QStringLiteral("");
    QString m_firma2 = QStringLiteral("");
    int m_stato2 = 0;
    bool m_isIgnoraSconti = false;
    bool m_isSpeseSpedizioneManuali = false;
    QString m_sezionale = QStringLiteral("");
    QString m_stato3 = QStringLiteral("");
    QString m_cacheTotali = QStringLiteral("");
    QString m_campo1 = QStringLiteral("");
    QString m_campo2 = QStringLiteral("");
    QString m_campo3 = QStringLiteral("");
    QString m_campo4 = QStringLiteral("");
};
