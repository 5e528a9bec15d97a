import QtQuick
import Zelvo

/// The page base of what opens in a callout.
Fumetto {
    id: pagina

    required property QtObject popup

    origine: popup.origine
    enabled: !popup.isChiuso
    onAboutToHide: popup.close()

    Component.onCompleted: open()
    readonly property Connections _: Connections {
        target: pagina.popup
        function onChiuso() { pagina.close() }
        function onRimosso() { pagina.destroy() }
    }
}
