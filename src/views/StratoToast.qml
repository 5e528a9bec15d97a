import QtQuick
import Zelvo

/// Where toasts appear: above what they speak of and the keyboard on the glass, and never in the way of a touch.
Pelle {
    id: strato

    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Gruppo, ZelvoTheme.LAYOUTGROUP_TOAST)
    property int secondi

    anchors.horizontalCenter: parent.horizontalCenter
    y: ZelvoTheme.actionbarHeight + 8
    width: Math.floor(Math.min(parent.width * 0.8, 480))
    height: Math.max(60, testo.implicitHeight + 24)
    opacity: 0
    visible: opacity > 0
    figura: aspetto.figura
    tinta: Qt.darker(aspetto.riposo, 2) // texts below shine through

    Etichetta {
        id: testo
        objectName: "toast"
        anchors { fill: parent; leftMargin: 16; rightMargin: 16 }
        color: ZelvoTheme.testoSu(strato.tinta)
        font.pixelSize: ZelvoTheme.fontSize2
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
        Accessible.role: Accessible.AlertMessage
    }
    SequentialAnimation {
        id: vita
        NumberAnimation { target: strato; property: "opacity"; from: 0; to: 0.85; duration: 500 }
        PauseAnimation { duration: strato.secondi * 1000 }
        NumberAnimation { target: strato; property: "opacity"; to: 0; duration: 500 }
    }
    Connections {
        target: Toast
        function onAperto(messaggio, secondi) {
            vita.stop()
            testo.text = messaggio
            strato.secondi = secondi
            vita.start()
        }
    }
}
