#pragma once

#include <QColor>
#include <QFont>
#include <QImage>
#include <QList>
#include <QRectF>

#include <functional>
#include <memory>

/// The A4 pages that a document is drawn on, in millimetres from the top left corner. It keeps what it is given; its
/// back ends make a PDF or the pictures of a preview from that.
class StampaVirtuale
{
public:
    static constexpr double LARGHEZZA = 210;
    static constexpr double ALTEZZA = 297;

    /// A setting of the layout. What is no number, as "8,5", or lies far off any page counts as not set.
    static double getMisura(QStringView chiave, double predefinita = 0);

    enum class Allineamento { Sinistra, Destra, Centro, Giustificato };
    struct StileCella
    {
        Allineamento allineamento = Allineamento::Sinistra;
        bool isBordo = false;
        bool isRiempita = true; ///< it covers what lies below
        bool isContenuta = false; ///< a text that is too wide is set narrower, not run into its neighbours
    };

    /// One thing on a page.
    struct Segno
    {
        enum Tipo { Testo, Cella, Linea, Immagine, Barre };

        Tipo tipo;
        QRectF area; ///< of a text its start and greatest width; of a line its two ends
        QString testo = {};
        double misura = 0; ///< points of the type, millimetres of a line's thickness
        bool isGrassetto = false;
        StileCella stile = {};
        QRgb colore = 0;
        QRgb sfondo = 0;
        QImage immagine = {};
        QList<QRectF> barre = {}; ///< within a square of side 1, which is stretched over the area

        QList<QRectF> getBarre(const QRectF &sopra) const;
    };
    using Pagina = QList<Segno>;

    virtual ~StampaVirtuale() = default;

    /// Comes before anything is drawn.
    void addPage();
    void setXY(double x, double y) { m_posizione = {x, y}; }
    void setFontSize(double punti) { m_corpo = punti; }
    void setGrassetto(bool grassetto) { m_isGrassetto = grassetto; }
    void beginFill(QRgb colore) { m_sfondo = colore; }
    void textStyle(QRgb colore) { m_colore = colore; }

    /// A width of 0 is all that the page has left.
    void addText(const QString &testo, double x, double y, double larghezzaMassima = 0);
    /// At the current position, which moves to the cell's right. Further lines of the text are cells below it.
    void addCell(double larghezza, double altezza, const QString &testo, const StileCella &stile);
    void addLine(QRgb colore, double spessore, double x1, double y1, double x2, double y2);
    void addImage(const QImage &immagine, double x, double y, double larghezza, double altezza);
    /// In the middle of this place, as large as its proportions allow.
    void addImageProporzionata(const QImage &immagine, double x, double y, double larghezza, double altezza);
    /// Placed like a picture.
    void addBarre(const QList<QRectF> &barre, double x, double y, double larghezza, double altezza);

    /// What to add to the position of a picture that must start where a row starts.
    double getOffsetRigaX() const { return 0; }
    virtual double getOffsetRigaY() const { return 0; }
    /// From the top of a cell to the top of the last line of this text.
    double getDiscesa(const QString &testo) const;
    const QList<Pagina> &getPagine() const { return m_pagine; }

    /// Does the slow part of saving on another thread. Nothing may be drawn until the answer.
    static void preparaInSfondo(const std::shared_ptr<StampaVirtuale> &stampa, const std::function<void()> &pronta);
    virtual void save(const QString &file) = 0;

protected:
    explicit StampaVirtuale(double corpo);
    /// The slow part of saving, which save does itself when it has not been done.
    virtual void prepara() { }
    static QFont getCarattere(bool isGrassetto);

private:
    void aggiungi(Segno segno);

    QList<Pagina> m_pagine;
    QPointF m_posizione;
    double m_corpo;
    double m_altezzaRigaNuova;
    bool m_isGrassetto = false;
    QRgb m_colore = 0x000000;
    QRgb m_sfondo = 0xFFFFFF;
};
