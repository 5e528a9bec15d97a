import QtQuick
import Zelvo

PaginaFumetto {
    id: pagina

    required property GroupLongPress popup

    contentWidth: 220
    contentHeight: colonna.height

    Column {
        id: colonna
        width: parent.width
        spacing: 12

        Etichetta {
            width: parent.width
            stile: ZelvoTheme.TESTO_FORTE
            text: qsTrId("IMAGE_DESCRIPTOR_LONG_PRESS")
            wrapMode: Text.Wrap
        }
        Item {
            width: parent.width
            height: 44

            Icona {
                anchors.verticalCenter: parent.verticalCenter
                nome: "btnplus.png"
                lato: 36
                colore: ZelvoTheme.firstColor
            }
            Bottone {
                objectName: "ok"
                anchors.right: parent.right
                width: 96
                height: 44
                focus: true
                stile: ZelvoTheme.BOTTONE_PRIMARIO
                text: qsTrId("OK")
                onClicked: pagina.popup.close()
            }
        }
    }
}
