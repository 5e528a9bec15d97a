#include "FigureTema.h"

#include "Atlante.h"
#include "Glifi.h"

#include <QPainter>

#include <numbers>

using namespace Qt::StringLiterals;

namespace {
enum Angoli { TUTTI, SOPRA, SOTTO, SINISTRA, DESTRA };

/// A rounded box, stretched in its middle.
struct Riquadro
{
    const char *nome;
    int raggio = 0;
    double pieno = 1; ///< how opaque the area is
    double contorno = 0; ///< the width of the outline
    int ombra = 0; ///< how far a soft shadow reaches
    Angoli angoli = TUTTI;
    quint32 colore = 0xFFFFFF;
};
constexpr Riquadro riquadri[] = {
    {.nome = "roundbigbuttoncorner", .raggio = 24},
    {.nome = "bigbutton", .raggio = 20},
    {.nome = "longbuttonup", .raggio = 14},
    {.nome = "secondarybutton", .raggio = 14, .pieno = 0, .contorno = 2},
    {.nome = "secondarybuttondown", .raggio = 14, .pieno = 0.15, .contorno = 2},
    {.nome = "squarebuttonup", .raggio = 10, .ombra = 4},
    {.nome = "squarebuttondown", .raggio = 10, .pieno = 0.85},
    {.nome = "togglebuttonunselected", .pieno = 0.08},
    {.nome = "textarea", .raggio = 8, .pieno = 0, .contorno = 1.5},
    {.nome = "campolettura", .raggio = 8},
    {.nome = "filtro", .raggio = 15, .ombra = 3},
    {.nome = "roundtextinput", .raggio = 14},
    {.nome = "textfieldround", .raggio = 17},
    {.nome = "textfieldroundfocused", .raggio = 17},
    {.nome = "popupbackground", .raggio = 20, .ombra = 16},
    {.nome = "itemrenderer", .raggio = 12, .ombra = 4},
    {.nome = "cardtop", .raggio = 12, .angoli = SOPRA},
    {.nome = "cardbottom", .raggio = 12, .angoli = SOTTO},
    {.nome = "roundcard", .raggio = 24, .ombra = 4},
    {.nome = "greygroup", .raggio = 10, .colore = 0xE9EBEF},
    {.nome = "actionbar"},
    {.nome = "listitemselected", .raggio = 10, .pieno = 0.25},
    {.nome = "calloutbackground", .raggio = 14, .ombra = 12},
    {.nome = "toggletrack", .raggio = 10, .colore = 0xC8C8C8},
    {.nome = "steppercenter", .pieno = 0, .contorno = 1.5},
    {.nome = "stepperleft", .raggio = 10, .angoli = SINISTRA},
    {.nome = "stepperright", .raggio = 10, .angoli = DESTRA},
    {.nome = "spinnerlistbackground", .raggio = 12},
    {.nome = "spinnerlistselection", .raggio = 8, .pieno = 0.25},
};

/// A round thing, stretched as a whole.
struct Cerchio
{
    const char *nome;
    int lato;
    int ombra = 0;
    double contorno = 0; ///< a ring of this width in place of a disc
    double raggio = 0; ///< a disc smaller than its picture
};
constexpr Cerchio cerchi[] = {
    {.nome = "roundbigbutton", .lato = 160},
    {.nome = "roundbuttonsmallup", .lato = 64},
    {.nome = "fab", .lato = 64, .ombra = 8},
    {.nome = "togglethumb", .lato = 40, .ombra = 4, .raggio = 12},
    {.nome = "pageindicator", .lato = 20, .raggio = 5},
    {.nome = "progresscircle", .lato = 130, .contorno = 10},
};

/// An icon of the icon typeface.
struct Icona
{
    const char *nome;
    const char *glifo;
    quint32 colore = 0xFFFFFF;
};
constexpr Icona icone[] = {
    {"checkboxunselected", "checkbox-blank-outline", 0x7A828C},
    {"checkboxselected", "checkbox-marked"},
    {"radio", "radiobox-blank", 0x7A828C},
    {"radioselected", "radiobox-marked"},
    {"stepperplus", "plus"},
    {"stepperminus", "minus"},
    {"play", "play-circle", 0x4C4C4D},
    {"pause", "pause-circle", 0x4C4C4D},
};

/// The arrows of a callout, by the turn that points them.
constexpr std::pair<const char *, int> frecce[] = {
    {"arrowup", 0}, {"arrowright", 90}, {"arrowdown", 180}, {"arrowleft", 270}};

QPainterPath getTraccia(QRectF area, double raggio, Angoli angoli)
{
    QPainterPath traccia;
    // The corners that stay square lie beyond the picture's edge.
    const double oltre = 2 * raggio;
    area.adjust(angoli == DESTRA ? -oltre : 0, angoli == SOTTO ? -oltre : 0, angoli == SINISTRA ? oltre : 0,
                angoli == SOPRA ? oltre : 0);
    traccia.addRoundedRect(area, raggio, raggio);
    return traccia;
}

/// Many faint copies, each a little larger, make an even shadow. It falls a little downwards.
void disegnaOmbra(QPainter &pennello, const QRectF &area, double raggio, int ombra)
{
    pennello.save();
    pennello.setPen(Qt::NoPen);
    pennello.translate(0, ombra / 4.0);
    for (double passo = ombra; passo > 0; passo -= 0.5) {
        const double vicinanza = 1 - passo / ombra;
        pennello.setBrush(QColor(0, 0, 0, qRound(4 * vicinanza / std::sqrt(ombra / 4.0))));
        pennello.drawRoundedRect(area.adjusted(-passo, -passo, passo, passo) & QRectF(pennello.window()),
                                 raggio + passo, raggio + passo);
    }
    pennello.restore();
}

void disegnaRiquadro(QPainter &pennello, const Riquadro &voce, const QRectF &area)
{
    if (voce.ombra)
        disegnaOmbra(pennello, area, voce.raggio, voce.ombra);
    QColor colore = voce.colore;
    if (voce.contorno > 0) {
        const double meta = voce.contorno / 2;
        pennello.strokePath(getTraccia(area.adjusted(meta, meta, -meta, -meta), voce.raggio - meta, voce.angoli),
                            QPen(colore, voce.contorno));
    }
    colore.setAlphaF(float(voce.pieno));
    pennello.fillPath(getTraccia(area, voce.raggio, voce.angoli), colore);
}

void disegnaCerchio(QPainter &pennello, const Cerchio &voce, const QRectF &area)
{
    const double raggio = voce.raggio > 0 ? voce.raggio : area.width() / 2;
    const QRectF disco(area.center() - QPointF(raggio, raggio), QSizeF(2 * raggio, 2 * raggio));
    if (voce.ombra)
        disegnaOmbra(pennello, disco, raggio, voce.ombra);
    QPainterPath traccia;
    traccia.addEllipse(disco);
    if (voce.contorno > 0)
        traccia.addEllipse(disco.adjusted(voce.contorno, voce.contorno, -voce.contorno, -voce.contorno));
    pennello.fillPath(traccia, Qt::white);
}
} // namespace

