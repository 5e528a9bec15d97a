import QtQuick
import Zelvo

/// The list below a field that completes what is being written. Give it the texts.
Lista {
    id: lista

    readonly property color fondo: ZelvoTheme.cardColor

    signal scelto(string testo)

    implicitWidth: 200
    implicitHeight: contentHeight

    delegate: RigaLista {
        required property string modelData

        stile: ZelvoTheme.ITEM_RENDERER_LINE
        text: modelData
        onClicked: lista.scelto(modelData)
    }
    Rectangle {
        parent: lista // it stays while the rows scroll
        z: -1
        anchors.fill: parent
        color: ZelvoTheme.cardColor
    }
}
