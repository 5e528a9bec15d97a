import QtQuick
import QtQuick.Templates as T

/// The thin mark beside what scrolls. It shows while it moves, or always.
T.ScrollBar {
    id: barra

    implicitWidth: orientation === Qt.Vertical ? 10 : 48
    implicitHeight: orientation === Qt.Vertical ? 48 : 10
    padding: 3
    minimumSize: 0.08
    visible: size < 1

    contentItem: Rectangle {
        radius: 2
        color: "#5f6b7a"
        opacity: barra.pressed ? 0.8 : barra.active || barra.policy === T.ScrollBar.AlwaysOn ? 0.5 : 0
        Behavior on opacity { NumberAnimation { duration: 200 } }
    }
}
