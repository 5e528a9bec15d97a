import QtQuick
import Zelvo

PaginaPopup {
    id: pagina

    readonly property bool isAvviato: popup.isAvviato

    TestoScorrevole {
        anchors { top: parent.top; left: parent.left; right: parent.right; bottom: barra.top }
        anchors.bottomMargin: pagina.margine
        text: pagina.popup.text
    }
    Avanzamento {
        id: barra
        anchors { left: parent.left; right: parent.right; bottom: pulsanti.top }
        anchors.bottomMargin: visible ? pagina.margine : 0
        height: visible ? implicitHeight : 0
        visible: pagina.isAvviato
        value: pagina.popup.percentuale
    }
    Row {
        id: pulsanti
        anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
        width: pagina.isAvviato ? Math.floor(pagina.width / 2) : parent.width
        spacing: 10

        Bottone {
            objectName: "si"
            width: pagina.isAvviato ? parent.width : (parent.width - parent.spacing) / 2
            height: 55
            stile: ZelvoTheme.LONG_ROUND_BUTTON
            text: !pagina.isAvviato ? qsTrId("SI") : pagina.popup.isCompletato ? qsTrId("SYNC_OK")
                                                                               : qsTrId("SYNC_ANNULLA")
            onClicked: pagina.popup.triggered(true)
        }
        Bottone {
            objectName: "no"
            width: (parent.width - parent.spacing) / 2
            height: 55
            visible: !pagina.isAvviato
            stile: ZelvoTheme.LONG_ROUND_BUTTON
            text: qsTrId("NO")
            onClicked: pagina.popup.triggered(false)
        }
    }
}
