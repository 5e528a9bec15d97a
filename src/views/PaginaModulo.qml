import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The content of a form's screen: a white card, as wide as is good to read, that scrolls when it is too long.
Flickable {
    id: modulo

    default property alias contenuto: colonna.data

    contentHeight: Math.max(height, carta.height + 48)
    boundsBehavior: Flickable.StopAtBounds
    T.ScrollBar.vertical: BarraScorrimento { }

    Gruppo {
        id: carta
        x: Math.floor((modulo.width - width) / 2)
        y: Math.max(24, Math.floor((modulo.height - height) / 3))
        width: Math.min(modulo.width - 32, 440)
        height: colonna.height + 48
        stile: ZelvoTheme.LAYOUTGROUP_POPUP

        Column {
            id: colonna
            x: 24
            y: 24
            width: parent.width - 48
            spacing: 24
        }
    }
}
