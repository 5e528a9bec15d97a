import QtQuick

/// A finger upon a list that it has set running only stops it. What a wheel moves takes every click.
Scudo {
    id: fermo

    required property Flickable corsa
    property bool isLanciata: false

    parent: corsa
    anchors.fill: parent
    z: 1
    visible: isLanciata && corsa.flicking || pressed

    Connections {
        target: fermo.corsa

        function onDragStarted() { fermo.isLanciata = true }
        function onMovementEnded() { fermo.isLanciata = false }
    }
}
