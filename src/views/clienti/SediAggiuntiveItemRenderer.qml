import QtQuick
import Zelvo

/// The row of a branch.
RigaLista {
    id: riga

    required property string titolo
    required property string dettaglio
    required property int index
    property bool isEliminabile

    signal elimina

    objectName: "sede" + index
    stile: ZelvoTheme.ITEM_RENDERER_LINE
    text: titolo
    contentItem: Item {
        implicitHeight: Math.max(testi.height, 48)

        Column {
            id: testi
            anchors { left: parent.left; right: cestino.left; verticalCenter: parent.verticalCenter }
            spacing: 2

            Etichetta {
                width: parent.width
                text: riga.titolo
                font.bold: true
                wrapMode: Text.Wrap
                maximumLineCount: 2
            }
            Etichetta {
                width: parent.width
                visible: text
                text: riga.dettaglio
                font.pixelSize: ZelvoTheme.fontSize2
            }
        }
        Bottone {
            id: cestino
            objectName: "elimina" + riga.index
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            width: visible ? 48 : 0
            height: 48
            visible: riga.isEliminabile
            stile: ZelvoTheme.TRANSPARENT_BUTTON
            icona: "cestino.png"
            latoIcona: 24
            onClicked: riga.elimina()
        }
    }
}
