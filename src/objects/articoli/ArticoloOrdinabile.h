#pragma once

#include "database/DBObject.h"

#include <QStringList>

#include <array>

class Articolo;
class ImageDescriptor;
class Variante;

/// One thing on which a quantity is put while an article is being ordered: the article itself, one of its variants, a
/// component of its group, free goods, or a further pack of one of these. It becomes an order line; it is never stored.
class ArticoloOrdinabile : public DBObject
{
public:
    static constexpr int TIPO = Definizioni::ARTICOLOORDINABILE;
    int getTipoBean() const override { return TIPO; }

    // The units of an article
    /// Sorted as they are shown, free goods of the open order last.
    static ListaDi<ArticoloOrdinabile> getArticoliOrdinabili(const ImageDescriptor &descriptor);
    /// The distinct codes of units, in the order in which they first come.
    static QStringList getCodici(const ListaDi<ArticoloOrdinabile> &unita);
    static QString getCodiciString(const ListaDi<ArticoloOrdinabile> &unita);

    /// Reads a row of the articles, or, where variants have a table, one that names its article in `articolo`.
    void getFromRS(const Riga &riga) override;
    void getFromRSTabella(const Riga &riga);
    static std::shared_ptr<ArticoloOrdinabile> getFromImageDescriptor(const ImageDescriptor &descriptor);
    static std::shared_ptr<ArticoloOrdinabile> getFromVariante(const Variante &variante,
                                                               const ImageDescriptor &descriptor);

    // The article
    std::shared_ptr<Articolo> getArticolo() const; ///< none when it is gone
    void setIdArticolo(const QString &id) { m_idArticolo = Testo<50>(id); }
    QString getCodice() const; ///< the article's id when it has no code
    /// The code that the order line bears in place of the article's, "" for none.
    QString getCodiceForzato(bool fallback = false) const;
    void setCodiceForzato(const QString &codice) { m_codiceForzato = codice; }
    QString getNota() const;
    QString getBarcode() const;
    double getScontomax() const;
    double getAliquotaIva() const;

    // Variant values; each change makes the sort text anew
    const std::array<QString, 6> &getVarianti() const { return m_varianti; }
    void setVarianti(const std::array<QString, 6> &valori);
    const QString &getVariante1() const { return m_varianti[0]; }
    void setVariante1(const QString &valore) { setVariante(0, valore); }
    const QString &getVariante2() const { return m_varianti[1]; }
    void setVariante2(const QString &valore) { setVariante(1, valore); }
    const QString &getVariante3() const { return m_varianti[2]; }
    void setVariante3(const QString &valore) { setVariante(2, valore); }
    const QString &getVariante4() const { return m_varianti[3]; }
    void setVariante4(const QString &valore) { setVariante(3, valore); }
    const QString &getVariante5() const { return m_varianti[4]; }
    void setVariante5(const QString &valore) { setVariante(4, valore); }
    const QString &getVariante6() const { return m_varianti[5]; }
    void setVariante6(const QString &valore) { setVariante(5, valore); }
    const QString &getLabelAggiuntivaVarianti() const { return m_labelAggiuntivaVarianti; } ///< stands before them
    void setLabelAggiuntivaVarianti(const QString &label) { m_labelAggiuntivaVarianti = label; }
    bool isOmaggio() const; ///< free goods, as their first variant value says
    /// Variant 2 and the size of variant 1.
    QString getStringaOrdinamento();
    QString stringaOrdinamento = QStringLiteral(""); ///< by which lists are sorted; others may overwrite it

    // Quantities being ordered
    double getQuantitaAggiunta() const { return m_merce->aggiunta; }
    void setQuantitaAggiunta(double quantita) { m_merce->aggiunta = quantita; }
    double getQuantitaOmaggio() const { return m_merce->omaggio; }
    void setQuantitaOmaggio(double quantita) { m_merce->omaggio = quantita; }
    double getQuantitaTotale() const { return m_merce->aggiunta + m_merce->omaggio; }
    bool isSolaLettura = false; ///< the quantities can't be changed
    bool isSparita = false; ///< the open order holds it and the catalogue no longer does

