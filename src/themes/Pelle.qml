import QtQuick
import Zelvo

/// The skin of a control: a picture of the theme in one colour, stretched without its edges, or a plain rectangle.
Rectangle {
    id: pelle

    property string figura
    property color tinta: "white"

    color: figura ? "transparent" : tinta

    FiguraTesa {
        width: pelle.width
        height: pelle.height
        figura: pelle.figura
        tinta: pelle.tinta
    }
}
