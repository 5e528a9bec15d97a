#pragma once

#include "database/DBObject.h"

#include <QStringList>

#include <limits>
#include <optional>

class Articolo;
class ElencoArticoli;
class Listino;

/// One tile of the catalogue and of every article list: an article, or several that share a picture, as a row of the
/// list's query gives them. Never stored.
class ImageDescriptor : public DBObject
{
public:
    static constexpr int TIPO = Definizioni::IMAGEDESCRIPTOR;
    int getTipoBean() const override { return TIPO; }
    void getFromRS(const Riga &riga) override;

    /// A tile without an article, such as the notice of an empty list.
    bool isSeparatore() const { return m_codice.contains(Definizioni::SEPARATORE); }
    void setSeparatore() { m_codice = Definizioni::SEPARATORE; }

    // In the open order
    bool isOrdinabileDirettamente() const { return m_numeroArticoli == 1 && !m_isVarianti; }
    /// Adds a quantity, which may be negative, and answers "" or why not; "203" when there are several units to choose
    /// from. An article's notice is thrown.
    QString ordinaDirettamenteIncrementa(int quantita);
    double getNumeroOrdinati() const; ///< free goods included
    bool isOrdinato() const { return getNumeroOrdinati() != 0; }
    QString getOrdinatiStringa() const;
    QString messaggio; ///< why a direct order failed, shown once by the screen that orders the article

    // What the article's screens ask the database for
    /// The prices to choose from, unsaved.
    ListaDi<Listino> getListiniCompleti() const;
    QStringList getURLImmaginiAggiuntive() const;
    std::shared_ptr<const ElencoArticoli> getCorrelati() const;
    /// The articles that the tile stands for.
    ListaDi<Articolo> getArticoli() const;
    bool isVarianti() const { return m_isVarianti; }
    /// Whether its variants use the first two values and no other.
    bool isVariantiDueLivelli() const;

    // Categories
    const QString &getCategoria() const { return m_categoria; } ///< the one kept with the article
    void setCategoria(const QString &categoria) { m_categoria = categoria; }
    QString getCategoriaNumero(int livello) const { return m_categorie.value(livello - 1, QStringLiteral("")); }
    /// Reads the categories that the list's query left out.
    void caricaCategorie();

    // Stock and packs
    double getDisponibilita() const; ///< as configured; -1: stock is not managed
    double getDisponibilitaRaw() const { return m_disponibilita; }
    double getDisponibilitaReale() const { return m_disponibilita; }
    void setDisponibilita(double disponibilita) { m_disponibilita = disponibilita; }
    double getStep() const; ///< the multiple in which it is ordered
    void setStep(double step) { m_step = step; }
    const QString &getUnitadimisura() const { return m_unitadimisura; }
    void setUnitadimisura(const QString &unita) { m_unitadimisura = unita; }

    // Prices; several when its articles or its lists differ. The order's own takes their place where it is shown.
    double getPrezzoMin() const { return getPrezzoOrdinatoOppure(m_prezzoMin); }
    double getPrezzoMax() const { return getPrezzoOrdinatoOppure(m_prezzoMax); }
    double getPrezzoPieno() const { return m_prezzoMax; } ///< the article's, whatever the order has
    bool isPrezzoZero() const { return m_isPrezzoZero; }
    bool isPrezziMultipli() const { return m_isPrezziMultipli; }
    void setPrezziMultipli(bool multipli) { m_isPrezziMultipli = multipli; }
    bool isFisso() const { return m_isFisso; } ///< no discount on it
    void setFisso(bool fisso) { m_isFisso = fisso; }
    double getAliquota() const { return m_aliquota; }
    /// The order's price list; where several stand in for each other, the one that gave the price.
    QString getListino() const;
    /// The cheapest price of the order's list from a quantity, 0 for none; nothing where the list's query left it out.
    std::optional<double> getScaglione(double quantita) const;

    // Fields of the article, the lowest id of several
    const QString &getIdArticolo() const { return m_idArticolo; }
    void setIdArticolo(const QString &id) { m_idArticolo = id; }
    const QString &getCodice() const { return m_codice; }
    void setCodice(const QString &codice) { m_codice = codice; }
    const QString &getBarcode() const { return m_barcode; }
    const QString &getDescrizione() const { return m_descrizione; }
    void setDescrizione(const QString &descrizione) { m_descrizione = descrizione; }
    const QString &getImmagine() const { return m_immagine; }
    void setImmagine(const QString &immagine) { m_immagine = immagine; }
    /// "" for a note with a price that the public must not see.
    QString getNota() const;
    QString getDettagliArticolo() const { return getNota(); }
    void setNota(const QString &nota) { m_nota = nota; }
    const QString &getGruppo() const { return m_gruppo; }
    double getNumerico1() const { return m_numerico1; }
    void setNumerico1(double numero) { m_numerico1 = numero; }
    double getNumerico2() const { return m_numerico2; }
    void setNumerico2(double numero) { m_numerico2 = numero; }
    const QString &getCampo1() const { return m_campo1; }
    void setCampo1(const QString &testo) { m_campo1 = testo; }
    const QString &getCampo2() const { return m_campo2; }
    void setCampo2(const QString &testo) { m_campo2 = testo; }
    /// Where several price lists stand in for each other, the code of the one that gave the price.
    const QString &getCampo3() const { return m_campo3; }
    void setCampo3(const QString &testo) { m_campo3 = testo; }
    QString getCampoNumero(uint numero) const;
    /// The pack and the free fields are the article's own again, whatever discount rules have written there.
    void riprendiDatiPropri();

private:
    static constexpr double ASSENTE = std::numeric_limits<double>::quiet_NaN();

    static const Tabella &colonneLette();
    double getPrezzoOrdinatoOppure(double prezzo) const;
    void leggiCategorie(const Riga &riga);
    void aggiungiListiniArticolo(ListaDi<Listino> &scelte, const Articolo &articolo) const;

    QString m_idArticolo = QStringLiteral("");
    QString m_codice = QStringLiteral("");
    QString m_barcode = QStringLiteral("");
    QString m_descrizione = QStringLiteral("");
    QString m_immagine = QStringLiteral("");
    QString m_nota = QStringLiteral("");
    QString m_categoria = QStringLiteral("");
    QString m_unitadimisura = QStringLiteral("");
    QString m_gruppo = QStringLiteral("");
    QString m_campo1 = QStringLiteral("");
    QString m_campo2 = QStringLiteral("");
    QString m_campo3 = QStringLiteral("");
    QStringList m_categorie; ///< by level, the first is level 1
    std::optional<std::tuple<double, QString, QString, QString>> m_datiPropri; ///< once rules have written there
    std::optional<QString> m_scaglioni; ///< as in "5=8;12=7.5"
    double m_aliquota = ASSENTE;
    double m_prezzoMin = ASSENTE;
    double m_prezzoMax = ASSENTE;
    double m_disponibilita = ASSENTE;
    double m_step = ASSENTE;
    double m_numerico1 = ASSENTE;
    double m_numerico2 = ASSENTE;
    int m_numeroArticoli = 0;
    uint m_variantiPiene = 0; ///< which of the article's six variant lists hold values, one bit each
    bool m_isVarianti = false;
    bool m_isFisso = false;
    bool m_isPrezzoZero = false;
    bool m_isPrezziMultipli = false;
};