void disegnaFigureTema(Atlante &atlante, const Glifi &glifi)
{
    const auto aggiungi = [&atlante](const char *nome, QSize misura, auto disegna, int bordo = 0, int alone = 0) {
        atlante.aggiungi({QString::fromLatin1(nome) + u".png"_s, misura, std::move(disegna), bordo, alone});
    };
    for (const Riquadro &voce : riquadri) {
        const int bordo = std::max(voce.raggio, 2) + voce.ombra;
        const int lato = 2 * bordo + 4;
        const QRectF area = QRectF(0, 0, lato, lato).adjusted(voce.ombra, voce.ombra, -voce.ombra, -voce.ombra);
        aggiungi(
            voce.nome, {lato, lato}, [&voce, area](QPainter &p) { disegnaRiquadro(p, voce, area); }, bordo, voce.ombra);
    }
    for (const Cerchio &voce : cerchi) {
        const int alone = voce.raggio > 0 ? 0 : voce.ombra;
        const int lato = voce.lato + 2 * alone;
        const QRectF area(alone, alone, voce.lato, voce.lato);
        aggiungi(
            voce.nome, {lato, lato}, [&voce, area](QPainter &p) { disegnaCerchio(p, voce, area); }, 0, alone);
    }
    for (const Icona &voce : icone)
        aggiungi(voce.nome, {40, 40}, [&](QPainter &p) {
            p.fillPath(glifi.traccia(QString::fromLatin1(voce.glifo), 40), QColor(voce.colore));
        });
    for (const auto &[nome, giro] : frecce)
        aggiungi(nome, {24, 24}, [giro = giro](QPainter &p) {
            p.translate(12, 12);
            p.rotate(giro);
            QPainterPath freccia;
            freccia.addPolygon(QPolygonF({{0, -6}, {12, 6}, {12, 12}, {-12, 12}, {-12, 6}}));
            p.fillPath(freccia, Qt::white);
        });
    // A line below each row of a list, and a stronger one below the text of a field
    aggiungi(
        "defaultitemrenderersking", {8, 8}, [](QPainter &p) { p.fillRect(0, 7, 8, 1, Qt::white); }, 2);
    aggiungi(
        "textinputfocus", {8, 8}, [](QPainter &p) { p.fillRect(0, 6, 8, 2, Qt::white); }, 2);
}
