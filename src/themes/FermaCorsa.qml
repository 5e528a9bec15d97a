import QtQuick

/// A finger upon a list that it has set running only stops it. What a wheel moves takes every click.
Scudo {
    id: fermo

    required property Flickable corsa
    property bool isLanciata: false

    parent: corsa
    anchors.fill: parent
    z: 1
    // A swipe that comes within one frame sets the list running without a drag, and it doesn't count as moving.
    visible: corsa.flicking && (isLanciata || !corsa.moving) || pressed
    enabled: !corsa.verticalOvershoot && !corsa.horizontalOvershoot // what springs back from its end takes every tap

    Connections {
        target: fermo.corsa

        function onDragStarted() { fermo.isLanciata = true }
        function onMovementEnded() { fermo.isLanciata = false }
    }
}
