import QtQuick
import QtQuick.Templates as T
import Zelvo

PaginaPopup {
    id: pagina

    required property PopupZoom popup
    /// From 0, where the picture was, to 1, over the whole screen.
    property real crescita: 0

    function ricentra() { ritorno.restart() }
    /// What lies under a point of the screen stays there.
    function ingrandisci(fattore: real, punto: point) {
        const scala = foto.scale * fattore
        if (scala <= 1) {
            ricentra()
            return
        }
        ritorno.stop()
        foto.x += (punto.x - foto.x - foto.width / 2) * (1 - fattore)
        foto.y += (punto.y - foto.y - foto.height / 2) * (1 - fattore)
        foto.scale = scala
    }

    width: schermo.width
    height: schermo.height
    padding: 0
    background: Rectangle { color: ZelvoTheme.cardColor }
    enter: Transition {
        NumberAnimation { property: "opacity"; from: 0; to: 1; duration: 200 }
        NumberAnimation { property: "crescita"; from: 0; to: 1; duration: 350; easing.type: Easing.OutCubic }
    }
    T.Overlay.modal: Item { }

    Item {
        id: tavolo

        readonly property real resto: 1 - pagina.crescita
        readonly property rect partenza: pagina.popup.partenza

        x: (partenza.x + (partenza.width - width) / 2) * resto
        y: (partenza.y + (partenza.height - height) / 2) * resto
        width: pagina.width
        height: pagina.height
        scale: 1 + (partenza.width / Math.max(1, Math.min(width, height)) - 1) * resto
        enabled: pagina.opened && !ritorno.running

        ImmagineArticolo {
            id: foto
            objectName: "ingrandita"
            width: tavolo.width
            height: tavolo.height
            indirizzo: pagina.popup.immagine
            ingrandimento: 3
        }
        PinchHandler {
            target: foto
            minimumRotation: 0
            maximumRotation: 0
            onActiveChanged: if (!active && foto.scale < 1) pagina.ricentra()
        }
        DragHandler {
            target: foto
            maximumPointCount: 1
        }
        WheelHandler {
            target: null
            onWheel: ruota => pagina.ingrandisci(Math.pow(1.002, ruota.angleDelta.y), Qt.point(ruota.x, ruota.y))
        }
        TapHandler {
            onDoubleTapped: if (foto.scale > 1) pagina.ricentra(); else pagina.ingrandisci(2.5, point.position)
        }
    }
    BottoneTondo {
        objectName: "chiudi"
        anchors { right: parent.right; top: parent.top; margins: 12; topMargin: 12 + StackScreenNavigatorCatalogo.topPadding }
        icona: "x.png"
        onClicked: pagina.popup.close()
    }
    ParallelAnimation {
        id: ritorno
        NumberAnimation { target: foto; properties: "x,y"; to: 0; duration: 200 }
        NumberAnimation { target: foto; property: "scale"; to: 1; duration: 200 }
    }
}
