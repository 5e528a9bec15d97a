import QtQuick
import Zelvo

/// An icon button that lies on a picture.
Bottone {
    id: tondo

    implicitWidth: 44
    implicitHeight: 44
    focusPolicy: Qt.TabFocus
    padding: 0
    horizontalPadding: 0
    colore: ZelvoTheme.strongTextColor
    opacity: enabled ? 1 : 0
    background: Rectangle {
        radius: width / 2
        color: tondo.down ? ZelvoTheme.lineColor : ZelvoTheme.cardColor
        border { width: 1; color: ZelvoTheme.lineColor }
    }
}
