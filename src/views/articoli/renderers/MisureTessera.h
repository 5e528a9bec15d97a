#pragma once

#include <QColor>
#include <QQmlEngine>
#include <QRectF>

/// What the tiles have to fit.
struct SpazioTessere
{
    QSize pagina;
    int altezzaLibera = 0; ///< of the page, without its bars
    int dimensioneTesto = 0; ///< as the setting has it
    bool isOrdine = false;

    /// A page that lies on its side has room for more columns than an upright one, as long as each stays this wide.
    int getColonne(int inPiedi, int larghezzaMinima) const;
    /// The size at which texts are drawn: at the usual setting, that of the theme's captions.
    int getCarattere() const;
    /// The public sees no prices unless the company allows it.
    static bool isPrezzoNascosto();
};

/// The grid of the catalogue, and where each part of a tile lies in its cell. A part that is not shown has no area.
struct MisureTessera
{
    int colonne = 1;
    QSizeF cella{1, 1};
    QRectF carta;
    QRectF immagine;
    QRectF codice;
    QRectF descrizione;
    QRectF dettagli;
    QRectF prezzo;
    QRectF ordinati;
    QRectF meno;
    QRectF piu;
    int carattere = 1;
    int carattereCodice = 1;
    int caratterePrezzo = 1;
    bool isCentrato = false; ///< the description stands in the middle of its height
    QColor fondoImmagine = Qt::transparent; ///< behind the picture, and as a frame around it
    // Transparent: the theme's
    QColor coloreDescrizione = Qt::transparent;
    QColor coloreOrdinati = Qt::transparent; ///< of a quantity that is in the order

    bool operator==(const MisureTessera &) const = default;
    /// For the layout that the user chose.
    static MisureTessera calcola(const SpazioTessere &spazio);
};

/// The measures as a page sees them: they follow its size, the text size and the open order.
class GeometriaTessere : public QObject, public MisureTessera
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("part of the catalogue's screen")
    Q_PROPERTY(int colonne MEMBER colonne NOTIFY cambiata)
    Q_PROPERTY(QSizeF cella MEMBER cella NOTIFY cambiata)
    Q_PROPERTY(QRectF carta MEMBER carta NOTIFY cambiata)
    Q_PROPERTY(QRectF immagine MEMBER immagine NOTIFY cambiata)
    Q_PROPERTY(QRectF codice MEMBER codice NOTIFY cambiata)
    Q_PROPERTY(QRectF descrizione MEMBER descrizione NOTIFY cambiata)
    Q_PROPERTY(QRectF dettagli MEMBER dettagli NOTIFY cambiata)
    Q_PROPERTY(QRectF prezzo MEMBER prezzo NOTIFY cambiata)
    Q_PROPERTY(QRectF ordinati MEMBER ordinati NOTIFY cambiata)
    Q_PROPERTY(QRectF meno MEMBER meno NOTIFY cambiata)
    Q_PROPERTY(QRectF piu MEMBER piu NOTIFY cambiata)
    Q_PROPERTY(int carattere MEMBER carattere NOTIFY cambiata)
    Q_PROPERTY(int carattereCodice MEMBER carattereCodice NOTIFY cambiata)
    Q_PROPERTY(int caratterePrezzo MEMBER caratterePrezzo NOTIFY cambiata)
    Q_PROPERTY(bool isCentrato MEMBER isCentrato NOTIFY cambiata)
    Q_PROPERTY(QColor fondoImmagine MEMBER fondoImmagine NOTIFY cambiata)
    Q_PROPERTY(QColor coloreDescrizione MEMBER coloreDescrizione NOTIFY cambiata)
    Q_PROPERTY(QColor coloreOrdinati MEMBER coloreOrdinati NOTIFY cambiata)

public:
    using Regola = MisureTessera (*)(const SpazioTessere &);
    explicit GeometriaTessere(Regola regola) : m_regola(regola) { }

    Q_INVOKABLE void ridimensiona(int larghezza, int altezza, int altezzaLibera);
    int getDimensioneTesto() const { return m_spazio.dimensioneTesto; }
    void setDimensioneTesto(int dimensione);
    /// Reads the settings and the open order again.
    void aggiorna();

Q_SIGNALS:
    void staPerCambiare();
    void cambiata();
    /// The page has taken all the new measures.
    void assestata();

private:
    void ricalcola();

    Regola m_regola;
    SpazioTessere m_spazio;
};
