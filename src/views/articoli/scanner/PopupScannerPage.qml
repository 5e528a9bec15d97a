import QtQuick
import Zelvo

PaginaPopup {
    id: pagina

    required property PopupScanner popup

    width: Math.min(schermo.width - 24, 640)
    height: Math.min(schermo.height - 24, 560)
    velo: ZelvoTheme.VELO_FITTO

    Rectangle {
        anchors { fill: parent; bottomMargin: annulla.height + 12 }
        color: ZelvoTheme.strongTextColor
        clip: true

        Mirino {
            anchors.fill: parent
            Component.onCompleted: pagina.popup.guarda(videoSink)
        }
        Rectangle {
            anchors.centerIn: parent
            width: parent.width * 0.75
            height: Math.min(width, parent.height) * 0.65
            radius: 12
            color: "transparent"
            border { width: 2; color: ZelvoTheme.cardColor }
        }
    }
    Bottone {
        id: annulla
        objectName: "annulla"
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        stile: ZelvoTheme.BOTTONE_SECONDARIO
        text: pagina.popup.annulla
        onClicked: pagina.popup.close()
    }
}