    // Packs
    double getStepForzato() const { return m_step; } ///< 0: the article's
    double getStepValido() const;
    void setStep(double step) { m_step = step; }
    bool isInConfezioni = false; ///< its row counts such packs, not pieces
    const QString &getStepDescrizione() const { return m_stepDescrizione; }
    void setStepDescrizione(const QString &descrizione) { m_stepDescrizione = descrizione; }
    double getTaglio() const { return m_taglio; } ///< quantity from which the next pack takes over, 0 for none
    void setTaglio(double taglio) { m_taglio = taglio; }
    /// Another pack of this unit: what is ordered of one is ordered of the other.
    std::shared_ptr<ArticoloOrdinabile> clone() const;
    /// The same for what the catalogue lists twice, as with two barcodes. The larger stock counts for both, and a price
    /// or a code that only one of them has.
    void diventaCloneDi(ArticoloOrdinabile &unita);
    bool isClone() const { return m_isClone; }
    bool isCloneDi(const ArticoloOrdinabile &altro) const { return m_merce == altro.m_merce; } ///< or itself

    // Price
    double getPrezzoVariante(const QString &listino = {}) const; ///< its own in that list or the article's, 0 for none
    /// The first own price that is replaced is kept.
    void setPrezzo(double prezzo);
    double getPrezzoOriginario() const;
    /// Its own price, else the article's in the order's price list.
    double getPrezzoApplicabile() const;
    double getScontoForzato() const { return m_sconto; } ///< percentage
    void setScontoForzato(double sconto) { m_sconto = sconto; }

    // Stock and picture
    double getDisponibilita() const; ///< as configured; -1: stock is not managed
    double getDisponibilitaRaw() const { return m_merce->disponibilita; }
    void setDisponibilita(double disponibilita) { m_merce->disponibilita = disponibilita; }
    const QString &getDeposito() const { return m_deposito; }
    void setDeposito(const QString &deposito) { m_deposito = deposito; }
    double getNumerico1() const { return m_numerico1; }
    void setNumerico1(double numero) { m_numerico1 = numero; }
    double getNumerico2() const { return m_numerico2; }
    void setNumerico2(double numero) { m_numerico2 = numero; }
    QString getImmagine() const; ///< its address, "" for none
    const QString &getImmagineRaw() const { return m_immagine; }
    void setImmagine(const QString &immagine) { m_immagine = immagine; }

    // In the open order
    double getOrdinati() const; ///< free goods included
    double getOrdinatiConfezioni() const;
    QString getDescrizioneOrdinati() const;
    QString getVariantiPrezzo() const; ///< variants, price and pack in one line

private:
    struct Merce
    {
        double aggiunta = 0;
        double omaggio = 0;
        double disponibilita = -1;
    };

    void setVariante(size_t indice, const QString &valore);
    void leggiVarianti(const Riga &riga);
    /// An article that is gone counts as a new one.
    std::shared_ptr<Articolo> getArticoloOVuoto() const;

    mutable std::shared_ptr<Articolo> m_articolo;
    std::shared_ptr<Merce> m_merce = std::make_shared<Merce>(); ///< that of all clones
    QString m_codiceForzato = QStringLiteral("");
    std::array<QString, 6> m_varianti;
    QString m_labelAggiuntivaVarianti = QStringLiteral("");
    Testo<255> m_immagine;
    Testo<50> m_deposito;
    QString m_idArticolo = QStringLiteral("0");
    QString m_stepDescrizione = QStringLiteral("");
    double m_numerico1 = 0;
    double m_numerico2 = 0;
    QList<std::pair<QString, double>> m_prezziListini; ///< where they count: its own in price lists, and in all others
    double m_prezzo = 0;
    double m_prezzoOriginario = 0;
    double m_sconto = 0;
    double m_step = 0;
    double m_taglio = 0;
    bool m_isClone = false;
};
