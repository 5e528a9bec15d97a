#pragma once

#include "control/prezzi/PrezziRiga.h"
#include "objects/Record.h"

#include <array>

class Articolo;
class ArticoloOrdinabile;
class ImageDescriptor;
class Ordine;

/// A line of an order: an article, or one of its variants, with quantity, price and discounts; or an article that is
/// not in the catalogue, typed by hand.
class RigaOrdine : public Record<RigaOrdine>, public OggettoFiglio
{
public:
    static constexpr int TIPO = Definizioni::RIGAORDINE;
    static const Tabella &tabella();
    static constexpr const char *XML_ROOT = "xri";

    RigaOrdine();
    /// A new line that holds all that the open order has of the unit, and remembers the lines that it stands for.
    static std::shared_ptr<RigaOrdine> getRigaOrdine(const ArticoloOrdinabile &unita);
    const ListaDi<RigaOrdine> &getRigheImportate() const { return m_righeImportate; }
    /// Whether the line belongs to this unit of an article.
    bool riguarda(const ArticoloOrdinabile &unita) const;
    /// The line of the open order that fixes the article's unit of measure and step, or none.
    static std::shared_ptr<RigaOrdine> getUnitadimisuraStepForzati(const ImageDescriptor &descriptor);
    /// The stored lines of an article, of any order.
    static ListaDi<RigaOrdine> getRigheArticolo(const Articolo &articolo);
    /// A new line with the same content.
    static std::shared_ptr<RigaOrdine> clone(const RigaOrdine &riga);

    // The row
    /// A row from before discount texts gets one from its two old discounts. The line counts as modified, so the next
    /// save of its order writes it again. A column `codicearticolo` spares the query for the article's code.
    void getFromRS(const Riga &riga) override;
    void salva() override; ///< only when it is marked as modified
    bool isModificato() const override { return isSegnatoModificato(); }
    bool isFoglia() const override { return true; }

    // XML: each writer appends the element to a parent and answers it.
    ElementoXML toXML(ElementoXML genitore) const;
    ElementoXML toXMLCompleto(ElementoXML genitore) const; ///< with the description
    ElementoXML toXMLCopia(ElementoXML genitore) const; ///< also what only this device needs
    void getFromXML(const ElementoXML &xml) override;
    /// As a new line from the history, which names its article by these two.
    void getFromXMLnoID(const ElementoXML &xml);
    const QString &getCodiceStorico() const { return m_codiceStorico; }
    const QString &getDescrizioneStorico() const { return m_descrizioneStorico; }

    // The order
    const QString &getIdOrdine() const { return m_ordine; }
    std::shared_ptr<Ordine> getOrdine() const; ///< as it is stored, read at each call
    void setOrdine(const DBObject *ordine);
    void setIdOrdine(const QString &id) { m_ordine = getRiferimento(id); } ///< leaves the mark alone
    void setGenitore(const DBObject &genitore) override;
    const char *getCampoGenitore() const override { return "ordine"; }
    uint getNumeroRiga() const { return m_numeroRiga; } ///< from 1, in the list that it last came in
    void setNumeroRiga(uint numero) { m_numeroRiga = numero; }

