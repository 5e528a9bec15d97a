#pragma once

#include <QImage>

#include <array>
#include <functional>
#include <vector>

class QColor;
namespace pugi {
class xml_node;
}

/// A kind of article as a studio would light it, not yet dyed. It is made once from a flat drawing, whose pieces each
/// get a volume and throw a shadow; every picture of that kind then only costs its colours.
///
/// The class of a piece says what it is:
///   stoffa, tinta, rilievo   a body of patterned cloth, of the plain colour, of its own fill
///   scura, lucida, gonfia    such a body in the shade, polished, well stuffed
///   piega, luce, ombra       a soft fold or highlight on the bodies, the shadow on the floor
///   cucitura, coste, segno   stitches, ribs (larghe: wide ones), any other flat mark
///   doppio                   the piece and its mirror image
class Modello
{
public:
    static constexpr int LATO = 720;
    /// How much of the second colour a pattern has at a point, from 0 to 1.
    using Motivo = std::function<float(float x, float y)>;

    explicit Modello(const QString &disegno);

    QImage fotografa(const QColor &colore, const Motivo &motivo) const;

private:
    /// A pixel is a fixed part plus so much of the plain colour and so much of the cloth, over the ground.
    struct Punto
    {
        std::array<float, 3> fisso{};
        float tinta = 0;
        float stoffa = 0;
        float opacita = 0;
        float corpo = 0; ///< how much of it the bodies cover

        void copri(float quanto);
    };

    void aggiungi(const pugi::xml_node &pezzo, bool isSpecchiato);
    void aggiungiCorpo(const QImage &pezzo, const QStringList &classi);
    void aggiungiSegno(const QImage &pezzo, bool isSoloSuiCorpi);
    void aggiungiSfumatura(const QImage &pezzo, float chiarezza, bool isSoloSuiCorpi);

    std::vector<Punto> m_punti;
    std::vector<float> m_altezza; ///< bends the patterns around the figure
};
