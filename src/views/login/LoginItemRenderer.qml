import QtQuick
import Zelvo

/// An account in the list of logins, with the button that deletes it.
RigaLista {
    id: riga

    required property var modelData
    signal elimina

    implicitHeight: 72
    stile: ZelvoTheme.LAYOUTGROUP_ITEMRENDERER_WHITE_SELECTABLE

    contentItem: Item {
        Image {
            id: logo
            anchors.verticalCenter: parent.verticalCenter
            width: 44
            height: 44
            sourceSize { width: 44; height: 44 }
            fillMode: Image.PreserveAspectFit
            asynchronous: true
            source: riga.modelData.logo
        }
        Icona {
            anchors.centerIn: logo
            visible: logo.status === Image.Null || logo.status === Image.Error
            nome: "agente.png"
            lato: 36
            colore: ZelvoTheme.firstColor
        }
        Etichetta {
            anchors { left: logo.right; leftMargin: 16; right: elimina.left; rightMargin: 8; verticalCenter: parent.verticalCenter }
            text: riga.modelData.descrizione
            font.bold: riga.highlighted
        }
        Bottone {
            id: elimina
            objectName: "elimina"
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            width: 48
            height: 48
            icona: "cestino.png"
            latoIcona: 24
            onClicked: riga.elimina()
        }
    }
}
