import QtQuick
import Zelvo

PaginaPopup {
    id: pagina

    TestoScorrevole {
        anchors { fill: parent; bottomMargin: 71 }
        text: pagina.popup.text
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
