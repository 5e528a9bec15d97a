import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A colour to choose, in a list of colours.
T.ItemDelegate {
    id: riga

    /// 0xRRGGBB; 0 leaves the swatch as it is.
    property int colore

    implicitWidth: 60
    implicitHeight: 60
    Accessible.name: String(campione.color)
    Keys.onReturnPressed: clicked()
    Keys.onEnterPressed: clicked()
    onColoreChanged: if (colore) campione.color = "#" + colore.toString(16).padStart(6, "0")

    background: Rectangle {
        color: "#dedede"

        Rectangle {
            id: campione
            anchors { fill: parent; margins: 1 }
            color: "white"
        }
        Fuoco {
            visible: riga.visualFocus || (riga.activeFocus && riga.ListView.isCurrentItem)
        }
    }
}
