import QtQuick
import Zelvo

/// The white bar at the foot of a screen, for totals and buttons. Empty, it takes no room.
Rectangle {
    id: barra

    default property alias contenuto: colonna.data
    property int larghezzaMassima: 760
    readonly property color fondo: color

    anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
    height: colonna.height ? colonna.height + 24 : 0
    color: ZelvoTheme.cardColor

    Rectangle {
        width: barra.width
        height: barra.height ? 1 : 0
        color: ZelvoTheme.lineColor
    }
    Column {
        id: colonna
        x: Math.floor((barra.width - width) / 2)
        y: 12
        width: Math.min(barra.width - 24, barra.larghezzaMassima)
        spacing: 8
    }
}
