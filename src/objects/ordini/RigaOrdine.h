#pragma once

#include "objects/Record.h"

class Articolo;
class ArticoloOrdinabile;

/// A line of an order: an article, or one of its variants, with quantity, price and discounts; or an article that is
/// not in the catalogue, typed by hand.
class RigaOrdine : public Record<RigaOrdine>, public OggettoFiglio
{
public:
    static constexpr int TIPO = Definizioni::RIGAORDINE;
    static const Tabella &tabella();

    RigaOrdine();
    /// A row from before discount texts gets one from its two old discounts. The line counts as modified, so the next
    /// save of its order writes it again.
    void getFromRS(const Riga &riga) override;
    bool isModificato() const override { return isSegnatoModificato(); }
    bool isFoglia() const override { return true; }
    /// Whether the line belongs to this unit of an article.
    bool riguarda(const ArticoloOrdinabile &unita) const;

    const QString &getIdOrdine() const { return m_ordine; }
    void setOrdine(const DBObject *ordine);
    void setGenitore(const DBObject &genitore) override;
    const char *getCampoGenitore() const override { return "ordine"; }

    // The article
    const QString &getIdArticolo() const { return m_articolo; }
    void setIdArticolo(const QString &id);
    bool isFuoriMagazzino() const { return !isIdValido(m_articolo); } ///< not in the catalogue
    /// None for an article that is not, or no longer, in the catalogue.
    std::shared_ptr<Articolo> getArticolo() const;
    /// The article's code, or its id when it has none; "" without an article.
    QString getCodiceArticolo() const;
    void setCodiceArticolo(const QString &codice) { imposta(m_codiceArticolo, codice); }
    /// The code that documents show.
    QString getCodiceForzato() const;
    void setCodiceForzato(const QString &codice) { imposta(m_codice, codice); }
    QString getVariante1() const;
    void setVariante1(const QString &valore) { imposta(m_variante1, valore); }
    const QString &getVariante2() const { return m_variante2; }
    void setVariante2(const QString &valore) { imposta(m_variante2, valore); }
    const QString &getVariante3() const { return m_variante3; }
    void setVariante3(const QString &valore) { imposta(m_variante3, valore); }
    const QString &getVariante4() const { return m_variante4; }
    void setVariante4(const QString &valore) { imposta(m_variante4, valore); }
    const QString &getVariante5() const { return m_variante5; }
    void setVariante5(const QString &valore) { imposta(m_variante5, valore); }
    const QString &getVariante6() const { return m_variante6; }
    void setVariante6(const QString &valore) { imposta(m_variante6, valore); }
    /// "" for an article out of the catalogue: its note is its name.
    QString getNota() const;
    void setNota(const QString &nota) { imposta(m_nota, nota); }

    // Quantities
    double getQuantita() const { return m_quantita; }
    void setQuantita(double quantita) { imposta(m_quantita, quantita); }
    const QString &getUnitadimisuraForzata() const { return m_unitadimisura; }
    void setUnitadimisura(const QString &unita) { m_unitadimisura = unita; }
    double getStepForzato() const { return m_step; } ///< the multiple chosen for this line, 0 for none
    void setStep(double step) { m_step = step; }
    double getQuantitaOmaggio() const { return m_quantitaOmaggio; } ///< free goods on top of the quantity
    void setQuantitaOmaggio(double quantita) { imposta(m_quantitaOmaggio, quantita); }

    // Price, discounts and VAT
    double getPrezzo() const { return m_prezzo; } ///< of one, before any discount
    void setPrezzo(double prezzo);
    const QString &getListino() const { return m_listino; }
    void setListino(const QString &codice) { imposta(m_listino, codice); }
    const QString &getSconti() const { return m_sconti; }
    void setSconti(const QString &sconti) { m_sconti = sconti; }
    double getAliquotaIva() const { return m_aliquotaIva; }
    void setAliquotaIva(double aliquota) { imposta(m_aliquotaIva, aliquota); }
    const QString &getCodiceIva() const { return m_codiceIva; }
    void setCodiceIva(const QString &codice) { imposta(m_codiceIva, codice); }
    double getAliquotaIvaOmaggio() const { return m_ivaOmaggio; }
    void setAliquotaIvaOmaggio(double aliquota) { imposta(m_ivaOmaggio, aliquota); }
    const QString &getCodiceIvaOmaggio() const { return m_codiceIvaOmaggio; }
    void setCodiceIvaOmaggio(const QString &codice) { imposta(m_codiceIvaOmaggio, codice); }
    void setTipoOmaggio(const QString &tipo) { imposta(m_tipoOmaggio, tipo); }

    const QString &getCampo1() const { return m_campo1; }
    void setCampo1(const QString &testo) { imposta(m_campo1, testo); }
    const QString &getCampo2() const { return m_campo2; }
    void setCampo2(const QString &testo) { imposta(m_campo2, testo); }

private:
    QString m_articolo = QStringLiteral("0");
    double m_quantita = 0;
    double m_prezzo = 0;
    QString m_nota = QStringLiteral("");
    QString m_ordine = QStringLiteral("0");
    QString m_variante1 = QStringLiteral("");
    QString m_variante2 = QStringLiteral("");
    double m_aliquotaIva;
    Testo<50> m_codice;
    QString m_listino = QStringLiteral("");
    QString m_variante3 = QStringLiteral("");
    QString m_variante4 = QStringLiteral("");
    QString m_variante5 = QStringLiteral("");
    QString m_variante6 = QStringLiteral("");
    Testo<50> m_sconti;
    Testo<5> m_unitadimisura;
    double m_step = 0;
    double m_quantitaOmaggio = 0;
    double m_ivaOmaggio = 0;
    QString m_tipoOmaggio = QStringLiteral("");
    QString m_campo1 = QStringLiteral("");
    QString m_campo2 = QStringLiteral("");
    QString m_codiceIva = QStringLiteral("");
    QString m_codiceIvaOmaggio = QStringLiteral("");

    // Found once asked for
    mutable QString m_codiceArticolo;
    mutable std::shared_ptr<Articolo> m_articoloLetto;
};
