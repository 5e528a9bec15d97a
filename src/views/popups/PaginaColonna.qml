import QtQuick
import Zelvo

/// The page base of the popups that hold one column: as high as that is, and scrolling where the screen is lower.
PaginaPopup {
    id: pagina

    default property alias contenuto: colonna.data

    height: Math.min(colonna.implicitHeight + 2 * padding, parent.height - 2 * margine)
    padding: 24
    velo: "#99000000"

    Flickable {
        anchors.fill: parent
        contentHeight: colonna.height
        boundsBehavior: Flickable.StopAtBounds
        clip: contentHeight > height

        Column {
            id: colonna
            width: parent.width
            spacing: 24
        }
    }
}
