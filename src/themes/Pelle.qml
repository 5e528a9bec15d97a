import QtQuick
import Zelvo

/// The skin of a control: a picture of the theme in one colour, stretched without its edges, or a plain rectangle.
Rectangle {
    id: pelle

    property string figura
    property color tinta: "white"

    color: figura ? "transparent" : tinta

    BorderImage {
        readonly property int alone: ZelvoTheme.alone(pelle.figura)
        readonly property int bordo: ZelvoTheme.bordo(pelle.figura) * ZelvoTheme.scalaFigure

        // The picture has more pixels than points where the screen has.
        x: -alone
        y: -alone
        width: (pelle.width + 2 * alone) * ZelvoTheme.scalaFigure
        height: (pelle.height + 2 * alone) * ZelvoTheme.scalaFigure
        scale: 1 / ZelvoTheme.scalaFigure
        transformOrigin: Item.TopLeft
        smooth: bordo === 0 || ZelvoTheme.scalaFigure > 1 // an even middle needs no care, which costs much without a graphics card
        border { left: bordo; right: bordo; top: bordo; bottom: bordo }
        source: pelle.figura && pelle.tinta.a > 0 ? "image://tema/" + pelle.figura + "/" + String(pelle.tinta).slice(1) : ""
    }
}