    // The article
    const QString &getIdArticolo() const { return m_articolo; }
    void setIdArticolo(const QString &id);
    bool isFuoriMagazzino() const { return !isIdValido(m_articolo); } ///< not in the catalogue
    /// None for an article that is not, or no longer, in the catalogue.
    const std::shared_ptr<Articolo> &getArticolo() const;
    /// Also takes its price, and the discounts of the open order's customer when the line has none of that kind.
    void setArticolo(const std::shared_ptr<Articolo> &articolo);
    /// Reads the articles of many lines at once, for who is about to ask each for its own.
    static void caricaArticoli(const ListaDi<RigaOrdine> &righe);
    static void caricaCodici(const ListaDi<RigaOrdine> &righe); ///< the same for those that lack their code
    /// The article's code, or its id when it has none; "" without an article.
    const QString &getCodiceArticolo() const;
    /// The article's free field 1, 2 or 3; "" for another number or without an article.
    QString getCampoArticolo(uint numero) const;
    void setCodiceArticolo(const QString &codice) { cambia(m_codiceArticolo, codice); }
    /// The code that documents show.
    QString getCodiceForzato() const;
    void setCodiceForzato(const QString &codice) { cambia(m_codice, codice.left(50)); }
    void imponiCodice(const QString &codice); ///< also where the settings don't show forced codes
    QString getDescrizioneArticolo() const;
    const QString &getBarcode() const { return m_barcode; }
    double getPeso() const; ///< of the whole quantity
    double getNumerico1() const;
    double getNumerico2() const;
    const QString &getImmagine() const { return m_immagine; }
    QString caricaImmagine() const; ///< its variant's, else its article's
    QString caricaImmagineUrl() const; ///< "" when there is no such file
    QString getVariante1() const;
    void setVariante1(const QString &valore) { cambia(m_variante1, valore); }
    const QString &getVariante2() const { return m_variante2; }
    void setVariante2(const QString &valore) { cambia(m_variante2, valore); }
    const QString &getVariante3() const { return m_variante3; }
    void setVariante3(const QString &valore) { cambia(m_variante3, valore); }
    const QString &getVariante4() const { return m_variante4; }
    void setVariante4(const QString &valore) { cambia(m_variante4, valore); }
    const QString &getVariante5() const { return m_variante5; }
    void setVariante5(const QString &valore) { cambia(m_variante5, valore); }
    const QString &getVariante6() const { return m_variante6; }
    void setVariante6(const QString &valore) { cambia(m_variante6, valore); }
    std::array<QString, 6> getVarianti() const;
    void setVarianti(const std::array<QString, 6> &valori);
    QString getVariante(uint numero) const; ///< from 1 to 6, else ""
    void setVariante(uint numero, const QString &valore);
    /// "" for an article out of the catalogue: its note is its name.
    QString getNota() const;
    void setNota(const QString &nota) { cambia(m_nota, nota); }

    // Quantities
    double getQuantita() const { return m_quantita; }
    void setQuantita(double quantita) { cambia(m_quantita, quantita); }
    bool isVuota() const { return m_quantita == 0 && m_quantitaOmaggio == 0; }
    const QString &getUnitadimisuraForzata() const { return m_unitadimisura; }
    void setUnitadimisura(const QString &unita) { m_unitadimisura = unita.left(5); }
    double getStepForzato() const { return m_step; } ///< the multiple chosen for this line, 0 for none
    void setStep(double step) { m_step = step; }

    // Free goods, on top of the quantity
    bool isOmaggio() const; ///< a line of free goods alone, as its first variant value says
    double getQuantitaOmaggio() const { return m_quantitaOmaggio; }
    void setQuantitaOmaggio(double quantita) { cambia(m_quantitaOmaggio, quantita); }
    /// "" while the line gives nothing away, unless the flag asks for the type as it is stored.
    QString getTipoOmaggio(bool forza = false) const;
    void setTipoOmaggio(const QString &tipo) { cambia(m_tipoOmaggio, tipo); }
    const QString &getTipoOmaggioLegacy() const { return m_tipoOmaggioLegacy; } ///< of a separate gift line
    void setTipoOmaggioLegacy(const QString &tipo) { cambia(m_tipoOmaggioLegacy, tipo); }
    double getAliquotaIvaOmaggio() const { return m_ivaOmaggio; }
    void setAliquotaIvaOmaggio(double aliquota) { cambia(m_ivaOmaggio, aliquota); }
    const QString &getCodiceIvaOmaggio() const { return m_codiceIvaOmaggio; }
    void setCodiceIvaOmaggio(const QString &codice) { cambia(m_codiceIvaOmaggio, codice); }

