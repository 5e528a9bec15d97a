#pragma once

#include "export/pdf/ColonnePDF.h"
#include "export/pdf/ImmaginiPDF.h"

#include <QStringList>

class Ordine;
class Soggetto;

/// The pages of an order while it is drawn: what every page begins with, and the cells that body and footer are made
/// of. All measures are millimetres.
class FoglioOrdine
{
public:
    static constexpr double MAXX = 205;
    static constexpr double MAXY = 295; ///< nothing ends below
    static constexpr double Y_TITOLI = 80;
    static constexpr double Y_CORPO = 85;
    static constexpr double ALTEZZA_CELLA = 4;
    static constexpr double X_FOTO = 5;
    using Allineamento = StampaVirtuale::Allineamento;
    using Colonna = ColonnePDF::Colonna;

    struct Opzioni
    {
        QString tipoDocumentoForzato;
        QStringList colonneIgnorate;
    };

    /// The page number goes on from the one given.
    FoglioOrdine(StampaVirtuale &stampa, const Ordine &ordine, const ImmaginiPDF &immagini, const Opzioni &opzioni,
                 int &numeroPagina);

    /// With the header, and in the ordinary layout the captions of the columns.
    void nuovaPagina();
    void setTitoli(const QList<std::pair<Colonna, QString>> &titoli) { m_titoli = titoli; }

    /// Where the column is once photos and bar codes have their room; none for one that is missing.
    std::optional<Colonna> getColonnaRelativa(QStringView campo) const;
    /// The same, and none for one that this document leaves out.
    std::optional<Colonna> getColonnaScritta(QStringView campo) const;
    /// The lines of a text in a column; the two characters \n part them too.
    static QStringList getPezzi(QString testo);
    /// Pieces of at most so many characters, broken between words where there is a blank; every line break starts a
    /// new one.
    static QStringList getMultiriga(const QString &testo, double caratteri);

    /// A text that keeps within its width.
    void scriviCella(const QString &testo, const Colonna &colonna, double y);
    /// Its pieces one below the other; answers how high they are.
    double scriviTesto(const QString &testo, const Colonna &colonna, double y);
    /// A text that may be wider than its cell.
    void scriviTestoLibero(const QString &testo, double x, double y, double larghezza,
                           Allineamento allineamento = Allineamento::Sinistra);
    /// Draws them only when they are set to appear in this way.
    void inserisciTestiLiberiAzienda(bool isOgniPagina);
    /// At the left edge, from the top of a row on. Nothing for a picture that was not loaded.
    void disegnaFoto(const QString &nome, double y, double larghezzaMassima = MAXX);

    StampaVirtuale &stampa;
    const Ordine &ordine;
    const std::shared_ptr<Soggetto> cliente;
    const ImmaginiPDF &immagini;
    const double fontTesto;
    const double maxYUltima; ///< where the rows of the last page end; the footer starts 10 lower
    const double caratteriAlMm;

private:
    struct Riga
    {
        QString testo;
        double x;
        double y;
        double larghezza = 0;
    };

    QString getTipoDocumento() const;
    void componiTestata();
    void disegnaLogo();

    const Opzioni m_opzioni;
    int &m_numeroPagina;
    // The same on every page, so rendered once
    Riga m_ditta;
    QList<Riga> m_testata;
    QString m_tipoDocumento;
    QString m_numero;
    QList<std::pair<Colonna, QString>> m_titoli;
};
