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

        Paragrafo {
            stile: ZelvoTheme.TESTO_FORTE
            text: qsTrId("IMAGE_DESCRIPTOR_LONG_PRESS")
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
            BottoneOk {
                anchors.right: parent.right
                width: 96
                height: 44
                focus: true
                onClicked: pagina.popup.close()
            }
        }
    }
}