    // Price, discounts and VAT
    double getPrezzo() const { return m_prezzo; } ///< of one, before any discount
    void setPrezzo(double prezzo);
    const QString &getListino() const { return m_listino; }
    void setListino(const QString &codice) { cambia(m_listino, codice); }
    const QString &getSconti() const { return m_sconti; }
    void setSconti(const QString &sconti); ///< the terms that fit into 50 characters
    double getScontoLegacy() const; ///< all its discounts as one percentage
    /// The text of its `Accordo`, from which price and discounts follow; "" on a line that order entry hasn't priced.
    const QString &getAccordo() const { return m_accordo; }
    void setAccordo(const QString &testo) { cambia(m_accordo, testo); }
    double getAliquotaIva() const { return m_aliquotaIva; }
    void setAliquotaIva(double aliquota) { cambia(m_aliquotaIva, aliquota); }
    const QString &getCodiceIva() const { return m_codiceIva; }
    void setCodiceIva(const QString &codice) { cambia(m_codiceIva, codice); }
    PrezziRiga getPrezzi() const { return {m_prezzo, m_quantita, getScontoLegacy(), m_aliquotaIva}; }
    double getPrezzoUnitarioScontato() const { return getPrezzi().unitarioScontato(); }
    double getPrezzoUnitarioScontatoIvato() const { return getPrezzi().unitarioScontatoIvato(); }
    double getPrezzoUnitarioIvato() const { return getPrezzi().unitarioIvato(); }
    double getPrezzoTotaleListino() const { return PrezziRiga{m_prezzo, m_quantita}.totaleListino(); }
    double getPrezzoTotaleScontato() const { return getPrezzi().totaleScontato(); }
    double getPrezzoTotaleIvato() const { return getPrezzi().totaleIvato(); }

    // What is billed, where that is not what is ordered; set by the order's recalculation
    double getFatturabileRapporto() const { return m_fatturabileRapporto; }
    void setFatturabileRapporto(double rapporto) { m_fatturabileRapporto = rapporto; }
    double getFatturabileQuantita() const { return m_fatturabileQuantita; }
    void setFatturabileQuantita(double quantita) { m_fatturabileQuantita = quantita; }
    double getFatturabileImporto() const { return m_fatturabileImporto; }
    void setFatturabileImporto(double importo) { m_fatturabileImporto = importo; }

    const QString &getCampo1() const { return m_campo1; }
    void setCampo1(const QString &testo) { cambia(m_campo1, testo); }
    const QString &getCampo2() const { return m_campo2; }
    void setCampo2(const QString &testo) { cambia(m_campo2, testo); }

protected:
    bool isReinseribile() const override { return true; }

private:
    /// Both mark the line; what is no finite number becomes 0.
    void cambia(QString &campo, const QString &valore);
    void cambia(double &campo, double valore);
    void setScontiLegacy(double manuale, double quantita);
    static QString RigaOrdine::*getCampoVariante(uint numero);

    QString m_articolo = QStringLiteral("0");
    double m_quantita = 0;
    double m_prezzo = 0;
    QString m_nota;
    QString m_ordine = QStringLiteral("0");
    QString m_variante1;
    QString m_variante2;
    double m_aliquotaIva;
    QString m_codice;
    QString m_listino;
    QString m_variante3;
    QString m_variante4;
    QString m_variante5;
    QString m_variante6;
    QString m_sconti;
    QString m_unitadimisura;
    double m_step = 0;
    double m_quantitaOmaggio = 0;
    double m_ivaOmaggio = 0;
    QString m_tipoOmaggio;
    QString m_campo1;
    QString m_campo2;
    QString m_codiceIva;
    QString m_codiceIvaOmaggio;
    QString m_accordo;

    // Never stored
    QString m_barcode;
    ListaDi<RigaOrdine> m_righeImportate;
    uint m_numeroRiga = 0;
    double m_fatturabileRapporto = 0;
    double m_fatturabileQuantita = 0;
    double m_fatturabileImporto = 0;
    QString m_tipoOmaggioLegacy;
    bool m_isCodiceImposto = false;
    QString m_codiceStorico;
    QString m_descrizioneStorico;

    // Found once asked for
    mutable QString m_codiceArticolo;
    mutable std::shared_ptr<Articolo> m_articoloLetto;
    mutable QString m_immagine;
};
