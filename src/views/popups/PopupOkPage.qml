import QtQuick
import Zelvo

PaginaMessaggio {
    id: pagina

    required property PopupOk popup

    testo: popup.text

    Bottone {
        objectName: "ok"
        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.floor(pagina.width / 2)
        height: 55
        focus: true
        stile: ZelvoTheme.LONG_ROUND_BUTTON
        text: qsTrId("OK")
        enabled: pagina.popup.isOkAttivo
        onClicked: pagina.popup.ok()
    }
}
