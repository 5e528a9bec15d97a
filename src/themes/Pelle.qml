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
        // Qt takes the edges for points of the window's screen on a graphics card, and for pixels of the picture in
        // memory. So a card gets a picture made for the screen, and memory an item as large as the picture's pixels.
        readonly property int scala: ZelvoTheme.inMemoria ? ZelvoTheme.scalaFigure : 1
        readonly property int bordo: ZelvoTheme.bordo(pelle.figura) * scala
        readonly property string densita: ZelvoTheme.inMemoria ? "" : "/" + ZelvoTheme.densita

        x: -alone
        y: -alone
        width: (pelle.width + 2 * alone) * scala
        height: (pelle.height + 2 * alone) * scala
        scale: 1 / scala
        transformOrigin: Item.TopLeft
        smooth: bordo === 0 || ZelvoTheme.scalaFigure > 1 // an even middle needs no care, which costs much without a graphics card
        border { left: bordo; right: bordo; top: bordo; bottom: bordo }
        source: pelle.figura && pelle.tinta.a > 0 ? "image://tema/" + pelle.figura + "/" + String(pelle.tinta).slice(1) + densita : ""
    }
}
