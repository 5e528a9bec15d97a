#pragma once

#include "objects/articoli/FiglioArticolo.h"

#include <QHash>

class Soggetto;

/// The price of an article in one price list, for everybody or for one customer, plain or from a quantity up. Unsaved
/// ones offer prices to choose from.
class Listino : public Record<Listino, FiglioArticolo>
{
public:
    static constexpr int TIPO = Definizioni::LISTINO;
    static const Tabella &tabella();

    CHIAVE_COME(CODICE_COSTO_ULTIMO, "_CU"); ///< the list of last costs
    CHIAVE_COME(CODICE_SCONTO_QUANTITA, "_Q"); ///< an offered price that a quantity discount gives
    CHIAVE_COME(LISTINI_MULTIPLI_FALLBACK_SEPARATORE, ",");

    static constexpr const char *XML_ROOT = "xli";
    static constexpr const char *XML_CODICE = "cod";
    static constexpr const char *XML_ARTICOLO = "art";
    static constexpr const char *XML_SOGGETTO = "sog";
    static constexpr const char *XML_PREZZO = "pre";
    static constexpr const char *XML_QUANTITA = "qta";
    static constexpr const char *XML_FISSO = "fix";
    static constexpr const char *XML_ALIQUOTA = "iva";

    Listino();
    void getFromXML(const ElementoXML &xml) override;

    /// The plain row of a list. Several codes, where that is on, stand in the order in which they are tried.
    static std::shared_ptr<Listino> getListino(const Articolo *articolo, const QString &codice);
    /// Of several codes, as in "A,B", the last that has the article: its price is the one that the catalogue shows.
    static QString getCheVale(const Articolo &articolo, const QString &listini);
    /// Every row of an article, by code.
    static ListaDi<Listino> getListini(const Articolo *articolo);
    /// The cheapest generic row whose quantity is reached; one at 0 only where no other is.
    static std::shared_ptr<Listino> getListinoQuantita(const QString &codice, const QString &idArticolo,
                                                       double quantita);
    /// The generic rows with a quantity, the smallest first.
    static ListaDi<Listino> getListiniQuantita(const QString &codice, const QString &idArticolo);
    /// The plain prices of a list for everybody, by article code. Of two rows the later one counts.
    static QHash<QString, double> getPrezziListino(const QString &codice, bool isSenzaZeri = false);
    /// What the customer paid last, discounts taken off; unsaved. None when nothing was ever ordered.
    static std::shared_ptr<Listino> getUltimoPrezzoCliente(const QString &idSoggetto, const QString &idArticolo,
                                                           bool escludiOrdineCorrente = false);
    static QStringList getCodiciListiniGenerici();
    static QStringList getCodiciListiniClienti();

    const QString &getCodice() const { return m_codice; }
    /// The first code is the label too.
    void setCodice(const QString &codice);
    const QString &getDescrizione() const { return m_descrizione; }
    void setDescrizione(const QString &descrizione) { m_descrizione = descrizione; }
    const QString &getIdSoggetto() const { return m_idSoggetto; } ///< "0": for everybody
    void setIdSoggetto(const QString &id) { imposta(m_idSoggetto, id); }
    std::shared_ptr<Soggetto> getSoggetto() const;
    void setSoggetto(const DBObject *soggetto) { setIdSoggetto(soggetto ? soggetto->getId() : getRiferimento({})); }
    double getPrezzo() const { return m_prezzo; }
    void setPrezzo(double prezzo) { imposta(m_prezzo, prezzo); }
    double getQuantita() const { return m_quantita; } ///< 0: the plain price
    void setQuantita(double quantita) { imposta(m_quantita, quantita); }
    bool isFisso() const { return m_fisso; } ///< no discount on it
    void setFisso(bool fisso) { imposta(m_fisso, fisso); }
    bool isUltimoPagato() const { return m_isUltimoPagato; } ///< what the customer paid last
    void setUltimoPagato(bool ultimo) { m_isUltimoPagato = ultimo; }
    double getAliquota() const { return m_aliquota; } ///< the article's VAT rate, not stored here
    void setAliquota(double aliquota) { imposta(m_aliquota, aliquota); }

private:
    static ListaDi<Listino> getRighe(const Articolo &articolo, const QString &coda, const Valori &valori = {});

    QString m_codice = QStringLiteral("");
    QString m_descrizione = QStringLiteral("");
    QString m_idSoggetto = QStringLiteral("0");
    double m_prezzo = 0;
    double m_quantita = 0;
    bool m_fisso = false;
    bool m_isUltimoPagato = false;
    double m_aliquota;

    static inline bool s_isSegnalatoListinoMultiplo = false;
};
