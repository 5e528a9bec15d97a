import QtQuick
import Zelvo

PaginaMessaggio {
    id: pagina

    required property PopupSync popup

    testo: popup.text

    Avanzamento {
        width: parent.width
        visible: pagina.popup.isAvviato
        value: pagina.popup.percentuale
    }
    RigaPulsanti {
        anchors.horizontalCenter: parent.horizontalCenter
        width: pagina.popup.isAvviato ? Math.floor(pagina.width / 2) : parent.width
        spacing: 10

        Bottone {
            objectName: "si"
            height: 55
            stile: ZelvoTheme.LONG_ROUND_BUTTON
            text: qsTrId(!pagina.popup.isAvviato ? "SI" : pagina.popup.isCompletato ? "SYNC_OK" : "SYNC_ANNULLA")
            onClicked: pagina.popup.triggered(true)
        }
        Bottone {
            objectName: "no"
            height: 55
            visible: !pagina.popup.isAvviato
            stile: ZelvoTheme.LONG_ROUND_BUTTON
            text: qsTrId("NO")
            onClicked: pagina.popup.triggered(false)
        }
    }
}
