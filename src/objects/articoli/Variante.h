#pragma once

#include "objects/articoli/FiglioArticolo.h"

/// One variant of an article: up to six values, such as size and colour, with a bar code, stock and price of its own.
/// One that holds only a bar code is a further bar code of the article.
class Variante : public Record<Variante, FiglioArticolo>
{
public:
    static constexpr int TIPO = Definizioni::VARIANTE;
    static const Tabella &tabella();

    static constexpr const char *XML_ROOT = "xva";
    /// Texts of the download are kept whole; only the setters cut them.
    void getFromXML(const ElementoXML &xml) override;

    const QString &getVariante1() const { return m_variante1; }
    void setVariante1(const QString &valore) { impostaTesto(m_variante1, valore); }
    const QString &getVariante2() const { return m_variante2; }
    void setVariante2(const QString &valore) { impostaTesto(m_variante2, valore); }
    const QString &getVariante3() const { return m_variante3; }
    void setVariante3(const QString &valore) { impostaTesto(m_variante3, valore); }
    const QString &getVariante4() const { return m_variante4; }
    void setVariante4(const QString &valore) { impostaTesto(m_variante4, valore); }
    const QString &getVariante5() const { return m_variante5; }
    void setVariante5(const QString &valore) { impostaTesto(m_variante5, valore); }
    const QString &getVariante6() const { return m_variante6; }
    void setVariante6(const QString &valore) { impostaTesto(m_variante6, valore); }
    const QString &getBarcode() const { return m_barcode; }
    void setBarcode(const QString &barcode) { impostaTesto<50>(m_barcode, barcode); }
    const QString &getImmagine() const { return m_immagine; }
    void setImmagine(const QString &immagine) { impostaTesto(m_immagine, immagine); }

    double getDisponibilita() const { return m_disponibilita; }
    void setDisponibilita(double disponibilita) { imposta(m_disponibilita, disponibilita); }
    double getPrezzo() const { return m_prezzo; } ///< 0: none of its own
    void setPrezzo(double prezzo) { imposta(m_prezzo, prezzo); }
    /// Prices by price list: "A=12.5;B=11".
    const QString &getListini() const { return m_listini; }
    void setListini(const QString &listini) { impostaTesto(m_listini, listini); }
    double getNumerico1() const { return m_numerico1; }
    void setNumerico1(double numero) { imposta(m_numerico1, numero); }
    double getNumerico2() const { return m_numerico2; }
    void setNumerico2(double numero) { imposta(m_numerico2, numero); }

    double getStepGrezzo() const { return m_step; } ///< 0: none of its own
    /// A step of 0 becomes 1, also in the record.
    double getStepValido();
    void setStep(double step) { imposta(m_step, step); }

private:
    template<int Lunghezza = 255>
    void impostaTesto(QString &campo, const QString &valore)
    {
        imposta(campo, Testo<Lunghezza>(valore).valore());
    }

    QString m_variante1 = QStringLiteral("");
    QString m_variante2 = QStringLiteral("");
    QString m_variante3 = QStringLiteral("");
    QString m_variante4 = QStringLiteral("");
    QString m_variante5 = QStringLiteral("");
    QString m_variante6 = QStringLiteral("");
    QString m_barcode = QStringLiteral("");
    QString m_immagine = QStringLiteral("");
    QString m_listini = QStringLiteral("");
    double m_disponibilita = 0;
    double m_prezzo = 0;
    double m_numerico1 = 0;
    double m_numerico2 = 0;
    double m_step = 0;
};
