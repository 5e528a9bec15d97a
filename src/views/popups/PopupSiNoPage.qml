import QtQuick
import Zelvo

PaginaMessaggio {
    id: pagina

    required property PopupSiNo popup

    testo: popup.text

    RigaPulsanti {
        spacing: 10

        Bottone {
            objectName: "si"
            height: 55
            stile: ZelvoTheme.LONG_ROUND_BUTTON
            text: qsTrId("SI")
            onClicked: pagina.popup.triggered(true)
        }
        Bottone {
            objectName: "no"
            height: 55
            stile: ZelvoTheme.LONG_ROUND_BUTTON
            text: qsTrId("NO")
            onClicked: pagina.popup.triggered(false)
        }
    }
}
