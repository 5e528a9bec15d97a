import QtQuick
import Zelvo

/// The ring around the control that the keyboard works on.
Rectangle {
    anchors { fill: parent; margins: -3 }
    radius: 12
    color: "transparent"
    border { width: 2; color: ZelvoTheme.firstColorDown }
}
