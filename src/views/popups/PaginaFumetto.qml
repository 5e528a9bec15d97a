import QtQuick
import Zelvo

/// The page base of what opens in a callout. A page names its popup by its own type, as those of PaginaPopup do.
Fumetto {
    id: pagina

    required property PopupFumetto gestito

    origine: gestito.origine as Item
    enabled: !gestito.isChiuso
    onAboutToHide: gestito.close()

    Component.onCompleted: {
        GestorePopup.affida(gestito, contentItem.parent)
        open()
    }
    readonly property Connections _: Connections {
        target: pagina.gestito
        function onChiuso() { pagina.close() }
        function onRimosso() { pagina.destroy() }
    }
}
