import QtQuick
import Zelvo

PaginaPopup {
    id: pagina

    TestoScorrevole {
        anchors { fill: parent; bottomMargin: pulsanti.height + pagina.margine }
        text: pagina.popup.text
    }
    Row {
        id: pulsanti
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        spacing: 10

        Bottone {
            objectName: "si"
            width: (pulsanti.width - pulsanti.spacing) / 2
            height: 55
            stile: ZelvoTheme.LONG_ROUND_BUTTON
            text: qsTrId("SI")
            onClicked: pagina.popup.triggered(true)
        }
        Bottone {
            objectName: "no"
            width: (pulsanti.width - pulsanti.spacing) / 2
            height: 55
            stile: ZelvoTheme.LONG_ROUND_BUTTON
            text: qsTrId("NO")
            onClicked: pagina.popup.triggered(false)
        }
    }
}
