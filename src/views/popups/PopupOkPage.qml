import QtQuick
import Zelvo

PaginaPopup {
    id: pagina

    Etichetta {
        anchors { fill: parent; bottomMargin: 71 }
        text: pagina.popup.text
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
    }
    Bottone {
        objectName: "ok"
        anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
        width: Math.floor(pagina.width / 2)
        height: 55
        stile: ZelvoTheme.LONG_ROUND_BUTTON
        text: qsTrId("OK")
        enabled: pagina.popup.isOkAttivo
        onClicked: pagina.popup.ok()
    }
}
