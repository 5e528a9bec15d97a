#pragma once

#include "objects/Record.h"

/// A discount rule: a discount text, a fixed price or both, for whom, what, how many and when. The pricing engine also
/// makes unsaved ones for the other discounts that a line may get.
class Sconto : public Record<Sconto>, public OggettoFiglio
{
public:
    static constexpr int TIPO = Definizioni::SCONTO;
    static const Tabella &tabella();
    static constexpr const char *XML_ROOT = "xsc";

    void getFromRS(const Riga &riga) override;
    void getFromXML(const ElementoXML &xml) override;
    bool isFoglia() const override { return true; }
    /// A new rule with the same fields.
    std::shared_ptr<Sconto> getClone() const;

    // For whom
    const QString &getIdSoggetto() const { return m_soggetto; } ///< "0": for every customer
    void setSoggetto(const DBObject *soggetto) { m_soggetto = soggetto ? soggetto->getId() : getRiferimento({}); }
    void setGenitore(const DBObject &genitore) override { m_soggetto = genitore.getId(); }
    const char *getCampoGenitore() const override { return "soggetto"; }
    const QString &getGruppo() const { return m_gruppo; } ///< a group of customers or a price list
    void setGruppo(const QString &gruppo) { m_gruppo = gruppo; }

    // For what, how many and when
    const QString &getCategoria() const { return m_categoria; }
    void setCategoria(const QString &categoria) { m_categoria = categoria; }
    int getLivello() const { return m_livello; } ///< of the category, 0 for any
    void setLivello(int livello) { m_livello = livello; }
    const QString &getArticolo() const { return m_articolo; } ///< a code
    void setArticolo(const QString &codice) { m_articolo = codice; }
    double getMinimo() const { return m_minimo; } ///< quantity, 0 for no limit
    void setMinimo(double quantita) { m_minimo = quantita; }
    double getMassimo() const { return m_massimo; }
    void setMassimo(double quantita) { m_massimo = quantita; }
    qint64 getDataInizio() const { return m_dataInizio; } ///< 0 for no limit
    void setDataInizio(qint64 data) { m_dataInizio = data; }
    qint64 getDataFine() const { return m_dataFine; }
    void setDataFine(qint64 data) { m_dataFine = data; }

    // What it gives
    double getPrezzo() const { return m_prezzo; } ///< 0 for none
    void setPrezzo(double prezzo) { m_prezzo = prezzo; }
    const QString &getSconti() const { return m_sconti; }
    void setSconti(const QString &sconti) { m_sconti = sconti; }
    void setSconto(double percentuale);
    double getScontoLegacy() const; ///< the whole discount text as one percentage
    bool isFisso() const { return m_isFisso; } ///< drops most other discounts of the line
    void setFisso(bool fisso) { m_isFisso = fisso; }
    const QString &getNote() const { return m_note; }
    void setNote(const QString &note) { m_note = note; }

    /// The kind of discount: the stored one, else the one under which the engine found the rule.
    const QString &getTipo() const { return m_tipoInterno.isEmpty() ? m_tipo : m_tipoInterno; }
    void setTipo(const QString &tipo) { m_tipo = tipo; }
    const QString &getTipoInterno() const { return m_tipoInterno; }
    void setTipoInterno(const QString &tipo) { m_tipoInterno = tipo; }

private:
    QString m_soggetto = QStringLiteral("0");
    Testo<50> m_categoria;
    int m_livello = 0;
    QString m_articolo = QStringLiteral("");
    qint64 m_dataInizio = 0;
    qint64 m_dataFine = 0;
    double m_minimo = 0;
    double m_massimo = 0;
    double m_prezzo = 0;
    QString m_sconti = QStringLiteral("");
    bool m_isFisso = false;
    QString m_tipoInterno = QStringLiteral("");
    QString m_note = QStringLiteral("");
    QString m_gruppo = QStringLiteral("");
    QString m_tipo = QStringLiteral("M"); ///< not stored
};
