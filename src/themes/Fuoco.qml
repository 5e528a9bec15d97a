import QtQuick
import Zelvo

/// The ring on the control that the keyboard works on: dark and light, so that it shows on every colour.
Rectangle {
    id: anello

    anchors.fill: parent
    radius: 12
    color: "transparent"
    border { width: 2; color: ZelvoTheme.strongTextColor }

    Rectangle {
        anchors { fill: parent; margins: 2 }
        radius: anello.radius - 2
        color: "transparent"
        border { width: 2; color: ZelvoTheme.cardColor }
    }
}
