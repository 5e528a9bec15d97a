import QtQuick
import Zelvo

PaginaPopup {
    id: pagina

    width: parent.width - 40
    height: Math.min(contenuto.implicitHeight + 2 * padding, parent.height - 2 * margine)
    padding: 24
    velo: "#99000000"

    Flickable {
        anchors.fill: parent
        contentHeight: contenuto.height
        boundsBehavior: Flickable.StopAtBounds
        clip: true

        Column {
            id: contenuto
            width: parent.width
            spacing: 24

            Icona {
                anchors.horizontalCenter: parent.horizontalCenter
                nome: "notifiche.png"
                lato: 56
                colore: ZelvoTheme.firstColor
            }
            Etichetta {
                width: parent.width
                text: pagina.popup.text
                wrapMode: Text.Wrap
                horizontalAlignment: Text.AlignHCenter
            }
            Bottone {
                anchors.horizontalCenter: parent.horizontalCenter
                width: Math.min(parent.width, 320)
                height: 48
                stile: ZelvoTheme.LONG_ROUND_BUTTON
                text: qsTrId("OK")
                onClicked: pagina.popup.close()
            }
        }
    }
}
