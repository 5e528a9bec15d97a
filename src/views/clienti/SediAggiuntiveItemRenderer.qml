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
    height: implicitHeight
    stile: ZelvoTheme.LAYOUTGROUP_ITEMRENDERER_WHITE
    focusPolicy: Qt.TabFocus
    text: titolo
    contentItem: Item {
        implicitHeight: Math.max(testi.height, 48)

        Column {
            id: testi
            anchors { left: parent.left; leftMargin: 8; right: cestino.left; verticalCenter: parent.verticalCenter }
            spacing: 2

            Etichetta {
                width: parent.width
                text: riga.titolo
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
            visible: riga.isEliminabile
            focusPolicy: Qt.TabFocus
            icona: "cestino.png"
            latoIcona: 24
            colore: ZelvoTheme.textColor
            onClicked: riga.elimina()
        }
    }
}
